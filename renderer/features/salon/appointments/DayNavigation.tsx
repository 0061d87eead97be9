import { CalendarDays, ChevronLeft, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { Button, IconButton } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { addLocalDays, formatDay, toLocalIsoDate } from '@/utils/days'

interface DayNavigationProps {
  /** "yyyy-MM-dd" */
  day: string
  onDayChange: (day: string) => void
  onToday: () => void
}

/** Must be called right after the user's press: otherwise the browser refuses to open its date picker. */
const openPicker = (field: Pick<HTMLInputElement, 'showPicker'> | null) => field?.showPicker()

export function DayNavigation({ day, onDayChange, onToday }: DayNavigationProps) {
  const [isPicking, setPicking] = useState(false)
  const step = (days: number) => onDayChange(toLocalIsoDate(addLocalDays(new Date(`${day}T00:00`), days)))
  return (
    <div className="flex items-center gap-2">
      <IconButton icon={ChevronLeft} label="Önceki gün" onClick={() => step(-1)} />
      <Button look="secondary" onClick={onToday}>
        Bugun
      </Button>
      <IconButton icon={ChevronRight} label="Sonraki gün" onClick={() => step(1)} />
      {isPicking ? (
        <DateInput
          autoFocus
          ref={openPicker}
          aria-label="Gün"
          className="w-60!"
          looks="both"
          value={day}
          onValueChange={onDayChange}
          onBlur={() => setPicking(false)}
          onKeyDown={({ key }) => (key === 'Enter' || key === 'Escape') && setPicking(false)}
        />
      ) : (
        <Button look="secondary" icon={CalendarDays} className="w-60" onClick={() => setPicking(true)}>
          {formatDay(day)}
        </Button>
      )}
    </div>
  )
}
