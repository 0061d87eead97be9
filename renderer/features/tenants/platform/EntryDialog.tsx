import { useState } from 'react'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { RecordOpening } from '@/ui/RecordOpening'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useFreshRecord } from '@/ui/useFreshRecord'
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

/** Opens with the entry as it is now: the whole of it is sent back. */
export function EntryDialog({ kind, id, onClose }: EntryDialogProps) {
  const entries = useFreshEntries(kind)
  const [opened, setOpened] = useState<Entry>()
  const entry = entries.data?.find(known => known.id === id)
  // Once for good: the list is read anew while the form is open.
  if (!opened && entry) setOpened(entry)
  return (
    <RecordOpening
      query={{ ...entries, data: opened, isError: entries.isError || entries.data !== undefined }}
      title={CATALOGUE_KINDS[kind].title}
      errorText="Kayıt yüklenemedi."
      onClose={onClose}
    >
      {record => <EntryEditor kind={kind} id={id} entry={record} onClose={onClose} />}
    </RecordOpening>
  )
}

function useFreshEntries(kind: CatalogueKind) {
  const categories = useFreshRecord({ ...CATALOGUE_KINDS.categories.query(), enabled: kind === 'categories' })
  const units = useFreshRecord({ ...CATALOGUE_KINDS.units.query(), enabled: kind === 'units' })
  return kind === 'categories' ? categories : units
}

function EntryEditor({ kind, id, entry, onClose }: EntryDialogProps & { entry: Entry }) {
  const { title, fields, update, changed, notChanged } = CATALOGUE_KINDS[kind]
  const save = useWrite({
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
  return (
    <RecordDialog
      title={title}
      dismissible={false}
      noValidate
      cancelLabel="Iptal"
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        {fields.map(({ name, label, placeholder, ...field }) => (
          <FormField key={name} label={label} required={field.required} error={form.errors[name]}>
            <TextInput placeholder={placeholder} {...form.field(name)} />
          </FormField>
        ))}
        <FormField label="Sira">
          <WholeNumberInput {...form.control('displayOrder')} />
        </FormField>
        <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
