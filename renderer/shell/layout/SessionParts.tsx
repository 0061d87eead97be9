import { type ComponentType, memo, useEffect, useState } from 'react'
import { lazyComponent } from '@/ui/lazyComponent'
import { PageErrorBoundary } from '@/ui/PageErrorBoundary'

/**
 * Components that run as long as a user is signed in, on every page: the `session.tsx` of each folder. Each of them
 * decides by itself whether the user needs it.
 */
const FILES = import.meta.glob<{ default: ComponentType }>(['../../*/session.tsx', '../../features/*/session.tsx'])
const PARTS = Object.values(FILES).map(load => lazyComponent(load))

const LONGEST_WAIT_MS = 1000

/**
 * Renders the parts when the browser is idle, otherwise their code would delay the first page. If a part can't load or
 * render, the open page goes on.
 */
export const SessionParts = memo(() => {
  const [isIdle, setIdle] = useState(false)
  useEffect(() => {
    const waiting = requestIdleCallback(() => setIdle(true), { timeout: LONGEST_WAIT_MS })
    return () => cancelIdleCallback(waiting)
  }, [])
  if (!isIdle) return null
  return PARTS.map((Part, index) => (
    <PageErrorBoundary key={index} label="session" floats>
      <Part />
    </PageErrorBoundary>
  ))
})
