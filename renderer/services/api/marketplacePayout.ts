import { queryOptions } from '@tanstack/react-query'
import type { OrderChannel, PayoutAccountStatus, PayoutAccountType, PayoutPaymentStatus } from '../enums/store'
import { get, put } from '../http/calls'
import { type AnyList, normalizePagedList } from '../lists'
import type { MarketplaceFeeAck } from './menuOrdering'

/** The bank account to which the platform transfers the customers' card payments. IBAN and tax number are masked. */
export interface PayoutAccount {
  id: string
  updatedAt?: string | null
  status: PayoutAccountStatus
  reviewedAt?: string | null
  rejectionReason?: string | null
  accountType: PayoutAccountType
  legalName?: string | null
  ibanMasked?: string | null
  taxNumberMasked?: string | null
  taxOffice?: string | null
  authorizedPersonName?: string | null
  phone?: string | null
  email?: string | null
  address?: string | null
  termsAcceptedVersion?: string | null
  termsAcceptedAt?: string | null
}

export interface PayoutAccountState {
  exists?: boolean
  account?: PayoutAccount | null
  currentTermsVersion?: string | null
  platformReady?: boolean
  platformTestMode?: boolean
}

/** Null leaves the stored IBAN and tax number as they are. */
export interface PayoutAccountRequest {
  accountType: PayoutAccountType
  legalName: string
  iban: string | null
  taxNumber: string | null
  taxOffice: string | null
  authorizedPersonName: string | null
  phone: string | null
  email: string | null
  address: string | null
  acceptTerms: boolean
  termsVersion: string | null
  currentPassword: string | null
}

/** Amounts are in lira. */
export interface PayoutPayment {
  id: string
  status: PayoutPaymentStatus
  /** Name of the status. Used if `status` holds no known number. */
  statusKey?: string | null
  paidAt?: string | null
  createdAt?: string | null
  orderNo?: string | null
  channel?: OrderChannel | null
  amount: number
  /** Earlier debt that was taken from this payment. */
  adjustment?: number | null
  /** Null until the payment service has reported the fee. */
  fee?: number | null
  net?: number | null
  transferredAt?: string | null
  estimatedTransferDate?: string | null
  transferReference?: string | null
  isTestPayment?: boolean
  refunded?: number | null
  refundStatus?: string | null
  pendingRefundAmount?: number | null
  feeOnRefundDebt?: number | null
}

export interface PayoutSummary {
  pendingAmount?: number
  inTransferAmount?: number
  transferredAmount?: number
  outstandingDebt?: number
}

export const marketplacePayoutApi = {
  getAccount: () => get<PayoutAccountState>('/marketplace-payout/account'),
  upsertAccount: (data: PayoutAccountRequest) => put<PayoutAccount>('/marketplace-payout/account', data),
  async getPayments(filter: { page: number; pageSize: number; status?: string }) {
    const body = await get<AnyList<PayoutPayment> & { summary?: PayoutSummary }>('/marketplace-payout/payments', filter)
    return { ...normalizePagedList<PayoutPayment>(body, filter.pageSize), summary: body.summary }
  },
}

export const payoutAccountQuery = () =>
  queryOptions({
    queryKey: ['marketplace-payout', 'account'],
    queryFn: () => marketplacePayoutApi.getAccount(),
    meta: { shows: ['store'] },
    staleTime: 0,
  })

/** The shop's shipping fee, and whether shoppers can pay by card. */
export interface CheckoutSettings {
  /** In lira. Null if shipping is free. */
  shippingFee?: number | null
  /** Cart total from which shipping is free, in lira. Null if no cart ships for free. */
  freeShippingThreshold?: number | null
  onlinePaymentEnabled: boolean
  /** Whether shoppers can choose card payment now. */
  onlinePaymentAvailable?: boolean
  platformReady?: boolean
  /** Null without an account. */
  payoutAccountStatus?: PayoutAccountStatus | null
  marketplaceFeeAck?: MarketplaceFeeAck | null
}

export interface CheckoutRequest {
  shippingFee: number | null
  freeShippingThreshold: number | null
  onlinePaymentEnabled: boolean
  acceptMarketplaceFeeDisclosureVersion?: string
}

export const ecommerceCheckoutApi = {
  get: () => get<CheckoutSettings>('/settings/ecommerce-checkout'),
  update: (data: CheckoutRequest) => put<CheckoutSettings>('/settings/ecommerce-checkout', data),
}

export const checkoutSettingsQuery = () =>
  queryOptions({
    queryKey: ['settings', 'ecommerce-checkout'],
    queryFn: () => ecommerceCheckoutApi.get(),
    meta: { shows: ['store'] },
    staleTime: 0,
    // Not cached: a form that starts from old settings would save them again.
    gcTime: 0,
  })
