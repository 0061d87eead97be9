import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Bike, Plus } from 'lucide-react'
import { useState } from 'react'
import { type Courier, couriersQuery } from '@/services/api/couriers'
import { COURIER_STATUS_LABELS, COURIER_TYPE_LABELS } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { Link } from '@/ui/Link'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge, ToneDot } from '@/ui/ToneBadge'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { useNow } from '@/ui/useNow'
import { formatNumber } from '@/utils/numbers'
import { isLocationStale, LOCATION_STALE_MINUTES, locationAgeText } from '../location'
import { CourierStatusBadge, courierName, courierTypeName, courierTypeTone, vehicleText } from '../orderLabels'
import { CourierStatusSelect } from './CourierStatusSelect'
import { NewCourierDialog } from './NewCourierDialog'

const NO_FILTERS = { courierType: '', status: '', isOnline: '' }
type Filters = typeof NO_FILTERS

const SELECTS: readonly { name: keyof Filters; all: string; options: { value: string; label: string }[] }[] = [
  { name: 'courierType', all: 'Tip: Tumu', options: toSelectOptions(COURIER_TYPE_LABELS) },
  { name: 'status', all: 'Durum: Tumu', options: toSelectOptions(COURIER_STATUS_LABELS) },
  {
    name: 'isOnline',
    all: 'Online: Tumu',
    options: [
      { value: 'true', label: 'Online' },
      { value: 'false', label: 'Offline' },
    ],
  },
]

const numberOrNone = (text: string) => (text ? Number(text) : undefined)

export default function CourierListPage() {
  const isOwner = useIsOwner()
  const [filters, setFilters] = useState(NO_FILTERS)
  const [search, setSearch] = useState('')
  const [isCreating, setCreating] = useState(false)
  const settledSearch = useDebouncedValue(search)
  const couriers = useQuery({
    ...couriersQuery({
      courierType: numberOrNone(filters.courierType),
      status: numberOrNone(filters.status),
      isOnline: filters.isOnline ? filters.isOnline === 'true' : undefined,
      search: settledSearch || undefined,
    }),
    placeholderData: keepPreviousData,
  })
  const create = () => setCreating(true)
  return (
    <>
      <PageHeader title="Kuryeler">
        {isOwner && (
          <Button icon={Plus} onClick={create}>
            Kurye Ekle
          </Button>
        )}
      </PageHeader>
      <div className="mb-4 flex flex-wrap items-center gap-3">
        {SELECTS.map(({ name, all, options }) => (
          <SelectInput
            key={name}
            aria-label={all}
            className="w-44!"
            placeholder={all}
            options={options}
            value={filters[name]}
            onChange={event => setFilters({ ...filters, [name]: event.target.value })}
          />
        ))}
        <TextInput
          type="search"
          aria-label="Kurye ara"
          placeholder="Kurye ara..."
          className="min-w-52 flex-1"
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
      </div>
      <QueryView
        query={couriers}
        loading={<PageLoader />}
        errorText="Kuryeler yüklenemedi."
        empty={
          <EmptyState
            icon={Bike}
            title="Kurye bulunamadi"
            description="Filtrelere uygun kurye bulunamadi veya henuz kurye eklenmemis."
            action={isOwner ? { label: 'Kurye Ekle', onClick: create } : undefined}
          />
        }
      >
        {rows => <DataTable label="Kuryeler" rows={rows} columns={isOwner ? [...COLUMNS, STATUS_CHANGE] : COLUMNS} />}
      </QueryView>
      {isCreating && <NewCourierDialog onClose={() => setCreating(false)} />}
    </>
  )
}

const COLUMNS: Column<Courier>[] = [
  {
    header: 'Ad Soyad',
    cell: courier => (
      <Link
        to={`/courier/couriers/${courier.id}`}
        title="Detay"
        className="-my-1 inline-block py-1 font-medium text-accent-ink hover:underline"
      >
        {courierName(courier)}
      </Link>
    ),
  },
  { header: 'Telefon', from: 'lg', className: 'whitespace-nowrap', cell: ({ phone }) => phone || '-' },
  {
    header: 'Tip',
    from: 'md',
    cell: ({ courierType }) => (
      <ToneBadge tone={courierTypeTone(courierType)}>{courierTypeName(courierType)}</ToneBadge>
    ),
  },
  { header: 'Arac', from: 'lg', cell: vehicleText },
  { header: 'Durum', cell: ({ status }) => <CourierStatusBadge value={status} /> },
  { header: 'Online', cell: courier => <OnlineState courier={courier} /> },
  { header: 'Puan', from: 'xl', cell: ({ rating }) => `★ ${formatNumber(rating, 1)}` },
  { header: 'Teslimat', from: 'xl', className: 'money', cell: ({ totalDeliveries }) => totalDeliveries },
]

const STATUS_CHANGE: Column<Courier> = {
  header: 'Islemler',
  cell: courier => <CourierStatusSelect courier={courier} label={`${courierName(courier)} durumu`} />,
}

function OnlineState({ courier: { isOnline, lastLocationAt } }: { courier: Courier }) {
  const now = useNow()
  if (!isOnline) return <ToneDot tone="gray" />
  const isStale = isLocationStale(lastLocationAt, now)
  return (
    <span
      title={isStale ? `Konum ${LOCATION_STALE_MINUTES} dakikadan eski` : 'Son konum guncellemesi'}
      className="whitespace-nowrap"
    >
      <ToneDot tone="green" />
      <span className={`ml-2 text-sm ${isStale ? 'font-medium text-amber-ink' : 'text-muted'}`}>
        {locationAgeText(lastLocationAt, now)}
      </span>
    </span>
  )
}
