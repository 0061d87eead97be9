import type {
  CourierPaymentPreview,
  CourierPaymentRecord,
  EarningPeriod,
  NewCourierPayment,
} from '@/services/api/courierPayments'
import { CourierPaymentStatus } from '@/services/enums/courierFinance'
import { sumMoney } from '@/utils/money'

export interface PayoutForm extends EarningPeriod {
  fuelAllowance: number | null
  /** Undefined until the user types an amount. Without one, all that is owed is paid. */
  payAmount: number | null | undefined
  note: string
}

export const EMPTY_PAYOUT: PayoutForm = {
  courierId: '',
  periodStart: '',
  periodEnd: '',
  fuelAllowance: 0,
  payAmount: undefined,
  note: '',
}

export const earningPeriod = ({ courierId, periodStart, periodEnd }: PayoutForm): EarningPeriod => ({
  courierId,
  periodStart,
  periodEnd,
})

export const isWholePeriod = ({ courierId, periodStart, periodEnd }: EarningPeriod) =>
  Boolean(courierId && periodStart && periodEnd) && periodStart <= periodEnd

/** Earnings minus deductions, plus the fuel allowance. 0 if there are no earnings. */
export const owedAmount = (preview: CourierPaymentPreview | undefined, fuelAllowance: number | null) =>
  preview?.earningsCount ? Math.max(0, sumMoney([preview.netPayment, fuelAllowance])) : 0

export const payoutAmount = ({ payAmount }: Pick<PayoutForm, 'payAmount'>, owed: number) =>
  payAmount === undefined ? owed : (payAmount ?? 0)

/** Amount that stays open after a partial payment. */
export const leftOpen = (amount: number, owed: number) => (amount > 0 && amount < owed ? sumMoney([owed, -amount]) : 0)

export const newPayment = ({ fuelAllowance, note, ...form }: PayoutForm, amount: number): NewCourierPayment => ({
  ...earningPeriod({ fuelAllowance, note, ...form }),
  fuelAllowance: fuelAllowance ?? 0,
  payAmount: amount || undefined,
  note: note || undefined,
})

/** The server sends a status as its name or as its number. */
export function paymentStatusOf({ paymentStatus, status }: CourierPaymentRecord): CourierPaymentStatus | string {
  const text = String(paymentStatus ?? status ?? '')
  const known = Object.entries(CourierPaymentStatus).find(([name, value]) => name === text || String(value) === text)
  if (!known) return text
  return typeof known[1] === 'number' ? known[1] : Number(known[0])
}

export const isPending = (payment: CourierPaymentRecord) => paymentStatusOf(payment) === CourierPaymentStatus.Pending

export const isPayable = (payment: CourierPaymentRecord) =>
  isPending(payment) || paymentStatusOf(payment) === CourierPaymentStatus.PartiallyPaid

/** Status and open amount of a payment. If either has changed meanwhile, nothing is sent. */
export function owedIn(payments: readonly CourierPaymentRecord[], id: string) {
  const payment = payments.find(one => one.id === id)
  return payment && [paymentStatusOf(payment), remainingOf(payment)]
}

export const remainingOf = ({ remainingAmount, netPayment }: CourierPaymentRecord) => remainingAmount ?? netPayment ?? 0
