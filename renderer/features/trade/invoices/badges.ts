/*
 * Builds the status badges for invoices and their cancellation requests, each status paired with a
 * tone and its shared label.
 */
import {
  CANCELLATION_STATUS_LABELS,
  CancellationStatus,
  INVOICE_STATUS_LABELS,
  InvoiceStatus,
} from '@/services/enums/documents'
import { statusPill } from '@/ui/ToneBadge'

const { Draft, Approved, Cancelled, Returned } = InvoiceStatus

export const InvoiceStatusBadge = statusPill({
  [Draft]: ['amber', INVOICE_STATUS_LABELS[Draft]],
  [Approved]: ['green', INVOICE_STATUS_LABELS[Approved]],
  [Cancelled]: ['red', INVOICE_STATUS_LABELS[Cancelled]],
  [Returned]: ['orange', INVOICE_STATUS_LABELS[Returned]],
})

/**
 * Keep these tones in step with TONES in RequestPanel, where Rejected has no entry and turns red
 * by fallback.
 */
export const RequestStatusBadge = statusPill({
  [CancellationStatus.Pending]: ['amber', CANCELLATION_STATUS_LABELS[CancellationStatus.Pending]],
  [CancellationStatus.Approved]: ['green', CANCELLATION_STATUS_LABELS[CancellationStatus.Approved]],
  [CancellationStatus.Rejected]: ['red', CANCELLATION_STATUS_LABELS[CancellationStatus.Rejected]],
})
