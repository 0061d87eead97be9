import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { activeCountsQuery } from '@/services/api/courierOrders'
import { TabBar } from '@/ui/TabBar'
import { useShortWait } from '@/ui/useShortWait'
import { readLocal, writeLocal } from '@/utils/localStore'
import type { stopPollingOnClientError } from '@/utils/polling'
import { ALL_SOURCES, buildSourceTabs, channelSplit, QR_MENU, type SourceTab, sourceTabTitle } from './tabModel'

interface OrderSourceOptions {
  refetchInterval: ReturnType<typeof stopPollingOnClientError>
  /** Where this computer remembers the choice. */
  storedAs?: string
}

type ChosenTab = Pick<SourceTab, 'key'> & Partial<SourceTab>

/** The source whose orders are shown, and how many each has open. */
export function useOrderSource({ refetchInterval, storedAs }: OrderSourceOptions) {
  const [chosen, setChosen] = useState<ChosenTab>(() => ({
    key: (storedAs && readLocal(storedAs)?.trim()) || ALL_SOURCES,
  }))
  const counts = useQuery({ ...activeCountsQuery(), refetchInterval })
  const tabs = buildSourceTabs(counts.data, chosen.key, chosen.label ? { ...chosen, label: chosen.label } : undefined)
  const current = tabs.find(({ key }) => key === chosen.key)
  // Should its account be deleted, the tab keeps its name.
  if (current && !current.isOrphan && current.label !== chosen.label) setChosen(current)
  // Only the counts say whether the menu's orders can be asked for by themselves.
  const isWaiting = useShortWait(chosen.key === QR_MENU && !counts.isFetched)
  const choose = (tab: ChosenTab) => {
    setChosen(tab)
    if (storedAs) writeLocal(storedAs, tab.key === ALL_SOURCES ? null : tab.key)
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
      badge: <ActiveCount count={source.count} />,
    }))}
    activeTab={tab}
    onSelect={key => choose(tabs.find(source => source.key === key) ?? { key })}
  />
)

const ActiveCount = ({ count }: { count: number }) => (
  <span
    className={`rounded-full px-2 py-0.5 font-bold text-xs tabular-nums ${count > 0 ? 'bg-red text-on-tone' : 'bg-gray-soft text-gray-ink'}`}
  >
    {count > 99 ? '99+' : count}
  </span>
)
