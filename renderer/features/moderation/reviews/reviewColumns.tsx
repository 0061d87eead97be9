/*
 * Builds the columns of the review table for administrators. The cells hold no state: clicks go to
 * the callbacks, and `closingId` comes back from the page to show which report is being closed.
 * Missing names, reasons and comments are replaced by fixed texts, so that no cell looks broken.
 */
import { Eye, EyeOff, Flag } from 'lucide-react'
import { reviewOrderLabel } from '@/features/store/restaurantReviews'
import type { ModeratedReview } from '@/services/api/restaurantReviews'
import { Button } from '@/ui/Button'
import type { Column } from '@/ui/DataTable'
import { StarRating } from '@/ui/StarRating'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'

interface ColumnOptions {
  /** The review whose report is being closed. */
  closingId: string | undefined
  onFilterTenant: (tenantId: string, tenantName: string) => void
  /**
   * Called for hiding as well as for showing again; the receiver tells them apart by `isHidden`.
   */
  onAsk: (review: ModeratedReview) => void
  onCloseReport: (review: ModeratedReview) => void
}

export const reviewColumns = ({
  closingId,
  onFilterTenant,
  onAsk,
  onCloseReport,
}: ColumnOptions): Column<ModeratedReview>[] => [
  { header: 'Tarih', from: 'lg', cell: ({ createdAt }) => formatTime(createdAt, 'dd.MM.yyyy HH:mm') },
  {
    header: 'İşletme',
    // The button passes the name as it is, or empty text when there is none. The substitute for a
    // nameless business is only displayed and never becomes part of the filter.
    cell: review => (
      <>
        <button
          type="button"
          title="Bu işletmenin yorumlarını filtrele"
          className="text-left text-accent-ink hover:underline"
          onClick={() => onFilterTenant(review.tenantId, review.tenantName ?? '')}
        >
          {review.tenantName?.trim() || 'İsimsiz işletme'}
        </button>
        <span className="block text-faint text-sm">{reviewOrderLabel(review)}</span>
      </>
    ),
  },
  { header: 'Yorum', isMain: true, cell: review => <Comment review={review} /> },
  {
    header: 'Bildirim',
    from: 'lg',
    // The reason is shown only while the review counts as reported, even if a reason is still
    // present afterwards.
    cell: ({ isReported, reportReason }) =>
      isReported ? (
        <>
          <ToneBadge tone="amber">
            <Flag size={12} aria-hidden />
            Bildirildi
          </ToneBadge>
          <span className="block text-sm wrap-anywhere">{reportReason?.trim() || 'Neden belirtilmedi.'}</span>
        </>
      ) : (
        '-'
      ),
  },
  {
    header: 'Durum',
    from: 'lg',
    cell: ({ isHidden }) => (
      <ToneBadge tone={isHidden ? 'gray' : 'green'}>
        {isHidden ? <EyeOff size={12} aria-hidden /> : <Eye size={12} aria-hidden />}
        {isHidden ? 'Gizlendi' : 'Yayında'}
      </ToneBadge>
    ),
  },
  {
    header: 'İşlem',
    isActions: true,
    // While one report is being closed, this button is disabled in every row, but only the
    // matching row shows as busy. With `closingId` "a", row "b" is disabled and gets `busy` false.
    // The button for hiding stays usable.
    cell: review => (
      <div className="flex flex-col items-stretch gap-1">
        <Button look="secondary" size="sm" onClick={() => onAsk(review)}>
          {review.isHidden ? 'Göster' : 'Gizle'}
        </Button>
        {review.isReported && (
          <Button
            look="quiet"
            size="sm"
            disabled={closingId !== undefined}
            busy={closingId === review.id && 'Bildirimi kapat'}
            onClick={() => onCloseReport(review)}
          >
            Bildirimi kapat
          </Button>
        )}
      </div>
    ),
  },
]

/**
 * Defined below its use, which works because the cells are rendered only after the module has
 * loaded. Blank comments count as missing, while real ones are shown untrimmed with their line
 * breaks. The hidden text gives screen readers the rating in words.
 */
const Comment = ({ review: { rating, displayName, comment, tenantReply } }: { review: ModeratedReview }) => (
  <div className="wrap-anywhere">
    <p className="flex flex-wrap items-center gap-2 text-sm">
      <StarRating rating={rating} />
      <span className="sr-only">{rating} / 5 yıldız</span>
      {displayName?.trim() || 'Müşteri'}
    </p>
    {comment?.trim() ? (
      <p className="whitespace-pre-line">{comment}</p>
    ) : (
      <p className="text-faint italic">Yorum yazılmadı (yalnızca puan).</p>
    )}
    {tenantReply?.trim() && <p className="mt-1 text-muted text-sm">İşletme yanıtı: {tenantReply}</p>}
  </div>
)
