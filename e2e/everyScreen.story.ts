import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { AxeResults } from 'axe-core'
import {
  type Browser,
  type BrowserContextOptions,
  chromium,
  type Page,
  type Request,
  type Response,
} from 'playwright-core'
import { afterAll, beforeAll, test, vi } from 'vitest'
import { SIDEBAR } from '../renderer/shell/app/menuEntries'
import { CALL_CENTER_PAGES, ROUTE_TABLE } from '../renderer/shell/app/routeTable'
import { groupBy } from '../renderer/utils/lists'
import { pressLikePeople } from './pressLikePeople'
import { faultsOnSmallTills } from './smallTill'
import { signIn } from './steps'
import { BROWSER, serveWebPage } from './webPage'

/** Opens every page as a user who may see it. The pages come from the route table, so that new ones are tested too. */

const LONG = 600_000
/** Windows that one user has open at once. */
const WINDOWS = 3
const AXE = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

/** A record's page can be tested only if there is a list to open it from. */
const hasList = (path: string) => !path.includes('/:id') || ROUTE_TABLE.some(row => row.path === path.split('/:id')[0])

const hasRecords = (path: string) => ROUTE_TABLE.some(row => `/${row.path}` === `${path}/:id`)

const pathsFor = (role: string) =>
  ROUTE_TABLE.filter(({ path, roles = [role] }) => hasList(path) && roles.some(one => one === role))
    .flatMap(({ path, children }) => children?.map(child => `${path}/${child.path}`) ?? path)
    .map(path => `/${path}`)

const MENU_SECTIONS = SIDEBAR.filter(block => block.kind === 'section')

/** The menu section that has a page. A list and its records are always in the same section. */
const sectionOf = (path: string) =>
  MENU_SECTIONS.find(({ items }) => items.some(({ to }) => `${path}/`.startsWith(`${to}/`)))?.title ?? 'elsewhere'

let browser: Browser
let web: Awaited<ReturnType<typeof serveWebPage>>

beforeAll(async () => {
  web = await serveWebPage()
  browser = await chromium.launch(BROWSER)
})
afterAll(async () => {
  await browser.close()
  web.close()
})

type Window = Awaited<ReturnType<typeof openWindow>>

async function openWindow(storageState?: BrowserContextOptions['storageState']) {
  const context = await browser.newContext({
    // High enough for whole pages: axe doesn't check the contrast of text that is out of sight.
    viewport: { width: 1400, height: 3000 },
    reducedMotion: 'reduce',
    storageState,
  })
  const page = await context.newPage()
  pressLikePeople(page)
  const window = { page, firstIdIn: collectIds(page), settled: watchRequests(page) }
  await page.addInitScript(AXE)
  await page.goto(web.address)
  return window
}

async function open(email: string) {
  const window = await openWindow()
  await signIn(window.page, email)
  // While the greeting fades out, its colours have too little contrast.
  await window.page.getByRole('status').getByText('Hos geldiniz').waitFor()
  await window.page.getByRole('status').getByText('Hos geldiniz').waitFor({ state: 'detached' })
  return window
}

/** Inspects the paths in several windows of one session. Each takes another section when it is through with the last. */
async function inspectSideBySide(first: Window, paths: string[]) {
  const sections = groupBy(paths, sectionOf)
  const session = await first.page.context().storageState()
  const others = Array.from({ length: Math.min(sections.size, WINDOWS) - 1 }, () => openWindow(session))
  const waiting = sections.values()
  function* takeSections() {
    for (const section of waiting) yield* section
  }
  const findings = [first, ...others].map(async window => inspect(await window, takeSections()))
  return (await Promise.all(findings)).flat()
}

/** Opens each path and returns the faults found. */
async function inspect({ page, firstIdIn, settled }: Window, paths: Iterable<string>) {
  const findings: string[] = []
  let at = ''
  page.on('console', message => {
    // On a busy computer, some answers take longer than the program waits for them.
    const isFault = message.type() === 'error' && !/timeout of \d+ms exceeded/.test(message.text())
    if (isFault) findings.push(`${at}: ${message.text()}`)
  })
  page.on('pageerror', error => findings.push(`${at}: ${error}`))
  await settled()
  for (const path of paths) {
    const id = path.includes(':id') ? await firstIdIn(path) : ''
    if (id === undefined) {
      findings.push(`${path}: its list has no record to open`)
      continue
    }
    at = path
    await page.evaluate(
      hash => {
        location.hash = hash
      },
      path.replace(':id', id),
    )
    await settled().catch(error => findings.push(`${path}: ${error.message}`))
    // On a busy machine a page may be idle before it has requested its list.
    if (hasRecords(path)) await vi.waitUntil(() => firstIdIn(path), { interval: 100, timeout: 30_000 }).catch(() => {})
    if (page.url().endsWith('/login')) findings.push(`${path}: asks to sign in again`)
    const { violations } = await page.evaluate<AxeResults>('axe.run({ resultTypes: ["violations"] })')
    for (const { id: rule, impact, nodes } of violations)
      if (impact === 'serious' || impact === 'critical')
        findings.push(`${path}: ${rule} ${nodes.slice(0, 3).map(node => node.html.slice(0, 200))}`)
    for (const fault of await faultsOnSmallTills(page)) findings.push(`${path} ${fault}`)
    // A business mode has room for eight tabs.
    const tab = page.locator('[data-tab-id]', { has: page.getByRole('tab', { selected: true }) })
    const closeTab = tab.getByRole('button', { name: /sekmesini kapat$/ })
    if (await closeTab.isVisible()) await closeTab.click()
  }
  return findings
}

/** Where the server's list has another name than the screen's. */
const LIST_ADDRESSES: Partial<Record<string, string>> = { 'support-tickets': 'tickets', katalog: 'catalogs' }

/** Returns a function that finds the id of a record to open: the first in a list that the page has loaded. */
function collectIds(page: Page) {
  const ids = new Map<string, string>()
  const reading = new Set<Promise<void>>()
  async function read(response: Response) {
    const address = new URL(response.url()).pathname.replace(/^\/api/, '')
    const name = address.split('/').at(-1) ?? ''
    if (ids.has(address) || response.request().resourceType() !== 'xhr') return
    const body = await response.json().catch(() => undefined)
    const rows = [body, body?.items, body?.value, body?.value?.items].find(Array.isArray)
    // The call centre's queue lists businesses, not records of its own.
    const id = rows?.[0]?.id ?? rows?.[0]?.tenantId
    if (!id) return
    ids.set(address, id)
    if (!ids.has(name)) ids.set(name, id)
  }
  page.on('response', response => reading.add(read(response)))
  return async (path: string) => {
    await Promise.all(reading)
    const address = path.split('/:id')[0] ?? ''
    const list = address.split('/').at(-1) ?? ''
    return ids.get(address) ?? ids.get(LIST_ADDRESSES[list] ?? list)
  }
}

/** Returns a function that waits until all requests of the page are answered and rendered. */
function watchRequests(page: Page) {
  const open = new Set<Request>()
  let quietSince = 0
  const ended = (request: Request) => {
    if (open.delete(request)) quietSince = performance.now()
  }
  // The program preloads the files of all its screens one after another: on a busy machine that takes minutes.
  const isFile = (request: Request) => ['script', 'stylesheet'].includes(request.resourceType())
  page
    .on('request', request => isFile(request) || open.add(request))
    .on('requestfinished', ended)
    .on('requestfailed', ended)
  const isQuiet = () => open.size === 0 && performance.now() - quietSince > 300
  // Waiter calls pulse too, but have other colours.
  const placeholders = page.locator('.animate-spin, .animate-pulse:is(.bg-line, .text-faint)')
  // Placeholders are transparent at first, but count from the start. Those in hidden tabs don't count.
  const undrawn = () =>
    placeholders.evaluateAll(found =>
      found.filter(element => element.checkVisibility()).map(({ outerHTML }) => outerHTML),
    )
  // On a busy machine the next request may start late.
  const isIdle = () =>
    page.evaluate(() => new Promise<boolean>(resolve => requestIdleCallback(() => resolve(true), { timeout: 500 })))
  return async () => {
    quietSince = performance.now()
    const isSettled = async () => isQuiet() && (await isIdle()) && !(await undrawn()).length && isQuiet()
    await vi.waitUntil(isSettled, { interval: 30, timeout: 60_000 }).catch(async () => {
      const waits = Array.from(open, request => request.url())
      throw new Error(`never comes to rest: ${JSON.stringify({ waits, undrawn: await undrawn() })}`)
    })
  }
}

test.concurrent('an owner in the classic panel', { timeout: LONG }, async ({ expect }) => {
  const window = await open('selin@ihlamur.test')
  expect(await inspectSideBySide(window, pathsFor('SalonOwner'))).toEqual([])
})

test.concurrent('an owner in a business mode', { timeout: LONG }, async ({ expect }) => {
  const window = await open('selin@ihlamur.test')
  await window.page.getByRole('button', { name: 'Restoran', exact: true }).click()
  await window.page.getByRole('heading', { name: 'Restoran Modu' }).waitFor()
  expect(await inspectSideBySide(window, pathsFor('SalonOwner'))).toEqual([])
})

test.concurrent.for<[string, string, string[]]>([
  ['an administrator', 'murat@korvanta.test', pathsFor('SystemAdmin')],
  ['a reseller', 'hakan@kadikoykurye.test', pathsFor('ResellerAdmin')],
  ['a call-centre agent', 'zeynep@korvanta.test', CALL_CENTER_PAGES.map(({ path }) => `/call-center/${path}`)],
])('%s', { timeout: LONG }, async ([, email, paths], { expect }) => {
  expect(await inspectSideBySide(await open(email), paths)).toEqual([])
})
