/*
 * Turns the approval state of products and menu items into texts, and decides when an edit calls
 * for another approval. `KIND_TEXTS` holds the wording for both kinds, from which the status
 * description, the summary sentence and the appeal are built. A server's summary goes through
 * `parseApprovalSummary` first, and its checked counts then feed `approvalSummaryText`. The
 * functions share only constants, so they can be called in any order.
 */
import { normalizeSupportTicketPrefill } from '@/features/support/ticketPrefill'
import { OnlineApprovalStatus } from '@/services/enums/approval'
import { SupportTicketCategory } from '@/services/enums/support'
import { isRecord } from '@/utils/foreignData'

/** Products are sold on the marketplace, menu items on the ordering site. */
export type ApprovalItemKind = 'product' | 'menu_item'

interface KindTexts {
  noun: string
  /** The noun with "my": "ürünüm". */
  mine: string
  /**
   * The noun with a capital, for the subject of an appeal and the start of a line.
   */
  title: string
  /**
   * Continues the sentence about waiting items after a dash, so it begins in lower case and has no
   * full stop.
   */
  unseen: string
  descriptions: Record<OnlineApprovalStatus, string>
}

/**
 * Shared by both kinds, as the last sentences of the description of a rejected item.
 */
const CORRECT_OR_APPEAL = 'İçeriği düzeltip kaydedin (yeniden incelemeye girer) ya da destek talebi açarak itiraz edin.'

const KIND_TEXTS: Record<ApprovalItemKind, KindTexts> = {
  product: {
    noun: 'ürün',
    mine: 'ürünüm',
    title: 'Ürün',
    unseen: 'onaylanana kadar online satışta görünmez',
    descriptions: {
      [OnlineApprovalStatus.Pending]:
        'Platform incelemesi bekleniyor. Onaylanana kadar online satışta (Tarvesa) görünmez.',
      [OnlineApprovalStatus.Approved]: 'Platform onayından geçti; online satışta gösterilebilir.',
      [OnlineApprovalStatus.Rejected]: `Platform incelemesinde reddedildi; online satışta görünmez. ${CORRECT_OR_APPEAL}`,
    },
  },
  menu_item: {
    noun: 'menü ürünü',
    mine: 'menü ürünüm',
    title: 'Menü ürünü',
    unseen: "onaylanana kadar Dulmaro'da listelenmez ve online siparişe kapalıdır",
    descriptions: {
      [OnlineApprovalStatus.Pending]:
        "Platform incelemesi bekleniyor. Onaylanana kadar Dulmaro'da listelenmez; QR menüde görünür ama paket / gel-al online siparişine kapalıdır (masa siparişi etkilenmez).",
      [OnlineApprovalStatus.Approved]: 'Platform onayından geçti; online siparişe açıktır.',
      [OnlineApprovalStatus.Rejected]: `Platform incelemesinde reddedildi; Dulmaro'da listelenmez ve online siparişe kapalıdır. ${CORRECT_OR_APPEAL}`,
    },
  },
}

interface StatusLook {
  label: string
  tone: 'amber' | 'green' | 'red'
}

/**
 * The wide type makes a lookup possibly undefined, so the code must handle a number that the enum
 * lacks. `satisfies` still demands a look for each status that the enum has.
 */
const STATUS_LOOKS: Partial<Record<number, StatusLook>> = {
  [OnlineApprovalStatus.Pending]: { label: 'Onay bekliyor', tone: 'amber' },
  [OnlineApprovalStatus.Approved]: { label: 'Onaylandı', tone: 'green' },
  [OnlineApprovalStatus.Rejected]: { label: 'Reddedildi', tone: 'red' },
} satisfies Record<OnlineApprovalStatus, StatusLook>

type Status = OnlineApprovalStatus | null | undefined

/** Texts and look of a status. Null for items that aren't reviewed. */
export function listingApprovalInfo(status: Status, kind: ApprovalItemKind = 'product') {
  // Compares with null, which also catches undefined. A test for truthiness would wrongly drop a
  // status numbered 0.
  if (status == null) return null
  const look = STATUS_LOOKS[status]
  // An unknown status gives null too, the same as an item that isn't reviewed.
  return look ? { ...look, description: KIND_TEXTS[kind].descriptions[status] } : null
}

export interface OnlineApprovalSummary {
  pending: number
  rejected: number
}

/**
 * NaN and Infinity are numbers to `typeof`, so they are ruled out separately.
 */
const isCount = (value: unknown): value is number => typeof value === 'number' && Number.isFinite(value) && value >= 0

/** Null where the server runs no approvals. */
export function parseApprovalSummary(answer: unknown): OnlineApprovalSummary | null {
  // Both counts must be valid; one bad count discards the other as well.
  if (!isRecord(answer) || !isCount(answer.pending) || !isCount(answer.rejected)) return null
  return { pending: Math.floor(answer.pending), rejected: Math.floor(answer.rejected) }
}

/** One sentence about waiting and rejected items. Null if there are none. */
export function approvalSummaryText({ pending, rejected }: OnlineApprovalSummary, kind: ApprovalItemKind = 'product') {
  const { noun, unseen } = KIND_TEXTS[kind]
  // Added only when nothing is waiting, so that the sentence carries one explanation at most.
  const advice = pending > 0 ? '' : ' — gerekçeyi ilgili satırda görebilir, itiraz için destek talebi açabilirsiniz'
  // A count of zero leaves `false`, which the filter removes. With 2 waiting and 1 rejected, both
  // parts remain and are joined by a semicolon; with 0 and 0 the result is null.
  const parts = [
    pending > 0 && `${pending} ${noun} onay bekliyor — ${unseen}`,
    rejected > 0 && `${rejected} ${noun} reddedildi${advice}`,
  ].filter(Boolean)
  return parts.length > 0 ? `${parts.join('; ')}.` : null
}

export const APPROVAL_FILTERS = {
  all: 'Tüm onay durumları',
  pending: 'Onay bekliyor',
  approved: 'Onaylandı',
  rejected: 'Reddedildi',
}
/**
 * Follows the keys above, so a new filter also needs an entry in `approvalFilterToStatus`.
 */
export type OnlineApprovalFilter = keyof typeof APPROVAL_FILTERS

/**
 * Undefined means that no particular status is wanted.
 */
export const approvalFilterToStatus = (filter: OnlineApprovalFilter): OnlineApprovalStatus | undefined =>
  ({
    all: undefined,
    pending: OnlineApprovalStatus.Pending,
    approved: OnlineApprovalStatus.Approved,
    rejected: OnlineApprovalStatus.Rejected,
  })[filter]

export interface ReviewedItem {
  kind?: ApprovalItemKind
  name?: string | null
  reason?: string | null
  itemId?: string
}

/**
 * A reason made only of spaces counts as missing.
 */
export const rejectionReasonText = (reason: ReviewedItem['reason']) =>
  reason?.trim() ? `Ret gerekçesi: ${reason.trim()}` : 'Ret gerekçesi belirtilmedi.'

/** The ticket with which a business appeals; the user goes on writing at its end. */
export function buildApprovalAppealPrefill({ kind = 'product', name, reason, itemId }: ReviewedItem) {
  const { title, mine } = KIND_TEXTS[kind]
  const shownName = name?.trim() || '(adsız)'
  // The empty last entry makes `join` end with a line break, so the user's own words start on a
  // new line below the label. The record number's line is left out entirely if there is no id.
  const lines = [
    `Online satış onayı reddedilen ${mine} için itirazda bulunmak istiyorum.`,
    '',
    `${title}: ${shownName}`,
    ...(itemId ? [`Kayıt no: ${itemId}`] : []),
    `Ret gerekçesi: ${reason?.trim() || '(belirtilmemiş)'}`,
    '',
    'İtiraz açıklamam:',
    '',
  ]
  return normalizeSupportTicketPrefill({
    subject: `${title} onayı itirazı: ${shownName}`,
    description: lines.join('\n'),
    category: SupportTicketCategory.General,
  })
}

interface ReviewedContent {
  name?: string | null
  description?: string | null
  detailHtml?: string | null
  brand?: string | null
  categoryId?: string | null
  images?: string[] | null
}

/**
 * Only these texts and the pictures lead to a new review. Missing, null and empty count as equal,
 * so saving an untouched empty field changes nothing.
 */
const REVIEWED_TEXTS = ['name', 'description', 'detailHtml', 'brand', 'categoryId'] as const

/** Whether a product must be reviewed again. A changed order of its pictures doesn't count. */
export function hasReviewedContentChanged(before: ReviewedContent, after: ReviewedContent): boolean {
  // Makes lists comparable as text: without empty entries and duplicates, and sorted. Both ['b',
  // 'a'] and ['a', 'b'] become "a,b", while a missing list becomes the same empty text as an empty
  // one.
  const pictures = ({ images }: ReviewedContent) => [...new Set(images?.filter(Boolean))].sort().join()
  return (
    REVIEWED_TEXTS.some(field => (before[field] || '') !== (after[field] || '')) || pictures(before) !== pictures(after)
  )
}

export const REVIEW_NOTICE = 'Online satışta yayınlanmadan önce platform onayından geçecek.'
