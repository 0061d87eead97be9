import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'
import { type WhatsAppConversation, whatsAppApi } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { useIsTabActive } from '@/ui/TabActive'
import { useIsWindowHidden } from '@/ui/useIsWindowHidden'
import { useWrite } from '@/ui/useWrite'
import { patchConversation, type Thread, timeOf } from './conversationCache'

interface Reading {
  /** The tab is the one in front, and the window isn't hidden. */
  isInSight: boolean
  unreadCount: number
  /** Time of the newest message. `lastShownAt` is the time of the newest message that the thread shows. */
  lastMessageAt?: string | null
  lastShownAt?: string | null
  isMarking: boolean
  /** Whether marking has failed, and the thread wasn't refreshed since. */
  hasJustFailed: boolean
}

/** Messages count as read once the user could see them on the screen, not when they arrive. */
export function isReadNow(reading: Reading): boolean {
  const { isInSight, unreadCount, lastMessageAt, lastShownAt, isMarking, hasJustFailed } = reading
  const isShown = Boolean(lastShownAt) && timeOf(lastShownAt) >= timeOf(lastMessageAt)
  return isInSight && isShown && unreadCount > 0 && !isMarking && !hasJustFailed
}

/** `threadUpdatedAt` changes with every answer about the thread: each is a chance to repeat a failed mark. */
export function useMarkRead(conversation: WhatsAppConversation, thread: Thread | undefined, threadUpdatedAt: number) {
  const client = useQueryClient()
  const isTabActive = useIsTabActive()
  const isInSight = !useIsWindowHidden() && isTabActive
  const failedAt = useRef<number>(undefined)
  const { id, unreadCount, lastMessageAt } = conversation
  const mark = useWrite({
    send: (_: number) => whatsAppApi.markRead(id),
    changes: [],
    failed: 'Sohbet okundu olarak işaretlenemedi',
    errorText: whatsAppErrorText,
    // A message that arrived meanwhile is marked by a request of its own.
    onDone: (_, marked) => unreadCount === marked && patchConversation(client, id, { unreadCount: 0 }),
    onFailed: () => {
      failedAt.current = threadUpdatedAt
    },
  })
  const isMarking = mark.isPending
  const lastShownAt = thread?.rows.at(-1)?.createdAt
  // biome-ignore lint/correctness/useExhaustiveDependencies: `mark` is another object in every rendering
  useEffect(() => {
    if (!isInSight) failedAt.current = undefined
    const hasJustFailed = failedAt.current === threadUpdatedAt
    if (isReadNow({ isInSight, unreadCount, lastMessageAt, lastShownAt, isMarking, hasJustFailed }))
      mark.run(unreadCount)
  }, [isInSight, unreadCount, lastMessageAt, lastShownAt, isMarking, threadUpdatedAt])
}
