/*
 * Handles the life of an appointment up to its completion: booking, moving, changing the status,
 * repeating it as a series and showing it in lists and in the day plan. Requests are read here,
 * while the checks of time and place are left to `plan` and `reserve`, which refuse before
 * anything is stored. Stored appointments hold ids and plain days; names and date-times are added
 * when they are viewed. A series is nothing but a shared `seriesId` on otherwise independent
 * appointments.
 */
import { randomUUID } from 'node:crypto'
import { isDeepStrictEqual } from 'node:util'
import { ActivityLogType } from '@/services/enums/finance'
import { AppointmentStatus } from '@/services/enums/salon'
import { formatIsoDateDotted } from '@/utils/days'
import { normalizePhone } from '@/utils/phones'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { del, feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant, users } from '../../people'
import { conflict, invalid } from '../../refusal'
import type { Service } from '../../service'
import { customers, describeCustomers } from '../customers/customers'
import { logActivity } from '../finance/activityLog'
import { breakStreaks } from '../loyalty/loyalty'
import { staff, staffFullName } from '../staff/staff'
import { book, minutesBetween, plan, primaryStaffOf, reserve, STANDARD_MINUTES } from './booking'
import { appointments, type BookedAppointment, hoursOf, offeredTimes, slotsOf } from './dayPlan'
import { units } from './units'

const { Pending, Approved, Cancelled, NoShow } = AppointmentStatus

/** Allowed changes of the status. Completing an appointment has a request of its own. */
const NEXT_STATUSES: Partial<Record<AppointmentStatus, AppointmentStatus[]>> = {
  [Pending]: [Approved, Cancelled],
  [Approved]: [NoShow, Cancelled],
}

describeCustomers({
  // Counts the customer's appointments in every status, cancelled ones included.
  figures: (tenant, { id }) => ({
    totalAppointments: appointments(tenant).all.filter(({ customerId }) => customerId === id).length,
  }),
})

/** The chosen customer, or the one with the typed phone number. If there is none, a new customer is added. */
function customerOf(tenant: Tenant, body: Fields) {
  const id = body.text('customerId', '')
  if (id) return customers(tenant).get(id).id
  const [name, phone] = [body.text('customerName').trim(), body.text('customerPhone')]
  // Both the typed and the stored number are normalized before they are compared, so a different
  // way of writing the same number doesn't create a second customer.
  const digits = normalizePhone(phone)
  if (!digits) throw invalid('Geçerli bir telefon numarası girin.')
  const known = customers(tenant).all.find(customer => normalizePhone(customer.phone) === digits)
  if (known) return known.id
  // The first word is the first name and the rest is the last name: "Ece Nur Ak" becomes "Ece" and
  // "Nur Ak". A single word leaves the last name empty.
  const [firstName = '', ...rest] = name.split(/\s+/)
  return customers(tenant).add({ firstName, lastName: rest.join(' '), phone, createdAt: new Date().toISOString() }).id
}

/**
 * The date may come with a time, as in 2030-05-01T00:00:00. The first ten characters are the plain
 * day that is stored and compared.
 */
const bookingIn = (body: Fields) => ({
  chairId: body.text('chairId'),
  day: body.text('appointmentDate').slice(0, 10),
  startTime: body.text('startTime'),
  serviceIds: body.texts('serviceIds', []),
})

function create({ tenant, body }: Call) {
  // Without an override the minutes are 0, which `plan` treats as not given, so the services
  // decide the length.
  const booking = { ...bookingIn(body), minutes: body.number('durationMinutesOverride', 0) }
  // Checked first: a refused appointment must not leave a new customer behind.
  plan(tenant, booking)
  // `customerOf` may add a customer, and runs before `book` does. `book` then plans again and
  // stores the result.
  return { id: book(tenant, booking, customerOf(tenant, body), body.text('notes', '')).id }
}

/** An appointment keeps its length and its prices as long as its services stay the same. */
function update({ tenant, body }: Call, id: string) {
  // The old services and total are taken out for possible reuse; `before` still has the old start
  // and end, from which the length is taken.
  const { status, services, totalAmount, ...before } = appointments(tenant).get(id)
  if (status !== Pending && status !== Approved) throw conflict('Bu randevu artık değiştirilemez.')
  const booking = bookingIn(body)
  // Compared as sets, so neither the order nor a repeated id counts as a change of services.
  const keepsServices = isDeepStrictEqual(
    new Set(booking.serviceIds),
    new Set(services.map(({ serviceId }) => serviceId)),
  )
  // The appointment's own old time must not block it, for example when it moves by 15 minutes and
  // overlaps itself. With changed services the minutes are undefined and their own lengths apply.
  const planned = plan(tenant, {
    ...booking,
    exceptId: id,
    minutes: keepsServices ? minutesBetween(before) : undefined,
  })
  // The order of the spreads matters: the plan carries today's prices, and the stored services and
  // total must overwrite them when the services stay. Without a chosen employee, the primary one
  // of the chair is taken.
  appointments(tenant).change(id, {
    ...planned,
    ...(keepsServices && { services, totalAmount }),
    staffId: body.text('staffId', '') || planned.staffId,
    notes: body.text('notes', ''),
  })
}

function changeStatus({ tenant, body }: Call, id: string) {
  const { status, customerId, staffId, appointmentDate } = appointments(tenant).get(id)
  const next = body.number('status')
  // A status without an entry, such as Cancelled or Completed, gives undefined and so allows no
  // change at all.
  if (!NEXT_STATUSES[status]?.includes(next))
    throw conflict(
      next === Cancelled ? 'Bu randevu artık iptal edilemez.' : 'Randevunun durumu bu işlem için uygun değil.',
    )
  appointments(tenant).change(id, { status: next, cancellationReason: body.text('cancellationReason', '') })
  // Approving ends here. What follows concerns appointments that won't take place: they break the
  // customer's streaks and are logged.
  if (next !== Cancelled && next !== NoShow) return
  breakStreaks(tenant, customerId)
  const type = next === NoShow ? ActivityLogType.NoShow : ActivityLogType.AppointmentCancelled
  const description = `${formatIsoDateDotted(appointmentDate)} randevusu`
  logActivity(tenant, { type, description, customerId, staffId })
}

/** Name of an employee by the id of the staff record, or of the owner by the id of the user account. */
export function workerName(service: Service, tenant: Tenant, staffId: string) {
  const member = staff(tenant).find(staffId)
  const owner = users(service).find(staffId)
  // The staff record is preferred to the user account. An id found in neither gives an empty name
  // instead of an error, so old appointments can still be shown.
  return member ? staffFullName(service, member) : owner ? fullName(owner) : ''
}

function namesIn(service: Service, tenant: Tenant, { customerId, chairId, staffId }: BookedAppointment) {
  // Looked up with `find` because the customer may have been deleted since; the appointment then
  // shows a substitute name and no phone number.
  const customer = customers(tenant).find(customerId)
  return {
    customerName: customer ? fullName(customer) : 'Silinmiş müşteri',
    customerPhone: customer?.phone ?? '',
    chairName: units(tenant).find(chairId)?.name ?? '',
    staffName: workerName(service, tenant, staffId),
  }
}

const midnight = (day: string) => `${day}T00:00:00`

export function viewAppointment(row: BookedAppointment, { service, tenant }: Call) {
  const names = namesIn(service, tenant, row)
  // The replaced date and services must come after the row, or its stored values would win.
  return {
    ...row,
    ...names,
    appointmentDate: midnight(row.appointmentDate),
    services: row.services.map(one => ({ ...one, staffName: names.staffName })),
  }
}

/**
 * Without a check for null, an appointment outside any series would match all others that have
 * none. Filtering makes a new array, so sorting doesn't reorder the table. ISO dates sort
 * correctly as text.
 */
const membersOf = (tenant: Tenant, seriesId: string | null) =>
  appointments(tenant)
    .all.filter(one => seriesId && one.seriesId === seriesId)
    .sort((a, b) => a.appointmentDate.localeCompare(b.appointmentDate))

function viewDay(call: Call) {
  const { service, tenant, query } = call
  const day = (query.get('date') ?? '').slice(0, 10)
  if (!day) throw invalid('Tarih zorunludur.')
  const { isClosed, openTime, closeTime } = hoursOf(tenant, day)
  // Inactive units are left out of the plan, even if they have appointments on that day.
  const chairs = units(tenant).all.filter(({ isActive }) => isActive)
  return {
    openTime,
    closeTime,
    isClosed,
    chairs: chairs.map(unit => {
      // A unit without a primary employee gives an empty id, and `assignedStaff` is then left
      // undefined.
      const member = staff(tenant).find(primaryStaffOf(tenant, unit.id))
      return {
        chairId: unit.id,
        chairName: unit.name,
        assignedStaff: member && { staffId: member.id, staffName: staffFullName(service, member) },
        timeSlots: slotsOf(tenant, unit, day).map(({ startTime, appointment }) => ({
          startTime,
          appointment: appointment && {
            ...viewAppointment(appointment, call),
            appointmentId: appointment.id,
            services: appointment.services.map(({ serviceName }) => serviceName),
            isRecurring: appointment.seriesId !== null,
          },
        })),
      }
    }),
  }
}

/** Makes an appointment the first one of a series, which is booked whole or not at all. */
function repeat({ tenant, body }: Call, id: string) {
  const first = appointments(tenant).get(id)
  if (first.seriesId) throw conflict('Bu randevu zaten bir seriye ait.')
  const occurrences = body.items('occurrenceList').map(one => ({ day: one.text('date'), startTime: one.text('time') }))
  if (occurrences.length === 0) throw invalid('En az bir tarih gerekli.')
  const { chairId, customerId, staffId, services, totalAmount, notes, branchId } = first
  // The repeated appointments take over the actual length of the first one, which may differ from
  // that of its services.
  const minutes = minutesBetween(first)
  // `reserve` checks and returns a place but stores nothing. One refused date throws here, before
  // the first appointment is marked or another is added, so the series fails as a whole.
  const places = occurrences.map(occurrence => reserve(tenant, { ...occurrence, chairId, minutes }))
  const [next] = places
  const days = next ? (Date.parse(next.appointmentDate) - Date.parse(first.appointmentDate)) / (24 * 60 * 60_000) : 0
  // The interval is derived from the first repetition alone: 14 days later gives 2 weeks. 3 days
  // would round to 0 and is raised to 1.
  const series = { seriesId: randomUUID(), recurrenceIntervalWeeks: Math.max(1, Math.round(days / 7)) }
  Object.assign(first, series)
  const shared = {
    customerId,
    staffId,
    services,
    totalAmount,
    notes,
    branchId,
    createdAt: new Date().toISOString(),
    ...series,
  }
  return { createdAppointments: places.map(place => appointments(tenant).add({ ...shared, ...place })) }
}

function stopSeries({ tenant }: Call, id: string) {
  const today = dayIn(0)
  // ISO days compare correctly as text. Today's appointment stays, as do completed and already
  // cancelled ones. Without a series the list is empty and the count is 0.
  const open = membersOf(tenant, appointments(tenant).get(id).seriesId).filter(
    ({ appointmentDate, status }) => appointmentDate > today && (status === Pending || status === Approved),
  )
  // Set on the stored rows directly, so unlike `changeStatus` this logs no activity and breaks no
  // streaks. The rows keep their `seriesId`.
  for (const one of open) one.status = Cancelled
  return { cancelledCount: open.length }
}

feature({
  module: 'appointments',
  routes: [
    get('/appointments', call => {
      // Selected and paged on the stored rows first, so names are looked up just for the page that
      // is sent.
      const page = pageOf(
        selectRows(appointments(call.tenant).all, call.query, { date: 'appointmentDate' }),
        call.query,
      )
      return { ...page, items: page.items.map(row => viewAppointment(row, call)) }
    }),
    get('/appointments/available-slots', ({ tenant, query }) =>
      offeredTimes(
        tenant,
        {
          chairId: query.get('chairId') ?? '',
          day: query.get('date') ?? '',
          exceptId: query.get('excludeAppointmentId') ?? undefined,
        },
        Number(query.get('durationMinutes')) || STANDARD_MINUTES,
      ),
    ),
    get('/appointments/:id', (call, id) => {
      const row = appointments(call.tenant).get(id)
      const seriesAppointments = membersOf(call.tenant, row.seriesId).map(
        ({ id, appointmentDate, startTime, status }) => ({
          id,
          appointmentDate: midnight(appointmentDate),
          startTime,
          status,
        }),
      )
      return { ...viewAppointment(row, call), seriesAppointments }
    }),
    get('/chairs/schedule', viewDay),
    post('/appointments', create),
    put('/appointments/:id', update),
    put('/appointments/:id/status', changeStatus),
    post('/appointments/:id/recurrence', repeat),
    del('/appointments/:id/recurrence', stopSeries),
  ],
  usage: { appointments: tenant => appointments(tenant).all.length },
})
