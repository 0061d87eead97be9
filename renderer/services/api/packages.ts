import { queryOptions } from '@tanstack/react-query'
import { CustomerPackageStatus } from '../enums/customers'
import { get, getList, once, path, post, put } from '../http/calls'
import { writesAt } from '../http/records'
import type { PaymentDetailRequest } from './customerAccounts'

/** Sessions that are paid once and used over weeks. */
export interface ServicePackage {
  id: string
  name: string
  description?: string | null
  price: number
  sessionCount: number
  /** From the day of purchase. */
  validityDays: number
  /** Whether the package can be sold. */
  isActive: boolean
  activeCustomerCount: number
}

export type PackageInput = Pick<ServicePackage, 'name' | 'price' | 'sessionCount' | 'validityDays'> &
  Partial<Pick<ServicePackage, 'description' | 'isActive'>>

export const packagesApi = {
  getAll: (filter?: { isActive?: boolean }) => getList<ServicePackage>('/packages', filter),
  getActive: () => getList<ServicePackage>('/packages/active'),
  getById: (id: string) => get<ServicePackage>(path`/packages/${id}`),
  ...writesAt<PackageInput>('/packages'),
}

export interface CustomerPackage {
  id: string
  packageName: string
  packagePrice: number
  paidAmount: number
  purchaseDate: string
  expiryDate: string
  totalSessions: number
  usedSessions: number
  remainingSessions: number
  status: CustomerPackageStatus
  /** Whether the server allows using a session now. */
  canBeUsed: boolean
}

export interface PackageSaleRequest {
  packageId: string
  paidAmount: number
  paymentDetails: PaymentDetailRequest[]
  /** Undefined for the business's owner. */
  staffId?: string
  notes?: string
}

export interface SessionUseRequest {
  serviceId?: string
  staffId?: string
  notes?: string
}

export interface PackageUsageHistory {
  usedSessions: number
  totalSessions: number
  usages?: {
    id: string
    usageDate: string
    serviceName?: string | null
    staffName?: string | null
    notes?: string | null
  }[]
}

export const customerPackagesApi = {
  getByCustomer: (customerId: string, filter?: object) =>
    getList<CustomerPackage>(path`/customers/${customerId}/packages`, filter),
  sell: (customerId: string, data: PackageSaleRequest, idempotencyKey: string) =>
    post(path`/customers/${customerId}/packages`, data, once(idempotencyKey)),
  getUsageHistory: (id: string, filter?: object) =>
    get<PackageUsageHistory>(path`/customer-packages/${id}/usage`, filter),
  useSession: (id: string, data: SessionUseRequest, idempotencyKey: string) =>
    post(path`/customer-packages/${id}/use`, data, once(idempotencyKey)),
  cancel: (id: string, data: { refundAmount: number; reason?: string }, idempotencyKey: string) =>
    put(path`/customer-packages/${id}/cancel`, data, once(idempotencyKey)),
}

export const packagesQuery = (showInactive: boolean) =>
  queryOptions({
    queryKey: ['packages', showInactive],
    queryFn: () => packagesApi.getAll(showInactive ? undefined : { isActive: true }),
    // Sales change `activeCustomerCount`, hence "money".
    meta: { shows: ['products', 'money'] },
  })

/** Packages that can be sold now. */
export const activePackagesQuery = () =>
  queryOptions({
    queryKey: ['activePackages'],
    queryFn: () => packagesApi.getActive(),
    meta: { shows: ['products'] },
    // The sale dialog computes the customer's remaining debt from the package's price, so the price must be current.
    staleTime: 0,
  })

export const customerPackagesQuery = (customerId: string) =>
  queryOptions({
    queryKey: ['customerPackages', customerId],
    queryFn: () => customerPackagesApi.getByCustomer(customerId),
    meta: { shows: ['customers', 'money'] },
    // Always fetched again, because appointments use up sessions too.
    staleTime: 0,
  })

/** The packages that still have sessions. */
export const activeCustomerPackagesQuery = (customerId: string) =>
  queryOptions({
    queryKey: ['customer-packages', customerId],
    queryFn: async () => {
      const filter = { status: CustomerPackageStatus.Active, pageSize: 100 }
      return await customerPackagesApi.getByCustomer(customerId, filter)
    },
    meta: { shows: ['customers', 'money'] },
    staleTime: 0,
  })
