import { normalizePhone } from './phones'

/** Undefined unless it is an HTTP address: an address from a record could also run a script or open a file. */
export function safeHttpUrl(address: string | null | undefined): string | undefined {
  const text = address?.trim() ?? ''
  return /^https?:\/\//i.test(text) && URL.canParse(text) ? text : undefined
}

/** Whether the text is one complete web address that can be put into other text unchanged. */
export const isWebUrl = (text: string) => /^https?:\/\/[^\s<>"']+$/.test(text.trim())

/** Opens a web address outside the program. Does nothing for any other text. */
export function openOutside(address: string | null | undefined) {
  const url = safeHttpUrl(address)
  if (url) window.open(url, '_blank', 'noopener,noreferrer')
}

/** Opens a chat in the user's own WhatsApp. Without a number, the user picks the chat there. */
export const openWhatsAppChat = (phone: string | null | undefined, text?: string) =>
  openOutside(`https://wa.me/${normalizePhone(phone) ?? ''}${text ? `?text=${encodeURIComponent(text)}` : ''}`)
