import { POS_ORDER_STATUS, type PosOrder, type PosOrderLine } from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { offlineId } from '@/services/offline/idMap'
import { tableMoveOf } from '@/services/offline/requestRules'
import type { SentWrite } from '@/services/offline/status'
import type { QueuedWrite } from '@/services/offline/writeQueue'
import { fieldsOf, filledText } from '@/utils/foreignData'
import { documentAmounts, lineAmounts } from '@/utils/lineAmounts'
import { roundMoney, sumMoney } from '@/utils/money'
import { finiteOrZero, roundTo } from '@/utils/numbers'
import { amountDue, isUnsent, type OpenCheck, orderLineTotal } from './order'

/** A write that this computer has accepted without a server, or has sent a moment ago. */
export type WaitingWrite = QueuedWrite & Partial<SentWrite>

const ORDER_STATUS_OF: Partial<Record<string, number>> = {
  '/pos/send-to-kitchen': POS_ORDER_STATUS.inKitchen,
  '/pos/send-to-cashier': POS_ORDER_STATUS.atCashDesk,
}

function toLine(idempotencyKey: string, item: unknown, index: number): PosOrderLine {
  const { name, productId, description, restoTableCustomerId, ...figures } = fieldsOf(item)
  const line = {
    quantity: finiteOrZero(figures.quantity),
    unitPrice: finiteOrZero(figures.unitPrice),
    discountRate: finiteOrZero(figures.discountRate),
    vatRate: finiteOrZero(figures.vatRate),
  }
  return {
    ...line,
    id: `${idempotencyKey}/${index}`,
    productId: filledText(productId),
    productName: filledText(name),
    description: filledText(description),
    restoTableCustomerId: filledText(restoTableCustomerId),
    lineTotal: roundMoney(lineAmounts(line).total),
  }
}

/** The goods of a waiting order or sale. */
export function linesOf({ idempotencyKey, body }: QueuedWrite) {
  const { items } = fieldsOf(body)
  return (Array.isArray(items) ? items : []).map((item, index) => toLine(idempotencyKey, item, index))
}

const pathOf = ({ url }: QueuedWrite) => url.split('?')[0] ?? ''

/** The check that a waiting order will become. */
export function orderOf(write: QueuedWrite): OpenCheck | undefined {
  const { idempotencyKey, enqueuedAt, body, about } = write
  const orderStatus = ORDER_STATUS_OF[pathOf(write)]
  if (orderStatus === undefined) return
  const { restoTableId, tableNo } = fieldsOf(body)
  const lines = linesOf(write)
  return {
    id: offlineId(idempotencyKey),
    documentNo: 'Gönderilmeyi bekliyor',
    documentDate: new Date(enqueuedAt).toISOString(),
    orderStatus,
    restoTableId: filledText(restoTableId),
    // An order to a hotel room has no table, only the guest's stay.
    tableNo: filledText(tableNo) ?? about?.place,
    lines,
    totalAmount: roundMoney(documentAmounts(lines.map(line => ({ quantity: 0, unitPrice: 0, ...line }))).total),
  }
}

export interface LineEdit {
  orderId: string
  lineId: string
  /** 0 removes the line. */
  quantity: number
}

/**
 * The price of another quantity: computed from the unit price, as on the server, if that also gives the current price.
 * Otherwise in proportion to the quantity.
 */
function priceAt(line: PosOrderLine, quantity: number) {
  const exact = (quantity: number) => roundMoney(lineAmounts({ unitPrice: 0, ...line, quantity }).total)
  const before = finiteOrZero(line.quantity)
  if (exact(before) === orderLineTotal(line)) return exact(quantity)
  return roundMoney(before > 0 ? (orderLineTotal(line) * quantity) / before : orderLineTotal(line))
}

/** The dishes of a combo change with it. */
function applyLineQuantity(lines: readonly PosOrderLine[], edited: PosOrderLine, quantity: number) {
  const isConcerned = ({ id, parentLineId }: PosOrderLine) => id === edited.id || parentLineId === edited.id
  if (quantity === 0) return lines.filter(line => !isConcerned(line))
  const before = finiteOrZero(edited.quantity)
  const factor = before > 0 ? quantity / before : 1
  return lines.map(line => {
    if (!isConcerned(line)) return line
    const changed = line === edited ? quantity : roundTo(finiteOrZero(line.quantity) * factor, 2)
    return { ...line, quantity: changed, lineTotal: priceAt(line, changed) }
  })
}

/** The checks after an edit. A check that loses its last line is cancelled. */
export function applyLineEdit<Check extends PosOrder>(
  checks: readonly Check[],
  { orderId, lineId, quantity }: LineEdit,
): readonly Check[] {
  const check = checks.find(({ id }) => id === orderId)
  const edited = check?.lines?.find(({ id }) => id === lineId)
  if (!check?.lines || !edited || edited.quantity === quantity) return checks
  const lines = applyLineQuantity(check.lines, edited, quantity)
  if (lines.length === 0) return checks.filter(other => other !== check)
  const totalAmount = sumMoney([
    check.totalAmount,
    ...lines.map(orderLineTotal),
    ...check.lines.map(line => -orderLineTotal(line)),
  ])
  return checks.map(other => (other === check ? { ...check, lines, totalAmount } : other))
}

const PAYMENT = /^\/pos\/(?:orders\/([^/]+)\/pay|tables\/[^/]+\/split-pay)$/
const LINE_CHANGE = /^\/pos\/orders\/([^/]+)\/lines\/([^/]+)/
const TABLE_STATUS = /^\/resto-tables\/([^/]+)\/status$/

function lineEditOf(write: QueuedWrite): LineEdit | undefined {
  const [, orderId, lineId] = LINE_CHANGE.exec(pathOf(write)) ?? []
  if (!orderId || !lineId) return
  return { orderId, lineId, quantity: write.method === 'DELETE' ? 0 : finiteOrZero(fieldsOf(write.body).quantity) }
}

export interface OpenBills {
  checks: readonly OpenCheck[]
  /** Checks that unsent payments close: the server still lists them as open. */
  paid: readonly OpenCheck[]
}

interface WaitingRules {
  /** Maps an id to the server's one: a payment may still contain the temporary id of an order made offline. */
  realIdOf?: (id: string) => string
  /** Writes that this session can send. Those of a colleague wait until the colleague signs in. */
  sendable?: readonly WaitingWrite[]
}

/** True for a write that was just sent: the server's list may contain its result already. */
const isSent = ({ createdId }: WaitingWrite) => createdId !== undefined

/** Returns a test for the checks that a write names. Both may still contain the temporary id of an order made offline. */
function isNamedIn(ids: readonly string[], { realIdOf = id => id }: WaitingRules) {
  const names = ids.map(id => realIdOf(id))
  return ({ id }: OpenCheck) => names.includes(realIdOf(id))
}

/** A waiting move takes along all checks of the table. One that was just sent took only those of that moment. */
function moveChecks(
  checks: readonly OpenCheck[],
  write: WaitingWrite,
  { from, to }: { from: string; to: string },
  rules: WaitingRules,
) {
  const isMoved = isSent(write) && write.about?.moved ? isNamedIn(write.about.moved, rules) : () => true
  return checks.map(check =>
    check.restoTableId === from && isMoved(check) ? { ...check, restoTableId: to, hasOldVersion: true } : check,
  )
}

function payChecks({ checks, paid }: OpenBills, write: WaitingWrite, payee: string | undefined, rules: WaitingRules) {
  const { checks: named = [], amount = 0, owed } = write.about ?? {}
  const concerned = checks.filter(isNamedIn(payee ? [payee] : named, rules))
  const due = sumMoney(concerned.map(amountDue))
  const isWhole = payee !== undefined || (owed !== undefined && amount >= owed)
  const isSendable = rules.sendable?.includes(write) === true
  // The server's list may contain a part payment already, although the queue keeps it until its answer comes. A
  // colleague's part can't be booked yet.
  const isBooked = isSent(write) ? due !== owed : isSendable && due === sumMoney([owed, -amount])
  if (!isWhole && owed !== undefined && isBooked) return { checks, paid }
  if (isWhole || due <= amount)
    return { checks: checks.filter(check => !concerned.includes(check)), paid: [...paid, ...concerned] }
  const withPart = (check: OpenCheck): OpenCheck => ({
    ...check,
    hasOldVersion: true,
    paidHere: sumMoney([check.paidHere, check === concerned[0] && amount]),
    isUpdating: check.isUpdating || isSendable,
  })
  return { checks: checks.map(check => (concerned.includes(check) ? withPart(check) : check)), paid }
}

function editLine(checks: readonly OpenCheck[], write: WaitingWrite, edit: LineEdit, { sendable }: WaitingRules) {
  const edited = applyLineEdit(checks, edit)
  if (isSent(write) && edited === checks) return checks
  const isUpdating = sendable?.includes(write)
  return edited.map(check => (check.id === edit.orderId ? { ...check, hasOldVersion: true, isUpdating } : check))
}

/**
 * Applies the waiting writes to the server's list of open checks, in the order in which the server will carry them out.
 */
export function openBills(
  listed: readonly PosOrder[],
  writes: readonly WaitingWrite[],
  rules: WaitingRules = {},
): OpenBills {
  const sentFromHere = new Set(writes.map(({ createdId }) => createdId))
  let bills: OpenBills = { checks: listed.filter(({ id }) => !sentFromHere.has(id)), paid: [] }
  for (const write of writes) {
    const { checks, paid } = bills
    const order = orderOf(write)
    const move = tableMoveOf(write)
    const edit = lineEditOf(write)
    const [isPayment, payee] = PAYMENT.exec(pathOf(write)) ?? []
    if (order) {
      const known = listed.find(({ id }) => id === write.createdId)
      const placed = known && { ...known, restoTableId: order.restoTableId ?? known.restoTableId }
      bills = { checks: [...checks, placed ?? order], paid }
    } else if (move) bills = { checks: moveChecks(checks, write, move, rules), paid }
    else if (edit) bills = { checks: editLine(checks, write, edit, rules), paid }
    else if (isPayment) bills = payChecks(bills, write, payee, rules)
  }
  return bills
}

/** The tables with the statuses that they get from the waiting writes. */
export function withWaitingStatuses(tables: readonly RestoTable[], writes: readonly WaitingWrite[]) {
  const { empty, occupied } = RESTO_TABLE_STATUS
  const statuses = new Map(tables.map(({ id, status }) => [id, status]))
  for (const write of writes) {
    const table = orderOf(write)?.restoTableId
    const move = tableMoveOf(write)
    const [, changed] = TABLE_STATUS.exec(pathOf(write)) ?? []
    if (table && statuses.get(table) === empty) statuses.set(table, occupied)
    else if (move) statuses.set(move.from, empty).set(move.to, occupied)
    else if (changed) statuses.set(changed, finiteOrZero(fieldsOf(write.body).status))
  }
  return tables.map(table => {
    const status = statuses.get(table.id) ?? table.status
    return status === table.status ? table : { ...table, status }
  })
}

export const hasLockedLines = ({ id, hasOldVersion }: OpenCheck) => isUnsent(id) || hasOldVersion === true

/** The note on a table's tile about the part of its bill that the server doesn't have yet. */
export function waitingNote(checks: readonly OpenCheck[] = [], isPaid = false): string | undefined {
  if (isPaid) return 'Ödendi, gönderilecek'
  if (checks.some(({ paidHere }) => paidHere !== undefined)) return 'Ödeme gönderilecek'
  if (checks.some(({ id }) => isUnsent(id))) return 'Sipariş gönderilecek'
  return checks.some(({ isUpdating }) => isUpdating) ? 'Değişiklik gönderilecek' : undefined
}
