import type { PaymentDetailRequest } from '@/services/api/customerAccounts'
import { PAYMENT_METHODS, PaymentMethod } from '@/services/enums/payments'
import { sumMoney } from '@/utils/money'

/** The part of a payment that one method takes, as it is typed. */
export interface PaymentRow {
  key: string
  method: PaymentMethod
  amount: number | null
  /** Of a bank transfer. */
  reference: string
  /** Empty for the default register. */
  cashRegisterId: string
  bankAccountId: string
}

export const newPaymentRow = (amount: number | null = null): PaymentRow => ({
  key: crypto.randomUUID(),
  method: PaymentMethod.Cash,
  amount,
  reference: '',
  cashRegisterId: '',
  bankAccountId: '',
})

/**
 * Changes the method. Fields that are hidden for the new method are cleared, so that their values aren't sent unseen.
 */
export const withMethod = (row: PaymentRow, method: PaymentMethod): PaymentRow => ({
  ...row,
  method,
  reference: method === PaymentMethod.BankTransfer ? row.reference : '',
  cashRegisterId: method === PaymentMethod.Cash ? row.cashRegisterId : '',
  bankAccountId: method === PaymentMethod.Cash ? '' : row.bankAccountId,
})

export const totalOf = (rows: readonly PaymentRow[]) => sumMoney(rows.map(({ amount }) => amount))

const isFilled = ({ amount }: PaymentRow) => Boolean(amount)

/** The reason why the rows can't be sent yet. Rows without an amount are ignored. */
export function paymentRefusal(rows: readonly PaymentRow[]): string | undefined {
  const filled = rows.filter(isFilled)
  if (filled.length === 0) return "Toplam ödeme tutarı 0'dan büyük olmalıdır"
  const withoutAccount = filled.find(({ method, bankAccountId }) => method !== PaymentMethod.Cash && !bankAccountId)
  return withoutAccount && `${PAYMENT_METHODS[withoutAccount.method].label} ödemesi için banka hesabı seçimi zorunludur`
}

export const toPaymentDetail = (row: PaymentRow): PaymentDetailRequest => ({
  method: row.method,
  amount: row.amount ?? 0,
  reference: row.reference || undefined,
  cashRegisterId: row.cashRegisterId || undefined,
  bankAccountId: row.bankAccountId || undefined,
})

export const toPaymentDetails = (rows: readonly PaymentRow[]) => rows.filter(isFilled).map(toPaymentDetail)
