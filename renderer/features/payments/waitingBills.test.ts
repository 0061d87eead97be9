import { expect, test } from 'vitest'
import type { PosOrder } from '@/services/api/pos'
import { offlineId } from '@/services/offline/idMap'
import type { SentWrite } from '@/services/offline/status'
import { waitingBills, waitingPartPayment, withWaitingOrders } from './waitingBills'

let position = 0
const write = (url: string, body: object, details: Partial<SentWrite> = {}): SentWrite => ({
  idempotencyKey: `key-${++position}`,
  position,
  enqueuedAt: 0,
  method: 'POST',
  url,
  body,
  headers: {},
  attempts: 0,
  serverFailures: 0,
  createdId: null,
  ...details,
})
const order = (key: string, restoTableId: string, createdId: string | null = null) =>
  write('/pos/send-to-kitchen', { restoTableId, items: [] }, { idempotencyKey: key, createdId })
const move = (from: string, to: string) => write(`/resto-tables/${from}/move`, { targetTableId: to })
const part = (table: string, amount: number) => write(`/pos/tables/${table}/split-pay`, {}, { about: { amount } })

/** The server's list, and by the end of what waits: where each check lies, and what was paid at which table. */
test.each<[string, Record<string, string>, SentWrite[], Record<string, string>, Record<string, number>]>([
  [
    'guests who sit down after a move have a bill of their own',
    { listed: '4' },
    [order('early', '4'), move('4', '5'), order('late', '4')],
    { listed: '5', [offlineId('early')]: '5', [offlineId('late')]: '4' },
    {},
  ],
  [
    'a part that was paid goes along, and one paid later does not',
    { listed: '4' },
    [part('4', 100), move('4', '5'), part('5', 20), part('4', 30)],
    { listed: '5' },
    { 4: 30, 5: 120 },
  ],
  [
    'two moves follow each other',
    { listed: '4', other: '5' },
    [move('5', '6'), move('4', '5')],
    { listed: '5', other: '6' },
    {},
  ],
  [
    'what was just sent stays where the server lists it',
    { listed: '5', late: '4' },
    [move('4', '5'), order('key', '4', 'late')],
    { listed: '5', late: '4' },
    {},
  ],
])('%s', (_, listed, writes, places, paid) => {
  const checks = Object.entries(listed).map(([id, restoTableId]): PosOrder => ({ id, restoTableId }))
  const waiting = waitingBills(writes)
  const shown = withWaitingOrders(checks, waiting).map(({ id, restoTableId }) => [id, restoTableId])
  expect(Object.fromEntries(shown)).toEqual(places)
  for (const table of ['4', '5', '6']) expect(waitingPartPayment(waiting, table)).toBe(paid[table] ?? 0)
})
