/*
 * Keeps a business's label templates and draws cargo labels from them. drawLabel chooses the
 * format: a picture for marketplace templates, otherwise ZPL, ESC/POS or PDF, which all print the
 * lines from linesOf. The preview draws an unsaved template with a sample shipment, while the
 * shipment route draws a stored shipment. Saving a default template and choosing one both end in
 * onlyDefault, which clears the mark on the others.
 */
import type { LabelPrintPayload } from '@/services/api/cargo'
import {
  CARGO_PROVIDER_LABELS,
  CargoLabelFormat,
  CargoLabelSource,
  CargoProvider,
  DEFAULT_LABEL_TEMPLATE,
  ShipmentPaymentType,
} from '@/services/enums/shipping'
import { formatTime } from '@/utils/dates'
import { formatTlPrice } from '@/utils/money'
import type { Call } from '../../call'
import { feature, post, put } from '../../feature'
import { pdfBytes, pngPicture } from '../../officeFiles'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { resource } from '../../resources'
import { overlay, type RowOf, type Stored, table } from '../../tables'
import { cargoFirms, type Shipment, shipments } from './shipments'

export const labelTemplates = table(DEFAULT_LABEL_TEMPLATE)
type Template = RowOf<typeof labelTemplates>

/** The text of the label, line by line. */
function linesOf(tenant: Tenant, template: Template, shipment: Shipment) {
  // The sender comes from the business's setting for the shipment's carrier. Without such a
  // setting the sender line stays empty and is left out.
  const sender = cargoFirms(tenant).all.find(({ providerType }) => providerType === shipment.providerType)
  const cashOnDelivery = shipment.paymentType === ShipmentPaymentType.CashOnDelivery
  // Each pair holds whether the template shows the line, and its text. The order here is the order
  // on the label.
  const lines: [boolean, string][] = [
    [true, template.headerText],
    [template.showLogo, tenant.name],
    [true, CARGO_PROVIDER_LABELS[shipment.providerType]],
    [template.showBarcode, shipment.trackingNumber],
    [template.showSenderInfo, sender ? `Gönderici: ${sender.senderName} ${sender.senderCity}` : ''],
    [template.showRecipientInfo, `Alıcı: ${shipment.recipientName} ${shipment.recipientPhone}`],
    [template.showRecipientInfo, shipment.recipientAddress],
    [template.showRecipientInfo, `${shipment.recipientDistrict} ${shipment.recipientCity}`.trim()],
    [template.showOrderNumber, shipment.referenceNo ? `Sipariş No: ${shipment.referenceNo}` : ''],
    [template.showMarketplaceName, shipment.marketplaceName],
    [template.showCodAmount && cashOnDelivery, `Kapıda Ödeme: ${formatTlPrice(shipment.codAmount)}`],
    [template.showContent, shipment.contentDescription],
    [template.showWeight && shipment.weight > 0, `${shipment.weight} kg`],
    [template.showDate, formatTime(shipment.shipmentDate, 'dd.MM.yyyy', { zone: 'turkey' })],
    [true, template.footerText],
  ]
  // An empty text is dropped even if its line is switched on, so a shipment without a referenceNo
  // leaves no gap on the label.
  return lines.flatMap(([isShown, text]) => (isShown && text ? [text] : []))
}

function zplOf(lines: readonly string[], { showBarcode, showQrCode }: Template, { trackingNumber }: Shipment) {
  // Lines stand 44 dots apart: the first at 40, the second at 84. The characters ^ and ~ start
  // commands in ZPL, so they become spaces; otherwise a recipient's name could break the label.
  const texts = lines.map((line, index) => `^FO40,${40 + index * 44}^A0N,30^FD${line.replace(/[\^~]/g, ' ')}^FS`)
  // The codes start below the last line. With 10 lines, the last text stands at 436 and the codes
  // at 500.
  const below = 60 + lines.length * 44
  const barcode = showBarcode ? [`^FO40,${below}^BY3^BCN,120,Y^FD${trackingNumber}^FS`] : []
  // Starts at the same height as the barcode but further right, so neither position depends on
  // whether the other code is shown.
  const qrCode = showQrCode ? [`^FO560,${below}^BQN,2,6^FDLA,${trackingNumber}^FS`] : []
  // ^CI28 reads the texts as UTF-8.
  return ['^XA', '^CI28', ...texts, ...barcode, ...qrCode, '^XZ'].join('\n')
}

const base64 = (bytes: Uint8Array) => Buffer.from(bytes).toString('base64')

/**
 * The label in the template's own format. For a marketplace's template, a picture stands for the marketplace's label.
 */
function drawLabel(tenant: Tenant, template: Template, shipment: Shipment): LabelPrintPayload {
  // Checked before the output format, which therefore has no effect on a marketplace's template.
  if (template.source === CargoLabelSource.MarketplaceProvided) {
    // Inside the rows 11 to 109 the value depends only on x, which gives upright bars. 7919 leaves
    // 10 when divided by 11, so columns 1 to 6 get 255, columns 7 to 11 get 0, and the pattern
    // repeats.
    const bars = pngPicture(200, 120, (x, y) => (y > 10 && y < 110 && (x * 7919) % 11 < 5 ? 0 : 255))
    return { format: 'png-base64', content: base64(bars) }
  }
  const lines = linesOf(tenant, template, shipment)
  if (template.outputFormat === CargoLabelFormat.ThermalZpl)
    return { format: 'zpl', content: zplOf(lines, template, shipment) }
  // ESC @ resets the printer and GS V 0 cuts the paper. The empty lines before the cut push the
  // last text out past the blade.
  if (template.outputFormat === CargoLabelFormat.ThermalEscPos)
    return { format: 'escpos-base64', content: base64(Buffer.from(`\x1B@${lines.join('\n')}\n\n\n\x1DV\0`)) }
  // Any other output format ends up here as a PDF.
  return { format: 'pdf-base64', content: base64(pdfBytes(lines)) }
}

function sampleShipment(tenant: Tenant): Shipment {
  // The blank row fills the fields that the sample doesn't name. The sample is paid on delivery
  // and has a weight, so the preview can show those optional lines too.
  const { blank } = shipments(tenant)
  return {
    ...blank,
    id: '',
    providerType: CargoProvider.Yurtici,
    trackingNumber: '10000000001',
    referenceNo: 'SP-1001',
    recipientName: 'Ayşe Örnek',
    recipientPhone: '05320000000',
    recipientAddress: 'Örnek Mah. Deneme Sok. No: 1',
    recipientCity: 'İstanbul',
    recipientDistrict: 'Kadıköy',
    paymentType: ShipmentPaymentType.CashOnDelivery,
    codAmount: 149.9,
    weight: 1.5,
    contentDescription: 'Örnek ürün',
    marketplaceName: 'Trendyol',
    shipmentDate: new Date().toISOString(),
  }
}

/**
 * Compares by identity, so chosen must be the row from the table itself. A copy would match
 * nothing and leave the business without a default.
 */
const onlyDefault = (tenant: Tenant, chosen: Template) => {
  for (const template of labelTemplates(tenant).all) template.isDefault = template === chosen
}

function save({ tenant, body }: Call) {
  const table = labelTemplates(tenant)
  const id = body.text('id', '')
  // A text id means a change, an empty one a new template. The change is laid over a copy, so the
  // stored template stays as it was if the name is refused below.
  const { id: _, ...fields }: Stored<typeof table.blank> = id
    ? overlay({ ...table.get(id) }, table.blank, body.raw)
    : table.draft(body.raw)
  if (!fields.name.trim()) throw invalid('Şablon adı zorunludur')
  const template = id ? table.change(id, fields) : table.add(fields)
  if (template.isDefault) onlyDefault(tenant, template)
  return template
}

// The resource offers no creating or changing of its own. Both go through save, which checks the
// name and keeps the default unique.
feature({
  module: 'cargo',
  routes: [
    resource('/cargo/label-templates', labelTemplates, { shape: 'array', only: ['list', 'read', 'remove'] }),
    post('/cargo/label-templates', save),
    put('/cargo/label-templates/:id/set-default', ({ tenant }, id) =>
      onlyDefault(tenant, labelTemplates(tenant).get(id)),
    ),
    post('/cargo/label-templates/preview', ({ tenant, body }) =>
      drawLabel(tenant, labelTemplates(tenant).draft(body.raw), sampleShipment(tenant)),
    ),
    post('/cargo/shipments/:id/label', ({ tenant, query }, id) => {
      const shipment = shipments(tenant).get(id)
      const templateId = query.get('templateId')
      const table = labelTemplates(tenant)
      // Without a templateId, the label is drawn from a draft with the table's standard values,
      // which is never stored.
      return drawLabel(tenant, templateId ? table.get(templateId) : table.draft({ name: 'Varsayılan' }), shipment)
    }),
  ],
})
