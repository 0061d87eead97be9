/*
 * Shows a page of quotes as a table with an action bar in each row. The columns are built for the
 * quote type, and each row's bar is worked out from the quote's status, its permission flags and
 * the state of the writes and the approval. Nothing is kept here: simple writes run directly
 * through the shared write objects, while editing, converting, deleting, showing and printing are
 * handed to the page. The write objects are shared by the rows, so a pending write disables its
 * button in each of them.
 */
import { ArrowRightLeft, Copy, FileDown, Pencil, Stamp, Trash2 } from 'lucide-react'
import type { Quote } from '@/services/api/quotes'
import { QUOTE_STATUS_TRANSITIONS, QuoteStatus, QuoteType } from '@/services/enums/documents'
import { type Column, DataTable } from '@/ui/DataTable'
import { type BarAction, ResponsiveActionBar } from '@/ui/ResponsiveActionBar'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import type { useApproval } from '../approval/useApproval'
import { endsQuote, QuoteStatusBadge, STATUS_ACTION_LABELS } from './quoteRules'
import type { QuoteWrites } from './useQuoteWrites'

/**
 * The actions that a row has in common with the detail view, which gets the same object from the
 * page.
 */
export interface QuoteActions {
  writes: QuoteWrites
  onEdit: (quoteId: string) => void
  onConvert: (quoteId: string) => void
  onDelete: (quoteId: string) => void
}

interface QuoteTableProps extends QuoteActions {
  quotes: readonly Quote[]
  quoteType: QuoteType
  approval: ReturnType<typeof useApproval>
  onShow: (quoteId: string) => void
  onPrint: (quote: Quote) => void
}

/**
 * What isn't named here is collected in rest and passed on to the row actions.
 */
export function QuoteTable({ quotes, quoteType, onShow, ...rest }: QuoteTableProps) {
  // Built on each render, since one column depends on the quote type and the action cell uses the
  // current callbacks and pending states.
  const columns: Column<Quote>[] = [
    { header: 'Teklif No', className: 'whitespace-nowrap', cell: ({ quoteNo }) => quoteNo },
    { header: 'Tarih', from: 'lg', cell: ({ quoteDate }) => formatIsoDateDotted(quoteDate) },
    { header: 'Geçerlilik', from: 'lg', cell: ({ validUntil }) => formatIsoDateDotted(validUntil) },
    quoteType === QuoteType.Sale
      ? { header: 'Müşteri', cell: ({ customerName }) => customerName || '-' }
      : { header: 'Tedarikçi', cell: ({ supplierName }) => supplierName || '-' },
    { header: 'Toplam', className: 'money', cell: ({ totalAmount }) => formatMoney(totalAmount) },
    {
      header: 'Durum',
      from: 'md',
      cell: ({ status, statusName }) => <QuoteStatusBadge value={status} label={statusName} />,
    },
    {
      header: 'İşlemler',
      isActions: true,
      cell: quote => (
        <ResponsiveActionBar
          moreIconOnly
          moreLabel="Diğer işlemler"
          className="flex-nowrap!"
          actions={rowActions(quote, rest)}
        />
      ),
    },
  ]
  return <DataTable label="Teklifler" rows={quotes} columns={columns} onRowClick={({ id }) => onShow(id)} />
}

/**
 * Must leave out exactly the props that QuoteTable takes for itself, so that its rest object fits
 * this type.
 */
type RowOptions = Omit<QuoteTableProps, 'quotes' | 'quoteType' | 'onShow'>

/**
 * Returns the complete list for every quote and hides entries by flag, except for the status
 * steps, which vary in number. The order here is the order handed to the bar.
 */
const rowActions = (
  quote: Quote,
  { writes, approval, onPrint, onEdit, onConvert, onDelete }: RowOptions,
): BarAction[] => {
  const { id, status } = quote
  // Approval is offered only before the quote is decided. An accepted quote, for example, hides
  // the button even when approval is enabled.
  const awaitsApproval = status === QuoteStatus.Draft || status === QuoteStatus.Sent
  return [
    {
      key: 'pdf',
      label: 'PDF',
      title: 'PDF Çıktısı',
      icon: FileDown,
      inlineFrom: 'xl',
      onClick: () => onPrint(quote),
    },
    {
      key: 'approval',
      label: 'Onay Gönder',
      icon: Stamp,
      hidden: !approval.isEnabled || !awaitsApproval,
      disabled: approval.send.isPending,
      inlineFrom: '2xl',
      onClick: () => approval.send.run(id),
    },
    { key: 'edit', label: 'Düzenle', icon: Pencil, hidden: !quote.canEdit, onClick: () => onEdit(id) },
    {
      key: 'copy',
      label: 'Kopyala',
      title: 'Kopyala (yeni taslak oluşturur)',
      icon: Copy,
      disabled: writes.copy.isPending,
      inlineFrom: 'xl',
      // Copying takes the bare id, while a status change takes an object, whose id is also used to
      // look up what the user has seen of the quote.
      onClick: () => writes.copy.run(id),
    },
    {
      key: 'convert',
      label: 'Dönüştür',
      title: 'Siparişe Dönüştür',
      icon: ArrowRightLeft,
      hidden: !quote.canConvert,
      // Only opens the preview; nothing is written by this click.
      onClick: () => onConvert(id),
    },
    ...(QUOTE_STATUS_TRANSITIONS[status] ?? []).map(
      (target): BarAction => ({
        key: `status-${target}`,
        label: STATUS_ACTION_LABELS[target],
        look: endsQuote(target) ? 'risky' : 'secondary',
        danger: endsQuote(target),
        disabled: writes.changeStatus.isPending,
        inlineFrom: '2xl',
        // One such button exists for each status that can follow the current one, and none if the
        // status has no entry in the transitions. Each button carries its own target, but they
        // share one pending state, so two changes can't be started side by side.
        onClick: () => writes.changeStatus.run({ id, status: target }),
      }),
    ),
    {
      key: 'delete',
      label: 'Sil',
      icon: Trash2,
      danger: true,
      hidden: status === QuoteStatus.Converted,
      inlineFrom: '2xl',
      // Hands over the id only; the page asks for confirmation before it deletes.
      onClick: () => onDelete(id),
    },
  ]
}
