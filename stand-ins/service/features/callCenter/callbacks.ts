/*
 * Plans, lists, reassigns, postpones and finishes callbacks. New ones pass through one function,
 * whether they come from the route here or from the result of a call, so the same limits on due
 * date and assignee hold for both. The lists work on pending callbacks sorted by due date, and the
 * update route refuses to touch a callback that is no longer pending. Views add names and the
 * overdue flag when a callback is sent, so neither is stored.
 */
import { CallbackStatus } from '@/services/enums/calls'
import { turkeyDayOf } from '@/utils/days'
import { feature, get, post, put } from '../../feature'
import { pageOf } from '../../lists'
import { fullName, tenants, type User, users } from '../../people'
import type { Service } from '../../service'
import { type Callback, callbacks, findTenant, forbidden, isAdmin, nameOf, refusal } from './records'

const MINUTE_MS = 60_000
/** The client allows five minutes in the past; its request needs a moment to arrive. */
const EARLIEST_MS = -6 * MINUTE_MS
/**
 * 366 days and one minute, or 527,041 minutes: a full leap year still fits, with a minute to
 * spare.
 */
const LATEST_MS = (366 * 24 * 60 + 1) * MINUTE_MS

/**
 * A callback without an assignee is open to every agent. Once assigned, it is left to its
 * assignee, the user who requested it and administrators.
 */
export const mayManage = ({ assignedAgentUserId, requestedByUserId }: Callback, user: User) =>
  isAdmin(user) || !assignedAgentUserId || [assignedAgentUserId, requestedByUserId].includes(user.id)

type Due = 'overdue' | 'today' | 'upcoming'

/**
 * The comparison with the present moment comes first, so at 10:00 a callback due at 09:00 the same
 * day is overdue, not due today. The day itself is counted in Turkish time.
 */
export function dueOf({ dueAt }: Pick<Callback, 'dueAt'>, now = new Date()): Due {
  if (Date.parse(dueAt) < now.getTime()) return 'overdue'
  return turkeyDayOf(dueAt) === turkeyDayOf(now) ? 'today' : 'upcoming'
}

/**
 * `filter` makes a new array, so sorting it doesn't reorder the table. Due dates are kept as the
 * client sent them and are parsed here, because text with different offsets wouldn't sort by time.
 */
export const pendingCallbacks = (service: Service) =>
  callbacks(service)
    .all.filter(({ status }) => status === CallbackStatus.Pending)
    .sort((a, b) => Date.parse(a.dueAt) - Date.parse(b.dueAt))

/** Pending callbacks that are assigned to the agent or to nobody. */
export const callbacksFor = (service: Service, user: User) =>
  pendingCallbacks(service).filter(({ assignedAgentUserId }) => !assignedAgentUserId || assignedAgentUserId === user.id)

export const viewCallback = (service: Service, callback: Callback) => ({
  ...callback,
  tenantName: tenants(service).find(callback.tenantId)?.name ?? null,
  assignedAgentName: nameOf(service, callback.assignedAgentUserId),
  isOverdue: callback.status === CallbackStatus.Pending && dueOf(callback) === 'overdue',
})

function checkDue(dueAt: string) {
  const wait = Date.parse(dueAt) - Date.now()
  // The range is negated as a whole so that an unreadable date is refused too: it parses to NaN,
  // for which both comparisons are false.
  if (!(wait >= EARLIEST_MS && wait <= LATEST_MS))
    throw refusal(400, 'INVALID_DUE_AT', 'Tekrar arama tarihi geçersiz (geçmiş veya 1 yıldan ileri).')
}

function checkAssignee(service: Service, user: User, assigneeId: string | null) {
  const assignee = assigneeId ? users(service).find(assigneeId) : undefined
  const isAgent = assignee?.role === 'CallCenterAgent' && assignee.isActive
  // Null passes and means that nobody is assigned. Otherwise the assignee must be an active agent,
  // and an agent can name only himself or herself.
  if (assigneeId && (!isAgent || (!isAdmin(user) && assigneeId !== user.id))) throw refusal(400, 'INVALID_ASSIGNEE')
}

export function planCallback(
  service: Service,
  user: User,
  planned: Pick<Callback, 'tenantId' | 'dueAt' | 'reason' | 'assignedAgentUserId'>,
) {
  // Both checks throw before anything is added, so a refused plan leaves no callback behind.
  checkDue(planned.dueAt)
  checkAssignee(service, user, planned.assignedAgentUserId)
  return callbacks(service).add({ ...planned, requestedByUserId: user.id, requestedByName: fullName(user) })
}

export function finishCallback(callback: Callback, user: User, status: CallbackStatus) {
  // For a status other than done, `isDone` is false and `Object.assign` ignores it, so no
  // completion is recorded.
  const isDone = status === CallbackStatus.Done
  Object.assign(callback, { status }, isDone && { completedByUserId: user.id, completedAt: new Date().toISOString() })
}

feature({
  for: ['CallCenterAgent', 'SystemAdmin'],
  routes: [
    get('/call-center/callbacks', ({ service, user, query }) => {
      const wanted = query.get('mine') === 'true' ? callbacksFor(service, user) : pendingCallbacks(service)
      const due = query.get('due')
      // One moment serves the whole list, so that no two callbacks are judged against different
      // times. Filtering comes before paging, which keeps the page's totals in line with the
      // filter.
      const now = new Date()
      const page = pageOf(due ? wanted.filter(callback => dueOf(callback, now) === due) : wanted, query)
      return { ...page, items: page.items.map(callback => viewCallback(service, callback)) }
    }),
    post('/call-center/callbacks', ({ service, user, body }) =>
      viewCallback(
        service,
        planCallback(service, user, {
          tenantId: findTenant(service, body.text('tenantId')).id,
          dueAt: body.text('dueAt'),
          reason: body.textOrNull('reason'),
          assignedAgentUserId: body.textOrNull('assignedAgentUserId'),
        }),
      ),
    ),
    put('/call-center/callbacks/:id', ({ service, user, body }, id) => {
      const callback = callbacks(service).find(id)
      if (!callback) throw refusal(404, 'CALLBACK_NOT_FOUND')
      if (callback.status !== CallbackStatus.Pending) throw refusal(409, 'CALLBACK_NOT_PENDING')
      if (!mayManage(callback, user)) throw forbidden('Bu tekrar arama başka bir temsilciye atanmış.')
      const [dueAt, status] = [body.textOrNull('dueAt'), body.numberOrNull('status')]
      // A request makes one kind of change. An assignee update comes first and leaves a status or
      // due date in the same request unused; a status in turn goes before a due date.
      if (body.flag('updateAssignee', false)) {
        const assigneeId = body.textOrNull('assignedAgentUserId')
        checkAssignee(service, user, assigneeId)
        // When two agents take a callback at the same time, the first one keeps it.
        if (!isAdmin(user) && callback.assignedAgentUserId && callback.assignedAgentUserId !== assigneeId)
          throw forbidden('Bu tekrar arama başka bir temsilciye atanmış.')
        callback.assignedAgentUserId = assigneeId
      } else if (status !== null) finishCallback(callback, user, status)
      else if (dueAt) {
        checkDue(dueAt)
        // The reason is replaced along with the date, so a null reason erases the earlier one.
        Object.assign(callback, { dueAt, reason: body.textOrNull('reason') })
      }
      return viewCallback(service, callback)
    }),
  ],
})
