import { screen, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen } from '@/testScreen'
import { addProduct } from '../../../../stand-ins/service/features/products/products'
import { campaigns } from '../../../../stand-ins/service/features/salon/campaigns'
import { createService } from '../../../../stand-ins/service/service'

test('a campaign is made for any of thousands of products', async () => {
  // Created here rather than by `openScreen`, so that the products exist before the screen loads.
  const service = createService({ log: () => {} })
  const { salon } = service.demo
  for (let number = 0; number < 1200; number++) addProduct(salon, { name: `Krem ${number}` })
  // Added last, after 1200 others, so it is found by searching and not by being near the top.
  const wanted = addProduct(salon, { name: 'Zeytinyağlı sabun' })
  const { user } = await openScreen('/campaigns', { service, person: 'salonOwner' })
  await user.click(await screen.findByRole('button', { name: /Yeni Kampanya/ }))
  await user.type(await screen.findByLabelText(/^Kampanya Adı/), 'Sabun haftası')
  await user.type(screen.getByLabelText(/^Açıklama/), 'Hepsi indirimli')
  // Enter must not notify every customer yet.
  await user.type(screen.getByLabelText(/^İndirim Oranı/), '20{Enter}')
  await user.click(await screen.findByText('Ürün seçin...'))
  await user.keyboard('zeytin')
  // The option must be there before Enter is pressed, or the key would have no such result to
  // choose.
  await screen.findByRole('option', { name: wanted.name })
  await user.keyboard('{Enter}{Escape}')
  // The button that removes the product shows that it was chosen.
  await screen.findByRole('button', { name: `${wanted.name}: kaldır` })
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(campaigns(salon).all.at(-1)).toMatchObject({ title: 'Sabun haftası', targetProductIds: [wanted.id] })
})

test('a campaign isn’t made for everything while the lists of its targets are still loading', async () => {
  const service = createService({ log: () => {} })
  const { user } = await openScreen('/campaigns', { service, person: 'salonOwner' })
  const before = campaigns(service.demo.salon).all.length
  // Held before the dialog opens, because the form requests its lists on mount.
  const release = service.next.hold('/services')
  await user.click(await screen.findByRole('button', { name: /Yeni Kampanya/ }))
  await user.type(await screen.findByLabelText(/^Kampanya Adı/), 'Fön haftası')
  await user.type(screen.getByLabelText(/^Açıklama/), 'İndirimli')
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  // The click on 'Oluştur' must have had no effect: the count is still the one from before.
  expect(campaigns(service.demo.salon).all).toHaveLength(before)
  release()
  // This placeholder appears only once the services have options, so it marks the moment when
  // submitting becomes possible.
  await screen.findByText('Hizmet seçin...')
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  // Exactly one more: the earlier click isn't made up for later.
  await waitFor(() => expect(campaigns(service.demo.salon).all).toHaveLength(before + 1))
})
