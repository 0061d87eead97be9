import { queryOptions } from '@tanstack/react-query'
import { joined } from '@/utils/text'
import type { Gender } from '../enums/salon'
import { get, getList, getPage, once, path, post, put, quiet, remove, takesLong, unwrapped } from '../http/calls'
import { fetchAll, type RecordSource } from '../lists'

/** The person or firm that the business sells to, books and charges. Amounts are in lira. */
export interface Customer {
  id: string
  firstName: string
  lastName: string
  fullName: string
  phone?: string | null
  email?: string | null
  birthDate?: string | null
  gender?: Gender
  /** One line of free text, kept apart from the saved addresses. */
  address?: string | null
  city?: string | null
  district?: string | null
  postalCode?: string | null
  notes?: string | null
  /** How the customer found the business. */
  referralSource?: string | null
  /** False for a company. Undefined counts as a person. */
  isIndividual?: boolean
  companyName?: string | null
  taxNumber?: string | null
  taxOffice?: string | null
  /** National identity number. */
  tckn?: string | null
  debtLimit?: number
  /** Above 0 if the customer owes the business. */
  balance: number
  isOverDebtLimit: boolean
  totalVisits: number
  totalSpent: number
  totalAppointments?: number
  lastVisitDate?: string | null
  loyaltyPoints?: number | null
  acceptsMarketingSms?: boolean
  acceptsMarketingEmail?: boolean
  createdAt: string
}

/** Fields that persons and companies share. They may be undefined, but none may be forgotten. */
type SharedFields = {
  [Field in 'email' | 'birthDate' | 'gender' | 'notes' | 'address' | 'referralSource' | 'isIndividual']: Customer[Field]
}

/** The data that a customer form sends. The server clears a field that is left out. */
export type CustomerInput = Pick<Customer, 'firstName' | 'lastName'> & { phone: string } & SharedFields &
  Partial<Pick<Customer, 'companyName' | 'taxNumber' | 'taxOffice' | 'tckn'>>

export type NewCustomer = CustomerInput & Pick<Customer, 'debtLimit' | 'acceptsMarketingSms' | 'acceptsMarketingEmail'>

export type ImportedCustomer = Pick<CustomerInput, 'firstName' | 'lastName' | 'phone' | 'email'>

export interface CustomerBulkResult {
  created?: number
  skipped?: number
  skippedItems?: (Omit<ImportedCustomer, 'email'> & { reason: string })[]
}

interface CustomerFilter {
  pageNumber?: number
  pageSize?: number
  searchTerm?: string
  /** True for customers who owe money, false for customers without a balance. */
  hasDebt?: boolean
  includeLoyaltyPoints?: boolean
}

export const customersApi = {
  getAll: (filter?: CustomerFilter) => getPage<Customer>('/customers', filter),
  getById: (id: string) => get<Customer>(path`/customers/${id}`),
  searchByPhone: (phone: string) => getList<Customer>('/customers/search', { phone }),
  create: (data: NewCustomer, idempotencyKey: string) =>
    unwrapped(post<Partial<Customer>>('/customers', data, once(idempotencyKey))),
  bulkCreate: (customers: ImportedCustomer[], idempotencyKey: string) =>
    post<CustomerBulkResult>('/customers/bulk', { customers }, { ...once(idempotencyKey), ...takesLong }),
  update: (id: string, data: CustomerInput) => put(path`/customers/${id}`, data),
  updateDebtLimit: (id: string, debtLimit: number) => put(path`/customers/${id}/debt-limit`, { debtLimit }),
  delete: (id: string) => remove(path`/customers/${id}`),
}

/** Fetched each time a screen shows the customer, because sales and appointments change the record too. */
export const customerQuery = (id: string) =>
  queryOptions({
    queryKey: ['customer', id],
    queryFn: () => customersApi.getById(id),
    meta: { shows: ['customers', 'money', 'calendar'] },
    staleTime: 0,
  })

/** A customer in a list of choices. One who was entered a moment ago may lack most fields. */
export type ListedCustomer = Pick<Customer, 'id' | 'fullName'> & Partial<Customer>

export const customerSource: RecordSource<Customer, ListedCustomer> = {
  key: 'customer-choices',
  shows: ['customers'],
  find: (searchTerm, pageSize) => customersApi.getAll({ searchTerm: searchTerm || undefined, pageSize }),
  read: id => get<Customer>(path`/customers/${id}`, undefined, quiet),
  keywords: ({ companyName, phone, email, taxNumber }) => [companyName, phone, email, taxNumber],
  searchHint: 'Ad, telefon veya e-posta ile arayın.',
}

/** A company may have no first, last or full name. */
export const customerName = ({ fullName, firstName, lastName, companyName }: ListedCustomer) =>
  (fullName || joined(' ', firstName, lastName)).trim() || companyName || 'Müşteri'

/** Distinguishes customers of the same name. Null if `customerName` already shows the company. */
export const customerCompany = (customer: ListedCustomer) =>
  customer.companyName !== customerName(customer) ? customer.companyName : null

export const customerOption = (customer: ListedCustomer) => ({
  value: customer.id,
  label: customerName(customer),
  subLabel: joined(' • ', customerCompany(customer), customer.phone || customer.email),
})

const PICKER_FRESH_MS = 30_000

/** All customers, for a list in which any number of them can be selected. */
export const allCustomersQuery = () =>
  queryOptions({
    queryKey: [customerSource.key, 'list', 'all'],
    queryFn: () => fetchAll((pageNumber, pageSize) => customersApi.getAll({ pageNumber, pageSize })),
    meta: { shows: ['customers'] },
    staleTime: PICKER_FRESH_MS,
    refetchOnWindowFocus: false,
  })

/** Number of letters. A single letter would match half of the customers. */
export const MIN_CUSTOMER_SEARCH_LENGTH = 2

/** Customers whose name or phone number matches. The server searches while the user types. */
export const customerSearchQuery = (searchTerm: string) =>
  queryOptions({
    queryKey: ['customer-search', searchTerm],
    queryFn: async () => (await customersApi.getAll({ searchTerm, pageSize: 20 })).items,
    meta: { shows: ['customers'] },
    enabled: searchTerm.length >= MIN_CUSTOMER_SEARCH_LENGTH,
    staleTime: 0,
  })
