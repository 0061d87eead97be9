/*
 * Gives signed-in users what their start page needs: who they are, whether their calls can go
 * through the exchange, and the figures of their day. Nothing is stored here; each request
 * computes its answer from the calls, the callbacks and the state of the line.
 */
import { turkeyDayOf } from '@/utils/days'
import { feature, get } from '../../feature'
import { fullName, type User } from '../../people'
import type { Service } from '../../service'
import { usageReport } from '../tenants/tenants'
import { callbacksFor, dueOf } from './callbacks'
import { figuresOf } from './calls'
import { lineOf } from './exchange'
import { calls, isAdmin } from './records'

/** The signed-in user's own day. */
function summary(service: Service, user: User) {
  const today = turkeyDayOf(new Date())
  // A day begins at midnight in Turkey, whatever the server's time zone.
  const isOfToday = ({ startedAt }: { startedAt: string }) => turkeyDayOf(startedAt) === today
  const made = calls(service).all.filter(call => call.agentUserId === user.id && isOfToday(call))
  const figures = figuresOf(made)
  // The callbacks include those assigned to nobody, so a free callback counts in the summary of
  // each agent.
  const waiting = callbacksFor(service, user).map(callback => dueOf(callback))
  const count = (wanted: string) => waiting.filter(due => due === wanted).length
  return {
    callsToday: figures.totalCalls,
    answeredToday: figures.answeredCalls,
    reachedToday: figures.reachedCalls,
    talkSecondsToday: figures.totalTalkSeconds,
    callbacksOverdue: count('overdue'),
    callbacksDueToday: count('today'),
    callbacksUpcoming: count('upcoming'),
  }
}

feature({
  for: ['CallCenterAgent', 'SystemAdmin'],
  routes: [
    get('/call-center/me', ({ service, user }) => {
      // The line is only asked for its state; nothing is dialled.
      const { extension, reason } = lineOf(service, user)
      return {
        userId: user.id,
        isAgent: !isAdmin(user),
        fullName: fullName(user),
        email: user.email,
        extension,
        netsantralAvailable: reason === null,
        netsantralUnavailableReason: reason,
      }
    }),
    get('/call-center/my/summary', ({ service, user }) => summary(service, user)),
    get('/call-center/usage-report', ({ service }) => usageReport(service)),
  ],
})
