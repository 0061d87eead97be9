/*
 * Edits one category or one unit of the shared catalogue in a dialog. Each exported dialog queries
 * the whole list of its kind, and the opening step picks the entry by id and keeps that first
 * copy. Only then does the form mount, with initial values taken from the entry, and a submit
 * sends all of the form's values under the entry's id. Both forms share one frame, which adds the
 * order and active inputs below their own fields.
 */
import { type ReactNode, useState } from 'react'
import {
  type CatalogueEntry,
  catalogueCategoriesQuery,
  catalogueUnitsQuery,
  type GlobalCategory,
  type GlobalUnit,
  globalCatalogApi,
} from '@/services/api/globalCatalog'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { RecordDialog, type RecordDialogProps } from '@/ui/RecordDialog'
import { RecordOpening } from '@/ui/RecordOpening'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useFreshRecord } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { WholeNumberInput } from '@/ui/WholeNumberInput'

/** An emptied name would stand blank in the lists of every business. */
const REQUIRED = [validators.required()]

/**
 * Starting values that both forms have in common; each form spreads them and adds its own fields.
 * A missing description becomes an empty text, because the text area works on a string.
 */
const commonValues = ({ name, description, displayOrder, isActive }: CatalogueEntry) => ({
  name,
  description: description ?? '',
  displayOrder,
  isActive,
})

/**
 * The caller gives only an id. The entry's values come from the queried list, so a stale row can't
 * end up in the form.
 */
interface DialogProps {
  id: string
  onClose: () => void
}

/**
 * The form is made by a render function, so it doesn't exist until EntryOpening has an entry, and
 * its initial values never come from a missing one.
 */
export function CategoryDialog({ id, onClose }: DialogProps) {
  const categories = useFreshRecord(catalogueCategoriesQuery())
  return (
    <EntryOpening query={categories} id={id} title="Kategori Duzenle" onClose={onClose}>
      {category => <CategoryForm category={category} onClose={onClose} />}
    </EntryOpening>
  )
}

export function UnitDialog({ id, onClose }: DialogProps) {
  const units = useFreshRecord(catalogueUnitsQuery())
  return (
    <EntryOpening query={units} id={id} title="Birim Duzenle" onClose={onClose}>
      {unit => <UnitForm unit={unit} onClose={onClose} />}
    </EntryOpening>
  )
}

interface EntryOpeningProps<Entry> extends DialogProps {
  /**
   * Just the parts of a query result that are used here, so the category and the unit query both
   * fit. refetch reaches RecordOpening through the spread.
   */
  query: { data: Entry[] | undefined; isError: boolean; refetch: () => unknown }
  title: string
  children: (entry: Entry) => ReactNode
}

/** The entry as it is now: the whole of it is sent back. */
function EntryOpening<Entry extends CatalogueEntry>({ query, id, children, ...dialog }: EntryOpeningProps<Entry>) {
  // Undefined while the list is loading and also when the list holds no such id. The isError
  // passed on below tells the two cases apart.
  const entry = query.data?.find(known => known.id === id)
  // Known once for good: the list is read anew while the form is open.
  const [opened, setOpened] = useState(entry)
  // Setting state during rendering makes React render again at once. The guard lets it happen one
  // time: once opened is set, a later list with other values, or without the entry, leaves the
  // form as it is.
  if (!opened && entry) setOpened(entry)
  // A loaded list without the entry leaves data undefined but makes isError true, so the wait ends
  // in the error text. isError is true for a found entry as well, so the form depends on
  // RecordOpening putting data before the error.
  return (
    <RecordOpening
      query={{ ...query, data: opened, isError: query.isError || query.data !== undefined }}
      errorText="Kayıt yüklenemedi."
      {...dialog}
    >
      {children}
    </RecordOpening>
  )
}

function CategoryForm({ category, onClose }: { category: GlobalCategory; onClose: () => void }) {
  // The type of what is sent is derived from this object, so a field added here becomes part of
  // the request too.
  const initialValues = {
    ...commonValues(category),
    iconName: category.iconName ?? '',
    slug: category.slug ?? '',
  }
  const save = useWrite({
    send: (data: typeof initialValues) => globalCatalogApi.manageCategory(category.id, data),
    changes: ['products'],
    done: 'Kategori guncellendi',
    failed: 'Kategori guncellenemedi',
    onClose,
  })
  // The name is the one field with a rule; description, icon name and slug may stay empty.
  const form = useForm({ initialValues, validationRules: { name: REQUIRED }, onSubmit: save.run })
  return (
    <EntryDialog
      title="Kategori Duzenle"
      form={form}
      save={save}
      onClose={onClose}
      order={<WholeNumberInput {...form.control('displayOrder')} />}
      active={
        <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      }
    >
      <FormField label="Kategori Adi" required error={form.errors.name}>
        <TextInput {...form.field('name')} />
      </FormField>
      <FormField label="Aciklama">
        <TextArea rows={2} {...form.field('description')} />
      </FormField>
      <div className="grid grid-cols-2 gap-4">
        <FormField label="Ikon Adi">
          <TextInput placeholder="cube-outline" {...form.field('iconName')} />
        </FormField>
        <FormField label="Slug">
          <TextInput {...form.field('slug')} />
        </FormField>
      </div>
    </EntryDialog>
  )
}

function UnitForm({ unit, onClose }: { unit: GlobalUnit; onClose: () => void }) {
  // Unlike the description, shortCode has no fallback here, and it gets a rule below.
  const initialValues = { ...commonValues(unit), shortCode: unit.shortCode }
  const save = useWrite({
    send: (data: typeof initialValues) => globalCatalogApi.manageUnit(unit.id, data),
    changes: ['products'],
    done: 'Birim guncellendi',
    failed: 'Birim guncellenemedi',
    onClose,
  })
  // The rules here and the required marks on the fields are set separately, so change them
  // together.
  const form = useForm({
    initialValues,
    validationRules: { name: REQUIRED, shortCode: REQUIRED },
    onSubmit: save.run,
  })
  return (
    <EntryDialog
      title="Birim Duzenle"
      form={form}
      save={save}
      onClose={onClose}
      order={<WholeNumberInput {...form.control('displayOrder')} />}
      active={
        <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      }
    >
      <FormField label="Birim Adi" required error={form.errors.name}>
        <TextInput {...form.field('name')} />
      </FormField>
      <FormField label="Kisaltma" required error={form.errors.shortCode}>
        <TextInput {...form.field('shortCode')} />
      </FormField>
      <FormField label="Aciklama">
        <TextArea rows={2} {...form.field('description')} />
      </FormField>
    </EntryDialog>
  )
}

/**
 * The four picked props go straight through to RecordDialog. The order and active inputs arrive as
 * finished elements, since each form binds them to its own values.
 */
interface EntryDialogProps extends Pick<RecordDialogProps, 'title' | 'form' | 'save' | 'onClose'> {
  order: ReactNode
  active: ReactNode
  children: ReactNode
}

/**
 * The caller's props are spread last, but their type is limited to the picked four, so noValidate,
 * dismissible and cancelLabel keep the values set here.
 */
const EntryDialog = ({ order, active, children, ...dialog }: EntryDialogProps) => (
  <RecordDialog noValidate dismissible={false} cancelLabel="Iptal" {...dialog}>
    <div className="space-y-4">
      {children}
      <FormField label="Sira">{order}</FormField>
      {active}
    </div>
  </RecordDialog>
)
