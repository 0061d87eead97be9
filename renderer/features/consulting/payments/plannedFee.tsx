import type { ConsultingCase } from '@/services/api/consulting'
import { ConsultingPaymentStatus } from '@/services/enums/consulting'
import { formatMoney, sumMoney } from '@/utils/money'

const inInstalments = ({ payments }: ConsultingCase) =>
  sumMoney(payments.flatMap(({ status, amount }) => (status === ConsultingPaymentStatus.Cancelled ? [] : amount)))

/** The figures behind every dialog about a case's instalments. */
export const planFigures = ({ netFee, payments }: ConsultingCase) => [
  netFee,
  payments.map(({ amount, paidAmount }) => [amount, paidAmount]),
]

/** What no instalment asks for yet. Below 0 where they ask for more than the fee, as after a discount. */
export const unplannedFee = (detail: ConsultingCase) => sumMoney([detail.netFee, -inInstalments(detail)])

/** What the customer still owes, whatever the instalments ask for. */
export const openFee = ({ netFee, paidAmount }: ConsultingCase) => Math.max(0, sumMoney([netFee, -paidAmount]))

export function PlannedFee({ detail }: { detail: ConsultingCase }) {
  const money = (amount: number) => formatMoney(amount, { unit: detail.currency })
  return (
    <p className="mb-4 text-muted tabular-nums">
      Net bedel {money(detail.netFee)}, taksitlerde {money(inInstalments(detail))}
    </p>
  )
}
