/*
 * Tells the user that a screen isn't ready, under the label that the menu has for the current path
 * and role. The way back leads to the home page of that role.
 */
import { useLocation, useNavigate } from 'react-router'
import { homePathForRole } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { menuLabel, sidebarRole } from './menuEntries'

/** Stands where a screen isn't there yet, behind that screen's own guard. */
export default function NotBuilt() {
  const { pathname } = useLocation()
  const navigate = useNavigate()
  const role = useAuthStore(session => session.user?.role)
  // Without a label for this path the heading is left out.
  const label = menuLabel(pathname, sidebarRole(role))
  // If this path is itself the home page, the button is hidden, as it would lead back here.
  const home = homePathForRole(role)
  return (
    <section className="flex min-h-80 flex-col items-center justify-center gap-3 text-center">
      {label && <h1 className="text-xl font-semibold">{label}</h1>}
      <p className="text-muted">Bu ekran henüz hazır değil.</p>
      {pathname !== home && (
        <Button look="secondary" onClick={() => navigate(home)}>
          Ana sayfaya dön
        </Button>
      )}
    </section>
  )
}
