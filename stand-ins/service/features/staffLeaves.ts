/*
 * Stores the periods in which staff are away, refuses those that end before they start, and gives
 * one member's leaves with the latest start first.
 */
import { LeaveType } from '@/services/enums/staff'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { feature, get } from '../feature'
import { invalid } from '../refusal'
import { resource } from '../resources'
import { table } from '../tables'
import { staff } from './staff'

/** Both days are included. */
export const staffLeaves = table({ staffId: '', startDate: '', endDate: '', type: LeaveType.Leave, reason: '' })

feature({
  for: ['SalonOwner'],
  routes: [
    resource('/staff-unavailabilities', staffLeaves, {
      shape: 'array',
      optional: ['reason'],
      check({ staffId, startDate, endDate }, { tenant }) {
        // Nothing uses the result: the lookup is there to tie the leave to a member of this
        // tenant.
        staff(tenant).get(staffId)
        // Text comparison gives the order of the days because ISO dates put the year first and pad
        // month and day. A leave of a single day has equal dates and passes.
        if (endDate < startDate) throw invalid('Bitiş tarihi başlangıç tarihinden önce olamaz.')
      },
    }),
    get('/staff-unavailabilities/staff/:staffId', ({ tenant }, staffId) =>
      staffLeaves(tenant)
        .all.filter(leave => leave.staffId === staffId)
        .sort((a, b) => b.startDate.localeCompare(a.startDate)),
    ),
  ],
  seed({ salon }) {
    // Counts from today in local time, so the seeded leaves keep their distance from the present:
    // one ahead, three past.
    const day = (days: number) => toLocalIsoDate(addLocalDays(new Date(), days))
    const leaves = [
      { startDate: day(20), endDate: day(27), type: LeaveType.Leave, reason: 'Yıllık izin' },
      { startDate: day(-12), endDate: day(-11), type: LeaveType.Sickness, reason: 'Raporlu' },
      { startDate: day(-40), endDate: day(-40), type: LeaveType.Personal },
      { startDate: day(-75), endDate: day(-75), type: LeaveType.Other, reason: 'Eğitim semineri' },
    ]
    for (const leave of leaves) staffLeaves(salon).add({ staffId: 'elif', ...leave })
  },
})
