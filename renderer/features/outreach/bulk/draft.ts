import type { OutreachChannel, OutreachTemplate } from '@/services/api/bulkOutreach'

/** What is being written. An SMS has a message, an e-mail a subject and a body. */
export const EMPTY_DRAFT = { templateId: '', templateName: '', message: '', subject: '', body: '' }
export type Draft = typeof EMPTY_DRAFT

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
