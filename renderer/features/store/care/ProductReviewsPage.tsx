/*
 * Lists product reviews and lets the shop reply, approve, hide or show them again. The page keeps
 * two separate states: the review being answered, whose row turns into a reply editor, and the
 * review a confirmation is open for. Approving and unhiding are sent directly from the row, while
 * hiding and removing a reply go up to the page and are confirmed first. The answered review is
 * also given to CareList, which keeps its row on screen when the loaded page lacks it, so a
 * refresh does not take away the editor.
 */
import type { QueryKey } from '@tanstack/react-query'
import { useState } from 'react'
import { type ProductReview, productReviewsApi } from '@/services/api/customerCare'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { FilterChips } from '@/ui/FilterChips'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { RefreshButton } from '@/ui/RefreshButton'
import { rowFacts } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { useWrite } from '@/ui/useWrite'
import { CareList } from './CareList'
import { careErrorText, customerNameOrDefault, orderReference } from './careTexts'
import { productReviewVisibility } from './productReviews'
import { keptReplies, ReplyEditor } from './ReplyEditor'
import { ReviewCard } from './ReviewCard'

/**
 * The values go to the API unchanged. Only 'all' has a meaning in this page: it selects the plain
 * empty text instead of the one with a link to show everything.
 */
const FILTERS = [
  { value: 'all', label: 'Tümü', title: 'Bütün değerlendirmeler' },
  { value: 'visible', label: 'Vitrinde', title: 'Onaylı ve gizlenmemiş değerlendirmeler' },
  { value: 'hidden', label: 'Gizlenenler', title: 'Gizlenmiş (ortalamaya dahil olmayan) değerlendirmeler' },
  { value: 'unanswered', label: 'Yanıtsız', title: 'Henüz yanıtlamadığınız değerlendirmeler' },
]

/**
 * Made once when the module loads, not on each render or per row. A row calls it with its review
 * id to get the draft for its editor, so drafts are told apart by review.
 */
const replyTo = keptReplies({ title: 'Ürün Değerlendirmeleri', page: '/product-reviews' })

/**
 * The two actions that need a confirmation. Approving and unhiding are missing here because the
 * row sends them without asking.
 */
interface Asked {
  review: ProductReview
  about: 'hide' | 'removeReply'
}

export default function ProductReviewsPage() {
  // Holds the whole review and not just its id, since CareList needs a complete row to put first
  // when the list lacks it. A single value means one editor at a time: answering a second review
  // closes the first one's editor. When an editor closes, the state is cleared only if it still
  // holds that editor's review, so a late close cannot shut another one.
  const [answered, setAnswered] = useState<ProductReview | null>(null)
  // The review as it was when the button was pressed. The confirmation keeps showing this name and
  // rating even if the list is refreshed meanwhile.
  const [asked, setAsked] = useState<Asked | null>(null)
  const list = usePagedList<ProductReview, { filter: string }>({
    queryKey: ['product-reviews'],
    shows: ['store'],
    // Only the page number is renamed; filtering and paging are left to the API.
    load: ({ pageNumber: page, pageSize, filter }) => productReviewsApi.list({ filter, page, pageSize }),
    initialFilters: { filter: 'all' },
    staleTime: 15_000,
  })
  const { filter } = list.filters
  // Used by the chips and by the link in the empty state, so both ways of changing the filter also
  // close the editor.
  const choose = (chosen: string) => {
    // Without this, CareList would put the answered review at the top of the new result, even
    // where it does not fit the chosen filter. Changing the page does not come through here, so an
    // open editor moves along to the next page as its first row.
    setAnswered(null)
    list.setFilters({ filter: chosen })
  }
  return (
    <>
      <PageHeader
        title="Ürün Değerlendirmeleri"
        subtitle="Mağazanızdan (Tarvesa) satın aldıkları ürünler için müşterilerinizin bıraktığı puan ve yorumlar. Yanıtlayabilir, uygunsuz içerikleri gizleyebilirsiniz."
      >
        <RefreshButton query={list.query} />
      </PageHeader>
      <Notice tone="blue" className="mb-4">
        <strong>Gizlenen değerlendirmeler ürünün puan ortalamasına dahil edilmez</strong> ve mağaza vitrininde görünmez.
        Gizleme değerlendirmeyi silmez; istediğinizde tekrar görünür yapabilirsiniz.
      </Notice>
      <div className="mb-4">
        <FilterChips label="Değerlendirmeler" options={FILTERS} value={filter} onChange={choose} />
      </div>
      <CareList
        list={list}
        errorTitle="Değerlendirmeler yüklenemedi"
        empty={{
          title: 'Henüz değerlendirme yok',
          text: 'Müşterileriniz satın aldıkları ürünleri değerlendirdiğinde yorumlar burada görünür.',
        }}
        filtered={
          filter === 'all'
            ? undefined
            : {
                title: 'Filtreye uyan değerlendirme yok',
                text: 'Filtreyi değiştirerek diğer değerlendirmeleri görüntüleyebilirsiniz.',
                action: 'Tümünü göster',
                onClear: () => choose('all'),
              }
        }
        unit="değerlendirme"
        typedIn={answered}
      >
        {review => (
          <ProductReviewRow
            key={review.id}
            review={review}
            listKey={list.queryKey}
            isAnswering={review.id === answered?.id}
            onAnswer={() => setAnswered(review)}
            onAnswered={() => setAnswered(open => (open?.id === review.id ? null : open))}
            onAsk={about => setAsked({ review, about })}
          />
        )}
      </CareList>
      {asked && <Question {...asked} onClose={() => setAsked(null)} />}
    </>
  )
}

/**
 * Whether the row is being answered is decided by the page, not by the row, which is what keeps it
 * to one open editor. While it is open, the editor takes the place of all the action buttons.
 */
interface ProductReviewRowProps {
  review: ProductReview
  listKey: QueryKey
  isAnswering: boolean
  onAnswer: () => void
  onAnswered: () => void
  onAsk: (about: Asked['about']) => void
}

function ProductReviewRow({ review, listKey, isAnswering, onAnswer, onAnswered, onAsk }: ProductReviewRowProps) {
  // The hint serves twice: as the badge's title and, when the review is not shown to customers, as
  // a note on the card that can be read without hovering.
  const { label, tone, hint, isShown } = productReviewVisibility(review)
  // A reply that is missing or made only of spaces counts as none, so the row offers writing one
  // and hides the button to remove it.
  const hasReply = Boolean(review.tenantReply?.trim())
  // Shared by the two writes below. Approval and hiding together decide what the badge says, and
  // approving a hidden review also lifts the hiding, as its button explains, so each write has to
  // look at both facts.
  const visibility = rowFacts(listKey, review, now => [now.isApproved, now.isHidden])
  // One write for both directions: the button passes the opposite of the current approval. For an
  // unapproved review, run gets true and the review is approved; for an approved one it gets false
  // and the approval is withdrawn.
  const approve = useWrite({
    send: (isApproved: boolean) => productReviewsApi.approve(review.id, isApproved),
    seen: visibility,
    changes: ['store'],
    // Chooses the text by the value that was sent and not by the row, which may already show the
    // new state when the message appears.
    done: (_, isApproved) => (isApproved ? 'Değerlendirme onaylandı.' : 'Onay kaldırıldı.'),
    failed: 'Onay durumu güncellenemedi.',
    errorText: careErrorText,
  })
  // Only ever sends false. Hiding takes the other route, through the page's confirmation, because
  // it removes the review from the product's average.
  const unhide = useWrite<void, unknown>({
    send: () => productReviewsApi.hide(review.id, false),
    seen: visibility,
    changes: ['store'],
    done: 'Değerlendirme tekrar görünür yapıldı.',
    failed: 'Görünürlük güncellenemedi.',
    errorText: careErrorText,
  })
  return (
    <ReviewCard
      review={review}
      order={orderReference(null, review.orderId)}
      productName={review.productName}
      badges={
        <ToneBadge tone={tone} title={hint}>
          {label}
        </ToneBadge>
      }
      note={isShown ? undefined : hint}
      isAnswering={isAnswering}
    >
      {isAnswering ? (
        <ReplyEditor
          review={review}
          draft={replyTo(review.id)}
          api={productReviewsApi}
          errorText={careErrorText}
          placeholder="Müşterinize teşekkür edin ya da yaşanan sorunu açıklayın. Yanıtınız ürün sayfasında herkese açık görünür."
          onClose={onAnswered}
        />
      ) : (
        <div className="mt-3 flex flex-wrap gap-2">
          <Button look="secondary" size="sm" onClick={onAnswer}>
            {hasReply ? 'Yanıtı Düzenle' : 'Yanıtla'}
          </Button>
          {hasReply && (
            <Button look="quiet" size="sm" onClick={() => onAsk('removeReply')}>
              Yanıtı Kaldır
            </Button>
          )}
          <Button
            look={review.isApproved ? 'secondary' : 'primary'}
            size="sm"
            title={
              review.isApproved
                ? 'Onayı kaldır: değerlendirme vitrinden çıkar ve ürün ortalamasına girmez.'
                : 'Onaylandığında değerlendirme vitrine çıkar ve gizliyse gizliliği kaldırılır.'
            }
            disabled={approve.isPending}
            onClick={() => approve.run(!review.isApproved)}
          >
            {review.isApproved ? 'Onayı Kaldır' : 'Onayla'}
          </Button>
          {review.isHidden ? (
            <Button
              look="secondary"
              size="sm"
              className="ml-auto"
              title="Değerlendirmeyi tekrar vitrine al (ortalamaya yeniden dahil olur)."
              disabled={unhide.isPending}
              onClick={() => unhide.run()}
            >
              Gizlemeyi Kaldır
            </Button>
          ) : (
            <Button
              look="quiet"
              size="sm"
              className="ml-auto"
              title="Değerlendirmeyi vitrinden kaldır (ürün ortalamasından da çıkar)."
              onClick={() => onAsk('hide')}
            >
              Gizle
            </Button>
          )}
        </div>
      )}
    </ReviewCard>
  )
}

/**
 * Renders one of two confirmations, chosen by the action. Neither uses the list's facts; both work
 * on the review captured when the user pressed the button.
 */
function Question({ review, about, onClose }: Asked & { onClose: () => void }) {
  const name = customerNameOrDefault(review.displayName)
  // What both confirmations have in common, spread in last. The as const keeps 'store' a literal;
  // in a plain object it would widen to string and might not fit the type of changes. With
  // closesOnFailure set, the confirmation does not stay open after a failed write.
  const write = { changes: ['store' as const], errorText: careErrorText, closesOnFailure: true, onClose }
  if (about === 'hide')
    return (
      <ConfirmWrite
        type="warning"
        title="Değerlendirmeyi gizle"
        message={`${name} adlı müşterinin ${review.rating} yıldızlı değerlendirmesi mağaza vitrininden kaldırılacak ve ÜRÜNÜN PUAN ORTALAMASINDAN ÇIKARILACAK. Değerlendirme silinmez; istediğinizde tekrar görünür yapabilirsiniz. Devam edilsin mi?`}
        confirmText="Gizle"
        send={() => productReviewsApi.hide(review.id, true)}
        done="Değerlendirme gizlendi; ürün ortalamasından çıkarıldı."
        failed="Görünürlük güncellenemedi."
        {...write}
      />
    )
  // Reached for 'removeReply', the only other action. The reply is removed by sending null through
  // the reply method, so the review itself, with its rating and text, is not what this call
  // addresses.
  return (
    <ConfirmWrite
      title="Yanıtı kaldır"
      message={`${name} adlı müşterinin değerlendirmesine verdiğiniz yanıt kaldırılacak ve ürün sayfasında artık görünmeyecek. Devam edilsin mi?`}
      confirmText="Kaldır"
      send={() => productReviewsApi.reply(review.id, null)}
      done="Yanıt kaldırıldı."
      failed="Yanıt kaldırılamadı."
      {...write}
    />
  )
}
