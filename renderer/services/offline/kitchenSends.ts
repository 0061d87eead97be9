/**
 * Remembers, for the life of the page, which orders this computer has sent to the kitchen itself: the order alarm
 * doesn't ring for them.
 */
const REMEMBERED_MS = 10 * 60_000
const MOST_REMEMBERED = 200
/** After this time a send no longer counts as in flight, even without an answer. */
const LONGEST_SEND_MS = 25_000
/** A send counts as in flight for this time after its end: the order may appear in the lists a little later. */
const USUAL_HOLD_MS = 10_000

/** Document ids with the time of their sending, the oldest first. */
const sentFromHere = new Map<string, number>()
const startedAt = new Map<symbol, number>()
let holdUntil = 0
let longHoldUntil = 0

const normalized = (id: unknown) => (typeof id === 'string' ? id.trim().toLowerCase() : '')

function dropOlderThan<K>(times: Map<K, number>, ageMs: number) {
  for (const [key, time] of times) if (performance.now() - time >= ageMs) times.delete(key)
}

/** Returns a function that ends the send. It takes a longer hold for sends that the server may still be working on. */
export function beginKitchenSend(): (holdMs?: number) => void {
  const send = Symbol()
  dropOlderThan(startedAt, LONGEST_SEND_MS)
  startedAt.set(send, performance.now())
  let isFinished = false
  return (holdMs = USUAL_HOLD_MS) => {
    if (isFinished) return
    isFinished = true
    startedAt.delete(send)
    const now = performance.now()
    if (holdMs > USUAL_HOLD_MS) {
      if (now < longHoldUntil) return
      longHoldUntil = now + holdMs
    }
    holdUntil = Math.max(holdUntil, now + Math.max(holdMs, USUAL_HOLD_MS))
  }
}

export function rememberKitchenSend(documentId: unknown) {
  const id = normalized(documentId)
  if (!id) return
  dropOlderThan(sentFromHere, REMEMBERED_MS)
  sentFromHere.delete(id)
  sentFromHere.set(id, performance.now())
  for (const oldest of sentFromHere.keys()) {
    if (sentFromHere.size <= MOST_REMEMBERED) break
    sentFromHere.delete(oldest)
  }
}

export function wasSentFromHere(documentId: unknown): boolean {
  dropOlderThan(sentFromHere, REMEMBERED_MS)
  return sentFromHere.has(normalized(documentId))
}

export function isKitchenSendInFlight(): boolean {
  dropOlderThan(startedAt, LONGEST_SEND_MS)
  return startedAt.size > 0 || performance.now() < holdUntil
}

/** Runs a request that sends an order to the kitchen, and remembers the order that came of it. */
export async function trackKitchenSend<R>(send: () => Promise<R>, documentIdOf: (answer: R) => unknown): Promise<R> {
  const finish = beginKitchenSend()
  try {
    const answer = await send()
    rememberKitchenSend(documentIdOf(answer))
    return answer
  } finally {
    finish()
  }
}
