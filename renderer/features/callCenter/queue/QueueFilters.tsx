/*
 * Draws the search box, selects and checkboxes above the queue and writes each choice into the
 * list state that the caller passes in. The fields hold no state of their own, except the city,
 * whose text stays local until typing pauses. Two small helpers build the props that tie a field
 * to the filter of the same name, and a change hands setFilters just that one key.
 */
import { useEffect, useRef, useState } from 'react'
import { CALL_OUTCOME_LABELS, CALL_QUEUE_SORT_OPTIONS } from '@/services/enums/calls'
import { toSelectOptions } from '@/services/enums/options'
import { TENANT_STATUS_LABELS } from '@/services/enums/users'
import { Checkbox } from '@/ui/Checkbox'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import type { QueueList } from './queueList'

const STATUSES = toSelectOptions(TENANT_STATUS_LABELS)
const OUTCOMES = toSelectOptions(CALL_OUTCOME_LABELS)
const TYPING_PAUSE_MS = 300

const DUES = [
  { value: 'today', label: 'Geri arama: bugün' },
  { value: 'overdue', label: 'Geri arama: geciken' },
]

export function QueueFilters({ list: { filters, setFilters, search, setSearch } }: { list: QueueList }) {
  // The result is spread into a SelectInput, so value and setter can't belong to different
  // filters: select('status', …) reads filters.status and calls setFilters({ status: … }).
  const select = (name: 'status' | 'lastOutcome' | 'callbackDue' | 'sort', label: string) => ({
    'aria-label': label,
    value: filters[name],
    onChange: ({ target }: { target: { value: string } }) => setFilters({ [name]: target.value }),
  })
  // The counterpart for checkboxes reads target.checked, because these two filters are booleans
  // and not strings.
  const box = (name: 'neverCalled' | 'excludeDoNotCall') => ({
    checked: filters[name],
    onChange: ({ target }: { target: { checked: boolean } }) => setFilters({ [name]: target.checked }),
  })
  return (
    <div className="mb-4 space-y-3">
      <div className="grid gap-3 cw-sm:grid-cols-[2fr_1fr_1fr] cw-2xl:grid-cols-[2fr_repeat(5,1fr)]">
        <TextInput
          type="search"
          aria-label="İşletme ara"
          placeholder="İşletme, sahip, e-posta veya telefon ara…"
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
        <CityFilter value={filters.city} onValueChange={city => setFilters({ city })} />
        <SelectInput placeholder="Tüm durumlar" options={STATUSES} {...select('status', 'Durum')} />
        <SelectInput placeholder="Son sonuç: hepsi" options={OUTCOMES} {...select('lastOutcome', 'Son sonuç')} />
        <SelectInput placeholder="Geri arama: hepsi" options={DUES} {...select('callbackDue', 'Geri arama')} />
        <SelectInput options={CALL_QUEUE_SORT_OPTIONS} {...select('sort', 'Sıralama')} />
      </div>
      <div className="flex flex-wrap gap-x-6">
        <Checkbox {...box('neverCalled')}>Hiç aranmamış</Checkbox>
        <Checkbox {...box('excludeDoNotCall')}>Aranmak istemeyenleri gizle</Checkbox>
      </div>
    </div>
  )
}

interface CityFilterProps {
  value: string
  onValueChange: (city: string) => void
}

/** Filters after a pause in typing, not at each letter. */
function CityFilter({ value, onValueChange }: CityFilterProps) {
  // Holds the text as typed, so a letter appears at once although the filter follows later. The
  // value prop is read only when the field mounts.
  const [typed, setTyped] = useState(value)
  // A ref keeps the timer between renders without causing one.
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined)
  // Cancels a waiting timer on unmount, so a city typed in the last 300 ms isn't applied after the
  // field is gone.
  useEffect(() => () => clearTimeout(pause.current), [])
  return (
    <TextInput
      aria-label="Şehir"
      placeholder="Şehir"
      value={typed}
      onChange={({ target }) => {
        setTyped(target.value)
        // Without this, each letter would start its own filter change. Two letters typed 100 ms
        // apart lead to one call, 300 ms after the second, with the text as it stood then.
        clearTimeout(pause.current)
        pause.current = setTimeout(onValueChange, TYPING_PAUSE_MS, target.value)
      }}
    />
  )
}
