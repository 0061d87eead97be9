/*
 * Shows one quote request read-only in a dialog. The query is keyed by the request's id, and
 * `QueryView` hands the loaded record to `Detail`, which lays out the header fields and then the
 * lines. Optional values become a dash, zero or nothing at all, so an incomplete record still
 * renders.
 */
import { useQuery } from '@tanstack/react-query'
import { Numbered } from '@/features/documentParts/documentTable'
import { lastDayOf, type QuoteRequest, type QuoteRequestLine, quoteRequestQuery } from '@/services/api/quoteRequests'
import { type Column, DataTable } from '@/ui/DataTable'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { DialogClose, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { toTrDateString } from '@/utils/dates'
import { formatNumber } from '@/utils/numbers'
import { RequestStatusBadge } from './statuses'

export function QuoteRequestDetailModal({ requestId, onClose }: { requestId: string; onClose: () => void }) {
  const request = useQuery(quoteRequestQuery(requestId))
  return (
    <Modal title="Teklif Talebi Detayı" size="3xl" onClose={onClose}>
      <QueryView query={request} errorText="Teklif talebi yüklenemedi">
        {loaded => <Detail request={loaded} />}
      </QueryView>
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

/**
 * Takes a loaded record only, so it needs no loading or error state. An empty description leaves
 * out its row, and a request without lines leaves out the whole table with its heading.
 */
function Detail({ request }: { request: QuoteRequest }) {
  // The defaults stand in for undefined, not for null.
  const { requestNo, requestDate, status, customerName, totalQuantity = 0, description, lines = [] } = request
  const lastDay = lastDayOf(request)
  return (
    <>
      <KeyValueRow label="Talep No" value={requestNo} />
      <KeyValueRow label="Tarih" value={toTrDateString(requestDate)} />
      <KeyValueRow label="Durum" value={<RequestStatusBadge value={status} />} />
      <KeyValueRow label="Müşteri" value={customerName || '-'} />
      <KeyValueRow label="Son Tarih" value={lastDay ? toTrDateString(lastDay) : '-'} />
      <KeyValueRow label="Toplam Miktar" value={formatNumber(totalQuantity, [0, 3])} />
      {description && <KeyValueRow label="Açıklama" value={description} />}
      {lines.length > 0 && (
        <section className="mt-5">
          <h3 className="mb-2 font-semibold">Kalemler</h3>
          <DataTable label="Kalemler" rows={lines} rowKey={(_, index) => index} columns={columnsOf(lines)} />
        </section>
      )}
    </>
  )
}

/**
 * Built per request, as a cell may need the whole list to number its line. It must get the same
 * array as the table's rows, because `indexOf` compares objects by identity; a copied line would
 * give -1 and so the number 0.
 */
const columnsOf = (lines: readonly QuoteRequestLine[]): Column<QuoteRequestLine>[] => [
  {
    header: 'Ürün',
    // A stored number wins, and otherwise the position counts from one: the third line without a
    // `lineNo` shows 3.
    cell: line => <Numbered no={line.lineNo ?? lines.indexOf(line) + 1}>{line.productName}</Numbered>,
  },
  { header: 'Miktar', className: 'money', cell: ({ quantity }) => formatNumber(quantity, [0, 3]) },
  { header: 'Birim', cell: ({ unit }) => unit },
  { header: 'Açıklama', from: 'xs', cell: ({ description }) => description || '-' },
]
