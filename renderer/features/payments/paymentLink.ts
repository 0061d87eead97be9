import type { NewPaymentLink, PaymentLink } from '@/services/api/paymentLinks'
import { PaymentLinkRelatedType } from '@/services/enums/paymentLinks'
import { dateTimeInputToIso } from '@/utils/dates'
import { formatNumber } from '@/utils/numbers'

/** Values that the calling screen already knows. */
export interface PaymentLinkPrefill {
  /** In lira. */
  amount?: number
  description?: string
  customerId?: string
  customerName?: string
  customerPhone?: string
  customerEmail?: string
  relatedType?: PaymentLinkRelatedType
  relatedId?: string
}

const DEFAULT_PAYMENT_LINK_EXPIRY_HOURS = 72

export const PAYMENT_LINK_EXPIRY_OPTIONS = [
  { value: '6', label: '6 saat' },
  { value: '24', label: '1 gün' },
  { value: '72', label: '3 gün (varsayılan)' },
  { value: '168', label: '7 gün' },
  { value: '720', label: '30 gün' },
]

export const paymentLinkValues = (prefill: PaymentLinkPrefill = {}) => ({
  amount: prefill.amount ?? (null as number | null),
  description: prefill.description ?? '',
  customerId: prefill.customerId ?? '',
  customerName: prefill.customerName ?? '',
  customerPhone: prefill.customerPhone ?? '',
  customerEmail: prefill.customerEmail ?? '',
  relatedType: String(prefill.relatedType ?? PaymentLinkRelatedType.None),
  relatedId: prefill.relatedId ?? '',
  /** Empty for a single payment. */
  installments: '',
  expiryMode: 'duration' as 'duration' | 'date',
  expiryHours: String(DEFAULT_PAYMENT_LINK_EXPIRY_HOURS),
  /** In the format of a date and time field. */
  expiryDate: '',
})
export type PaymentLinkValues = ReturnType<typeof paymentLinkValues>

const MAX_AMOUNT = 1_000_000
export const MAX_DESCRIPTION = 1000
const EMAIL = /^\S+@\S+\.\S+$/

const isFree = ({ relatedType }: Pick<PaymentLinkValues, 'relatedType'>) =>
  Number(relatedType) === PaymentLinkRelatedType.None

export function paymentLinkRefusal(values: PaymentLinkValues): string | undefined {
  const { amount, relatedId, description, customerEmail, expiryMode, expiryDate } = values
  if (!amount || amount <= 0) return 'Tutar sıfırdan büyük olmalıdır'
  if (amount > MAX_AMOUNT) return 'Tutar en fazla 1.000.000 olabilir'
  if (!isFree(values) && !relatedId.trim()) return 'İlgili kayıt seçildiğinde kayıt numarası (ID) zorunludur'
  if (description.length > MAX_DESCRIPTION) return 'Açıklama en fazla 1000 karakter olabilir'
  if (customerEmail.trim() && !EMAIL.test(customerEmail.trim())) return 'Geçerli bir e-posta adresi girin'
  if (expiryMode === 'date' && !dateTimeInputToIso(expiryDate)) return 'Son kullanma tarihi seçin'
}

export function toNewPaymentLink(values: PaymentLinkValues): NewPaymentLink {
  const orNothing = (text: string) => text.trim() || undefined
  const isByDate = values.expiryMode === 'date'
  return {
    amount: values.amount ?? 0,
    currency: 'TRY',
    description: orNothing(values.description),
    relatedType: Number(values.relatedType),
    relatedId: isFree(values) ? undefined : orNothing(values.relatedId),
    customerId: orNothing(values.customerId),
    customerName: orNothing(values.customerName),
    customerPhone: orNothing(values.customerPhone),
    customerEmail: orNothing(values.customerEmail),
    installmentCount: Number(values.installments) || undefined,
    expiresAt: isByDate ? (dateTimeInputToIso(values.expiryDate) ?? undefined) : undefined,
    expiresInHours: isByDate ? undefined : Number(values.expiryHours),
  }
}

type SharedLink = Pick<PaymentLink, 'customerName' | 'amount' | 'currency' | 'paymentUrl' | 'description'>

/** The text that goes to the customer with the link. */
export function paymentLinkMessage(link: SharedLink, businessName?: string): string {
  const { customerName, amount, currency, paymentUrl, description } = link
  const sum = `${formatNumber(amount, 2)} ${currency || 'TRY'}`
  return [
    customerName ? `Sayın ${customerName},` : 'Merhaba,',
    `${sum} tutarındaki ödemenizi aşağıdaki güvenli bağlantıdan yapabilirsiniz:`,
    paymentUrl,
    ...(description ? [`Açıklama: ${description}`] : []),
    ...(businessName ? [`— ${businessName}`] : []),
  ].join('\n')
}
