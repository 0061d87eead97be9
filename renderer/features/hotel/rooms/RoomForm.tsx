import { useQuery } from '@tanstack/react-query'
import { type HotelRoom, type HotelRoomInput, hotelApi, roomQuery, roomTypesQuery } from '@/services/api/hotel'
import { HOTEL_ROOM_STATUS_LABELS } from '@/services/enums/hotel'
import { toSelectOptions } from '@/services/enums/options'
import { Checkbox } from '@/ui/Checkbox'
import { CoverPhotos } from '@/ui/CoverPhotos'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { withSelectedOption } from '@/utils/lists'
import { type RoomValues, roomValues, toRoomInput } from './forms'

const STATUS_OPTIONS = toSelectOptions(HOTEL_ROOM_STATUS_LABELS)

const titleOf = ({ name }: HotelRoom) => `Oda ${name} Düzenle`

/** Reads the room first: the form also sends its status, which housekeeping changes all day. */
export const EditRoom = ({ room, onClose }: { room: HotelRoom; onClose: () => void }) => (
  <EditedRecord query={roomQuery(room.id)} title={titleOf(room)} errorText="Oda yüklenemedi." onClose={onClose}>
    {stored => <RoomForm room={stored} onClose={onClose} />}
  </EditedRecord>
)

interface RoomFormProps {
  /** Undefined for a new record. */
  room?: HotelRoom
  onClose: () => void
}

export function RoomForm({ room, onClose }: RoomFormProps) {
  const { data: types = [] } = useQuery(roomTypesQuery())
  const typeOptions = types.map(({ id, name }) => ({ value: id, label: name }))
  const save = useWrite({
    send: (input: HotelRoomInput, { idempotencyKey }) =>
      room ? hotelApi.rooms.update(room.id, input) : hotelApi.rooms.create(input, idempotencyKey),
    changes: ['rooms'],
    done: room ? 'Oda güncellendi' : 'Oda oluşturuldu',
    failed: 'Oda kaydedilemedi',
    onClose,
  })
  const form = useForm<RoomValues>({
    initialValues: roomValues(room ?? { roomTypeId: types[0]?.id }),
    rowNames: { photos: 'url' },
    units: ['roomTypeId'],
    states: ['status'],
    refuse({ roomTypeId, name }) {
      if (!roomTypeId) return 'Oda tipi seçiniz'
      if (!name.trim()) return 'Oda no gerekli'
    },
    onSubmit: values => save.run(toRoomInput(values)),
  })
  return (
    <RecordDialog title={room ? titleOf(room) : 'Yeni Oda'} size="2xl" form={form} save={save} onClose={onClose}>
      <div className="grid gap-4 cw-xs:grid-cols-6">
        <FormField label="Oda Tipi" required className="cw-xs:col-span-3">
          <SelectInput
            placeholder="Seçiniz"
            options={withSelectedOption(typeOptions, room?.roomTypeId ?? '', room?.roomTypeName)}
            {...form.field('roomTypeId')}
          />
        </FormField>
        <FormField label="Oda No" required className="cw-xs:col-span-2">
          <TextInput data-first-field placeholder="101" {...form.field('name')} />
        </FormField>
        <FormField label="Kat">
          <TextInput placeholder="1" {...form.field('floor')} />
        </FormField>
        <FormField label="Baz Fiyat (0 = tip fiyatı)" className="cw-xs:col-span-3">
          <MoneyInput {...form.control('basePrice')} />
        </FormField>
        <FormField label="Durum" className="cw-xs:col-span-3">
          <SelectInput
            options={STATUS_OPTIONS}
            {...form.field('status')}
            onChange={form.handleNumberChange('status')}
          />
        </FormField>
        <FormField label="Kapasite" className="cw-xs:col-span-3">
          <MoneyInput decimals={0} {...form.control('capacity')} />
        </FormField>
        <FormField label="Görüntü Sırası" className="cw-xs:col-span-3">
          <MoneyInput decimals={0} {...form.control('displayOrder')} />
        </FormField>
        <FormField label="Açıklama" className="col-span-full">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        <div className="col-span-full">
          <CoverPhotos
            label="Fotoğraflar"
            folder="hotel"
            photos={form.values.photos}
            onChange={change => form.changeValue('photos', change)}
          />
        </div>
        <Checkbox className="col-span-full" checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
