/*
 * Hands the kitchen ticket of a guest's order to one computer at a time and records what became of
 * it. A computer reads the feed, claims an order, gets a token together with the ticket, and later
 * reports the result with that token. A failed ticket is listed as an issue until someone closes
 * it or prints it again under a new token. The record's state steers all of this: the claim
 * creates it as printing, a report makes it printed or failed, and only a failed one can be
 * resolved.
 */
import { randomUUID } from 'node:crypto'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import type { Tenant } from '../../people'
import { conflict } from '../../refusal'
import { table } from '../../tables'
import { isAbandoned } from '../printers/stationPrintJobs'
import { CheckStatus, checks } from './checks'
import { qrOrders, subTotal } from './qrOrders'
import { restoOrderSettings } from './restoOrderSettings'

/**
 * The kitchen tickets of guests' orders that need no approval, by the order's id. An order without a record still waits
 * for a computer that prints it.
 */
export const kitchenPrints = table({
  state: 'printing' as 'printing' | 'manual_printing' | 'printed' | 'failed' | 'closed',
  /** Why the ticket is missing. */
  reason: 'failed' as 'failed' | 'not_printed' | 'uncertain',
  claimToken: '',
  claimedAt: '',
  decidedAt: '',
})

const isPrinting = (state?: string) => state === 'printing' || state === 'manual_printing'

/** The kitchen prints, with abandoned ones marked as failed. */
function printsOf(tenant: Tenant) {
  // Abandoned claims are noticed on reading: claiming, resolving and the list of issues come
  // through here, whereas `complete` and the feed read the table directly. The reason is
  // `uncertain`, as nobody reported whether the paper came out.
  const prints = kitchenPrints(tenant)
  for (const print of prints.all)
    if (isPrinting(print.state) && isAbandoned(print))
      Object.assign(print, { state: 'failed', reason: 'uncertain', decidedAt: new Date().toISOString() })
  return prints
}

/**
 * The token ties a result to one claim. A reprint replaces it, so a late report from the previous
 * holder no longer matches in `complete`.
 */
const newClaim = () => ({ claimToken: randomUUID(), claimedAt: new Date().toISOString() })

function settle({ service, tenant }: Call, id: string, state: 'manual_printing' | 'printed' | 'failed' | 'closed') {
  kitchenPrints(tenant).change(id, { state, decidedAt: new Date().toISOString() })
  // Only `printed` and `closed` end the matter. A failure or a started reprint also goes out to
  // the devices, but as unresolved.
  const resolved = { kitchenPrintResolved: state === 'printed' || state === 'closed' }
  const event = { type: 'table_qr_order_status', qrOrderId: id, kitchenPrintState: state, ...resolved }
  service.push('RestoAlert', event, tenant)
}

/**
 * Needs an order that is in the kitchen already, because the table and the document number come
 * from its check. `claim` makes sure of that through `isAutomatic`.
 */
function ticketOf({ tenant }: Call, id: string) {
  const order = qrOrders(tenant).get(id)
  const { documentNo, tableNo, brandName } = checks(tenant).get(order.orderId ?? '')
  return {
    documentNo,
    tableNo,
    brandName,
    items: order.lines.map(line => ({ ...line, total: line.quantity * line.unitPrice })),
    totalAmount: subTotal(order),
  }
}

/**
 * The setting is read on each call: switching it off empties the feed and refuses new claims, but
 * existing issues can still be resolved.
 */
const isAutomatic = ({ tenant }: Call, id: string) =>
  restoOrderSettings(tenant).single.printKitchenOrderOnSend && qrOrders(tenant).get(id).orderId !== null

function claim(call: Call, id: string) {
  const { tenant } = call
  const print = printsOf(tenant).find(id)
  if (!isAutomatic(call, id)) return { granted: false, reason: 'not_auto' }
  // A refused claim is a normal answer, not an error. This test comes first, so that a record
  // which reaches the next line is failed, printed or closed; a closed one also answers
  // `already_printed`.
  if (isPrinting(print?.state)) return { granted: false, reason: 'claimed_by_other' }
  if (print) return { granted: false, reason: print.state === 'failed' ? 'attempts_exhausted' : 'already_printed' }
  // The new record takes the default state `printing`. Nothing is awaited between the checks and
  // this line, so two requests to the same process can't both be granted.
  const { claimToken } = kitchenPrints(tenant).add({ id, ...newClaim() })
  return { granted: true, claimToken, print: ticketOf(call, id) }
}

/** Also accepts a result long after the claim, from a computer that was offline. */
function complete(call: Call, id: string) {
  const { state, claimToken } = kitchenPrints(call.tenant).get(id)
  // An abandoned claim is marked as failed but keeps its token, so a late success still turns it
  // into printed. Once printed or closed, even the right token is refused.
  if (!(isPrinting(state) || state === 'failed') || claimToken !== call.body.text('claimToken'))
    throw conflict('Bu fişi başka bir cihaz yazdırıyor.', 'CLAIM_MISMATCH')
  settle(call, id, call.body.flag('success') ? 'printed' : 'failed')
}

/** Prints a missing ticket again, or closes it without printing. */
function resolve(call: Call, id: string) {
  const { state } = printsOf(call.tenant).get(id)
  if (isPrinting(state)) return { printingOnOtherDevice: true }
  if (state !== 'failed') return { alreadyResolved: true }
  if (!call.body.flag('reprint')) return void settle(call, id, 'closed')
  // The new token has to be stored before it is handed out. `manual_printing` then makes a second
  // computer get `printingOnOtherDevice`.
  const { claimToken } = kitchenPrints(call.tenant).change(id, newClaim())
  settle(call, id, 'manual_printing')
  return { claimToken, print: ticketOf(call, id) }
}

feature({
  module: 'resto_orders',
  routes: [
    get('/resto-qr-orders/kitchen-print-feed', call =>
      qrOrders(call.tenant)
        .all.filter(({ id }) => isAutomatic(call, id) && !kitchenPrints(call.tenant).find(id))
        .map(({ id }) => ({ qrOrderId: id })),
    ),
    get('/resto-qr-orders/kitchen-print-issues', ({ tenant }) =>
      printsOf(tenant)
        .all.filter(({ state }) => state === 'failed')
        .map(({ id, reason, decidedAt }) => {
          const { restoTableId, tableName, zoneName, orderId } = qrOrders(tenant).get(id)
          // A failed ticket stays in the list even if its check was cancelled; the flag lets the
          // reader tell the two cases apart.
          const documentCancelled = checks(tenant).get(orderId ?? '').orderStatus === CheckStatus.Cancelled
          return { qrOrderId: id, restoTableId, tableName, zoneName, reason, decidedAt, documentCancelled }
        }),
    ),
    post('/resto-qr-orders/:id/kitchen-print/claim', claim),
    post('/resto-qr-orders/:id/kitchen-print/complete', complete),
    post('/resto-qr-orders/:id/kitchen-print/resolve', resolve),
  ],
})
