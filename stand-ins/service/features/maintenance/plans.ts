/*
 * Keeps the recurring service plans of equipment and works out when each falls due. A plan gets
 * its first date from the client or from one interval after today; `movePlanOn` then sets each
 * following date from the day the work was done. Dates are kept as ISO text, so they can be
 * compared and sorted as strings. Reading belongs to the maintenance module, changes to
 * `SalonOwner`.
 */
import { addLocalDays, daysBetween, parseDateParts, toLocalIsoDate } from '@/utils/days'
import { dayIn } from '../../days'
import { feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { partyNames } from '../stock/stockDocuments'
import { equipment, type Plan, plans } from './records'

type Interval = Pick<Plan, 'intervalMonths' | 'intervalDays'>

/** The day one interval later. A month after 31 January is the end of February. */
export function dayAfter(day: string, { intervalMonths, intervalDays }: Interval) {
  const parts = parseDateParts(day)
  if (!parts) throw invalid('Geçersiz tarih.')
  // Months take precedence; days count only when the months are null or zero. The time without a
  // zone makes `Date` read the day as local, whereas a bare ISO date would be read as UTC and
  // could shift by a day.
  if (!intervalMonths) return toLocalIsoDate(addLocalDays(new Date(`${day}T00:00`), intervalDays ?? 0))
  // Months count from zero here, and `Date` carries an overflow into the next year: November plus
  // 3 is 10 + 3 = 13, February of the year after.
  const month = parts.month - 1 + intervalMonths
  // Day 0 of the following month is the last day of the wanted one. For 31 January 2026 plus one
  // month this gives 28, and the smaller of 31 and 28 is used; without it `Date` would run on into
  // March.
  const lastDay = new Date(parts.year, month + 1, 0).getDate()
  return toLocalIsoDate(new Date(parts.year, month, Math.min(parts.day, lastDay)))
}

export const plansOf = (tenant: Tenant, equipmentId: string) =>
  plans(tenant).all.filter(plan => plan.equipmentId === equipmentId)

/** Notes that a plan's work was done on `day`, and sets its next date. */
export function movePlanOn(tenant: Tenant, planId: string, day: string) {
  // A plan that no longer exists is passed over silently, so the caller's own work still goes
  // through.
  const plan = plans(tenant).find(planId)
  if (plan) Object.assign(plan, { lastDoneDate: day, nextDueDate: dayAfter(day, plan) })
}

/**
 * Zero and missing intervals both become null. The length tested is the months if given, otherwise
 * the days; with neither it is 0 and is refused, as is a fraction such as 1.5.
 */
const readPlan = (body: Fields) => {
  const interval = {
    intervalMonths: body.number('intervalMonths', 0) || null,
    intervalDays: body.number('intervalDays', 0) || null,
  }
  const length = interval.intervalMonths ?? interval.intervalDays ?? 0
  if (!Number.isInteger(length) || length < 1) throw invalid('Bakım aralığı en az 1 olmalıdır.')
  return {
    ...interval,
    notifyDaysBefore: body.number('notifyDaysBefore', 0),
    notifyCustomerSms: body.flag('notifyCustomerSms', false),
  }
}

/**
 * Overdue and due soon exclude each other, and today counts as due soon. With 7 days' notice, a
 * plan due in 7 days is due soon, one in 8 days is neither, and one due yesterday is overdue.
 */
function duePlan(tenant: Tenant, plan: Plan) {
  const { name, location, customerId } = equipment(tenant).get(plan.equipmentId)
  const daysUntilDue = daysBetween(dayIn(0), plan.nextDueDate)
  return {
    ...plan,
    equipmentName: name,
    equipmentLocation: location,
    customerName: partyNames(tenant, { customerId, supplierId: null }).customerName,
    daysUntilDue,
    isOverdue: daysUntilDue < 0,
    isDueSoon: daysUntilDue >= 0 && daysUntilDue <= plan.notifyDaysBefore,
  }
}

feature({
  module: 'maintenance',
  routes: get('/maintenance/plans', ({ tenant, query }) => {
    // Asking for one item of equipment lists its active plans whatever their dates; the window
    // applies only without it.
    const equipmentId = query.get('equipmentId')
    // A missing parameter becomes 0, so the window ends today and shows what is due or overdue.
    const lastDay = dayIn(Number(query.get('dueWithinDays')))
    return plans(tenant)
      .all.filter(plan => plan.isActive && equipment(tenant).get(plan.equipmentId).isActive)
      .filter(plan => (equipmentId ? plan.equipmentId === equipmentId : plan.nextDueDate <= lastDay))
      .sort((a, b) => a.nextDueDate.localeCompare(b.nextDueDate))
      .map(plan => duePlan(tenant, plan))
  }),
})

feature({
  for: ['SalonOwner'],
  routes: [
    post('/maintenance/plans', ({ tenant, body }) => {
      const plan = readPlan(body)
      // Empty text counts as no date, and the first service then falls one interval from today.
      const nextDueDate = body.text('nextDueDate', '') || dayAfter(dayIn(0), plan)
      return plans(tenant).add({
        ...plan,
        equipmentId: equipment(tenant).get(body.text('equipmentId')).id,
        nextDueDate,
      })
    }),
    put('/maintenance/plans/:id', ({ tenant, body }, id) => {
      // `nextDueDate` stays as it is, so a new interval first counts when the plan is next moved
      // on. Leaving out `isActive` makes a deactivated plan active again.
      plans(tenant).change(id, { ...readPlan(body), isActive: body.flag('isActive', true) })
    }),
    put('/maintenance/plans/:id/next-date', ({ tenant, body }, id) => {
      plans(tenant).change(id, { nextDueDate: body.text('nextDueDate') })
    }),
    put('/maintenance/plans/:id/deactivate', ({ tenant }, id) => {
      plans(tenant).change(id, { isActive: false })
    }),
  ],
})
