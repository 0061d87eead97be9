import { DASHBOARD_PATH, pathnameOf, removeQueryParams } from '@/utils/paths'
import { TABLE_QUERY_PARAM } from '@/utils/tableLinks'
import {
  activeWorkspaceTab,
  focusOrOpenTab,
  focusOrOpenTabEvicting,
  isValidTabPath,
  type TabIds,
  type TabMenu,
  tabLabel,
  type WorkspaceTabs,
} from './model'

/** The visible tab's path and the window's address when they last agreed. The address may spell a path differently. */
export interface Agreement {
  path: string
  address: string
}

/** The window's address and the visible tab as they stand at one moment. */
interface OuterSyncInput {
  state: WorkspaceTabs
  address: string
  /** Null until they first agree after the page has loaded. */
  agreed: Agreement | null
  /** The window's last move was a step back or forward. */
  isHistoryStep: boolean
  /** The visible tab changed in a way that "back" should undo. */
  isPush: boolean
  menu: TabMenu
  /** Tabs with unsaved changes. */
  changed: TabIds
  isRoutable: (path: string) => boolean
}

type OuterSyncDecision =
  | { kind: 'inSync' }
  /** The visible tab's path goes into the address. */
  | { kind: 'writeOuter'; path: string; replace: boolean; tabLimitReached?: boolean }
  /** The address was changed outside the tabs: they follow it. */
  | { kind: 'applyOuter'; next: WorkspaceTabs }
  /** The visible tab is on no known page: its own router is about to redirect it. */
  | { kind: 'wait' }

export function decideOuterSync(input: OuterSyncInput): OuterSyncDecision {
  const { state, address, agreed, isPush } = input
  const path = activeWorkspaceTab(state)?.path
  if (path === undefined) return { kind: 'wait' }
  const isAsAgreed = address === agreed?.address
  if (path === address || (isAsAgreed && path === agreed.path)) return { kind: 'inSync' }
  // The program always starts at "/dashboard". The user hasn't chosen that page, so the last visible tab wins.
  const isWish = agreed !== null || address !== DASHBOARD_PATH
  if (!isAsAgreed && isWish && isValidTabPath(address)) {
    const next = followAddress(input)
    if (!next) return { kind: 'writeOuter', path, replace: true, tabLimitReached: true }
    return next === state ? { kind: 'writeOuter', path, replace: true } : { kind: 'applyOuter', next }
  }
  if (!input.isRoutable(path)) return { kind: 'wait' }
  return { kind: 'writeOuter', path, replace: !isPush || !isAsAgreed }
}

/** A step back never closes a tab to make room, and doesn't open a table again. */
function followAddress({ state, address, agreed, isHistoryStep, menu, changed }: OuterSyncInput) {
  if (!isHistoryStep || !agreed) return focusOrOpenTabEvicting(state, address, tabLabel(address, menu), menu, changed)
  const withoutTable = removeQueryParams(address, TABLE_QUERY_PARAM)
  const target = isValidTabPath(withoutTable) ? withoutTable : pathnameOf(address)
  return focusOrOpenTab(state, target, tabLabel(target, menu), menu)
}
