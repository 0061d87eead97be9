import { Info } from 'lucide-react'
import { type VirtualPosTransaction, virtualPosApi } from '@/services/api/virtualPos'
import { toSelectOptions } from '@/services/enums/options'
import { VirtualPosTransactionStatus as Status, VIRTUAL_POS_STATUS_LABELS } from '@/services/enums/payments'
import { type Column, DataTable } from '@/ui/DataTable'
import { Notice } from '@/ui/Notice'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { type BadgeTone, statusPill } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { toTrDateString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'

const pill = <Value extends Status>(value: Value, tone: BadgeTone) => [tone, VIRTUAL_POS_STATUS_LABELS[value]] as const

const StatusBadge = statusPill({
  [Status.Pending]: pill(Status.Pending, 'amber'),
  [Status.Succeeded]: pill(Status.Succeeded, 'green'),
  [Status.Failed]: pill(Status.Failed, 'red'),
  [Status.Cancelled]: pill(Status.Cancelled, 'gray'),
  [Status.Refunded]: pill(Status.Refunded, 'orange'),
  [Status.PartiallyRefunded]: pill(Status.PartiallyRefunded, 'orange'),
  [Status.AwaitsThreeDSecure]: pill(Status.AwaitsThreeDSecure, 'blue'),
  [Status.ThreeDSecureFailed]: pill(Status.ThreeDSecureFailed, 'red'),
})

const STATUS_OPTIONS = toSelectOptions(VIRTUAL_POS_STATUS_LABELS)

export const useTransactionList = (isShown: boolean) =>
  usePagedList<VirtualPosTransaction, { status: string }>({
    queryKey: ['virtualPosTransactions'],
    shows: ['money'],
    load: ({ pageNumber: page, pageSize, status }) =>
      virtualPosApi.getTransactions({ page, pageSize, status: status || undefined }),
    initialFilters: { status: '' },
    enabled: isShown,
    // Customers may pay at any time.
    staleTime: 0,
  })

export const TransactionList = ({ list }: { list: ReturnType<typeof useTransactionList> }) => (
  <>
    <Notice tone="blue" className="mb-4 flex gap-3">
      <Info size={18} aria-hidden className="shrink-0" />
      İade işlemi PayTR mağaza panelinizden yapılmalıdır.
    </Notice>
    <div className="mb-4 max-w-60">
      <SelectInput
        aria-label="Durum"
        placeholder="Tüm Durumlar"
        options={STATUS_OPTIONS}
        value={list.filters.status}
        onChange={event => list.setFilters({ status: event.target.value })}
      />
    </div>
    <QueryView query={list.query} errorText="İşlemler yüklenemedi." empty="Henüz işlem bulunmuyor.">
      {({ items }) => <DataTable label="İşlemler" rows={items} columns={COLUMNS} />}
    </QueryView>
    <Pagination {...list.pager} />
  </>
)

const COLUMNS: Column<VirtualPosTransaction>[] = [
  {
    header: 'Sipariş No',
    cell: ({ orderNumber, customerName }) => (
      <>
        <strong className="font-semibold">{orderNumber}</strong>
        {customerName && <span className="block text-muted text-sm">{customerName}</span>}
      </>
    ),
  },
  { header: 'POS', from: 'xl', cell: ({ providerName }) => providerName },
  {
    header: 'Kart',
    from: 'lg',
    cell: ({ maskedCardNumber, cardHolderName }) => (
      <>
        {maskedCardNumber || '-'}
        {cardHolderName && <span className="block text-muted text-sm">{cardHolderName}</span>}
      </>
    ),
  },
  {
    header: 'Tutar',
    className: 'money',
    cell: ({ amount, currency, installmentCount }) => (
      <>
        {formatMoney(amount, { unit: currency, place: 'before' })}
        {installmentCount > 1 && <span className="block text-muted text-sm">{installmentCount} taksit</span>}
      </>
    ),
  },
  { header: 'Tarih', cell: ({ transactionDate }) => toTrDateString(transactionDate) },
  { header: 'Durum', cell: ({ status }) => <StatusBadge value={status} /> },
]
