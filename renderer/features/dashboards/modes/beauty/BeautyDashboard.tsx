/*
 * Defines the tabs of the salon dashboard and passes them, with the user's modules, to
 * `DashboardTabs`, which hands back a tab's key to get its content. Nothing is fetched here.
 */
import { CalendarDays } from 'lucide-react'
import { DashboardTabs } from '../DashboardTabs'
import type { ModeDashboardProps } from '../modeDashboards'
import { AgendaTab } from './AgendaTab'
import { StaffTab } from './StaffTab'

/**
 * Every key other than `agenda` shows the staff tab, so another entry needs a branch of its own
 * below.
 */
export const BEAUTY_TABS = [
  { key: 'agenda', label: 'Randevu Ajandası', icon: CalendarDays, modules: ['appointments'] },
  { key: 'staff', label: 'Personel Muhasebesi', modules: ['staff_accounts'] },
] as const

/** A salon's appointments of the day, and the earnings of its staff. */
export const BeautyDashboard = ({ moduleKeys }: ModeDashboardProps) => (
  <DashboardTabs
    theme="beauty"
    label="Güzellik salonu dashboard sekmeleri"
    tabs={BEAUTY_TABS}
    moduleKeys={moduleKeys}
    noAccess="Güzellik salonu paneline veri sağlayan modüllere (randevular / personel muhasebesi) erişiminiz yok. Modül ayarlarını kontrol edin."
  >
    {tab => (tab === 'agenda' ? <AgendaTab /> : <StaffTab />)}
  </DashboardTabs>
)
