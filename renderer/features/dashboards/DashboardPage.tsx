/*
 * Picks the home by the role that sidebarRole derives from the signed-in user, and renders nothing
 * when that role is 'other'.
 */
import { useAuthStore } from '@/services/session'
import { sidebarRole } from '@/shell/app/menuEntries'
import { AdminDashboard, ResellerDashboard } from './AdminDashboard'
import { BusinessModesHome } from './BusinessModesHome'

/** Everyone's first page after signing in. */
export default function DashboardPage() {
  const role = useAuthStore(session => sidebarRole(session.user?.role))
  if (role === 'admin') return <AdminDashboard />
  if (role === 'reseller') return <ResellerDashboard />
  return role !== 'other' && <BusinessModesHome />
}
