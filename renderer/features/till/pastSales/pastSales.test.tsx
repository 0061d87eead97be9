import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { StockDocumentStatus } from '@/services/enums/stock'
import { openScreen } from '@/testScreen'
import { stockDocuments } from '../../../../stand-ins/service/features/stock/stockBooking'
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

test('goods that a colleague has just taken back aren’t taken back again unseen', async () => {
  const { restaurant, user, press } = await openNewestSale()
  await press(/İade Et/)
  const [quantity] = await screen.findAllByRole('textbox', { name: /iade miktarı$/ })
  if (quantity) await user.type(quantity, '1')
  const documents = stockDocuments(restaurant)
  const before = documents.all.length
  for (const document of documents.all) document.status = StockDocumentStatus.PartiallyReturned
  await press('İadeyi Tamamla')
  await screen.findByText(/^Kayıt bu arada değişti/)
  expect(documents.all).toHaveLength(before)
})
