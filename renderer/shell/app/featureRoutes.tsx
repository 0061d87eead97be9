import type { ReactNode } from 'react'
import { Navigate, type RouteObject } from 'react-router'
import { PageErrorBoundary } from '@/ui/PageErrorBoundary'
import { pageComponent } from './pageRegistry'
import { RouteGuard } from './RouteGuard'
import { ROUTE_TABLE, type RouteRow } from './routeTable'

/**
 * Renders one page of the program. If the page can't load or render, everything else goes on. The key separates
 * addresses that share a page, such as purchase and sales invoices: text typed in one doesn't show up in the other.
 */
export function pageElement(name: string, props: RouteRow['props'] = {}) {
  const Page = pageComponent(name)
  return (
    <PageErrorBoundary key={[name, ...Object.values(props)].join()} label={name}>
      <Page {...props} />
    </PageErrorBoundary>
  )
}

/** The element of a route, and its page as `handle`, by which the page's file can be loaded ahead. */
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
      // Without "../" the path would be appended to the unknown one, and redirect again without end.
      { path: '*', element: <Navigate to={`../${first.path}`} replace /> },
    ],
  }
}

/** The screens below "/", for the window's router and for those of the workspace tabs. */
export const featureRoutes = (): RouteObject[] => [
  { index: true, element: <Navigate to="/dashboard" replace /> },
  ...ROUTE_TABLE.map(featureRoute),
]
