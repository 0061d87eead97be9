export enum InvoiceType {
  Sale = 0,
  Purchase = 1,
  SaleReturn = 2,
  PurchaseReturn = 3,
}

export const INVOICE_TYPE_LABELS = {
  [InvoiceType.Sale]: 'Satış',
  [InvoiceType.Purchase]: 'Alış',
  [InvoiceType.SaleReturn]: 'Satış İade',
  [InvoiceType.PurchaseReturn]: 'Alış İade',
} satisfies Record<InvoiceType, string>

export enum InvoiceStatus {
  Draft = 0,
  Approved = 1,
  Cancelled = 2,
  Returned = 3,
}

export const INVOICE_STATUS_LABELS = {
  [InvoiceStatus.Draft]: 'Taslak',
  [InvoiceStatus.Approved]: 'Onaylı',
  [InvoiceStatus.Cancelled]: 'İptal',
  [InvoiceStatus.Returned]: 'İade Edildi',
} satisfies Record<InvoiceStatus, string>

export enum EInvoiceStatus {
  NotSent = 0,
  Sending = 1,
  Sent = 2,
  Accepted = 3,
  Rejected = 4,
  ApprovedByReceiver = 5,
  RejectedByReceiver = 6,
  Cancelled = 7,
  Error = 8,
  Archived = 9,
  SendFailed = 10,
  Processing = 11,
  WaitingResponse = 12,
}

export enum QuoteType {
  Sale = 1,
  Purchase = 2,
}

export enum QuoteStatus {
  Draft = 0,
  Sent = 1,
  Accepted = 2,
  Rejected = 3,
  Converted = 4,
  Expired = 5,
  Cancelled = 6,
}

export const QUOTE_STATUS_LABELS = {
  [QuoteStatus.Draft]: 'Taslak',
  [QuoteStatus.Sent]: 'Gönderildi',
  [QuoteStatus.Accepted]: 'Kabul Edildi',
  [QuoteStatus.Rejected]: 'Reddedildi',
  [QuoteStatus.Converted]: 'Siparişe Dönüştürüldü',
  [QuoteStatus.Expired]: 'Süresi Doldu',
  [QuoteStatus.Cancelled]: 'İptal',
} satisfies Record<QuoteStatus, string>
