import { once } from 'node:events'
import { connect } from 'node:net'
import { acceptsConnection } from '../../acceptsConnection'
import { withinTime } from '../../timeLimit'
import { validateNetworkEndpoint } from '../security'
import { readReply } from './readReply'

const PROBE_TIMEOUT_MS = 3000
const DEFAULT_TIMEOUT_MS = 10_000

interface Endpoint {
  host: string
  port: number
}

/** `mayHaveActed`: the register had been reached, so it may have carried the request out. */
export class TransportError extends Error {
  override name = 'TransportError'

  constructor(
    message: string,
    readonly mayHaveActed: boolean,
  ) {
    super(message)
  }
}

function openSocket({ host, port }: Endpoint) {
  const endpoint = validateNetworkEndpoint(host, port)
  if (!endpoint.ok) throw new TransportError(endpoint.error, false)
  // Each step awaits its own errors. An error after the last step would be uncaught without this listener.
  return connect({ host, port }).on('error', () => {})
}

/** Whether the port accepts connections. Nothing is sent. */
export const probeTcp = async (endpoint: Endpoint) => acceptsConnection(openSocket(endpoint), PROBE_TIMEOUT_MS)

/** Sends one request over a new connection and returns the reply. Each message ends where its stream ends. */
export async function sendRaw(request: Uint8Array, endpoint: Endpoint, timeoutMs = DEFAULT_TIMEOUT_MS) {
  const socket = openSocket(endpoint)
  let isConnected = false
  const exchange = async () => {
    await once(socket, 'connect')
    isConnected = true
    socket.end(request)
    const reply = await readReply(socket)
    if (!reply) throw new Error('Cihazın yanıtı çok uzun.')
    if (reply.length === 0) throw new Error('Cihazdan boş yanıt alındı.')
    return reply
  }
  try {
    return await withinTime(exchange(), timeoutMs, 'Cihaz bağlantı/okuma zaman aşımı.')
  } catch (error) {
    throw new TransportError(error instanceof Error ? error.message : String(error), isConnected)
  } finally {
    socket.destroy()
  }
}
