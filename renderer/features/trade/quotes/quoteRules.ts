/*
 * Holds what the quote views share: badges and button labels by status, the looks of status
 * buttons, the differences between sales and purchase quotes, and error texts. It is plain data
 * and pure functions without state. Views index the tables by status or quote type instead of
 * branching on them.
 */
import { QUOTE_STATUS_LABELS, QuoteType, QuoteStatus as Status } from '@/services/enums/documents'
import type { ButtonLook } from '@/ui/Button'
import { statusPill } from '@/ui/ToneBadge'
import { createErrorText } from '@/utils/apiErrors'

const { Draft, Sent, Accepted, Rejected, Converted, Expired, Cancelled } = Status

/**
 * Pairs each status with a tone and its usual label. Rejected and cancelled share red, so only the
 * label tells them apart.
 */
export const QuoteStatusBadge = statusPill({
  [Draft]: ['gray', QUOTE_STATUS_LABELS[Draft]],
  [Sent]: ['blue', QUOTE_STATUS_LABELS[Sent]],
  [Accepted]: ['green', QUOTE_STATUS_LABELS[Accepted]],
  [Rejected]: ['red', QUOTE_STATUS_LABELS[Rejected]],
  [Converted]: ['purple', QUOTE_STATUS_LABELS[Converted]],
  [Expired]: ['orange', QUOTE_STATUS_LABELS[Expired]],
  [Cancelled]: ['red', QUOTE_STATUS_LABELS[Cancelled]],
})

/** Labels of the buttons that give a quote this status. */
export const STATUS_ACTION_LABELS = {
  ...QUOTE_STATUS_LABELS,
  [Sent]: 'Gönder',
  [Cancelled]: 'İptal Et',
} satisfies Record<Status, string>

/** Whether the status ends a quote without an order. */
export const endsQuote = (status: Status) => status === Rejected || status === Cancelled

/** The steps that lead to an order stand out. */
export function actionLook(status: Status): ButtonLook['look'] {
  // Rejected and Cancelled are settled here, so the next line only has to tell the forward steps
  // from the rest.
  if (endsQuote(status)) return 'risky'
  // Accepted gives 'primary', for instance, while Expired gives 'secondary'.
  return status === Sent || status === Accepted ? 'primary' : 'secondary'
}

/**
 * What differs between the two quote types. The texts are shown to the user, while entityType and
 * priceField are identifiers that other code matches on.
 */
interface QuoteKind {
  title: string
  adjective: string
  party: string
  entityType: string
  /**
   * Names the product field from which a quote line takes its price; withEntryProduct accepts the
   * same two names.
   */
  priceField: 'salePrice' | 'purchasePrice'
}

/**
 * The Record type makes a quote type without an entry a compile error.
 */
export const QUOTE_KINDS: Record<QuoteType, QuoteKind> = {
  [QuoteType.Sale]: {
    title: 'Satış Teklifleri',
    adjective: 'Satış',
    party: 'Müşteri',
    entityType: 'SaleQuote',
    priceField: 'salePrice',
  },
  [QuoteType.Purchase]: {
    title: 'Alış Teklifleri',
    adjective: 'Alış',
    party: 'Tedarikçi',
    entityType: 'PurchaseQuote',
    priceField: 'purchasePrice',
  },
}

/**
 * Maps error codes to messages for the user. The quote writes and the approval both use it, so a
 * code reads the same in either.
 */
export const quoteErrorText = createErrorText({
  QUOTE_NOT_FOUND: 'Teklif bulunamadı',
  QUOTE_NOT_EDITABLE: 'Bu teklif artık düzenlenemez. Revize etmek için "Kopyala" ile yeni bir taslak oluşturun.',
  QUOTE_CONCURRENCY_CONFLICT:
    'Bu teklif başka bir işlem tarafından değiştirildi. Lütfen sayfayı yenileyip tekrar deneyin.',
  SUPPLIER_REQUIRED: 'Tedarikçi seçin',
  CUSTOMER_REQUIRED: 'Müşteri seçin',
  SUPPLIER_NOT_FOUND: 'Tedarikçi bulunamadı',
  CUSTOMER_NOT_FOUND: 'Müşteri bulunamadı',
  PRODUCT_NOT_FOUND: 'Ürün bulunamadı',
})
