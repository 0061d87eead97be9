import { serve } from '@hono/node-server'
import { Hono } from 'hono'
import { cors } from 'hono/cors'

/** A request to print: the fields of the printer and of the document in one object, with the path that was called. */
type AgentJob = Record<string, unknown> & { path: string }

interface PrintAgentOptions {
  /** Required in every request except the health check. Undefined: no request needs one. */
  token?: string
  onJob?: (job: AgentJob) => void
}

/**
 * A program in the business's network that prints for computers that can't reach the printers. This stand-in has no
 * printers: it keeps the jobs.
 */
export class PrintAgent {
  readonly jobs: AgentJob[] = []
  readonly #app = new Hono()

  constructor({ token, onJob }: PrintAgentOptions = {}) {
    this.#app.use(cors())
    this.#app.get('/health', context => context.json({ status: 'ok', authRequired: token !== undefined }))
    this.#app.use(async (context, next) => {
      const isWelcome = token === undefined || context.req.header('authorization') === `Bearer ${token}`
      return isWelcome ? next() : context.json({ success: false, error: 'Token gerekli' }, 401)
    })
    this.#app.post('/discover', context =>
      context.json({ printers: [{ ip: '127.0.0.1', port: 9100, name: 'Termal Yazıcı' }] }),
    )
    this.#app.on('POST', ['/test', '/print', '/print-raw'], async ({ req }) => {
      const job = { ...(await req.json()), path: req.path }
      this.jobs.push(job)
      onJob?.(job)
      return this.answer(job)
    })
  }

  /** Answers a job. Tests replace this function by one that fails or never answers. */
  answer: (job: AgentJob) => Response | Promise<Response> = ({ charsetTest }) =>
    Response.json({ success: true, charsetTest })

  handle = async (request: Request): Promise<Response> => this.#app.fetch(request)

  /** Serves this machine only. Port 0 takes a free one. */
  listen(port = 0) {
    return new Promise<{ url: string; close: () => void }>(resolve => {
      const server = serve({ hostname: '127.0.0.1', port, fetch: this.handle }, address =>
        resolve({ url: `http://127.0.0.1:${address.port}`, close: () => server.close() }),
      )
    })
  }
}
