/*
 * Reads and changes warehouses and reads the stock in each of them. The two queries call the same
 * API object as direct callers do, and the changing calls leave the cached results to their
 * callers.
 */
import { queryOptions } from '@tanstack/react-query'
import { get, getPage, once, path, post, put, remove, unwrapped } from '../http/calls'

/** A place where the business keeps its goods. */
export interface Warehouse {
  id: string
  name: string
  code: string
  address?: string | null
  description?: string | null
  /** True for exactly one warehouse: goods that are booked without a warehouse go there. */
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
  getById: (id: string) => unwrapped(get<Warehouse>(path`/warehouses/${id}`)),
  // The caller supplies the key and must reuse it when it repeats the same attempt; a fresh key
  // would make the repeat look like another warehouse.
  create: (data: WarehouseFields & { isDefault: boolean }, idempotencyKey: string) =>
    post('/warehouses', data, once(idempotencyKey)),
  // `isDefault` isn't among these fields: after creation, the default moves through `setDefault`.
  update: (id: string, data: WarehouseFields & { isActive: boolean }) => put(path`/warehouses/${id}`, data),
  setDefault: (id: string) => put(path`/warehouses/${id}/set-default`),
  delete: (id: string) => remove(path`/warehouses/${id}`),
}

export const warehouseQuery = (id: string) =>
  queryOptions({
    queryKey: ['warehouse', id],
    queryFn: () => warehousesApi.getById(id),
    meta: { shows: ['settings'] },
  })

export const activeWarehousesQuery = () =>
  queryOptions({
    queryKey: ['warehouses-all'],
    // One page of 100 is requested and no other follows. The cache holds the bare array, without
    // the rest of the page.
    queryFn: async () => (await warehousesApi.getAll({ pageSize: 100, isActive: true })).items,
    meta: { shows: ['settings'] },
  })
