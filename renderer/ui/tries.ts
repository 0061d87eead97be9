import { createStore, type StoreApi } from 'zustand'
import { watchKey } from '@/services/http/calls'
import { currentSender } from '@/services/http/client'
import type { Sender } from '@/services/http/requests'
import { readApiError, wasSentWhileAway } from '@/utils/apiErrors'
import { wait } from '@/utils/wait'

/** A sent request whose outcome isn't known. Plain data, because it is stored with its cart. */
export interface Try {
  /** The kind of request, if the same cart can be sent in several ways: it is sold at once, or goes to the kitchen. */
  way?: string
  content: string
  idempotencyKey: string
  /** Milliseconds since 1970. */
  at: number
  /** True if the server was known to be away each time this request was sent, or refused it unread. */
  didNothing?: boolean
}

/** The part of a store's state that keeps the tries of its requests. */
export type Tried = {
  tries?: readonly Try[]
}

/** The store of the cart, draft or form that requests are about. It also keeps their tries. */
export interface TryStore {
  getState: () => Tried
  setState(change: Tried): void
}

const triesIn = (store: TryStore) => store.getState().tries ?? []

/** Creates a store for requests that belong to no cart or draft. Their tries are forgotten with the screen. */
export const createTryStore = () => createStore<Tried>(() => ({}))

/** Forgets the tries in a store when its cart or draft is emptied: they would hold back requests about the next one. */
export function forgetTriesWhen<State extends Tried>(
  isEmpty: (state: State) => boolean,
  store: StoreApi<State> & TryStore,
): StoreApi<State> {
  store.subscribe((state, before) => {
    // A form can also be sent empty, as it opened. Its tries must stay.
    if (state.tries && isEmpty(state) && !isEmpty(before)) store.setState({ tries: undefined })
  })
  return store
}

/** The idempotency keys of all requests that wait for their answer, even if their screen was closed. */
export const keysUnderWay = createStore<readonly string[]>(() => [])

export const isUnderWay = (store: TryStore, way?: string) =>
  triesIn(store).some(
    one => (way === undefined || one.way === way) && keysUnderWay.getState().includes(one.idempotencyKey),
  )

/** With these statuses, the server refuses a request before it looks for an earlier one with the same idempotency key. */
const UNREAD_STATUSES = [401, 408, 425, 429]
const wasRefusedUnread = (error: unknown) => UNREAD_STATUSES.includes(readApiError(error).status ?? 0)

/** Whether a failed request, or an earlier try of it, may have been carried out or may still be running on the server. */
export function isOutcomeUnknown(error: unknown) {
  const { status = 500, code } = readApiError(error)
  return status >= 500 || wasRefusedUnread(error) || code === 'IDEMPOTENCY_IN_PROGRESS'
}

/** Outside carts and dialogs, an equal request counts as a retry for this long. After that, it is a new request. */
const SAME_JOB_MS = 10 * 60_000

interface Wanted extends Pick<Try, 'way' | 'content'> {
  /** The request is about one cart or draft, or comes from a dialog: the user hardly means to send it twice. */
  isBound: boolean
}

/**
 * Finds an equal request that got no answer. The next one takes its idempotency key, even if the try did nothing: the
 * server may have been back for seconds before the program noticed it.
 */
export const findTry = (store: TryStore, { way, content, isBound }: Wanted) =>
  triesIn(store).find(
    one => one.way === way && one.content === content && (isBound || Date.now() - one.at < SAME_JOB_MS),
  )

/** The requests in a store that may have been carried out although no answer came. */
export const lostTries = (store: TryStore) => triesIn(store).filter(({ didNothing }) => !didNothing)

/**
 * Calls `send`. Once that makes a request with the idempotency key, the store keeps it as a try until its outcome is
 * known. A success also ends the other tries in the store if `endsAll`.
 */
export async function sendRemembered<Answer>(
  store: TryStore,
  request: Pick<Try, 'way' | 'content' | 'idempotencyKey'>,
  endsAll: boolean,
  send: () => Promise<Answer>,
): Promise<Answer> {
  const { idempotencyKey } = request
  const isThis = (one: Try) => one.idempotencyKey === idempotencyKey
  const wasLost = lostTries(store).some(isThis)
  const others = () => triesIn(store).filter(one => !isThis(one))
  const keep = (tries: readonly Try[]) => {
    if (tries.length < triesIn(store).length) store.setState({ tries })
  }
  let isRemembered = false
  const stopWatching = watchKey(idempotencyKey, () => {
    isRemembered = true
    store.setState({ tries: [...others(), { ...request, at: Date.now() }] })
    keysUnderWay.setState(keys => [...keys, idempotencyKey], true)
  })
  try {
    const answer = await send()
    keep(endsAll ? [] : others())
    return answer
  } catch (error) {
    // If `send` failed before the request itself, an earlier try is as much in doubt as before.
    if (!isRemembered) throw error
    if (!isOutcomeUnknown(error)) keep(others())
    else if (!wasLost && (wasSentWhileAway(error) || wasRefusedUnread(error)))
      store.setState({ tries: triesIn(store).map(one => (isThis(one) ? { ...one, didNothing: true } : one)) })
    throw error
  } finally {
    stopWatching()
    if (isRemembered) keysUnderWay.setState(keys => keys.filter(key => key !== idempotencyKey), true)
  }
}

/** The pauses between the tries of `untilAnswered`. Together they are longer than a short loss of the network. */
const RETRY_DELAYS_MS = [1000, 3000, 9000]
/**
 * After this time, `untilAnswered` begins no further try. On a line that stays silent, each one takes half a minute, and
 * the user must learn of the failure after the second.
 */
const LONGEST_RETRYING_MS = 40_000

/** For orders: if the server stays away, the waiter must learn of it while the guests are still at hand. */
export const ORDER_RETRY_DELAYS_MS = [1000, 3000]

/**
 * Sends a request, and again after each of the delays, until an answer comes. For answers that the user can't ask for
 * again, such as one with a ticket for the kitchen. `send` must use the same idempotency key each time, and send as the
 * `sender`: another user may have signed in since the first try.
 */
export async function untilAnswered<Answer>(
  send: (sender: Sender) => Promise<Answer>,
  delaysMs = RETRY_DELAYS_MS,
): Promise<Answer> {
  const sender = currentSender()
  const begunAt = Date.now()
  /** The first failure of a request that may have arrived. */
  let lost: unknown
  for (const delayMs of delaysMs) {
    try {
      return await send(sender)
    } catch (error) {
      if (!wasSentWhileAway(error)) lost ??= error
      const isTooLate = Date.now() - begunAt > LONGEST_RETRYING_MS
      if (!isOutcomeUnknown(error) || !lost || isTooLate) throw error
      await wait(delayMs)
    }
  }
  return send(sender).catch(error => {
    // If the sender's session has ended, this refusal doesn't tell whether an earlier try was carried out.
    throw wasRefusedUnread(error) ? lost : error
  })
}
