import { queryOptions } from '@tanstack/react-query'
import {
  MENU_CHAT_QUERY_OPTIONS,
  type MenuChatMessagesPage,
  menuChatApi,
  menuChatMessagesKey,
} from '@/services/api/menuChat'
import { finiteOrZero } from '@/utils/numbers'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { MENU_CHAT_MESSAGES_POLL_MS, mergeMenuChatMessages, nextMenuChatCursor } from './conversation'

/** Loads a whole conversation once, and then only new messages. */
export const menuChatMessagesQuery = (threadId: string) =>
  queryOptions({
    queryKey: menuChatMessagesKey(threadId),
    queryFn: async ({ client, queryKey }): Promise<MenuChatMessagesPage> => {
      const held = () => client.getQueryData<MenuChatMessagesPage>(queryKey)
      const cursor = held()?.lastMessageId ?? null
      const page = await menuChatApi.getMessages(threadId, { afterId: cursor ?? undefined })
      return {
        threadId,
        status: finiteOrZero(page.status),
        unread: finiteOrZero(page.unread),
        lastMessageId: nextMenuChatCursor(cursor, page),
        // The cache is read again: it may have got a message that was sent during this request.
        messages: [...mergeMenuChatMessages(held()?.messages ?? [], page.messages ?? [])],
      }
    },
    meta: { shows: ['messages'] },
    ...MENU_CHAT_QUERY_OPTIONS,
    refetchInterval: jitteredPollIntervalFn(MENU_CHAT_MESSAGES_POLL_MS),
  })
