import { createStore, type StoreApi } from 'zustand'
import { readApiError, wasSentWhileAway } from '@/utils/apiErrors'

/** A request that may have been carried out although nobody knows it yet. Plain data: it can be stored with its cart. */
interface Try {
  /** Tells apart how one thing can be sent: a cart is sold at once, or goes to the kitchen. */
  way?: string
  content: string
  idempotencyKey: string
  /** Milliseconds since 1970. */
  at: number
  /** Somebody was told of it, and sent the thing in another form all the same. */
  isSettled?: boolean
}

/** A type alias on purpose: stores take part in it by what they hold. */
export type Tried = {
  tries?: readonly Try[]
}

/** What requests are about: the store of a cart, a draft or a form. */
export interface TryStore {
  getState: () => Tried
  setState(change: Tried): void
}

const triesIn = (store: TryStore) => store.getState().tries ?? []

/** For what lives no longer than its screen. */
export function createTryStore(): TryStore {
  let state: Tried = {}
  return {
    getState: () => state,
    setState(change) {
      state = change
    },
  }
}

/** Whoever empties a cart or a draft begins a new one: what was tried with the old one doesn't concern it. */
export function forgetTriesWhen<State extends Tried>(
  isEmpty: (state: State) => boolean,
  store: StoreApi<State> & TryStore,
): StoreApi<State> {
  store.subscribe((state, before) => {
    // A form may be sent as it opened: that one was never emptied.
    if (state.tries && isEmpty(state) && !isEmpty(before)) store.setState({ tries: undefined })
  })
  return store
}

/** The keys of all requests that wait for their answer, those of screens that were left included. */
export const keysUnderWay = createStore<readonly string[]>(() => [])

export const isUnderWay = (store: TryStore, way?: string) =>
  triesIn(store).some(
    one => (way === undefined || one.way === way) && keysUnderWay.getState().includes(one.idempotencyKey),
  )

/** It may have been carried out although it failed here, or still be under way. */
export function isOutcomeUnknown(error: unknown) {
  const { status = 500, code } = readApiError(error)
  return status >= 500 || code === 'IDEMPOTENCY_IN_PROGRESS'
}

/** The same job, started again after this long, shall run again. */
const SAME_JOB_MS = 10 * 60_000

interface Wanted {
  way?: string
  content: string
  /** The write's text for a failure, which older versions stored as its way. */
  failed: string
  /** It is about one thing, or stands in a dialog: then it can hardly be meant twice. */
  isBound: boolean
  /** Somebody was asked to look first, and pressed again. */
  isConfirmed: boolean
}

/** Carts lie on the disk with what an older version tried. */
const isFromOlderVersion = (one: Try, { failed, content }: Wanted) =>
  one.way === failed && one.content === `[${content},null]`

const isAsWanted = (one: Try, wanted: Wanted) =>
  (one.way === wanted.way && one.content === wanted.content) || isFromOlderVersion(one, wanted)

/** The key for a request; none while the same thing, sent in another form, may have been carried out. */
export function keyFor(store: TryStore, wanted: Wanted): string | undefined {
  const { isBound, isConfirmed } = wanted
  const same = triesIn(store).find(one => isAsWanted(one, wanted) && (isBound || Date.now() - one.at < SAME_JOB_MS))
  if (same) return same.idempotencyKey
  const isHeld = isBound && !isConfirmed && triesInDoubt(store).length > 0
  return isHeld ? undefined : crypto.randomUUID()
}

export const triesInDoubt = (store: TryStore) => triesIn(store).filter(({ isSettled }) => !isSettled)

/** What was tried before holds nothing up any more. */
export const settleTries = (store: TryStore) =>
  store.setState({ tries: triesIn(store).map(one => ({ ...one, isSettled: true })) })

interface Sending extends Pick<Try, 'way' | 'content' | 'idempotencyKey'> {
  /** A success ends all tries in the store, not only its own. */
  endsAll: boolean
}

/** Sends, and remembers a request that takes its key until its outcome is known. */
export async function sendRemembered<Answer>(
  store: TryStore,
  { way, content, idempotencyKey, endsAll }: Sending,
  send: (extra: { idempotencyKey: string }) => Promise<Answer>,
): Promise<Answer> {
  const inDoubt = triesInDoubt(store).map(one => one.idempotencyKey)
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
    if (!isOutcomeUnknown(error)) keep(others())
    else if (wasSentWhileAway(error)) {
      // It puts nothing in doubt, and settles nothing.
      const tries = triesIn(store).map(one => ({ ...one, isSettled: !inDoubt.includes(one.idempotencyKey) }))
      store.setState({ tries })
    }
    throw error
  } finally {
    isOver = true
    if (isRemembered) keysUnderWay.setState(keys => keys.filter(key => key !== idempotencyKey), true)
  }
}
