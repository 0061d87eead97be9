/*
 * Builds the last receipt of a bill from the settled checks of a session. Payment summaries are
 * fetched when at least one check needs them; the payments in them, and what they leave open on
 * checks paid in full, become events that are merged into the printed payments. If one check's
 * summary is missing, no payments are listed and the label names the fallback method.
 */
import type { PartialPaymentSummary, PosOrder } from '@/services/api/pos'
import { parseServerTimestamp } from '@/utils/dates'
import { roundMoney, sumMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'
import { toReceiptItem } from '../receiptItems'
import type { KnownPayment, PaymentEntry, SettleSession } from './settleSession'

/** The receipt that a table gets when all of it is paid: everything it had, and every payment. */

/** Without one, a check's payments aren't known. */
export type Summaries = Readonly<Partial<Record<string, PartialPaymentSummary | null>>>

/** In plain letters, for receipt printers. */
const PRINTED_METHODS: Partial<Record<number, string>> = {
  1: 'Nakit',
  2: 'Kredi Karti',
  3: 'Banka Karti',
  4: 'Havale/EFT',
  5: 'Paket',
  6: 'Cek',
  7: 'Senet',
  8: 'Cari',
  9: 'Personel Cari',
}
const paymentMethodPrintLabel = (method: number) => PRINTED_METHODS[method] ?? 'Diger'

/**
 * Orders that wait for the network have such ids, and fetchPartialPayments answers null for them.
 */
const isQueued = (id: string) => id.startsWith('temp_')

/** Whether others may have paid a part of a check: then its payments must be asked for. */
const needsSummary = ({ settled, partialIds }: SettleSession, { id, paidAmount }: PosOrder) =>
  settled[id]?.kind !== 'complete' ||
  partialIds.includes(id) ||
  !(isQueued(id) || (typeof paidAmount === 'number' && Math.abs(paidAmount) < 0.005))

interface PaymentEvent extends PaymentEntry {
  /** What belongs together whenever it came. */
  group?: string
  payer: string
  at?: number
}

/** The payments of one payer that the server wrote down for several checks. */
const MERGE_WINDOW_MS = 250

/**
 * Joins events of the same group and method, or, without a group, those of the same method and
 * payer that follow each other closely: cash of 40 and 60 taken 200 ms apart becomes 100. Events
 * without a time sort last and aren't joined by time, since a comparison with NaN is false.
 */
function mergeEvents(events: readonly PaymentEvent[]): PaymentEntry[] {
  const merged: PaymentEvent[] = []
  const inOrder = events.toSorted((a, b) => (a.at ?? Number.MAX_VALUE) - (b.at ?? Number.MAX_VALUE))
  let last: PaymentEvent | undefined
  for (const event of inOrder) {
    const isNext =
      last &&
      !event.group &&
      last.method === event.method &&
      last.payer === event.payer &&
      Math.abs((event.at ?? Number.NaN) - (last.at ?? Number.NaN)) <= MERGE_WINDOW_MS
    const same = event.group
      ? merged.find(({ group, method }) => group === event.group && method === event.method)
      : isNext && last
    // The time moves on with each joined event, so the window counts from the latest one: events
    // at 0, 200 and 400 ms all become one.
    if (same) Object.assign(same, { amount: sumMoney([same.amount, event.amount]), at: event.at })
    else merged.push({ ...event })
    // A grouped event ends the run, so that a later one without a group can't be added to it.
    last = event.group ? undefined : same || merged.at(-1)
  }
  return merged.map(({ method, amount }) => ({ method, amount }))
}

/** Undefined when a check's payments aren't known. */
function paymentsOf(session: SettleSession, docs: readonly PosOrder[], summaries: Summaries) {
  // Each payment taken here is matched once at most. Two equal payments of 50 on one check thus
  // keep their own actionIds.
  const unclaimed = new Set<KnownPayment>(session.knownPayments)
  const partial: PaymentEvent[] = []
  const rests: PaymentEvent[] = []
  for (const { id, totalAmount } of docs) {
    const summary = summaries[id]
    if (!summary) return
    const amounts = (summary.payments ?? []).map(payment => {
      const amount = roundMoney(payment.amount ?? sumMoney((payment.lines ?? []).map(line => line.amount)))
      const method = finiteOrZero(payment.paymentMethod)
      const known = [...unclaimed].find(
        own => own.docId === id && own.method === method && Math.abs(own.amount - amount) < 0.005,
      )
      if (known) unclaimed.delete(known)
      const [payer, at] = [payment.payerName?.trim() ?? '', parseServerTimestamp(payment.paidAt)?.getTime()]
      if (amount > 0) partial.push({ method, amount, payer, at, group: known?.actionId })
      return amount
    })
    const mark = session.settled[id]
    // Only this kind of mark has a method. Split and guest payments are read from the summaries
    // alone.
    if (mark?.kind !== 'complete') continue
    const total = finiteOrZero(summary.totalAmount) || finiteOrZero(totalAmount)
    // What the recorded payments leave open was paid by the completing step: a total of 100 with
    // 30 and 20 recorded gives 50 under the mark's method.
    const rest = sumMoney([total, ...amounts.map(amount => -amount)])
    if (rest > 0.01) rests.push({ method: mark.method, amount: rest, payer: '', at: mark.at, group: mark.actionId })
  }
  // Merged apart, so that a rest isn't added to a partial payment of the same method.
  return [...mergeEvents(partial), ...mergeEvents(rests)]
}

interface FinalReceiptOptions {
  session: SettleSession
  tableName?: string
  /** Named when nothing is known of the payments. */
  fallbackMethod: number
  /** Answers what it can in time, and never fails. */
  fetchSummaries: (ids: string[]) => Promise<Summaries>
}

export async function prepareFinalReceipt({ session, tableName, fallbackMethod, fetchSummaries }: FinalReceiptOptions) {
  const docs = session.docs.filter(({ id }) => session.settled[id])
  const [first] = docs
  if (!first) return
  const isAsked = docs.some(doc => needsSummary(session, doc))
  const fetched = isAsked ? await fetchSummaries(docs.map(({ id }) => id)) : {}
  // A total without payments is enough for these checks: paymentsOf then counts all of it as the
  // rest, if the check is marked complete.
  const whole = docs
    .filter(doc => isQueued(doc.id) || !needsSummary(session, doc))
    .map(({ id, totalAmount }) => [id, { totalAmount }] as const)
  // Null answers are dropped, or they would overwrite the totals set above for queued checks.
  const known = Object.entries(fetched).filter(([, summary]) => summary)
  const payments = paymentsOf(session, docs, Object.fromEntries([...whole, ...known])) ?? []
  const labels = payments.map(({ method }) => paymentMethodPrintLabel(method))
  return {
    documentNo: docs.length > 1 ? 'HESAP' : (first.documentNo ?? ''),
    tableNo: tableName ?? first.tableNo ?? undefined,
    items: docs.flatMap(({ lines = [] }) => lines.map(toReceiptItem)),
    totalAmount: sumMoney(docs.map(({ totalAmount }) => totalAmount)),
    paymentLabel: [...new Set(labels)].join(' + ') || paymentMethodPrintLabel(fallbackMethod),
    payments:
      payments.length > 1
        ? payments.map(({ method, amount }) => ({ label: paymentMethodPrintLabel(method), amount }))
        : undefined,
  }
}
