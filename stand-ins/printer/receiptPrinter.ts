import { createServer } from 'node:net'
import { listenOnLoopback } from '../localDevice'
import { readEscPos } from './escposText'

/** What can go wrong with a printer on the network. Without any of it, it takes everything at once. */
export interface PrinterFaults {
  /** Takes no more than this. */
  bytesPerSecond?: number
  /** Stops reading after so many bytes, as if the paper had run out, and keeps the connection. */
  stallAfter?: number
  /** Breaks the connection after so many bytes. */
  resetAfter?: number
  /** Sends status bytes all the time. */
  talksBack?: boolean
  /** Keeps its side of the connection open after a job. */
  neverHangsUp?: boolean
  /** Works so long on each ticket. It keeps its sender meanwhile, and turns every other one away. */
  msPerTicket?: number
  /** Turns them away by refusing the connection. Otherwise it takes it, and hangs up at once. */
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
    /** What stands on the paper of each job, as far as it has come. */
    papers: () => jobs.map(({ bytes }) => readEscPos(bytes)),
    port: device.port,
    async switchOff() {
      isOn = false
      await device.switchOff()
    },
  }
}
