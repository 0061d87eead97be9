/*
 * Fills in and submits the sign-in form for a user, without waiting for the outcome.
 */
import type { Page } from 'playwright-core'
import type { User } from '../stand-ins/service/people'

export async function signIn(page: Page, { email, password }: User) {
  await page.getByLabel('Email Adresi').fill(email)
  await page.locator('input[type=password]').fill(password)
  await page.getByRole('button', { name: 'Giriş Yap' }).click()
}
