/*
 * Provides the dialog for writing a new note or editing an existing one. An existing note first
 * goes through `EditedRecord`, which hands the result of its query to `NoteEditor`; a new one goes
 * there directly. In the editor, the form refuses an empty body or passes its values to
 * `save.run`, and `send` then chooses between update and creation.
 */
import { callCenterApi, callCenterNoteQuery, type TenantNote } from '@/services/api/callCenter'
import { CALL_NOTE_TYPE_LABELS, CallNoteType } from '@/services/enums/calls'
import { toSelectOptions } from '@/services/enums/options'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { isOpenItem } from '../callTexts'
import { useCallCenterWrite } from '../useCallCenterWrite'

interface NoteDialogProps {
  /** The business of a new note. */
  tenantId: string
  note?: TenantNote
  isSystemAdmin: boolean
  onClose: () => void
}

const TYPES = toSelectOptions(CALL_NOTE_TYPE_LABELS)

/**
 * The subject is a string here even if the note has none, as a text input needs one; `send` turns
 * an empty one back into null.
 */
type NoteValues = Pick<TenantNote, 'type' | 'body'> & { subject: string }

const valuesOf = (note?: TenantNote): NoteValues => ({
  type: note?.type ?? CallNoteType.Note,
  subject: note?.subject ?? '',
  body: note?.body ?? '',
})

const EDIT_TITLE = 'Notu Düzenle'

/**
 * The caller's note serves only to build the query. It is kept out of `rest`, so that the editor
 * starts from `current` and not from the row that was clicked.
 */
export const NoteDialog = ({ note, ...rest }: NoteDialogProps) =>
  note ? (
    <EditedRecord
      query={callCenterNoteQuery(note)}
      title={EDIT_TITLE}
      errorText="Not yüklenemedi."
      onClose={rest.onClose}
    >
      {current => <NoteEditor {...rest} note={current} />}
    </EditedRecord>
  ) : (
    <NoteEditor {...rest} />
  )

function NoteEditor({ tenantId, note, isSystemAdmin, onClose }: NoteDialogProps) {
  // Agents can't change the type of a resolved note or of one that `isOpenItem` accepts;
  // administrators can, and a new note is free for both. Only the select is locked: the unchanged
  // type is still sent with the other values.
  const hasFixedType = note !== undefined && !isSystemAdmin && (note.isResolved || isOpenItem(note))
  const save = useCallCenterWrite({
    send({ type, subject, body }: NoteValues, { idempotencyKey }) {
      const written = { type, subject: subject.trim() || null, body: body.trim() }
      // Only creation carries the idempotency key, because a repeated request could add a second
      // note. Repeating an update writes the same values to the same note.
      return note
        ? callCenterApi.updateNote(note.id, written)
        : callCenterApi.createNote({ tenantId, ...written }, idempotencyKey)
    },
    done: note ? 'Not güncellendi' : 'Not eklendi',
    failed: 'Not kaydedilemedi.',
    onClose,
  })
  const form = useForm({
    initialValues: valuesOf(note),
    // Has to trim as `send` does. Otherwise a body of spaces would pass here and be sent as an
    // empty text.
    refuse: ({ body }) => (body.trim() ? undefined : 'Not metni zorunludur.'),
    onSubmit: save.run,
  })
  return (
    <RecordDialog
      title={note ? EDIT_TITLE : 'Not Ekle'}
      size="lg"
      form={form}
      save={save}
      noValidate
      cancelLabel="Vazgeç"
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Tür">
          <SelectInput
            options={TYPES}
            disabled={hasFixedType}
            title={hasFixedType ? 'Şikayet/talep ve çözülmüş notların türü değiştirilemez.' : undefined}
            value={String(form.values.type)}
            onChange={event => form.setValue('type', Number(event.target.value))}
          />
        </FormField>
        <FormField label="Konu">
          <TextInput maxLength={200} {...form.field('subject')} />
        </FormField>
        <FormField label="Metin" required>
          <TextArea rows={5} maxLength={4000} data-first-field {...form.field('body')} />
        </FormField>
        {!note && !isSystemAdmin && (
          <p className="text-faint text-sm">
            Notlar silinemez; kendi notunuzu oluşturduktan sonra 60 dakika içinde düzenleyebilirsiniz.
          </p>
        )}
      </div>
    </RecordDialog>
  )
}
