import { addLocalDays, toLocalIsoDate, turkeyDayOf } from '@/utils/days'
import { dayIn } from '../../days'
import type { Tenant } from '../../people'
import { courierOrders } from '../courier/orderProgress'

const MOST_DAYS = 366

const daysAfter = (day: string, days: number) => toLocalIsoDate(addLocalDays(new Date(`${day}T00:00`), days))

/** The requested days, cut to the longest period that the server allows in a report. */
export function reportWindow(query: URLSearchParams) {
  const appliedEndDate = query.get('endDate') || dayIn(0)
  const earliest = daysAfter(appliedEndDate, 1 - MOST_DAYS)
  const asked = query.get('startDate') || earliest
  return { appliedStartDate: asked.localeCompare(earliest) < 0 ? earliest : asked, appliedEndDate }
}
type ReportWindow = ReturnType<typeof reportWindow>

const isWithin = (day: string, start: string, end: string) => (!start || day >= start) && (!end || day <= end)

/** All reports count an order on the day on which it came. */
export const ordersBetween = (tenant: Tenant, start: string, end: string) =>
  courierOrders(tenant).all.filter(({ createdAt }) => isWithin(turkeyDayOf(createdAt), start, end))

export const ordersWithin = (tenant: Tenant, { appliedStartDate, appliedEndDate }: ReportWindow) =>
  ordersBetween(tenant, appliedStartDate, appliedEndDate)

/** The orders of the requested days, without a limit on the length of the period. */
export const ordersAsked = (tenant: Tenant, query: URLSearchParams) =>
  ordersBetween(tenant, query.get('startDate') ?? '', query.get('endDate') ?? '')
