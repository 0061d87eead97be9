/*
 * Shows the transfers page: four figures, filters, a paged table and the dialog for a new
 * transfer. One paged list feeds the count, the page's sum and the table, while two separate
 * queries for active registers and accounts feed their figures and the dialog's choices. Filters
 * and search are sent to the service with each page. The loaded transfers also serve the dialog,
 * which uses them to notice a similar transfer that is already there.
 */
import { useQuery } from '@tanstack/react-query'
import { Inbox, Plus } from 'lucide-react'
import { useState } from 'react'
import { activeBankAccountsQuery, activeCashRegistersQuery } from '@/services/api/moneyHolders'
import { type Transfer, transfersApi } from '@/services/api/transfers'
import type { ListPage } from '@/services/lists'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { formatLira, sumMoney } from '@/utils/money'
import { QueryFigure, thisPageOnly } from '../QueryFigure'
import { NewTransferDialog, type TransferInput } from './NewTransferDialog'
import { TransferTable } from './TransferTable'
import { TRANSFER_KINDS } from './transferKinds'

/**
 * Empty strings mean no filter. The load turns them into undefined, and isFiltered relies on their
 * being falsy.
 */
const NO_FILTERS = { type: '', startDate: '', endDate: '' }
/**
 * The type numbers become strings for the select and are turned back into numbers in the load.
 */
const KIND_OPTIONS = Object.values(TRANSFER_KINDS).map(({ type, label }) => ({ value: String(type), label }))

export default function TransfersPage() {
  // Set from the header button and from the empty state. The dialog is mounted only while it is
  // true, so its form starts anew each time.
  const [isCreating, setCreating] = useState(false)
  // Until these two queries have data, the dialog gets empty lists and offers no choices on either
  // side.
  const registers = useQuery(activeCashRegistersQuery())
  const accounts = useQuery(activeBankAccountsQuery())
  const list = usePagedList<Transfer, typeof NO_FILTERS>({
    queryKey: ['transfers'],
    shows: ['money'],
    // Renames the list's values to the names that this request uses. The search text is sent too,
    // so it covers more than the loaded page.
    load: ({ pageNumber: page, pageSize, search: searchTerm, type, startDate, endDate }) =>
      transfersApi.getAll({
        page,
        pageSize,
        searchTerm,
        type: type ? Number(type) : undefined,
        startDate: startDate || undefined,
        endDate: endDate || undefined,
      }),
    initialFilters: NO_FILTERS,
    searchDelayMs: 0,
    staleTime: 0,
  })
  const { filters, setFilters, search, setSearch, clear, query } = list
  // Looks in this list's pages for a transfer of the same kind and amount and gives its id, or
  // undefined if there is none. Sides, date and description are not compared: a cash-to-bank
  // transfer of 500 matches another one of 500 between different holders.
  const seen = factsIn(
    { queryKey: list.queryKey },
    ({ items }: ListPage<Transfer>, { kind, amount }: TransferInput) =>
      items.find(transfer => transfer.type === TRANSFER_KINDS[kind].type && transfer.amount === amount)?.id,
  )
  // The search is kept apart from the filters, so both are checked before the clear button is
  // offered.
  const isFiltered = search !== '' || Object.values(filters).some(Boolean)
  // The sum covers the items of the loaded page alone, which its note says, whereas the count is
  // the total that the service reports.
  return (
    <>
      <PageHeader title="Para Transferleri" subtitle="Kasa ve banka hesapları arasındaki para transferlerini yönetin">
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni Transfer
        </Button>
      </PageHeader>
      <div className="mb-6 grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-4">
        <QueryFigure label="Toplam Transfer" query={query}>
          {({ totalCount }) => totalCount}
        </QueryFigure>
        <QueryFigure label="Toplam Tutar" query={query} note={thisPageOnly}>
          {({ items }) => formatLira(sumMoney(items.map(({ amount }) => amount)))}
        </QueryFigure>
        <QueryFigure label="Aktif Kasalar" query={registers}>
          {rows => rows.length}
        </QueryFigure>
        <QueryFigure label="Banka Hesapları" query={accounts}>
          {rows => rows.length}
        </QueryFigure>
      </div>
      <div className="mb-4 flex flex-wrap items-center gap-3">
        <PeriodFilter
          list={list}
          type={{
            label: 'Transfer Türü',
            all: 'Tüm Türler',
            options: KIND_OPTIONS,
            value: filters.type,
            onChange: type => setFilters({ type }),
          }}
          between="-"
        />
        <TextInput
          type="search"
          aria-label="Açıklamada ara"
          placeholder="Açıklamada ara..."
          className="max-w-xs"
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
        {isFiltered && (
          <Button look="quiet" onClick={clear}>
            Temizle
          </Button>
        )}
      </div>
      <QueryView
        query={query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Transferler yüklenemedi"
        empty={
          <EmptyState
            icon={Inbox}
            title="Henüz transfer işlemi bulunmuyor"
            action={{ label: 'İlk Transferi Oluştur', onClick: () => setCreating(true) }}
          />
        }
      >
        {({ items }) => <TransferTable transfers={items} />}
      </QueryView>
      <Pagination {...list.pager} />
      {isCreating && (
        <NewTransferDialog
          holders={{ cash: registers.data ?? [], bank: accounts.data ?? [] }}
          seen={seen}
          onClose={() => setCreating(false)}
        />
      )}
    </>
  )
}
