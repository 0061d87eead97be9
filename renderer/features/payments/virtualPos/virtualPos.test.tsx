import { screen, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { LOST_ANSWER, openScreen, seeChangedFigures } from '@/testScreen'
import { virtualPosSettings } from '../../../../stand-ins/service/features/payments/virtualPos'
import { createService } from '../../../../stand-ins/service/service'
import { clientOf } from '../../../../stand-ins/service/testClient'

test('a new POS is for a provider without one; an old one keeps its “no limit” and “no installments”', async () => {
  const { user, service } = await openScreen('/virtual-pos')
  // A function, so that each check reads the stored settings as they are after the latest save.
  const stored = () => virtualPosSettings(service.demo.restaurant).all
  await user.click(await screen.findByRole('tab', { name: 'POS Ayarları' }))
  await user.click(await screen.findByRole('button', { name: 'POS Ekle' }))
  const provider = await screen.findByLabelText(/^POS Sağlayıcı/)
  // PayTR and Akbank must be missing because freeProviders leaves out each provider that already
  // has a setting.
  const offered = within(provider)
    .getAllByRole('option')
    .map(option => option.textContent)
  expect([offered.length, offered.includes('PayTR'), offered.includes('Akbank')]).toEqual([13, false, false])
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Merchant ID zorunludur')
  await user.type(screen.getByLabelText(/^Merchant ID/), '55')
  await user.clear(screen.getByLabelText('Min. Taksit Tutarı'))
  await user.clear(screen.getByLabelText('Desteklenen Taksitler'))
  // Only the answer gets lost: the service has stored the setting, which is why the Garanti row
  // appears in the list although the form reports a failure.
  service.next.drop('/virtualpos/settings')
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText(LOST_ANSWER)
  await screen.findByRole('row', { name: /Garanti/, hidden: true })
  // Garanti now has a setting, so freeProviders no longer returns it. The open form must still
  // keep it as its choice, or the second save would go to another provider.
  expect(provider).toHaveProperty('value', '1')
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('POS eklendi')
  expect(stored().at(-1)).toMatchObject({ provider: 1, merchantId: '55', minInstallmentAmount: 0 })

  const row = within(await screen.findByRole('row', { name: /Garanti/ }))
  await user.click(row.getByRole('button', { name: 'Düzenle' }))
  expect(await screen.findByLabelText('Min. Taksit Tutarı')).toHaveProperty('value', '')
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('POS güncellendi')
  // Saving an untouched form must send back 0 and the empty text. This relies on `??` in
  // toPosSettingValues: with `||`, the defaults 100 and "2,3,…,12" would replace them.
  expect(stored().at(-1)).toMatchObject({ minInstallmentAmount: 0, supportedInstallments: '' })
})

test('an employee with the module sees the providers but changes none', async () => {
  const service = createService({ log: () => {} })
  service.demo.people.staff.moduleKeys.push('virtual_pos')
  const { user } = await openScreen('/virtual-pos', { service, person: 'staff' })
  await user.click(await screen.findByRole('tab', { name: 'POS Ayarları' }))
  // Waiting for the row first proves that the list has loaded, so the missing buttons below aren't
  // just late.
  const row = within(await screen.findByRole('row', { name: /Akbank/ }))
  expect(row.queryAllByRole('button')).toEqual([])
  expect(screen.queryByRole('button', { name: 'POS Ekle' })).toBeNull()
})

test('the settings of a provider that another owner has just added aren’t replaced unseen', async () => {
  const { user, service } = await openScreen('/virtual-pos')
  const { restaurant, people } = service.demo
  await user.click(await screen.findByRole('tab', { name: 'POS Ayarları' }))
  await user.click(await screen.findByRole('button', { name: 'POS Ekle' }))
  await user.type(await screen.findByLabelText(/^Merchant ID/), '55')
  // Saved while the form is already open, so the form still offers provider 1 as free. The save
  // below must leave 77 in place instead of writing 55.
  await clientOf(service, people.owner).post('/virtualpos/settings', { provider: 1, merchantId: '77' })
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await seeChangedFigures()
  expect(virtualPosSettings(restaurant).all.at(-1)).toMatchObject({ provider: 1, merchantId: '77' })
})

test('a merchant number typed for live payments isn’t saved for test payments unseen', async () => {
  const { user, service } = await openScreen('/virtual-pos')
  const live = virtualPosSettings(service.demo.restaurant).getBy({ isTestMode: false })
  await user.click(await screen.findByRole('tab', { name: 'POS Ayarları' }))
  const row = within(await screen.findByRole('row', { name: /Canlı/ }))
  await user.click(row.getByRole('button', { name: 'Düzenle' }))
  await user.type(await screen.findByLabelText(/^Merchant ID/), '7')
  // Changes the stored row directly, without a request, so the open form can't know that the
  // setting has left live mode.
  live.isTestMode = true
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await seeChangedFigures()
  expect(live.merchantId).toBe('418820')
  // The first save stored nothing and showed the change. The second is made with that knowledge,
  // so it keeps the typed digit, 418820 becoming 4188207, along with the new test mode.
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('POS güncellendi')
  expect(live).toMatchObject({ merchantId: '4188207', isTestMode: true })
})
