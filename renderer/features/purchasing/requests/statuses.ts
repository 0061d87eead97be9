/*
 * Decides how a quote request's status looks in its badge and which buttons its row gets. Both
 * tables are keyed by the status, and a button only names the dialog it opens, so the component
 * that draws the row has to open it.
 */
import { QUOTE_REQUEST_STATUS_LABELS as LABELS, QuoteRequestStatus as Status } from '@/services/enums/purchasing'
import { statusPill } from '@/ui/ToneBadge'

export const RequestStatusBadge = statusPill(
  {
    [Status.Draft]: ['gray', LABELS[Status.Draft]],
    [Status.Collecting]: ['blue', LABELS[Status.Collecting]],
    [Status.Collected]: ['green', LABELS[Status.Collected]],
    [Status.PurchaseQuoted]: ['purple', LABELS[Status.PurchaseQuoted]],
    [Status.Converted]: ['indigo', LABELS[Status.Converted]],
    [Status.Cancelled]: ['red', LABELS[Status.Cancelled]],
    [Status.SaleQuoted]: ['teal', LABELS[Status.SaleQuoted]],
  },
  { unknownLabel: () => '' },
)

/** The dialogs that open from a request's row. */
export type RequestDialog = 'edit' | 'delete' | 'detail' | 'offers' | 'comparison'

interface RowAction {
  label: string
  opens: RequestDialog
}

const LOOK: RowAction = { label: 'Görüntüle', opens: 'detail' }
const DECIDE: RowAction = { label: 'Teklif Havuzu & Karşılaştırma', opens: 'offers' }

/**
 * Editing and deleting are offered for drafts alone. The type is partial, so the compiler doesn't
 * report a status without an entry.
 */
const ROW_ACTIONS: Partial<Record<Status, RowAction[]>> = {
  [Status.Draft]: [
    { label: 'Düzenle', opens: 'edit' },
    { label: 'Sil', opens: 'delete' },
  ],
  [Status.Collecting]: [{ label: 'Talep Havuzu', opens: 'offers' }],
  [Status.Collected]: [{ label: 'Karşılaştır', opens: 'comparison' }],
  [Status.PurchaseQuoted]: [DECIDE],
  [Status.Converted]: [LOOK],
  [Status.Cancelled]: [LOOK],
  [Status.SaleQuoted]: [DECIDE],
}

/**
 * Falls back to an empty list, so callers can map over the result for a status without an entry.
 */
export const rowActions = (status: Status) => ROW_ACTIONS[status] ?? []
