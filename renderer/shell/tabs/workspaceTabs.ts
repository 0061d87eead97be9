import { createStore } from 'zustand'
import { DASHBOARD_PATH, pathnameOf } from '@/utils/paths'
import { isAnsweringPress } from '@/utils/presses'
import {
  activeWorkspaceTab,
  canOpenMoreTabs,
  closeWorkspaceTab,
  defaultWorkspaceTabs,
  dropUnroutableTabs,
  focusOrOpenTab,
  focusOrOpenTabEvicting,
  HOME_TAB_LABEL,
  isValidTabPath,
  openWorkspaceTab,
  pruneTabsToMenu,
  resolveTabOwnerRoute,
  selectWorkspaceTab,
  type TabIds,
  type TabMenu,
  tabLabel,
  updateWorkspaceTabPath,
  type WorkspaceTabs,
} from './model'
import { type Agreement, decideOuterSync } from './outerSync'
import { readWorkspaceTabs, writeWorkspaceTabs } from './storage'

/** The state of the layout that the tabs depend on. The layout passes it to `update` after every change. */
export interface TabsSurroundings {
  /** False while the layout shows a single screen without tabs. */
  enabled: boolean
  /** Names the business and the user whose tabs these are. */
  storageKey: string
  menu: TabMenu
  /** False while the menu is still loading: it then neither closes nor chooses tabs. */
  isMenuReady: boolean
  /** Increases when every open screen must be rendered from scratch, for a new business mode. */
  generation: number
  /** The route of the window's router. `isHistoryStep` tells whether a step back or forward led there. */
  location: { pathname: string; search: string }
  isHistoryStep: boolean
}

/** The functions by which the tabs control the window. */
interface TabsWindow {
  /** The current path and query. The router reports a move only after it has rendered it. */
  address: () => string
  navigate: (path: string, options: { replace: boolean }) => void
  isRoutable: (path: string) => boolean
  /** Called before another screen shows. */
  beforeSwitch: () => void
  /** Fetches the data of the visible screen again. */
  refetchPage: () => void
  showTabLimit: () => void
}

export interface FocusOptions {
  /** False: no other tab closes to make room. At the limit the user gets a message instead. */
  evict?: boolean
}

interface TabsState {
  /** Null while tabs are off. */
  open: WorkspaceTabs | null
  generation: number
  /** Id of the visible tab while it asks whether it may close with its unsaved changes. */
  closingId: string | null
  /** Set while the visible tab asks whether the page at `path` may replace its page with unsaved changes. */
  leaving: { id: string; path: string } | null
}

const HOME_ONLY: TabMenu = {
  routes: new Set([DASHBOARD_PATH]),
  hubRoutes: new Set(),
  labels: new Map([[DASHBOARD_PATH, HOME_TAB_LABEL]]),
}

/** Owns the open tabs: keeps them stored, fitting the mode's menu and in step with the window's address. */
export function createWorkspaceTabs(start: TabsSurroundings, outside: TabsWindow) {
  const store = createStore<TabsState>(() => ({
    open: null,
    generation: start.generation,
    closingId: null,
    leaving: null,
  }))
  let surroundings = start
  let agreed: Agreement | null = null
  /** The menu that the tabs were last fitted to. */
  let fittedMenu: TabMenu | null = null
  /** Tabs opened before the menu was loaded. As long as the user hasn't changed them, the menu may replace them. */
  let provisional: WorkspaceTabs | null = null
  /** For each tab id, a function that tells whether the tab's screen has unsaved changes. */
  const screens = new Map<string, () => boolean>()
  const changed: TabIds = { has: id => screens.get(id)?.() ?? false }
  /** True after `navigateOuter`: the window's own router shows the page until the layout turns the tabs off as well. */
  let isHandedOff = false

  const current = () => store.getState().open

  function setOpenTabs(open: WorkspaceTabs) {
    if (open === current()) return
    store.setState({ open })
    // During a change of business the old page still shows for a moment. Its tabs must not be stored for the new one.
    const isLeaving = surroundings.storageKey !== start.storageKey
    if (open !== provisional && !isLeaving) writeWorkspaceTabs(surroundings.storageKey, open)
  }

  function openDefaultTabs() {
    const open = defaultWorkspaceTabs(surroundings.isMenuReady ? surroundings.menu : HOME_ONLY, provisional)
    provisional = surroundings.isMenuReady ? null : open
    setOpenTabs(open)
  }

  function load() {
    store.setState({ generation: surroundings.generation })
    provisional = null
    fittedMenu = null
    const stored = readWorkspaceTabs(surroundings.storageKey)
    const open = stored && dropUnroutableTabs(stored, outside.isRoutable)
    if (open) setOpenTabs(open)
    else openDefaultTabs()
  }

  function fitToMenu() {
    const open = current()
    if (!open || !surroundings.isMenuReady || surroundings.menu === fittedMenu) return
    // If the user has lost the right to the visible page, its tab stays: the page itself says so.
    const visibleId = fittedMenu && activeWorkspaceTab(open)?.id
    const kept: TabIds = { has: id => id === visibleId || changed.has(id) }
    fittedMenu = surroundings.menu
    if (open === provisional) openDefaultTabs()
    else if (!provisional) setOpenTabs(pruneTabsToMenu(open, surroundings.menu, kept))
    provisional = null
  }

  /** Renders every screen from scratch, and closes the tabs of pages that the new mode's menu lacks. */
  function startSession(open: WorkspaceTabs) {
    store.setState({ generation: surroundings.generation })
    fittedMenu = surroundings.isMenuReady ? surroundings.menu : null
    const kept = pruneTabsToMenu(open, fittedMenu ?? HOME_ONLY)
    provisional = fittedMenu ? null : kept
    setOpenTabs(kept)
  }

  function turnOff() {
    if (current()) store.setState({ open: null })
    // When the tabs come back, they follow the window's address: that is where the user has gone meanwhile.
    agreed = { path: '', address: '' }
  }

  function agreeWithWindow(isPush = false) {
    const state = current()
    if (!state) return
    const { menu, location } = surroundings
    const address = outside.address()
    const isHistoryStep = surroundings.isHistoryStep && location.pathname + location.search === address
    const { isRoutable } = outside
    const decision = decideOuterSync({ state, address, agreed, isHistoryStep, isPush, menu, changed, isRoutable })
    if (decision.kind === 'wait') return
    if (decision.kind === 'writeOuter') {
      if (decision.tabLimitReached) outside.showTabLimit()
      outside.navigate(decision.path, { replace: decision.replace })
    }
    agreed = { path: activeWorkspaceTab(state)?.path ?? '', address: outside.address() }
    if (decision.kind === 'applyOuter' && !askToLeave(decision.next)) show(decision.next)
  }

  /** If `wanted` replaces a page with unsaved changes, shows that page and asks the user. Returns whether it asks. */
  function askToLeave(wanted: WorkspaceTabs) {
    const open = current()
    const left = open?.tabs.find(tab => {
      const path = wanted.tabs.find(({ id }) => id === tab.id)?.path ?? tab.path
      return pathnameOf(path) !== pathnameOf(tab.path) && changed.has(tab.id)
    })
    const path = wanted.tabs.find(({ id }) => id === left?.id)?.path
    if (!open || !left || path === undefined) return false
    show(selectWorkspaceTab(open, left.id))
    if (outside.address() !== left.path) outside.navigate(left.path, { replace: true })
    agreed = { path: left.path, address: outside.address() }
    store.setState({ leaving: { id: left.id, path }, closingId: null })
    return true
  }

  function show(open: WorkspaceTabs, isPush = false) {
    // The last press counts: a page that was to be left as soon as its save ends now stays.
    store.setState({ leaving: null })
    if (open === current()) return
    outside.beforeSwitch()
    setOpenTabs(open)
    agreeWithWindow(isPush)
  }

  function showOrRefetch(open: WorkspaceTabs, isPush?: boolean) {
    if (open === current()) outside.refetchPage()
    else show(open, isPush)
  }

  function focusOrOpen(path: unknown, label?: string, { evict = true }: FocusOptions = {}) {
    const open = current()
    if (!open || !isValidTabPath(path) || !outside.isRoutable(path)) return false
    const { menu } = surroundings
    const name = label ?? tabLabel(path, menu)
    const next = evict
      ? focusOrOpenTabEvicting(open, path, name, menu, changed)
      : focusOrOpenTab(open, path, name, menu)
    if (!next) outside.showTabLimit()
    else if (!isAnsweringPress() || !askToLeave(next)) showOrRefetch(next, isPageChange(open, next))
    return true
  }

  function closeNow(id: string) {
    const open = current()
    if (open) show(closeWorkspaceTab(open, id))
  }

  if (start.enabled) load()

  return {
    store,
    areOpen: () => current() !== null,
    ownerRoute: (path: string) => resolveTabOwnerRoute(path, surroundings.menu),

    /** Must also be called after mounting: it brings the window's address and the tabs into agreement. */
    update(next: TabsSurroundings) {
      const before = surroundings
      surroundings = next
      if (!next.enabled) isHandedOff = false
      if (!next.enabled || isHandedOff) return turnOff()
      const open = current()
      if (!open || next.storageKey !== before.storageKey) load()
      else if (next.generation !== store.getState().generation) startSession(open)
      fitToMenu()
      agreeWithWindow()
    },

    /** Opens a new tab, even if another one shows the same page. */
    openTab(path: string, label: string) {
      const open = current()
      if (!open) return
      if (canOpenMoreTabs(open)) show(openWorkspaceTab(open, path, label))
      else outside.showTabLimit()
    },

    selectTab(id: string) {
      const open = current()
      if (open) showOrRefetch(selectWorkspaceTab(open, id))
    },

    /** Closes a tab. If it has unsaved changes, it shows them and asks first. */
    closeTab(id: string) {
      const open = current()
      if (!open || !changed.has(id)) return closeNow(id)
      show(selectWorkspaceTab(open, id))
      store.setState({ closingId: id })
    },

    answerClosing(closes: boolean) {
      const { closingId } = store.getState()
      store.setState({ closingId: null })
      if (closes && closingId) closeNow(closingId)
    },

    answerLeaving(leaves: boolean) {
      const { leaving } = store.getState()
      store.setState({ leaving: null })
      const open = current()
      if (leaves && leaving && open)
        show(updateWorkspaceTabPath(open, leaving.id, leaving.path, surroundings.menu), true)
    },

    /** Registers a function that tells whether a tab has unsaved changes. Returns a function that removes it again. */
    watchScreen(id: string, isUnsaved: () => boolean) {
      screens.set(id, isUnsaved)
      return () => {
        screens.delete(id)
      }
    },

    /** Called when a tab's own router has moved to another path. */
    reportTabPath(id: string, path: string, kind: 'push' | 'replace') {
      const open = current()
      if (!open || !isValidTabPath(path) || !outside.isRoutable(path)) return
      setOpenTabs(updateWorkspaceTabPath(open, id, path, surroundings.menu))
      agreeWithWindow(kind === 'push' && id === activeWorkspaceTab(open)?.id)
    },

    /** Shows a path in its tab or a new one. Returns false if tabs are off or have no such page. */
    focusOrOpen,

    /** Leaves the tabs: the window's own router shows the path. */
    navigateOuter(path: string, { replace = false } = {}) {
      if (!isValidTabPath(path)) {
        console.warn(`[sekmeler] Güvensiz dış gezinme hedefi yok sayıldı: ${String(path).slice(0, 80)}`)
        if (!focusOrOpen(DASHBOARD_PATH, undefined, { evict: false })) outside.navigate(DASHBOARD_PATH, { replace })
        return
      }
      if (current()) {
        isHandedOff = true
        turnOff()
      }
      outside.navigate(path, { replace })
    },
  }
}

export type WorkspaceTabsSession = ReturnType<typeof createWorkspaceTabs>

/** Only another tab or another page gets a step in the window's history, not another filter on the same page. */
function isPageChange(before: WorkspaceTabs, after: WorkspaceTabs) {
  const [from, to] = [activeWorkspaceTab(before), activeWorkspaceTab(after)]
  if (!from || !to || from.path === to.path) return false
  return from.id !== to.id || pathnameOf(from.path) !== pathnameOf(to.path)
}
