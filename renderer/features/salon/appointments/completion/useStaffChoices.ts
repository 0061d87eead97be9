import { useQuery } from '@tanstack/react-query'
import type { Appointment } from '@/services/api/appointments'
import { staffWithOwnerQuery } from '@/services/api/staff'
import { useAuthStore, useIsOwner } from '@/services/session'
import { staffName } from '@/services/staffName'
import { buildStaffPickerList, findNamedStaffId, findStaffIdOfUser } from '../staffPicker'

/** Employees who can be named for the work. The owner may name all, staff only themselves and the booked employee. */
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
    /** The booked employee, who gets the commission. Another employee must be chosen on purpose. */
    usualId: bookedId ? findNamedStaffId(choices, bookedId) : ownId,
    options: choices.map(member => ({
      value: member.id,
      label: staffName(member),
      subLabel: member.title ?? undefined,
    })),
  }
}
