import { normalizePhone } from './phones'

/** An address that a browser may be given: what a record holds could also run a script or open a file. */
export function safeHttpUrl(address: string | null | undefined): string | undefined {
  const text = address?.trim() ?? ''
  return /^https?:\/\//i.test(text) && URL.canParse(text) ? text : undefined
}

/** Whether somebody typed a whole web address, fit to stand in a text as it is. */
export const isWebUrl = (text: string) => /^https?:\/\/[^\s<>"']+$/.test(text.trim())

/** Opens a web address beside the program; anything else opens nothing. */
export function openOutside(address: string | null | undefined) {
  const url = safeHttpUrl(address)
  if (url) window.open(url, '_blank', 'noopener,noreferrer')
}

/** A chat in the user's own WhatsApp. Without a number the user picks the chat there. */
export const openWhatsAppChat = (phone: string | null | undefined, text?: string) =>
  openOutside(`https://wa.me/${normalizePhone(phone) ?? ''}${text ? `?text=${encodeURIComponent(text)}` : ''}`)
