/**
 * Defines the codes and Turkish labels for a customer's account entries, installment plans and
 * prepaid packages. A plan and its installments have separate statuses: 2 is Completed for a plan
 * but PartiallyPaid for an installment. All the enums start at 1, so 0 is never a valid value.
 */
export enum CustomerAccountEntryType {
  Charge = 1,
  Payment = 2,
  Refund = 3,
  Adjustment = 4,
  PaymentReversal = 5,
}

export const CUSTOMER_ACCOUNT_ENTRY_TYPE_LABELS = {
  [CustomerAccountEntryType.Charge]: 'Borç',
  [CustomerAccountEntryType.Payment]: 'Ödeme',
  [CustomerAccountEntryType.Refund]: 'İade',
  [CustomerAccountEntryType.Adjustment]: 'Düzeltme',
  [CustomerAccountEntryType.PaymentReversal]: 'Ödeme İptali',
} satisfies Record<CustomerAccountEntryType, string>

/**
 * What the amount of a plan is based on: the whole debt, a chosen amount or particular sales.
 */
export enum InstallmentPlanBasis {
  FullDebt = 1,
  Amount = 2,
  Sales = 3,
}

export const INSTALLMENT_PLAN_BASIS_LABELS = {
  [InstallmentPlanBasis.FullDebt]: 'Tüm Borç',
  [InstallmentPlanBasis.Amount]: 'Tutar Bazlı',
  [InstallmentPlanBasis.Sales]: 'Satış Bazlı',
} satisfies Record<InstallmentPlanBasis, string>

export enum InstallmentPlanStatus {
  Active = 1,
  Completed = 2,
  Cancelled = 3,
}

export const INSTALLMENT_PLAN_STATUS_LABELS = {
  [InstallmentPlanStatus.Active]: 'Aktif',
  [InstallmentPlanStatus.Completed]: 'Tamamlandı',
  [InstallmentPlanStatus.Cancelled]: 'İptal',
} satisfies Record<InstallmentPlanStatus, string>

/**
 * Has no cancelled state; cancelling exists for the plan as a whole, as
 * `InstallmentPlanStatus.Cancelled`.
 */
export enum InstallmentStatus {
  Pending = 1,
  PartiallyPaid = 2,
  Paid = 3,
}

export const INSTALLMENT_STATUS_LABELS = {
  [InstallmentStatus.Pending]: 'Bekliyor',
  [InstallmentStatus.PartiallyPaid]: 'Kısmi',
  [InstallmentStatus.Paid]: 'Ödendi',
} satisfies Record<InstallmentStatus, string>

/**
 * Completed and Expired are separate ends, so a filter for packages no longer in use has to name
 * both, and Cancelled too.
 */
export enum CustomerPackageStatus {
  Active = 1,
  Completed = 2,
  Expired = 3,
  Cancelled = 4,
}

export const CUSTOMER_PACKAGE_STATUS_LABELS = {
  [CustomerPackageStatus.Active]: 'Aktif',
  [CustomerPackageStatus.Completed]: 'Tamamlandi',
  [CustomerPackageStatus.Expired]: 'Suresi Doldu',
  [CustomerPackageStatus.Cancelled]: 'Iptal',
} satisfies Record<CustomerPackageStatus, string>
