/*
 * Serves consulting meetings as a paged list, a month calendar and single records, and guards
 * against double booking. Reads end in viewMeeting, which adds the names for the ids and codes in
 * a row. New or edited meetings and status changes pass through checkMeeting, which compares them
 * with the tenant's other meetings before anything is stored.
 */
import {
  MEETING_STATUS_LABELS,
  MEETING_TYPE_LABELS,
  ConsultingAppointmentStatus as Status,
} from '@/services/enums/consulting'
import { turkeyDayOf } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import type { Call } from '../../call'
import { feature, get, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { resource } from '../../resources'
import type { RowOf } from '../../tables'
import { cases, customerName, meetings, personName, refused, requireRecord } from './records'

type Meeting = RowOf<typeof meetings>

const viewMeeting = ({ service, tenant }: Call, meeting: Meeting) => ({
  ...meeting,
  statusName: MEETING_STATUS_LABELS[meeting.status],
  meetingTypeName: MEETING_TYPE_LABELS[meeting.meetingType],
  customerName: customerName(tenant, meeting.customerId),
  caseNo: cases(tenant).find(meeting.caseId ?? '')?.caseNo,
  staffName: personName(service, tenant, meeting.staffId),
})

/** Refuses a meeting while the employee has another one. */
function checkMeeting(tenant: Tenant, { id, startTime, endTime, staffId, status }: Meeting) {
  const [start, end] = [Date.parse(startTime), Date.parse(endTime)]
  // Written as a negation so that a time that can't be parsed is refused too: it gives NaN, and a
  // comparison with NaN is false.
  if (!(end > start)) throw refused('INVALID_TIME_RANGE')
  // Two meetings clash when each starts before the other ends. 10:00–11:00 and 10:30–11:30 clash;
  // 10:00–11:00 and 11:00–12:00 only touch and are allowed. The id test keeps an edited meeting
  // from clashing with its own stored row.
  const isTaken = meetings(tenant).all.some(
    other =>
      other.id !== id &&
      other.staffId === staffId &&
      other.status === Status.Planned &&
      Date.parse(other.startTime) < end &&
      Date.parse(other.endTime) > start,
  )
  // Meetings without an employee share the same null staffId and would match each other, so they
  // are exempt. So is a meeting that isn't planned, since it takes up no time.
  if (staffId && status === Status.Planned && isTaken) throw refused('APPOINTMENT_CONFLICT')
}

const inOrder = (rows: Meeting[]) => rows.toSorted((a, b) => Date.parse(a.startTime) - Date.parse(b.startTime))

function list(call: Call) {
  const { tenant, query } = call
  // The customer's name isn't stored in a meeting, so it is added before the search that has to
  // find it.
  const rows = meetings(tenant).all.map(row => ({ ...row, customerName: customerName(tenant, row.customerId) }))
  const newestFirst = selectRows(rows, query, { search: ['title', 'customerName'], date: 'startTime' })
  // A list from a given day on begins with the earliest meeting.
  const page = pageOf(query.get('startDate') ? inOrder(newestFirst) : newestFirst, query)
  return { ...page, items: page.items.map(row => viewMeeting(call, row)) }
}

function calendar(call: Call) {
  const { tenant, query } = call
  // Pads the month to match the day strings: month 3 becomes "03". A missing month gives "00",
  // which matches no day.
  const month = `${query.get('year')}-${(query.get('month') ?? '').padStart(2, '0')}`
  const filters = new URLSearchParams([...query].filter(([name]) => name !== 'year' && name !== 'month'))
  // Sorted before the grouping because nothing sorts the days or their meetings afterwards.
  const found = inOrder(selectRows(meetings(tenant).all, filters))
  // Grouped by the day in Turkey, not in UTC: a meeting at 22:30 UTC on 31 January belongs to 1
  // February.
  const days = groupBy(found, ({ startTime }) => turkeyDayOf(startTime))
  return {
    days: [...days]
      .filter(([date]) => date.startsWith(month))
      .map(([date, rows]) => ({ date, appointments: rows.map(row => viewMeeting(call, row)) })),
  }
}

const getMeeting = (tenant: Tenant, id: string) => requireRecord(meetings(tenant).find(id), 'APPOINTMENT_NOT_FOUND')

// The consulting dashboard shows the day's meetings, too.
feature({
  module: ['consulting_appointments', 'consulting_dashboard'],
  routes: get('/consulting/appointments', list),
})

feature({
  module: 'consulting_appointments',
  routes: [
    get('/consulting/appointments/calendar', calendar),
    get('/consulting/appointments/:id', (call, id) => viewMeeting(call, getMeeting(call.tenant, id))),
    put('/consulting/appointments/:id/status', ({ tenant, body }, id) => {
      const meeting = getMeeting(tenant, id)
      const status = body.number('status')
      // Checks a copy with the new status, so a refusal leaves the stored meeting as it was.
      // Setting a meeting back to planned fails if its time has been taken meanwhile.
      checkMeeting(tenant, { ...meeting, status })
      meeting.status = status
    }),
    resource('/consulting/appointments', meetings, {
      only: ['create', 'update', 'remove'],
      check: (meeting, { tenant }) => checkMeeting(tenant, meeting),
    }),
  ],
})
