import { get, path, post, put, quiet, remove } from '../http/calls'
import { type AnyList, fetchAll, findRecord, normalizePagedList } from '../lists'

/** A review by a guest who ordered through the restaurants' marketplace. */
export interface RestaurantReview {
  id: string
  /** 1 to 5. */
  rating: number
  comment?: string | null
  displayName?: string | null
  orderNo?: string | null
  tenantReply?: string | null
  tenantReplyAt?: string | null
  createdAt: string
  /** True if the platform's moderators have hidden the review. */
  isHidden?: boolean
  /** True if the business has reported the review. */
  isReported?: boolean
  reportReason?: string | null
}

interface ReviewFilter {
  page: number
  pageSize: number
  rating?: number
  onlyUnreplied?: true
  onlyReported?: true
}

/** Figures that the response contains besides the list. */
interface ReviewSummary {
  average?: unknown
  /** Number of reviews with each rating, keyed by "1" to "5". */
  distribution?: unknown
}

/** A review together with its business, for the platform's moderators. */
export interface ModeratedReview extends RestaurantReview {
  tenantId: string
  tenantName?: string | null
}

interface ModerationFilter {
  page: number
  pageSize: number
  onlyReported?: true
  tenantId?: string
  q?: string
}

const replyPath = (id: string) => path`/restaurant-reviews/${id}/reply`

export const restaurantReviewsApi = {
  async list(filter: ReviewFilter) {
    const body = await get<AnyList<RestaurantReview> & ReviewSummary>('/restaurant-reviews', filter, quiet)
    return { ...normalizePagedList<RestaurantReview>(body), average: body?.average, distribution: body?.distribution }
  },
  getById: (id: string) =>
    findRecord(
      fetchAll((page, pageSize) => restaurantReviewsApi.list({ page, pageSize })),
      review => review.id === id,
    ),
  reply: (id: string, reply: string) => put(replyPath(id), { reply }),
  removeReply: (id: string) => remove(replyPath(id)),
  report: (id: string, reason: string) => post(path`/restaurant-reviews/${id}/report`, { reason }),
}

export const restaurantReviewsAdminApi = {
  async list(filter: ModerationFilter) {
    const body = await get<AnyList<ModeratedReview> & { reportedCount?: unknown }>(
      '/admin/restaurant-reviews',
      filter,
      quiet,
    )
    return { ...normalizePagedList<ModeratedReview>(body), reportedCount: body?.reportedCount }
  },
  setHidden: (id: string, hidden: boolean) => put(path`/admin/restaurant-reviews/${id}/hide`, { hidden }),
  dismissReport: (id: string) => put(path`/admin/restaurant-reviews/${id}/dismiss-report`),
}
