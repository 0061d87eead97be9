import type { ModuleSetting } from '@/services/api/modules'
import { isKioskHiddenPath } from '@/utils/kiosk'
import { ALWAYS_VISIBLE_MODULE_KEYS, canAccessRouteModule, routeModuleKeys } from '@/utils/modules'
import { BUSINESS_MODES_PATH } from '@/utils/paths'
import { normalizeSearchText } from '@/utils/text'
import { FLEET_LINKS, SIDEBAR, type SidebarItem, type SidebarRole } from './menuEntries'
import { ROUTE_MODULE_KEYS } from './routeTable'

export interface ModuleViewer {
  role: SidebarRole
  /** Empty until the settings have loaded: menus then offer every module. */
  moduleSettings: readonly ModuleSetting[]
  hasModuleAccess: (moduleKey: string) => boolean
}

/** All data that decides which entries the menu shows. The route guard decides separately which pages may open. */
export interface MenuViewer extends ModuleViewer {
  /** The business mode whose panel is open: it narrows the menu to its modules. */
  panelMode?: { moduleKeys: readonly string[]; onlineSales: boolean }
  mayEditModes: boolean
  hasCourierFleet: boolean
}

/** In a mode's panel: its modules, online orders while online sales are on, and the settings. */
function inPanelModeScope(path: string, { panelMode }: MenuViewer): boolean {
  if (!panelMode) return true
  const key = ROUTE_MODULE_KEYS.get(path)
  if (!key) return path === '/settings'
  if (ALWAYS_VISIBLE_MODULE_KEYS.has(key)) return true
  if (key === 'online_orders' && panelMode.onlineSales) return true
  return routeModuleKeys(path, key).some(granting => panelMode.moduleKeys.includes(granting))
}

/** Whether the modules of the business, the open mode and an employee's rights let the menu offer a path. */
function menuEntryVisible(path: string, viewer: MenuViewer): boolean {
  if (isKioskHiddenPath(path) || !inPanelModeScope(path, viewer)) return false
  const key = ROUTE_MODULE_KEYS.get(path)
  return !key || isModuleOffered(path, key, viewer)
}

/** Whether the business uses a module that opens the page, and an employee was granted one. */
export function isModuleOffered(path: string, key: string, viewer: ModuleViewer): boolean {
  const { role, moduleSettings, hasModuleAccess } = viewer
  const isCore = ALWAYS_VISIBLE_MODULE_KEYS.has(key)
  if (!isCore && moduleSettings.length === 0) return true
  const isUsed = isCore || routeModuleKeys(path, key).some(granting => isModuleEnabled(moduleSettings, granting))
  return isUsed && (role !== 'staff' || canAccessRouteModule(path, key, hasModuleAccess))
}

export const isModuleEnabled = (settings: readonly ModuleSetting[], key: string) =>
  settings.some(row => row.moduleKey === key && row.isEnabled)

function itemVisible(item: SidebarItem, viewer: MenuViewer): boolean {
  if (!item.roles.includes(viewer.role)) return false
  if (item.to === BUSINESS_MODES_PATH) return viewer.mayEditModes
  if (FLEET_LINKS.items.includes(item)) return viewer.hasCourierFleet
  if (item.always) return true
  if (item.needsModule && !isModuleEnabled(viewer.moduleSettings, item.needsModule)) return false
  return menuEntryVisible(item.to, viewer)
}

type SidebarBlock = (typeof SIDEBAR)[number]

/** The sidebar for one user and one search text, without empty blocks. */
export function visibleSidebar(viewer: MenuViewer, search: string): SidebarBlock[] {
  const wanted = normalizeSearchText(search)
  const found = (block: SidebarBlock, item: SidebarItem) => {
    if (block.kind === 'section' || block.search === 'labels') return normalizeSearchText(item.label).includes(wanted)
    return !block.search || block.search.keywords.includes(wanted)
  }
  return SIDEBAR.map(block => ({
    ...block,
    items: block.items.filter(item => itemVisible(item, viewer) && found(block, item)),
  })).filter(block => block.items.length > 0)
}
