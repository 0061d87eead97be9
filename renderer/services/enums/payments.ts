export enum PaymentMethod {
  Cash = 1,
  CreditCard = 2,
  DebitCard = 3,
  BankTransfer = 4,
  /** A session of a package that the customer bought before. */
  PackageSession = 5,
  Cheque = 6,
  PromissoryNote = 7,
  /** No money comes in: the customer owes it. */
  CustomerAccount = 8,
  StaffAccount = 9,
}

interface PaymentMethodTexts {
  label: string
  /** Without Turkish letters, for receipt printers, which know few of them, and for some dialogs. */
  plain: string
}

export const PAYMENT_METHODS = {
  [PaymentMethod.Cash]: { label: 'Nakit', plain: 'Nakit' },
  [PaymentMethod.CreditCard]: { label: 'Kredi Kartı', plain: 'Kredi Karti' },
  [PaymentMethod.DebitCard]: { label: 'Banka Kartı', plain: 'Banka Karti' },
  [PaymentMethod.BankTransfer]: { label: 'Havale/EFT', plain: 'Havale/EFT' },
  [PaymentMethod.PackageSession]: { label: 'Paket', plain: 'Paket' },
  [PaymentMethod.Cheque]: { label: 'Çek', plain: 'Cek' },
  [PaymentMethod.PromissoryNote]: { label: 'Senet', plain: 'Senet' },
  [PaymentMethod.CustomerAccount]: { label: 'Cari', plain: 'Cari' },
  [PaymentMethod.StaffAccount]: { label: 'Personel Cari', plain: 'Personel Cari' },
} satisfies Record<PaymentMethod, PaymentMethodTexts>

/** The methods that bring money into a register or a bank account. Most forms offer these, in this order. */
export const MONEY_METHODS = [
  PaymentMethod.Cash,
  PaymentMethod.CreditCard,
  PaymentMethod.DebitCard,
  PaymentMethod.BankTransfer,
] as const
export type MoneyMethod = (typeof MONEY_METHODS)[number]

/** The methods that a form offers, as the options of `ChoiceButtons`. */
export const paymentMethodOptions = (
  methods: readonly PaymentMethod[] = MONEY_METHODS,
  texts: keyof PaymentMethodTexts = 'label',
) => methods.map(value => ({ value, label: PAYMENT_METHODS[value][texts] }))

/** Status of an order's card payment over the internet. */
export enum OnlinePaymentStatus {
  Awaited = 0,
  Paid = 1,
  Expired = 2,
}

/** Status of a card payment over the internet, as the bank reports it. */
export enum VirtualPosTransactionStatus {
  Pending = 0,
  Succeeded = 1,
  Failed = 2,
  Cancelled = 3,
  Refunded = 4,
  PartiallyRefunded = 5,
  AwaitsThreeDSecure = 6,
  ThreeDSecureFailed = 7,
}

export const VIRTUAL_POS_STATUS_LABELS = {
  [VirtualPosTransactionStatus.Pending]: 'Bekliyor',
  [VirtualPosTransactionStatus.Succeeded]: 'Başarılı',
  [VirtualPosTransactionStatus.Failed]: 'Başarısız',
  [VirtualPosTransactionStatus.Cancelled]: 'İptal',
  [VirtualPosTransactionStatus.Refunded]: 'İade Edildi',
  [VirtualPosTransactionStatus.PartiallyRefunded]: 'Kısmi İade',
  [VirtualPosTransactionStatus.AwaitsThreeDSecure]: '3D Bekleniyor',
  [VirtualPosTransactionStatus.ThreeDSecureFailed]: '3D Başarısız',
} satisfies Record<VirtualPosTransactionStatus, string>

/** The banks and payment services whose virtual POS a business can use. */
export const VIRTUAL_POS_PROVIDERS: Partial<Record<number, string>> = {
  1: 'Garanti BBVA',
  2: 'Yapı Kredi (Posnet)',
  3: 'İş Bankası (Nestpay)',
  4: 'Akbank',
  5: 'QNB Finansbank',
  6: 'Ziraat Bankası',
  7: 'Halkbank',
  8: 'Vakıfbank',
  9: 'Denizbank',
  10: 'TEB',
  11: 'iyzico',
  12: 'PayTR',
  13: 'Paratika',
  14: 'Param',
  15: 'Sipay',
}
