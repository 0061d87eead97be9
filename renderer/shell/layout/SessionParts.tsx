import { type ComponentType, memo } from 'react'
import { later } from '@/ui/later'
import { PageErrorBoundary } from '@/ui/PageErrorBoundary'

/**
 * What runs for the whole signed-in time, whichever page shows: each folder's `session.tsx`, found by its name. Each part
 * decides by itself whether the user needs it.
 */
const FILES = import.meta.glob<{ default: ComponentType }>(['../../*/session.tsx', '../../features/*/session.tsx'])
const PARTS = Object.values(FILES).map(load => later(load))

/** If one can't load or draw, the page that somebody works in goes on. */
export const SessionParts = memo(() =>
  PARTS.map((Part, index) => (
    <PageErrorBoundary key={index} label="session" floats>
      <Part />
    </PageErrorBoundary>
  )),
)
