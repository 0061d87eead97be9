/*
 * Draws the frame around a mode's menu: a wide column with the mode's icon, title and branch, or a
 * narrow one with symbols. One collapsed flag drives the width, the header, the toggle button and
 * the menu's rail, and it is remembered in local storage. A separate small component shows the
 * same title and icon for the window header.
 */
import { PanelLeftClose, PanelLeftOpen } from 'lucide-react'
import { useState } from 'react'
import { ActiveBranch } from '@/shell/layout/ActiveBranch'
import { readLocal, writeLocal } from '@/utils/localStore'
import { ModeMenu } from './ModeMenu'
import type { ModeConfig, ModeSection } from './tiles'

/**
 * The key holds no mode, so one choice of width applies to all modes, unlike the folded sections,
 * which are stored per mode.
 */
const COLLAPSED_KEY = 'modeShellSidebarCollapsed'

interface ModeSidebarProps {
  modeKey: string
  config: ModeConfig
  /**
   * The menu is drawn from this list. Of the config, only the title and icon are used here.
   */
  sections: readonly ModeSection[]
}

/** Replaces the classic sidebar while a page of a business mode is open. */
export function ModeSidebar({ modeKey, config: { title, headerIcon: Icon }, sections }: ModeSidebarProps) {
  const [isCollapsed, setCollapsed] = useState(() => readLocal(COLLAPSED_KEY) === '1')
  const toggle = () => {
    setCollapsed(!isCollapsed)
    // isCollapsed is still the value from before the click: true means the sidebar is now opening,
    // so the mark is cleared, and false stores '1'.
    writeLocal(COLLAPSED_KEY, isCollapsed ? null : '1')
  }
  // Label and icon name what a click will do, not the current state. That state is given by
  // aria-expanded.
  const label = isCollapsed ? 'Menüyü genişlet' : 'Menüyü daralt'
  const Toggle = isCollapsed ? PanelLeftOpen : PanelLeftClose
  return (
    <aside
      className={`flex shrink-0 flex-col border-line border-r transition-[width] duration-300 ${isCollapsed ? 'w-17' : 'w-64'}`}
    >
      <div className={`flex h-16 shrink-0 items-center gap-3 px-3 ${isCollapsed ? 'justify-center' : ''}`}>
        {!isCollapsed && (
          <>
            <span className="flex size-9 shrink-0 items-center justify-center rounded-md bg-surface">
              <Icon className="size-5" aria-hidden />
            </span>
            <div className="min-w-0 flex-1">
              <p className="truncate font-semibold">{title}</p>
              <ActiveBranch />
            </div>
          </>
        )}
        <button
          type="button"
          title={label}
          aria-label={label}
          aria-expanded={!isCollapsed}
          className="inline-flex size-9 items-center justify-center rounded-md text-muted hover:bg-surface hover:text-ink"
          onClick={toggle}
        >
          <Toggle className="size-5" aria-hidden />
        </button>
      </div>
      {isCollapsed && <ActiveBranch className="mx-1 mb-3 line-clamp-3 shrink-0 text-center wrap-anywhere" />}
      <ModeMenu modeKey={modeKey} sections={sections} rail={isCollapsed} className="flex-1" />
    </aside>
  )
}

/** The mode's name at the left of the window's header, where the tabs leave room for it. */
export const ModeHeaderTitle = ({ config: { title, headerIcon: Icon } }: { config: ModeConfig }) => (
  <span
    title={title}
    className="flex min-w-10 shrink-9999 items-center gap-2 border-line border-r px-3 font-medium text-sm"
  >
    <Icon className="size-4 shrink-0" aria-hidden />
    <span className="max-w-40 truncate max-[1440px]:sr-only">{title}</span>
  </span>
)
