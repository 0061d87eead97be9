import type { StaffMember } from '@/services/api/staff'
import { joined } from '@/utils/text'

const OWNER_STAFF_LABEL = 'İşletme Sahibi'
const ASSIGNED_STAFF_FALLBACK_LABEL = 'Randevu personeli'

/** Stands for an employee who isn't in the loaded staff list. */
interface SyntheticStaff {
  id: string
  userId: string | null
  firstName: string
  lastName: ''
  fullName: string
  title: string
  synthetic: true
}

type StaffChoice = StaffMember | SyntheticStaff

interface SignedInUser {
  id: string
  firstName?: string | null
  lastName?: string | null
  staffId?: string | null
}

interface StaffPickerRequest {
  staff: readonly StaffMember[]
  /** False when `staff` may lack employees, because the list couldn't be loaded or isn't there yet. */
  listComplete: boolean
  isOwner: boolean
  user: SignedInUser | null
  /** Id of the employee whom the edited record names so far. */
  assignedStaffId?: string | null
  assignedStaffName?: string | null
}

const synthetic = (id: string, userId: string | null, name: string, title = ''): SyntheticStaff => ({
  id,
  userId,
  firstName: name,
  lastName: '',
  fullName: name,
  title,
  synthetic: true,
})

export const staffMatchesUser = (entry: Pick<StaffChoice, 'id' | 'userId'>, user: SignedInUser | null): boolean =>
  user !== null && ((!!user.staffId && user.staffId === entry.id) || (!!user.id && user.id === entry.userId))

/** Id of the signed-in user in the staff list, or an empty text. */
export const findStaffIdOfUser = (staff: readonly StaffChoice[], user: SignedInUser | null) =>
  staff.find(entry => staffMatchesUser(entry, user))?.id ?? ''

/** Some answers contain the id of an employee's account in place of the employee's own id. */
const isNamedBy = (id: string) => (entry: Pick<StaffChoice, 'id' | 'userId'>) => entry.id === id || entry.userId === id

/** Id in the staff list of the employee whom a record names, or an empty text. */
export const findNamedStaffId = (staff: readonly StaffChoice[], assignedStaffId: string) =>
  staff.find(isNamedBy(assignedStaffId))?.id ?? ''

function userEntry({ isOwner, listComplete, user }: StaffPickerRequest): SyntheticStaff | undefined {
  const name = joined(' ', user?.firstName, user?.lastName).trim()
  if (isOwner && user?.id) return synthetic(user.id, user.id, name || OWNER_STAFF_LABEL, OWNER_STAFF_LABEL)
  if (!listComplete && user?.staffId) return synthetic(user.staffId, user.id || null, name || 'Ben')
}

/** The employees that a form offers: all to the owner, to others only themselves and the employee assigned so far. */
export function buildStaffPickerList(request: StaffPickerRequest): StaffChoice[] {
  const { staff, listComplete, isOwner, user, assignedStaffId, assignedStaffName } = request
  const isAssigned = assignedStaffId ? isNamedBy(assignedStaffId) : () => false
  const choices: StaffChoice[] = staff.filter(entry => isOwner || staffMatchesUser(entry, user) || isAssigned(entry))
  const own = choices.some(entry => staffMatchesUser(entry, user)) ? undefined : userEntry(request)
  if (own) choices.push(own)
  if (assignedStaffId && !listComplete && !choices.some(isAssigned)) {
    choices.push(synthetic(assignedStaffId, null, assignedStaffName?.trim() || ASSIGNED_STAFF_FALLBACK_LABEL))
  }
  return choices
}
