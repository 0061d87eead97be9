/*
 * Turns hub events, a return of the hub and risen summary counts into refreshed chat lists and
 * alerts. Events gather in a batch, which refreshes the lists and the threads concerned, and then
 * runs a check if an event asked for one. A check compares the first active sessions with the
 * counts in known and the ids in hints, and hands the resulting alerts to showAlert. The first
 * check starts at once and fills known without an alert.
 */
import type { QueryClient } from '@tanstack/react-query'
import {
  acquireRealtimeConnection,
  getRealtimeState,
  onRealtimeConnect,
  subscribeOutreachChat,
} from '@/realtime/connection'
import {
  FIRST_ACTIVE_SESSIONS,
  OUTREACH_SESSION_KEY,
  OUTREACH_SESSIONS_KEY,
  type OutreachChatSummary,
  outreachChatApi,
  refreshChatLists,
} from '@/services/api/outreachChat'
import { fieldsOf } from '@/utils/foreignData'
import { alertsFor, type ChatAlert, type KnownCounts } from './alertRules'
import { isSessionInView, onSessionRead } from './inView'

/** Events that come together cost one refresh. */
const BATCH_MS = 700
const FRESH_MS = 2000

const ALERTING_TYPES: unknown[] = ['session_started', 'message']
const COUNTS = ['activeCount', 'waitingCount', 'unreadSessionCount'] as const

/** Follows the chats for as long as an administrator is signed in. `stop` ends it. */
export function watchChats(client: QueryClient, showAlert: (alert: ChatAlert) => void) {
  let known: KnownCounts | undefined
  let hints = new Set<string>()
  let checking: 'no' | 'yes' | 'again' = 'no'
  let batch: { ids: Set<string>; isForAll: boolean; checks: boolean } | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  let isStopped = false
  let summaryBefore: OutreachChatSummary | undefined

  // Runs one at a time. Calls during a running check, however many, add one more round to its
  // loop.
  async function check() {
    if (checking !== 'no') {
      checking = 'again'
      return
    }
    try {
      do {
        checking = 'yes'
        const { items: sessions } = await client.fetchQuery({
          queryKey: [...OUTREACH_SESSIONS_KEY, FIRST_ACTIVE_SESSIONS],
          queryFn: () => outreachChatApi.getSessions(FIRST_ACTIVE_SESSIONS),
          meta: { shows: ['messages'] },
          staleTime: FRESH_MS,
        })
        if (isStopped) return
        const result = alertsFor({ sessions, known, hints, isInView: isSessionInView })
        known = result.known
        // Spent once compared. After a failed fetch this line isn't reached, so the hints stay for
        // the next check.
        hints = new Set()
        result.alerts.forEach(showAlert)
      } while (isAskedAgain())
    } catch {
      // The next event or changed count starts another check.
    } finally {
      checking = 'no'
    }
  }
  // A function, because TypeScript would take checking for 'yes' in the loop's condition and
  // refuse the comparison.
  const isAskedAgain = () => checking === 'again'

  function schedule(sessionId?: string, { isForAll = false, checks = false } = {}) {
    batch ??= { ids: new Set(), isForAll: false, checks: false }
    if (sessionId) batch.ids.add(sessionId)
    batch.isForAll ||= isForAll
    batch.checks ||= checks
    // The first event sets the time and later ones don't push it back, so a steady stream can't
    // hold off the refresh.
    timer ??= setTimeout(runBatch, BATCH_MS)
  }

  async function runBatch() {
    const { ids = new Set<string>(), isForAll = false, checks = false } = batch ?? {}
    // Cleared before the first wait, so that an event during the refresh starts a batch of its
    // own.
    batch = undefined
    timer = undefined
    const threads = isForAll ? [OUTREACH_SESSION_KEY] : [...ids].map(id => [...OUTREACH_SESSION_KEY, id])
    // A fetch that is already running brings the new messages too.
    const options = { cancelRefetch: false }
    await Promise.all([
      refreshChatLists(client, options),
      ...threads.map(queryKey => client.invalidateQueries({ queryKey }, options)),
    ])
    if (checks && !isStopped) await check()
  }

  const ends = [
    acquireRealtimeConnection(),
    subscribeOutreachChat(event => {
      const { type, sessionId } = fieldsOf(event)
      const id = typeof sessionId === 'string' && sessionId ? sessionId : undefined
      if (id && type === 'message') hints.add(id)
      schedule(id, { isForAll: !id, checks: ALERTING_TYPES.includes(type) })
    }),
    onRealtimeConnect(() => schedule()),
    onSessionRead(id => {
      // If 2 were known and then read, 1 new unread message is more than 0 and raises an alert.
      // Against 2 it would not.
      if (known) known = new Map(known).set(id, 0)
    }),
  ]
  check()

  return {
    /** Without a connection to the hub, only changed counts tell of new messages. */
    checkSummary(summary: OutreachChatSummary) {
      const before = summaryBefore
      summaryBefore = summary
      if (!before) return
      const hasRisen = COUNTS.some(name => (summary[name] ?? 0) > (before[name] ?? 0))
      // When one session is read and another gets a message, the count stays at 1. So without the
      // hub any unread session starts a check.
      const isBlind = getRealtimeState() !== 'connected' && (summary.unreadSessionCount ?? 0) > 0
      if (hasRisen || isBlind) check()
    },
    stop() {
      isStopped = true
      clearTimeout(timer)
      for (const end of ends) end()
    },
  }
}
