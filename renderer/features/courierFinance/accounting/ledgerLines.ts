import type { CourierLedgerLine } from '@/services/api/courierPayments'
import { COURIER_TRANSACTION_TYPE_LABELS, CourierTransactionType } from '@/services/enums/courierFinance'

const labels = new Map<string, string>(
  Object.entries(COURIER_TRANSACTION_TYPE_LABELS).map(([type, label]) => [
    CourierTransactionType[Number(type)] ?? '',
    label,
  ]),
)

/** Type of a ledger line. A type that this version of the program doesn't know is shown as the server sent it. */
export const lineTypeName = ({ transactionType }: CourierLedgerLine) =>
  transactionType ? (labels.get(String(transactionType)) ?? String(transactionType)) : '-'

export const isIncome = ({ direction }: CourierLedgerLine) => direction === 'Credit' || direction === 0
