/*
 * Draws the open tabs as a row of buttons, followed by the menu that adds one. The workspace
 * object holds the tabs: clicks and keys only call its methods, and the row renders again from
 * `open`. Focus follows a selection by keyboard, and an observer on the row keeps the active tab
 * in sight. The element ids come from the same helpers that the tab panels use, which links each
 * tab to its panel.
 */
import { House, LayoutGrid, type LucideIcon, X } from 'lucide-react'
import { type KeyboardEvent, type RefObject, useEffect, useRef, type WheelEvent } from 'react'
import type { ModeSection } from '@/shell/modes/tiles'
import { DASHBOARD_PATH, pathnameOf } from '@/utils/paths'
import { AddTabMenu } from './AddTabMenu'
import { activeWorkspaceTab, type WorkspaceTab } from './model'
import { useWorkspaceTabs } from './navigation'
import { tabElementId, tabPanelElementId } from './WorkspaceTabPanel'

/** For each key, the index of the tab that it selects. */
const KEY_TARGETS: Partial<Record<string, (index: number, count: number) => number>> = {
  // Wraps at the end: with 3 tabs, index 2 gives (2 + 1) % 3 = 0.
  ArrowRight: (index, count) => (index + 1) % count,
  // Adding `count` first keeps the result from turning negative: index 0 of 3 gives (0 + 3 - 1) %
  // 3 = 2, whereas -1 % 3 would stay -1 and find no tab.
  ArrowLeft: (index, count) => (index + count - 1) % count,
  Home: () => 0,
  End: (_, count) => count - 1,
}

/**
 * The comparison is exact, so `page` has to come without a query. If several tiles lead to the
 * page, the first one gives the icon; a page without a tile gets the grid.
 */
function tabIcon(page: string, sections: readonly ModeSection[]): LucideIcon {
  if (page === DASHBOARD_PATH) return House
  return sections.flatMap(({ tiles }) => tiles).find(({ to }) => to === page)?.icon ?? LayoutGrid
}

interface WorkspaceTabStripProps {
  /** The mode's menu: it gives the tabs their symbols and "Sekme Ekle" its entries. */
  sections: readonly ModeSection[]
}

/** The row of open tabs in the window's header. */
export function WorkspaceTabStrip({ sections }: WorkspaceTabStripProps) {
  const { workspace, open } = useWorkspaceTabs()
  const active = open && activeWorkspaceTab(open)
  const row = useRef<HTMLDivElement>(null)
  // This hook has to run before the early return, because React needs the same hooks in each
  // render. While tabs are off there is no row element, and its effect ends at once.
  useShownInRow(row, tabElementId(active?.id ?? ''))
  if (!open) return null

  const { tabs } = open
  const moveByKey = (event: KeyboardEvent, index: number) => {
    // Index 0 is a valid target, so the check is for undefined and not for a falsy index. Keys
    // that the table lacks leave the event alone.
    const targetIndex = KEY_TARGETS[event.key]?.(index, tabs.length)
    const target = targetIndex !== undefined && tabs[targetIndex]
    if (!target) return
    event.preventDefault()
    // The target's button is in the DOM already, since each open tab has one, so it can take the
    // focus before the new selection is rendered. Its `tabIndex` of -1 doesn't hinder focus set by
    // script.
    workspace.selectTab(target.id)
    document.getElementById(tabElementId(target.id))?.focus()
  }
  // The icon belongs to the route that owns the tab's path, or to the bare pathname if the
  // workspace knows no owner. With a single tab left `onClose` is undefined, which also removes
  // the close button.
  return (
    <div className="flex min-w-0 items-center gap-1 px-2">
      {/* An ARIA tab list may contain only tabs, but these have close buttons beside them: it owns the tabs by id. */}
      <div
        role="tablist"
        aria-label="Çalışma alanı sekmeleri"
        aria-owns={tabs.map(tab => tabElementId(tab.id)).join(' ')}
      />
      <div
        ref={row}
        className="flex min-w-0 gap-1 overflow-x-auto [-webkit-app-region:no-drag] [scrollbar-width:none]"
        onWheel={scrollSideways}
      >
        {tabs.map((tab, index) => (
          <StripTab
            key={tab.id}
            tab={tab}
            icon={tabIcon(workspace.ownerRoute(tab.path) ?? pathnameOf(tab.path), sections)}
            isActive={tab === active}
            onSelect={() => workspace.selectTab(tab.id)}
            onKeyDown={event => moveByKey(event, index)}
            onClose={tabs.length > 1 ? () => workspace.closeTab(tab.id) : undefined}
          />
        ))}
      </div>
      <AddTabMenu sections={sections} />
    </div>
  )
}

function scrollSideways({ currentTarget, deltaX, deltaY }: WheelEvent) {
  // A wheel event with a sideways part scrolls the row by itself, and adding to it would move the
  // row twice. Otherwise the vertical part is used: a `deltaY` of 100 moves the row 100 pixels to
  // the right, as far as its end allows.
  if (deltaX === 0) currentTarget.scrollLeft += deltaY
}

/** Keeps a tab in sight, whatever the row's width becomes. */
function useShownInRow(row: RefObject<HTMLElement | null>, elementId: string) {
  useEffect(() => {
    if (!row.current) return
    // An observer also reports once right after `observe`, so a newly selected tab is brought into
    // sight without any resizing. The parent element is scrolled because it includes the close
    // button.
    const observer = new ResizeObserver(() =>
      document.getElementById(elementId)?.parentElement?.scrollIntoView({ block: 'nearest', inline: 'nearest' }),
    )
    observer.observe(row.current)
    // Without this, the observer for the formerly active tab would keep scrolling back to it at
    // each resize.
    return () => observer.disconnect()
  }, [row, elementId])
}

interface StripTabProps {
  tab: WorkspaceTab
  icon: LucideIcon
  isActive: boolean
  onSelect: () => void
  onKeyDown: (event: KeyboardEvent) => void
  /** Undefined for the last tab, which can't be closed. */
  onClose?: () => void
}

function StripTab({ tab, icon: Icon, isActive, onSelect, onKeyDown, onClose }: StripTabProps) {
  const closeLabel = `${tab.label} sekmesini kapat`
  // Only the active tab's buttons are stops for the Tab key; the other tabs are reached with the
  // keys in `KEY_TARGETS`.
  const tabIndex = isActive ? 0 : -1
  return (
    <div
      data-tab-id={tab.id}
      className={`relative flex h-10 max-w-44 shrink-0 items-center rounded-md border text-sm ${
        isActive ? 'border-line-strong bg-surface font-medium' : 'border-transparent text-muted hover:bg-sunken'
      }`}
    >
      <button
        type="button"
        role="tab"
        id={tabElementId(tab.id)}
        aria-selected={isActive}
        aria-controls={tabPanelElementId(tab.id)}
        tabIndex={tabIndex}
        title={tab.label}
        // A press anywhere on the tab selects it, except on its close button.
        className={`flex h-full min-w-0 items-center gap-1.5 rounded-md pl-3 after:absolute after:inset-0 focus-visible:-outline-offset-2 ${onClose ? 'pr-1' : 'pr-3'}`}
        onClick={onSelect}
        onKeyDown={onKeyDown}
      >
        <Icon size={14} aria-hidden className="shrink-0" />
        <span className="truncate">{tab.label}</span>
      </button>
      {onClose && (
        <button
          type="button"
          tabIndex={tabIndex}
          title={closeLabel}
          aria-label={closeLabel}
          className="relative mr-0.5 inline-flex size-8 shrink-0 items-center justify-center rounded-sm text-muted hover:bg-line hover:text-ink focus-visible:-outline-offset-2"
          onClick={onClose}
        >
          <X size={14} aria-hidden />
        </button>
      )}
    </div>
  )
}
