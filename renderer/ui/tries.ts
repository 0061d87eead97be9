import { createStore, type StoreApi } from 'zustand'
import { currentSender } from '@/services/http/client'
import type { Sender } from '@/services/http/requests'
import { readApiError, wasSentWhileAway } from '@/utils/apiErrors'
import { wait } from '@/utils/wait'

/** A request whose outcome isn't known yet: it may have been carried out. Plain data, to be stored with its cart. */
interface Try {
  /** The kind of request, if the same cart can be sent in several ways: it is sold at once, or goes to the kitchen. */
  way?: string
  content: string
  idempotencyKey: string
  /** Milliseconds since 1970. */
  at: number
  /** The user was warned about this try, and sent a changed request all the same. */
  isSettled?: boolean
  /** The request surely did nothing: whenever it was sent, the server was known to be away, or refused it unread. */
  sentWhileAway?: boolean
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

/** For tries that aren't needed after their screen was closed. */
export function createTryStore(): TryStore {
  let state: Tried = {}
  return {
    getState: () => state,
    setState(change) {
      state = change
    },
  }
}

/** Emptying a cart or a draft begins a new one, which must not be affected by the tries of the old one. */
export function forgetTriesWhen<State extends Tried>(
  isEmpty: (state: State) => boolean,
  store: StoreApi<State> & TryStore,
): StoreApi<State> {
  store.subscribe((state, before) => {
    // A form may be sent empty, as it opened. It wasn't emptied, so its tries stay.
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

/** With these the server refuses a request before it looks for an earlier try with the same idempotency key. */
const UNREAD_STATUSES = [401, 408, 425, 429]
const wasRefusedUnread = (error: unknown) => UNREAD_STATUSES.includes(readApiError(error).status ?? 0)

/** Whether a failed request, or an earlier try of it, may have been carried out or may still be running on the server. */
export function isOutcomeUnknown(error: unknown) {
  const { status = 500, code } = readApiError(error)
  return status >= 500 || wasRefusedUnread(error) || code === 'IDEMPOTENCY_IN_PROGRESS'
}

/** Together long enough for a short loss of the network. */
const RETRY_DELAYS_MS = [1000, 3000, 9000]
/** On a line that stays silent, every try takes half a minute. The user must learn of it after the second one. */
const LONGEST_RETRYING_MS = 40_000

/**
 * For an answer that the user can't ask for again, such as one with a ticket for the kitchen. `send` must use the same
 * idempotency key each time, and send as the `sender`: another user may have signed in since the first try.
 */
export async function untilAnswered<Answer>(send: (sender: Sender) => Promise<Answer>): Promise<Answer> {
  const sender = currentSender()
  const begunAt = Date.now()
  /** The first failure of a request that may have arrived. */
  let lost: unknown
  for (const delayMs of RETRY_DELAYS_MS) {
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

/** Outside carts and dialogs, an equal request counts as a retry for this long. After that, it is a new one. */
const SAME_JOB_MS = 10 * 60_000

interface Wanted {
  way?: string
  content: string
  /** The request is about one cart or record, or comes from a dialog: the user hardly means to send it twice. */
  isBound: boolean
  /** The user was asked to check the earlier try, and pressed again. */
  isConfirmed: boolean
}

/** A request's idempotency key. Undefined if the request is changed and its earlier form may have been carried out. */
export function keyFor(store: TryStore, { way, content, isBound, isConfirmed }: Wanted): string | undefined {
  const same = triesIn(store).find(
    one => one.way === way && one.content === content && (isBound || Date.now() - one.at < SAME_JOB_MS),
  )
  if (same) return same.idempotencyKey
  const isHeld = isBound && !isConfirmed && triesInDoubt(store).length > 0
  return isHeld ? undefined : crypto.randomUUID()
}

export const triesInDoubt = (store: TryStore) => triesIn(store).filter(({ isSettled }) => !isSettled)

/** The keys of requests that may have arrived at the server. */
export const possiblyArrived = (store: TryStore) =>
  triesIn(store).flatMap(({ sentWhileAway, idempotencyKey }) => (sentWhileAway ? [] : idempotencyKey))

/** After this, the earlier tries no longer hold back a changed request. */
export const settleTries = (store: TryStore) =>
  store.setState({ tries: triesIn(store).map(one => ({ ...one, isSettled: true })) })

interface Sending extends Pick<Try, 'way' | 'content' | 'idempotencyKey'> {
  /** A success ends all tries in the store, not only its own. */
  endsAll: boolean
}

/** Sends a request. If `send` reads the idempotency key, the store keeps the try until its outcome is known. */
export async function sendRemembered<Answer>(
  store: TryStore,
  { way, content, idempotencyKey, endsAll }: Sending,
  send: (extra: { idempotencyKey: string }) => Promise<Answer>,
): Promise<Answer> {
  const inDoubt = triesInDoubt(store).map(one => one.idempotencyKey)
  const arrived = possiblyArrived(store)
  const others = () => triesIn(store).filter(one => one.idempotencyKey !== idempotencyKey)
  const keep = (tries: readonly Try[]) => {
    if (tries.length < triesIn(store).length) store.setState({ tries })
  }
  let isRemembered = false
  let isOver = false
  const remember = () => {
    isRemembered = true
    if (others().length === triesIn(store).length) settleTries(store)
    store.setState({ tries: [...others(), { way, content, idempotencyKey, at: Date.now() }] })
    keysUnderWay.setState(keys => [...keys, idempotencyKey], true)
  }
  try {
    const answer = await send({
      get idempotencyKey() {
        if (!isRemembered && !isOver) remember()
        return idempotencyKey
      },
    })
    keep(endsAll ? [] : others())
    return answer
  } catch (error) {
    // `send` failed before the request itself: an earlier try is as much in doubt as before.
    if (!isRemembered) throw error
    if (!isOutcomeUnknown(error)) keep(others())
    else if (wasSentWhileAway(error) || wasRefusedUnread(error)) {
      // The request surely did nothing: only the tries that were in doubt before stay in doubt.
      const tries = triesIn(store).map(one => ({
        ...one,
        isSettled: !inDoubt.includes(one.idempotencyKey),
        sentWhileAway: !arrived.includes(one.idempotencyKey),
      }))
      store.setState({ tries })
    }
    throw error
  } finally {
    isOver = true
    if (isRemembered) keysUnderWay.setState(keys => keys.filter(key => key !== idempotencyKey), true)
  }
}
