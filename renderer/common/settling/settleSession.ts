import type { PosOrder, SplitPaymentAnswer } from '@/services/api/pos'
import { roundMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'

/**
 * A table is often paid in several steps, and gets one receipt when all of it is paid. The session remembers what this
 * computer has seen and taken until then. Every step answers a new record.
 */
export interface SettleSession {
  /** The table, or the checks without one. */
  key: string
  /** Every check seen, in that order and as last seen. */
  docs: readonly PosOrder[]
  openIds: readonly string[]
  settled: Readonly<Partial<Record<string, SettleMark>>>
  /** Checks that somebody has paid a part of. */
  partialIds: readonly string[]
  /** What guests paid here, so that the receipt can tell their payments together. */
  knownPayments: readonly KnownPayment[]
}

export type SettleMark = { actionId: string; at: number } & (
  | { kind: 'complete'; method: number }
  | { kind: 'split' | 'customer' }
)

export interface KnownPayment {
  actionId: string
  docId: string
  method: number
  amount: number
}

export interface PaymentEntry {
  method: number
  amount: number
}

/** One of these stands for one press of a button, however many checks it pays. */
export const newPaymentAction = () => ({ actionId: crypto.randomUUID(), at: Date.now() })

const idsOf = (docs: readonly PosOrder[]) => docs.map(({ id }) => id)
const unique = (ids: readonly string[]) => [...new Set(ids)]

const startSession = (key: string, docs: readonly PosOrder[]): SettleSession => ({
  key,
  docs,
  openIds: idsOf(docs),
  settled: {},
  partialIds: [],
  knownPayments: [],
})

/** The session as it goes on with the checks that are open now. Other checks on the same table are a new bill. */
export function syncSettleSession(
  session: SettleSession | undefined,
  key: string,
  open: readonly PosOrder[],
): SettleSession {
  if (session?.key !== key) return startSession(key, open)
  if (open.length === 0) return session
  if (!open.some(({ id }) => session.openIds.includes(id))) return startSession(key, open)
  const current = new Map(open.map(doc => [doc.id, doc]))
  const known = session.docs.map(doc => current.get(doc.id) ?? doc)
  const added = open.filter(({ id }) => !session.docs.some(doc => doc.id === id))
  return { ...session, docs: [...known, ...added], openIds: idsOf(open) }
}

function markSettled(session: SettleSession, ids: readonly string[], mark: SettleMark): SettleSession {
  const known = ids.filter(id => session.docs.some(doc => doc.id === id))
  return { ...session, settled: { ...session.settled, ...Object.fromEntries(known.map(id => [id, mark])) } }
}

type PaymentAction = ReturnType<typeof newPaymentAction>

export const markCompletePayment = (session: SettleSession, id: string, action: PaymentAction & { method: number }) =>
  markSettled(session, [id], { ...action, kind: 'complete' })

export function applySplitPayResult(
  session: SettleSession,
  docs: SplitPaymentAnswer['docs'] = [],
  action: PaymentAction,
): SettleSession {
  const touched = docs.filter(({ paidAmount }) => finiteOrZero(paidAmount) > 0)
  const paid = docs.filter(({ isPaid }) => isPaid).map(({ orderId }) => orderId)
  const unpaid = docs.filter(({ isPaid }) => !isPaid).map(({ orderId }) => orderId)
  return {
    ...markSettled(session, paid, { ...action, kind: 'split' }),
    partialIds: unique([...session.partialIds, ...touched.map(({ orderId }) => orderId)]),
    openIds: unique([...session.openIds.filter(id => !paid.includes(id)), ...unpaid]),
  }
}

export function applyParticipantPayment(
  session: SettleSession,
  {
    docId,
    entries,
    isPaid,
    action,
  }: { docId: string; entries: PaymentEntry[]; isPaid: boolean; action: PaymentAction },
): SettleSession {
  const { actionId } = action
  const payments = entries
    .filter(({ amount }) => amount > 0)
    .map(({ method, amount }) => ({ actionId, docId, method, amount: roundMoney(amount) }))
  return {
    ...(isPaid ? markSettled(session, [docId], { ...action, kind: 'customer' }) : session),
    partialIds: unique([...session.partialIds, docId]),
    knownPayments: [...session.knownPayments, ...payments],
  }
}

export const isTableSettled = ({ settled }: SettleSession, ids: readonly string[]) =>
  ids.length > 0 && ids.every(id => settled[id])

const MOST_SESSIONS = 32
const IDLE_MS = 8 * 60 * 60_000

const hasProgress = ({ settled, partialIds, knownPayments }: SettleSession) =>
  partialIds.length > 0 || knownPayments.length > 0 || Object.keys(settled).length > 0

/** Holds a session for each table that is being paid. When it is full, what nobody misses goes first. */
export function createSettleSessionStore(capacity = MOST_SESSIONS, now = Date.now) {
  /** The one written last is the last. */
  const held = new Map<string, { session: SettleSession; touchedAt: number }>()

  function evictOne(kept: string) {
    const others = [...held].filter(([key]) => key !== kept)
    const [key] =
      others.find(([, { touchedAt }]) => now() - touchedAt >= IDLE_MS) ??
      others.find(([, { session }]) => !hasProgress(session)) ??
      others[0] ??
      []
    if (key !== undefined) held.delete(key)
  }

  return {
    get: (key: string) => held.get(key)?.session,
    set(session: SettleSession) {
      held.delete(session.key)
      held.set(session.key, { session, touchedAt: now() })
      if (held.size > capacity) evictOne(session.key)
      return session
    },
    delete: (key: string) => void held.delete(key),
    clear: () => held.clear(),
  }
}
