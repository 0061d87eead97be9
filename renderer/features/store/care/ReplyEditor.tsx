import { queryOptions, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { createStore, type StoreApi, useStore } from 'zustand'
import { keptForSession } from '@/services/keptForSession'
import { Button } from '@/ui/Button'
import { factsIn } from '@/ui/seenFacts'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useWrite } from '@/ui/useWrite'
import type { ErrorText } from '@/utils/apiErrors'
import { CareText } from './CareText'
import { CARE_LIMITS } from './careTexts'

interface Review {
  id: string
  /** The published reply. */
  tenantReply?: string | null
}

/** The review itself is read: a colleague's reply takes it off a list of unanswered ones. */
const reviewQuery = (review: Review, { getById }: ReplyEditorProps['api']) =>
  queryOptions({
    queryKey: ['answered-review', review.id],
    queryFn: () => getById(review.id),
    meta: { shows: ['store'] },
    initialData: review,
    staleTime: 0,
    gcTime: 0,
  })

interface ReplyDraft {
  /** Undefined while it equals the published reply, which the field then shows. */
  text?: string
}

/** Unsent replies by the review's id. `work` names the page on which they are written, as the menu does. */
export const keptReplies = (work: { title: string; page: string }) =>
  keptForSession(
    () => createStore<ReplyDraft>(() => ({})),
    draft => Boolean(draft.getState().text?.trim()) && work,
  )

interface ReplyEditorProps {
  review: Review
  draft: StoreApi<ReplyDraft>
  api: { getById: (id: string) => Promise<Review>; reply: (id: string, reply: string) => Promise<unknown> }
  errorText: ErrorText
  placeholder: string
  onClose: () => void
}

/** The business's public answer to a review. A failed save leaves it open with its text. */
export function ReplyEditor({ review, draft, api, errorText, placeholder, onClose }: ReplyEditorProps) {
  const query = reviewQuery(review, api)
  const before = useQuery(query).data.tenantReply?.trim() ?? ''
  const { text = before } = useStore(draft)
  const forget = () => draft.setState({ text: undefined })
  const save = useWrite({
    send: (reply: string) => api.reply(review.id, reply),
    seen: factsIn(query, ({ tenantReply }: Review) => tenantReply),
    changes: ['store'],
    done: before ? 'Yanıt güncellendi.' : 'Yanıt yayınlandı.',
    failed: 'Yanıt kaydedilemedi.',
    errorText,
    // During a slow save, the user may have reopened the editor and typed on.
    onDone: (_, sent) => draft.getState().text?.trim() === sent && forget(),
    onClose,
  })
  useOpenQuestion(save)
  const [wasSent, setSent] = useState(false)
  const isEmpty = text.trim() === ''
  const submit = () => {
    setSent(true)
    if (!isEmpty) save.run(text.trim())
  }
  return (
    <div className="mt-3 space-y-3">
      <CareText
        label={before ? 'Yanıtı düzenle' : 'Yanıtınız'}
        autoFocus
        rows={3}
        max={CARE_LIMITS.reply}
        value={text}
        stored={before}
        onChange={typed => draft.setState({ text: typed === before ? undefined : typed })}
        error={wasSent && isEmpty ? 'Yanıt boş bırakılamaz.' : undefined}
        hint="Düz metin; herkese açık yayınlanır."
        placeholder={placeholder}
        disabled={save.isPending}
      />
      <div className="flex justify-end gap-2">
        <Button
          look="secondary"
          disabled={save.isPending}
          onClick={() => {
            forget()
            onClose()
          }}
        >
          Vazgeç
        </Button>
        <Button busy={save.isPending && 'Kaydediliyor...'} onClick={submit}>
          {before ? 'Yanıtı Güncelle' : 'Yanıtı Yayınla'}
        </Button>
      </div>
    </div>
  )
}
