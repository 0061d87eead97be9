import { Navigate } from 'react-router'
import { useAuthStore } from '@/services/session'
import { sidebarRole } from '@/shell/app/menuEntries'
import { DASHBOARD_PATH } from '@/utils/paths'
import { SalonPanel } from './panel/SalonPanel'

/** The home of the classic panel, for owners and employees of a business. */
export default function PanelPage() {
  const role = useAuthStore(session => sidebarRole(session.user?.role))
  return role === 'owner' || role === 'staff' ? <SalonPanel /> : <Navigate to={DASHBOARD_PATH} replace />
}
