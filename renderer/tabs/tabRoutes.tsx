import { use, useEffect } from 'react'
import { matchRoutes, Navigate, useLocation, useNavigationType } from 'react-router'
import { featureRoutes } from '@/app/featureRoutes'
import { DASHBOARD_PATH, isPublicPath, pathnameOf } from '@/utils/paths'
import { WorkspaceTabsContext } from './navigation'

const FEATURE_ROUTES = featureRoutes()

export const isTabPathRoutable = (path: string) => matchRoutes(FEATURE_ROUTES, pathnameOf(path)) !== null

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
