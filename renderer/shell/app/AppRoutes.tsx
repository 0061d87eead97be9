import { type ReactNode, useEffect } from 'react'
import { matchRoutes, Navigate, type RouteObject, useLocation, useRoutes } from 'react-router'
import { cancelProactiveTokenRefresh, scheduleProactiveTokenRefresh } from '@/services/http/tokenRefresh'
import { homePathForRole } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { lazyComponent } from '@/ui/lazyComponent'
import { featureRoutes, pageRoute } from './featureRoutes'
import { RouteGuard } from './RouteGuard'
import { branchFinder } from './routeBranch'
import { CALL_CENTER_PAGES } from './routeTable'

function ToHome() {
  return <Navigate to={homePathForRole(useAuthStore(session => session.user?.role))} replace />
}

/** For the sign-in pages: signed-in users are redirected to their home page. */
function SignedOutOnly({ children }: { children: ReactNode }) {
  const signedIn = useAuthStore(session => session.isAuthenticated && session.user !== null)
  return signedIn ? <ToHome /> : children
}

const KitCatalogue = import.meta.env.DEV ? lazyComponent(() => import('@/ui/catalogue/KitCatalogue')) : undefined

/** Every piece of the kit in all its states: `npx vite`, then "/#/kit". Not part of a build. */
const DEVELOPER_ROUTES = KitCatalogue ? [{ path: '/kit', element: <KitCatalogue /> }] : []

const signedOutOnly = (page: ReactNode) => <SignedOutOnly>{page}</SignedOutOnly>

const ROUTES: RouteObject[] = [
  { path: '/login', ...pageRoute('LoginPage', signedOutOnly) },
  { path: '/forgot-password', ...pageRoute('ForgotPasswordPage', signedOutOnly) },
  { path: '/register', ...pageRoute('RegisterPage') },
  {
    path: '/call-center',
    ...pageRoute('CallCenterLayout', page => (
      <RouteGuard roles={['CallCenterAgent', 'SystemAdmin']}>{page}</RouteGuard>
    )),
    children: [
      ...CALL_CENTER_PAGES.map(({ path, page }) =>
        path ? { path, ...pageRoute(page) } : { index: true as const, ...pageRoute(page) },
      ),
      { path: '*', element: <Navigate to="/call-center" replace /> },
    ],
  },
  {
    path: '/',
    ...pageRoute('MainLayout', page => <RouteGuard>{page}</RouteGuard>),
    children: featureRoutes(),
  },
  ...DEVELOPER_ROUTES,
  { path: '*', element: <ToHome /> },
]

const branchTo = branchFinder(ROUTES)

/**
 * Loads the files of the page at a path and of the frame around it. A file that fails to load reports that itself when
 * it renders.
 */
export function readFirstScreen(path: string) {
  const { isAuthenticated, user } = useAuthStore.getState()
  const home = isAuthenticated ? homePathForRole(user?.role) : '/login'
  const matches = matchRoutes(ROUTES, path === '/' ? home : path) ?? []
  return Promise.allSettled(matches.map(({ route }) => route.handle?.preload()))
}

export function AppRoutes() {
  useTokenKeptFresh()
  return useRoutes(branchTo(useLocation().pathname))
}

/** Schedules the renewal of each new token, also after a sign-in or a change of business. */
function useTokenKeptFresh() {
  const token = useAuthStore(session => (session.isAuthenticated ? session.token : null))
  useEffect(() => {
    if (token) scheduleProactiveTokenRefresh(token)
    return cancelProactiveTokenRefresh
  }, [token])
}
