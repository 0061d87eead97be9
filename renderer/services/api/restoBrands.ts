import { queryOptions } from '@tanstack/react-query'
import { normalizeBrandList } from '@/utils/brands'
import { getList, once, path, post, put, remove } from '../http/calls'

export const restoBrandsApi = {
  getAll: () => getList<unknown>('/resto-brands'),
  create: (data: { name: string; displayOrder: number }, idempotencyKey: string) =>
    post('/resto-brands', data, once(idempotencyKey)),
  update: (id: string, data: { name: string } | { isActive: boolean }) => put(path`/resto-brands/${id}`, data),
  delete: (id: string) => remove(path`/resto-brands/${id}`),
}

export const restoBrandsQuery = () =>
  queryOptions({
    queryKey: ['resto-brands'],
    queryFn: async () => normalizeBrandList(await restoBrandsApi.getAll()),
    meta: { shows: ['settings'] },
    staleTime: 0,
  })
