import { createStore } from 'zustand'
import type { BulkRecipientParseResult, OutreachChannel, OutreachTemplate } from '@/services/api/bulkOutreach'
import { keptForSession } from '@/services/keptForSession'
import { forgetTriesWhen, type Tried } from '@/ui/tries'
import { isSame } from '@/utils/mergeEdits'

/** An SMS has a message, an e-mail has a subject and a body. */
const EMPTY_DRAFT = { templateId: '', templateName: '', message: '', subject: '', body: '' }
export type Draft = typeof EMPTY_DRAFT

/** The texts and their recipients, except for the selected businesses. */
export interface Campaign extends Draft {
  file: BulkRecipientParseResult | null
  /** As typed: the highest number of messages to send. */
  maxCount: string
}
const EMPTY_CAMPAIGN: Campaign = { ...EMPTY_DRAFT, file: null, maxCount: '' }

interface KeptCampaign extends Tried {
  campaign: Campaign
  /** True if nothing was changed since the campaign was sent. */
  isSent?: boolean
}
const isEmpty = ({ campaign }: KeptCampaign) => isSame(campaign, EMPTY_CAMPAIGN)

/** The unsent campaign of each channel. It stays while the user looks at another page. */
export const keptCampaign = keptForSession(
  () =>
    forgetTriesWhen(
      isEmpty,
      createStore<KeptCampaign>(() => ({ campaign: EMPTY_CAMPAIGN })),
    ),
  store => {
    const kept = store.getState()
    return !kept.isSent && !isEmpty(kept) && { title: 'Toplu Gönderim', page: '/admin/bulk-outreach' }
  },
)
export const chosenBusinesses = keptForSession(() => createStore<ReadonlySet<string>>(() => new Set()))

/** The texts as the server expects them, both in templates and in campaigns. */
export const textsOf = (channel: OutreachChannel, { message, subject, body }: Draft) =>
  channel === 'sms' ? { message } : { subject, body, isHtml: true }

/** Without a template the texts stay, so that they can be saved as a new one. */
export const withTemplate = (template: OutreachTemplate | undefined): Partial<Draft> =>
  template
    ? {
        templateId: template.id,
        templateName: template.name,
        message: template.message ?? '',
        subject: template.subject ?? '',
        body: template.body ?? '',
      }
    : { templateId: '', templateName: '' }
