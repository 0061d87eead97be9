import axios, { type AxiosResponse } from 'axios'
import { serviceAdapter } from './axiosAdapter'
import { type Tenant, tenants, type User } from './people'
import type { Service } from './service'

/** An axios client of somebody who has signed in. Refusals are answers too. */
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

/** What a test wants to know of a refusal: its status and its code. */
export const outcome = ({ status, data }: AxiosResponse) => [status, data?.errorCode]
