import { type Browser, chromium, type Page } from 'playwright-core'
import { afterAll, beforeAll } from 'vitest'
import type { Service } from '../stand-ins/service/service'
import { pressLikePeople } from './pressLikePeople'
import { goTo, signIn } from './steps'
import { BROWSER, serveWebPage } from './webPage'

/** Several people at their computers, for stories without the host: an ordinary browser shows their pages. */
export function openOffice(service: Service) {
  let browser: Browser
  let web: Awaited<ReturnType<typeof serveWebPage>>
  beforeAll(async () => {
    web = await serveWebPage(service)
    browser = await chromium.launch(BROWSER)
  })
  afterAll(async () => {
    await browser.close()
    web.close()
  })
  /** Signs a user of the demo in on a page of their own, and opens `path` if one is given. */
  return async function seat(email: string, path?: string): Promise<Page> {
    const page = await browser.newPage({ viewport: { width: 1024, height: 768 }, reducedMotion: 'reduce' })
    pressLikePeople(page)
    await page.goto(web.address)
    await signIn(page, email)
    if (path) await goTo(page, path)
    return page
  }
}
