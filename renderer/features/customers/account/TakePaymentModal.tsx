/*
 * Takes a payment towards a customer's whole account balance by filling in PaymentDialog. It also
 * loads the customer's installment plans, which appear as a notice with advice on where to pay
 * installments.
 */
import { useQuery } from '@tanstack/react-query'
import { OpenPlans } from '@/features/payments/OpenPlans'
import { type CustomerAccountSummary, customerAccountApi, installmentPlansQuery } from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { PaymentDialog } from './PaymentDialog'

interface TakePaymentModalProps {
  customer: Customer
  account: CustomerAccountSummary
  onClose: () => void
}

export function TakePaymentModal({ customer, account: { balance }, onClose }: TakePaymentModalProps) {
  // Submitting waits while the first load of the plans is running. If that load fails, isLoading
  // turns false as well, so a payment can still be recorded, just without plan data in the notice.
  const plans = useQuery(installmentPlansQuery(customer.id))
  return (
    <PaymentDialog
      title="Ödeme Al"
      subtitle={customer.fullName}
      figures={[{ label: 'Mevcut Borç:', lira: balance, tone: balance > 0 ? 'red' : 'green' }]}
      notice={<OpenPlans plans={plans.data} advice={'Taksit ödemesini "Taksit Planları"ndan alın.'} />}
      isReady={!plans.isLoading}
      due={balance}
      remainingLabel="Kalan Borç:"
      unit="TL"
      send={(payment, { idempotencyKey }) => customerAccountApi.recordPayment(customer.id, payment, idempotencyKey)}
      onClose={onClose}
    />
  )
}
