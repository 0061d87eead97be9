/*
 * Draws the list of invoices of one type, with the actions for each row. Apart from sending an
 * invoice for approval, the table starts nothing itself: a click on a row or on another action is
 * reported through `onOpen`, and the parent decides what to open. Columns and buttons follow the
 * type and the state of the invoice, as judged by invoiceRules.
 */
import { Ban, FileDown, Link2, Stamp } from 'lucide-react'
import { signedMoney } from '@/features/documentParts/documentTable'
import type { Invoice } from '@/services/api/invoices'
import { InvoiceType } from '@/services/enums/documents'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'
import { type Column, DataTable } from '@/ui/DataTable'
import { ResponsiveActionBar } from '@/ui/ResponsiveActionBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTurkeyDay } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import type { useApproval } from '../approval/useApproval'
import { InvoiceStatusBadge } from './badges'
import { eInvoiceBadge, INVOICE_KINDS, isOpenInvoice } from './invoiceRules'

interface InvoiceTableProps {
  invoices: readonly Invoice[]
  invoiceType: InvoiceType
  /**
   * Comes from the parent as a whole: the table reads whether approvals are in use and sends
   * through it.
   */
  approval: ReturnType<typeof useApproval>
  /**
   * One flag for the list: while a cancellation runs, the button is disabled in all rows.
   */
  isCancelling: boolean
  /**
   * 'detail' comes from a click on the row, the other three from its actions.
   */
  onOpen: (what: 'detail' | 'pdf' | 'cancel' | 'paymentLink', invoice: Invoice) => void
}

export function InvoiceTable({ invoices, invoiceType, approval, isCancelling, onOpen }: InvoiceTableProps) {
  const { isSaleSide } = INVOICE_KINDS[invoiceType]
  const hasPaymentLinks = useModuleEnabled('paymentlinks')
  // Built at each render, as they depend on the type, the payment module and the state of
  // approvals and cancellations.
  const columns: Column<Invoice>[] = [
    { header: 'Fatura No', className: 'whitespace-nowrap', cell: invoice => <InvoiceNo invoice={invoice} /> },
    { header: 'Tarih', from: 'lg', cell: ({ invoiceDate }) => formatTurkeyDay(invoiceDate) },
    isSaleSide
      ? { header: 'Müşteri', cell: ({ customerName }) => customerName || '-' }
      : { header: 'Tedarikçi', cell: ({ supplierName }) => supplierName || '-' },
    { header: 'Ara Toplam', from: '2xl', className: 'money', cell: ({ subTotal }) => formatMoney(subTotal) },
    {
      header: 'İskonto',
      from: '2xl',
      className: 'money',
      // The cell shows the discount in any case, the note just when it is above zero: 0 gives
      // `false` in place of a text.
      cell: ({ discountTotal }) => signedMoney('-', discountTotal),
      note: ({ discountTotal }) => discountTotal > 0 && signedMoney('-', discountTotal),
    },
    { header: 'KDV', from: '2xl', className: 'money', cell: ({ vatTotal }) => signedMoney('+', vatTotal) },
    { header: 'Genel Toplam', className: 'money', cell: ({ grandTotal }) => formatMoney(grandTotal) },
    {
      header: 'Durum',
      from: 'md',
      cell: ({ status, statusName }) => <InvoiceStatusBadge value={status} label={statusName} />,
    },
    {
      header: 'İşlemler',
      isActions: true,
      // Actions that don't apply are hidden, those that wait for a running call are disabled. A
      // payment link needs three things together: a sale, the module switched on and an open
      // invoice. Approval and cancelling also need an open invoice, while the PDF is offered in
      // any state.
      cell: invoice => (
        <ResponsiveActionBar
          moreIconOnly
          moreLabel="Diğer işlemler"
          className="flex-nowrap!"
          actions={[
            { key: 'pdf', label: 'PDF', title: 'PDF Çıktısı', icon: FileDown, onClick: () => onOpen('pdf', invoice) },
            {
              key: 'paymentLink',
              label: 'Ödeme Linki',
              title: 'Bu fatura için ödeme linki oluştur',
              icon: Link2,
              hidden: invoiceType !== InvoiceType.Sale || !hasPaymentLinks || !isOpenInvoice(invoice),
              inlineFrom: 'xl',
              onClick: () => onOpen('paymentLink', invoice),
            },
            {
              key: 'approval',
              label: 'Onay Gönder',
              icon: Stamp,
              hidden: !approval.isEnabled || !isOpenInvoice(invoice),
              disabled: approval.send.isPending,
              inlineFrom: 'xl',
              // Sends at once, without a question in between. The pending flag is shared, so it
              // blocks this button in the other rows too.
              onClick: () => approval.send.run(invoice.id),
            },
            {
              key: 'cancel',
              label: 'İptal Et',
              icon: Ban,
              hidden: !isOpenInvoice(invoice),
              disabled: isCancelling,
              // Asks the parent for the confirmation; nothing is cancelled at this point.
              onClick: () => onOpen('cancel', invoice),
            },
          ]}
        />
      ),
    },
  ]
  return (
    <DataTable label="Faturalar" rows={invoices} columns={columns} onRowClick={invoice => onOpen('detail', invoice)} />
  )
}

function InvoiceNo({ invoice }: { invoice: Invoice }) {
  // Without a badge the number stands alone.
  const badge = eInvoiceBadge(invoice)
  return (
    <span className="inline-flex flex-wrap items-center gap-x-2">
      {invoice.invoiceNo}
      {badge && <ToneBadge tone={badge.tone}>{badge.kind}</ToneBadge>}
    </span>
  )
}
