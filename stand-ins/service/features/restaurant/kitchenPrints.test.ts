/*
 * Follows one kitchen ticket that is claimed for printing but not reported as printed in time, by
 * moving a fake clock.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { orderFromTable } from './qrOrders'
import { restoOrderSettings } from './restoOrderSettings'
import { restoTables } from './restoTables'

// Runs after a failed test as well, so the fake clock can't leak into another.
afterEach(() => void vi.useRealTimers())

test('a ticket whose computer died is reported, and settled if that computer comes back', async () => {
  // Fakes only the date. Real timers go on, so awaited requests can still finish.
  vi.useFakeTimers({ toFake: ['Date'] })
  const service = createService({ log: () => {} })
  const { restaurant, people } = service.demo
  const owner = clientOf(service, people.owner)
  restoOrderSettings(restaurant).single.tableQrOrderProcessing = 'auto_kitchen'
  const { id } = orderFromTable(service, restaurant, {
    restoTableId: restoTables(restaurant).all[6]?.id,
    lines: [{ name: 'ÇAY', quantity: 1, unitPrice: 25 }],
  })
  // Reasons reported for this order only, as other orders may have issues too.
  const reasons = async () => {
    const { data } = await owner.get('/resto-qr-orders/kitchen-print-issues')
    return data.flatMap((issue: { qrOrderId: string; reason: string }) => (issue.qrOrderId === id ? issue.reason : []))
  }
  const print = `/resto-qr-orders/${id}/kitchen-print`
  const { claimToken } = (await owner.post(`${print}/claim`)).data
  // A fresh claim blocks a second one, but isn't an issue yet.
  expect([(await owner.post(`${print}/claim`)).data.reason, await reasons()]).toEqual(['claimed_by_other', []])
  vi.advanceTimersByTime(3 * 60_000)
  expect(await reasons()).toEqual(['uncertain'])
  const report = () => owner.post(`${print}/complete`, { claimToken, success: true })
  await report()
  // The late report still settles the ticket with its old token. That uses the token up, so
  // repeating the report is a conflict.
  expect([await reasons(), outcome(await report())]).toEqual([[], [409, 'CLAIM_MISMATCH']])
})
