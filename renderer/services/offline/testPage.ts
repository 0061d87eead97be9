import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core'
import { build } from 'vite'
import { afterAll, beforeAll, beforeEach, vi } from 'vitest'
import { findChromium } from '../../../stand-ins/findChromium'
import { IdempotentWrites } from '../../../stand-ins/service/idempotency'
import { listen } from '../../../stand-ins/service/loopback'
import { createService } from '../../../stand-ins/service/service'
import type { LoginResponse } from '../api/auth'
import type * as calls from '../http/calls'
import type * as client from '../http/client'
import type * as session from '../session'
import type * as status from './status'
import type * as sync from './sync'
import { openCashDesk } from './testCashDesk'

declare global {
  interface Window {
    program: typeof calls & typeof client & typeof session & typeof status & typeof sync
  }
}

const PARTS = ['http/calls', 'http/client', 'session', 'offline/status', 'offline/sync']
/**
 * The exports are spread into one object, so a name exported by two parts would keep the value of
 * the later one.
 */
const MAIN = `${PARTS.map((part, index) => `import * as part${index} from '/${part}.js'`).join('\n')}
  window.program = { ${PARTS.map((_, index) => `...part${index}`)} }`

async function buildScripts() {
  // Nothing is written to disk. The strict entry signatures keep the exports of each part, which
  // the entry script needs.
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
  // The build may return one result or a list. The check for 'output' also narrows away the
  // watcher that the type allows.
  const files = [built].flat().flatMap(bundle => ('output' in bundle ? bundle.output : []))
  // The keys are request paths, such as '/http/calls.js', so the server can look up a URL
  // directly.
  return new Map(files.map(file => [`/${file.fileName}`, file.type === 'chunk' ? file.code : '']))
}

/** Serves the page from this machine, as the host does: browsers let no page from elsewhere reach a local server. */
async function servePage() {
  const scripts = await buildScripts()
  const server = createServer(({ url = '/' }, answer) => {
    // A path without a script gets the HTML page, so a missing module shows up as a wrong content
    // type, not as a 404.
    const script = url === '/main.js' ? MAIN : scripts.get(url)
    answer.setHeader('Content-Type', script === undefined ? 'text/html' : 'text/javascript')
    answer.end(script ?? '<script type="module" src="/main.js"></script>')
  })
  // Port 0 lets the system choose a free port, so test files can run side by side.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  const { port } = server.address() as AddressInfo
  return { address: `http://127.0.0.1:${port}/`, close: () => server.close() }
}

const createDesk = () => openCashDesk(createService({ log: () => {} }), new IdempotentWrites())

/** The client core in a real browser, with a cash desk of its own for each test. */
export function prepareCashDeskPages() {
  let pages: Awaited<ReturnType<typeof servePage>>
  let browser: Browser
  let context: BrowserContext
  let desk: ReturnType<typeof createDesk>

  vi.spyOn(console, 'error').mockReturnValue()
  beforeAll(async () => {
    pages = await servePage()
    browser = await chromium.launch({ executablePath: findChromium() })
  })
  afterAll(async () => {
    await browser?.close()
    pages?.close()
  })

  beforeEach(async () => {
    desk = createDesk()
    const server = await listen(desk.service)
    context = await browser.newContext()
    const { port } = new URL(server.url)
    // Runs in each new page before the page's own scripts, so the modules find settings and key
    // store when they load. The function is sent to the browser as text and can't see variables
    // from here: the port has to be passed in.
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
    // Vitest runs a function returned from beforeEach after the test.
    return async () => {
      await context.close()
      server.close()
    }
  })

  async function load() {
    const page = await context.newPage()
    await page.goto(pages.address)
    // The entry script sets window.program after its imports have loaded, so its presence means
    // that all parts are ready.
    await page.waitForFunction(() => 'program' in window)
    return page
  }

  async function openSignedIn() {
    const page = await load()
    await page.evaluate(async ({ email, password }) => {
      const { post, useAuthStore, startOfflineEngine } = window.program
      const { user, token, tenant } = await post<LoginResponse>('/auth/login', { email, password })
      useAuthStore.getState().login(user, token, tenant)
      await startOfflineEngine()
    }, desk.service.demo.people.owner)
    return page
  }

  return {
    /** The cash desk of the running test. */
    get desk() {
      // A getter, because beforeEach replaces the desk: a plain property would keep the undefined
      // value from the time of collection.
      return desk
    },
    load,
    openSignedIn,
  }
}

/** Waits until no write is queued any more. */
export const settled = (page: Page) =>
  page.waitForFunction(() => {
    const { pendingCount, syncing } = window.program.getOfflineSyncStatus()
    return pendingCount === 0 && !syncing
  })
