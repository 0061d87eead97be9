import { customerInstallmentsApi, type InstallmentItem } from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { roundMoney } from '@/utils/money'
import { PaymentDialog } from '../account/PaymentDialog'

interface InstallmentPaymentModalProps {
  customer: Customer
  planId: string
  item: InstallmentItem
  onClose: () => void
}

export function InstallmentPaymentModal({ customer, planId, item, onClose }: InstallmentPaymentModalProps) {
  const remaining = Math.max(0, roundMoney(item.amount - item.paidAmount))
  return (
    <PaymentDialog
      isFinal
      title="Taksit Ödemesi Al"
      subtitle={`${customer.fullName} · ${item.installmentNo}. Taksit`}
      figures={[
        { label: 'Taksit Tutarı:', lira: item.amount },
        { label: 'Ödenen:', lira: item.paidAmount, tone: 'green' },
        { label: 'Kalan:', lira: remaining, tone: 'red' },
      ]}
      due={remaining}
      remainingLabel="Kalan Taksit Borcu:"
      suggestedAmount={remaining || undefined}
      send={(payment, { idempotencyKey }) =>
        customerInstallmentsApi.payItem(customer.id, planId, item.id, payment, idempotencyKey)
      }
      done="Taksit ödemesi alındı"
      onClose={onClose}
    />
  )
}
