/*
 * Leads a new owner from a guide search to the screen a step needs, and from a question to the
 * assistant to the matching page.
 */
import { expect, test } from 'vitest'
import { startProgram } from './program'
import { openPanel, signIn } from './steps'

test('a new owner finds the way with the guide and the assistant', async () => {
  const { page, quit } = await startProgram()
  await signIn(page, 'selin@ihlamur.test')
  await openPanel(page)
  await page.getByRole('link', { name: 'Kullanım Kılavuzu' }).click()
  await page.getByLabel('Kılavuzda ara').fill('garson zili')
  await page.getByRole('button', { name: 'Masadan QR kodla garson çağırma' }).click()
  await page.getByRole('button', { name: 'Masalar tanımlı ve QR kodları basılmış' }).click()
  await page.getByRole('heading', { name: 'Bölgeler & Masalar' }).waitFor()

  await page.getByRole('button', { name: 'AI Asistanı aç' }).click()
  // Opening the assistant must put the focus into its field, because the typing below names no
  // target.
  await page.locator('textarea:focus').waitFor()
  await page.keyboard.type('Müşteri eklemek istiyorum')
  await page.keyboard.press('Enter')
  await page.getByRole('log').getByRole('button', { name: 'Müşteriler', exact: true }).click()
  await page.getByRole('heading', { name: 'Müşteriler', exact: true }).waitFor()
  // The program must also end with exit code 0.
  expect(await quit()).toBe(0)
})
