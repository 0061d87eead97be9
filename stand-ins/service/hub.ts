/*
 * Lets pages hear the service's pushes over web sockets. A connection needs a session's token,
 * then a first message; after that it gets the pushes meant for its tenant and groups, along with
 * regular pings. Clients in turn call methods that join or leave a group. Groups belong to one
 * connection, so a client that reconnects has to join again.
 */
import type { IncomingMessage, Server } from 'node:http'
import { isRecord } from '@bridge/foreignData'
import { type WebSocket, WebSocketServer } from 'ws'
import { HUB_PATH } from './routing'
import type { Push, Service } from './service'
import type { Session } from './sessions'

const END_OF_MESSAGE = '\u001e'
const MESSAGE = { invocation: 1, completion: 3, ping: 6 }
/** Clients give up a silent connection after 30 s. */
const PING_PERIOD_MS = 10_000

/** Events that reach only the clients that joined the group. */
const GROUP_OF_EVENT: Record<string, string> = { WhatsAppMessageReceived: 'WhatsAppGroup' }

/** Speaks the JSON protocol of SignalR's clients over web sockets. */
export function attachHub(service: Service, server: Server) {
  const sockets = new WebSocketServer({
    server,
    path: HUB_PATH,
    // Refuses the upgrade before a socket exists. It yields only a yes or no, so the connection
    // handler looks the session up again.
    verifyClient: ({ req }: { req: IncomingMessage }) => !!sessionOf(service, req),
  })
  sockets.on('connection', (socket, request) => {
    const session = sessionOf(service, request)
    if (session) serveClient(service, socket, session)
  })
  return sockets
}

/** Pages can't set headers on a web socket: their token comes in the address. */
function sessionOf(service: Service, { url = '', headers }: IncomingMessage) {
  // `url` holds just path and query, so `URL` needs a base to parse it; the host name is never
  // used.
  const token = new URL(url, 'http://hub').searchParams.get('access_token')
  return service.sessions.ofAccessToken(token ?? headers.authorization?.replace(/^Bearer /i, '') ?? '')
}

function serveClient(service: Service, socket: WebSocket, session: Session) {
  const groups = new Set<string>()
  const send = (message: object) => socket.send(JSON.stringify(message) + END_OF_MESSAGE)

  const isMeant = ({ event, tenant }: Push) => {
    const group = GROUP_OF_EVENT[event]
    // A push without a tenant goes to system administrators only.
    const isAddressee = tenant ? session.tenant === tenant : session.user.role === 'SystemAdmin'
    return isAddressee && (!group || groups.has(group))
  }

  const answer = (method: unknown) => {
    // `JoinWhatsAppGroup` gives `Join` and `WhatsAppGroup`. A name that doesn't match leaves
    // `group` empty, which no event uses, so it ends in the error.
    const [, step, group = ''] = /^(Join|Leave)(\w+)$/.exec(String(method)) ?? []
    if (!Object.values(GROUP_OF_EVENT).includes(group)) return { error: `Unknown hub method "${method}"` }
    if (step === 'Join') groups.add(group)
    else groups.delete(group)
    return { result: null }
  }

  socket.once('message', () => {
    // The first message settles the protocol; an empty object accepts it.
    send({})
    const stopListening = service.onPush(push => {
      if (isMeant(push)) send({ type: MESSAGE.invocation, target: push.event, arguments: [push.payload] })
    })
    const pings = setInterval(() => send({ type: MESSAGE.ping }), PING_PERIOD_MS)
    socket.on('close', () => {
      stopListening()
      clearInterval(pings)
    })
    socket.on('message', data => {
      // One frame may carry several messages, and the filter drops the empty text after the last
      // separator, which `JSON.parse` would reject.
      for (const text of String(data).split(END_OF_MESSAGE).filter(Boolean)) {
        const message: unknown = JSON.parse(text)
        if (!isRecord(message) || message.type !== MESSAGE.invocation) continue
        const { invocationId, target } = message
        send({ type: MESSAGE.completion, invocationId, ...answer(target) })
      }
    })
  })
}
