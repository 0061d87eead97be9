/*
 * Renders the navigation of one business mode as a list of titled sections with page buttons. The
 * exported component only adds a React key, and the inner menu does the work: it combines the
 * stored folds, the search text and the rail flag to decide which sections show their tiles. Folds
 * live in component state and are written to local storage on each toggle. The search text belongs
 * to the parent, which is also expected to pass sections that already match it, since nothing here
 * filters tiles.
 */
import { ChevronDown, Search } from 'lucide-react'
import { useState } from 'react'
import { useLocation } from 'react-router'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { useMenuKeys } from '@/ui/menuKeys'
import { fieldsOf, parseJson } from '@/utils/foreignData'
import { toggleChoice } from '@/utils/lists'
import { readLocal, writeLocal } from '@/utils/localStore'
import type { ModeSection, ModeTile } from './tiles'

interface ModeMenuProps {
  /** Identifies the mode. This computer stores the folded sections under this key. */
  modeKey: string
  sections: readonly ModeSection[]
  /** Symbols alone. */
  rail?: boolean
  /**
   * Used here only to open the sections and choose the empty message. The caller narrows the
   * sections itself.
   */
  search?: string
  /**
   * Without this callback no search field is drawn, even when a search text is given.
   */
  onSearchChange?: (text: string) => void
  className?: string
}

/** The pages of the active business mode, in sections that fold. Another mode's menu starts with its own memory. */
export const ModeMenu = (props: ModeMenuProps) => <ModeSectionMenu key={props.modeKey} {...props} />

function ModeSectionMenu({
  modeKey,
  sections,
  rail = false,
  search = '',
  onSearchChange,
  className = '',
}: ModeMenuProps) {
  const { folded, toggle } = useFoldedSections(modeKey)
  // Spaces alone don't count as a search, so typing " " leaves folded sections folded.
  const isSearching = search.trim() !== ''
  return (
    <nav aria-label="Mod menüsü" className={`flex min-h-0 flex-col ${className}`}>
      {!rail && onSearchChange && <MenuSearch value={search} onChange={onSearchChange} />}
      <div {...useMenuKeys()} className="min-h-0 flex-1 overflow-y-auto px-3 pb-3 [scrollbar-width:thin]">
        {sections.length === 0 && !rail && (
          <p className="px-3 py-4 text-muted">{isSearching ? 'Eşleşen menü yok.' : 'Görüntülenecek menü yok.'}</p>
        )}
        {sections.map(({ title, tiles }, index) => {
          // The rail has no headings to unfold with, and a search hit inside a folded section
          // would stay hidden, so both open the section. The stored folds aren't changed by this
          // and apply again afterwards.
          const isOpen = rail || isSearching || !folded.includes(title)
          return (
            <div key={title} className={rail && index > 0 ? 'mt-2 border-line border-t pt-2' : ''}>
              {!rail && (
                <SectionHeading title={title} count={tiles.length} isOpen={isOpen} onToggle={() => toggle(title)} />
              )}
              {isOpen && tiles.map(tile => <MenuTile key={tile.to} tile={tile} rail={rail} />)}
            </div>
          )
        })}
      </div>
    </nav>
  )
}

/** Stored as a JSON object of section titles, each true. */
function useFoldedSections(modeKey: string) {
  const key = `modeSidebarCollapsed:${modeKey}`
  // The initializer runs once per mount. It reads the right mode's folds only because the exported
  // component remounts this one when the mode key changes.
  const [folded, setFolded] = useState(() => readFolded(key))
  const toggle = (title: string) => {
    const next = toggleChoice(folded, title)
    setFolded(next)
    // With "Resto" and "Otel" folded this stores {"Resto":true,"Otel":true}. Once the last section
    // is unfolded, null is written instead of an empty object.
    writeLocal(key, next.length > 0 ? JSON.stringify(Object.fromEntries(next.map(name => [name, true]))) : null)
  }
  return { folded, toggle }
}

/**
 * Stored text may hold anything, so only entries that are exactly true count:
 * {"Resto":true,"Otel":false} gives ["Resto"].
 */
const readFolded = (key: string): readonly string[] =>
  Object.entries(fieldsOf(parseJson(readLocal(key) ?? ''))).flatMap(([title, isFolded]) =>
    isFolded === true ? [title] : [],
  )

interface SectionHeadingProps {
  title: string
  count: number
  isOpen: boolean
  onToggle: () => void
}

const SectionHeading = ({ title, count, isOpen, onToggle }: SectionHeadingProps) => (
  <button
    type="button"
    aria-expanded={isOpen}
    className="mt-2 flex min-h-8 w-full items-center gap-2 rounded-md px-3 text-left font-medium text-muted text-xs hover:bg-surface"
    onClick={onToggle}
  >
    <span className="min-w-0 flex-1 truncate">{title}</span>
    <span className="font-normal tabular-nums">{count}</span>
    <ChevronDown className={`size-3.5 shrink-0 transition-transform ${isOpen ? '' : '-rotate-90'}`} aria-hidden />
  </button>
)

function MenuTile({ tile: { to, label, icon: Icon }, rail }: { tile: ModeTile; rail: boolean }) {
  const openPage = useWorkspaceNavigate()
  const { pathname } = useLocation()
  // The added slash keeps the match to whole path segments: a tile for /courier is current on
  // /courier/settings but not on /couriers.
  const isCurrent = pathname === to || pathname.startsWith(`${to}/`)
  return (
    <button
      type="button"
      title={label}
      aria-label={label}
      aria-current={isCurrent ? 'page' : undefined}
      className={`relative flex min-h-10 w-full scroll-my-11 items-center gap-3 rounded-md text-left hover:bg-surface ${rail ? 'justify-center' : 'px-3'} ${
        isCurrent
          ? 'bg-surface font-medium before:absolute before:inset-y-2 before:left-0 before:w-1 before:rounded-full before:bg-accent'
          : 'text-muted'
      }`}
      onClick={() => openPage(to)}
    >
      <Icon className="size-4.5 shrink-0" aria-hidden />
      {!rail && <span className="line-clamp-2 min-w-0 flex-1 leading-tight">{label}</span>}
    </button>
  )
}

const MenuSearch = ({ value, onChange }: { value: string; onChange: (text: string) => void }) => (
  <label className="m-3 flex h-10 shrink-0 items-center gap-2 rounded-md border border-line bg-surface px-3 focus-within:outline-2 focus-within:outline-accent">
    <Search className="size-4 shrink-0 text-muted" aria-hidden />
    <input
      type="search"
      aria-label="Menü ara"
      placeholder="Menü ara..."
      className="min-w-0 flex-1 bg-transparent outline-none placeholder:text-muted"
      value={value}
      onChange={event => onChange(event.target.value)}
    />
  </label>
)
