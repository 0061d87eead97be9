import { Suspense } from 'react'
import { Navigate, type RouteObject } from 'react-router'
import { PageLoader } from '@/ui/loading'
import { PageErrorBoundary } from '@/ui/PageErrorBoundary'
import { pageComponent } from './pageRegistry'
import { RouteGuard } from './RouteGuard'
import { ROUTE_TABLE, type RouteRow } from './routeTable'

/**
 * One page of the program; if it can't load or draw, the rest goes on. The key separates the addresses that share a page,
 * such as purchase and sales invoices: what was typed in one doesn't show up in the other.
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
      // A plain path would be added to the unknown one and be unknown again, without end.
      { path: '*', element: <Navigate to={`../${first.path}`} replace /> },
    ],
  }
}

/** The screens below "/", for the window's router and for those of the workspace tabs. */
export const featureRoutes = (): RouteObject[] => [
  { index: true, element: <Navigate to="/dashboard" replace /> },
  ...ROUTE_TABLE.map(featureRoute),
]
