/*
 * Turns fields of an invoice into the contents of table cells: a party's name and a status badge.
 */
import type { Invoice } from '@/services/api/invoices'
import { InvoiceStatus } from '@/services/enums/documents'
import { statusPill } from '@/ui/ToneBadge'

/**
 * `||` rather than `??`, so an empty customer name also falls through to the supplier, and two
 * empty names give '-'.
 */
export const partyOf = ({ customerName, supplierName }: Invoice) => customerName || supplierName || '-'

const StatusBadge = statusPill(
  {
    [InvoiceStatus.Approved]: ['green', 'Onaylandı'],
    [InvoiceStatus.Cancelled]: ['red', 'İptal'],
    [InvoiceStatus.Draft]: ['amber', 'Taslak'],
  },
  { unknownLabel: () => 'Bilinmiyor' },
)

export const TenantInvoiceStatus = ({ status, statusName }: Pick<Invoice, 'status' | 'statusName'>) => (
  <StatusBadge value={status} label={statusName} />
)
