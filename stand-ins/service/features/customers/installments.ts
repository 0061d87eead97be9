/*
 * Splits a customer's debt into monthly installments, takes payments for them and reports how far
 * each plan has come. A plan stores the agreed parts and the ids of the account entries that paid
 * them, while paid amounts and statuses are worked out afresh from the account for each answer.
 * Preview and creation share one drafting step, so a preview meets the same refusals and dates as
 * the real plan. Creation then binds the source charges to the plan, and cancelling releases them.
 */
import { randomUUID } from 'node:crypto'
import {
  InstallmentPlanBasis as Basis,
  CustomerAccountEntryType,
  InstallmentStatus,
  InstallmentPlanStatus as PlanStatus,
} from '@/services/enums/customers'
import { PaymentMethod } from '@/services/enums/payments'
import { parseDateParts } from '@/utils/days'
import { splitMoney, sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { daysAgo } from '../../days'
import { DEMO_CUSTOMER_IDS } from '../../demo/customers'
import { feature, get, post } from '../../feature'
import { Fields } from '../../fields'
import { balanceOf } from '../../ledger'
import type { Tenant } from '../../people'
import { conflict, invalid, notFound } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { readPayment } from '../finance/moneyHolders'
import { bindToPlan, entriesOf, getEntry, postEntry } from './customerAccounts'

interface Installment {
  id: string
  /**
   * Counts from 1 within its plan.
   */
  installmentNo: number
  dueDate: string
  amount: number
  /** Entries of the account: one that is taken back no longer counts. */
  paymentIds: string[]
}

const plans = table({
  customerId: '',
  basis: Basis.FullDebt,
  isCancelled: false,
  description: '',
  sourceTransactionIds: [] as string[],
  items: [] as Installment[],
})
type Plan = RowOf<typeof plans>

const plansOf = (tenant: Tenant, customerId: string) => plans(tenant).all.filter(plan => plan.customerId === customerId)

/**
 * Turns the stored plan into the answer's form. It builds new item objects without `paymentIds`,
 * so changes to them don't reach the stored plan.
 */
function viewPlan(tenant: Tenant, plan: Plan) {
  // Keyed by id, so that each payment id below is resolved without searching the account again.
  const entries = new Map(entriesOf(tenant, plan.customerId).map(entry => [entry.id, entry]))
  const today = new Date().toISOString()
  const items = plan.items.map(({ paymentIds, ...item }) => {
    // Ids without an entry are dropped, and so are reversed entries. Reversing a payment in the
    // account therefore reopens its installment without any change to the plan.
    const payments = paymentIds.flatMap(id => entries.get(id) ?? []).filter(({ isReversed }) => !isReversed)
    const paidAmount = sumMoney(payments.map(({ amount }) => amount))
    const isPaid = paidAmount >= item.amount
    // An installment of 500 with one valid payment of 200 and a reversed one of 300 has 200 paid,
    // so it is partially paid.
    const openStatus = paidAmount > 0 ? InstallmentStatus.PartiallyPaid : InstallmentStatus.Pending
    const status = isPaid ? InstallmentStatus.Paid : openStatus
    // Both are ISO strings in UTC, so comparing them as text compares the moments. A paid
    // installment is never overdue.
    return { ...item, paidAmount, status, isOverdue: !isPaid && item.dueDate < today }
  })
  // `every` would also hold for an empty list, but `schedule` refuses a count below 1, so created
  // plans have at least one item. A cancelled plan shows as cancelled whatever this yields.
  const openOrDone = items.every(({ status }) => status === InstallmentStatus.Paid)
    ? PlanStatus.Completed
    : PlanStatus.Active
  const totalAmount = sumMoney(items.map(({ amount }) => amount))
  const paidAmount = sumMoney(items.map(item => item.paidAmount))
  return {
    ...plan,
    status: plan.isCancelled ? PlanStatus.Cancelled : openOrDone,
    totalAmount,
    paidAmount,
    remainingAmount: sumMoney([totalAmount, -paidAmount]),
    installmentCount: items.length,
    startDate: items[0]?.dueDate,
    endDate: items.at(-1)?.dueDate,
    items,
  }
}

/** Debt that isn't part of an active plan. */
function unplannedDebt(tenant: Tenant, customerId: string) {
  // Only active plans hold debt back. A cancelled plan no longer counts, so what was left unpaid
  // in it can be split again.
  const planned = plansOf(tenant, customerId)
    .map(plan => viewPlan(tenant, plan))
    .filter(({ status }) => status === PlanStatus.Active)
  // A balance of 1000 with an active plan that has 600 left to pay gives 400.
  return sumMoney([balanceOf(tenant, customerId), ...planned.map(({ remainingAmount }) => -remainingAmount)])
}

/** The amount that the request wants to split. Refused when it can't be split. */
function amountToSplit(tenant: Tenant, customerId: string, body: Fields, sources: string[]) {
  // Worked out before the basis is looked at, because it is the upper limit for each way of
  // choosing the amount.
  const debt = unplannedDebt(tenant, customerId)
  const basis = body.number('basis')
  if (debt <= 0) throw invalid('Müşterinin taksitlendirilmemiş borcu yok.')
  if (basis === Basis.FullDebt) return debt
  const charges = sources.map(id => getEntry(tenant, customerId, id))
  if (charges.some(({ type }) => type !== CustomerAccountEntryType.Charge))
    throw invalid('Yalnız borçlar taksitlendirilebilir.')
  if (charges.some(({ isReversed }) => isReversed)) throw invalid('İptal edilmiş borç taksitlendirilemez.')
  // A charge that is already bound can't be selected again until its plan is cancelled.
  if (charges.some(({ planId }) => planId)) throw invalid('Seçilen borç başka bir taksit planında.')
  // Without an amount from the request, the selected charges are added up. An empty selection
  // gives 0 and is refused by the next check.
  const amount = basis === Basis.Amount ? body.number('amount') : sumMoney(charges.map(charge => charge.amount))
  if (amount <= 0) throw invalid('Taksitlendirilecek tutar giriniz.')
  // The charges may already be partly paid through the account. A charge of 3000 is refused when
  // only 2500 of the debt is still unplanned.
  if (amount > debt) throw invalid('Taksitlendirilecek tutar, taksitlendirilmemiş borcu aşamaz.')
  return amount
}

/** Monthly from the start date on, on `dayOfMonth` or the last day of a shorter month. */
function schedule(body: Fields, amount: number): Omit<Installment, 'id' | 'paymentIds'>[] {
  const count = body.number('installmentCount')
  const start = parseDateParts(body.text('startDate'))
  const dayOfMonth = body.number('dayOfMonth')
  if (!start || count < 1 || count > 120) throw invalid('Taksit bilgilerini kontrol edin.')
  // Zero-based, as `Date.UTC` expects. If the wanted day has already passed in the start month,
  // the plan begins a month later: a start on 20 March with day 5 gives 3, which is April, while
  // day 25 gives 2 and stays in March.
  const firstMonth = start.month - 1 + (dayOfMonth < start.day ? 1 : 0)
  return splitMoney(amount, count).map((part, index) => {
    // Day 0 of the following month is the last day of this one. `Date.UTC` carries months above 11
    // into the next year, so long plans need no extra step. With `dayOfMonth` 31, April falls due
    // on the 30th and May on the 31st again.
    const lastDay = new Date(Date.UTC(start.year, firstMonth + index + 1, 0)).getUTCDate()
    const dueDate = new Date(Date.UTC(start.year, firstMonth + index, Math.min(dayOfMonth, lastDay))).toISOString()
    return { installmentNo: index + 1, dueDate, amount: part }
  })
}

/**
 * Stores nothing, so the preview route can return its result directly.
 */
function draftPlan(tenant: Tenant, customerId: string, body: Fields) {
  // The set drops repeated ids, as a charge sent twice would otherwise be added up twice.
  const sources = [...new Set(body.texts('sourceTransactionIds', []))]
  const totalAmount = amountToSplit(tenant, customerId, body, sources)
  const items = schedule(body, totalAmount)
  const [startDate, endDate] = [items[0]?.dueDate, items.at(-1)?.dueDate]
  return { sources, totalAmount, installmentCount: items.length, startDate, endDate, items }
}

function createPlan(tenant: Tenant, customerId: string, body: Fields) {
  const { sources, items } = draftPlan(tenant, customerId, body)
  const plan = plans(tenant).add({
    customerId,
    basis: body.number('basis'),
    description: body.text('description', ''),
    sourceTransactionIds: sources,
    items: items.map(item => ({ ...item, id: randomUUID(), paymentIds: [] })),
  })
  // Has to follow the add, which supplies the plan's id.
  bindToPlan(tenant, sources, plan.id)
  return plan
}

/**
 * `date` is passed by the seed to place a payment in the past, and it takes precedence over the
 * date in the body.
 */
function payInstallment(
  tenant: Tenant,
  customerId: string,
  planId: string,
  itemId: string,
  body: Fields,
  date?: string,
) {
  // The derived view is needed here, because the stored plan knows neither its status nor what has
  // been paid.
  const plan = viewPlan(tenant, plans(tenant).get(planId))
  const item = plan.items.find(({ id }) => id === itemId)
  if (!item) throw notFound('Taksit bulunamadı.')
  // Refuses completed plans as well as cancelled ones.
  if (plan.status !== PlanStatus.Active) throw conflict('Taksit planı aktif değil.')
  const { parts: paymentDetails, total: amount } = readPayment(tenant, body)
  if (amount <= 0) throw invalid('Geçerli bir tutar giriniz.')
  // A surplus isn't carried over to the next installment: one of 500 with 200 paid takes at most
  // 300.
  if (amount > sumMoney([item.amount, -item.paidAmount])) throw invalid('Ödeme, taksitin kalan tutarını aşıyor.')
  // Comes after all the checks above, so a payment refused by them leaves no entry in the account.
  const entryId = postEntry(tenant, customerId, {
    type: CustomerAccountEntryType.Payment,
    amount,
    description: body.text('description', '') || `${item.installmentNo}. taksit ödemesi`,
    transactionDate: date ?? body.text('transactionDate', ''),
    paymentDetails,
    source: 'installment',
  })
  // The id goes to the stored item and not to `item`, which is a copy made for the view. Without
  // this link the account would show the payment but the installment would stay open.
  plans(tenant)
    .get(planId)
    .items.find(({ id }) => id === itemId)
    ?.paymentIds.push(entryId)
}

feature({
  module: 'customers',
  routes: [
    get('/customers/:id/account/installments', ({ tenant }, id) =>
      plansOf(tenant, id)
        .map(plan => viewPlan(tenant, plan))
        .reverse(),
    ),
    get('/customers/:id/account/installments/:planId', ({ tenant }, _id, planId) =>
      viewPlan(tenant, plans(tenant).get(planId)),
    ),
    post('/customers/:id/account/installments/preview', ({ tenant, body }, id) => draftPlan(tenant, id, body)),
    post('/customers/:id/account/installments', ({ tenant, body }, id) =>
      viewPlan(tenant, createPlan(tenant, id, body)),
    ),
    post('/customers/:id/account/installments/:planId/items/:itemId/pay', ({ tenant, body }, id, planId, itemId) =>
      payInstallment(tenant, id, planId, itemId, body),
    ),
  ],
  seed: ({ restaurant }) => seedPlans(restaurant),
})

/**
 * Payments already made stay in the account. What was still open counts as unplanned debt again.
 */
function cancelPlan({ tenant }: Call, _customerId: string, planId: string) {
  const plan = plans(tenant).get(planId)
  if (viewPlan(tenant, plan).status !== PlanStatus.Active) throw conflict('Yalnız aktif plan iptal edilebilir.')
  plan.isCancelled = true
  // Releases the charges, so that a new plan can include them.
  bindToPlan(tenant, plan.sourceTransactionIds, null)
}

feature({
  for: ['SalonOwner'],
  routes: post('/customers/:id/account/installments/:planId/cancel', cancelPlan),
})

/** A plan with one installment paid, one paid in part and one overdue. */
function seedPlans(tenant: Tenant) {
  const { regular } = DEMO_CUSTOMER_IDS
  const startDate = daysAgo(95).slice(0, 10)
  // Posted first, since the plan needs the id of an existing charge and enough unplanned debt.
  const chargeId = postEntry(tenant, regular, {
    type: CustomerAccountEntryType.Charge,
    amount: 3000,
    description: 'Nişan yemeği',
    transactionDate: daysAgo(100),
  })
  // `slice(8)` takes the day from a date in the form yyyy-MM-dd. Since it equals the day of the
  // start date, the first installment falls due on the start date itself.
  const request = { basis: Basis.Sales, installmentCount: 6, startDate, dayOfMonth: Number(startDate.slice(8)) }
  const plan = createPlan(tenant, regular, new Fields({ ...request, sourceTransactionIds: [chargeId] }))
  // 3000 over 6 installments makes 500 each. The first payment settles one in full, the second
  // leaves 300 open, and the third installment, due about a month ago, gets none.
  for (const [index, amount] of [500, 200].entries())
    payInstallment(
      tenant,
      regular,
      plan.id,
      plan.items[index]?.id ?? '',
      new Fields({ paymentDetails: [{ method: PaymentMethod.Cash, amount }] }),
      daysAgo(90 - index * 30),
    )
}
