/*
 * Shows the active shift of an employee and lets the user end it or assign another. Assignments
 * and templates are separate queries, and the templates are shown through their own `QueryView`
 * once the form is opened. `CurrentShift` passes the assignable templates and the current
 * template's id down to `AssignShiftForm`, which sends the new assignment and closes itself
 * through `onClose`. Both writes name 'staff' as changed.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import {
  type ShiftAssignment,
  type ShiftTemplate,
  shiftAssignmentsQuery,
  shiftTemplatesQuery,
  staffShiftsApi,
} from '@/services/api/staffShifts'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { SentFields } from '@/ui/SentFields'
import { factsIn } from '@/ui/seenFacts'
import { useForm } from '@/ui/useForm'
import { useOpenQuestion } from '@/ui/useOpenQuestion'
import { useWrite } from '@/ui/useWrite'
import { formatIsoDateDotted, toLocalIsoDate } from '@/utils/days'
import { describeShiftDaysOff } from './shifts'

/**
 * The second button toggles the form, so pressing it again closes the form and discards what was
 * entered. Inactive templates are filtered out before they reach the form.
 */
export function CurrentShift({ staffId }: { staffId: string }) {
  const assignments = useQuery(shiftAssignmentsQuery(staffId))
  const templates = useQuery(shiftTemplatesQuery())
  const [isChanging, setChanging] = useState(false)
  // Receives the whole assignment but sends its id alone. The button is disabled while this is
  // pending, so one assignment is not ended twice by a double click.
  const end = useWrite({
    send: ({ id }: ShiftAssignment) => staffShiftsApi.endAssignment(id),
    changes: ['staff'],
    done: 'Vardiya atamasi sonlandirildi',
    failed: 'Atama sonlandirilirken hata olustu',
  })
  const askToEnd = (shift: ShiftAssignment) => {
    if (window.confirm('Aktif vardiya atamasini sonlandirmak istediginize emin misiniz?')) end.run(shift)
  }
  return (
    <Panel title="Mevcut Vardiya">
      <QueryView query={assignments} errorText="Vardiya yüklenemedi">
        {all => {
          // The list may hold ended assignments too. The first active one counts as current, and
          // undefined means that none is assigned, which also switches the button texts.
          const current = all.find(({ isActive }) => isActive)
          return (
            <>
              <div className="flex flex-wrap items-center gap-3">
                <div className="mr-auto">
                  {current ? <ShiftFacts shift={current} /> : <p className="text-muted">Henuz vardiya atanmamis</p>}
                </div>
                {current && (
                  <Button look="quiet" disabled={end.isPending} onClick={() => askToEnd(current)}>
                    Atamayi Sonlandir
                  </Button>
                )}
                <Button look="secondary" onClick={() => setChanging(!isChanging)}>
                  {current ? 'Vardiyayi Degistir' : 'Vardiya Ata'}
                </Button>
              </div>
              {isChanging && (
                <QueryView query={templates} errorText="Şablonlar yüklenemedi">
                  {known => (
                    <AssignShiftForm
                      staffId={staffId}
                      templates={known.filter(({ isActive }) => isActive)}
                      currentTemplateId={current?.shiftTemplateId}
                      onClose={() => setChanging(false)}
                    />
                  )}
                </QueryView>
              )}
            </>
          )
        }}
      </QueryView>
    </Panel>
  )
}

const ShiftFacts = ({ shift }: { shift: ShiftAssignment }) => (
  <>
    <p className="font-medium">{shift.templateName}</p>
    <p className="text-muted">
      {shift.startTime} - {shift.endTime} · {describeShiftDaysOff(shift)}
    </p>
    <p className="text-faint text-sm">Baslangic: {formatIsoDateDotted(shift.startDate)}</p>
  </>
)

interface AssignShiftFormProps {
  staffId: string
  /** The templates that can be assigned. */
  templates: readonly ShiftTemplate[]
  /**
   * Undefined when no shift is active. It may also name a template missing from `templates`, if
   * that one has been made inactive.
   */
  currentTemplateId: string | undefined
  onClose: () => void
}

/**
 * Starts from the current template when it can still be assigned. With templates A and B and B
 * current, B is preselected; if B is inactive, the list holds just A and the form starts with A.
 * An empty list gives an empty id, and the submit button stays disabled.
 */
function AssignShiftForm({ staffId, templates, currentTemplateId, onClose }: AssignShiftFormProps) {
  // `seen` picks the id of the active assignment from the same query that `CurrentShift` displays,
  // so the write is tied to the shift on screen. The idempotency key goes along with the request
  // so that a repeated sending can be recognized as the same assignment.
  const assign = useWrite({
    send: (shift: { shiftTemplateId: string; startDate: string }, { idempotencyKey }) =>
      staffShiftsApi.assignShift({ staffId, ...shift }, idempotencyKey),
    seen: factsIn(shiftAssignmentsQuery(staffId), all => all.find(({ isActive }) => isActive)?.id),
    changes: ['staff'],
    done: 'Vardiya atandi',
    failed: 'Vardiya atanirken hata olustu',
    onClose,
  })
  useOpenQuestion(assign)
  // Initial values are worked out when the form is opened, with today's local date as the start.
  const form = useForm({
    initialValues: {
      shiftTemplateId: (templates.find(({ id }) => id === currentTemplateId) ?? templates[0])?.id ?? '',
      startDate: toLocalIsoDate(new Date()),
    },
    onSubmit: assign.run,
  })
  // Both are needed for the submit button, since the date can be cleared and the template can be
  // empty.
  const { shiftTemplateId, startDate } = form.values
  return (
    <form className="mt-4 border-line border-t pt-4" onSubmit={form.handleSubmit}>
      <SentFields isSending={assign.isPending} className="grid min-w-0 gap-4 cw-sm:grid-cols-2">
        <FormField label="Vardiya Sablonu">
          <SelectInput
            placeholder="Sablon secin..."
            options={templates.map(({ id, name, startTime, endTime }) => ({
              value: id,
              label: `${name} (${startTime} - ${endTime})`,
            }))}
            {...form.field('shiftTemplateId')}
          />
        </FormField>
        <FormField label="Baslangic Tarihi">
          <DateInput {...form.control('startDate')} />
        </FormField>
      </SentFields>
      <div className="mt-4 flex justify-end gap-3">
        <Button look="secondary" onClick={onClose}>
          Iptal
        </Button>
        <Button type="submit" disabled={!shiftTemplateId || !startDate} busy={assign.isPending && 'Ataniyor...'}>
          Ata
        </Button>
      </div>
    </form>
  )
}
