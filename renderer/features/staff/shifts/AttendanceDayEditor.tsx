/*
 * Edits the attendance record of one day: status, check-in and check-out times, and a note. Typed
 * text is kept apart from the stored record, and the inputs show the typed value where there is
 * one and the stored value elsewhere. Status buttons, clock buttons and removal write at once,
 * while typed fields wait for the submit button. When a newer version of the day arrives, typed
 * values that now equal the stored ones are dropped, and the rest survive.
 */
import { Check, Clock, type LucideIcon, Trash2, X } from 'lucide-react'
import { useState } from 'react'
import type { AttendanceCalendarDay } from '@/services/api/staffShifts'
import { AttendanceStatus } from '@/services/enums/staff'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { TextInput } from '@/ui/TextInput'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { formatTime } from '@/utils/dates'
import { isSame } from '@/utils/mergeEdits'
import { ATTENDANCE_STATUS_OPTIONS } from './shifts'
import { type TypedAttendance, useAttendanceWrites } from './useAttendanceWrites'

/**
 * Partial on purpose: a status without an entry gets a button with a label and no icon.
 */
const ICONS: Partial<Record<AttendanceStatus, LucideIcon>> = {
  [AttendanceStatus.Present]: Check,
  [AttendanceStatus.Absent]: X,
}

/**
 * Called inside the click handlers, so the recorded time is that of the click and not of the last
 * render.
 */
const currentLocalTime = () => formatTime(new Date(), 'HH:mm')

interface AttendanceDayEditorProps {
  staffId: string
  day: AttendanceCalendarDay
}

export function AttendanceDayEditor({ staffId, day }: AttendanceDayEditorProps) {
  const { attendanceId } = day
  /** Only the typed fields, which alone are saved: a note clears no time that a button or a colleague has recorded. */
  const [typed, setTyped] = useState<TypedAttendance>({})
  // Missing values become empty strings, so they can be compared with typed text and shown in
  // controlled inputs.
  const stored = {
    checkInTime: day.checkInTime ?? '',
    checkOutTime: day.checkOutTime ?? '',
    notes: day.notes ?? '',
  }
  // Remembers which `day` object the typed values were last matched against.
  const [latestDay, setLatestDay] = useState(day)
  // State is set during rendering here, which makes React render again at once, before the
  // children show outdated text. `setLatestDay` ends the cycle: without it the condition would
  // stay true and rendering would never settle. Example: the user typed '09:00' and the refreshed
  // day holds '09:00', so the typed value becomes undefined. A typed '09:15' would stay.
  if (day !== latestDay) {
    // A stored text follows the record again: otherwise the next save would undo a colleague's correction.
    const unsaved = (name: keyof typeof stored) => (typed[name] === stored[name] ? undefined : typed[name])
    setLatestDay(day)
    setTyped({
      checkInTime: unsaved('checkInTime'),
      checkOutTime: unsaved('checkOutTime'),
      notes: unsaved('notes'),
    })
  }
  // `??` and not `||`, because an empty string is a real entry: a user who clears a stored note
  // must see it empty, not filled in again.
  const record = {
    checkInTime: typed.checkInTime ?? stored.checkInTime,
    checkOutTime: typed.checkOutTime ?? stored.checkOutTime,
    notes: typed.notes ?? stored.notes,
  }
  // Text typed and then changed back to the stored value does not count as unsaved, since `record`
  // equals `stored` again. Otherwise the typed fields themselves are reported.
  const markSaved = useUnsavedChanges(!isSame(record, stored) && typed)
  const { update, checkIn, checkOut, remove, isBusy } = useAttendanceWrites(staffId, day.date, markSaved, setTyped)
  // Supplies value and change handler for either time input, touching just the named field and
  // keeping the other typed ones.
  const time = (name: 'checkInTime' | 'checkOutTime') => ({
    value: record[name],
    onValueChange: (value: string) => setTyped({ ...typed, [name]: value }),
  })
  // Takes the id as an argument because the button exists just for a day with a record, where
  // `attendanceId` is known to be set. Declining the question leaves the record alone.
  const askToRemove = (recordId: string) => {
    if (window.confirm('Bu gunun devam kaydini silmek istediginize emin misiniz?')) remove.run(recordId)
  }
  // The heading adds T00:00 to the date so that it is read as local midnight. A bare ISO date is
  // read as UTC and would show the day before in time zones west of it.
  return (
    <form
      onSubmit={event => {
        // Without this the browser would submit the form itself and reload the page.
        event.preventDefault()
        update.run(typed)
      }}
    >
      <fieldset disabled={isBusy} className="mt-4 space-y-4 border-line border-t pt-4">
        <div className="flex flex-wrap items-baseline gap-x-3">
          <h3 className="font-semibold">
            {new Date(`${day.date}T00:00`).toLocaleDateString('tr-TR', { dateStyle: 'full' })}
          </h3>
          <span className="text-muted text-sm">{describePlan(day)}</span>
        </div>
        <div className="flex flex-wrap gap-2">
          {ATTENDANCE_STATUS_OPTIONS.map(({ status, label, look }) => {
            const Icon = ICONS[status]
            // Follows the stored status, not a click, so a button looks pressed once the record
            // has changed.
            const isCurrent = day.status === status
            return (
              <button
                key={status}
                type="button"
                aria-pressed={isCurrent}
                className={`inline-flex min-h-10 items-center gap-2 rounded-md border px-4 font-medium ${isCurrent ? `border-transparent ${look}` : 'border-line-strong bg-surface hover:bg-sunken'}`}
                onClick={() => update.run({ status })}
              >
                {Icon && <Icon size={16} aria-hidden />}
                {label}
              </button>
            )
          })}
          {attendanceId && (
            <Button look="quiet" icon={Trash2} onClick={() => askToRemove(attendanceId)}>
              Kaydi Sil
            </Button>
          )}
        </div>
        <div className="grid items-end gap-4 cw-sm:grid-cols-2 cw-lg:grid-cols-[1fr_1fr_2fr]">
          <FormField label="Giris Saati">
            <DateInput type="time" {...time('checkInTime')} />
          </FormField>
          <FormField label="Cikis Saati">
            <DateInput type="time" {...time('checkOutTime')} />
          </FormField>
          <FormField label="Not (Opsiyonel)" className="cw-sm:col-span-2 cw-lg:col-span-1">
            <TextInput
              placeholder="Ornegin: doktor raporu, yol durumu..."
              value={record.notes}
              onChange={event => setTyped({ ...typed, notes: event.target.value })}
            />
          </FormField>
        </div>
        <div className="flex flex-wrap gap-2">
          <Button
            look="secondary"
            icon={Clock}
            title="Su anki saat ile ise giris kaydet"
            onClick={() => checkIn.run(currentLocalTime())}
          >
            Giris Yap
          </Button>
          <Button
            look="secondary"
            icon={Clock}
            title="Su anki saat ile cikis kaydet"
            onClick={() => checkOut.run(currentLocalTime())}
          >
            Cikis Yap
          </Button>
          <Button type="submit" className="ml-auto" busy={isBusy && 'Kaydediliyor...'}>
            Kaydet
          </Button>
        </div>
      </fieldset>
    </form>
  )
}

/**
 * Describes the plan, not what was recorded. The shift is checked first, because a day without one
 * is neither a working day nor a day off.
 */
function describePlan({ hasShift, isWorkingDay, shiftStartTime, shiftEndTime }: AttendanceCalendarDay) {
  if (!hasShift) return 'Vardiya atanmamis'
  return isWorkingDay ? `Calisma gunu (${shiftStartTime} - ${shiftEndTime})` : 'Sablona gore tatil gunu'
}
