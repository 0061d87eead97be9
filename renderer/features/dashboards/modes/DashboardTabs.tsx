import type { LucideIcon } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { TabBar } from '@/ui/TabBar'
import { writeLocal } from '@/utils/localStore'
import { readStoredChoice } from '@/utils/storedChoices'
import { ModeDashboardMessage } from './DashboardBoxes'

interface DashboardTab<Key extends string> {
  key: Key
  label: string
  icon?: LucideIcon
  /** Keys of the modules whose data the tab shows. Users who may open none of them don't see the tab. */
  modules: readonly string[]
}

export const reachesAny = (moduleKeys: ReadonlySet<string>, modules: readonly string[]) =>
  modules.some(key => moduleKeys.has(key))

export const offeredTabs = <Key extends string>(
  tabs: readonly DashboardTab<Key>[],
  moduleKeys: ReadonlySet<string>,
): DashboardTab<Key>[] => tabs.filter(({ modules }) => reachesAny(moduleKeys, modules))

interface DashboardTabsProps<Key extends string> {
  /** Theme of the mode. This computer remembers the last opened tab of each theme. */
  theme: string
  label: string
  tabs: readonly DashboardTab<Key>[]
  moduleKeys: ReadonlySet<string>
  /** Shown to users who may open none of the tabs. */
  noAccess: string
  /** Shown above the tabs, whichever is open. */
  header?: ReactNode
  /** Renders the open tab. The others aren't rendered, so they fetch nothing. */
  children: (tab: Key) => ReactNode
}

export function DashboardTabs<Key extends string>(props: DashboardTabsProps<Key>) {
  const { theme, label, tabs, moduleKeys, noAccess, header, children } = props
  const storedAs = `modeDashboardTab:${theme}`
  const [chosen, choose] = useState(() =>
    readStoredChoice(
      storedAs,
      tabs.map(({ key }) => key),
    ),
  )
  const offered = offeredTabs(tabs, moduleKeys)
  const active = offered.find(({ key }) => key === chosen) ?? offered[0]
  if (!active) return <ModeDashboardMessage text={noAccess} />
  return (
    <div className="flex min-w-0 flex-col gap-4">
      {header}
      <TabBar
        ariaLabel={label}
        tabs={offered}
        activeTab={active.key}
        onSelect={key => {
          choose(() => key)
          writeLocal(storedAs, key)
        }}
      />
      {children(active.key)}
    </div>
  )
}
