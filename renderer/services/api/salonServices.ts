import { queryOptions } from '@tanstack/react-query'
import { get, getList, path, put } from '../http/calls'
import { writesAt } from '../http/records'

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
  getAll: (includeInactive = true) => getList<SalonService>('/services', { includeInactive }),
  getById: (id: string) => get<SalonService>(path`/services/${id}`),
  ...writesAt<SalonServiceInput>('/services'),
  toggleStatus: (id: string, isActive: boolean) => put(path`/services/${id}/status`, { isActive }),
}

const load = (includeInactive: boolean) => servicesApi.getAll(includeInactive)

export const allServicesQuery = () =>
  queryOptions({ queryKey: ['services'], queryFn: () => load(true), meta: { shows: ['settings'] } })

/** To choose from. */
export const activeServicesQuery = () =>
  queryOptions({ queryKey: ['services', 'active'], queryFn: () => load(false), meta: { shows: ['settings'] } })
