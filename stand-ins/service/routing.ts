/*
 * Turns the routes that the features declare into one Hono router, which answers for whichever
 * service comes along with a request. A matched request passes the access check before its body is
 * read; then its handler runs with the session's user and the requested branch as its
 * surroundings. The handler's result becomes the answer, while refusals are thrown from any depth
 * and turned into answers in one place.
 */
import { randomUUID } from 'node:crypto'
import { type Context, Hono } from 'hono'
import { checkAccess, foreignTenant } from './access'
import { inBranch } from './activeBranch'
import { actor } from './actor'
import { Call, unauthorized } from './call'
import type { Feature, Route } from './feature'
import { Fields } from './fields'
import { invalid, NotBuilt, Refusal } from './refusal'
import type { Service } from './service'

export const HUB_PATH = '/hub'

type Env = { Bindings: { service: Service } }

/** Returns the function that answers all requests. It gets the service together with each request. */
export function createRouter(features: Feature[]) {
  const router = new Hono<Env>()
  router.get('/health', context => context.json({ status: 'ok' }))
  router.post(`${HUB_PATH}/negotiate`, ({ env, req }) => {
    if (!env.service.sessionOf(req.raw)) throw unauthorized()
    const id = randomUUID()
    const availableTransports = [{ transport: 'WebSockets', transferFormats: ['Text'] }]
    return Response.json({ negotiateVersion: 1, connectionId: id, connectionToken: id, availableTransports })
  })
  for (const { feature, route } of inMatchingOrder(features)) {
    // Handlers take path parameters by position, in the order of the path:
    // `/orders/:orderId/items/:id` gives `orderId`, then `id`.
    const names = Array.from(route.path.matchAll(/:(\w+)/g), ([, name = '']) => name)
    router.on(route.method, `/api${route.path}`, ({ env, req }) => {
      const params = names.map(name => req.param(name) ?? '')
      return carryOut(env.service, feature, route, req.raw, params)
    })
  }
  router.notFound(context => refuse(new NotBuilt('unknown route'), context))
  router.onError(refuse)
  return async (service: Service, request: Request) => router.fetch(request, { service })
}

/** Routes are tried in this order: `/customers/with-debt`, `/customers/:id`, `/customers/:path{.+}`. */
function inMatchingOrder(features: Feature[]) {
  const declared = features.flatMap(feature => [feature.routes ?? []].flat(2).map(route => ({ feature, route })))
  const seen = new Set<string>()
  for (const { route } of declared) {
    // Parameter names don't count: `/customers/:id` and `/customers/:key` both become
    // `/customers/:`, and the later one would never be reached.
    const shape = `${route.method} ${route.path.replace(/:\w+/g, ':')}`
    if (seen.has(shape)) throw new Error(`${route.method} ${route.path} is declared twice`)
    seen.add(shape)
  }
  const rank = (segment: string) => (segment.startsWith(':') ? (segment.endsWith('}') ? 2 : 1) : 0)
  // One digit per segment, the empty one before the first slash included: the three paths above
  // give `000`, `001` and `002`. Routes with equal digits keep their declared order, as the sort
  // is stable.
  const order = ({ route }: { route: Route }) => route.path.split('/').map(rank).join('')
  return declared.sort((a, b) => order(a).localeCompare(order(b)))
}

async function carryOut(service: Service, feature: Feature, route: Route, request: Request, params: string[]) {
  const session = service.sessionOf(request)
  const foreignId = request.headers.get('x-tenant-id')
  const foreign = session && foreignId ? foreignTenant(service, session, request, foreignId) : undefined
  checkAccess(service, request, feature, session, foreign)

  const body = await readJson(request)
  const call = new Call(service, request, new Fields(body), session, foreign ?? session?.tenant)
  const handle = () => inBranch(request.headers.get('x-branch-id') ?? '', () => route.handle(call, ...params))
  // Still a function, so that `once` can decide whether the handler runs at all.
  const answer = async () => toResponse(await (session ? actor.run(session.user, handle) : handle()))
  const key = request.headers.get('x-idempotency-key')
  if (!key || !session) return answer()
  // The same key from another user, or for another business, counts as a separate write.
  const owner = `${call.maybeTenant?.id} ${session.user.id}`
  return service.writes.once(`${owner} ${key}`, [request.method, request.url, body], answer)
}

async function readJson(request: Request): Promise<unknown> {
  // Other bodies, such as uploaded forms, stay unread, because a request's body can be read only
  // once.
  if (!request.headers.get('content-type')?.includes('json')) return
  const text = await request.text()
  try {
    return text ? JSON.parse(text) : undefined
  } catch {
    // A plain `SyntaxError` would end as status 500 in `refuse`; this one gives 400.
    throw invalid('İstek okunamadı.')
  }
}

function toResponse(result: unknown) {
  if (result instanceof Response) return result
  // Only undefined means "no content"; a null result is sent as JSON with status 200.
  return result === undefined ? new Response(null, { status: 204 }) : Response.json(result)
}

function refuse(error: Error, { env, req }: Context<Env>) {
  if (error instanceof Refusal) {
    // `NotBuilt` is itself a `Refusal`, so it gets its log line here and then the same kind of
    // answer.
    if (error instanceof NotBuilt) env.service.log(`Not built yet: ${req.method} ${req.path} (${error.what})`)
    return Response.json(
      { error: error.message, errorCode: error.errorCode, ...error.details },
      { status: error.status },
    )
  }
  env.service.log(`Failed: ${req.method} ${req.path}\n${error.stack}`)
  return Response.json({ error: 'Sunucuda beklenmeyen bir hata oluştu.' }, { status: 500 })
}
