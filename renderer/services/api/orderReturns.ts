import type { ReturnRequestStatus, ReturnRequestType } from '../enums/store'
import { getPage, once, path, post } from '../http/calls'

/** A shopper's request to cancel an order or to return goods. Amounts are in lira. */
export interface ReturnRequest {
  id: string
  orderId: string
  orderNo?: string | null
  type: ReturnRequestType
  typeName?: string | null
  status: ReturnRequestStatus
  statusName?: string | null
  customerName?: string | null
  createdAt: string
  orderTotal: number
  reason?: string | null
  description?: string | null
  /** The products that the shopper named in the request. */
  lines?: { orderLineId?: string | null; productName?: string | null; quantity: number }[]
  rejectReason?: string | null
  processedAt?: string | null
  /** Amount of the order that was refunded before this request. */
  refundedAmount?: number | null
  alreadyRefundedLines?: { orderItemId?: string | null; quantity?: number | null }[] | null
}

/** Without `refundLines` the whole request is refunded. */
export interface RefundApproval {
  refundLines?: { orderItemId: string; quantity: number }[]
}

interface ReturnRequestFilter {
  status?: string
  page: number
  pageSize: number
}

const requestPath = (id: string) => path`/order-return-requests/${id}`

export const orderReturnRequestsApi = {
  list: (filter: ReturnRequestFilter) => getPage<ReturnRequest>('/order-return-requests', filter),
  approve: (id: string, approval: RefundApproval, idempotencyKey: string) =>
    post<{ message?: string } | undefined>(`${requestPath(id)}/approve`, approval, once(idempotencyKey)),
  reject: (id: string, rejectReason: string, idempotencyKey: string) =>
    post(`${requestPath(id)}/reject`, { rejectReason }, once(idempotencyKey)),
}
