/*
 * Keeps the message templates of each business and turns an approved one into the text that a
 * customer reads. A template starts as pending, and the sync route stands for Meta's approval.
 * Messages take one of two ways: `readTemplateMessage` uses the template named in a request,
 * `paymentLinkTemplate` the one reserved for payment links. Both end in `fill`.
 */
import { WhatsAppTemplateStatus as Status } from '@/services/enums/whatsapp'
import { feature, get, post } from '../../feature'
import type { Fields } from '../../fields'
import type { Tenant } from '../../people'
import { conflict, invalid, Refusal } from '../../refusal'
import { type RowOf, table } from '../../tables'

const STATUS_NAMES = {
  [Status.Pending]: 'Onay Bekliyor',
  [Status.Approved]: 'Onaylandı',
  [Status.Rejected]: 'Reddedildi',
  [Status.Paused]: 'Duraklatıldı',
}

export const whatsAppTemplates = table({
  name: '',
  language: 'tr',
  category: 'UTILITY',
  headerText: null as string | null,
  bodyText: '',
  footerText: null as string | null,
  status: Status.Pending as Status,
  rejectionReason: null as string | null,
  lastSyncedAt: null as string | null,
})
type Template = RowOf<typeof whatsAppTemplates>

/** Template for payment links to customers who may not get free text. */
const PAYMENT_LINK_TEMPLATE = 'odeme_linki'

const view = (template: Template) => ({ ...template, statusName: STATUS_NAMES[template.status] })
const isApproved = ({ status }: Template) => status === Status.Approved

const PLACE = /\{\{\s*(\d+)\s*\}\}/g

/** Fills in a template. Refuses missing values, as Meta does. */
function fill({ bodyText }: Template, values: string[]) {
  // The highest number counts, not how many places there are: "{{1}} {{2}} {{1}}" needs two
  // values. Without places the maximum is 0, so any value is one too many.
  const places = Array.from(bodyText.matchAll(PLACE), ([, number]) => Number(number))
  if (values.length !== Math.max(0, ...places) || values.some(value => !value.trim()))
    throw new Refusal(400, 'Şablon değişkenleri eksik.', 'META_ERROR')
  // Places count from 1, the list from 0.
  return bodyText.replace(PLACE, (_, number) => values[Number(number) - 1] ?? '')
}

/** The text of a template message as the customer reads it. */
export function readTemplateMessage(tenant: Tenant, body: Fields) {
  const [name, language] = [body.text('templateName'), body.text('language')]
  // Name and language together identify a template, so the same name may exist once for each
  // language.
  const template = whatsAppTemplates(tenant).all.find(row => row.name === name && row.language === language)
  if (!template || !isApproved(template)) throw new Refusal(400, 'Şablon onaylı değil.', 'TEMPLATE_NOT_APPROVED')
  return { templateName: name, body: fill(template, body.texts('parameters')) }
}

/** The message for a payment link; undefined when the business has no approved template for it. */
export function paymentLinkTemplate(tenant: Tenant, values: string[]) {
  // Looks for the name only, so the first approved one is used, whatever its language.
  const template = whatsAppTemplates(tenant).all.find(row => row.name === PAYMENT_LINK_TEMPLATE && isApproved(row))
  // `fill` still throws when the number of values doesn't fit the text; undefined means only that
  // no template was found.
  return template && { templateName: template.name, body: fill(template, values) }
}

feature({
  module: 'whatsapp',
  routes: [
    get('/whatsapp/templates', ({ tenant }) => whatsAppTemplates(tenant).all.map(view)),
    post('/whatsapp/templates/sync', ({ tenant }) => {
      for (const template of whatsAppTemplates(tenant).all) {
        // Only pending templates are approved; rejected and paused ones keep their status but get
        // the new sync time.
        if (template.status === Status.Pending) template.status = Status.Approved
        template.lastSyncedAt = new Date().toISOString()
      }
      return whatsAppTemplates(tenant).all.map(view)
    }),
    post('/whatsapp/templates', ({ tenant, body }) => {
      // A status in the request is dropped, so that nobody can create a template that is already
      // approved.
      const { status: _, ...template } = whatsAppTemplates(tenant).draft(body.raw)
      const { name, language } = template
      // "odeme_linki" passes; capitals, spaces, hyphens and Turkish letters don't, nor does an
      // empty name.
      if (!/^[a-z0-9_]+$/.test(name) || !template.bodyText.trim()) throw invalid('Şablon adı veya metni geçersiz.')
      if (whatsAppTemplates(tenant).all.some(row => row.name === name && row.language === language))
        throw conflict('Bu adda bir şablon var.', 'TEMPLATE_ALREADY_EXISTS')
      return view(whatsAppTemplates(tenant).add(template))
    }),
  ],
})
