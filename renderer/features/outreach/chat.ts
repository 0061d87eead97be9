/*
 * Holds the limits and rules of an outreach chat: whether a link still works, how fetched messages
 * join the shown ones, and which text an error gets. The functions keep no state; callers pass in
 * the lists and use what comes back.
 */
import { createErrorText, type ErrorText, readApiError } from '@/utils/apiErrors'
import { mergeById } from '@/utils/lists'

export const OUTREACH_MESSAGE_MAX = 2000
export const OUTREACH_LINK_TITLE_MAX = 120
export const OUTREACH_WELCOME_MESSAGE_MAX = 1000

export interface ChatMessage {
  id: string
  /** The message's place in its session; it only rises. */
  seq: number
}

interface ChatLink {
  isActive: boolean
  expiresAt?: string | null
}

export function isChatLinkActive({ isActive, expiresAt }: ChatLink, now = Date.now()): boolean {
  // A missing or unreadable date gives NaN and counts as no expiry. A link whose end equals `now`
  // has expired.
  const end = Date.parse(expiresAt ?? '')
  return isActive && (Number.isNaN(end) || end > now)
}

/** Adds the fetched messages. Without a new one the shown list itself comes back, and nothing is drawn again. */
export function mergeChatMessages<T extends ChatMessage>(shown: readonly T[], fetched: readonly T[]): readonly T[] {
  const known = new Set(shown.map(({ id }) => id))
  // Only ids are compared, so changed content of a known message does not show until a new message
  // comes along.
  if (fetched.every(({ id }) => known.has(id))) return shown
  return mergeById(shown, fetched).sort((a, b) => a.seq - b.seq)
}

/**
 * The 0 covers an empty list, for which `Math.max` alone would give -Infinity.
 */
export const maxChatSeq = (messages: readonly ChatMessage[]) => Math.max(0, ...messages.map(({ seq }) => seq))

const textOfCode = createErrorText({
  SESSION_CLOSED: 'Görüşme sonlandırılmış; artık mesaj gönderilemez.',
  SESSION_NOT_FOUND: 'Görüşme bulunamadı.',
  LINK_NOT_FOUND: 'Görüşme linki bulunamadı.',
  EMPTY_MESSAGE: 'Mesaj boş olamaz.',
  MESSAGE_TOO_LONG: `Mesaj en fazla ${OUTREACH_MESSAGE_MAX} karakter olabilir.`,
  RATE_LIMITED: 'Çok fazla istek gönderildi. Lütfen biraz bekleyip tekrar deneyin.',
  FORBIDDEN: 'Bu işlem için yetkiniz yok.',
  TENANT_OUT_OF_SCOPE: 'Seçili işletmelerden en az biri yetki kapsamınız dışında. Listeyi yenileyip tekrar deneyin.',
})

/**
 * An error without a status means that no answer came, so the connection text replaces the
 * caller's fallback.
 */
export const outreachChatErrorMessage: ErrorText = (error, fallback) =>
  textOfCode(error, readApiError(error).status ? fallback : 'Sunucuya ulaşılamadı. İnternet bağlantınızı kontrol edin.')
