/*
 * Shows a quote's data, lines and totals before it becomes an order, and converts it on submit.
 * One query by the quote's id feeds the preview, and the write takes the facts it lists as seen
 * from that same query. Loading and errors are handled around the preview, so the preview itself
 * only deals with a loaded quote.
 */
import { useQuery } from '@tanstack/react-query'
import { DocumentTotals, lineColumns } from '@/features/documentParts/documentTable'
import { type Quote, quoteQuery, quotesApi } from '@/services/api/quotes'
import { QuoteType } from '@/services/enums/documents'
import { DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { formatIsoDateDotted } from '@/utils/days'
import { QUOTE_KINDS, quoteErrorText } from './quoteRules'

interface ConvertPreviewProps {
  quoteId: string
  onClose: () => void
}

/** Previews the order that a quote becomes when the customer has agreed, or when the supplier's price is accepted. */
export function ConvertPreview({ quoteId, onClose }: ConvertPreviewProps) {
  const quote = useQuery(quoteQuery(quoteId))
  const convert = useWrite<void, { orderNo?: string }>({
    // The idempotency key marks a repeated request as the same conversion, so that it can be told
    // from a second one.
    send: (_, { idempotencyKey }) => quotesApi.convertToOrder(quoteId, idempotencyKey),
    seen: factsIn(quoteQuery(quoteId), ({ lines = [], totalAmount, customerId, supplierId }) => [
      lines.map(({ productId, quantity, unitPrice }) => [productId, quantity, unitPrice]),
      totalAmount,
      customerId ?? supplierId,
    ]),
    changes: ['documents'],
    // The default keeps the word "undefined" out of the message when the answer has no order
    // number; the text then ends after the colon.
    done: ({ orderNo = '' }) => `Siparişe dönüştürüldü: ${orderNo}`,
    failed: 'Dönüştürme başarısız',
    errorText: quoteErrorText,
    onClose,
  })
  // Submitting stays off until the quote has loaded, so nobody converts a quote whose lines were
  // never on screen.
  return (
    <RecordDialog
      title="Siparişe Dönüştürme Önizleme"
      size="5xl"
      save={convert}
      canSubmit={quote.data !== undefined}
      submitLabel="Siparişe Dönüştür"
      savingLabel="Dönüştürülüyor..."
      onSubmit={() => convert.run()}
      onClose={onClose}
    >
      <QueryView
        query={quote}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Teklif bilgileri yüklenemedi."
      >
        {data => <Preview quote={data} />}
      </QueryView>
    </RecordDialog>
  )
}

function Preview({ quote }: { quote: Quote }) {
  // Ends the sentence of the notice below. Stock moves later, not with the conversion: for a
  // purchase it comes in on receipt, for any other type it goes out on shipment.
  const effect =
    quote.quoteType === QuoteType.Purchase
      ? 've teslim alındığında stok girişi yapılacaktır.'
      : 've gönderildiğinde stok çıkışı yapılacaktır.'
  // The labels double as React keys, so they must differ from one another.
  return (
    <div className="space-y-5">
      <dl className="flex flex-wrap gap-x-8 gap-y-2">
        {[
          ['Teklif No', quote.quoteNo],
          ['Tür', quote.quoteTypeName],
          ['Teklif Tarihi', formatIsoDateDotted(quote.quoteDate)],
          [QUOTE_KINDS[quote.quoteType].party, quote.customerName || quote.supplierName || '-'],
        ].map(([label, value]) => (
          <div key={label}>
            <dt className="text-faint text-sm">{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      <section>
        <h3 className="mb-2 font-semibold">Kalemler</h3>
        <DataTable
          label="Kalemler"
          rows={quote.lines ?? []}
          columns={lineColumns({ eur: 'EUR B.F.', usd: 'USD B.F.' })}
        />
      </section>
      <DocumentTotals totals={quote} />
      <Notice tone="blue">Bu teklif siparişe dönüştürülecektir. Sipariş "Onaylandı" durumunda oluşacak {effect}</Notice>
    </div>
  )
}
