// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { printPackageTicket } from '@/print/packagePapers'
import { type StationPrintMode, setStationPrintMode } from '@/print/station/mode'
import { courierOrdersApi } from '@/services/api/courierOrders'
import { CourierOrderStatus as Status } from '@/services/enums/courier'
import { receiveCourierOrder } from '../../../stand-ins/service/features/courier/courierOrders'
import { moveOrder } from '../../../stand-ins/service/features/courier/orderRoad'
import { openCounter } from '../centre/testCounter'

// openCounter pushes its events through the test connection, so the hub's client has to be
// replaced in each test file that uses it.
vi.mock('@microsoft/signalr', async original => ({
  ...(await original<object>()),
  HubConnectionBuilder: (await import('@/realtime/testConnection')).HubConnectionBuilder,
}))

type Step = 'sent here' | 'sent here, its answer lost' | 'refused here and sent elsewhere' | 'sent elsewhere'

// The switch decides about the courier's receipt, and about the kitchen ticket of a step made
// elsewhere. A step made here prints its ticket even on "off". The papers are in alphabetical
// order, as the result is sorted before it is compared.
test.each<[Step, StationPrintMode, papers: string[]]>([
  ['sent here', 'auto', ['courier', 'kitchen']],
  ['sent here', 'off', ['kitchen']],
  ['sent here, its answer lost', 'off', ['kitchen']],
  ['sent elsewhere', 'off', []],
  ['refused here and sent elsewhere', 'off', []],
  ['sent elsewhere', 'on', ['courier', 'kitchen']],
  // Also on a computer that has never printed.
  ['sent elsewhere', 'auto', ['courier', 'kitchen']],
])('a package whose step was %s, with the switch on "%s": %j', async (step, mode, papers) => {
  const printerPrint = vi.fn(async (_: object, _document: { type: string }) => ({ success: true }))
  vi.stubGlobal('desktopBridge', { printerPrint })
  const { service, restaurant, nextPoll } = await openCounter()
  setStationPrintMode(mode)
  const items = [{ name: 'Lahmacun', quantity: 4, price: 80, unitPrice: 80, total: 320 }]
  // The counter has read its lists by now, so this order isn't part of the feed's first answer,
  // which would never be printed.
  const order = receiveCourierOrder(service, restaurant, { items, print: { total: 320, items } })

  if (step === 'refused here and sent elsewhere') {
    // The refused step leaves this computer without a claim to the ticket: when the order then
    // moves elsewhere, "off" must print nothing.
    service.next.answer(403, {}, `/courier/orders/${order.id}/status`)
    await expect(courierOrdersApi.updateStatus(order, Status.Preparing)).rejects.toThrow()
  }
  // Also true for the refused step, whose name has the same ending. The order moves in the service
  // itself, without a request from this computer.
  if (step.endsWith('sent elsewhere')) {
    moveOrder(service, restaurant, order, Status.Preparing)
  } else if (step === 'sent here') {
    const { steps = [] } = await courierOrdersApi.updateStatus(order, Status.Preparing)
    // Stands for the screen that sent the step: it prints the ticket that came with the answer,
    // and the polls below mustn't print it again.
    await printPackageTicket(steps[0]?.print, { isWanted: true })
  } else {
    // The call fails, so no ticket is handed over here. The one expected kitchen ticket has to
    // come from the polls.
    service.next.drop(`/courier/orders/${order.id}/status`)
    await expect(courierOrdersApi.updateStatus(order, Status.Preparing)).rejects.toThrow()
  }
  await nextPoll()
  // A paper that printed with both polls would appear twice in the list and fail the comparison.
  await nextPoll()
  expect(printerPrint.mock.calls.map(([, { type }]) => type).sort()).toEqual(papers)
})
