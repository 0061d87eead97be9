/** Status of a courier's pay for a period. */
export enum CourierPaymentStatus {
  Pending = 0,
  Approved = 1,
  Paid = 2,
  Failed = 3,
  PartiallyPaid = 4,
}

export const COURIER_PAYMENT_STATUS_LABELS = {
  [CourierPaymentStatus.Pending]: 'Bekliyor',
  [CourierPaymentStatus.Approved]: 'Onaylandı',
  [CourierPaymentStatus.Paid]: 'Ödendi',
  [CourierPaymentStatus.Failed]: 'Başarısız',
  [CourierPaymentStatus.PartiallyPaid]: 'Kısmi Ödendi',
} satisfies Record<CourierPaymentStatus, string>

/** The reason for a line in the couriers' ledger. Lines hold its name; filters and new entries send its number. */
export enum CourierTransactionType {
  CourierPayment = 0,
  PoolCourierFee = 1,
  PlatformCommission = 2,
  VehicleExpense = 3,
  Refund = 4,
  ManualExpense = 5,
  ManualIncome = 6,
}

export const COURIER_TRANSACTION_TYPE_LABELS = {
  [CourierTransactionType.CourierPayment]: 'Kurye Odemesi',
  [CourierTransactionType.PoolCourierFee]: 'Serbest Kurye Ucreti',
  [CourierTransactionType.PlatformCommission]: 'Platform Komisyonu',
  [CourierTransactionType.VehicleExpense]: 'Arac Gideri',
  [CourierTransactionType.Refund]: 'Iade',
  [CourierTransactionType.ManualExpense]: 'Manuel Gider',
  [CourierTransactionType.ManualIncome]: 'Manuel Gelir',
} satisfies Record<CourierTransactionType, string>

export enum CourierTransactionDirection {
  Income = 0,
  Expense = 1,
}

/** Whether a food platform takes orders for the business. */
export enum StoreOpenStatus {
  Unknown = 0,
  Open = 1,
  Closed = 2,
}

export enum PlatformSyncType {
  Sync = 1,
  Order = 3,
  Test = 4,
}
