/*
 * Lets shoppers' requests to return or cancel an order be listed, approved or rejected. A request
 * starts as pending and is decided once, since both decisions fetch it through the same check.
 * Approval takes one of three paths: a refund of chosen lines, a return of all remaining goods
 * with the rest of the money, or a cancellation of the order. The request is marked as approved
 * only after that work has finished, so an error on the way leaves it pending.
 */
import { OnlinePaymentStatus } from '@/services/enums/payments'
import { RefundSource } from '@/services/enums/payouts'
import {
  RETURN_REQUEST_STATUS_LABELS,
  ReturnRequestStatus as Status,
  ReturnRequestType as Type,
} from '@/services/enums/store'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, Refusal } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { customers } from '../customers/customers'
import { refundRest } from '../payouts/refunds'
import { allReturnable, returnGoods } from '../stock/stockReturns'
import { act, type Order, orders, orderTotal } from '../trade/orders'
import { refundLines, refundsOf } from './shopOrders'

const returnRequests = table({
  orderId: '',
  type: Type.Return,
  status: Status.Pending,
  createdAt: '',
  reason: '',
  description: null as string | null,
  lines: [] as { orderLineId: string; productName: string; quantity: number }[],
  rejectReason: null as string | null,
  processedAt: null as string | null,
})
type ReturnRequest = RowOf<typeof returnRequests>

/** Acts as a shopper who asks for a return. `lines` gives the quantities by product name; empty for the whole order. */
export function shopperAsksForReturn(
  tenant: Tenant,
  order: Order,
  lines: Record<string, number> = {},
  details: Partial<ReturnRequest> = {},
) {
  // `details` is spread last, so a caller can replace any value set here, for example the type or
  // the creation date.
  return returnRequests(tenant).add({
    orderId: order.id,
    createdAt: new Date().toISOString(),
    reason: 'Ürün beklediğim gibi değil',
    lines: order.lines.flatMap(({ id: orderLineId, productName }) => {
      // Products that aren't named, or are named with 0, are left out of the request.
      const quantity = lines[productName]
      return quantity ? [{ orderLineId, productName, quantity }] : []
    }),
    ...details,
  })
}

/**
 * Joins a request with its order, customer and refunds at reading time, so the list shows their
 * present state and not that of the day of the request.
 */
function view(tenant: Tenant, request: ReturnRequest) {
  const order = orders(tenant).get(request.orderId)
  // An order may have no customer; the name is then left undefined.
  const customer = customers(tenant).find(order.customerId ?? '')
  const refunds = refundsOf(tenant, order)
  return {
    ...request,
    orderNo: order.orderNo,
    orderTotal: orderTotal(order),
    customerName: customer && fullName(customer),
    typeName: request.type === Type.Cancel ? 'İptal' : 'İade',
    statusName: RETURN_REQUEST_STATUS_LABELS[request.status],
    refundedAmount: refunds.amount || null,
    alreadyRefundedLines: refunds.lines,
  }
}

/**
 * Fetches a request that is still open. Calling it before any change is what stops a second
 * approval from refunding or restocking again.
 */
function decided(tenant: Tenant, id: string): ReturnRequest {
  const request = returnRequests(tenant).get(id)
  if (request.status !== Status.Pending) throw conflict('Talep çoktan işlendi.', 'STATUS_CONFLICT')
  return request
}

/** Approves a request: ends the whole order, or refunds the given lines only. */
function approve({ service, tenant, user, body }: Call, id: string) {
  const request = decided(tenant, id)
  const order = orders(tenant).get(request.orderId)
  const parts = body
    .items('refundLines', [])
    .map(line => ({ orderItemId: line.text('orderItemId'), quantity: line.number('quantity') }))
  // The presence of lines in the body, not the request's own `lines`, selects the partial path.
  if (parts.length > 0) {
    // A partial refund gives back card money, so it needs a return request and an order that was
    // paid online.
    if (request.type !== Type.Return || order.onlinePaymentStatus !== OnlinePaymentStatus.Paid)
      throw conflict('Kısmi iade yalnız online ödenmiş siparişlerin iade talebinde yapılabilir.')
    // All parts are checked before the refund starts, so one invalid part means that none is
    // refunded.
    const earlier = refundsOf(tenant, order).lines
    for (const { orderItemId, quantity } of parts) {
      const line = order.lines.find(known => known.id === orderItemId)
      // Adds up what earlier partial returns took from this line. With 4 ordered and 3 already
      // returned, a further 2 gives 5 and is refused, while 1 is accepted.
      const before = earlier
        .filter(part => part.orderItemId === orderItemId)
        .reduce((sum, part) => sum + part.quantity, 0)
      if (!line || quantity <= 0 || before + quantity > line.quantity) throw conflict('İade miktarı geçersiz.')
    }
    refundLines(service, tenant, order, parts)
  } else if (order.stockDocumentId && request.type === Type.Return) {
    // Only whole returns of orders with a stock document put goods back into stock; the partial
    // path above moves money alone.
    returnGoods(tenant, order.stockDocumentId, {
      quantities: allReturnable(tenant, order.stockDocumentId),
      description: request.reason,
    })
    refundRest(service, tenant, order, RefundSource.ReturnApproved)
  } else act(service, tenant, order.id, 'cancel', fullName(user))
  Object.assign(request, { status: Status.Approved, processedAt: new Date().toISOString() })
  return {}
}

feature({
  module: 'online_orders',
  routes: get('/order-return-requests', ({ tenant, query }) => {
    // `toReversed` makes a copy, so the stored order of the requests isn't disturbed.
    const rows = returnRequests(tenant)
      .all.toReversed()
      .map(request => view(tenant, request))
    return pageOf(selectRows(rows, query, { date: 'createdAt' }), query)
  }),
})

feature({
  for: ['SalonOwner'],
  routes: [
    post('/order-return-requests/:id/approve', approve),
    post('/order-return-requests/:id/reject', ({ tenant, body }, id) => {
      // Trimmed first, so a reason made of spaces counts as missing.
      const rejectReason = body.text('rejectReason', '').trim()
      if (!rejectReason) throw new Refusal(400, 'Ret nedeni zorunludur.', 'REASON_REQUIRED')
      // `decided` runs before anything is assigned, so a request that was already handled keeps
      // its first outcome.
      Object.assign(decided(tenant, id), {
        status: Status.Rejected,
        rejectReason,
        processedAt: new Date().toISOString(),
      })
    }),
  ],
})
