import { Navigate } from 'react-router'
import { useAuthStore } from '@/services/session'
import { sidebarRole } from '@/shell/app/menuEntries'
import NotBuilt from '@/shell/app/NotBuilt'
import { DASHBOARD_PATH } from '@/utils/paths'

/** The home of the classic panel, for those who work in a business. */
export default function PanelPage() {
  const role = useAuthStore(session => sidebarRole(session.user?.role))
  return role === 'owner' || role === 'staff' ? <NotBuilt /> : <Navigate to={DASHBOARD_PATH} replace />
}
