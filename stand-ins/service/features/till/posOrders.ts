/*
 * Takes orders at the till and carries them to the kitchen, the cashier, payment and reversal.
 * Most routes read the request, hand a check to the functions of the restaurant and payment
 * features, and return a short or full view of it. Checks and tables carry a version that changes
 * raise, so a client with an outdated copy can be refused. Reversal is registered apart, for the
 * SalonOwner role only.
 */
import { RESTO_TABLE_STATUS as TableStatus } from '@/services/enums/restaurant'
import { turkeyDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { seedOrders } from '../../demo/orders'
import { del, feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, Refusal } from '../../refusal'
import { reservations } from '../hotel/records'
import { roomLabel } from '../hotel/stays'
import { collect, payableCheck, reversalOf, reverse, unpaidShares } from '../payments/tillPayments'
import {
  type Check,
  CheckStatus,
  changeQuantity,
  checks,
  customerNameOf,
  dueOf,
  editableCheck,
  endCheck,
  givenBackOf,
  isOpen,
  openCheck,
  openChecksOf,
  paidOf,
  removeLine,
  sendToKitchen,
  totalOf,
  viewCheck,
} from '../restaurant/checks'
import { changeTable, checkVersion, describeFloor, restoTables, tableCustomers } from '../restaurant/restoTables'

/** A guest's order to the room names the stay in place of a table. */
function readPlace(tenant: Tenant, body: Fields) {
  // A stay wins over a table: when a reservation is named, the table fields of the request are
  // ignored.
  const roomReservationId = body.textOrNull('roomReservationId')
  if (!roomReservationId) return { restoTableId: body.text('restoTableId', ''), tableNo: body.text('tableNo', '') }
  // The room's label goes into tableNo, so a room order carries a place name in the same field as
  // a table order.
  return { roomReservationId, tableNo: roomLabel(tenant, reservations(tenant).get(roomReservationId)) }
}

/**
 * Common to the counter, kitchen and cashier routes, which add only what differs. The creator is
 * the signed-in user, whatever the request says.
 */
const readOrder = ({ tenant, user, body }: Call) => ({
  ...readPlace(tenant, body),
  customerId: body.textOrNull('customerId'),
  warehouseId: body.text('warehouseId', ''),
  createdByUserId: user.id,
  items: body.items('items'),
})

/**
 * The client knows the check's id as stockDocumentId.
 */
const sentView = ({ id, documentNo }: Check) => ({ stockDocumentId: id, documentNo })

/** Sells goods at the counter: order and payment in one request. */
function completeSale(call: Call) {
  const { tenant, user, body } = call
  // Stands outside the try block: if opening is refused, there is no check yet to cancel.
  const check = openCheck(tenant, { ...readOrder(call), orderStatus: CheckStatus.New })
  try {
    // Pays everything that is due at once, with all unpaid shares of the lines, so no part payment
    // arises.
    collect(tenant, check, { till: body, amount: dueOf(check), lines: unpaidShares(check), staffId: user.staffId })
  } catch (refusal) {
    // No check may stay behind: the client keeps its cart and sends the whole sale again.
    endCheck(tenant, check, CheckStatus.Cancelled)
    // Removal follows endCheck, so the check is still stored while it is being ended. The refusal
    // is then thrown on, and the client learns the real reason.
    checks(tenant).remove(check.id)
    throw refusal
  }
  return { ...sentView(check), totalAmount: totalOf(check) }
}

const expectedVersion = ({ query }: Call) => {
  // A missing version must stay undefined. Number(null) would be 0, which would be compared as if
  // the client had sent it.
  const version = query.get('expectedVersion')
  return version === null ? undefined : Number(version)
}

function receipts({ tenant, query }: Call) {
  // An empty date counts as today too, and today is the day in Turkey, not the server's.
  const day = query.get('date') || turkeyDayOf(new Date())
  // The day of payment counts, or the document's day while unpaid: a check opened at 23:50 and
  // paid at 00:10 belongs to the second day. Reversing the filtered copy puts later checks first
  // and leaves the store alone.
  const rows = checks(tenant)
    .all.filter(({ documentDate, paidAt }) => turkeyDayOf(paidAt || documentDate) === day)
    .reverse()
  // Builds two fields from one name: "paid" gives paidCount and paidTotal. Without another rule
  // the amount is the check's total.
  const sums = (name: string, isCounted: (check: Check) => boolean, amountOf: (check: Check) => number = totalOf) => {
    const counted = rows.filter(isCounted)
    return { [`${name}Count`]: counted.length, [`${name}Total`]: sumMoney(counted.map(amountOf)) }
  }
  const reversedOf = (check: Check) => sumMoney(givenBackOf(check).map(({ amount }) => amount))
  // What the business keeps: a check of 100 with 30 given back counts as 70.
  const keptOf = (check: Check) => sumMoney([totalOf(check), -reversedOf(check)])
  // The groups may overlap. A paid check of 100 with 30 given back adds 70 to paid and 30 to
  // reversed. A cancelled check that has a reversal time is left out of cancelled.
  const summary = {
    ...sums('paid', ({ orderStatus }) => orderStatus === CheckStatus.Paid, keptOf),
    ...sums('reversed', check => reversedOf(check) > 0, reversedOf),
    ...sums('cancelled', ({ orderStatus, reversedAt }) => orderStatus === CheckStatus.Cancelled && !reversedAt),
    ...sums('open', isOpen),
  }
  // The summary is made from all rows of the day, so it stays the same on each page.
  const page = pageOf(rows, query)
  return { ...page, items: page.items.map(check => viewCheck(tenant, check)), summary }
}

/**
 * The payment list holds only those marked as partial, while the three sums concern the whole
 * check.
 */
function partialPayments({ tenant }: Call, id: string) {
  const check = checks(tenant).get(id)
  return {
    totalAmount: totalOf(check),
    paidAmount: paidOf(check),
    remainingAmount: dueOf(check),
    payments: check.payments
      .filter(({ isPartial }) => isPartial)
      .map(({ paidAt, payerName, paymentMethod, amount, lines }) => ({
        paidAt,
        payerName,
        paymentMethod,
        amount,
        lines,
      })),
  }
}

/**
 * Moves the open checks and the guests of one table to another. All refusals come before the first
 * change, so a refused move leaves both tables as they were.
 */
function move({ tenant, body }: Call, sourceId: string) {
  const [source, target] = [restoTables(tenant).find(sourceId), restoTables(tenant).find(body.text('targetTableId'))]
  if (!source || !target) throw new Refusal(404, 'Masa bulunamadı.', 'TABLE_NOT_FOUND')
  if (source === target) throw conflict('Kaynak ve hedef masa aynı.', 'SAME_TABLE')
  // Without an expected version, the table's own version is compared with itself and passes.
  checkVersion(source, body.number('expectedSourceVersion', source.version))
  checkVersion(target, body.number('expectedTargetVersion', target.version))
  const moved = openChecksOf(tenant, source.id)
  if (moved.length === 0) throw conflict('Taşınacak açık adisyon yok.', 'NO_OPEN_DOCUMENTS')
  // An occupied target needs the client's consent. Even then the checks stay separate: two moved
  // to a table with one make three there.
  if (openChecksOf(tenant, target.id).length > 0 && !body.flag('confirmMerge', false))
    throw conflict('Hedef masada açık hesap var.', 'TARGET_TABLE_OCCUPIED')
  for (const check of moved)
    Object.assign(check, { restoTableId: target.id, tableNo: target.name, version: check.version + 1 })
  // Guests must move along, because a line can be assigned only to a guest whose table is the
  // check's table.
  for (const guest of tableCustomers(tenant).all) if (guest.restoTableId === source.id) guest.restoTableId = target.id
  changeTable(tenant, source.id, { status: TableStatus.empty })
  changeTable(tenant, target.id, { status: TableStatus.occupied })
  return { movedDocumentCount: moved.length }
}

describeFloor({
  // The floor asks these questions about checks. Closed checks don't count for either answer.
  hasOpenChecks: (tenant, { id }) => openChecksOf(tenant, id).length > 0,
  hasLines: (tenant, customerId) =>
    checks(tenant).all.some(
      check => isOpen(check) && check.lines.some(({ restoTableCustomerId }) => restoTableCustomerId === customerId),
    ),
})

feature({
  routes: [
    post('/pos/complete-sale', completeSale),
    post('/pos/send-to-kitchen', call => sentView(sendToKitchen(call.service, call.tenant, readOrder(call)))),
    post('/pos/send-to-cashier', call =>
      sentView(openCheck(call.tenant, { ...readOrder(call), orderStatus: CheckStatus.AtCashier })),
    ),
    get('/pos/orders', ({ tenant, query }) => {
      // Both spellings may be given, and repeated. They arrive as text and must become numbers to
      // match the status values. With none given, the list is empty.
      const wanted = [...query.getAll('status'), ...query.getAll('statuses')].map(Number)
      return checks(tenant)
        .all.filter(({ orderStatus }) => wanted.includes(orderStatus))
        .map(check => viewCheck(tenant, check))
    }),
    put('/pos/orders/:id/status', ({ tenant, body }, id) => {
      const check = checks(tenant).get(id)
      const status = body.number('newStatus')
      // A status may skip steps but can't repeat or go back, and nothing beyond AtCashier can be
      // set here.
      if (status <= check.orderStatus || status > CheckStatus.AtCashier)
        throw conflict('Sipariş bu duruma alınamaz.', 'INVALID_STATUS')
      check.orderStatus = status
      check.version++
    }),
    post('/pos/orders/:id/pay', (call, id) => {
      // Settles whatever is still due, so it also works after part payments; isPartial false keeps
      // this last payment apart from them.
      const check = payableCheck(call.tenant, id)
      collect(call.tenant, check, {
        till: call.body,
        amount: dueOf(check),
        lines: unpaidShares(check),
        staffId: call.user.staffId,
        isPartial: false,
      })
    }),
    get('/pos/orders/:id/partial-payments', partialPayments),
    put('/pos/orders/:id/lines/:lineId/assign', ({ tenant, body }, id, lineId) => {
      const check = editableCheck(tenant, id)
      // Null takes the line away from its guest, and then there is no table to compare.
      const owner = body.textOrNull('restoTableCustomerId')
      if (owner && tableCustomers(tenant).find(owner)?.restoTableId !== check.restoTableId)
        throw conflict('Müşteri bu masaya ait değil.', 'PARTICIPANT_TABLE_MISMATCH')
      for (const line of check.lines) if (line.id === lineId) line.restoTableCustomerId = owner
      // Raising the version makes a change that still expects the old one fail.
      check.version++
    }),
    put('/pos/orders/:id/lines/:lineId/quantity', ({ tenant, body }, id, lineId) => {
      // A client that sends no version gets the current one, which turns the comparison off.
      const check = editableCheck(tenant, id, body.number('expectedVersion', checks(tenant).get(id).version))
      return changeQuantity(tenant, check, lineId, body.number('quantity'))
    }),
    del('/pos/orders/:id/lines/:lineId', (call, id, lineId) =>
      removeLine(call.tenant, editableCheck(call.tenant, id, expectedVersion(call)), lineId),
    ),
    get('/pos/receipts', receipts),
    post('/resto-tables/:id/customers', ({ tenant, body }, restoTableId) => {
      const customerId = body.textOrNull('customerId')
      // A known customer's own name wins; the typed name is read only when there is none.
      const name = customerNameOf(tenant, customerId) ?? body.text('name').trim()
      return tableCustomers(tenant).add({ restoTableId: restoTables(tenant).get(restoTableId).id, name, customerId })
    }),
    post('/resto-tables/:id/move', move),
  ],
  seed: seedOrders,
})

feature({
  for: ['SalonOwner'],
  routes: [
    get('/pos/orders/:id/reverse-preview', ({ tenant }, id) => reversalOf(tenant, checks(tenant).get(id))),
    post('/pos/orders/:id/reverse', ({ tenant, user, body }, id) => {
      const check = checks(tenant).get(id)
      checkVersion(check, body.number('expectedVersion', check.version))
      // Trimmed before it is measured, so spaces can't fill up a reason: "  ab  " counts as 2
      // characters and is refused.
      const reason = body.text('reason', '').trim()
      if (reason.length < 3 || reason.length > 200)
        throw new Refusal(400, 'Neden alanı 3–200 karakter olmalı.', 'VALIDATION_ERROR')
      // A platform order is reversed by its own steps, not at the till.
      if (check.isExternalOrder) throw conflict('Platform siparişi.', 'LINKED_ORDER_LOCKED')
      return reverse(tenant, check, { reason, reversedByName: fullName(user) })
    }),
  ],
})
