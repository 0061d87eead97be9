/*
 * Records the days on which staff are away, checks the member and the order of the days through
 * `resource`, and lists one member's leaves with the latest start first.
 */
import { LeaveType } from '@/services/enums/staff'
import { dayIn } from '../../days'
import { feature, get } from '../../feature'
import { invalid } from '../../refusal'
import { resource } from '../../resources'
import { table } from '../../tables'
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
        // The result is dropped: the lookup matters just for whether the id belongs to a member of
        // this tenant.
        staff(tenant).get(staffId)
        // Compares the days as text, which works while year, month and day come in that order with
        // fixed widths. Equal days pass, as a leave of one day.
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
    // Offsets count from today, so one leave lies ahead and three are past. Days 20 to 27 make
    // eight days off, since both ends count.
    const leaves = [
      { startDate: dayIn(20), endDate: dayIn(27), type: LeaveType.Leave, reason: 'Yıllık izin' },
      { startDate: dayIn(-12), endDate: dayIn(-11), type: LeaveType.Sickness, reason: 'Raporlu' },
      { startDate: dayIn(-40), endDate: dayIn(-40), type: LeaveType.Personal },
      { startDate: dayIn(-75), endDate: dayIn(-75), type: LeaveType.Other, reason: 'Eğitim semineri' },
    ]
    for (const leave of leaves) staffLeaves(salon).add({ staffId: 'elif', ...leave })
  },
})
