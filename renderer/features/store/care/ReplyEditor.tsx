import { queryOptions, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Button } from '@/ui/Button'
import { factsIn } from '@/ui/seenFacts'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useEdits } from '@/ui/useWorkingCopy'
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

interface ReplyEditorProps {
  review: Review
  api: { getById: (id: string) => Promise<Review>; reply: (id: string, reply: string) => Promise<unknown> }
  errorText: ErrorText
  placeholder: string
  onClose: () => void
}

/** The business's public answer to a review. A failed save leaves it open with its text. */
export function ReplyEditor({ review, api, errorText, placeholder, onClose }: ReplyEditorProps) {
  const query = reviewQuery(review, api)
  const before = useQuery(query).data.tenantReply?.trim() ?? ''
  const save = useWrite({
    send: (reply: string) => api.reply(review.id, reply),
    seen: factsIn(query, ({ tenantReply }: Review) => tenantReply),
    changes: ['store'],
    done: before ? 'Yanıt güncellendi.' : 'Yanıt yayınlandı.',
    failed: 'Yanıt kaydedilemedi.',
    errorText,
    onClose,
  })
  useOpenQuestion(save)
  const { values, change, edits, noteTry } = useEdits({ text: before })
  const { text } = values
  const [wasSent, setSent] = useState(false)
  const isEmpty = text.trim() === ''
  const submit = () => {
    setSent(true)
    if (isEmpty) return
    noteTry(edits)
    save.run(text.trim())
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
        onChange={typed => change({ text: typed })}
        error={wasSent && isEmpty ? 'Yanıt boş bırakılamaz.' : undefined}
        hint="Düz metin; herkese açık yayınlanır."
        placeholder={placeholder}
        disabled={save.isPending}
      />
      <div className="flex justify-end gap-2">
        <Button look="secondary" disabled={save.isPending} onClick={onClose}>
          Vazgeç
        </Button>
        <Button busy={save.isPending && 'Kaydediliyor...'} onClick={submit}>
          {before ? 'Yanıtı Güncelle' : 'Yanıtı Yayınla'}
        </Button>
      </div>
    </div>
  )
}
