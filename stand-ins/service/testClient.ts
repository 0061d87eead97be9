import axios, { type AxiosResponse } from 'axios'
import { serviceAdapter } from './axiosAdapter'
import { type Tenant, tenants, type User } from './people'
import type { Service } from './service'

/**
 * An axios client, signed in as `user` if there is one. It returns refusals like other answers, in place of throwing
 * them.
 */
export function clientOf(service: Service, user?: User, tenant?: Tenant) {
  const own = user?.tenantId ? tenants(service).get(user.tenantId) : undefined
  const headers = user && { Authorization: `Bearer ${service.sessions.start(user, tenant ?? own).token}` }
  return axios.create({
    baseURL: 'http://service.test/api',
    adapter: serviceAdapter(service),
    validateStatus: () => true,
    headers,
  })
}

/** The parts of a refusal that tests compare: its status and its code. */
export const outcome = ({ status, data }: AxiosResponse) => [status, data?.errorCode]
