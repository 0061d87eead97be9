import { screen, waitFor, within } from '@testing-library/react'
import type { UserEvent } from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { StockDocumentStatus } from '@/services/enums/stock'
import { createQueryClient } from '@/services/queryCache'
import { refreshSubjects } from '@/services/subjects'
import { LOST_ANSWER, openScreen, seeChangedFigures, showScreen, signInToDemo } from '@/testScreen'
import { windowPlace } from '@/ui/unsavedChanges'
import { customers } from '../../../stand-ins/service/features/customers/customers'
import { paymentLinks } from '../../../stand-ins/service/features/payments/paymentLinks'
import { stockDocuments } from '../../../stand-ins/service/features/stock/stockBooking'
import { invoices } from '../../../stand-ins/service/features/trade/invoices'
import { orders } from '../../../stand-ins/service/features/trade/orders'
import { quotes } from '../../../stand-ins/service/features/trade/quotes'
import { clientOf } from '../../../stand-ins/service/testClient'

/**
 * Looks the button up anew on each call and throws at once if none or more than one matches. It
 * doesn't wait, so the button must already be on screen; use `findByRole` for one that is still to
 * come.
 */
const button = (name: string | RegExp) => screen.getByRole('button', { name })

/**
 * Picks an entry in a searchable field: opens it, types into its search box, waits for a matching
 * option and takes it with Enter. Without that wait, Enter could come before the search has
 * answered.
 */
async function choose(user: UserEvent, field: RegExp, text: string) {
  // The last match is taken, since several fields may share the beginning of a name.
  // `getAllByRole` throws when nothing matches, so `document.body` is there for the type checker.
  await user.click(screen.getAllByRole('button', { name: field }).at(-1) ?? document.body)
  await user.type(await screen.findByRole('combobox', { name: 'Ara' }), text)
  // The text becomes a pattern without escaping and ignores case, so 'rize' finds "Rize".
  // Characters with a meaning in regular expressions would need escaping here.
  await screen.findAllByRole('option', { name: new RegExp(text, 'i') })
  await user.keyboard('{Enter}')
}

test('an order whose answer got lost is made once, with the price in euro', async () => {
  const { user, service } = await openScreen('/orders')
  // A function, so that the list is read from the service again at each check. The count in
  // `before` is a plain number and stays as it was.
  const all = () => orders(service.demo.restaurant).all
  const before = all().length
  await user.click(await screen.findByRole('button', { name: 'Yeni Sipariş' }))
  const form = within(await screen.findByRole('dialog', { name: 'Yeni Alış Siparişi' }))
  await choose(user, /^Tedarikçi/, 'marmara')
  await choose(user, /^Ürün, satır 1/, 'rize')
  const price = form.getByLabelText('Birim Fiyat, satır 1')
  // Choosing the product has filled in its price. The same 100 is then typed by hand, so the euro
  // figure checked below rests on a typed price.
  expect(price).toHaveProperty('value', '100')
  await user.clear(price)
  await user.type(price, '100')
  await user.type(form.getByLabelText(/^EUR Kur/), '35')
  // Armed after the form is filled, so that it meets the request that creates the order and not an
  // earlier read under the same path.
  service.next.drop('/orders')
  await user.click(button('Sipariş Oluştur'))
  await form.findByRole('alert')
  // The form stays open with its entries after the failure, so the same order is sent a second
  // time.
  await user.click(button('Sipariş Oluştur'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // One more than before, although the button was clicked twice: the repeat must not store a
  // second order.
  expect(all()).toHaveLength(before + 1)
  // 100 / 35 = 2.85714…, stored with four decimals as 2.8571, while the price in lira stays 100.
  expect(all().at(-1)?.lines).toMatchObject([
    { quantity: 1, unitPrice: 100, eurUnitPrice: 2.8571, eurExchangeRate: 35 },
  ])
})

test('an order isn’t made without a line whose product is still missing', async () => {
  const { user, service } = await openScreen('/orders')
  const all = () => orders(service.demo.restaurant).all
  const before = all().length
  await user.click(await screen.findByRole('tab', { name: 'Satış Siparişleri' }))
  await user.click(await screen.findByRole('button', { name: 'Yeni Sipariş' }))
  await choose(user, /^Müşteri/, 'cem karaca')
  await choose(user, /^Depo/, 'dükkân')
  await choose(user, /^Ürün, satır 1/, 'rize')
  await user.click(button('Satır Ekle'))
  await user.click(button('Satır Ekle'))
  await user.type(screen.getByLabelText('Birim Fiyat, satır 2'), '90')
  await user.clear(screen.getByLabelText('KDV %, satır 2'))
  await user.type(screen.getByLabelText('KDV %, satır 2'), '7')
  await user.click(button('Sipariş Oluştur'))
  await screen.findByText('Satır 2: ürün seçin')
  expect(all()).toHaveLength(before)
  await choose(user, /^Ürün, satır 2/, 'bulgur')
  await user.click(button('Sipariş Oluştur'))
  await screen.findByText('Sipariş oluşturuldu')
  // `toMatchObject` compares the length of arrays too, so the untouched third line must have been
  // left out. 149.9 comes from the product, 90 and 7 were typed.
  expect(all().at(-1)).toMatchObject({
    warehouseId: 'dukkan',
    lines: [{ unitPrice: 149.9 }, { unitPrice: 90, vatRate: 7 }],
  })
})

test('an order is cancelled together with its invoice, and the user learns if only the invoice was', async () => {
  const { user, service } = await openScreen('/orders')
  const { restaurant } = service.demo
  // Status 4 is what an order has after it was shipped, and `invoiceId: null` makes sure that it
  // can still be invoiced.
  const order = orders(restaurant).getBy({ orderType: 2, status: 4, invoiceId: null })
  await user.click(await screen.findByRole('tab', { name: 'Satış Siparişleri' }))
  await user.click(await screen.findByRole('button', { name: order.orderNo }))
  await user.click(await screen.findByRole('button', { name: 'Satış Faturası Kes' }))
  // Saving is disabled at first, and a click on a disabled button would do nothing, so the test
  // waits for it.
  await waitFor(() => expect(button('Faturayı Kaydet')).toHaveProperty('disabled', false))
  await user.click(button('Faturayı Kaydet'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // The order was picked with `invoiceId: null`; the same object now carries the id of the new
  // invoice.
  expect(order.invoiceId).toBeTruthy()

  await user.click(await screen.findByRole('button', { name: order.orderNo }))
  await screen.findAllByText('Faturalandı')
  const cancel = await within(screen.getByRole('dialog')).findByRole('button', { name: 'İptal Et' })
  await waitFor(() => expect(cancel).toHaveProperty('disabled', false))
  await user.click(cancel)
  // Just the cancellation of the order fails. That of the invoice goes to another path and
  // succeeds, which leaves the two halves apart.
  service.next.answer(500, {}, `/orders/${order.id}/cancel`)
  await user.click(button('Evet, İkisi Birden İptal Et'))
  await screen.findByText(/^Fatura iptal edildi ancak sipariş iptal edilemedi/)
  // The order keeps its 4 while the newest invoice went to 2, cancelled, so the message has to
  // name both outcomes.
  expect([order.status, invoices(restaurant).all.at(-1)?.status]).toEqual([4, 2])
})

test('an order that a colleague has sent meanwhile is not cancelled unseen', async () => {
  const { user, service } = await openScreen('/orders')
  const order = orders(service.demo.restaurant).getBy({ orderType: 2, status: 2 })
  await user.click(await screen.findByRole('tab', { name: 'Satış Siparişleri' }))
  // `within` is bound to this one table row, so the later lookups need the element to survive the
  // refresh of the list.
  const row = within(await screen.findByRole('row', { name: new RegExp(order.orderNo) }))
  // The service moves from status 2 to 4 while the row on screen still shows 2.
  await clientOf(service, service.demo.people.owner).post(`/orders/${order.id}/ship`)
  // The row and the question both have a button 'İptal Et', so each lookup is confined to its own
  // part of the screen.
  const cancel = async () => {
    await user.click(row.getByRole('button', { name: 'İptal Et' }))
    await user.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'İptal Et' }))
  }
  // The progress seen was [2, null] and the service now answers [4, null]. `checkProgress` throws
  // on that difference before the cancellation is sent.
  await cancel()
  await screen.findByText(/^Kayıt bu arada değişti/)
  expect(order.status).toBe(4)
  // The second attempt must start from the refreshed row. With the old one it would compare status
  // 2 again and be refused once more.
  await row.findByText('Gönderildi')
  await cancel()
  await screen.findByText('Sipariş iptal edildi')
})

test('an order that is being cancelled takes no other step, while the next one is approved, but not twice', async () => {
  const { user, service } = await openScreen('/orders')
  // Both orders are still open to approval and cancellation. Two are needed because a step on one
  // row must not block the other.
  const [first, second] = orders(service.demo.restaurant).all.filter(
    ({ orderType, status, isOnlineOrder }) => orderType === 2 && status <= 1 && !isOnlineOrder,
  )
  await user.click(await screen.findByRole('tab', { name: 'Satış Siparişleri' }))
  // Finds the row again for each step, since the buttons it offers change with the status of the
  // order.
  const stepOf = async (order: typeof first, name: string) =>
    within(await screen.findByRole('row', { name: new RegExp(order?.orderNo ?? '') })).findByRole('button', { name })
  const release = service.next.hold(`/orders/${first?.id}/cancel`)
  await user.click(await stepOf(first, 'İptal Et'))
  await user.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'İptal Et' }))
  // The row's buttons are disabled by the id of the order being changed, not by which button
  // started it: a running cancellation blocks the approval as well.
  expect(await stepOf(first, 'Onayla')).toHaveProperty('disabled', true)
  const answer = service.next.hold(`/orders/${second?.id}/approve`)
  await user.click(await stepOf(second, 'Onayla'))
  // Held before the approval is answered, because the list is read again right after it. Armed
  // later, this could miss that read.
  const newList = service.next.hold('/orders')
  answer()
  await screen.findByText('Sipariş onaylandı')
  // The approval is through, but the row still comes from the old list and offers 'Onayla'. If it
  // were enabled in this gap, the order could be approved twice.
  expect(await stepOf(second, 'Onayla')).toHaveProperty('disabled', true)
  newList()
  // 'Gönder' appears once the new list is in, which shows that the row has moved on while the
  // first order is still waiting.
  await stepOf(second, 'Gönder')
  release()
  await screen.findByText('Sipariş iptal edildi')
})

test('an invoice that a colleague has sent to the tax administration meanwhile is not cancelled unseen', async () => {
  const service = await signInToDemo()
  const queryClient = createQueryClient()
  const user = showScreen('/invoices/sale', queryClient)
  // The last sale invoice with status 1 that hasn't gone out as an e-invoice and isn't mirrored,
  // so that it can be cancelled at the start.
  const invoice = invoices(service.demo.restaurant).all.findLast(
    ({ invoiceType, status, eInvoiceStatus, isMirrored }) =>
      invoiceType === 0 && status === 1 && eInvoiceStatus === 0 && !isMirrored,
  )
  const row = within(await screen.findByRole('row', { name: new RegExp(invoice?.invoiceNo ?? '') }))
  const ask = async () => {
    await user.click(row.getByRole('button', { name: 'İptal Et' }))
    return within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'İptal Et' })
  }
  const confirm = await ask()
  invoices(service.demo.restaurant).change(invoice?.id ?? '', { eInvoiceStatus: 2, eInvoiceUUID: '7' })
  // The list behind the question is refreshed.
  await refreshSubjects(queryClient, ['documents'])
  // The question was asked when `eInvoiceStatus` was 0, and the list behind it has since been
  // refreshed to 2. The confirmation must be judged by what the question was asked about, or the
  // refresh would hide the change.
  await user.click(confirm)
  await seeChangedFigures()
  row.getByText('e-Fatura')
  expect(invoice?.status).toBe(1)
  // A new question is based on the refreshed invoice, so this time the cancellation goes through.
  await user.click(await ask())
  await screen.findByText('Fatura başarıyla iptal edildi')
})

test('nobody is asked to pay an invoice that a colleague cancels meanwhile', async () => {
  const { user, service } = await openScreen('/invoices/sale')
  const { restaurant } = service.demo
  const invoice = invoices(restaurant).all.findLast(({ invoiceType, status }) => invoiceType === 0 && status === 1)
  const id = invoice?.id ?? ''
  const row = within(await screen.findByRole('row', { name: new RegExp(invoice?.invoiceNo ?? '') }))
  const before = paymentLinks(restaurant).all.length
  await user.click(await row.findByRole('button', { name: 'Ödeme Linki' }))
  // Waits until the form is open with its amount. If the invoice were cancelled earlier, the form
  // might never have shown it as payable.
  await screen.findByLabelText(/^Tutar/)
  invoices(restaurant).change(id, { status: 2 })
  await user.click(button('Ödeme Linki Oluştur'))
  await screen.findByRole('alert')
  expect(paymentLinks(restaurant).all).toHaveLength(before)
})

test('an invoice waits until the address of its customer is read', async () => {
  const { user, service } = await openScreen('/orders')
  const { restaurant } = service.demo
  const order = orders(restaurant).getBy({ orderType: 2, status: 4, invoiceId: null })
  const customerId = order.customerId ?? ''
  // `change` returns the stored record. Its address is kept so that the one on the finished
  // invoice can be compared with it.
  const { address } = customers(restaurant).change(customerId, { address: 'Yalı Sokağı 4' })
  await user.click(await screen.findByRole('tab', { name: 'Satış Siparişleri' }))
  await user.click(await screen.findByRole('button', { name: order.orderNo }))
  const invoice = await screen.findByRole('button', { name: 'Satış Faturası Kes' })
  // Armed after the order is open, so that the failure meets the read which the click on the
  // invoice button starts.
  service.next.answer(500, {}, `/customers/${customerId}`)
  await user.click(invoice)
  await screen.findByText('Müşteri adresi okunamadı.')
  // Saving now would store an invoice without the customer's address, so it stays disabled until
  // the read has succeeded.
  expect(button('Faturayı Kaydet')).toHaveProperty('disabled', true)
  // The failure applied to one request, so the repeated read gets the real address.
  await user.click(button('Tekrar Dene'))
  await waitFor(() => expect(button('Faturayı Kaydet')).toHaveProperty('disabled', false))
  await user.click(button('Faturayı Kaydet'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(invoices(restaurant).all.at(-1)?.partyAddress).toBe(address)
})

test('an invoice keeps its address when a colleague makes another one the default', async () => {
  const { user, service, queryClient } = await openScreen('/orders')
  const { restaurant, people } = service.demo
  const order = orders(restaurant).getBy({ orderType: 2, status: 4, invoiceId: null })
  const colleague = clientOf(service, people.owner)
  const addresses = `/customers/${order.customerId}/addresses`
  // This default address must be there before the invoice form opens, as the form starts with the
  // default of that moment.
  await colleague.post(addresses, { addressTitle: 'Merkez', address: 'Yalı Sokağı 4', isDefault: true })
  await user.click(await screen.findByRole('tab', { name: 'Satış Siparişleri' }))
  await user.click(await screen.findByRole('button', { name: order.orderNo }))
  await user.click(await screen.findByRole('button', { name: 'Satış Faturası Kes' }))
  await waitFor(() => expect(button('Faturayı Kaydet')).toHaveProperty('disabled', false))
  await colleague.post(addresses, { addressTitle: 'Depo', address: 'Liman Caddesi 9', isDefault: true })
  await refreshSubjects(queryClient, ['customers'])
  // Proves that the form already knows the new default. Without this wait the invoice might be
  // saved before the change arrives, and the check below would show nothing.
  await screen.findByRole('option', { name: /^Depo.* - Varsayılan$/ })
  await user.click(button('Faturayı Kaydet'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // The newer default 'Liman Caddesi 9' is offered in the list but doesn't replace the address the
  // form began with.
  expect(invoices(restaurant).all.at(-1)?.partyAddress).toBe('Yalı Sokağı 4')
})

test('an order is not invoiced unseen after a colleague has taken goods back', async () => {
  const { user, service } = await openScreen('/orders')
  const { restaurant } = service.demo
  const order = orders(restaurant).getBy({ orderType: 2, status: 4, invoiceId: null })
  const before = invoices(restaurant).all.length
  await user.click(await screen.findByRole('tab', { name: 'Satış Siparişleri' }))
  await user.click(await screen.findByRole('button', { name: order.orderNo }))
  await user.click(await screen.findByRole('button', { name: 'Satış Faturası Kes' }))
  await waitFor(() => expect(button('Faturayı Kaydet')).toHaveProperty('disabled', false))
  // The lines of the stock document must have been in view before it changes, since the refusal
  // rests on the difference from what the user saw.
  await screen.findByRole('table', { name: 'Stok fişinin kalemleri' })
  stockDocuments(restaurant).change(order.stockDocumentId ?? '', { status: StockDocumentStatus.PartiallyReturned })
  await user.click(button('Faturayı Kaydet'))
  await seeChangedFigures()
  // The form now shows the new state of the document, and nothing has been stored yet. Just the
  // next click, made with this in sight, creates the invoice.
  screen.getByText('Kısmi İade')
  expect(invoices(restaurant).all).toHaveLength(before)
  await user.click(button('Faturayı Kaydet'))
  // Reads the list again on each try, because the invoice is stored some time after the click.
  await expect.poll(() => invoices(restaurant).all).toHaveLength(before + 1)
})

test('an invoice address is typed into only once the stored one is there', async () => {
  const { user, service } = await openScreen('/orders')
  const { restaurant } = service.demo
  const order = orders(restaurant).getBy({ orderType: 2, status: 4, invoiceId: null })
  const customerId = order.customerId ?? ''
  customers(restaurant).change(customerId, { address: 'Yalı Sokağı 4' })
  await user.click(await screen.findByRole('tab', { name: 'Satış Siparişleri' }))
  await user.click(await screen.findByRole('button', { name: order.orderNo }))
  const invoice = await screen.findByRole('button', { name: 'Satış Faturası Kes' })
  // The list, the card and the saved addresses.
  const reads = [1, 2, 3].map(() => service.next.hold('/customers'))
  await user.click(invoice)
  const postalCode = await screen.findByLabelText('Posta Kodu')
  // Typed while the reads are held: the stored address would overwrite it on arrival, so the field
  // must not take it yet.
  await user.type(postalCode, '35')
  for (const release of reads) release()
  await waitFor(() => expect(button('Faturayı Kaydet')).toHaveProperty('disabled', false))
  await user.type(postalCode, '35400')
  // Typed day first and stored as an ISO date: '1.5.2030' becomes '2030-05-01', the first of May.
  await user.type(screen.getByLabelText('Vade Tarihi'), '1.5.2030')
  await user.click(button('Faturayı Kaydet'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // Typing appends to what the stored address has put into the postal code, so just its ending is
  // compared.
  expect(invoices(restaurant).all.at(-1)).toMatchObject({
    dueDate: '2030-05-01',
    partyAddress: 'Yalı Sokağı 4',
    partyPostalCode: expect.stringMatching(/35400$/),
  })
})

test('goods are taken in from the row of their order after a question', async () => {
  const { user, service } = await openScreen('/orders')
  // Order type 1 is a purchase, which the page lists at once, so no tab has to be opened first.
  const order = orders(service.demo.restaurant).getBy({ orderType: 1, status: 2 })
  const row = within(await screen.findByRole('row', { name: new RegExp(order.orderNo) }))
  await user.click(row.getByRole('button', { name: 'Teslim Al' }))
  const question = within(await screen.findByRole('alertdialog'))
  // The question must name the order, two further details and an amount in lira. The anchors make
  // sure that nothing else stands around them, and status 2 afterwards shows that asking changes
  // nothing.
  question.getByText(new RegExp(`^${order.orderNo}, .+, .+ ₺\\. Teslim alınsın mı\\?$`))
  expect(order.status).toBe(2)
  await user.click(question.getByRole('button', { name: 'Teslim Al' }))
  await screen.findByText('Sipariş teslim alındı')
  expect(order.status).toBe(5)
})

// The three forms differ in page, opening button and price label; the steps are the same.
test.each([
  ['an order', '/orders', 'Yeni Sipariş', /^Birim Fiyat/],
  ['a quote', '/quotes/sale', 'Yeni Teklif', /^B\. Fiyat/],
  ['a purchase', '/stock-movements', 'Satın Alımı Yap', /^Birim Fiyat/],
])('in %s, a price that is typed while the product is still being searched stays', async (_, page, opener, label) => {
  const { user, service } = await openScreen(page)
  await user.click(await screen.findByText(opener))
  // Armed after the form is open, so that it holds the search for the product.
  const release = service.next.hold('/products')
  await user.click((await screen.findAllByRole('button', { name: /^Ürün/ })).at(-1) ?? document.body)
  // Enter and Tab come before there is a result. The choice has to wait for the search while the
  // focus already moves on.
  await user.keyboard('rize{Enter}{Tab}')
  const price = screen.getByLabelText(label)
  // The number of fields before the price differs between the forms, so the test tabs until it is
  // reached. The label must belong to a field that can take the focus, or this loop doesn't end.
  while (document.activeElement !== price) await user.tab()
  await user.keyboard('12,5')
  release()
  await screen.findByRole('button', { name: /^Ürün.*Rize/ })
  // A product brings its own price, but it arrives after the typing and must not replace '12,5'.
  expect(price).toHaveProperty('value', '12,5')
})

test('a quote is written, sent, accepted and becomes an order', async () => {
  const { user, service } = await openScreen('/quotes/sale')
  await user.click(await screen.findByRole('button', { name: 'Yeni Teklif' }))
  await choose(user, /^Ürün/, 'rize')
  await user.click(button('Ekle'))
  await user.click(button('Teklifi Kaydet'))
  await screen.findByText('Müşteri seçin')
  await choose(user, /^Müşteri/, 'cem karaca')
  await choose(user, /^Ürün/, 'bulgur')
  // The second product is chosen but not yet added as a line. Saving now would silently drop it,
  // so the form has to object.
  await user.click(button('Teklifi Kaydet'))
  await screen.findByText(/^Bulgur.* henüz teklife eklenmedi/)
  // Enter in the quantity adds the line. The exact label 'Miktar' doesn't match 'Miktar: Bulgur…',
  // the quantity of a line that is already in the quote.
  await user.type(screen.getByLabelText('Miktar'), '{Enter}')
  await user.type(screen.getByLabelText(/^Miktar: Bulgur/), '{Enter}')
  // The product of the next line is still being searched.
  await user.type(screen.getByLabelText('Miktar'), '5')
  await user.click(button('Teklifi Kaydet'))
  await screen.findByText(/^Girilen satır henüz teklife eklenmedi/)
  await user.clear(screen.getByLabelText('Miktar'))
  await user.click(button('Teklifi Kaydet'))
  await screen.findByText('Teklif oluşturuldu')
  const quote = quotes(service.demo.restaurant).all.at(-1)
  // Two lines, Rize and Bulgur: Enter in the line already added made no third one, and the cleared
  // entry left none.
  expect(quote?.lines).toHaveLength(2)
  await user.click(await screen.findByRole('button', { name: quote?.quoteNo }))
  const dialog = within(await screen.findByRole('dialog', { name: quote?.quoteNo }))
  await user.click(await dialog.findByRole('button', { name: 'Gönder' }))
  await user.click(await dialog.findByRole('button', { name: 'Kabul Edildi' }))
  await user.click(await dialog.findByRole('button', { name: 'Siparişe Dönüştür' }))
  const preview = within(await screen.findByRole('dialog', { name: 'Siparişe Dönüştürme Önizleme' }))
  await preview.findByText(/"Onaylandı" durumunda/)
  const [line] = quote?.lines ?? []
  // Changes the stored line itself while the preview still shows the old quantity, so the first
  // conversion is refused and the preview then shows 70.
  if (line) line.quantity = 70
  await user.click(preview.getByRole('button', { name: 'Siparişe Dönüştür' }))
  await seeChangedFigures()
  preview.getByRole('cell', { name: /^70 / })
  await user.click(preview.getByRole('button', { name: 'Siparişe Dönüştür' }))
  await screen.findByText(/^Siparişe dönüştürüldü: SAT-/)
})

test('a quote that a colleague has accepted meanwhile is neither cancelled nor deleted unseen', async () => {
  const { user, service } = await openScreen('/quotes/sale')
  const quote = quotes(service.demo.restaurant).getBy({ quoteType: 1, status: 1 })
  const row = within(await screen.findByRole('row', { name: new RegExp(quote.quoteNo) }))
  quotes(service.demo.restaurant).change(quote.id, { status: 2 })
  // The service has the quote at status 2 while the row was drawn with 1, so the difference is
  // reported and the quote keeps its 2.
  await user.click(row.getByRole('button', { name: 'İptal Et' }))
  await seeChangedFigures()
  expect(quote.status).toBe(2)
  await row.findAllByText('Kabul Edildi')

  await user.click(row.getByRole('button', { name: 'Sil' }))
  const question = within(await screen.findByRole('alertdialog'))
  // The other way round: the question was asked at status 2, and the quote goes back to 1 behind
  // it. Any difference counts, not just a step forward.
  quotes(service.demo.restaurant).change(quote.id, { status: 1 })
  await user.click(question.getByRole('button', { name: 'Sil' }))
  await seeChangedFigures()
  expect(quotes(service.demo.restaurant).find(quote.id)).toBeDefined()
  // The question stays open after the refusal, so the second click in it confirms the state now
  // shown.
  await user.click(question.getByRole('button', { name: 'Sil' }))
  await screen.findByText('Teklif silindi')
})

test('a copy whose answer comes late leaves the quote that was begun meanwhile', async () => {
  const { user, service } = await openScreen('/quotes/sale')
  // The slash at the end limits the hold to requests below '/quotes/', so a read of the list
  // itself isn't caught.
  const answer = service.next.hold('/quotes/')
  const [copy = document.body] = await screen.findAllByRole('button', { name: 'Kopyala' })
  await user.click(copy)
  await user.click(button('Yeni Teklif'))
  await user.type(await screen.findByLabelText('Referans No'), 'T-7')
  answer()
  await screen.findByText(/^Teklif kopyalandı/)
  // The late copy is announced, but the form begun meanwhile stays open with its entry 'T-7'.
  expect(await screen.findByLabelText('Referans No')).toHaveProperty('value', 'T-7')
})

test('a quote deleted from its open detail is gone without a complaint', async () => {
  const { user, service } = await openScreen('/quotes/sale')
  const quote = quotes(service.demo.restaurant).getBy({ quoteType: 1, status: 0 })
  await user.click(await screen.findByRole('button', { name: quote.quoteNo }))
  await user.click(await within(await screen.findByRole('dialog')).findByRole('button', { name: 'Sil' }))
  await user.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Sil' }))
  await screen.findByText('Teklif silindi')
  // Waits until the number is gone from both the list and the detail. A detail that read its
  // deleted quote again would bring up the message checked for next.
  await waitFor(() => expect(screen.queryByText(quote.quoteNo)).toBeNull())
  expect(screen.queryByText(/bulunamad/)).toBeNull()
})

test('access data of an integrator outlive a failed read, and another one never sees them', async () => {
  const { user, service } = await openScreen('/einvoice')
  const api = clientOf(service, service.demo.people.owner)
  await user.selectOptions(await screen.findByLabelText('Entegratör'), 'Uyumsoft')
  await user.type(await screen.findByLabelText(/^Kullanıcı Adı/), 'ihlamur')
  await user.click(button('Kaydet'))
  await screen.findByText('Ayarlar başarıyla kaydedildi')
  await user.selectOptions(screen.getByLabelText('Entegratör'), 'Mikro')
  // The user name saved for Uyumsoft must not show up under Mikro, or it would be stored there
  // with the next save.
  await waitFor(() => expect(screen.getByLabelText(/^Kullanıcı Adı/)).toHaveProperty('value', ''))
  service.next.answer(500, {}, '/einvoice/settings/3')
  await user.selectOptions(screen.getByLabelText('Entegratör'), 'Uyumsoft')
  await screen.findByText(/seçim değişmedi/)
  // Value 4 is Mikro: after the failed read the choice stays where it was, so the fields and the
  // integrator still belong together.
  expect(screen.getByLabelText('Entegratör')).toHaveProperty('value', '4')
  // Asked from the service directly, past the screen, to show that the stored user name is
  // untouched.
  expect((await api.get('/einvoice/settings')).data.apiUsername).toBe('ihlamur')
})

test('an integrator that is chosen while another one is being saved gets what is ticked for it', async () => {
  const { user, service } = await openScreen('/einvoice')
  const api = clientOf(service, service.demo.people.owner)
  await api.post('/einvoice/settings', { integrator: 4 })
  // Hides the `choose` at the top of the file. It waits for the new value because the choice moves
  // only after the settings of that integrator are read.
  const choose = async (name: string, value: string) => {
    await user.selectOptions(await screen.findByLabelText('Entegratör'), name)
    await waitFor(() => expect(screen.getByLabelText('Entegratör')).toHaveProperty('value', value))
  }
  const saveTicked = async () => {
    await user.click(screen.getByRole('checkbox', { name: 'e-Fatura Aktif' }))
    await user.click(button('Kaydet'))
  }
  await choose('Uyumsoft', '3')
  // Armed once Uyumsoft is chosen, so it catches the save and not the read before it. It is used
  // up by then, and the read for Mikro passes.
  const answer = service.next.hold('/einvoice/settings')
  await saveTicked()
  await choose('Mikro', '4')
  // The answer for Uyumsoft arrives while Mikro is on screen; it must not bring its settings into
  // Mikro's form.
  answer()
  await screen.findByText('Ayarlar başarıyla kaydedildi')
  await saveTicked()
  await screen.findByText('Ayarlar başarıyla kaydedildi')
  expect((await api.get('/einvoice/settings/4')).data.isEInvoiceEnabled).toBe(true)
})

test('an e-invoice setting that is put back after a lost answer is stored as it was', async () => {
  const { user, service } = await openScreen('/einvoice')
  const api = clientOf(service, service.demo.people.owner)
  await api.post('/einvoice/settings', { integrator: 3, isEInvoiceEnabled: false })
  await user.selectOptions(await screen.findByLabelText('Entegratör'), 'Uyumsoft')
  const enabled = await screen.findByRole('checkbox', { name: 'e-Fatura Aktif' })
  // The stored settings must be in the form before the box is ticked, so that the click turns a
  // known false into true.
  await waitFor(() => expect(button('Kaydet')).toHaveProperty('disabled', false))
  service.next.drop('/einvoice/settings')
  await user.click(enabled)
  await user.click(button('Kaydet'))
  await screen.findByText(LOST_ANSWER)
  // The form is back at the value it first read, but the service may already have stored true.
  // Saving must still send false rather than take the form for unchanged.
  await user.click(enabled)
  await user.click(button('Kaydet'))
  await screen.findByText('Ayarlar başarıyla kaydedildi')
  expect((await api.get('/einvoice/settings/3')).data.isEInvoiceEnabled).toBe(false)
})

test('the secret of one integration user stays in sight when another one gets theirs', async () => {
  const { user } = await openScreen('/workflow-integration')
  for (const count of [1, 2]) {
    await user.click(await screen.findByRole('button', { name: 'Yeni Kullanici' }))
    await user.click(await screen.findByRole('button', { name: 'Olustur' }))
    // The count rises from 1 to 2, so the first panel is still there beside the second. `dt`
    // limits the search to the labels of the panels.
    await waitFor(() => expect(screen.getAllByText('API Secret', { selector: 'dt' })).toHaveLength(count))
  }
  // Nobody can read them a second time, so leaving the page is asked about until their panels are closed.
  expect(windowPlace.hasUnsaved()).toBe(true)
  for (const close of screen.getAllByRole('button', { name: 'Kapat' })) await user.click(close)
  expect(windowPlace.hasUnsaved()).toBe(false)
})

test('the approval settings are edited as a colleague has left them', async () => {
  const { user, service } = await openScreen('/orders')
  const api = clientOf(service, service.demo.people.owner)
  const read = async () => (await api.get('/workflow-integration/entity-settings')).data
  await screen.findByRole('button', { name: 'Workflow Ayarları' })
  const fieldMappings = JSON.stringify([{ sourceField: 'OrderNo', targetField: 'siparis', type: 'header' }])
  const setting = { entityType: 'PurchaseOrder', isEnabled: true, workflowDefinitionId: null, fieldMappings }
  // Stored after the page has loaded but before the dialog opens. Saving without an edit must hand
  // back these values, not older ones read with the page.
  await api.put('/workflow-integration/entity-settings', setting)
  await user.click(button('Workflow Ayarları'))
  await user.click(await screen.findByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Workflow ayarları kaydedildi')
  expect(await read()).toContainEqual(expect.objectContaining(setting))

  // Both add a field at the same time.
  await user.click(button('Workflow Ayarları'))
  await user.click(await screen.findByRole('button', { name: 'Alan Ekle' }))
  await user.selectOptions(screen.getAllByLabelText('Kaynak alan').at(-1) ?? document.body, 'Status')
  const date = { sourceField: 'OrderDate', targetField: 'tarih', type: 'header' }
  const both = JSON.stringify([...JSON.parse(fieldMappings), date])
  // Stored while the dialog is open with its own new field, so the save has to merge the two edits
  // instead of overwriting one.
  await api.put('/workflow-integration/entity-settings', { ...setting, fieldMappings: both })
  await user.click(button('Kaydet'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  const [{ fieldMappings: saved }] = await read()
  // The common field comes first, then the colleague's 'OrderDate', then the user's 'Status'. The
  // length is compared as well, so none may be lost or doubled.
  expect(JSON.parse(saved)).toMatchObject([{ sourceField: 'OrderNo' }, date, { sourceField: 'Status' }])
})

test('a PDF whose user has left meanwhile isn’t reported to the next one', async () => {
  const { user, service } = await openScreen('/orders')
  const [pdf] = await screen.findAllByRole('button', { name: 'PDF Çıktısı' })
  await user.click(pdf ?? document.body)
  const release = service.next.hold('/orders/')
  await user.click(button('PDF İndir'))
  // The next user signs in to the same service while the first one's request is still held;
  // releasing it earlier would miss the case.
  await signInToDemo({ service, person: 'salonOwner' })
  release()
  await screen.findByRole('button', { name: 'PDF İndir' })
  // Absence is checked after waiting for the button, since right after the release the message
  // might just not have appeared yet.
  expect(screen.queryByText('PDF oluşturulamadı')).toBeNull()
})
