/**
 * Defines the codes for carriers, shipments, who pays, and the source, format and size of shipping
 * labels, with the texts shown for them. The default label template builds on these enums: an own
 * template, as PDF, at 100x150 mm, with the QR code, contents and marketplace name switched off.
 * That template is one shared object, so copy it before changing any values, or later templates
 * would start from the changed ones.
 */
export enum CargoProvider {
  Yurtici = 1,
  Aras = 2,
  Mng = 3,
  Ptt = 4,
  Surat = 5,
  Ups = 6,
  Dhl = 7,
  FedEx = 8,
  Tnt = 9,
  Other = 99,
}

export const CARGO_PROVIDER_LABELS = {
  [CargoProvider.Yurtici]: 'Yurtiçi Kargo',
  [CargoProvider.Aras]: 'Aras Kargo',
  [CargoProvider.Mng]: 'MNG Kargo',
  [CargoProvider.Ptt]: 'PTT Kargo',
  [CargoProvider.Surat]: 'Sürat Kargo',
  [CargoProvider.Ups]: 'UPS',
  [CargoProvider.Dhl]: 'DHL',
  [CargoProvider.FedEx]: 'FedEx',
  [CargoProvider.Tnt]: 'TNT',
  [CargoProvider.Other]: 'Diğer',
} satisfies Record<CargoProvider, string>

/**
 * Codes 5 to 7 are outcomes other than delivery, so a test such as `>= Delivered` would also count
 * failed, returned and cancelled shipments.
 */
export enum ShipmentStatus {
  Waiting = 0,
  PickedUp = 1,
  OnTheWay = 2,
  InDelivery = 3,
  Delivered = 4,
  Failed = 5,
  Returned = 6,
  Cancelled = 7,
}

export const SHIPMENT_STATUS_LABELS = {
  [ShipmentStatus.Waiting]: 'Bekliyor',
  [ShipmentStatus.PickedUp]: 'Alındı',
  [ShipmentStatus.OnTheWay]: 'Yolda',
  [ShipmentStatus.InDelivery]: 'Dağıtımda',
  [ShipmentStatus.Delivered]: 'Teslim Edildi',
  [ShipmentStatus.Failed]: 'Başarısız',
  [ShipmentStatus.Returned]: 'İade',
  [ShipmentStatus.Cancelled]: 'İptal',
} satisfies Record<ShipmentStatus, string>

/**
 * Sender and Recipient tell who pays the carrier. Sender is 0, so a truth test would treat it as
 * not set.
 */
export enum ShipmentPaymentType {
  Sender = 0,
  Recipient = 1,
  /** The carrier collects the goods' price at the door. */
  CashOnDelivery = 2,
}

export const SHIPMENT_PAYMENT_TYPE_LABELS = {
  [ShipmentPaymentType.Sender]: 'Gönderici Ödemeli',
  [ShipmentPaymentType.Recipient]: 'Alıcı Ödemeli',
  [ShipmentPaymentType.CashOnDelivery]: 'Kapıda Ödeme',
} satisfies Record<ShipmentPaymentType, string>

/** Where the layout of a label comes from. */
export enum CargoLabelSource {
  /**
   * As 0, this is also the source that a new template starts with.
   */
  OwnTemplate = 0,
  MarketplaceProvided = 1,
}

export const LABEL_SOURCE_LABELS = {
  [CargoLabelSource.OwnTemplate]: 'Kendi Şablonum',
  [CargoLabelSource.MarketplaceProvided]: 'Pazaryeri Etiketi',
} satisfies Record<CargoLabelSource, string>

/**
 * ZPL and ESC/POS are command languages for thermal printers, whereas PDF is a page document, so
 * the output of one format cannot stand in for another.
 */
export enum CargoLabelFormat {
  Pdf = 0,
  ThermalZpl = 1,
  ThermalEscPos = 2,
}

export const LABEL_OUTPUT_FORMAT_LABELS = {
  [CargoLabelFormat.Pdf]: 'PDF',
  [CargoLabelFormat.ThermalZpl]: 'Termal ZPL',
  [CargoLabelFormat.ThermalEscPos]: 'Termal ESC-POS',
} satisfies Record<CargoLabelFormat, string>

/**
 * The codes are only identifiers and do not follow size: A6 (2) is smaller than 100x150 mm (1) in
 * width and height, 105x148 mm against 100x150 mm being close but not equal.
 */
export enum CargoLabelSize {
  Size100x100 = 0,
  Size100x150 = 1,
  A6 = 2,
  A4 = 3,
}

export const LABEL_SIZE_LABELS = {
  [CargoLabelSize.Size100x100]: '100x100 mm',
  [CargoLabelSize.Size100x150]: '100x150 mm',
  [CargoLabelSize.A6]: 'A6',
  [CargoLabelSize.A4]: 'A4',
} satisfies Record<CargoLabelSize, string>

/** Initial values of a new label template. */
export const DEFAULT_LABEL_TEMPLATE = {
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
