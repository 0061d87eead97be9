/*
 * Splits a case's fee into installments and collects them. An installment stores its amount, its
 * due date and the ids of its payments, while the money itself is booked on the customer's
 * account. Paid and remaining amounts and the status are worked out from those bookings on each
 * reading, so a payment reversed there reopens the installment by itself. Cases use the same
 * figures for what is left to pay.
 */
import {
  CASE_INSTALLMENT_STATUS_LABELS,
  ConsultingCaseStatus as CaseStatus,
  ConsultingPaymentStatus as Status,
} from '@/services/enums/consulting'
import { CustomerAccountEntryType } from '@/services/enums/customers'
import { daysBetween, parseDateParts } from '@/utils/days'
import { splitMoney, sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { del, feature, get, post } from '../../feature'
import { Fields } from '../../fields'
import { movementsOf } from '../../ledger'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { entryDetails, postEntry } from '../customers/customerAccounts'
import { defaultAccountId, readPart } from '../finance/moneyHolders'
import {
  type Case,
  cases,
  customerName,
  getCase,
  type Installment,
  installments,
  isLira,
  partsOfCase,
  refused,
  requireRecord,
} from './records'

/** Payments for an installment, without those that were taken back. */
export function collectionsOf(tenant: Tenant, { caseId, paymentIds }: Installment) {
  // An installment without payments needs no look at the customer's account. Ids of reversed
  // payments stay in the list and are skipped on reading.
  if (paymentIds.length === 0) return []
  const { customerId } = cases(tenant).get(caseId)
  return movementsOf(tenant, customerId).filter(
    ({ id }) => paymentIds.includes(id) && !entryDetails(tenant).get(id).isReversed,
  )
}

function viewInstallment(tenant: Tenant, row: Installment) {
  const { status: caseStatus, currency } = cases(tenant).get(row.caseId)
  // `Math.abs` drops the ledger's sign, so the paid amount counts as positive.
  const paidAmount = sumMoney(collectionsOf(tenant, row).map(({ amount }) => Math.abs(amount)))
  // When a case is cancelled, an installment nobody paid is dropped and owes nothing. One with a
  // payment keeps its remaining amount.
  const isDropped = caseStatus === CaseStatus.Cancelled && paidAmount === 0
  const remainingAmount = isDropped ? 0 : sumMoney([row.amount, -paidAmount])
  const openStatus = paidAmount > 0 ? Status.PartiallyPaid : Status.Pending
  // Of 333.33 with 100 paid, 233.33 remains and the status is PartiallyPaid. Once nothing remains,
  // it is Paid.
  const status = isDropped ? Status.Cancelled : remainingAmount <= 0 ? Status.Paid : openStatus
  // An installment due today isn't overdue yet, and a paid one never is.
  const isOverdue = remainingAmount > 0 && row.dueDate < dayIn(0)
  const { paymentIds: _, ...shown } = row
  return {
    ...shown,
    currency,
    paidAmount,
    remainingAmount,
    status,
    statusName: CASE_INSTALLMENT_STATUS_LABELS[status],
    isOverdue,
    daysOverdue: isOverdue ? daysBetween(row.dueDate, dayIn(0)) : 0,
  }
}

export const installmentsOf = (tenant: Tenant, caseId: string) =>
  partsOfCase(installments(tenant).all, caseId).map(row => viewInstallment(tenant, row))

/** The same day `months` later, or the last day of a shorter month. */
function monthsAfter(day: string, months: number) {
  const start = parseDateParts(day)
  if (!start) throw invalid('Vade tarihi geçersiz.')
  // `start.month` counts from 1 and `Date.UTC` from 0, so day 0 here is the last day of the target
  // month. For 2026-01-31 and one month that is 28, and the smaller of 31 and 28 gives 2026-02-28.
  // Working in UTC throughout keeps `toISOString` from shifting the day.
  const lastDay = new Date(Date.UTC(start.year, start.month + months, 0)).getUTCDate()
  return new Date(Date.UTC(start.year, start.month - 1 + months, Math.min(start.day, lastDay)))
    .toISOString()
    .slice(0, 10)
}

function addInstallment(tenant: Tenant, caseId: string, details: Partial<Installment>) {
  // Called only for its refusal of an unknown case.
  getCase(tenant, caseId)
  // Numbers go on from the case's last installment and start at 1. After the second of three is
  // deleted, the next one gets 4.
  const last = partsOfCase(installments(tenant).all, caseId).at(-1)?.installmentNo ?? 0
  return installments(tenant).add({ ...details, caseId, installmentNo: last + 1 })
}

interface Plan {
  totalAmount: number
  installmentCount: number
  firstDueDate: string
  intervalMonths: number
  description?: string
}

export function createPlan(tenant: Tenant, caseId: string, plan: Plan) {
  const { totalAmount, installmentCount, firstDueDate, intervalMonths, description = '' } = plan
  // Written as negated comparisons so that NaN is refused as well.
  if (!(totalAmount > 0) || !(installmentCount >= 1 && installmentCount <= 120)) throw refused('VALIDATION_ERROR')
  // New installments are added to those the case already has. Each due date is counted from the
  // first one, because counting from the previous one would keep the shortened day of a short
  // month.
  return splitMoney(totalAmount, installmentCount).map((amount, index) =>
    addInstallment(tenant, caseId, { amount, description, dueDate: monthsAfter(firstDueDate, index * intervalMonths) }),
  )
}

export function collect(tenant: Tenant, id: string, body: Fields) {
  const row = requireRecord(installments(tenant).find(id), 'PAYMENT_NOT_FOUND')
  const owner = cases(tenant).get(row.caseId)
  // Read before the booking, so that it holds what was still due without this payment.
  const { remainingAmount } = viewInstallment(tenant, row)
  const amount = body.number('amount')
  if (!isLira(owner))
    throw conflict(`Bu dosyanın bedeli ${owner.currency}; kasalar ve müşteri hesapları yalnızca TL tutar.`)
  if (!(amount > 0)) throw refused('INVALID_AMOUNT')
  // Has to come before the next check, which would otherwise answer for a paid installment too, as
  // any amount exceeds 0.
  if (remainingAmount <= 0) throw refused('PAYMENT_ALREADY_PAID')
  if (amount > remainingAmount) throw refused('PAYMENT_EXCEEDS_AMOUNT')
  const holder = {
    cashRegisterId: body.text('cashRegisterId', ''),
    bankAccountId: body.text('bankAccountId', '') || defaultAccountId(tenant),
  }
  // `readPart` reads its input from `Fields`, so amount and holders are packed into a new one. The
  // bank account is the default one unless the request names another.
  const part = readPart(tenant, new Fields({ amount, ...holder }), body.number('paymentMethod'))
  // With a note, the entry reads like "DNS-2026-0007 dosyası, 2. taksit: note". Without one, the
  // colon is left out, too.
  const reason = `${owner.caseNo} dosyası, ${row.installmentNo}. taksit`
  const entryId = postEntry(tenant, owner.customerId, {
    type: CustomerAccountEntryType.Payment,
    amount,
    description: [reason, body.text('notes', '')].filter(Boolean).join(': '),
    transactionDate: body.text('paymentDate', ''),
    paymentDetails: [part],
    source: 'installment',
  })
  // This id is the only link from the installment to its payment. Without it the money would be on
  // the account while the installment still looked unpaid.
  row.paymentIds.push(entryId)
}

/** All installments with their case's details, for lists over several cases. */
export const listedInstallments = (tenant: Tenant) =>
  installments(tenant).all.map(row => {
    const { caseNo, title: caseTitle, customerId } = cases(tenant).get(row.caseId)
    return { ...viewInstallment(tenant, row), caseNo, caseTitle, customerName: customerName(tenant, customerId) ?? '' }
  })

function list({ tenant, query }: Call) {
  const found = selectRows(listedInstallments(tenant), query, {
    search: ['caseNo', 'caseTitle', 'customerName', 'description'],
    date: 'dueDate',
    filters: { overdueOnly: ({ isOverdue }) => isOverdue },
  })
  // The earliest due date comes first.
  return pageOf(found.reverse(), query)
}

/** In lira: other currencies can't be collected, because tills and customer accounts hold lira only. */
export const paidForCase = (tenant: Tenant, { id }: Case) =>
  sumMoney(installmentsOf(tenant, id).map(({ paidAmount }) => paidAmount))

// Money is for the owner only, and a consultant gets a 403 on these routes.
feature({
  for: ['SalonOwner'],
  routes: [
    get('/consulting/payments', list),
    post('/consulting/payments/plan', ({ tenant, body }) => {
      createPlan(tenant, body.text('caseId'), {
        totalAmount: body.number('totalAmount'),
        installmentCount: body.number('installmentCount'),
        firstDueDate: body.text('firstDueDate'),
        intervalMonths: body.number('intervalMonths', 1) || 1,
        description: body.text('description', ''),
      })
    }),
    post('/consulting/payments', ({ tenant, body }) => {
      const amount = body.number('amount')
      if (!(amount > 0)) throw refused('INVALID_AMOUNT')
      const details = { amount, dueDate: body.text('dueDate'), description: body.text('description', '') }
      addInstallment(tenant, body.text('caseId'), details)
    }),
    post('/consulting/payments/:id/collect', ({ tenant, body }, id) => collect(tenant, id, body)),
    del('/consulting/payments/:id', ({ tenant }, id) => {
      const row = requireRecord(installments(tenant).find(id), 'PAYMENT_NOT_FOUND')
      // Payments that were taken back don't count, so an installment can be deleted once all of
      // its payments are reversed.
      if (collectionsOf(tenant, row).length > 0) throw conflict('Tahsilat yapılmış taksit silinemez.')
      installments(tenant).remove(id)
    }),
  ],
})
