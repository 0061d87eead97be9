/*
 * Sums up calls, notes, pending callbacks and marks as one state for each business. stateOfTenants
 * does the grouping up front, and the function it returns mostly looks up the groups by id. Queue
 * and card therefore ask for a new function on each request, so that it includes the latest
 * records.
 */
import { CallNoteType } from '@/services/enums/calls'
import { groupBy } from '@/utils/lists'
import type { Tenant } from '../../people'
import type { Service } from '../../service'
import { dueOf, pendingCallbacks } from './callbacks'
import { isUnderWay, latestFirst } from './calls'
import { countOpen } from './notes'
import { calls, marks, notes } from './records'

/**
 * Returns a function that gives a business's state for queue and card. The records are grouped only once for all
 * businesses.
 */
export function stateOfTenants(service: Service) {
  // Sorted before grouping, because made[0] is taken as the latest call below.
  const callsOf = groupBy(latestFirst(calls(service).all), ({ tenantId }) => tenantId)
  const notesOf = groupBy(notes(service).all, ({ tenantId }) => tenantId)
  const callbacksOf = groupBy(pendingCallbacks(service), ({ tenantId }) => tenantId)
  // A later mark overwrites an earlier one of the same business, so the latest one counts.
  const markOf = new Map(marks(service).all.map(mark => [mark.tenantId, mark]))
  return ({ id }: Tenant) => {
    const made = callsOf.get(id) ?? []
    const written = notesOf.get(id) ?? []
    // Takes the first callback as the next one, so it depends on the order that pendingCallbacks
    // gives.
    const [next] = callbacksOf.get(id) ?? []
    const underWay = made.find(isUnderWay)
    const mark = markOf.get(id)
    // A business without any records gets counts of 0, false for the flags and null for the rest.
    return {
      doNotCall: mark?.doNotCall ?? false,
      doNotCallReason: mark?.doNotCall ? mark.reason : null,
      callCount: made.length,
      lastCallAt: made[0]?.startedAt ?? null,
      lastCallOutcome: made[0]?.outcome ?? null,
      nextCallbackAt: next?.dueAt ?? null,
      hasOverdueCallback: next !== undefined && dueOf(next) === 'overdue',
      openComplaintCount: countOpen(written, CallNoteType.Complaint),
      openRequestCount: countOpen(written, CallNoteType.Request),
      inProgressByAgentName: underWay?.agentName ?? null,
      inProgressStartedAt: underWay?.startedAt ?? null,
    }
  }
}

export type TenantState = ReturnType<ReturnType<typeof stateOfTenants>>
