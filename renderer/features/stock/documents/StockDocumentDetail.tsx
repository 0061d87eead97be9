import { useQuery } from '@tanstack/react-query'
import { FileText } from 'lucide-react'
import { useState } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import { type StockDocument, type StockDocumentLine, stockDocumentQuery } from '@/services/api/stock'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { DocumentTotals, foreignPriceColumns, productColumn } from '../documentTable'
import { DocumentNotes, ReturnDecision } from './DocumentActionButtons'
import { DocumentStatusBadges, DocumentTypeBadge } from './DocumentBadges'
import { invoiceState } from './documentRules'
import { InvoicePreview } from './InvoicePreview'
import type { DocumentWrites } from './useDocumentWrites'

interface StockDocumentDetailProps {
  documentId: string
  writes: DocumentWrites
  onReject: (document: StockDocument) => void
  onClose: () => void
}

export function StockDocumentDetail({ documentId, ...actions }: StockDocumentDetailProps) {
  const query = useQuery(stockDocumentQuery(documentId))
  return (
    <Modal title="Stok Fişi Detayı" size="5xl" onClose={actions.onClose}>
      <QueryView
        query={query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Fiş detayları yüklenemedi."
      >
        {document => <Detail document={document} {...actions} />}
      </QueryView>
    </Modal>
  )
}

interface DetailProps extends Omit<StockDocumentDetailProps, 'documentId'> {
  document: StockDocument
}

function Detail({ document, writes, onReject, onClose }: DetailProps) {
  const [isInvoicing, setInvoicing] = useState(false)
  const invoice = invoiceState(document)
  const lines = document.lines ?? []
  return (
    <div className="space-y-5">
      <p className="flex flex-wrap items-center gap-3">
        <strong className="text-lg">{document.documentNo}</strong>
        <span className="text-muted">{formatIsoDateDotted(document.documentDate)}</span>
        <DocumentTypeBadge document={document} />
        <DocumentStatusBadges document={document} />
      </p>
      <Facts document={document} />
      <section>
        <h3 className="mb-2 font-semibold">Ürünler ({lines.length} kalem)</h3>
        <DataTable label="Ürünler" rows={lines} columns={COLUMNS} />
      </section>
      <DocumentTotals totals={document} sumLabel="Toplam" />
      <DialogActions>
        <div className="mr-auto flex items-center gap-2">
          <ReturnDecision
            document={document}
            writes={writes}
            onReject={() => onReject(document)}
            confirmLabel="İadeyi Onayla"
          />
          <DocumentNotes document={document} />
        </div>
        {invoice?.kind === 'invoiced' && (
          <ToneBadge tone="green" className="self-center">
            Faturalandı
          </ToneBadge>
        )}
        {invoice?.kind === 'withOrder' && (
          <span className="self-center text-faint text-sm">
            Sipariş kaynaklı - faturalama siparişler modülünden yapılır
          </span>
        )}
        {invoice?.kind === 'possible' && (
          <Button icon={FileText} onClick={() => setInvoicing(true)}>
            {invoice.label} Kes
          </Button>
        )}
        <Button look="secondary" onClick={onClose}>
          Kapat
        </Button>
      </DialogActions>
      {isInvoicing && <InvoicePreview document={document} onInvoiced={onClose} onClose={() => setInvoicing(false)} />}
    </div>
  )
}

function Facts({ document: { supplierName, customerName, referenceNo, description } }: Pick<DetailProps, 'document'>) {
  const facts = [
    ['Tedarikçi', supplierName],
    ['Müşteri', customerName],
    ['Referans No', referenceNo],
    ['Açıklama', description],
  ].filter(([, value]) => value)
  return (
    <dl className="flex flex-wrap gap-x-8 gap-y-2">
      {facts.map(([label, value]) => (
        <div key={label} className="flex gap-2">
          <dt className="text-faint">{label}:</dt>
          <dd className="wrap-anywhere">{value}</dd>
        </div>
      ))}
    </dl>
  )
}

const COLUMNS: Column<StockDocumentLine>[] = [
  productColumn,
  {
    header: 'Miktar',
    className: 'money',
    cell: ({ quantity, productUnit }) => formatStock(quantity, productUnit ?? ''),
  },
  { header: 'Birim Fiyat', className: 'money', cell: ({ unitPrice }) => formatMoney(unitPrice) },
  { header: 'İsk. %', from: 'md', className: 'money', cell: ({ discountRate = 0 }) => `%${discountRate}` },
  { header: 'KDV %', from: 'md', className: 'money', cell: ({ vatRate = 0 }) => `%${vatRate}` },
  { header: 'Toplam', className: 'money', cell: ({ lineTotal }) => formatMoney(lineTotal) },
  ...foreignPriceColumns(),
  {
    header: 'Stok Değişimi',
    from: 'sm',
    className: 'money',
    cell: ({ stockBefore, stockAfter }) => `${formatStock(stockBefore)} → ${formatStock(stockAfter)}`,
  },
]
