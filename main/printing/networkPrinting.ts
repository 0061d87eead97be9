import { once } from 'node:events'
import type { Socket } from 'node:net'
import type { PrinterConfig } from '@bridge/printing'
import { withinTime } from '../timeLimit'
import type { Untrusted } from '../untrusted'
import {
  type HostLookup,
  MAX_NETWORK_PRINT_BYTES,
  PAYLOAD_ERROR,
  type PrinterTargetRefusal,
  resolvePrinterTarget,
} from './printerTargetPolicy'

/** From looking the name up to the open connection: a dead printer must not hold a receipt back. */
const DEAD_PRINTER_MS = 5000
/** The same for a printer that is at work on others: it turns a job away until it is free. */
const BUSY_PRINTER_MS = 60_000
const RETRY_MS = 500
/** Time in which a busy printer hangs up that took the connection. What is written until then gets lost without an error. */
const HANG_UP_MS = 200
const PRINTER_DNS_LOOKUP_TIMEOUT_MS = 3000
const TEST_CONNECT_MS = 3000
/** A printer that takes nothing for so long has stopped. */
const STALLED_WRITE_MS = 10_000
const CHUNK_BYTES = 16 * 1024
/** Time in which a printer that turns a job down breaks the connection. */
const REFUSAL_MS = 300
/** Long enough for a slow printer to read what the system still holds for it. */
const LINGER_MS = 60_000

/** `timedOut`: the printer had been reached, so the job may be on paper. */
export class NetworkPrintError extends Error {
  override name = 'NetworkPrintError'

  constructor(
    message: string,
    readonly timedOut: boolean,
    readonly policyBlocked = false,
  ) {
    super(message)
  }
}

/** The printer is there but keeps no connection. Nothing was sent: the job may come again. */
class TurnedAway extends NetworkPrintError {
  constructor(
    message: string,
    readonly tookConnection: boolean,
  ) {
    super(message, false)
  }
}

export interface Network {
  connect: (target: Address) => Socket
  lookup: HostLookup
}

type Address = { host: string; port: number }
type Target = Pick<Untrusted<PrinterConfig>, 'ipAddress' | 'port'>

export function createNetworkPrinting({ connect, lookup }: Network) {
  async function resolveNetworkPrinterTarget({ ipAddress, port }: Target) {
    const target = await resolvePrinterTarget(ipAddress, port, host =>
      withinTime(lookup(host), PRINTER_DNS_LOOKUP_TIMEOUT_MS, 'Yazici adi cozumleme zaman asimi'),
    )
    if (!target.ok) throw refused(target)
    return { host: target.address, port: target.port }
  }

  /** The last job of each printer, by its address and port. */
  const lastJobs = new Map<string, Promise<unknown>>()
  /** Printers that have taken a connection since a job last gave up on them: where one of these refuses another, it is busy. */
  const alive = new Set<string>()

  /** Many printers take one connection at a time and turn others away: the jobs of one printer follow one another. */
  async function inTurn(printer: string, longestWaitMs: number, send: () => Promise<void>) {
    const before = Promise.resolve(lastJobs.get(printer))
    const job = withinTime(before, longestWaitMs, 'busy').then(send, send)
    lastJobs.set(printer, job)
    try {
      await job
    } finally {
      if (lastJobs.get(printer) === job) lastJobs.delete(printer)
    }
  }

  /** Tries until the printer keeps a connection, or until it has been given up. */
  async function reach(target: Address, printer: string, waitedMs: () => number): Promise<Socket> {
    for (;;) {
      const connectMs = alive.has(printer) ? DEAD_PRINTER_MS : Math.max(0, DEAD_PRINTER_MS - waitedMs())
      try {
        const socket = await open(connect(target), connectMs, 'Yazıcı bağlantı zaman aşımı')
        alive.add(printer)
        return socket
      } catch (error) {
        const isTurnedAway = error instanceof TurnedAway
        if (isTurnedAway && error.tookConnection) alive.add(printer)
        const longestWaitMs = alive.has(printer) ? BUSY_PRINTER_MS : DEAD_PRINTER_MS
        if (!isTurnedAway || waitedMs() + RETRY_MS > longestWaitMs) {
          alive.delete(printer)
          throw error
        }
      }
      await delay(RETRY_MS)
    }
  }

  return {
    async sendBufferToNetworkPrinter(config: Target, bytes: Uint8Array) {
      if (bytes.length > MAX_NETWORK_PRINT_BYTES) throw refused(PAYLOAD_ERROR)
      const startedAt = performance.now()
      const waitedMs = () => performance.now() - startedAt
      const target = await resolveNetworkPrinterTarget(config)
      const printer = `${target.host} ${target.port}`
      await inTurn(printer, BUSY_PRINTER_MS - waitedMs(), async () =>
        deliver(await reach(target, printer, waitedMs), bytes),
      )
    },

    /** A second test page harms nobody: its failures are never uncertain. */
    async sendTestPage(config: Target, bytes: Uint8Array) {
      const target = await resolveNetworkPrinterTarget(config)
      try {
        await deliver(await open(connect(target), TEST_CONNECT_MS, 'Yazici baglanti zaman asimi (3sn)'), bytes)
      } catch (error) {
        throw new Error(messageOf(error))
      }
    },
  }
}

const messageOf = (error: unknown) => (error instanceof Error && error.message) || 'Yaziciya baglanilamadi'
const refused = ({ error, policyBlocked }: PrinterTargetRefusal) => new NetworkPrintError(error, false, policyBlocked)

const delay = (ms: number) => new Promise<void>(resolve => setTimeout(resolve, ms))

const REFUSALS = ['ECONNREFUSED', 'ECONNRESET']

/** A connection that the printer keeps, and on which nothing was sent yet. */
async function open(socket: Socket, connectMs: number, timeoutText: string) {
  // Each step gets its own failure; one that comes after the last step has no taker.
  socket.on('error', () => {})
  try {
    await withinTime(once(socket, 'connect'), connectMs, timeoutText)
  } catch (error) {
    socket.destroy()
    const isRefused = error instanceof Error && 'code' in error && REFUSALS.includes(String(error.code))
    throw isRefused ? new TurnedAway(error.message, false) : new NetworkPrintError(messageOf(error), false)
  }
  // Status bytes that nobody reads would make the system drop what is still on its way to the printer.
  socket.resume()
  await delay(HANG_UP_MS)
  if (!socket.readableEnded && !socket.destroyed) return socket
  socket.destroy()
  throw new TurnedAway('Yazici mesgul', true)
}

async function deliver(socket: Socket, bytes: Uint8Array) {
  try {
    for (let sent = 0; sent < bytes.length; sent += CHUNK_BYTES) {
      const written = write(socket, bytes.subarray(sent, sent + CHUNK_BYTES))
      await withinTime(written, STALLED_WRITE_MS, 'Yazici veri almayi birakti')
    }
    const closed = once(socket, 'close')
    socket.end()
    await Promise.race([closed, delay(REFUSAL_MS)])
    setTimeout(() => socket.destroy(), LINGER_MS).unref()
  } catch (error) {
    socket.destroy()
    throw new NetworkPrintError(messageOf(error), true)
  }
}

const write = (socket: Socket, bytes: Uint8Array) =>
  new Promise<void>((resolve, reject) => {
    socket.write(bytes, error => (error ? reject(error) : resolve()))
  })
