import { useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type HotelRoom, hotelApi, roomsQuery, roomTypesQuery } from '@/services/api/hotel'
import { HOTEL_ROOM_STATUS_LABELS } from '@/services/enums/hotel'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { jitteredPollIntervalFn, stopPollingOnClientError } from '@/utils/polling'
import { HotelPageHeader } from './HotelPageHeader'
import { RoomCard } from './rooms/RoomCard'
import { EditRoom, RoomForm } from './rooms/RoomForm'
import { nightlyRate } from './stayPrice'

type Open = { what: 'create' } | { what: 'edit' | 'delete'; room: HotelRoom }

const STATUS_OPTIONS = toSelectOptions(HOTEL_ROOM_STATUS_LABELS)

/** Refetches the rooms, because housekeeping keeps the page open while the desk checks guests in and out. */
const refetchInterval = stopPollingOnClientError(jitteredPollIntervalFn(30_000))

export default function HotelRoomsPage() {
  const types = useQuery(roomTypesQuery())
  const [roomTypeId, setRoomTypeId] = useState('')
  const [status, setStatus] = useState('')
  const list = roomsQuery({ roomTypeId: roomTypeId || undefined, status: status ? Number(status) : undefined })
  const rooms = useQuery({ ...list, refetchInterval })
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  return (
    <>
      <HotelPageHeader title="Odalar">
        <Button
          icon={Plus}
          disabled={!types.data?.length}
          title={types.data?.length === 0 ? 'Önce oda tipi ekleyin' : undefined}
          onClick={() => setOpen({ what: 'create' })}
        >
          Yeni Oda
        </Button>
      </HotelPageHeader>
      <div className="mb-4 flex flex-wrap gap-3">
        <SelectInput
          aria-label="Oda tipi"
          className="w-56!"
          placeholder="Tüm Oda Tipleri"
          options={(types.data ?? []).map(({ id, name }) => ({ value: id, label: name }))}
          value={roomTypeId}
          onChange={event => setRoomTypeId(event.target.value)}
        />
        <SelectInput
          aria-label="Durum"
          className="w-48!"
          placeholder="Tüm Durumlar"
          options={STATUS_OPTIONS}
          value={status}
          onChange={event => setStatus(event.target.value)}
        />
      </div>
      {types.isError && !types.data && (
        <div className="mb-4">
          <ErrorState variant="inline" message="Oda tipleri yüklenemedi." onRetry={() => types.refetch()} />
        </div>
      )}
      <QueryView query={rooms} loading={<PageLoader />} errorText="Odalar yüklenemedi." empty="Kayıtlı oda bulunamadı.">
        {rows => (
          <ul className="card-grid">
            {rows.map(room => (
              <RoomCard
                key={room.id}
                room={room}
                list={list}
                price={nightlyRate(room, types.data)}
                onEdit={() => setOpen({ what: 'edit', room })}
                onDelete={() => setOpen({ what: 'delete', room })}
              />
            ))}
          </ul>
        )}
      </QueryView>
      {open?.what === 'create' && <RoomForm onClose={close} />}
      {open?.what === 'edit' && <EditRoom room={open.room} onClose={close} />}
      {open?.what === 'delete' && (
        <ConfirmWrite
          title="Odayı Sil"
          message={
            <>
              Oda <strong>{open.room.name}</strong> silinsin mi?
            </>
          }
          confirmText="Sil"
          send={() => hotelApi.rooms.remove(open.room.id)}
          changes={['rooms']}
          done="Oda silindi"
          failed="Oda silinemedi"
          onClose={close}
        />
      )}
    </>
  )
}
