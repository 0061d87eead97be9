/*
 * Holds the settings that decide when a salon can be booked: weekly hours, special days, steps and
 * limits by type of unit, and closures of single units. Opening a tenant creates one row for each
 * weekday and each unit type, under ids that the PUT routes later look up, so those rows are
 * changed and never added by a request. Special days and closures are free lists that start empty,
 * apart from the demo data.
 */
import type { WorkingHoursDay } from '@/services/api/calendarSettings'
import { UNIT_TYPE_LABELS, UnitType } from '@/services/enums/salon'
import { dayIn } from '../../days'
import { feature, get, put } from '../../feature'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { resource } from '../../resources'
import { overlay, type RowOf, table } from '../../tables'
import { units } from './units'

/** By `dayOfWeek`: 0 is Sunday. */
export const workingHours = table<Omit<WorkingHoursDay, 'breakStartTime' | 'breakEndTime'> & Break>({
  dayOfWeek: 0,
  dayName: '',
  openTime: '09:00',
  closeTime: '21:00',
  isClosed: false,
  breakStartTime: '',
  breakEndTime: '',
})
/**
 * Empty texts mean that the day has no break.
 */
interface Break {
  breakStartTime: string
  breakEndTime: string
}

/**
 * A row with nothing but a date closes the whole day. Different opening hours need `isClosed` set
 * to false.
 */
export const specialDays = table({ date: '', isClosed: true, openTime: '', closeTime: '', description: '' })

export const unitTypeSettings = table({
  unitType: 0 as UnitType,
  unitTypeName: '',
  slotIntervalMinutes: 30,
  minBookingLeadTimeMinutes: 0,
  maxBookingLeadTimeDays: 90,
})

export const unitClosures = table({ chairId: '', startDate: '', endDate: '', reason: '' })

const viewClosure = (closure: RowOf<typeof unitClosures>, { tenant }: { tenant: Tenant }) => {
  // A closure can outlive its unit, so a deleted one is shown with a substitute name and type.
  const { name, type } = units(tenant).find(closure.chairId) ?? { name: 'Silinmiş birim', type: UnitType.Chair }
  return { ...closure, chairName: name, unitType: type, unitTypeName: UNIT_TYPE_LABELS[type] }
}

const checkHours = ({
  isClosed,
  openTime,
  closeTime,
}: Pick<WorkingHoursDay, 'isClosed' | 'openTime' | 'closeTime'>) => {
  // A closed day needs no hours; an open one needs both.
  if (!isClosed && !(openTime && closeTime)) throw invalid('Açılış ve kapanış saati zorunludur.')
}

const WEEKDAYS = ['Pazar', 'Pazartesi', 'Salı', 'Çarşamba', 'Perşembe', 'Cuma', 'Cumartesi']
const FROM_MONDAY = [1, 2, 3, 4, 5, 6, 0]

feature({
  for: ['SalonOwner'],
  routes: [
    get('/working-hours', ({ tenant }) => workingHours(tenant).all),
    put('/working-hours', ({ tenant, body }) => {
      const blank = { ...workingHours(tenant).blank, dayName: undefined }
      // The days are prepared as copies and checked before the first is stored, so one invalid day
      // leaves the whole week as it was.
      const changed = body.items().map(sent => {
        const stored = workingHours(tenant).get(String(sent.number('dayOfWeek')))
        // The break is cleared before the sent values are laid over the copy. A day that is sent
        // without break times therefore loses its break.
        const day = overlay({ ...stored, breakStartTime: '', breakEndTime: '' }, blank, sent.raw)
        checkHours(day)
        return day
      })
      for (const day of changed) workingHours(tenant).change(day.id, day)
    }),
    resource('/special-days', specialDays, {
      shape: 'array',
      optional: ['openTime', 'closeTime', 'description'],
      check: checkHours,
    }),
    get('/settings/unit-types', ({ tenant }) => unitTypeSettings(tenant).all),
    put('/settings/unit-types', ({ tenant, body }) => {
      for (const sent of body.items()) {
        const setting = unitTypeSettings(tenant).get(String(sent.number('unitType')))
        // Checked before the overlay, which writes into the stored row itself.
        if (sent.number('slotIntervalMinutes') < 5) throw invalid('Randevu aralığı en az 5 dakika olmalıdır.')
        overlay(setting, unitTypeSettings(tenant).blank, sent.raw)
      }
    }),
    resource('/unit-closures', unitClosures, {
      shape: 'array',
      optional: ['reason'],
      view: viewClosure,
      check({ startDate, endDate }) {
        // Equal dates are allowed and close the unit for a single day.
        if (endDate < startDate) throw invalid('Bitiş tarihi başlangıç tarihinden önce olamaz.')
      },
    }),
  ],
  open(tenant) {
    // The rows are added from Monday to Sunday, while the ids keep Sunday as 0. `WEEKDAYS` is
    // indexed by that number, so it must begin with Sunday.
    for (const dayOfWeek of FROM_MONDAY)
      workingHours(tenant).add({ id: String(dayOfWeek), dayOfWeek, dayName: WEEKDAYS[dayOfWeek] })
    // Object keys are texts: the key serves as the id as it is, and is turned back into a number
    // for `unitType`.
    for (const [type, unitTypeName] of Object.entries(UNIT_TYPE_LABELS))
      unitTypeSettings(tenant).add({ id: type, unitType: Number(type), unitTypeName })
  },
  seed({ salon }) {
    specialDays(salon).add({
      date: `${dayIn(9)}T00:00:00`,
      isClosed: false,
      openTime: '09:00',
      closeTime: '13:00',
      description: 'Arife',
    })
    // Closed all day by default, right after the half day above.
    specialDays(salon).add({ date: `${dayIn(10)}T00:00:00`, description: 'Bayram tatili' })
    unitClosures(salon).add({
      chairId: 'gelin-salonu',
      startDate: `${dayIn(3)}T00:00:00`,
      endDate: `${dayIn(5)}T00:00:00`,
      reason: 'Tadilat',
    })
    // Nails are booked in longer steps.
    unitTypeSettings(salon).get('4').slotIntervalMinutes = 45
  },
})
