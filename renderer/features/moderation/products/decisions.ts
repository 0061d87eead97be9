/*
 * Holds the rules and texts of the approval screen as plain functions without React or requests.
 * They turn loaded items into keys, labels, offered actions and request bodies, and turn server
 * answers into messages. Components call them in a fixed path: a selection of keys leads to items,
 * `needsDecisionConfirm` tells whether to ask, `decisionQuestion` words the question,
 * `buildApprovalDecisions` checks and builds the body, and `summarizeDecisionResult` reports the
 * outcome. The item key ties these steps together, because selection and removal of duplicates
 * both rely on it.
 */
import type { ApprovalDecision, ApprovalItem, ApprovalItemType, ApprovalStore } from '@/services/api/productApprovals'
import { OnlineApprovalStatus as Status } from '@/services/enums/approval'
import { formatIstanbulDateTime, parseServerTimestamp } from '@/utils/dates'
import { isRecord } from '@/utils/foreignData'
import { positiveOrZero } from '@/utils/numbers'
import { firstNames } from '@/utils/text'
import { riskFlagLabels } from './riskFlags'

/**
 * Used in two places that must agree: selecting a page stops adding at this number, and building a
 * request refuses more.
 */
const MOST_DECISIONS = 200
/**
 * Applies to the trimmed reason. The dialog uses the same number for its input and counter.
 */
export const REASON_MAX = 500

export const REJECTION_NOTICE =
  'Ret ya da yayından kaldırma gerekçesi mağaza yetkililerine TEK e-postayla iletilir (ürün adları + gerekçeler). İşletme reddedilen ürün için panelden Destek Talebi açarak itiraz eder; ürünü düzeltip kaydettiğinde kalem yeniden onaya düşer.'

/**
 * `count` names the field of `ApprovalStore` with the number of waiting items of that type.
 * `satisfies` demands an entry for each item type, while `as const` keeps the exact strings, so
 * that `count` can be used as a typed field name.
 */
export const TYPE_TEXTS = {
  product: {
    tab: 'Ürünler',
    search: 'Ürün adı ara',
    noun: 'ürün',
    plural: 'ürünleri',
    ofStore: 'ürünlerini',
    count: 'pendingProductCount',
  },
  menu_item: {
    tab: 'Menü kalemleri',
    search: 'Menü kalemi adı ara',
    noun: 'menü kalemi',
    plural: 'menü kalemlerini',
    ofStore: 'menü kalemlerini',
    count: 'pendingMenuItemCount',
  },
} as const satisfies Record<ApprovalItemType, object>

export type Decision = 'approve' | 'reject'
export type StatusFilter = 'pending' | 'approved' | 'rejected'

/** Changes with the item: one that its owner edits after it was selected is no longer selected. */
export const approvalItemKey = ({
  itemType,
  itemId,
  submittedAt,
}: Pick<ApprovalItem, 'itemType' | 'itemId'> & { submittedAt?: string | null }) =>
  `${itemType}:${itemId}:${submittedAt ?? ''}`

/** "5 dk", "3 saat" or "2 gün". Undefined for a missing time and for one in the future. */
export function formatAgeShort(moment: string | null, now: Date): string | undefined {
  // A missing time is turned into -1 minutes below, so that it leaves through the same check as a
  // time in the future.
  const time = parseServerTimestamp(moment)
  // Rounding down matters for the future too: one second ahead gives -1, not 0, and so has no age.
  const minutes = time ? Math.floor((now.getTime() - time.getTime()) / 60_000) : -1
  if (minutes < 0) return
  // Anything under a minute is shown as 1, never as 0.
  if (minutes < 60) return `${Math.max(1, minutes)} dk`
  const hours = Math.floor(minutes / 60)
  // Full units only: 23 hours stay hours, and 49 hours become 2 days.
  return hours < 24 ? `${hours} saat` : `${Math.floor(hours / 24)} gün`
}

/**
 * Counted in characters of the trimmed text, without the ellipsis that is added after a cut.
 */
const PREVIEW_MAX = 280

/** Shortens a long description, if possible between two words. */
export function truncateApprovalText(text: string) {
  const whole = text.trim()
  if (whole.length <= PREVIEW_MAX) return { text: whole, truncated: false }
  const start = whole.slice(0, PREVIEW_MAX)
  const lastSpace = start.lastIndexOf(' ')
  // The last space is used only if it lies beyond index 168, which is 60 percent of 280. With a
  // space at 200 the text ends there. With the last one at 100 too much would be lost, so the cut
  // is made at 280, through the word.
  const end = lastSpace > PREVIEW_MAX * 0.6 ? lastSpace : PREVIEW_MAX
  return { text: `${start.slice(0, end).trimEnd()}…`, truncated: true }
}

const MOST_IMAGES = 6

/**
 * Trims first, so that addresses differing only in blanks count as one, and limits the number
 * last, so that duplicates don't use up places. Anything but http and https is dropped, because
 * the results are used as link and image addresses.
 */
export const approvalImageUrls = ({ imageUrls }: Pick<ApprovalItem, 'imageUrls'>) =>
  [...new Set(imageUrls.map(url => url.trim()).filter(url => /^https?:\/\//i.test(url)))].slice(0, MOST_IMAGES)

interface OfferedAction {
  action: Decision
  label: string
}

/**
 * Offers only decisions that change something: an approved item can only be taken off sale, and a
 * rejected one only be approved.
 */
const OF_ITEM: Partial<Record<Status, OfferedAction[]>> = {
  [Status.Pending]: [
    { action: 'approve', label: 'Onayla' },
    { action: 'reject', label: 'Reddet' },
  ],
  [Status.Approved]: [{ action: 'reject', label: 'Yayından kaldır' }],
  [Status.Rejected]: [{ action: 'approve', label: 'Onayla' }],
}

/**
 * A null status, or one without an entry above, gives an empty list, and the row then has no
 * buttons.
 */
export const approvalItemActions = (status: Status | null) => (status === null ? [] : (OF_ITEM[status] ?? []))

/**
 * Follows the status filter of the list and not the status of each chosen item.
 */
export const BULK_ACTIONS: Record<StatusFilter, OfferedAction[]> = {
  pending: [
    { action: 'approve', label: 'Seçilenleri onayla' },
    { action: 'reject', label: 'Seçilenleri reddet' },
  ],
  approved: [{ action: 'reject', label: 'Seçilenleri yayından kaldır' }],
  rejected: [{ action: 'approve', label: 'Seçilenleri onayla' }],
}

/** All rows of the page, or none of them if they were all chosen. */
export function togglePageSelection(selection: readonly string[], items: readonly ApprovalItem[]): string[] {
  // Keys of other pages in `selection` are left untouched in both directions.
  const keys = items.map(approvalItemKey)
  if (keys.every(key => selection.includes(key))) return selection.filter(key => !keys.includes(key))
  const missing = keys.filter(key => !selection.includes(key))
  // Adds rows in page order until the limit is reached. `Math.max` is needed if the selection is
  // already above it: with 205 chosen, `slice(0, -5)` would count from the end and still add rows.
  return [...selection, ...missing.slice(0, Math.max(0, MOST_DECISIONS - selection.length))]
}

/**
 * Judged by the labels and not by the raw flags, so an item is risky exactly if its row shows a
 * red badge.
 */
const isRisky = (item: ApprovalItem) => riskFlagLabels(item).length > 0
/**
 * Counts items, not flags: an item with three labels adds one.
 */
export const riskyCount = (items: readonly ApprovalItem[]) => items.filter(isRisky).length

/** Only a single item without risk flags is approved without a question. */
export const needsDecisionConfirm = (items: readonly ApprovalItem[]) => items.length !== 1 || items.some(isRisky)

/**
 * Undefined means that the reason is acceptable. Blanks at the ends don't count, neither as
 * content nor towards the limit.
 */
function validateRejectReason(reason: string): string | undefined {
  if (!reason.trim()) return 'Gerekçe zorunludur — mağaza yetkililerine e-postayla iletilir.'
  if (reason.trim().length > REASON_MAX) return `Gerekçe en fazla ${REASON_MAX} karakter olabilir.`
}

/** The request body of a decision, or the text of the first error. */
export function buildApprovalDecisions(
  items: readonly ApprovalItem[],
  decision: Decision,
  reason = '',
): { decisions: ApprovalDecision[] } | string {
  // Errors come back as text and not as exceptions, so callers must check for a string before they
  // use the result.
  if (items.length === 0) return 'En az bir kalem seçin.'
  if (items.length > MOST_DECISIONS) return `Tek seferde en fazla ${MOST_DECISIONS} kalem karara bağlanabilir.`
  // Stays false for an approval, whose reason is neither checked nor sent.
  const reasonFault = decision === 'reject' && validateRejectReason(reason)
  if (reasonFault) return reasonFault
  // Two entries with the same key become one. The key contains the submission time, so the same id
  // with two different times stays as two decisions.
  const unique = new Map(items.map(item => [approvalItemKey(item), item]))
  // `expectedSubmittedAt` tells the server which state the administrator saw; items that changed
  // since come back as skipped. If the time is missing, the field is left out instead of being
  // sent as null.
  return {
    decisions: [...unique.values()].map(({ itemType, itemId, submittedAt }) => ({
      itemType,
      itemId: itemId.trim(),
      decision,
      ...(decision === 'reject' && { reason: reason.trim() }),
      ...(submittedAt && { expectedSubmittedAt: submittedAt }),
    })),
  }
}

/** Rejecting items that are already on sale takes them off sale. Titles and questions then say so. */
export const isUnpublishing = (items: readonly ApprovalItem[]) =>
  items.every(({ status }) => status === Status.Approved)

export const approvalItemNames = (items: readonly ApprovalItem[]) =>
  firstNames(
    items.map(({ name }) => name.trim() || '(adsız)'),
    'kalem',
  )

/**
 * Skips false, undefined and empty parts, which lets callers write optional paragraphs as
 * `condition && text` without leaving blank gaps.
 */
const paragraphs = (...parts: (string | false | undefined)[]) => parts.filter(Boolean).join('\n\n')

/**
 * Words the confirmation for both decisions: what will happen to how many items, their names, the
 * consequence and the closing question. The risk warning appears only for approvals, the notice
 * about the e-mail and the reason only for rejections.
 */
export function decisionQuestion(
  storeName: string,
  items: readonly ApprovalItem[],
  decision: Decision,
  reason = '',
): string {
  const isApproval = decision === 'approve'
  // Needs all items to be approved. A mixed selection is announced as a rejection.
  const isUnpublished = !isApproval && isUnpublishing(items)
  const outcome = isApproval ? 'ONAYLANACAK' : isUnpublished ? 'YAYINDAN KALDIRILACAK' : 'REDDEDİLECEK'
  const risky = riskyCount(items)
  const consequence = isUnpublished
    ? 'Onaylı kalemler online satıştan HEMEN kaldırılır.'
    : 'Reddedilen kalemler online satışta görünmez / online siparişe kapalı kalır.'
  return paragraphs(
    `${storeName.trim() || 'Mağaza'} · ${items.length} kalem ${outcome}`,
    approvalItemNames(items),
    isApproval &&
      risky > 0 &&
      `⚠ ${risky} kalemde risk işareti var — yasaklı ürün kontrol listesine göre incelediğinizden emin olun.`,
    isApproval
      ? 'Onaylanan kalemler online satışta (tarvesa ürün sayfaları / dulmaro-lorvik online sipariş) hemen görünür.'
      : paragraphs(consequence, REJECTION_NOTICE, reason.trim() && `Gerekçe: ${reason.trim()}`),
    'Devam edilsin mi?',
  )
}

/**
 * What `toastResult` receives. `isWarning` marks outcomes where some items were left undecided.
 */
export interface Result {
  text: string
  isWarning: boolean
}

/**
 * Reads one number from an unchecked answer. Anything that isn't a record counts as 0, and
 * fractions are rounded down.
 */
const counted = (answer: unknown, name: string) => Math.floor(positiveOrZero(isRecord(answer) ? answer[name] : 0))

/** Summary of a decision's result. The server skips items that changed after the administrator loaded them. */
export function summarizeDecisionResult(answer: unknown): Result {
  const [approved, rejected, skipped] = ['approved', 'rejected', 'skippedChanged'].map(name => counted(answer, name))
  // A count of 0 is falsy and drops its sentence. One approved and two skipped give two sentences
  // joined by a full stop; with all three at 0 only the text for no change remains.
  const parts = [
    approved && `${approved} kalem onaylandı`,
    rejected &&
      `${rejected} kalem reddedildi / yayından kaldırıldı — mağaza yetkililerine e-posta kuyruğa alındı (birkaç dakika içinde gönderilir)`,
    !approved && !rejected && !skipped && 'Değişiklik yapılmadı',
    skipped &&
      `${skipped} kalem siz incelerken DEĞİŞTİĞİ için atlandı — güncel hâlini kontrol edip yeniden karar verin`,
  ]
  return { text: `${parts.filter(Boolean).join('. ')}.`, isWarning: Boolean(skipped) }
}

/**
 * `pending` of 0 leaves the number out of the heading. `risky` covers only the loaded page, which
 * is why the warning points to the other pages as well.
 */
export function approveAllQuestion(
  storeName: string,
  type: ApprovalItemType,
  { pending, snapshotAt, risky }: { pending: number; snapshotAt: string; risky: number },
) {
  return paragraphs(
    `${storeName.trim() || 'Mağaza'} · bekleyen ${pending > 0 ? `${pending} ` : ''}${TYPE_TEXTS[type].noun} ONAYLANACAK`,
    `Yalnız listeyi yüklediğiniz ana kadar gönderilmiş bekleyen kalemler onaylanır; sonradan gelen ya da değişen kalemler beklemede kalır. (liste zamanı: ${formatIstanbulDateTime(snapshotAt)})`,
    risky > 0 &&
      `⚠ Bu sayfadaki ${risky} kalemde risk işareti var — toplu onaydan önce inceleyin (diğer sayfaları da kontrol edin).`,
    'Devam edilsin mi?',
  )
}

/** `expected` is the number of waiting items that the screen had shown. */
export function summarizeApproveAllResult(answer: unknown, expected: number): Result {
  const approved = counted(answer, 'approved')
  // Negative if more were approved than the screen had shown. That counts as complete, just like
  // 0.
  const left = expected - approved
  if (left <= 0) return { text: `${approved} kalem onaylandı.`, isWarning: false }
  return {
    text: `${approved} kalem onaylandı. ${left} kalem (liste açıldıktan sonra gönderilen / değişen ya da başka bir yöneticinin karara bağladığı) onaylanmadı — listeyi kontrol edin.`,
    isWarning: true,
  }
}

type Counts = Pick<ApprovalStore, 'pendingProductCount' | 'pendingMenuItemCount'>

/**
 * A total of 0 hides a store from the list without a search and brings up the notice in the
 * store's own view.
 */
export const pendingTotal = ({ pendingProductCount, pendingMenuItemCount }: Counts) =>
  pendingProductCount + pendingMenuItemCount

/**
 * Names only the types that have something waiting: 3 and 2 give "3 ürün · 2 menü kalemi
 * bekliyor", and 0 and 2 give only the second part.
 */
export function storePendingSummary({ pendingProductCount, pendingMenuItemCount }: Counts): string {
  const parts = [
    pendingProductCount > 0 && `${pendingProductCount} ürün`,
    pendingMenuItemCount > 0 && `${pendingMenuItemCount} menü kalemi`,
  ].filter(Boolean)
  return parts.length > 0 ? `${parts.join(' · ')} bekliyor` : 'Bekleyen yok'
}

/** The type of items that is shown first when a store is opened. */
export function initialApprovalItemType(store: ApprovalStore): ApprovalItemType {
  // Waiting products come first, even if menu items wait too.
  if (store.pendingProductCount > 0) return 'product'
  // Matters only if nothing waits at all: a store with just menu ordering open then starts with
  // its menu items, any other with its products.
  const sellsDishesOnly = store.menuOrderingOpen && !store.ecommerceOpen
  return store.pendingMenuItemCount > 0 || sellsDishesOnly ? 'menu_item' : 'product'
}
