import {
  type CustomerAccountTransaction,
  customerAccountApi,
  type StatementFilter,
} from '@/services/api/customerAccounts'
import { CUSTOMER_ACCOUNT_ENTRY_TYPE_LABELS } from '@/services/enums/customers'
import { toSelectOptions } from '@/services/enums/options'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { StepPager } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatTime } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { MoneyHolderChips } from '../MoneyHolderChips'
import { EntryBadges } from './EntryBadges'
import { canUndo, entryTone, isDebitEntry } from './entryRules'

const NO_FILTERS = { type: '', startDate: '', endDate: '' }

export const toStatementFilter = ({ type, startDate, endDate }: typeof NO_FILTERS): StatementFilter => ({
  type: type ? Number(type) : undefined,
  fromDate: startDate || undefined,
  toDate: endDate || undefined,
})

export const useTransactions = (customerId: string) =>
  usePagedList<CustomerAccountTransaction, typeof NO_FILTERS>({
    queryKey: ['accountTransactions', customerId],
    shows: ['money'],
    load: ({ pageNumber, pageSize, ...filters }) =>
      customerAccountApi.getTransactions(customerId, { pageNumber, pageSize, ...toStatementFilter(filters) }),
    initialFilters: NO_FILTERS,
    staleTime: 0,
  })

interface TransactionListProps {
  list: ReturnType<typeof useTransactions>
  onShow: (entry: CustomerAccountTransaction) => void
  onUndo: (entry: CustomerAccountTransaction) => void
}

export function TransactionList({ list, onShow, onUndo }: TransactionListProps) {
  const isOwner = useIsOwner()
  const columns = isOwner ? [...COLUMNS, undoColumn(onUndo)] : COLUMNS
  return (
    <section>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <PeriodFilter
          list={list}
          type={{
            label: 'İşlem Tipi',
            options: TYPE_OPTIONS,
            value: list.filters.type,
            onChange: type => list.setFilters({ type }),
          }}
          onClear={list.clear}
          className="w-44"
        />
      </div>
      <h3 className="mb-3 font-semibold text-lg">İşlem Geçmişi ({list.pager.totalCount} kayıt)</h3>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="İşlemler yüklenemedi"
        empty="Henüz işlem bulunmuyor"
      >
        {({ items }) => <DataTable label="İşlem Geçmişi" rows={items} columns={columns} onRowClick={onShow} />}
      </QueryView>
      <StepPager {...list.pager} />
    </section>
  )
}

const TYPE_OPTIONS = toSelectOptions(CUSTOMER_ACCOUNT_ENTRY_TYPE_LABELS)

const COLUMNS: Column<CustomerAccountTransaction>[] = [
  {
    header: 'Tarih',
    cell: entry => formatTime(entry.transactionDate, 'dd.MM.yyyy HH:mm'),
  },
  {
    header: 'İşlem Tipi',
    cell: entry => (
      <span className="inline-flex flex-wrap gap-1">
        <ToneBadge tone={entryTone(entry.type)}>{entry.typeName}</ToneBadge>
        <EntryBadges entry={entry} />
      </span>
    ),
  },
  { header: 'Açıklama', isMain: true, cell: entry => entry.description || '-' },
  {
    header: 'Kasa/Banka',
    cell: ({ paymentDetails }) => <MoneyHolderChips parts={paymentDetails ?? []} />,
    from: 'lg',
    note: ({ paymentDetails }) => Boolean(paymentDetails?.length) && <MoneyHolderChips parts={paymentDetails ?? []} />,
  },
  {
    header: 'Tutar',
    className: 'money',
    cell: entry => {
      const isDebit = isDebitEntry(entry.type)
      return (
        <span className={isDebit ? 'text-red-ink' : 'text-green-ink'}>
          {isDebit ? '+' : '-'}
          {formatMoney(entry.amount)}
        </span>
      )
    },
  },
  { header: 'Bakiye', className: 'money', cell: entry => formatMoney(entry.balanceAfter), from: 'md' },
]

/** For the owner only. */
const undoColumn = (onUndo: TransactionListProps['onUndo']): Column<CustomerAccountTransaction> => ({
  header: 'İşlem',
  cell: entry =>
    canUndo(entry, true) && (
      <Button look="secondary" size="sm" onClick={() => onUndo(entry)}>
        İptal Et
      </Button>
    ),
})
