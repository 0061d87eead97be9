import { OpenPlans } from '@/features/payments/OpenPlans'
import { type CustomerAccountSummary, customerAccountApi } from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import type { Fresh } from '@/ui/DecisionOn'
import { PaymentDialog } from './PaymentDialog'

interface TakePaymentModalProps {
  customer: Customer
  account: Fresh<CustomerAccountSummary>
  onClose: () => void
}

export const TakePaymentModal = ({ customer, account: { balance }, onClose }: TakePaymentModalProps) => (
  <PaymentDialog
    title="Ödeme Al"
    subtitle={customer.fullName}
    figures={[{ label: 'Mevcut Borç:', lira: balance, tone: balance > 0 ? 'red' : 'green' }]}
    notice={<OpenPlans customerId={customer.id} advice={'Taksit ödemesini "Taksit Planları"ndan alın.'} />}
    due={balance}
    remainingLabel="Kalan Borç:"
    unit="TL"
    send={(payment, { idempotencyKey }) => customerAccountApi.recordPayment(customer.id, payment, idempotencyKey)}
    onClose={onClose}
  />
)
