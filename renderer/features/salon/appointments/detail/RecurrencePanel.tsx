/*
 * Keeps an editable list of follow-up appointments in state and sends that list as one request.
 * Picking an interval or a count builds the list afresh from the date and time of the given
 * appointment, and after that the rows change, add or remove single entries. The checks from
 * `recurrence` run on the current list at render: they mark faulty rows and decide whether the
 * submit button is enabled.
 */
import { Plus, X } from 'lucide-react'
import { useState } from 'react'
import { type Appointment, appointmentsApi } from '@/services/api/appointments'
import { Button, IconButton } from '@/ui/Button'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { enterMovesOn } from '@/ui/enterMovesOn'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { useUnsavedSinceOpening } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { lengthOf } from '../appointmentTimes'
import { RecurrenceRow } from './RecurrenceRow'
import {
  addRepeat,
  checkRepeats,
  MAX_RECURRENCE_ROWS,
  type PlannedRepeat,
  planRefusal,
  planRepeats,
  toOccurrences,
} from './recurrence'

const INTERVALS = [1, 2, 3, 4].map(weeks => ({ value: weeks, label: `${weeks} Hafta` }))
/**
 * The select works with text, so the numbers 1 to 12 become strings here, and `Number` turns the
 * chosen one back in `changeRhythm`'s caller.
 */
const COUNTS = Array.from({ length: MAX_RECURRENCE_ROWS }, (_, index) => String(index + 1))

/** The panel opens at the end of a long dialog, where it could stay unseen. */
const bringIntoSight = (panel: HTMLElement | null) => panel?.scrollIntoView({ block: 'start' })

interface RecurrencePanelProps {
  appointment: Appointment
  onClose: () => void
}

/** Plans the same appointment for the weeks to come. */
export function RecurrencePanel({ appointment, onClose }: RecurrencePanelProps) {
  // Cut to the shapes that the planner expects: a start time of "14:30:00" becomes "14:30".
  const first = { date: appointment.appointmentDate.slice(0, 10), time: appointment.startTime.slice(0, 5) }
  const today = toLocalIsoDate(new Date())
  // Begins with the same 1 and 1 as the plan below, so that the controls agree with the row shown
  // at first. It isn't sent: only the plan is.
  const [rhythm, setRhythm] = useState({ weeks: 1, count: 1 })
  // The initializer runs on mount only. `first` is worked out at each render, but the plan keeps
  // the user's edits until `changeRhythm` replaces it.
  const [plan, setPlan] = useState(() => planRepeats(first, 1, 1))
  useUnsavedSinceOpening(plan)
  const create = useWrite({
    send: (repeats: PlannedRepeat[], { idempotencyKey }) =>
      appointmentsApi.createRecurrence(appointment.id, toOccurrences(repeats), idempotencyKey),
    changes: ['calendar'],
    // The number comes from the server's answer and not from the plan. An answer without a list
    // counts as 0.
    done: data => `${data.createdAppointments?.length ?? 0} randevu olusturuldu`,
    failed: 'Tekrarlayan randevu olusturulurken hata olustu',
    onClose,
  })
  // Replaces the whole plan, including rows that were edited, added or removed by hand. It plans
  // from `next`, because `rhythm` keeps its old value until the next render. From 2025-03-03, 2
  // weeks and a count of 3 give 03-17, 03-31 and 04-14.
  const changeRhythm = (change: Partial<typeof rhythm>) => {
    const next = { ...rhythm, ...change }
    setRhythm(next)
    setPlan(planRepeats(first, next.weeks, next.count))
  }
  // Parallel to `plan`: the entry at an index belongs to the row at the same index.
  const faults = checkRepeats(plan, today)
  const isFull = plan.length >= MAX_RECURRENCE_ROWS
  // The row keys below contain the plan's length, so adding or removing a row mounts all rows
  // afresh, and none keeps local state that belonged to another repeat.
  return (
    // A form, so that nothing is sent while a typed date can't be read.
    <form
      ref={bringIntoSight}
      className="space-y-4 rounded-md border border-accent px-4 py-3"
      onKeyDown={enterMovesOn}
      onSubmit={event => {
        // Without this the browser would submit the form itself and load a page in place of the
        // running program.
        event.preventDefault()
        create.run(plan)
      }}
    >
      <div className="flex items-center">
        <h3 className="mr-auto font-medium">Randevuyu Tekrarla</h3>
        <IconButton icon={X} label="Kapat" onClick={onClose} />
      </div>
      <div className="flex flex-wrap items-end gap-4">
        <ChoiceButtons
          label="Aralik"
          options={INTERVALS}
          value={rhythm.weeks}
          onChange={weeks => changeRhythm({ weeks })}
        />
        <FormField label="Tekrar sayisi" className="w-32">
          <SelectInput
            options={COUNTS.map(count => ({ value: count, label: count }))}
            value={String(rhythm.count)}
            onChange={event => changeRhythm({ count: Number(event.target.value) })}
          />
        </FormField>
      </div>
      <div>
        <h4 className="mb-2 font-medium text-sm">Olusturulacak randevular</h4>
        <ol className="max-h-64 space-y-2 overflow-y-auto p-0.5">
          {plan.map((repeat, index) => (
            <RecurrenceRow
              key={`${plan.length} ${index}`}
              position={index + 1}
              repeat={repeat}
              faults={faults[index]}
              minutes={lengthOf(appointment)}
              chairId={appointment.chairId ?? ''}
              today={today}
              onChange={changed => setPlan(plan.with(index, changed))}
              onRemove={plan.length > 1 ? () => setPlan(plan.toSpliced(index, 1)) : undefined}
            />
          ))}
        </ol>
        <div className="mt-2 flex items-center gap-3">
          <Button look="quiet" size="sm" icon={Plus} disabled={isFull} onClick={() => setPlan(addRepeat(plan, first))}>
            Satir Ekle
          </Button>
          {isFull && <p className="text-faint text-sm">En fazla {MAX_RECURRENCE_ROWS} satir eklenebilir</p>}
        </div>
      </div>
      <div className="flex justify-end gap-3">
        <Button look="secondary" disabled={create.isPending} onClick={onClose}>
          Vazgec
        </Button>
        <Button
          type="submit"
          disabled={planRefusal(plan, today) !== undefined}
          busy={create.isPending && 'Olusturuluyor...'}
        >
          Olustur
        </Button>
      </div>
    </form>
  )
}
