import { type ReactNode, useState } from 'react'
import { TabActiveProvider } from './TabActive'

interface TabPanelsProps<Tab extends { key: string; label: string }> {
  /** The tabs of the `TabBar`. */
  tabs: readonly Tab[]
  activeTab: Tab['key']
  /** For each panel. */
  className?: string
  children: (tab: Tab) => ReactNode
}

/** Each tab's content is rendered when it is first opened. While hidden, it keeps typed text and fetches nothing. */
export function TabPanels<Tab extends { key: string; label: string }>({
  tabs,
  activeTab,
  className,
  children,
}: TabPanelsProps<Tab>) {
  const [seen, setSeen] = useState<readonly Tab['key'][]>([activeTab])
  if (!seen.includes(activeTab)) setSeen([...seen, activeTab])
  return tabs
    .filter(({ key }) => seen.includes(key))
    .map(tab => (
      <TabActiveProvider key={tab.key} value={tab.key === activeTab}>
        <div role="tabpanel" aria-label={tab.label} hidden={tab.key !== activeTab} className={className}>
          {children(tab)}
        </div>
      </TabActiveProvider>
    ))
}
