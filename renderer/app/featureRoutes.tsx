import { Suspense } from 'react'
import { Navigate, type RouteObject } from 'react-router'
import { PageLoader } from '@/ui/loading'
import { PageErrorBoundary } from '@/ui/PageErrorBoundary'
import { pageComponent } from './pageRegistry'
import { RouteGuard } from './RouteGuard'
import { ROUTE_TABLE, type RouteRow } from './routeTable'

/**
 * A failure while the page draws, or while it loads, stays inside it. One page under two addresses, such as purchase and
 * sales invoices, takes nothing along from one to the other.
 */
export function pageElement(name: string, props: RouteRow['props'] = {}) {
  const Page = pageComponent(name)
  return (
    <PageErrorBoundary key={[name, ...Object.values(props)].join()} label={name}>
      <Suspense fallback={<PageLoader />}>
        <Page {...props} />
      </Suspense>
    </PageErrorBoundary>
  )
}

const featureRoute = ({ path, page, roles, module, props, children = [] }: RouteRow): RouteObject => {
  const [first] = children
  const element = (
    <RouteGuard roles={roles} module={module}>
      {pageElement(page, props)}
    </RouteGuard>
  )
  if (!first) return { path, element }
  return {
    path,
    element,
    children: [
      { index: true, element: <Navigate to={first.path} replace /> },
      ...children.map(child => ({ path: child.path, element: pageElement(child.page) })),
      // From there the path leads on from the unknown one, and without the step up never ends.
      { path: '*', element: <Navigate to={`../${first.path}`} replace /> },
    ],
  }
}

/** The screens below "/". Called anew for each router that mounts them: the window's and every workspace tab's. */
export const featureRoutes = (): RouteObject[] => [
  { index: true, element: <Navigate to="/dashboard" replace /> },
  ...ROUTE_TABLE.map(featureRoute),
]
