/*
 * Runs the bulk repricing through the products screen, from a failed request for the marketplaces
 * to the last page of products. It checks that no confirmation opens while that list is missing,
 * and that the chosen marketplace goes along with each page.
 */
import { screen, within } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { marketplaceApi } from '@/services/api/marketplace'
import { openScreen } from '@/testScreen'
import { products } from '../../../../stand-ins/service/features/products/products'

test('prices wait for the list of marketplaces, go to the chosen one, and on after products without a cost', async () => {
  const push = vi.spyOn(marketplaceApi, 'bulkPriceAndPush')
  const { user, service } = await openScreen('/products')
  const stored = products(service.demo.restaurant)
  // These products have no purchase price. With the one added after them there are at least 201,
  // so pages of 100 take three requests.
  for (let count = 0; count < 200; count++) stored.add({ name: 'Numune' })
  const last = stored.add({ name: 'Kestane Balı', purchasePrice: 100 })
  service.next.answer(500, {}, '/marketplace/connections')
  await user.click(await screen.findByRole('button', { name: 'Tümünü Pazaryerine Aktar' }))
  const retry = await screen.findByRole('button', { name: 'Tekrar Dene' })
  const profit = screen.getByLabelText(/^Kar Yüzdesi/)
  await user.type(profit, '25{Enter}')
  expect(screen.queryByRole('alertdialog')).toBeNull()
  // Held before the retry is clicked, so that Enter is also tried while the list is still loading.
  const release = service.next.hold('/marketplace/connections')
  await user.click(retry)
  await user.type(profit, '{Enter}')
  expect(screen.queryByRole('alertdialog')).toBeNull()
  release()
  const target = await screen.findByLabelText('Hedef Pazaryeri')
  const shop = within(target).getByRole<HTMLOptionElement>('option', { name: 'Sepetim' })
  await user.selectOptions(target, shop)
  await user.click(screen.getByRole('button', { name: 'Başlat' }))
  await user.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Başlat' }))
  await screen.findByText(/^Aktarım tamam/)
  const group = [{ connectionId: shop.value }]
  expect(push.mock.calls).toMatchObject([group, group, group])
  // 100 plus 25 percent is 125. The product was added last, so this also shows that the run didn't
  // stop at those without a cost.
  expect(last.salePrice).toBe(125)
})
