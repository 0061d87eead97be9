/*
 * Plays the administrators of a marketplace: a payment goes from hold to transfer to refund, a
 * product is refused and later approved, and a bazaar gets its scene and hotspots. The tests share
 * one service. Several people have pages open side by side, so one person's change meets another's
 * outdated view. What happens outside these pages, such as a shopper's payment, the payment
 * provider's report or the passing of days, is done directly on the service's data.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Locator, Page } from 'playwright-core'
import { expect, onTestFinished, test } from 'vitest'
import { dayIn, daysAgo } from '../stand-ins/service/days'
import { SELLERS } from '../stand-ins/service/demo/marketplace'
import { shopLines } from '../stand-ins/service/demo/store'
import { sceneFiles, sceneViewerPlaces } from '../stand-ins/service/features/bazaars/administration'
import { bazaars } from '../stand-ins/service/features/bazaars/bazaars'
import { provider } from '../stand-ins/service/features/payouts/provider'
import { products } from '../stand-ins/service/features/products/products'
import { shopperOrders, shopperPays } from '../stand-ins/service/features/store/shopOrders'
import { act } from '../stand-ins/service/features/trade/orders'
import { ownersOf, tenants } from '../stand-ins/service/people'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { openOffice } from './office'
import { button, chooseFrom, dialog, goTo, see } from './steps'

const service = createService({ log: () => {} })
const open = openOffice(service)
const { restaurant, people } = service.demo
/**
 * Confirmations have the role `alertdialog`, which keeps them apart from the dialogs they open
 * over, even where both have a button of the same name.
 */
const question = (page: Page) => page.getByRole('alertdialog')

test('a payment reaches its seller, and a refund afterwards becomes a debt', async () => {
  const seller = tenants(service).getBy({ name: SELLERS.home })
  const admin = clientOf(service, people.admin)
  // Releases all other due payments first: the run below is about one payment.
  await admin.post('/admin/marketplace/jobs/release/run')
  const order = shopperOrders(service, seller, shopLines(seller, { Ahşap: 10 }), { card: true })
  const payment = shopperPays(seller, order, { paidAt: daysAgo(25) })
  for (const step of ['approve', 'ship', 'deliver'] as const) act(service, seller, order.id, step)
  // Paid 25 days ago and delivered 20 days ago, the payment has waited long enough, yet it stays
  // on hold until the release job runs below. The date is set after the steps so that the step
  // "deliver" can't replace it.
  order.deliveredDate = dayIn(-20)

  const page = await open(people.admin.email, '/admin/marketplace-accounts')
  // Opened while transfers are running and not reloaded afterwards: it is saved further down, when
  // a colleague has already stopped them.
  const settings = await open(people.admin.email, '/admin/marketplace-settings')
  const colleague = await open(people.adminColleague.email, '/admin/marketplace-settings')
  await see(settings, 'Satıcı transferleri: Çalışıyor')
  await button(page, SELLERS.home).click()
  const account = dialog(page, /ödeme hesabı$/)
  await button(account, 'Onayla').click()
  await button(account, 'Devam').click()
  await button(question(page), 'Onayla').click()
  await see(page, 'Hesap onaylandı')
  await button(account, 'Kapat').click()

  await goTo(page, '/admin/marketplace-payments')
  const tab = (name: string) => page.getByRole('tab', { name }).click()
  const row = page.getByRole('row').filter({ hasText: order.orderNo })
  await page.getByLabel(/tam eşleşme/).fill(order.orderNo)
  await see(row.filter({ hasText: SELLERS.home }), 'Blokede (Bekleme Süresinde)')
  await tab('Arka Plan İşleri')
  await button(page, 'Serbest bırakma (bekleme süresi dolanlar)').click()
  await button(question(page), 'Çalıştır').click()
  // Exactly one record, because the run at the start of the test has already released the others
  // that were due.
  await see(page, /: 1 kayıt işlendi$/)
  await tab('Ödemeler')
  await row.filter({ hasText: SELLERS.home }).getByRole('button').first().click()
  const detail = dialog(page, /^Ödeme — /)
  await see(detail, 'Aktarıma Hazır')
  // Carries out one action in the payment dialog: choose it, fill in its own fields if `fill` is
  // given, state a reason, confirm. It doesn't wait for the outcome, since some calls are meant to
  // fail; the caller checks the message.
  const run = async (action: string, fill?: (within: Locator) => Promise<unknown>) => {
    await button(detail, action).click()
    await fill?.(detail)
    await detail.getByLabel(/^Gerekçe/).fill('Panelde kontrol edildi')
    await button(detail, 'Devam').click()
    await button(question(page), 'Onayla ve uygula').click()
  }
  // The transfer isn't offered until the provider's fee has been entered, which the next step
  // does.
  await expect.poll(() => button(detail, 'Şimdi aktar').count()).toBe(0)
  await run('PayTR ücretini gir', within => within.getByLabel(/işlem ücreti/).fill('12,40'))
  await see(page, 'PayTR ücretini gir: işlem tamamlandı')

  await button(colleague, 'Transferleri Durdur').click()
  await button(question(colleague), 'Durdur').click()
  await see(colleague, 'Transferler DURDURULDU')
  // This page still dates from before the stop. Saving another setting from it must not start the
  // transfers again, and the refused transfer below shows that it didn't.
  await settings.getByLabel(/ücret oranı bilgi metni/).fill('%2,79 + KDV')
  await button(settings, 'Kaydet').click()
  await button(question(settings), 'Kaydet').click()
  await see(settings, 'Pazaryeri ayarları kaydedildi')
  await run('Şimdi aktar')
  await see(page, /^Transferler acil durdurma anahtarıyla durdurulmuş — /)

  await button(colleague, 'Transferleri Yeniden Başlat').click()
  await button(question(colleague), 'Başlat').click()
  await see(colleague, 'Transferler yeniden başlatıldı')
  await run('Şimdi aktar')
  await see(detail, 'Aktarım Talimatı Verildi')
  // The provider reports the latest attempt as paid. The open dialog shows this once it is
  // refreshed.
  provider(service).reports(payment.attempts.at(-1)?.transId ?? '', 'paid')
  await button(detail, 'Yenile').click()
  // Anchored at both ends, so that a longer text containing the word doesn't pass.
  await see(detail, /^Aktarıldı$/)
  // The administrator's dialog and the seller's own list must agree on the net amount. The number
  // from the service is written the Turkish way with at least two decimals: 1234.5 would become
  // "1.234,50 ₺".
  const net = await detail.getByText('Satıcıya net').locator('xpath=following-sibling::*').innerText()
  const { items } = (await clientOf(service, ownersOf(service, seller)[0]).get('/marketplace-payout/payments')).data
  const own = items.find(({ id }: { id: string }) => id === payment.id)
  expect(net).toBe(`${own.net.toLocaleString('tr-TR', { minimumFractionDigits: 2 })} ₺`)

  // The provider leaves the next request unanswered, so nobody knows whether the money went back.
  // The refund must then no longer be offered, as a second one could pay twice; the administrator
  // settles the result by hand instead.
  provider(service).next('isSilent')
  await run('PayTR iadesi yap', within => button(within, 'Tamamı').click())
  await see(page, /^İade sonucu bilinmiyor — /)
  await button(detail, 'İade sonucunu çöz').waitFor()
  await expect.poll(() => button(detail, 'PayTR iadesi yap').count()).toBe(0)
  await run('İade sonucunu çöz', within => within.getByText('İade edildi (PayTR panelinde iade görünüyor)').click())
  await see(page, 'İade sonucunu çöz: işlem tamamlandı')
  // Read before the dialog closes. The seller had already received the money, so the same amount
  // has to appear among the balances the seller owes.
  const refunded = await detail.getByText('İade edilen').locator('xpath=following-sibling::*').innerText()
  await button(detail, 'Kapat').click()
  await tab('Mahsup Bakiyeleri')
  await see(page.getByRole('button', { name: new RegExp(SELLERS.home) }), refunded)
})

test('a product is refused and comes back', async () => {
  const owner = await open(people.owner.email, '/products')
  const admin = await open(people.admin.email, '/admin/product-approvals')
  const row = owner.getByRole('row').filter({ hasText: 'Vişne Likörü' })
  await button(owner, 'Yeni Ürün').click()
  await owner.getByLabel('Ürün Adı').fill('Vişne Likörü')
  await owner.getByLabel('Açıklama').fill('Alkol %20')
  await chooseFrom(owner, 'Kategori', 'gıda')
  await owner.getByRole('textbox', { name: 'Alış Fiyatı', exact: true }).fill('80')
  await button(owner, 'Kaydet').click()
  await see(owner, 'Online satışta yayınlanmadan önce platform onayından geçecek.')

  const refresh = () => button(admin, 'Yenile').click()
  await button(admin, new RegExp(`^${restaurant.name}`)).click()
  // Matches on "Vişne", the part of the name that survives both renamings below. An enclosing list
  // item would contain the text as well, and `last()` takes the last match in the page's order.
  const item = admin.getByRole('listitem').filter({ hasText: 'Vişne' }).last()
  const search = admin.getByLabel('Kalem ara')
  await search.fill('Vişne')
  await see(item, '⚠ Alkol')
  await button(item, 'Reddet').click()
  const refusal = dialog(admin, 'Reddet')
  await refusal.getByRole('textbox').fill('Alkollü içkiler internetten satılamaz.')
  await button(refusal, 'Devam').click()
  await button(question(admin), 'Onayla ve gönder').click()
  await see(admin, /^1 kalem reddedildi \/ yayından kaldırıldı — /)

  // Finds the row by the old name and waits until the service has the new one. Without that wait
  // the administrator's refresh could still fetch the old product.
  const rewrite = async (before: string, name: string) => {
    await button(owner.getByRole('row').filter({ hasText: before }), 'Düzenle').click()
    await owner.getByLabel('Ürün Adı').fill(name)
    await owner.getByLabel('Açıklama').fill('Alkolsüz, 500 ml')
    await button(owner, 'Kaydet').click()
    await expect.poll(() => products(restaurant).all.some(product => product.name === name)).toBe(true)
  }
  await owner.getByRole('searchbox', { name: 'Ürün ara' }).fill('Vişne')
  // Leaving the page and coming back loads the products again, with the refusal in them; the
  // search has to be filled in anew.
  await goTo(owner, '/dashboard')
  await goTo(owner, '/products')
  await owner.getByRole('searchbox', { name: 'Ürün ara' }).fill('Vişne')
  await see(row, 'Ret gerekçesi: Alkollü içkiler internetten satılamaz.')
  await rewrite('Vişne Likörü', 'Vişne Şurubu')
  await refresh()
  await see(item, 'Vişne Şurubu')
  // No refresh follows this second renaming, so the administrator still looks at "Vişne Şurubu".
  // The first approval must therefore be skipped, and the second is given after the new name has
  // appeared.
  await rewrite('Vişne Şurubu', 'Vişne Şerbeti')
  // "Alkolsüz" in the description still makes an approval necessary.
  const approve = async () => {
    await button(item, 'Onayla').click()
    await button(question(admin), 'Onayla').click()
  }
  await approve()
  await see(admin, /^1 kalem siz incelerken DEĞİŞTİĞİ için atlandı — /)
  await see(item, 'Vişne Şerbeti')
  await approve()
  await see(admin, '1 kalem onaylandı.')
})

test('a bazaar gets its scene and its hotspots', async () => {
  const page = await open(people.admin.email, '/admin/bazaars')
  const before = bazaars(service).all.length
  await button(page, 'Yeni Çarşı Oluştur').click()
  const editor = dialog(page, 'Yeni Çarşı Oluştur')
  await editor.getByRole('textbox', { name: 'Ad', exact: true }).fill('Sahaflar Bedesteni')
  await editor.getByLabel('Şehir').selectOption('İstanbul')
  // 20 × 1024 × 1024 makes 20,971,520 bytes; the stored scene must have exactly this size at the
  // end.
  const size = 20 * 1024 * 1024
  const folder = mkdtempSync(join(tmpdir(), 'scene-'))
  const scan = join(folder, 'bedesten.ply')
  writeFileSync(scan, Buffer.alloc(size, 7))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  await editor.getByLabel('Splat Dosyası', { exact: true }).setInputFiles(scan)
  // The storage refuses one request, so the first attempt fails. The second press works with the
  // form as it stands, and the count of `before + 1` shows that the failure left no extra bazaar
  // behind.
  service.next.answer(403, {}, '/scene-storage')
  await button(editor, 'Oluştur').click()
  await see(editor, 'Çarşı oluşturulurken bir hata oluştu.')
  await button(editor, 'Oluştur').click()
  await see(page, 'Çarşı oluşturuldu.')
  expect(bazaars(service).all.length).toBe(before + 1)
  expect(sceneFiles(service).all.at(-1)).toMatchObject({ bytes: size, isComplete: true })

  const bazaar = bazaars(service).all.at(-1)
  if (!bazaar) throw new Error('No bazaar')
  const row = page.getByRole('row').filter({ hasText: bazaar.name })
  await see(row, 'Sırada bekliyor')
  // Moves the queueing a day back instead of waiting for the scene to be processed.
  bazaar.sceneQueuedAt = daysAgo(1)
  await button(page, 'Yenile').click()
  await see(row, 'Hazır')

  const hotspots = dialog(page, 'Hotspot Yönetimi')
  const card = hotspots.getByRole('listitem')
  await button(row, 'Hotspot Yönetimi').click()
  await button(hotspots, 'Yeni Hotspot').click()
  await hotspots.getByLabel('Mağaza ara').fill('Ihlamur')
  await card.getByLabel('Mağaza').selectOption({ value: restaurant.id })
  await card.getByLabel('X (m)').fill('-12.5')
  // A second hotspot for the same shop arrives from the scene viewer while this dialog is open
  // with its own unsaved one. Saving must keep both.
  sceneViewerPlaces(service, bazaar.id, restaurant.id, { label: 'Sahneden' })
  await button(hotspots, 'Kaydet').click()
  await see(page, 'Hotspotlar kaydedildi.')
  await button(row, 'Hotspot Yönetimi').click()
  await card.nth(1).waitFor()
  const positions = await Promise.all([0, 1].map(index => card.nth(index).getByLabel('X (m)').inputValue()))
  // Sorted as text, "-12.5" comes before "2.5", so the order of the cards doesn't matter.
  expect(positions.sort()).toEqual(['-12.5', '2.5'])
})
