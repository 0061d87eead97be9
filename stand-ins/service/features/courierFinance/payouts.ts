/*
 * Works out what couriers are owed from the movements on their accounts, records payments for a
 * period and pays them in cash. owedFor selects the movements that are still open, createPayment
 * stores a payment that claims them by id, and payOut moves the money, either at once or later
 * through the approve route. Unless a payment has failed, its claim stands, which keeps an earning
 * from being owed twice. The preview uses the same owedFor and stores nothing, so its figures
 * match a payment made from the same movements, before any fuel allowance.
 */
import { CourierType } from '@/services/enums/courier'
import { CourierTransactionType, CourierPaymentStatus as Status } from '@/services/enums/courierFinance'
import { ActivityLogType } from '@/services/enums/finance'
import { PaymentMethod } from '@/services/enums/payments'
import { TransactionType } from '@/services/enums/salon'
import { turkeyDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get, post, put } from '../../feature'
import { Fields } from '../../fields'
import { movementsOf, postAccountMovement } from '../../ledger'
import { selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { couriers, EarningType } from '../courier/couriers'
import { courierOrders } from '../courier/orderProgress'
import { logActivity } from '../finance/activityLog'
import { readPart } from '../finance/moneyHolders'
import { bookTransaction } from '../finance/transactions'
import { writeCourierLine } from './courierLedger'

/** Payments to couriers, each for the deliveries of a period. */
export const courierPayments = table({
  courierId: '',
  periodStart: '',
  periodEnd: '',
  totalDeliveries: 0,
  totalEarnings: 0,
  totalDeductions: 0,
  fuelAllowance: 0,
  netPayment: 0,
  paidAmount: 0,
  paymentStatus: Status.Pending,
  note: '',
  createdAt: '',
  /** The movements of the courier's account that it settles: no other payment counts them again. */
  movementIds: [] as string[],
})
type Payment = RowOf<typeof courierPayments>

/**
 * Both dates are days and both belong to the period.
 */
interface Period {
  courierId: string
  periodStart: string
  periodEnd: string
}

type Earning = ReturnType<typeof movementsOf>[number]

/**
 * Movements that no payment has settled yet. An earning that was taken back before it was paid is neither owed nor
 * deducted.
 */
function openMovements(tenant: Tenant, courierId: string) {
  // A failed payment releases its movements, so they become open again for the next one.
  const settled = new Set(
    courierPayments(tenant)
      .all.filter(payment => payment.courierId === courierId && payment.paymentStatus !== Status.Failed)
      .flatMap(({ movementIds }) => movementIds),
  )
  const earnings: Earning[] = []
  const deductions: Earning[] = []
  // Relies on an earning being listed before its reversal. If the earning is still open, the
  // reversal removes it and both vanish. If an earlier payment settled it, it was skipped above,
  // so the reversal finds no match and becomes a deduction.
  for (const movement of movementsOf(tenant, courierId)) {
    if (settled.has(movement.id)) continue
    if (movement.type === EarningType.Delivery) earnings.push(movement)
    if (movement.type !== EarningType.Reversal) continue
    // Matched by source, not by amount, and each reversal takes back one earning.
    const taken = earnings.findIndex(({ sourceId }) => sourceId === movement.sourceId)
    if (taken < 0) deductions.push(movement)
    else earnings.splice(taken, 1)
  }
  return { earnings, deductions }
}

const total = (movements: Earning[]) => sumMoney(movements.map(({ amount }) => amount))

/** Amount owed for a period, less earnings that were paid earlier for orders which came back since. */
function owedFor(tenant: Tenant, { courierId, periodStart, periodEnd }: Period) {
  const open = openMovements(tenant, courierId)
  const earnings = open.earnings.filter(({ transactionDate }) => {
    // The day is taken in Turkish time, so an earning shortly after midnight there belongs to the
    // new day even if the UTC date is still the old one.
    const day = turkeyDayOf(transactionDate)
    return day >= periodStart && day <= periodEnd
  })
  // Deductions are taken whatever their date, because the order that came back may have been paid
  // in an earlier period. Without earnings to set them against, they are left out and stay open
  // for a later payment.
  const deductions = earnings.length > 0 ? open.deductions : []
  // movements holds everything the payment will claim, deductions included; otherwise they would
  // be deducted again next time. Deliveries are counted by distinct source. Earnings of 300 with
  // deductions of 40 give a net payment of 260.
  return {
    movements: [...earnings, ...deductions],
    earnings,
    totalDeliveries: new Set(earnings.map(({ sourceId }) => sourceId)).size,
    totalEarnings: total(earnings),
    totalDeductions: total(deductions),
    netPayment: sumMoney([total(earnings), -total(deductions)]),
  }
}

/**
 * Takes a reader function so that the preview's query and the body of a new payment pass the same
 * check. Equal dates are allowed and mean a single day.
 */
function readPeriod(read: (name: keyof Period) => string): Period {
  const period = { courierId: read('courierId'), periodStart: read('periodStart'), periodEnd: read('periodEnd') }
  if (period.periodStart > period.periodEnd) throw invalid('Dönem başlangıcı bitişinden sonra olamaz.')
  return period
}

function preview({ tenant, query }: Call) {
  const period = readPeriod(name => new Fields(Object.fromEntries(query)).text(name))
  const { movements: _, earnings, ...totals } = owedFor(tenant, period)
  // The order number is null when the order can no longer be found; the earning is still listed.
  const earningDetails = earnings.map(({ sourceId, amount, transactionDate: createdAt }) => ({
    orderNo: courierOrders(tenant).find(sourceId ?? '')?.orderNo ?? null,
    earningType: 'DeliveryFee',
    amount,
    createdAt,
  }))
  const courierName = fullName(couriers(tenant).get(period.courierId))
  return { value: { ...totals, courierName, earningsCount: earnings.length, earningDetails } }
}

/**
 * Derived each time from the two stored amounts, so it follows paidAmount without being kept in
 * step by hand.
 */
const remainingOf = ({ netPayment, paidAmount }: Payment) => sumMoney([netPayment, -paidAmount])

/** Pays a courier in cash: the till and the business's debt to the courier both fall. */
export function payOut(tenant: Tenant, payment: Payment, amount: number, at = new Date().toISOString()) {
  // The limit is what is left of this payment, not of the whole account. Once nothing is left, any
  // positive amount exceeds it, so a settled payment cannot be paid again.
  const remaining = remainingOf(payment)
  if (amount <= 0) throw invalid("Tutar 0'dan büyük olmalıdır.")
  if (amount > remaining) throw invalid('Tutar, kuryenin alacağından büyük olamaz.')
  const courier = couriers(tenant).get(payment.courierId)
  const description = `${fullName(courier)} kurye ödemesi`
  // The bookings below share this description and source id, which ties them back to the payment.
  const reason = { description, sourceId: payment.id, transactionDate: at }
  const part = readPart(tenant, new Fields({ amount }), PaymentMethod.Cash)
  // One payout is written to four places: the till, the courier's account, the courier ledger and
  // the activity log. The till receives a positive part with the type Expense, while the other
  // three take a negative amount.
  bookTransaction(tenant, TransactionType.Expense, part, { ...reason, categoryName: 'Kurye Ödemesi' })
  postAccountMovement(tenant, courier.id, -amount, { ...reason, type: EarningType.Payout })
  const { CourierPayment, PoolCourierFee } = CourierTransactionType
  // Staff couriers and all other couriers are booked under different ledger types.
  const type = courier.courierType === CourierType.Staff ? CourierPayment : PoolCourierFee
  writeCourierLine(tenant, type, -amount, { description, sourceId: payment.id, at })
  logActivity(tenant, { type: ActivityLogType.Transaction, description, amount: -amount, at })
  // The status follows from the new sum. With 500 owed and 200 already paid, another 100 leaves
  // 200 and gives PartiallyPaid; another 300 leaves nothing and gives Paid.
  payment.paidAmount = sumMoney([payment.paidAmount, amount])
  payment.paymentStatus = remainingOf(payment) > 0 ? Status.PartiallyPaid : Status.Paid
}

interface NewPayment extends Period {
  fuelAllowance?: number
  /** In lira. Without it, the payment waits for approval. */
  payAmount?: number
  note?: string
  /**
   * Time of both the payment and its payout; without it, the current time is used.
   */
  at?: string
}

/**
 * Runs its checks before adding the row, so a refused request leaves no payment behind and its
 * movements stay open.
 */
export function createPayment(tenant: Tenant, { at, payAmount = 0, ...details }: NewPayment) {
  const { fuelAllowance = 0 } = details
  if (fuelAllowance < 0 || payAmount < 0) throw invalid('Tutarlar negatif olamaz.')
  const { movements, earnings, ...totals } = owedFor(tenant, details)
  // The allowance raises the amount to pay and can offset deductions: earnings of 100, deductions
  // of 150 and fuel of 60 leave 10 to pay.
  const netPayment = sumMoney([totals.netPayment, fuelAllowance])
  // A fuel allowance alone is not enough for a payment; the period needs at least one open
  // earning.
  if (earnings.length === 0) throw conflict('Bu dönem için ödenmemiş kazanç bulunamadı.')
  if (netPayment <= 0) throw conflict('Kesintiler kazancı aşıyor; ödenecek tutar yok.')
  if (payAmount > netPayment) throw invalid('Tutar, kuryenin alacağından büyük olamaz.')
  // netPayment comes after the totals on purpose: it replaces their value, which lacks the fuel
  // allowance.
  const payment = courierPayments(tenant).add({
    ...details,
    ...totals,
    netPayment,
    createdAt: at ?? new Date().toISOString(),
    movementIds: movements.map(({ id }) => id),
  })
  // Deliveries are already on the courier's account, but the allowance is not. Without this
  // credit, paying the full net amount would take more from the account than was added to it.
  // openMovements ignores this type, so it is not owed a second time.
  if (fuelAllowance > 0)
    postAccountMovement(tenant, details.courierId, fuelAllowance, {
      type: EarningType.FuelAllowance,
      description: 'Yakıt hakkı',
      sourceId: payment.id,
      transactionDate: payment.createdAt,
    })
  // Without an amount the payment keeps its Pending status until the approve route pays it.
  if (payAmount > 0) payOut(tenant, payment, payAmount, at)
  return payment
}

/**
 * Leaves out the movement ids and adds the derived remainder. A courier who can no longer be found
 * gives a null name, so old payments can still be listed.
 */
function view(tenant: Tenant, payment: Payment) {
  const { movementIds: _, ...shown } = payment
  const courier = couriers(tenant).find(payment.courierId)
  return { ...shown, courierName: courier ? fullName(courier) : null, remainingAmount: remainingOf(payment) }
}

feature({
  module: 'courier',
  routes: [
    get('/courier/payments', ({ tenant, query }) => ({
      items: selectRows(courierPayments(tenant).all.reverse(), query, {
        date: 'createdAt',
        filters: { status: ({ paymentStatus }, wanted) => String(paymentStatus) === wanted },
      }).map(payment => view(tenant, payment)),
    })),
    get('/courier/payments/preview', preview),
    post('/courier/payments', ({ tenant, body }) => ({
      value: view(
        tenant,
        createPayment(tenant, {
          ...readPeriod(name => body.text(name)),
          fuelAllowance: body.number('fuelAllowance', 0),
          payAmount: body.number('payAmount', 0),
          note: body.text('note', ''),
        }),
      ),
    })),
    put('/courier/payments/:id/approve', ({ tenant, body }, id) => {
      const payment = courierPayments(tenant).get(id)
      // A partly paid payment may be approved again, so a debt can be paid in several steps.
      if (payment.paymentStatus !== Status.Pending && payment.paymentStatus !== Status.PartiallyPaid)
        throw conflict('Bu ödeme daha önce sonuçlandı.')
      // Without an amount, everything that is left is paid.
      payOut(tenant, payment, body.number('amount', remainingOf(payment)))
    }),
  ],
})
