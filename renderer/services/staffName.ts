import type { StaffMember } from './api/staff'

type NamedStaff = Partial<Pick<StaffMember, 'firstName' | 'lastName' | 'fullName' | 'email' | 'phone' | 'user'>>

/** Fields that are empty in the staff record come from the account with which the employee signs in. */
export const staffPerson = ({ user, ...own }: NamedStaff) => ({
  firstName: own.firstName || user?.firstName || '',
  lastName: own.lastName || user?.lastName || '',
  email: own.email || user?.email || '',
  phone: own.phone || user?.phone || '',
})

export function staffName(member: NamedStaff, missing = 'İsimsiz'): string {
  const { firstName, lastName } = staffPerson(member)
  return member.fullName?.trim() || `${firstName} ${lastName}`.trim() || missing
}
