import { queryOptions } from '@tanstack/react-query'
import { alertFeedRequestOptions } from '../alertQueries'
import { type CallOptions, get, getList, path, post, postClaim, sentAgain } from '../http/calls'
import type { Sender } from '../http/requests'
import { trackKitchenSend } from '../offline/kitchenSends'

export interface QrOrderLine {
  name: string
  quantity: number
  unitPrice: number
  note?: string | null
  menuItemId?: string | null
  productGroupId?: string | null
}

/** An order that a guest sent with the QR code on the table. */
export interface PendingQrOrder {
  id: string
  restoTableId?: string | null
  tableName?: string | null
  zoneName?: string | null
  status: string
  /** `QR_ORDER_APPROVAL_RUNS` while an employee is approving the order. */
  statusCode?: number
  /** True if an approval stopped half-way. */
  isStale?: boolean
  createdAt: string
  itemCount: number
  /** The guest's name. */
  displayName?: string | null
  subTotal: number
  lines: QrOrderLine[]
  customerNote?: string | null
}

/** The result of approving an order. */
export interface QrOrderApproval {
  /** True if a colleague had already approved or rejected the order. */
  alreadyDecided?: boolean
  /** True if an earlier approval had stopped half-way and the kitchen already had the order. */
  linkedExisting?: boolean
  stockDocumentId?: string
  documentNo?: string
  /** The lines as the kitchen has them, at today's prices. */
  lines?: QrOrderLine[]
  priceChanged?: boolean
  previousSubTotal?: number
  newSubTotal?: number
}

/**
 * A computer claims a guest's order before it prints the kitchen ticket, so that only one prints it. The claim's token
 * is sent back with the result.
 */
export const restoQrOrdersApi = {
  getPending: (tableId?: string, options?: CallOptions) =>
    getList<PendingQrOrder>('/resto-qr-orders', { status: 'pending', tableId: tableId || undefined }, options),
  getRecent: (tableId?: string) =>
    getList<PendingQrOrder>('/resto-qr-orders', { status: 'recent', tableId: tableId || undefined }),
  /** Sends the order to the kitchen. */
  approve: (id: string, idempotencyKey: string, sender: Sender) =>
    trackKitchenSend(
      () => post<QrOrderApproval>(path`/resto-qr-orders/${id}/approve`, undefined, sentAgain(idempotencyKey, sender)),
      approval => approval?.stockDocumentId,
    ),
  reject: (id: string, reason?: string) =>
    post(path`/resto-qr-orders/${id}/reject`, { reason: reason?.trim() || null }),
  getKitchenPrintFeed: (options?: CallOptions) =>
    getList<{ qrOrderId: string }>('/resto-qr-orders/kitchen-print-feed', undefined, options),
  claimKitchenPrint: (id: string) => postClaim(path`/resto-qr-orders/${id}/kitchen-print/claim`),
  completeKitchenPrint: (id: string, claimToken: string, success: boolean) =>
    post(path`/resto-qr-orders/${id}/kitchen-print/complete`, { claimToken, success }, { timeout: 10_000 }),
  /** Tickets that were not printed, or may not have been. */
  getKitchenPrintIssues: (options?: CallOptions) =>
    get<unknown>('/resto-qr-orders/kitchen-print-issues', undefined, options),
  resolveKitchenPrint: (id: string, reprint: boolean) =>
    postClaim(path`/resto-qr-orders/${id}/kitchen-print/resolve`, { reprint }),
}

export const TABLE_QR_KITCHEN_PRINT_FEED_KEY = ['table-qr-kitchen-print-feed'] as const
export const TABLE_QR_KITCHEN_PRINT_ISSUES_KEY = ['table-qr-kitchen-print-issues'] as const

export const pendingTableQrOrdersQuery = () =>
  queryOptions({
    queryKey: ['table-qr-orders-pending'],
    queryFn: context => restoQrOrdersApi.getPending(undefined, alertFeedRequestOptions(context)),
    meta: { shows: ['guests'] },
    staleTime: 0,
  })
