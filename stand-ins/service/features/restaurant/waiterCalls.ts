/*
 * Keeps each tenant's calls for a waiter. A guest's call is stored and then pushed as an alert
 * that carries the id of the stored row. The routes list the open calls and change them by id.
 * Being seen and being completed are separate marks: an acknowledged call stays in the list until
 * it is completed, and a completed one stays in the table.
 */
import { WaiterCallStatus } from '@/services/enums/restaurant'
import { minutesAgo } from '../../days'
import { feature, get, put } from '../../feature'
import type { Tenant } from '../../people'
import type { Service } from '../../service'
import { table } from '../../tables'
import { findTable } from './restoTables'

export const waiterCalls = table({
  restoTableId: null as string | null,
  zoneName: '',
  tableName: '',
  createdAt: '',
  status: WaiterCallStatus.New,
  isCompleted: false,
})

const addCall = (tenant: Tenant, zoneName: string, tableName: string, minutes = 0) =>
  waiterCalls(tenant).add({
    restoTableId: findTable(tenant, '', tableName)?.id,
    zoneName,
    tableName,
    createdAt: minutesAgo(minutes),
  })

/** Acts as a guest who calls the waiter through the QR code on the table. */
export function callWaiter(service: Service, tenant: Tenant, zoneName: string, tableName: string) {
  // Stored first, because the alert needs the id.
  const call = addCall(tenant, zoneName, tableName)
  service.push('RestoAlert', { type: 'waiter_call', callId: call.id, zoneName, tableName }, tenant)
  return call
}

feature({
  module: 'resto_tables',
  routes: [
    get('/waiter-calls', ({ tenant }) => waiterCalls(tenant).all.filter(({ isCompleted }) => !isCompleted)),
    put('/waiter-calls/:id/acknowledge', ({ tenant }, id) =>
      waiterCalls(tenant).change(id, { status: WaiterCallStatus.Seen }),
    ),
    put('/waiter-calls/:id/complete', ({ tenant }, id) => waiterCalls(tenant).change(id, { isCompleted: true })),
  ],
  seed({ restaurant }) {
    // Seeded through addCall rather than callWaiter, so no alert is pushed.
    addCall(restaurant, 'Salon', 'Salon 3', 1)
    addCall(restaurant, 'Bahçe', 'Bahçe 1', 4).status = WaiterCallStatus.Seen
  },
})
