import { Server } from 'node:http'
import { setTimeout as delay } from 'node:timers/promises'
import { serve } from '@hono/node-server'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { attachHub } from './hub'
import type { Service } from './service'
import { ConnectionLost } from './switches'

/** Where the page looks for a server until its settings name another. */
export const SERVICE_PORT = 5080

/** Milliseconds by which each request arrives later, to try out a slow connection. */
const ANSWER_DELAY = Number(process.env.ANSWER_DELAY ?? 0)

/** Serves REST and the realtime hub to this machine only. Port 0 takes a free one. */
export function listen(service: Service, port = 0) {
  return new Promise<{ url: string; close: () => void }>((resolve, reject) => {
    const server = serve(
      {
        hostname: '127.0.0.1',
        port,
        fetch: async (request, { outgoing }) => {
          try {
            if (ANSWER_DELAY) await delay(ANSWER_DELAY)
            return await service.handle(request)
          } catch (error) {
            if (!(error instanceof ConnectionLost)) throw error
            outgoing.destroy()
            return RESPONSE_ALREADY_SENT
          }
        },
      },
      address => resolve({ url: `http://127.0.0.1:${address.port}`, close }),
    )
    if (!(server instanceof Server)) throw new Error('The hub needs a plain HTTP server')
    // One request for each connection: a browser silently repeats a request when a reused connection breaks, so the
    // client would never notice a lost answer.
    server.maxRequestsPerSocket = 1
    const hub = attachHub(service, server)
    // The hub also reports errors of the HTTP server, such as a port that is taken.
    hub.on('error', reject)
    const close = () => {
      for (const socket of hub.clients) socket.terminate()
      server.close()
      server.closeAllConnections()
    }
  })
}
