import type { OutreachChatSession } from '@/services/api/outreachChat'
import { parseServerTimestamp } from '@/utils/dates'

/** Older sessions raise no alert, even when they are seen for the first time. */
const NEW_SESSION_MS = 10 * 60_000

export interface ChatAlert {
  kind: 'new' | 'message'
  session: OutreachChatSession
}

/** Unread messages by session id, as of the last check. */
export type KnownCounts = ReadonlyMap<string, number>

interface ChatCheck {
  sessions: readonly OutreachChatSession[]
  /** Undefined at the first check, which raises no alert. */
  known: KnownCounts | undefined
  /** Ids of the sessions for which an event announced a message since the last check. */
  hints: ReadonlySet<string>
  isInView: (id: string) => boolean
  now?: number
}

function alertKind(
  session: OutreachChatSession,
  { known, hints, now = Date.now() }: ChatCheck,
): ChatAlert['kind'] | undefined {
  const { id, unreadCount, adminJoined, createdAt } = session
  const before = known?.get(id)
  const startedAt = parseServerTimestamp(createdAt)?.getTime() ?? 0
  if (before === undefined && !adminJoined && now - startedAt <= NEW_SESSION_MS) return 'new'
  return unreadCount > (hints.has(id) ? 0 : (before ?? 0)) ? 'message' : undefined
}

/** The alerts to show, and the counts to pass as `known` at the next check. */
export function alertsFor(check: ChatCheck): { alerts: ChatAlert[]; known: KnownCounts } {
  const { sessions, known, isInView } = check
  const news = sessions.filter(({ id }) => !isInView(id))
  const alerts = news.flatMap(session => {
    const kind = known && alertKind(session, check)
    return kind ? [{ kind, session }] : []
  })
  const counts = sessions.map(({ id, unreadCount }): [string, number] => [id, isInView(id) ? 0 : unreadCount])
  return { alerts, known: new Map([...(known ?? []), ...counts]) }
}
