import { screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen } from '@/testScreen'

test('a report without data is not shown as 0,00', async () => {
  const { user, service } = await openScreen('/reports')
  const tabs = [
    ['Satış', 'sales', null],
    ['Alış', 'purchases', ''],
    ['Faturalar', 'invoices', null],
    ['Stok', 'stock', ''],
    ['Müşteriler', 'customer-stats', null],
  ] as const
  for (const [name, report, body] of tabs) {
    service.next.answer(200, body, `/reports/${report}`)
    await user.click(await screen.findByRole('tab', { name }))
    await screen.findByRole('heading', { name: 'Veri bulunamadı' })
    expect(screen.queryByText(/₺/)).toBeNull()
  }
})
