import { Plus } from 'lucide-react'
import { useState } from 'react'
import { CourierStatusBadge, vehicleTypeName } from '@/features/courier/orderLabels'
import { type FleetCourier, fleetApi, fleetCourierQuery } from '@/services/api/fleet'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { EditedRecord } from '@/ui/EditedRecord'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge, ToneDot } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatInteger } from '@/utils/numbers'
import { statusOf, vehicleOf } from './couriers/courierForm'
import { FleetCourierForm } from './couriers/FleetCourierForm'
import { FleetPager } from './FleetPager'

type OpenDialog = { kind: 'new' } | { kind: 'edit' | 'remove'; courier: FleetCourier }

export default function FleetCouriersPage() {
  const [open, setOpen] = useState<OpenDialog | null>(null)
  const close = () => setOpen(null)
  const list = usePagedList<FleetCourier, { onlineOnly: boolean }>({
    queryKey: ['fleet-couriers'],
    shows: ['couriers'],
    load: ({ search, onlineOnly, pageNumber: page, pageSize }) =>
      fleetApi.getCouriers({ page, pageSize, search, onlineOnly: onlineOnly || undefined }),
    initialFilters: { onlineOnly: false },
    searchDelayMs: 400,
    staleTime: 0,
  })
  const columns: Column<FleetCourier>[] = [
    ...COLUMNS,
    {
      header: 'İşlemler',
      isActions: true,
      cell: courier => (
        <EditAndDelete
          onEdit={() => setOpen({ kind: 'edit', courier })}
          onDelete={() => setOpen({ kind: 'remove', courier })}
        />
      ),
    },
  ]
  return (
    <>
      <PageHeader title="Kuryeler">
        <Button icon={Plus} onClick={() => setOpen({ kind: 'new' })}>
          Kurye Ekle
        </Button>
      </PageHeader>
      <div className="mb-4 flex flex-wrap items-center gap-4">
        <TextInput
          type="search"
          aria-label="Kurye ara"
          className="max-w-120 flex-1 basis-48"
          placeholder="Ad, telefon veya e-posta ara..."
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
        <Checkbox
          checked={list.filters.onlineOnly}
          onChange={event => list.setFilters({ onlineOnly: event.target.checked })}
        >
          Sadece çevrimiçi
        </Checkbox>
      </div>
      <QueryView query={list.query} errorText="Kuryeler yüklenirken hata oluştu." empty="Kayıtlı kurye bulunamadı.">
        {({ items }) => <DataTable label="Kuryeler" rows={items} columns={columns} />}
      </QueryView>
      {list.query.data && <FleetPager {...list.pager} unit="kurye" />}
      {open?.kind === 'new' && <FleetCourierForm onClose={close} />}
      {open?.kind === 'edit' && (
        <EditedRecord
          query={fleetCourierQuery(open.courier.id)}
          title="Kurye Düzenle"
          errorText="Kurye bilgileri yüklenemedi."
          onClose={close}
        >
          {courier => <FleetCourierForm courier={courier} onClose={close} />}
        </EditedRecord>
      )}
      {open?.kind === 'remove' && <FleetCourierDeleteDialog courier={open.courier} onClose={close} />}
    </>
  )
}

const FleetCourierOnlineBadge = ({ isOnline }: Pick<FleetCourier, 'isOnline'>) => {
  const tone = isOnline ? 'green' : 'gray'
  return (
    <ToneBadge tone={tone}>
      <ToneDot tone={tone} />
      {isOnline ? 'Çevrimiçi' : 'Çevrimdışı'}
    </ToneBadge>
  )
}

const COLUMNS: Column<FleetCourier>[] = [
  { header: 'Durum', from: 'md', cell: ({ isOnline }) => <FleetCourierOnlineBadge isOnline={isOnline} /> },
  { header: 'Ad Soyad', isMain: true, cell: ({ fullName }) => fullName },
  {
    header: 'İletişim',
    from: 'md',
    cell: ({ phone, email }) => (
      <span className="wrap-anywhere">
        {phone}
        {email && <span className="block text-muted text-sm">{email}</span>}
      </span>
    ),
  },
  {
    header: 'Araç',
    from: 'lg',
    cell: courier => {
      const vehicle = vehicleOf(courier)
      return vehicle === undefined ? courier.vehicleType : vehicleTypeName(vehicle)
    },
  },
  {
    header: 'Teslimat',
    from: 'lg',
    className: 'tabular-nums',
    cell: ({ totalDeliveries = 0 }) => formatInteger(totalDeliveries),
  },
  { header: 'Hesap Durumu', cell: courier => <CourierStatusBadge value={statusOf(courier) ?? courier.status} /> },
]

interface FleetCourierDeleteDialogProps {
  courier: FleetCourier
  onClose: () => void
}

const FleetCourierDeleteDialog = ({ courier, onClose }: FleetCourierDeleteDialogProps) => (
  <ConfirmWrite
    title="Kurye Sil"
    message={
      <>
        <strong>{courier.fullName}</strong> adlı kuryeyi silmek istediğinize emin misiniz? Bu işlem geri alınamaz.
      </>
    }
    confirmText="Sil"
    cancelText="İptal"
    send={() => fleetApi.deleteCourier(courier.id)}
    changes={['couriers']}
    done="Kurye silindi"
    failed="Kurye silinirken hata oluştu"
    closesOnFailure
    onClose={onClose}
  />
)
