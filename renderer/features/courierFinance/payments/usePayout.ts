import { useQuery } from '@tanstack/react-query'
import { courierPaymentsApi, type NewCourierPayment, paymentPreviewQuery } from '@/services/api/courierPayments'
import { factsIn } from '@/ui/seenFacts'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import {
  EMPTY_PAYOUT,
  earningPeriod,
  isWholePeriod,
  newPayment,
  owedAmount,
  type PayoutForm,
  payoutAmount,
} from './payout'

interface PayoutOptions {
  initialValues?: Partial<PayoutForm>
  failed: string
  /** What speaks against the amount, in the user's words. */
  refuse?: (amount: number, owed: number) => string | undefined
  onClose: () => void
}

/** Pays a courier for a period: the form, what is owed for just these days, and the payment itself. */
export function usePayout({ initialValues, failed, refuse, onClose }: PayoutOptions) {
  const form = useForm<PayoutForm>({
    initialValues: { ...EMPTY_PAYOUT, ...initialValues },
    refuse: () => refuse?.(amount, owed),
    // The period and the amount are those of the same preview.
    onSubmit: values => canPay && save.run(newPayment({ ...values, ...period }, amount)),
  })
  const period = earningPeriod(form.values)
  const save = useWrite({
    send: (data: NewCourierPayment, { idempotencyKey }) => courierPaymentsApi.createPayment(data, idempotencyKey),
    seen: factsIn(paymentPreviewQuery(period), ({ earningsCount, netPayment }) => [earningsCount, netPayment]),
    changes: ['couriers', 'money'],
    failed,
    onClose,
  })
  const preview = useQuery({ ...paymentPreviewQuery(period), enabled: isWholePeriod(period) })
  const owed = owedAmount(preview.data, form.values.fuelAllowance)
  const amount = payoutAmount(form.values, owed)
  const hasEarnings = Boolean(preview.data?.earningsCount)
  const canPay = hasEarnings && amount > 0
  return {
    save,
    form,
    preview,
    hasPeriod: isWholePeriod(period),
    hasEarnings,
    owed,
    amount,
    canPay,
    /** For the fields that say whom and when: an amount typed for one courier or period is never sent for another. */
    periodField: (name: 'courierId' | 'periodStart' | 'periodEnd') => ({
      value: form.values[name],
      onValueChange(value: string) {
        form.setValue(name, value)
        form.setValue('payAmount', undefined)
      },
    }),
  }
}
