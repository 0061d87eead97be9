import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { CourierOrderStatus } from '@/services/enums/courier'
import { openScreen } from '@/testScreen'
import { addOrder, moveOrder } from '../../../stand-ins/service/features/courier/orderProgress'
import { fleetCouriers } from '../../../stand-ins/service/features/fleet/fleetCouriers'
import { assignFleetCourier } from '../../../stand-ins/service/features/fleet/fleetOrders'
import { resellers } from '../../../stand-ins/service/features/resellers/resellers'
import { createService } from '../../../stand-ins/service/service'

test('an order that a colleague has given to a courier stays with that courier', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const order = addOrder(restaurant, { customerName: 'Nil Arca', totalAmount: 240 })
  moveOrder(service, restaurant, order, CourierOrderStatus.SearchingCourier, {})
  const [first, second] = fleetCouriers(resellers(service).get(restaurant.resellerId ?? '')).all
  if (!first || !second) throw new Error('The fleet of the demo has too few couriers.')

  const { user } = await openScreen('/fleet/orders', { service, person: 'reseller' })
  const row = within(await screen.findByRole('row', { name: /Nil Arca/ }))
  await user.click(row.getByRole('button', { name: 'Ata' }))
  const dialog = within(await screen.findByRole('dialog'))
  await user.click(dialog.getByRole('button', { name: /^Kurye Seç/ }))
  await user.click(await screen.findByRole('option', { name: new RegExp(second.fullName) }))
  assignFleetCourier(service, restaurant, order, first)
  await user.click(dialog.getByRole('button', { name: 'Ata' }))
  await screen.findByText(/^Sipariş başka bir işlemle değişti/)
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(order.fleet?.courier).toBe(first)
})
