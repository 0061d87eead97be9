import type { ExpenseReceipt, ExpenseReceiptInput } from '@/services/api/expenseReceipts'
import { MONEY_METHODS, PAYMENT_METHODS, PaymentMethod, paymentMethodOptions } from '@/services/enums/payments'
import { toLocalIsoDate } from '@/utils/days'

export const EXPENSE_PAYMENT_METHOD_OPTIONS = paymentMethodOptions([...MONEY_METHODS, PaymentMethod.StaffAccount])

const { Cash, StaffAccount } = PaymentMethod

/** "-" for a method that no expense can have. */
export const expensePaymentMethodLabel = (method: PaymentMethod) =>
  EXPENSE_PAYMENT_METHOD_OPTIONS.some(({ value }) => value === method) ? PAYMENT_METHODS[method].label : '-'

export const receiptValues = (receipt?: ExpenseReceipt) => ({
  expenseType: receipt?.expenseType ?? '',
  title: receipt?.title ?? '',
  description: receipt?.description ?? '',
  amount: receipt?.amount ?? (null as number | null),
  expenseDate: receipt?.expenseDate.slice(0, 10) ?? toLocalIsoDate(new Date()),
  userId: receipt?.userId ?? '',
  documentUrl: receipt?.documentUrl ?? '',
  documentFileName: receipt?.documentFileName ?? '',
  paymentMethod: receipt?.paymentMethod ?? Cash,
  cashRegisterId: receipt?.cashRegisterId ?? '',
  bankAccountId: receipt?.bankAccountId ?? '',
  paidByStaffId: receipt?.paidByStaffId ?? '',
})
export type ReceiptValues = ReturnType<typeof receiptValues>

export const paysFromBank = (method: PaymentMethod) => method !== Cash && method !== StaffAccount

export function receiptRefusal(values: ReceiptValues): string | undefined {
  const { expenseType, title, amount, expenseDate, paymentMethod, paidByStaffId, bankAccountId } = values
  if (!expenseType || !title || amount === null || !expenseDate) return 'Zorunlu alanları doldurun'
  if (amount <= 0) return "Tutar 0'dan büyük olmalıdır"
  if (paymentMethod === StaffAccount && !paidByStaffId) return 'Personel cari seçimi zorunludur'
  if (paysFromBank(paymentMethod) && !bankAccountId) return 'Banka hesabı seçimi zorunludur'
}

/** Only the source that fits the payment method. With an employee as well, the business would pay a second time. */
function sourceOf({ paymentMethod, cashRegisterId, bankAccountId, paidByStaffId }: ReceiptValues) {
  if (paymentMethod === StaffAccount) return { paidByStaffId }
  return paysFromBank(paymentMethod) ? { bankAccountId } : { cashRegisterId: cashRegisterId || undefined }
}

export const toReceiptRequest = (values: ReceiptValues): ExpenseReceiptInput => ({
  expenseType: values.expenseType,
  title: values.title,
  description: values.description || undefined,
  amount: values.amount ?? 0,
  expenseDate: values.expenseDate,
  userId: values.userId || undefined,
  documentUrl: values.documentUrl || undefined,
  documentFileName: values.documentFileName || undefined,
  paymentMethod: values.paymentMethod,
  ...sourceOf(values),
})
