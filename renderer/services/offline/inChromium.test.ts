import { execSync } from 'node:child_process'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { IdempotentWrites } from '../../../stand-ins/service/idempotency'
import { listen } from '../../../stand-ins/service/loopback'
import { createService } from '../../../stand-ins/service/service'
import type { LoginResponse } from '../api/auth'
import type * as calls from '../http/calls'
import type * as session from '../session'
import type * as status from './status'
import type * as sync from './sync'
import { openCashDesk } from './testCashDesk'

// Broken connections, locks between pages and a store that outlives its page are only what they are in a real browser.

declare global {
  interface Window {
    program: typeof calls & typeof session & typeof status & typeof sync
  }
}

const PARTS = ['http/calls', 'session', 'offline/status', 'offline/sync']
const MAIN = `${PARTS.map((part, index) => `import * as part${index} from '/${part}.js'`).join('\n')}
  window.program = { ${PARTS.map((_, index) => `...part${index}`)} }`

async function buildScripts() {
  const built = await build({
    configFile: false,
    logLevel: 'error',
    resolve: { tsconfigPaths: true },
    build: {
      write: false,
      rolldownOptions: {
        input: Object.fromEntries(PARTS.map(part => [part, `renderer/services/${part}.ts`])),
        preserveEntrySignatures: 'strict',
        output: { entryFileNames: '[name].js' },
      },
    },
  })
  const files = [built].flat().flatMap(bundle => ('output' in bundle ? bundle.output : []))
  return new Map(files.map(file => [`/${file.fileName}`, file.type === 'chunk' ? file.code : '']))
}

/** Serves the page from this machine, as the host does: a browser lets no other page reach a server here. */
async function servePage() {
  const scripts = await buildScripts()
  const server = createServer(({ url = '/' }, answer) => {
    const script = url === '/main.js' ? MAIN : scripts.get(url)
    answer.setHeader('Content-Type', script === undefined ? 'text/html' : 'text/javascript')
    answer.end(script ?? '<script type="module" src="/main.js"></script>')
  })
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  const { port } = server.address() as AddressInfo
  return { address: `http://127.0.0.1:${port}/`, close: () => server.close() }
}

let pages: Awaited<ReturnType<typeof servePage>>
let browser: Browser
let context: BrowserContext
let server: Awaited<ReturnType<typeof listen>>
let desk: ReturnType<typeof createDesk>

vi.spyOn(console, 'error').mockReturnValue()
const createDesk = () => openCashDesk(createService({ log: () => {} }), new IdempotentWrites())

beforeAll(async () => {
  pages = await servePage()
  const executablePath = execSync(`command -v ${process.env.CHROMIUM ?? 'chromium'}`, { encoding: 'utf8' }).trim()
  browser = await chromium.launch({ executablePath })
})
afterAll(async () => {
  await browser?.close()
  pages?.close()
})

beforeEach(async () => {
  desk = createDesk()
  server = await listen(desk.service)
  context = await browser.newContext()
  const { port } = new URL(server.url)
  await context.addInitScript(port => {
    localStorage.setItem(
      'connectionSettings',
      JSON.stringify({ mode: 'local', scheme: 'http', host: '127.0.0.1', port }),
    )
    window.desktopBridge = {
      safeStorageIsAvailable: async () => true,
      safeStorageEncrypt: async text => `locked:${text}`,
      safeStorageDecrypt: async text => text.slice('locked:'.length),
    }
  }, Number(port))
  return async () => {
    await context.close()
    server.close()
  }
})

async function load() {
  const page = await context.newPage()
  await page.goto(pages.address)
  await page.waitForFunction(() => 'program' in window)
  return page
}

async function openSignedIn() {
  const page = await load()
  await page.evaluate(async ({ email, password }) => {
    const { post, useAuthStore, startOfflineEngine } = window.program
    const { data } = await post<LoginResponse>('/auth/login', { email, password })
    useAuthStore.getState().login(data.user, data.token, data.tenant)
    await startOfflineEngine()
  }, desk.service.demo.people.owner)
  return page
}

const send = (page: Page, method: string, url: string) =>
  page.evaluate(
    async ([method, url]) => {
      const { post, put, remove, quiet } = window.program
      const body = { amount: 100 }
      const call = {
        POST: () => post(url, body, quiet),
        PUT: () => put(url, body, quiet),
        DELETE: () => remove(url, quiet),
      }
      return (await call[method as keyof typeof call]()).status
    },
    [method, url] as const,
  )

const settled = (page: Page) =>
  page.waitForFunction(() => {
    const { pendingCount, syncing } = window.program.getOfflineSyncStatus()
    return pendingCount === 0 && !syncing
  })

/** The answer begins, and then the connection breaks. */
function breakNextAnswer() {
  const { next } = desk.service
  const meet = next.meet.bind(next)
  next.meet = async (path, apply) => {
    const answer = await meet(path, apply)
    if (!path.startsWith('/api/pos')) return answer
    next.meet = meet
    const half = (await answer.text()).slice(0, 10)
    const body = new ReadableStream({
      start: controller => controller.enqueue(new TextEncoder().encode(half)),
      pull: controller => controller.error(new Error('broken')),
    })
    return new Response(body, answer)
  }
}

test.each([
  ['before it was sent', () => desk.service.next.lose('/pos')],
  ['after it was carried out', () => desk.service.next.drop('/pos')],
  ['in the middle of its answer', breakNextAnswer],
])('a write whose connection breaks %s is carried out once', async (_, breakConnection) => {
  const page = await openSignedIn()
  const writes = [
    ['POST', '/pos/send-to-kitchen'],
    ['POST', '/pos/orders/o1/pay'],
    ['POST', '/pos/tables/t1/split-pay'],
    ['PUT', '/pos/orders/o1/lines/l1/quantity'],
    ['DELETE', '/pos/orders/o1/lines/l1'],
  ] as const
  for (const [method, url] of writes) {
    breakConnection()
    expect(await send(page, method, url)).toBe(202)
    await settled(page)
  }
  expect(desk.book.map(({ address }) => address)).toEqual(writes.map(write => write.join(' ')))
})

const ORDERS = Array.from({ length: 50 }, (_, index) => `POST /pos/orders/o${index}/pay`)

async function queueOrders() {
  const page = await openSignedIn()
  desk.service.next.online = false
  await page.evaluate(async () => {
    for (let i = 0; i < 50; i++) await window.program.post(`/pos/orders/o${i}/pay`, {}, window.program.quiet)
  })
  await page.close()
  desk.service.next.online = true
}

/** Every arrival at the cash desk, carried out or not. */
function countArrivals() {
  const { next } = desk.service
  const meet = next.meet.bind(next)
  const arrivals: string[] = []
  next.meet = (path, apply) => {
    if (path.startsWith('/api/pos')) arrivals.push(path)
    return meet(path, apply)
  }
  return arrivals
}

test('a page that is closed twenty times while it sends fifty writes sends each of them once, in order', async () => {
  await queueOrders()
  for (let sent = 2; sent <= 40; sent += 2) {
    const page = await load()
    await page.evaluate(() => void window.program.startOfflineEngine())
    while (desk.book.length < sent) await new Promise(resolve => setImmediate(resolve))
    await page.close()
  }
  const last = await load()
  await last.evaluate(() => window.program.startOfflineEngine())
  await settled(last)
  expect(desk.book.map(({ address }) => address)).toEqual(ORDERS)
}, 30_000)

test('two pages that start together send every write once', async () => {
  await queueOrders()
  const arrivals = countArrivals()
  const pages = [await load(), await load()]
  await Promise.all(pages.map(page => page.evaluate(() => window.program.startOfflineEngine())))
  await Promise.all(pages.map(settled))
  expect(arrivals).toHaveLength(50)
  expect(desk.book.map(({ address }) => address)).toEqual(ORDERS)
})
