import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Link } from 'react-router'
import { callCenterApi, callCenterSummaryQuery, type ScheduledCallback } from '@/services/api/callCenter'
import { CallbackStatus } from '@/services/enums/calls'
import { Checkbox } from '@/ui/Checkbox'
import { DataTable } from '@/ui/DataTable'
import { PageHeader } from '@/ui/PageHeader'
import { CompactPager } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { CallbackDueBadge } from './badges'
import { useCallDialer } from './call/useCallDialer'
import { CallbackActions } from './callbacks/CallbackActions'
import { CallbackDialog } from './callbacks/CallbackDialog'
import { formatCallTime } from './callTexts'
import { useBasePath } from './useBasePath'
import { useViewer } from './useViewer'

type Due = 'overdue' | 'today' | 'upcoming'
interface CallbackFilters {
  due: Due
  /** The viewer's own ones and nobody's. */
  mine: boolean
}

/** Who wants to be called again, and when. */
export default function CallbacksPage() {
  const { cardPath } = useBasePath()
  const viewer = useViewer()
  const dialer = useCallDialer()
  const [postponed, setPostponed] = useState<ScheduledCallback>()
  const list = usePagedList<ScheduledCallback, CallbackFilters>({
    queryKey: ['call-center', 'callbacks'],
    shows: ['businesses'],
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
          <DataTable
            label="Tekrar Aramalar"
            rows={items}
            columns={[
              {
                header: 'İşletme',
                cell: ({ tenantId, tenantName, requestedByName }) => (
                  <>
                    <Link to={cardPath(tenantId)} className="font-medium text-accent-ink hover:underline">
                      {tenantName || 'İşletme'}
                    </Link>
                    <span className="block text-faint text-sm">Talep eden: {requestedByName || '-'}</span>
                  </>
                ),
              },
              {
                header: 'Vade',
                cell: callback => (
                  <span
                    className={`flex flex-wrap items-center gap-2 tabular-nums ${callback.isOverdue ? 'font-semibold text-red-ink' : ''}`}
                  >
                    {formatCallTime(callback.dueAt)}
                    <CallbackDueBadge callback={callback} />
                  </span>
                ),
              },
              {
                header: 'Sebep',
                from: 'xl',
                cell: ({ reason }) => (
                  <span className="block max-w-64 truncate" title={reason ?? undefined}>
                    {reason || '-'}
                  </span>
                ),
                note: ({ reason }) => reason,
              },
              { header: 'Atanan', from: 'lg', cell: ({ assignedAgentName }) => assignedAgentName || 'Sahipsiz' },
              {
                header: 'İşlem',
                cell: callback => (
                  <CallbackActions
                    folds
                    callback={callback}
                    tenantName={callback.tenantName}
                    cancelQuestion={`${callback.tenantName || 'İşletme'} için planlanan tekrar arama iptal edilsin mi?`}
                    viewer={viewer}
                    dialer={dialer}
                    onReschedule={() => setPostponed(callback)}
                  />
                ),
              },
            ]}
          />
        )}
      </QueryView>
      <CompactPager {...pager} hasNextPage={query.data?.hasNextPage ?? false} disabled={query.isFetching} />
      {postponed && (
        <CallbackDialog
          tenantId={postponed.tenantId}
          callback={postponed}
          isSystemAdmin={viewer.isSystemAdmin}
          onClose={() => setPostponed(undefined)}
        />
      )}
      {dialer.dialogs}
    </>
  )
}

interface DueTabsProps {
  due: Due
  /** The server counts only what waits for the viewer. */
  hasCounts: boolean
  onSelect: (due: Due) => void
}

function DueTabs({ due, hasCounts, onSelect }: DueTabsProps) {
  const { data } = useQuery({ ...callCenterSummaryQuery, enabled: hasCounts })
  const tab = (key: Due, label: string, count: number | undefined) => ({
    key,
    label,
    badge: hasCounts && count !== undefined && (
      <ToneBadge tone={key === 'overdue' && count > 0 ? 'red' : 'gray'}>{count}</ToneBadge>
    ),
  })
  return (
    <div className="mb-4">
      <TabBar
        ariaLabel="Vade"
        activeTab={due}
        onSelect={onSelect}
        tabs={[
          tab('overdue', 'Geciken', data?.callbacksOverdue),
          tab('today', 'Bugün', data?.callbacksDueToday),
          tab('upcoming', 'Yaklaşan', data?.callbacksUpcoming),
        ]}
      />
    </div>
  )
}
