/*
 * Checks lists from the plain table up to paging, search and filters. `Products` and `Sales`
 * connect `usePagedList` to its inputs: the hook turns search, filters and page into the argument
 * of `load`. The `load` functions work in memory, so the tests can count calls and decide whether
 * an answer comes. Tests of `QueryView` alone pass it a plain query object.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, onTestFinished, test, vi } from 'vitest'
import { type ListPage, normalizePagedList } from '@/services/lists'
import { useOfflineStatus } from '@/services/offline/status'
import { createQueryClient } from '@/services/queryCache'
import { DataTable } from './DataTable'
import { Pagination } from './Pagination'
import { PeriodFilter } from './PeriodFilter'
import { QueryView } from './QueryView'
import { usePagedList } from './usePagedList'

interface Product {
  id: string
  name: string
}

/**
 * Counts from 0, so the last of 45 products is `Ürün 44`.
 */
const products = (count: number): Product[] =>
  Array.from({ length: count }, (_, index) => ({ id: String(index), name: `Ürün ${index}` }))
const COLUMNS = [{ header: 'Ürün', cell: (product: Product) => product.name }]

test('a list of 10,000 rows renders at most 100', () => {
  render(<DataTable label="Ürünler" rows={products(10_000)} columns={COLUMNS} />)
  // With `hidden`, rows outside the accessibility tree count too.
  expect(screen.getAllByRole('row', { hidden: true }).length).toBeLessThanOrEqual(100)
})

test('a row opens by mouse and by keyboard; its own buttons do only their own work', async () => {
  const [open, remove] = [vi.fn(), vi.fn()]
  const actions = {
    header: 'İşlemler',
    isActions: true,
    cell: () => (
      <button type="button" onClick={remove}>
        Sil
      </button>
    ),
  }
  const phone = { header: 'Telefon', cell: () => '0532', from: 'md' as const }
  render(<DataTable label="Ürünler" rows={products(1)} columns={[...COLUMNS, phone, actions]} onRowClick={open} />)
  await userEvent.click(screen.getByRole('button', { name: 'Sil' }))
  expect([open.mock.calls.length, remove.mock.calls.length]).toEqual([0, 1])
  await userEvent.click(screen.getByRole('cell', { name: '0532' }))
  screen.getByRole('button', { name: 'Ürün 0' }).focus()
  await userEvent.keyboard('{Enter}')
  // One call comes from the click on the phone cell and one from Enter on the name. The delete
  // button added none.
  expect(open).toHaveBeenCalledTimes(2)
})

interface Asked {
  search?: string
  pageNumber: number
  pageSize: number
}

function Products({ load }: { load: (asked: Asked) => Promise<ListPage<Product>> }) {
  const list = usePagedList({ queryKey: ['products'], shows: ['products'], load, initialFilters: {} })
  return (
    <>
      <input aria-label="Ara" value={list.search} onChange={event => list.setSearch(event.target.value)} />
      <QueryView query={list.query} empty="Ürün yok">
        {({ items }) => items.map(product => <p key={product.id}>{product.name}</p>)}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

test('a paged list searches once after a pause, starts at page 1 and leaves a page that is gone', async () => {
  let stock = products(45)
  const load = vi.fn(async ({ search = '', pageNumber, pageSize }: Asked) => {
    const found = stock.filter(product => product.name.includes(search))
    // With 20 rows a page, page 3 of 45 products is `slice(40, 60)`, which gives the last 5. Past
    // the end it gives an empty list, while the count stays right.
    const items = found.slice((pageNumber - 1) * pageSize, pageNumber * pageSize)
    return normalizePagedList<Product>({ items, totalCount: found.length }, pageSize)
  })
  const client = createQueryClient()
  render(
    <QueryClientProvider client={client}>
      <Products load={load} />
    </QueryClientProvider>,
  )
  await userEvent.click(await screen.findByRole('button', { name: 'Son sayfa' }))
  expect(await screen.findByText('Ürün 44')).toBeTruthy()
  await userEvent.click(screen.getByRole('button', { name: 'İlk sayfa' }))
  await userEvent.click(screen.getByRole('button', { name: 'Son sayfa' }))
  // Both pages are still fresh.
  expect(load).toHaveBeenCalledTimes(2)

  // Page 3 no longer exists with 25 products. The list has to move to page 2, whose rows are 21 to
  // 25.
  stock = products(25)
  await client.invalidateQueries({ queryKey: ['products'] })
  expect(await screen.findByText('21-25 / 25 kayıt')).toBeTruthy()

  load.mockClear()
  // The three changes follow each other without a pause, so only the last text may be asked for.
  // `Ürün 17` doesn't contain `Ürün 7`, so one product of the 25 matches.
  for (const value of ['Ü', 'Ürün', 'Ürün 7']) fireEvent.change(screen.getByLabelText('Ara'), { target: { value } })
  await waitFor(() => expect(screen.getByText('1-1 / 1 kayıt')).toBeTruthy())
  expect(load).toHaveBeenCalledOnce()
  // The list was on page 2 before the search, where a single result would be out of reach.
  expect(load.mock.calls[0]?.[0]).toMatchObject({ search: 'Ürün 7', pageNumber: 1 })

  fireEvent.change(screen.getByLabelText('Ara'), { target: { value: 'yok' } })
  expect(await screen.findByRole('heading', { name: 'Ürün yok' })).toBeTruthy()
})

test('rows of a list that drops them stay for its next page, and go with another tab', async () => {
  // Page 2 never answers, so whatever shows after the page change is what was kept from page 1.
  const load = async ({ pageNumber, pageSize }: Asked) =>
    pageNumber === 1
      ? normalizePagedList<Product>({ items: products(20), totalCount: 45 }, pageSize)
      : new Promise<never>(() => {})
  const { result, rerender } = renderHook(
    (tab: string) =>
      usePagedList({ queryKey: ['orders', tab], shows: ['documents'], load, initialFilters: {}, dropsRows: true }),
    {
      initialProps: 'purchases',
      wrapper: ({ children }) => <QueryClientProvider client={createQueryClient()}>{children}</QueryClientProvider>,
    },
  )
  await waitFor(() => expect(result.current.query.data?.items).toHaveLength(20))
  act(() => result.current.pager.onPageChange(2))
  expect(result.current.query).toMatchObject({ isPlaceholderData: true, data: { totalCount: 45 } })
  rerender('sales')
  // The tab is part of the query key. Rows of another tab would be wrong here, even as a
  // placeholder.
  expect(result.current.query.data).toBeUndefined()
})

const JUNE = { kind: '', startDate: '2026-06-01', endDate: '2026-06-30' }

function Sales({ load }: { load: (asked: Asked & typeof JUNE) => Promise<ListPage<Product>> }) {
  const list = usePagedList({ queryKey: ['sales'], shows: ['documents'], load, initialFilters: JUNE })
  const options = [{ value: 'return', label: 'İade' }]
  return (
    <>
      <input aria-label="Ara" value={list.search} onChange={event => list.setSearch(event.target.value)} />
      <PeriodFilter
        list={list}
        type={{ label: 'Tür', options: options, value: list.filters.kind, onChange: kind => list.setFilters({ kind }) }}
        required
        onClear={list.clear}
      />
    </>
  )
}

test('a list is filtered by type and period, and always has a period, even after a reset', async () => {
  const load = vi.fn(async () => normalizePagedList<Product>({ items: [], totalCount: 0 }))
  render(
    <QueryClientProvider client={createQueryClient()}>
      <Sales load={load} />
    </QueryClientProvider>,
  )
  // Leaves the field after the change, and returns it so that the test can read what it shows
  // afterwards.
  const type = (label: string, value: string) => {
    const field = screen.getByLabelText<HTMLInputElement>(label)
    fireEvent.change(field, { target: { value } })
    fireEvent.blur(field)
    return field
  }
  type('Tür', 'return')
  type('Bitiş', '2026-06-15')
  // The period is required: an emptied start date falls back to 1 June. The fields show day, month
  // and year, while `load` gets the ISO form.
  expect(type('Başlangıç', '').value).toBe('01.06.2026')
  const asked = { ...JUNE, kind: 'return', endDate: '2026-06-15' }
  // The matcher compares the whole argument list, so the second argument that `load` gets needs a
  // place too.
  await waitFor(() => expect(load).toHaveBeenLastCalledWith(expect.objectContaining(asked), expect.anything()))

  const search = type('Ara', 'Çay')
  fireEvent.click(screen.getByRole('button', { name: 'Temizle' }))
  expect(search.value).toBe('')
  // Clearing returns to the initial filters, so the end date goes from 15 June back to 30 June
  // instead of becoming empty.
  expect(screen.getByLabelText<HTMLInputElement>('Bitiş').value).toBe('30.06.2026')
})

test('a new search shows no result, not even an empty one, until its answer is there', () => {
  const show = (isPlaceholderData: boolean) => (
    <QueryView<string[]>
      query={{ data: [], isError: false, isPlaceholderData, refetch: vi.fn() }}
      loading="Aranıyor"
      empty="“Ayşe” bulunamadı"
    >
      {() => 'satırlar'}
    </QueryView>
  )
  const { container, rerender } = render(show(true))
  // An empty list that is only a placeholder says nothing about the new search. Comparing the
  // whole text shows that no other state is drawn beside the loading one.
  expect(container.textContent).toBe('Aranıyor')
  rerender(show(false))
  expect(container.textContent).toBe('“Ayşe” bulunamadı')
})

test('a list that could not be loaded offers to try again; one that fails later keeps its rows', () => {
  const refetch = vi.fn()
  // `data` decides between the two cases: without it the error takes the place of the rows, with
  // it the rows stay although `isError` is still true.
  const failed = { data: undefined, isError: true, isPlaceholderData: false, refetch }
  const { rerender } = render(
    <QueryView<string[]> query={failed} errorText="Ürünler yüklenemedi">
      {() => 'satırlar'}
    </QueryView>,
  )
  expect(screen.getByText('Ürünler yüklenemedi')).toBeTruthy()
  fireEvent.click(screen.getByRole('button', { name: 'Tekrar Dene' }))
  expect(refetch).toHaveBeenCalledOnce()
  act(() => useOfflineStatus.setState({ online: false }))
  // The status store is shared by the tests here, so the connection must be restored even if an
  // assertion fails.
  onTestFinished(() => useOfflineStatus.setState({ online: true }))
  screen.getByText('Bağlantı yok')
  screen.getByText('Sunucuya ulaşılamıyor. Bağlantı gelince kendiliğinden yenilenir.')
  rerender(<QueryView<string[]> query={{ ...failed, data: ['a'] }}>{() => 'satırlar'}</QueryView>)
  expect(screen.getByText('satırlar')).toBeTruthy()
})
