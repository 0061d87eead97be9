import { sanitizeSingleLine } from './text'

export const RECEIPT_TITLE_MAX_LENGTH = 64

/** The title at the top of a receipt: one line that fits. */
export function sanitizeReceiptTitle(text: unknown): string | null {
  const line = sanitizeSingleLine(text)
  if (!line || line.length <= RECEIPT_TITLE_MAX_LENGTH) return line
  // The cut may fall into an emoji and leave its first half.
  const cut = line.slice(0, RECEIPT_TITLE_MAX_LENGTH).replace(/[\uD800-\uDBFF]$/, '')
  return cut.trim() || null
}

/** The first title that can be printed. */
export const firstReceiptTitle = (...candidates: unknown[]) =>
  candidates.map(sanitizeReceiptTitle).find(title => title !== null)

/** A remembered title belongs to one business: after a change of business it must not reach a receipt. */
export interface TenantReceiptTitle {
  tenantId: string
  title: string
}

const normalizeTenantKey = (id: unknown) => (typeof id === 'string' && id.trim().toLowerCase()) || null

export function tenantReceiptTitle(title: unknown, tenantId: unknown): TenantReceiptTitle | null {
  const key = normalizeTenantKey(tenantId)
  const line = sanitizeReceiptTitle(title)
  return key && line ? { tenantId: key, title: line } : null
}

export const receiptTitleForTenant = (remembered: TenantReceiptTitle | null | undefined, tenantId: unknown) =>
  remembered && remembered.tenantId === normalizeTenantKey(tenantId) ? remembered.title : null
