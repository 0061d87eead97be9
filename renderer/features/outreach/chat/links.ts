import type { OutreachChatLink } from '@/services/api/outreachChat'
import { dateTimeInputToIso, parseServerTimestamp } from '@/utils/dates'
import { sanitizeMultiLine, sanitizeSingleLine } from '@/utils/text'

export const OUTREACH_LINK_TITLE_MAX = 120
export const OUTREACH_WELCOME_MESSAGE_MAX = 1000

export function isChatLinkActive(
  { isActive, expiresAt }: Pick<OutreachChatLink, 'isActive' | 'expiresAt'>,
  now = Date.now(),
): boolean {
  const end = parseServerTimestamp(expiresAt)
  return isActive && (!end || end.getTime() > now)
}

export interface LinkForm {
  title: string
  welcomeMessage: string
  /** In the format of a date and time field. "" for a link without an end. */
  expiresAt: string
  isActive: boolean
}

/** The error in a link's form, if any. A link that is switched off may keep an end in the past. */
export function validateOutreachLinkForm(
  { title, welcomeMessage, expiresAt, isActive }: LinkForm,
  now = Date.now(),
): string | undefined {
  const shownTitle = sanitizeSingleLine(title)
  if (!shownTitle) return 'Başlık girin.'
  if (shownTitle.length > OUTREACH_LINK_TITLE_MAX)
    return `Başlık en fazla ${OUTREACH_LINK_TITLE_MAX} karakter olabilir.`
  if (sanitizeMultiLine(welcomeMessage).length > OUTREACH_WELCOME_MESSAGE_MAX)
    return `Karşılama mesajı en fazla ${OUTREACH_WELCOME_MESSAGE_MAX} karakter olabilir.`
  if (!expiresAt.trim()) return
  const end = dateTimeInputToIso(expiresAt)
  if (!end) return 'Geçerli bir bitiş tarihi seçin.'
  if (isActive && Date.parse(end) <= now) return 'Bitiş tarihi gelecekte olmalıdır.'
}

export const linkRequest = ({ title, welcomeMessage, expiresAt }: LinkForm) => ({
  title: title.trim(),
  welcomeMessage: welcomeMessage.trim() || null,
  expiresAt: dateTimeInputToIso(expiresAt),
})
