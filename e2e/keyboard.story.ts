import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startProgram } from './program'

/** The focused element's name. Fails if the element doesn't show that it has the focus. */
async function focused(page: Page) {
  const { name, isMarked } = await page.evaluate(() => {
    const element = document.activeElement
    // Behind the last control the focus leaves the page for the browser around it.
    if (!(element instanceof HTMLElement) || element === document.body) return { name: '', isMarked: true }
    // A field may show its focus at the frame around it.
    const isMarked = [element, element.closest('label')].some(part => {
      const { outlineStyle, outlineWidth } = getComputedStyle(part ?? element)
      return outlineStyle !== 'none' && outlineWidth !== '0px'
    })
    const label = element instanceof HTMLInputElement ? element.labels?.[0]?.textContent : element.textContent
    return { name: element.getAttribute('aria-label') ?? label ?? '', isMarked }
  })
  expect(isMarked, `"${name}" shows its focus`).toBe(true)
  return name.trim()
}

/** Presses a key until a control has the focus. Fails after `most` presses. */
async function reach(page: Page, key: 'Tab' | 'ArrowDown', name: string, most: number) {
  const passed: string[] = []
  for (let presses = 0; presses < most; presses++) {
    // More quickly, it would count as a scanner's.
    await page.keyboard.press(key, { delay: 100 })
    const found = await focused(page)
    if (found.startsWith(name)) return
    passed.push(found)
  }
  throw new Error(`${most} times ${key} don't reach "${name}", only ${passed.join(' | ')}`)
}

test('a day without a mouse', async () => {
  const { page } = await startProgram()
  const { keyboard } = page
  const tabTo = (name: string, most: number) => reach(page, 'Tab', name, most)
  const arrowTo = (name: string) => reach(page, 'ArrowDown', name, 50)
  await page.getByLabel('Email Adresi').waitFor()
  await tabTo('Email Adresi', 5)
  await keyboard.type('selin@ihlamur.test')
  await tabTo('Şifre', 1)
  await keyboard.type('demo1234')
  await keyboard.press('Enter')

  await page.getByRole('button', { name: 'Restoran', exact: true }).waitFor()
  await page.getByRole('button', { name: 'Moda Şubesi' }).waitFor()
  await tabTo('Moda Şubesi', 8)
  await keyboard.press('Enter')
  await page.getByText('Aktif Şube Seçin').waitFor()
  await tabTo('Çıkış Yap', 3)
  await page.getByText('Aktif Şube Seçin').waitFor({ state: 'hidden' })
  await tabTo('Restoran', 1)
  await keyboard.press('Enter')
  await page.getByRole('heading', { name: 'Restoran Modu' }).waitFor()
  await tabTo('Anasayfa', 5)
  await keyboard.press('ArrowRight')
  await page.getByRole('tab', { name: 'Kasa', selected: true }).waitFor()
  await keyboard.press('ArrowLeft')
  await page.getByRole('tab', { name: 'Anasayfa', selected: true }).waitFor()

  await tabTo('Menü ara', 12)
  await tabTo('Resto', 1)
  await arrowTo('Fişler')
  await keyboard.press('Enter')
  await page.getByRole('table', { name: 'Fişler' }).waitFor()
  await tabTo('Tarih', 1)
  await page.getByRole('tab', { name: 'Anasayfa' }).click()

  await tabTo('Panel Görünümü', 10)
  await keyboard.press('Enter')
  await page.getByRole('navigation', { name: 'Ana menü' }).waitFor()
  await tabTo('Menüde ara', 20)
  await keyboard.type('yazar')
  await tabTo('Panel Ana Sayfa', 1)
  await arrowTo('Resto')
  await keyboard.press('Enter')
  await arrowTo('Yazar Kasa')
  await keyboard.press('Enter')
  await page.getByRole('heading', { name: 'Yazar Kasa (OKC) Ayarlari' }).waitFor()
  await page.getByRole('button', { name: /^Yeni\b/ }).waitFor()
  await tabTo('Yeni', 1)

  // Past the end of the page to its beginning.
  await tabTo('Çıkış Yap', 20)
  await keyboard.press('Enter')
  await page.getByRole('heading', { name: 'Giris Yap', exact: true }).waitFor()
})
