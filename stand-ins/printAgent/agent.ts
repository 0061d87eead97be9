import { serve } from '@hono/node-server'
import { Hono } from 'hono'
import { cors } from 'hono/cors'

/** What the agent was asked to print: the printer's fields, and those of the document beside them. */
type AgentJob = Record<string, unknown> & { path: string }

interface PrintAgentOptions {
  /** Wanted with every call but the one for its health. */
  token?: string
  onJob?: (job: AgentJob) => void
}

/**
 * A program in the business's network that prints for whoever can't reach the printers. This one has no printers: it keeps
 * the jobs.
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

  /** What a job comes to. Put another answer here, or one that never comes. */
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
