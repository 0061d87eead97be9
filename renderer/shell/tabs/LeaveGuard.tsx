import { type ReactNode, use, useEffect, useLayoutEffect, useMemo, useRef } from 'react'
import { createPath, type To, UNSAFE_NavigationContext, useLocation } from 'react-router'
import { refetchPage } from '@/services/queryCache'
import { useLeaveGuard } from '@/ui/leaving'
import type { ClosingPlace } from '@/ui/unsavedChanges'
import { pathnameOf } from '@/utils/paths'
import { isAnsweringPress } from '@/utils/presses'

interface LeaveGuardProps {
  /** Knows the unsaved changes of all forms on the router's page. */
  place: ClosingPlace
  /** The router follows the window's history: a step back or forward is asked about as well. */
  hasHistory?: boolean
  children: ReactNode
}

const ASKED = 'asked'

/**
 * Asks before a press on a link replaces a page with unsaved changes. The routers in use can't ask by themselves, so
 * all components below navigate through this one.
 */
export function LeaveGuard({ place, hasHistory = false, children }: LeaveGuardProps) {
  const navigation = use(UNSAFE_NavigationContext)
  const { leave, question } = useLeaveGuard(place)
  const { pathname, search } = useLocation()
  const latest = useRef({ leave, pathname, search })
  useLayoutEffect(() => {
    latest.current = { leave, pathname, search }
  })
  useEffect(() => {
    if (!hasHistory) return
    const history = window.navigation
    const askAtStep = (event: NavigateEvent) => {
      const { navigationType, cancelable, info, destination } = event
      // Chromium lets a page refuse a step only once after each press or key, so that no page can trap its user.
      if (navigationType !== 'traverse' || !cancelable || info === ASKED || !place.hasUnsaved()) return
      if (pathnameOf(new URL(destination.url).hash.slice(1)) === latest.current.pathname) return
      event.preventDefault()
      latest.current.leave(() => history.traverseTo(destination.key, { info: ASKED }))
    }
    history.addEventListener('navigate', askAtStep)
    return () => history.removeEventListener('navigate', askAtStep)
  }, [hasHistory, place])
  const guarded = useMemo(() => {
    const { navigator } = navigation
    const isPressHere = (to: To) =>
      isAnsweringPress() &&
      (typeof to === 'string' ? to : createPath(to)) === latest.current.pathname + latest.current.search
    const ask = (to: To, go: () => void) => {
      if (isPressHere(to)) refetchPage()
      const target = typeof to === 'string' ? pathnameOf(to) : to.pathname
      const isOtherPage = target !== undefined && target !== latest.current.pathname
      return isOtherPage && isAnsweringPress() ? latest.current.leave(go) : go()
    }
    return {
      ...navigation,
      navigator: {
        ...navigator,
        push: (...step: Parameters<typeof navigator.push>) =>
          ask(step[0], () => (isPressHere(step[0]) ? navigator.replace(...step) : navigator.push(...step))),
        replace: (...step: Parameters<typeof navigator.replace>) => ask(step[0], () => navigator.replace(...step)),
      },
    }
  }, [navigation])
  return (
    <UNSAFE_NavigationContext value={guarded}>
      {children}
      {question}
    </UNSAFE_NavigationContext>
  )
}
