import { MENU_CHAT_GUEST_NAME } from '@/alerts/chat/announceChatMessage'
import type { MenuChatMessage, MenuChatMessagesPage, MenuChatThread } from '@/services/api/menuChat'
import { MenuChatSenderType, MenuChatThreadStatus } from '@/services/enums/menu'
import { formatTime } from '@/utils/dates'
import { toLocalIsoDate } from '@/utils/days'
import { isRecord } from '@/utils/foreignData'
import { mergeById } from '@/utils/lists'
import { readLocal, writeLocal } from '@/utils/localStore'

export const MENU_CHAT_MESSAGE_MAX = 1000

/** Polling periods: for the messages of the open chat, and for the lists with and without a connection to the hub. */
export const MENU_CHAT_MESSAGES_POLL_MS = 5000
export const MENU_CHAT_LIVE_POLL_MS = 60_000
export const MENU_CHAT_POLL_MS = 15_000

export const isOpenMenuChatThread = (status: MenuChatThreadStatus) => status === MenuChatThreadStatus.Open
export const isTenantMenuChatSender = (senderType: MenuChatSenderType) => senderType === MenuChatSenderType.Business
export const menuChatCustomerName = ({ customerName }: MenuChatThread) => customerName?.trim() || MENU_CHAT_GUEST_NAME

/** For badges with little room. */
export const cappedCount = (count: number) => (count > 99 ? '99+' : String(count))

type Topic = Pick<MenuChatThread, 'relatedOrderNo' | 'relatedOrderId'>

export const isOrderRelatedMenuChatThread = ({ relatedOrderNo, relatedOrderId }: Topic) =>
  Boolean(relatedOrderNo?.trim() || relatedOrderId?.trim())
export const menuChatThreadTopicLabel = (thread: Topic) =>
  thread.relatedOrderNo?.trim() || (isOrderRelatedMenuChatThread(thread) ? 'Sipariş' : 'Genel')

export function menuChatThreadSubtitle(thread: MenuChatThread | undefined) {
  const guest = thread?.customerPhone?.trim() || 'QR Menü müşterisi'
  return thread ? `${guest} · ${menuChatThreadTopicLabel(thread)}` : guest
}

const byTime = (a: MenuChatMessage, b: MenuChatMessage) =>
  Date.parse(a.createdAt) - Date.parse(b.createdAt) || (a.id < b.id ? -1 : 1)

/** Sorted by time, the oldest first. */
export const mergeMenuChatMessages = (held: readonly MenuChatMessage[], newer: readonly MenuChatMessage[]) =>
  newer.length > 0 ? mergeById(held, newer).sort(byTime) : held

/** The message after which the next page begins. */
export const nextMenuChatCursor = (cursor: string | null, { lastMessageId }: MenuChatMessagesPage) =>
  lastMessageId || cursor

/** The stored message from the server's answer, or null if the answer can't be read. */
export function readSentMenuChatMessage(message: MenuChatMessage): MenuChatMessage | null {
  return isRecord(message) && typeof message.id === 'string' && typeof message.message === 'string' ? message : null
}

export function validateMenuChatMessage(typed: string) {
  const text = typed.trim()
  const tooLong = text.length > MENU_CHAT_MESSAGE_MAX
  return { text, tooLong, canSend: text !== '' && !tooLong }
}

export const formatMenuChatTime = (iso: string | null | undefined) => formatTime(iso, 'HH:mm', { missing: '' })

/** The hour of today's messages, the day of older ones. */
export function formatMenuChatListTime(iso: string | null | undefined, now = new Date()): string {
  const day = formatTime(iso, 'yyyy-MM-dd', { missing: '' })
  return formatTime(iso, day === toLocalIsoDate(now) ? 'HH:mm' : 'dd.MM', { missing: '' })
}

const PANEL_STATE_KEY = 'menuChatPanelState'

/** Whether the user left the panel open on this computer. */
export const isMenuChatPanelOpenStored = () => readLocal(PANEL_STATE_KEY) === 'open'
export const storeMenuChatPanelOpen = (isOpen: boolean) => writeLocal(PANEL_STATE_KEY, isOpen ? 'open' : 'minimized')
