import type { LabelTemplate, LabelTemplateInput } from '@/services/api/cargo'
import { DEFAULT_LABEL_TEMPLATE } from '@/services/enums/shipping'

/** What a label may show, as the editor lists it. */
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

/** With the template's id: by it the server knows that it is no new one. */
export const toTemplateValues = (template?: LabelTemplate): LabelTemplateInput & { id?: string } =>
  template
    ? {
        ...template,
        headerText: template.headerText ?? '',
        footerText: template.footerText ?? '',
        logoUrl: template.logoUrl ?? '',
      }
    : DEFAULT_LABEL_TEMPLATE
