/*
 * Loads one catalogue entry by kind and id and edits it in a dialog. The kind's record in
 * CATALOGUE_KINDS supplies the title, the text fields, the server call and the messages, so
 * categories and units share this code. The loaded entry is turned into form values, and a submit
 * sends them through the kind's update.
 */
import { catalogueEntryQuery } from '@/services/api/globalCatalog'
import { Checkbox } from '@/ui/Checkbox'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { WholeNumberInput } from '@/ui/WholeNumberInput'
import { CATALOGUE_KINDS, type CatalogueKind, type Entry, type EntryForm, toEntryForm } from './catalogueKinds'

const REQUIRED = [validators.required()]

interface EntryDialogProps {
  kind: CatalogueKind
  id: string
  onClose: () => void
}

/**
 * The editor is made by a render function that takes the loaded entry, so its form starts from
 * that entry and not from the table's row.
 */
export const EntryDialog = ({ kind, id, onClose }: EntryDialogProps) => (
  <EditedRecord
    query={catalogueEntryQuery(kind, id)}
    title={CATALOGUE_KINDS[kind].title}
    errorText="Kayıt yüklenemedi."
    onClose={onClose}
  >
    {entry => <EntryEditor kind={kind} id={id} entry={entry} onClose={onClose} />}
  </EditedRecord>
)

function EntryEditor({ kind, id, entry, onClose }: EntryDialogProps & { entry: Entry }) {
  const { title, fields, update, changed, notChanged } = CATALOGUE_KINDS[kind]
  const save = useWrite({
    // The data holds the texts of this kind plus order and active state. A category is therefore
    // sent without a shortCode.
    send: (data: EntryForm) => update(id, data),
    changes: ['products'],
    done: changed,
    failed: notChanged,
    onClose,
  })
  const form = useForm({
    initialValues: toEntryForm(entry, kind),
    validationRules: { name: REQUIRED, shortCode: REQUIRED },
    onSubmit: save.run,
  })
  // Text inputs appear in the order of the kind's field list, and each name ties an input to its
  // value and its error. Order and active state are no texts, so they have inputs of their own
  // below.
  return (
    <RecordDialog title={title} noValidate cancelLabel="Iptal" form={form} save={save} onClose={onClose}>
      <div className="space-y-4">
        {fields.map(({ name, label, placeholder, ...field }) => (
          <FormField key={name} label={label} required={field.required} error={form.errors[name]}>
            <TextInput placeholder={placeholder} {...form.field(name)} />
          </FormField>
        ))}
        <FormField label="Sira">
          <WholeNumberInput allowsMinus {...form.control('displayOrder')} />
        </FormField>
        <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
