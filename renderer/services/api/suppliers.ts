import { queryOptions } from '@tanstack/react-query'
import { get, path, post, put, remove } from '../http/calls'
import { type AnyList, fetchAllPages, type ValueEnvelope } from '../lists'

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
  /** In lira; above 0 we owe it. */
  balance: number
  /** The supplier's own business on this service. */
  linkedTenantId?: string | null
  linkedTenantName?: string | null
}

/** The whole form; what is empty goes as an empty text. */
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
  getAll: (filter?: SupplierFilter) => get<AnyList<Supplier>>('/suppliers', filter),
  getById: (id: string) => get<Supplier | ValueEnvelope<Supplier>>(path`/suppliers/${id}`),
  create: (data: NewSupplier) => post<Partial<Supplier> | ValueEnvelope<Partial<Supplier>>>('/suppliers', data),
  update: (id: string, data: SupplierInput) => put(path`/suppliers/${id}`, data),
  delete: (id: string) => remove(path`/suppliers/${id}`),
}

const PICKER_FRESH_MS = 30_000

/** All active suppliers, to choose from. */
export const allSuppliersQuery = () =>
  queryOptions({
    queryKey: ['suppliers-all'],
    queryFn: async () => {
      const loadPage = async (page: number, pageSize: number) =>
        (await suppliersApi.getAll({ page, pageSize, isActive: true })).data
      return (await fetchAllPages(loadPage)).items
    },
    meta: { shows: ['suppliers'] },
    staleTime: PICKER_FRESH_MS,
  })
