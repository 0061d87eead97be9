#!/bin/sh
# Runs Node with its own network and its own process list. Needs root, or a user who may create namespaces.
if [ "$(id -u)" != 0 ]; then
  as_root=--map-root-user
  # Only the mapped root can start the network, but for it CUPS refuses to run its own backend: Node runs as the user.
  as_user="unshare --user --map-user=$(id -u) --map-group=$(id -g)"
fi
exec unshare $as_root --net --pid --fork --kill-child --mount-proc \
  sh -c "ip link set lo up && exec $as_user node \"\$@\"" sh "$@"
