/*
 * Checks that prices and conversion rates are not saved against a unit that changed while the form
 * was open. The tests open a form, alter the stored record behind it and save. The first save must
 * end in the "changed meanwhile" message instead of overwriting the record.
 */
import { screen, within } from '@testing-library/react'
import type { UserEvent } from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { openScreen, readyButton } from '@/testScreen'
import { products } from '../../../stand-ins/service/features/products/products'
import { conversions } from '../../../stand-ins/service/features/products/unitConversions'

const CHANGED = /^Kayıt bu arada değişti/

/** Food can't be saved until its ingredients are loaded. */
const save = async (user: UserEvent) => user.click(await readyButton('Kaydet'))

test('a price is not saved for a unit that its writer has not seen', async () => {
  const { service, user } = await openScreen('/products')
  const row = await screen.findByRole('row', { name: /^Baldo/ })
  const rice = products(service.demo.restaurant).getBy({ name: 'Baldo Pirinç 1 kg' })
  const before = rice.salePrice
  await user.click(within(row).getByRole('button', { name: 'Düzenle' }))
  const price = await screen.findByLabelText(/^Satış Fiyatı/)
  await user.clear(price)
  await user.type(price, '48')
  // Plays the colleague: the stored unit moves from "Adet" to "Kutu" while the form still shows
  // the old one.
  rice.unit = 'Kutu'
  await save(user)
  await screen.findByText(CHANGED)
  expect(rice.salePrice).toBe(before)
  // The refusal has brought the new unit to the writer's attention, so the same price now goes
  // through, and the colleague's unit is kept.
  await save(user)
  await screen.findByText('Ürün başarıyla güncellendi')
  expect(rice).toMatchObject({ salePrice: 48, unit: 'Kutu' })
})

test('a price that a colleague has just changed is not saved for another unit', async () => {
  const { service, user } = await openScreen('/products')
  const row = await screen.findByRole('row', { name: /^Baldo/ })
  const rice = products(service.demo.restaurant).getBy({ name: 'Baldo Pirinç 1 kg' })
  await user.click(within(row).getByRole('button', { name: 'Düzenle' }))
  const box = await screen.findByRole('option', { name: /^Koli/ })
  await user.selectOptions(screen.getByLabelText('Birim'), box)
  // The reverse case: the writer changes the unit and the colleague the price. The unit must stay
  // unsaved, and the form must take over 77.
  rice.salePrice = 77
  await save(user)
  await screen.findByText(CHANGED)
  expect(rice.unit).toBe('Adet')
  expect(screen.getByLabelText(/^Satış Fiyatı/)).toHaveProperty('value', '77')
})

test('a conversion rate is not saved between units that its writer has not seen', async () => {
  const { service, user } = await openScreen('/unit-conversions')
  const [conversion] = conversions(service.demo.restaurant).all
  const [edit] = await screen.findAllByRole('button', { name: 'Düzenle' })
  await user.click(edit ?? document.body)
  // Typing a digit changes the rate in the form, so there is an edit to save.
  await user.type(await screen.findByLabelText(/^Çevirme Oranı/), '0')
  // Changes the target unit after the form was opened. The fallback object is there for the type,
  // as the first entry of a list may be undefined.
  Object.assign(conversion ?? {}, { toUnit: 3 })
  await user.click(screen.getByRole('button', { name: 'Güncelle' }))
  await screen.findByText(CHANGED)
})
