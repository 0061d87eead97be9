/*
 * Shows the three due ranges of callbacks as tabs, with counts from the call center's summary. The
 * parent holds the chosen tab: it comes in as `due`, and a new choice leaves through `onSelect`.
 */
import { useQuery } from '@tanstack/react-query'
import { callCenterSummaryQuery } from '@/services/api/callCenter'
import { TabBar } from '@/ui/TabBar'
import { ToneBadge } from '@/ui/ToneBadge'

export type Due = 'overdue' | 'today' | 'upcoming'

interface DueTabsProps {
  due: Due
  /** Whether the tabs show counts: the server counts only the viewer's own callbacks. */
  hasCounts: boolean
  onSelect: (due: Due) => void
}

export function DueTabs({ due, hasCounts, onSelect }: DueTabsProps) {
  // A disabled query can still return cached data, which is why `tab` checks `hasCounts` again.
  const { data } = useQuery({ ...callCenterSummaryQuery, enabled: hasCounts })
  // A count of 0 still gets a badge, in gray; only undefined, as before the summary has loaded,
  // hides it.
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
