import { type QueryClient, type QueryFunctionContext, queryOptions } from '@tanstack/react-query'
import { jitteredPollIntervalFn } from '@/utils/polling'
import type { PaymentMethod } from '../enums/payments'
import {
  type CallOptions,
  get,
  getAnswer,
  getList,
  once,
  path,
  post,
  put,
  quiet,
  remove,
  withLists,
} from '../http/calls'
import type { Sender, WriteSubject } from '../http/requests'
import { type AnyList, normalizeListResponse } from '../lists'
import { trackKitchenSend } from '../offline/kitchenSends'
import { orderAnswered } from '../offline/replayPass'
import { forgetSent, getOfflineSyncStatus } from '../offline/status'
import { listChecks } from '../offline/unlistedWrites'

export const POS_ORDER_STATUS = {
  new: 0,
  inKitchen: 1,
  ready: 2,
  atCashDesk: 3,
  paid: 4,
  cancelled: 5,
} as const
export type PosOrderStatus = (typeof POS_ORDER_STATUS)[keyof typeof POS_ORDER_STATUS]

const { inKitchen, ready, atCashDesk } = POS_ORDER_STATUS
/** Statuses of orders that aren't paid yet. */
export const CASHIER_OPEN_STATUSES: readonly PosOrderStatus[] = [inKitchen, ready, atCashDesk]

export interface PosOrderIngredient {
  name?: string
  ingredientName?: string
  isExtra?: boolean
  isRemoved?: boolean
  extraPrice?: number
}

export interface PosOrderLine {
  id: string
  productId?: string | null
  productName?: string | null
  product?: { name?: string } | null
  /** A fraction for products sold by weight. */
  quantity?: number
  /** In lira, without VAT. */
  unitPrice?: number
  /** With VAT. Older answers call it `totalPrice`. */
  lineTotal?: number
  totalPrice?: number
  /** Percent. */
  vatRate?: number
  /** Per piece. */
  cost?: number
  description?: string | null
  ingredients?: PosOrderIngredient[]
  /** Line of the combo that this dish belongs to. */
  parentLineId?: string | null
  isComboParent?: boolean
  isPackageLine?: boolean
  paidQuantity?: number
  /** The guest at the table who pays for the line. Null if it belongs to the table as a whole. */
  restoTableCustomerId?: string | null
}

/** A restaurant's check, a sale at the counter and, once paid, the receipt. */
export interface PosOrder {
  id: string
  documentNo?: string
  /** A server time: see `parseServerTimestamp`. */
  documentDate?: string
  orderStatus?: number
  /** 1 confirmed, 2 reversed. */
  documentStatus?: number
  /** Counts the order's changes. Sent back with a write: the server refuses it if the order has changed since. */
  version?: number
  restoTableId?: string | null
  /** The table's name. */
  tableNo?: string | null
  brandName?: string | null
  customerName?: string | null
  courierCustomerName?: string | null
  createdByUserId?: string | null
  /** With VAT. */
  totalAmount?: number
  paidAmount?: number
  totalCost?: number
  netProfit?: number
  paymentMethod?: PaymentMethod | null
  cashRegisterName?: string | null
  bankAccountName?: string | null
  onAccountAmount?: number | null
  /** True if the order came from a food platform. Only the platform may change it. */
  isExternalOrder?: boolean
  isInvoiced?: boolean
  reversedAt?: string | null
  reversedByName?: string | null
  reversalReason?: string | null
  lines?: PosOrderLine[]
}

/** One of the payments that a check was paid with. */
export interface PartialPayment {
  id?: string
  /** If undefined, the amount is the sum of the lines' amounts. */
  amount?: number | null
  paymentMethod: PaymentMethod
  payerName?: string | null
  paidAt?: string | null
  lines?: { stockDocumentLineId: string; quantity: number; amount: number }[]
}

export interface PartialPaymentSummary {
  totalAmount: number
  paidAmount: number
  remainingAmount: number
  payments: PartialPayment[]
}

export interface SplitPaymentAnswer {
  docs?: { orderId: string; paidAmount: number; isPaid: boolean }[]
  fullyPaid?: boolean
  queuedOffline?: boolean
}

/** The effects that reversing a receipt would have. */
export interface ReversePreview {
  documentNo?: string
  totalAmount?: number
  /** Money that leaves a register or an account again. */
  legs?: { kind: string; accountName?: string | null; amount: number }[]
  onAccount?: { customerName?: string | null; amount: number }[]
  /** Part of the payment for which no register or account was recorded. */
  unmatchedAmount?: number
  packages?: { name?: string | null; usedSessions: number }[]
  stockRestore?: boolean
  warnings?: string[]
  blockingReason?: string | null
}

export interface ReverseResult {
  version?: number
  reversedAt?: string
  unmatchedAmount?: number
  warnings?: string[]
}

/** The check on which an order was booked. Without a network there is no check yet. */
export interface SentOrder {
  stockDocumentId?: string
  id?: string
  documentNo?: string
  queuedOffline?: boolean
}

/** Both fields are undefined while the sale waits for a network. */
export interface CompletedSale {
  documentNo?: string
  totalAmount?: number
}

export const posApi = {
  completeSale: (data: object, idempotencyKey: string, about?: WriteSubject) =>
    post<CompletedSale>('/pos/complete-sale', data, { ...once(idempotencyKey), about }),
  sendToKitchen: (data: object, idempotencyKey: string, options?: CallOptions) =>
    trackKitchenSend(
      () => post<SentOrder>('/pos/send-to-kitchen', data, { ...quiet, ...once(idempotencyKey), ...options }),
      answer => answer.stockDocumentId ?? answer.id,
    ),
  sendToCashier: (data: object, idempotencyKey: string, options?: CallOptions) =>
    post<SentOrder>('/pos/send-to-cashier', data, { ...quiet, ...once(idempotencyKey), ...options }),
  updateOrderStatus: (id: string, newStatus: PosOrderStatus) =>
    put(path`/pos/orders/${id}/status`, { stockDocumentId: id, newStatus }, quiet),
  completePayment: (id: string, data: object, idempotencyKey: string, about?: WriteSubject, sender?: Sender) =>
    post<{ queuedOffline?: boolean } | undefined>(path`/pos/orders/${id}/pay`, data, {
      ...quiet,
      ...once(idempotencyKey),
      about,
      sender,
    }),
  getOrdersByStatus: (status: PosOrderStatus, options?: CallOptions) =>
    getList<PosOrder>('/pos/orders', { status }, options),
  /** Has a short timeout, because each payment first compares its bill with this list. */
  async getOpenOrders() {
    const filter = new URLSearchParams(CASHIER_OPEN_STATUSES.map(status => ['statuses', String(status)]))
    const { data, fromCache = false } = await getAnswer<AnyList<PosOrder>>('/pos/orders', filter, { timeout: 20_000 })
    return { checks: normalizeListResponse<PosOrder>(data).items, isEarlier: fromCache }
  },
  /** Besides the list, the response contains the day's totals. */
  getTodayReceipts: (filter: object) => get<AnyList<PosOrder>>('/pos/receipts', filter),
  getReversePreview: (id: string) => get<ReversePreview>(path`/pos/orders/${id}/reverse-preview`, undefined, quiet),
  reverseReceipt: (id: string, data: { reason: string; expectedVersion?: number }, idempotencyKey: string) =>
    post<ReverseResult>(path`/pos/orders/${id}/reverse`, data, { ...once(idempotencyKey), ...quiet }),
  getPartialPayments: (id: string, options?: CallOptions) =>
    withLists(get<PartialPaymentSummary>(path`/pos/orders/${id}/partial-payments`, undefined, options), 'payments'),
  assignOrderLine: (id: string, lineId: string, restoTableCustomerId: string | null) =>
    put(path`/pos/orders/${id}/lines/${lineId}/assign`, { restoTableCustomerId }, quiet),
  payCustomer: (id: string, data: object, idempotencyKey: string, sender?: Sender) =>
    post<{ orderPaid?: boolean }>(path`/pos/orders/${id}/pay-customer`, data, {
      ...quiet,
      ...once(idempotencyKey),
      sender,
    }),
  splitTablePayment: (tableId: string, data: object, idempotencyKey: string, about?: WriteSubject, sender?: Sender) =>
    post<SplitPaymentAnswer>(path`/pos/tables/${tableId}/split-pay`, data, {
      ...quiet,
      ...once(idempotencyKey),
      about,
      sender,
    }),
  deleteOrderLine: (id: string, lineId: string, expectedVersion?: number, options?: CallOptions) =>
    remove<unknown>(path`/pos/orders/${id}/lines/${lineId}`, { params: { expectedVersion }, ...options }),
  updateOrderLineQuantity: (
    id: string,
    lineId: string,
    data: { quantity: number; expectedVersion?: number },
    options?: CallOptions,
  ) => put<unknown>(path`/pos/orders/${id}/lines/${lineId}/quantity`, data, options),
}

export const KITCHEN_ORDERS_KEY = ['kitchen-orders'] as const
export const CASHIER_ORDERS_KEY = ['cashier-orders'] as const
/** Key of `orderTablesQuery`. */
export const ORDER_TABLES_KEY = ['resto-tables-orders'] as const

/** Orders that the kitchen must prepare, the newest first. */
export const kitchenOrdersQuery = () =>
  queryOptions({
    queryKey: KITCHEN_ORDERS_KEY,
    // The browser queues equal requests: without the signal, a new one would wait for those that nobody needs any more.
    queryFn: async ({ signal }) =>
      (await posApi.getOrdersByStatus(POS_ORDER_STATUS.inKitchen, { signal })).sort((a, b) =>
        (b.documentDate ?? '').localeCompare(a.documentDate ?? ''),
      ),
    meta: { shows: ['floor'] },
    staleTime: 0,
    refetchInterval: jitteredPollIntervalFn(10_000),
  })

export function invalidateKitchenAndCashierOrders(client: QueryClient) {
  client.invalidateQueries({ queryKey: KITCHEN_ORDERS_KEY })
  client.invalidateQueries({ queryKey: CASHIER_ORDERS_KEY })
}

/**
 * The answer contains every queued write that was sent before the request. Screens no longer add those writes to the
 * list from the moment it is in the cache. As they add them to the tables too, new tables are fetched first. A request
 * for the tables that is on its way isn't repeated: browsers answer equal requests one after the other.
 */
async function fetchOpenChecks(context: QueryFunctionContext) {
  const { justSent } = getOfflineSyncStatus()
  const { client, queryKey } = context
  const [{ checks, isEarlier }] = await Promise.all([
    listChecks(posApi.getOpenOrders),
    justSent.length > 0 && client.refetchQueries({ queryKey: ORDER_TABLES_KEY }, { cancelRefetch: false }),
  ])
  if (isEarlier) return checks
  await orderAnswered()
  // The answer to a cancelled request doesn't get into the cache.
  if (justSent.length > 0 && !context.signal.aborted) {
    client.setQueryData(queryKey, checks)
    forgetSent(justSent)
  }
  return checks
}

const OPEN_CHECKS_POLL_MS = 10_000

/** All checks that aren't paid yet. Polled, because other devices change them too. */
export const openChecksQuery = () =>
  queryOptions({
    queryKey: [...CASHIER_ORDERS_KEY, 'open', CASHIER_OPEN_STATUSES],
    queryFn: fetchOpenChecks,
    meta: { shows: ['floor'] },
    refetchInterval: jitteredPollIntervalFn(OPEN_CHECKS_POLL_MS),
    staleTime: 0,
  })
