// @vitest-environment happy-dom
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { act } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { TestConnection } from '@/realtime/testConnection'
import { callWaiter } from '../../../stand-ins/service/features/restaurant/waiterCalls'
import { closeAlert, useOrderAlertQueue } from '../queue/useOrderAlertQueue'
import { openCounter, shownToasts } from './testCounter'

vi.mock('@microsoft/signalr', async original => ({
  ...(await original<object>()),
  HubConnectionBuilder: (await import('@/realtime/testConnection')).HubConnectionBuilder,
}))

/** In bytes. The simulated page caches each search at its elements until they change, so all are changed first. */
function usedHeap() {
  for (const element of document.querySelectorAll('*')) element.toggleAttribute('data-changed')
  // Node hides the collector by default. The flag only reaches contexts created after it is set,
  // so gc is taken from a new one.
  setFlagsFromString('--expose-gc')
  runInNewContext('gc')()
  return process.memoryUsage().heapUsed
}

// Takes a minute of computing, and many times as long on a busy machine.
test('a long shift of events and lost connections leaves nothing behind', { timeout: 15 * 60_000 }, async () => {
  const { service, restaurant } = await openCounter()
  // Faked only now, as openCounter waits with real timers for the first lists. Its clean-up brings
  // the real ones back.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  let events = 0
  // One round is 10 orders, 10 waiter calls, one lost connection and just over a minute of
  // polling. Each event has an id of its own, so that none counts as announced already.
  const workThrough = async (reconnects: number) => {
    for (let round = 0; round < reconnects; round++) {
      await act(async () => {
        for (let order = 0; order < 10; order++) {
          service.push(
            'RestoAlert',
            { type: 'resto_order', orderId: `order-${++events}`, tableName: 'Masa 4' },
            restaurant,
          )
          service.push('RestoAlert', { type: 'waiter_call', callId: `call-${++events}` }, restaurant)
        }
        TestConnection.current.becomes('Reconnecting')
        await vi.advanceTimersByTimeAsync(1000)
        TestConnection.current.becomes('Connected')
        await vi.advanceTimersByTimeAsync(60_000)
      })
      // Alerts left open would rightly hold memory and blur the measurement.
      act(() => {
        for (const { toastKey } of useOrderAlertQueue.getState().queue.entries) closeAlert(toastKey)
      })
    }
  }
  // These 1000 events fill what grows once and then stays, such as compiled code, before the first
  // measurement.
  await workThrough(50)
  const before = usedHeap()
  await workThrough(450)
  expect(events).toBe(10_000)
  // Nine times as many events as in the warm-up may add less than 3 percent.
  expect(usedHeap() / before).toBeLessThan(1.03)
  expect(TestConnection.all).toHaveLength(1)

  // The alarm must still work: a new call shows its toast, and no toast of the shift remains.
  act(() => callWaiter(service, restaurant, 'Bahçe', 'Masa 4'))
  expect(shownToasts()).toHaveLength(1)
})
