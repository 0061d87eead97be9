/*
 * Shows a supplier's account entries with filters and a pager. The hook holds the paged query for
 * one supplier, and the component draws what the hook returns, so the caller runs the hook and
 * passes its result in. Showing and reversing an entry are only reported through callbacks;
 * nothing is written here.
 */
import { EntryHistory, NO_ENTRY_FILTERS } from '@/features/customers/EntryHistory'
import { MoneyHolderChips } from '@/features/customers/MoneyHolderChips'
import {
  type SupplierAccountEntry,
  type SupplierStatementFilter,
  supplierAccountApi,
} from '@/services/api/supplierAccounts'
import { SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS } from '@/services/enums/finance'
import { Button } from '@/ui/Button'
import type { Column } from '@/ui/DataTable'
import { StepPager } from '@/ui/Pagination'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatTime } from '@/utils/dates'
import { formatTlPrice } from '@/utils/money'
import { canReverse, entryChange, entryStyle } from './entryRules'

/**
 * An empty string means that no filter is set and becomes undefined. The test has to come before
 * the conversion, because Number('') is 0 and would be sent as a type. For example, type '2' with
 * empty dates gives type 2 and two undefined dates.
 */
export const toStatementFilter = ({ type, startDate, endDate }: typeof NO_ENTRY_FILTERS): SupplierStatementFilter => ({
  type: type ? Number(type) : undefined,
  startDate: startDate || undefined,
  endDate: endDate || undefined,
})

/**
 * The supplier's id is part of the key, so the entries of two suppliers are cached apart. With a
 * `staleTime` of 0, cached entries count as stale at once.
 */
export const useEntries = (supplierId: string) =>
  usePagedList<SupplierAccountEntry, typeof NO_ENTRY_FILTERS>({
    queryKey: ['supplierAccountTransactions', supplierId],
    shows: ['money'],
    // Everything except the paging values goes through `toStatementFilter`, which picks its fields
    // by name. A new filter must be added there too, or it never reaches the request.
    load: ({ pageNumber: page, pageSize, ...filters }) =>
      supplierAccountApi.getTransactions(supplierId, { page, pageSize, ...toStatementFilter(filters) }),
    initialFilters: NO_ENTRY_FILTERS,
    staleTime: 0,
  })

interface EntryListProps {
  list: ReturnType<typeof useEntries>
  onShow: (entry: SupplierAccountEntry) => void
  onReverse: (entry: SupplierAccountEntry) => void
}

/**
 * `totalCount` has to follow the spread: it overrides whatever the pager holds, so the steps are
 * drawn without a total.
 */
export const EntryList = ({ list, onShow, onReverse }: EntryListProps) => (
  <section>
    <EntryHistory
      list={list}
      typeLabels={SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS}
      columns={[...COLUMNS, reversalColumn(onReverse)]}
      onShow={onShow}
    />
    <StepPager {...list.pager} totalCount={undefined} />
  </section>
)

const COLUMNS: Column<SupplierAccountEntry>[] = [
  {
    header: 'Tarih',
    from: 'xs',
    cell: ({ transactionDate }) => formatTime(transactionDate, 'dd.MM.yyyy HH:mm'),
  },
  {
    header: 'İşlem Tipi',
    from: 'sm',
    cell({ type }) {
      const { tone, label } = entryStyle(type)
      return <ToneBadge tone={tone}>{label}</ToneBadge>
    },
  },
  {
    header: 'Açıklama',
    isMain: true,
    // The text is cut after three lines, so the title carries it in full. Null becomes undefined
    // because the attribute doesn't accept null.
    cell: ({ description }) => (
      <span className="line-clamp-3 wrap-anywhere" title={description ?? undefined}>
        {description || '-'}
      </span>
    ),
  },
  {
    header: 'Kasa/Banka',
    from: 'lg',
    cell: entry => <MoneyHolderChips parts={[entry]} />,
    // Falsy when the entry names neither a till nor a bank account, so no empty note is produced.
    note: entry => (entry.cashRegisterName || entry.bankAccountName) && <MoneyHolderChips parts={[entry]} />,
  },
  {
    header: 'Tutar',
    className: 'money',
    // The amount is absolute, so the sign is written separately. An adjustment of -0.5 gives '-',
    // 0.5 and green, as it lowers the debt.
    cell(entry) {
      const { sign, tone, amount } = entryChange(entry)
      return (
        <strong className={tone === 'red' ? 'text-red-ink' : 'text-green-ink'}>
          {sign}
          {formatTlPrice(amount)}
        </strong>
      )
    },
  },
  { header: 'Bakiye', from: 'md', className: 'money', cell: ({ balanceAfter }) => formatTlPrice(balanceAfter) },
]

const reversalColumn = (onReverse: EntryListProps['onReverse']): Column<SupplierAccountEntry> => ({
  header: 'İşlem',
  isActions: true,
  // Only a payment that doesn't itself point to a reversed transaction gets the button. For other
  // entries the cell is false, which React renders as nothing.
  cell: entry =>
    canReverse(entry) && (
      <Button look="secondary" size="sm" onClick={() => onReverse(entry)}>
        İptal Et
      </Button>
    ),
})
