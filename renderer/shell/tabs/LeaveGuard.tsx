import { type ReactNode, use, useLayoutEffect, useMemo, useRef } from 'react'
import { type To, UNSAFE_NavigationContext, useLocation } from 'react-router'
import { useLeaving } from '@/ui/leaving'
import type { ClosingPlace } from '@/ui/unsavedChanges'
import { pathnameOf } from '@/utils/paths'
import { isAnsweringPress } from '@/utils/presses'

interface LeaveGuardProps {
  /** Where the forms of the router's page tell what is unsaved. */
  place: ClosingPlace
  children: ReactNode
}

/**
 * Asks before a press on a link replaces a page with unsaved work by another one. The routers in use know no such question:
 * everything below gets their navigation through this.
 */
export function LeaveGuard({ place, children }: LeaveGuardProps) {
  const navigation = use(UNSAFE_NavigationContext)
  const { leave, question } = useLeaving(place)
  const { pathname } = useLocation()
  const latest = useRef({ leave, pathname })
  useLayoutEffect(() => {
    latest.current = { leave, pathname }
  })
  const guarded = useMemo(() => {
    const { navigator } = navigation
    const ask = (to: To, go: () => void) => {
      const target = typeof to === 'string' ? pathnameOf(to) : to.pathname
      const isOtherPage = target !== undefined && target !== latest.current.pathname
      return isOtherPage && isAnsweringPress() ? latest.current.leave(go) : go()
    }
    return {
      ...navigation,
      navigator: {
        ...navigator,
        push: (...step: Parameters<typeof navigator.push>) => ask(step[0], () => navigator.push(...step)),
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
