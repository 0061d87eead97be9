import type { Campaign } from '@/services/api/campaigns'
import type { CampaignNotificationResult } from '@/services/api/notifications'
import { formatTime } from '@/utils/dates'
import { parseJson } from '@/utils/foreignData'
import { formatTlPlain } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'

interface Named {
  id: string
  name: string
}

export interface CampaignTexts {
  message: string
  emailSubject: string
  emailBody: string
}

export const NO_TEXTS: CampaignTexts = { message: '', emailSubject: '', emailBody: '' }

/** "Saç boyama, Fön" for the ids in a JSON text. Unknown ids are skipped; any other text gives "". */
function namesOf(ids: string | null | undefined, known: readonly Named[]) {
  const wanted = parseJson(ids ?? '')
  if (!Array.isArray(wanted)) return ''
  return wanted.flatMap(id => known.find(one => one.id === id)?.name ?? []).join(', ')
}

/** If a campaign has both, the percentage is shown. */
export function discountText({ discountPercentage, discountAmount }: Campaign) {
  if (discountPercentage && discountPercentage > 0) return `${formatPercent(discountPercentage)} indirim`
  return discountAmount && discountAmount > 0 ? `${formatTlPlain(discountAmount)} indirim` : ''
}

export const campaignDates = ({ startDate, endDate }: Campaign) =>
  startDate && endDate ? [startDate, endDate].map(date => formatTime(date, 'dd.MM.yyyy')).join(' - ') : ''

const labelled = (label: string, text: string) => text && `${label}: ${text}`

/** The texts that a campaign is announced with, unless the user edits them. */
export function composeCampaignMessage(
  campaign: Campaign,
  services: readonly Named[],
  products: readonly Named[],
): CampaignTexts {
  const discount = discountText(campaign)
  const text = [
    campaign.title,
    campaign.message,
    discount && `${discount}!`,
    labelled('Hizmetler', namesOf(campaign.targetServices, services)),
    labelled('Urunler', namesOf(campaign.targetProducts, products)),
    labelled('Kampanya tarihleri', campaignDates(campaign)),
  ]
    .filter(Boolean)
    .join('\n\n')
  return { message: text, emailSubject: `Kampanya: ${campaign.title}`, emailBody: text }
}

/** Tells the numbers of sent and failed messages, and whether that is a success. The server may send no result. */
export function describeCampaignResult(answer: CampaignNotificationResult | undefined) {
  const { smsSentCount = 0, smsFailedCount = 0, emailSentCount = 0, emailFailedCount = 0 } = answer || {}
  const counts = [
    [smsSentCount, 'SMS gonderildi'],
    [smsFailedCount, 'SMS basarisiz'],
    [emailSentCount, 'Email gonderildi'],
    [emailFailedCount, 'Email basarisiz'],
  ] as const
  const told = counts.filter(([count]) => count > 0)
  return {
    text: told.map(([count, what]) => `${count} ${what}`).join(', ') || 'Kampanya bildirimi gonderildi!',
    isSuccess: told.length === 0 || smsSentCount + emailSentCount > 0,
  }
}
