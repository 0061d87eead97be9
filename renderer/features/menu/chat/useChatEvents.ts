import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useSyncExternalStore } from 'react'
import { isMenuChatThreadVisible } from '@/alerts/chat/panels'
import { playAlertBeep } from '@/alerts/sound/player'
import {
  acquireRealtimeConnection,
  getRealtimeState,
  onRealtimeConnect,
  subscribeRealtimeState,
  subscribeRestoAlert,
} from '@/realtime/connection'
import { isMenuChatAlert } from '@/realtime/payloads'
import { MENU_CHAT_ROOT_KEY, menuChatMessagesKey } from '@/services/api/menuChat'

const CHAT_LISTS = [
  [...MENU_CHAT_ROOT_KEY, 'threads'],
  [...MENU_CHAT_ROOT_KEY, 'unread-count'],
]

/** Refreshes the chats and beeps as soon as the hub reports a guest's message. Returns whether the hub is connected. */
export function useChatEvents(): boolean {
  const queryClient = useQueryClient()
  useEffect(acquireRealtimeConnection, [])
  useEffect(
    () => onRealtimeConnect(() => queryClient.invalidateQueries({ queryKey: MENU_CHAT_ROOT_KEY })),
    [queryClient],
  )
  useEffect(
    () =>
      subscribeRestoAlert(alert => {
        if (!isMenuChatAlert(alert)) return
        for (const queryKey of [...CHAT_LISTS, menuChatMessagesKey(alert.threadId)])
          queryClient.invalidateQueries({ queryKey })
        if (!isMenuChatThreadVisible(alert.threadId)) playAlertBeep()
      }),
    [queryClient],
  )
  return useSyncExternalStore(subscribeRealtimeState, getRealtimeState) === 'connected'
}
