/*
 * Marks the newest visitor message as read while both the tab and the window are visible. Success
 * clears the unread count in the cached thread, tells the listeners of inView and refreshes the
 * lists. A failure takes the mark back and sets a timer that runs the effect again.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { outreachChatApi, refreshChatLists } from '@/services/api/outreachChat'
import { changeThread, maxChatSeq, type OutreachSessionThread } from '@/services/api/outreachThread'
import { useIsTabActive } from '@/ui/TabActive'
import { useIsWindowHidden } from '@/ui/useIsWindowHidden'
import { notifySessionRead } from './inView'

const RETRY_MS = 4000
const MOST_RETRIES = 3

/** Tells the server which messages an administrator has had on the screen. */
export function useMarkRead({ session, messages }: OutreachSessionThread) {
  const client = useQueryClient()
  const isTabActive = useIsTabActive()
  const isHidden = useIsWindowHidden() || !isTabActive
  const { id } = session
  const newest = maxChatSeq(messages.filter(({ senderType }) => senderType === 'visitor'))
  // With nothing unread, the messages already here need no request. Otherwise 0 lets the first run
  // of the effect send one.
  const readUpTo = useRef(session.unreadCount === 0 ? newest : 0)
  const failure = useRef({ seq: 0, count: 0 })
  const [retries, setRetries] = useState(0)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const isOnScreen = useRef(false)
  useEffect(() => {
    isOnScreen.current = true
    return () => {
      isOnScreen.current = false
      clearTimeout(timer.current)
    }
  }, [])
  // biome-ignore lint/correctness/useExhaustiveDependencies: a retry runs it again, and so does every new message
  useEffect(() => {
    const before = readUpTo.current
    if (isHidden || newest <= before) return
    // Set before the answer, so that a run in the meantime doesn't send the same request again.
    readUpTo.current = newest
    outreachChatApi.markRead(id, newest).then(
      () => {
        changeThread(client, id, held => ({ ...held, session: { ...held.session, unreadCount: 0 } }))
        notifySessionRead(id)
        refreshChatLists(client)
      },
      () => {
        // If newer messages were marked since, that request covers these too.
        if (readUpTo.current !== newest) return
        readUpTo.current = before
        // Counted for each newest message: one failed request and three retries, then the timer
        // stops. A later change of the messages still tries again.
        const count = failure.current.seq === newest ? failure.current.count + 1 : 1
        failure.current = { seq: newest, count }
        if (!isOnScreen.current || count > MOST_RETRIES) return
        clearTimeout(timer.current)
        // The number itself isn't used; its change makes the effect run.
        timer.current = setTimeout(() => setRetries(done => done + 1), RETRY_MS)
      },
    )
  }, [client, id, newest, isHidden, messages, retries])
}
