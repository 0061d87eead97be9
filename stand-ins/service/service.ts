import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { actor } from './actor'
import { createDemo } from './demo/businesses'
import { features } from './feature'
import { IdempotentWrites } from './idempotency'
import { links, TENANT_STATUS, type Tenant, tenants } from './people'
import { createRouter } from './routing'
import { Sessions } from './sessions'
import { Switches } from './switches'

// Each file registers itself, after the files that it imports: the records that its demo data needs are seeded first.
for (const folder of ['features', 'demo'])
  for (const file of readdirSync(join(import.meta.dirname, folder), { recursive: true, encoding: 'utf8' }))
    if (/^(\w+[\\/])?\w+\.ts$/.test(file)) await import(pathToFileURL(join(import.meta.dirname, folder, file)).href)
const route = createRouter(features)

interface ServiceOptions {
  accessTokenSeconds?: number
  /** Gets a line for each request that the service doesn't support yet, and for each failure in the service itself. */
  log?: (line: string) => void
}

/** A message of the realtime hub. Without a business it goes to the platform's administrators. */
export interface Push {
  event: string
  payload: unknown
  tenant?: Tenant
}

export class Service {
  /** Makes the next request go wrong in a chosen way. */
  readonly next = new Switches()
  readonly sessions: Sessions
  readonly writes = new IdempotentWrites()
  readonly log: (line: string) => void
  readonly demo = createDemo(this)
  readonly #pushListeners = new Set<(push: Push) => void>()

  constructor({ accessTokenSeconds = 3600, log = console.warn }: ServiceOptions) {
    this.sessions = new Sessions(accessTokenSeconds)
    this.log = log
    for (const { open, seed } of features) {
      if (open) tenants(this).all.forEach(open)
      if (seed) actor.run(this.demo.people.owner, seed, this.demo)
    }
  }

  /** Answers like the real server. It rejects where a client would get no answer at all. */
  async handle(request: Request): Promise<Response> {
    if (request.method === 'OPTIONS') return withCors(new Response(null, { status: 204 }))
    const { pathname } = new URL(request.url)
    return withCors(await this.next.intercept(pathname, () => route(this, request), request.method !== 'GET'))
  }

  /** The session of a request's bearer token; none when the token is missing, forged, expired or ended. */
  sessionOf(request: Request) {
    const [, token] = /^Bearer (.+)$/i.exec(request.headers.get('authorization') ?? '') ?? []
    return token ? this.sessions.ofAccessToken(token) : undefined
  }

  expireTokens() {
    this.sessions.expireAccessTokens()
  }

  /** Removes all links between businesses: users who work in a linked business must return to their own. */
  revokeLinks() {
    for (const { id } of links(this).all) links(this).remove(id)
  }

  suspend(tenant: Tenant) {
    tenant.status = TENANT_STATUS.suspended
  }

  push(event: string, payload: unknown, tenant?: Tenant) {
    for (const listener of this.#pushListeners) listener({ event, payload, tenant })
  }

  onPush(listener: (push: Push) => void) {
    this.#pushListeners.add(listener)
    return () => this.#pushListeners.delete(listener)
  }
}

export const createService = (options: ServiceOptions = {}) => new Service(options)

/** Without these on every answer, refusals included, a page takes the server for unreachable. */
const CORS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE',
  'Access-Control-Allow-Headers':
    'Authorization, Content-Type, X-Client-Platform, X-Branch-Id, X-Tenant-Id, X-Idempotency-Key, X-Requested-With, X-SignalR-User-Agent, x-ms-blob-content-type, x-ms-blob-type, x-ms-client-request-id, x-ms-useragent, x-ms-version',
  'Access-Control-Expose-Headers': 'Retry-After, Content-Disposition, X-Menu-Print-Theme, X-Menu-Print-Fallback',
  // Chromium asks for permission again after two hours at most.
  'Access-Control-Max-Age': '7200',
}

function withCors(answer: Response) {
  for (const [name, value] of Object.entries(CORS)) answer.headers.set(name, value)
  return answer
}
