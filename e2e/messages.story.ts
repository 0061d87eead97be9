import { expect, test } from 'vitest'
import { createService } from '../stand-ins/service/service'
import { openOffice } from './office'
import { button, chooseFrom, LOST_ANSWER, see } from './steps'

const service = createService({ log: () => {} })
const open = openOffice(service)

test('a campaign goes out by SMS, once although its answer got lost', async () => {
  const page = await open('derya@defne.test', '/notifications')
  const balance = async () => Number(/[\d.]+/.exec(await page.getByText(/^Bakiye:/).innerText())?.[0])
  const before = await balance()
  await page.getByRole('tab', { name: 'SMS Geçmişi' }).click()
  const rows = page.getByRole('table', { name: 'SMS Geçmişi' }).locator('tbody tr')
  await rows.first().waitFor()
  const logged = await rows.count()

  await page.getByRole('tab', { name: 'Kampanya Bildirimi' }).click()
  await chooseFrom(page, 'Kampanya:', 'kışa')
  const message = page.getByLabel(/^SMS Mesaji/)
  await expect.poll(() => message.inputValue()).toContain('Hizmetler: Cilt bakımı')
  const text = await message.inputValue()
  expect(text).toMatch(/^Kışa Bakımlı Gir\n\nCilt bakımı ve .*\n\n%20 indirim!\n\n/)
  await message.fill(text.replace('Gir', 'Girin'))
  // Zerrin wants no advertisements.
  for (const name of ['Aslıhan', 'Melike', 'Zerrin'])
    await page.getByRole('checkbox', { name: new RegExp(name) }).check()
  service.next.drop('/notifications/campaign/send')
  await button(page, 'Bildirim Turu Sec ve Gonder').click()
  const send = button(page.getByRole('alertdialog'), 'Gönder')
  await send.click()
  await see(page, LOST_ANSWER)
  await send.click()
  await see(page, '2 SMS gonderildi, 1 SMS basarisiz')

  await page.getByRole('tab', { name: 'SMS Geçmişi' }).click()
  await expect.poll(() => rows.count()).toBe(logged + 3)
  const parts = Math.ceil(text.length / 153)
  await expect.poll(async () => (before - (await balance())).toFixed(2)).toBe((2 * parts * 0.25).toFixed(2))
})
