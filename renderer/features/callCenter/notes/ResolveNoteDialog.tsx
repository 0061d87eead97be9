/*
 * Marks a complaint or request as solved, with an optional text, or opens a solved one again. The
 * exported component gives EditedRecord the query for the note and builds the form from the record
 * that comes back, not from the caller's copy. The form takes its direction once from that record;
 * title, button, success message and request all follow it.
 */
import { useState } from 'react'
import { callCenterApi, callCenterNoteQuery, type TenantNote } from '@/services/api/callCenter'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useCallCenterWrite } from '../useCallCenterWrite'

interface ResolveNoteDialogProps {
  note: TenantNote
  onClose: () => void
}

/**
 * The argument is the state before the action, so a resolved note (true) gets the title for
 * reopening. The frame and the form both use it, which keeps their wording equal.
 */
const titleOf = (isReopening: boolean) => (isReopening ? 'Yeniden Aç' : 'Çözüldü İşaretle')

/** Closes a complaint or a request, or opens it again. */
export const ResolveNoteDialog = ({ note, onClose }: ResolveNoteDialogProps) => (
  <EditedRecord
    query={callCenterNoteQuery(note)}
    seen={({ subject, body, isResolved, resolutionNote }) => [subject, body, isResolved, resolutionNote]}
    title={titleOf(note.isResolved)}
    errorText="Not yüklenemedi."
    onClose={onClose}
  >
    {current => <Resolution note={current} onClose={onClose} />}
  </EditedRecord>
)

/**
 * The note prop can change while the form is open, and isReopening doesn't follow it. That is why
 * the earlier text is shown for isReopening or note.isResolved: if the note becomes resolved while
 * this form is about to resolve it, the user still sees the text that is already there.
 */
function Resolution({ note, onClose }: ResolveNoteDialogProps) {
  // Fixed when the dialog opens: it must do what its title says, even if the note changes meanwhile.
  const [isReopening] = useState(note.isResolved)
  const save = useCallCenterWrite({
    // Text of nothing but spaces trims to an empty string and goes out as undefined, while " ok "
    // goes out as "ok". When reopening, the text is left out whatever the form holds.
    send: (resolutionNote: string) =>
      callCenterApi.resolveNote(note.id, {
        isResolved: !isReopening,
        resolutionNote: isReopening ? undefined : resolutionNote.trim() || undefined,
      }),
    done: isReopening ? 'Kayıt yeniden açıldı' : 'Çözüldü olarak işaretlendi',
    failed: 'İşlem başarısız.',
    onClose,
  })
  // A note that was solved and reopened earlier still has its text, so the field starts with it.
  // When reopening, the field isn't rendered.
  const form = useForm({
    initialValues: { resolutionNote: note.resolutionNote ?? '' },
    onSubmit: ({ resolutionNote }) => save.run(resolutionNote),
  })
  return (
    <RecordDialog
      title={titleOf(isReopening)}
      size="lg"
      form={form}
      save={save}
      submitLabel={isReopening ? 'Yeniden aç' : 'Çözüldü işaretle'}
      cancelLabel="Vazgeç"
      onClose={onClose}
    >
      <div className="space-y-4">
        <div className="rounded-md bg-sunken p-4 wrap-anywhere">
          {note.subject && <p className="font-medium">{note.subject}</p>}
          <p className="whitespace-pre-line">{note.body}</p>
        </div>
        {(isReopening || note.isResolved) && (
          <div>
            <p className="font-medium text-sm">Önceki çözüm notu</p>
            <p className="whitespace-pre-line wrap-anywhere">
              {note.resolutionNote?.trim() || 'Çözüm notu girilmemiş.'}
            </p>
            {isReopening && (
              <p className="mt-2 text-faint text-sm">
                Kayıt yeniden açıldığında çözüm notu silinmez, olduğu gibi saklanır.
              </p>
            )}
          </div>
        )}
        {!isReopening && (
          <FormField label="Çözüm notu">
            <TextArea rows={3} maxLength={1000} {...form.field('resolutionNote')} />
          </FormField>
        )}
      </div>
    </RecordDialog>
  )
}
