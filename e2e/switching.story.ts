/*
 * Lets an owner change branch and business while the server fails and then once while it works. A
 * customer of the first business marks whose data is on the page: the name has to stay after a
 * failed change of business and be gone after the successful one.
 */
import { expect, test } from 'vitest'
import { startProgram } from './program'
import { LOST_ANSWER, openPanel, signIn } from './steps'

test('an owner of two businesses never sees the data of the other one', async () => {
  const { page, server } = await startProgram()
  const header = (name: string) => page.getByRole('banner').getByRole('button', { name, exact: true })
  const choose = (name: string) => page.getByRole('listitem').getByRole('button', { name }).click()
  const nermin = page.getByText('Nermin Öztürk')
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await page.getByRole('link', { name: 'Müşteriler' }).click()
  await nermin.waitFor()

  server.service.next.answer(500, {}, '/branches/set-active')
  await header('Moda Şubesi').click()
  await choose('Çarşı Dükkânı')
  await page.getByText('Şube değiştirilirken bir hata oluştu').waitFor()
  await expect.poll(() => header('Moda Şubesi').isVisible()).toBe(true)

  // Only one request is answered with the error, as the same choice succeeds below. It is made
  // without opening the header again, so the list must stay open after a failure.
  server.service.next.answer(500, {}, '/tenant-links/switch')
  await header('Ihlamur Lokantası').click()
  await choose('Defne Güzellik Salonu')
  await page.getByText(LOST_ANSWER).waitFor()
  await expect.poll(() => nermin.isVisible()).toBe(true)

  await choose('Defne Güzellik Salonu')
  // The program restarts in the salon's business mode.
  await page.getByRole('tab', { name: 'Müşteriler' }).waitFor()
  await page.getByText('Melike Sönmez').waitFor()
  await expect.poll(() => nermin.isVisible()).toBe(false)
})
