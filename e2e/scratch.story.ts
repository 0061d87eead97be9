import { test } from 'vitest'
import { startProgram } from './program'
import { button, dialog, goTo, signIn } from './steps'

test('x', { timeout: 100_000 }, async () => {
  const { page, context, server } = await startProgram()
  await signIn(page, server.service.demo.people.owner.email)
  await page.waitForTimeout(1500)
  await goTo(page, '/cargo')
  page.on('console', m => console.log(m.text()))
  await page.getByRole('tab', { name: 'Etiket Şablonları' }).click()
  await button(page, 'Düzenle').first().click()
  await page.waitForTimeout(5000)
  await page.screenshot({ path: '.run/shots/p1.png' })
  await button(dialog(page, /Şablon/), 'İptal').click()
  await page.getByRole('tab', { name: 'Gönderiler' }).click()
  await button(page, 'Etiket Yazdır').first().click()
  const opening = context.waitForEvent('page')
  await button(page, 'Yazdır').click()
  const view = await opening
  view.on('console', m => console.log('view', m.text()))
  await page.waitForTimeout(4000)
  console.log(view.url(), await page.locator('[role=status]').allInnerTexts())
  await view.screenshot({ path: '.run/shots/p2.png', timeout: 5000 }).catch(e => console.log(String(e).slice(0, 200)))
  await page.screenshot({ path: '.run/shots/p3.png' })
})
