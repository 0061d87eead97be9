import type { UseQueryResult } from '@tanstack/react-query'
import { SelectInput } from '@/ui/SelectInput'

interface TimeSelectProps {
  /** "HH:mm", or empty. */
  value: string
  onValueChange: (time: string) => void
  freeTimes: Pick<UseQueryResult<string[]>, 'data' | 'isLoading' | 'isError'>
  /** Shown in brackets after a chosen time that isn't free. */
  takenNote: string
  disabled?: boolean
  'aria-label'?: string
}

/** The free times of a day. A chosen time that isn't among them can stay: the server decides whether it takes it. */
export function TimeSelect({ value, onValueChange, freeTimes, takenNote, ...rest }: TimeSelectProps) {
  const { data: free = [], isLoading, isError } = freeTimes
  const noneFree = isError ? 'Saatler yuklenemedi' : 'Musait saat yok'
  const emptyEntry = isLoading ? 'Yukleniyor...' : free.length > 0 ? 'Saat secin...' : noneFree
  const note = isError ? 'kontrol edilemedi' : takenNote
  const taken = !value || free.includes(value) ? [] : [{ value, label: isLoading ? value : `${value} (${note})` }]
  return (
    <SelectInput
      placeholder={value ? undefined : emptyEntry}
      options={[...taken, ...free.map(time => ({ value: time, label: time }))]}
      value={value}
      onChange={event => onValueChange(event.target.value)}
      {...rest}
    />
  )
}
