import { fieldsOf, isRecord } from '@/utils/foreignData'
import { formatLira, sumMoney } from '@/utils/money'
import { readNumber } from '@/utils/numbers'
import { offlineIdsIn, replaceTempIdsInText } from './idMap'
import { type ReplayOutcome, replayOperation } from './replay'
import type { QueuedWrite } from './writeQueue'

const rows = (list: unknown) => (Array.isArray(list) ? list.filter(isRecord) : [])

/** In lira: the sum of all payments on these bills that were made with the method of this payment. */
function paidLike({ body }: QueuedWrite, bills: readonly Record<string, unknown>[]) {
  const { paymentMethod } = fieldsOf(body)
  const parts = bills.flatMap(({ payments }) => rows(payments)).filter(part => part.paymentMethod === paymentMethod)
  return sumMoney(parts.flatMap(({ amount, lines }) => amount ?? rows(lines).map(line => line.amount)))
}

/**
 * The id of the table where these checks are open. `body` is the server's list of all open checks. Undefined if there
 * is no such table, or more than one.
 */
function tableOf(checks: readonly string[], body: unknown) {
  const open = [body, fieldsOf(body).items, fieldsOf(body).value].flatMap(rows)
  const tables = new Set(open.filter(({ id }) => checks.includes(String(id))).map(({ restoTableId }) => restoTableId))
  const [table] = tables
  return tables.size === 1 && typeof table === 'string' ? table : undefined
}

/**
 * In lira: earlier payments for these checks that wait for a colleague's session. The till has already subtracted them
 * from the bill.
 */
function heldParts({ position }: QueuedWrite, names: readonly string[], waiting: readonly QueuedWrite[]) {
  const earlier = waiting.filter(other => !other.quarantine && other.position < position)
  return sumMoney(earlier.map(({ about }) => about?.checks?.some(id => names.includes(id)) && about.amount))
}

/** By now, a share of the bill may be another sum, and so may dishes of which others have paid a part. */
function byAmount(payment: QueuedWrite) {
  const taken = { splitMode: 'amount', amount: payment.about?.amount, percentage: undefined, items: undefined }
  return { ...payment, body: { ...fieldsOf(payment.body), ...taken } }
}

export const MAYBE_BOOKED =
  ' Bu işlem kaydedilmiş olabilir: önce “Fişler”de adisyona ve ödemelerine bakın, oradaysa başka bir şey yapmayın.'

/** Just after an outage, a server may fail for some seconds. One that can't list payments at all still books them. */
const MOST_FAILED_READS = 3

/**
 * Checks a payment before it is sent. Returns an outcome in its place if its checks no longer owe the amount that was
 * noted when the money was taken, or if the server gives no answer yet. Otherwise returns the payment, addressed to the
 * table where its guests sit by now. It names the amount that was taken wherever the server might book another one.
 */
export async function reviewPayment(
  payment: QueuedWrite,
  realIds: ReadonlyMap<string, string>,
  token: string | null,
  waiting: readonly QueuedWrite[],
): Promise<ReplayOutcome | QueuedWrite> {
  const { checks: noted = [], owed, amount = 0 } = payment.about ?? {}
  const isListed = noted.some(id => offlineIdsIn(id).length === 0)
  if (owed === undefined || !isListed) return payment
  const { splitMode } = fieldsOf(payment.body)
  const checks = noted.map(id => replaceTempIdsInText(id, realIds))
  const read = (url: string) => replayOperation({ method: 'GET', url, headers: payment.headers }, realIds, token)
  const answers = await Promise.all(checks.map(id => read(`/pos/orders/${id}/partial-payments`)))
  const isAskedAgain = payment.serverFailures < MOST_FAILED_READS
  const silence = answers.find(answer => answer.kind === 'retry' && (answer.cause !== 'serverFailure' || isAskedAgain))
  if (silence) return silence
  const bills = answers.map(answer => fieldsOf(answer.kind === 'ok' ? answer.body : undefined))
  // A cashier without the right to read payments may still take them.
  if (bills.some(({ remainingAmount }) => readNumber(remainingAmount) === undefined))
    return splitMode === 'percentage' ? byAmount(payment) : payment

  const held = heldParts(payment, [...noted, ...checks], waiting)
  const now = sumMoney([...bills.map(({ remainingAmount }) => remainingAmount), -held])
  // Allows a difference of one kuruş for each check: prices of offline orders were rounded on this computer.
  const owe = (sum: number) => Math.abs(sumMoney([now, -sum])) <= checks.length / 100
  // The payment may have been booked by an earlier try whose answer got lost. Sending it again is safe then, because
  // the server knows its key. A payment for a table counts as booked only if its bills list it: one that never arrived
  // would be booked on the next guests.
  const mayHaveArrived = !splitMode || paidLike(payment, bills) >= amount
  const isCoveredPart = amount < owed && amount <= now
  if (!owe(owed) && !isCoveredPart && !(mayHaveArrived && owe(owed - amount)))
    return {
      kind: 'conflict',
      text: `Adisyon bu arada değişti, şimdi kalan ${formatLira(now)}.${splitMode && mayHaveArrived ? MAYBE_BOOKED : ''}`,
    }
  if (!splitMode) return payment
  const exact = splitMode === 'percentage' || (splitMode === 'items' && !owe(owed)) ? byAmount(payment) : payment
  if (mayHaveArrived && !owe(owed)) return exact
  const open = await read('/pos/orders?statuses=1&statuses=2&statuses=3')
  const table = open.kind === 'ok' && tableOf(checks, open.body)
  return table ? { ...exact, url: `/pos/tables/${table}/split-pay` } : exact
}
