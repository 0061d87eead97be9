import type { Page } from 'playwright-core'

/** What people do in many stories. */

export async function signIn(page: Page, email: string, password = 'demo1234') {
  await page.getByLabel('Email Adresi').fill(email)
  await page.getByPlaceholder('******').fill(password)
  await page.getByRole('button', { name: 'Giriş Yap' }).click()
}
