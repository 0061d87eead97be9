import { type ComponentType, memo } from 'react'
import { lazyComponent } from '@/ui/lazyComponent'
import { PageErrorBoundary } from '@/ui/PageErrorBoundary'

/**
 * Components that run as long as a user is signed in, on every page: the `session.tsx` of each folder. Each of them
 * decides by itself whether the user needs it.
 */
const FILES = import.meta.glob<{ default: ComponentType }>(['../../*/session.tsx', '../../features/*/session.tsx'])
const PARTS = Object.values(FILES).map(load => lazyComponent(load))

/** If one of them can't load or render, the open page goes on. */
export const SessionParts = memo(() =>
  PARTS.map((Part, index) => (
    <PageErrorBoundary key={index} label="session" floats>
      <Part />
    </PageErrorBoundary>
  )),
)
