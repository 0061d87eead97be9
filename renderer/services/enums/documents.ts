/**
 * Defines the types and statuses of invoices, quotes and orders, with Turkish labels for most of
 * them. Each kind of document numbers its types and statuses in its own way, so values must be
 * converted, not copied, when one document leads to another. `QUOTE_STATUS_TRANSITIONS` adds the
 * one rule about behaviour: which status a user may choose next for a quote.
 */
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

/**
 * The electronic sending of an invoice, apart from its own `InvoiceStatus`. Accepted (3) and
 * Rejected (4) are distinct from the receiver's answers, ApprovedByReceiver (5) and
 * RejectedByReceiver (6), so a check for refusal has to consider both 4 and 6.
 */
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

/**
 * Sale is 1 for a quote, 2 for an order and 0 for an invoice. A sale quote copied into an order by
 * number would become a purchase.
 */
export enum QuoteType {
  Sale = 1,
  Purchase = 2,
}

/**
 * Converted (4) is absent from the targets in `QUOTE_STATUS_TRANSITIONS`, since it is reached by a
 * separate request.
 */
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

/** Quotes number their types the other way round. */
export enum OrderType {
  Purchase = 1,
  Sale = 2,
}

/**
 * Approved is 2 here, not 1 as in `InvoiceStatus`, where 2 means Cancelled.
 */
export enum OrderStatus {
  Draft = 0,
  Pending = 1,
  Approved = 2,
  Rejected = 3,
  Shipped = 4,
  Delivered = 5,
  Invoiced = 6,
  Cancelled = 7,
  Returned = 8,
}

export const ORDER_STATUS_LABELS = {
  [OrderStatus.Draft]: 'Taslak',
  [OrderStatus.Pending]: 'Beklemede',
  [OrderStatus.Approved]: 'Onaylandı',
  [OrderStatus.Rejected]: 'Reddedildi',
  [OrderStatus.Shipped]: 'Gönderildi',
  [OrderStatus.Delivered]: 'Teslim Edildi',
  [OrderStatus.Invoiced]: 'Faturalandı',
  [OrderStatus.Cancelled]: 'İptal Edildi',
  [OrderStatus.Returned]: 'İade Edildi',
} satisfies Record<OrderStatus, string>

/** The statuses to which a user can move a quote from each status. Converting a quote is a separate request. */
export const QUOTE_STATUS_TRANSITIONS: Record<QuoteStatus, readonly QuoteStatus[]> = {
  [QuoteStatus.Draft]: [QuoteStatus.Sent, QuoteStatus.Cancelled],
  [QuoteStatus.Sent]: [QuoteStatus.Accepted, QuoteStatus.Rejected, QuoteStatus.Expired, QuoteStatus.Cancelled],
  [QuoteStatus.Accepted]: [QuoteStatus.Cancelled],
  [QuoteStatus.Rejected]: [],
  [QuoteStatus.Converted]: [],
  [QuoteStatus.Expired]: [],
  [QuoteStatus.Cancelled]: [],
}

/** Status of a request to cancel an invoice between linked businesses. */
export enum CancellationStatus {
  Pending = 0,
  Approved = 1,
  Rejected = 2,
}

/**
 * Describes the request, not the invoice: 'Onaylandı' means that the cancellation was approved.
 */
export const CANCELLATION_STATUS_LABELS = {
  [CancellationStatus.Pending]: 'Bekliyor',
  [CancellationStatus.Approved]: 'Onaylandı',
  [CancellationStatus.Rejected]: 'Reddedildi',
} satisfies Record<CancellationStatus, string>
