/*
 * Drives the fleet screens against an in-memory service, to check what happens when data changes
 * between opening a dialog and saving it. Two tests share `chooseCourier`, which stops just before
 * the order is assigned, so that each can first let a colleague act, add orders or lose an answer.
 * The last one changes fee tiers from both sides. The tests look at the messages on the screen and
 * at the service's own records.
 */
import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { CourierOrderStatus } from '@/services/enums/courier'
import { openScreen, seeChangedFigures } from '@/testScreen'
import { addOrder, moveOrder } from '../../../stand-ins/service/features/courier/orderProgress'
import { fleetCouriers } from '../../../stand-ins/service/features/fleet/fleetCouriers'
import { courierFees } from '../../../stand-ins/service/features/fleet/fleetFees'
import { assignFleetCourier } from '../../../stand-ins/service/features/fleet/fleetOrders'
import { resellers } from '../../../stand-ins/service/features/resellers/resellers'
import { createService } from '../../../stand-ins/service/service'

/** Opens the dialog that gives an order to a courier, and chooses one. */
async function chooseCourier() {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  // Adds an order and moves it on to the search for a courier, the state from which the tests
  // assign it.
  const order = (customerName: string) => {
    const added = addOrder(restaurant, { customerName, totalAmount: 240 })
    moveOrder(service, restaurant, added, CourierOrderStatus.SearchingCourier, {})
    return added
  }
  const asked = order('Nil Arca')
  // Two couriers are needed: `second` is chosen in the dialog, and `first` is the one that a
  // colleague assigns.
  const [first, second] = fleetCouriers(resellers(service).get(restaurant.resellerId ?? '')).all
  if (!first || !second) throw new Error('The fleet of the demo has too few couriers.')

  const { user } = await openScreen('/fleet/orders', { service, person: 'reseller' })
  const row = within(await screen.findByRole('row', { name: /Nil Arca/ }))
  await user.click(row.getByRole('button', { name: 'Ata' }))
  const dialog = within(await screen.findByRole('dialog'))
  await user.click(dialog.getByRole('button', { name: /^Kurye Seç/ }))
  await user.click(await screen.findByRole('option', { name: new RegExp(second.fullName) }))
  return {
    service,
    order,
    asked,
    first,
    second,
    // Writes directly to the service, past the screen, which doesn't learn of it until it
    // refreshes.
    colleagueAssigns: () => assignFleetCourier(service, restaurant, asked, first),
    refresh: () => user.click(screen.getByRole('button', { name: 'Yenile' })),
    assign: () => user.click(dialog.getByRole('button', { name: 'Ata' })),
  }
}

test('an order that a colleague has given to a courier stays with that courier, though the list shows it', async () => {
  const { asked, first, colleagueAssigns, refresh, assign } = await chooseCourier()
  colleagueAssigns()
  await refresh()
  // Waits until the list shows the colleague's assignment. Assigning before that would test a
  // stale list instead of a dialog opened on the earlier state of the order.
  await screen.findByRole('row', { name: /Nil Arca.*Kurye Atandı/ })
  await assign()
  await screen.findByText(/^Sipariş başka bir işlemle değişti/)
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // The message alone wouldn't prove that nothing was written, so the service's record is checked
  // too.
  expect(asked.fleet?.courier).toBe(first)
})

test('an order that newer ones have moved to the next page is assigned, and a lost answer doesn’t hold the retry', async () => {
  const { service, asked, second, order, refresh, assign } = await chooseCourier()
  // Twenty newer orders push the first one off the page, so the dialog must manage without its row
  // in the list.
  for (let count = 0; count < 20; count++) order('Oya Sel')
  await refresh()
  await waitFor(() => expect(screen.queryByRole('row', { name: /Nil Arca/ })).toBeNull())
  // The service carries out the next request to this path but its answer gets lost. The dialog
  // therefore shows an error although the order already has the courier, as the check before the
  // second attempt confirms.
  service.next.drop('/fleet/manage/orders')
  await assign()
  await within(screen.getByRole('dialog')).findByRole('alert')
  expect(asked.fleet?.courier).toBe(second)
  // The retry must end in the message of success: the order already has the chosen courier, and
  // that mustn't count as somebody else's change.
  await assign()
  await screen.findByText('Kurye atandı')
})

test('two people can change the fee tiers of a restaurant at the same time', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const fees = courierFees(resellers(service).get(restaurant.resellerId ?? ''))
  const tiers = [3, 6].map(upToKm => ({ upToKm, fee: 40 }))
  fees.add({ id: restaurant.id, isActive: true, tiers })
  const { user } = await openScreen('/fleet/courier-fees', { service, person: 'reseller' })
  const row = within(await screen.findByRole('row', { name: new RegExp(restaurant.name) }))
  await user.click(row.getByRole('button', { name: 'Düzenle' }))
  // The default only satisfies the type, as `findAllByLabelText` rejects if it finds nothing. The
  // first field belongs to the 3 km tier.
  const [first = document.body] = await screen.findAllByLabelText('Ücret (₺)')
  await user.clear(first)
  await user.type(first, '45')
  // The other person raises the 6 km fee from 40 to 70 while the dialog holds 45 for the 3 km
  // tier.
  fees.change(restaurant.id, {
    tiers: [
      { upToKm: 3, fee: 40 },
      { upToKm: 6, fee: 70 },
    ],
  })
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  // The first attempt to save only brings up the changed figures, and the second one saves.
  await seeChangedFigures()
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Kurye ücreti kaydedildi')
  // Both edits survive: 45 from the dialog and 70 from the other person. Sending the form as it
  // was opened would have put the 6 km fee back to 40.
  expect(fees.get(restaurant.id).tiers.map(({ fee }) => fee)).toEqual([45, 70])
})
