/*
 * Shows one planned repeat as a date, a time and the messages about its faults. The row doesn't
 * store the repeat: a choice goes up through `onChange` as a whole new object, and the new values
 * come back as props. Free times are queried for the row's current date, so another date leads to
 * another lookup.
 */
import { useQuery } from '@tanstack/react-query'
import { Trash2 } from 'lucide-react'
import { freeTimesQuery } from '@/services/api/appointments'
import { IconButton } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { TimeSelect } from '../booking/TimeSelect'
import type { PlannedRepeat, RepeatFaults } from './recurrence'

interface RecurrenceRowProps {
  /**
   * Counted from 1, while the plan's index counts from 0.
   */
  position: number
  repeat: PlannedRepeat
  faults?: RepeatFaults
  minutes: number
  chairId: string
  /**
   * As "yyyy-MM-dd". It is the earliest date that the input is given.
   */
  today: string
  onChange: (repeat: PlannedRepeat) => void
  /** Undefined for the only row: a plan has at least one. */
  onRemove?: () => void
}

export function RecurrenceRow({
  position,
  repeat,
  faults,
  minutes,
  chairId,
  today,
  onChange,
  onRemove,
}: RecurrenceRowProps) {
  const { date, time } = repeat
  // A hook can't be skipped, so this is called for a row without a date too. The time select is
  // disabled meanwhile.
  const freeTimes = useQuery(freeTimesQuery({ chairId, date, durationMinutes: minutes }))
  return (
    <li>
      <div className="flex items-center gap-2">
        <span className="w-6 text-muted tabular-nums">{position}.</span>
        <DateInput
          aria-label={`${position}. tarih`}
          looks="ahead"
          min={today}
          value={date}
          onValueChange={chosen => onChange({ date: chosen, time })}
        />
        <TimeSelect
          aria-label={`${position}. saat`}
          takenNote="dolu olabilir"
          freeTimes={freeTimes}
          disabled={!date}
          value={time}
          onValueChange={chosen => onChange({ date, time: chosen })}
        />
        <IconButton icon={Trash2} label="Satiri kaldir" disabled={!onRemove} onClick={onRemove} />
      </div>
      {faults?.isPast && <p className="ml-8 text-red-ink text-sm">Bu tarih gecmiste kaliyor</p>}
      {faults?.isDuplicate && <p className="ml-8 text-red-ink text-sm">Ayni tarih ve saatte baska bir satir var</p>}
    </li>
  )
}
