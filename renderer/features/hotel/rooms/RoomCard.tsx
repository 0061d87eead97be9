import { type HotelRoom, hotelApi, type roomsQuery } from '@/services/api/hotel'
import { HOTEL_ROOM_STATUS_LABELS, type HotelRoomStatus } from '@/services/enums/hotel'
import { toSelectOptions } from '@/services/enums/options'
import { CoverPhoto } from '@/ui/CoverPhotos'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { RecordCard } from '@/ui/RecordCard'
import { SelectInput } from '@/ui/SelectInput'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { formatMoney } from '@/utils/money'
import { RoomStatusBadge } from '../statusBadges'

const STATUS_OPTIONS = toSelectOptions(HOTEL_ROOM_STATUS_LABELS)

interface RoomCardProps {
  room: HotelRoom
  /** The query that fetched the room. */
  list: ReturnType<typeof roomsQuery>
  /** Per night. Undefined until the room types are loaded. */
  price: number | undefined
  onEdit: () => void
  onDelete: () => void
}

export function RoomCard({ room, list, price, onEdit, onDelete }: RoomCardProps) {
  const { name, floor, status, photos } = room
  const changeStatus = useWrite({
    send: (wanted: HotelRoomStatus) => hotelApi.rooms.updateStatus(room.id, wanted),
    seen: factsIn(list, rows => rows.find(({ id }) => id === room.id)?.status),
    changes: ['rooms'],
    done: 'Oda durumu güncellendi',
    failed: 'Durum güncellenemedi',
  })
  return (
    <RecordCard isActive className="overflow-hidden [contain-intrinsic-size:auto_17rem] [content-visibility:auto]">
      <CoverPhoto photos={photos} alt={`Oda ${name}`} className="mb-3" />
      <div className="flex items-start justify-between gap-3">
        <div className="min-w-0">
          <h2 className="font-semibold text-lg">Oda {name}</h2>
          <p className="text-muted text-sm">
            {room.roomTypeName || '-'}
            {floor && ` · ${floor}. kat`}
          </p>
        </div>
        <span className="font-semibold tabular-nums">{formatMoney(price, { missing: '-' })}</span>
      </div>
      <div className="mt-3 flex items-center gap-2">
        <RoomStatusBadge value={status} />
        <SelectInput
          aria-label={`Oda ${name}: durum`}
          className="ml-auto w-36!"
          options={STATUS_OPTIONS}
          value={status}
          disabled={changeStatus.isPending}
          onChange={event => changeStatus.run(Number(event.target.value))}
        />
        <EditAndDelete onEdit={onEdit} onDelete={onDelete} />
      </div>
    </RecordCard>
  )
}
