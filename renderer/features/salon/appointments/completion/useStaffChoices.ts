import { useQuery } from '@tanstack/react-query'
import type { Appointment } from '@/services/api/appointments'
import { staffWithOwnerQuery } from '@/services/api/staff'
import { useAuthStore, useIsOwner } from '@/services/session'
import { staffName } from '@/services/staffName'
import { buildStaffPickerList, findNamedStaffId, findStaffIdOfUser } from '../staffPicker'

/** Who can be named as having done the work: for the owner anybody, for staff themselves and whoever was booked. */
export function useStaffChoices(appointment: Appointment | undefined) {
  const isOwner = useIsOwner()
  const user = useAuthStore(session => session.user)
  const { data: staff = [], isSuccess } = useQuery(staffWithOwnerQuery())
  const bookedId = appointment?.staffId
  const choices = buildStaffPickerList({
    staff,
    listComplete: isSuccess,
    isOwner,
    user,
    assignedStaffId: bookedId,
    assignedStaffName: appointment?.staffName,
  })
  const ownId = appointment ? findStaffIdOfUser(choices, user) : ''
  return {
    /** Whoever was booked. The commission is theirs, so nobody takes their place unasked. */
    usualId: bookedId ? findNamedStaffId(choices, bookedId) : ownId,
    options: choices.map(member => ({
      value: member.id,
      label: staffName(member),
      subLabel: member.title ?? undefined,
    })),
  }
}
