/*
 * Lists courier orders with source tabs, filters, search and dialogs for creating and assigning.
 * The chosen tab, the filters and the delayed search text are combined by orderListFilter into a
 * server filter and a local test. The server filter drives the query, the local test thins out the
 * page that comes back, and the rest goes to OrderTable. Tab counts and list are polled
 * separately, so either can fail while the other still updates.
 */
import { keepPreviousData, useIsFetching, useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useFilteredList } from '@/alerts/queue/filteredLists'
import { COURIER_ORDER_LIST_KEY, type CourierOrder, courierOrderListQuery } from '@/services/api/courierOrders'
import { COURIER_ORDER_STATUS_LABELS } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { isSame } from '@/utils/mergeEdits'
import { jitteredPollIntervalFn, stopPollingOnClientError } from '@/utils/polling'
import { AssignStaffCourierDialog } from '../order/AssignCourier'
import { NewOrderDialog } from '../order/NewOrderDialog'
import { OrderSettingsButton } from '../order/OrderSettingsButton'
import { SourceTabs, useOrderSource } from '../order/SourceTabs'
import { ALL_SOURCES_TAB, isChannelTab, unmatchedActiveCount } from '../order/tabModel'
import { type ListFilters, NO_FILTERS, orderListFilter, platformOptions } from './listFilter'
import { OrderTable } from './OrderTable'

/**
 * Base intervals in milliseconds: 12 seconds for the tab counts, 30 for the list. Both are built
 * once at module level, so each render passes the same function.
 */
const COUNTS_POLL = stopPollingOnClientError(jitteredPollIntervalFn(12_000))
const LIST_POLL = stopPollingOnClientError(jitteredPollIntervalFn(30_000))
const STATUS_OPTIONS = toSelectOptions(COURIER_ORDER_STATUS_LABELS)

/** Every package order of the business, whatever its source. */
export function OrderList() {
  // Has to run before the filter is built: its tab and split shape the filter, and isReady holds
  // back the list query.
  const source = useOrderSource({ refetchInterval: COUNTS_POLL })
  const [filters, setFilters] = useState(NO_FILTERS)
  // Follows each keystroke so the input stays responsive; the query uses the delayed copy below.
  const [typed, setTyped] = useState('')
  const [isCreating, setCreating] = useState(false)
  // The order whose assign dialog is open, as it was when the button was clicked. Null means
  // closed.
  const [assigned, assign] = useState<CourierOrder | null>(null)
  // Trimmed, so typing just spaces counts as no search.
  const search = useDebouncedValue(typed).trim()
  const { filter, isShown } = orderListFilter(source.tab, source.split, filters, search)
  // The flag is true as soon as a tab, a search text or a changed filter may hide orders. The
  // filters are compared by content, so setting them back by hand counts as unfiltered again.
  useFilteredList('/courier/orders', source.tab !== ALL_SOURCES_TAB || search !== '' || !isSame(filters, NO_FILTERS))
  // No request goes out until the source is ready. With a search text the interval becomes false,
  // which turns polling off. Keeping the previous data leaves the old rows on screen while a
  // changed filter loads.
  const list = useQuery({
    ...courierOrderListQuery(filter),
    enabled: source.isReady,
    // Runs on the result and leaves the cached page as it is. hasMore still describes the server's
    // page: if 200 orders arrive and 150 pass isShown, the notice about older ones can still
    // appear.
    select: page => ({ ...page, items: page.items.filter(isShown) }),
    placeholderData: keepPreviousData,
    refetchInterval: !search && LIST_POLL,
  })
  // The error notice sits inside QueryView's content because a refresh can fail while earlier rows
  // are still held. It takes the place of the notice about the row limit, so the two don't appear
  // together. Filter changes arrive as partial objects and are merged into the current ones.
  return (
    <>
      <PageHeader title="Siparişler">
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni Sipariş
        </Button>
        <OrderSettingsButton />
      </PageHeader>
      <SourceTabs source={source} label="Sipariş kaynağı sekmeleri" />
      <SourceNotices source={source} />
      <Filters
        source={source}
        filters={filters}
        onChange={change => setFilters({ ...filters, ...change })}
        search={typed}
        onSearch={setTyped}
      />
      <QueryView
        query={list}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Siparişler yüklenemedi. Bağlantınızı kontrol edin; sorun sürerse bu ekran için erişim yetkiniz olmayabilir."
        empty={search ? `“${search}” için sipariş bulunamadı.` : 'Sipariş bulunamadı.'}
      >
        {({ items, hasMore }) => (
          <>
            {list.isError && (
              <Notice role="status" tone="red" className="mb-3">
                Liste güncellenemedi (bağlantı ya da yetki sorunu). Gösterilen kayıtlar güncel olmayabilir.
              </Notice>
            )}
            {!list.isError && hasMore && (
              <Notice role="status" tone="amber" className="mb-3">
                Son 200 kayıt gösteriliyor — daha eskisi için tarih aralığını daraltın veya arama yapın.
              </Notice>
            )}
            <RefreshMark />
            {/* The key changes with the filter: that closes the expanded rows. */}
            <OrderTable key={JSON.stringify(filter)} orders={items} onAssign={assign} />
          </>
        )}
      </QueryView>
      {isCreating && <NewOrderDialog onClose={() => setCreating(false)} />}
      {assigned && <AssignStaffCourierDialog order={assigned} onClose={() => assign(null)} />}
    </>
  )
}

/**
 * A thin line above the table during a fetch. A component of its own, so that a poll without changes doesn't render the
 * list.
 */
function RefreshMark() {
  // Query keys match by prefix, so this counts the fetches of every list query under that key,
  // whatever its filter.
  const isFetching = useIsFetching({ queryKey: COURIER_ORDER_LIST_KEY }) > 0
  return <div aria-hidden className={`h-0.5 rounded-full ${isFetching ? 'animate-pulse bg-accent' : ''}`} />
}

function SourceNotices({ source: { tab, counts } }: { source: ReturnType<typeof useOrderSource> }) {
  // Worked out just on the tab for all sources, the one place where these orders are visible.
  // Other tabs use 0, which hides the notice.
  const unmatched = tab === ALL_SOURCES_TAB ? unmatchedActiveCount(counts.data) : 0
  return (
    <div className="mt-3">
      {unmatched > 0 && (
        <Notice role="status" tone="amber" className="mb-3">
          {`${unmatched} aktif sipariş bir bağlantı sekmesine eşlenemedi (bağlantısı belirlenememiş ya da bağlantısı silinmiş olabilir); bunlar yalnızca “Tümü” sekmesinde görünür.`}
        </Notice>
      )}
      {counts.isError && (
        <Notice role="status" tone="red" className="mb-3">
          Sekme sayaçları yüklenemedi (bağlantı ya da yetki sorunu). Rozetler güncel olmayabilir.
        </Notice>
      )}
    </div>
  )
}

/**
 * `onChange` carries just the fields that changed, and the owner merges them: { status: '3' }
 * leaves platform and period alone.
 */
interface FiltersProps {
  source: ReturnType<typeof useOrderSource>
  filters: ListFilters
  onChange: (change: Partial<ListFilters>) => void
  search: string
  onSearch: (text: string) => void
}

/**
 * A channel tab hides the platform choice but doesn't clear it, so the value is still selected on
 * return to another tab. The period filter receives `onChange` as its setter and so goes through
 * the same merge.
 */
const Filters = ({ source: { tab, split }, filters, onChange, search, onSearch }: FiltersProps) => (
  <div className="mb-4 flex flex-wrap items-center gap-3">
    <SelectInput
      aria-label="Durum"
      className="w-44!"
      placeholder="Tümü (Durum)"
      options={STATUS_OPTIONS}
      value={filters.status}
      onChange={event => onChange({ status: event.target.value })}
    />
    {!isChannelTab(tab) && (
      <SelectInput
        aria-label="Platform"
        className="w-44!"
        placeholder="Tümü (Platform)"
        options={platformOptions(split)}
        value={filters.platform}
        onChange={event => onChange({ platform: event.target.value })}
      />
    )}
    <TextInput
      type="search"
      aria-label="Siparişlerde ara"
      placeholder="Sipariş no, müşteri, telefon, adres..."
      className="min-w-60 flex-1"
      value={search}
      onChange={event => onSearch(event.target.value)}
    />
    <PeriodFilter list={{ filters, setFilters: onChange }} between="-" />
  </div>
)
