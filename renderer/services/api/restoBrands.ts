import { queryOptions } from '@tanstack/react-query'
import { normalizeBrandList } from '@/utils/brands'
import { get, path, post, put, remove } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'

export const restoBrandsApi = {
  getAll: () => get<AnyList<unknown>>('/resto-brands'),
  create: (data: { name: string; displayOrder: number }) => post('/resto-brands', data),
  update: (id: string, data: { name: string } | { isActive: boolean }) => put(path`/resto-brands/${id}`, data),
  delete: (id: string) => remove(path`/resto-brands/${id}`),
}

export const restoBrandsQuery = () =>
  queryOptions({
    queryKey: ['resto-brands'],
    queryFn: async () => normalizeBrandList(normalizeListResponse((await restoBrandsApi.getAll()).data).items),
    meta: { shows: ['settings'] },
    staleTime: 0,
  })
