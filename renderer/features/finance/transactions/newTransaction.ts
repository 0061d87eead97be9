import type { NewTransactionRequest } from '@/services/api/transactions'
import { PAYMENT_METHODS, PaymentMethod } from '@/services/enums/payments'
import { TransactionType } from '@/services/enums/salon'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'

/** How far back staff may date a transaction. */
const STAFF_BACKDATE_DAYS = 7

/** The first and the last day that staff may choose. */
export const staffTransactionDays = (now = new Date()) => ({
  min: toLocalIsoDate(addLocalDays(now, -STAFF_BACKDATE_DAYS)),
  max: toLocalIsoDate(now),
})

export const newTransactionValues = () => ({
  type: TransactionType.Income,
  amount: null as number | null,
  categoryId: '',
  transactionDate: toLocalIsoDate(new Date()),
  paymentMethod: PaymentMethod.Cash,
  /** Empty for the default register. */
  cashRegisterId: '',
  bankAccountId: '',
  staffId: '',
  description: '',
})
export type NewTransactionValues = ReturnType<typeof newTransactionValues>

const isCash = (method: PaymentMethod) => method === PaymentMethod.Cash

export function transactionRefusal(values: NewTransactionValues): string | undefined {
  const { categoryId, amount, paymentMethod, bankAccountId } = values
  if (!categoryId) return 'Lütfen bir kategori seçin'
  if (!amount || amount <= 0) return "Tutar 0'dan büyük olmalıdır"
  if (!isCash(paymentMethod) && !bankAccountId)
    return `${PAYMENT_METHODS[paymentMethod].label} ödemesi için banka hesabı seçimi zorunludur`
}

export function toTransactionRequest(values: NewTransactionValues): NewTransactionRequest {
  const { amount, transactionDate, paymentMethod, cashRegisterId, bankAccountId, staffId, description } = values
  return {
    type: values.type,
    categoryId: values.categoryId,
    amount: amount ?? 0,
    transactionDate: (transactionDate ? new Date(`${transactionDate}T00:00Z`) : new Date()).toISOString(),
    description: description || '-',
    staffId: staffId || undefined,
    paymentMethod,
    // A register or account that was chosen for another method is hidden now, and must not be sent.
    cashRegisterId: (isCash(paymentMethod) && cashRegisterId) || undefined,
    bankAccountId: (!isCash(paymentMethod) && bankAccountId) || undefined,
  }
}
