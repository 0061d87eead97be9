import { useAuthStore } from '@/services/session'
import { sidebarRole } from '@/shell/app/menuEntries'
import NotBuilt from '@/shell/app/NotBuilt'
import { BusinessModesHome } from './BusinessModesHome'

/** Everyone's first page after signing in. */
export default function DashboardPage() {
  const role = useAuthStore(session => sidebarRole(session.user?.role))
  if (role === 'admin' || role === 'reseller') return <NotBuilt />
  return role !== 'other' && <BusinessModesHome />
}
