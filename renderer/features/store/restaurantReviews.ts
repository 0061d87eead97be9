import type { RestaurantReview } from '@/services/api/restaurantReviews'
import { createErrorText, type ErrorText, orUnreachable, readApiError } from '@/utils/apiErrors'
import { formatNumber, percentOf, readNumber } from '@/utils/numbers'

export const REVIEW_HIDDEN_LABEL = 'Gizlendi'
export const REVIEW_REPORTED_LABEL = 'Moderasyona bildirildi'
export const REPORT_REASON = { min: 5, max: 300 } as const

export const REVIEWS_NOT_ENABLED_TEXT = 'Bu özellik sunucuda henüz etkin değil'
export const REVIEWS_PENDING_SERVER_TEXT =
  'Müşteri yorumları sunucu güncellemesiyle birlikte açılacak. Lütfen daha sonra tekrar deneyin.'

/** Whether the server is too old to know reviews. A deleted review also answers 404, but with a code. */
export function isReviewEndpointMissing(error: unknown): boolean {
  const { status, code } = readApiError(error)
  return status === 404 && code !== 'NOT_FOUND'
}

const knownText = orUnreachable(createErrorText({ NOT_FOUND: 'Yorum bulunamadı; silinmiş olabilir. Liste yenilendi.' }))

export const reviewErrorText: ErrorText = (error, fallback) =>
  isReviewEndpointMissing(error) ? `${REVIEWS_NOT_ENABLED_TEXT}.` : knownText(error, fallback)

/** A moderator's badge with the number of open reports. Undefined if the server doesn't count them. */
export function reportedCountBadge(count: unknown): string | undefined {
  const number = readNumber(count)
  if (number === undefined || number < 0) return
  return number > 99 ? '99+' : String(Math.floor(number))
}

/** "Sipariş #1042" */
export const reviewOrderLabel = ({ orderNo }: Pick<RestaurantReview, 'orderNo'>) =>
  orderNo?.trim() ? `Sipariş #${orderNo.trim().replace(/^#/, '')}` : undefined

/** Undefined before the first review. */
export function averageRating(average: unknown): number | undefined {
  const rating = readNumber(average) ?? 0
  return rating > 0 ? Math.min(rating, 5) : undefined
}

export const formatAverageRating = (average: number | undefined) =>
  average === undefined ? '-' : formatNumber(average, 1)

const RATINGS = [5, 4, 3, 2, 1] as const

/** How many reviews gave each number of stars, the most stars first. */
export function ratingCounts(distribution: unknown) {
  const counts: Partial<Record<string, unknown>> = Object(distribution)
  const rows = RATINGS.map(rating => ({ rating, count: Math.max(0, Math.trunc(readNumber(counts[rating]) ?? 0)) }))
  const total = rows.reduce((sum, { count }) => sum + count, 0)
  return { total, rows: rows.map(row => ({ ...row, percent: percentOf(row.count, total) })) }
}

export function validateReviewReportReason(reason: string): string | undefined {
  const { length } = reason.trim()
  if (length < REPORT_REASON.min) return `Bildirim nedeni en az ${REPORT_REASON.min} karakter olmalıdır.`
  if (length > REPORT_REASON.max) return `Bildirim nedeni en fazla ${REPORT_REASON.max} karakter olabilir.`
}
