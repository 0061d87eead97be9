import type { BulkRecipientParseResult, OutreachChannel, OutreachTenantRecipient } from '@/services/api/bulkOutreach'
import { TenantStatus } from '@/services/enums/users'
import { phoneContains } from '@/utils/phones'
import { turkishLowerCase } from '@/utils/text'

interface RecipientFilter {
  search: string
  onlyActive: boolean
  onlyWithContact: boolean
  channel: OutreachChannel
}

type Reachable = Pick<OutreachTenantRecipient, 'hasValidPhone' | 'hasValidEmail'>

export const hasChannelContact = (recipient: Reachable, channel: OutreachChannel) =>
  channel === 'sms' ? recipient.hasValidPhone : recipient.hasValidEmail

/** Caches the texts to search: each typed letter searches thousands of businesses, and Turkish lower case is slow. */
const searchTexts = new WeakMap<OutreachTenantRecipient, string>()

function searchTextOf(recipient: OutreachTenantRecipient): string {
  const { name, city, email } = recipient
  const text = searchTexts.get(recipient) ?? turkishLowerCase([name, city, email].join('\n'))
  searchTexts.set(recipient, text)
  return text
}

export function filterOutreachRecipients(
  recipients: readonly OutreachTenantRecipient[],
  { search, onlyActive, onlyWithContact, channel }: RecipientFilter,
): OutreachTenantRecipient[] {
  const wanted = turkishLowerCase(search)
  return recipients.filter(
    recipient =>
      (!onlyActive || recipient.status === TenantStatus.Active) &&
      (!onlyWithContact || hasChannelContact(recipient, channel)) &&
      (searchTextOf(recipient).includes(wanted) || phoneContains(recipient.phone, search)),
  )
}

/** Selected businesses that the channel reaches, in the order of the list. */
export const selectedReachableTenantIds = (
  recipients: readonly OutreachTenantRecipient[],
  selected: ReadonlySet<string>,
  channel: OutreachChannel,
) =>
  recipients
    .filter(recipient => selected.has(recipient.tenantId) && hasChannelContact(recipient, channel))
    .map(({ tenantId }) => tenantId)

const CONTACT_OF = { sms: 'phone', email: 'email' } as const

/** Recipients in the file that the channel reaches. */
export const fileRecipients = (file: BulkRecipientParseResult | null, channel: OutreachChannel) =>
  file?.recipients.filter(recipient => recipient[CONTACT_OF[channel]]) ?? []

/** "Ayşe Yılmaz — 0532 123 45 67" */
export const describeRecipient = (
  recipient: BulkRecipientParseResult['recipients'][number],
  channel: OutreachChannel,
) => [recipient.name, recipient[CONTACT_OF[channel]]].filter(Boolean).join(' — ')

const NAME_MAX = 200

export const namesTruncatedText = (count: number | undefined) =>
  count && count >= 1 && Number.isFinite(count)
    ? `${Math.floor(count)} alıcı adı ${NAME_MAX} karaktere kırpıldı`
    : undefined

/**
 * The highest number of messages to send. An empty field means no limit; an invalid number must not, so it is an error.
 */
export function readMaxCount(typed: string): { max?: number; error?: string } {
  const text = typed.trim()
  if (text === '') return {}
  const max = Number(text)
  return /^\d+$/.test(text) && max >= 1 && Number.isSafeInteger(max)
    ? { max }
    : { error: 'Yalnızca rakamlardan oluşan, 1 veya daha büyük bir sayı girin.' }
}
