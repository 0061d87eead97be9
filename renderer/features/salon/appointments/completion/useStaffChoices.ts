import { useQuery } from '@tanstack/react-query'
import { appointmentQuery } from '@/services/api/appointments'
import { staffWithOwnerQuery } from '@/services/api/staff'
import { useAuthStore, useIsOwner } from '@/services/session'
import { staffName } from '@/services/staffName'
import { buildStaffPickerList, findStaffIdOfUser } from '../staffPicker'

/** Who can be named as having done the work: for the owner anybody, for staff themselves and whoever was booked. */
export function useStaffChoices(appointmentId: string) {
  const isOwner = useIsOwner()
  const user = useAuthStore(session => session.user)
  const { data: staff = [], isSuccess } = useQuery(staffWithOwnerQuery())
  const { data: record } = useQuery(appointmentQuery(appointmentId))
  const choices = buildStaffPickerList({
    staff,
    listComplete: isSuccess,
    isOwner,
    user,
    assignedStaffId: record?.staffId,
    assignedStaffName: record?.staffName,
  })
  return {
    ownId: findStaffIdOfUser(choices, user),
    options: choices.map(member => ({
      value: member.id,
      label: staffName(member),
      subLabel: member.title ?? undefined,
    })),
  }
}
