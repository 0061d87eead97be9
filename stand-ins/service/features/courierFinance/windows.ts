import { addLocalDays, toLocalIsoDate, turkeyDayOf } from '@/utils/days'
import { dayIn } from '../../days'
import type { Tenant } from '../../people'
import { courierOrders } from '../courier/orderRoad'

const MOST_DAYS = 366

const daysAfter = (day: string, days: number) => toLocalIsoDate(addLocalDays(new Date(`${day}T00:00`), days))

/** The days that a report counts: the ones asked for, cut to what the server can bear. */
export function reportWindow(query: URLSearchParams) {
  const appliedEndDate = query.get('endDate') || dayIn(0)
  const earliest = daysAfter(appliedEndDate, 1 - MOST_DAYS)
  const asked = query.get('startDate') || earliest
  return { appliedStartDate: asked.localeCompare(earliest) < 0 ? earliest : asked, appliedEndDate }
}
type ReportWindow = ReturnType<typeof reportWindow>

const isWithin = (day: string, start: string, end: string) => (!start || day >= start) && (!end || day <= end)

/** Every report takes an order by the day on which it came. */
export const ordersBetween = (tenant: Tenant, start: string, end: string) =>
  courierOrders(tenant).all.filter(({ createdAt }) => isWithin(turkeyDayOf(createdAt), start, end))

export const ordersWithin = (tenant: Tenant, { appliedStartDate, appliedEndDate }: ReportWindow) =>
  ordersBetween(tenant, appliedStartDate, appliedEndDate)

/** The days of a request that no limit cuts. */
export const ordersAsked = (tenant: Tenant, query: URLSearchParams) =>
  ordersBetween(tenant, query.get('startDate') ?? '', query.get('endDate') ?? '')
