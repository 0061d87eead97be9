import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { basename, join } from 'node:path'
import type { AxeResults } from 'axe-core'
import { type Browser, chromium, type Page, type Request } from 'playwright-core'
import { afterAll, beforeAll, test, vi } from 'vitest'
import { CALL_CENTER_PAGES, ROUTE_TABLE } from '../renderer/shell/app/routeTable'
import { faultsOnSmallTill } from './smallTill'
import { signIn } from './steps'
import { BROWSER, serveWebPage } from './webPage'

/** Every page that exists is opened by somebody whom it admits: whatever screen is added later is covered too. */

const AXE = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')
const BUILT = new Set(
  readdirSync(join(import.meta.dirname, '../renderer'), { recursive: true, encoding: 'utf8' }).map(file =>
    basename(file, '.tsx'),
  ),
)

/** A record is opened from its list. */
const hasList = (path: string) =>
  !path.includes('/:id') || ROUTE_TABLE.some(row => row.path === path.split('/:id')[0] && BUILT.has(row.page))

const pathsFor = (role: string) =>
  ROUTE_TABLE.filter(
    ({ path, roles = [role], page }) => BUILT.has(page) && hasList(path) && roles.some(one => one === role),
  )
    .flatMap(({ path, children }) => children?.map(child => `${path}/${child.path}`) ?? path)
    .map(path => `/${path}`)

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

async function open(email: string) {
  const context = await browser.newContext({ viewport: { width: 1400, height: 900 }, reducedMotion: 'reduce' })
  const page = await context.newPage()
  await page.addInitScript(AXE)
  await page.goto(web.address)
  await signIn(page, email)
  // Its colours are faint while it fades away.
  await page.getByRole('status').getByText('Hos geldiniz').waitFor()
  await page.getByRole('status').getByText('Hos geldiniz').waitFor({ state: 'detached' })
  return page
}

/** Opens each path and answers what is wrong with it. */
async function inspect(page: Page, paths: string[]) {
  const findings: string[] = []
  let at = ''
  page.on('console', message => message.type() === 'error' && findings.push(`${at}: ${message.text()}`))
  page.on('pageerror', error => findings.push(`${at}: ${error}`))
  const ids = collectIds(page)
  const settled = watchRequests(page)
  for (const path of paths) {
    const address = path.split('/:id')[0] ?? ''
    const list = address.split('/').at(-1) ?? ''
    const id = path.includes(':id') ? (ids.get(address) ?? ids.get(LIST_ADDRESSES[list] ?? list)) : ''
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
    const { violations } = await page.evaluate<AxeResults>('axe.run({ resultTypes: ["violations"] })')
    for (const { id: rule, impact, nodes } of violations)
      if (impact === 'serious' || impact === 'critical')
        findings.push(`${path}: ${rule} ${nodes.slice(0, 3).map(node => node.html.slice(0, 200))}`)
    for (const fault of await faultsOnSmallTill(page)) findings.push(`${path} at 1024 × 768: ${fault}`)
    // A business mode has room for eight tabs.
    const tab = page.locator('[data-tab-id]', { has: page.getByRole('tab', { selected: true }) })
    const closeTab = tab.getByRole('button', { name: /sekmesini kapat$/ })
    if (await closeTab.isVisible()) await closeTab.click()
  }
  return findings
}

/** Where the server's list has another name than the screen's. */
const LIST_ADDRESSES: Partial<Record<string, string>> = { 'support-tickets': 'tickets', katalog: 'catalogs' }

/** The first record's id of every list that the page has loaded, by the list's address and by the last part of it. */
function collectIds(page: Page) {
  const ids = new Map<string, string>()
  page.on('response', async response => {
    const address = new URL(response.url()).pathname.replace(/^\/api/, '')
    const name = address.split('/').at(-1) ?? ''
    if (ids.has(address) || response.request().resourceType() !== 'xhr') return
    const body = await response.json().catch(() => undefined)
    const rows = [body, body?.items, body?.value, body?.value?.items].find(Array.isArray)
    if (!rows?.[0]?.id) return
    ids.set(address, rows[0].id)
    if (!ids.has(name)) ids.set(name, rows[0].id)
  })
  return ids
}

/** Answers how to wait until everything that the page asked for has come and is drawn. */
function watchRequests(page: Page) {
  const open = new Set<Request>()
  let quietSince = 0
  const ended = (request: Request) => {
    open.delete(request)
    quietSince = performance.now()
  }
  page
    .on('request', request => open.add(request))
    .on('requestfinished', ended)
    .on('requestfailed', ended)
  const isQuiet = () => open.size === 0 && performance.now() - quietSince > 300
  // A call for a waiter pulses too, but isn't waited for; nor is what a hidden tab still lacks.
  const placeholders = page.locator('.animate-spin, .animate-pulse:is(.bg-line, .text-faint)')
  const isDrawn = async () => (await placeholders.filter({ visible: true }).count()) === 0
  return async () => {
    quietSince = performance.now()
    const isSettled = async () => isQuiet() && (await isDrawn()) && isQuiet()
    await vi.waitUntil(isSettled, { interval: 30, timeout: 20_000 }).catch(() => {
      throw new Error(`never comes to rest; waits for [${Array.from(open, request => request.url())}]`)
    })
  }
}

const LONG = 600_000

test.concurrent('an owner in the classic panel', { timeout: LONG }, async ({ expect }) => {
  const page = await open('selin@ihlamur.test')
  expect(await inspect(page, pathsFor('SalonOwner'))).toEqual([])
})

test.concurrent('an owner in a business mode', { timeout: LONG }, async ({ expect }) => {
  const page = await open('selin@ihlamur.test')
  await page.getByRole('button', { name: 'Restoran', exact: true }).click()
  await page.getByRole('heading', { name: 'Restoran Modu' }).waitFor()
  expect(await inspect(page, pathsFor('SalonOwner'))).toEqual([])
})

test.concurrent.for<[string, string, string[]]>([
  ['an administrator', 'murat@korvanta.test', pathsFor('SystemAdmin')],
  ['a reseller', 'hakan@kadikoykurye.test', pathsFor('ResellerAdmin')],
  [
    'a call-centre agent',
    'zeynep@korvanta.test',
    CALL_CENTER_PAGES.filter(({ page }) => BUILT.has(page)).map(({ path }) => `/call-center/${path}`),
  ],
])('%s', { timeout: LONG }, async ([, email, paths], { expect }) => {
  expect(await inspect(await open(email), paths)).toEqual([])
})
