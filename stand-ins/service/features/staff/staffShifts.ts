/*
 * Plans the shifts of staff and records their attendance. Templates hold working hours and days
 * off, assignments tie a member to a template for a span of days, and attendance tells what
 * happened on a day. `assign` closes a member's open assignment before it adds the next, and
 * `monthOf` joins the three tables into a calendar. Attendance ids are built from member and date,
 * so check-in, check-out, manual entries and the calendar reach the same record.
 */
import { AttendanceStatus, SHIFT_DAY_OFF_KEYS } from '@/services/enums/staff'
import { addLocalDays, monthCalendarCells, toLocalIsoDate } from '@/utils/days'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { del, feature, get, post } from '../../feature'
import { includeInactive } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { resource } from '../../resources'
import { overlay, type RowOf, table } from '../../tables'
import { staff } from './staff'

const SUNDAY_OFF = {
  mondayOff: false,
  tuesdayOff: false,
  wednesdayOff: false,
  thursdayOff: false,
  fridayOff: false,
  saturdayOff: false,
  sundayOff: true,
}

const templates = table({
  name: '',
  startTime: '08:00',
  endTime: '17:00',
  ...SUNDAY_OFF,
  isActive: true,
  isSystem: false,
})
type Template = RowOf<typeof templates>

/** Shift templates of the members. `endDate` is null while a template holds until further notice. */
const assignments = table({ staffId: '', shiftTemplateId: '', startDate: '', endDate: null as string | null })

/** One record for each member and day; its id is made of both. Empty texts stand for times that weren't recorded. */
const attendance = table({
  staffId: '',
  date: '',
  status: null as AttendanceStatus | null,
  checkInTime: '',
  checkOutTime: '',
  notes: '',
})

/**
 * The time without a zone makes `Date` read local midnight. A bare date would be read as UTC,
 * which is still the previous day in zones west of it.
 */
const dayBefore = (day: string) => toLocalIsoDate(addLocalDays(new Date(`${day}T00:00`), -1))

function assign(tenant: Tenant, staffId: string, shiftTemplateId: string, startDate: string) {
  // This check and the lookups come before the first write, so a refused template leaves the open
  // assignment as it was.
  if (!templates(tenant).get(shiftTemplateId).isActive) throw invalid('Pasif şablon atanamaz.')
  staff(tenant).get(staffId)
  // The new shift replaces the previous one.
  for (const open of assignments(tenant).all) {
    // If the new shift starts on the 10th, the open one ends on the 9th, so no day belongs to
    // both. Assignments that already have an end stay unchanged.
    if (open.staffId === staffId && !open.endDate) open.endDate = dayBefore(startDate)
  }
  assignments(tenant).add({ staffId, shiftTemplateId, startDate })
}

function dayOf(tenant: Tenant, staffId: string, date: string) {
  // `monthOf` builds the same text to find the record, so the two formats must stay equal.
  const id = `${staffId} ${date}`
  return attendance(tenant).find(id) ?? attendance(tenant).add({ id, staffId, date })
}

/**
 * Makes the handler for one of the two times. The other time in the record stays, so check-in and
 * check-out can come in either order.
 */
const clock =
  (field: 'checkInTime' | 'checkOutTime') =>
  ({ tenant, body }: Call) =>
    Object.assign(dayOf(tenant, body.text('staffId'), body.text('date')), { [field]: body.text('time') })

function monthOf(tenant: Tenant, staffId: string, year: number, month: number) {
  const shifts = assignments(tenant).all.filter(shift => shift.staffId === staffId)
  // `month` counts from 1, but the helper gets it counted from 0. The weekday is the cell's
  // column, as in 9 % 7 = 2, and is taken before empty cells are dropped, which would shift the
  // positions. It must match the order of `SHIFT_DAY_OFF_KEYS`.
  const weekdays = monthCalendarCells(year, month - 1).map((cell, index) => ({ cell, weekday: index % 7 }))
  return weekdays.flatMap(({ cell, weekday }) => {
    if (!cell) return []
    const { date } = cell
    // Both ends count, and a null end leaves the span open. If several assignments cover the day,
    // the first in the table wins.
    const shift = shifts.find(({ startDate, endDate }) => startDate <= date && (!endDate || date <= endDate))
    const template = shift && templates(tenant).get(shift.shiftTemplateId)
    const dayOff = SHIFT_DAY_OFF_KEYS[weekday]
    const recorded = attendance(tenant).find(`${staffId} ${date}`)
    // A day off still has a shift: on a Sunday with `sundayOff` set, `hasShift` is true and
    // `isWorkingDay` false. Without a record the spread adds nothing, and `attendanceId` is
    // undefined.
    return {
      ...recorded,
      date,
      hasShift: template !== undefined,
      isWorkingDay: template !== undefined && dayOff !== undefined && !template[dayOff],
      shiftStartTime: template?.startTime,
      shiftEndTime: template?.endTime,
      attendanceId: recorded?.id,
    }
  })
}

function checkTemplate({ name, isSystem }: Template) {
  if (isSystem) throw conflict('Hazır şablonlar değiştirilemez.')
  if (!name.trim()) throw invalid('Şablon adı zorunludur.')
}

feature({
  for: ['SalonOwner'],
  routes: [
    resource('/staff-shifts/templates', templates, {
      shape: 'array',
      filters: { includeInactive },
      check: checkTemplate,
      beforeRemove(template, { tenant }) {
        checkTemplate(template)
        // Ended assignments block the removal too, because the calendar and the assignment list
        // still look up their template.
        if (assignments(tenant).all.some(({ shiftTemplateId }) => shiftTemplateId === template.id))
          throw conflict('Bu şablon personele atanmış; silinemez.')
      },
    }),
    post('/staff-shifts/templates/:id/duplicate', ({ tenant, body }, id) => {
      const { id: _, ...template } = templates(tenant).get(id)
      const name = body.text('newName', '') || `${template.name} (Kopya)`
      // The copy of a built-in template must lose `isSystem`, or `checkTemplate` would refuse to
      // change it.
      return templates(tenant).add({ ...template, name, isSystem: false })
    }),
    get('/staff-shifts/assignments/staff/:staffId', ({ tenant }, staffId) =>
      assignments(tenant)
        .all.filter(assignment => assignment.staffId === staffId)
        .map(assignment => {
          const { name, ...template } = templates(tenant).get(assignment.shiftTemplateId)
          // Both objects have an `id`, and the assignment's must win, so it is spread second.
          // `isActive` is replaced as well: here it tells whether the assignment has no end yet,
          // not whether the template is in use.
          return { ...template, ...assignment, templateName: name, isActive: !assignment.endDate }
        }),
    ),
    post('/staff-shifts/assignments', ({ tenant, body }) =>
      assign(tenant, body.text('staffId'), body.text('shiftTemplateId'), body.text('startDate')),
    ),
    post('/staff-shifts/assignments/:id/end', ({ tenant, body }, id) => {
      // Without a date the assignment ends today, and today still belongs to it.
      assignments(tenant).change(id, { endDate: body.text('endDate', '') || dayIn(0) })
    }),
    get('/staff-shifts/attendance/staff/:staffId/calendar', ({ tenant, query }, staffId) => ({
      days: monthOf(tenant, staffId, Number(query.get('year')), Number(query.get('month'))),
    })),
    post('/staff-shifts/attendance', ({ tenant, body }) =>
      overlay(dayOf(tenant, body.text('staffId'), body.text('date')), attendance(tenant).blank, body.raw),
    ),
    post('/staff-shifts/attendance/check-in', clock('checkInTime')),
    post('/staff-shifts/attendance/check-out', clock('checkOutTime')),
    del('/staff-shifts/attendance/:id', ({ tenant }, id) => attendance(tenant).remove(id)),
  ],
  open(tenant) {
    templates(tenant).add({ name: 'Tam Gün', startTime: '09:00', endTime: '18:00', isSystem: true })
    templates(tenant).add({
      name: 'Hafta İçi',
      startTime: '08:00',
      endTime: '17:00',
      saturdayOff: true,
      isSystem: true,
    })
  },
  seed({ salon }) {
    const late = templates(salon).add({ name: 'Akşam Vardiyası', startTime: '12:00', endTime: '21:00' })
    // Inactive, so `assign` refuses this one.
    templates(salon).add({
      name: 'Yaz Saatleri',
      startTime: '10:00',
      endTime: '19:30',
      sundayOff: false,
      isActive: false,
    })
    seedAttendance(salon, 'elif', late.id)
  },
})

/** A month of an employee who came late, fell ill and once forgot to check out. */
function seedAttendance(tenant: Tenant, staffId: string, shiftTemplateId: string) {
  // Starts on the same day as the loop below, so the records fall within the assigned shift.
  assign(tenant, staffId, shiftTemplateId, dayIn(-31))
  const { Present, Late, Absent, OnLeave } = AttendanceStatus
  const recordOf = (daysBack: number): Partial<RowOf<typeof attendance>> => {
    // The same two days as the sick leave that the staff leaves seed for this member.
    if (daysBack === 12 || daysBack === 11) return { status: OnLeave, notes: 'Doktor raporu' }
    if (daysBack === 20) return { status: Absent }
    // Matches days 5, 14 and 23 back; the next would be 32, beyond the loop. The shift starts at
    // 12:00, so 12:25 is late.
    if (daysBack % 9 === 5) return { status: Late, checkInTime: '12:25', checkOutTime: '21:00' }
    return { status: Present, checkInTime: '11:55', checkOutTime: daysBack === 3 ? '' : '21:05' }
  }
  for (let daysBack = 31; daysBack > 0; daysBack--) {
    // Sundays get no record, because the seeded evening template keeps the default day off.
    const isSunday = addLocalDays(new Date(), -daysBack).getDay() === 0
    if (!isSunday) Object.assign(dayOf(tenant, staffId, dayIn(-daysBack)), recordOf(daysBack))
  }
}
