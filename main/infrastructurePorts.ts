/** Databases, caches and remote administration: the page must not make the host send bytes there. */
export const INFRASTRUCTURE_PORTS: readonly number[] = [
  1433, // Microsoft SQL Server
  1521, // Oracle
  2375, // Docker
  2376, // Docker over TLS
  2379, // etcd
  2380, // etcd peers
  3306, // MySQL
  3389, // Remote Desktop
  5432, // PostgreSQL
  5672, // AMQP
  5900, // VNC
  5901, // VNC
  5984, // CouchDB
  5985, // WinRM
  5986, // WinRM over TLS
  6379, // Redis
  6443, // Kubernetes
  8500, // Consul
  9042, // Cassandra
  9200, // Elasticsearch
  9300, // Elasticsearch nodes
  10250, // kubelet
  11211, // Memcached
  15672, // RabbitMQ management
  27017, // MongoDB
]
