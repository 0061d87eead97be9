/*
 * Answers the home page's requests with figures and short lists, computed from the tenant's
 * records at the time of the call. The routes are registered in three groups, one for each module
 * they belong to. Days are compared as ISO text, so the first ten characters of a date are enough
 * to find its day. The lists are sorted before limitOf cuts them, as the cut must keep the first
 * rows of the finished order.
 */
import { APPOINTMENT_STATUS_LABELS, AppointmentStatus, TransactionType } from '@/services/enums/salon'
import { addLocalDays, minutesOfDay, toLocalIsoDate } from '@/utils/days'
import { percentOf } from '@/utils/numbers'
import type { Call } from '../../call'
import { businessTime, dayIn } from '../../days'
import { feature, get } from '../../feature'
import type { Tenant } from '../../people'
import { periodReport, transactionsOf } from '../finance/transactions'
import { viewAppointment } from '../salon/appointments'
import { minutesBetween } from '../salon/booking'
import { appointments, type BookedAppointment, hoursOf } from '../salon/dayPlan'
import { units } from '../salon/units'
import { staff } from '../staff/staff'
import { lowStockProducts } from './reports'

const { Pending, Approved, Cancelled, Rejected } = AppointmentStatus

const onDay = (tenant: Tenant, day: string) =>
  appointments(tenant).all.filter(({ appointmentDate }) => appointmentDate.slice(0, 10) === day)

/**
 * Pending, completed and missed appointments count too: an appointment holds its time unless it is
 * cancelled or rejected.
 */
const takesPlace = ({ status }: BookedAppointment) => status !== Cancelled && status !== Rejected

/** The booked part of today's opening hours of all units, in percent. */
function occupancyRate(tenant: Tenant, today: string) {
  const { isClosed, openTime, closeTime } = hoursOf(tenant, today)
  // A closing time of midnight is minute 0, which || turns into 1440: open from 09:00 to 00:00
  // gives 1440 - 540 = 900 minutes.
  const open = isClosed ? 0 : (minutesOfDay(closeTime) || 24 * 60) - (minutesOfDay(openTime) ?? 0)
  const booked = onDay(tenant, today).filter(takesPlace)
  const minutes = booked.reduce((sum, appointment) => sum + minutesBetween(appointment), 0)
  // The whole is the opening time multiplied by the active units: 900 minutes and 4 units give
  // 3600, so 900 booked minutes are 25 percent.
  return percentOf(minutes, open * units(tenant).all.filter(({ isActive }) => isActive).length)
}

function stats({ tenant, user }: Call) {
  const today = dayIn(0)
  // getDay() counts from Sunday as 0, so (day + 6) % 7 is the number of days since Monday: 2 on a
  // Wednesday (3), 6 on a Sunday (0).
  const monday = toLocalIsoDate(addLocalDays(new Date(), -((new Date().getDay() + 6) % 7)))
  const sunday = toLocalIsoDate(addLocalDays(new Date(monday), 6))
  // A staff user whose record isn't found may not see the revenue either, because a missing flag
  // counts as a refusal.
  const revenueHidden = user.role === 'Staff' && !staff(tenant).find(user.staffId ?? '')?.canViewReports
  // null tells hidden revenue from a period that earned 0.
  const income = (from: string) => (revenueHidden ? null : periodReport(tenant, from, today).totalIncome)
  return {
    todayAppointments: onDay(tenant, today).length,
    weekAppointments: appointments(tenant).all.filter(
      ({ appointmentDate: day }) => day.slice(0, 10) >= monday && day.slice(0, 10) <= sunday,
    ).length,
    pendingAppointments: appointments(tenant).all.filter(
      ({ status, appointmentDate }) => status === Pending && appointmentDate.slice(0, 10) >= today,
    ).length,
    revenueHidden,
    todayRevenue: income(today),
    monthRevenue: income(`${today.slice(0, 8)}01`),
    occupancyRate: occupancyRate(tenant, today),
    staffCount: staff(tenant).all.filter(({ isActive }) => isActive).length,
  }
}

/**
 * Sorts a copy, because the rows are readonly. The day joined with the start time is one text key,
 * so appointments of the same day follow their start times.
 */
const listed = (call: Call, rows: readonly BookedAppointment[]) =>
  rows
    .toSorted((a, b) => `${a.appointmentDate}${a.startTime}`.localeCompare(`${b.appointmentDate}${b.startTime}`))
    .map(row => ({
      ...viewAppointment(row, call),
      services: row.services.map(({ serviceName }) => serviceName),
      statusName: APPOINTMENT_STATUS_LABELS[row.status],
    }))

/**
 * A missing limit, a 0 and text that is no number all give 10, because Number() turns them into 0
 * or NaN.
 */
const limitOf = ({ query }: Call) => Number(query.get('limit')) || 10

feature({
  module: 'appointments',
  routes: [
    get('/dashboard/stats', stats),
    get('/dashboard/today-appointments', call => listed(call, onDay(call.tenant, dayIn(0)))),
    get('/dashboard/upcoming-appointments', call =>
      listed(
        call,
        appointments(call.tenant).all.filter(
          ({ appointmentDate, startTime, status }) =>
            `${appointmentDate.slice(0, 10)}T${startTime}` > businessTime() &&
            (status === Pending || status === Approved),
        ),
      ).slice(0, limitOf(call)),
    ),
  ],
})

feature({
  module: 'transactions',
  routes: get('/dashboard/recent-transactions', call =>
    transactionsOf(call.tenant)
      .toSorted((a, b) => b.transactionDate.localeCompare(a.transactionDate))
      .slice(0, limitOf(call))
      .map(row => ({ ...row, typeName: row.type === TransactionType.Income ? 'Gelir' : 'Gider' })),
  ),
})

feature({
  module: 'products',
  routes: get('/dashboard/low-stock-products', call =>
    lowStockProducts(call.tenant, call.service).slice(0, limitOf(call)),
  ),
})
