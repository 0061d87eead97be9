/**
 * Defines the codes and Turkish labels for money and bookkeeping: cash, bank and card movements,
 * supplier and staff accounts, cheques and notes, ledger accounts, journal entries and the
 * activity log. Similar enums look alike but don't share their numbers, so each value must be read
 * with its own enum and label table. The `satisfies` checks make a missing label a compile error,
 * while expense types are only suggested texts and have no code.
 */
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

/**
 * The kind of account, not of movement: Deposit is 2 here and means a time deposit, while
 * `BankMovementType.Deposit` is 1 and means money paid in.
 */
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

/**
 * TransferIn (3) and TransferOut (4) agree with `CashMovementType`, but CreditCardPayment is 7
 * here and 5 there. Read as a bank movement, a cash 5 would turn into a bank fee.
 */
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

/**
 * Movements on the card itself. Payment (2) pays off the card, so it is the other side of a
 * CreditCardPayment in the cash or bank enum, while Expense (1) is spending with it.
 */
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

/**
 * Mirrors `CustomerAccountEntryType` number for number, with Purchase in place of Charge and
 * Return in place of Refund. The labels for 1 differ, 'Alış' here and 'Borç' there, so the tables
 * still can't be swapped.
 */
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

/**
 * The accounting nature of an account. `AccountGroup` sorts accounts in another way, with other
 * numbers: Equity is 3 here and 5 there, and Liability (2) is split there into short term (3) and
 * long term (4).
 */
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

/**
 * Cancelled and Reversed are separate: a reversed entry has a counter entry.
 */
export enum JournalEntryStatus {
  Draft = 0,
  Posted = 1,
  Cancelled = 2,
  Reversed = 3,
}

/**
 * The label for Reversed mentions the counter entry because 'İptal' alone would look the same as
 * Cancelled. Posted is shown as 'Onaylı', approved.
 */
export const JOURNAL_ENTRY_STATUS_LABELS = {
  [JournalEntryStatus.Draft]: 'Taslak',
  [JournalEntryStatus.Posted]: 'Onaylı',
  [JournalEntryStatus.Cancelled]: 'İptal',
  [JournalEntryStatus.Reversed]: 'İptal Edildi (ters kaydı var)',
} satisfies Record<JournalEntryStatus, string>

/**
 * Pending is 0, so a truthiness test would treat a receipt awaiting a decision as one without a
 * status.
 */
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

/** Direction of cheques and promissory notes. */
export enum PaperDirection {
  /**
   * Paper that the business holds from someone else, as opposed to Given, which it has issued and
   * has to pay.
   */
  Received = 1,
  Given = 2,
}

/**
 * One enum serves both directions. Collected (3) fits a received cheque and Paid (6) one that was
 * given, so settled cheques are found by testing for both.
 */
export enum ChequeStatus {
  Portfolio = 1,
  InBank = 2,
  Collected = 3,
  Endorsed = 4,
  Returned = 5,
  Paid = 6,
  Cancelled = 7,
}

/**
 * Returned is labelled 'Karşılıksız', which means that the cheque was not covered, not merely that
 * it was handed back.
 */
export const CHEQUE_STATUS_LABELS = {
  [ChequeStatus.Portfolio]: 'Portföyde',
  [ChequeStatus.InBank]: 'Bankada',
  [ChequeStatus.Collected]: 'Tahsil Edildi',
  [ChequeStatus.Endorsed]: 'Ciro Edildi',
  [ChequeStatus.Returned]: 'Karşılıksız',
  [ChequeStatus.Paid]: 'Ödendi',
  [ChequeStatus.Cancelled]: 'İptal',
} satisfies Record<ChequeStatus, string>

/** Numbered differently from `ChequeStatus`: a note is never in the bank. */
export enum PromissoryNoteStatus {
  /**
   * Only Portfolio has the same number as for cheques. Without InBank the following members move
   * down by one: Collected is 2 instead of 3, and Paid is 5 instead of 6. A note's 2 looked up in
   * `CHEQUE_STATUS_LABELS` would read 'Bankada'.
   */
  Portfolio = 1,
  Collected = 2,
  Endorsed = 3,
  Protested = 4,
  Paid = 5,
  Cancelled = 6,
}

/**
 * Protested takes the place that Returned has for cheques, the state of a paper that was not
 * honoured.
 */
export const PROMISSORY_NOTE_STATUS_LABELS = {
  [PromissoryNoteStatus.Portfolio]: 'Portföyde',
  [PromissoryNoteStatus.Collected]: 'Tahsil Edildi',
  [PromissoryNoteStatus.Endorsed]: 'Ciro Edildi',
  [PromissoryNoteStatus.Protested]: 'Protesto',
  [PromissoryNoteStatus.Paid]: 'Ödendi',
  [PromissoryNoteStatus.Cancelled]: 'İptal',
} satisfies Record<PromissoryNoteStatus, string>

/**
 * Names read from source to target, so CashToBank (2) takes money out of a cash account and puts
 * it into a bank account. The target decides which kind of account has to be chosen on the
 * receiving side.
 */
export enum TransferType {
  CashToCash = 1,
  CashToBank = 2,
  BankToCash = 3,
  BankToBank = 4,
}

/**
 * ExpensePayment (1) and ExpenseReceipt (7) are different entries: a payment for expenses and the
 * receipt that documents one. Advance (3) and Repayment (4) are likewise separate, so a balance
 * has to take both into account.
 */
export enum StaffAccountTransactionType {
  ExpensePayment = 1,
  Salary = 2,
  Advance = 3,
  Repayment = 4,
  Bonus = 5,
  Deduction = 6,
  ExpenseReceipt = 7,
  PosSale = 8,
  RestoSale = 9,
}

export const STAFF_ACCOUNT_TRANSACTION_TYPE_LABELS = {
  [StaffAccountTransactionType.ExpensePayment]: 'Gider Ödemesi',
  [StaffAccountTransactionType.Salary]: 'Maaş Ödemesi',
  [StaffAccountTransactionType.Advance]: 'Avans',
  [StaffAccountTransactionType.Repayment]: 'Geri Ödeme',
  [StaffAccountTransactionType.Bonus]: 'Prim/Bonus',
  [StaffAccountTransactionType.Deduction]: 'Kesinti',
  [StaffAccountTransactionType.ExpenseReceipt]: 'Gider Fişi',
  [StaffAccountTransactionType.PosSale]: 'POS Satışı',
  [StaffAccountTransactionType.RestoSale]: 'Resto Satışı',
} satisfies Record<StaffAccountTransactionType, string>

/** Suggested purposes of an expense. Any other text is a valid type too. */
export const EXPENSE_RECEIPT_TYPES = [
  'Yakıt',
  'Malzeme',
  'Kira',
  'Bakım',
  'Ofis',
  'Vergi',
  'Sigorta',
  'Fatura',
  'Yemek',
  'Ulaşım',
  'Diğer',
] as const

/** The block of the chart of accounts to which an account belongs. */
export enum AccountGroup {
  /**
   * Unknown is 0, so here a truthiness test does tell whether a group has been determined.
   */
  Unknown = 0,
  /**
   * From here to 7 the numbers equal the main classes of the Turkish uniform chart of accounts,
   * which are the first digits of its account codes. Account 100, for example, belongs to class 1,
   * current assets.
   */
  CurrentAssets = 1,
  FixedAssets = 2,
  ShortTermLiabilities = 3,
  LongTermLiabilities = 4,
  Equity = 5,
  Income = 6,
  Costs = 7,
}

/**
 * Income is shown as 'Gelir Tablosu', the income statement, because that class holds expense
 * accounts as well as revenue accounts.
 */
export const ACCOUNT_GROUP_LABELS = {
  [AccountGroup.Unknown]: 'Belirlenmemiş',
  [AccountGroup.CurrentAssets]: 'Dönen Varlıklar',
  [AccountGroup.FixedAssets]: 'Duran Varlıklar',
  [AccountGroup.ShortTermLiabilities]: 'Kısa Vadeli Y.K.',
  [AccountGroup.LongTermLiabilities]: 'Uzun Vadeli Y.K.',
  [AccountGroup.Equity]: 'Öz Kaynaklar',
  [AccountGroup.Income]: 'Gelir Tablosu',
  [AccountGroup.Costs]: 'Maliyet Hesapları',
} satisfies Record<AccountGroup, string>

/** The kind of transaction that a journal entry records. */
export enum JournalEntrySourceType {
  /**
   * General is 0, the value for an entry tied to no particular kind of transaction.
   */
  General = 0,
  /**
   * The four invoice kinds come in the order of `InvoiceType` but one higher: Sale is 0 there and
   * 1 here, PurchaseReturn is 3 there and 4 here.
   */
  SaleInvoice = 1,
  PurchaseInvoice = 2,
  SaleReturn = 3,
  PurchaseReturn = 4,
  CustomerPayment = 5,
  SupplierPayment = 6,
  Cash = 7,
  Bank = 8,
  Cheque = 9,
  PromissoryNote = 10,
  Stock = 11,
  Depreciation = 12,
  Correction = 13,
  Opening = 14,
  Closing = 15,
  Transfer = 16,
}

/**
 * The two payments are worded by direction: 'Tahsilat' is money collected from a customer, 'Ödeme'
 * is money paid to a supplier.
 */
export const JOURNAL_ENTRY_SOURCE_TYPE_LABELS = {
  [JournalEntrySourceType.General]: 'Genel',
  [JournalEntrySourceType.SaleInvoice]: 'Satış Faturası',
  [JournalEntrySourceType.PurchaseInvoice]: 'Alış Faturası',
  [JournalEntrySourceType.SaleReturn]: 'Satış İadesi',
  [JournalEntrySourceType.PurchaseReturn]: 'Alış İadesi',
  [JournalEntrySourceType.CustomerPayment]: 'Müşteri Tahsilatı',
  [JournalEntrySourceType.SupplierPayment]: 'Tedarikçi Ödemesi',
  [JournalEntrySourceType.Cash]: 'Kasa İşlemi',
  [JournalEntrySourceType.Bank]: 'Banka İşlemi',
  [JournalEntrySourceType.Cheque]: 'Çek İşlemi',
  [JournalEntrySourceType.PromissoryNote]: 'Senet İşlemi',
  [JournalEntrySourceType.Stock]: 'Stok Hareketi',
  [JournalEntrySourceType.Depreciation]: 'Amortisman',
  [JournalEntrySourceType.Correction]: 'Düzeltme',
  [JournalEntrySourceType.Opening]: 'Açılış',
  [JournalEntrySourceType.Closing]: 'Kapanış',
  [JournalEntrySourceType.Transfer]: 'Transfer',
} satisfies Record<JournalEntrySourceType, string>

/**
 * The numbers have gaps between groups of related events: 0 to 4 around appointments, 10 and 11
 * for packages, 30 to 32 for stock documents, 170 to 173 for later changes. A value is therefore
 * no index into a list. Give a new member an explicit number, because without one it would get the
 * previous member's number plus one.
 */
export enum ActivityLogType {
  AppointmentCreated = 0,
  AppointmentCompleted = 1,
  AppointmentCancelled = 2,
  NoShow = 3,
  ReportCard = 4,
  PackageSale = 10,
  SessionUse = 11,
  ProductSale = 20,
  StockDocumentCreated = 30,
  StockDocumentApproved = 31,
  StockDocumentCancelled = 32,
  InvoiceCreated = 40,
  InvoiceCancelled = 41,
  Transaction = 50,
  StaffExpense = 51,
  NewCustomer = 60,
  OrderLineQuantity = 170,
  OrderLineRemoved = 171,
  ReceiptReversed = 172,
  AccountCorrected = 173,
}

/**
 * Keyed by the number itself, so the gaps do no harm: 170 finds its label directly. A number that
 * isn't in the enum gives undefined, so code that shows a log entry of unknown type needs its own
 * fallback.
 */
export const ACTIVITY_LOG_TYPE_LABELS = {
  [ActivityLogType.AppointmentCreated]: 'Randevu Oluşturuldu',
  [ActivityLogType.AppointmentCompleted]: 'Randevu Tamamlandı',
  [ActivityLogType.AppointmentCancelled]: 'Randevu İptal',
  [ActivityLogType.NoShow]: 'Gelmedi',
  [ActivityLogType.ReportCard]: 'Karne',
  [ActivityLogType.PackageSale]: 'Paket Satış',
  [ActivityLogType.SessionUse]: 'Seans Kullanım',
  [ActivityLogType.ProductSale]: 'Ürün Satış',
  [ActivityLogType.StockDocumentCreated]: 'Stok Fişi Oluşturma',
  [ActivityLogType.StockDocumentApproved]: 'Stok Fişi Onay',
  [ActivityLogType.StockDocumentCancelled]: 'Stok Fişi İptal',
  [ActivityLogType.InvoiceCreated]: 'Fatura Oluşturma',
  [ActivityLogType.InvoiceCancelled]: 'Fatura İptal',
  [ActivityLogType.Transaction]: 'İşlem Kaydı',
  [ActivityLogType.StaffExpense]: 'Personel Gideri',
  [ActivityLogType.NewCustomer]: 'Yeni Müşteri',
  [ActivityLogType.OrderLineQuantity]: 'Sipariş satırı adedi değişti',
  [ActivityLogType.OrderLineRemoved]: 'Sipariş satırı silindi',
  [ActivityLogType.ReceiptReversed]: 'Fiş iptal/iade edildi',
  [ActivityLogType.AccountCorrected]: 'Cari hareket düzeltildi',
} satisfies Record<ActivityLogType, string>
