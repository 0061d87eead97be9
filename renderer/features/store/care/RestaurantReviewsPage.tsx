/*
 * Lists a restaurant's customer reviews page by page, under a rating summary and filters. The
 * owner can also reply within a row, remove a reply or report a review to moderation. The page
 * component keeps which review is being answered and which dialog is open; rows only call back.
 * The filters live in the paged list, so the summary bars, the chips and the clear buttons all act
 * on the same values. Reply drafts are kept outside the components, by review id.
 */
import { Star } from 'lucide-react'
import { useState } from 'react'
import { type RestaurantReview, restaurantReviewsApi } from '@/services/api/restaurantReviews'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { Chip } from '@/ui/Chip'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { FilterChips } from '@/ui/FilterChips'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { RefreshButton } from '@/ui/RefreshButton'
import { StarRating } from '@/ui/StarRating'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { useWrite } from '@/ui/useWrite'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { ORDERING_SITE } from '@/utils/build'
import {
  averageRating,
  formatAverageRating,
  isReviewEndpointMissing,
  REPORT_REASON,
  REVIEW_HIDDEN_LABEL,
  REVIEW_REPORTED_LABEL,
  REVIEWS_NOT_ENABLED_TEXT,
  REVIEWS_PENDING_SERVER_TEXT,
  ratingCounts,
  reviewErrorText,
  reviewOrderLabel,
  validateReviewReportReason,
} from '../restaurantReviews'
import { CareList } from './CareList'
import { customerNameOrDefault } from './careTexts'
import { keptReplies, ReplyEditor } from './ReplyEditor'
import { ReviewCard } from './ReviewCard'
import { TextDialog } from './TextDialog'

/**
 * A filter that is off is undefined, never false. The page tests `rating ?? onlyUnreplied ??
 * onlyReported`: with only the last one on, the first two fall through and the result is true. A
 * false in `onlyUnreplied` would end that chain early and hide the clear button although
 * `onlyReported` is on.
 */
interface ReviewFilters {
  rating?: number
  onlyUnreplied?: true
  onlyReported?: true
}

/**
 * The list starts with this. While all three are undefined there is no clear button, and an empty
 * list says that there are no reviews yet, not that none match.
 */
const NO_FILTERS: ReviewFilters = { rating: undefined, onlyUnreplied: undefined, onlyReported: undefined }
/**
 * The undefined entry becomes the chip "Tümü", which takes the rating filter off; 5 becomes "5 ★".
 * Testing `value` for truth works because 0 isn't among the ratings.
 */
const RATINGS = [undefined, 5, 4, 3, 2, 1].map(value => ({ value, label: value ? `${value} ★` : 'Tümü' }))

/**
 * Made once, outside the component. Calling `keptReplies` on each render would build a new keeper
 * each time, and a row could lose what was typed in it.
 */
const replyTo = keptReplies({ title: 'Müşteri Yorumları', page: '/restaurant-reviews' })

/**
 * The dialog that is open and the review it is about. One state serves both dialogs, so they can't
 * be open together. The review is the row as it was when clicked; a later refresh of the list
 * doesn't change it here.
 */
interface Asked {
  review: RestaurantReview
  about: 'removeReply' | 'report'
}

/**
 * The whole answer of the list request, not just its rows: `Summary` also reads the average, the
 * distribution and the total count from it.
 */
type ReviewPage = Awaited<ReturnType<typeof restaurantReviewsApi.list>>

export default function RestaurantReviewsPage() {
  // For anyone but the owner, rows have neither buttons nor an editor, and a notice says that the
  // reviews are read-only.
  const isOwner = useIsOwner()
  // One review at most is being answered; choosing another moves the editor there. A row's
  // `onAnswered` clears this only if its own review is still the open one: if a save for review A
  // ends after the user has opened B, B's editor stays.
  const [answered, setAnswered] = useState<RestaurantReview | null>(null)
  const [asked, setAsked] = useState<Asked | null>(null)
  const list = usePagedList<RestaurantReview, ReviewFilters, ReviewPage>({
    queryKey: ['restaurant-reviews'],
    shows: ['store'],
    // The paged list says `pageNumber`, the API says `page`. The filters are passed on by name, so
    // a new field in `ReviewFilters` has no effect on the request until it is added here too.
    load: ({ pageNumber: page, pageSize, rating, onlyUnreplied, onlyReported }) =>
      restaurantReviewsApi.list({ page, pageSize, rating, onlyUnreplied, onlyReported }),
    initialFilters: NO_FILTERS,
    staleTime: 30_000,
    retry: retryUnlessRefused,
  })
  const { rating, onlyUnreplied, onlyReported } = list.filters
  const { data, error } = list.query
  // Holds only while there is no data. If a refresh fails with this error after reviews were
  // loaded, the page keeps its summary and filters. When it holds, the read-only notice is left
  // out and the list gets its own error texts.
  const isMissing = !data && isReviewEndpointMissing(error)
  return (
    <>
      <PageHeader
        title="Müşteri Yorumları"
        subtitle={`${ORDERING_SITE} üzerinden siparişini tamamlayan müşterilerin değerlendirmeleri. Yorumlara yanıt verebilir, uygunsuz içerikleri moderasyona bildirebilirsiniz.`}
      >
        <RefreshButton query={list.query} />
      </PageHeader>
      {!isOwner && !isMissing && (
        <Notice tone="blue" className="mb-4">
          Yorumlara yalnızca işletme sahibi yanıt verebilir ve moderasyona bildirebilir. Yorumları salt-okunur
          görüntülüyorsunuz.
        </Notice>
      )}
      {data && <Summary page={data} rating={rating} onRate={chosen => list.setFilters({ rating: chosen })} />}
      {data && (
        <div className="mb-4 flex flex-wrap items-center gap-2">
          <FilterChips
            label="Puan"
            options={RATINGS}
            value={rating}
            onChange={chosen => list.setFilters({ rating: chosen })}
          />
          <Chip
            isChosen={Boolean(onlyUnreplied)}
            onClick={() => list.setFilters({ onlyUnreplied: onlyUnreplied ? undefined : true })}
          >
            Yanıtsız
          </Chip>
          <Chip
            isChosen={Boolean(onlyReported)}
            onClick={() => list.setFilters({ onlyReported: onlyReported ? undefined : true })}
          >
            Bildirilenler
          </Chip>
          {(rating ?? onlyUnreplied ?? onlyReported) && (
            <Button look="quiet" size="sm" onClick={list.clear}>
              Filtreleri temizle
            </Button>
          )}
        </div>
      )}
      <CareList
        list={list}
        errorTitle={isMissing ? REVIEWS_NOT_ENABLED_TEXT : 'Yorumlar yüklenemedi'}
        errorText={
          isMissing
            ? REVIEWS_PENDING_SERVER_TEXT
            : reviewErrorText(
                error,
                'Bağlantınızı kontrol edin; sorun sürerse bu sayfa için erişim yetkiniz olmayabilir.',
              )
        }
        empty={{
          title: 'Henüz yorum yok',
          text: 'Müşterileriniz teslim edilen siparişlerini değerlendirdiğinde yorumlar burada görünür.',
        }}
        filtered={
          (rating ?? onlyUnreplied ?? onlyReported)
            ? {
                title: 'Filtreye uyan yorum yok',
                text: 'Filtreleri değiştirerek diğer yorumları görüntüleyebilirsiniz.',
                action: 'Filtreleri temizle',
                onClear: list.clear,
              }
            : undefined
        }
        unit="yorum"
        typedIn={answered}
      >
        {review => (
          <RestaurantReviewRow
            key={review.id}
            review={review}
            isOwner={isOwner}
            isAnswering={review.id === answered?.id}
            onAnswer={() => setAnswered(review)}
            onAnswered={() => setAnswered(open => (open?.id === review.id ? null : open))}
            onAsk={about => setAsked({ review, about })}
          />
        )}
      </CareList>
      {asked?.about === 'report' && <ReportDialog review={asked.review} onClose={() => setAsked(null)} />}
      {asked?.about === 'removeReply' && (
        <ConfirmWrite
          title="Yanıtı kaldır"
          message={`${customerNameOrDefault(asked.review.displayName)} adlı müşterinin yorumuna verdiğiniz yanıt kaldırılacak ve restoran sayfanızda artık görünmeyecek. Devam edilsin mi?`}
          confirmText="Kaldır"
          send={() => restaurantReviewsApi.removeReply(asked.review.id)}
          changes={['store']}
          done="Yanıt kaldırıldı."
          failed="Yanıt kaldırılamadı."
          errorText={reviewErrorText}
          closesOnFailure
          onClose={() => setAsked(null)}
        />
      )}
    </>
  )
}

interface SummaryProps {
  page: ReviewPage
  /**
   * The rating filter in force; its bar is drawn as pressed.
   */
  rating?: number
  /**
   * Undefined takes the filter off. With 4 in force, a click on the bar for 4 passes undefined,
   * and a click on the bar for 3 passes 3.
   */
  onRate: (rating: number | undefined) => void
}

/** Average rating, and the number of reviews for each rating. A click on a bar shows its reviews. */
function Summary({ page, rating, onRate }: SummaryProps) {
  // The number and the stars are both drawn from this one value, so they can't disagree about the
  // average.
  const average = averageRating(page.average)
  // `total` belongs to the distribution; if it is 0, the text below the stars shows
  // `page.totalCount` instead. `percent` goes straight into the CSS width of a bar, so 25 fills a
  // quarter of its track.
  const { total, rows } = ratingCounts(page.distribution)
  return (
    <section className="mb-4 flex flex-wrap items-center gap-8 rounded-lg border border-line bg-surface p-4">
      <div className="text-center">
        <p className="font-bold text-3xl tabular-nums">
          <span className="sr-only">Ortalama puan </span>
          {formatAverageRating(average)}
          <span className="sr-only"> / 5</span>
        </p>
        <StarRating rating={average} size={18} />
        <p className="text-muted text-sm">{total || page.totalCount} değerlendirme</p>
      </div>
      <div className="min-w-60 flex-1">
        {rows.map(row => (
          <button
            key={row.rating}
            type="button"
            aria-pressed={row.rating === rating}
            title={`${row.rating} yıldızlı yorumları filtrele`}
            className={`flex w-full items-center gap-3 rounded-md px-2 py-1 text-sm tabular-nums hover:bg-sunken ${row.rating === rating ? 'bg-accent-soft' : ''}`}
            onClick={() => onRate(row.rating === rating ? undefined : row.rating)}
          >
            <span className="inline-flex w-8 items-center gap-1">
              {row.rating}
              <Star size={12} aria-hidden className="fill-star text-star" />
            </span>
            <span className="h-2 flex-1 overflow-hidden rounded-full bg-sunken">
              <span className="block h-full rounded-full bg-star" style={{ width: `${row.percent}%` }} />
            </span>
            <span className="w-8 text-right text-muted">{row.count}</span>
          </button>
        ))}
      </div>
    </section>
  )
}

interface RestaurantReviewRowProps {
  review: RestaurantReview
  isOwner: boolean
  /**
   * True for one row at most, as the page compares each review's id with the one being answered.
   */
  isAnswering: boolean
  onAnswer: () => void
  /**
   * `ReplyEditor` gets this as its `onClose`, so it serves the cancel button as well as the write.
   */
  onAnswered: () => void
  /**
   * The row names only the kind of dialog; the page adds the review to it.
   */
  onAsk: (about: Asked['about']) => void
}

/**
 * What stands below the review depends on two flags: nothing for a user who isn't the owner, the
 * editor while the owner is answering, and the buttons otherwise. `ReviewCard` hides the published
 * reply while the editor is open, since the editor's field starts with that same text.
 */
function RestaurantReviewRow({ review, isOwner, isAnswering, onAnswer, onAnswered, onAsk }: RestaurantReviewRowProps) {
  // `isReported` removes the report button, so a review that is already reported can't be reported
  // again from here. The reason is shown only together with that flag.
  const { tenantReply, isHidden, isReported, reportReason } = review
  // A reply of nothing but spaces counts as none, so the button then says "Yanıtla" and there is
  // nothing to remove. `ReviewCard` and `ReplyEditor` trim the reply too, which keeps all three in
  // agreement.
  const hasReply = Boolean(tenantReply?.trim())
  return (
    <ReviewCard
      review={review}
      order={reviewOrderLabel(review)}
      badges={
        <>
          {isHidden && (
            <ToneBadge
              tone="gray"
              title="Moderasyon tarafından gizlendi; müşterilere gösterilmiyor ve puana dahil edilmiyor."
            >
              {REVIEW_HIDDEN_LABEL}
            </ToneBadge>
          )}
          {isReported && <ToneBadge tone="amber">{REVIEW_REPORTED_LABEL}</ToneBadge>}
        </>
      }
      remark={isReported && reportReason ? `Bildirim nedeniniz: ${reportReason}` : undefined}
      isAnswering={isAnswering}
    >
      {isOwner && isAnswering && (
        <ReplyEditor
          review={review}
          draft={replyTo(review.id)}
          api={restaurantReviewsApi}
          errorText={reviewErrorText}
          placeholder="Müşterinize teşekkür edin ya da yaşanan sorunu açıklayın. Yanıtınız restoran sayfanızda herkese açık görünür."
          onClose={onAnswered}
        />
      )}
      {isOwner && !isAnswering && (
        <div className="mt-3 flex flex-wrap gap-2">
          <Button look="secondary" size="sm" onClick={onAnswer}>
            {hasReply ? 'Yanıtı Düzenle' : 'Yanıtla'}
          </Button>
          {hasReply && (
            <Button look="quiet" size="sm" onClick={() => onAsk('removeReply')}>
              Yanıtı Kaldır
            </Button>
          )}
          {!isReported && (
            <Button look="quiet" size="sm" className="ml-auto" onClick={() => onAsk('report')}>
              Moderasyona bildir
            </Button>
          )}
        </div>
      )}
    </ReviewCard>
  )
}

/**
 * Asks for the reason of a report. `TextDialog` runs `validateReviewReportReason` on the trimmed
 * text; as long as that returns a message, submitting shows the message and sends nothing.
 */
function ReportDialog({ review, onClose }: { review: RestaurantReview; onClose: () => void }) {
  const report = useWrite({
    // The reason comes here trimmed and already accepted by `refuse`, so it isn't checked a second
    // time.
    send: (reason: string) => restaurantReviewsApi.report(review.id, reason),
    changes: ['store'],
    done: 'Yorum moderasyona bildirildi.',
    failed: 'Yorum bildirilemedi.',
    errorText: reviewErrorText,
    onClose,
  })
  return (
    <TextDialog
      title="Yorumu Moderasyona Bildir"
      intro="Hakaret, spam ya da işletmenizle ilgisiz içerik barındıran yorumları platform moderasyonuna bildirebilirsiniz. İnceleme sonucunda yorum gizlenebilir; işletmeler bir yorumu kendileri gizleyemez."
      about={
        <>
          <p className="flex items-center gap-2 text-sm">
            <StarRating rating={review.rating} size={14} />
            {customerNameOrDefault(review.displayName)}
          </p>
          {review.comment && <p className="mt-1 line-clamp-4">{review.comment}</p>}
        </>
      }
      field={{
        label: 'Bildirim nedeni',
        required: true,
        rows: 4,
        max: REPORT_REASON.max,
        placeholder: 'Bu yorumun neden incelenmesi gerektiğini kısaca açıklayın.',
        hint: `En az ${REPORT_REASON.min}, en fazla ${REPORT_REASON.max} karakter.`,
      }}
      refuse={validateReviewReportReason}
      submitLabel="Moderasyona Bildir"
      submitLook="danger"
      savingLabel="Bildiriliyor..."
      save={report}
      onSubmit={report.run}
      onClose={onClose}
    />
  )
}
