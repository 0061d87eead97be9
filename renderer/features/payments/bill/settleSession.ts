import type { SplitPaymentAnswer } from '@/services/api/pos'
import type { PaymentMethod } from '@/services/enums/payments'
import { mergeById } from '@/utils/lists'
import { finiteOrZero } from '@/utils/numbers'
import type { OpenCheck } from '../order'

/** A part of a payment: one method and its amount in lira. */
export interface PaymentEntry {
  method: PaymentMethod
  amount: number
}

/** One action of the user, however many checks it pays. */
interface PaymentAction {
  actionId: string
  /** Milliseconds since 1970. */
  at: number
}

/** How a check was closed: by one payment of all that was left, by a split, or by a guest. */
type SettleMark = PaymentAction & ({ kind: 'complete'; method: PaymentMethod } | { kind: 'split' | 'customer' })

interface KnownPayment extends PaymentEntry {
  actionId: string
  docId: string
}

/**
 * A table is often paid in several steps. The session remembers them, so that the last one prints a single receipt with
 * every payment on it.
 */
export interface SettleSession {
  key: string
  /** Every check that the bill has had, in the order of their appearance, each as it was seen last. */
  docs: readonly OpenCheck[]
  openIds: readonly string[]
  /** By check id: the checks that were closed on this computer. */
  settled: Partial<Record<string, SettleMark>>
  /** By check id: payments of guests whose answer got lost. A check that leaves the bill after one was closed by it. */
  inDoubt?: SettleSession['settled']
  /** Ids of the checks that were partly paid on this computer. */
  partialIds: readonly string[]
  /** Payments that guests made on this computer. */
  knownPayments: readonly KnownPayment[]
}

let actionCount = 0
export const newPaymentAction = (now = Date.now()): PaymentAction => ({
  actionId: `pay-${now.toString(36)}-${++actionCount}`,
  at: now,
})

export const settleSessionKey = (tenantId: string | undefined, tableId: string | undefined, orderIds: string[]) =>
  `${tenantId ?? '-'}|${tableId ? `table:${tableId}` : `docs:${orderIds.join(',')}`}`

const idsOf = (docs: readonly OpenCheck[]) => docs.map(({ id }) => id)
const unique = (ids: readonly string[]) => [...new Set(ids)]

/** Updates the session with the checks on screen. If none of them was open before, a new bill begins. */
export function syncSettleSession(before: SettleSession | undefined, key: string, orders: readonly OpenCheck[]) {
  const isSameBill =
    before?.key === key && (orders.length === 0 || orders.some(({ id }) => before.openIds.includes(id)))
  if (!isSameBill) return { key, docs: orders, openIds: idsOf(orders), settled: {}, partialIds: [], knownPayments: [] }
  if (orders.length === 0) return before
  const closed = Object.entries(before.inDoubt ?? {}).filter(([id]) => !orders.some(order => order.id === id))
  return {
    ...before,
    docs: mergeById(before.docs, orders),
    openIds: idsOf(orders),
    settled: { ...Object.fromEntries(closed), ...before.settled },
  }
}

function markSettled(session: SettleSession, ids: readonly string[], mark: SettleMark): SettleSession {
  const known = ids.filter(id => session.docs.some(doc => doc.id === id))
  return { ...session, settled: { ...session.settled, ...Object.fromEntries(known.map(id => [id, mark])) } }
}

export const markCompletePayment = (
  session: SettleSession,
  ids: readonly string[],
  action: PaymentAction,
  method: PaymentMethod,
) => markSettled(session, ids, { ...action, kind: 'complete', method })

export function applySplitPayment(
  session: SettleSession,
  docs: SplitPaymentAnswer['docs'] = [],
  action: PaymentAction,
): SettleSession {
  const idsWhere = (isMeant: (doc: (typeof docs)[number]) => boolean) =>
    docs.filter(isMeant).map(({ orderId }) => orderId)
  const paidIds = idsWhere(({ isPaid }) => isPaid === true)
  const unpaidIds = idsWhere(({ isPaid }) => isPaid !== true)
  const partialIds = idsWhere(({ paidAmount }) => finiteOrZero(paidAmount) > 0)
  return {
    ...markSettled(session, paidIds, { ...action, kind: 'split' }),
    partialIds: unique([...session.partialIds, ...partialIds]),
    openIds: unique([...session.openIds.filter(id => !paidIds.includes(id)), ...unpaidIds]),
  }
}

export const noteLostAnswer = (session: SettleSession, docId: string, action: PaymentAction): SettleSession => ({
  ...session,
  inDoubt: { ...session.inDoubt, [docId]: { ...action, kind: 'customer' } },
})

interface PaymentOfGuest extends PaymentAction {
  docId: string
  /** True if nothing of the check is left to pay. */
  orderPaid: boolean
  entries: readonly PaymentEntry[]
}

export function applyParticipantPayment(
  session: SettleSession,
  { docId, orderPaid, entries, ...action }: PaymentOfGuest,
): SettleSession {
  const paid = entries.filter(({ amount }) => amount > 0).map(entry => ({ ...entry, docId, actionId: action.actionId }))
  return {
    ...(orderPaid ? markSettled(session, [docId], { ...action, kind: 'customer' }) : session),
    partialIds: unique([...session.partialIds, docId]),
    knownPayments: [...session.knownPayments, ...paid],
  }
}

export const isTableSettled = ({ settled }: SettleSession, ids: readonly string[]) =>
  ids.length > 0 && ids.every(id => settled[id])

const hasProgress = ({ settled, partialIds, knownPayments }: SettleSession) =>
  Object.keys(settled).length + partialIds.length + knownPayments.length > 0

const SETTLE_SESSION_CAPACITY = 32
const IDLE_MS = 8 * 60 * 60_000

export function createSettleSessionStore(capacity = SETTLE_SESSION_CAPACITY) {
  /** In the order of their last change, the oldest first. */
  const held = new Map<string, { session: SettleSession; touchedAt: number }>()
  /** Key of the session to drop: an idle one, else one without a payment, else the oldest. */
  const findKeyToDrop = (keptKey: string, now: number) => {
    const others = [...held].filter(([key]) => key !== keptKey)
    const [key = ''] =
      others.find(([, { touchedAt }]) => now - touchedAt >= IDLE_MS) ??
      others.find(([, { session }]) => !hasProgress(session)) ??
      others[0] ??
      []
    return key
  }
  return {
    get: (key: string) => held.get(key)?.session,
    set(session: SettleSession, now = Date.now()) {
      held.delete(session.key)
      held.set(session.key, { session, touchedAt: now })
      while (held.size > Math.max(1, capacity)) held.delete(findKeyToDrop(session.key, now))
    },
    delete: (key: string) => void held.delete(key),
  }
}

/** The payments in progress. Signing out doesn't clear them: the next shift goes on with a half paid table. */
export const settleSessionStore = createSettleSessionStore()
