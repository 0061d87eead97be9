import { queryOptions } from '@tanstack/react-query'
import { get, getList, path, put } from '../http/calls'
import { writesAt } from '../http/records'

/** A service that the business performs and that customers book. */
export interface SalonService {
  id: string
  name: string
  description?: string | null
  /** In lira. */
  price: number
  durationMinutes: number
  /** Whether the service can be booked. */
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

/** Active services, for lists of choices. */
export const activeServicesQuery = () =>
  queryOptions({ queryKey: ['services', 'active'], queryFn: () => load(false), meta: { shows: ['settings'] } })
