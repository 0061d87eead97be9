import { isDeepStrictEqual } from 'node:util'
import { conflict } from './refusal'

interface Remembered {
  request: unknown
  answer?: Response
}

/** A write that carries a key is carried out once, however often it arrives. */
export class IdempotentWrites {
  readonly #remembered = new Map<string, Remembered>()

  async once(key: string, request: unknown, carryOut: () => Promise<Response>): Promise<Response> {
    const earlier = this.#remembered.get(key)
    if (earlier) {
      if (!isDeepStrictEqual(earlier.request, request))
        throw conflict('Bu işlem anahtarı başka bir istek için kullanıldı.', 'IDEMPOTENCY_KEY_REUSED')
      if (!earlier.answer) throw conflict('Bu işlem hâlâ sürüyor.', 'IDEMPOTENCY_IN_PROGRESS')
      return earlier.answer.clone()
    }
    const running: Remembered = { request }
    this.#remembered.set(key, running)
    try {
      const answer = await carryOut()
      if (answer.ok) running.answer = answer.clone()
      return answer
    } finally {
      // Forget a failed write: a retry under the same key must be carried out.
      if (!running.answer) this.#remembered.delete(key)
    }
  }
}
