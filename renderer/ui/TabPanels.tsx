import { type ReactNode, useState } from 'react'
import { TabActiveProvider } from './TabActive'

interface TabPanelsProps<Tab extends { key: string; label: string }> {
  /** Those of the `TabBar`. */
  tabs: readonly Tab[]
  activeTab: Tab['key']
  /** Of each panel. */
  className?: string
  children: (tab: Tab) => ReactNode
}

/** What the tabs of a `TabBar` show. Drawn when first looked at, each then stays with all that is typed in it, at rest. */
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
