import { AppointmentStatus, type UnitType } from '@/services/enums/salon'
import { hourMinuteOf, minutesOfDay } from '@/utils/days'
import { dayIn } from '../../days'
import type { Tenant } from '../../people'
import { conflict } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { specialDays, unitClosures, unitTypeSettings, workingHours } from './calendarSettings'
import { units } from './units'

export const appointments = table({
  customerId: '',
  chairId: '',
  staffId: '',
  /** "yyyy-MM-dd" */
  appointmentDate: '',
  startTime: '',
  endTime: '',
  status: AppointmentStatus.Pending,
  /** Services as they were offered at the time of the booking. */
  services: [] as { serviceId: string; serviceName: string; durationMinutes: number; price: number }[],
  totalAmount: 0,
  notes: '',
  cancellationReason: '',
  createdAt: '',
  /** The same for all appointments of a series; null for a single one. */
  seriesId: null as string | null,
  recurrenceIntervalWeeks: null as number | null,
  branchId: null as string | null,
})
export type BookedAppointment = RowOf<typeof appointments>

/** From and to in minutes since midnight. */
interface Span {
  from: number
  to: number
}

const MIDNIGHT = 24 * 60

/** Closing at 00:00 means at the day's end, not at its beginning. */
const spanOf = (startTime: string, endTime: string): Span => ({
  from: minutesOfDay(startTime) ?? 0,
  to: minutesOfDay(endTime) || MIDNIGHT,
})

const overlap = (a: Span, b: Span) => a.from < b.to && b.from < a.to

const hasDay = (text: string, day: string) => text.slice(0, 10) === day

/** Opening hours of a day. A special day replaces the hours of its weekday. */
export function hoursOf(tenant: Tenant, day: string) {
  const weekday = workingHours(tenant).get(String(new Date(`${day}T00:00`).getDay()))
  const special = specialDays(tenant).all.find(({ date }) => hasDay(date, day))
  return { ...weekday, ...(special && { breakStartTime: '', breakEndTime: '', ...special }) }
}

const isLive = ({ status }: BookedAppointment) =>
  status !== AppointmentStatus.Cancelled && status !== AppointmentStatus.Rejected

interface WantedTime extends Span {
  chairId: string
  day: string
  /** The appointment that is being moved: the time that it has now counts as free. */
  exceptId?: string
}

const onUnit = (tenant: Tenant, chairId: string, day: string) =>
  appointments(tenant).all.filter(one => one.chairId === chairId && hasDay(one.appointmentDate, day))

/** Why a time can't be booked; undefined when it can. */
function obstacleTo(tenant: Tenant, wanted: WantedTime): string | undefined {
  const { chairId, day, exceptId } = wanted
  const hours = hoursOf(tenant, day)
  if (hours.isClosed) return 'İşletme bu tarihte kapalı.'
  const open = spanOf(hours.openTime, hours.closeTime)
  if (wanted.from < open.from || wanted.to > open.to) return 'Seçilen saat çalışma saatleri dışında.'
  const { breakStartTime, breakEndTime } = hours
  if (breakStartTime && breakEndTime && overlap(wanted, spanOf(breakStartTime, breakEndTime)))
    return 'Seçilen saat mola saatine denk geliyor.'
  const closure = unitClosures(tenant).all.find(
    ({ startDate, endDate, ...closed }) =>
      closed.chairId === chairId && startDate.slice(0, 10) <= day && day <= endDate.slice(0, 10),
  )
  if (closure) return `${units(tenant).get(chairId).name} bu tarihte kapalı${closure.reason && `: ${closure.reason}`}.`
  const taken = onUnit(tenant, chairId, day).some(
    one => one.id !== exceptId && isLive(one) && overlap(wanted, spanOf(one.startTime, one.endTime)),
  )
  if (taken) return 'Seçilen saat dolu. Lütfen başka bir saat seçin.'
}

export function requireFree(tenant: Tenant, wanted: WantedTime) {
  const obstacle = obstacleTo(tenant, wanted)
  if (obstacle) throw conflict(obstacle)
}

const settingOf = (tenant: Tenant, type: UnitType) => unitTypeSettings(tenant).get(String(type))

/** Start times on a unit's day, in the steps of its type. Booked appointments may also start between the steps. */
function startsOn(tenant: Tenant, { type }: RowOf<typeof units>, day: string, booked: BookedAppointment[]) {
  const { openTime, closeTime } = hoursOf(tenant, day)
  const { from, to } = spanOf(openTime, closeTime)
  const starts = new Set(booked.map(({ startTime }) => minutesOfDay(startTime) ?? 0))
  for (let start = from; start < to; start += settingOf(tenant, type).slotIntervalMinutes) starts.add(start)
  return [...starts].sort((a, b) => a - b)
}

/** Every time at which an appointment may begin by the unit type's rules, and whether it is free. */
export function offeredTimes(tenant: Tenant, wanted: Omit<WantedTime, 'from' | 'to'>, minutes: number) {
  const { day, chairId, exceptId } = wanted
  const unit = units(tenant).get(chairId)
  const { minBookingLeadTimeMinutes, maxBookingLeadTimeDays } = settingOf(tenant, unit.type)
  const lastDay = dayIn(maxBookingLeadTimeDays)
  if (hoursOf(tenant, day).isClosed || day > lastDay) return []
  const earliest = new Date(Date.now() + minBookingLeadTimeMinutes * 60_000)
  const own = onUnit(tenant, chairId, day).filter(({ id }) => id === exceptId)
  return startsOn(tenant, unit, day, own).map(start => {
    const startTime = `${hourMinuteOf(start)}:00`
    const isPossible = own.some(one => one.startTime === startTime) || new Date(`${day}T${startTime}`) >= earliest
    return {
      startTime,
      isAvailable: isPossible && !obstacleTo(tenant, { ...wanted, from: start, to: start + minutes }),
    }
  })
}

/** A unit's day in slots. A cancelled appointment is shown until another one takes its time. */
export function slotsOf(tenant: Tenant, unit: RowOf<typeof units>, day: string) {
  const booked = onUnit(tenant, unit.id, day).sort((a, b) => Number(isLive(b)) - Number(isLive(a)))
  return startsOn(tenant, unit, day, booked).map(start => ({
    startTime: `${hourMinuteOf(start)}:00`,
    appointment: booked.find(one => overlap({ from: start, to: start + 1 }, spanOf(one.startTime, one.endTime))),
  }))
}
