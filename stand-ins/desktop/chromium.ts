import { type ChildProcess, type StdioOptions, spawn } from 'node:child_process'
import { EventEmitter } from 'node:events'
import { createInterface } from 'node:readline'
import type { Duplex } from 'node:stream'
import type { Protocol } from '../../node_modules/playwright-core/types/protocol'
import { languageVariables, programSwitches } from './commandLine'

type Commands = Protocol.CommandParameters
type Answers = Protocol.CommandReturnValues
type Events = Protocol.Events

interface Message {
  id?: number
  sessionId?: string
  method?: string
  params?: unknown
  result?: unknown
  error?: { message: string }
}

const GONE: Message = { error: { message: 'Chromium has ended' } }

const FLAGS = [
  '--no-first-run',
  '--no-default-browser-check',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--disable-quic',
  // A page that came back from the back-forward cache would have no bridge.
  '--disable-features=Translate,MediaRouter,BackForwardCache',
  '--password-store=basic',
  '--disable-popup-blocking',
  // The order alarm rings without a click, and from a minimised window too.
  '--autoplay-policy=no-user-gesture-required',
  '--disable-renderer-backgrounding',
  '--disable-background-timer-throttling',
  '--disable-backgrounding-occluded-windows',
  // Lets the host load the page from disk when the page's server doesn't answer.
  '--allow-file-access-from-files',
  // Chromium's own sandbox doesn't start for root.
  ...(process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : []),
]

export const runChromium = (flags: string[], stdio: StdioOptions) =>
  spawn(process.env.CHROMIUM ?? 'chromium', [...FLAGS, ...programSwitches(), ...flags], {
    stdio,
    env: { ...process.env, ...languageVariables() },
  })

/** One conversation with Chromium: with the browser itself, or with one page. */
export class Channel {
  readonly #events = new EventEmitter().setMaxListeners(0)
  readonly #ask: (method: string, params: unknown) => Promise<unknown>

  constructor(ask: (method: string, params: unknown) => Promise<unknown>) {
    this.#ask = ask
  }

  send<Method extends keyof Commands>(method: Method, params?: Commands[Method]) {
    return this.#ask(method, params) as Promise<Answers[Method]>
  }

  /** Like `send`, but returns undefined on failure. For commands that no longer matter once the page is closing. */
  tell<Method extends keyof Commands>(method: Method, params?: Commands[Method]) {
    return this.send(method, params).catch(() => undefined)
  }

  on<Name extends keyof Events>(event: Name, listener: (params: Events[Name]) => void) {
    this.#events.on(event, listener)
  }

  receive(event: string, params: unknown) {
    this.#events.emit(event, params)
  }
}

/** A Chromium process, driven over a pipe: it ends by itself when this process does, however that happens. */
export class Chromium {
  readonly browser: Channel
  readonly ended: Promise<void>
  /** Of Chromium's log. If Chromium doesn't start, this line gives the reason. */
  lastLine = ''
  readonly #process: ChildProcess
  readonly #channels = new Map<string | undefined, Channel>()
  readonly #waiting = new Map<number, (answer: Message) => void>()
  #hasEnded = false
  #lastId = 0
  #unfinished: Buffer[] = []

  constructor(flags: string[]) {
    this.#process = runChromium(['--remote-debugging-pipe', ...flags], ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'])
    this.browser = this.channel(undefined)
    this.#pipe(4).on('data', bytes => this.#read(bytes))
    this.#pipe(3).on('error', () => {})
    createInterface(this.#pipe(2)).on('line', line => {
      // A program that wants to control the page from outside waits for this line, as with Electron.
      if (line.startsWith('DevTools listening on ')) console.error(line)
      if (line) this.lastLine = line
    })
    this.ended = new Promise(resolve => {
      this.#process.once('error', fault => {
        console.error(`Chromium doesn't start: ${fault.message}`)
        process.exit(1)
      })
      this.#process.once('exit', () => {
        this.#hasEnded = true
        for (const answer of this.#waiting.values()) answer(GONE)
        resolve()
      })
    })
  }

  channel(id: string | undefined) {
    const channel = new Channel((method, params) => this.#ask(method, params, id))
    this.#channels.set(id, channel)
    return channel
  }

  kill() {
    this.#process.kill('SIGKILL')
  }

  #pipe(number: number) {
    return this.#process.stdio[number] as Duplex
  }

  async #ask(method: string, params: unknown, sessionId?: string) {
    const id = ++this.#lastId
    const { result, error } = await new Promise<Message>(resolve => {
      if (this.#hasEnded) return resolve(GONE)
      this.#waiting.set(id, resolve)
      this.#pipe(3).write(`${JSON.stringify({ id, method, params, sessionId })}\0`)
    })
    this.#waiting.delete(id)
    if (error) throw new Error(`${method}: ${error.message}`)
    return result
  }

  #read(bytes: Buffer) {
    let rest = bytes
    for (let end = rest.indexOf(0); end >= 0; end = rest.indexOf(0)) {
      const text = Buffer.concat([...this.#unfinished, rest.subarray(0, end)]).toString()
      this.#unfinished = []
      rest = rest.subarray(end + 1)
      this.#receive(JSON.parse(text))
    }
    if (rest.length) this.#unfinished.push(rest)
  }

  #receive({ id, sessionId, method, params, ...answer }: Message) {
    if (id) this.#waiting.get(id)?.(answer)
    else if (method) this.#channels.get(sessionId)?.receive(method, params)
  }
}
