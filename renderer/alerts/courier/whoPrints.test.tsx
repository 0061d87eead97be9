// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { printPackageTicket } from '@/print/packagePapers'
import { type StationPrintMode, setStationPrintMode } from '@/print/station/mode'
import { courierOrdersApi } from '@/services/api/courierOrders'
import { CourierOrderStatus as Status } from '@/services/enums/courier'
import { currentSender } from '@/services/http/client'
import { Toasts } from '@/ui/Toasts'
import { receiveCourierOrder } from '../../../stand-ins/service/features/courier/courierOrders'
import { moveOrder } from '../../../stand-ins/service/features/courier/orderProgress'
import { openCounter } from '../centre/testCounter'

// openCounter needs the test connection in place of the hub's client.
vi.mock('@microsoft/signalr', async original => ({
  ...(await original<object>()),
  HubConnectionBuilder: (await import('@/realtime/testConnection')).HubConnectionBuilder,
}))

const items = [{ name: 'Lahmacun', quantity: 4, price: 80, unitPrice: 80, total: 320 }]

/**
 * Opens the counter as a desktop computer with the given print switch, or as a browser. A browser
 * gets no bridge, so its `papers` stay empty whatever the page tries.
 */
async function openComputer(mode: StationPrintMode | 'browser') {
  const printerPrint = vi.fn(async (_: object, _document: { type: string }) => ({ success: true }))
  if (mode !== 'browser') vi.stubGlobal('desktopBridge', { printerPrint })
  const { service, restaurant, nextPoll } = await openCounter()
  if (mode !== 'browser') setStationPrintMode(mode)
  // Rendered beside the alert session, so that the offer to print here can be found and clicked.
  render(<Toasts />)
  return {
    nextPoll,
    // Sorted, because the order in which receipt and ticket come out doesn't matter here.
    papers: () => printerPrint.mock.calls.map(([, { type }]) => type).sort(),
    // Gives null when there is no offer, so a test can also check its absence.
    printHere: () => screen.queryByRole('button', { name: 'Burada yazdır' }),
    // The order moves in the service itself. This computer learns of it only through the hub and
    // its polls.
    sendElsewhere() {
      const order = receiveCourierOrder(service, restaurant, { items, print: { total: 320, items } })
      moveOrder(service, restaurant, order, Status.Preparing)
    },
    async sendHere() {
      const order = receiveCourierOrder(service, restaurant, { items, print: { total: 320, items } })
      // The step goes out under this computer's own sender, and the answer brings the ticket that
      // belongs to it.
      const { steps = [] } = await courierOrdersApi.updateStatus(
        order,
        Status.Preparing,
        crypto.randomUUID(),
        currentSender(),
      )
      // The ticket is wanted here, yet on "off" and in a browser it must not print by itself: the
      // offer appears instead.
      await printPackageTicket(steps[0]?.print, { isWanted: true })
    },
  }
}

test.each<[StationPrintMode | 'browser', papers: string[]]>([
  // Also on a computer that has never printed.
  ['auto', ['courier', 'kitchen']],
  ['on', ['courier', 'kitchen']],
  ['off', []],
  ['browser', []],
])('a package prints on "%s": %j', async (mode, papers) => {
  const computer = await openComputer(mode)
  computer.sendElsewhere()
  await computer.nextPoll()
  await computer.nextPoll()
  // A step made elsewhere brings no offer, not even where nothing prints. The second poll shows
  // that no paper comes twice.
  expect([computer.papers(), computer.printHere()]).toEqual([papers, null])

  await computer.sendHere()
  await computer.nextPoll()
  // The second package adds the same papers again: courier and kitchen become two of each, and an
  // empty list stays empty.
  expect(computer.papers()).toEqual([...papers, ...papers].sort())
  // The offer shows exactly where nothing printed, which is on "off" and in the browser.
  expect(computer.printHere() === null).toBe(papers.length > 0)
})

// Two packages wait when the button is clicked, and findByRole accepts only a single match, so
// they must share one offer. One click then prints both kitchen tickets, and no courier receipt.
test('the offer to print here prints the tickets of all steps before it', async () => {
  const computer = await openComputer('off')
  for (const _ of ['first', 'second']) await computer.sendHere()
  fireEvent.click(await screen.findByRole('button', { name: 'Burada yazdır' }))
  await expect.poll(computer.papers).toEqual(['kitchen', 'kitchen'])
  await computer.sendHere()
  fireEvent.click(await screen.findByRole('button', { name: 'Burada yazdır' }))
  // Three and not five: the second offer covers only the package sent since the first click, as
  // the two earlier tickets are already out. Polled, because printing goes on after the click
  // returns.
  await expect.poll(computer.papers).toHaveLength(3)
})
