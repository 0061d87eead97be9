/*
 * Draws the stages of a case as a row of chips and, while the case is active, a form that moves it
 * to another stage. `stagePlaces` yields one place per stage, and the place picks the chip's look.
 * A move is sent with an optional note; on success the new stage is written into the cached case
 * first, and then the form's own state is reset. That state holds just what the user entered,
 * while the stage shown by default comes from the case.
 */
import { useQueryClient } from '@tanstack/react-query'
import { ArrowRight, Check, ChevronRight, TriangleAlert } from 'lucide-react'
import { Fragment, useState } from 'react'
import toast from 'react-hot-toast'
import { type ConsultingCase, consultingCaseQuery, consultingCasesApi } from '@/services/api/consulting'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useWrite } from '@/ui/useWrite'
import { ColorDot } from '../badges'
import { consultingErrorText } from '../errorText'
import { caseActions, stagePlaces } from './caseActions'

const LOOKS = {
  passed: 'bg-green-soft text-green-ink',
  current: 'bg-accent text-on-accent',
  ahead: 'bg-gray-soft text-gray-ink',
}

/**
 * `caseActions` gets false for the owner flag because only `move` is read here, and that depends
 * on the status alone. A case that isn't active still shows its chips, without the form.
 */
export function StagePipeline({ detail }: { detail: ConsultingCase }) {
  const { stages, isStageOverdue, daysInStage } = detail
  const places = stagePlaces(detail)
  return (
    <Panel
      title="Aşama Hattı"
      empty={stages.length === 0 && 'Bu dosya tipinde tanımlı aşama yok.'}
      actions={
        isStageOverdue && (
          <ToneBadge tone="red">
            <TriangleAlert size={14} aria-hidden />
            Aşama SLA süresi aşıldı ({daysInStage} gün)
          </ToneBadge>
        )
      }
    >
      <ol className="flex flex-wrap items-center gap-2">
        {stages.map(({ id, name, color, isSuccessStage }, index) => {
          // Both arrays have the same order and length, so the index fits. With stages A, B, C and
          // B current, the places are passed, current, ahead. If the current stage isn't in the
          // list, its index is -1 and the whole row is ahead.
          const place = places[index] ?? 'ahead'
          return (
            <Fragment key={id}>
              <li
                aria-current={place === 'current' ? 'step' : undefined}
                className={`inline-flex items-center gap-2 rounded-full px-3 py-1 font-medium text-sm ${LOOKS[place]}`}
              >
                {color && place !== 'current' && <ColorDot color={color} />}
                {name}
                {isSuccessStage && <Check size={14} aria-label="Başarı aşaması" />}
              </li>
              {index < stages.length - 1 && <ChevronRight size={16} aria-hidden className="text-faint" />}
            </Fragment>
          )
        })}
      </ol>
      {caseActions(detail, false).move && <StageMove detail={detail} />}
    </Panel>
  )
}

function StageMove({ detail: { id, stages, currentStageId } }: { detail: ConsultingCase }) {
  const client = useQueryClient()
  // Undefined means that the user has not chosen anything, which is different from an empty
  // choice.
  const [chosen, setChosen] = useState<string>()
  const [note, setNote] = useState('')
  // A typed note counts as unsaved, but a chosen stage alone does not. The open question further
  // down takes both into account.
  useUnsavedChanges(note !== '')
  // Until the user chooses a stage, the field follows the case: a colleague may move it meanwhile.
  const known = stages.some(stage => stage.id === currentStageId) ? (currentStageId ?? '') : ''
  // With `??`, an empty choice stays empty instead of falling back to the case's stage, so that
  // submitting it asks for a stage.
  const stageId = chosen ?? known
  const move = useWrite({
    // The note is trimmed only in the request, and a blank one goes out as undefined. `sent.note`
    // therefore keeps the exact text of the field, which the comparison in `onDone` relies on.
    send: ({ stageId, note }: { stageId: string; note: string }) =>
      consultingCasesApi.updateStage(id, stageId, note.trim() || undefined),
    seen: factsIn(consultingCaseQuery(id), now => now.currentStageId),
    changes: ['cases'],
    done: 'Aşama güncellendi',
    failed: 'Aşama güncellenemedi',
    errorText: consultingErrorText,
    onDone(_, sent) {
      // Until the case is fetched again, the field would show the old stage, and another press would move the case back.
      client.setQueryData(consultingCaseQuery(id).queryKey, now => now && { ...now, currentStageId: sent.stageId })
      // The user may have typed on while the request was running. The note is cleared only if it
      // is still the one that was sent: after sending "Paid", a field that now reads "Paid,
      // waiting" is kept.
      setNote(now => (now === sent.note ? '' : now))
      // A different stage chosen meanwhile is kept too. Otherwise the field follows the case
      // again, which already has the new stage because the cache was written first.
      setChosen(now => (now === sent.stageId ? undefined : now))
    },
  })
  useOpenQuestion(move, chosen !== undefined || note !== '')
  return (
    <form
      className="mt-4 flex flex-wrap items-end gap-3 border-line border-t pt-4"
      onSubmit={event => {
        event.preventDefault()
        // The id is empty if the case's stage isn't in the list and nothing was chosen, or if the
        // choice itself is empty.
        if (stageId) move.run({ stageId, note })
        else toast.error('Aşama seçin')
      }}
    >
      <FormField label="Aşamaya Al" className="w-64">
        <SelectInput
          placeholder="Aşama seçin"
          options={stages.map(({ id: value, name, slaDays }) => ({
            value,
            label: slaDays ? `${name} (SLA ${slaDays}g)` : name,
          }))}
          value={stageId}
          onChange={event => setChosen(event.target.value)}
        />
      </FormField>
      <FormField label="Not (opsiyonel)" className="min-w-48 flex-1">
        <TextInput placeholder="Geçiş notu" value={note} onChange={event => setNote(event.target.value)} />
      </FormField>
      <Button type="submit" icon={ArrowRight} busy={move.isPending && 'İşleniyor...'}>
        İlerlet
      </Button>
    </form>
  )
}
