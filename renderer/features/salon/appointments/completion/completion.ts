import type { AppointmentCompletion } from '@/services/api/appointments'
import { AppointmentPaymentCode } from '@/services/enums/salon'

export const completionValues = () => ({
  paymentMethod: AppointmentPaymentCode.Cash,
  amount: null as number | null,
  serviceIds: [] as string[],
  /** Null until somebody chooses: then the defaults count, which arrive later than the form. */
  staffId: null as string | null,
  cashRegisterId: null as string | null,
  bankAccountId: null as string | null,
})
type CompletionValues = ReturnType<typeof completionValues>

interface CompletionDefaults {
  staffId: string
  /** Undefined in a business without any; then the payment is booked without one. */
  cashRegisterId?: string
  bankAccountId?: string
}

/** The default one, else the first. */
export const usualHolder = (holders: readonly { id: string; isDefault: boolean }[] = []) =>
  (holders.find(({ isDefault }) => isDefault) ?? holders[0])?.id

export const withDefaults = (values: CompletionValues, defaults: CompletionDefaults) => ({
  ...values,
  staffId: values.staffId ?? defaults.staffId,
  cashRegisterId: values.cashRegisterId ?? defaults.cashRegisterId ?? '',
  bankAccountId: values.bankAccountId ?? defaults.bankAccountId ?? '',
})
type CompleteValues = ReturnType<typeof withDefaults>

const isCash = ({ paymentMethod }: Pick<CompletionValues, 'paymentMethod'>) =>
  paymentMethod === AppointmentPaymentCode.Cash

export function completionRefusal(values: CompleteValues, defaults: CompletionDefaults): string | undefined {
  if (!values.amount || values.amount <= 0) return "Tutar 0'dan buyuk olmalidir"
  if (!values.staffId) return 'Personel secimi zorunludur'
  if (isCash(values) && !values.cashRegisterId && defaults.cashRegisterId) return 'Kasa secimi zorunludur'
  if (!isCash(values) && !values.bankAccountId && defaults.bankAccountId) return 'Banka hesabi secimi zorunludur'
}

export const toCompletion = (values: CompleteValues): AppointmentCompletion => ({
  paymentMethod: values.paymentMethod,
  paidAmount: values.amount ?? 0,
  serviceIds: values.serviceIds,
  staffId: values.staffId,
  // A choice for the other kind of payment is out of sight and must not be sent.
  cashRegisterId: (isCash(values) && values.cashRegisterId) || undefined,
  bankAccountId: (!isCash(values) && values.bankAccountId) || undefined,
})
