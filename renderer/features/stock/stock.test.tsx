/*
 * Drives the screens for products, stock, warehouses and unit conversions as a user would, by
 * roles and Turkish labels. `openScreen` gives the `user` who types and the `service` behind the
 * screen; `clientOf` talks to that same service directly, to play a colleague or to read what was
 * really stored. `service.next` shapes a coming request: `answer` fixes the reply, `hold` delays
 * it until the returned function is called, and `drop` loses the answer although the work is done.
 * It has to be set before the press that sends the request.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react'
import type { UserEvent } from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { createQueryClient } from '@/services/queryCache'
import { refreshSubjects } from '@/services/subjects'
import { LOST_ANSWER, openScreen, readyButton, seeChangedFigures, showScreen, signInToDemo } from '@/testScreen'
import { SECOND_PRESS_MS } from '@/ui/useCarefulSend'
import { toLocalIsoDate } from '@/utils/days'
import { wait } from '@/utils/wait'
import { stockDocuments } from '../../../stand-ins/service/features/stock/stockBooking'
import { warehouses } from '../../../stand-ins/service/features/stock/warehouses'
import { createService } from '../../../stand-ins/service/service'
import { clientOf } from '../../../stand-ins/service/testClient'
import { formatStock } from '../products/stockTexts'

/**
 * Picks an entry of a searchable list: opens it by its button, types into the search and takes the
 * hit with Enter.
 */
async function choose(user: UserEvent, field: RegExp, text: string) {
  await user.click(await screen.findByRole('button', { name: field }))
  await user.type(screen.getByRole('combobox', { name: 'Ara' }), `${text}{Enter}`)
  // The list closes once the choice is made. Going on earlier would send the next keys into the
  // search.
  await waitFor(() => expect(screen.queryByRole('combobox', { name: 'Ara' })).toBeNull())
}

/** The date of new documents, so that they head their list. */
const today = () => toLocalIsoDate(new Date())

/**
 * Waits until the button is ready, whereas a plain click on a disabled button would do nothing and
 * the test would fail later.
 */
const press = async (user: UserEvent, name: string) => user.click(await readyButton(name))

test('a product whose ingredients are unknown is not saved without them', async () => {
  const { user, service } = await openScreen('/products')
  const api = clientOf(service, service.demo.people.owner)
  await user.type(await screen.findByRole('searchbox', { name: 'Ürün ara' }), 'çiçek balı')
  await screen.findByText('1-1 / 1 kayıt')
  // Only the ingredients fail, while the product itself loads. The form is therefore open, but
  // doesn't know the whole recipe.
  service.next.answer(500, {}, '/ingredients/product/bal')
  await user.click(screen.getByRole('button', { name: 'Düzenle' }))
  await screen.findByText('Ürünün malzemeleri yüklenemedi')
  expect(screen.getByRole('button', { name: 'Kaydet' })).toHaveProperty('disabled', true)

  // The prepared failure held for one request, so the retry gets the real ingredients.
  await user.click(screen.getByRole('button', { name: 'Tekrar Dene' }))
  await user.click(await screen.findByRole('checkbox', { name: /^Limon/ }))
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Ürün başarıyla güncellendi')
  // Read from the service, since the form can't show whether the passive ingredient survived.
  const { data } = await api.get('/ingredients/product/bal')
  // "petek" is passive: the form doesn't show it, and must not drop it.
  expect(data.map((part: { ingredientId: string }) => part.ingredientId)).toEqual(['petek', 'kaymak', 'limon'])
})

test('an edit starts from the product as it is now, or not at all', async () => {
  const { user, service } = await openScreen('/products')
  await user.type(await screen.findByRole('searchbox', { name: 'Ürün ara' }), 'rize')
  await screen.findByText('1-1 / 1 kayıt')
  // The row on the screen was loaded before this change and still has the old price. An edit that
  // started from the row would show that one.
  await clientOf(service, service.demo.people.owner).put('/products/cay', { salePrice: 175 })
  service.next.answer(500, {}, '/products/cay')
  await user.click(screen.getByRole('button', { name: 'Düzenle' }))
  // The first load fails and no form opens on old data; the retry brings the price of 175.
  await user.click(await screen.findByRole('button', { name: 'Tekrar Dene' }))
  expect(await screen.findByRole('textbox', { name: 'Satış Fiyatı' })).toHaveProperty('value', '175')
  // Like a scanner, which ends with Enter: that must not save the product yet.
  await user.type(screen.getByRole('textbox', { name: 'Barkod' }), '1{Enter}')
  // `getByRole` throws if nothing matches, so this line is a check: the form is still open and its
  // button still says "Kaydet".
  screen.getByRole('button', { name: 'Kaydet' })
})

test('a product isn’t sent to the marketplaces with the old price while its new one is being saved', async () => {
  const { user, service } = await openScreen('/products')
  // The fallback is there for the types only: `findAllByRole` fails by itself when there is no
  // button.
  await user.click((await screen.findAllByRole('button', { name: 'Düzenle' }))[0] ?? document.body)
  const push = await screen.findByRole('button', { name: 'Pazaryerine Güncelle' })
  // Held back so that the save stays unfinished while the other button is looked at.
  const read = service.next.hold('/products/')
  await press(user, 'Kaydet')
  // The button isn't disabled itself. An ancestor is made inert, which blocks everything within
  // it.
  await waitFor(() => expect(push.closest('[inert]')).not.toBeNull())
  read()
  await screen.findByText('Ürün başarıyla güncellendi')
})

test('a purchase whose answer got lost is booked once, however often it is saved', async () => {
  const { user, service } = await openScreen('/stock-movements')
  const api = clientOf(service, service.demo.people.owner)
  // Asks for the total and not for the items, which are only one page of the list.
  const count = async () => (await api.get('/stock-documents?documentType=1')).data.value.totalCount
  const before = await count()
  await user.click(await screen.findByRole('tab', { name: 'Satın Alımı Yap' }))
  await choose(user, /^Ürün/, 'rize')
  await user.click(screen.getByRole('button', { name: 'Ekle' }))
  // After adding, the product field is back at its placeholder, so the entered line has moved into
  // the document.
  screen.getByRole('button', { name: 'Ürün Ürün Seçiniz' })
  await user.selectOptions(screen.getByLabelText('Depo Seçimi'), 'dukkan')
  const day = screen.getByLabelText(/^Tarih/)
  await user.clear(day)
  // Typed with the day first: 5.3.2026 has to be stored as 2026-03-05, as checked at the end.
  await user.type(day, '5.3.2026')
  // The purchase gets booked, but the screen never hears of it.
  service.next.drop('/stock-documents')
  await press(user, 'Stok Girişini Kaydet')
  await screen.findByText(/fiş kaydedilmiş olabilir/)
  // The second sending is held open, which gives time to try changing the form and leaving the
  // page.
  const answer = service.next.hold('/stock-documents')
  await user.click(screen.getByRole('button', { name: 'Stok Girişini Kaydet' }))
  // The form can't be changed until this purchase is booked, and is then empty for the next one.
  await user.type(screen.getByRole('textbox', { name: 'Miktar' }), '5')
  // Still the 1 with which the line starts: the typed 5 was not taken.
  expect(screen.getByRole('textbox', { name: 'Miktar' })).toHaveProperty('value', '1')
  // A user who leaves the page and comes back before the answer can't send the purchase again either.
  cleanup()
  // The same service goes on with its held answer. Only the screen is new, and it has to find the
  // running write again.
  await openScreen('/stock-movements', { service })
  await user.click(await screen.findByRole('tab', { name: 'Satın Alımı Yap' }))
  await screen.findByRole('button', { name: 'Kaydediliyor...' })
  answer()
  // Disabled because the booked draft was emptied and there is nothing to save.
  expect(await screen.findByRole('button', { name: 'Stok Girişini Kaydet' })).toHaveProperty('disabled', true)
  // Two requests were sent, yet there is one more document, not two.
  expect(await count()).toBe(before + 1)
  expect(stockDocuments(service.demo.restaurant).all.at(-1)).toMatchObject({
    documentDate: '2026-03-05',
    warehouseId: 'dukkan',
  })
})

test('a half-entered purchase waits while the user visits another page, and no line of it is left out', async () => {
  // Made here and not by `openScreen`, because the page is opened several times on the same data.
  const service = createService({ log: () => {} })
  const api = clientOf(service, service.demo.people.owner)
  const stock = async () => (await api.get('/products/cay')).data.currentStock
  const before = await stock()
  // Takes the old screen away and opens a new one, so whatever is still filled in comes from the
  // kept draft and not from a mounted form.
  const openPurchase = async () => {
    cleanup()
    const { user } = await openScreen('/stock-movements', { service })
    await user.click(await screen.findByRole('tab', { name: 'Satın Alımı Yap' }))
    return user
  }
  const user = await openPurchase()
  await choose(user, /^Ürün/, 'rize')
  // A function, as each new screen has a new field; a kept element would belong to a removed one.
  const quantity = () => screen.getByRole('textbox', { name: 'Miktar' })
  await user.clear(quantity())
  await user.type(quantity(), '250')
  await user.click(screen.getByRole('tab', { name: 'Stok Fişleri' }))
  await openPurchase()
  expect(quantity()).toHaveProperty('value', '250')

  await screen.findByRole('button', { name: /^Ürün Rize/ })
  // The entered line has a product and a quantity but was not added, so the save is refused and
  // the line is named in the warning.
  await press(user, 'Stok Girişini Kaydet')
  await screen.findByText(/Rize.* henüz fişe eklenmedi/)
  expect(await stock()).toBe(before)
  await user.click(screen.getByRole('button', { name: 'Satırı Ekle' }))
  // The product of the next line is still being searched.
  await user.type(quantity(), '5')
  await user.click(screen.getByRole('button', { name: 'Stok Girişini Kaydet' }))
  // This line has no product yet, so the warning uses the general words of `unaddedText`.
  await screen.findByText(/^Girilen satır henüz fişe eklenmedi/)
  expect(await stock()).toBe(before)
  await user.click(screen.getByRole('button', { name: 'Satırı Temizle' }))
  // With the second line cleared, the document holds just the first one.
  await user.click(screen.getByRole('button', { name: 'Stok Girişini Kaydet' }))
  await screen.findByRole('table', { name: 'Stok Fişleri' })
  // Exactly the 250 of the added line: nothing was booked by the refused saves, and nothing of the
  // cleared line.
  expect(await stock()).toBe(before + 250)
  await openPurchase()
  // The draft is emptied after booking, so the old 250 doesn't come back.
  expect(quantity()).toHaveProperty('value', '1')
})

test('a price stays that is typed while another product is being searched in place of the chosen one', async () => {
  const { user, service } = await openScreen('/stock-movements')
  const { data: tea } = await clientOf(service, service.demo.people.owner).get('/products/cay')
  await user.click(await screen.findByRole('tab', { name: 'Satın Alımı Yap' }))
  // So many products that the server has to search them.
  service.next.answer(200, { items: [tea], totalCount: 5000 }, '/products')
  // The first product fills in its purchase price of 100. That is the value which must not return
  // later.
  await choose(user, /^Ürün/, 'rize')
  const price = screen.getByRole('textbox', { name: /^Birim Fiyat/ })
  await waitFor(() => expect(price).toHaveProperty('value', '100'))
  // From here on the search gets no answer until `release` is called.
  const release = service.next.hold('/products')
  await user.click(screen.getByRole('button', { name: /^Ürün/ }))
  // Enter comes before there is any hit, so the choice has to wait for the answer.
  await user.keyboard('çiçek balı{Enter}')
  await user.clear(price)
  await user.type(price, '45')
  // Pressed while the product is still unknown. The line can be added only after the release.
  await user.click(screen.getByRole('button', { name: 'Ekle' }))
  release()
  // The row joins the product that came late with the price typed meanwhile. The product's own
  // price must not replace the 45.
  await screen.findByRole('row', { name: /Çiçek Balı.* 45,00 ₺/ })
})

test('an invoice carries the address of its customer, or the typed one, and isn’t made over an unseen return', async () => {
  const { user, service } = await openScreen('/stock-movements')
  const api = clientOf(service, service.demo.people.owner)
  const line = { productId: 'cay', quantity: 2, unitPrice: 100 }
  const sale = { documentType: 10, documentDate: today(), customerId: 'nermin-ozturk', lines: [line] }
  // The id of the booked line is kept, because the return further down has to name it.
  const { id, documentNo, lines } = (await api.post('/stock-documents', sale)).data.value
  await user.selectOptions(await screen.findByRole('combobox', { name: 'Fiş tipi' }), 'Satış')
  await user.click(await screen.findByRole('button', { name: documentNo }))
  // Opens the invoice preview and waits for the expected address, which is filled in only after
  // the customer's addresses are loaded.
  const open = async (street: string) => {
    await user.click(await screen.findByRole('button', { name: 'Satış Faturası Kes' }))
    const preview = within(await screen.findByRole('dialog', { name: 'Fatura Önizleme' }))
    const address = preview.getByRole('textbox', { name: 'Açık Adres' })
    await waitFor(() => expect(address).toHaveProperty('value', street))
    return { preview, address }
  }
  await open('Rıhtım Caddesi No: 12 D: 7')
  await user.click(screen.getByRole('button', { name: 'İptal' }))
  // Takes the second address, so that the default really moves from one to another.
  const [, office] = (await api.get('/customers/nermin-ozturk/addresses')).data
  await api.put(`/customers/addresses/${office.id}`, { ...office, address: 'Yalı Sokağı 4' })
  await api.put(`/customers/addresses/${office.id}/set-default`)
  // The preview was open before with the old default. Showing the new one proves that the
  // addresses are read again.
  const { preview, address } = await open('Yalı Sokağı 4')
  await choose(user, /^Müşteri Nermin/, 'cem karaca')
  // The fieldset is locked while the addresses of the new customer are loading. Typing earlier
  // would be lost.
  await waitFor(() => expect(address.closest('fieldset')?.disabled).toBe(false))
  // The address of the customer before must not stay under another name.
  expect(address).toHaveProperty('value', '')
  await user.type(address, 'Yeni Mahalle 5')
  await choose(user, /^Müşteri Cem/, 'nermin')
  await preview.findByRole('combobox', { name: 'Adres' })
  // This customer has a stored address, yet what the user typed wins over it.
  expect(address).toHaveProperty('value', 'Yeni Mahalle 5')

  // The customer brings goods back to a colleague.
  const returnLines = [{ originalLineId: lines[0].id, returnQuantity: 1 }]
  await api.post(`/stock-documents/${id}/create-return`, {
    returnLines,
    returnDate: today(),
    createInvoice: false,
  })
  // The preview still shows 2 pieces although one has gone back, so the invoice is refused and the
  // user is told that the record changed.
  await user.click(preview.getByRole('button', { name: 'Faturayı Onayla ve Oluştur' }))
  await preview.findByText(/^Kayıt bu arada değişti/)
})

test('a count is compared with the stock of now, though the list of choices is older', async () => {
  const service = await signInToDemo()
  // Made by the test itself, which needs it below to refresh the stock without a user's action.
  const queryClient = createQueryClient()
  const user = showScreen('/stock-movements', queryClient)
  const api = clientOf(service, service.demo.people.owner)
  await user.click(await screen.findByRole('tab', { name: 'Düzeltme' }))
  await user.click(await screen.findByRole('button', { name: /^Ürün/ }))
  // Once the option is there, the list of choices is loaded with the stock before the sale that
  // follows.
  await screen.findByRole('option', { name: /Rize/ })
  const { currentStock, unit, purchasePrice } = (await api.get('/products/cay')).data
  const lines = [{ productId: 'cay', quantity: 2, unitPrice: 100 }]
  await api.post('/stock-documents', { documentType: 10, documentDate: today(), lines })
  await user.type(screen.getByRole('combobox', { name: 'Ara' }), 'rize{Enter}')
  // 2 less than the list knows: the stock beside a chosen product is read anew. With 50 in the
  // list, 48 would be shown.
  await screen.findByText(`Mevcut Stok: ${formatStock(currentStock - 2, unit)}`)
  await user.type(screen.getByRole('textbox', { name: /^Açıklama/ }), 'Sayım')
  // A colleague who counts the same shelf has corrected it already.
  await api.post('/stock-documents', { documentType: 13, documentDate: today(), lines })
  await refreshSubjects(queryClient, ['stock'])
  await screen.findByText(`Mevcut Stok: ${formatStock(currentStock - 4, unit)}`)
  // The user has counted against the earlier figure, which changed on the screen meanwhile. The
  // first press therefore books nothing and points to the change.
  await user.click(screen.getByRole('button', { name: 'Düzeltmeyi Kaydet' }))
  await seeChangedFigures()
  // Pressed again with the new figure in view, so now it is booked.
  await user.click(screen.getByRole('button', { name: 'Düzeltmeyi Kaydet' }))
  await screen.findByRole('table', { name: 'Stok Fişleri' })
  const [counted] = (await api.get('/stock-documents?documentType=3')).data.value.items
  // The adjustment starts with a quantity of 1, so its total is one purchase price.
  expect(counted.totalAmount).toBe(purchasePrice)
})

test('an amount below 0 is refused where its sign would mean something else', async () => {
  const { user, service } = await openScreen('/stock-movements')
  await user.click(await screen.findByRole('tab', { name: 'Düzeltme' }))
  await choose(user, /^Ürün/, 'rize')
  // Replaces the content of a field. Without clearing first, the new text would be added to the
  // old.
  const retype = async (field: RegExp, text: string) => {
    await user.clear(screen.getByRole('textbox', { name: field }))
    await user.type(screen.getByRole('textbox', { name: field }), text)
  }
  await retype(/^Miktar/, '-3')
  await retype(/^Açıklama/, 'Sayım')
  await press(user, 'Düzeltmeyi Kaydet')
  // The sign is no way to book goods out: the direction is given by the document type.
  await screen.findByText("Miktar 0'dan büyük olmalıdır")
  await retype(/^Miktar/, '3')
  // The same form goes through with 3, so it was the sign alone that stopped it.
  await user.click(screen.getByRole('button', { name: 'Düzeltmeyi Kaydet' }))
  await screen.findByRole('table', { name: 'Stok Fişleri' })

  cleanup()
  await openScreen('/products', { service })
  await user.click(await screen.findByRole('button', { name: 'Tümünü Pazaryerine Aktar' }))
  await retype(/^Kar Yüzdesi/, '-25')
  await retype(/^KDV Oranı/, '-20')
  await retype(/^Kargo Bedeli/, '-5')
  await press(user, 'Başlat')
  // All three refusals are there after one press, so the check doesn't stop at the first wrong
  // field.
  for (const refusal of ['kar yüzdesi', 'KDV oranı', 'kargo bedeli']) screen.getByText(`Geçerli bir ${refusal} girin.`)
})

test.each([
  ['/warehouses', ['Yeni Depo'], 'Depo Adı'],
  ['/unit-conversions', ['Yeni Çevirme Tanımı'], 'Açıklama (opsiyonel)'],
  ['/products', ['Kategoriler', 'Kategori Öner'], 'Kategori Adı'],
])('%s: Escape keeps a typed text', async (path, steps, label) => {
  const { user } = await openScreen(path)
  // The steps lead to the dialog in their order. The categories are behind a tab, the other steps
  // are buttons.
  for (const name of steps)
    if (name === 'Kategoriler') await user.click(await screen.findByRole('tab', { name }))
    else await press(user, name)
  const field = await screen.findByRole('textbox', { name: label })
  // Escape follows the text at once; a dialog that closed on it would throw the text away.
  await user.type(field, 'Kiler{Escape}')
  expect(screen.getByRole('textbox', { name: label })).toHaveProperty('value', 'Kiler')
})

test('one warehouse is the default, and it can not be deleted', async () => {
  const { user } = await openScreen('/warehouses')
  await user.click(await screen.findByRole('button', { name: 'Yeni Depo' }))
  const form = within(screen.getByRole('dialog', { name: 'Yeni Depo' }))
  await user.type(form.getByRole('textbox', { name: /Depo Adı/ }), 'Kiler')
  await user.type(form.getByRole('textbox', { name: /Depo Kodu/ }), 'd-01i234567')
  await user.click(form.getByRole('checkbox', { name: 'Varsayılan Depo' }))
  await user.click(form.getByRole('button', { name: 'Kaydet' }))
  const row = within(await screen.findByRole('row', { name: /Kiler.*D-01I23456 .*Varsayılan/ }))
  // The default warehouse has no delete button at all, not merely a disabled one.
  expect(row.queryByRole('button', { name: 'Sil' })).toBeNull()
  // The former default offers to become it again, so the mark has moved and isn't held by two.
  within(screen.getByRole('row', { name: /Ana Depo/ })).getByRole('button', { name: 'Varsayılan Yap' })
})

test('a unit is converted into another one, never into itself', async () => {
  const { user } = await openScreen('/unit-conversions')
  await screen.findByText('Litre (Liter)')
  await user.click(screen.getByRole('button', { name: 'Yeni Çevirme Tanımı' }))
  await user.selectOptions(screen.getByRole('combobox', { name: 'Kaynak Birim' }), 'Adet')
  // The target unit hasn't been touched and is still the same as the source, which is refused.
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  await screen.findByText('Kaynak ve hedef birim aynı olamaz')
  await user.selectOptions(screen.getByRole('combobox', { name: 'Hedef Birim' }), 'Kilogram')
  const rate = screen.getByRole('textbox', { name: /Çevirme Oranı/ })
  await user.clear(rate)
  // Typed with a decimal comma, as in Turkish: one eighth, not 125.
  await user.type(rate, '0,125')
  await screen.findByText('Stoktan 1 Adet çıkışında 0,125 Kilogram düşüş olur.')
  await user.click(screen.getByRole('button', { name: 'Oluştur' }))
  await screen.findByText('0,125 Kilogram')
})

test('a product whose stock isn’t tracked is sold in any quantity', async () => {
  const { user, service } = await openScreen('/stock-movements')
  // Changed before the product is chosen on the form, so the choice already knows that its stock
  // isn't tracked.
  await clientOf(service, service.demo.people.owner).put('/products/cay', { trackStock: false })
  await user.click(await screen.findByRole('tab', { name: 'Satışı Yap' }))
  await choose(user, /^Ürün/, 'rize')
  await user.type(screen.getByRole('textbox', { name: 'Miktar' }), '9999')
  // An enabled button is the whole check here; nothing is booked.
  expect(screen.getByRole('button', { name: 'Ekle' })).toHaveProperty('disabled', false)
})

test('products that failed to load are not "none found", and come when the list is opened again', async () => {
  const { user, service } = await openScreen('/stock-movements')
  await user.click(await screen.findByRole('tab', { name: 'Satın Alımı Yap' }))
  service.next.answer(500, {}, '/products')
  await user.click(screen.getByRole('button', { name: /^Ürün/ }))
  // The list says that loading failed. "None found" would make the user enter a product that
  // exists.
  await screen.findByText(/^Liste yüklenemedi/)
  await user.keyboard('{Escape}')
  // Opening the list again asks the service again, and this time the product can be chosen.
  await choose(user, /^Ürün/, 'rize')
  await screen.findByText(/^Mevcut stok/)
})

test('a warehouse is made once though its answer got lost, and edited as a colleague has left it', async () => {
  const { user, service } = await openScreen('/warehouses')
  // Gives all warehouses with this code, so a second one made by the repeated save would show up.
  const stored = () => warehouses(service.demo.restaurant).all.filter(({ code }) => code === 'D009')
  await user.click(await screen.findByRole('button', { name: 'Yeni Depo' }))
  await user.type(screen.getByRole('textbox', { name: 'Depo Adı' }), 'Bodrum')
  await user.type(screen.getByRole('textbox', { name: 'Depo Kodu' }), 'd009')
  // The warehouse is stored, but the form gets no answer and stays open for another try.
  service.next.drop('/warehouses')
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText(LOST_ANSWER)
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  const row = within(await screen.findByRole('row', { name: /^Bodrum/ }))

  // Plays the colleague by writing straight into the service's data. The row on the screen doesn't
  // know this address.
  Object.assign(stored()[0] ?? {}, { address: 'Arka kapı' })
  await user.click(row.getByRole('button', { name: 'Düzenle' }))
  await user.type(await screen.findByRole('textbox', { name: 'Depo Adı' }), ' Kat')
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByRole('row', { name: /^Bodrum Kat/ })
  // The array must match in length too: there is one warehouse, and the edit of its name has kept
  // the colleague's address.
  expect(stored()).toMatchObject([{ address: 'Arka kapı' }])
})

test('goods whose return got no answer go back once, however often it is sent', async () => {
  const { user, service } = await openScreen('/stock-movements')
  const api = clientOf(service, service.demo.people.owner)
  const line = { quantity: 3, unitPrice: 100 }
  const lines = [
    { ...line, productId: 'cay' },
    { ...line, productId: 'bal' },
  ]
  const purchase = { documentType: 1, documentDate: today(), lines }
  const { id, documentNo, lines: booked } = (await api.post('/stock-documents', purchase)).data.value
  const stock = async () => (await api.get('/products/cay')).data.currentStock
  // Read after the purchase, so the differences below come from returns alone.
  const before = await stock()
  await user.selectOptions(await screen.findByRole('combobox', { name: 'Fiş tipi' }), 'Satın Alma')
  const row = within(await screen.findByRole('row', { name: new RegExp(documentNo) }))
  await user.click(row.getByRole('button', { name: 'İade' }))
  const tea = await screen.findByRole('textbox', { name: /^İade miktarı: Rize/ })
  // The press falls into a field that has the focus already.
  tea.focus()
  await user.click(tea)
  // The 1 has to replace the 3 in the field. Added behind it, 31 would be capped and all the tea
  // would go back.
  await user.keyboard('1')
  // A colleague takes the same goods back from the customer's table.
  const returnLines = [{ originalLineId: booked[0].id, returnQuantity: 1 }]
  const details = { returnDate: today(), createInvoice: false }
  await api.post(`/stock-documents/${id}/create-purchase-return`, { returnLines, ...details })
  // The colleague's return isn't on this screen yet. The press sends nothing and brings the new
  // history instead.
  await user.click(screen.getByRole('button', { name: 'İadeyi Onayla' }))
  await screen.findByText('Önceki İadeler')
  // Just the colleague's piece is gone.
  expect(await stock()).toBe(before - 1)
  // A press that follows too soon is taken for a double click, so the test waits until the next
  // one counts.
  await wait(SECOND_PRESS_MS)

  service.next.drop('/stock-documents/')
  await user.click(screen.getByRole('button', { name: 'İadeyi Onayla' }))
  await screen.findByRole('alert')
  // Sent unchanged after a lost answer, this is the same return and not another.
  await user.click(screen.getByRole('button', { name: 'İadeyi Onayla' }))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // One piece by the colleague and one by the user. Booked twice, it would be 3.
  expect(await stock()).toBe(before - 2)

  // The rest goes back without an answer too. Changed by a reason, it would be one more return.
  await user.click(row.getByRole('button', { name: 'İade' }))
  const reason = await screen.findByRole('textbox', { name: /^İade Nedeni/ })
  service.next.drop('/stock-documents/')
  await user.click(screen.getByRole('button', { name: 'İadeyi Onayla' }))
  await screen.findByRole('alert')
  // The new reason makes the request differ from the lost one, so it can't pass as its repetition.
  await user.type(reason, 'Kırık')
  await user.click(screen.getByRole('button', { name: 'İadeyi Onayla' }))
  // The lost return had been booked after all. The dialog finds nothing left to return and says
  // so.
  await screen.findByText(/tamamı iade edilmiş/)
})

test('a buyer’s return that a colleague has accepted meanwhile isn’t undone by a rejection', async () => {
  const { user, service } = await openScreen('/stock-movements')
  const api = clientOf(service, service.demo.people.owner)
  const [{ id, documentNo }] = (await api.get('/stock-documents?status=0')).data.value.items
  await user.selectOptions(await screen.findByRole('combobox', { name: 'Durum' }), 'Taslak')
  const row = within(await screen.findByRole('row', { name: new RegExp(documentNo) }))
  // The colleague accepts while the row on the screen is still a draft and offers the rejection.
  await api.post(`/stock-documents/${id}/confirm`, {})
  await user.click(row.getByRole('button', { name: 'Reddet' }))
  await user.click(within(screen.getByRole('alertdialog')).getByRole('button', { name: 'Reddet' }))
  // The status is read again before the rejection is sent, and it is no longer a draft.
  await screen.findByText(/^Kayıt bu arada değişti/)
  // Still confirmed: no cancellation reached the return.
  expect((await api.get(`/stock-documents/${id}`)).data.value.statusName).toBe('Onaylı')
})
