interface Service {
  handle: (request: Request) => Promise<Response>
  sessionOf: (request: Request) => { user: { id: string; firstName: string } } | undefined
  next: { intercept: (path: string, apply: () => Promise<Response>) => Promise<Response> }
}

interface Writes {
  once: (key: string, request: unknown, carryOut: () => Promise<Response>) => Promise<Response>
}

/** Without this header a browser doesn't let a page of another origin read the answer. */
function allowOtherOrigins(answer: Response) {
  answer.headers.set('Access-Control-Allow-Origin', '*')
  return answer
}

/** Gives the stand-in service a cash desk that keeps a book of every write it carried out. */
export function openCashDesk<S extends Service>(service: S, writes: Writes) {
  const book: { who: string; address: string; body: unknown }[] = []
  const refusals: number[] = []

  async function carryOut(request: Request) {
    const session = service.sessionOf(request)
    if (!session) return Response.json({}, { status: 401 })
    const body: unknown = await request.json().catch(() => undefined)
    const { pathname, search } = new URL(request.url)
    const refusal = refusals.shift()
    if (refusal) return Response.json({}, { status: refusal })
    const address = `${request.method} ${pathname.slice('/api'.length)}${search}`
    const key = `${session.user.id} ${request.headers.get('X-Idempotency-Key')}`
    return writes.once(key, [address, body], async () => {
      book.push({ who: session.user.firstName, address, body })
      return Response.json({ stockDocumentId: `order-${book.length}` })
    })
  }
  const handle = service.handle.bind(service)
  service.handle = request => {
    const { pathname } = new URL(request.url)
    const isDeskWrite = !['GET', 'OPTIONS'].includes(request.method) && /^\/api\/(pos|resto-tables)\//.test(pathname)
    return isDeskWrite
      ? service.next.intercept(pathname, () => carryOut(request)).then(allowOtherOrigins)
      : handle(request)
  }
  return { service, book, refuseNext: (status: number) => refusals.push(status) }
}
