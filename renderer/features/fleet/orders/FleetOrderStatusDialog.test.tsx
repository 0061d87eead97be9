import { QueryClientProvider } from '@tanstack/react-query'
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { CourierOrderStatus } from '@/services/enums/courier'
import { createQueryClient } from '@/services/queryCache'
import { FleetOrderStatusDialog } from './FleetOrderStatusDialog'

test('the dialog doesn’t send its first status once the order has moved on', async () => {
  const client = createQueryClient()
  const nothing = () => {}
  const readOrder = async () => undefined
  const dialog = (status: CourierOrderStatus) => (
    <QueryClientProvider client={client}>
      <FleetOrderStatusDialog
        order={{ tenantId: 'a', orderId: 'b', status }}
        readOrder={readOrder}
        onOpen={nothing}
        onClose={nothing}
      />
    </QueryClientProvider>
  )
  const canSend = () => !screen.getByRole<HTMLButtonElement>('button', { name: 'Güncelle' }).disabled
  const { rerender } = render(dialog(CourierOrderStatus.OnTheWay))
  expect(canSend()).toBe(true)
  rerender(dialog(CourierOrderStatus.Delivered))
  expect(canSend()).toBe(false)
  await userEvent.selectOptions(screen.getByLabelText(/^Yeni Durum/), 'İade')
  expect(canSend()).toBe(true)
})
