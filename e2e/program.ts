import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Readable } from 'node:stream'
import { chromium } from 'playwright-core'
import { onTestFailed, onTestFinished } from 'vitest'
import type { StandInOptions } from '../stand-ins/desktop/options'
import { listen } from '../stand-ins/service/loopback'
import { createService, type Service } from '../stand-ins/service/service'
import { openDisplay } from './display'

const PROJECT = join(import.meta.dirname, '..')
/** The page is built with this address of the server. */
const SERVICE_PORT = 5080

export interface ProgramOptions {
  args?: string[]
  env?: Record<string, string>
  /** Without any screen, as on a server. */
  headless?: boolean
  standIn?: StandInOptions
  /** Another program's, to start again with what it kept. */
  userData?: string
  service?: Service
}

/** Starts the built program, with a server and a screen of its own. Everything ends with the test. */
export async function startProgram(options: ProgramOptions = {}) {
  const { service = createService(), userData = makeFolder() } = options
  const server = await startServer(service)
  const display = options.headless ? undefined : await openDisplay()
  if (display) onTestFinished(display.end)

  const record = join(userData, 'record')
  const env = {
    ...process.env,
    ...options.env,
    DISPLAY: display?.name,
    WAYLAND_DISPLAY: undefined,
    DESKTOP_STAND_IN: JSON.stringify({ record, ...options.standIn } satisfies StandInOptions),
  }

  function launch(args: string[]) {
    const command = ['--import', 'tsx', 'stand-ins/desktop/electron.ts', '.', `--user-data-dir=${userData}`, ...args]
    const host = spawn(process.execPath, command, { cwd: PROJECT, env, stdio: ['ignore', 'pipe', 'pipe'] })
    const ended = once(host, 'exit').then(([code]) => code as number | null)
    const log: string[] = []
    for (const stream of [host.stdout, host.stderr]) stream.on('data', text => log.push(String(text)))
    onTestFailed(() => console.log(log.join('')))
    onTestFinished(async () => {
      host.kill('SIGKILL')
      await ended
    })
    return { host, ended, log: () => log.join('') }
  }

  const { host, ended, log } = launch(['--remote-debugging-port=0', ...(options.args ?? [])])
  const browser = await chromium.connectOverCDP(await debuggingAddress(host.stderr, ended), { noDefaults: true })
  const [context] = browser.contexts()
  const [page] = context?.pages() ?? []
  if (!context || !page) throw new Error('The program has no window')
  await page.waitForURL(url => url.protocol !== 'data:')

  return {
    page,
    /** Pop-ups and message boxes are pages of this context too. */
    context,
    service,
    server,
    userData,
    screen: display,
    /** What the host printed. */
    log,
    /** What only a real desktop could do, such as opening the browser. */
    recorded: () => (existsSync(record) ? readFileSync(record, 'utf8').trim().split('\n').map(readRecord) : []),
    /** Starts the program once more, beside the running one; answers its exit code. */
    startAgain: (...args: string[]) => launch(args).ended,
    /** Resolves to the exit code. */
    ended,
    /** As when the computer shuts down. */
    async quit() {
      host.kill('SIGTERM')
      return ended
    },
    /** As when the power fails. */
    async kill() {
      host.kill('SIGKILL')
      await ended
    },
  }
}

export type Program = Awaited<ReturnType<typeof startProgram>>

function makeFolder() {
  const folder = mkdtempSync(join(tmpdir(), 'program-'))
  // The browser of a killed program still writes for a moment.
  onTestFinished(() => rmSync(folder, { recursive: true, force: true, maxRetries: 20, retryDelay: 100 }))
  return folder
}

/** The server keeps its data while it is stopped. */
async function startServer(service: Service) {
  let running = await listen(service, SERVICE_PORT)
  const server = {
    stop: () => running.close(),
    async start() {
      running = await listen(service, SERVICE_PORT)
    },
  }
  onTestFinished(server.stop)
  return server
}

/** Where a test can join the program's pages. */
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
