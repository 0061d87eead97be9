import { useQuery } from '@tanstack/react-query'
import { FileDown } from 'lucide-react'
import { toast } from 'react-hot-toast'
import { formatLiraAmount } from '@/features/ledger/amounts'
import { eInvoiceApi } from '@/services/api/eInvoice'
import { eInvoiceKind, type Invoice, invoiceQuery } from '@/services/api/invoices'
import type { StockDocumentLine } from '@/services/api/stock'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { CardRow } from '@/ui/RecordCard'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { showApiErrorToast } from '@/utils/apiErrors'
import { formatDay } from '@/utils/days'
import { downloadBlob } from '@/utils/files'
import { formatNumber, formatPercent } from '@/utils/numbers'
import { partyOf, TenantInvoiceStatus } from './invoiceCells'

interface TenantInvoiceDetailDialogProps {
  invoiceId: string
  onClose: () => void
}

export const TenantInvoiceDetailDialog = ({ invoiceId, onClose }: TenantInvoiceDetailDialogProps) => (
  <Modal title="Fatura Detayı" size="4xl" onClose={onClose}>
    <QueryView query={useQuery(invoiceQuery(invoiceId))} errorText="Fatura yüklenemedi.">
      {invoice => <InvoiceDetail invoice={invoice} onClose={onClose} />}
    </QueryView>
  </Modal>
)

function InvoiceDetail({ invoice, onClose }: { invoice: Invoice; onClose: () => void }) {
  return (
    <div className="space-y-5">
      <Facts invoice={invoice} />
      <DataTable label="Fatura kalemleri" rows={invoice.lines ?? []} columns={LINE_COLUMNS} />
      <dl className="ml-auto max-w-80 space-y-1">
        <CardRow label="Ara Toplam">{formatLiraAmount(invoice.subTotal)}</CardRow>
        <CardRow label="İskonto">-{formatLiraAmount(invoice.discountTotal)}</CardRow>
        <CardRow label="KDV">{formatLiraAmount(invoice.vatTotal)}</CardRow>
        <CardRow label="Genel Toplam">{formatLiraAmount(invoice.grandTotal)}</CardRow>
      </dl>
      <DialogActions>
        {invoice.eInvoiceUUID && <PdfDownload invoice={invoice} />}
        <CloseButton onClose={onClose} />
      </DialogActions>
    </div>
  )
}

const Facts = ({ invoice }: { invoice: Invoice }) => (
  <div>
    <KeyValueRow label="Fatura No" value={invoice.invoiceNo} />
    <KeyValueRow label="Tarih" value={formatDay(invoice.invoiceDate, 'd MMMM yyyy')} />
    <KeyValueRow label="Tür" value={invoice.invoiceTypeName} />
    <KeyValueRow label="Durum" value={<TenantInvoiceStatus {...invoice} />} />
    <KeyValueRow label="Cari" value={partyOf(invoice)} />
    {invoice.eInvoiceUUID && (
      <KeyValueRow
        label={eInvoiceKind(invoice)}
        value={[invoice.eInvoiceNumber || invoice.eInvoiceUUID, invoice.eInvoiceStatusName].filter(Boolean).join(' · ')}
      />
    )}
    {invoice.description && <KeyValueRow label="Açıklama" value={invoice.description} />}
  </div>
)

const LINE_COLUMNS: Column<StockDocumentLine>[] = [
  { header: '#', cell: ({ lineNo }) => lineNo },
  { header: 'Ürün', isMain: true, cell: ({ productName }) => productName },
  {
    header: 'Miktar',
    className: 'money',
    cell: ({ quantity, productUnit }) => [formatNumber(quantity, [0, 3]), productUnit].filter(Boolean).join(' '),
  },
  { header: 'Birim Fiyat', from: 'sm', className: 'money', cell: ({ unitPrice }) => formatLiraAmount(unitPrice) },
  {
    header: 'İskonto',
    from: 'md',
    className: 'money',
    cell: ({ discountRate }) => formatPercent(discountRate),
  },
  { header: 'KDV', from: 'md', className: 'money', cell: ({ vatRate }) => formatPercent(vatRate) },
  { header: 'Toplam', className: 'money', cell: ({ lineTotal }) => formatLiraAmount(lineTotal) },
]

function PdfDownload({ invoice }: { invoice: Invoice }) {
  const { busy, run } = useSingleFlight()
  const download = async () => {
    try {
      const content = await eInvoiceApi.downloadPdf(invoice.id)
      downloadBlob(
        new Blob([content], { type: 'application/pdf' }),
        `${invoice.eInvoiceNumber || invoice.invoiceNo}.pdf`,
      )
      toast.success('PDF indirildi')
    } catch (error) {
      showApiErrorToast(error, 'PDF indirilemedi')
    }
  }
  return (
    <Button icon={FileDown} busy={busy && 'PDF İndir'} onClick={() => run(download)}>
      PDF İndir
    </Button>
  )
}
