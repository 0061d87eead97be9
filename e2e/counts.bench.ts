/*
 * Measures round trips, bytes, rendered components, requests and memory in a browser, and fails
 * when one exceeds its limit. Each test serves a business of its own through `openBusiness`, whose
 * pages start signed in, so signing in is not part of what is measured. Most measurements wait for
 * the page to fall quiet first, because late answers would be counted with the wrong step. All
 * results pass through `holds`, which collects them for one table printed at the end.
 */
import { type Browser, type BrowserContextOptions, chromium, type Page, type Request } from 'playwright-core'
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { ROUTE_TABLE } from '../renderer/shell/app/routeTable'
import { addProduct } from '../stand-ins/service/features/products/products'
import { asksServer, comesToRest } from './answers'
import { answerInRounds, createBigBusiness, createBusyEvening } from './bigBusiness'
import { scriptsAtFirstRender, watchFirstRender } from './pageFiles'
import { pressLikePeople } from './pressLikePeople'
import { rendersDuring, watchRenders } from './renderedComponents'
import { button, signIn } from './steps'
import { takeClock } from './takeClock'
import { BROWSER, serveWebPage } from './webPage'

/** Counts that hold on any computer, in a big business with its server somewhere in the country. */

const counts: Record<string, { is: number | string; 'at most': number }> = {}
/**
 * Notes the value before checking it, so a result over its limit is in the table too. Only the
 * noted value is rounded: 1.204 is listed as 1.2, but still fails a limit of 1.2.
 */
function holds(name: string, is: number, most: number) {
  counts[name] = { is: Number(is.toFixed(2)), 'at most': most }
  expect(is, name).toBeLessThanOrEqual(most)
}

let browser: Browser
beforeAll(async () => {
  browser = await chromium.launch(BROWSER)
})
afterAll(async () => {
  await browser.close()
  console.table(counts)
})

/** Serves a business, and opens pages in which its owner is signed in already. */
async function openBusiness(service = createBusyEvening()) {
  const web = await serveWebPage(service)
  // A test may close its server early, and the end of the test closes it again. The flag makes the
  // second call do nothing.
  let isServed = true
  const close = () => {
    if (isServed) web.close()
    isServed = false
  }
  onTestFinished(close)
  const options: BrowserContextOptions = { viewport: { width: 1400, height: 900 }, reducedMotion: 'reduce' }
  const first = await browser.newPage(options)
  await first.goto(web.address)
  await signIn(first, 'selin@ihlamur.test')
  await first.getByRole('status').getByText('Hos geldiniz').waitFor()
  // The stored sign-in is handed to every later page. Each of those gets a fresh browser context,
  // so it starts signed in but with an empty cache.
  const storageState = await first.context().storageState()
  await first.close()
  const open = async (path: string, prepare: (page: Page) => unknown = () => {}) => {
    const page = await browser.newPage({ ...options, storageState })
    pressLikePeople(page)
    onTestFinished(() => page.close())
    // Must come before the page is loaded, so that a watcher or a replaced clock is in place when
    // the page's first script runs.
    await prepare(page)
    await page.goto(`${web.address}#${path}`)
    return page
  }
  return { open, close }
}

test('the first useful screen', async () => {
  const service = createBusyEvening()
  const { open } = await openBusiness(service)
  // Starts after `openBusiness` has signed in, so the rounds of that sign-in are left out.
  const rounds = answerInRounds(service)
  const page = await open('/customers', watchFirstRender)
  await page.getByText('Toplam Harcama').first().waitFor()
  holds('round trips in sequence before the first useful screen', rounds(), 2)
  const { files, kilobytes } = await scriptsAtFirstRender(page)
  holds('script files before the first render', files, 30)
  holds('KB of script before the first render', kilobytes, 800)
})

/** The size of all answers that the server sends while one screen after another opens. */
async function bytesOfScreens(service: ReturnType<typeof createBigBusiness>) {
  const { open, close } = await openBusiness(service)
  const page = await open('/customers', page => page.clock.install())
  let bytes = 0
  const waiting = new Set<Request>()
  // Real time of the test process, since the page's own clock is replaced and moved by hand.
  let quietSince = performance.now()
  const end = (request: Request) => {
    waiting.delete(request)
    quietSince = performance.now()
  }
  page
    .on('request', request => asksServer(request) && waiting.add(request))
    .on('requestfailed', end)
    .on('requestfinished', async request => {
      // The request stays in `waiting` until its size has been added. Otherwise the page could be
      // taken for quiet while bytes are still missing from the sum.
      if (asksServer(request)) bytes += (await request.sizes()).responseBodySize
      end(request)
    })
  const isQuiet = () => waiting.size === 0 && performance.now() - quietSince > 500
  // The till stores all products for an outage once an hour, first after a minute, whichever screen is open.
  const tillReads = page.waitForRequest(/\/products\?page=1&pageSize=1000&/)
  // Moves the page's clock on in steps of ten seconds. A step yields undefined, so the loop goes
  // on; the awaited request is an object, so it ends the loop.
  while (!(await Promise.race([tillReads, page.clock.fastForward(10_000)])));
  await vi.waitUntil(isQuiet, { timeout: 60_000 })
  // Drops everything fetched so far, including the till's store of products, so that only the
  // opening of screens is measured.
  bytes = 0
  for (const { path, roles = ['SalonOwner'] } of ROUTE_TABLE) {
    // Leaves out paths that need a parameter and screens that are not for the owner. A route
    // without roles counts as the owner's.
    if (path.includes(':') || !roles.some(role => role === 'SalonOwner')) continue
    await page.evaluate(hash => {
      location.hash = hash
    }, `/${path}`)
    // Restarts the half second of silence. Without this, the quiet left over from the previous
    // screen would end the wait at once.
    quietSince = performance.now()
    // On a slow computer a screen may send its first request late.
    await page.evaluate(() => new Promise(resolve => requestIdleCallback(resolve)))
    await vi.waitUntil(isQuiet, { interval: 30, timeout: 60_000 })
  }
  close()
  return bytes
}

test('opening a screen fetches nothing that it does not show', async () => {
  // The two runs follow one another, each closing its server at the end. Ten times the data may
  // cost at most a fifth more bytes, which fails if a screen loads whole lists.
  const [small, big] = [await bytesOfScreens(createBigBusiness(0.1)), await bytesOfScreens(createBigBusiness())]
  holds('bytes fetched by opening every screen, to a tenth of the business', big / small, 1.2)
})

test('a key and a tap at the counter', async () => {
  const { open } = await openBusiness()
  const page = await open('/resto-pos', watchRenders)
  // The `\D` after the number keeps "Meze 1" from also matching "Meze 10".
  const sell = (number: number) => button(page, new RegExp(`^Meze ${number}\\D`)).click()
  const more = () => rendersDuring(page, () => button(page, 'Meze 0: artır').click())
  // Late answers render components too, which would be counted with the next press.
  await comesToRest(page)
  await sell(0)
  // The first tap is not measured, so that work done only once does not raise the figure for one
  // line.
  await more()
  const withOneLine = await more()
  // Adds products 1 to 59 to the one already there, which makes 60 lines. A tap on the first line
  // should then render about as much as before.
  for (let number = 1; number < 60; number++) await sell(number)
  holds('components rendered by a tap, with 60 lines to 1', (await more()) / withOneLine, 1.2)
  const search = page.getByRole('main').getByRole('searchbox')
  holds('components rendered by a key in the search', await rendersDuring(page, () => search.press('m')), 30)
})

test('a product is scanned into an order', async () => {
  const service = createBigBusiness()
  addProduct(service.demo.restaurant, { name: 'Zeytinyağı', barcode: '8699999999993' })
  const { open } = await openBusiness(service)
  const page = await open('/orders')
  await button(page, 'Yeni Sipariş').click()
  const asked: string[] = []
  // Listens before the choice of product opens, so the list that it loads at first counts towards
  // the limit of two as well.
  page.on('request', request => asksServer(request) && request.url().includes('/products') && asked.push(request.url()))
  await button(page, /^Ürün, satır 1/).click()
  // The line break presses Enter after the digits, as a barcode scanner does.
  await page.keyboard.type('8699999999993\n')
  await button(page, 'Ürün, satır 1: Zeytinyağı').waitFor()
  holds('requests to choose a product among 10,000', asked.length, 2)
})

const IDLE_MINUTES = 10
test('ten minutes without a touch', async () => {
  const { open } = await openBusiness()
  let clock: Awaited<ReturnType<typeof takeClock>> | undefined
  // The clock is taken before the page loads, so the page's timers run on it from the beginning.
  // The variable is filled inside this callback, which is why it may be undefined for the
  // compiler.
  const page = await open('/settings', async page => {
    clock = await takeClock(page)
  })
  const session = await page.context().newCDPSession(page)
  /** Requests a minute, and the memory's growth, once the screen has come to rest. */
  const rest = async () => {
    const heap = async () => {
      // Collects garbage first, so that the figure covers only memory the page still holds on to.
      await session.send('HeapProfiler.collectGarbage')
      return (await session.send('Runtime.getHeapUsage')).usedSize
    }
    // After three minutes, the page has polled everything once. Then its remaining files are awaited.
    await clock?.pass(3)
    let files: number | undefined
    // Lets a minute pass at a time until one brings no further file. The first round always runs,
    // because `files` starts undefined.
    while (files !== clock?.files()) {
      files = clock?.files()
      await clock?.pass(1)
    }
    const before = { asked: clock?.asked() ?? 0, heap: await heap() }
    await clock?.pass(IDLE_MINUTES)
    // Counts only what was asked since `before`, for each minute and rounded: 74 requests in ten
    // minutes give 7, while 75 give 8 and exceed the limit of the idle screen.
    return {
      requests: Math.round(((clock?.asked() ?? 0) - before.asked) / IDLE_MINUTES),
      growth: (await heap()) / before.heap,
    }
  }
  await page.getByRole('heading', { name: 'Sistem Ayarları' }).waitFor()
  const quiet = await rest()
  holds('requests a minute of an idle screen', quiet.requests, 7)
  holds('memory after ten idle minutes, to before', quiet.growth, 1.05)

  // Changes the screen without loading the page again, so the clock and its counts go on. `rest`
  // works with differences and can be used a second time.
  await page.evaluate(() => {
    location.hash = '/cashier'
  })
  await page.getByRole('heading', { name: 'Kasa' }).waitFor()
  holds('requests a minute of an idle cash desk', (await rest()).requests, 20)
})
