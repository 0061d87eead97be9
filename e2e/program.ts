import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdtempSync, readFileSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Readable } from 'node:stream'
import { chromium } from 'playwright-core'
import { expect, onTestFailed, onTestFinished, vi } from 'vitest'
import { wait } from '../renderer/utils/wait'
import type { StandInOptions } from '../stand-ins/desktop/options'
import { listen, SERVICE_PORT } from '../stand-ins/service/loopback'
import { createService, type Service } from '../stand-ins/service/service'
import { openDisplay } from './display'
import { pressLikePeople } from './pressLikePeople'

const PROJECT = join(import.meta.dirname, '..')

export interface ProgramOptions {
  /** Undefined starts the program that was just built. */
  folder?: string
  args?: string[]
  env?: Record<string, string>
  /** Without any screen, as on a server. */
  headless?: boolean
  standIn?: StandInOptions
  service?: Service
  /** A program that has ended. The new one gets its stored data and its server. */
  after?: { userData: string; server: Awaited<ReturnType<typeof startServer>> }
}

/** Starts the built program, with a server and a screen of its own. Everything ends with the test. */
export async function startProgram(options: ProgramOptions = {}) {
  const { userData = makeFolder(), server = await startServer(options.service) } = options.after ?? {}
  const display = options.headless ? undefined : await openDisplay()
  if (display) onTestFinished(display.end)

  const record = join(makeFolder(), 'record')
  const env = {
    ...process.env,
    ...options.env,
    DISPLAY: display?.name,
    WAYLAND_DISPLAY: undefined,
    DESKTOP_STAND_IN: JSON.stringify({ record, ...options.standIn } satisfies StandInOptions),
  }

  const recorded = () => (existsSync(record) ? readFileSync(record, 'utf8').trim().split('\n').map(readRecord) : [])

  function launch(args: string[]) {
    const electron = ['--import', 'tsx', 'stand-ins/desktop/electron.ts', options.folder ?? '.']
    const command = [...electron, `--user-data-dir=${userData}`, ...args]
    const host = spawn(process.execPath, command, { cwd: PROJECT, env, stdio: ['ignore', 'pipe', 'pipe'] })
    const ended = once(host, 'exit').then(([code]) => code as number | null)
    const log: string[] = []
    for (const stream of [host.stdout, host.stderr]) stream.on('data', text => log.push(String(text)))
    onTestFailed(() => console.log(log.join('')))
    onTestFinished(async () => {
      host.kill('SIGTERM')
      // The page may object to leaving, and would keep the host running.
      const hanging = setTimeout(() => host.kill('SIGKILL'), 3000)
      await ended
      clearTimeout(hanging)
    })
    return { host, ended, log: () => log.join('') }
  }

  const { host, ended, log } = launch(['--remote-debugging-port=0', ...(options.args ?? [])])
  const address = await debuggingAddress(host.stderr, ended)

  async function joinPage() {
    const page = await vi.waitFor(
      async () => {
        const browser = await chromium.connectOverCDP(address, { noDefaults: true })
        const [page] = browser.contexts()[0]?.pages() ?? []
        // A page that is joined during its navigation may never report the end of it.
        const isThere = page
          ?.waitForURL(url => url.protocol !== 'data:', { timeout: 5000 })
          .then(
            () => true,
            () => false,
          )
        if (page && (await isThere)) return page
        await browser.close()
        throw new Error('The program has no window')
      },
      { timeout: 60_000 },
    )
    pressLikePeople(page)
    page.setDefaultTimeout(60_000)
    // Most animations only show that the page is loading, and rendering them keeps half a core busy.
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await vi.waitFor(() => expect(recorded()).toContainEqual({ what: 'show' }), { timeout: 30_000 })
    page.on('dialog', dialog => {
      // The host decides whether the page may go. Other questions are declined, unless the story answers them at once.
      if (dialog.type() !== 'beforeunload') setImmediate(() => dialog.dismiss().catch(() => {}))
    })
    return page
  }

  const page = await joinPage()
  const context = page.context()
  return {
    page,
    /** Pop-ups and message boxes are pages of this context too. */
    context,
    /** The window's page once more: after a crash the old object is dead. */
    joinPage,
    server,
    userData,
    screen: display,
    /** The host's output. */
    log,
    /** Actions that need a real desktop, such as opening the browser. They are only recorded. */
    recorded,
    /** The question that the host asks next, in a window of its own. */
    messageBox: () =>
      vi.waitFor(
        async () => {
          for (const other of context.pages())
            if (other !== page && (await other.locator('[role=alertdialog]').isVisible())) return other
          throw new Error('The program asks nothing')
        },
        { timeout: 30_000 },
      ),
    /** Starts the program once more, beside the running one. Resolves to its exit code. */
    startAgain: (...args: string[]) => launch(args).ended,
    /** Resolves to the exit code. */
    ended,
    /** As when the computer shuts down. */
    async quit() {
      host.kill('SIGTERM')
      return ended
    },
    /** As when the host crashes. */
    async crash() {
      host.kill('SIGKILL')
      await ended
    },
    /**
     * As when the power fails. Waits before that, because Chromium writes local storage a second after a change. The
     * browser is killed first: without its host it would still write everything.
     */
    async kill() {
      await wait(2000)
      execFileSync('pkill', ['-KILL', '-P', `${host.pid}`])
      host.kill('SIGKILL')
      await ended
    },
  }
}

export function makeFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'program-'))
  // Chromium still writes for a moment when its host was killed.
  onTestFinished(() => rm(folder, { recursive: true, force: true, maxRetries: 10, retryDelay: 50 }))
  return folder
}

/** The server keeps its data while it is stopped. */
async function startServer(service = createService()) {
  let running = await listen(service, SERVICE_PORT)
  const server = {
    service,
    stop: () => running.close(),
    async start() {
      running = await listen(service, SERVICE_PORT)
    },
  }
  onTestFinished(server.stop)
  return server
}

/** The address at which a test can join the program's pages. */
function debuggingAddress(errors: Readable, ended: Promise<unknown>) {
  return new Promise<string>((resolve, reject) => {
    errors.on('data', text => {
      const [, address] = /DevTools listening on (\S+)/.exec(String(text)) ?? []
      if (address) resolve(address)
    })
    ended.then(() => reject(new Error('The program ended before it had a window')))
  })
}

const readRecord = (line: string): { what: string; detail?: unknown } => JSON.parse(line)
