/*
 * Plays a support ticket through the owner's and the admin's pages against one service that the
 * three tests share. The tests act in the browser and then read the service's own ticket record,
 * so that what a page shows and what is stored are checked against each other. Failures are
 * arranged through service.next just before the request they are meant for. Tickets pile up from
 * test to test, so the first two pick theirs from the end of the list, and the report test
 * compares two totals without expecting a fixed number.
 */
import { expect, test } from 'vitest'
import { decideListing, products } from '../stand-ins/service/features/products/products'
import { supportTickets } from '../stand-ins/service/features/support/supportTickets'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, goTo, LOST_ANSWER, openPage, openPanel, photo, see } from './steps'

const REJECTED = 2
const service = createService({ log: () => {} })
const open = openOffice(service)

test('a refused product becomes a ticket, which is answered, closed and opened again', async () => {
  const { restaurant } = service.demo
  const [product] = products(restaurant).all
  if (!product) throw new Error('The demo sells nothing')
  // The refusal is written straight into the service before the owner signs in, so her product
  // page has it from its first load.
  decideListing(restaurant, product.id, REJECTED, 'Görselde ürün adı yok')

  const owner = await open('selin@ihlamur.test')
  await openPanel(owner)
  await openPage(owner, 'Stok & Ürün', 'Ürünler')
  // The search narrows the list so that first() below hits this product. The description filled in
  // by the dialog must contain its name, which would expose a wrong row.
  await owner.getByRole('searchbox', { name: 'Ürün ara' }).fill(product.name)
  await button(owner, 'Destek talebi aç').first().click()
  const dialog = owner.getByRole('dialog', { name: 'Yeni Destek Talebi' })
  await expect.poll(() => dialog.getByLabel('Açıklama').inputValue()).toContain(product.name)
  // The hold has to be in place before the file is chosen. Until arrive() is called the upload
  // stays unanswered, and the ticket must not be sendable in that time, or it would leave without
  // its attachment.
  const arrive = service.next.hold('/support/tickets/attachments')
  await dialog.getByLabel('Dosya Seç').setInputFiles(await photo(owner, 'ekran.jpg', 300, 200))
  await see(owner, 'Yükleniyor...')
  await expect.poll(() => button(dialog, 'Talebi Gönder').isDisabled()).toBe(true)
  arrive()
  // The size appears once the upload is through, as "12,4 KB" or "812 B" for example.
  await see(dialog, /^[\d,]+ K?B$/)
  await button(dialog, 'Talebi Gönder').click()
  await see(owner, 'Talep Ekleri (1)')
  const ticket = supportTickets(service).all.at(-1)
  if (!ticket) throw new Error('No ticket came')

  const admin = await open('murat@korvanta.test')
  await goTo(admin, '/admin/support-tickets')
  // nth counts from zero, so this is the table's second row, where the new ticket has to stand. If
  // another one were opened here, the check of ticket.messages below would fail.
  const row = admin.getByRole('row').nth(1)
  await row.getByTitle('Okunmamış mesaj var').waitFor()
  await button(row, 'Hızlı Bak').click()
  // A locator is looked up anew at each use, so this one finds the field in the quick view and
  // later the one on the detail page.
  const reply = admin.getByLabel('Yanıt', { exact: true })
  await reply.fill('Görseli inceliyoruz')
  await button(admin, 'Detay Sayfasında Aç').click()
  await button(admin, 'Bana Ata').click()
  await see(admin, 'Talep size atandı.')
  // The text that was begun in the quick view.
  await expect.poll(() => reply.inputValue()).toBe('Görseli inceliyoruz')
  // The first sending gets no answer and the button is pressed again. The stored messages below
  // hold this text once, so the repetition must not add a second copy.
  service.next.drop(`/admin/support/tickets/${ticket.id}/messages`)
  await button(admin, 'Yanıtı Gönder').click()
  await see(admin, LOST_ANSWER)
  await button(admin, 'Yanıtı Gönder').click()
  await see(admin, 'Yanıtınız gönderildi.')
  // The box turns the reply form into a note form with other labels. Both lookups respect case,
  // which keeps the box "İç Not" apart from the field "İç not".
  await admin.getByLabel(/^İç Not/).check()
  await admin.getByLabel('İç not', { exact: true }).fill('Kural yanlış olabilir')
  await button(admin, 'İç Notu Kaydet').click()
  await see(admin, 'İç not eklendi.')
  expect(ticket.messages.map(({ body }) => body)).toEqual(['Görseli inceliyoruz', 'Kural yanlış olabilir'])
  await admin.getByLabel(/^Durum/).selectOption('İşlemde')
  await admin.getByLabel(/^Not/).fill('Ekibimiz bakıyor')
  await button(admin, 'Durumu Güncelle').click()
  await see(admin, 'Talep durumu güncellendi.')

  await button(owner, 'Yenile').click()
  await see(owner, 'Görseli inceliyoruz')
  await see(owner, 'Açık → İşlemde')
  // An absence would also hold on a page that has not refreshed yet. The two waits above prove
  // that the new state is there before the internal note is looked for.
  await expect.poll(() => owner.getByText('Kural yanlış olabilir').count()).toBe(0)
  await reply.fill('Yeni görsel yükler misiniz?')
  await button(admin, 'Yanıtı Gönder').click()
  await see(admin, 'Yeni görsel yükler misiniz?')
  await button(owner, 'Yenile').click()
  await see(owner, 'Yeni görsel yükler misiniz?')
  await expect.poll(() => ticket.textsRead.tenant).toBe(4)

  await button(owner, 'Talebi Kapat').click()
  await button(owner, 'Evet, Kapat').click()
  await see(owner, 'Talebiniz kapatıldı.')
  await see(owner, 'Bu talep kapatıldı')
  await button(admin, 'Yenile').click()
  await admin.getByLabel(/^Durum/).selectOption('İşlemde')
  await button(admin, 'Durumu Güncelle').click()
  // The owner's page follows at its next poll.
  await button(owner, 'Talebi Kapat').waitFor({ timeout: 35_000 })
})

test('a reply with a picture outlives a server that is away', async () => {
  const owner = await open('derya@defne.test')
  // The ticket has to start without messages and attachments, because the end of the test compares
  // both lists as a whole.
  const ticket = supportTickets(service).all.findLast(({ tenantId }) => tenantId === service.demo.salon.id)
  if (!ticket) throw new Error('The salon has asked nothing')
  await goTo(owner, `/support-tickets/${ticket.id}`)
  const reply = owner.getByLabel('Yanıt', { exact: true })
  await reply.fill('Fotoğrafını çektim')
  await owner.getByLabel('Dosya Seç').setInputFiles(await photo(owner, 'cekmece.jpg', 300, 200))
  // The button to remove the file shows that the upload is over, which must be so before the
  // service goes offline.
  await button(owner, 'Eki kaldır').waitFor()

  service.next.online = false
  await button(owner, 'Yenile').click()
  await see(owner, /^Sunucuya ulaşılamadı/)
  // The listener is set before the click so that a quick failure is not missed. Without waiting
  // for it, the check of the text could pass before the request had failed at all.
  const failed = owner.waitForEvent('requestfailed', request => request.url().endsWith('/messages'))
  await button(owner, 'Yanıtı Gönder').click()
  await failed
  await expect.poll(() => reply.inputValue()).toBe('Fotoğrafını çektim')
  service.next.online = true
  await button(owner, 'Yanıtı Gönder').click()
  await see(owner, 'Yanıtınız gönderildi.')
  expect(ticket.messages.map(({ body }) => body)).toEqual(['Fotoğrafını çektim'])
  expect(ticket.attachments.map(({ fileName }) => fileName)).toEqual(['cekmece.jpg'])
})

test("the report's total is the list's for the same days, and it can be had as a file", async () => {
  const admin = await open('murat@korvanta.test')
  await goTo(admin, '/admin/support-tickets')
  await admin.getByRole('tab', { name: 'Rapor' }).click()
  const [from, to] = [admin.getByLabel('Başlangıç'), admin.getByLabel('Bitiş')]
  const days = [await from.inputValue(), await to.inputValue()]
  const total = await admin.getByText('Toplam Talep').locator('xpath=following-sibling::p').innerText()
  // The download is awaited from before the click, since the event could otherwise come too early
  // to be seen.
  const file = admin.waitForEvent('download')
  await button(admin, "Excel'e Aktar").click()
  expect((await file).suggestedFilename()).toMatch(/^Destek Talepleri Raporu .+\.xlsx$/)
  await see(admin, 'Rapor indirildi.')

  // 2025 has 365 days, so with both end days counted this range has 367, one more than allowed.
  await from.fill('2025-01-01')
  await to.fill('2026-01-02')
  await to.blur()
  await see(admin, /^Rapor aralığı en fazla 366 gün olabilir/)

  await admin.getByRole('tab', { name: 'Talepler' }).click()
  // The list gets the days that the report began with, read before they were overwritten. With a
  // total of 12, a line such as "1-10 / 12 kayıt" would match.
  await from.fill(days[0] ?? '')
  await to.fill(days[1] ?? '')
  await to.blur()
  await see(admin, new RegExp(`^1-\\d+ / ${total} kayıt`))
})
