import type { ExpenseReceipt } from '@/services/api/expenseReceipts'
import { ExpenseReceiptStatus as Status } from '@/services/enums/finance'

interface Viewer {
  isOwner: boolean
  userId?: string
}

/** A receipt without a status counts as approved. */
export const statusOf = ({ status }: Pick<ExpenseReceipt, 'status'>) => status ?? Status.Approved

/** What changes when a colleague corrects a receipt, decides about it or pays it back. */
export const receiptFacts = (receipt: ExpenseReceipt) => [
  statusOf(receipt),
  Boolean(receipt.isPaid),
  receipt.updatedAt ?? null,
]

/** The owner approves or rejects receipts. Until then, employees may change those that they entered. */
export function receiptRights(
  receipt: Pick<ExpenseReceipt, 'status' | 'createdByUserId'>,
  { isOwner, userId }: Viewer,
) {
  const status = statusOf(receipt)
  const isOwn = Boolean(userId) && receipt.createdByUserId === userId
  return {
    canDecide: isOwner && status === Status.Pending,
    canEdit: (isOwner || isOwn) && status === Status.Pending,
    canDelete: isOwner || (isOwn && status !== Status.Approved),
  }
}
