import { queryOptions, useQuery } from '@tanstack/react-query'
import { businessModesApi } from '@/services/api/businessModes'
import { moduleSettingsQuery } from '@/services/api/modules'
import { useAuthStore, useOnlineSalesEnabled } from '@/services/session'
import { sidebarRole } from '@/shell/app/menuEntries'
import type { ModuleViewer } from '@/shell/app/menuVisibility'
import { KIOSK_BUILD } from '@/utils/build'
import { normalizeSearchText } from '@/utils/text'
import { useDashboardModeStore } from './modeStore'
import { activeModeModules, filterTiles, isTileVisible, resolveModeConfig } from './modeTiles'
import type { ModeSection } from './tiles'
import { useStable } from './useStable'

const FRESH_MS = 5 * 60_000

/** The business modes that this business can work in. */
export const businessModesQuery = queryOptions({
  queryKey: ['business-modes'],
  queryFn: ({ signal }) => businessModesApi.getAll({ signal }),
  meta: { shows: ['settings'] },
  staleTime: FRESH_MS,
})

/** The data that decides which menu entries the signed-in user sees. */
export function useModuleViewer() {
  const role = useAuthStore(session => sidebarRole(session.user?.role))
  const hasModuleAccess = useAuthStore(session => session.hasModuleAccess)
  // Renders when the owner changes the granted modules: `hasModuleAccess` stays the same function.
  useAuthStore(session => session.allowedModules)
  const settings = useQuery({ ...moduleSettingsQuery(), enabled: role === 'owner' || role === 'staff' })
  const viewer: ModuleViewer = { role, hasModuleAccess, moduleSettings: settings.data ?? [] }
  return { viewer, settings }
}

export const useMayCustomizeModes = () =>
  useAuthStore(
    ({ user, tenant }) =>
      sidebarRole(user?.role) === 'owner' && tenant?.canCustomizeBusinessModes !== false && !KIOSK_BUILD,
  )

interface ModeMenuOptions {
  /** False: the list of modes isn't fetched. A cached one is still used. */
  isWanted?: boolean
  /** Adds the owner's tile "Modül Ekle". */
  offersAddTile?: boolean
}

/** Everything that the active mode offers, before the user's rights narrow it. */
export function useModeMenu({ isWanted = true, offersAddTile = false }: ModeMenuOptions = {}) {
  const active = useDashboardModeStore()
  const mayCustomize = useMayCustomizeModes()
  const hasOnlineSales = useOnlineSalesEnabled()
  const modes = useQuery({ ...businessModesQuery, enabled: isWanted })
  const modules = activeModeModules(active, modes.data ?? [])
  const config = resolveModeConfig(modules, { hasOnlineSales, offersAddTile: offersAddTile && mayCustomize })
  return { modules, config, isPending: modes.isLoading, hasLoaded: modes.isSuccess }
}

/** The tiles that the user may open and whose label holds the search text. */
export function visibleSections(sections: readonly ModeSection[], viewer: ModuleViewer, search = '') {
  const wanted = normalizeSearchText(search)
  return filterTiles(sections, tile => isTileVisible(tile, viewer) && normalizeSearchText(tile.label).includes(wanted))
}

/** Keeps the former array as long as the pages are the same: the tabs then needn't adjust to a new menu. */
export const useStableSections = (sections: ModeSection[]) =>
  useStable(
    sections,
    JSON.stringify(sections.map(({ title, tiles }) => [title, tiles.map(tile => [tile.to, tile.moduleKey])])),
  )
