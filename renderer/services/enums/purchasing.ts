/** Progress of a request for offers. Only the server changes it. */
export enum QuoteRequestStatus {
  Draft = 0,
  Collecting = 1,
  Collected = 2,
  /**
   * Kept apart from SaleQuoted, as the labels show: this one means a purchase quote was created,
   * the other a sale quote.
   */
  PurchaseQuoted = 3,
  Converted = 4,
  Cancelled = 5,
  /**
   * The numbers are no ranking: SaleQuoted is 6, above Cancelled at 5, so comparing statuses with
   * < or > gives wrong groups.
   */
  SaleQuoted = 6,
}

export const QUOTE_REQUEST_STATUS_LABELS = {
  [QuoteRequestStatus.Draft]: 'Taslak',
  [QuoteRequestStatus.Collecting]: 'Teklif Toplanıyor',
  [QuoteRequestStatus.Collected]: 'Teklifler Toplandı',
  [QuoteRequestStatus.PurchaseQuoted]: 'Alış Teklifi Oluşturuldu',
  [QuoteRequestStatus.Converted]: 'Dönüştürüldü',
  [QuoteRequestStatus.Cancelled]: 'İptal',
  [QuoteRequestStatus.SaleQuoted]: 'Satış Teklifi Oluşturuldu',
} satisfies Record<QuoteRequestStatus, string>

/** Status of one supplier's offer. */
export enum SupplierQuoteStatus {
  Waiting = 0,
  Sent = 1,
  Received = 2,
  Selected = 3,
  Rejected = 4,
}

/**
 * Received means that the supplier's offer has come in; Selected and Rejected tell what was
 * decided about it.
 */
export const SUPPLIER_QUOTE_STATUS_LABELS = {
  [SupplierQuoteStatus.Waiting]: 'Bekliyor',
  [SupplierQuoteStatus.Sent]: 'Gönderildi',
  [SupplierQuoteStatus.Received]: 'Teklif Alındı',
  [SupplierQuoteStatus.Selected]: 'Seçildi',
  [SupplierQuoteStatus.Rejected]: 'Reddedildi',
} satisfies Record<SupplierQuoteStatus, string>
