/*
 * Shows the pending callbacks page by page, filtered by due state and by ownership, and lets the
 * viewer call or reschedule from a row. The filters and the page number live in `usePagedList`,
 * which feeds them into the API request. The loaded rows go to the table together with the list's
 * query key and one shared dialer. A row picked for rescheduling is held in the page's state and
 * opens a dialog.
 */
import { useState } from 'react'
import { callCenterApi, type ScheduledCallback } from '@/services/api/callCenter'
import { CallbackStatus } from '@/services/enums/calls'
import { Checkbox } from '@/ui/Checkbox'
import { PageHeader } from '@/ui/PageHeader'
import { CompactPager } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { usePagedList } from '@/ui/usePagedList'
import { useCallDialer } from './call/useCallDialer'
import { CallbackDialog } from './callbacks/CallbackDialog'
import { CallbackTable } from './callbacks/CallbackTable'
import { type Due, DueTabs } from './callbacks/DueTabs'
import { useViewer } from './useViewer'

interface CallbackFilters {
  due: Due
  /** Only callbacks that are assigned to the viewer or to no agent. */
  mine: boolean
}

/** The pending callbacks to all businesses. */
export default function CallbacksPage() {
  // Decides the starting filter: a system administrator begins with everybody's callbacks, any
  // other viewer with `mine` switched on. The checkbox can change it afterwards.
  const viewer = useViewer()
  // One dialer serves all rows. Its dialogs are rendered at the end of the page, and only while no
  // callback is being rescheduled, so the two kinds of dialog don't stack.
  const dialer = useCallDialer()
  const [postponed, setPostponed] = useState<ScheduledCallback>()
  const list = usePagedList<ScheduledCallback, CallbackFilters>({
    queryKey: ['call-center', 'callbacks'],
    shows: ['businesses'],
    // The status is fixed to pending, so a callback that gets another status is gone after the
    // next load.
    load: ({ due, mine, pageNumber: page, pageSize }) =>
      callCenterApi.getCallbacks({
        due,
        mine,
        includeUnassigned: true,
        status: CallbackStatus.Pending,
        page,
        pageSize,
      }),
    initialFilters: { due: 'overdue', mine: !viewer.isSystemAdmin },
    initialPageSize: 25,
    staleTime: 0,
  })
  const { query, filters, setFilters, pager } = list
  return (
    <>
      <PageHeader title="Tekrar Aramalar">
        <Checkbox checked={filters.mine} onChange={event => setFilters({ mine: event.target.checked })}>
          Sadece benimkiler (sahipsizler dahil)
        </Checkbox>
      </PageHeader>
      <DueTabs due={filters.due} hasCounts={filters.mine} onSelect={due => setFilters({ due })} />
      <QueryView query={query} errorTitle="Liste yüklenemedi" empty="Bekleyen tekrar arama yok">
        {({ items }) => (
          <CallbackTable
            callbacks={items}
            queryKey={list.queryKey}
            viewer={viewer}
            dialer={dialer}
            onReschedule={setPostponed}
          />
        )}
      </QueryView>
      <CompactPager {...pager} hasNextPage={query.data?.hasNextPage ?? false} disabled={query.isPlaceholderData} />
      {postponed && (
        <CallbackDialog
          tenantId={postponed.tenantId}
          callback={postponed}
          isSystemAdmin={viewer.isSystemAdmin}
          onClose={() => setPostponed(undefined)}
        />
      )}
      {!postponed && dialer.dialogs}
    </>
  )
}
