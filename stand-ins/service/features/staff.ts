/*
 * Keeps the staff members of a tenant as table rows, each tied to a sign-in account by ids in both
 * directions: the row holds `userId`, the account gets `staffId`. `hire` makes that link, and
 * `accountOf` follows it from a staff id to the account. Reading goes through `resource`, while
 * the routes for `SalonOwner` add and edit members. Name, phone and active state are stored on
 * both sides, so the routes that change them write both records.
 */
import { block, createAccount } from '../accounts'
import { feature, get, post, put } from '../feature'
import type { Fields } from '../fields'
import { type Tenant, type User, users } from '../people'
import { resource } from '../resources'
import type { Service } from '../service'
import { type RowOf, table } from '../tables'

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
  /** None assigned means every branch. */
  branchIds: [] as string[],
})
type StaffMember = RowOf<typeof staff>

const withFullName = (member: StaffMember) => ({ ...member, fullName: `${member.firstName} ${member.lastName}` })

/**
 * A second argument is the value for a field that the body may leave out, such as 0 for the
 * commission rate or 1 for the payment day. The two names have no such fallback.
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
  serviceIds: body.texts('serviceIds', []),
})

/** A staff member and the account to sign in with belong together. */
export function hire(service: Service, tenant: Tenant, user: User, details: Partial<StaffMember>) {
  const { firstName, lastName, email, phone } = user
  // `details` is spread last, so its values win over those copied from the account. The row has to
  // be added before the account is changed, because its id is what the account stores.
  const member = staff(tenant).add({ firstName, lastName, email, phone, userId: user.id, ...details })
  users(service).change(user.id, { staffId: member.id })
  return member
}

const accountOf = (service: Service, tenant: Tenant, staffId: string) =>
  users(service).get(staff(tenant).get(staffId).userId)

feature({
  module: 'staff',
  routes: resource('/staff', staff, {
    only: ['list', 'read'],
    view: withFullName,
    search: ['firstName', 'lastName', 'email', 'phone'],
  }),
  usage: { staff: tenant => staff(tenant).all.length },
  seed({ service, restaurant, people }) {
    hire(service, restaurant, people.staff, { title: 'Kasiyer', monthlySalary: 38500, salaryPaymentDay: 5 })
  },
})

feature({
  for: ['SalonOwner'],
  routes: [
    post('/staff', ({ service, tenant, body }) => {
      // Names and phone go into the account first, and `hire` copies them from there to the row.
      // What remains in `details` belongs to the row alone.
      const { firstName, lastName, phone, ...details } = profile(body)
      const signIn = { email: body.text('email'), password: body.text('password') }
      const user = createAccount(service, { ...signIn, firstName, lastName, phone, tenantId: tenant.id })
      return withFullName(hire(service, tenant, user, details))
    }),
    put('/staff/:id', ({ service, tenant, body }, id) => {
      const { firstName, lastName, phone, ...details } = profile(body)
      Object.assign(accountOf(service, tenant, id), { firstName, lastName, phone })
      return withFullName(staff(tenant).change(id, { firstName, lastName, phone, ...details }))
    }),
    put('/staff/:id/status', ({ service, tenant, body }, id) => {
      const isActive = body.flag('isActive')
      const account = accountOf(service, tenant, id)
      if (isActive) account.isActive = true
      else block(service, account)
      // The row has its own `isActive` beside the one in the account, so it must change as well.
      return withFullName(staff(tenant).change(id, { isActive }))
    }),
    put('/staff/:id/services', ({ tenant, body }, id) =>
      withFullName(staff(tenant).change(id, { serviceIds: body.texts('serviceIds') })),
    ),
    get('/staff/:id/module-permissions', ({ service, tenant }, id) => accountOf(service, tenant, id).moduleKeys),
    put('/staff/:id/module-permissions', ({ service, tenant, body }, id) => {
      accountOf(service, tenant, id).moduleKeys = body.texts('moduleKeys')
    }),
  ],
})
