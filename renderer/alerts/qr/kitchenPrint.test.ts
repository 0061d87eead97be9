// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { invalidatePrinterCache } from '@/print/printerList'
import { setStationPrintMode } from '@/print/station/mode'
import { shownToasts, startComputer } from '@/print/testComputer'
import { useAuthStore } from '@/services/session'
import { printers } from '../../../stand-ins/service/features/printers/printers'
import { kitchenPrints } from '../../../stand-ins/service/features/restaurant/kitchenPrints'
import { orderFromTable } from '../../../stand-ins/service/features/restaurant/qrOrders'
import { restoOrderSettings } from '../../../stand-ins/service/features/restaurant/restoOrderSettings'
import { signInToDemo } from '../../testScreen'
import { claimAndPrintQrKitchenTicket, dismissQrKitchenPrintIssue, reprintQrKitchenTicket } from './claims'
import { flushPendingQrCompletions } from './completions'
import { notifyReprintOutcome } from './issues'

/**
 * Gives each test a computer in station print mode and a restaurant whose guest orders go straight
 * to the kitchen, with one order already placed. `stateOf` looks the print record up again on each
 * call. It gives undefined while the service has no record for the order, which the tests read as
 * "not claimed yet".
 */
async function startCounter() {
  const computer = await startComputer()
  setStationPrintMode('on')
  const { service, restaurant } = computer
  restoOrderSettings(restaurant).single.tableQrOrderProcessing = 'auto_kitchen'
  const { id } = orderFromTable(service, restaurant, {
    zoneName: 'Salon',
    tableName: 'Masa 9',
    lines: [{ name: 'Mercimek Çorbası', quantity: 2, unitPrice: 95 }],
  })
  return { ...computer, id, stateOf: () => kitchenPrints(restaurant).find(id)?.state }
}

/**
 * Null means that no unsent print result is stored on this computer.
 */
const storedReports = () => localStorage.getItem('tableQrKitchenPrint.pendingCompletions.v1')

test('an order is claimed, printed and reported once, however often it is heard of', async () => {
  const { id, printed, stateOf } = await startCounter()
  // Both calls run at once, and the second id has spaces around it. A single printed document
  // shows that they count as the same order.
  await Promise.all([claimAndPrintQrKitchenTicket(id), claimAndPrintQrKitchenTicket(` ${id} `)])
  expect(printed.map(({ document }) => document)).toMatchObject([{ type: 'kitchen', tableNo: 'Salon Masa 9' }])
  // Polled, because the claim's promise can resolve before the service has taken the report.
  await expect.poll(stateOf).toBe('printed')
  expect(storedReports()).toBeNull()
})

test.each([
  ['a computer that is no print station', 5000],
  ['a browser', 10_000],
])('%s leaves the order to the print stations for %i ms', async (device, delayMs) => {
  const { id, stateOf } = await startCounter()
  setStationPrintMode('off')
  // Without `desktopBridge` the window counts as a browser, which waits 10 s instead of 5 s.
  if (device === 'a browser') delete window.desktopBridge
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  void claimAndPrintQrKitchenTicket(id)
  // Stops 1 ms short of the delay, at 4999 or 9999 ms, where no claim may exist yet. The last
  // millisecond must bring it, so a shorter delay fails the test as well as a longer one.
  await vi.advanceTimersByTimeAsync(delayMs - 1)
  expect(stateOf()).toBeUndefined()
  await vi.advanceTimersByTimeAsync(1)
  await expect.poll(stateOf).toBeDefined()
})

test('after a sign-out nobody claims, and the next user’s session can', async () => {
  const { id, service, stateOf } = await startCounter()
  setStationPrintMode('off')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const before = shownToasts().length
  // Not awaited here: the call is still waiting out its 5 s when the user signs out.
  const printing = claimAndPrintQrKitchenTicket(id)
  useAuthStore.getState().logout()
  await vi.advanceTimersByTimeAsync(5000)
  await printing
  // The abandoned attempt must leave neither a claim nor a message for whoever sits at the
  // computer next.
  expect([stateOf(), shownToasts().length]).toEqual([undefined, before])
  vi.useRealTimers()
  await signInToDemo({ service, person: 'staff' })
  // A print station claims without the delay. The attempt given up above mustn't have marked the
  // order as handled, or this claim would do nothing.
  setStationPrintMode('on')
  await claimAndPrintQrKitchenTicket(id)
  await expect.poll(stateOf).toBe('printed')
})

test('a ticket is printed although a colleague signs in before the answer to its claim', async () => {
  const { id, service, printed } = await startCounter()
  // The claim reaches the service, but its answer is held back until `answer()` is called.
  const answer = service.next.hold('/resto-qr-orders')
  const printing = claimAndPrintQrKitchenTicket(id)
  // The colleague may only sign in once the claim is recorded; earlier, the test would cover a
  // sign-out before the claim instead.
  await expect.poll(() => kitchenPrints(service.demo.restaurant).find(id)).toBeDefined()
  await signInToDemo({ service, person: 'staff' })
  answer()
  await printing
  expect(printed).toHaveLength(1)
})

test('a ticket that may be on paper counts as printed, and the user is told to look', async () => {
  const { id, host, printed, stateOf } = await startCounter()
  // A timeout leaves open whether paper came out. Counting it as printed avoids a second ticket,
  // so the next claim below adds nothing to `printed`.
  host.answer = { success: false, timedOut: true }
  await claimAndPrintQrKitchenTicket(id)
  await expect.poll(stateOf).toBe('printed')
  await claimAndPrintQrKitchenTicket(id)
  expect(printed).toHaveLength(1)
  expect(shownToasts()[0]).toMatch(/^Mutfak fişi gönderildi ancak yazıcıdan yanıt alınamadı/)
})

test('a ticket that didn’t come out is printed again when the user asks for it', async () => {
  const { id, host, printed, stateOf } = await startCounter()
  host.answer = { success: false, error: 'Yazici kapali' }
  await claimAndPrintQrKitchenTicket(id)
  expect([stateOf(), shownToasts()[0]]).toEqual(['failed', 'Mutfak fişi yazdırılamadı, yazıcıya ulaşılamadı'])
  const before = shownToasts().length
  // Two failures in a row must each show a toast, so that the user sees that the second try failed
  // too.
  for (const _ of ['first', 'second']) notifyReprintOutcome(await reprintQrKitchenTicket(id))
  expect(shownToasts()).toHaveLength(before + 2)

  host.answer = { success: true }
  expect(await reprintQrKitchenTicket(id)).toBe('printed')
  // `printed` counts attempts, failed ones included: one automatic, two failed reprints and the
  // one that succeeded make 4.
  expect([stateOf(), printed.length]).toEqual(['printed', 4])
  expect(await reprintQrKitchenTicket(id)).toBe('already-resolved')
  expect(await dismissQrKitchenPrintIssue(id)).toBe('already-resolved')
})

test('a ticket is printed although the answer to its claim got lost', async () => {
  const { id, service, host, printed, stateOf } = await startCounter()
  host.answer = { success: false, error: 'Yazici kapali' }
  // The service records the claim and only its answer is lost. The state "failed" with one attempt
  // shows that the computer still got as far as the printer.
  service.next.drop(`/resto-qr-orders/${id}/kitchen-print/claim`)
  await claimAndPrintQrKitchenTicket(id)
  expect([stateOf(), printed.length]).toEqual(['failed', 1])
  host.answer = { success: true }
  // The same loss on the way to a reprint: it must neither stop the ticket nor print it twice.
  service.next.drop(`/resto-qr-orders/${id}/kitchen-print/resolve`)
  expect(await reprintQrKitchenTicket(id)).toBe('printed')
  expect([stateOf(), printed.length]).toEqual(['printed', 2])
})

test.each(['kitchen-print/claim', '/product-groups'])(
  'a ticket doesn’t wait a minute for an answer that never comes: %s',
  async path => {
    const { id, service, printed } = await startCounter()
    // A path with a leading slash is used as it stands. The other belongs under the order's own
    // address, whose id is known only inside the test.
    service.next.hold(path.startsWith('/') ? path : `/resto-qr-orders/${id}/${path}`)
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    void claimAndPrintQrKitchenTicket(id)
    // The held answer is never released, so the ticket has to come out within 20 s of faked time
    // without it.
    for (let second = 0; second < 20; second++) await vi.advanceTimersByTimeAsync(1000)
    expect(printed).toHaveLength(1)
  },
)

test('without a kitchen printer the order is left to other computers, until there is one', async () => {
  const { id, restaurant, printed, stateOf } = await startCounter()
  for (const printer of printers(restaurant).all) printer.isActive = false
  await claimAndPrintQrKitchenTicket(id)
  // No claim is made either; a claim without a printer would keep the order from computers that
  // have one.
  expect([printed, stateOf()]).toEqual([[], undefined])
  for (const printer of printers(restaurant).all) printer.isActive = true
  // The printer list is cached, so without this the second attempt could still go by the list
  // without active printers.
  invalidatePrinterCache()
  await claimAndPrintQrKitchenTicket(id)
  expect(printed).toHaveLength(1)
})

test('a result that the server can’t be told is kept for the same user', async () => {
  const { id, service, printed, stateOf } = await startCounter()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  // Only the number of entries matters: four reports in a row get lost.
  for (const _ of [0, 5, 20, 60]) service.next.lose(`/resto-qr-orders/${id}/kitchen-print/complete`)
  const printing = claimAndPrintQrKitchenTicket(id)
  await vi.advanceTimersByTimeAsync(0)
  await printing
  // While this computer's own result is unsent, a reprint is refused with "reporting". That is why
  // `printed` still has length 1 after 119 s.
  expect(await reprintQrKitchenTicket(id)).toBe('reporting')
  await vi.advanceTimersByTimeAsync(59_000)
  expect(await reprintQrKitchenTicket(id)).toBe('reporting')
  await vi.advanceTimersByTimeAsync(60_000)
  expect([stateOf(), printed.length]).toEqual(['printing', 1])

  useAuthStore.getState().logout()
  await signInToDemo({ service, person: 'staff' })
  await flushPendingQrCompletions()
  // The stored result belongs to the user who printed, so a flush in the colleague's session must
  // leave it alone.
  expect(stateOf()).toBe('printing')
  // With no person named, this signs the first user in again, and the flush can deliver the result
  // and clear the store.
  await signInToDemo({ service })
  await flushPendingQrCompletions()
  expect([stateOf(), storedReports()]).toEqual(['printed', null])
})
