/*
 * Plans, shows and closes maintenance visits to customers' equipment. A visit begins as planned
 * and can be edited or ended only in that state, which the editable helper enforces for both.
 * Completing a visit that belongs to a plan also moves the plan on, and creating or ending one
 * writes to the activity log. Owners create and reschedule visits; the calendar, job lists and
 * closing are in a separate group of routes.
 */
import { ActivityLogType } from '@/services/enums/finance'
import {
  MAINTENANCE_APPOINTMENT_STATUS_LABELS,
  MaintenanceAppointmentStatus as Status,
} from '@/services/enums/maintenance'
import { formatIsoDateDotted } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import type { Call } from '../../call'
import { feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { ownersOf, type Tenant } from '../../people'
import { conflict, invalid, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { logActivity } from '../finance/activityLog'
import { workerName } from '../salon/appointments'
import { staff } from '../staff/staff'
import { namedEquipment } from './equipment'
import { movePlanOn } from './plans'
import { type Appointment, appointments, equipment, plans } from './records'

/**
 * The keys also serve as the type of the statuses that endAppointment accepts, so a new final
 * status needs its activity here.
 */
const FINAL_ACTIVITIES = {
  [Status.Completed]: ActivityLogType.AppointmentCompleted,
  [Status.Cancelled]: ActivityLogType.AppointmentCancelled,
  [Status.NoAccess]: ActivityLogType.NoShow,
} as const

function log(tenant: Tenant, { equipmentId, scheduledDate, staffId }: Appointment, type: ActivityLogType) {
  // The customer isn't part of the appointment and is taken from the equipment.
  const { name, customerId } = equipment(tenant).get(equipmentId)
  const description = `${name}, ${formatIsoDateDotted(scheduledDate)} bakımı`
  logActivity(tenant, { type, description, customerId, staffId })
}

/** An appointment ends once, in one of three ways. */
export function endAppointment(tenant: Tenant, id: string, status: keyof typeof FINAL_ACTIVITIES, note = '') {
  // Throws when the visit is already closed, before anything changes. Ending it twice would
  // otherwise move the plan on and log the activity again.
  const appointment = editable(tenant, id)
  appointment.status = status
  // Adds the closing note on a new line under the existing notes. Empty parts are dropped, so no
  // blank line appears when one of them is missing.
  appointment.notes = [appointment.notes, note].filter(Boolean).join('\n')
  // A cancelled visit or one without access leaves the plan where it was. The plan moves on from
  // the scheduled day, even if the visit is closed on another.
  if (status === Status.Completed && appointment.planId)
    movePlanOn(tenant, appointment.planId, appointment.scheduledDate)
  log(tenant, appointment, FINAL_ACTIVITIES[status])
}

function editable(tenant: Tenant, id: string) {
  const appointment = appointments(tenant).get(id)
  if (appointment.status !== Status.Planned) throw conflict('Randevu kapanmış.', 'APPOINTMENT_NOT_EDITABLE')
  return appointment
}

function readVisit(service: Service, tenant: Tenant, body: Fields) {
  const staffId = body.textOrNull('staffId')
  // The worker may be an employee or one of the owners, who are looked up separately. No worker at
  // all is allowed too.
  if (staffId && !staff(tenant).find(staffId) && !ownersOf(service, tenant).some(({ id }) => id === staffId))
    throw new Refusal(400, 'Personel bulunamadı.', 'STAFF_NOT_FOUND')
  // Cuts a timestamp such as '2025-03-09T00:00' to its day, since the calendar compares days as
  // text. Omitted times and notes become empty, so an edit without them clears the old ones.
  return {
    scheduledDate: body.text('scheduledDate').slice(0, 10),
    startTime: body.text('startTime', ''),
    endTime: body.text('endTime', ''),
    staffId,
    notes: body.text('notes', ''),
  }
}

function create({ service, tenant, body }: Call) {
  const planId = body.textOrNull('planId')
  // The equipment and the plan are looked up while the argument is built, so an unknown id fails
  // before a row is added. A visit without a plan keeps null.
  const appointment = appointments(tenant).add({
    ...readVisit(service, tenant, body),
    equipmentId: equipment(tenant).get(body.text('equipmentId')).id,
    planId: planId && plans(tenant).get(planId).id,
  })
  log(tenant, appointment, ActivityLogType.AppointmentCreated)
  return { id: appointment.id }
}

/**
 * Adds the names of the equipment, customer, worker and status to the stored fields. They are
 * looked up on each call, so a renamed device shows its present name.
 */
function view({ service, tenant }: Call, appointment: Appointment) {
  const device = namedEquipment(tenant, equipment(tenant).get(appointment.equipmentId))
  return {
    ...appointment,
    equipmentName: device.name,
    equipmentLocation: device.location,
    equipmentTypeName: device.equipmentTypeName,
    equipmentBrand: device.brand,
    equipmentModel: device.model,
    equipmentSerialNo: device.serialNo,
    customerName: device.customerName,
    customerPhone: device.customerPhone,
    staffName: appointment.staffId && workerName(service, tenant, appointment.staffId),
    statusName: MAINTENANCE_APPOINTMENT_STATUS_LABELS[appointment.status],
  }
}

function calendar(call: Call) {
  const { tenant, query } = call
  // Both bounds are included. Without an end date nothing is found, as no day sorts at or before
  // ''.
  const [start, end] = [query.get('startDate') ?? '', query.get('endDate') ?? '']
  // A missing status becomes 0, which switches that filter off below.
  const [staffId, status] = [query.get('staffId'), Number(query.get('status'))]
  const found = appointments(tenant)
    .all.filter(({ scheduledDate }) => scheduledDate >= start && scheduledDate <= end)
    .filter(one => (!staffId || one.staffId === staffId) && (!status || one.status === status))
    // Appointments without a time come last.
    .sort((a, b) =>
      `${a.scheduledDate} ${a.startTime || '99'}`.localeCompare(`${b.scheduledDate} ${b.startTime || '99'}`),
    )
  // Grouping comes after sorting so that the days and their visits follow that order. A day
  // without visits gets no entry.
  const days = groupBy(found, ({ scheduledDate }) => scheduledDate)
  return { days: Array.from(days, ([date, rows]) => ({ date, appointments: rows.map(row => view(call, row)) })) }
}

feature({
  module: 'maintenance',
  routes: [
    get('/maintenance/appointments/calendar', calendar),
    get('/maintenance/appointments/:id', (call, id) => view(call, appointments(call.tenant).get(id))),
    put('/maintenance/appointments/:id/jobs', ({ tenant, body }, id) => {
      // A missing or negative price becomes null, while 0 is kept as a price of its own. The list
      // sent replaces the stored one as a whole.
      const jobs = body.items('jobs').map(job => ({
        jobDefinitionId: job.textOrNull('jobDefinitionId'),
        description: job.text('description', ''),
        price: job.number('price', -1) < 0 ? null : job.number('price'),
      }))
      appointments(tenant).change(id, { jobs })
    }),
    put('/maintenance/appointments/:id/status', ({ tenant, body }, id) => {
      const status = body.number('status')
      // Planned is refused too, so a closed visit can't be reopened this way. The comparisons also
      // narrow the number to the statuses that endAppointment takes.
      if (status !== Status.Completed && status !== Status.Cancelled && status !== Status.NoAccess)
        throw invalid('Geçersiz durum.')
      endAppointment(tenant, id, status, body.text('notes', ''))
    }),
  ],
})

feature({
  for: ['SalonOwner'],
  routes: [
    post('/maintenance/appointments', create),
    put('/maintenance/appointments/:id', ({ service, tenant, body }, id) => {
      // The state is checked first, so a closed visit is refused before the request is read. The
      // fields from readVisit include neither equipment nor plan, and both stay as they were
      // created.
      Object.assign(editable(tenant, id), readVisit(service, tenant, body))
    }),
  ],
})
