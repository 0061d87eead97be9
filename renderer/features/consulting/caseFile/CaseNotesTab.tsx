import { Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { type CaseNote, type ConsultingCase, consultingCasesApi } from '@/services/api/consulting'
import { CaseNoteType, NOTE_TYPE_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { useIsOwner } from '@/services/session'
import { Button, IconButton } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { useForm } from '@/ui/useForm'
import { useShownFailure } from '@/ui/useShownFailure'
import { useWrite } from '@/ui/useWrite'
import { formatLocalTime } from '@/utils/localTimes'
import { ConfirmDeletion } from '../ConfirmDeletion'
import { StaffField } from '../choices'
import { consultingErrorText } from '../errorText'
import { numberOrNull } from '../numberTexts'

const TYPES = toSelectOptions(NOTE_TYPE_LABELS)
const NEW_NOTE = 'Görüşme / Not Ekle'

export const CaseNotesTab = ({ detail }: { detail: ConsultingCase }) => (
  <>
    <NewNote caseId={detail.id} />
    <NoteList notes={detail.notes} />
  </>
)

function NewNote({ caseId }: { caseId: string }) {
  const isOwner = useIsOwner()
  const add = useWrite({
    send: (note: Parameters<typeof consultingCasesApi.addNote>[1], { idempotencyKey }) =>
      consultingCasesApi.addNote(caseId, note, idempotencyKey),
    changes: ['cases'],
    done: 'Görüşme kaydedildi',
    failed: 'Görüşme kaydedilemedi',
    errorText: consultingErrorText,
    // Type and employee stay for the next note.
    onDone: () => form.clearSent('content', 'duration'),
  })
  useShownFailure(add, NEW_NOTE)
  const form = useForm({
    initialValues: { type: String(CaseNoteType.Note), staffId: '', duration: '', content: '' },
    refuse: ({ content }) => (content.trim() ? undefined : 'Not içeriği zorunludur'),
    onSubmit: ({ type, staffId, duration, content }) =>
      add.run({
        interactionType: Number(type),
        content: content.trim(),
        staffId: (isOwner && staffId) || null,
        durationMinutes: numberOrNull(duration),
      }),
  })
  const problem = form.refusal ?? add.failure
  return (
    <Panel title={NEW_NOTE}>
      <form onSubmit={form.handleSubmit} className="space-y-3">
        <div className="grid gap-3 cw-sm:grid-cols-3">
          <FormField label="Tür">
            <SelectInput options={TYPES} {...form.field('type')} />
          </FormField>
          {isOwner && (
            <StaffField label="Personel" placeholder="Beni kaydet (varsayılan)" {...form.control('staffId')} />
          )}
          <FormField label="Süre (dk)">
            <TextInput type="number" min={0} max={1440} step={1} {...form.field('duration')} />
          </FormField>
        </div>
        <TextArea aria-label="Görüşme özeti" rows={3} placeholder="Görüşme özeti..." {...form.field('content')} />
        {problem && <ErrorState variant="inline" message={problem} />}
        <Button type="submit" icon={Plus} busy={add.isPending && 'Kaydediliyor...'}>
          Ekle
        </Button>
      </form>
    </Panel>
  )
}

function NoteList({ notes }: { notes: readonly CaseNote[] }) {
  const [toDelete, setToDelete] = useState<CaseNote>()
  return (
    <>
      <Panel title={`Görüşme Geçmişi (${notes.length})`} empty={notes.length === 0 && 'Görüşme kaydı yok'}>
        <ul className="space-y-3">
          {notes.map(note => (
            <li key={note.id} className="flex gap-3 rounded-md border border-line p-3">
              <div className="min-w-0 flex-1">
                <p className="flex flex-wrap items-center gap-2 text-faint text-sm">
                  <ToneBadge tone="gray">{note.interactionTypeName}</ToneBadge>
                  {formatLocalTime(note.interactionDate)}
                  {note.durationMinutes ? ` • ${note.durationMinutes} dk` : ''}
                </p>
                <p className="mt-1 whitespace-pre-line wrap-anywhere">{note.content}</p>
                {note.staffName && <p className="mt-1 text-faint text-sm">{note.staffName}</p>}
              </div>
              <IconButton icon={Trash2} label="Sil" onClick={() => setToDelete(note)} />
            </li>
          ))}
        </ul>
      </Panel>
      {toDelete && (
        <ConfirmDeletion
          title="Notu Sil"
          message="Bu görüşme kaydını silmek istediğinize emin misiniz?"
          send={() => consultingCasesApi.deleteNote(toDelete.id)}
          done="Not silindi"
          failed="Not silinemedi"
          onClose={() => setToDelete(undefined)}
        />
      )}
    </>
  )
}
