/*
 * Picks the home page by sidebar role: admin and reseller get NotBuilt, 'other' gets an empty
 * page, and the remaining roles get BusinessModesHome.
 */
import { sidebarRole } from '@/app/menuEntries'
import NotBuilt from '@/app/NotBuilt'
import { useAuthStore } from '@/services/session'
import { BusinessModesHome } from './BusinessModesHome'

/** Everyone's first page after signing in. */
export default function DashboardPage() {
  const role = useAuthStore(session => sidebarRole(session.user?.role))
  if (role === 'admin' || role === 'reseller') return <NotBuilt />
  return role !== 'other' && <BusinessModesHome />
}
