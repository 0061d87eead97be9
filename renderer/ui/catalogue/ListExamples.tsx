/*
 * Shows the kit's lists with made-up customers: in pages, as one long table, sorted, and reordered
 * by dragging. Rows and columns are built once when the module loads, and the examples share them
 * without changing them. In the paged example, `usePagedList` gets `loadCustomers`, which waits,
 * filters and cuts out a page; `QueryView` then hands the items to the table. The sorted and
 * movable tables take the first four customers and keep their order in their own state.
 */
import { FileDown, Plus, Printer, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { normalizePagedList } from '@/services/lists'
import { moveEntry } from '@/utils/lists'
import { formatMoney } from '@/utils/money'
import { wait } from '@/utils/wait'
import { type Column, DataTable } from '../DataTable'
import { Pagination } from '../Pagination'
import { PeriodFilter } from '../PeriodFilter'
import { QueryView } from '../QueryView'
import { ResponsiveActionBar } from '../ResponsiveActionBar'
import { SelectInput } from '../SelectInput'
import { TextInput } from '../TextInput'
import { statusPill, ToneBadge } from '../ToneBadge'
import { usePagedList } from '../usePagedList'
import { Example, Section } from './Example'

interface Customer {
  id: string
  name: string
  phone: string
  city: string
  status: string
  balance: number
}

/**
 * The rows below pick from this list with `index % 5`, so its length and that divisor must change
 * together.
 */
const NAMES = [
  'Ayşe Yılmaz',
  'İbrahim Çağlayan',
  'Şükrü Öztürk',
  'Gülşen Işık',
  'Mehmet Ali Kırmızıgül Karamustafaoğlu',
]
/**
 * Each text is at once the customer's city, the filter's value and its label, so the filter can
 * compare them directly.
 */
const CITIES = ['İstanbul', 'Ankara', 'Şanlıurfa', 'Iğdır']
/**
 * Everything follows from the index, so each load gives the same rows. Index 7 becomes id `'8'`,
 * "Şükrü Öztürk 8", phone "0532 007 45 67", Iğdır, `passive` and a balance of about 961.45. Ids
 * are unique, but phones repeat, as only three digits of the index are kept. Balances stay below
 * 25,000: index 182 has about 24,997.70, and index 183 starts over at about 135.05.
 */
const CUSTOMERS: Customer[] = Array.from({ length: 10_000 }, (_, index) => ({
  id: String(index + 1),
  name: `${NAMES[index % 5]} ${index + 1}`,
  phone: `0532 ${String(index).padStart(3, '0').slice(0, 3)} 45 67`,
  city: CITIES[index % 4] ?? '',
  status: ['active', 'passive', 'blocked'][index % 3] ?? '',
  balance: (index * 137.35) % 25_000,
}))

/**
 * `blocked`, the status of every third customer, has no entry here, so the tables also show what
 * the badge does with an unknown status.
 */
const StatusBadge = statusPill({ active: ['green', 'Aktif'], passive: ['gray', 'Pasif'] })

/**
 * `SortedCustomers` finds the balance column by its header "Bakiye", so renaming it here must be
 * repeated there.
 */
const COLUMNS: Column<Customer>[] = [
  { header: 'Müşteri', cell: customer => customer.name },
  { header: 'Telefon', cell: customer => customer.phone, from: 'sm' },
  { header: 'Şehir', cell: customer => customer.city, from: 'lg' },
  { header: 'Durum', cell: customer => <StatusBadge value={customer.status} /> },
  { header: 'Bakiye', cell: customer => formatMoney(customer.balance), className: 'money' },
]

/** Answers in place of the server. */
async function loadCustomers({ search = '', city = '', pageNumber = 1, pageSize = 20 }) {
  await wait(400)
  // An empty search is part of every name, and an empty city skips the second test, so without
  // filters all customers pass. The search is case-sensitive.
  const found = CUSTOMERS.filter(customer => customer.name.includes(search) && (!city || customer.city === city))
  // Pages count from 1: page 2 with 5 rows takes positions 5 to 9, which are ids 6 to 10 without
  // filters. A page past the end is empty.
  const items = found.slice((pageNumber - 1) * pageSize, pageNumber * pageSize)
  // The total counts all matches, not the items of this page, since the number of pages depends on
  // it.
  return normalizePagedList<Customer>({ items, totalCount: found.length })
}

export const ListExamples = () => (
  <Section title="Listeler">
    <Example name="usePagedList, QueryView, DataTable, Pagination" wide>
      <PagedCustomers />
    </Example>
    <Example name="PeriodFilter" wide>
      <PeriodFilters />
    </Example>
    <Example name="DataTable: 10.000 satır" wide>
      <DataTable label="Bütün müşteriler" rows={CUSTOMERS} columns={COLUMNS} />
    </Example>
    <Example name="DataTable: sıralama" wide>
      <SortedCustomers />
    </Example>
    <Example name="DataTable: sürükleyerek sıralama" wide>
      <MovableCustomers />
    </Example>
    <Example name="ResponsiveActionBar, OverflowMenu" wide>
      <ResponsiveActionBar
        actions={[
          { key: 'new', label: 'Yeni Fatura', icon: Plus, look: 'primary', onClick: () => {} },
          { key: 'print', label: 'Yazdır', icon: Printer, inlineFrom: 'sm', onClick: () => {} },
          { key: 'export', label: 'Excel', icon: FileDown, inlineFrom: 'xl', onClick: () => {} },
          { key: 'lock', label: 'Kilitle', disabled: true, inlineFrom: 'never', onClick: () => {} },
          { key: 'delete', label: 'Sil', icon: Trash2, danger: true, inlineFrom: 'never', onClick: () => {} },
        ]}
      />
    </Example>
    <Example name="ToneBadge, statusPill">
      <div className="flex flex-wrap gap-2">
        {(['gray', 'red', 'amber', 'green', 'blue', 'indigo', 'orange', 'purple', 'pink', 'teal', 'sky'] as const).map(
          tone => (
            <ToneBadge key={tone} tone={tone}>
              {tone}
            </ToneBadge>
          ),
        )}
      </div>
    </Example>
  </Section>
)

/**
 * Serves as the starting state and as what clearing returns to. Empty text means that a filter
 * isn't set.
 */
const NO_FILTERS = { status: '', startDate: '', endDate: '' }
const STATUS_OPTIONS = [
  { value: 'active', label: 'Aktif' },
  { value: 'passive', label: 'Pasif' },
]

/**
 * Both filter bars work on the same state, so a choice in one also shows in the other. Only the
 * first can clear.
 */
function PeriodFilters() {
  const [filters, setFilters] = useState(NO_FILTERS)
  // Merges, so a caller passes just what changed: `{ status: 'active' }` keeps both dates. Each
  // call starts from the filters of the current render, so keys that change together belong in one
  // call.
  const change = (changed: Partial<typeof filters>) => setFilters({ ...filters, ...changed })
  const list = { filters, setFilters: change }
  const status = { options: STATUS_OPTIONS, value: filters.status, onChange: (status: string) => change({ status }) }
  return (
    <>
      <div className="mb-3 flex flex-wrap items-end gap-3">
        <PeriodFilter list={list} type={{ label: 'Durum', ...status }} onClear={() => setFilters(NO_FILTERS)} />
      </div>
      <div className="flex flex-wrap items-center gap-3">
        <PeriodFilter list={list} type={{ label: 'Durum', all: 'Tüm durumlar', ...status }} between="-" />
      </div>
    </>
  )
}

function SortedCustomers() {
  const [sort, setSort] = useState({ by: 'balance', isDescending: true })
  // Cuts before sorting, so both directions show the same four customers. Their balances rise with
  // the id, so descending order gives ids 4, 3, 2, 1.
  const rows = CUSTOMERS.slice(0, 4).toSorted((a, b) => (a.balance - b.balance) * (sort.isDescending ? -1 : 1))
  // Copies the balance column to add the key. Changing it in place would alter the columns that
  // the other tables share.
  const columns = COLUMNS.map(column => (column.header === 'Bakiye' ? { ...column, sortKey: 'balance' } : column))
  return <DataTable label="Borçlular" rows={rows} columns={columns} sort={sort} onSort={setSort} />
}

function MovableCustomers() {
  // `slice` makes an array of its own, so moved rows leave the order of `CUSTOMERS` alone.
  const [rows, setRows] = useState(CUSTOMERS.slice(0, 4))
  return (
    <DataTable
      label="Arama sırası"
      rows={rows}
      columns={COLUMNS}
      onMoveRow={(from, to) => setRows(moveEntry(rows, from, to))}
    />
  )
}

function PagedCustomers() {
  // Keeps the name and not the row's position, so the text below stays right when the page or
  // filter changes.
  const [last, setLast] = useState('')
  // The filter's key `city` is also the name that `loadCustomers` reads.
  const list = usePagedList({
    queryKey: ['kit-customers'],
    shows: [],
    load: loadCustomers,
    initialFilters: { city: '' },
    initialPageSize: 5,
  })
  // The search and city fields stand outside `QueryView`, so they don't depend on what it shows
  // while loading or when nothing matches.
  return (
    <>
      <div className="mb-3 flex gap-3">
        <TextInput
          type="search"
          aria-label="Ara"
          placeholder="Müşteri ara"
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
        <SelectInput
          aria-label="Şehir"
          placeholder="Bütün şehirler"
          options={CITIES.map(city => ({ value: city, label: city }))}
          value={list.filters.city}
          onChange={event => list.setFilters({ city: event.target.value })}
        />
      </div>
      <QueryView query={list.query} empty="Aramanıza uyan müşteri yok">
        {({ items }) => (
          <DataTable
            label="Müşteriler"
            rows={items}
            columns={COLUMNS}
            onRowClick={customer => setLast(customer.name)}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      <p className="text-sm text-faint">Son seçilen: {last || '-'}</p>
    </>
  )
}
