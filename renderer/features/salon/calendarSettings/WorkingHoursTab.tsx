/*
 * Edits the weekly opening hours, one row per day, and saves the week as a whole. Changes go from
 * a `DayRow` to `week.change`, and the merged days come back through `week.query`, so a row keeps
 * no state of its own. On save the complete list of days passes through `toInput`, which drops the
 * day's name and turns empty break times into undefined.
 */
import { type WorkingHoursDay, workingHoursApi, workingHoursQuery } from '@/services/api/calendarSettings'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { LoadingState } from '@/ui/loading'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { SaveButton } from './SaveButton'
import { useListDraft } from './useListDraft'

/** Empty break fields mean a day without a break. */
const toInput = ({ dayName, breakStartTime, breakEndTime, ...day }: WorkingHoursDay) => ({
  ...day,
  breakStartTime: breakStartTime || undefined,
  breakEndTime: breakEndTime || undefined,
})

export function WorkingHoursTab() {
  const week = useListDraft({
    list: workingHoursQuery(),
    // Edits are kept per day of the week, so two changes to one day end up in the same row.
    keyOf: ({ dayOfWeek }) => dayOfWeek,
    // Days without edits are sent too, since the update covers the full week.
    send: days => workingHoursApi.updateAll(days.map(toInput)),
    changes: ['settings'],
  })
  return (
    <Panel title="Haftalık Çalışma Saatleri" actions={<SaveButton draft={week} />}>
      <QueryView query={week.query} loading={<LoadingState message="Yükleniyor..." />}>
        {days => (
          <ul className="space-y-2">
            {days.map(day => (
              <DayRow key={day.dayOfWeek} day={day} onChange={fields => week.change(day, fields)} />
            ))}
          </ul>
        )}
      </QueryView>
    </Panel>
  )
}

interface DayRowProps {
  day: WorkingHoursDay
  onChange: (fields: Partial<WorkingHoursDay>) => void
}

/**
 * A closed day hides its time fields but keeps their values: the checkbox changes only `isClosed`,
 * so opening the day again brings the earlier hours back.
 */
function DayRow({ day, onChange }: DayRowProps) {
  const { dayName, isClosed } = day
  // Builds one time field. A value such as '09:00:00' is cut to '09:00', and a missing time
  // becomes an empty string. The computed key reports a change under the name of the field that
  // was edited.
  const time = (name: 'openTime' | 'closeTime' | 'breakStartTime' | 'breakEndTime', label: string) => (
    <DateInput
      type="time"
      aria-label={`${dayName} ${label}`}
      className="w-32!"
      value={day[name]?.slice(0, 5) ?? ''}
      onValueChange={value => onChange({ [name]: value })}
    />
  )
  return (
    <li
      className={`flex min-h-14 flex-wrap items-center gap-x-6 gap-y-2 rounded-md border border-line px-4 py-2 ${isClosed ? 'bg-gray-soft' : ''}`}
    >
      <span className="w-24 font-medium">{dayName}</span>
      <Checkbox checked={isClosed} onChange={({ target }) => onChange({ isClosed: target.checked })}>
        Kapalı
      </Checkbox>
      {!isClosed && (
        <>
          <span className="flex items-center gap-2">Açılış: {time('openTime', 'açılış')}</span>
          <span className="flex items-center gap-2">Kapanış: {time('closeTime', 'kapanış')}</span>
          <span className="flex items-center gap-2">
            Mola: {time('breakStartTime', 'mola başlangıcı')} - {time('breakEndTime', 'mola bitişi')}
          </span>
        </>
      )}
    </li>
  )
}
