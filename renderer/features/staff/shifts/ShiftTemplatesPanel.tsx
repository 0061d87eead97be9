import { useQuery } from '@tanstack/react-query'
import { Copy, Pencil, Plus, Trash2 } from 'lucide-react'
import { type ShiftTemplate, shiftTemplatesQuery, staffShiftsApi } from '@/services/api/staffShifts'
import { Button } from '@/ui/Button'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { useFormInPlace } from '@/ui/useFormInPlace'
import { useWrite } from '@/ui/useWrite'
import { ShiftTemplateEditor } from './ShiftTemplateEditor'
import { describeShiftDaysOff, SHIFT_TEMPLATE_DEFAULTS } from './shifts'

/** The "Vardiya Şablonları" tab. The templates belong to the business, not to the employee whose page shows them. */
export function ShiftTemplatesPanel() {
  const templates = useQuery(shiftTemplatesQuery())
  const { create, edit, closeFormOf, openForm } = useFormInPlace({
    query: shiftTemplatesQuery(),
    errorText: 'Şablon yüklenemedi',
    form: (template, onClose) => (
      <ShiftTemplateEditor template={template ?? SHIFT_TEMPLATE_DEFAULTS} onClose={onClose} />
    ),
  })
  const duplicate = useWrite({
    send: ({ id }: ShiftTemplate, { idempotencyKey }) =>
      staffShiftsApi.duplicateTemplate(id, undefined, idempotencyKey),
    changes: ['staff'],
    done: 'Sablon cogaltildi. Kopyayi duzenleyebilirsiniz.',
    failed: 'Sablon cogaltilirken hata olustu',
  })
  const remove = useWrite({
    send: ({ id }: ShiftTemplate) => staffShiftsApi.deleteTemplate(id),
    changes: ['staff'],
    done: 'Sablon silindi',
    failed: 'Sablon silinirken hata olustu',
    onDone: (_, { id }) => closeFormOf(id),
  })
  const askToRemove = (template: ShiftTemplate) => {
    if (window.confirm('Bu sablonu silmek istediginize emin misiniz?')) remove.run(template)
  }
  return (
    <div className="space-y-4">
      <div className="flex flex-wrap items-center justify-between gap-3">
        <p className="text-muted">Hazir sablonlar duzenlenemez; cogaltip kopyasini duzenleyin.</p>
        <Button icon={Plus} onClick={create}>
          Yeni Sablon
        </Button>
      </div>
      {openForm}
      <QueryView query={templates} errorText="Şablonlar yüklenemedi" empty="Henuz sablon yok">
        {rows => (
          <ul className="divide-y divide-line rounded-lg border border-line bg-surface">
            {rows.map(template => (
              <li key={template.id} className="flex flex-wrap items-center gap-2 px-4 py-3">
                <div className="mr-auto">
                  <p className="flex items-center gap-2 font-medium">
                    {template.name}
                    {template.isSystem && <ToneBadge tone="blue">Hazir</ToneBadge>}
                    {!template.isActive && <ToneBadge tone="gray">Pasif</ToneBadge>}
                  </p>
                  <p className="text-muted text-sm">
                    {template.startTime} - {template.endTime} · {describeShiftDaysOff(template)}
                  </p>
                </div>
                <Button
                  look="secondary"
                  size="sm"
                  icon={Copy}
                  disabled={duplicate.isPending}
                  onClick={() => duplicate.run(template)}
                >
                  Cogalt
                </Button>
                {!template.isSystem && (
                  <>
                    <Button look="secondary" size="sm" icon={Pencil} onClick={() => edit(template)}>
                      Duzenle
                    </Button>
                    <Button
                      look="secondary"
                      size="sm"
                      icon={Trash2}
                      disabled={remove.isPending}
                      onClick={() => askToRemove(template)}
                    >
                      Sil
                    </Button>
                  </>
                )}
              </li>
            ))}
          </ul>
        )}
      </QueryView>
    </div>
  )
}
