import { createStore } from 'zustand'
import type { BulkRecipientParseResult, OutreachChannel, OutreachTemplate } from '@/services/api/bulkOutreach'
import { keptForSession } from '@/services/keptForSession'
import { forgetTriesWhen, type Tried } from '@/ui/tries'
import { isSame } from '@/utils/mergeEdits'

/** What is being written. An SMS has a message, an e-mail a subject and a body. */
const EMPTY_DRAFT = { templateId: '', templateName: '', message: '', subject: '', body: '' }
export type Draft = typeof EMPTY_DRAFT

/** With those who are to get it, besides the chosen businesses. */
export interface Campaign extends Draft {
  file: BulkRecipientParseResult | null
  /** The most messages, as typed. */
  maxCount: string
}
const EMPTY_CAMPAIGN: Campaign = { ...EMPTY_DRAFT, file: null, maxCount: '' }

interface KeptCampaign extends Tried {
  campaign: Campaign
  /** Nothing was changed since it was sent. */
  isSent?: boolean
}
const isEmpty = ({ campaign }: KeptCampaign) => isSame(campaign, EMPTY_CAMPAIGN)

/** What is being prepared, by its channel, for whoever looks at another page meanwhile. */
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

/** As the server takes them, for a template and for a send. */
export const textsOf = (channel: OutreachChannel, { message, subject, body }: Draft) =>
  channel === 'sms' ? { message } : { subject, body, isHtml: true }

/** Without a template the texts stay, so that they can be saved as another one. */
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
