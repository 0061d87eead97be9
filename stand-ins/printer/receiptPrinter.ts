import { createServer } from 'node:net'
import { listenOnLoopback } from '../localDevice'
import { readEscPos } from './escposText'

/** Faults of a network printer. Without any, it takes all data at once. */
export interface PrinterFaults {
  /** The printer reads no faster than this. */
  bytesPerSecond?: number
  /** Bytes after which the printer stops reading, as if the paper had run out. The connection stays open. */
  stallAfter?: number
  /** Breaks the connection after this many bytes. */
  resetAfter?: number
  /** Sends status bytes all the time. */
  talksBack?: boolean
  /** Keeps its side of the connection open after a job. */
  neverHangsUp?: boolean
  /** Printing time of each ticket. Meanwhile, the sender's connection stays open and all others are turned away. */
  msPerTicket?: number
  /** How other connections are turned away during `msPerTicket`. True: refused. False: accepted, and closed at once. */
  refusesWhileBusy?: boolean
}

export interface PrintJob {
  bytes: Buffer
  /** The sender has finished. */
  isComplete: boolean
}

/** A receipt printer on loopback that keeps the bytes of each connection. */
export async function startReceiptPrinter(faults: PrinterFaults = {}, port = 0, onJob = (_job: PrintJob) => {}) {
  const jobs: PrintJob[] = []
  let isOn = true
  const server = createServer({ allowHalfOpen: true }, socket => {
    if (faults.refusesWhileBusy) server.close()
    const job: PrintJob = { bytes: Buffer.alloc(0), isComplete: false }
    jobs.push(job)
    const status = faults.talksBack ? setInterval(() => socket.write('\x14'), 20) : undefined
    socket.on('data', (data: Buffer) => {
      const room = (faults.stallAfter ?? Number.POSITIVE_INFINITY) - job.bytes.length
      job.bytes = Buffer.concat([job.bytes, data.subarray(0, room)])
      if (faults.resetAfter !== undefined && job.bytes.length >= faults.resetAfter) socket.resetAndDestroy()
      else if (data.length >= room) socket.pause()
      else if (faults.bytesPerSecond) {
        socket.pause()
        setTimeout(() => socket.resume(), (data.length / faults.bytesPerSecond) * 1000)
      }
    })
    socket.on('end', () => {
      job.isComplete = true
      if (!faults.neverHangsUp) setTimeout(() => socket.end(), faults.msPerTicket ?? 0)
    })
    // A sender that breaks off leaves its job incomplete.
    socket.on('error', () => {})
    socket.on('close', () => {
      clearInterval(status)
      if (faults.refusesWhileBusy && isOn) server.listen(device.port, '127.0.0.1')
      onJob(job)
    })
  })
  if (faults.msPerTicket) server.maxConnections = 1
  const device = await listenOnLoopback(server, port)
  return {
    jobs,
    /** The text on the paper of each job, including jobs that are still arriving. */
    papers: () => jobs.map(({ bytes }) => readEscPos(bytes)),
    port: device.port,
    async switchOff() {
      isOn = false
      await device.switchOff()
    },
  }
}
