import { keepPreviousData, queryOptions, useQuery } from '@tanstack/react-query'
import { ReceiptText } from 'lucide-react'
import { useState } from 'react'
import { paymentMethodLabel } from '@/features/payments/order'
import { type PosOrder, posApi } from '@/services/api/pos'
import { normalizePagedList } from '@/services/lists'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { DateInput } from '@/ui/DateInput'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { useCalendarDay } from '@/ui/useCalendarFilters'
import { formatTime } from '@/utils/dates'
import { formatLira, formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { ReceiptDetailDialog } from './ReceiptDetailDialog'
import { ReceiptPager } from './ReceiptPager'
import { ReceiptStatus } from './ReceiptStatus'
import { type ReceiptSummary, receiptSummaryLines, summarizeReceipts } from './receiptSums'

const PAGE_SIZE = 20
const POLL_MS = 10_000

const receiptsQuery = (date: string, page: number) =>
  queryOptions({
    queryKey: ['today-receipts', date, page],
    queryFn: async () => {
      const data = await posApi.getTodayReceipts({ date, page, pageSize: PAGE_SIZE })
      const list = normalizePagedList(data, PAGE_SIZE)
      return { ...list, summary: summarizeReceipts(data, list.items) }
    },
    meta: { shows: ['documents'] },
    placeholderData: keepPreviousData,
    refetchInterval: jitteredPollIntervalFn(POLL_MS),
    staleTime: 0,
  })

/** The receipts of one day: paid, returned, cancelled and still open ones. */
export default function ReceiptsPage() {
  const { day, setDay } = useCalendarDay()
  const [turnedTo, turnTo] = useState({ day, page: 1 })
  const page = turnedTo.day === day ? turnedTo.page : 1
  const [shown, show] = useState<PosOrder>()
  const receipts = useQuery(receiptsQuery(day, page))
  const listed = receipts.data?.items.find(({ id }) => id === shown?.id)
  // A receipt that was just reversed here is newer than the list until the list is refetched.
  const current = listed && (listed.version ?? 0) >= (shown?.version ?? 0) ? listed : shown
  return (
    <>
      <PageHeader title="Fişler">
        <span aria-hidden>Tarih:</span>
        <div className="w-40">
          <DateInput aria-label="Tarih" value={day} onValueChange={setDay} />
        </div>
      </PageHeader>
      <QueryView query={receipts} loading={<LoadingState message="Yükleniyor..." />}>
        {({ items, summary, totalCount, totalPages }) => (
          <>
            <SummaryStrip summary={summary} />
            {items.length > 0 ? (
              <DataTable label="Fişler" rows={items} columns={[...COLUMNS, detailColumn(show)]} onRowClick={show} />
            ) : (
              <EmptyState icon={ReceiptText} title="Bu tarihte fiş bulunamadı." />
            )}
            <ReceiptPager {...{ page, totalPages, totalCount }} onPageChange={next => turnTo({ day, page: next })} />
          </>
        )}
      </QueryView>
      {current && <ReceiptDetailDialog receipt={current} onChange={show} onClose={() => show(undefined)} />}
    </>
  )
}

const SummaryStrip = ({ summary }: { summary: ReceiptSummary }) => (
  <div className="mb-4 flex flex-wrap items-baseline gap-x-6 gap-y-2 rounded-lg border border-line bg-surface px-5 py-4">
    <p>
      Ödenen Fiş <b className="ml-1 text-xl tabular-nums">{formatNumber(summary.paid.count)}</b>
    </p>
    <p>
      Ödenen Tutar <b className="ml-1 text-xl tabular-nums">{formatMoney(summary.paid.total)}</b>
    </p>
    {receiptSummaryLines(summary).map(line => (
      <p key={line} className="text-muted tabular-nums">
        {line}
      </p>
    ))}
    {!summary.isWholeDay && <p className="text-faint italic">Yalnız yüklenen fişler</p>}
  </div>
)

const COLUMNS: Column<PosOrder>[] = [
  { header: 'Fiş No', className: 'whitespace-nowrap', cell: ({ documentNo }) => documentNo || '-' },
  { header: 'Saat', cell: ({ documentDate }) => formatTime(documentDate, 'HH:mm') },
  { header: 'Durum', cell: receipt => <ReceiptStatus receipt={receipt} /> },
  {
    header: 'Ürün Sayısı',
    from: 'md',
    className: 'money',
    cell: ({ lines }) => lines?.length ?? '-',
  },
  {
    header: 'Toplam',
    className: 'money',
    cell: ({ totalAmount }) => formatLira(totalAmount),
  },
  {
    header: 'Toplam Maliyet',
    from: 'md',
    className: 'money',
    cell: ({ totalCost }) => formatLira(totalCost),
  },
  { header: 'Ödeme Türü', from: 'md', cell: ({ paymentMethod }) => paymentMethodLabel(paymentMethod) },
]

const detailColumn = (show: (receipt: PosOrder) => void): Column<PosOrder> => ({
  header: 'İşlemler',
  isActions: true,
  from: 'sm',
  hasNote: false,
  cell: receipt => (
    <Button look="secondary" size="sm" onClick={() => show(receipt)}>
      Detay
    </Button>
  ),
})
