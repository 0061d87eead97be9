/*
 * Holds the rules of a manual staff account entry apart from its dialog: the starting values, the
 * check before sending and the conversion into a request. Form values are mostly strings with ''
 * for "nothing chosen", and only the conversion turns them into the shapes the API type asks for.
 */
import type { NewStaffAccountTransaction } from '@/services/api/staffAccounts'
import {
  STAFF_ACCOUNT_TRANSACTION_TYPE_LABELS as LABELS,
  StaffAccountTransactionType as Type,
} from '@/services/enums/finance'
import { PaymentMethod } from '@/services/enums/payments'

/** Types that are entered by hand. The server itself books salaries and the payment of approved receipts. */
export const ENTRY_TYPES = [
  Type.Advance,
  Type.Repayment,
  Type.Bonus,
  Type.Deduction,
  Type.ExpenseReceipt,
  Type.PosSale,
  Type.RestoSale,
].map(type => ({ value: String(type), label: LABELS[type] }))

export const newStaffEntry = () => ({
  staffId: '',
  type: String(Type.Advance),
  amount: null as number | null,
  /** Empty for today: the form stays half filled for as long as the page is open, also past midnight. */
  transactionDate: '',
  description: '',
  paymentMethod: PaymentMethod.Cash,
  cashRegisterId: '',
  bankAccountId: '',
  expenseReceiptId: '',
})
export type StaffEntryValues = ReturnType<typeof newStaffEntry>

/**
 * Select values are strings, so the type is converted before comparing. Asking for the type alone
 * lets the dialog test a choice it has not stored yet.
 */
export const isReceiptEntry = ({ type }: Pick<StaffEntryValues, 'type'>) => Number(type) === Type.ExpenseReceipt

/**
 * Returns the first message that applies, or undefined to accept. The null check must precede the
 * comparison, because null <= 0 is true in JavaScript.
 */
export function staffEntryRefusal(values: StaffEntryValues): string | undefined {
  const { staffId, amount, paymentMethod, bankAccountId, expenseReceiptId } = values
  if (!staffId || amount === null) return 'Personel ve tutar zorunludur'
  if (amount <= 0) return "Tutar 0'dan büyük olmalıdır"
  if (isReceiptEntry(values) && !expenseReceiptId) return 'Gider fişi seçimi zorunludur'
  if (paymentMethod !== PaymentMethod.Cash && !bankAccountId) return 'Banka hesabı seçimi zorunludur'
}

/**
 * Empty optional fields become undefined instead of ''. The refusal has already ruled out a null
 * amount.
 */
export const toStaffEntryRequest = (values: StaffEntryValues, today: string): NewStaffAccountTransaction => ({
  staffId: values.staffId,
  type: Number(values.type),
  amount: values.amount ?? 0,
  transactionDate: values.transactionDate || today,
  description: values.description || undefined,
  expenseReceiptId: values.expenseReceiptId || undefined,
  paymentMethod: values.paymentMethod,
  cashRegisterId: values.cashRegisterId || undefined,
  bankAccountId: values.bankAccountId || undefined,
})
