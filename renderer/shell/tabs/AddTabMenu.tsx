/*
 * Renders a button with a popover that lists the home page and then the mode's tiles, grouped by
 * section. The browser opens and closes the popover through its id, and `isOpen` only follows, so
 * that the list is mounted just while the popover is open. A chosen entry goes to the shared
 * workspace object, which opens the tab, and the popover is then hidden.
 */
import { House, type LucideIcon, Plus } from 'lucide-react'
import { type KeyboardEvent, useEffect, useId, useRef, useState } from 'react'
import type { ModeSection } from '@/shell/modes/tiles'
import { useHiddenWhenLeft } from '@/ui/floating'
import { itemForKey } from '@/ui/menuKeys'
import { DASHBOARD_PATH } from '@/utils/paths'
import { canOpenMoreTabs, HOME_TAB_LABEL, MAX_WORKSPACE_TABS } from './model'
import { useWorkspaceTabs } from './navigation'

/** Opens any page of the mode in a new tab, also beside one that shows it already. */
export function AddTabMenu({ sections }: { sections: readonly ModeSection[] }) {
  const { workspace, open } = useWorkspaceTabs()
  const [isOpen, setOpen] = useState(false)
  const menuId = useId()
  const menu = useRef<HTMLDivElement>(null)
  useHiddenWhenLeft(menu)
  // Without room only the button's title changes: the menu still opens and a choice still reaches
  // `openTab`. While tabs are off, `open` is null and counts as no room.
  const hasRoom = open !== null && canOpenMoreTabs(open)
  return (
    <>
      <button
        type="button"
        popoverTarget={menuId}
        aria-label="Yeni sekme ekle"
        title={hasRoom ? 'Yeni sekme ekle' : `En fazla ${MAX_WORKSPACE_TABS} sekme açılabilir`}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        className="inline-flex size-10 shrink-0 items-center justify-center rounded-md text-muted [-webkit-app-region:no-drag] hover:bg-sunken hover:text-ink"
      >
        <Plus size={16} aria-hidden />
      </button>
      <div
        ref={menu}
        id={menuId}
        popover="auto"
        className="inset-auto mt-1 max-h-[70vh] w-64 overflow-y-auto rounded-lg border border-line-strong bg-raised p-1 text-ink text-sm shadow-raised [-webkit-app-region:no-drag] [position-area:bottom_span-left]"
        onBeforeToggle={event => setOpen(event.newState === 'open')}
      >
        {isOpen && (
          <PageMenu
            sections={sections}
            onChoose={(path, label) => {
              // A click inside an auto popover doesn't dismiss it, so the choice has to hide it
              // explicitly.
              workspace.openTab(path, label)
              menu.current?.hidePopover()
            }}
          />
        )}
      </div>
    </>
  )
}

interface PageMenuProps {
  sections: readonly ModeSection[]
  onChoose: (path: string, label: string) => void
}

function PageMenu({ sections, onChoose }: PageMenuProps) {
  const menu = useRef<HTMLDivElement>(null)
  // The list is mounted anew at each opening, so this effect runs each time despite its empty
  // dependencies. The first button is the home entry, which stands before all sections.
  useEffect(() => {
    menu.current?.querySelector('button')?.focus()
  }, [])

  // The buttons are read from the DOM at each key press, so the order is the one on screen, across
  // section borders. A key without a target keeps its usual effect; for the others
  // `preventDefault` stops the list from scrolling as well.
  const moveByKey = (event: KeyboardEvent) => {
    const next = itemForKey(event.key, [...(menu.current?.querySelectorAll('button') ?? [])])
    if (!next) return
    event.preventDefault()
    next.focus()
  }
  // The path serves as the React key, so it must be unique within a section. The same page may
  // stand in two sections, because each has its own parent element.
  const item = (to: string, label: string, Icon: LucideIcon) => (
    <button
      key={to}
      type="button"
      role="menuitem"
      className="flex min-h-9 w-full items-center gap-2 rounded-md px-3 text-left hover:bg-sunken focus-visible:-outline-offset-2"
      onClick={() => onChoose(to, label)}
    >
      <Icon size={14} aria-hidden className="shrink-0 text-muted" />
      <span className="truncate">{label}</span>
    </button>
  )
  return (
    <div ref={menu} role="menu" aria-label="Sekme Ekle" onKeyDown={moveByKey}>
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
