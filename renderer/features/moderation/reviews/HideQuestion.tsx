/*
 * Asks for confirmation before a review is hidden or published again, and sends the change when
 * confirmed. The review's current `isHidden` decides the direction, and with it the texts, icon
 * and tone, so the caller passes only the review.
 */
import { Eye, EyeOff } from 'lucide-react'
import { reviewErrorText } from '@/features/store/restaurantReviews'
import { type ModeratedReview, restaurantReviewsAdminApi } from '@/services/api/restaurantReviews'
import { ConfirmWrite } from '@/ui/ConfirmWrite'

interface HideQuestionProps {
  review: ModeratedReview
  onClose: () => void
}

export function HideQuestion({
  review: { id, isHidden, isReported, tenantName, displayName },
  onClose,
}: HideQuestionProps) {
  // Names fall back to general words when they are missing or blank, so the sentence stays
  // readable in both messages.
  const about = `${tenantName?.trim() || 'İşletme'} için ${displayName?.trim() || 'Müşteri'} adlı müşterinin yorumu`
  // Both branches have the same fields, which are spread into the dialog as its props. The extra
  // sentence about the report appears only when a reported review is being hidden.
  const texts = isHidden
    ? {
        title: 'Yorumu yeniden yayınla',
        message: `${about} yeniden yayınlanacak ve işletme puanına dahil edilecek. Devam edilsin mi?`,
        confirmText: 'Göster',
        done: 'Yorum yeniden yayınlandı.',
        failed: 'Yorum yayınlanamadı.',
      }
    : {
        title: 'Yorumu gizle',
        message: `${about} gizlenecek: hiçbir herkese açık sayfada görünmeyecek ve işletme puanı yeniden hesaplanacak.${isReported ? ' Açık bildirim de kapatılmış sayılır.' : ''} Devam edilsin mi?`,
        confirmText: 'Gizle',
        done: 'Yorum gizlendi.',
        failed: 'Yorum gizlenemedi.',
      }
  return (
    <ConfirmWrite
      {...texts}
      type={isHidden ? 'info' : 'danger'}
      icon={isHidden ? Eye : EyeOff}
      send={() => restaurantReviewsAdminApi.setHidden(id, !isHidden)}
      changes={['store']}
      errorText={reviewErrorText}
      closesOnFailure
      onClose={onClose}
    />
  )
}
