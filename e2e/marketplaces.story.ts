/*
 * Covers three uses of the integrations on one shared service: matching a hundred products without
 * needless rendering, sending products to a marketplace through a wizard, and connecting an
 * approval system. Requests are held back or answered with errors to reach states that are hard to
 * meet by chance, such as a wizard closed in the middle of sending. The counts the pages show are
 * then checked against each other.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { connections } from '../stand-ins/service/features/marketplaces/connections'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { rendersDuring, watchRenders } from './renderedComponents'
import { button, dialog, goTo, LOST_ANSWER, see } from './steps'

const service = createService({ log: () => {} })
const open = openOffice(service)
const { people, restaurant } = service.demo

/**
 * Adds a listener that stays for the life of the page, so a test that wants to refuse a question
 * has to remove it first.
 */
const acceptQuestions = (page: Page) => page.on('dialog', question => question.accept())

test('a tick among a hundred products to be matched renders only its own row', async () => {
  const page = await open(people.owner.email, '/marketplace-integrations')
  // Set up before the reload, so that the watching is in place when the page's code starts.
  await watchRenders(page)
  await page.reload()
  await button(page.getByRole('listitem').filter({ hasText: 'Sepetim' }), 'Ürün Eşleştirmeleri').click()
  await page.getByRole('tab', { name: 'Pazaryerinden İçe Aktar' }).click()
  await button(page, 'Pazaryerinden Ürünleri Çek').click()
  const boxes = page.getByRole('table', { name: 'Pazaryeri ürünleri' }).getByRole('checkbox')
  await expect.poll(() => boxes.count()).toBe(100)
  // The suggested match has to be on the page before the measurement, or its own rendering could
  // be counted with the tick.
  await button(page, /^Eşleşen ürünümüz, Rize Çayı 1 kg: Rize/).waitFor()
  // The limit of 30 leaves room for the row's own parts but not for rendering all hundred rows.
  expect(await rendersDuring(page, () => boxes.nth(5).click())).toBeLessThan(30)
})

test('products go to a marketplace', async () => {
  const page = await open(people.owner.email, '/marketplace-integrations')
  acceptQuestions(page)
  const shop = page.getByRole('listitem').filter({ hasText: 'Pazar Meydanı' })
  const { id } = connections(restaurant).getBy({ displayName: 'Pazar Meydanı' })
  await button(shop, 'Pazaryerine Aktar').click()
  const wizard = dialog(page, /^Pazaryerine Aktarım/)
  await button(wizard, 'Kategorileri eşle').click()
  await button(wizard, 'AI Öner').click()
  await see(page, '6 kategori için öneri eklendi. Kaydetmeyi unutmayın.')
  await button(wizard, 'Kaydet (6)').click()
  await see(page, 'Kategori eşleştirme kaydedildi (6 yeni, 0 güncel).')

  await button(wizard, 'İleri').click()
  await see(wizard, '2 zorunlu özellik eksik')
  await wizard.getByLabel('Menşei').selectOption('Türkiye')
  // The accepting listener would answer the question first, and a question can be answered only
  // once.
  page.removeAllListeners('dialog')
  const questions: string[] = []
  page.once('dialog', question => {
    questions.push(question.message())
    return question.dismiss()
  })
  await button(wizard, 'Kaydet').click()
  // Two mandatory attributes were missing and the origin has been chosen, so the question has to
  // speak of one.
  expect(questions).toEqual([expect.stringMatching(/^1 zorunlu özellik hâlâ boş\./)])
  acceptQuestions(page)
  await wizard.getByLabel('Net Miktar').fill('1 kg')
  await see(wizard, 'tüm zorunlu özellikler dolu')
  await button(wizard, 'Kaydet').click()
  // Nothing was saved when the question was dismissed: all attributes are new.
  await see(page, 'Özellikler kaydedildi (5 yeni, 0 güncel).')

  await button(wizard, 'İleri').click()
  await button(wizard, 'Ege Bahçe: eşle').click()
  await button(wizard, 'Ege Bahçe').click()
  await see(wizard, '✎ Ege Bahçe')
  await button(wizard, 'Kaydet (1)').click()
  await see(page, 'Marka eşleştirme kaydedildi (1 yeni, 0 güncel).')

  await button(wizard, 'Gönder').first().click()
  await see(wizard, 'Kargo firması seçilmedi. Lütfen önceki adıma dönün.')
  // Going back to the previous step and forward again is enough here: no carrier is picked by hand
  // before sending.
  await button(wizard, 'Geri').click()
  await button(wizard, 'İleri').click()
  const sendPath = `/marketplace/connections/${id}/products/create-or-update`
  // Keeps the request waiting until `release()` is called, which leaves time to close the wizard
  // and open it again while the sending is under way.
  const release = service.next.hold(sendPath)
  await button(wizard, 'Gönder').last().click()
  await see(wizard, 'Aktarılıyor…')
  await button(wizard, 'Kapat').click()
  await button(shop, 'Pazaryerine Aktar').click()
  await button(wizard, 'Gönder').first().click()
  // Shows that the reopened wizard still knows of the running transfer. The button isn't pressed;
  // the stop below comes from the failed answers.
  await button(wizard, 'Durdur').waitFor()
  // Queued before the release, so that the errors are ready when the sending goes on. Three of
  // them leave the page's repeated attempts without success.
  for (let attempt = 1; attempt <= 3; attempt++) service.next.answer(503, {}, sendPath)
  release()
  await see(wizard, LOST_ANSWER)
  await see(wizard, 'İşlem durduruldu')
  // A transfer that broke off must not also be reported as finished.
  await expect.poll(() => wizard.getByText(/tamamlandı/).count()).toBe(0)

  await button(wizard, 'Hazırlık').click()
  const ready = await wizard
    .getByRole('listitem')
    .filter({ hasText: 'Aktarıma hazır' })
    .locator('p')
    .first()
    .innerText()
  await button(wizard, 'Gönder').first().click()
  await button(wizard, 'Tekrar Gönder').click()
  const result = page.getByText(/^Aktarım tamam: /)
  await result.waitFor()
  // Takes the numbers of the message in their order and leaves out the third. From "5, 2, 1, 0" it
  // would get 5 created, 2 updated and 0 failed. A number that is missing counts as 0.
  const [created = 0, updated = 0, , failed = 0] = (await result.innerText()).match(/\d+/g)?.map(Number) ?? []
  const unverified = await wizard
    .getByText(/^Doğrulanmadı: /)
    .locator('strong')
    .innerText()
  // Each product that was ready must turn up in exactly one group, including those whose result
  // couldn't be verified.
  expect(created + updated + failed + Number(unverified)).toBe(Number(ready))
})

test('the approval system is connected', async () => {
  // The first request for the settings fails. The page must then offer a retry and no key field,
  // since an empty form would look as if nothing had been set up.
  service.next.answer(500, {}, '/workflow-integration/settings')
  const page = await open(people.owner.email, '/workflow-integration')
  acceptQuestions(page)
  const retry = button(page, 'Tekrar Dene')
  await retry.waitFor()
  await expect.poll(() => page.getByLabel('API Key').count()).toBe(0)
  await retry.click()
  await page.getByLabel('API Key').waitFor()

  await button(page, 'Duzenle').first().click()
  const edited = page.getByRole('form', { name: 'Müdür Onayı' })
  await edited.getByLabel('Aciklama').fill('Tüm belgeler')
  // Opens a second form while the first has unsaved text. Both have fields with the same labels,
  // so each is addressed by its form's name, and typing in one must not change the other.
  await button(page, 'Akis Ekle').click()
  const added = page.getByRole('form', { name: 'Yeni Workflow Akisi' })
  await added.getByLabel('Akis Adi').fill('Genel Kurul')
  await expect.poll(() => edited.getByLabel('Akis Adi').inputValue()).toBe('Müdür Onayı')
  await expect.poll(() => edited.getByLabel('Aciklama').inputValue()).toBe('Tüm belgeler')
  await button(added, 'Olustur').click()
  await see(page, 'Workflow akisi olusturuldu')
  // The edit is saved after the new workflow, which shows that creating one doesn't discard the
  // other's unsaved text.
  await button(edited, 'Kaydet').click()
  await see(page, 'Workflow akisi guncellendi')
  await see(page, 'Tüm belgeler')

  // Without these permissions the browser would refuse to let the test read the clipboard.
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await button(page, 'Secret Yenile').first().click()
  const secret = page.getByRole('region', { name: 'Yeni Secret' })
  await button(secret, 'API Secret kopyala').click()
  const copied = await page.evaluate(() => navigator.clipboard.readText())
  // Rules out an empty or shortened copy, which the search for the same text on the page might not
  // notice.
  expect(copied.length).toBeGreaterThan(20)
  await see(secret, copied)

  await goTo(page, '/orders')
  await button(page, 'Workflow Ayarları').click()
  const settings = dialog(page, /^Workflow Ayarlari/)
  await settings.getByRole('switch').click()
  // The workflow created above has to be on offer here; `selectOption` waits for it and fails if
  // it doesn't appear.
  await settings.getByLabel('Workflow Tanimi').selectOption('Genel Kurul')
})
