import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startProgram } from './program'

/** The focused element's name, once it can be seen to have the focus. */
async function focused(page: Page) {
  const { name, isMarked } = await page.evaluate(() => {
    const element = document.activeElement
    // Behind the last control the focus leaves the page for the browser around it.
    if (!(element instanceof HTMLElement) || element === document.body) return { name: '', isMarked: true }
    // A field may leave the mark to the frame around it.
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

async function tabTo(page: Page, name: string) {
  const passed: string[] = []
  for (let presses = 0; presses < 100; presses++) {
    await page.keyboard.press('Tab')
    const found = await focused(page)
    if (found.startsWith(name)) return
    passed.push(found)
  }
  throw new Error(`Tab never reached "${name}", only ${passed.join(' | ')}`)
}

test('a day without a mouse', async () => {
  const { page } = await startProgram()
  const { keyboard } = page
  await page.getByLabel('Email Adresi').waitFor()
  await tabTo(page, 'Email Adresi')
  await keyboard.type('selin@ihlamur.test')
  await tabTo(page, 'Şifre')
  await keyboard.type('demo1234')
  await keyboard.press('Enter')

  await page.getByRole('button', { name: 'Restoran', exact: true }).waitFor()
  await tabTo(page, 'Restoran')
  await keyboard.press('Enter')
  await page.getByRole('heading', { name: 'Restoran Modu' }).waitFor()
  await tabTo(page, 'Anasayfa')
  await keyboard.press('ArrowRight')
  await page.getByRole('tab', { name: 'Kasa', selected: true }).waitFor()
  await keyboard.press('ArrowLeft')
  await page.getByRole('tab', { name: 'Anasayfa', selected: true }).waitFor()

  await tabTo(page, 'Panel Görünümü')
  await keyboard.press('Enter')
  await tabTo(page, 'Menüde ara')
  await keyboard.type('yazar')
  await tabTo(page, 'Resto')
  await keyboard.press('Enter')
  await tabTo(page, 'Yazar Kasa')
  await keyboard.press('Enter')
  await page.getByRole('heading', { name: 'Yazar Kasa (OKC) Ayarlari' }).waitFor()

  await tabTo(page, 'Çıkış Yap')
  await keyboard.press('Enter')
  await page.getByRole('heading', { name: 'Giris Yap', exact: true }).waitFor()
})
