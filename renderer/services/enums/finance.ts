export enum CashMovementType {
  Income = 1,
  Expense = 2,
  TransferIn = 3,
  TransferOut = 4,
  CreditCardPayment = 5,
}

export const CASH_MOVEMENT_TYPE_LABELS = {
  [CashMovementType.Income]: 'Gelir',
  [CashMovementType.Expense]: 'Gider',
  [CashMovementType.TransferIn]: 'Transfer Giriş',
  [CashMovementType.TransferOut]: 'Transfer Çıkış',
  [CashMovementType.CreditCardPayment]: 'Kredi Kartı Ödeme',
} satisfies Record<CashMovementType, string>

export enum BankAccountType {
  Current = 1,
  Deposit = 2,
  Investment = 3,
}

export const BANK_ACCOUNT_TYPE_LABELS = {
  [BankAccountType.Current]: 'Vadesiz Hesap',
  [BankAccountType.Deposit]: 'Vadeli Hesap',
  [BankAccountType.Investment]: 'Yatırım Hesabı',
} satisfies Record<BankAccountType, string>

export enum BankMovementType {
  Deposit = 1,
  Withdrawal = 2,
  TransferIn = 3,
  TransferOut = 4,
  BankFee = 5,
  Interest = 6,
  CreditCardPayment = 7,
}

export const BANK_MOVEMENT_TYPE_LABELS = {
  [BankMovementType.Deposit]: 'Para Yatırma',
  [BankMovementType.Withdrawal]: 'Para Çekme',
  [BankMovementType.TransferIn]: 'Transfer Giriş',
  [BankMovementType.TransferOut]: 'Transfer Çıkış',
  [BankMovementType.BankFee]: 'Banka Masrafı',
  [BankMovementType.Interest]: 'Faiz',
  [BankMovementType.CreditCardPayment]: 'Kredi Kartı Ödeme',
} satisfies Record<BankMovementType, string>

export enum CreditCardMovementType {
  Expense = 1,
  Payment = 2,
  Refund = 3,
  Fee = 4,
  Installment = 5,
}

export const CREDIT_CARD_MOVEMENT_TYPE_LABELS = {
  [CreditCardMovementType.Expense]: 'Harcama',
  [CreditCardMovementType.Payment]: 'Ödeme',
  [CreditCardMovementType.Refund]: 'İade',
  [CreditCardMovementType.Fee]: 'Ücret',
  [CreditCardMovementType.Installment]: 'Taksit',
} satisfies Record<CreditCardMovementType, string>

export enum SupplierAccountEntryType {
  Purchase = 1,
  Payment = 2,
  Return = 3,
  Adjustment = 4,
  PaymentReversal = 5,
}

export const SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS = {
  [SupplierAccountEntryType.Purchase]: 'Alış',
  [SupplierAccountEntryType.Payment]: 'Ödeme',
  [SupplierAccountEntryType.Return]: 'İade',
  [SupplierAccountEntryType.Adjustment]: 'Düzeltme',
  [SupplierAccountEntryType.PaymentReversal]: 'Ödeme İptali',
} satisfies Record<SupplierAccountEntryType, string>

export enum LedgerAccountType {
  Asset = 1,
  Liability = 2,
  Equity = 3,
  Revenue = 4,
  Expense = 5,
  Contra = 6,
}

export const LEDGER_ACCOUNT_TYPE_LABELS = {
  [LedgerAccountType.Asset]: 'Varlık',
  [LedgerAccountType.Liability]: 'Yükümlülük',
  [LedgerAccountType.Equity]: 'Özsermaye',
  [LedgerAccountType.Revenue]: 'Gelir',
  [LedgerAccountType.Expense]: 'Gider',
  [LedgerAccountType.Contra]: 'Karşı Hesap',
} satisfies Record<LedgerAccountType, string>

export enum JournalEntryStatus {
  Draft = 0,
  Posted = 1,
  Cancelled = 2,
  Reversed = 3,
}

export const JOURNAL_ENTRY_STATUS_LABELS = {
  [JournalEntryStatus.Draft]: 'Taslak',
  [JournalEntryStatus.Posted]: 'Onaylı',
  [JournalEntryStatus.Cancelled]: 'İptal',
  [JournalEntryStatus.Reversed]: 'İptal Edildi (ters kaydı var)',
} satisfies Record<JournalEntryStatus, string>

export enum ExpenseReceiptStatus {
  Pending = 0,
  Approved = 1,
  Rejected = 2,
}

export const EXPENSE_RECEIPT_STATUS_LABELS = {
  [ExpenseReceiptStatus.Pending]: 'Beklemede',
  [ExpenseReceiptStatus.Approved]: 'Onaylandı',
  [ExpenseReceiptStatus.Rejected]: 'Reddedildi',
} satisfies Record<ExpenseReceiptStatus, string>
