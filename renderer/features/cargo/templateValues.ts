import type { LabelTemplate, LabelTemplateInput } from '@/services/api/cargo'
import { DEFAULT_LABEL_TEMPLATE } from '@/services/enums/shipping'

/** The parts that a label can show, in the editor's order. */
export const LABEL_CONTENT_OPTIONS = [
  ['showLogo', 'Logo'],
  ['showSenderInfo', 'Gönderici'],
  ['showRecipientInfo', 'Alıcı'],
  ['showBarcode', 'Barkod'],
  ['showQrCode', 'QR Kod'],
  ['showOrderNumber', 'Sipariş No'],
  ['showCodAmount', 'Kapıda Ödeme Tutarı'],
  ['showContent', 'İçerik'],
  ['showWeight', 'Ağırlık'],
  ['showDate', 'Tarih'],
  ['showMarketplaceName', 'Pazaryeri Adı'],
] as const satisfies [keyof LabelTemplateInput, string][]

/** Includes the id of a stored template, by which the server tells it from a new one. */
export const toTemplateValues = (template?: LabelTemplate): LabelTemplateInput & { id?: string } =>
  template
    ? {
        ...template,
        headerText: template.headerText ?? '',
        footerText: template.footerText ?? '',
        logoUrl: template.logoUrl ?? '',
      }
    : DEFAULT_LABEL_TEMPLATE
