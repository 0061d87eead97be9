import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { activeCountsQuery } from '@/services/api/courierOrders'
import { TabBar } from '@/ui/TabBar'
import { useShortWait } from '@/ui/useShortWait'
import { readLocal, writeLocal } from '@/utils/localStore'
import type { stopPollingOnClientError } from '@/utils/polling'
import { ALL_SOURCES_TAB, buildSourceTabs, channelSplit, QR_MENU_TAB, type SourceTab, sourceTabTitle } from './tabModel'

interface OrderSourceOptions {
  refetchInterval: ReturnType<typeof stopPollingOnClientError>
  /** Local storage key under which the chosen tab is remembered. Undefined if it isn't. */
  storedAs?: string
}

type ChosenTab = Pick<SourceTab, 'key'> & Partial<SourceTab>

/** The chosen source tab, and the number of open orders of each source. */
export function useOrderSource({ refetchInterval, storedAs }: OrderSourceOptions) {
  const [chosen, setChosen] = useState<ChosenTab>(() => ({
    key: (storedAs && readLocal(storedAs)?.trim()) || ALL_SOURCES_TAB,
  }))
  const counts = useQuery({ ...activeCountsQuery(), refetchInterval })
  const tabs = buildSourceTabs(counts.data, chosen.key, chosen.label ? { ...chosen, label: chosen.label } : undefined)
  const current = tabs.find(({ key }) => key === chosen.key)
  // Remembers the label, so that the tab keeps it if the account is deleted.
  if (current && !current.isOrphan && current.label !== chosen.label) setChosen(current)
  // Only the counts tell whether this server can list the web menu's orders separately.
  const isWaiting = useShortWait(chosen.key === QR_MENU_TAB && !counts.isFetched)
  const choose = (tab: ChosenTab) => {
    setChosen(tab)
    if (storedAs) writeLocal(storedAs, tab.key === ALL_SOURCES_TAB ? null : tab.key)
  }
  return { tab: chosen.key, choose, tabs, counts, split: channelSplit(counts.data), isReady: !isWaiting }
}

interface SourceTabsProps {
  source: ReturnType<typeof useOrderSource>
  label: string
}

export const SourceTabs = ({ source: { tab, tabs, choose }, label }: SourceTabsProps) => (
  <TabBar
    ariaLabel={label}
    tabs={tabs.map(source => ({
      key: source.key,
      label: source.label,
      note: source.platformLabel,
      title: sourceTabTitle(source),
      isDimmed: source.isPassive || source.isOrphan,
      badge: <ActiveCountBadge count={source.count} />,
    }))}
    activeTab={tab}
    onSelect={key => choose(tabs.find(source => source.key === key) ?? { key })}
  />
)

const ActiveCountBadge = ({ count }: { count: number }) => (
  <span
    className={`rounded-full px-2 py-0.5 font-bold text-xs tabular-nums ${count > 0 ? 'bg-red text-on-tone' : 'bg-gray-soft text-gray-ink'}`}
  >
    {count > 99 ? '99+' : count}
  </span>
)
