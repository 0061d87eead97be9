/*
 * Runs an HTTP server on the loopback interface that answers like a fiscal service. It writes the
 * token file first, so that a client can read the token once the server listens. Requests other
 * than `/health` and `/status` count as commands: their bodies are kept in `receipts`, and the
 * `fault` that the caller sets on the returned object decides how the answer goes wrong.
 */
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import { dirname } from 'node:path'
import { json } from 'node:stream/consumers'
import { listenOnLoopback } from '../localDevice'
import { endlessReply, type Fault } from './faults'

const TOKEN = 'sidecar-token'

/** The service that wraps the makers' drivers, with a simulated device in place of them. */
export async function startSidecar({ tokenFilePath, port = 0 }: { tokenFilePath: string; port?: number }) {
  mkdirSync(dirname(tokenFilePath), { recursive: true })
  writeFileSync(tokenFilePath, `${TOKEN}\n`, { mode: 0o600 })

  const server = createServer(async (request, response) => {
    const answer = (body: object, status = 200) =>
      response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body))
    const { pathname } = new URL(request.url ?? '', 'http://sidecar')
    // Comes before the token check, so a client can ask for the health without a token.
    if (pathname === '/health') return answer({ mode: 'mock' })
    if (request.headers.authorization !== `Bearer ${TOKEN}`) return answer({ error: 'unauthorized' }, 401)
    if (pathname === '/status')
      return answer({ online: true, statusCode: 'OK', message: 'MOCK hazır', deviceSerial: 'MOCK01' })
    const body = await json(request)
    if (sidecar.fault === 'refuses')
      return answer({ success: true, statusCode: 'FAULT', message: 'Sürücü hatası', mode: 'mock' }, 500)
    // Kept before the remaining faults act, so a command whose answer is lost still appears here.
    // A refused one doesn't.
    sidecar.receipts.push(body)
    if (sidecar.fault === 'drops') return response.destroy()
    if (sidecar.fault === 'babbles') return response.end('<html>')
    if (sidecar.fault === 'floods') return endlessReply().pipe(response)
    if (sidecar.fault !== 'hangs')
      answer({ success: true, statusCode: 'OK', message: 'Fiş kesildi', mode: 'mock', receiptNumber: '0001' })
  })
  const device = await listenOnLoopback(server, port)

  const sidecar = {
    port: device.port,
    fault: undefined as Fault | undefined,
    /** The bodies of the sales and cancellations that reached the device. */
    receipts: [] as unknown[],
    async switchOff() {
      await device.switchOff()
      // Throws if the file is already gone.
      rmSync(tokenFilePath)
    },
  }
  return sidecar
}
