/*
 * Holds the filter controls' values, which start with the current month, and turns them into
 * request parameters.
 */
import { monthRange } from '@/utils/days'

/** Values of the filter's controls. "" means no filter. */
export const transactionFilterValues = (now = new Date()) => ({
  ...monthRange(now.getFullYear(), now.getMonth()),
  type: '',
  cashRegisterId: '',
  bankAccountId: '',
})
export type TransactionFilterValues = ReturnType<typeof transactionFilterValues>

/**
 * An empty choice becomes undefined and a type such as "2" becomes the number 2; dates pass
 * unchanged.
 */
export const toTransactionFilter = (values: TransactionFilterValues) => ({
  startDate: values.startDate,
  endDate: values.endDate,
  type: values.type ? Number(values.type) : undefined,
  cashRegisterId: values.cashRegisterId || undefined,
  bankAccountId: values.bankAccountId || undefined,
})
