import { DateInput } from '@/ui/DateInput'
import type { Moment } from './codeForm'

interface MomentInputProps {
  /** "Başlangıç" or "Bitiş". */
  name: string
  value: Moment
  onValueChange: (value: Moment) => void
  earliest?: string
  error?: boolean
}

export const MomentInput = ({ name, value, onValueChange, earliest, error }: MomentInputProps) => (
  <div className="flex gap-2">
    <DateInput
      aria-label={`${name} tarihi`}
      min={earliest || undefined}
      error={error}
      value={value.date}
      onValueChange={date => onValueChange({ ...value, date })}
    />
    <DateInput
      type="time"
      aria-label={`${name} saati`}
      className="w-32! shrink-0"
      error={error}
      value={value.time}
      onValueChange={time => onValueChange({ ...value, time })}
    />
  </div>
)
