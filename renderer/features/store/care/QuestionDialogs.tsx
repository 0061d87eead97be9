/*
 * Two dialogs in which the business answers or rejects a shopper's product question. Each gets the
 * question from a list, shows that copy at once and reads the question itself through a shared
 * query, so the text on screen and the facts given to `useWrite` come from one cache entry.
 * `TextDialog` holds the typed text and hands it over trimmed; the dialog here turns it into a
 * single request.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { type ProductQuestion, productQuestionsApi } from '@/services/api/customerCare'
import { Checkbox } from '@/ui/Checkbox'
import { factsIn } from '@/ui/seenFacts'
import { useEdits } from '@/ui/useWorkingCopy'
import { useWrite } from '@/ui/useWrite'
import { joined } from '@/utils/text'
import { CARE_LIMITS, careErrorText, customerNameOrDefault } from './careTexts'
import { Answer } from './ReviewCard'
import { TextDialog } from './TextDialog'

interface QuestionDialogProps {
  /** As the list has it now. */
  question: ProductQuestion
  onClose: () => void
}

const Asked = ({ question: { displayName, productName, question } }: { question: ProductQuestion }) => (
  <>
    <p className="text-muted text-sm">{joined(' · ', customerNameOrDefault(displayName), productName)}</p>
    <p className="whitespace-pre-line">{question}</p>
  </>
)

/** The question itself is read: a colleague's answer takes it off a list of unanswered ones. */
const questionQuery = (question: ProductQuestion) =>
  queryOptions({
    queryKey: ['answered-question', question.id],
    // The list's copy is shown first, but with a `staleTime` of 0 it counts as old and is fetched
    // again on mount. With a `gcTime` of 0 the entry goes once nothing uses it, so the next
    // opening starts from the list's copy again.
    queryFn: () => productQuestionsApi.getById(question.id),
    meta: { shows: ['store'] },
    initialData: question,
    staleTime: 0,
    gcTime: 0,
  })

/** What shoppers read of it now: a colleague may have answered it, published it or taken it down. */
const answerFacts = (query: ReturnType<typeof questionQuery>) =>
  factsIn(query, ({ answer, isApproved, isPublished }: ProductQuestion) => [answer, isApproved, isPublished])

export function AnswerQuestionDialog({ question: listed, onClose }: QuestionDialogProps) {
  const query = questionQuery(listed)
  // `initialData` fills `data` from the first render, so neither dialog needs a loading state.
  const { data: question } = useQuery(query)
  // Ticked at first only if the question is both approved and published. One that is approved but
  // not published starts unticked, and missing flags count as false.
  const { values, change, edits, noteTry } = useEdits({
    isPublished: Boolean(question.isApproved && question.isPublished),
  })
  const { isPublished } = values
  const save = useWrite({
    send: ({ answer, publish }: { answer: string; publish: boolean }) =>
      productQuestionsApi.answer(question.id, answer, publish),
    seen: answerFacts(query),
    changes: ['store'],
    // `publish` travels with the text as input of the write, so the message tells what was sent,
    // even if the checkbox has changed since.
    done: (_, { publish }) => (publish ? 'Yanıt kaydedildi ve soru yayınlandı.' : 'Yanıt kaydedildi.'),
    failed: 'Yanıt kaydedilemedi.',
    errorText: careErrorText,
    onClose,
  })
  return (
    <TextDialog
      title="Soruyu Yanıtla"
      about={<Asked question={question} />}
      field={{
        label: 'Yanıtınız',
        required: true,
        rows: 5,
        max: CARE_LIMITS.answer,
        placeholder:
          'Müşterinizin sorusunu net biçimde yanıtlayın. Yayınlarsanız yanıtınız ürün sayfasında herkese açık görünür.',
        hint: `Düz metin; en fazla ${CARE_LIMITS.answer} karakter.`,
      }}
      stored={question.answer ?? ''}
      refuse={text => (text ? undefined : 'Yanıt boş bırakılamaz.')}
      submitLabel="Yanıtı Kaydet"
      save={save}
      onSubmit={answer => {
        // Notes the checkbox edit before the write starts, as `TextDialog` does with its own text
        // just before it calls this.
        noteTry(edits)
        save.run({ answer, publish: isPublished })
      }}
      onClose={onClose}
    >
      <Checkbox
        checked={isPublished}
        hint="İşaretlenirse soru onaylanır ve ürün sayfasında görünür. İşaretlenmezse yanıt kaydedilir ama soru vitrine çıkmaz."
        onChange={event => change({ isPublished: event.target.checked })}
      >
        Yanıtladıktan sonra vitrinde yayınla
      </Checkbox>
    </TextDialog>
  )
}

/**
 * Passes no `refuse`, so an empty reason can be sent, and no `stored`, so the field starts empty.
 */
export function RejectQuestionDialog({ question: listed, onClose }: QuestionDialogProps) {
  const query = questionQuery(listed)
  const { data: question } = useQuery(query)
  const reject = useWrite({
    // The reason arrives trimmed: three spaces become an empty string here, which is sent as null.
    send: (reason: string) => productQuestionsApi.reject(question.id, reason || null),
    seen: answerFacts(query),
    changes: ['store'],
    done: 'Soru reddedildi; vitrinde görünmeyecek.',
    failed: 'Soru reddedilemedi.',
    errorText: careErrorText,
    onClose,
  })
  return (
    <TextDialog
      title="Soruyu Reddet"
      intro="Reddedilen soru onaysız ve yayın dışı olur; ürün sayfasında görünmez. Soru silinmez — daha sonra yanıtlayıp yayınlayabilirsiniz. Gerekçeniz yalnızca soruyu soran müşteriye gösterilir."
      about={
        <>
          <Asked question={question} />
          {question.answer?.trim() && <Answer title="Yanıtınız" text={question.answer} />}
        </>
      }
      field={{
        label: 'Ret gerekçesi (isteğe bağlı)',
        rows: 3,
        max: CARE_LIMITS.questionRejectReason,
        placeholder: 'Örn. soru ürünle ilgili değil.',
        hint: `Boş bırakılabilir; en fazla ${CARE_LIMITS.questionRejectReason} karakter.`,
      }}
      submitLabel="Soruyu Reddet"
      submitLook="danger"
      savingLabel="Reddediliyor..."
      save={reject}
      onSubmit={reject.run}
      onClose={onClose}
    />
  )
}
