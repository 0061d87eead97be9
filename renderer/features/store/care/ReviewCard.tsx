/*
 * Draws one review as a list item, with stars, customer, time and comment, followed by the
 * business's reply and whatever the caller puts below. It keeps no state: the caller says whether
 * the reply editor is open and passes it as `children`, and the published reply is then left out
 * so that it doesn't stand there twice. `Answer` can also be used alone, as the dialog for
 * rejecting a question does.
 */
import type { ReactNode } from 'react'
import { StarRating } from '@/ui/StarRating'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { customerNameOrDefault } from './careTexts'

/**
 * Just the fields that the card draws, so any review type with this shape fits.
 */
interface Review {
  rating: number
  displayName?: string | null
  createdAt: string
  /**
   * If missing or blank, a line says that only a rating was given.
   */
  comment?: string | null
  /**
   * Changes only the background; a caller that wants to explain it does so in `badges`.
   */
  isHidden?: boolean
  tenantReply?: string | null
  /**
   * Without it, the reply's heading has no time.
   */
  tenantReplyAt?: string | null
}

interface ReviewCardProps {
  review: Review
  /** The order that was reviewed. */
  order?: string
  /**
   * Long names are cut off in the badge; its tooltip has the full name.
   */
  productName?: string | null
  badges?: ReactNode
  /** A hint for the business about this review. */
  note?: string
  /** After the comment. */
  remark?: string
  /** Whether the reply editor is open. */
  isAnswering: boolean
  /** The reply editor, or the buttons. */
  children: ReactNode
}

/** A customer's review of a product or a restaurant, with the business's reply. */
export const ReviewCard = ({
  review,
  order,
  productName,
  badges,
  note,
  remark,
  isAnswering,
  children,
}: ReviewCardProps) => (
  <li className={`rounded-lg border border-line p-4 ${review.isHidden ? 'bg-sunken' : 'bg-surface'}`}>
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
      <StarRating rating={review.rating} />
      <span className="sr-only">{review.rating} / 5 yıldız</span>
      <strong>{customerNameOrDefault(review.displayName)}</strong>
      <span className="text-muted text-sm tabular-nums">{formatTime(review.createdAt, 'dd.MM.yyyy HH:mm')}</span>
      {order && <span className="text-muted text-sm">{order}</span>}
      {productName && (
        <ToneBadge tone="gray" title={productName} className="max-w-60 truncate">
          {productName}
        </ToneBadge>
      )}
      <span className="ml-auto flex flex-wrap gap-1">{badges}</span>
    </div>
    {note && <p className="mt-1 text-muted text-sm">{note}</p>}
    {review.comment?.trim() ? (
      <p className="mt-2 whitespace-pre-line wrap-anywhere">{review.comment}</p>
    ) : (
      <p className="mt-2 text-faint italic">Yorum yazılmadı (yalnızca puan).</p>
    )}
    {remark && <p className="mt-2 text-amber-ink text-sm">{remark}</p>}
    {review.tenantReply?.trim() && !isAnswering && (
      <Answer title="İşletme yanıtı" at={review.tenantReplyAt} text={review.tenantReply} />
    )}
    {children}
  </li>
)

interface AnswerProps {
  title: string
  at?: string | null
  text: string
}

/** The business's reply, as customers read it. */
export const Answer = ({ title, at, text }: AnswerProps) => (
  <div className="mt-3 rounded-md border-accent border-l-4 bg-sunken px-4 py-2">
    <p className="text-muted text-sm">
      {title}
      {at && ` · ${formatTime(at, 'dd.MM.yyyy HH:mm')}`}
    </p>
    <p className="whitespace-pre-line wrap-anywhere">{text}</p>
  </div>
)
