import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { openScreen, seeChangedFigures } from '@/testScreen'
import { stockDocuments } from '../../../../stand-ins/service/features/stock/stockBooking'
import { returnGoods } from '../../../../stand-ins/service/features/stock/stockReturns'
import { invoices } from '../../../../stand-ins/service/features/trade/invoices'
import { createService } from '../../../../stand-ins/service/service'

async function openNewestSale(service = createService({ log: () => {} })) {
  const { user } = await openScreen('/pos-sales', { service })
  const [newest] = await screen.findAllByRole('button', { name: 'Fatura Kes' })
  if (newest) await user.click(newest)
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }))
  return { restaurant: service.demo.restaurant, user, press }
}

test('an address that was typed for one customer isn’t used for another', async () => {
  const { restaurant, user, press } = await openNewestSale()
  await press(/Satış Faturası Kes/)
  const dialog = within(screen.getByRole('dialog', { name: 'Satış Faturası Oluştur' }))
  const address = () => dialog.getByRole('textbox', { name: 'Açık Adres' })
  const choose = async (name: string) => {
    await press(/^Müşteri \(Opsiyonel\)/)
    await user.type(screen.getByRole('combobox', { name: 'Ara' }), `${name}{Enter}`)
  }
  await choose('nermin')
  await waitFor(() => expect(address()).toHaveProperty('value', 'Rıhtım Caddesi No: 12 D: 7'))
  await user.type(address(), ' Kat: 2')
  await choose('cem karaca')
  expect(address()).toHaveProperty('value', '')
  await user.type(address(), 'Yeni Mahalle 5')
  await press('Seçimi temizle')
  await press('Fatura Oluştur')
  await screen.findByText('Satış faturası başarıyla oluşturuldu')
  expect(invoices(restaurant).all.at(-1)).toMatchObject({ partyAddress: '' })
})

test('a customer without a phone can pay by link', async () => {
  const service = createService({ log: () => {} })
  service.next.answer(200, { items: [{ id: 'nermin-ozturk', fullName: 'Nermin Öztürk', phone: null }] }, '/customers')
  const { user, press } = await openNewestSale(service)
  await press(/Ödeme Linki Oluştur/)
  await press(/^Müşteri/)
  await user.type(screen.getByRole('combobox', { name: 'Ara' }), 'nermin{Enter}')
  await screen.findByDisplayValue('Nermin Öztürk')
  await press('Ödeme Linki Oluştur')
  await screen.findByText('Ödeme linki oluşturuldu')
})

test.each([0, 1])(
  'goods aren’t taken back unseen after a colleague’s return, on top of %i earlier ones',
  async earlier => {
    const { restaurant, user, press } = await openNewestSale()
    const documents = stockDocuments(restaurant)
    const heading = await screen.findByText(/ - \d\d\.\d\d\.\d{4}$/)
    const sale = documents.all.find(({ documentNo }) => heading.textContent?.startsWith(`${documentNo} - `))
    const [line] = sale?.lines ?? []
    if (!sale || !line) throw new Error('No sale is open')
    line.packageId = null
    const takeBack = () => returnGoods(restaurant, sale.id, { quantities: new Map([[line.id, 0.1]]) })
    if (earlier) takeBack()
    await press(/İade Et/)
    const [quantity] = await screen.findAllByRole('textbox', { name: /iade miktarı$/ })
    if (quantity) await user.type(quantity, '0,1')
    takeBack()
    const before = documents.all.length
    await press('İadeyi Tamamla')
    await seeChangedFigures()
    expect(documents.all).toHaveLength(before)
    await press('İadeyi Tamamla')
    await waitFor(() => expect(documents.all).toHaveLength(before + 1))
  },
)

test('a first return isn’t held back by earlier ones that were still loading', async () => {
  const service = createService({ log: () => {} })
  const { restaurant, user, press } = await openNewestSale(service)
  const documents = stockDocuments(restaurant)
  for (const { lines } of documents.all) for (const line of lines) line.packageId = null
  await screen.findByText(/^Satış Kalemleri/)
  const showReturns = service.next.hold('/stock-documents')
  await press(/İade Et/)
  const [quantity] = await screen.findAllByRole('textbox', { name: /iade miktarı$/ })
  if (quantity) await user.type(quantity, '0,1')
  const before = documents.all.length
  await press('İadeyi Tamamla')
  showReturns()
  await waitFor(() => expect(screen.getByRole('button', { name: 'İadeyi Tamamla' })).toHaveProperty('disabled', false))
  await press('İadeyi Tamamla')
  await waitFor(() => expect(documents.all).toHaveLength(before + 1))
})
