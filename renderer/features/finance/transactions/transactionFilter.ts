import { monthRange } from '@/utils/days'

/** As the controls hold it: an empty text filters nothing. */
export const transactionFilterValues = (now = new Date()) => ({
  ...monthRange(now.getFullYear(), now.getMonth()),
  type: '',
  cashRegisterId: '',
  bankAccountId: '',
})
export type TransactionFilterValues = ReturnType<typeof transactionFilterValues>

export const toTransactionFilter = (values: TransactionFilterValues) => ({
  startDate: values.startDate,
  endDate: values.endDate,
  type: values.type ? Number(values.type) : undefined,
  cashRegisterId: values.cashRegisterId || undefined,
  bankAccountId: values.bankAccountId || undefined,
})
