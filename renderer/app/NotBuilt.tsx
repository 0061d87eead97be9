/*
 * Fills the place of an unfinished screen: the heading is the menu's label for the current path,
 * or "Sayfa" when there is none, and the button leads to the dashboard.
 */
import { useLocation, useNavigate } from 'react-router'
import { Button } from '@/ui/Button'
import { menuLabel } from './menuEntries'

/** Stands where a screen isn't there yet, behind that screen's own guard. */
export default function NotBuilt() {
  const { pathname } = useLocation()
  const navigate = useNavigate()
  return (
    <section className="flex min-h-80 flex-col items-center justify-center gap-3 text-center">
      <h1 className="font-semibold text-xl">{menuLabel(pathname) ?? 'Sayfa'}</h1>
      <p className="text-muted">Bu ekran henüz hazır değil.</p>
      <Button look="secondary" onClick={() => navigate('/dashboard')}>
        Ana sayfaya dön
      </Button>
    </section>
  )
}
