import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { mergeById } from '@/utils/lists'
import { isPermanentClientError, jitteredPollInterval } from '@/utils/polling'
import {
  OUTREACH_SESSION_KEY,
  type OutreachChatMessage,
  type OutreachChatSession,
  outreachChatApi,
} from './outreachChat'

/** One opened session with its messages, the oldest first. */
export interface OutreachSessionThread {
  session: OutreachChatSession
  messages: readonly OutreachChatMessage[]
  /** `seq` up to which messages were fetched. Messages sent from here may have a higher `seq`. */
  streamSeq: number
  /** True if there are more messages than one run of requests may fetch. */
  hasMore: boolean
}

type Sequenced = Pick<OutreachChatMessage, 'id' | 'seq'>

/** Adds the fetched messages. If none of them is new, returns `shown` itself, so that React renders nothing again. */
export function mergeChatMessages<T extends Sequenced>(shown: readonly T[], fetched: readonly T[]): readonly T[] {
  const known = new Set(shown.map(({ id }) => id))
  if (fetched.every(({ id }) => known.has(id))) return shown
  return mergeById(shown, fetched).sort((a, b) => a.seq - b.seq)
}

export const maxChatSeq = (messages: readonly Sequenced[]) => messages.reduce((top, { seq }) => Math.max(top, seq), 0)

const MOST_PAGES_PER_RUN = 10
/** Messages on a full page. More messages may follow a full page. */
const FULL_PAGE = 100

/**
 * Fetches all messages after a given `seq`, page by page. If one page fails, the whole run fails, and the next run
 * starts from the same `seq`.
 */
export async function catchUpChatMessages(
  after: number,
  load: (after: number) => ReturnType<typeof outreachChatApi.getSession>,
) {
  const fetched: OutreachChatMessage[] = []
  let streamSeq = after
  for (let round = 1; ; round++) {
    const { session, messages = [] } = await load(streamSeq)
    fetched.push(...messages)
    const top = maxChatSeq(messages)
    const isLast = messages.length < FULL_PAGE || top <= streamSeq
    streamSeq = Math.max(streamSeq, top)
    if (isLast || round === MOST_PAGES_PER_RUN) return { session, fetched, streamSeq, hasMore: !isLast }
  }
}

const THREAD_POLL_MS = 4000
/** Pause between two runs of requests for a long conversation. */
const NEXT_RUN_MS = 100

export const outreachThreadQuery = (id: string) =>
  queryOptions({
    queryKey: [...OUTREACH_SESSION_KEY, id],
    queryFn: async ({ client, queryKey }): Promise<OutreachSessionThread> => {
      const held = () => client.getQueryData<OutreachSessionThread>(queryKey)
      const { fetched, ...news } = await catchUpChatMessages(held()?.streamSeq ?? 0, after =>
        outreachChatApi.getSession(id, after),
      )
      // Read the cache again: a message that was sent during these requests has been added to it.
      return { ...news, messages: mergeChatMessages(held()?.messages ?? [], fetched) }
    },
    meta: { shows: ['messages'] },
    staleTime: 0,
    refetchInterval: ({ state: { data, error } }) => {
      if (data?.hasMore && !error) return NEXT_RUN_MS
      const isOver = data ? data.session.status === 'closed' && !data.hasMore : isPermanentClientError(error)
      return !isOver && jitteredPollInterval(THREAD_POLL_MS)
    },
  })

/** Applies the server's answer to a write to the cached session, so that it shows before the next poll. */
export const changeThread = (
  client: QueryClient,
  id: string,
  change: (held: OutreachSessionThread) => OutreachSessionThread,
) => client.setQueryData(outreachThreadQuery(id).queryKey, held => held && change(held))
