import { POS_ORDER_STATUS, type PosOrder, type PosOrderLine } from '@/services/api/pos'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { offlineId } from '@/services/offline/idMap'
import { tableMoveOf } from '@/services/offline/requestRules'
import type { SentWrite } from '@/services/offline/status'
import type { QueuedWrite } from '@/services/offline/writeQueue'
import { fieldsOf, filledText, isRecord } from '@/utils/foreignData'
import { documentAmounts, lineAmounts } from '@/utils/lineAmounts'
import { roundMoney, sumMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'
import { isUnsent } from './order'

/** What this computer has taken for bills without a server: it counts as if the server had it already. */
export interface WaitingBills {
  orders: readonly WaitingOrder[]
  /** By the id of a check or of a table; in lira, null where the payment settles all that is left. */
  payments: ReadonlyMap<string, number | null>
  /** Checks with a changed line: what the server lists of them is old. */
  changedChecks: ReadonlySet<string>
  /** What people made of tables, by their ids. */
  tableStatuses: ReadonlyMap<string, number>
  /** Tables whose guests went to another one, in this order. */
  moves: readonly TableMove[]
}

interface TableMove {
  from: string
  to: string
}

interface WaitingOrder extends PosOrder {
  /** Known once the order has been sent, while lists may lack it. */
  createdId?: string | null
}

const ORDER_STATUS_OF = {
  '/pos/send-to-kitchen': POS_ORDER_STATUS.inKitchen,
  '/pos/send-to-cashier': POS_ORDER_STATUS.atCashDesk,
} as const

function toLine(item: unknown, index: number): PosOrderLine {
  const { name, productId, description, restoTableCustomerId, ...figures } = fieldsOf(item)
  const line = {
    quantity: finiteOrZero(figures.quantity),
    unitPrice: finiteOrZero(figures.unitPrice),
    discountRate: finiteOrZero(figures.discountRate),
    vatRate: finiteOrZero(figures.vatRate),
  }
  return {
    ...line,
    id: String(index),
    productId: filledText(productId),
    productName: filledText(name),
    description: filledText(description),
    restoTableCustomerId: filledText(restoTableCustomerId),
    lineTotal: roundMoney(lineAmounts(line).total),
  }
}

/** The order that a waiting write will become. */
function toOrder({ idempotencyKey, enqueuedAt, body, about }: QueuedWrite, orderStatus: number): WaitingOrder {
  const { restoTableId, tableNo, items } = fieldsOf(body)
  const lines = (Array.isArray(items) ? items : []).map(toLine)
  return {
    id: offlineId(idempotencyKey),
    documentNo: 'Gönderilmeyi bekliyor',
    documentDate: new Date(enqueuedAt).toISOString(),
    orderStatus,
    restoTableId: filledText(restoTableId),
    // An order to a hotel room names its guest's stay only.
    tableNo: filledText(tableNo) ?? about?.place,
    lines,
    totalAmount: roundMoney(documentAmounts(lines.map(line => ({ quantity: 0, unitPrice: 0, ...line }))).total),
  }
}

const PAYMENT = /^\/pos\/(?:orders|tables)\/([^/]+)\/(pay|split-pay)$/
const TABLE_STATUS = /^\/resto-tables\/([^/]+)\/status$/
const LINE_CHANGE = /^\/pos\/orders\/([^/]+)\/lines\//

/** `realIdOf` names a record that has been sent as the server calls it: a payment may still know its first name. */
export function waitingBills(
  writes: readonly (QueuedWrite & Partial<SentWrite>)[],
  realIdOf = (id: string) => id,
): WaitingBills {
  const orders: WaitingOrder[] = []
  const payments = new Map<string, number | null>()
  const changedChecks = new Set<string>()
  const tableStatuses = new Map<string, number>()
  const moves: TableMove[] = []
  /** Everything that came before goes along; whoever sits down there next has a bill of their own. */
  const move = ({ from, to }: TableMove) => {
    moves.push({ from, to })
    for (const order of orders) if (order.restoTableId === from) order.restoTableId = to
    const paid = payments.get(from)
    if (paid !== undefined) payments.set(to, paid && sumMoney([payments.get(to), paid]))
    payments.delete(from)
    tableStatuses.set(from, RESTO_TABLE_STATUS.empty).set(to, RESTO_TABLE_STATUS.occupied)
  }
  const pay = (id: string, amount: number | null) => {
    for (const name of new Set([id, realIdOf(id)])) payments.set(name, amount)
  }
  for (const write of writes) {
    const [path = ''] = write.url.split('?')
    const [, payee, kind] = PAYMENT.exec(path) ?? []
    const [, changed] = LINE_CHANGE.exec(path) ?? []
    const [, table] = TABLE_STATUS.exec(path) ?? []
    const moved = tableMoveOf(write)
    if (path === '/pos/send-to-kitchen' || path === '/pos/send-to-cashier')
      orders.push({ ...toOrder(write, ORDER_STATUS_OF[path]), createdId: write.createdId })
    else if (payee && kind === 'pay') pay(payee, null)
    else if (payee) pay(payee, sumMoney([payments.get(payee), write.about?.amount]))
    else if (changed) changedChecks.add(changed)
    else if (moved) move(moved)
    else if (table && isRecord(write.body)) tableStatuses.set(table, finiteOrZero(write.body.status))
  }
  return { orders, payments, changedChecks, tableStatuses, moves }
}

/** The server's open checks, and what waits for it beside them. */
export function withWaitingOrders(listed: readonly PosOrder[], { orders, moves }: WaitingBills): readonly PosOrder[] {
  const known = new Set(listed.map(({ id }) => id))
  const missing = orders.filter(({ createdId }) => !createdId || !known.has(createdId))
  if (missing.length + moves.length === 0) return listed
  const ownTables = new Map(orders.map(({ createdId, restoTableId }) => [createdId, restoTableId]))
  const movedTo = ({ id, restoTableId }: PosOrder) =>
    ownTables.get(id) ?? moves.reduce((table, { from, to }) => (table === from ? to : table), restoTableId)
  return [...listed.map(check => ({ ...check, restoTableId: movedTo(check) })), ...missing]
}

const ownPayment = ({ payments }: WaitingBills, { id, restoTableId }: PosOrder) =>
  payments.has(id) ? payments.get(id) : payments.get(restoTableId ?? '')

/** Whoever paid or changed such a check by the server's list would do so twice. */
export const isLocked = (waiting: WaitingBills, check: PosOrder) =>
  waiting.changedChecks.has(check.id) || ownPayment(waiting, check) !== undefined

/** Nothing is left to pay once the payments have been sent. */
export const isPaidHere = (waiting: WaitingBills, checks: readonly PosOrder[] = []) =>
  checks.length > 0 && checks.every(check => ownPayment(waiting, check) === null)

/** In lira: parts of a table's bill that were paid, and of which the server doesn't know yet. */
export const waitingPartPayment = ({ payments }: WaitingBills, tableId: string | undefined) =>
  finiteOrZero(payments.get(tableId ?? ''))

/** What of a bill still has to reach the server, for its tile. */
export function waitingNote(waiting: WaitingBills, checks: readonly PosOrder[] = []): string | undefined {
  if (isPaidHere(waiting, checks)) return 'Ödendi, gönderilecek'
  if (checks.some(check => ownPayment(waiting, check) !== undefined)) return 'Ödeme gönderilecek'
  if (checks.some(({ id }) => isUnsent(id))) return 'Sipariş gönderilecek'
  return checks.some(({ id }) => waiting.changedChecks.has(id)) ? 'Değişiklik gönderilecek' : undefined
}
