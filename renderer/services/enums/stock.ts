/** Below 10 stock comes in, from 10 it goes out. */
export enum StockMovementType {
  Purchase = 1,
  CustomerReturn = 2,
  AdjustmentIn = 3,
  /**
   * Incoming types have the numbers up to 9 to themselves: a new one has to take 4 to 9, or the
   * rule above would count it as outgoing.
   */
  Sale = 10,
  SupplierReturn = 11,
  Waste = 12,
  AdjustmentOut = 13,
  InternalUse = 14,
}

/**
 * `satisfies` makes the compiler demand a label for every movement type. The map for documents
 * below is this same object, so a changed text shows in both places.
 */
export const STOCK_MOVEMENT_TYPE_LABELS = {
  [StockMovementType.Purchase]: 'Satın Alma',
  [StockMovementType.CustomerReturn]: 'Müşteri İadesi',
  [StockMovementType.AdjustmentIn]: 'Düzeltme (+)',
  [StockMovementType.Sale]: 'Satış',
  [StockMovementType.SupplierReturn]: 'Tedarikçi İadesi',
  [StockMovementType.Waste]: 'Fire/Zayi',
  [StockMovementType.AdjustmentOut]: 'Düzeltme (-)',
  [StockMovementType.InternalUse]: 'Dahili Kullanım',
} satisfies Record<StockMovementType, string>

/**
 * Repeats the movement types number for number and adds `Transfer`. The document labels rely on
 * this, because they look up a document's number in the movement labels: 12 finds the text for
 * waste in either enum. Renumbering one enum alone would show a wrong label or none.
 */
export enum StockDocumentType {
  Purchase = 1,
  CustomerReturn = 2,
  AdjustmentIn = 3,
  Sale = 10,
  SupplierReturn = 11,
  Waste = 12,
  AdjustmentOut = 13,
  InternalUse = 14,
  Transfer = 20,
}

/** Transfers have no label. */
export const STOCK_DOCUMENT_TYPE_LABELS: Partial<Record<StockDocumentType, string>> = STOCK_MOVEMENT_TYPE_LABELS

export enum StockDocumentStatus {
  Draft = 0,
  Confirmed = 1,
  Cancelled = 2,
  Returned = 3,
  PartiallyReturned = 4,
}

export const STOCK_DOCUMENT_STATUS_LABELS = {
  [StockDocumentStatus.Draft]: 'Taslak',
  [StockDocumentStatus.Confirmed]: 'Onaylı',
  [StockDocumentStatus.Cancelled]: 'İptal',
  [StockDocumentStatus.Returned]: 'İade Edildi',
  [StockDocumentStatus.PartiallyReturned]: 'Kısmi İade',
} satisfies Record<StockDocumentStatus, string>

/** Where a document was made. */
export enum StockDocumentSourceType {
  Manual = 0,
  Order = 1,
  Till = 2,
}

/** The supplier's decision about a return that a linked buyer started. */
export enum CounterpartyReturnStatus {
  Pending = 0,
  Approved = 1,
  Rejected = 2,
}

export const COUNTERPARTY_RETURN_STATUS_LABELS = {
  [CounterpartyReturnStatus.Pending]: 'Tedarikçi onayı bekleniyor',
  [CounterpartyReturnStatus.Approved]: 'Tedarikçi onayladı',
  [CounterpartyReturnStatus.Rejected]: 'Tedarikçi reddetti',
} satisfies Record<CounterpartyReturnStatus, string>
