import { queryOptions } from '@tanstack/react-query'
import { finiteOrZero } from '@/utils/numbers'
import type { MenuChatSenderType, MenuChatThreadStatus } from '../enums/menu'
import { get, getList, once, path, post, put, quiet, unwrapped, withLists } from '../http/calls'

/** The chat with a guest who writes from the public menu. */
export interface MenuChatThread {
  id: string
  status: MenuChatThreadStatus
  customerName?: string | null
  customerPhone?: string | null
  lastMessagePreview?: string | null
  lastMessageAt?: string | null
  /** Unread messages from the guest. */
  unreadForTenant?: number
  /** The order that the chat is about. */
  relatedOrderNo?: string | null
  relatedOrderId?: string | null
}

export interface MenuChatMessage {
  id: string
  message: string
  senderType: MenuChatSenderType
  createdAt: string
}

export interface MenuChatMessagesPage {
  threadId: string
  status: MenuChatThreadStatus
  messages: MenuChatMessage[]
  lastMessageId?: string | null
  unread?: number
}

interface UnreadCount {
  unreadThreads: number
  unreadMessages: number
  lastMessageAt: string | null
}

export const menuChatApi = {
  getThreads: (filter: { status: string; limit: number }) => getList<MenuChatThread>('/menu-chat/threads', filter),
  getUnreadCount: () => get<Partial<UnreadCount>>('/menu-chat/threads/unread-count', undefined, quiet),
  /** If `afterId` is given, returns only the messages that came after it. */
  getMessages: (threadId: string, filter: { afterId?: string; limit?: number } = {}) =>
    withLists(get<MenuChatMessagesPage>(path`/menu-chat/threads/${threadId}/messages`, filter), 'messages'),
  sendMessage: (threadId: string, message: string, idempotencyKey: string) =>
    unwrapped(
      post<MenuChatMessage>(
        path`/menu-chat/threads/${threadId}/messages`,
        { message },
        { ...quiet, ...once(idempotencyKey) },
      ),
    ),
  markRead: (threadId: string) => put(path`/menu-chat/threads/${threadId}/read`, undefined, quiet),
  /** For good: a closed chat is never opened again. */
  closeThread: (threadId: string) => put(path`/menu-chat/threads/${threadId}/close`, undefined, quiet),
}

const MOST_THREADS = 50

/** Prefix of the keys of all queries below. */
export const MENU_CHAT_ROOT_KEY = ['menu-chat'] as const
export const menuChatMessagesKey = (threadId: string) => ['menu-chat', 'messages', threadId] as const

/** Query options for lists of a live conversation: a screen that opens never relies on the cache alone. */
export const MENU_CHAT_QUERY_OPTIONS = {
  staleTime: 5000,
  refetchOnMount: 'always',
  refetchOnWindowFocus: true,
  refetchOnReconnect: true,
} as const

export const menuChatThreadsQuery = (status = 'open') =>
  queryOptions({
    queryKey: ['menu-chat', 'threads', status],
    queryFn: () => menuChatApi.getThreads({ status, limit: MOST_THREADS }),
    meta: { shows: ['messages'] },
    ...MENU_CHAT_QUERY_OPTIONS,
  })

export const menuChatUnreadQuery = () =>
  queryOptions({
    queryKey: ['menu-chat', 'unread-count'],
    queryFn: async (): Promise<UnreadCount> => {
      const { unreadThreads, unreadMessages, lastMessageAt } = await menuChatApi.getUnreadCount()
      return {
        unreadThreads: finiteOrZero(unreadThreads),
        unreadMessages: finiteOrZero(unreadMessages),
        lastMessageAt: lastMessageAt ?? null,
      }
    },
    meta: { shows: ['messages'] },
    refetchIntervalInBackground: true,
  })
