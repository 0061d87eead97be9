import { isRecord } from '@/utils/foreignData'

/** The fields of "RestoAlert" that are read as text. Which ones an event has depends on its type. */
type TextField =
  | 'id'
  | 'title'
  | 'body'
  | 'callId'
  | 'zoneName'
  | 'tableName'
  | 'tableId'
  | 'orderId'
  | 'orderNo'
  | 'createdByUserId'
  | 'qrOrderId'
  | 'mode'
  | 'kitchenPrintState'
  | 'platformLabel'
  | 'customerName'
  | 'totalAmount'
  | 'lineCount'
  | 'threadId'
  | 'preview'

/** Something has happened at the tables, in the kitchen, in the online shop or in a chat. */
export interface RestoAlert {
  type: string
  /** Empty when the field is missing. */
  text: (field: TextField) => string
  /** The event as it came. */
  payload: Record<string, unknown>
}

/** Empty for any other type. Numbers count as text, because the server sends identifiers either way. */
export const trimmedText = (value: unknown) =>
  typeof value === 'string' || typeof value === 'number' ? String(value).trim() : ''

export const readRestoAlert = (payload: unknown): RestoAlert | null =>
  isRecord(payload) && typeof payload.type === 'string'
    ? { type: payload.type, text: field => trimmedText(payload[field]), payload }
    : null

/** A guest has written in the menu's chat. */
export const isMenuChatAlert = (payload: unknown): payload is { type: 'menu_chat'; threadId: string } =>
  isRecord(payload) && payload.type === 'menu_chat' && typeof payload.threadId === 'string' && payload.threadId !== ''

/** A customer has written over WhatsApp. */
export interface WhatsAppMessageReceivedEvent {
  conversationId: string
  createdAt: string
  unreadCount?: number
  customerWindowExpiresAt?: string
}

export function readWhatsAppMessage(payload: unknown): WhatsAppMessageReceivedEvent | null {
  if (!isRecord(payload)) return null
  const { conversationId, createdAt, unreadCount, customerWindowExpiresAt } = payload
  if (typeof conversationId !== 'string' || typeof createdAt !== 'string') return null
  return {
    conversationId,
    createdAt,
    unreadCount: typeof unreadCount === 'number' ? unreadCount : undefined,
    customerWindowExpiresAt: typeof customerWindowExpiresAt === 'string' ? customerWindowExpiresAt : undefined,
  }
}
