/*
 * Builds the classic menu column: a search field, links, folding sections and a footer for the
 * signed-in user. The search text and the unfolded sections come in as `memory`, which the caller
 * creates with `useSidebarMemory`, so they survive when the sidebar is unmounted. On each render
 * `visibleSidebar` chooses the blocks from the viewer and the search text, and each item becomes a
 * link with its counts inside. A section combines the user's choice with the current address to
 * decide whether it is expanded. The footer takes nothing but `isOpen` from the props and reads
 * the rest from the session store.
 */
import { ChevronDown, House, Search } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { useLocation } from 'react-router'
import { useAuthStore } from '@/services/session'
import { SIDEBAR, type SidebarItem, type SidebarSection } from '@/shell/app/menuEntries'
import { type MenuViewer, visibleSidebar } from '@/shell/app/menuVisibility'
import { useLogout, useReturnToOriginalTenant } from '@/shell/auth/sessionExit'
import { toggleChoice } from '@/utils/lists'
import { MenuCounts, type WaitingCounts } from './MenuCounts'
import { LogoutButton, SidebarButton, SidebarFrame, SidebarLink, sidebarRow } from './SidebarFrame'
import { ViewOnlyBadge } from './ViewOnlyBadge'

/** All paths of each section, also those that the viewer's menu leaves out. */
const SECTION_PATHS = new Map(
  SIDEBAR.flatMap(block =>
    block.kind === 'section' ? [[block.title, new Set(block.items.map(item => item.to))] as const] : [],
  ),
)

/**
 * The menu's search text and open sections. The layout holds them while another screen takes the menu's place. They are
 * never stored.
 */
export function useSidebarMemory() {
  const [search, setSearch] = useState('')
  // Sections are known by their titles, so two with the same title would unfold together.
  const [openSections, setOpenSections] = useState<readonly string[]>([])
  // The updater works on the latest list, so two toggles before the next render both count.
  const toggleSection = (title: string) => setOpenSections(open => toggleChoice(open, title))
  return { search, setSearch, openSections, toggleSection }
}

interface SidebarProps {
  isOpen: boolean
  viewer: MenuViewer
  /**
   * Has to come from a component that stays mounted longer than the sidebar, otherwise the search
   * and the open sections start anew each time.
   */
  memory: ReturnType<typeof useSidebarMemory>
  counts: WaitingCounts
}

/**
 * Collapsing removes the search field but not its text, which still goes to `visibleSidebar`.
 */
export function Sidebar({ isOpen, viewer, memory, counts }: SidebarProps) {
  const { search, setSearch, openSections, toggleSection } = memory
  // The key joins path and label, so that two entries may lead to the same page. It uses the
  // item's own label, not the replaced one: if `hasCourierFleet` changes, the '/tenants' link
  // stays the same element and only its text becomes 'Restoranlar'. The `label` has to follow the
  // spread, or the item's own would win.
  const link = (item: SidebarItem, nested = false) => (
    <SidebarLink
      key={`${item.to} ${item.label}`}
      {...item}
      label={item.to === '/tenants' && viewer.hasCourierFleet ? 'Restoranlar' : item.label}
      isOpen={isOpen}
      nested={nested}
    >
      <MenuCounts to={item.to} isOpen={isOpen} counts={counts} />
    </SidebarLink>
  )
  return (
    <SidebarFrame
      isOpen={isOpen}
      search={isOpen && <MenuSearch value={search} onChange={setSearch} />}
      footer={<SignedIn isOpen={isOpen} />}
    >
      {visibleSidebar(viewer, search).map(block =>
        block.kind === 'links' ? (
          block.items.map(item => link(item))
        ) : (
          <Section
            key={block.title}
            section={block}
            isOpen={isOpen}
            isUnfolded={openSections.includes(block.title)}
            onToggle={() => toggleSection(block.title)}
          >
            {block.items.map(item => link(item, true))}
          </Section>
        ),
      )}
    </SidebarFrame>
  )
}

function MenuSearch({ value, onChange }: { value: string; onChange: (text: string) => void }) {
  // The label wraps the field, so a click on the symbol or the padding focuses it too. The input's
  // own outline is off, and `focus-within` draws one around the whole row instead.
  return (
    <label className="mx-3 mb-3 flex h-10 items-center gap-2 rounded-md bg-sidebar-raised px-3 forced-colors:border focus-within:outline-2 focus-within:outline-accent">
      <Search className="size-4 text-sidebar-muted" aria-hidden />
      <input
        type="search"
        aria-label="Menüde ara"
        placeholder="Menüde ara..."
        className="min-w-0 flex-1 bg-transparent outline-none placeholder:text-sidebar-muted"
        value={value}
        onChange={event => onChange(event.target.value)}
      />
    </label>
  )
}

interface SectionProps {
  section: SidebarSection
  /** The sidebar shows words, not only symbols. */
  isOpen: boolean
  /** The user has unfolded the section. */
  isUnfolded: boolean
  /**
   * Changes the user's choice only. A section that holds the current page stays expanded whatever
   * this does.
   */
  onToggle: () => void
  children: ReactNode
}

/** A group of links. The one that holds the current page is always open. */
function Section({ section, isOpen, isUnfolded, onToggle, children }: SectionProps) {
  const { pathname } = useLocation()
  // With `opensUnder` a prefix is enough, so '/a/5' counts for '/a'. Otherwise the path must equal
  // that of an item. The lookup goes to `SECTION_PATHS` and not to `section.items`, so the section
  // still knows its page when the viewer's menu leaves that item out.
  const holdsPage = section.opensUnder
    ? pathname.startsWith(section.opensUnder)
    : SECTION_PATHS.get(section.title)?.has(pathname)
  // The lookup gives undefined for an unknown title, and the comparison makes that false. As the
  // user's choice is kept apart from the page, a section that only its page had opened folds again
  // when the user leaves, and one that the user unfolded stays open.
  const isExpanded = isUnfolded || holdsPage === true
  // The open sidebar lists the links of each expanded section. The collapsed one does so only for
  // sections with `iconsWhenCollapsed`.
  const listsItems = isExpanded && (isOpen || section.iconsWhenCollapsed)
  return (
    <div>
      <button
        type="button"
        aria-expanded={isExpanded}
        aria-label={section.title}
        title={isOpen ? undefined : section.title}
        className={`${sidebarRow(isOpen)} hover:bg-sidebar-raised ${holdsPage ? 'text-sidebar-accent' : 'text-sidebar-muted'}`}
        onClick={onToggle}
      >
        <section.icon className="size-5 shrink-0" aria-hidden />
        {isOpen && (
          <>
            <span className="min-w-0 flex-1 truncate">{section.title}</span>
            <ChevronDown className={`size-4 shrink-0 ${isExpanded ? 'rotate-180' : ''}`} aria-hidden />
          </>
        )}
      </button>
      {listsItems && (
        <div className={isOpen ? 'mt-0.5 ml-5 space-y-0.5 border-sidebar-raised border-l pl-2' : 'space-y-0.5'}>
          {children}
        </div>
      )}
    </div>
  )
}

function SignedIn({ isOpen }: { isOpen: boolean }) {
  // Taken without a selector, so a change anywhere in the store renders the footer again and
  // `isSwitchedTenant()` below is asked anew.
  const { user, tenant, isSwitchedTenant, isViewOnlyTenant } = useAuthStore()
  const logout = useLogout()
  const returnHome = useReturnToOriginalTenant()
  const inLinkedTenant = isSwitchedTenant()
  // The view-only state appears as a sentence under the name when the sidebar is open, and as a
  // badge when it is collapsed, so never twice. The way back is offered only during a visit to
  // another business.
  return (
    <>
      {isOpen && user && (
        <div className="px-3 pb-1 text-sm">
          <p className="truncate font-medium">{tenant?.name}</p>
          <p className="truncate text-sidebar-muted">{`${user.firstName} ${user.lastName}`}</p>
          <p className="truncate text-sidebar-muted text-xs">{user.email}</p>
          {inLinkedTenant && isViewOnlyTenant && (
            <p className="mt-1 text-xs">Salt görüntüleme — değişiklik yapılamaz</p>
          )}
        </div>
      )}
      {!isOpen && <ViewOnlyBadge tone="sidebar" compact />}
      {inLinkedTenant && <SidebarButton icon={House} label="Ana Hesaba Dön" isOpen={isOpen} onClick={returnHome} />}
      <LogoutButton label="Çıkış Yap" isOpen={isOpen} onClick={logout} />
    </>
  )
}
