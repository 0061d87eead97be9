import type { LabelTemplate, LabelTemplateInput } from '@/services/api/cargo'
import { CargoLabelFormat, CargoLabelSize, CargoLabelSource } from '@/services/enums/shipping'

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

export const DEFAULT_LABEL_TEMPLATE: LabelTemplateInput = {
  name: '',
  isDefault: false,
  source: CargoLabelSource.OwnTemplate,
  outputFormat: CargoLabelFormat.Pdf,
  size: CargoLabelSize.Size100x150,
  showLogo: true,
  showSenderInfo: true,
  showRecipientInfo: true,
  showBarcode: true,
  showQrCode: false,
  showOrderNumber: true,
  showCodAmount: true,
  showContent: false,
  showWeight: true,
  showDate: true,
  showMarketplaceName: false,
  headerText: '',
  footerText: '',
  logoUrl: '',
}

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
