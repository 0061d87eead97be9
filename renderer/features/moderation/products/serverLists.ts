/*
 * Reads the server's answers about product approvals, taken as `unknown`, into the typed pages and
 * checklist that the screens use. Both page parsers go through `parsePage`, which works out the
 * paging numbers and lets a callback read each row. A row without its identifying fields is
 * dropped, while other unusable values become null, zero, false or an empty list. The checklist
 * falls back to the built-in one if nothing usable remains.
 */
import type { ApprovalItem, ApprovalItemType, ApprovalStore } from '@/services/api/productApprovals'
import { OnlineApprovalStatus } from '@/services/enums/approval'
import type { ListPage } from '@/services/lists'
import { fieldsOf, isRecord, textOf } from '@/utils/foreignData'
import { type ChecklistEntry, keywordOf, PROHIBITED_PRODUCT_CHECKLIST } from './riskFlags'

/**
 * Also stands in for the server's page size when an answer lacks a usable one.
 */
export const PAGE_SIZE = 20

/**
 * Gives a whole number of at least 0: 2.7 becomes 2, while negative numbers, NaN, infinity and
 * numbers sent as text become 0.
 */
const count = (value: unknown) =>
  typeof value === 'number' && value > 0 && Number.isFinite(value) ? Math.floor(value) : 0
/**
 * Blank text counts as absent, but other text keeps its outer spaces.
 */
const textOrNull = (value: unknown) => (textOf(value).trim() ? textOf(value) : null)
const texts = (value: unknown): string[] => (Array.isArray(value) ? value : []).filter(entry => textOf(entry).trim())

const TYPES: Partial<Record<string, ApprovalItemType>> = {
  product: 'product',
  menu_item: 'menu_item',
  menuitem: 'menu_item',
}

/**
 * Holds both the names and the numbers of the statuses, so either form in an answer is understood.
 */
const STATUSES: Partial<Record<string, OnlineApprovalStatus>> = {
  pending: OnlineApprovalStatus.Pending,
  0: OnlineApprovalStatus.Pending,
  approved: OnlineApprovalStatus.Approved,
  1: OnlineApprovalStatus.Approved,
  rejected: OnlineApprovalStatus.Rejected,
  2: OnlineApprovalStatus.Rejected,
}

/**
 * An unknown type gives undefined, and the item is then dropped. "Menu Item" and "MenuItem" both
 * match, as "menu_item" and "menuitem".
 */
const readItemType = (value: unknown) => TYPES[keywordOf(textOf(value))]

/**
 * `String` makes the number 0 and the text "0" the same key. An unknown status gives null, and the
 * item stays in the list.
 */
const readStatus = (value: unknown) => STATUSES[String(value).trim().toLowerCase()] ?? null

function parsePage<Row>(answer: unknown, read: (row: Record<string, unknown>) => Row | undefined): ListPage<Row> {
  const body = fieldsOf(answer)
  const rows: unknown[] = Array.isArray(body.items) ? body.items : []
  const pageNumber = count(body.page) || 1
  const totalCount = count(body.totalCount)
  // 41 items at 20 a page give 3 pages. An empty list still has one page, so page 1 is valid and
  // has no next page.
  const totalPages = Math.max(1, Math.ceil(totalCount / (count(body.pageSize) || PAGE_SIZE)))
  return {
    // Rows that lack the fields for a decision are left out.
    items: rows.flatMap(row => (isRecord(row) && read(row)) || []),
    totalCount,
    pageNumber,
    totalPages,
    hasPreviousPage: pageNumber > 1,
    hasNextPage: pageNumber < totalPages,
  }
}

export const parseApprovalStorePage = (answer: unknown) =>
  parsePage<ApprovalStore>(answer, row => {
    const tenantId = textOf(row.tenantId)
    if (!tenantId) return
    return {
      tenantId,
      tenantName: textOf(row.tenantName),
      slug: textOrNull(row.slug),
      pendingProductCount: count(row.pendingProductCount),
      pendingMenuItemCount: count(row.pendingMenuItemCount),
      oldestSubmittedAt: textOrNull(row.oldestSubmittedAt),
      ecommerceOpen: row.ecommerceOpen === true,
      menuOrderingOpen: row.menuOrderingOpen === true,
    }
  })

export const parseApprovalItemPage = (answer: unknown) => ({
  ...parsePage<ApprovalItem>(answer, row => {
    const [itemType, itemId] = [readItemType(row.itemType), textOf(row.itemId)]
    // Both are needed to identify an item. Dropped rows don't lower `totalCount`, so a page can
    // show fewer rows than the server counted.
    if (!itemType || !itemId) return
    return {
      itemType,
      itemId,
      name: textOf(row.name),
      description: textOrNull(row.description),
      categoryName: textOrNull(row.categoryName),
      brand: textOrNull(row.brand),
      detailText: textOrNull(row.detailText),
      imageUrls: texts(row.imageUrls),
      price: typeof row.price === 'number' && Number.isFinite(row.price) ? row.price : null,
      status: readStatus(row.status),
      submittedAt: textOrNull(row.submittedAt),
      reviewedAt: textOrNull(row.reviewedAt),
      reason: textOrNull(row.reason),
      riskFlags: texts(row.riskFlags),
      isNew: row.isNew === true,
    }
  }),
  /** When the list was read. */
  snapshotAt: isRecord(answer) ? textOrNull(answer.snapshotAt) : null,
})
export type ApprovalItemPage = ReturnType<typeof parseApprovalItemPage>

const firstText = (row: Record<string, unknown>, names: string[]) =>
  names.map(name => textOf(row[name]).trim()).find(Boolean) ?? ''

/** The server's own list of goods that may not be sold, or else the program's built-in one. */
export function parseApprovalChecklist(answer: unknown): ChecklistEntry[] {
  // Accepts a bare array as well as an object that holds it in `items`.
  const list: unknown = isRecord(answer) ? answer.items : answer
  const entries = (Array.isArray(list) ? list : []).flatMap((entry: unknown, index) => {
    // Fallback key from the position in the server's list, counted before unusable entries are
    // dropped.
    const own = `item-${index}`
    if (!isRecord(entry))
      return textOf(entry).trim() ? [{ key: own, title: textOf(entry).trim(), description: '' }] : []
    const title = firstText(entry, ['title', 'name', 'label'])
    const description = firstText(entry, ['description', 'detail', 'text'])
    // An entry needs a title; a missing description is allowed and becomes empty text.
    return title ? [{ key: firstText(entry, ['key', 'id']) || own, title, description }] : []
  })
  return entries.length > 0 ? entries : PROHIBITED_PRODUCT_CHECKLIST
}
