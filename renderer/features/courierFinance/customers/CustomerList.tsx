/*
 * Shows the customer list with its group tabs, search, sorting and pager. Choices go up through
 * onChange and come back as new state and a new answer, while the search text is held here until
 * the typing pauses. Once the answer to the present request is in, an effect corrects a page
 * number that lies past the end. If there are no customers to show, the message is picked by
 * search and tab.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { Users } from 'lucide-react'
import { useEffect, useEffectEvent } from 'react'
import type { CustomerFigures, CustomerList as List } from '@/services/api/courierReports'
import { EmptyState } from '@/ui/EmptyState'
import { FormField } from '@/ui/FormField'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TabBar } from '@/ui/TabBar'
import { TextInput } from '@/ui/TextInput'
import { formatInteger } from '@/utils/numbers'
import { CustomerPager, CustomerTable } from './CustomerTable'
import { ReportErrorBox } from './ReportErrorBox'
import {
  LONGEST_SEARCH,
  normalizeSearch,
  pageCount,
  type ReportState,
  SEGMENT_TABS,
  type SegmentTab,
  SORTS,
} from './reportUrl'
import { useTypedValue } from './useTypedValue'

interface CustomerListProps {
  state: ReportState
  /**
   * Belongs to another request than the list and can be missing while the list is there. The tabs
   * then have no count.
   */
  figures?: CustomerFigures | null
  list: UseQueryResult<List>
  /** Why the "atRisk" tab must be empty for this period. Null if it can have customers. */
  atRiskHint: string | null
  onChange: (change: Partial<ReportState>) => void
  onRetry: () => void
  onOpen: (orderId: string) => void
}

/**
 * Names the figure that each tab shows in its badge. The satisfies check makes the compiler ask
 * for an entry when SegmentTab grows, and refuse a name that is not a key of CustomerFigures.
 */
const COUNTS = {
  all: 'customerCount',
  new: 'newCustomerCount',
  returning: 'returningCustomerCount',
  loyal: 'loyalCustomerCount',
  atRisk: 'atRiskCustomerCount',
} as const satisfies Record<SegmentTab, keyof CustomerFigures>

export function CustomerList({ state, figures, list, atRiskHint, onChange, onRetry, onOpen }: CustomerListProps) {
  const { data, isError, error, isPlaceholderData } = list
  const total = data?.totalCount ?? 0
  // Placeholder data carries the total of an earlier request. Judging the page by it could move
  // the user to the wrong page, so only a fresh answer counts as current.
  useLastPage({ page: state.page, total, isCurrent: data !== undefined && !isPlaceholderData }, page =>
    onChange({ page }),
  )
  // For "atRisk" the tab title gives the reason why the group must be empty, if there is one, and
  // otherwise the usual hint. The error box replaces the table only when there is no data at all,
  // so a failed refetch leaves the rows in place.
  return (
    <section className="mb-4 rounded-lg border border-line bg-surface p-4">
      <TabBar
        ariaLabel="Müşteri grupları"
        tabs={SEGMENT_TABS.map(({ key, label, hint }) => ({
          key,
          label,
          title: (key === 'atRisk' && atRiskHint) || hint,
          badge: figures && <CountPill count={figures[COUNTS[key]]} />,
        }))}
        activeTab={state.segment}
        onSelect={segment => onChange({ segment })}
      />
      {atRiskHint && <p className="mt-2 text-faint text-sm">{atRiskHint}</p>}
      <div className="my-4 flex flex-wrap items-end gap-3">
        <SearchField search={state.search} onSearch={search => onChange({ search })} />
        <FormField label="Sırala">
          <SelectInput
            options={SORTS.map(({ key, label }) => ({ value: key, label }))}
            value={state.sort}
            onChange={event => {
              // The select gives a plain string. Looking it up in SORTS yields the typed key and
              // ignores a value that is not on offer.
              const chosen = SORTS.find(({ key }) => key === event.target.value)
              if (chosen) onChange({ sort: chosen.key })
            }}
          />
        </FormField>
      </div>
      {!data && isError ? (
        <ReportErrorBox error={error} part="list" onRetry={onRetry} onFirstPage={() => onChange({ page: 1 })} />
      ) : (
        <QueryView query={list} loading={<PageLoader />} empty={<NoCustomers state={state} atRiskHint={atRiskHint} />}>
          {({ items = [] }) => (
            <>
              <CustomerTable customers={items} onOpen={onOpen} />
              <CustomerPager page={state.page} total={total} onPage={page => onChange({ page })} />
            </>
          )}
        </QueryView>
      )}
    </section>
  )
}

/** Takes the text colour of its tab, so that it is readable whether the tab is chosen or not. */
const CountPill = ({ count }: { count?: number }) => (
  <span className="rounded-full border border-current px-2 text-xs tabular-nums">{formatInteger(count)}</span>
)

interface ShownPage {
  page: number
  total: number
  /** False while the answer to an earlier request is shown. */
  isCurrent: boolean
}

/** Opens the last page if the address names a page that no longer exists. */
function useLastPage({ page, total, isCurrent }: ShownPage, onPage: (page: number) => void) {
  // An effect event calls the newest onPage without being a dependency. CustomerList makes a new
  // callback at each render, and this must not run the effect again.
  const goTo = useEffectEvent(onPage)
  const last = pageCount(total)
  // If pageCount gives 3, page 7 is beyond the end and the effect opens page 3, which is no longer
  // beyond, so it comes to rest after one move. A total of 0 is left alone, since there is no page
  // with rows to go to.
  const isBeyond = isCurrent && total > 0 && page > last
  useEffect(() => {
    if (isBeyond) goTo(last)
  }, [isBeyond, last])
}

/**
 * Counted in milliseconds from the last change: keys at 0, 200 and 400 lead to one search at about
 * 750.
 */
const SEARCH_PAUSE_MS = 350

/**
 * Compares the texts in their normalized form, so an edit that normalizeSearch evens out does not
 * start a new search.
 */
const sameSearch = (a: string, b: string) => normalizeSearch(a) === normalizeSearch(b)

/** Searches when the typing pauses, not at each key press. */
function SearchField({ search, onSearch }: { search: string; onSearch: (search: string) => void }) {
  const { text, type, send } = useTypedValue(search, sameSearch, onSearch)
  // Reads the text and the address as they are when the timer fires. The comparison is needed
  // because a timer also starts on mount and after each sent search. Without it, opening an
  // address with page 3 would send the unchanged search again, and the page's change callback
  // would go back to page 1.
  const ask = useEffectEvent(() => {
    if (!sameSearch(text, search)) send(text)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: each key, and each new address, begins the pause anew
  useEffect(() => {
    const pause = setTimeout(() => ask(), SEARCH_PAUSE_MS)
    // React runs this before the next effect and on unmount, so at most one timer is waiting and
    // none fires after the field is gone.
    return () => clearTimeout(pause)
  }, [text, search])
  return (
    <TextInput
      type="search"
      aria-label="İsim veya telefon ile ara"
      placeholder="İsim veya telefon"
      maxLength={LONGEST_SEARCH}
      className="max-w-80"
      value={text}
      onChange={event => type(event.target.value)}
    />
  )
}

const NO_ORDERS = 'Seçilen dönemde müşteri bilgisi taşıyan paket sipariş bulunmuyor.'

/**
 * The order of the tests matters. A search comes first, since a text without matches says nothing
 * about the period or the group. Next comes the tab with all customers, and only then a single
 * group.
 */
function NoCustomers({ state: { search, segment }, atRiskHint }: Pick<CustomerListProps, 'state' | 'atRiskHint'>) {
  if (search)
    return (
      <EmptyState
        icon={Users}
        title="Aramanızla eşleşen müşteri yok"
        description="İsmi ya da telefonu farklı yazmayı deneyin."
      />
    )
  if (segment === 'all')
    return <EmptyState icon={Users} title="Bu dönemde tanınan müşteri yok" description={NO_ORDERS} />
  // False or null here makes the description below fall back to the general text.
  const hint = segment === 'atRisk' && atRiskHint
  return <EmptyState icon={Users} title="Bu grupta müşteri yok" description={hint || NO_ORDERS} />
}
