import { useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type HotelRoomType, hotelApi, roomTypesQuery } from '@/services/api/hotel'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatMoney } from '@/utils/money'
import { HotelPageHeader } from './HotelPageHeader'
import { EditRoomType, RoomTypeForm } from './rooms/RoomTypeForm'

type Open = { what: 'create' } | { what: 'edit' | 'delete'; type: HotelRoomType }

export default function HotelRoomTypesPage() {
  const types = useQuery(roomTypesQuery())
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  return (
    <>
      <HotelPageHeader title="Oda Tipleri">
        <Button icon={Plus} onClick={() => setOpen({ what: 'create' })}>
          Yeni Oda Tipi
        </Button>
      </HotelPageHeader>
      <QueryView
        query={types}
        loading={<PageLoader />}
        errorText="Oda tipleri yüklenemedi."
        empty="Henüz oda tipi eklenmemiş."
      >
        {rows => <DataTable label="Oda tipleri" rows={rows} columns={[...COLUMNS, actionColumn(setOpen)]} />}
      </QueryView>
      {open?.what === 'create' && <RoomTypeForm onClose={close} />}
      {open?.what === 'edit' && <EditRoomType typeId={open.type.id} onClose={close} />}
      {open?.what === 'delete' && (
        <ConfirmWrite
          title="Oda Tipini Sil"
          message={
            <>
              <strong>{open.type.name}</strong> oda tipini silmek istediğinize emin misiniz?
            </>
          }
          confirmText="Sil"
          send={() => hotelApi.roomTypes.remove(open.type.id)}
          changes={['rooms']}
          done="Oda tipi silindi"
          failed="Oda tipi silinemedi"
          onClose={close}
        />
      )}
    </>
  )
}

const NO_COLOR = '#94a3b8'

const COLUMNS: Column<HotelRoomType>[] = [
  {
    header: 'Ad',
    isMain: true,
    cell: ({ name, color }) => (
      <span className="flex items-center gap-2 font-medium">
        <span aria-hidden className="size-3 shrink-0 rounded-full" style={{ background: color || NO_COLOR }} />
        {name}
      </span>
    ),
  },
  { header: 'Açıklama', from: 'lg', cell: ({ description }) => description || '-' },
  { header: 'Baz Fiyat', className: 'money', cell: ({ basePrice }) => formatMoney(basePrice) },
  { header: 'Kapasite', from: 'md', cell: ({ capacity }) => capacity ?? '-' },
  {
    header: 'Yet./Çoc.',
    from: 'md',
    cell: ({ maxAdults = 0, maxChildren = 0 }) => `${maxAdults} / ${maxChildren}`,
  },
  { header: 'Sıra', from: 'md', cell: ({ displayOrder = 0 }) => String(displayOrder) },
  {
    header: 'Durum',
    cell: ({ isActive }) =>
      isActive === false ? <ToneBadge tone="gray">Pasif</ToneBadge> : <ToneBadge tone="green">Aktif</ToneBadge>,
  },
]

const actionColumn = (onOpen: (open: Open) => void): Column<HotelRoomType> => ({
  header: 'İşlemler',
  cell: type => (
    <EditAndDelete onEdit={() => onOpen({ what: 'edit', type })} onDelete={() => onOpen({ what: 'delete', type })} />
  ),
})
