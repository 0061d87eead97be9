import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState } from 'react'
import { subscribeWhatsAppMessageReceived } from '@/realtime/connection'
import { readWhatsAppMessage } from '@/realtime/payloads'
import { acquireWhatsAppGroup } from '@/realtime/whatsAppGroup'
import { useIsTabActive } from '@/ui/TabActive'
import { type ListFilter, patchConversation, refreshPreview, refreshThread, refreshTop } from './conversationCache'

const PREVIEW_BATCH_DELAY_MS = 600

/** Collects ids for a moment, each once, and hands them on together. */
export function createBatch(carryOut: (id: string) => unknown) {
  const waiting = new Set<string>()
  let timer: ReturnType<typeof setTimeout> | undefined
  const flush = () => {
    timer = undefined
    const ids = [...waiting]
    waiting.clear()
    for (const id of ids) carryOut(id)
  }
  return {
    add(id: string) {
      waiting.add(id)
      timer ??= setTimeout(flush, PREVIEW_BATCH_DELAY_MS)
    },
    stop() {
      clearTimeout(timer)
      timer = undefined
      waiting.clear()
    },
  }
}

/** Shows a customer's message as soon as the hub announces it. The event names only the conversation, not the text. */
export function useLiveMessages(filter: ListFilter, openId: string | undefined) {
  const client = useQueryClient()
  const isTabActive = useIsTabActive()
  const [previews] = useState(() => createBatch(id => refreshPreview(client, id)))
  useEffect(() => previews.stop, [previews])
  useEffect(acquireWhatsAppGroup, [])
  const handleMessage = useEffectEvent((payload: unknown) => {
    const event = readWhatsAppMessage(payload)
    if (!event) return
    const { conversationId, createdAt: lastMessageAt, ...window } = event
    const isListed = patchConversation(client, conversationId, { lastMessageAt, isWindowOpen: true, ...window })
    // A hidden tab fetches nothing. It refreshes when it is shown again.
    if (!isTabActive) return
    if (conversationId === openId) refreshThread(client, conversationId)
    else if (isListed) previews.add(conversationId)
    if (!isListed) refreshTop(client, filter)
  })
  useEffect(() => subscribeWhatsAppMessageReceived(payload => handleMessage(payload)), [])
}
