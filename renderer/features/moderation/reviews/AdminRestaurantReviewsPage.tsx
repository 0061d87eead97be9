/*
 * Shows administrators the customers' reviews, at first only the reported ones, and lets them hide
 * or republish a review or close its report. Filters, search and paging live in one paged list,
 * whose answer feeds the table, the badge and the pager. Hiding goes through a question that is
 * open while `asked` holds a review; closing a report is sent at once. Both writes name the
 * subject `store`, which the list also declares to show, and this ties the list to their changes.
 */
import { useState } from 'react'
import {
  isReviewEndpointMissing,
  REVIEWS_NOT_ENABLED_TEXT,
  REVIEWS_PENDING_SERVER_TEXT,
  reportedCountBadge,
  reviewErrorText,
} from '@/features/store/restaurantReviews'
import { type ModeratedReview, restaurantReviewsAdminApi } from '@/services/api/restaurantReviews'
import { PLATFORM_SEARCH } from '@/services/lists'
import { Chip } from '@/ui/Chip'
import { DataTable } from '@/ui/DataTable'
import { FormField } from '@/ui/FormField'
import { PageHeader } from '@/ui/PageHeader'
import { PagerFooter } from '@/ui/Pagination'
import { RowCount } from '@/ui/RowCount'
import { ServerView } from '@/ui/ServerView'
import { TenantFilterChip } from '@/ui/TenantFilterChip'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { useWrite } from '@/ui/useWrite'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { ORDERING_SITE } from '@/utils/build'
import { HideQuestion } from './HideQuestion'
import { reviewColumns } from './reviewColumns'

/**
 * `tenantId` is what filters; `tenantName` is kept beside it for display and isn't sent. Empty
 * text means all businesses.
 */
const FIRST_FILTERS = { isReported: true, tenantId: '', tenantName: '' }

/**
 * Taken from the request itself, because the page also needs `reportedCount`, which comes along
 * with the rows.
 */
type ReviewPage = Awaited<ReturnType<typeof restaurantReviewsAdminApi.list>>

export default function AdminRestaurantReviewsPage() {
  // The review as it was when its button was clicked. Null means that no question is open.
  const [asked, setAsked] = useState<ModeratedReview | null>(null)
  // Keeps its value after the write has ended, so it says which row is busy only together with
  // `closeReport.isPending`.
  const [closedId, setClosedId] = useState<string>()
  const list = usePagedList<ModeratedReview, typeof FIRST_FILTERS, ReviewPage>({
    queryKey: ['admin-restaurant-reviews'],
    shows: ['store'],
    // False and empty text become undefined, so an unset filter is passed as absent and not as a
    // value to match.
    load: ({ pageNumber: page, pageSize, search, isReported, tenantId }) =>
      restaurantReviewsAdminApi.list({
        page,
        pageSize,
        onlyReported: isReported || undefined,
        tenantId: tenantId || undefined,
        q: search,
      }),
    initialFilters: FIRST_FILTERS,
    searchDelayMs: PLATFORM_SEARCH.delayMs,
    staleTime: 0,
    retry: retryUnlessRefused,
  })
  // One write object serves all rows. It knows only whether it is pending, not for which review,
  // hence `closedId`.
  const closeReport = useWrite({
    send: (id: string) => restaurantReviewsAdminApi.dismissReport(id),
    changes: ['store'],
    done: 'Bildirim kapatıldı.',
    failed: 'Bildirim kapatılamadı.',
    errorText: reviewErrorText,
  })
  const { isReported } = list.filters
  const { data, isLoadingError } = list.query
  // After a failed first load there is no count to show, and the badge is left out. The pager
  // below is hidden in the same case.
  const reportedCount = isLoadingError ? undefined : reportedCountBadge(data?.reportedCount)
  return (
    <>
      <PageHeader
        title="Yorum Moderasyonu"
        subtitle={`${ORDERING_SITE} müşteri yorumları — işletmelerin bildirdiği içerikleri inceleyin`}
      >
        <RowCount list={list} unit="yorum" />
      </PageHeader>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <FormField label="Ara" className="w-full max-w-96">
          <TextInput
            type="search"
            maxLength={PLATFORM_SEARCH.maxLength}
            placeholder="Yorum metni, müşteri veya işletme adı"
            value={list.search}
            onChange={event => list.setSearch(event.target.value)}
          />
        </FormField>
        <fieldset className="flex flex-wrap gap-2">
          <legend className="sr-only">Kapsam</legend>
          <Chip isChosen={isReported} onClick={() => list.setFilters({ isReported: true })}>
            <span className="inline-flex items-center gap-2">
              Bildirilenler
              {reportedCount && (
                <ToneBadge tone="red" title={`${reportedCount} bekleyen bildirim`}>
                  {reportedCount}
                  <span className="sr-only"> bekleyen bildirim</span>
                </ToneBadge>
              )}
            </span>
          </Chip>
          <Chip isChosen={!isReported} onClick={() => list.setFilters({ isReported: false })}>
            Tüm Yorumlar
          </Chip>
        </fieldset>
        <TenantFilterChip list={list} />
      </div>
      <ServerView
        query={list.query}
        errorTitle="Yorumlar yüklenemedi"
        errorText={reviewErrorText}
        missing={{ title: REVIEWS_NOT_ENABLED_TEXT, text: REVIEWS_PENDING_SERVER_TEXT }}
        isMissing={isReviewEndpointMissing}
        empty={isReported ? 'İncelenmeyi bekleyen bildirilmiş yorum yok' : 'Yorum bulunamadı'}
      >
        {({ items }) => (
          <DataTable
            label="Müşteri yorumları"
            rows={items}
            columns={reviewColumns({
              closingId: closeReport.isPending ? closedId : undefined,
              // Id and name are set in one step, so that the name always belongs to the business
              // being filtered.
              onFilterTenant: (id, name) => list.setFilters({ tenantId: id, tenantName: name }),
              onAsk: setAsked,
              onCloseReport({ id }) {
                // Stored along with the start of the write, so that the row's button can show as
                // busy while it is pending.
                setClosedId(id)
                closeReport.run(id)
              },
            })}
          />
        )}
      </ServerView>
      {!isLoadingError && <PagerFooter {...list.pager} unit="yorum" disabled={list.query.isPlaceholderData} />}
      {asked && <HideQuestion review={asked} onClose={() => setAsked(null)} />}
    </>
  )
}
