import { use, useEffect } from 'react'
import { Navigate, useLocation, useNavigationType } from 'react-router'
import { featureRoutes } from '@/shell/app/featureRoutes'
import { branchFinder } from '@/shell/app/routeBranch'
import { DASHBOARD_PATH, isPublicPath, pathnameOf } from '@/utils/paths'
import { WorkspaceTabsContext } from './navigation'

const UNKNOWN = '*'

/** The route that a workspace tab renders at a path. */
export const tabRoutesTo = branchFinder([...featureRoutes(), { path: UNKNOWN, element: <NotFoundRedirect /> }])

export const isTabPathRoutable = (path: string) => tabRoutesTo(pathnameOf(path))[0]?.path !== UNKNOWN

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
