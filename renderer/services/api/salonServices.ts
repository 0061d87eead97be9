import { queryOptions } from '@tanstack/react-query'
import { get, path, post, put, remove } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'

/** What the business performs and books. */
export interface SalonService {
  id: string
  name: string
  description?: string | null
  /** In lira. */
  price: number
  durationMinutes: number
  /** Only active ones can be booked. */
  isActive: boolean
}

export type SalonServiceInput = Omit<SalonService, 'id'>

export const servicesApi = {
  getAll: (includeInactive = true) => get<AnyList<SalonService>>('/services', { includeInactive }),
  getById: (id: string) => get<SalonService>(path`/services/${id}`),
  create: (data: SalonServiceInput) => post('/services', data),
  update: (id: string, data: SalonServiceInput) => put(path`/services/${id}`, data),
  toggleStatus: (id: string, isActive: boolean) => put(path`/services/${id}/status`, { isActive }),
  delete: (id: string) => remove(path`/services/${id}`),
}

const load = async (includeInactive: boolean) =>
  normalizeListResponse((await servicesApi.getAll(includeInactive)).data).items

export const allServicesQuery = () =>
  queryOptions({ queryKey: ['services'], queryFn: () => load(true), meta: { shows: ['settings'] } })

/** To choose from. */
export const activeServicesQuery = () =>
  queryOptions({ queryKey: ['services', 'active'], queryFn: () => load(false), meta: { shows: ['settings'] } })
