import { fieldsOf, isRecord, parseJson } from '@/utils/foreignData'
import { DASHBOARD_PATH, isPublicPath, pathnameOf, removeQueryParams, SETTINGS_HUB_PATH } from '@/utils/paths'
import { BACK_TABLE_QUERY_PARAM, TABLE_QUERY_PARAM } from '@/utils/tableLinks'

/**
 * The open tabs as plain values. An operation that changes nothing returns the object that it was given: the tabs are
 * then neither rendered nor stored again.
 */

export const MAX_WORKSPACE_TABS = 8
export const HOME_TAB_LABEL = 'Anasayfa'
const FALLBACK_TAB_LABEL = 'Sayfa'
/** Opened for a user who has no tabs yet, as far as the mode's menu offers them. */
const DEFAULT_TAB_PATHS = [DASHBOARD_PATH, '/cashier', '/resto-orders', '/kitchen']
const PATH_MAX_LENGTH = 512
const TEXT_MAX_LENGTH = 80

export interface WorkspaceTab {
  id: string
  /** The current route of the tab's own router, with query and fragment. */
  path: string
  label: string
  /** Milliseconds since the epoch. */
  activatedAt: number
}

export interface WorkspaceTabs {
  /** From left to right, never empty. */
  tabs: readonly WorkspaceTab[]
  activeId: string
}

/** The pages that the business mode offers. They decide to which tab a path belongs. */
export interface TabMenu {
  /** Pages that have a tab of their own. */
  routes: ReadonlySet<string>
  /** Settings pages that open in the tab of "/settings". */
  hubRoutes: ReadonlySet<string>
  labels: ReadonlyMap<string, string>
}

/** Only a valid path may open a tab or leave one: it can't lead out of the program. */
export function isValidTabPath(path: unknown): path is string {
  if (typeof path !== 'string' || path.length > PATH_MAX_LENGTH || !/^\/[^\s\p{Cc}]*$/u.test(path)) return false
  const pathname = pathnameOf(path)
  return pathname === '/' || pathname.replace(/\/$/, '').slice(1).split('/').every(isValidSegment)
}

const isValidSegment = (segment: string) => /^[^\\:]+$/.test(segment) && !/^(\.|%2e){1,2}$/i.test(segment)

const isShortText = (text: unknown): text is string =>
  typeof text === 'string' && text.length > 0 && text.length <= TEXT_MAX_LENGTH

let tabsMade = 0

function createWorkspaceTab(path: string, label: string): WorkspaceTab {
  const now = Date.now()
  tabsMade++
  const id = `tab-${now.toString(36)}-${tabsMade}-${Math.random().toString(36).slice(2, 8)}`
  return { id, path, label, activatedAt: now }
}

export const activeWorkspaceTab = ({ tabs, activeId }: WorkspaceTabs) =>
  tabs.find(tab => tab.id === activeId) ?? tabs[0]

export const canOpenMoreTabs = ({ tabs }: WorkspaceTabs) => tabs.length < MAX_WORKSPACE_TABS

/** The page whose tab shows a path: itself, "/settings" for the pages behind it, or the nearest page above. */
export function resolveTabOwnerRoute(path: string, { routes, hubRoutes }: TabMenu): string | undefined {
  const pathname = pathnameOf(path)
  if (pathname === DASHBOARD_PATH || routes.has(pathname)) return pathname
  if (routes.has(SETTINGS_HUB_PATH) && hubRoutes.has(pathname)) return SETTINGS_HUB_PATH
  for (let end = pathname.lastIndexOf('/'); end > 0; end = pathname.lastIndexOf('/', end - 1)) {
    const above = pathname.slice(0, end)
    if (routes.has(above)) return above
  }
}

const ownerRouteLabel = (path: string, menu: TabMenu) => menu.labels.get(resolveTabOwnerRoute(path, menu) ?? '')

export const tabLabel = (path: string, menu: TabMenu) => ownerRouteLabel(path, menu) ?? FALLBACK_TAB_LABEL

/** The tab that shows the page of a path. Of several tabs the visible one counts, else the one seen last. */
function findOwningTab(state: WorkspaceTabs, path: string, menu: TabMenu): WorkspaceTab | undefined {
  const pageOf = (place: string) => resolveTabOwnerRoute(place, menu) ?? pathnameOf(place)
  const page = pageOf(path)
  const owners = state.tabs.filter(tab => pageOf(tab.path) === page)
  const active = activeWorkspaceTab(state)
  return owners.find(tab => tab === active) ?? owners.toSorted((a, b) => b.activatedAt - a.activatedAt)[0]
}

export function openWorkspaceTab(state: WorkspaceTabs, path: string, label: string): WorkspaceTabs {
  if (!canOpenMoreTabs(state)) return state
  const tab = createWorkspaceTab(path, label)
  return { tabs: [...state.tabs, tab], activeId: tab.id }
}

/** When the visible tab closes, its right neighbour shows, or the left one if there is none. */
export function closeWorkspaceTab(state: WorkspaceTabs, id: string): WorkspaceTabs {
  const index = state.tabs.findIndex(tab => tab.id === id)
  if (index < 0 || state.tabs.length === 1) return state
  const tabs = state.tabs.toSpliced(index, 1)
  const next = tabs[index] ?? tabs.at(-1)
  return { tabs, activeId: id === activeWorkspaceTab(state)?.id && next ? next.id : state.activeId }
}

const replaceTab = (state: WorkspaceTabs, tab: WorkspaceTab): WorkspaceTabs => ({
  ...state,
  tabs: state.tabs.map(other => (other.id === tab.id ? tab : other)),
})

export function selectWorkspaceTab(state: WorkspaceTabs, id: string): WorkspaceTabs {
  const tab = state.tabs.find(other => other.id === id)
  if (!tab || id === state.activeId) return state
  return { ...replaceTab(state, { ...tab, activatedAt: Date.now() }), activeId: id }
}

function moveTab(state: WorkspaceTabs, id: string, path: string, label?: string): WorkspaceTabs {
  const tab = state.tabs.find(other => other.id === id)
  if (!tab || (tab.path === path && (label ?? tab.label) === tab.label)) return state
  return replaceTab(state, { ...tab, path, label: label ?? tab.label })
}

/** For a move of a tab's own router: the tab gets the new path and the name of its page. */
export const updateWorkspaceTabPath = (state: WorkspaceTabs, id: string, path: string, menu: TabMenu) =>
  moveTab(state, id, path, ownerRouteLabel(path, menu))

/** Shows a path in the tab that owns it or in a new one; null when that would be one tab too many. */
export function focusOrOpenTab(state: WorkspaceTabs, path: string, label: string, menu: TabMenu): WorkspaceTabs | null {
  const owner = findOwningTab(state, path, menu)
  if (owner) return selectWorkspaceTab(moveTab(state, owner.id, path), owner.id)
  return canOpenMoreTabs(state) ? openWorkspaceTab(state, path, label) : null
}

/** A set of tab ids, or an object that works like one. */
export type TabIds = { has: (id: string) => boolean }

/**
 * As `focusOrOpenTab`, but at the limit the hidden tab that was seen longest ago closes. Null if all hidden tabs have
 * unsaved changes. If a hidden tab shows the same page as the visible one, the home page opens in the visible tab, unless
 * that has unsaved changes: the home page's tiles lead away in its own tab, so each way back would else add a tab.
 */
export function focusOrOpenTabEvicting(
  state: WorkspaceTabs,
  path: string,
  label: string,
  menu: TabMenu,
  changed: TabIds,
): WorkspaceTabs | null {
  const active = activeWorkspaceTab(state)
  const hidden = state.tabs.filter(tab => tab !== active)
  if (path === DASHBOARD_PATH && active && !changed.has(active.id) && !findOwningTab(state, path, menu)) {
    const page = pathnameOf(active.path)
    if (hidden.some(tab => pathnameOf(tab.path) === page)) return moveTab(state, active.id, path, label)
  }
  const next = focusOrOpenTab(state, path, label, menu)
  if (next) return next
  const [oldest] = hidden.filter(tab => !changed.has(tab.id)).toSorted((a, b) => a.activatedAt - b.activatedAt)
  return oldest ? openWorkspaceTab(closeWorkspaceTab(state, oldest.id), path, label) : null
}

const startWith = (tabs: WorkspaceTab[]): WorkspaceTabs => ({ tabs, activeId: tabs[0]?.id ?? '' })

/** Default pages that `shown` already has keep their tab, and with it everything that the user has begun there. */
export const defaultWorkspaceTabs = (menu: TabMenu, shown?: WorkspaceTabs | null): WorkspaceTabs =>
  startWith(
    DEFAULT_TAB_PATHS.filter(path => path === DASHBOARD_PATH || menu.routes.has(path)).map(
      path => shown?.tabs.find(tab => tab.path === path) ?? createWorkspaceTab(path, tabLabel(path, menu)),
    ),
  )

function keepTabs(state: WorkspaceTabs, keep: (tab: WorkspaceTab) => boolean): WorkspaceTabs | null {
  const tabs = state.tabs.filter(keep)
  if (tabs.length === state.tabs.length) return state
  if (tabs.length === 0) return null
  return tabs.some(tab => tab.id === state.activeId) ? { ...state, tabs } : startWith(tabs)
}

/**
 * Closes the tabs of pages that the menu no longer has, unless they have unsaved changes. A menu without routes hasn't
 * loaded yet.
 */
export function pruneTabsToMenu(state: WorkspaceTabs, menu: TabMenu, changed: TabIds = new Set()): WorkspaceTabs {
  if (menu.routes.size === 0) return state
  return (
    keepTabs(state, tab => changed.has(tab.id) || resolveTabOwnerRoute(tab.path, menu) !== undefined) ??
    startWith([createWorkspaceTab(DASHBOARD_PATH, HOME_TAB_LABEL)])
  )
}

export const dropUnroutableTabs = (state: WorkspaceTabs, isRoutable: (path: string) => boolean) =>
  keepTabs(state, ({ path }) => isRoutable(path) && !isPublicPath(pathnameOf(path)))

const SEARCH_QUERY_PARAM = 'q'

/** A chosen table, a way back to one, or a search text isn't restored after a restart. */
function storedPath(path: string) {
  const lasting = removeQueryParams(path, TABLE_QUERY_PARAM, BACK_TABLE_QUERY_PARAM, SEARCH_QUERY_PARAM)
  return isValidTabPath(lasting) ? lasting : pathnameOf(path)
}

export const serializeWorkspaceTabs = ({ tabs, activeId }: WorkspaceTabs) =>
  JSON.stringify({ v: 1, tabs: tabs.map(tab => ({ ...tab, path: storedPath(tab.path) })), activeId })

/** Reads the tabs that an earlier start stored. Damaged ones are left out, the others stay. */
export function parseWorkspaceTabs(text: string | null): WorkspaceTabs | null {
  const stored = fieldsOf(parseJson(text ?? ''))
  if (stored.v !== 1 || !Array.isArray(stored.tabs)) return null
  const tabs = new Map<string, WorkspaceTab>()
  for (const entry of stored.tabs) {
    const tab = parseTab(entry)
    if (tab && !tabs.has(tab.id) && tabs.size < MAX_WORKSPACE_TABS) tabs.set(tab.id, tab)
  }
  if (tabs.size === 0) return null
  const state = startWith([...tabs.values()])
  return typeof stored.activeId === 'string' && tabs.has(stored.activeId)
    ? { ...state, activeId: stored.activeId }
    : state
}

function parseTab(entry: unknown): WorkspaceTab | null {
  if (!isRecord(entry)) return null
  const { id, path, label, activatedAt } = entry
  if (!isShortText(id) || !isValidTabPath(path) || !isShortText(label)) return null
  return { id, path, label, activatedAt: Number.isFinite(activatedAt) ? Number(activatedAt) : 0 }
}
