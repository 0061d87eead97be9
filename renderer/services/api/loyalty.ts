import { queryOptions } from '@tanstack/react-query'
import type {
  LoyaltyCalculationMode,
  LoyaltyOnlineChannelGroup,
  LoyaltyTransactionType,
  LoyaltyTriggerType,
} from '../enums/loyalty'
import { get, getList, once, path, post, put, remove, withLists } from '../http/calls'

export interface LoyaltySettings {
  isEnabled: boolean
  activeRuleCount: number
}

/** The editable fields of a rule. Fields that don't apply to the rule are null. */
export interface LoyaltyRuleRequest {
  name: string
  description: string | null
  triggerType: LoyaltyTriggerType
  calculationMode: LoyaltyCalculationMode
  points: number
  /** In lira. Only for the mode PerAmount, which awards `points` once for each such amount. */
  amountStep: number | null
  minAmount: number | null
  streakCount: number | null
  serviceId: string | null
  productCategoryId: string | null
  productId: string | null
  maxAwardsPerCustomer: number | null
  /** Days, both inclusive. */
  validFrom: string | null
  validTo: string | null
  isActive: boolean
  onlineChannelGroup: LoyaltyOnlineChannelGroup | null
}

export interface LoyaltyRule extends LoyaltyRuleRequest {
  id: string
  triggerTypeName?: string
  serviceName?: string | null
  productName?: string | null
  productCategoryName?: string | null
  onlineChannelGroupName?: string | null
  awardCount: number
  pointsAwarded: number
  /** Whether the trigger may no longer change. */
  isTriggerLocked?: boolean
}

export interface LoyaltyTransaction {
  id: string
  type: LoyaltyTransactionType
  typeName: string
  /** True if the points were taken back later. */
  isReversed?: boolean
  /** Below 0 if points were taken from the customer. */
  points: number
  ruleName?: string | null
  description?: string | null
  sourceTypeName?: string | null
  sourceLabel?: string | null
  createdAt: string
  createdByName?: string | null
}

export interface CustomerLoyaltySummary {
  customerId: string
  /** May be below 0. */
  balance?: number
  totalEarned: number
  totalRedeemed: number
  isProgramEnabled: boolean
  items: LoyaltyTransaction[]
  totalCount: number
  pageSize?: number
}

export interface PointsRequest {
  points: number
  description: string | null
}

export const loyaltyApi = {
  getSettings: () => get<LoyaltySettings>('/loyalty/settings'),
  updateSettings: (isEnabled: boolean) => put<LoyaltySettings>('/loyalty/settings', { isEnabled }),
  getRules: () => getList<LoyaltyRule>('/loyalty/rules'),
  createRule: (data: LoyaltyRuleRequest, idempotencyKey: string) => post('/loyalty/rules', data, once(idempotencyKey)),
  updateRule: (id: string, data: LoyaltyRuleRequest) => put(path`/loyalty/rules/${id}`, data),
  deleteRule: (id: string) => remove(path`/loyalty/rules/${id}`),
  getCustomerLoyalty: (customerId: string, filter: { page: number; pageSize: number }) =>
    withLists(get<CustomerLoyaltySummary>(path`/customers/${customerId}/loyalty`, filter), 'items'),
  redeemPoints: (customerId: string, data: PointsRequest, idempotencyKey: string) =>
    post<{ balance?: number }>(path`/customers/${customerId}/loyalty/redeem`, data, once(idempotencyKey)),
  adjustPoints: (customerId: string, data: PointsRequest, idempotencyKey: string) =>
    post<{ balance?: number }>(path`/customers/${customerId}/loyalty/adjust`, data, once(idempotencyKey)),
}

export const loyaltySettingsQuery = () =>
  queryOptions({
    queryKey: ['loyalty', 'settings'],
    queryFn: () => loyaltyApi.getSettings(),
    meta: { shows: ['settings'] },
  })

export const loyaltyRulesQuery = () =>
  queryOptions({
    queryKey: ['loyalty', 'rules'],
    queryFn: () => loyaltyApi.getRules(),
    meta: { shows: ['settings'] },
  })

/** A page of a customer's points. `page` counts from 1. */
export const customerLoyaltyQuery = (customerId: string, page: number, pageSize: number) =>
  queryOptions({
    queryKey: ['customerLoyalty', customerId, page],
    queryFn: () => loyaltyApi.getCustomerLoyalty(customerId, { page, pageSize }),
    meta: { shows: ['customers', 'money', 'settings'] },
    staleTime: 0,
  })

/** Product categories to which a rule can be limited. */
export const loyaltyCategoryOptionsQuery = () =>
  queryOptions({
    queryKey: ['loyalty', 'picker', 'productCategories'],
    queryFn: () => getList<{ id: string; name: string }>('/product-categories', { isActive: true }),
    meta: { shows: ['products'] },
  })
