/*
 * Creates the one workspace object that the tab components share through context, and feeds it
 * with what surrounds it: the user's storage key, the mode's menu and the router's location. Data
 * flows in through `update` whenever one of these changes, and out through the callbacks given at
 * creation, such as navigating or showing the tab limit. The first update has to wait until the
 * router listens to the address.
 */
import { useQueryClient } from '@tanstack/react-query'
import { type ReactNode, useLayoutEffect, useMemo, useRef, useState } from 'react'
import toast from 'react-hot-toast'
import { useLocation, useNavigate, useNavigationType } from 'react-router'
import { refetchPage } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { useSettingsHubRoutes } from '@/shell/app/settingsCards'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import type { ModeSection } from '@/shell/modes/tiles'
import { useMayCustomizeModes } from '@/shell/modes/useModeMenu'
import { useStable } from '@/shell/modes/useStable'
import { BUSINESS_MODES_PATH, DASHBOARD_PATH } from '@/utils/paths'
import { markOverduePollingQueriesStale } from '@/utils/polling'
import { asOwnStep } from '@/utils/presses'
import { HOME_TAB_LABEL, MAX_WORKSPACE_TABS, type TabMenu } from './model'
import { WorkspaceTabsContext } from './navigation'
import { workspaceTabsStorageKey } from './storage'
import { isTabPathRoutable } from './tabRoutes'
import { createWorkspaceTabs } from './workspaceTabs'

/** Routes live in the fragment of the page's address. */
function windowAddress() {
  // `location` is the browser's here, not the router's as in the component below. The text after a
  // second `#` is dropped: `#/a?x=1#b` gives `/a?x=1`. An empty fragment or a bare `/` stands for
  // the dashboard.
  const path = location.hash.slice(1).split('#', 1)[0] ?? ''
  return path === '' || path === '/' ? DASHBOARD_PATH : path
}

const BUSINESS_MODES_LABEL = 'İşletme Modları'
const TAB_LIMIT_MESSAGE = `En fazla ${MAX_WORKSPACE_TABS} sekme açabilirsiniz. Yeni bir sekme açmak için önce birini kapatın.`

interface WorkspaceTabsProviderProps {
  enabled: boolean
  /** The mode's menu: its pages have tabs of their own. */
  sections: readonly ModeSection[]
  /** All data that decides the menu has loaded. */
  isMenuLoaded: boolean
  children: ReactNode
}

/** Keeps up to eight screens open at once, in step with the window's address. */
export function WorkspaceTabsProvider({ enabled, sections, isMenuLoaded, children }: WorkspaceTabsProviderProps) {
  const menu = useTabMenu(sections)
  // A menu without sections counts as not ready, even when its data has loaded.
  const isMenuReady = isMenuLoaded && sections.length > 0
  const storageKey = useAuthStore(session => workspaceTabsStorageKey(session.tenant?.id, session.user?.id))
  const generation = useDashboardModeStore(store => store.tabSessionEpoch)
  const location = useLocation()
  // The router also reports POP for its very first location, not just for steps back and forward.
  const isHistoryStep = useNavigationType() === 'POP'
  // The object keeps its identity until one of its parts changes. The layout effect below depends
  // on it, so a render for another reason doesn't call `update`.
  const surroundings = useMemo(
    () => ({ enabled, storageKey, menu, isMenuReady, generation, location, isHistoryStep }),
    [enabled, storageKey, menu, isMenuReady, generation, location, isHistoryStep],
  )

  const queryClient = useQueryClient()
  const navigate = useNavigate()
  const latestNavigate = useRef(navigate)
  // The state has no setter, so the same workspace object stays for the provider's whole life. It
  // gets the surroundings of the first render here and later ones through `update`.
  const [tabs] = useState(() =>
    createWorkspaceTabs(surroundings, {
      address: windowAddress,
      navigate: (path, options) => asOwnStep(() => latestNavigate.current(path, options)),
      isRoutable: isTabPathRoutable,
      beforeSwitch: () => markOverduePollingQueriesStale(queryClient),
      refetchPage,
      // The fixed id makes repeated attempts reuse one message instead of stacking several.
      showTabLimit: () => toast.error(TAB_LIMIT_MESSAGE, { id: 'tab-limit' }),
    }),
  )
  // The router listens to the address from the end of the first commit on. It would miss a path written before that.
  const [isRouterListening, setRouterListening] = useState(false)
  // Setting state in a layout effect renders again before the browser paints, so the first
  // `update` isn't visibly delayed.
  useLayoutEffect(() => setRouterListening(true), [])
  useLayoutEffect(() => {
    if (isRouterListening) tabs.update(surroundings)
  }, [isRouterListening, tabs, surroundings])
  return <WorkspaceTabsContext value={tabs}>{children}</WorkspaceTabsContext>
}

function useTabMenu(sections: readonly ModeSection[]): TabMenu {
  const mayCustomizeModes = useMayCustomizeModes()
  // The arrays are built anew in each render, but `useStable` compares them as text. Equal pages
  // thus keep the former menu, and the workspace isn't updated for nothing.
  const source = useStable({
    pages: sections.flatMap(({ tiles }) => tiles.map(({ to, label }) => [to, label] as const)),
    hubRoutes: useSettingsHubRoutes(),
  })
  // A Map keeps the last value of a repeated key, hence the reversal: tiles X and Y for one page
  // are entered as Y, then X, and X stays. The dashboard always has a label, but is among `routes`
  // only if a tile leads to it.
  return useMemo(() => {
    // If several tiles lead to a page, the first one names it.
    const labels = new Map(source.pages.toReversed())
    // This entry also puts the page among `routes`, and it replaces the label of a tile with the
    // same path.
    if (mayCustomizeModes) labels.set(BUSINESS_MODES_PATH, BUSINESS_MODES_LABEL)
    return {
      routes: new Set(labels.keys()),
      hubRoutes: new Set(source.hubRoutes),
      labels: new Map([[DASHBOARD_PATH, HOME_TAB_LABEL], ...labels]),
    }
  }, [source, mayCustomizeModes])
}
