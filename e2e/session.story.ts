/*
 * Takes the program through a user's session, from signing in to being signed out, with refusals,
 * a wrong clock and sudden ends on the way. Each test starts its own program with `startProgram`,
 * acts on its page, and uses its server to end sessions or to cut the connection. To check what
 * outlives a kill, the killed program is handed to the next start as `after`.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startProgram } from './program'
import { button, openPanel, signIn } from './steps'

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true })

test('a day from signing in to the end of the session', async () => {
  const { page, server, quit } = await startProgram()
  await signIn(page, 'selin@ihlamur.test')
  await page.getByText('Hoş Geldiniz, Selin').waitFor()
  await openPanel(page)

  await page.getByRole('link', { name: 'Müşteriler' }).click()
  await heading(page, 'Müşteriler').waitFor()
  await page.getByRole('link', { name: 'Raporlar' }).click()
  await heading(page, 'Raporlar').waitFor()
  await page.getByRole('searchbox', { name: 'Menüde ara' }).fill('işletme mod')
  await page.getByRole('link', { name: 'İşletme Modları' }).click()
  await heading(page, 'İşletme Modları').waitFor()

  await page.reload()
  await heading(page, 'İşletme Modları').waitFor()

  // The condition holds for every session, so the same reload that kept the page a moment ago must
  // now lead to the sign-in page.
  server.service.sessions.endWhere(() => true)
  await page.reload()
  await page.getByText('Oturum süreniz sona erdi. Lütfen tekrar giriş yapın.').waitFor()
  await heading(page, 'Giris Yap').waitFor()
  expect(await quit()).toBe(0)
})

test('a failed sign-in says why', async () => {
  const { page, server } = await startProgram()
  const failure = page.getByRole('alert').filter({ hasText: 'Giriş Başarısız' })

  await signIn(page, 'selin@ihlamur.test', 'yanlış-şifre')
  await failure.getByText('Email veya sifre hatali').waitFor()
  // The alert of the attempt before may still be visible, and then `signIn` returns at once. Only
  // the wait for the new text ties the message to this attempt.
  await signIn(page, 'kemal@yildiz.test')
  await failure.getByText('Hesabiniz askiya alinmis').waitFor()
  await server.stop()
  await signIn(page, 'selin@ihlamur.test')
  // The second message appears on computers without any network.
  await failure.getByText(/Giris yapilamadi. Lutfen tekrar deneyin.|Internet baglantinizi kontrol edin/).waitFor()
  await page.clock.setFixedTime('2009-01-01')
  await signIn(page, 'selin@ihlamur.test')
  for (const message of [failure, page.getByRole('status')])
    await message.getByText('Bilgisayarın tarihi yanlış olduğu için bağlanılamıyor.').waitFor()
})

test('who has signed in or out is still known after a power cut, also without a connection', async () => {
  const first = await startProgram()
  await signIn(first.page, 'selin@ihlamur.test')
  await first.kill()

  const second = await startProgram({ after: first })
  await second.page.getByText('Hoş Geldiniz, Selin').waitFor()
  await second.server.stop()
  // The battery that keeps the clock running is empty.
  await second.page.clock.setFixedTime('2009-01-01')
  await second.page.reload()
  await second.page.getByText('Çevrimdışı · tarih yanlış').waitFor()
  // Must be set before the press: Playwright dismisses a dialog that has no listener, which would
  // cancel the sign-out.
  second.page.once('dialog', question => question.accept())
  await button(second.page, 'Çıkış Yap').click()
  await heading(second.page, 'Giris Yap').waitFor()
  // The sign-out happened while the server was stopped, so the next program can know of it only
  // from what was kept locally.
  await second.kill()

  const { page } = await startProgram({ after: second })
  await heading(page, 'Giris Yap').waitFor()
})
