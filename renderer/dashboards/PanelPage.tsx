import { Navigate } from 'react-router'
import { sidebarRole } from '@/app/menuEntries'
import NotBuilt from '@/app/NotBuilt'
import { useAuthStore } from '@/services/session'
import { DASHBOARD_PATH } from '@/utils/paths'

/** The home of the classic panel, for those who work in a business. */
export default function PanelPage() {
  const role = useAuthStore(session => sidebarRole(session.user?.role))
  return role === 'owner' || role === 'staff' ? <NotBuilt /> : <Navigate to={DASHBOARD_PATH} replace />
}
