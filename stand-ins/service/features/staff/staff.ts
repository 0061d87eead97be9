/*
 * Keeps staff members and the accounts they sign in with, serves the staff list, and lets the
 * salon owner add and edit members. A row and its account point at each other through `userId` and
 * `staffId`; `hire` sets both, and `accountOf` goes from the row to the account. The name may be
 * empty in the row, in which case `staffFullName` takes it from the account. The list and the
 * single read pass rows through `view`, which joins in the account's contact details and the
 * member's services.
 */
import { block, createAccount } from '../../accounts'
import type { Call } from '../../call'
import { SALON_STAFF } from '../../demo/salon'
import { feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf, searchable, selectRows } from '../../lists'
import { fullName, ownersOf, type Tenant, type User, users } from '../../people'
import { resource } from '../../resources'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { salonServices } from '../salon/salonServices'

export const staff = table({
  userId: '',
  firstName: '',
  lastName: '',
  email: '',
  phone: '',
  title: '',
  commissionRate: 0,
  canManageAppointments: false,
  canViewReports: false,
  isActive: true,
  monthlySalary: 0,
  salaryPaymentDay: 1,
  serviceIds: [] as string[],
  /** Empty: every branch. */
  branchIds: [] as string[],
})
type StaffMember = RowOf<typeof staff>

/**
 * Takes the row and not its id, so a route that has just an id must fetch the row first.
 */
const accountOf = (service: Service, { userId }: StaffMember) => users(service).get(userId)

/** Some members have their name only in the account that they sign in with. */
export const staffFullName = (service: Service, member: StaffMember) =>
  fullName(member.firstName ? member : accountOf(service, member))

function view(member: StaffMember, { service, tenant }: Call) {
  const { firstName, lastName, email, phone } = accountOf(service, member)
  // The outer `fullName` is built from the row, but `user` from the account, so a member with an
  // empty name in the row has it just under `user`. Services come in the order of the service
  // table, and an id without a service drops out.
  return {
    ...member,
    fullName: fullName(member),
    user: { firstName, lastName, email, phone },
    services: salonServices(tenant).all.filter(({ id }) => member.serviceIds.includes(id)),
  }
}

/**
 * Leaves out `serviceIds`, because a missing list means different things: a new member starts with
 * none, while an edited member keeps the stored ones.
 */
const profile = (body: Fields) => ({
  firstName: body.text('firstName'),
  lastName: body.text('lastName'),
  phone: body.text('phone', ''),
  title: body.text('title', ''),
  commissionRate: body.number('commissionRate', 0),
  canManageAppointments: body.flag('canManageAppointments', false),
  canViewReports: body.flag('canViewReports', false),
  monthlySalary: body.number('monthlySalary', 0),
  salaryPaymentDay: body.number('salaryPaymentDay', 1),
})

/** Adds a staff member for a user account, and links the two. */
function hire(service: Service, tenant: Tenant, user: User, details: Partial<StaffMember>) {
  const { firstName, lastName, email, phone } = user
  // `details` comes last so that it can override what was copied from the account. The seed relies
  // on this to store empty names.
  const member = staff(tenant).add({ firstName, lastName, email, phone, userId: user.id, ...details })
  users(service).change(user.id, { staffId: member.id })
  return member
}

/** The owner, as an entry of the staff list. */
const ownerEntry = ({ id, firstName, lastName, email, phone }: User) => ({
  id,
  userId: id,
  firstName,
  lastName,
  fullName: fullName({ firstName, lastName }),
  email,
  phone,
  title: 'İşletme Sahibi',
  isActive: true,
  serviceIds: [],
})

/** Also blocks or opens the user account: an inactive member can't sign in. */
function setActive(service: Service, member: StaffMember, isActive: boolean) {
  const account = accountOf(service, member)
  if (isActive) account.isActive = true
  else block(service, account)
  // Written straight into the object, so `member` must be the row from the table and not a copy
  // such as `view` makes.
  member.isActive = isActive
}

const PAGE_SIZE = '20'

feature({
  module: 'staff',
  routes: [
    get('/staff', call => {
      const { service, tenant, query } = call
      // `includeOwner` arrives in the same query as the search. Its filter accepts each row, so
      // the parameter drops nobody here; it is evaluated below.
      const found = selectRows(staff(tenant).all, query, {
        search: ['firstName', 'lastName', 'email', 'phone'],
        filters: { includeOwner: () => true },
      })
      // Owners aren't rows of the staff table. They are put in front after the search, so a search
      // text doesn't remove them.
      const everybody = [
        ...(query.get('includeOwner') === 'true' ? ownersOf(service, tenant).map(ownerEntry) : []),
        ...found.map(member => view(member, call)),
      ]
      // The query is spread after the default, so a `pageSize` from the caller wins. Paging comes
      // last because owners count too: with one owner, a first page of 20 has room for 19 members.
      return pageOf(everybody, new URLSearchParams({ pageSize: PAGE_SIZE, ...Object.fromEntries(query) }))
    }),
    resource('/staff', staff, { only: ['read'], view }),
  ],
  usage: { staff: tenant => staff(tenant).all.length },
  seed({ service, restaurant, salon, people }) {
    hire(service, restaurant, people.staff, { title: 'Kasiyer', monthlySalary: 38500, salaryPaymentDay: 5 })
    hire(service, restaurant, people.technician, { title: 'Teknisyen', monthlySalary: 42000, salaryPaymentDay: 5 })
    hire(service, restaurant, people.consultant, { title: 'Danışman', monthlySalary: 45000, salaryPaymentDay: 5 })
    for (const [index, { name, moduleKeys = [], isNamedByAccount, ...details }] of SALON_STAFF.entries()) {
      const [firstName = '', lastName = ''] = name.split(' ')
      const email = `${searchable(firstName)}@defne.test`
      // The index keeps the numbers apart: index 0 ends in `20 70`, index 3 in `23 67`.
      const phone = `0538 000 ${20 + index} ${70 - index}`
      const account = { firstName, lastName, email, phone, password: people.staff.password, moduleKeys }
      // The active state goes into the account here and into the row through `details`, so the two
      // agree from the start.
      const user = createAccount(service, { ...account, tenantId: salon.id, isActive: details.isActive ?? true })
      // With `isNamedByAccount` the account keeps the name and the row gets empty texts, which is
      // the case that `staffFullName` handles. Otherwise the spread adds nothing.
      hire(service, salon, user, { ...details, ...(isNamedByAccount && { firstName: '', lastName: '' }) })
    }
  },
})

feature({
  for: ['SalonOwner'],
  routes: [
    post('/staff', ({ service, tenant, body }) => {
      const { firstName, lastName, phone, ...details } = profile(body)
      const signIn = { email: body.text('email'), password: body.text('password') }
      const user = createAccount(service, { ...signIn, firstName, lastName, phone, tenantId: tenant.id })
      return { id: hire(service, tenant, user, { ...details, serviceIds: body.texts('serviceIds', []) }).id }
    }),
    put('/staff/:id', ({ service, tenant, body }, id) => {
      const { firstName, lastName, phone, ...details } = profile(body)
      const member = staff(tenant).get(id)
      setActive(service, member, body.flag('isActive', true))
      // The name goes to both records, so a member who was named by the account alone has one in
      // the row after an edit.
      Object.assign(accountOf(service, member), { firstName, lastName, phone })
      // The salary form sends no services, so the stored ones must stay.
      const serviceIds = body.texts('serviceIds', member.serviceIds)
      Object.assign(member, { firstName, lastName, phone, ...details, serviceIds })
    }),
    put('/staff/:id/status', ({ service, tenant, body }, id) =>
      setActive(service, staff(tenant).get(id), body.flag('isActive')),
    ),
    put('/staff/:id/services', ({ tenant, body }, id) => {
      // No fallback here, unlike in the profile route: the list sent replaces the stored one as a
      // whole.
      staff(tenant).change(id, { serviceIds: body.texts('serviceIds') })
    }),
    get(
      '/staff/:id/module-permissions',
      ({ service, tenant }, id) => accountOf(service, staff(tenant).get(id)).moduleKeys,
    ),
    put('/staff/:id/module-permissions', ({ service, tenant, body }, id) => {
      accountOf(service, staff(tenant).get(id)).moduleKeys = body.texts('moduleKeys')
    }),
  ],
})
