import { Check, Eye, X } from 'lucide-react'
import type { SalonRegistration } from '@/services/api/tenants'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatTime } from '@/utils/dates'
import type { OpenRegistration } from './RegistrationDialogs'

export const ownerOf = ({ ownerFirstName, ownerLastName }: SalonRegistration) => `${ownerFirstName} ${ownerLastName}`
export const placeOf = ({ city, district }: SalonRegistration) => `${city}, ${district}`
export const appliedAt = ({ createdAt }: SalonRegistration) => formatTime(createdAt, 'd MMM yyyy HH:mm')

interface RegistrationTableProps {
  registrations: readonly SalonRegistration[]
  onOpen: (what: OpenRegistration['what'], registration: SalonRegistration) => void
}

export function RegistrationTable({ registrations, onOpen }: RegistrationTableProps) {
  const columns: Column<SalonRegistration>[] = [
    { header: 'İşletme', cell: row => <TwoLines first={row.salonName} second={placeOf(row)} /> },
    {
      header: 'Sahip',
      from: 'lg',
      cell: row => <TwoLines first={ownerOf(row)} second={row.ownerEmail} />,
      note: row => `${ownerOf(row)} · ${row.ownerEmail}`,
    },
    {
      header: 'Iletişim',
      from: 'md',
      cell: row => <TwoLines first={row.contactEmail} second={row.contactPhone} />,
      note: row => `${row.contactEmail} · ${row.contactPhone}`,
    },
    { header: 'Başvuru Tarihi', from: 'xl', className: 'whitespace-nowrap', cell: appliedAt },
    {
      header: 'İşlemler',
      isActions: true,
      className: 'whitespace-nowrap',
      cell: row => (
        <>
          <IconButton icon={Eye} label="Detay" onClick={() => onOpen('detail', row)} />
          <IconButton icon={Check} label="Onayla" className="text-green-ink!" onClick={() => onOpen('approve', row)} />
          <IconButton icon={X} label="Reddet" className="text-red-ink!" onClick={() => onOpen('reject', row)} />
        </>
      ),
    },
  ]
  return <DataTable label="Başvurular" rows={registrations} columns={columns} />
}

const TwoLines = ({ first, second }: { first: string; second: string }) => (
  <span className="inline-block max-w-64">
    <span className="block truncate" title={first}>
      {first}
    </span>
    <span className="block truncate text-muted text-sm" title={second}>
      {second}
    </span>
  </span>
)
