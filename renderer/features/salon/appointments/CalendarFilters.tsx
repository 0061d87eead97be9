import { AppointmentStatus } from '@/services/enums/salon'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { blockLook } from './blockLook'
import type { BlockFilter } from './dayLayout'

const { Pending, Approved, Completed, Cancelled, NoShow } = AppointmentStatus

const STATUSES = [
  { status: Pending, label: 'Bekliyor' },
  { status: Approved, label: 'Onaylandi' },
  { status: Completed, label: 'Tamamlandi' },
  { status: Cancelled, label: 'Iptal' },
  { status: NoShow, label: 'Gelmedi' },
]

interface CalendarFiltersProps {
  filter: BlockFilter
  onChange: (filter: BlockFilter) => void
}

export const CalendarFilters = ({ filter, onChange }: CalendarFiltersProps) => (
  <div className="mb-4 flex flex-wrap gap-3">
    <TextInput
      type="search"
      aria-label="Musteri veya hizmet ara"
      placeholder="Musteri veya hizmet ara..."
      className="w-auto! flex-1"
      value={filter.search}
      onChange={({ target }) => onChange({ ...filter, search: target.value })}
    />
    <SelectInput
      aria-label="Durum"
      className="w-48!"
      placeholder="Tum Durumlar"
      options={STATUSES.map(({ status, label }) => ({ value: String(status), label }))}
      value={filter.status ?? ''}
      onChange={({ target }) => onChange({ ...filter, status: Number(target.value) || null })}
    />
  </div>
)

export const StatusLegend = () => (
  <ul className="mt-4 flex flex-wrap justify-end gap-4 text-muted text-sm">
    {STATUSES.map(({ status, label }) => (
      <li key={status} className="flex items-center gap-2">
        <span aria-hidden className={`size-4 rounded-full border-2 ${blockLook(status)}`} />
        {label}
      </li>
    ))}
  </ul>
)
