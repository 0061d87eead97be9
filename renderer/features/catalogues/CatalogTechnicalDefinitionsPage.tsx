/*
 * Manages the list of technical properties that items of catalogues can refer to. The table's
 * buttons call functions of `useRecordDialogs`, which also supplies the dialogs that the page
 * renders, so the page keeps no state for them itself. One form serves new and stored definitions:
 * whether it was given a definition decides its title, its messages and the request it sends. The
 * link back to the catalogues is shared with the editor page.
 */
import { useQuery } from '@tanstack/react-query'
import { Pencil, Plus, Trash2 } from 'lucide-react'
import {
  type CatalogTechnicalDefinition,
  catalogApi,
  catalogTechnicalDefinitionsQuery,
} from '@/services/api/catalogues'
import { BackLink } from '@/ui/BackLink'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { FormField } from '@/ui/FormField'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { useWrite } from '@/ui/useWrite'

/**
 * Used in two places, as the dialogs for a stored record are titled by the hook as well as by the
 * form.
 */
const TITLES = { new: 'Yeni Teknik Özellik', stored: 'Teknik Özelliği Düzenle' }

/** Properties that catalogue items can have, each with its unit: "Boy", in metres. */
export default function CatalogTechnicalDefinitionsPage() {
  // Sets up creating, editing and deleting in one place. A stored definition is looked up by its
  // id in the query of the whole list, the same query that fills the table.
  const { create, edit, askToDelete, dialogs } = useRecordDialogs({
    queryOf: id => recordIn(catalogTechnicalDefinitionsQuery(), id),
    title: TITLES.stored,
    errorText: 'Teknik özellik yüklenemedi.',
    // For a new record `definition` is undefined, and the form then starts empty.
    form: (definition, onClose) => <DefinitionDialog definition={definition} onClose={onClose} />,
    // Describes the confirmation for the chosen row; the name in the question comes from that row.
    deletionOf: ({ id, name }) => ({
      title: 'Teknik Özelliği Sil',
      message: `"${name}" tanımını silmek istediğinize emin misiniz?`,
      confirmText: 'Sil',
      send: () => catalogApi.deleteTechnicalDefinition(id),
      changes: ['store'],
      done: 'Teknik özellik silindi',
      failed: 'Teknik özellik silinemedi',
    }),
  })
  // Unit and short form are optional, so an empty text shows a dash as well as a missing one: `||`
  // catches both, where `??` would leave an empty cell.
  const columns: Column<CatalogTechnicalDefinition>[] = [
    { header: 'Ad', cell: ({ name }) => name },
    { header: 'Cinsi', cell: ({ unitName }) => unitName || '-' },
    { header: 'Kısa Yazım', cell: ({ shortCode }) => shortCode || '-' },
    {
      header: 'İşlemler',
      isActions: true,
      className: 'whitespace-nowrap',
      // The labels contain the name because the buttons are icons: a screen reader would otherwise
      // announce the same two words in every row.
      cell: definition => (
        <>
          <IconButton
            icon={Pencil}
            label={`Düzenle: ${definition.name}`}
            title="Düzenle"
            onClick={() => edit(definition)}
          />
          <IconButton
            icon={Trash2}
            label={`Sil: ${definition.name}`}
            title="Sil"
            onClick={() => askToDelete(definition)}
          />
        </>
      ),
    },
  ]
  // `dialogs` stands outside `QueryView`, so a new definition can also be created while the list
  // is empty, loading or failed.
  return (
    <>
      <BackToCatalogs />
      <PageHeader
        title="Teknik Özellik Tanımları"
        subtitle="Ürün kalemlerine ekleyeceğiniz teknik özellikleri (ör. Boy · Metre · M) burada tanımlayın."
      >
        <Button icon={Plus} onClick={create}>
          Yeni Tanım
        </Button>
      </PageHeader>
      <QueryView
        query={useQuery(catalogTechnicalDefinitionsQuery())}
        errorText="Teknik özellikler yüklenirken hata oluştu"
        empty="Henüz teknik özellik tanımlanmamış"
      >
        {definitions => <DataTable label="Teknik özellikler" rows={definitions} columns={columns} />}
      </QueryView>
      {dialogs}
    </>
  )
}

/**
 * Exported for the editor page, which shows the same link above its content.
 */
export const BackToCatalogs = () => <BackLink to="/katalog">Kataloglara dön</BackLink>

interface DefinitionDialogProps {
  /** Undefined for a new record. */
  definition?: CatalogTechnicalDefinition
  /**
   * Called by the dialog when it is dismissed, and handed to the write as well.
   */
  onClose: () => void
}

/**
 * Form for one definition, with the title chosen by whether there is a stored one.
 */
function DefinitionDialog({ definition, onClose }: DefinitionDialogProps) {
  // Missing texts become empty ones, which the inputs need. `send` turns empty optional texts back
  // into undefined.
  const initialValues = {
    name: definition?.name ?? '',
    unitName: definition?.unitName ?? '',
    shortCode: definition?.shortCode ?? '',
  }
  const save = useWrite({
    // The type comes from `initialValues`, so a field added there is known here but must still be
    // put into `data` to be sent.
    send({ name, unitName, shortCode }: typeof initialValues, { idempotencyKey }) {
      // Trims before sending: " Metre " becomes "Metre", and a unit of spaces becomes undefined.
      const data = {
        name: name.trim(),
        unitName: unitName.trim() || undefined,
        shortCode: shortCode.trim() || undefined,
      }
      // An update passes on the stored `isActive`, since the form has no field for it and the
      // request would otherwise lack it. The idempotency key goes with a creation alone: repeating
      // an update sets the same values again, while repeating a creation could add a second
      // record.
      return definition
        ? catalogApi.updateTechnicalDefinition(definition.id, { ...data, isActive: definition.isActive })
        : catalogApi.createTechnicalDefinition(data, idempotencyKey)
    },
    changes: ['store'],
    done: definition ? 'Teknik özellik güncellendi' : 'Teknik özellik eklendi',
    failed: definition ? 'Teknik özellik güncellenemedi' : 'Teknik özellik eklenemedi',
    onClose,
  })
  const form = useForm({
    initialValues,
    // The name is the one required field; unit and short form may stay empty.
    refuse: ({ name }) => (name.trim() ? undefined : 'Ad zorunludur'),
    onSubmit: save.run,
  })
  return (
    <RecordDialog title={definition ? TITLES.stored : TITLES.new} noValidate form={form} save={save} onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Ad" required>
          <TextInput placeholder="Örn. Boy" {...form.field('name')} />
        </FormField>
        <FormField label="Cinsi (Birim)">
          <TextInput placeholder="Örn. Metre" {...form.field('unitName')} />
        </FormField>
        <FormField label="Kısa Yazım">
          <TextInput placeholder="Örn. M" {...form.field('shortCode')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
