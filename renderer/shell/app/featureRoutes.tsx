import type { ReactNode } from 'react'
import { Navigate, type RouteObject } from 'react-router'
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
      <Page {...props} />
    </PageErrorBoundary>
  )
}

/** What a route shows; `handle` is the page for whoever reads its file ahead. */
export const pageRoute = (name: string, frame = (page: ReactNode) => page, props?: RouteRow['props']) => ({
  element: frame(pageElement(name, props)),
  handle: pageComponent(name),
})

const featureRoute = ({ path, page, roles, module, props, children = [] }: RouteRow): RouteObject => {
  const [first] = children
  const guarded = (shown: ReactNode) => (
    <RouteGuard roles={roles} module={module}>
      {shown}
    </RouteGuard>
  )
  const route = { path, ...pageRoute(page, guarded, props) }
  if (!first) return route
  return {
    ...route,
    children: [
      { index: true, element: <Navigate to={first.path} replace /> },
      ...children.map(child => ({ path: child.path, ...pageRoute(child.page) })),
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
