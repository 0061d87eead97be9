import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { signedMoney, TotalRow } from '@/features/documentParts/documentTable'
import { documentState } from '@/features/documentParts/rules'
import { NewPaymentLinkModal } from '@/features/payments/NewPaymentLinkModal'
import { formatStock } from '@/features/products/stockTexts'
import { type StockDocument, type StockDocumentLine, stockDocumentQuery } from '@/services/api/stock'
import { PaymentLinkRelatedType } from '@/services/enums/paymentLinks'
import { StockDocumentStatus } from '@/services/enums/stock'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { FactBox } from '@/ui/FactBox'
import { LoadingState } from '@/ui/loading'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { toTrDateString } from '@/utils/dates'
import { formatLira, formatMoney } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'
import { PosSaleInvoiceDialog } from './PosSaleInvoiceDialog'
import { PosSaleReturnDialog } from './PosSaleReturnDialog'
import { isInvoiceable, isReturnable, saleStatus } from './saleRules'

interface PosSaleDetailDialogProps {
  saleId: string
  onClose: () => void
}

export function PosSaleDetailDialog({ saleId, onClose }: PosSaleDetailDialogProps) {
  const query = useQuery(stockDocumentQuery(saleId))
  const { documentNo = '', documentDate = '' } = query.data ?? {}
  const subtitle = query.data && `${documentNo} - ${toTrDateString(documentDate)}`
  return (
    <Modal title="POS Satış Detayı" subtitle={subtitle} size="4xl" onClose={onClose}>
      <QueryView
        query={query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Satış detayları yüklenemedi"
      >
        {sale => <SaleDetail sale={sale} onClose={onClose} />}
      </QueryView>
    </Modal>
  )
}

function SaleDetail({ sale, onClose }: { sale: StockDocument; onClose: () => void }) {
  const [open, setOpen] = useState<'invoice' | 'return' | 'paymentLink'>()
  const closeDialog = () => setOpen(undefined)
  const hasPaymentLinks = useModuleEnabled('paymentlinks')
  const { lines = [], description } = sale
  const [, status] = saleStatus(sale, 'Faturasız')
  return (
    <div className="space-y-5">
      <dl className="grid gap-3 cw-xs:grid-cols-3">
        <FactBox label="Müşteri" value={sale.customerName || 'Genel Müşteri'} />
        <FactBox label="Durum" value={status} />
        <FactBox label="Genel Toplam" value={formatLira(sale.totalAmount)} />
      </dl>
      <section>
        <h3 className="mb-2 font-semibold">Satış Kalemleri ({lines.length})</h3>
        <DataTable label="Satış Kalemleri" rows={lines} columns={COLUMNS} />
      </section>
      <dl className="ml-auto w-full max-w-xs space-y-1">
        <TotalRow label="Ara Toplam" value={formatMoney(sale.subTotal)} />
        {(sale.totalDiscount ?? 0) > 0 && <TotalRow label="İskonto" value={signedMoney('-', sale.totalDiscount)} />}
        <TotalRow label="KDV" value={signedMoney('+', sale.totalVat)} />
        <TotalRow isSum label="Genel Toplam" value={formatMoney(sale.totalAmount)} />
      </dl>
      {description && (
        <section>
          <h3 className="font-semibold">Açıklama</h3>
          <p className="text-muted wrap-anywhere">{description}</p>
        </section>
      )}
      <DialogActions>
        {isInvoiceable(sale) && <Button onClick={() => setOpen('invoice')}>🧾 Satış Faturası Kes</Button>}
        {isReturnable(sale) && (
          <Button look="warning" onClick={() => setOpen('return')}>
            🔄 İade Et
          </Button>
        )}
        {hasPaymentLinks && sale.status !== StockDocumentStatus.Cancelled && (
          <Button look="secondary" onClick={() => setOpen('paymentLink')}>
            🔗 Ödeme Linki Oluştur
          </Button>
        )}
        <CloseButton onClose={onClose} />
      </DialogActions>
      {open === 'invoice' && <PosSaleInvoiceDialog sale={sale} onClose={closeDialog} />}
      {open === 'return' && <PosSaleReturnDialog sale={sale} onClose={closeDialog} />}
      {open === 'paymentLink' && (
        <NewPaymentLinkModal
          lockRelated
          prefill={toPaymentLink(sale)}
          seen={documentState(sale.id)}
          onClose={closeDialog}
        />
      )}
    </div>
  )
}

const toPaymentLink = ({ id, documentNo, totalAmount, customerId, customerName }: StockDocument) => ({
  amount: totalAmount,
  description: `${documentNo} numaralı POS satışı`,
  relatedType: PaymentLinkRelatedType.PosSale,
  relatedId: id,
  customerId: customerId ?? undefined,
  customerName: customerName ?? undefined,
})

const COLUMNS: Column<StockDocumentLine>[] = [
  { header: '#', from: 'sm', hasNote: false, className: 'w-10', cell: ({ lineNo }) => lineNo },
  {
    header: 'Ürün',
    isMain: true,
    cell: ({ productName, productBarcode }) => (
      <>
        {productName}
        {productBarcode && <span className="block text-faint text-xs">{productBarcode}</span>}
      </>
    ),
  },
  {
    header: 'Miktar',
    className: 'money',
    cell: ({ quantity, productUnit }) => formatStock(quantity, productUnit ?? ''),
  },
  { header: 'Birim Fiyat', from: 'sm', className: 'money', cell: ({ unitPrice }) => formatMoney(unitPrice) },
  { header: 'İsk. %', from: 'md', className: 'money', cell: ({ discountRate }) => formatPercent(discountRate) },
  { header: 'KDV %', from: 'md', className: 'money', cell: ({ vatRate }) => formatPercent(vatRate) },
  { header: 'Toplam', className: 'money', cell: ({ lineTotal }) => formatMoney(lineTotal) },
]
