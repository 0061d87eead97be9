/*
 * Lists the label templates and lets the user choose the default, edit, add or delete. The rows
 * come from a query that the caller owns; this component keeps just which template is being edited
 * or is about to be deleted. Changing the default runs straight from the table, while deleting
 * asks first and editing opens a dialog.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { cargoApi, type LabelTemplate } from '@/services/api/cargo'
import { LABEL_OUTPUT_FORMAT_LABELS, LABEL_SIZE_LABELS, LABEL_SOURCE_LABELS } from '@/services/enums/shipping'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { useWrite } from '@/ui/useWrite'
import { DefaultMark } from './DefaultMark'
import { LabelTemplateEditor } from './LabelTemplateEditor'

/** A value without a label shows as the server sent it. */
const labelOf = (labels: Partial<Record<number, string>>, value: number) => labels[value] ?? value

export function TemplatesTab({ templates }: { templates: UseQueryResult<LabelTemplate[]> }) {
  // Three states in one value: null is closed, `{}` is a new template, and `{ id }` is a stored
  // one. The object is needed because a bare undefined id couldn't be told apart from a closed
  // editor as clearly.
  const [edited, setEdited] = useState<{ id?: string } | null>(null)
  // Keeps the whole template, since the question shows its name and the request needs its id.
  const [toDelete, setToDelete] = useState<LabelTemplate | null>(null)
  // Has no onClose, as no dialog belongs to this write.
  const makeDefault = useWrite({
    send: cargoApi.setDefaultLabelTemplate,
    changes: ['documents'],
    done: 'Varsayılan şablon değiştirildi',
    failed: 'Hata oluştu',
  })
  // Built inside the component because the cells use its setters and the current state of
  // `makeDefault`.
  const columns: Column<LabelTemplate>[] = [
    { header: 'Ad', cell: ({ name }) => name },
    { header: 'Format', cell: ({ outputFormat }) => labelOf(LABEL_OUTPUT_FORMAT_LABELS, outputFormat) },
    { header: 'Boyut', from: 'md', cell: ({ size }) => labelOf(LABEL_SIZE_LABELS, size) },
    { header: 'Kaynak', from: 'md', cell: ({ source }) => labelOf(LABEL_SOURCE_LABELS, source) },
    {
      header: 'Varsayılan',
      // The pending state is shared by all rows. While one change is running, every mark is
      // disabled, so a second choice can't overtake the first.
      cell: ({ id, isDefault }) => (
        <DefaultMark isDefault={isDefault} disabled={makeDefault.isPending} onChoose={() => makeDefault.run(id)} />
      ),
    },
    {
      header: 'İşlemler',
      isActions: true,
      className: 'whitespace-nowrap',
      // Editing passes on the id alone, and the editor loads the record itself, so its form
      // doesn't start from a possibly outdated row. Deleting needs no such load.
      cell: template => (
        <EditAndDelete onEdit={() => setEdited({ id: template.id })} onDelete={() => setToDelete(template)} />
      ),
    },
  ]
  // `{}` is truthy, so the button for a new template opens the editor with an undefined id.
  // Closing unmounts the editor and drops what was typed.
  return (
    <>
      <div className="mb-4 flex justify-end">
        <Button icon={Plus} onClick={() => setEdited({})}>
          Yeni Şablon
        </Button>
      </div>
      <QueryView
        query={templates}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Etiket şablonları yüklenemedi."
        empty="Henüz etiket şablonu tanımlanmamış."
      >
        {rows => <DataTable label="Etiket şablonları" rows={rows} columns={columns} />}
      </QueryView>
      {edited && <LabelTemplateEditor templateId={edited.id} onClose={() => setEdited(null)} />}
      {toDelete && (
        <ConfirmWrite
          title="Şablon Sil"
          message={`"${toDelete.name}" etiket şablonunu silmek istediğinizden emin misiniz?`}
          confirmText="Sil"
          send={() => cargoApi.deleteLabelTemplate(toDelete.id)}
          changes={['documents']}
          done="Şablon silindi"
          failed="Şablon silinemedi"
          onClose={() => setToDelete(null)}
        />
      )}
    </>
  )
}
