import { use, useEffect } from 'react'
import { matchRoutes, Navigate, useLocation, useNavigationType } from 'react-router'
import { featureRoutes } from '@/shell/app/featureRoutes'
import { DASHBOARD_PATH, isPublicPath, pathnameOf } from '@/utils/paths'
import { WorkspaceTabsContext } from './navigation'

const FEATURE_ROUTES = featureRoutes()

/** Answers by path: the router sorts all its routes anew for each question, and each step in a tab asks several times. */
const known = new Map<string, boolean>()
const KNOWN_LIMIT = 500

export function isTabPathRoutable(path: string): boolean {
  const pathname = pathnameOf(path)
  const isRoutable = known.get(pathname) ?? matchRoutes(FEATURE_ROUTES, pathname) !== null
  if (known.size >= KNOWN_LIMIT) known.clear()
  known.set(pathname, isRoutable)
  return isRoutable
}

/** What every workspace tab can show. */
export const TAB_ROUTES = [...FEATURE_ROUTES, { path: '*', element: <NotFoundRedirect /> }]

/** A page that tabs don't have: the sign-in pages open in the window, and everything else leads home. */
function NotFoundRedirect() {
  const tabs = use(WorkspaceTabsContext)
  const { pathname, search } = useLocation()
  const kind = useNavigationType()
  const leaves = tabs !== null && kind !== 'POP' && isPublicPath(pathname)
  useEffect(() => {
    if (leaves) tabs.navigateOuter(pathname + search, { replace: kind === 'REPLACE' })
  }, [leaves, tabs, pathname, search, kind])
  return leaves ? null : <Navigate to={DASHBOARD_PATH} replace />
}
