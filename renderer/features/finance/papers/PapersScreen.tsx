/*
 * Draws the list of one kind of paper, with its figures, filters, table and dialogs, and takes all
 * that differs between kinds from the `kind` object. A single result of `usePaperList` is shared:
 * the filters write to it, and three of the figures, the table and the pager read from it, so a
 * new search or filter reaches them together. The figure for papers that fall due soon has its own
 * query. The two dialogs are mounted only while the screen's state holds a direction or a chosen
 * paper.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { Download, Upload } from 'lucide-react'
import { useState } from 'react'
import { PaperDirection } from '@/services/enums/finance'
import { Button } from '@/ui/Button'
import { FilterSelect } from '@/ui/FilterSelect'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { formatLira, sumMoney } from '@/utils/money'
import { QueryFigure, thisPageOnly } from '../QueryFigure'
import { NewPaperDialog } from './NewPaperDialog'
import { PaperActionsDialog } from './PaperActionsDialog'
import { PaperTable } from './PaperTable'
import type { Paper, PaperKind } from './paperKind'

const { Received, Given } = PaperDirection
const DIRECTIONS = [
  { value: String(Received), label: 'Alınan' },
  { value: String(Given), label: 'Verilen' },
]
/**
 * The label of the third figure spells out the same number, so the two must change together.
 */
const DAYS_AHEAD = 7

/**
 * The key starts with the kind's own key, such as `checks-maturing`, so cheques and notes don't
 * share a cache entry.
 */
const maturingQuery = ({ key, loadMaturing }: PaperKind) =>
  queryOptions({
    queryKey: [`${key}-maturing`],
    queryFn: () => loadMaturing(DAYS_AHEAD),
    meta: { shows: ['money'] },
    staleTime: 0,
  })

/**
 * The third type argument keeps the whole page type of `kind.load`, which is how `Figures` can
 * read `totalAmount` beside the items.
 */
function usePaperList(kind: PaperKind) {
  return usePagedList<Paper, { direction: string; status: string }, Awaited<ReturnType<PaperKind['load']>>>({
    queryKey: [kind.key],
    shows: ['money'],
    // Select values are strings, and '' means no filter, so it is sent as undefined. The check is
    // made on the string, before `Number`: '0' would still be sent as 0, where a check on the
    // number would drop it.
    load: ({ search: searchTerm, direction, status, pageNumber: page, pageSize }) =>
      kind.load({
        searchTerm,
        direction: direction ? Number(direction) : undefined,
        status: status ? Number(status) : undefined,
        page,
        pageSize,
      }),
    initialFilters: { direction: '', status: '' },
    searchDelayMs: 0,
    staleTime: 0,
  })
}

/** One screen for cheques and promissory notes: both are received or given, and tracked until they are paid. */
export function PapersScreen({ kind }: { kind: PaperKind }) {
  // Null means that the dialog for a new paper is closed. The test below compares with null, so a
  // direction whose number is 0 would open it too.
  const [direction, setDirection] = useState<PaperDirection | null>(null)
  // Holds the row as it was when the user opened it. A later load of the list doesn't replace this
  // object.
  const [chosen, setChosen] = useState<Paper | null>(null)
  const list = usePaperList(kind)
  const { texts } = kind
  return (
    <>
      <PageHeader title={texts.title} subtitle={texts.subtitle}>
        <Button icon={Download} onClick={() => setDirection(Received)}>
          {texts.take}
        </Button>
        <Button look="secondary" icon={Upload} onClick={() => setDirection(Given)}>
          {texts.give}
        </Button>
      </PageHeader>
      <Figures kind={kind} query={list.query} />
      <Filters kind={kind} list={list} />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Liste yüklenemedi"
        empty={texts.empty}
      >
        {({ items }) => <PaperTable kind={kind} papers={items} onOpen={setChosen} />}
      </QueryView>
      {kind.isPaged && <Pagination {...list.pager} />}
      {direction !== null && <NewPaperDialog kind={kind} direction={direction} onClose={() => setDirection(null)} />}
      {chosen && <PaperActionsDialog kind={kind} listed={chosen} onClose={() => setChosen(null)} />}
    </>
  )
}

type List = ReturnType<typeof usePaperList>

/**
 * The sum of the portfolio and the count are worked out from the loaded items, so for a paged kind
 * they cover one page and carry the note that says so. `totalAmount` is taken from the response as
 * it is. The maturing figure ignores the search and the filters.
 */
const Figures = ({ kind, query }: { kind: PaperKind; query: List['query'] }) => {
  const maturing = useQuery(maturingQuery(kind))
  const { texts } = kind
  return (
    <div className="mb-6 grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-4">
      <QueryFigure label={texts.totalAmount} query={query}>
        {({ totalAmount }) => formatLira(totalAmount)}
      </QueryFigure>
      <QueryFigure label="Portföydeki Tutar" query={query} note={thisPageOnly}>
        {({ items }) =>
          formatLira(sumMoney(items.filter(({ isInPortfolio }) => isInPortfolio).map(({ amount }) => amount)))
        }
      </QueryFigure>
      <QueryFigure label="7 Gün İçinde Vadesi Dolan" query={maturing}>
        {papers => `${papers.length} ${texts.unit}`}
      </QueryFigure>
      <QueryFigure label={texts.totalCount} query={query} note={thisPageOnly}>
        {({ items }) => items.length}
      </QueryFigure>
    </div>
  )
}

/**
 * Each select passes only its own field, and relies on `setFilters` to keep the other one.
 */
const Filters = ({ kind, list }: { kind: PaperKind; list: List }) => (
  <div className="mb-4 flex flex-wrap items-center gap-3">
    <TextInput
      type="search"
      aria-label={kind.texts.search}
      placeholder={kind.texts.search}
      className="max-w-md"
      value={list.search}
      onChange={event => list.setSearch(event.target.value)}
    />
    <FilterSelect
      label="Yön"
      hidesLabel
      all="Tüm Yönler"
      options={DIRECTIONS}
      value={list.filters.direction}
      onChange={direction => list.setFilters({ direction })}
      className="w-40"
    />
    <FilterSelect
      label="Durum"
      hidesLabel
      all="Tüm Durumlar"
      options={kind.statusOptions}
      value={list.filters.status}
      onChange={status => list.setFilters({ status })}
      className="w-44"
    />
  </div>
)
