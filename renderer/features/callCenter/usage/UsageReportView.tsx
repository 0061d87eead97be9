/*
 * Puts the usage report's query into a page with a refresh button and, once rows are there, lets
 * the user narrow and order them in memory without a new request. Rows are filtered here first and
 * sorted afterwards in the table, while the search text, the active-only switch and the order are
 * state of the inner component. The order can be changed from the table's headers and from a menu
 * for narrow layouts, both through the same function.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { ArrowDownNarrowWide, ArrowDownWideNarrow, ArrowUpDown, Building2 } from 'lucide-react'
import { useDeferredValue, useMemo, useState } from 'react'
import { toast } from 'react-hot-toast'
import { TenantStatus } from '@/services/enums/users'
import { IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import type { TableSort } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { OverflowMenu } from '@/ui/OverflowMenu'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { RefreshButton } from '@/ui/RefreshButton'
import { TextInput } from '@/ui/TextInput'
import { UsageTable } from './UsageTable'
import { filterUsage, nextSort, USAGE_SORTS, type UsageRow } from './usageReport'

interface UsageReportProps {
  query: UseQueryResult<UsageRow[]>
  subtitle: string
  /** Opens a business's card. Undefined where the viewer has no such card. */
  onOpen?: (tenantId: string) => void
}

/** How much every business uses the program. */
export function UsageReportView({ query, subtitle, onOpen }: UsageReportProps) {
  // TanStack Query's refetch by default resolves with the new result instead of rejecting, so a
  // failure is read from isError and not caught. The button gets this wrapper in place of
  // query.refetch, so that a manual refresh ends in a toast.
  const refetch = async () => {
    const { isError } = await query.refetch()
    if (isError) toast.error('Rapor yenilenemedi')
    else toast.success('Rapor yenilendi')
  }
  return (
    <>
      <PageHeader title="Kullanım Raporu" subtitle={subtitle}>
        <RefreshButton query={{ isFetching: query.isFetching, refetch }} />
      </PageHeader>
      <QueryView
        query={query}
        loading={<PageLoader />}
        errorTitle="Kullanım raporu yuklenemedi"
        errorText="Kullanım raporu yuklenirken bir hata olustu."
      >
        {rows => <Report rows={rows} onOpen={onOpen} />}
      </QueryView>
    </>
  )
}

const isActive = ({ status }: UsageRow) => status === TenantStatus.Active
/**
 * Lets every row through, so that filterUsage gets a test in both cases and needs no branch for a
 * missing one.
 */
const isAny = () => true

function Report({ rows, onOpen }: { rows: UsageRow[]; onOpen?: UsageReportProps['onOpen'] }) {
  const [search, setSearch] = useState('')
  const [onlyActive, setOnlyActive] = useState(false)
  // The same order that nextSort gives a figure when it is first chosen: largest first.
  const [sort, setSort] = useState<TableSort>({ by: 'total', isDescending: true })
  // The outer arrow is the initialiser that useState runs for the first render; the inner one is
  // the value it keeps. Its identity therefore stays the same, which the memoised table needs to
  // skip renders, and the updater form reads the current order without closing over an old one.
  const [sortBy] = useState(() => (by: string) => setSort(before => nextSort(before, by)))
  // While the user types, the field first renders with the new letter and the old wanted; React
  // then renders again at lower priority with the new one.
  const wanted = useDeferredValue(search)
  // With unchanged inputs this returns the same array, so the table sees equal props and is
  // skipped. A new array on each render would undo the deferral above.
  const found = useMemo(() => filterUsage(rows, wanted, onlyActive ? isActive : isAny), [rows, wanted, onlyActive])
  return (
    <>
      <div className="mb-3 flex flex-wrap items-center gap-3">
        <TextInput
          type="search"
          aria-label="İşletme ara"
          placeholder="İşletme adi ara..."
          className="max-w-80"
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
        <Checkbox checked={onlyActive} onChange={event => setOnlyActive(event.target.checked)}>
          Sadece aktif
        </Checkbox>
        <SortMenu sort={sort} onSort={sortBy} />
      </div>
      <p className="mb-3 text-muted">{found.length} işletme gösteriliyor</p>
      {found.length > 0 ? (
        <UsageTable rows={found} sort={sort} onSort={sortBy} onOpen={onOpen} />
      ) : (
        <EmptyState
          icon={Building2}
          title="İşletme bulunamadi"
          description={
            search || onlyActive ? 'Filtre kriterlerinize uygun işletme bulunamadi.' : 'Henuz işletme eklenmemis.'
          }
        />
      )}
    </>
  )
}

/** Sorts by the columns whose headers are hidden while there is little room. */
const SortMenu = ({ sort, onSort }: { sort: TableSort; onSort: (by: string) => void }) => {
  const DirectionIcon = sort.isDescending ? ArrowDownWideNarrow : ArrowDownNarrowWide
  // The empty array covers a column that isn't in the list, since destructuring undefined would
  // throw.
  const [, current] = USAGE_SORTS.find(([by]) => by === sort.by) ?? []
  return (
    <div className="flex items-center gap-1 cw-2xl:hidden">
      <OverflowMenu
        label={`Sırala: ${current}`}
        icon={ArrowUpDown}
        items={USAGE_SORTS.map(([by, label]) => ({
          key: by,
          label,
          icon: by === sort.by ? DirectionIcon : undefined,
          // Choosing the column already in use reverses it through nextSort. The direction button
          // below relies on the same rule by passing sort.by itself.
          onClick: () => onSort(by),
        }))}
      />
      <IconButton
        icon={DirectionIcon}
        label="Sıralama yönü"
        title={sort.isDescending ? 'Azalan' : 'Artan'}
        onClick={() => onSort(sort.by)}
      />
    </div>
  )
}
