/*
 * Draws the sidebar's frame and its rows without knowing what the menu contains. The caller passes
 * in the search field, the links and the footer, and the frame stacks them under the logo. Links
 * and buttons take their classes from `sidebarRow`, which keeps their height and alignment equal.
 * The caller must give the same `isOpen` to the frame and to each row, since each of them switches
 * by itself between words and a lone symbol with a tooltip.
 */
import { LogOut, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { NavLink } from 'react-router'
import { AppLogo } from '@/ui/AppLogo'
import { useMenuKeys } from '@/ui/menuKeys'
import { APP_TITLE } from '@/utils/build'

interface SidebarFrameProps {
  isOpen: boolean
  /** Under the product's name. */
  subtitle?: string
  /**
   * Stands above the scrolling part, so it stays in sight in a long menu. False or undefined
   * leaves no gap.
   */
  search?: ReactNode
  children: ReactNode
  footer: ReactNode
}

/** The dark column beside every classic screen: logo, scrolling links, and the signed-in user. */
export function SidebarFrame({ isOpen, subtitle, search, children, footer }: SidebarFrameProps) {
  // Only the `nav` scrolls. Its `min-h-0` lets it become smaller than its content; without it a
  // long menu would push the footer out of the window.
  return (
    <aside
      className={`flex shrink-0 flex-col bg-sidebar text-sidebar-ink transition-[width] duration-300 ${isOpen ? 'w-64' : 'w-20'}`}
    >
      <div className={`flex h-16 shrink-0 items-center gap-3 px-5 ${isOpen ? '' : 'justify-center'}`}>
        <AppLogo size={32} />
        {isOpen && (
          <div className="min-w-0">
            <p className="truncate font-semibold text-lg leading-tight">{APP_TITLE}</p>
            {subtitle && <p className="truncate text-sidebar-muted text-xs">{subtitle}</p>}
          </div>
        )}
      </div>
      {search}
      <nav
        {...useMenuKeys()}
        aria-label="Ana menü"
        className="min-h-0 flex-1 space-y-0.5 overflow-y-auto px-3 pb-3 [scrollbar-color:var(--color-sidebar-raised)_transparent]"
      >
        {children}
      </nav>
      <div className="shrink-0 space-y-1 border-sidebar-raised border-t p-3">{footer}</div>
    </aside>
  )
}

/** The CSS classes of a link or button in the sidebar. */
export const sidebarRow = (isOpen: boolean) =>
  `flex min-h-10 w-full scroll-my-11 items-center gap-3 rounded-md text-left focus-visible:outline-sidebar-ink ${isOpen ? 'px-3' : 'justify-center'}`

interface SidebarLinkProps {
  to: string
  label: string
  icon: LucideIcon
  isOpen: boolean
  /**
   * Marks the link on this very path only. Without it, a link to '/a' is also marked on '/a/b'.
   */
  exact?: boolean
  /** Inside a section: smaller and indented. */
  nested?: boolean
  /**
   * Follows the label. The row is `relative`, so an absolutely placed child, such as the dot of
   * `MenuCounts`, is positioned within this row.
   */
  children?: ReactNode
}

/**
 * In a collapsed sidebar the label is not drawn, so the tooltip and `aria-label` carry it. In an
 * open one there must be no `aria-label`: it would replace the link's content for screen readers,
 * and the counts would go unheard.
 */
export function SidebarLink({ to, label, icon: Icon, isOpen, exact, nested, children }: SidebarLinkProps) {
  return (
    <NavLink
      to={to}
      end={exact}
      title={isOpen ? undefined : label}
      aria-label={isOpen ? undefined : label}
      className={({ isActive }) =>
        `relative ${sidebarRow(isOpen)} ${nested ? 'text-sm' : ''} ${
          isActive ? 'bg-accent text-on-accent' : 'text-sidebar-muted hover:bg-sidebar-raised hover:text-sidebar-ink'
        }`
      }
    >
      <Icon className="size-5 shrink-0" aria-hidden />
      {/* A third line would make the row higher. */}
      {isOpen && <span className="line-clamp-2 min-w-0 flex-1 leading-tight">{label}</span>}
      {children}
    </NavLink>
  )
}

interface SidebarButtonProps {
  label: string
  icon: LucideIcon
  isOpen: boolean
  onClick: () => void
}

/**
 * Unlike the link, it keeps its `aria-label` in both states, as it has no content besides the
 * label that this could hide.
 */
export function SidebarButton({ label, icon: Icon, isOpen, onClick }: SidebarButtonProps) {
  return (
    <button
      type="button"
      title={isOpen ? undefined : label}
      aria-label={label}
      className={`${sidebarRow(isOpen)} text-sidebar-muted hover:bg-sidebar-raised hover:text-sidebar-ink`}
      onClick={onClick}
    >
      <Icon className="size-5 shrink-0" aria-hidden />
      {isOpen && <span className="truncate">{label}</span>}
    </button>
  )
}

/**
 * The type leaves out `icon`, because the spread comes last and would replace the symbol.
 */
export const LogoutButton = (props: Omit<SidebarButtonProps, 'icon'>) => <SidebarButton icon={LogOut} {...props} />
