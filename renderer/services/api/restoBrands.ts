import { queryOptions } from '@tanstack/react-query'
import { normalizeBrandList } from '@/utils/brands'
import { get, path, post, put, remove } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'
import { ORDER_TABLES_KEY } from './pos'

export const restoBrandsApi = {
  getAll: () => get<AnyList<unknown>>('/resto-brands'),
  create: (data: { name: string; displayOrder: number }) => post('/resto-brands', data),
  update: (id: string, data: { name: string } | { isActive: boolean }) => put(path`/resto-brands/${id}`, data),
  delete: (id: string) => remove(path`/resto-brands/${id}`),
}

/** What a change of a brand makes stale: zones and tables carry its name. */
export const BRAND_QUERIES = [['resto-brands'], ['resto-zones'], ['resto-tables'], ORDER_TABLES_KEY]

export const restoBrandsQuery = () =>
  queryOptions({
    queryKey: ['resto-brands'],
    queryFn: async () => normalizeBrandList(normalizeListResponse((await restoBrandsApi.getAll()).data).items),
    staleTime: 0,
  })
