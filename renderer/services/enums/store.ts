/** A shopper cancels an order that isn't wanted any more, or returns its goods. */
export enum ReturnRequestType {
  Cancel = 0,
  Return = 1,
}

export enum ReturnRequestStatus {
  Pending = 0,
  Approved = 1,
  Rejected = 2,
  Completed = 3,
  Withdrawn = 4,
}

export const RETURN_REQUEST_STATUS_LABELS = {
  [ReturnRequestStatus.Pending]: 'Beklemede',
  [ReturnRequestStatus.Approved]: 'Onaylandı',
  [ReturnRequestStatus.Rejected]: 'Reddedildi',
  [ReturnRequestStatus.Completed]: 'Tamamlandı',
  [ReturnRequestStatus.Withdrawn]: 'Müşteri İptal Etti',
} satisfies Record<ReturnRequestStatus, string>

/** Status of a shopper's question to the business. Questions to the platform have a `SupportTicketStatus`. */
export enum CustomerTicketStatus {
  Open = 0,
  Answered = 1,
  InProgress = 2,
  Closed = 3,
}

export const CUSTOMER_TICKET_STATUS_LABELS = {
  [CustomerTicketStatus.Open]: 'Açık',
  [CustomerTicketStatus.Answered]: 'Yanıtlandı',
  [CustomerTicketStatus.InProgress]: 'İşlemde',
  [CustomerTicketStatus.Closed]: 'Kapatıldı',
} satisfies Record<CustomerTicketStatus, string>

export enum CustomerTicketPriority {
  Low = 0,
  Normal = 1,
  High = 2,
}

export const CUSTOMER_TICKET_PRIORITY_LABELS = {
  [CustomerTicketPriority.Low]: 'Düşük',
  [CustomerTicketPriority.Normal]: 'Normal',
  [CustomerTicketPriority.High]: 'Yüksek',
} satisfies Record<CustomerTicketPriority, string>

export enum DiscountType {
  Percentage = 0,
  Fixed = 1,
}

/** Where an order was paid by card. */
export enum OrderChannel {
  Shop = 1,
  Dulmaro = 2,
  QrMenu = 3,
}

/** Status of the account to which the platform sends a business's card payments. */
export enum PayoutAccountStatus {
  Pending = 0,
  Approved = 1,
  Rejected = 2,
  Suspended = 3,
}

export enum PayoutAccountType {
  Individual = 1,
  Company = 2,
}

/** Status of a card payment on its way to the business. */
export enum PayoutPaymentStatus {
  AwaitingPayment = 0,
  Held = 1,
  ReadyForTransfer = 2,
  TransferRequested = 3,
  Transferred = 4,
  TransferUnknown = 5,
  TransferReturned = 6,
  OnHold = 7,
  RefundRequired = 8,
  Refunded = 9,
  Failed = 10,
  TransferFailed = 11,
}
