/*
 * Ties the workspace tabs to the router, the session, the mode's menu and the query cache. The
 * tabs object is created on the first render and given to the components below through the
 * context. From then on it learns of changes through `update`, and acts on the window, the queries
 * and the messages through the callbacks it got at its creation.
 */
import { useQueryClient } from '@tanstack/react-query'
import { type ReactNode, useLayoutEffect, useMemo, useRef, useState } from 'react'
import toast from 'react-hot-toast'
import { useLocation, useNavigate, useNavigationType } from 'react-router'
import { useDashboardModeStore } from '@/modes/modeStore'
import type { ModeSection } from '@/modes/tiles'
import { useStable } from '@/modes/useStable'
import { useAuthStore } from '@/services/session'
import { DASHBOARD_PATH } from '@/utils/paths'
import { markOverduePollingQueriesStale } from '@/utils/polling'
import { HOME_TAB_LABEL, MAX_WORKSPACE_TABS, type TabMenu } from './model'
import { WorkspaceTabsContext } from './navigation'
import { workspaceTabsStorageKey } from './storage'
import { isTabPathRoutable } from './tabRoutes'
import { createWorkspaceTabs } from './workspaceTabs'

const TAB_LIMIT_MESSAGE = `En fazla ${MAX_WORKSPACE_TABS} sekme açabilirsiniz. Yeni bir sekme açmak için önce birini kapatın.`

interface WorkspaceTabsProviderProps extends MenuSource {
  enabled: boolean
  /** The sections are complete: nothing that decides them is still loading. */
  isMenuLoaded: boolean
  children: ReactNode
}

/** Keeps up to eight screens open at once, in step with the window's address. */
export function WorkspaceTabsProvider({ enabled, isMenuLoaded, children, ...source }: WorkspaceTabsProviderProps) {
  const menu = useTabMenu(source)
  // Loaded sections without a single tile don't count as a menu.
  const isMenuReady = isMenuLoaded && source.sections.some(section => section.tiles.length > 0)
  // The key is made from tenant and user, so it follows a change of either.
  const storageKey = useAuthStore(session => workspaceTabsStorageKey(session.tenant?.id, session.user?.id))
  const generation = useDashboardModeStore(store => store.tabSessionEpoch)
  const location = useLocation()
  // React Router reports POP for back and forward, but also for the address the window starts
  // with.
  const isHistoryStep = useNavigationType() === 'POP'
  // The effect below runs whenever this object is a new one, so it is memoized and every value in
  // it must be listed as a dependency.
  const surroundings = useMemo(
    () => ({ enabled, storageKey, menu, isMenuReady, generation, location, isHistoryStep }),
    [enabled, storageKey, menu, isMenuReady, generation, location, isHistoryStep],
  )

  const queryClient = useQueryClient()
  const navigate = useNavigate()
  const navigateWindow = useRef(navigate)
  // The state initializer keeps one tabs object for the provider's lifetime. The context value
  // therefore never changes, and consumers don't render again through it.
  const [tabs] = useState(() =>
    createWorkspaceTabs(surroundings, {
      navigateWindow: (path, options) => navigateWindow.current(path, options),
      isRoutable: isTabPathRoutable,
      beforeSwitch: () => markOverduePollingQueriesStale(queryClient),
      showTabLimit: () => toast.error(TAB_LIMIT_MESSAGE),
    }),
  )
  // A layout effect runs before the browser paints, so the tabs hear of a new address first. It
  // also runs after the first render, with the same surroundings that the tabs were created with.
  useLayoutEffect(() => tabs.update(surroundings), [tabs, surroundings])
  return <WorkspaceTabsContext value={tabs}>{children}</WorkspaceTabsContext>
}

interface MenuSource {
  sections: readonly ModeSection[]
  /** Pages outside the menu that may have a tab. */
  extraRoutes: readonly string[]
  /** Settings pages that open in the tab of "/settings". */
  settingsHubRoutes: readonly string[]
}

function useTabMenu({ sections, extraRoutes, settingsHubRoutes }: MenuSource): TabMenu {
  const pages = sections.flatMap(({ tiles }) => tiles.map(({ to, label }) => [to, label] as const))
  // `pages` is a new array on each render. The memo below hangs on what `useStable` returns, so
  // the menu keeps its identity only as long as that does.
  const source = useStable({ pages, extraRoutes, settingsHubRoutes })
  // A Map keeps the last entry for a key, hence the reversed order: of the tiles A and B for one
  // route, B is entered first and A replaces it. A tile for the dashboard likewise replaces the
  // home label.
  return useMemo(
    () => ({
      routes: new Set([...source.pages.map(([route]) => route), ...source.extraRoutes]),
      hubRoutes: new Set(source.settingsHubRoutes),
      // The first tile of a route names it.
      labels: new Map([[DASHBOARD_PATH, HOME_TAB_LABEL], ...source.pages.toReversed()]),
    }),
    [source],
  )
}
