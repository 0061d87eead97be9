import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { CourierOrderStatus } from '@/services/enums/courier'
import { openScreen } from '@/testScreen'
import { addOrder, moveOrder } from '../../../stand-ins/service/features/courier/orderProgress'
import { fleetCouriers } from '../../../stand-ins/service/features/fleet/fleetCouriers'
import { assignFleetCourier } from '../../../stand-ins/service/features/fleet/fleetOrders'
import { resellers } from '../../../stand-ins/service/features/resellers/resellers'
import { createService } from '../../../stand-ins/service/service'

/** Opens the dialog that gives an order to a courier, and chooses one. */
async function chooseCourier() {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const order = (customerName: string) => {
    const added = addOrder(restaurant, { customerName, totalAmount: 240 })
    moveOrder(service, restaurant, added, CourierOrderStatus.SearchingCourier, {})
    return added
  }
  const asked = order('Nil Arca')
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
    colleagueAssigns: () => assignFleetCourier(service, restaurant, asked, first),
    refresh: () => user.click(screen.getByRole('button', { name: 'Yenile' })),
    assign: () => user.click(dialog.getByRole('button', { name: 'Ata' })),
  }
}

test('an order that a colleague has given to a courier stays with that courier, though the list shows it', async () => {
  const { asked, first, colleagueAssigns, refresh, assign } = await chooseCourier()
  colleagueAssigns()
  await refresh()
  await screen.findByRole('row', { name: /Nil Arca.*Kurye Atandı/ })
  await assign()
  await screen.findByText(/^Sipariş başka bir işlemle değişti/)
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(asked.fleet?.courier).toBe(first)
})

test('an order that newer ones have moved to the next page is assigned, and a lost answer doesn’t hold the retry', async () => {
  const { service, asked, second, order, refresh, assign } = await chooseCourier()
  for (let count = 0; count < 20; count++) order('Oya Sel')
  await refresh()
  await waitFor(() => expect(screen.queryByRole('row', { name: /Nil Arca/ })).toBeNull())
  service.next.drop('/fleet/manage/orders')
  await assign()
  await within(screen.getByRole('dialog')).findByRole('alert')
  expect(asked.fleet?.courier).toBe(second)
  await assign()
  await screen.findByText('Kurye atandı')
})
