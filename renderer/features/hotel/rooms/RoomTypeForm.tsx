import { type HotelRoomType, type HotelRoomTypeInput, hotelApi } from '@/services/api/hotel'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { type RoomTypeValues, roomTypeValues, toRoomTypeInput } from './forms'

export const EDIT_ROOM_TYPE = 'Oda Tipini Düzenle'

interface RoomTypeFormProps {
  /** Undefined for a new record. */
  type?: HotelRoomType
  onClose: () => void
}

export function RoomTypeForm({ type, onClose }: RoomTypeFormProps) {
  const save = useWrite({
    send: (input: HotelRoomTypeInput, { idempotencyKey }) =>
      type ? hotelApi.roomTypes.update(type.id, input) : hotelApi.roomTypes.create(input, idempotencyKey),
    changes: ['rooms'],
    done: type ? 'Oda tipi güncellendi' : 'Oda tipi oluşturuldu',
    failed: 'Oda tipi kaydedilemedi',
    onClose,
  })
  const form = useForm<RoomTypeValues>({
    initialValues: roomTypeValues(type),
    units: ['capacity'],
    refuse: ({ name }) => (name.trim() ? undefined : 'Oda tipi adı gerekli'),
    onSubmit: values => save.run(toRoomTypeInput(values)),
  })
  return (
    <RecordDialog title={type ? EDIT_ROOM_TYPE : 'Yeni Oda Tipi'} size="xl" form={form} save={save} onClose={onClose}>
      <div className="grid gap-4 cw-xs:grid-cols-6">
        <FormField label="Ad" required className="cw-xs:col-span-4">
          <TextInput placeholder="Standart Oda" {...form.field('name')} />
        </FormField>
        <FormField label="Renk" className="cw-xs:col-span-2">
          <TextInput type="color" className="px-1!" {...form.field('color')} />
        </FormField>
        <FormField label="Açıklama" className="col-span-full">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        <FormField label="Baz Fiyat (₺)" className="cw-xs:col-span-3">
          <MoneyInput placeholder="0,00" {...form.control('basePrice')} />
        </FormField>
        <FormField label="Görüntü Sırası" className="cw-xs:col-span-3">
          <MoneyInput decimals={0} {...form.control('displayOrder')} />
        </FormField>
        <FormField label="Kapasite" className="cw-xs:col-span-2">
          <MoneyInput decimals={0} {...form.control('capacity')} />
        </FormField>
        <FormField label="Maks. Yetişkin" className="cw-xs:col-span-2">
          <MoneyInput decimals={0} {...form.control('maxAdults')} />
        </FormField>
        <FormField label="Maks. Çocuk" className="cw-xs:col-span-2">
          <MoneyInput decimals={0} {...form.control('maxChildren')} />
        </FormField>
        <Checkbox className="col-span-full" checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
