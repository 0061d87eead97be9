/*
 * Measures the program in a real browser: its start, visits of pages, changes of screen, memory
 * and typing. All tests share one browser profile on disk, in which `beforeAll` signs in once, so
 * that each later start finds the session. A test closes its browser at the end, because the next
 * one opens the same profile. The results gather in `figures`, which is printed after the last
 * test. Only two ratios have limits, each between two values of the same run; plain times are just
 * reported.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type BrowserContext, chromium, type Page } from 'playwright-core'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { wait } from '../renderer/utils/wait'
import { slowestKey } from './keyTimes'
import { allFilesRead, scriptsAtFirstRender, watchFirstRender } from './pageFiles'
import { signIn } from './steps'
import { BROWSER, serveWebPage } from './webPage'

/** Measures how long a cashier waits. Times depend on the computer: compare only runs on the same one. */

const profile = mkdtempSync(join(tmpdir(), 'bench-'))
const figures: Record<string, string> = {}
let web: Awaited<ReturnType<typeof serveWebPage>>

const openBrowser = () =>
  chromium.launchPersistentContext(profile, { ...BROWSER, viewport: { width: 1400, height: 900 } })

/**
 * Sorts the given array in place and takes the value at the rounded-down position. Of 7 values,
 * 0.5 gives index 3, the middle one; of 48 values, 0.95 gives index 45, the third largest. An
 * empty array gives NaN.
 */
const quantile = (values: number[], part: number) =>
  values.sort((one, other) => one - other)[Math.floor(values.length * part)] ?? Number.NaN

/** Resolves to the milliseconds from the step until the page has rendered a text. */
const until = (page: Page, text: string, step: () => Promise<unknown>) =>
  Promise.all([
    page.evaluate(
      awaited =>
        new Promise<number>(resolve => {
          // The clock runs inside the page and is requested before the step, so the result
          // includes the time that the step takes to reach the page.
          const start = performance.now()
          // Looks once per frame. A text that is already there ends the wait at once, so callers
          // must pass one that the former screen doesn't show.
          const look = () =>
            document.querySelector('main')?.textContent?.includes(awaited)
              ? resolve(performance.now() - start)
              : requestAnimationFrame(look)
          look()
        }),
      text,
    ),
    step(),
  ]).then(([time]) => time)

beforeAll(async () => {
  web = await serveWebPage()
  const context = await openBrowser()
  const page = await firstPage(context)
  await signIn(page, 'selin@ihlamur.test')
  // The greeting shows that the sign-in is through. Closing the browser earlier could leave the
  // profile without a session.
  await page.getByRole('status').getByText('Hos geldiniz').waitFor()
  await context.close()
})
afterAll(() => {
  web.close()
  // Files of the profile may still be in use for a moment after the browser has closed, hence the
  // retries.
  rmSync(profile, { recursive: true, force: true, maxRetries: 5 })
  console.table(figures)
})

async function firstPage(context: BrowserContext) {
  // A persistent context usually starts with a page of its own, which is used here.
  const page = context.pages()[0] ?? (await context.newPage())
  // Must precede the navigation, or the first render could be missed.
  await watchFirstRender(page)
  await page.goto(`${web.address}#/customers`)
  return page
}

test('start with a remembered session', async () => {
  const starts: { time: number; script: number }[] = []
  for (let run = 0; run < 7; run++) {
    const context = await openBrowser()
    const page = await firstPage(context)
    await page.getByText('Toplam Harcama').first().waitFor()
    // Counts from the start of the page's navigation, so the launch of the browser isn't included.
    const time = await page.evaluate(() => performance.now())
    starts.push({ time, script: (await scriptsAtFirstRender(page)).kilobytes })
    await context.close()
  }
  figures['customers on the screen after a start'] = `${quantile(
    starts.map(start => start.time),
    0.5,
  ).toFixed(0)} ms`
  figures['script read before the first render'] = `${quantile(
    starts.map(start => start.script),
    0.5,
  ).toFixed(0)} KB`
})

const PAGES = {
  appointments: 'Randevular',
  products: 'Ürün Yönetimi',
  warehouses: 'Depo Yönetimi',
  suppliers: 'Tedarikçi Yönetimi',
  'invoices/sale': 'Satış Faturaları',
  'cash-registers': 'Kasa Yönetimi',
  'resto-orders': 'Masa Siparisleri',
  branches: 'Şube Yönetimi',
  settings: 'Sistem Ayarları',
  'hotel/room-types': 'Oda Tipleri',
  'courier/couriers': 'Kuryeler',
}

test('the first visit of a page, and the second', async () => {
  const context = await openBrowser()
  const page = await firstPage(context)
  // Keeps the loading of files out of the first visits, which would otherwise look slower than the
  // pages are.
  await allFilesRead(page)
  const visitAll = async () => {
    const times: number[] = []
    for (const [path, title] of Object.entries(PAGES)) {
      // Waits until the former page has finished its work.
      await page.evaluate(() => new Promise(resolve => requestIdleCallback(resolve)))
      const open = () =>
        page.evaluate(hash => {
          location.hash = hash
        }, `/${path}`)
      times.push(await until(page, title, open))
    }
    return quantile(times, 0.5)
  }
  // The first round is over before the second starts. Medians of 120 ms and 50 ms give 2.4, which
  // passes; 160 ms and 50 ms give 3.2, which fails.
  const [first, second] = [await visitAll(), await visitAll()]
  figures['first visit of a page, median'] = `${first.toFixed(0)} ms (${(first / second).toFixed(1)} times the second)`
  expect(first / second, 'first visit to second').toBeLessThanOrEqual(3)
  await context.close()
})

test('a day of changing screens and typing', async () => {
  const context = await openBrowser()
  const page = await firstPage(context)
  // The page's memory grows until all its files are loaded.
  await allFilesRead(page)
  const session = await context.newCDPSession(page)
  const heap = async () => {
    // Garbage goes first, so that the figure shows what the page still holds on to.
    await session.send('HeapProfiler.collectGarbage')
    return (await session.send('Runtime.getHeapUsage')).usedSize / 2 ** 20
  }
  await page.getByRole('button', { name: 'Stok & Ürün' }).click()
  // A press on a link counts only once the link has been in sight for a moment.
  await wait(500)
  const changes: number[] = []
  let heapBefore = 0
  for (let round = 0; round < 24; round++) {
    // The first four rounds, eight changes, only warm up the page. Growth is measured over the
    // other forty.
    if (round === 4) heapBefore = await heap()
    // The browser starts on the customers, so the products come first: each change then waits for
    // a text of the other screen.
    for (const [name, content] of [
      ['Ürünler', 'Barkod'],
      ['Müşteriler', 'Toplam Harcama'],
    ] as const) {
      const link = page.getByRole('link', { name, exact: true })
      changes.push(await until(page, content, () => link.click()))
    }
  }
  const heapAfter = await heap()
  figures['change of screen, median'] = `${quantile(changes, 0.5).toFixed(0)} ms`
  figures['change of screen, 95 of 100'] = `${quantile(changes, 0.95).toFixed(0)} ms`
  figures['memory after 48 changes'] =
    `${heapAfter.toFixed(1)} MB (${(heapAfter / heapBefore).toFixed(2)} times the start)`

  // The last change led to the customers, so this is their search box.
  const search = page.getByRole('main').getByRole('searchbox').first()
  const slowest = await slowestKey(page, () => search.pressSequentially('ayşe yılmaz', { delay: 60 }))
  figures['a key to the next paint'] = `at most ${slowest} ms`
  // Growth from 40 MB to 43 MB gives 1.075 and passes; 45 MB gives 1.125 and fails.
  expect(heapAfter / heapBefore, 'memory after 48 changes').toBeLessThanOrEqual(1.1)
  await context.close()
})
