import { POS_ORDER_STATUS, type PosOrder, type ReversePreview, type ReverseResult } from '@/services/api/pos'
import { StockDocumentStatus } from '@/services/enums/stock'
import { createErrorText, readResponseErrorCode } from '@/utils/apiErrors'
import { formatTime } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'

const OWNER_ONLY = 'Fiş iptal/iade yalnız işletme sahibi tarafından yapılabilir'
const SESSIONS_USED = 'Bu fişle satılan paketin seansları kullanılmış; fiş geri alınamaz.'

function reversedNote({ reversedAt, reversedByName, reversalReason }: PosOrder) {
  const [name, reason] = [reversedByName?.trim(), reversalReason?.trim()]
  const when = formatTime(reversedAt, 'dd.MM.yyyy HH:mm')
  return `Bu fiş iptal/iade edildi — ${when}${name ? `, ${name}` : ''}${reason ? `: ${reason}` : ''}`
}

/** Why a receipt can't be reversed; undefined when it can. */
export function reversalObstacle(receipt: PosOrder, isOwner: boolean): string | undefined {
  if (receipt.reversedAt) return reversedNote(receipt)
  if (receipt.orderStatus === POS_ORDER_STATUS.cancelled) return 'Fiş iptal edilmiş'
  if (receipt.orderStatus !== POS_ORDER_STATUS.paid)
    return 'Yalnız ödenmiş fişler geri alınabilir. Açık adisyonu Kasa ekranından iptal edin.'
  if (receipt.documentStatus === undefined) return 'Fiş bilgisi eksik; sunucu güncellemesi gerekli'
  if (receipt.documentStatus !== StockDocumentStatus.Confirmed) return 'Onaylı olmayan fiş geri alınamaz'
  if (receipt.isInvoiced) return 'Fatura kesilmiş fiş geri alınamaz'
  if (receipt.isExternalOrder) return 'Online sipariş'
  return isOwner ? undefined : OWNER_ONLY
}

export const REASON_MAX_LENGTH = 200
export const OTHER_REASON = 'Diğer'
export const QUICK_REASONS = ['Yanlış hesap', 'Müşteri vazgeçti', 'Mükerrer fiş', OTHER_REASON]

export function validateReversalReason(reason: string): string | undefined {
  const { length } = reason.trim()
  if (length < 3) return 'Neden en az 3 karakter olmalı'
  return length > REASON_MAX_LENGTH ? 'Neden en fazla 200 karakter olabilir' : undefined
}

export interface PreviewLine {
  text: string
  tone: 'normal' | 'amber' | 'red'
}

const isNoticeable = (amount: unknown) => finiteOrZero(amount) > 0.005
const named = (name: string | null | undefined) => name || '-'

export function reversePreviewLines(preview: ReversePreview): PreviewLine[] {
  const { legs = [], onAccount = [], unmatchedAmount, packages = [], stockRestore, warnings = [] } = preview
  const lines = (tone: PreviewLine['tone'], ...texts: string[]) => texts.map(text => ({ text, tone }))
  return [
    ...lines(
      'normal',
      ...legs.map(
        ({ kind, accountName, amount }) =>
          `${kind === 'bank' ? 'Banka' : 'Kasa'}: ${named(accountName)} — ${formatMoney(amount)}`,
      ),
      ...onAccount.map(({ customerName, amount }) => `Cari: ${named(customerName)} — ${formatMoney(amount)}`),
    ),
    ...(isNoticeable(unmatchedAmount)
      ? lines('amber', `Tahsilat kaydı bulunamayan ${formatMoney(unmatchedAmount)}: kasa/bankadan düşülmeyecek`)
      : []),
    ...packages.flatMap(({ name, usedSessions }) =>
      usedSessions > 0
        ? lines('red', `Paket iptal edilir: ${named(name)} — ${usedSessions} seans kullanılmış`)
        : lines('normal', `Paket iptal edilir: ${named(name)}`),
    ),
    ...(stockRestore === true ? lines('normal', 'Stok geri yüklenir') : []),
    ...lines('amber', ...warnings.map(text => text.trim()).filter(Boolean)),
  ]
}

export const reversalBlockingReason = ({ blockingReason, packages = [] }: ReversePreview) =>
  blockingReason?.trim() || (packages.some(({ usedSessions }) => usedSessions > 0) ? SESSIONS_USED : undefined)

/** Points for the user to check after the reversal. */
export function reversalWarnings({ unmatchedAmount, warnings = [] }: ReverseResult): string[] {
  const unmatched = isNoticeable(unmatchedAmount)
    ? [`Tahsilat kaydı bulunamayan ${formatMoney(unmatchedAmount)} kasa/bankadan düşülmedi.`]
    : []
  return [...new Set([...unmatched, ...warnings.map(text => text.trim()).filter(Boolean)])]
}

export const reverseErrorText = createErrorText(
  {
    NOT_FOUND: 'Fiş bulunamadı. Liste yenileniyor.',
    REVERSE_REQUIRES_OWNER: `${OWNER_ONLY}.`,
    VERSION_CONFLICT: 'Fiş başka bir cihazda değişti; liste yenilendi. Lütfen tekrar deneyin.',
    ALREADY_REVERSED: 'Bu fiş zaten iptal/iade edilmiş.',
    INVALID_STATUS: 'Fiş bu durumda geri alınamaz.',
    INVOICED_DOCUMENT: 'Bu fiş için fatura kesilmiş. Önce faturayı iptal edin.',
    LINKED_ORDER_LOCKED: 'Online/platform siparişi; iptal/iade sipariş ekranından yapılır.',
    PACKAGE_SESSIONS_ALREADY_USED: SESSIONS_USED,
    FOLIO_LINKED: 'Fiş kapalı bir otel folyosuna bağlı; geri alınamaz.',
    INSTALLMENT_LINKED:
      'Bu fişin cari borcu taksitlendirilmiş. Önce taksit planını iptal edin, ardından fişi iade edin.',
    VALIDATION_ERROR: 'Neden alanı 3–200 karakter olmalı.',
  },
  code => (code === 'INVALID_STATUS' || code === 'VALIDATION_ERROR' ? 'server' : 'table'),
)

/** The receipt on screen is out of date: there is nothing to correct in the dialog. */
export const isReceiptRefreshError = (error: unknown) =>
  ['VERSION_CONFLICT', 'ALREADY_REVERSED', 'NOT_FOUND'].includes(readResponseErrorCode(error) ?? '')
