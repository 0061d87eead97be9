/*
 * Decides at each render whether a page is shown, replaced by a notice or left for another path.
 * `decideAccess` judges the session, and the guard remembers the path on which it last showed the
 * page, so that unsaved input can outlast a lost right.
 */
import { Lock } from 'lucide-react'
import { type ReactNode, use, useState } from 'react'
import { Navigate, useLocation } from 'react-router'
import { useAuthStore } from '@/services/session'
import { UnsavedChanges } from '@/ui/unsavedChanges'
import { decideAccess } from './access'
import type { RouteRow } from './routeTable'

interface RouteGuardProps extends Pick<RouteRow, 'roles' | 'module'> {
  children: ReactNode
}

/**
 * A page closes as soon as its user loses the right to it. With unsaved changes it closes at the first render after
 * they are gone.
 */
export function RouteGuard({ roles, module, children }: RouteGuardProps) {
  const { pathname } = useLocation()
  const session = useAuthStore()
  const place = use(UnsavedChanges)
  // A path rather than a flag: after a move to another path under the same guard, the new page
  // doesn't count as open.
  const [openPath, setOpenPath] = useState<string>()
  const access = decideAccess(
    pathname,
    { roles, module },
    { user: session.isAuthenticated ? session.user : null, hasModuleAccess: session.hasModuleAccess },
  )
  // A redirect takes effect even with unsaved changes, for example when the session ends.
  if (access.kind === 'redirect') return <Navigate to={access.to} replace />
  const wasOpen = openPath === pathname
  // Unsaved changes only keep a page open; they can't open one that was denied from the start.
  const isOpen = access.kind === 'open' || (wasOpen && place.hasUnsaved())
  // Setting state while rendering makes React render again at once. The condition stops this after
  // one round, as both values then agree.
  if (isOpen !== wasOpen) setOpenPath(isOpen ? pathname : undefined)
  return isOpen ? children : <AccessDenied />
}

function AccessDenied() {
  return (
    <section className="mx-auto mt-16 max-w-md rounded-lg border border-line bg-surface p-8 text-center shadow-card">
      <Lock className="mx-auto size-10 text-red" aria-hidden />
      <h1 className="mt-4 font-semibold text-xl">Erişim Kısıtlaması</h1>
      <p className="mt-2">Bu modüle erişim yetkiniz bulunmamaktadır.</p>
      <p className="mt-2 text-muted text-sm">Erişim izni almak için işletme sahibinizle iletişime geçin.</p>
    </section>
  )
}
