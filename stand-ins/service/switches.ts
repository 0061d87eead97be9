/**
 * The error that browsers and Node throw when a request gets no answer. HTTP clients recognise it by this class and
 * text.
 */
export class ConnectionLost extends TypeError {
  constructor() {
    super('fetch failed')
  }
}

type Apply = () => Promise<Response>

/** Simulated faults. Each method affects only the next request, or the next one whose path begins with `path`. */
export class Switches {
  /** False: the server can't be reached at all. */
  online = true
  /** True: a gateway's maintenance page, with status 200, takes the place of every answer. */
  underMaintenance = false
  readonly #waiting: { path: string; run: (apply: Apply) => Promise<Response>; isForWrites: boolean }[] = []
  readonly #held: (() => void)[] = []

  /** The request never arrives. */
  lose(path?: string) {
    this.#once(path, async () => {
      throw new ConnectionLost()
    })
  }

  /**
   * A write is carried out, but its answer gets lost: the connection breaks, or a gateway answers with its own status.
   */
  drop(path?: string, gatewayStatus?: number) {
    const run = async (apply: Apply) => {
      await apply()
      if (gatewayStatus) return new Response('<html>', { status: gatewayStatus })
      throw new ConnectionLost()
    }
    // For writes only: otherwise a list that is being read at that moment could lose its answer instead.
    this.#once(path, run, true)
  }

  /** The request is refused without being carried out. An empty text stands for an answer without a body. */
  answer(status: number, body: object | null | '' = {}, path?: string) {
    this.#once(path, async () => (body === '' ? new Response(null, { status }) : Response.json(body, { status })))
  }

  /** The request is carried out; its answer waits until the returned function is called. */
  hold(path?: string) {
    let release = () => {}
    const released = new Promise<void>(resolve => {
      release = resolve
    })
    this.#held.push(release)
    this.#once(path, async apply => {
      const answer = await apply()
      await released
      return answer
    })
    return release
  }

  releaseAll() {
    for (const release of this.#held) release()
  }

  intercept(path: string, apply: Apply, isWrite = true) {
    if (!this.online) return Promise.reject(new ConnectionLost())
    if (this.underMaintenance) {
      const headers = { 'Content-Type': 'text/html' }
      return Promise.resolve(new Response('\n<!DOCTYPE html><h1>Bakımdayız</h1>', { headers }))
    }
    const index = this.#waiting.findIndex(each => path.startsWith(each.path) && (isWrite || !each.isForWrites))
    const [waiting] = index < 0 ? [] : this.#waiting.splice(index, 1)
    return waiting ? waiting.run(apply) : apply()
  }

  #once(path = '', run: (apply: Apply) => Promise<Response>, isForWrites = false) {
    this.#waiting.push({ path: `/api${path}`, run, isForWrites })
  }
}
