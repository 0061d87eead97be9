import { queryOptions } from '@tanstack/react-query'
import { getList, once, path, post, put, quiet, remove } from '../http/calls'
import { writesAt } from '../http/records'
import type { WriteSubject } from '../http/requests'
import { ORDER_TABLES_KEY } from './pos'

export interface RestoZone {
  id: string
  name: string
  description?: string | null
  displayOrder?: number
  isActive?: boolean
  isCourierZone?: boolean
  brandId?: string | null
  brandName?: string | null
}

export interface RestoTable {
  id: string
  name: string
  zoneId: string
  zoneName?: string | null
  brandName?: string | null
  capacity?: number | null
  displayOrder?: number
  isActive?: boolean
  status: number
  version?: number
}

/** A person at a table who has a separate bill: a customer, or a guest known by name. */
export interface TableParticipant {
  id: string
  name: string
  customerId?: string | null
}

export type RestoZoneInput = Partial<Omit<RestoZone, 'id' | 'brandName'>>

export const restoZonesApi = {
  getAll: () => getList<RestoZone>('/resto-zones'),
  ...writesAt<RestoZoneInput>('/resto-zones'),
}

export type RestoTableInput = Partial<Pick<RestoTable, 'zoneId' | 'name' | 'capacity' | 'displayOrder' | 'isActive'>>

/** Tables with a common name and running numbers. */
export interface BulkTableRequest {
  zoneId: string
  prefix: string
  count: number
  startNumber: number
  capacity: number | null
}

export interface TableMove {
  targetTableId: string
  /** Merges the bill into that of the target table. Without it the server refuses an occupied table. */
  confirmMerge?: boolean
  expectedSourceVersion?: number
  expectedTargetVersion?: number
}

export const restoTablesApi = {
  getAll: (zoneId?: string) => getList<RestoTable>('/resto-tables', { zoneId: zoneId || undefined }),
  ...writesAt<RestoTableInput>('/resto-tables'),
  bulkCreate: (data: BulkTableRequest, idempotencyKey: string) =>
    post<unknown>('/resto-tables/bulk', data, once(idempotencyKey)),
  /** `expectedVersion` is the version that the user saw. The server refuses the change if the table has a newer one. */
  updateStatus: (id: string, status: number, expectedVersion?: number) =>
    put<Partial<Pick<RestoTable, 'status' | 'version'>>>(path`/resto-tables/${id}/status`, { status, expectedVersion }),
  /** Quiet, because the caller reports failures: some of them are questions to the user. */
  move: (id: string, data: TableMove, about?: WriteSubject) =>
    post<{ movedDocumentCount?: number }>(path`/resto-tables/${id}/move`, data, { ...quiet, about }),
}

export const tableCustomersApi = {
  getByTable: (tableId: string) => getList<TableParticipant>(path`/resto-tables/${tableId}/customers`),
  add: (tableId: string, data: { customerId: string } | { name: string }, idempotencyKey: string) =>
    post(path`/resto-tables/${tableId}/customers`, data, once(idempotencyKey)),
  remove: (tableId: string, participantId: string) =>
    remove(path`/resto-tables/${tableId}/customers/${participantId}`, quiet),
}

export const restoZonesQuery = () =>
  queryOptions({
    queryKey: ['resto-zones'],
    queryFn: () => restoZonesApi.getAll(),
    meta: { shows: ['settings'] },
    staleTime: 0,
  })

export const restoTablesQuery = () =>
  queryOptions({
    queryKey: ['resto-tables'],
    queryFn: () => restoTablesApi.getAll(),
    meta: { shows: ['floor'] },
    staleTime: 0,
  })

/** All tables, for the screens on which orders are taken and paid. */
export const orderTablesQuery = () =>
  queryOptions({
    queryKey: ORDER_TABLES_KEY,
    queryFn: () => restoTablesApi.getAll(),
    meta: { shows: ['floor'] },
    staleTime: 0,
  })

export const tableParticipantsQuery = (tableId: string) =>
  queryOptions({
    queryKey: ['resto-table-customers', tableId],
    queryFn: () => tableCustomersApi.getByTable(tableId),
    meta: { shows: ['floor'] },
    staleTime: 0,
  })
