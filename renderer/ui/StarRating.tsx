import { Star } from 'lucide-react'
import { finiteOrZero } from '@/utils/numbers'

interface StarRatingProps {
  /** From 0 to 5. The nearest whole number of stars is filled. */
  rating: number | null | undefined
  /** Of one star, in pixels. */
  size?: number
}

/** Says nothing to a screen reader: the screen adds the rating as a text. */
export const StarRating = ({ rating, size = 16 }: StarRatingProps) => (
  <span aria-hidden className="inline-flex gap-0.5">
    {[1, 2, 3, 4, 5].map(star => (
      <Star
        key={star}
        size={size}
        className={star <= Math.round(finiteOrZero(rating)) ? 'fill-star text-star' : 'text-line-strong'}
      />
    ))}
  </span>
)
