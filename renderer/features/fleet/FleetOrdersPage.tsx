/*
 * Shows the fleet's orders as a filtered, paged table that can refresh itself. One list object
 * from `useFleetOrders` carries the query and the pager, and the filters, the table and the order
 * window work from that same object. A row opens an order by storing an `OpenOrder` in the page's
 * state, and the window stays mounted until that state is null again.
 */
import { useIsFetching, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { type FleetManagedOrder, fleetApi } from '@/services/api/fleet'
import { refreshSubjects } from '@/services/subjects'
import { Checkbox } from '@/ui/Checkbox'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { RefreshButton } from '@/ui/RefreshButton'
import { usePagedList } from '@/ui/usePagedList'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { FleetPager } from './FleetPager'
import { OrderFilters } from './orders/OrderFilters'
import { OrderTable } from './orders/OrderTable'
import { OrderWindow } from './orders/OrderWindow'
import type { OpenOrder } from './orders/orderDialogProps'

/**
 * Shared by the list and by `RefreshOrders`: the button finds running fetches by this key prefix,
 * without getting the query passed in.
 */
const ORDERS_KEY = ['fleet-managed-orders']
/**
 * The label of the checkbox repeats this interval in words, so the two must change together.
 */
const REFRESH_MS = 15_000

const NO_FILTERS = { status: '', tenantId: '', startDate: '', endDate: '' }

export type FleetOrderList = ReturnType<typeof useFleetOrders>

const useFleetOrders = (refreshesItself: boolean) =>
  usePagedList<FleetManagedOrder, typeof NO_FILTERS>({
    queryKey: ORDERS_KEY,
    shows: ['deliveries'],
    // Empty filters are passed as undefined. The status is tested while it is still a string: "0"
    // is sent as 0, whereas converting "" first would give 0 as well and filter by a status that
    // nobody chose.
    load: ({ search, status, tenantId, startDate, endDate, pageNumber: page, pageSize }) =>
      fleetApi.getManagedOrders({
        status: status ? Number(status) : undefined,
        tenantId: tenantId || undefined,
        search,
        startDate: startDate || undefined,
        endDate: endDate || undefined,
        page,
        pageSize,
      }),
    initialFilters: NO_FILTERS,
    searchDelayMs: 400,
    staleTime: 0,
    refetchInterval: refreshesItself ? jitteredPollIntervalFn(REFRESH_MS) : undefined,
  })

/** The orders of every restaurant for which the fleet delivers. */
export default function FleetOrdersPage() {
  // Unticking the box makes `refetchInterval` undefined, which ends the polling. The refresh
  // button doesn't depend on this state.
  const [refreshesItself, setRefreshing] = useState(true)
  // The setter goes to the table and to the window, so an open window can also replace its own
  // content with another `OpenOrder`.
  const [open, setOpen] = useState<OpenOrder | null>(null)
  const list = useFleetOrders(refreshesItself)
  const { query, pager } = list
  return (
    <>
      <PageHeader title="Filo Siparişleri">
        <Checkbox checked={refreshesItself} onChange={event => setRefreshing(event.target.checked)}>
          Otomatik yenile (15sn)
        </Checkbox>
        <RefreshOrders />
      </PageHeader>
      <OrderFilters list={list} />
      <QueryView
        query={query}
        errorText="Siparişler yüklenirken hata oluştu."
        empty="Bu filtrelere uygun sipariş bulunamadı."
      >
        {({ items }) => <OrderTable orders={items} onOpen={setOpen} />}
      </QueryView>
      {query.data && <FleetPager {...pager} unit="sipariş" />}
      {open && <OrderWindow open={open} list={list} onOpen={setOpen} onClose={() => setOpen(null)} />}
    </>
  )
}

/** A component of its own, so that a poll without changes doesn't render the page. */
function RefreshOrders() {
  const queryClient = useQueryClient()
  const isFetching = useIsFetching({ queryKey: ORDERS_KEY }) > 0
  return <RefreshButton query={{ isFetching, refetch: () => refreshSubjects(queryClient, ['deliveries']) }} />
}
