import { lazy, type ReactNode, Suspense, useEffect } from 'react'
import { matchPath, Navigate, useRoutes } from 'react-router'
import { cancelProactiveTokenRefresh, scheduleProactiveTokenRefresh } from '@/services/http/tokenRefresh'
import { homePathForRole } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { featureRoutes, pageElement } from './featureRoutes'
import { loadPageAhead } from './pageRegistry'
import { RouteGuard } from './RouteGuard'
import { CALL_CENTER_PAGES, ROUTE_TABLE } from './routeTable'

function ToHome() {
  return <Navigate to={homePathForRole(useAuthStore(session => session.user?.role))} replace />
}

/** The sign-in pages: whoever is signed in goes home instead. */
function SignedOutOnly({ children }: { children: ReactNode }) {
  const signedIn = useAuthStore(session => session.isAuthenticated && session.user !== null)
  return signedIn ? <ToHome /> : children
}

const KitCatalogue = import.meta.env.DEV ? lazy(() => import('@/ui/catalogue/KitCatalogue')) : undefined

/** Every piece of the kit in all its states: `npx vite`, then "/#/kit". Not part of a build. */
const DEVELOPER_ROUTES = KitCatalogue
  ? [
      {
        path: '/kit',
        element: (
          <Suspense>
            <KitCatalogue />
          </Suspense>
        ),
      },
    ]
  : []

const ROUTES = [
  { path: '/login', element: <SignedOutOnly>{pageElement('LoginPage')}</SignedOutOnly> },
  { path: '/forgot-password', element: <SignedOutOnly>{pageElement('ForgotPasswordPage')}</SignedOutOnly> },
  { path: '/register', element: pageElement('RegisterPage') },
  {
    path: '/call-center',
    element: <RouteGuard roles={['CallCenterAgent', 'SystemAdmin']}>{pageElement('CallCenterLayout')}</RouteGuard>,
    children: [
      ...CALL_CENTER_PAGES.map(({ path, page }) =>
        path ? { path, element: pageElement(page) } : { index: true as const, element: pageElement(page) },
      ),
      { path: '*', element: <Navigate to="/call-center" replace /> },
    ],
  },
  {
    path: '/',
    element: <RouteGuard>{pageElement('MainLayout')}</RouteGuard>,
    children: featureRoutes(),
  },
  ...DEVELOPER_ROUTES,
  { path: '*', element: <ToHome /> },
]

/** The start's screen comes together with the frame around it, not after it. */
export function loadFirstScreen(path: string) {
  if (!useAuthStore.getState().isAuthenticated) return
  loadPageAhead('MainLayout')
  const page = ROUTE_TABLE.find(row => matchPath({ path: row.path, end: row.children === undefined }, path))?.page
  if (page) loadPageAhead(page)
}

export function AppRoutes() {
  useTokenKeptFresh()
  return useRoutes(ROUTES)
}

/** Each new token, also that of a sign-in or another business, starts the wait for its own renewal. */
function useTokenKeptFresh() {
  const token = useAuthStore(session => (session.isAuthenticated ? session.token : null))
  useEffect(() => {
    if (token) scheduleProactiveTokenRefresh(token)
    return cancelProactiveTokenRefresh
  }, [token])
}
