/*
 * Gives system administrators one list of the restaurant reviews of all tenants, and lets them
 * hide a review or dismiss a report on it. The list consists of copies that carry the tenant's id
 * and name, so changes have to go to the stored row that findReview returns.
 */
import { feature, get, put } from '../../feature'
import { pageOf, searchable } from '../../lists'
import { tenants } from '../../people'
import { notFound } from '../../refusal'
import type { Service } from '../../service'
import { restaurantReviews } from '../store/care'

const allReviews = (service: Service) =>
  tenants(service).all.flatMap(({ id: tenantId, name: tenantName }) =>
    restaurantReviews(tenants(service).get(tenantId)).all.map(review => ({ ...review, tenantId, tenantName })),
  )

/**
 * The request names no tenant, so the tables are tried in turn and the first hit wins. Review ids
 * must therefore be unique across tenants.
 */
function findReview(service: Service, id: string) {
  for (const tenant of tenants(service).all) {
    const review = restaurantReviews(tenant).find(id)
    if (review) return review
  }
  throw notFound('Yorum bulunamadı.')
}

const CLOSED_REPORT = { isReported: false, reportReason: null }

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/restaurant-reviews', ({ service, query }) => {
      const [tenantId, search] = [query.get('tenantId'), searchable(query.get('q') ?? '').trim()]
      // Kept apart from the filtered list, because reportedCount covers all reviews whatever the
      // query asks for.
      const all = allReviews(service)
      const found = all
        .filter(review => query.get('onlyReported') !== 'true' || review.isReported)
        .filter(review => !tenantId || review.tenantId === tenantId)
        .filter(({ comment, displayName, tenantName }) =>
          searchable(`${comment} ${displayName} ${tenantName}`).includes(search),
        )
        .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      return { ...pageOf(found, query), reportedCount: all.filter(({ isReported }) => isReported).length }
    }),
    put('/admin/restaurant-reviews/:id/hide', ({ service, body }, id) => {
      const isHidden = body.flag('hidden')
      // Hiding also closes the report. Showing the review again spreads false, which adds no
      // fields, so the report stays as it is.
      Object.assign(findReview(service, id), { isHidden, ...(isHidden && CLOSED_REPORT) })
    }),
    put('/admin/restaurant-reviews/:id/dismiss-report', ({ service }, id) => {
      Object.assign(findReview(service, id), CLOSED_REPORT)
    }),
  ],
})
