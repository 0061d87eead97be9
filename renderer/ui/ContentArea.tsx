import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { useAuthStore } from '@/services/session'
import { lastContainerWidthClasses, useContainerWidthAttribute } from './containerWidth'
import { FloatingHost, noteFocus } from './floating'
import { pagePlace, UnsavedChanges } from './unsavedChanges'

/** The frame of a full-window layout: a row that never scrolls itself. */
export const SHELL_ROOT_CLASS = 'flex h-screen w-full overflow-hidden bg-page'

/** After this, Tab leads to the page's first control and the arrow keys scroll the page. */
export const focusContentArea = () =>
  [...document.querySelectorAll<HTMLElement>('[data-content-area]')]
    .find(area => area.checkVisibility())
    ?.focus({ preventScroll: true })

interface ContentAreaProps {
  /** Of the page. Each page begins at its top, but a list keeps its place while a page below its address is open. */
  pathname?: string
  children: ReactNode
}

/** Names the area after its page's heading, which may come only with the page's record. Returns the way to end it. */
function nameAfterHeading(area: HTMLElement) {
  const takeName = () => {
    const heading = area.querySelector('h1')
    area.setAttribute('aria-label', heading?.textContent ?? '')
    if (heading) observer.disconnect()
  }
  const observer = new MutationObserver(takeName)
  observer.observe(area, { childList: true, subtree: true })
  takeName()
  return () => observer.disconnect()
}

/**
 * The scrolling main element around a page, one for each workspace tab. Dialogs and lists that the page opens are
 * rendered in it, above everything else, and are hidden with it. Therefore no element around it may create a stacking
 * context (`transform`, `isolate`, a `z-index`). Its left margin is for the buttons of the assistant and the chat. While
 * the server changes the branch, the page is faded, but not the dialogs.
 */
export function ContentArea({ pathname = '', children }: ContentAreaProps) {
  const area = useRef<HTMLElement>(null)
  const [host, setHost] = useState<HTMLElement | null>(null)
  const [firstClasses] = useState(lastContainerWidthClasses)
  useContainerWidthAttribute(area)
  const isBranchChanging = useAuthStore(session => session.isBranchChanging)
  /** How far each page was scrolled when it was last shown. */
  const tops = useRef<Partial<Record<string, number>>>({})
  const shown = useRef(pathname)
  useLayoutEffect(() => {
    if (shown.current.startsWith(`${pathname}/`)) area.current?.scrollTo({ top: tops.current[pathname] })
    else tops.current[pathname] = 0
    // The link that led here has gone with its page.
    if (shown.current !== pathname && document.activeElement === document.body)
      area.current?.focus({ preventScroll: true })
    shown.current = pathname
    const stopNaming = area.current && nameAfterHeading(area.current)
    return () => {
      stopNaming?.()
      // In the cleanup, because the next page may scroll a part of itself into view when it mounts.
      area.current?.scrollTo({ top: 0 })
    }
  }, [pathname])
  return (
    <main
      ref={area}
      tabIndex={-1}
      data-content-area=""
      data-cw={firstClasses}
      aria-busy={isBranchChanging || undefined}
      onFocus={noteFocus}
      onScroll={({ currentTarget }) => {
        tops.current[pathname] = currentTarget.scrollTop
      }}
      className="relative min-w-0 flex-1 overflow-auto p-6 pr-4 pl-8 pt-[calc(1.5rem+var(--page-top-inset,0px))] outline-none [scrollbar-gutter:stable] aria-busy:*:not-last:opacity-60"
    >
      <FloatingHost value={host}>
        <UnsavedChanges value={pagePlace}>{children}</UnsavedChanges>
      </FloatingHost>
      <div ref={setHost} />
    </main>
  )
}
