import { queryOptions } from '@tanstack/react-query'
import { isRecord } from '@/utils/foreignData'
import { get, getList, once, path, post, remove, unwrapped } from '../http/calls'

/** Another business on this service that sells to this one, or buys from it. */
export interface SupplierCustomerLink {
  linkId: string
  tenantId: string
  tenantName: string
  tenantCity?: string | null
  tenantPhone?: string | null
  linkedAt: string
}

interface SupplierCustomerLinks {
  /** Businesses that buy from this one. */
  asSupplier: SupplierCustomerLink[]
  /** Businesses from which this one buys. */
  asCustomer: SupplierCustomerLink[]
}

export interface SupplierInvitation {
  id: string
  code: string
  /** As the server spells it, without Turkish letters. */
  statusName: string
  description?: string | null
  usedByTenantName?: string | null
  expiresAt: string
  createdAt: string
}

export interface NewInvitation {
  expirationDays: number
  description?: string
}

/** The server's message to the user after a success. Undefined if there is none. */
export const successMessage = (answer: unknown) =>
  isRecord(answer) && typeof answer.message === 'string' && answer.message ? answer.message : undefined

export const supplierCustomerLinksApi = {
  async getLinks(): Promise<SupplierCustomerLinks> {
    const links = await unwrapped(get<Partial<SupplierCustomerLinks>>('/supplier-customer-links'))
    return { asSupplier: links.asSupplier ?? [], asCustomer: links.asCustomer ?? [] }
  },
  getInvitations: () => getList<SupplierInvitation>('/supplier-customer-links/invitations'),
  generateCode: (data: NewInvitation, idempotencyKey: string) =>
    post('/supplier-customer-links/generate-code', data, once(idempotencyKey)),
  joinAsCustomer: (code: string) => post<unknown>('/supplier-customer-links/join', { code }),
  cancelInvitation: (id: string) => post(path`/supplier-customer-links/invitations/${id}/cancel`),
  removeLink: (id: string) => remove<unknown>(path`/supplier-customer-links/${id}`),
}

export const supplierCustomerLinksQuery = () =>
  queryOptions({
    queryKey: ['supplierCustomerLinks'],
    queryFn: () => supplierCustomerLinksApi.getLinks(),
    // Always fetched again, because the other business creates and removes links too.
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })

export const supplierInvitationsQuery = () =>
  queryOptions({
    queryKey: ['supplierInvitations'],
    queryFn: () => supplierCustomerLinksApi.getInvitations(),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })
