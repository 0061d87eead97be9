import { queryOptions } from '@tanstack/react-query'
import { get, getPage, once, path, post, put, quiet, remove, unwrapped } from '../http/calls'
import type { RecordSource } from '../lists'

/** A business from which this one buys. */
export interface Supplier {
  id: string
  name: string
  contactPerson?: string | null
  phone?: string | null
  email?: string | null
  address?: string | null
  city?: string | null
  district?: string | null
  postalCode?: string | null
  countryCode?: string | null
  taxNumber?: string | null
  taxOffice?: string | null
  notes?: string | null
  isActive: boolean
  /** In lira. Above 0 if the business owes the supplier. */
  balance: number
  /** The supplier's own business on this service. */
  linkedTenantId?: string | null
  linkedTenantName?: string | null
}

/** All fields of the form. An empty field is sent as an empty string. */
export type NewSupplier = Record<
  'name' | 'contactPerson' | 'phone' | 'email' | 'address' | 'taxNumber' | 'taxOffice' | 'notes',
  string
> & { isActive: true }

export type SupplierInput = Omit<NewSupplier, 'isActive'> &
  Record<'city' | 'district' | 'postalCode' | 'countryCode', string> & { isActive: boolean }

interface SupplierFilter {
  page?: number
  pageSize?: number
  searchTerm?: string
  isActive?: boolean
}

export const suppliersApi = {
  getAll: (filter?: SupplierFilter) => getPage<Supplier>('/suppliers', filter),
  getById: (id: string) => unwrapped(get<Supplier>(path`/suppliers/${id}`)),
  create: (data: NewSupplier, idempotencyKey: string) =>
    unwrapped(post<Partial<Supplier>>('/suppliers', data, once(idempotencyKey))),
  update: (id: string, data: SupplierInput) => put(path`/suppliers/${id}`, data),
  delete: (id: string) => remove(path`/suppliers/${id}`),
  /** Links the supplier to its own business on this service. */
  linkToTenant: (id: string, linkedTenantId: string) => put(path`/suppliers/${id}/link-tenant`, { linkedTenantId }),
  unlinkFromTenant: (id: string) => remove(path`/suppliers/${id}/link-tenant`),
}

export const supplierQuery = (id: string) =>
  queryOptions({
    queryKey: ['supplierDetail', id],
    queryFn: () => suppliersApi.getById(id),
    meta: { shows: ['suppliers', 'money'] },
    staleTime: 0,
  })

const supplierSource = (key: string, isActive?: true): RecordSource<Supplier> => ({
  key,
  shows: ['suppliers'],
  find: (searchTerm, pageSize) => suppliersApi.getAll({ searchTerm: searchTerm || undefined, pageSize, isActive }),
  read: id => unwrapped(get<Supplier>(path`/suppliers/${id}`, undefined, quiet)),
  keywords: ({ phone, email, taxNumber, contactPerson }) => [phone, email, taxNumber, contactPerson],
})

/** Suppliers from which the business can buy. */
export const activeSupplierSource = supplierSource('supplier-choices', true)
/** Includes passive suppliers, because debts or documents of theirs may still be open. */
export const anySupplierSource = supplierSource('any-supplier-choices')
