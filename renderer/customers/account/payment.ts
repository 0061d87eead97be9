import type { PaymentDetailRequest } from '@/services/api/customerAccounts'
import { PAYMENT_METHOD_LABELS, PaymentMethod } from '@/services/enums/customers'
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

/** What the new method doesn't show is forgotten: it must not be sent unseen. */
export const withMethod = (row: PaymentRow, method: PaymentMethod): PaymentRow => ({
  ...row,
  method,
  reference: method === PaymentMethod.BankTransfer ? row.reference : '',
  cashRegisterId: method === PaymentMethod.Cash ? row.cashRegisterId : '',
  bankAccountId: method === PaymentMethod.Cash ? '' : row.bankAccountId,
})

export const totalOf = (rows: readonly PaymentRow[]) => sumMoney(rows.map(({ amount }) => amount))

type CheckedPayment = { kind: 'ready'; paymentDetails: PaymentDetailRequest[] } | { kind: 'refused'; reason: string }

/** The rows as they are sent. Those without an amount don't count. */
export function checkPayment(rows: readonly PaymentRow[]): CheckedPayment {
  const filled = rows.flatMap(({ amount, ...row }) => (amount ? { ...row, amount } : []))
  if (filled.length === 0) return { kind: 'refused', reason: "Toplam ödeme tutarı 0'dan büyük olmalıdır" }
  const homeless = filled.find(({ method, bankAccountId }) => method !== PaymentMethod.Cash && !bankAccountId)
  if (homeless) {
    const reason = `${PAYMENT_METHOD_LABELS[homeless.method]} ödemesi için banka hesabı seçimi zorunludur`
    return { kind: 'refused', reason }
  }
  const paymentDetails = filled.map(({ method, amount, reference, cashRegisterId, bankAccountId }) => ({
    method,
    amount,
    reference: reference || undefined,
    cashRegisterId: cashRegisterId || undefined,
    bankAccountId: bankAccountId || undefined,
  }))
  return { kind: 'ready', paymentDetails }
}
