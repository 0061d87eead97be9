/*
 * Takes one order the whole way in the running program: connect a marketplace, match its products,
 * pull the order, send stock back, hand the order to cargo and print its label. Each stage uses
 * what the previous ones left behind, so their order matters. On the way the service drops or
 * refuses answers on purpose, and counts of its records show whether a repeated request did its
 * work twice. A receipt printer and a print agent run beside it and record the jobs they get.
 */
import { expect, onTestFinished, test } from 'vitest'
import { PrintAgent } from '../stand-ins/printAgent/agent'
import { startReceiptPrinter } from '../stand-ins/printer/receiptPrinter'
import { shipments } from '../stand-ins/service/features/cargo/shipments'
import { listings, mappingsOf } from '../stand-ins/service/features/marketplaces/catalogue'
import { connections } from '../stand-ins/service/features/marketplaces/connections'
import { customerBuys } from '../stand-ins/service/features/marketplaces/orders'
import { printers } from '../stand-ins/service/features/printers/printers'
import { products } from '../stand-ins/service/features/products/products'
import { stockOf } from '../stand-ins/service/ledger'
import { startProgram } from './program'
import { button, dialog, goTo, LOST_ANSWER, see, signIn } from './steps'

// 240,000 ms are four minutes for the single long run.
test('an order from a marketplace to the parcel', { timeout: 240_000 }, async () => {
  const printer = await startReceiptPrinter()
  const { page, server } = await startProgram()
  const { service } = server
  const { restaurant, people } = service.demo
  // Points the service's printer at the one started here, so that its jobs can be read below.
  printers(restaurant).getBy({ name: 'Kasa' }).port = printer.port
  // Playwright dismisses the browser's own questions when nobody listens, which would cancel the
  // steps that ask for confirmation.
  page.on('dialog', question => question.accept())
  await signIn(page, people.owner.email)
  await button(page, 'Restoran').click()
  await page.getByRole('heading', { name: 'Restoran Modu' }).waitFor()
  await goTo(page, '/cargo')
  await see(page, 'Kargo Yönetimi')

  await goTo(page, '/marketplace-integrations')
  await button(page, 'Yeni Bağlantı').click()
  const form = dialog(page, 'Yeni Pazaryeri Bağlantısı')
  await form.getByLabel('Platform').selectOption('Demo / Test')
  // The sandbox choice goes away for this platform; waiting for that lets the form settle before
  // it is submitted.
  await form.getByLabel('Sandbox / Test ortamı').waitFor({ state: 'detached' })
  await button(form, 'Oluştur').click()
  await see(form, 'Bağlantı adı zorunludur')
  await form.getByLabel('Bağlantı Adı').fill('Yeni Tezgâh')
  // Each answer gets lost and the user presses again, but everything happens only once.
  const count = connections(restaurant).all.length
  service.next.drop('/marketplace/connections')
  await button(form, 'Oluştur').click()
  await form.getByRole('alert').waitFor()
  await button(form, 'Oluştur').click()
  await see(page, 'Bağlantı oluşturuldu')
  expect(connections(restaurant).all).toHaveLength(count + 1)
  const shop = page.getByRole('listitem').filter({ hasText: 'Yeni Tezgâh' })
  for (const text of ['Sahte veri', 'Hiç', 'Senkronize edilmedi']) await see(shop, text)
  const connection = connections(restaurant).all.at(-1)
  if (!connection) throw new Error('Nothing is connected')

  await button(shop, 'Ürün Eşleştirmeleri').click()
  const mapping = dialog(page, 'Ürün Eşleştirmeleri')
  await mapping.getByRole('tab', { name: 'Pazaryerinden İçe Aktar' }).click()
  await button(mapping, 'Pazaryerinden Ürünleri Çek').click()
  const tea = mapping.getByRole('row').filter({ hasText: 'Barkod eşleşti' }).first()
  await tea.getByRole('checkbox', { checked: true }).waitFor()
  await tea.getByRole('button', { name: /^Eşleşen ürünümüz, Rize Çayı 1 kg: Rize Çayı/ }).waitFor()
  // One refusal with 503: the page has to try again by itself, and the second of its three
  // attempts succeeds without another press.
  service.next.answer(503, {}, `/marketplace/connections/${connection.id}/mappings/match-all`)
  await button(mapping, 'Tümünü Eşleştir').click()
  await see(mapping, 'Yeniden deneniyor… (2/3)')
  await see(mapping, 'Eşleştirme tamamlandı')
  await button(mapping, /Eşleşmeyen Ürünü Yeni Olarak Oluştur$/).click()
  const creation = dialog(page, 'Eşleşmeyen Ürünleri Yeni Olarak Oluştur')
  // Clears the preselection first, so that exactly one product is created and the button's count
  // reads 1.
  await button(creation, 'Tümünü Kaldır').click()
  await creation.getByRole('checkbox').first().check()
  const productCount = products(restaurant).all.length
  service.next.drop(`/marketplace/connections/${connection.id}/mappings/create-products`)
  await button(creation, 'Yeni Ürün Olarak Oluştur (1)').click()
  await creation.getByRole('alert').waitFor()
  await button(creation, 'Yeni Ürün Olarak Oluştur (1)').click()
  await see(page, '1 ürün oluşturuldu, 1 eşleştirme yapıldı')
  expect(products(restaurant).all).toHaveLength(productCount + 1)
  const created = products(restaurant).all.at(-1)?.name ?? ''
  await button(mapping, 'Kapat').click()

  // More than 20 in stock leaves plenty after the sale of two, so the order can't run the product
  // out.
  const mapped = mappingsOf(restaurant, connection.id).find(({ productId }) => stockOf(restaurant, productId) > 20)
  if (!mapped) throw new Error('Nothing is mapped')
  const { productId } = mapped
  const productName = products(restaurant).get(productId).name
  const before = stockOf(restaurant, productId)
  const listing = listings(restaurant).get(mapped.platformProductId)
  // Two pieces at 149.9 make 299.8, which the pulled orders show as "299,8 ₺" and the order page
  // as "₺299,80".
  const order = customerBuys(restaurant, connection, [{ listing, quantity: 2, unitPrice: 149.9 }])
  await button(shop, 'Siparişleri Çek').click()
  await see(page, '1 yeni sipariş çekildi')
  const pulled = dialog(page, 'Çekilen Siparişler')
  await see(pulled, '299,8 ₺')
  expect(stockOf(restaurant, productId)).toBe(before - 2)
  await button(pulled, 'Kapat').last().click()
  // A second pull must not bring the same order again, as that would take its two pieces from
  // stock twice.
  await button(shop, 'Siparişleri Çek').click()
  await see(page, 'Bu çekimde yeni sipariş bulunamadı.')
  await button(pulled, 'Kapat').last().click()

  await button(shop, 'Senkronize Et').click()
  const sync = dialog(page, /^Senkronizasyon Önizleme/)
  const row = sync.getByRole('row').filter({ hasText: productName })
  await see(row, 'Evet')
  await row.getByRole('checkbox').check()
  await button(sync, 'Seçilenleri Senkronize Et (1)').click()
  await see(row, 'edildi')
  // Just one cell says so: the rows that weren't ticked were left alone.
  await expect.poll(() => sync.getByRole('cell', { name: 'edildi' }).count()).toBe(1)
  await button(sync, 'Kapat').last().click()

  await goTo(page, '/marketplace-orders')
  const line = page.getByRole('row').filter({ hasText: order.orderNumber ?? '' })
  await see(line, '₺299,80')
  const parcels = shipments(restaurant).all.length
  // The service creates the parcel but its answer gets lost. Here nobody presses again: the row
  // has to show the transfer by itself, and there must be one parcel more.
  service.next.drop(`/marketplace/orders/${order.id}/push-to-cargo`)
  await button(line, 'Kargoya Aktar').click()
  await see(page, LOST_ANSWER)
  await see(line, 'KargoyaAktarıldı')
  expect(shipments(restaurant).all).toHaveLength(parcels + 1)
  await page.getByRole('tab', { name: 'Sayfa', exact: true }).first().click()
  const parcel = page.getByRole('row').filter({ hasText: order.orderNumber ?? '' })
  await button(parcel, 'Etiket Yazdır').click()
  const label = dialog(page, 'Etiket Yazdır')
  await label.getByLabel('Şablon').selectOption('Termal ZPL')
  await button(label, 'Yazdır').click()
  await see(page, 'Etiket yazdırma işlemi başlatıldı')
  // A ZPL label starts with ^XA and ends with ^XZ, and this one has to carry the order's number in
  // between. `[\s\S]*` also spans line breaks. The list with a single element demands exactly one
  // job.
  await expect
    .poll(() => printer.jobs.map(({ bytes }) => bytes.toString()))
    .toEqual([expect.stringMatching(new RegExp(`^\\^XA[\\s\\S]*${order.orderNumber}[\\s\\S]*\\^XZ$`))])

  const agent = new PrintAgent()
  const { url, close } = await agent.listen()
  onTestFinished(close)
  // A promise that stays pending: the agent accepts the job but doesn't reply.
  agent.answer = () => new Promise(() => {})
  await page.evaluate(address => localStorage.setItem('printAgentUrl', address), url)
  await button(parcel, 'Etiket Yazdır').click()
  await label.getByLabel('Şablon').selectOption('Termal ZPL')
  await button(label, 'Yazdır').click()
  await see(page, /^Etiket gönderildi ancak yazıcıdan yanıt alınamadı\./)
  // The agent got the label once and the printer still has just its earlier job. Falling back to
  // the printer after the missing reply could have printed the label twice.
  expect([agent.jobs.length, printer.jobs.length]).toEqual([1, 1])

  await goTo(page, '/products')
  await page.getByRole('searchbox', { name: 'Ürün ara' }).fill(created)
  await see(page.getByRole('row').filter({ hasText: created }), created)
})
