import { BankAccountChoice } from '@/features/payments/BankAccountChoice'
import { CashRegisterChoice } from '@/features/payments/CashRegisterChoice'
import { toNumericOptions } from '@/services/enums/options'
import { APPOINTMENT_PAYMENT_LABELS, AppointmentPaymentCode } from '@/services/enums/salon'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import type { useForm } from '@/ui/useForm'
import type { CompletionValues } from './completion'

const METHODS = toNumericOptions(APPOINTMENT_PAYMENT_LABELS)
const REGISTER_TEXTS = { title: 'Kasa', folded: 'Secilmedi', none: 'Kasa seciniz' }
const ACCOUNT_TEXTS = { label: 'Banka Hesabi', none: 'Banka hesabi seciniz' }

interface PaymentFieldsProps {
  form: Pick<ReturnType<typeof useForm<CompletionValues>>, 'setValue'>
  /** With the usual register and account. */
  values: { paymentMethod: AppointmentPaymentCode; cashRegisterId: string; bankAccountId: string }
}

/** How the customer pays, and where the money goes. */
export const PaymentFields = ({ form, values }: PaymentFieldsProps) => (
  <>
    <ChoiceButtons
      label="Odeme Yontemi"
      options={METHODS}
      value={values.paymentMethod}
      onChange={method => form.setValue('paymentMethod', method)}
    />
    {values.paymentMethod === AppointmentPaymentCode.Cash ? (
      <CashRegisterChoice
        showsBalance={false}
        texts={REGISTER_TEXTS}
        value={values.cashRegisterId}
        onChange={id => form.setValue('cashRegisterId', id)}
      />
    ) : (
      <BankAccountChoice
        showsBalance={false}
        texts={ACCOUNT_TEXTS}
        value={values.bankAccountId}
        onChange={id => form.setValue('bankAccountId', id)}
      />
    )}
  </>
)
