/*
 * Turns a refund request into what the administrator reads and may do: a reason line, advice, a
 * retry warning, an overdue mark, the offered actions and the confirming question.
 * parseRefundReason is the common source for the first three, so the title, the advice and the
 * warning agree on one code. The rest depends on the status or, for lateness, on the server's flag
 * and the creation time. The functions keep no state; the clock is passed in.
 */
import type { RefundRequest } from '@/services/api/marketplaceAdmin'
import { RefundRequestStatus as Status } from '@/services/enums/payouts'
import { parseServerTimestamp } from '@/utils/dates'
import {
  formatAmount,
  labelOrUnknown,
  REFUND_KIND_LABELS,
  REFUND_STATUS_LABELS,
  refundSourceLabel,
} from '../vocabulary'
import { REFUND_REASONS, RETRY_WARNINGS, type RefundReason } from './reasonTexts'

/**
 * Object.hasOwn looks at own keys only, so a text such as "constructor" isn't taken for a reason,
 * as it would be with the in operator.
 */
const isReason = (code: string): code is RefundReason => Object.hasOwn(REFUND_REASONS, code)

/**
 * For a known reason detail is what remains to be said after the title; for an unknown one it is
 * the whole text.
 */
interface ParsedReason {
  /** Undefined, like title and guidance, for a reason that this program doesn't know. */
  code?: RefundReason
  title?: string
  guidance?: string
  detail?: string
}

/** Takes the code before the first colon out of the job's text, such as "ORDER_MISSING: kayıt yok". */
function parseRefundReason({
  lastError,
  needsAdminReason,
}: Pick<RefundRequest, 'lastError' | 'needsAdminReason'>): ParsedReason {
  const text = lastError?.trim() ?? ''
  // The prefix takes in the colon and the spaces after it, so it can be cut off in one piece.
  // Without a match both parts are "".
  const [prefix = '', leading = ''] = /^([A-Z][A-Z\d_]{2,63}):\s*/.exec(text) ?? []
  // The server's own field wins over the code in the text. The || also skips a blank
  // needsAdminReason, which ?? would keep.
  const code = needsAdminReason?.trim() || leading
  if (!isReason(code)) return { detail: text || undefined }
  // The prefix is cut only if it repeats the chosen code. "ORDER_MISSING: kayıt yok" loses 15
  // characters and leaves "kayıt yok"; with another code in front, the text stays whole, as it
  // says something that the title doesn't.
  return { code, ...REFUND_REASONS[code], detail: (code === leading ? text.slice(prefix.length) : text) || undefined }
}

/** Why the refund isn't made yet, in one line. */
export function refundReasonLine(request: RefundRequest): string | undefined {
  const { title, detail } = parseRefundReason(request)
  // An unknown reason has no title, so the raw text is shown, or nothing if there is none.
  if (!title) return detail && `Son hata: ${detail}`
  const word = request.status === Status.NeedsAdmin ? 'Neden' : 'Son hata'
  return `${word}: ${title}${detail ? ` — ${detail}` : ''}`
}

const NEEDS_ADMIN_GUIDANCE =
  'Yönetici gerekli: otomatik iade güvenle yapılamadı (ör. PayTR\'nin tekrar tekrar reddetmesi, ödemede açık alarm, aktarım sonucunun 72 saattir gelmemesi, kısmi tutarın kalanı aşması, PayTR durum sorgusunda tutar uyuşmazlığı, okunamayan sipariş durumu ya da iade edilemeyen ödeme). PayTR panelini kontrol edin; iade gerekiyorsa "Şimdi yeniden dene" deyin, gerekmiyorsa gerekçesiyle kapatın.'

/**
 * A status without an entry, such as Pending or Succeeded, gives undefined and so no advice.
 */
const STATUS_GUIDANCE: Partial<Record<number, string>> = {
  [Status.Unknown]:
    "Sonuç bilinmiyor: KÖRLEMESİNE yeniden denenmez. PayTR panelinden (varsa iade referansıyla eşleştirerek) kontrol edip ödeme detayındaki 'İade sonucunu çöz' ile çözün (çözüm bu talebi de kapatır).",
  [Status.Rejected]:
    'PayTR iadeyi reddetti (para hareket ETMEDİ). İş geri çekilmeli olarak yeniden dener (15 dk / 1 sa / 6 sa); 3 denemeden sonra yönetici gerekli olur.',
  [Status.Waiting]:
    'Ödeme aktarım sürecinde (talimat verildi / sonuç bilinmiyor / geri döndü): durum oturunca iş tekrar dener; 72 saati aşarsa yönetici gerekli olur.',
}

/**
 * A known reason has more exact advice than the general text, which serves for missing and unknown
 * codes.
 */
export const refundStatusGuidance = (request: RefundRequest) =>
  request.status === Status.NeedsAdmin
    ? (parseRefundReason(request).guidance ?? NEEDS_ADMIN_GUIDANCE)
    : STATUS_GUIDANCE[request.status]

/**
 * Only NeedsAdmin gets a warning. A Rejected request can be retried too, but gives undefined here
 * even if its text holds a known code.
 */
export function refundRetryWarning(request: RefundRequest): string | undefined {
  const { code } = parseRefundReason(request)
  return request.status === Status.NeedsAdmin && code ? RETRY_WARNINGS[code] : undefined
}

/**
 * Seven days are 604,800,000 ms. The comparison is strict, so a request of exactly that age isn't
 * overdue yet.
 */
const OVERDUE_MS = 7 * 24 * 60 * 60_000
export const REFUND_OVERDUE_NOTE =
  'Talep 7 günden eski ve hâlâ sonuçlanmadı. Müşteriye "iade en geç 14 gün içinde başlatılır" taahhüdü verildi — öncelikle çözün (gerekirse ödeme detayından elle iade yapıp talebi kapatın).'

export function isRefundRequestOverdue({ isOverdue, status, createdAt }: RefundRequest, now: Date): boolean {
  // The server's flag decides whenever it is a boolean, even against the age or a closed status.
  // The steps below serve only for a request without it.
  if (typeof isOverdue === 'boolean') return isOverdue
  if (status === Status.Succeeded || status === Status.Dismissed) return false
  const written = parseServerTimestamp(createdAt)
  // A creation time that can't be parsed never makes a request overdue.
  return written !== null && now.getTime() - written.getTime() > OVERDUE_MS
}

export const REQUEST_ACTIONS = {
  retry: {
    label: 'Şimdi yeniden dene',
    done: 'İade talebi yeniden sıraya alındı',
    help: 'Talep yeniden sıraya girer ve iade işi bir sonraki turunda (ya da "Otomatik iadeleri işle" ile hemen) PayTR üzerinden GERÇEK iade yapar. Önce PayTR panelinde bu sipariş için iade yapılmadığını ve ret nedeninin ortadan kalktığını kontrol edin. Otomatik iadeler durdurulmuşken iş çalışmaz.',
    missingReason: 'Gerekçe zorunludur (denetim kaydına yazılır).',
  },
  dismiss: {
    label: 'İade gerekmiyor (kapat)',
    done: 'İade talebi kapatıldı (iade gerekmedi)',
    help: 'Talep "Kapatıldı (iade gerekmedi)" olur: PayTR\'ye çağrı yapılmaz, para hareket etmez ve ödemenin defterdeki durumu değişmez. Yalnız iade gerekmiyorsa ya da PayTR panelinde elle yapıldıysa kullanın; aksi hâlde müşteri parasını ASLA alamaz.',
    missingReason: 'Gerekçe zorunludur (iadenin neden gerekmediğini yazın).',
  },
}
export type RequestAction = keyof typeof REQUEST_ACTIONS

/**
 * Statuses without an entry, such as Unknown and Processing, offer no action. The columns draw
 * their buttons from this table and the dialog checks it again.
 */
const OFFERED: Partial<Record<number, readonly RequestAction[]>> = {
  [Status.Pending]: ['dismiss'],
  [Status.Waiting]: ['dismiss'],
  [Status.Rejected]: ['retry', 'dismiss'],
  [Status.NeedsAdmin]: ['retry', 'dismiss'],
}

export const refundRequestActions = ({ status }: Pick<RefundRequest, 'status'>) => OFFERED[status] ?? []

/**
 * The optional parts give undefined or false, which filter(Boolean) removes before the rest is
 * joined with blank lines. A dismissal therefore leaves no gap where the retry warning would
 * stand.
 */
export function refundRequestQuestion(action: RequestAction, request: RefundRequest, reason: string) {
  const kind = labelOrUnknown(REFUND_KIND_LABELS, request.kind)
  return [
    `${request.tenantName || 'İşletme'} · Sipariş ${request.orderNo || '-'} · ${formatAmount(request.amount)} (${kind})`,
    `Kaynak: ${refundSourceLabel(request)} · Durum: ${labelOrUnknown(REFUND_STATUS_LABELS, request.status)}`,
    refundReasonLine(request),
    REQUEST_ACTIONS[action].help,
    action === 'retry' && refundRetryWarning(request),
    `Gerekçe: ${reason.trim()}`,
    'Devam edilsin mi?',
  ]
    .filter(Boolean)
    .join('\n\n')
}
