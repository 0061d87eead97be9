/*
 * Lists the questions customers asked about products and lets the shop answer, reject, publish or
 * take them down. A card reports answering, rejecting and taking down to the page, which keeps the
 * question and the chosen action in one state value and shows the matching dialog. Publishing
 * needs no dialog, so the card sends it directly. The writes made here name the store subject as
 * changed, the same one the list says it shows.
 */
import type { QueryKey } from '@tanstack/react-query'
import { useState } from 'react'
import { type ProductQuestion, productQuestionsApi } from '@/services/api/customerCare'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { FilterChips } from '@/ui/FilterChips'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { RefreshButton } from '@/ui/RefreshButton'
import { rowFacts, rowIn } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import { CareList } from './CareList'
import { careErrorText, customerNameOrDefault } from './careTexts'
import { AnswerQuestionDialog, RejectQuestionDialog } from './QuestionDialogs'
import { Answer } from './ReviewCard'

/**
 * The values are sent to the API as they are, 'all' included, so they must match what it accepts.
 * The page also compares with 'all' to tell whether a filter is set.
 */
const FILTERS = [
  { value: 'all', label: 'Tümü', title: 'Bütün sorular' },
  { value: 'pending', label: 'Yanıt Bekleyen', title: 'Henüz yanıtlamadığınız sorular' },
  { value: 'unapproved', label: 'Onaysız', title: 'Onaylanmamış (vitrinde görünmeyen) sorular' },
  { value: 'published', label: 'Vitrinde', title: 'Onaylı VE yayında olan sorular' },
]

/**
 * Question and action are held together, so there can be no action without its question and no two
 * dialogs at once.
 */
interface Opened {
  question: ProductQuestion
  to: 'answer' | 'reject' | 'takeDown'
}

export default function ProductQuestionsPage() {
  const [opened, setOpened] = useState<Opened | null>(null)
  const close = () => setOpened(null)
  // The filter chips and the link in the filtered empty state both change this list's filters; the
  // page keeps no copy of the filter.
  const list = usePagedList<ProductQuestion, { filter: string }>({
    queryKey: ['product-questions'],
    shows: ['store'],
    // Renames pageNumber to the page the API expects and passes the filter on unchanged, so the
    // filtering is left to the API and not done on the loaded rows.
    load: ({ pageNumber: page, pageSize, filter }) => productQuestionsApi.list({ filter, page, pageSize }),
    initialFilters: { filter: 'all' },
    staleTime: 15_000,
  })
  const { filter } = list.filters
  // Offered only in the empty state of a set filter. Under 'all' the filtered texts are undefined,
  // so CareList shows the plain empty text without an action.
  const showAll = () => list.setFilters({ filter: 'all' })
  // With nothing opened, the empty object makes the action undefined, and none of the three
  // dialogs below matches.
  const { to } = opened ?? {}
  // Prefers the row now in the list, so that an open dialog gets the current question after a
  // refresh. If the row has left the list, the one kept at opening is used. For example, a
  // question opened under 'pending' may drop out once a colleague answers it; without the fallback
  // its dialog would vanish while the user types.
  const question = opened && (rowIn(list.query.data, opened.question) ?? opened.question)
  return (
    <>
      <PageHeader
        title="Ürün Soruları"
        subtitle="Mağazanızdaki (Tarvesa) ürünler hakkında müşterilerinizin sorduğu sorular. Yanıtlayın, uygun bulduklarınızı vitrinde yayınlayın."
      >
        <RefreshButton query={list.query} />
      </PageHeader>
      <Notice tone="blue" className="mb-4">
        Bir soru mağaza vitrininde <strong>yalnızca hem onaylı hem yayında</strong> olduğunda görünür. Yanıt yazmak tek
        başına yayınlamaz; “Vitrine Koy” düğmesi soruyu onaylar ve vitrine çıkarır. “Reddet” ise soruyu vitrinden
        tamamen çıkarır, gerekçeniz yalnızca soruyu soran müşteriye gösterilir.
      </Notice>
      <div className="mb-4">
        <FilterChips
          label="Sorular"
          options={FILTERS}
          value={filter}
          onChange={chosen => list.setFilters({ filter: chosen })}
        />
      </div>
      <CareList
        list={list}
        errorTitle="Ürün soruları yüklenemedi"
        empty={{
          title: 'Henüz soru yok',
          text: 'Müşterileriniz ürün sayfasından soru sorduğunda sorular burada listelenir.',
        }}
        filtered={
          filter === 'all'
            ? undefined
            : {
                title: 'Filtreye uyan soru yok',
                text: 'Filtreyi değiştirerek diğer soruları görüntüleyebilirsiniz.',
                action: 'Tümünü göster',
                onClear: showAll,
              }
        }
        unit="soru"
      >
        {row => (
          <QuestionCard
            key={row.id}
            question={row}
            listKey={list.queryKey}
            onOpen={next => setOpened({ question: row, to: next })}
          />
        )}
      </CareList>
      {question && to === 'answer' && <AnswerQuestionDialog question={question} onClose={close} />}
      {question && to === 'reject' && <RejectQuestionDialog question={question} onClose={close} />}
      {question && to === 'takeDown' && (
        <ConfirmWrite
          type="warning"
          title="Vitrinden kaldır"
          message={`"${question.question}" sorusu ve yanıtınız ürün sayfasında artık görünmeyecek. İstediğinizde tekrar vitrine koyabilirsiniz.`}
          confirmText="Kaldır"
          send={() => productQuestionsApi.publish(question.id, false)}
          changes={['store']}
          done="Soru vitrinden kaldırıldı."
          failed="Yayın durumu güncellenemedi."
          errorText={careErrorText}
          closesOnFailure
          onClose={close}
        />
      )}
    </>
  )
}

/**
 * The card gets the list's query key besides its question, because the publish write uses it to
 * look at the row's facts. The action type is taken from Opened, so the card can ask only for
 * dialogs the page knows.
 */
interface QuestionCardProps {
  question: ProductQuestion
  listKey: QueryKey
  onOpen: (to: Opened['to']) => void
}

/**
 * The main button and the badges follow from the question's fields alone. An answer of only spaces
 * counts as none: the badge says an answer is awaited, and the button offers to write one, not to
 * edit it.
 */
const QuestionCard = ({ question, listKey, onOpen }: QuestionCardProps) => {
  // The void input lets the button call run() without an argument. Four facts go with the write:
  // approval, publication, answer and reject reason. They are the ones on the card that bear on
  // whether to publish, so a field added for that decision belongs in this list too.
  const publish = useWrite<void, unknown>({
    // Sends true to publish; the page's take-down dialog calls the same method with false. The
    // button is disabled while the write is pending, so a second click does not send it twice.
    send: () => productQuestionsApi.publish(question.id, true),
    seen: rowFacts(listKey, question, now => [now.isApproved, now.isPublished, now.answer, now.rejectReason]),
    changes: ['store'],
    done: 'Soru vitrinde yayınlandı.',
    failed: 'Yayın durumu güncellenemedi.',
    errorText: careErrorText,
  })
  const { productName, answer, answeredAt, rejectReason, isApproved, isPublished } = question
  // Both flags are needed. A question that is approved but not published is marked as not on
  // display, has no unapproved badge and offers publishing; with both flags true, the button
  // offers taking it down and goes through the page's confirmation.
  const isShown = isApproved && isPublished
  return (
    <li className="rounded-lg border border-line bg-surface p-4">
      <div className="flex flex-wrap items-center gap-x-3 gap-y-1">
        <strong>{customerNameOrDefault(question.displayName)}</strong>
        <span className="text-muted text-sm tabular-nums">{formatTime(question.createdAt, 'dd.MM.yyyy HH:mm')}</span>
        {productName && (
          <ToneBadge tone="gray" title={productName} className="max-w-60 truncate">
            {productName}
          </ToneBadge>
        )}
        <span className="ml-auto flex flex-wrap gap-1">
          {isShown ? (
            <ToneBadge tone="green">Vitrinde</ToneBadge>
          ) : (
            <ToneBadge tone="gray" title="Vitrinde görünmesi için hem onaylı hem yayında olmalıdır.">
              Vitrinde değil
            </ToneBadge>
          )}
          {!isApproved && <ToneBadge tone="amber">Onaysız</ToneBadge>}
          {!answer?.trim() && <ToneBadge tone="indigo">Yanıt bekliyor</ToneBadge>}
        </span>
      </div>
      <p className="mt-2 whitespace-pre-line wrap-anywhere">{question.question}</p>
      {answer?.trim() && <Answer title="Yanıtınız" at={answeredAt} text={answer} />}
      {rejectReason && <p className="mt-2 text-red-ink text-sm">Ret gerekçeniz: {rejectReason}</p>}
      <div className="mt-3 flex flex-wrap gap-2">
        <Button size="sm" onClick={() => onOpen('answer')}>
          {answer?.trim() ? 'Yanıtı Düzenle' : 'Yanıtla'}
        </Button>
        {isShown ? (
          <Button
            look="secondary"
            size="sm"
            title="Soruyu vitrinden kaldır (soru silinmez)."
            onClick={() => onOpen('takeDown')}
          >
            Vitrinden Kaldır
          </Button>
        ) : (
          <Button
            look="secondary"
            size="sm"
            title="Soruyu onayla ve vitrinde yayınla."
            disabled={publish.isPending}
            onClick={() => publish.run()}
          >
            Vitrine Koy
          </Button>
        )}
        <Button look="quiet" size="sm" className="ml-auto" onClick={() => onOpen('reject')}>
          Reddet
        </Button>
      </div>
    </li>
  )
}
