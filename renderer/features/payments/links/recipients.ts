import type { PaymentLink } from '@/services/api/paymentLinks'
import { PaymentLinkChannel as Channel } from '@/services/enums/paymentLinks'
import { formatPhoneDisplay, normalizePhone } from '@/utils/phones'

/** An address that the link may go to. The user can't type one. */
export interface Recipient {
  value: string
  source: 'link' | 'customer'
}

interface Contacts {
  link: Pick<PaymentLink, 'customerPhone' | 'customerEmail'>
  /** The customer's record, where the link has one. */
  customer?: { phone?: string | null; email?: string | null }
}

const isEmail = (address: string) => address.includes('@')

/** Gives the same key for different spellings of an address. */
const keyOf = (address: string) =>
  isEmail(address) ? address.toLowerCase() : (normalizePhone(address) ?? address.replace(/\D/g, ''))

/** The link's own address first; the record's only if it is another one. */
export function recipientsOf(channel: Channel, { link, customer }: Contacts): Recipient[] {
  if (channel === Channel.Manual) return []
  const [own, recorded] =
    channel === Channel.Email ? [link.customerEmail, customer?.email] : [link.customerPhone, customer?.phone]
  const found: Recipient[] = [
    { value: own?.trim() ?? '', source: 'link' },
    { value: recorded?.trim() ?? '', source: 'customer' },
  ]
  const keys = found.map(({ value }) => keyOf(value))
  return found.filter((_, index) => keys[index] && keys.indexOf(keys[index]) === index)
}

const SOURCES = { link: 'ödeme linkinde kayıtlı', customer: 'müşteri kaydında kayıtlı' }
export const recipientLabel = ({ value, source }: Recipient) => `${value} (${SOURCES[source]})`

export function formatRecipient(address: string | null | undefined): string {
  const text = address?.trim()
  if (!text) return '-'
  return isEmail(text) ? text : formatPhoneDisplay(text)
}

/** Whether the history shows the chosen number in another format, so that it looks like another recipient. */
export function isOtherFormOfPhone(shown: string | null | undefined, chosen: string): boolean {
  const text = shown?.trim() ?? ''
  if (isEmail(text) || isEmail(chosen) || text === chosen) return false
  const number = normalizePhone(text)
  return number !== null && number === normalizePhone(chosen)
}
