import type { ConsultingCase } from '@/services/api/consulting'
import { ConsultingPaymentStatus } from '@/services/enums/consulting'
import { formatMoney, sumMoney } from '@/utils/money'

const installmentTotal = ({ payments }: ConsultingCase) =>
  sumMoney(payments.flatMap(({ status, amount }) => (status === ConsultingPaymentStatus.Cancelled ? [] : amount)))

/** The figures that dialogs about a case's installments rest on. If they have changed meanwhile, nothing is sent. */
export const planFigures = ({ netFee, payments }: ConsultingCase) => [
  netFee,
  payments.map(({ amount, paidAmount }) => [amount, paidAmount]),
]

/**
 * Part of the fee that no installment covers yet. Negative if the installments exceed the fee, as after a discount. 0
 * without a fee.
 */
export const unplannedFee = (detail: ConsultingCase) =>
  detail.agreedFee > 0 ? sumMoney([detail.netFee, -installmentTotal(detail)]) : 0

/** Amount that the customer still owes for the case, whatever the installments add up to. Infinite without a fee. */
export const openFee = ({ agreedFee, netFee, paidAmount }: ConsultingCase) =>
  agreedFee > 0 ? Math.max(0, sumMoney([netFee, -paidAmount])) : Number.POSITIVE_INFINITY

export function PlannedFee({ detail }: { detail: ConsultingCase }) {
  const money = (amount: number) => formatMoney(amount, { unit: detail.currency })
  return (
    <p className="mb-4 text-muted tabular-nums">
      Net bedel {money(detail.netFee)}, taksitlerde {money(installmentTotal(detail))}
    </p>
  )
}
