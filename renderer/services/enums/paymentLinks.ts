/**
 * Defines the codes for a payment link's status, the record it belongs to and the channel it is
 * sent through, with Turkish labels for each. In all three enums the first member is 0, so compare
 * with members instead of testing for truth.
 */
export enum PaymentLinkStatus {
  Pending = 0,
  Paid = 1,
  Expired = 2,
  Cancelled = 3,
  Failed = 4,
  UnderReview = 5,
}

/**
 * The UnderReview text also gives the reason for the review, an incomplete payment.
 */
export const PAYMENT_LINK_STATUS_LABELS = {
  [PaymentLinkStatus.Pending]: 'Bekliyor',
  [PaymentLinkStatus.Paid]: 'Ödendi',
  [PaymentLinkStatus.Expired]: 'Süresi Doldu',
  [PaymentLinkStatus.Cancelled]: 'İptal Edildi',
  [PaymentLinkStatus.Failed]: 'Başarısız',
  [PaymentLinkStatus.UnderReview]: 'İncelemede (eksik ödeme)',
} satisfies Record<PaymentLinkStatus, string>

/**
 * None is a real choice with its own label: the link stands alone and is tied to no record.
 */
export enum PaymentLinkRelatedType {
  None = 0,
  Invoice = 1,
  PosSale = 2,
  Appointment = 3,
  CustomerAccount = 4,
  RestoOrder = 5,
}

export const PAYMENT_LINK_RELATED_TYPE_LABELS = {
  [PaymentLinkRelatedType.None]: 'Serbest (kayıt bağlama)',
  [PaymentLinkRelatedType.Invoice]: 'Fatura',
  [PaymentLinkRelatedType.PosSale]: 'POS Satışı',
  [PaymentLinkRelatedType.Appointment]: 'Randevu',
  [PaymentLinkRelatedType.CustomerAccount]: 'Cari Hesap',
  [PaymentLinkRelatedType.RestoOrder]: 'Restoran Siparişi',
} satisfies Record<PaymentLinkRelatedType, string>

export enum PaymentLinkChannel {
  Sms = 0,
  Email = 1,
  WhatsApp = 2,
  Manual = 3,
}

export const PAYMENT_LINK_CHANNEL_LABELS = {
  [PaymentLinkChannel.Sms]: 'SMS',
  [PaymentLinkChannel.Email]: 'E-posta',
  [PaymentLinkChannel.WhatsApp]: 'WhatsApp',
  [PaymentLinkChannel.Manual]: 'Manuel',
} satisfies Record<PaymentLinkChannel, string>
