/*
 * Offers a plus button with a menu of the home page and the pages of all given sections, and opens
 * the chosen one as a workspace tab. The outer component holds whether the menu is open and closes
 * it on a press outside or on Escape. The menu is mounted only while open, takes the focus at
 * once, moves it with the arrow keys, and reports back through `onDone` after a choice.
 */
import { House, type LucideIcon, Plus } from 'lucide-react'
import { type KeyboardEvent, use, useEffect, useRef, useState } from 'react'
import type { ModeSection } from '@/modes/tiles'
import { DASHBOARD_PATH } from '@/utils/paths'
import { canOpenMoreTabs, HOME_TAB_LABEL, MAX_WORKSPACE_TABS } from './model'
import { useOpenTabs, WorkspaceTabsContext } from './navigation'

/** Opens any page of the mode in a new tab, also beside one that shows it already. */
export function AddTabMenu({ sections }: { sections: readonly ModeSection[] }) {
  const { open } = useOpenTabs()
  const [isOpen, setOpen] = useState(false)
  const root = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // The document listeners exist only while the menu is open; the cleanup removes them on
    // closing and on unmounting.
    if (!isOpen) return
    const closeOutside = (event: MouseEvent) => {
      // The root encloses the plus button too. If a press on it counted as outside, mousedown
      // would close the menu and the click that follows would open it again.
      if (event.target instanceof Node && !root.current?.contains(event.target)) setOpen(false)
    }
    const closeOnEscape = (event: globalThis.KeyboardEvent) => {
      if (event.key === 'Escape') setOpen(false)
    }
    document.addEventListener('mousedown', closeOutside)
    document.addEventListener('keydown', closeOnEscape)
    return () => {
      document.removeEventListener('mousedown', closeOutside)
      document.removeEventListener('keydown', closeOnEscape)
    }
  }, [isOpen])
  // Only the tooltip depends on this: the menu opens even when there is no room for another tab.
  const hasRoom = open !== null && canOpenMoreTabs(open)
  return (
    <div ref={root} className="relative shrink-0 [-webkit-app-region:no-drag]">
      <button
        type="button"
        aria-label="Yeni sekme ekle"
        title={hasRoom ? 'Yeni sekme ekle' : `En fazla ${MAX_WORKSPACE_TABS} sekme açılabilir`}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        className="inline-flex size-7 items-center justify-center rounded-md text-muted hover:bg-sunken hover:text-ink"
        onClick={() => setOpen(!isOpen)}
      >
        <Plus size={16} aria-hidden />
      </button>
      {isOpen && <PageMenu sections={sections} onDone={() => setOpen(false)} />}
    </div>
  )
}

function PageMenu({ sections, onDone }: { sections: readonly ModeSection[]; onDone: () => void }) {
  const workspace = use(WorkspaceTabsContext)
  const menu = useRef<HTMLDivElement>(null)
  useEffect(() => {
    // The arrow keys are handled on the menu element, so they work only while the focus is inside
    // it.
    menu.current?.querySelector('button')?.focus()
  }, [])

  const moveByKey = (event: KeyboardEvent) => {
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key]
    const items = [...(menu.current?.querySelectorAll('button') ?? [])]
    // Other keys leave here before `preventDefault`, so Tab and Enter keep their usual effect. For
    // the arrows it keeps the menu from scrolling by itself.
    if (!step) return
    event.preventDefault()
    // Wraps around at both ends. With 5 items, down from the last gives (4 + 1) % 5 = 0, the
    // first; up from the first gives -1, which `at` reads as the last.
    items.at((items.findIndex(item => item.matches(':focus')) + step) % items.length)?.focus()
  }
  const item = (to: string, label: string, Icon: LucideIcon) => (
    <button
      key={to}
      type="button"
      role="menuitem"
      className="flex min-h-9 w-full items-center gap-2 rounded-md px-3 text-left hover:bg-sunken focus-visible:-outline-offset-2"
      onClick={() => {
        // Without a workspace the context is null, and a click just closes the menu.
        workspace?.openTab(to, label)
        onDone()
      }}
    >
      <Icon size={14} aria-hidden className="shrink-0 text-muted" />
      <span className="truncate">{label}</span>
    </button>
  )
  return (
    <div
      ref={menu}
      role="menu"
      aria-label="Sekme Ekle"
      className="absolute top-full right-0 z-50 mt-1 max-h-[70vh] w-64 overflow-y-auto rounded-lg border border-line-strong bg-raised p-1 text-ink text-sm shadow-raised"
      onKeyDown={moveByKey}
    >
      <p role="presentation" className="px-3 py-2 font-semibold">
        Sekme Ekle
      </p>
      {item(DASHBOARD_PATH, HOME_TAB_LABEL, House)}
      {sections.map(({ title, tiles }) => (
        <div key={title}>
          <p role="presentation" className="px-3 pt-3 pb-1 font-medium text-muted text-xs">
            {title}
          </p>
          {tiles.map(({ to, label, icon }) => item(to, label, icon))}
        </div>
      ))}
    </div>
  )
}
