import { queryOptions } from '@tanstack/react-query'
import { getPage, path, post, put, remove } from '../http/calls'

/** A place where the business keeps its goods. */
export interface Warehouse {
  id: string
  name: string
  code: string
  address?: string | null
  description?: string | null
  /** Exactly one is: what is booked without a warehouse goes there. */
  isDefault?: boolean
  isActive?: boolean
}

export interface WarehouseStockRow {
  id: string
  productName: string
  productSku?: string | null
  productBarcode?: string | null
  currentStock?: number
  minStockLevel?: number
  isLowStock?: boolean
}

type WarehouseFields = Pick<Warehouse, 'name' | 'code'> & { address?: string; description?: string }

interface PageOfSearch {
  page?: number
  pageSize?: number
  searchTerm?: string
}

export const warehousesApi = {
  getAll: (filter?: PageOfSearch & { isActive?: true }) => getPage<Warehouse>('/warehouses', filter),
  getStocks: (id: string, filter?: PageOfSearch) => getPage<WarehouseStockRow>(path`/warehouses/${id}/stocks`, filter),
  create: (data: WarehouseFields & { isDefault: boolean }) => post('/warehouses', data),
  update: (id: string, data: WarehouseFields & { isActive: boolean }) => put(path`/warehouses/${id}`, data),
  setDefault: (id: string) => put(path`/warehouses/${id}/set-default`),
  delete: (id: string) => remove(path`/warehouses/${id}`),
}

export const activeWarehousesQuery = () =>
  queryOptions({
    queryKey: ['warehouses-all'],
    queryFn: async () => (await warehousesApi.getAll({ pageSize: 100, isActive: true })).items,
    meta: { shows: ['settings'] },
  })
