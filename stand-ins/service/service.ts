import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { type Context, Hono } from 'hono'
import { checkAccess, foreignTenant } from './access'
import { Call } from './call'
import { createDemo } from './demo'
import { type Feature, features, type Route } from './feature'
import { Fields } from './fields'
import { IdempotentWrites } from './idempotency'
import type { Tenant } from './people'
import { invalid, NotBuilt, Refusal } from './refusal'
import { Sessions } from './sessions'
import { Switches } from './switches'

// Each file registers itself, after the files that it imports: what a feature builds on is seeded before it.
const folder = join(import.meta.dirname, 'features')
for (const file of readdirSync(folder))
  if (!file.includes('.test.')) await import(pathToFileURL(join(folder, file)).href)

export interface ServiceOptions {
  accessTokenSeconds?: number
  /** Hears of requests that nobody answers yet, and of failures in the service itself. */
  log?: (line: string) => void
}

/** A message of the realtime hub. Without a business it goes to the platform's own users. */
export interface Push {
  event: string
  payload: unknown
  tenant?: Tenant
}

export class Service {
  /** What goes wrong with the next request. */
  readonly next = new Switches()
  readonly sessions: Sessions
  readonly log: (line: string) => void
  readonly demo = createDemo(this)
  readonly #writes = new IdempotentWrites()
  readonly #pushListeners = new Set<(push: Push) => void>()

  constructor({ accessTokenSeconds = 3600, log = console.warn }: ServiceOptions) {
    this.sessions = new Sessions(accessTokenSeconds)
    this.log = log
    for (const { seed } of features) seed?.(this.demo)
  }

  /** Answers like the real server. It rejects where a client would get no answer at all. */
  async handle(request: Request): Promise<Response> {
    if (request.method === 'OPTIONS') return withCors(new Response(null, { status: 204 }))
    const path = new URL(request.url).pathname
    return withCors(await this.next.meet(path, async () => routes.fetch(request, { service: this })))
  }

  push(event: string, payload: unknown, tenant?: Tenant) {
    for (const listener of this.#pushListeners) listener({ event, payload, tenant })
  }

  onPush(listener: (push: Push) => void) {
    this.#pushListeners.add(listener)
    return () => this.#pushListeners.delete(listener)
  }

  /** The session of a request's bearer token; none when the token is missing, forged, expired or ended. */
  sessionOf(request: Request) {
    const [, token] = /^Bearer (.+)$/i.exec(request.headers.get('authorization') ?? '') ?? []
    return token ? this.sessions.ofAccessToken(token) : undefined
  }

  async carryOut(feature: Feature, route: Route, request: Request, params: string[]) {
    const session = this.sessionOf(request)
    const foreignId = request.headers.get('x-tenant-id')
    const foreign = session && foreignId ? foreignTenant(this, session, request, foreignId) : undefined
    checkAccess(this, request, feature, session, foreign)

    const body = await readJson(request)
    const call = new Call(this, request, new Fields(body), session, foreign ?? session?.tenant)
    const answer = async () => toResponse(await route.handle(call, ...params))
    const key = request.headers.get('x-idempotency-key')
    if (!key || !session) return answer()
    const owner = `${call.maybeTenant?.id} ${session.user.id}`
    return this.#writes.once(`${owner} ${key}`, [request.method, request.url, body], answer)
  }
}

export const createService = (options: ServiceOptions = {}) => new Service(options)

type Env = { Bindings: { service: Service } }

const routes = new Hono<Env>()
routes.get('/health', context => context.json({ status: 'ok' }))
for (const { feature, route } of inMatchingOrder(features)) {
  const names = Array.from(route.path.matchAll(/:(\w+)/g), ([, name = '']) => name)
  routes.on(route.method, `/api${route.path}`, context => {
    const params = names.map(name => context.req.param(name) ?? '')
    return context.env.service.carryOut(feature, route, context.req.raw, params)
  })
}
routes.notFound(context => refuse(new NotBuilt('unknown route'), context))
routes.onError(refuse)

/** `/customers/with-debt` is looked at before `/customers/:id`. */
function inMatchingOrder(all: Feature[]) {
  const declared = all.flatMap(feature => [feature.routes].flat(2).map(route => ({ feature, route })))
  const rank = ({ route }: { route: Route }) =>
    route.path
      .split('/')
      .map(segment => (segment.startsWith(':') ? (segment.endsWith('}') ? 2 : 1) : 0))
      .join('')
  const seen = new Set<string>()
  for (const { route } of declared) {
    const shape = `${route.method} ${route.path.replace(/:\w+/g, ':')}`
    if (seen.has(shape)) throw new Error(`${route.method} ${route.path} is declared twice`)
    seen.add(shape)
  }
  return declared.sort((a, b) => rank(a).localeCompare(rank(b)))
}

function refuse(error: Error, context: Context<Env>) {
  const { method, path } = context.req
  if (error instanceof Refusal) {
    if (error instanceof NotBuilt) context.env.service.log(`Not built yet: ${method} ${path} (${error.what})`)
    return Response.json({ error: error.message, errorCode: error.errorCode }, { status: error.status })
  }
  context.env.service.log(`Failed: ${method} ${path}\n${error.stack}`)
  return Response.json({ error: 'Sunucuda beklenmeyen bir hata oluştu.' }, { status: 500 })
}

async function readJson(request: Request): Promise<unknown> {
  if (!request.headers.get('content-type')?.includes('json')) return
  const text = await request.text()
  try {
    return text ? JSON.parse(text) : undefined
  } catch {
    throw invalid('İstek okunamadı.')
  }
}

function toResponse(result: unknown) {
  if (result instanceof Response) return result
  return result === undefined ? new Response(null, { status: 204 }) : Response.json(result)
}

/** Without these on every answer, refusals included, a page takes the server for unreachable. */
const CORS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE',
  'Access-Control-Allow-Headers':
    'Authorization, Content-Type, X-Client-Platform, X-Branch-Id, X-Tenant-Id, X-Idempotency-Key, X-Requested-With, X-SignalR-User-Agent',
  'Access-Control-Expose-Headers': 'Retry-After, Content-Disposition',
}

function withCors(answer: Response) {
  for (const [name, value] of Object.entries(CORS)) answer.headers.set(name, value)
  return answer
}
