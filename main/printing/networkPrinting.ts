import { once } from 'node:events'
import type { Socket } from 'node:net'
import { setTimeout as delay } from 'node:timers/promises'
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
const NETWORK_CONNECT_BUDGET_MS = 5000
/** What is left of it for connecting, however long a job had to wait for the one before it. */
const LEAST_CONNECT_MS = 2000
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

export interface Network {
  connect: (target: { host: string; port: number }) => Socket
  lookup: HostLookup
}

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

  return {
    async sendBufferToNetworkPrinter(config: Target, bytes: Uint8Array) {
      if (bytes.length > MAX_NETWORK_PRINT_BYTES) throw refused(PAYLOAD_ERROR)
      const startedAt = performance.now()
      const leftMs = () => Math.max(0, NETWORK_CONNECT_BUDGET_MS - (performance.now() - startedAt))
      const target = await resolveNetworkPrinterTarget(config)
      await inTurn(`${target.host} ${target.port}`, leftMs() - LEAST_CONNECT_MS, () =>
        deliver(connect(target), bytes, leftMs(), 'Yazıcı bağlantı zaman aşımı'),
      )
    },

    /** A second test page harms nobody: its failures are never uncertain. */
    async sendTestPage(config: Target, bytes: Uint8Array) {
      const socket = connect(await resolveNetworkPrinterTarget(config))
      await deliver(socket, bytes, TEST_CONNECT_MS, 'Yazici baglanti zaman asimi (3sn)').catch(({ message }: Error) => {
        throw new Error(message)
      })
    },
  }
}

const refused = ({ error, policyBlocked }: PrinterTargetRefusal) => new NetworkPrintError(error, false, policyBlocked)

async function deliver(socket: Socket, bytes: Uint8Array, connectMs: number, timeoutText: string) {
  let connected = false
  // Each step below gets its own failure; one that comes after the last step has no taker.
  socket.on('error', () => {})
  try {
    await withinTime(once(socket, 'connect'), connectMs, timeoutText)
    connected = true
    // Status bytes that nobody reads would make the system drop what is still on its way to the printer.
    socket.resume()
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
    throw new NetworkPrintError((error instanceof Error && error.message) || 'Yaziciya baglanilamadi', connected)
  }
}

const write = (socket: Socket, bytes: Uint8Array) =>
  new Promise<void>((resolve, reject) => {
    socket.write(bytes, error => (error ? reject(error) : resolve()))
  })
