/*
 * Follows an online shop from the seller's side: an order that is paid, delivered and returned in
 * two parts, a payout account that opens card payment, and a catalogue. The pages do the seller's
 * part, while functions of the service play the shopper and the platform. The tests share one
 * service, and the second one works as another business's owner. Stock and balance are read from
 * the service, so that a message on the screen alone doesn't pass for success.
 */
import { expect, test } from 'vitest'
import { PayoutAccountStatus } from '../renderer/services/enums/store'
import { DEMO_SHOP, shopLines } from '../stand-ins/service/demo/store'
import { platformDecides } from '../stand-ins/service/features/store/payoutAccount'
import { shopperAsksForReturn } from '../stand-ins/service/features/store/returnRequests'
import { shopperOrders, shopperPays } from '../stand-ins/service/features/store/shopOrders'
import { stockOf } from '../stand-ins/service/ledger'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { openOffice } from './office'
import { button, dialog, goTo, photo, see } from './steps'

const service = createService({ log: () => {} })
const open = openOffice(service)
const { restaurant, salon, people } = service.demo
const api = clientOf(service, people.owner)

test('an order that partly comes back', async () => {
  const page = await open(people.owner.email, '/online-orders')
  const lines = shopLines(restaurant, { [DEMO_SHOP.soap]: 2, [DEMO_SHOP.pasta]: 4 })
  // Ordered while the page is already open, so the row has to appear without a reload.
  const order = shopperOrders(service, restaurant, lines, { card: true, code: 'HOSGELDIN' })
  const row = page.getByRole('row').filter({ hasText: order.orderNo })
  await see(row, 'Online Ödeme Bekleniyor')
  await button(row, 'Onayla').click()
  // An approval before the card payment has arrived must tell the seller so. The steps after
  // `shopperPays` then go through.
  await see(page, /^Bu siparişin online \(kart\) ödemesi henüz alınmadı\./)

  shopperPays(restaurant, order)
  await button(row, order.orderNo).click()
  const detail = dialog(page, 'Online Sipariş Detayı')
  await see(detail, 'Online Ödendi')
  // A step's button has to appear before it can be pressed, so each press also waits for the step
  // before it.
  for (const step of ['Onayla', 'Gönder', 'Teslim Edildi']) await button(detail, step).click()
  await button(page.getByRole('alertdialog'), 'Teslim Edildi').click()
  await see(page, 'Sipariş teslim edildi olarak işaretlendi')
  await button(detail, 'Kapat').last().click()

  // Asks for two pieces of the named product: all of the 2 soaps, but only half of the 4 packs of
  // pasta.
  const sendBack = (productName = '') => {
    shopperAsksForReturn(restaurant, order, { [productName]: 2 })
    return goTo(page, '/order-return-requests')
  }
  const approval = dialog(page, 'Talebi onayla')
  const soap = () => stockOf(restaurant, order.lines[0]?.productId ?? '')
  const account = async () => (await api.get(`/customers/${order.customerId}`)).data.balance
  // Noted after the delivery and before any return, so that later differences come from the
  // returns alone.
  const [soapsLeft, owed] = [soap(), await account()]
  const openRequest = () =>
    button(page.getByRole('listitem').filter({ hasText: order.orderNo }), 'Onayla')
      .first()
      .click()
  await sendBack(order.lines[0]?.productName)
  await openRequest()
  await button(approval, 'Yalnız müşterinin talep ettiği satırlar').click()
  await see(approval, '1 satır seçili — KISMİ iade.')
  // Kept as text and compared with the payout list below, so that the estimate and the actual
  // refund must agree without an amount written here.
  const estimate = await approval.getByText('Tahmini iade:').locator('strong').innerText()
  await button(approval, 'Kısmi İadeyi Onayla').click()
  await see(page, 'Kısmi iade onaylandı; seçilen satırlar için müşteriye iade başlatıldı.')

  // The money is refunded automatically, but the goods are taken back by hand.
  await goTo(page, '/stock-movements')
  await button(page.getByRole('row').filter({ hasText: 'Ece Vural' }).first(), 'İade').click()
  const goods = dialog(page, 'Müşteri İadesi')
  // Everything is deselected first, so that only the line filled in next goes back into stock.
  await button(goods, 'Seçimi Kaldır').click()
  await goods
    .getByLabel(/^İade miktarı/)
    .first()
    .fill('2')
  await button(goods, 'İadeyi Onayla').click()
  await see(page, 'İade işlemi başarıyla tamamlandı!')
  // The two soaps are back in stock, and the customer owes the same as before: neither the refund
  // nor the return of the goods may shift the balance.
  expect([soap(), await account()]).toEqual([soapsLeft + 2, owed])

  await goTo(page, '/settings')
  await button(page, /^Pazaryeri Ödeme Hesabı/).click()
  const payouts = dialog(page, 'Pazaryeri Ödeme Hesabı')
  await payouts.getByRole('tab', { name: 'Ödemeler & Aktarımlar' }).click()
  const payment = payouts.getByRole('row').filter({ hasText: order.orderNo })
  await see(payment, 'Kısmi iade')
  await see(payment, `Müşteriye iade edilen: ${estimate}`)
  await button(payouts, 'Kapat').click()

  await sendBack(order.lines[1]?.productName)
  await button(page, 'Yenile').click()
  await openRequest()
  // The shopper asked for two packs of pasta, but the seller may refund all that is left of the
  // order.
  await button(approval, 'Kalan tümü (tam iade)').click()
  await see(approval, /^Kalan tüm satırlar seçili — /)
  await button(approval, 'Onayla').click()
  await see(page, 'Talep onaylandı.')
  // The full refund moves no goods and no balance either: the stock is still up by 2, not by 4.
  expect([soap(), await account()]).toEqual([soapsLeft + 2, owed])
  await goTo(page, '/online-orders')
  await see(row, 'İade Edildi')
  await goTo(page, '/shop-discount-codes')
  await button(page, 'HOSGELDIN kullanım geçmişi').click()
  const use = dialog(page, /HOSGELDIN$/)
    .getByRole('row')
    .filter({ hasText: order.orderNo })
  // The use of the code is taken back once the whole order has been refunded.
  await see(use, 'Geri alındı')
})

test('card payment is switched on once the payout account is approved', async () => {
  const page = await open(people.salonOwner.email, '/settings')
  const openCheckout = () => button(page, /^E-ticaret Kargo & Online Ödeme/).click()
  const checkout = dialog(page, 'E-ticaret Kargo & Online Ödeme')
  await openCheckout()
  await see(checkout, /önce Sistem Ayarları → Pazaryeri Ödeme Hesabı'ndan IBAN/)
  await button(checkout, 'Kapat').click()

  await button(page, /^Pazaryeri Ödeme Hesabı/).click()
  const account = dialog(page, 'Pazaryeri Ödeme Hesabı')
  await account.getByLabel(/^Hesap sahibi ünvanı/).fill('Deniz Güzellik Ltd. Şti.')
  await account.getByText('Şirket (VKN)').click()
  // The last digit is 7 where the valid number below has 6, so the check digits 33 no longer fit.
  // The message names this, not the missing "TR".
  await account.getByLabel(/^IBAN/).fill('33 0006 1005 1978 6457 8413 27')
  await see(account, /^IBAN geçersiz — kontrol basamağı tutmuyor\./)
  await account.getByLabel(/^IBAN/).fill('TR33 0006 1005 1978 6457 8413 26')
  await account.getByLabel(/^Vergi Kimlik Numarası/).fill('1111111114')
  await account.getByText(/ve kabul ediyorum/).click({ position: { x: 5, y: 5 } })
  const password = account.getByLabel(/mevcut şifreniz/)
  const save = button(account, 'Ödeme Hesabını Kaydet')
  await password.fill('yanlis')
  await save.click()
  await see(page, /^Şifre doğrulanamadı\./)
  // A wrong password must cost the user only the password: the IBAN stays, and the password field
  // is emptied.
  await expect.poll(() => account.getByLabel(/^IBAN/).inputValue()).toMatch(/1326$|26$/)
  await expect.poll(() => password.inputValue()).toBe('')
  await password.fill(people.salonOwner.password)
  await save.click()
  await see(page, 'Ödeme hesabı kaydedildi. Hesap onaylanana kadar aktarım yapılmaz.')
  await button(account, 'Kapat').click()

  // Changed directly in the service, so the page has to learn of the approval when the dialog is
  // opened again.
  platformDecides(salon, PayoutAccountStatus.Approved)
  await openCheckout()
  const online = checkout.getByRole('switch')
  await online.click()
  const disclosure = dialog(page, /Bilgilendirmesi$/)
  await see(disclosure, 'Okudum, onaylıyorum')
  // Closing the disclosure without consent must leave card payment off. The dialog has to be gone
  // before the switch is read, as its state could still change until then.
  await page.keyboard.press('Escape')
  await disclosure.waitFor({ state: 'detached' })
  await expect.poll(() => online.getAttribute('aria-checked')).toBe('false')
  await online.click()
  await disclosure.getByText('Okudum, onaylıyorum').click()
  await button(disclosure, 'Onayla ve Devam Et').click()
  await checkout.getByLabel(/^Kargo ücreti/).fill('49,90')
  // The dot separates thousands: this is 1500 lira and not one and a half, as the summary
  // "1.500,00 TL" confirms.
  await checkout.getByLabel(/^Ücretsiz kargo eşiği/).fill('1.500')
  await see(checkout, 'Kargo 49,90 TL; 1.500,00 TL ve üzeri siparişlerde ücretsiz')
  await button(checkout, 'Kaydet').click()
  await checkout.waitFor({ state: 'detached' })
  // Opened again to show the saved state rather than what was left in the form.
  await openCheckout()
  await see(checkout, 'Online ödeme şu an müşterilere gösteriliyor.')
})

test('a catalogue is filled, sorted, designed and saved as a file', async () => {
  const page = await open(people.owner.email, '/katalog')
  await button(page, 'Yeni Katalog').click()
  await dialog(page, 'Yeni Katalog').getByLabel('Katalog Adı').fill('Bahar')
  await button(dialog(page, 'Yeni Katalog'), 'Oluştur').click()
  const card = page.getByRole('listitem').filter({ hasText: 'Bahar' })
  await card.getByRole('link', { name: 'Düzenle' }).click()

  const item = dialog(page, 'Yeni Ürün Kalemi')
  // Leaves the dialog open with the product chosen, so that the caller can add more before saving.
  const addItem = async (name: string) => {
    await button(page, 'Yeni Kalem').click()
    await item.getByLabel('Ürün Bağlantısı').fill(name)
    await button(item, new RegExp(`^${name}`)).click()
  }
  await addItem('Ihlamur')
  const chooser = item.getByLabel('Medya', { exact: true })
  await chooser.setInputFiles(await photo(page, 'ihlamur.jpg'))
  // The first upload must be finished before the same field is given the next file.
  await see(page, 'Medya yüklendi')
  // The content is just a short text, so the file must be taken for a video by its name or type.
  await chooser.setInputFiles({ name: 'ihlamur.mp4', mimeType: 'video/mp4', buffer: Buffer.from('film') })
  await see(item, 'Video')
  await button(item, 'Satır Ekle').click()
  await item.getByLabel('Özellik 1').selectOption({ label: 'Boy (cm)' })
  await item.getByLabel('Değer 1').fill('2')
  await button(item, 'Kaydet').click()
  await item.waitFor({ state: 'detached' })
  await see(page, '2 medya · 1 teknik özellik')
  await addItem('Makarna')
  await button(item, 'Kaydet').click()
  await item.waitFor({ state: 'detached' })

  const name = page.getByLabel('Katalog Adı')
  // Typed but not saved. Moving an item and changing the template both update the catalogue, and
  // neither may put the old name back into the field.
  await name.fill('Bahar ve')
  await button(page, /^Yukarı taşı: Makarna/).click()
  await expect
    .poll(() =>
      page
        .getByRole('button', { name: /^Yukarı taşı/ })
        .first()
        .getAttribute('aria-label'),
    )
    .toMatch(/Makarna/)
  await expect.poll(() => name.inputValue()).toBe('Bahar ve')

  await button(page, /^Şablon/).click()
  const picker = dialog(page, 'Katalog Şablonu Seç')
  await button(picker, /^Lüks Koyu/).click()
  await see(page, 'Şablon güncellendi')
  await button(picker, 'Gerçek içerik').click()
  // The preview has a document of its own, which locators of the page don't reach into.
  const preview = picker.frameLocator('iframe')
  await preview.getByText(/^Ihlamur/).waitFor()
  await preview.getByText('Lüks Koyu').waitFor()
  await button(picker, 'Kapat').last().click()
  await expect.poll(() => name.inputValue()).toBe('Bahar ve')

  // Starts listening before the press and is awaited only after it, or a quick download could be
  // missed.
  const download = page.waitForEvent('download')
  await button(page, 'PDF İndir').click()
  // The file is named after the new text in the field, with an underscore for the space.
  expect((await download).suggestedFilename()).toBe('Bahar_ve.pdf')
})
