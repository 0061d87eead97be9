/*
 * Works out what an appointment takes up and stores it. `reserve` turns a start and a length into
 * a checked place, `plan` adds services, total and employee, and `book` logs and stores the
 * result. The first two store nothing, so callers can use them to test a time before they change
 * anything else.
 */
import { ActivityLogType } from '@/services/enums/finance'
import { formatIsoDateDotted, hourMinuteOf, minutesOfDay } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import { activeBranchId } from '../../activeBranch'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { logActivity } from '../finance/activityLog'
import { appointments, type BookedAppointment, requireFree } from './dayPlan'
import { salonServices } from './salonServices'
import { units } from './units'

/** The length of an appointment that is booked without services. */
export const STANDARD_MINUTES = 30

/**
 * Name, length and price are copied into the appointment, so later changes to a service don't
 * alter what was booked.
 */
export function bookedServices(tenant: Tenant, serviceIds: string[]) {
  return serviceIds.map(serviceId => {
    const { name, durationMinutes, price } = salonServices(tenant).get(serviceId)
    return { serviceId, serviceName: name, durationMinutes, price }
  })
}

/**
 * From 10:00 to 11:30 gives 90. A time that can't be read counts as 0.
 */
export const minutesBetween = ({ startTime, endTime }: Pick<BookedAppointment, 'startTime' | 'endTime'>) =>
  (minutesOfDay(endTime) ?? 0) - (minutesOfDay(startTime) ?? 0)

interface Place {
  chairId: string
  day: string
  startTime: string
  minutes: number
  exceptId?: string
}

/** Unit and time of an appointment. Refused when the time isn't free. */
export function reserve(tenant: Tenant, { chairId, day, startTime, minutes, exceptId }: Place) {
  const from = minutesOfDay(startTime)
  if (from === undefined) throw invalid('Saat geçersiz.')
  const to = from + minutes
  // Throws when the time is taken, so a returned place has passed the check. From 10:00 with 90
  // minutes, `from` is 600 and `to` is 690.
  requireFree(tenant, { chairId, day, from, to, exceptId })
  return { chairId, appointmentDate: day, startTime: `${hourMinuteOf(from)}:00`, endTime: `${hourMinuteOf(to)}:00` }
}

export const primaryStaffOf = (tenant: Tenant, chairId: string) =>
  units(tenant)
    .get(chairId)
    .assignments.find(({ isPrimary }) => isPrimary)?.staffId ?? ''

interface Booking extends Omit<Place, 'minutes'> {
  serviceIds: string[]
  /** Undefined: the services' own length. */
  minutes?: number
}

/** The fields of an appointment that don't depend on its customer. Refused when the time isn't free. */
export function plan(tenant: Tenant, { serviceIds, ...place }: Booking) {
  const services = bookedServices(tenant, serviceIds)
  // Zero counts as not given. An override of 90 wins; otherwise services of 30 and 45 minutes give
  // 75, and no services give 30.
  const minutes = place.minutes || services.reduce((sum, one) => sum + one.durationMinutes, 0) || STANDARD_MINUTES
  return {
    ...reserve(tenant, { ...place, minutes }),
    services,
    totalAmount: sumMoney(services.map(({ price }) => price)),
    staffId: primaryStaffOf(tenant, place.chairId),
  }
}

export function book(tenant: Tenant, booking: Booking, customerId: string, notes = '') {
  // Planned before logging, so a refused booking leaves no entry in the log.
  const planned = plan(tenant, booking)
  const { staffId, appointmentDate, startTime } = planned
  const description = `${formatIsoDateDotted(appointmentDate)} ${startTime.slice(0, 5)} randevusu`
  logActivity(tenant, { type: ActivityLogType.AppointmentCreated, description, customerId, staffId })
  return appointments(tenant).add({
    ...planned,
    customerId,
    notes,
    createdAt: new Date().toISOString(),
    branchId: activeBranchId(),
  })
}
