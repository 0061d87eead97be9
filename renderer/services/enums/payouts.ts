/** The source from which the platform knows the payment service's fee for a payment. */
export enum FeeSource {
  Unknown = 0,
  Statement = 1,
  Administrator = 2,
  NotFoundAfterRefund = 3,
}

/** How money was sent to a seller. */
export enum TransferKind {
  Transfer = 1,
  /** Money that the bank had returned, sent again from the platform's account. */
  Returned = 2,
  SellerCredit = 3,
}

export enum TransferStatus {
  Requested = 0,
  Accepted = 1,
  Rejected = 2,
  Unknown = 3,
  Confirmed = 4,
  Abandoned = 5,
  Failed = 6,
}

/** Entries in the account between a seller and the platform. Positive amounts add to the seller's debt. */
export enum SellerLedgerEntryKind {
  Debt = 1,
  Netting = 2,
  NettingCancelled = 3,
  Manual = 4,
  InstructionDebtCancelled = 5,
  CreditPaid = 6,
  CreditPaymentCancelled = 7,
  DebtReversal = 8,
  LateCredit = 9,
  RefundedPaymentFee = 10,
}

export enum RefundRequestStatus {
  Pending = 0,
  Processing = 1,
  Succeeded = 2,
  Rejected = 3,
  Unknown = 4,
  NeedsAdmin = 5,
  Dismissed = 6,
  Waiting = 7,
}

export enum RefundKind {
  Full = 1,
  Partial = 2,
}

/** Why a customer gets money back. */
export enum RefundSource {
  BusinessCancelled = 1,
  BusinessRejected = 2,
  CustomerCancelled = 3,
  ReturnApproved = 4,
  LatePayment = 5,
  RestaurantTimeout = 6,
  ShopTimeout = 7,
  FleetCancelled = 8,
  Duplicate = 9,
  OrderReduced = 10,
  Sweep = 11,
  Administrator = 12,
  SellerDelay = 13,
}
