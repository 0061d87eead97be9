/*
 * Turns a shopper's return request and its order into what an approval needs. The order's lines
 * are first stripped of what can't be refunded and reduced by earlier refunds; these lines then
 * feed the suggested selection, the check whether a partial refund is offered, and the final
 * decision. The functions share no state, so the caller must pass the same lines to the selection
 * and to the decision. The badges and the noun only put the request into Turkish words.
 */
import { onlinePaymentRefundInfo } from '@/features/payments/refundNotice'
import type { ReturnRequest } from '@/services/api/orderReturns'
import type { Order } from '@/services/api/orders'
import { RETURN_REQUEST_STATUS_LABELS as LABELS, ReturnRequestStatus, ReturnRequestType } from '@/services/enums/store'
import { statusPill } from '@/ui/ToneBadge'
import { toKurus } from '@/utils/money'
import { positiveOrZero } from '@/utils/numbers'
import {
  applyPriorRefunds,
  buildRefundApproval,
  estimatePartialRefund,
  fullRefundSelection,
  hasRefundableLine,
  type RefundableOrderLine,
  type RefundSelection,
  remainingRefundAmount,
  requestedRefundSelection,
} from './partialRefund'

export const ReturnTypeBadge = statusPill(
  { [ReturnRequestType.Cancel]: ['amber', 'İptal'], [ReturnRequestType.Return]: ['sky', 'İade'] },
  { unknownLabel: () => 'Talep' },
)

export const ReturnStatusBadge = statusPill(
  {
    [ReturnRequestStatus.Pending]: ['indigo', LABELS[ReturnRequestStatus.Pending]],
    [ReturnRequestStatus.Approved]: ['green', LABELS[ReturnRequestStatus.Approved]],
    [ReturnRequestStatus.Rejected]: ['red', LABELS[ReturnRequestStatus.Rejected]],
    [ReturnRequestStatus.Completed]: ['gray', LABELS[ReturnRequestStatus.Completed]],
    [ReturnRequestStatus.Withdrawn]: ['gray', LABELS[ReturnRequestStatus.Withdrawn]],
  },
  { unknownLabel: () => 'Bilinmiyor' },
)

/** "iptal" or "iade", as sentences need it. */
export const requestNoun = ({ type, typeName }: ReturnRequest) =>
  typeName?.trim() ||
  (type === ReturnRequestType.Cancel ? 'İptal' : type === ReturnRequestType.Return ? 'İade' : 'talep')

/**
 * Without an order there are no lines. A line also drops out if it lacks an id, a positive
 * quantity or a finite total; a total of 0 is finite and stays.
 */
export function refundableOrderLines(order: Order | undefined, { alreadyRefundedLines }: ReturnRequest) {
  const lines = (order?.lines ?? []).flatMap(({ id, productName, quantity, lineTotal }): RefundableOrderLine[] =>
    id && positiveOrZero(quantity) > 0 && Number.isFinite(lineTotal)
      ? [{ id, name: productName || 'Ürün', quantity, lineTotal }]
      : [],
  )
  return applyPriorRefunds(lines, alreadyRefundedLines ?? [])
}

/** The lines that the shopper named. */
export const requestedLines = ({ lines }: Pick<ReturnRequest, 'lines'>) =>
  (lines ?? []).flatMap(({ orderLineId, quantity }) => (orderLineId ? [{ orderLineId, quantity }] : []))

/** The shopper's requested quantities. If the request names no lines, the whole order counts. */
export function suggestedSelection(
  lines: readonly RefundableOrderLine[],
  request: Pick<ReturnRequest, 'lines'>,
): RefundSelection {
  const requested = requestedLines(request)
  // Lines without an orderLineId are gone by now, so a request with nothing but such lines also
  // counts as the whole order.
  return requested.length > 0 ? requestedRefundSelection(lines, requested) : fullRefundSelection(lines)
}

export const hasPriorRefunds = ({ refundedAmount, alreadyRefundedLines }: ReturnRequest) =>
  toKurus(refundedAmount) > 0 || (alreadyRefundedLines ?? []).some(({ quantity }) => positiveOrZero(quantity) > 0)

/** Only orders that were really paid by card can be refunded line by line. */
export function offersPartialRefund(
  request: ReturnRequest,
  order: Order | undefined,
  lines: readonly RefundableOrderLine[],
) {
  // A missing order leaves this undefined, which rules a partial refund out just as a test payment
  // does.
  const refund = order && onlinePaymentRefundInfo(order)
  return (
    Boolean(refund && !refund.isTestPayment) && request.type === ReturnRequestType.Return && hasRefundableLine(lines)
  )
}

/** The approval to send, and its estimated refund in lira. Without a selection, it covers the whole order. */
export function decide(
  request: Pick<ReturnRequest, 'refundedAmount'>,
  order: Pick<Order, 'totalAmount' | 'shippingAmount'> | undefined,
  lines: readonly RefundableOrderLine[],
  selection: RefundSelection | undefined,
) {
  // A missing order ends here even if lines are selected, because the estimate needs its total.
  // The 0 then means that there is no estimate, not that nothing is refunded.
  if (!selection || !order) return { approval: buildRefundApproval([], new Map()), estimate: 0 }
  const { totalAmount } = order
  // Its flags choose the estimate. With a total of 190 and 45 already refunded, a valid full
  // approval gives 190 − 45 = 145; an invalid one takes the partial path.
  const approval = buildRefundApproval(lines, selection)
  // Refunding the last line also refunds the shipping fee.
  const estimate =
    approval.isValid && approval.isFull
      ? remainingRefundAmount(totalAmount, request.refundedAmount ?? 0)
      : estimatePartialRefund(lines, selection, { totalAmount, shippingAmount: order.shippingAmount ?? undefined })
  return { approval, estimate }
}
