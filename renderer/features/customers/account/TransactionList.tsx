/*
 * Lists a customer's account entries page by page and defines how they are loaded. useTransactions
 * holds the paging and filter state, which the caller creates and passes in as list, so other
 * views can use the same filters. entryQuery looks up a single entry afresh, apart from that
 * state. The table's columns are fixed, except that the owner gets one more for undoing entries.
 */
import { queryOptions } from '@tanstack/react-query'
import {
  type CustomerAccountTransaction,
  customerAccountApi,
  type StatementFilter,
} from '@/services/api/customerAccounts'
import { CUSTOMER_ACCOUNT_ENTRY_TYPE_LABELS } from '@/services/enums/customers'
import { fetchAll, findRecord } from '@/services/lists'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import type { Column } from '@/ui/DataTable'
import { StepPager } from '@/ui/Pagination'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatTime } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { EntryHistory, NO_ENTRY_FILTERS } from '../EntryHistory'
import { MoneyHolderChips } from '../MoneyHolderChips'
import { EntryBadges } from './EntryBadges'
import { canUndo, entryTone, isDebitEntry } from './entryRules'

/**
 * Turns the filter fields into what the API takes, with empty ones as undefined so that they don't
 * narrow the result. The type is tested before it is converted, so the text '0' would still be
 * sent as the number 0.
 */
export const toStatementFilter = ({ type, startDate, endDate }: typeof NO_ENTRY_FILTERS): StatementFilter => ({
  type: type ? Number(type) : undefined,
  fromDate: startDate || undefined,
  toDate: endDate || undefined,
})

export const useTransactions = (customerId: string) =>
  usePagedList<CustomerAccountTransaction, typeof NO_ENTRY_FILTERS>({
    queryKey: ['accountTransactions', customerId],
    shows: ['money'],
    // The page fields are split off first; what is left in filters is exactly what
    // toStatementFilter expects.
    load: ({ pageNumber, pageSize, ...filters }) =>
      customerAccountApi.getTransactions(customerId, { pageNumber, pageSize, ...toStatementFilter(filters) }),
    initialFilters: NO_ENTRY_FILTERS,
    staleTime: 0,
  })

/** An entry as it is now. It may have moved to another page since it was shown, so all pages are searched. */
export const entryQuery = (customerId: string, entryId: string) =>
  queryOptions({
    queryKey: ['accountTransaction', customerId, entryId],
    // Asks without filters, so an entry is found by its id even when the list's current filters
    // would hide it.
    queryFn: () =>
      findRecord(
        fetchAll((pageNumber, pageSize) => customerAccountApi.getTransactions(customerId, { pageNumber, pageSize })),
        ({ id }) => id === entryId,
      ),
    meta: { shows: ['money'] },
  })

interface TransactionListProps {
  /**
   * Created by the caller with useTransactions; this component doesn't load anything itself.
   */
  list: ReturnType<typeof useTransactions>
  onShow: (entry: CustomerAccountTransaction) => void
  onUndo: (entry: CustomerAccountTransaction) => void
}

export function TransactionList({ list, onShow, onUndo }: TransactionListProps) {
  const isOwner = useIsOwner()
  return (
    <section>
      <EntryHistory
        list={list}
        typeLabels={CUSTOMER_ACCOUNT_ENTRY_TYPE_LABELS}
        columns={isOwner ? [...COLUMNS, undoColumn(onUndo)] : COLUMNS}
        onShow={onShow}
      />
      <StepPager {...list.pager} />
    </section>
  )
}

/**
 * Kept outside the component, so staff get the same array on every render. The owner's version is
 * a new array with the undo column at the end; this one is not changed.
 */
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
    // Boolean matters here: an empty list would otherwise give 0, which React prints as text,
    // whereas false prints nothing.
    note: ({ paymentDetails }) => Boolean(paymentDetails?.length) && <MoneyHolderChips parts={paymentDetails ?? []} />,
  },
  {
    header: 'Tutar',
    className: 'money',
    // The sign comes from the entry's type, not from its amount. A charge of 100 is shown with a
    // plus in red because it adds to the debt; an entry that isn't a debit gets a minus in green.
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

/** Only the owner sees this column. */
const undoColumn = (onUndo: TransactionListProps['onUndo']): Column<CustomerAccountTransaction> => ({
  header: 'İşlem',
  isActions: true,
  // Ownership is passed as true because the column is added only for the owner. Entries that can't
  // be undone get an empty cell.
  cell: entry =>
    canUndo(entry, true) && (
      <Button look="secondary" size="sm" onClick={() => onUndo(entry)}>
        İptal Et
      </Button>
    ),
})
