/*
 * Puts together the page that an agent sees about one business, and records changes of its "don't
 * call" mark. card finds the business first, then filters the service's shared tables down to its
 * rows and passes them through the view functions of the neighbouring features. The route for the
 * mark only adds a row; the next card reads it through stateOfTenants and in the history.
 */
import { feature, get, put } from '../../feature'
import { pageOf } from '../../lists'
import { fullName, type User } from '../../people'
import type { Service } from '../../service'
import { resellers } from '../resellers/resellers'
import { usageOf } from '../tenants/tenants'
import { pendingCallbacks, viewCallback } from './callbacks'
import { latestFirst, viewCall } from './calls'
import { contactsOf } from './contacts'
import { viewNote } from './notes'
import { calls, findTenant, forbidden, isAdmin, marks, newestFirst, notes } from './records'
import { stateOfTenants } from './tenantStates'

/** Lists on the card show their first page. The client fetches further pages of the same size. */
const CARD_ROWS = new URLSearchParams({ page: '1', pageSize: '20' })

function card(service: Service, user: User, id: string) {
  const tenant = findTenant(service, id)
  // The two fields about a call under way are taken out here, so they stand beside callState in
  // the answer and not inside it.
  const { inProgressByAgentName, inProgressStartedAt, ...callState } = stateOfTenants(service)(tenant)
  const { customers, appointments, staff, sms, email } = usageOf(tenant)
  // The test asks only for a tenantId, so it serves calls, notes, marks and callbacks alike.
  const isOfTenant = ({ tenantId }: { tenantId: string }) => tenantId === id
  // Sorting has to come before paging; otherwise the first page wouldn't hold the latest calls.
  const recentCalls = pageOf(latestFirst(calls(service).all.filter(isOfTenant)), CARD_ROWS)
  const recentNotes = pageOf(newestFirst(notes(service).all.filter(isOfTenant)), CARD_ROWS)
  const { name, district, city, address, status, createdAt, resellerId } = tenant
  return {
    tenantId: id,
    name,
    district,
    city,
    address,
    status,
    createdAt,
    resellerName: resellerId ? resellers(service).get(resellerId).name : null,
    inProgressByAgentName,
    inProgressStartedAt,
    callState,
    doNotCallHistory: marks(service).all.filter(isOfTenant).toReversed(),
    contacts: contactsOf(service, tenant),
    usage: {
      customerCount: customers,
      appointmentCount: appointments,
      staffCount: staff,
      smsSent: sms,
      emailSent: email,
    },
    recentCalls: { ...recentCalls, items: recentCalls.items.map(call => viewCall(service, call, user)) },
    recentNotes: { ...recentNotes, items: recentNotes.items.map(note => viewNote(service, note, user)) },
    pendingCallbacks: pendingCallbacks(service)
      .filter(isOfTenant)
      .map(callback => viewCallback(service, callback)),
  }
}

feature({
  for: ['CallCenterAgent', 'SystemAdmin'],
  routes: [
    get('/call-center/tenants/:id', ({ service, user }, id) => card(service, user, id)),
    put('/call-center/tenants/:id/do-not-call', ({ service, user, body }, id) => {
      const tenantId = findTenant(service, id).id
      const doNotCall = body.flag('doNotCall')
      // An agent may set the mark, but only an admin may lift it.
      if (!doNotCall && !isAdmin(user)) throw forbidden()
      // A change is added as a new row and never overwrites an old one. The position in the table
      // decides which mark counts, not createdAt, so rows have to be added in the order of the
      // changes.
      marks(service).add({
        tenantId,
        doNotCall,
        reason: body.textOrNull('reason'),
        createdAt: new Date().toISOString(),
        changedByName: fullName(user),
      })
    }),
  ],
})
