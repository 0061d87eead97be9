import { act, cleanup, fireEvent, screen, waitFor, within } from '@testing-library/react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { menuItemsQuery } from '@/services/api/menu'
import { activeCashRegistersQuery } from '@/services/api/moneyHolders'
import { activeWarehousesQuery } from '@/services/api/warehouses'
import { createQueryClient } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import { LOST_ANSWER, openScreen, showScreen, signInToDemo } from '@/testScreen'
import { SECOND_PRESS_MS } from '@/ui/useCarefulSend'
import { normalizeSearchText } from '@/utils/text'
import { wait } from '@/utils/wait'
import { cashRegisters } from '../../../../stand-ins/service/features/finance/moneyHolders'
import { menuItems } from '../../../../stand-ins/service/features/menu/menu'
import { checks } from '../../../../stand-ins/service/features/restaurant/checks'
import { restoTables } from '../../../../stand-ins/service/features/restaurant/restoTables'
import { businessModes } from '../../../../stand-ins/service/features/shell/businessModes'
import { warehouses } from '../../../../stand-ins/service/features/stock/warehouses'
import { createService, type Service } from '../../../../stand-ins/service/service'
import { clientOf } from '../../../../stand-ins/service/testClient'

const cart = () => within(screen.getByRole('region', { name: 'Sepet' }))
const goods = () => within(screen.getByRole('region', { name: 'Satılabilenler' }))
const button = (name: string | RegExp) => screen.findByRole('button', { name })

test('dishes that are added while an order is sent stay, and so does the cart of another customer', async () => {
  const { user, service } = await openScreen('/resto-pos')
  await screen.findByText('Sepet (0)')
  const choose = async (dish: RegExp) => user.click(await goods().findByRole('button', { name: dish }))
  await choose(/^Adana Kebap/)
  await choose(/^Adana Kebap/)
  const release = service.next.hold('/pos/send-to-kitchen')
  await user.click(await button('Mutfağa Gönder'))
  await cart().findByText('Gönderiliyor...')
  for (const way of ['Kasaya Gönder', 'Hızlı Satış']) expect(await button(way)).toHaveProperty('disabled', true)
  await choose(/^Adana Kebap/)
  await choose(/^AYRAN/)
  await user.click(await button(/^Yeni Satış Sekmesi/))
  await choose(/^Etli Nohut/)
  release()
  await screen.findByText('Sipariş mutfağa gönderildi!')
  await cart().findByText('Etli Nohut')

  await user.click(await button('Satış 1 2'))
  expect(cart().getAllByRole('textbox', { name: 'Adet' })).toHaveLength(2)
  expect(cart().getAllByRole('textbox', { name: 'Adet' })[0]).toHaveProperty('value', '1')

  const ask = vi.fn().mockReturnValueOnce(false).mockReturnValueOnce(true)
  vi.stubGlobal('confirm', ask)
  await user.click(await button('Satış 1 sekmesini kapat'))
  expect(ask).toHaveBeenCalledWith('"Satış 1" sekmesinde 2 ürün var. Kapatmak istediğinize emin misiniz?')
  await user.click(await button('Satış 1 sekmesini kapat'))
  await cart().findByText('Etli Nohut')
})

const pathTo = (place: string, { demo }: Service) =>
  place === 'a table'
    ? `/resto-orders?masa=${restoTables(demo.restaurant).getBy({ name: 'Salon 3' }).id}`
    : '/resto-pos'

test.each(['the counter', 'a table'])('at %s, dishes wait for their categories, but not in a search', async place => {
  const service = createService({ log: () => {} })
  const release = service.next.hold('/menu-categories')
  const { user } = await openScreen(pathTo(place, service), { service })
  const search = await screen.findByRole('searchbox')
  await user.type(search, 'adana')
  await button(/^Adana Kebap/)
  await user.clear(search)
  await waitFor(() => expect(screen.queryByRole('button', { name: /^Adana Kebap/ })).toBeNull())
  release()
  await button(/^Adana Kebap/)
  await button('Izgaralar')
})

test.each(['the counter', 'a table'])('at %s, only a tap on the search brings the on-screen keyboard', async place => {
  const service = createService({ log: () => {} })
  const { user } = await openScreen(pathTo(place, service), { service })
  const search = await screen.findByRole<HTMLInputElement>('searchbox')
  for (const dish of ['Adana Kebap', 'Etli Nohut']) {
    await waitFor(() => expect([document.activeElement, search.inputMode]).toEqual([search, 'none']))
    await user.click(search)
    expect(search.inputMode).toBe('')
    await user.click(await button(new RegExp(`^${dish}`)))
    await user.click(await button(/mutfağa gönder|Mutfaga Gonder/i))
  }
})

test('an ingredient can be left out right after a colleague has taken another dish off the menu', async () => {
  const service = await signInToDemo()
  const { restaurant, people } = service.demo
  const recipe = `/ingredients/product/${menuItems(restaurant).getBy({ name: 'Ezogelin Çorbası' }).productId}`
  await clientOf(service, people.owner).put(recipe, { ingredients: [{ ingredientId: 'limon', isDefault: true }] })
  const queryClient = createQueryClient()
  const user = showScreen('/resto-pos', queryClient)
  await button(/^Tavuk Suyu/)
  await waitFor(() => expect(queryClient.isFetching()).toBe(0))

  menuItems(restaurant).getBy({ name: 'Tavuk Suyu Çorba' }).isActive = false
  service.next.hold('/ingredients/products')
  await act(() => queryClient.refetchQueries(menuItemsQuery(null)))
  await waitFor(() => expect(screen.queryByRole('button', { name: /^Tavuk Suyu/ })).toBeNull())
  await user.click(await button(/^Ezogelin/))
  await user.click(await screen.findByRole('checkbox', { name: /^Limon/ }))
  await user.click(await button('Tamam'))
  await user.click(await button('Mutfağa Gönder'))
  await cart().findByText('Sepet boş')
  expect(checks(restaurant).all.at(-1)?.lines[0]?.ingredients).toMatchObject([{ name: 'Limon', isRemoved: true }])
})

test('the next order begins without the table of the last one', async () => {
  const { user } = await openScreen('/resto-pos')
  await user.click(await button(/^Adana Kebap/))
  await user.type(cart().getByLabelText('Masa No'), 'Köşe 2')
  await user.click(await button('Mutfağa Gönder'))
  await cart().findByText('Sepet boş')
  expect(cart().getByLabelText('Masa No')).toHaveProperty('value', '')
})

test('receipts that are switched off before the settings arrive stay off', async () => {
  const service = createService({ log: () => {} })
  const owner = clientOf(service, service.demo.people.owner)
  const { data } = await owner.get('/settings/resto-pos')
  await owner.put('/settings/resto-pos', { ...data, showQuickSale: false })
  const release = service.next.hold('/settings/resto-pos')
  localStorage.setItem('resto-pos-print-receipt', 'true')
  const { user } = await openScreen('/resto-pos', { service })
  await user.click(await button('Fiş: Açık'))
  release()
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Hızlı Satış' })).toBeNull())
  await button('Fiş: Kapalı')
})

test('what is typed, added or chosen while a sale is sent belongs to the next customer', async () => {
  const { user, service } = await openScreen('/pos')
  const ayran = () => goods().findByRole('button', { name: /^Ayran 1 lt/ })
  const fields = (name: string) => cart().getAllByRole<HTMLInputElement>('textbox', { name })
  const valuesOf = (name: string) => fields(name).map(({ value }) => value)
  await screen.findByText('Sepet (0)')
  await user.click(await ayran())
  const usualPrice = valuesOf('Birim fiyat')
  await user.type(cart().getByRole('textbox', { name: 'Birim fiyat' }), '12,5')
  await user.click(await button(/^Müşteri/))
  await user.click(await screen.findByRole('option', { name: /^Ayşe/ }))
  await button(/^Müşteri: Ayşe/)

  const release = service.next.hold('/pos/complete-sale')
  await user.click(await button('Hızlı Satış'))
  await user.keyboard('ayran')
  expect(screen.getByRole('searchbox', { name: 'Ürün ara' })).toHaveProperty('value', 'ayran')
  await user.click(await ayran())
  await user.click(cart().getAllByRole('button', { name: 'Ayran 1 lt: artır' })[0] ?? document.body)
  const quantity = fields('Adet')[1]
  await user.type(quantity ?? document.body, '3')
  release()
  await screen.findByText(/^Satış tamamlandı/)
  await button('Müşteri: Müşteri (opsiyonel)')
  expect([valuesOf('Adet'), valuesOf('Birim fiyat')]).toEqual([
    ['1', '3'],
    [...usualPrice, ...usualPrice],
  ])
  expect(document.activeElement).toBe(quantity)
})

test('the next customer pays while the first sale waits for its answer, and neither is sent twice', async () => {
  const { user, service } = await openScreen('/pos')
  const sales = () => checks(service.demo.restaurant).all.length
  const soldBefore = sales()
  await screen.findByText('Sepet (0)')
  const addAyran = async () => user.click(await goods().findByRole('button', { name: /^Ayran 1 lt/ }))
  const sellAyran = async (method: string) => {
    await addAyran()
    await user.click(await button(method))
    await user.click(await button('Hızlı Satış'))
  }
  const release = service.next.hold('/pos/complete-sale')
  await sellAyran('Kredi')
  await user.click(await button(/^Yeni Satış Sekmesi/))
  await sellAyran('Nakit')
  await cart().findByText('Sepet boş')

  await user.click(await button('Satış 1 1'))
  expect(await button('İşleniyor...')).toHaveProperty('disabled', true)
  // The third customer pays by card, as the screen says.
  await addAyran()
  release()
  await screen.findByText('Sepet (1)')
  await button('Hızlı Satış')
  cart().getByRole('button', { name: 'Kredi', pressed: true })
  expect(sales()).toBe(soldBefore + 2)
})

test('a sale waits once for its customer, who never comes to the next one', async () => {
  const { user, service } = await openScreen('/pos')
  await user.click(await goods().findByRole('button', { name: /^Ayran 1 lt/ }))
  const release = service.next.hold('/customers')
  await user.click(await button(/^Müşteri/))
  await user.keyboard('ayşe kaya{Enter}{Tab}')
  await user.click(await button('Hızlı Satış'))
  await screen.findByText(/^"ayşe kaya" henüz bulunmadı/)
  await wait(SECOND_PRESS_MS)
  await user.click(await button('Hızlı Satış'))
  await screen.findByText(/^Satış tamamlandı/)
  release()
  await wait(100)
  await button('Müşteri: Müşteri (opsiyonel)')
})

test('a sale goes to the default warehouse and register only once the cashier knows that the chosen ones are gone', async () => {
  const service = await signInToDemo()
  const { restaurant } = service.demo
  const queryClient = createQueryClient()
  const user = showScreen('/pos', queryClient)
  await screen.findByText('Sepet (0)')
  await user.click(await goods().findByRole('button', { name: /^Ayran 1 lt/ }))
  const register = await screen.findByLabelText('Kasa')
  await user.selectOptions(register, await within(register).findByText('Dükkân Kasası'))
  await user.click(cart().getByRole('button', { name: /^Depo/ }))
  await user.click(await screen.findByRole('option', { name: /^Dükkân Arkası/ }))

  for (const place of [...cashRegisters(restaurant).all, ...warehouses(restaurant).all])
    place.isActive = place.isDefault
  await act(() => queryClient.refetchQueries(activeCashRegistersQuery()))
  await act(() => queryClient.refetchQueries(activeWarehousesQuery()))
  await user.click(await button('Hızlı Satış'))
  await screen.findByText(/artık yok/)
  await cart().findByRole('button', { name: /^Depo.*varsayılan/ })
  expect(register).toHaveProperty('value', '')
  await wait(SECOND_PRESS_MS)
  await user.click(await button('Hızlı Satış'))
  await screen.findByText('Sepet (0)')
})

test('a package waits for its customer, also in an outage', async () => {
  const { user, service } = await openScreen('/pos')
  await user.click(await button(/^10 Kahvaltı/))
  service.next.online = false
  for (const way of ['Kasaya Gönder', 'Hızlı Satış']) await user.click(await button(way))
  expect(await screen.findAllByText(/^Sepette paket var/, { selector: '[role=status]' })).toHaveLength(2)
})

test('from its first key on, a search lists only matching goods', async () => {
  const { user } = await openScreen('/resto-pos')
  await button(/^Adana Kebap/)
  for (const key of ['z', 'd']) {
    await user.type(screen.getByRole('searchbox', { name: 'Ürün ara' }), key)
    await goods().findAllByText(/^Stok:/)
    for (const tile of goods().getAllByRole('button', { name: /₺/ }))
      expect(normalizeSearchText(tile.textContent)).toContain(key)
    await user.keyboard('{Backspace}')
    // The search follows the field with a delay. It must be empty again before the next key.
    await new Promise(resolve => setTimeout(resolve, 400))
  }
})

test('a pressed tile stays in its place when the answer to the search arrives', async () => {
  const { user, service } = await openScreen('/pos')
  await user.click(await button('Fiyat ↑'))
  const tile = await button(/^Kuru Fasulye 1 kg/)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
  const list = () => screen.getByRole('region', { name: 'Satılabilenler' }).textContent
  const release = service.next.hold('/pos/search-products')
  fireEvent.change(screen.getByRole('searchbox', { name: 'Ürün ara' }), { target: { value: 'su' } })
  await pass(1000)
  const before = list()
  fireEvent.click(tile)
  release()
  await pass(1000)
  expect(list()).toBe(before)
})

test('a dish without a price or a quantity is sold only once the cashier has typed it', async () => {
  const { user, service } = await openScreen('/resto-pos')
  await user.click(await goods().findByRole('button', { name: /^Günün Balığı/ }))
  for (const way of ['Mutfağa Gönder', 'Hızlı Satış', 'Kasaya Gönder']) await user.click(await button(way))
  expect(await screen.findAllByText('Önce birim fiyatını girin: Günün Balığı')).toHaveLength(3)
  await user.type(cart().getByRole('textbox', { name: 'Birim fiyat' }), '1.250')
  await user.clear(cart().getByRole('textbox', { name: 'Adet' }))
  await user.click(await button('Mutfağa Gönder'))
  await screen.findByText('Önce adedini girin: Günün Balığı')
  await user.type(cart().getByRole('textbox', { name: 'Adet' }), '2')
  await user.click(await button('Kasaya Gönder'))
  await cart().findByText('Sepet boş')
  const { lines } = checks(service.demo.restaurant).all.at(-1) ?? {}
  expect(lines).toMatchObject([{ productName: 'Günün Balığı', quantity: 2, unitPrice: 1250 }])
})

test('the business decides which fields its tills show', async () => {
  const { user } = await openScreen('/resto-pos')
  await button('Fiş: Açık')
  await user.click(await button('Sepet ayarları'))
  await user.click(await screen.findByRole('checkbox', { name: 'Hızlı Satış' }))
  await user.click(screen.getByRole('radio', { name: 'Kapalı' }))
  await user.click(screen.getByRole('radio', { name: 'Fiyat ↓' }))
  await user.click(await button('Kaydet'))
  await button('Fiş: Kapalı')
  await expect.poll(() => screen.queryByRole('button', { name: 'Hızlı Satış' })).toBeNull()
  expect(goods().getAllByRole('button', { name: /₺/ })[0]?.textContent).toContain('İki Kişilik Kebap')
})

test.each([
  ['Perakende', 0],
  ['Restoran', 1],
])('in the mode %s the counter offers %i ways to a cash desk', async (name, ways) => {
  const { service } = await openScreen('/pos')
  await button('Kasaya Gönder')
  const mode = businessModes(service.demo.restaurant).getBy({ name })
  act(() => useDashboardModeStore.setState({ mode: mode.themeKey, activeModeId: mode.id }))
  await expect.poll(() => screen.queryAllByRole('button', { name: 'Kasaya Gönder' })).toHaveLength(ways)
})

test('a sale waits while the cashier looks elsewhere, and is booked once though its first answer got lost', async () => {
  const service = createService({ log: () => {} })
  const soldBefore = checks(service.demo.restaurant).all.length
  const goTo = async (path: string) => {
    cleanup()
    return openScreen(path, { service })
  }
  const { user } = await goTo('/pos')
  await screen.findByText('Sepet (0)')
  await user.click(await goods().findByRole('button', { name: /^Ayran 1 lt/ }))
  await user.click(await button('Kredi'))
  await user.selectOptions(await cart().findByLabelText('Banka hesabı'), 'Poyraz Bankası - POS Hesabı')
  await user.click(cart().getByRole('button', { name: /^Depo/ }))
  await user.click(await screen.findByRole('option', { name: /^Dükkân Arkası/ }))
  service.next.drop('/pos/complete-sale')
  await user.click(await button('Hızlı Satış'))
  await screen.findByText(LOST_ANSWER)

  await goTo('/pos-sales')
  await screen.findByRole('table', { name: 'POS Satışları' })
  // The accounts are still being loaded: the money goes to the chosen one all the same.
  const release = service.next.hold('/bank-accounts')
  await goTo('/pos')
  await screen.findByText('Sepet (1)')
  // The next customer pays cash.
  for (const step of [/^Yeni Satış Sekmesi/, 'Nakit', 'Satış 1 1']) await user.click(await button(step))
  await user.click(await button('Hızlı Satış'))
  await cart().findByText('Sepet boş')
  release()
  const warehouseId = warehouses(service.demo.restaurant).getBy({ name: 'Dükkân Arkası' }).id
  const payments = [{ part: { bankAccountName: 'Poyraz Bankası - POS Hesabı' } }]
  expect(checks(service.demo.restaurant).all.slice(soldBefore)).toMatchObject([{ warehouseId, payments }])
  await cart().findByRole('button', { name: 'Nakit', pressed: true })

  await user.click(await goods().findByRole('button', { name: /^Ayran 1 lt/ }))
  useAuthStore.getState().logout()
  await goTo('/pos')
  await screen.findByText('Sepet (0)')
})

test('the notice that two tries made one sale goes when the same goods are sold again', async () => {
  const { user, service } = await openScreen('/pos')
  await screen.findByText('Sepet (0)')
  const sell = async () => user.click(await button('Hızlı Satış'))
  await user.click(await goods().findByRole('button', { name: /^Ayran 1 lt/ }))
  service.next.drop('/pos/complete-sale', 504)
  await sell()
  await screen.findByText(LOST_ANSWER)
  await sell()
  await screen.findByText(/tek işlem kaydedildi/)
  await user.click(await goods().findByRole('button', { name: /^Ayran 1 lt/ }))
  await sell()
  await cart().findByText('Sepet boş')
  expect(screen.queryByText(/tek işlem kaydedildi/)).toBeNull()
})

test('a set menu in a cart from before a restart has its stock products while the menu is still loading', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const drink = menuItems(restaurant).getBy({ name: 'AYRAN' })
  const components = [{ componentName: 'Ayran', componentMenuItemId: drink.id, quantity: 1, displayOrder: 0 }]
  Object.assign(menuItems(restaurant).getBy({ name: 'Adana Kebap' }), { isCombo: true, components })
  const { user } = await openScreen('/resto-pos', { service })
  await user.click(await goods().findByRole('button', { name: /^Adana Kebap/ }))
  cleanup()
  service.next.hold('/menu-items')
  await openScreen('/resto-pos', { service })
  await user.click(await button('Mutfağa Gönder'))
  await screen.findByText('Sipariş mutfağa gönderildi!')
  expect(checks(restaurant).all.at(-1)?.lines[1]?.productId).toBe(drink.productId)
})
