import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import { type ReactNode, useState } from 'react'
import { DocumentTotals, lineColumns } from '@/features/documentParts/documentTable'
import {
  InvoiceAddressFields,
  InvoicePartyChoice,
  invoicePartyFields,
  useInvoiceParty,
} from '@/features/documentParts/InvoiceParty'
import { documentErrorText, documentState } from '@/features/documentParts/rules'
import { type InvoiceFromStockDocumentRequest, invoicesApi } from '@/services/api/invoices'
import { type StockDocument, stockDocumentQuery } from '@/services/api/stock'
import { StockDocumentStatus, StockDocumentType } from '@/services/enums/stock'
import { DataTable } from '@/ui/DataTable'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { formatTurkeyDay, toLocalIsoDate } from '@/utils/days'

interface InvoiceDialogProps {
  title: string
  /** Facts about the invoiced document, or the field to choose it. */
  children: ReactNode
  /** Undefined until a document is chosen. */
  document?: Pick<StockDocument, 'id' | 'documentType' | 'supplierId' | 'customerId'>
  /** Shown in place of the lines until a document is chosen. */
  placeholder?: string
  savingLabel: string
  onInvoiced: () => void
  onClose: () => void
}

const NOTHING = { id: '', documentType: StockDocumentType.Sale }

/** Creates the invoice of a stock document. Goods and prices come from the document, and the user adds the rest. */
export function InvoiceDialog({
  title,
  children,
  document,
  placeholder,
  savingLabel,
  onInvoiced,
  onClose,
}: InvoiceDialogProps) {
  const [details, setDetails] = useState(() => ({
    invoiceDate: toLocalIsoDate(new Date()),
    dueDate: '',
    description: '',
  }))
  const { invoiceDate, dueDate, description } = details
  const party = useInvoiceParty(document ?? NOTHING)
  const stored = useQuery({ ...stockDocumentQuery(document?.id ?? ''), enabled: Boolean(document?.id) })
  const create = useWrite({
    send: (invoice: InvoiceFromStockDocumentRequest, { idempotencyKey }) =>
      invoicesApi.createFromStockDocument(invoice, idempotencyKey),
    seen: document?.id ? documentState(document.id) : undefined,
    changes: ['documents', 'stock', 'money'],
    done: 'Fatura başarıyla oluşturuldu',
    failed: 'Fatura oluşturulurken hata oluştu',
    errorText: documentErrorText,
    toastsFailure: true,
    onClose: onInvoiced,
  })
  return (
    <RecordDialog
      isFinal
      title={title}
      size="5xl"
      submitLabel="Faturayı Kaydet"
      savingLabel={savingLabel}
      canSubmit={stored.data !== undefined && party.isAddressKnown}
      save={create}
      onSubmit={() =>
        create.run({
          stockDocumentId: document?.id ?? '',
          invoiceDate,
          dueDate: dueDate || undefined,
          description: description || undefined,
          ...invoicePartyFields(party),
        })
      }
      onClose={onClose}
    >
      <div className="space-y-5">
        {children}
        {document && (
          <>
            <InvoicePartyChoice party={party} />
            <InvoiceAddressFields party={party} />
          </>
        )}
        <div className="grid gap-4 cw-sm:grid-cols-[12rem_12rem_1fr]">
          <FormField label="Fatura Tarihi" required>
            <DateInput value={invoiceDate} onValueChange={day => setDetails({ ...details, invoiceDate: day })} />
          </FormField>
          <FormField label="Vade Tarihi">
            <DateInput looks="ahead" value={dueDate} onValueChange={day => setDetails({ ...details, dueDate: day })} />
          </FormField>
          <FormField label="Açıklama">
            <TextInput
              placeholder="Fatura açıklaması..."
              value={description}
              onChange={event => setDetails({ ...details, description: event.target.value })}
            />
          </FormField>
        </div>
        {document?.id ? (
          <DocumentPreview query={stored} />
        ) : (
          <p className="rounded-md border border-line-strong border-dashed p-6 text-center text-faint">{placeholder}</p>
        )}
      </div>
    </RecordDialog>
  )
}

const DocumentPreview = ({ query }: { query: UseQueryResult<StockDocument> }) => (
  <QueryView
    query={query}
    loading={<LoadingState message="Stok fişi yükleniyor..." />}
    errorText="Stok fişi yüklenemedi."
  >
    {data => (
      <section className="space-y-3">
        <p className="flex flex-wrap items-center gap-3">
          <strong>{data.documentNo}</strong>
          <span className="text-muted">{formatTurkeyDay(data.documentDate)}</span>
          <ToneBadge tone="blue">{data.documentTypeName}</ToneBadge>
          {data.status !== StockDocumentStatus.Confirmed && <ToneBadge tone="amber">{data.statusName}</ToneBadge>}
          {data.supplierName && <span>Tedarikçi: {data.supplierName}</span>}
          {data.customerName && <span>Müşteri: {data.customerName}</span>}
        </p>
        <DataTable label="Stok fişinin kalemleri" rows={data.lines ?? []} columns={lineColumns()} />
        <DocumentTotals totals={data} />
      </section>
    )}
  </QueryView>
)
