import { useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { type HotelRoomType, hotelApi, roomTypesQuery } from '@/services/api/hotel'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { formatMoney } from '@/utils/money'
import { HotelPageHeader } from './HotelPageHeader'
import { EDIT_ROOM_TYPE, RoomTypeForm } from './rooms/RoomTypeForm'

export default function HotelRoomTypesPage() {
  const types = useQuery(roomTypesQuery())
  const { create, actionsOf, dialogs } = useRecordDialogs({
    queryOf: id => recordIn(roomTypesQuery(), id),
    title: EDIT_ROOM_TYPE,
    errorText: 'Oda tipleri yüklenemedi.',
    form: (type, onClose) => <RoomTypeForm type={type} onClose={onClose} />,
    deletionOf: ({ id, name }) => ({
      title: 'Oda Tipini Sil',
      message: (
        <>
          <strong>{name}</strong> oda tipini silmek istediğinize emin misiniz?
        </>
      ),
      confirmText: 'Sil',
      send: () => hotelApi.roomTypes.remove(id),
      changes: ['rooms'],
      done: 'Oda tipi silindi',
      failed: 'Oda tipi silinemedi',
    }),
  })
  const actions = { header: 'İşlemler', isActions: true, cell: actionsOf }
  return (
    <>
      <HotelPageHeader title="Oda Tipleri">
        <Button icon={Plus} onClick={create}>
          Yeni Oda Tipi
        </Button>
      </HotelPageHeader>
      <QueryView
        query={types}
        loading={<PageLoader />}
        errorText="Oda tipleri yüklenemedi."
        empty="Henüz oda tipi eklenmemiş."
      >
        {rows => <DataTable label="Oda tipleri" rows={rows} columns={[...COLUMNS, actions]} />}
      </QueryView>
      {dialogs}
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
