import { TenantStatus } from '@/services/enums/users'
import { turkishLowerCase } from '@/utils/text'
import type { OutreachChannel } from './queryKeys'

/** A registered business that messages can be sent to. */
export interface OutreachRecipient {
  tenantId: string
  name: string
  city?: string | null
  phone?: string | null
  email?: string | null
  status: TenantStatus
  hasValidPhone: boolean
  hasValidEmail: boolean
}

interface RecipientFilter {
  search: string
  onlyActive: boolean
  onlyWithContact: boolean
  channel: OutreachChannel
}

export const hasChannelContact = (recipient: OutreachRecipient, channel: OutreachChannel) =>
  channel === 'sms' ? recipient.hasValidPhone : recipient.hasValidEmail

export function filterOutreachRecipients(
  recipients: readonly OutreachRecipient[],
  { search, onlyActive, onlyWithContact, channel }: RecipientFilter,
): OutreachRecipient[] {
  const wanted = turkishLowerCase(search)
  return recipients.filter(
    recipient =>
      (!onlyActive || recipient.status === TenantStatus.Active) &&
      (!onlyWithContact || hasChannelContact(recipient, channel)) &&
      [recipient.name, recipient.city, recipient.phone, recipient.email].some(text =>
        turkishLowerCase(text ?? '').includes(wanted),
      ),
  )
}

/** Whom a message reaches of those that were chosen, in the order of the list. */
export const selectedReachableTenantIds = (
  recipients: readonly OutreachRecipient[],
  selected: ReadonlySet<string>,
  channel: OutreachChannel,
) =>
  recipients
    .filter(recipient => selected.has(recipient.tenantId) && hasChannelContact(recipient, channel))
    .map(({ tenantId }) => tenantId)
