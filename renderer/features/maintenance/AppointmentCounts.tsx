import type { MonthlyReport } from '@/services/api/maintenance'
import { Figure, Figures } from './Figures'

/** Number of the month's appointments by status. */
export const AppointmentCounts = (report: MonthlyReport) => (
  <Figures>
    <Figure label="Toplam" value={report.totalAppointmentCount} />
    <Figure label="Planlandı" value={report.plannedAppointmentCount} tone="text-blue-ink" />
    <Figure label="Tamamlandı" value={report.completedAppointmentCount} tone="text-green-ink" />
    <Figure label="İptal" value={report.cancelledAppointmentCount} tone="text-red-ink" />
    <Figure label="Ulaşılamadı" value={report.noAccessAppointmentCount} tone="text-amber-ink" />
  </Figures>
)
