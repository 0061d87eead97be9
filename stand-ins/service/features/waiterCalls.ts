/*
 * Records guests' calls for the waiter and announces each new one to the business as a push
 * message. Staff then list the calls by status and mark them as acknowledged or completed.
 */
import { feature, get, put } from '../feature'
import type { Tenant } from '../people'
import type { Service } from '../service'
import { table } from '../tables'

export const waiterCalls = table({
  zoneName: '',
  tableName: '',
  status: 'active' as 'active' | 'acknowledged' | 'completed',
})

/** A guest asks for the waiter through the code on the table. */
export function callWaiter(service: Service, tenant: Tenant, zoneName: string, tableName: string) {
  // The status comes from the table's defaults, so a new call is active.
  const call = waiterCalls(tenant).add({ zoneName, tableName })
  service.push('RestoAlert', { type: 'waiter_call', callId: call.id, zoneName, tableName }, tenant)
  return call
}

// The list needs a status in the query: without one, `query.get` returns null, which equals no
// call's status.
feature({
  module: 'resto_tables',
  routes: [
    get('/waiter-calls', ({ tenant, query }) =>
      waiterCalls(tenant).all.filter(({ status }) => status === query.get('status')),
    ),
    put('/waiter-calls/:id/acknowledge', ({ tenant }, id) =>
      waiterCalls(tenant).change(id, { status: 'acknowledged' }),
    ),
    put('/waiter-calls/:id/complete', ({ tenant }, id) => waiterCalls(tenant).change(id, { status: 'completed' })),
  ],
})
