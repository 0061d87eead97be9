import { useState } from 'react'
import { lineColumns, signedMoney, TotalRow } from '@/features/documentParts/documentTable'
import {
  InvoiceAddressFields,
  InvoicePartyChoice,
  invoicePartyFields,
  useInvoiceParty,
} from '@/features/documentParts/InvoiceParty'
import { documentErrorText, documentState, invoiceLabel } from '@/features/documentParts/rules'
import { type InvoiceFromStockDocumentRequest, invoicesApi } from '@/services/api/invoices'
import type { StockDocument } from '@/services/api/stock'
import { DataTable } from '@/ui/DataTable'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { documentAmounts } from '@/utils/lineAmounts'
import { formatMoney } from '@/utils/money'
import { showResult } from '../showResult'

interface InvoicePreviewProps {
  document: StockDocument
  onInvoiced: () => void
  onClose: () => void
}

/** Previews the invoice of a stock document, which the user completes and then creates. */
export function InvoicePreview({ document, onInvoiced, onClose }: InvoicePreviewProps) {
  const [invoiceDate, setInvoiceDate] = useState(() => toLocalIsoDate(new Date()))
  const party = useInvoiceParty(document, { keepsTyped: true })
  const create = useWrite({
    send: (invoice: InvoiceFromStockDocumentRequest, { idempotencyKey }) =>
      invoicesApi.createFromStockDocument(invoice, idempotencyKey),
    seen: documentState(document.id),
    changes: ['documents', 'stock', 'money'],
    failed: 'Fatura oluşturulamadı',
    errorText: documentErrorText,
    onDone({ invoiceNo }) {
      showResult({ kind: 'success', text: 'Fatura başarıyla oluşturuldu!', invoiceNo, durationMs: 5000 })
      onInvoiced()
    },
  })
  const lines = document.lines ?? []
  return (
    <RecordDialog
      isFinal
      title="Fatura Önizleme"
      subtitle={`${invoiceLabel(document.documentType) ?? '-'} · Kaynak Fiş: ${document.documentNo}`}
      size="5xl"
      submitLabel="Faturayı Onayla ve Oluştur"
      savingLabel="Oluşturuluyor..."
      canSubmit={party.isAddressKnown}
      save={create}
      onSubmit={() =>
        create.run({
          stockDocumentId: document.id,
          invoiceDate,
          ...invoicePartyFields(party),
        })
      }
      onClose={onClose}
    >
      <div className="space-y-6">
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label="Fatura Tarihi" required>
            <DateInput value={invoiceDate} onValueChange={setInvoiceDate} />
          </FormField>
          <InvoicePartyChoice party={party} />
        </div>
        <InvoiceAddressFields party={party} />
        <section>
          <h3 className="mb-2 font-semibold">Fatura Kalemleri</h3>
          <DataTable
            label="Fatura Kalemleri"
            rows={lines}
            columns={lineColumns({ eur: 'EUR B.F.', usd: 'USD B.F.' })}
          />
        </section>
        <InvoiceTotals document={document} />
      </div>
    </RecordDialog>
  )
}

/** The stored totals, or the sums of the lines if the server has stored none. */
function InvoiceTotals({ document }: { document: StockDocument }) {
  const { gross, discount, vat, total } = documentAmounts(document.lines ?? [])
  return (
    <dl className="ml-auto w-full max-w-xs space-y-1">
      <TotalRow label="Ara Toplam" value={formatMoney(document.subTotal || gross)} />
      <TotalRow label="Toplam İskonto" value={signedMoney('-', document.totalDiscount || discount)} />
      <TotalRow label="Toplam KDV" value={signedMoney('+', document.totalVat || vat)} />
      <TotalRow isSum label="Genel Toplam" value={formatMoney(total || document.totalAmount)} />
    </dl>
  )
}
