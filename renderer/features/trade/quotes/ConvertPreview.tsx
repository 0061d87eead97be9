import { useQuery } from '@tanstack/react-query'
import { DocumentTotals, lineColumns } from '@/features/documentParts/documentTable'
import { type Quote, quoteQuery } from '@/services/api/quotes'
import { QuoteType } from '@/services/enums/documents'
import { Button } from '@/ui/Button'
import { DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { DialogActions, Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { QueryView } from '@/ui/QueryView'
import { formatIsoDateDotted } from '@/utils/days'
import { QUOTE_KINDS } from './quoteRules'
import type { QuoteWrites } from './useQuoteWrites'

interface ConvertPreviewProps {
  quoteId: string
  writes: QuoteWrites
  onClose: () => void
}

/** What a quote becomes when the customer has agreed, or the supplier's price is taken. */
export function ConvertPreview({ quoteId, writes, onClose }: ConvertPreviewProps) {
  const quote = useQuery(quoteQuery(quoteId))
  return (
    <Modal title="Siparişe Dönüştürme Önizleme" size="5xl" onClose={onClose}>
      <QueryView
        query={quote}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Teklif bilgileri yüklenemedi."
      >
        {data => <Preview quote={data} />}
      </QueryView>
      <DialogActions>
        <Button look="secondary" onClick={onClose}>
          İptal
        </Button>
        <Button
          disabled={!quote.data}
          busy={writes.convert.isPending && 'Dönüştürülüyor...'}
          onClick={() => {
            writes.convert.run(quoteId)
            onClose()
          }}
        >
          Siparişe Dönüştür
        </Button>
      </DialogActions>
    </Modal>
  )
}

function Preview({ quote }: { quote: Quote }) {
  const effect =
    quote.quoteType === QuoteType.Purchase
      ? 've teslim alındığında stok girişi yapılacaktır.'
      : 've gönderildiğinde stok çıkışı yapılacaktır.'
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
