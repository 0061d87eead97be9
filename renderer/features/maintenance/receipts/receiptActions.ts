import type { ServiceReceipt } from '@/services/api/maintenance'
import { MaintenanceReceiptStatus as Status } from '@/services/enums/maintenance'

/** The actions that a receipt allows. `receipt` is undefined for a new record. Staff write drafts only. */
export function receiptActions(receipt: Pick<ServiceReceipt, 'status' | 'isInvoiced'> | undefined, isOwner: boolean) {
  if (!receipt) return { canEdit: true, canComplete: false, canCancel: false, canInvoice: false }
  const { status, isInvoiced } = receipt
  const isDraft = status === Status.Draft && !isInvoiced
  return {
    canEdit: isDraft,
    canComplete: isOwner && isDraft,
    canCancel: isOwner && status !== Status.Cancelled && !isInvoiced,
    canInvoice: isOwner && status === Status.Completed && !isInvoiced,
  }
}
