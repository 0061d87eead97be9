import { queryOptions } from '@tanstack/react-query'
import { get } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'

/** What the business performs and books. */
export interface SalonService {
  id: string
  name: string
}

export const servicesApi = {
  getAll: (includeInactive = true) => get<AnyList<SalonService>>('/services', { includeInactive }),
}

/** To choose from. */
export const activeServicesQuery = () =>
  queryOptions({
    queryKey: ['services', 'active'],
    queryFn: async () => normalizeListResponse((await servicesApi.getAll(false)).data).items,
  })
