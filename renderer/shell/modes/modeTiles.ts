import type { BusinessMode } from '@/services/api/businessModes'
import { isModuleOffered, type ModuleViewer } from '@/shell/app/menuVisibility'
import { KIOSK_BUILD } from '@/utils/build'
import { isKioskHiddenPath } from '@/utils/kiosk'
import { ALWAYS_VISIBLE_MODULE_KEYS, routeModuleKeys } from '@/utils/modules'
import {
  ADD_MODULE_TILE,
  addTiles,
  isModeThemeKey,
  MODE_CONFIGS,
  MODE_TILE_CATALOGUE,
  type ModeConfig,
  type ModeSection,
  type ModeTile,
} from './tiles'

/** Decides which tiles a business mode has. `isTileVisible` decides which of them a user sees. */

/** Modes of this theme show only the modules that they name, and never the online shop. */
const STRICT_THEME = 'quick_restaurant'
const ONLINE_SALES_MODULE = 'online_orders'

interface ModeModules {
  themeKey: string | null
  allKeys: readonly string[]
  /** The modules to which the mode's tiles are limited. Null if the mode has all tiles of its theme. */
  filterKeys: ReadonlySet<string> | null
}

/** Null when the list names only modules that every mode shows: that limits nothing. */
export const modeFilterKeySet = (keys: readonly string[]): ReadonlySet<string> | null =>
  keys.some(key => key && !ALWAYS_VISIBLE_MODULE_KEYS.has(key)) ? new Set(keys) : null

interface ActiveMode {
  mode: string | null
  activeModeId: string | null
  activeModuleKeys: readonly string[]
}

/** A ready-made mode shows all tiles of its theme. One that the business made shows the modules that it chose. */
export function activeModeModules(
  active: ActiveMode,
  modes: readonly BusinessMode[],
  kiosk = KIOSK_BUILD,
): ModeModules {
  const row = modes.find(mode => mode.id === active.activeModeId)
  const allKeys = row ? (row.moduleKeys ?? []) : active.activeModuleKeys
  const isLimited = row
    ? kiosk || !row.isBuiltIn || row.themeKey === STRICT_THEME
    : active.mode === 'custom' || active.mode === STRICT_THEME
  return { themeKey: active.mode, allKeys, filterKeys: isLimited ? modeFilterKeySet(allKeys) : null }
}

export const filterTiles = (sections: readonly ModeSection[], keep: (tile: ModeTile) => boolean): ModeSection[] =>
  sections.map(({ title, tiles }) => ({ title, tiles: tiles.filter(keep) })).filter(({ tiles }) => tiles.length > 0)

interface ModeExtras {
  hasOnlineSales: boolean
  /** Adds the owner's tile "Modül Ekle". */
  offersAddTile: boolean
}

/** The tiles of the mode's theme, limited to its modules, and a tile for each module that the theme has none for. */
export function resolveModeConfig(modules: ModeModules, { hasOnlineSales, offersAddTile }: ModeExtras): ModeConfig {
  const { themeKey, allKeys, filterKeys } = modules
  const base = MODE_CONFIGS[isModeThemeKey(themeKey) ? themeKey : 'custom']
  const always = new Set([...ALWAYS_VISIBLE_MODULE_KEYS, ''])
  const wanted = new Set(allKeys)
  if (hasOnlineSales && themeKey !== STRICT_THEME) {
    always.add(ONLINE_SALES_MODULE)
    wanted.add(ONLINE_SALES_MODULE)
  }
  const sections = filterTiles(
    base.sections,
    ({ to, moduleKey }) =>
      !filterKeys || always.has(moduleKey) || routeModuleKeys(to, moduleKey).some(key => filterKeys.has(key)),
  )
  const covered = new Set([
    '',
    ...(base.panelModuleKeys ?? []),
    ...sections.flatMap(({ tiles }) => tiles.map(tile => tile.moduleKey)),
  ])
  const extras = filterTiles(
    MODE_TILE_CATALOGUE,
    ({ to, moduleKey }) => wanted.has(moduleKey) && !covered.has(moduleKey) && !isKioskHiddenPath(to),
  )
  return { ...base, sections: addTiles(sections, offersAddTile ? [...extras, ADD_MODULE_TILE] : extras) }
}

/** Whether the user's menu contains a tile. */
export const isTileVisible = (
  { to, moduleKey, roles }: Pick<ModeTile, 'to' | 'moduleKey' | 'roles'>,
  viewer: ModuleViewer,
) =>
  !isKioskHiddenPath(to) && roles.includes(viewer.role) && (moduleKey === '' || isModuleOffered(to, moduleKey, viewer))

interface ReachOptions {
  filterKeys: ReadonlySet<string> | null
  panelModuleKeys?: readonly string[]
  /** Whether the user has a module that no visible tile stands for. By default the user has all of them. */
  hasModule?: (moduleKey: string) => boolean
}

/** The modules that a mode reaches: those of its tiles, and those that it names without a tile of their own. */
export function collectModeModuleKeys(
  sections: readonly ModeSection[],
  { filterKeys, panelModuleKeys = [], hasModule = () => true }: ReachOptions,
): ReadonlySet<string> {
  const isNamed = (key: string) => filterKeys?.has(key) === true && hasModule(key)
  const tileKeys = sections
    .flatMap(({ tiles }) => tiles)
    // A page that several modules open doesn't tell which of them the mode has.
    .filter(({ to, moduleKey }) => routeModuleKeys(to, moduleKey).length === 1 || isNamed(moduleKey))
    .map(tile => tile.moduleKey)
  return new Set([...panelModuleKeys.filter(isNamed), ...tileKeys].filter(Boolean))
}
