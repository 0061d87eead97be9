/*
 * Puts a maintenance plan into Turkish words: its interval, its reminder settings and how near the
 * due day is.
 */
import type { DueMaintenancePlan, MaintenancePlan } from '@/services/api/maintenance'
import type { BadgeTone } from '@/ui/ToneBadge'
import { formatIsoDateDotted } from '@/utils/days'
import { joined } from '@/utils/text'

type Interval = Pick<MaintenancePlan, 'intervalMonths' | 'intervalDays' | 'nextDueDate'>

/**
 * Months win if set; with null or 0 months the days are used, so null and 45 give “Her 45 gün”.
 */
export const planText = ({ intervalMonths, intervalDays, nextDueDate }: Interval) =>
  `Her ${intervalMonths ? `${intervalMonths} ay` : `${intervalDays} gün`} — sonraki: ${formatIsoDateDotted(nextDueDate)}`

export const reminderText = ({ lastDoneDate, notifyDaysBefore, notifyCustomerSms, isActive }: MaintenancePlan) =>
  joined(
    ' • ',
    lastDoneDate && `Son bakım: ${formatIsoDateDotted(lastDoneDate)}`,
    `${notifyDaysBefore} gün önce hatırlat`,
    notifyCustomerSms && 'Müşteriye SMS',
    !isActive && 'Pasif',
  )

type Due = Pick<DueMaintenancePlan, 'isOverdue' | 'isDueSoon' | 'daysUntilDue'>

/** How soon a maintenance is due. */
export function dueBadge({ isOverdue, isDueSoon, daysUntilDue }: Due): { tone: BadgeTone; text: string } {
  // An overdue plan's day count may be negative: -3 reads “3 gün gecikti”.
  if (isOverdue) return { tone: 'red', text: `${Math.abs(daysUntilDue)} gün gecikti` }
  return { tone: isDueSoon ? 'amber' : 'gray', text: daysUntilDue === 0 ? 'Bugün' : `${daysUntilDue} gün kaldı` }
}
