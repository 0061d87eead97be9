import { customerAccountApi } from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { PaymentDialog } from './PaymentDialog'

interface TakePaymentModalProps {
  customer: Customer
  currentBalance: number
  onClose: () => void
}

export const TakePaymentModal = ({ customer, currentBalance, onClose }: TakePaymentModalProps) => (
  <PaymentDialog
    title="Ödeme Al"
    subtitle={customer.fullName}
    figures={[{ label: 'Mevcut Borç:', lira: currentBalance, tone: currentBalance > 0 ? 'red' : 'green' }]}
    due={currentBalance}
    remainingLabel="Kalan Borç:"
    unit="TL"
    send={(payment, { idempotencyKey }) => customerAccountApi.recordPayment(customer.id, payment, idempotencyKey)}
    onClose={onClose}
  />
)
