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
  /** Returns the reason why the amount can't be paid. */
  refuse?: (amount: number, owed: number) => string | undefined
  onClose: () => void
}

/** Pays a courier for a period: the form, the amount owed for that period, and the payment itself. */
export function usePayout({ initialValues, failed, refuse, onClose }: PayoutOptions) {
  const form = useForm<PayoutForm>({
    initialValues: { ...EMPTY_PAYOUT, ...initialValues },
    refuse: () => refuse?.(amount, owed),
    // Sends the period that `amount` was computed for: `values` may already contain another one.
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
    /**
     * Props for the courier and period fields. Changing one of them discards a typed amount, which was meant for
     * another courier or period.
     */
    periodField: (name: 'courierId' | 'periodStart' | 'periodEnd') => ({
      value: form.values[name],
      onValueChange(value: string) {
        form.setValue(name, value)
        form.setValue('payAmount', undefined)
      },
    }),
  }
}
