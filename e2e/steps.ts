import type { Locator, Page } from 'playwright-core'
import { vi } from 'vitest'
import { toKurus } from '../renderer/utils/money'
import { normalizeSearchText } from '../renderer/utils/text'
import { wait } from '../renderer/utils/wait'
import { comesToRest } from './answers'

/** Steps that many stories share. */

export const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true })

/** Resolves once the user is signed in or was refused. */
export async function signIn(page: Page, email: string, password = 'demo1234') {
  await page.getByLabel('Email Adresi').fill(email)
  await page.getByPlaceholder('******').fill(password)
  const entrance = page.url()
  await page.getByRole('button', { name: 'Giriş Yap' }).click()
  // A successful sign-in opens the home page, even if the user has gone elsewhere meanwhile.
  const refusal = page.getByText('Giriş Başarısız')
  await vi.waitUntil(async () => page.url() !== entrance || (await refusal.isVisible()), { timeout: 30_000 })
}

/** Leaves the choice of business modes for the classic panel, which has every page. */
export async function openPanel(page: Page) {
  await page.getByRole('button', { name: /Tüm Panel/ }).click()
}

/** Goes to a page of a group in the panel's menu. */
export async function openPage(page: Page, group: string, name: string) {
  const link = page.getByRole('link', { name, exact: true })
  if (!(await link.isVisible())) await page.getByRole('button', { name: group, exact: true }).click()
  await link.click()
}

/** Searches in a list with its own search field, and takes the first match. */
export async function chooseFrom(page: Page, field: string, text: string) {
  // A dialog's field comes after those of the page below it.
  await page
    .getByRole('button', { name: new RegExp(`^${field}`) })
    .last()
    .click()
  await page.getByRole('combobox', { name: 'Ara', exact: true }).fill(text)
  const options = page.getByRole('listbox').getByRole('option')
  // Many lists are fetched only when their field is opened, or searched on the server.
  const label = await vi.waitFor(
    async () => {
      const shown = await options.evaluateAll(all =>
        all.map(({ firstChild, textContent }) => ({ name: firstChild?.textContent ?? '', all: textContent ?? '' })),
      )
      const found = shown.find(option => normalizeSearchText(option.all).includes(normalizeSearchText(text)))
      if (!found) throw new Error(`"${field}" offers no "${text}", but ${shown.map(option => option.all).join(', ')}`)
      // Only the name: the text below it, such as the stock, may change before the press.
      return found.name
    },
    { timeout: 30_000 },
  )
  await options.filter({ hasText: label }).first().click()
}

/** Keeps the old data on a screen: matching requests wait until the returned function is called. */
export async function holdReads(page: Page, path: RegExp) {
  // The answer to a request under way could already contain the change that the screen mustn't know.
  await comesToRest(page)
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route(path, async route => {
    if (route.request().method() === 'GET') await released
    await route.continue()
  })
  return release
}

/**
 * Resolves when the dishes and their ingredients have loaded: nothing can be ordered earlier. Must be called before the
 * sign-in, because the program preloads them.
 */
export const menuArrives = async (page: Page) => (await page.waitForResponse(/ingredients\/products$/)).finished()

/** A picture as a camera makes it, to be chosen as a file. */
export async function photo(page: Page, name: string, width = 3000, height = 2000) {
  const base64 = await page.evaluate(
    ([width = 0, height = 0]) => {
      const canvas = Object.assign(document.createElement('canvas'), { width, height })
      canvas.getContext('2d')?.fillRect(0, 0, width / 2, height)
      return canvas.toDataURL('image/jpeg').split(',')[1] ?? ''
    },
    [width, height],
  )
  return { name, mimeType: 'image/jpeg', buffer: Buffer.from(base64, 'base64') }
}

/** By its address, as a link of the program does. */
export const goTo = (page: Page, path: string) =>
  page.evaluate(hash => {
    location.hash = hash
  }, path)

export const see = (within: Page | Locator, text: string | RegExp) =>
  within.getByText(text).filter({ visible: true }).first().waitFor()

export const dialog = (page: Page, name: string | RegExp) => page.getByRole('dialog', { name })

export const rowOf = (page: Page, name: string | RegExp) => page.getByRole('row', { name })

/** Waits until the user has had time to read the text: before that, a further press is ignored. */
export async function readMessage(within: Page, text: string) {
  await see(within, text)
  await wait(650)
}

/** The message after a write whose answer got lost, with or without the advice that follows it. */
export const LOST_ANSWER = /^Sunucudan yanıt alınamadı; işlem yapılmış olabilir\./

/** "₺1.234,50", "1.234,50 TL" and "₺-5" in kuruş, so that sums can be compared. */
export const kurusIn = (text = '') => toKurus(text.replace(/[^\d,-]/g, '').replace(',', '.'))

/** The names of the records that the program has stored on this computer. */
export const keptNames = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<string>(resolve => {
        const opening = indexedDB.open('offline')
        opening.onsuccess = () => {
          const asked = opening.result.transaction('records').objectStore('records').getAllKeys()
          asked.onsuccess = () => resolve(asked.result.join('\n'))
          opening.result.close()
        }
      }),
  )
