import { screen, within } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { marketplaceApi } from '@/services/api/marketplace'
import { openScreen } from '@/testScreen'

test('prices aren’t sent to every marketplace while their list is still loading', async () => {
  const push = vi.spyOn(marketplaceApi, 'bulkPriceAndPush')
  const { user, service } = await openScreen('/products')
  const release = service.next.hold('/marketplace/connections')
  await user.click(await screen.findByRole('button', { name: 'Tümünü Pazaryerine Aktar' }))
  await user.type(await screen.findByLabelText(/^Kar Yüzdesi/), '25{Enter}')
  expect(screen.queryByRole('alertdialog')).toBeNull()
  release()
  const target = await screen.findByLabelText('Hedef Pazaryeri')
  const shop = within(target).getByRole<HTMLOptionElement>('option', { name: 'Sepetim' })
  await user.selectOptions(target, shop)
  await user.click(screen.getByRole('button', { name: 'Başlat' }))
  await user.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Başlat' }))
  await screen.findByText(/^Aktarım tamam/)
  expect(push).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ connectionId: shop.value }))
})
