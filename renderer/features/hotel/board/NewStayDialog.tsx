import { useQuery } from '@tanstack/react-query'
import { useNavigate } from 'react-router'
import {
  type HotelRoom,
  type HotelRoomType,
  hotelApi,
  type NewHotelReservation,
  roomTypesQuery,
} from '@/services/api/hotel'
import { canOpenPage } from '@/shell/app/access'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { RecordOpening } from '@/ui/RecordOpening'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatMoney } from '@/utils/money'
import { folioPath } from '../FolioLink'
import { countNights, nightlyRate, stayTotal } from '../stayPrice'
import { type NewStayValues, newStayValues, refuseStay, toNewReservation, type WantedStay } from './newStay'

const TITLE = 'Yeni Rezervasyon'

interface NewStayDialogProps {
  wanted: WantedStay
  rooms: readonly HotelRoom[]
  onClose: () => void
}

/** Waits for the room types: many rooms have no price of their own, and cost what their type costs. */
export const NewStayDialog = (props: NewStayDialogProps) => (
  <RecordOpening
    query={useQuery(roomTypesQuery())}
    title={TITLE}
    errorText="Oda tipleri yüklenemedi."
    onClose={props.onClose}
  >
    {types => <NewStayForm {...props} types={types} />}
  </RecordOpening>
)

function NewStayForm({ wanted, rooms, types, onClose }: NewStayDialogProps & { types: readonly HotelRoomType[] }) {
  const navigate = useNavigate()
  const create = useWrite({
    send: (data: NewHotelReservation, { idempotencyKey }) => hotelApi.reservations.create(data, idempotencyKey),
    changes: ['rooms', 'money'],
    done: 'Rezervasyon oluşturuldu',
    failed: 'Rezervasyon oluşturulamadı',
    onClose(stay) {
      onClose()
      const folio = stay?.id && folioPath(stay.id)
      if (folio && canOpenPage(folio)) navigate(folio)
    },
  })
  const form = useForm<NewStayValues>({
    initialValues: newStayValues(wanted, rooms, types),
    refuse: refuseStay,
    onSubmit: values => create.run(toNewReservation(values, rooms)),
  })
  const { values } = form
  const chooseRoom = (roomId: string) => {
    form.setValue('roomId', roomId)
    const room = rooms.find(({ id }) => id === roomId)
    if (room) form.setValue('roomRate', nightlyRate(room, types) ?? 0)
  }
  return (
    <RecordDialog
      isFinal
      title={TITLE}
      size="2xl"
      submitLabel="Rezervasyon Oluştur"
      savingLabel="Oluşturuluyor..."
      form={form}
      save={create}
      summary={<PricePreview {...values} />}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-6">
        <FormField label="Oda" required className="cw-xs:col-span-3">
          <SelectInput
            placeholder={rooms.length > 0 ? 'Seçiniz' : 'Önce bir oda ekleyin'}
            options={rooms.map(({ id, name, roomTypeName }) => ({
              value: id,
              label: `Oda ${name}${roomTypeName ? ` · ${roomTypeName}` : ''}`,
            }))}
            value={values.roomId}
            onChange={event => chooseRoom(event.target.value)}
          />
        </FormField>
        <FormField label="Konuk Adı" required className="cw-xs:col-span-3">
          <TextInput data-first-field autoComplete="off" {...form.field('guestName')} />
        </FormField>
        <FormField label="Telefon" className="cw-xs:col-span-3">
          <TextInput type="tel" autoComplete="off" {...form.field('guestPhone')} />
        </FormField>
        <FormField label="E-posta" className="cw-xs:col-span-3">
          <TextInput type="email" autoComplete="off" {...form.field('guestEmail')} />
        </FormField>
        <FormField label="Giriş Tarihi" required className="cw-xs:col-span-3">
          <DateInput looks="ahead" {...form.control('checkInDate')} />
        </FormField>
        <FormField label="Çıkış Tarihi" required className="cw-xs:col-span-3">
          <DateInput looks="ahead" {...form.control('checkOutDate')} />
        </FormField>
        <FormField label="Yetişkin" className="cw-xs:col-span-3">
          <MoneyInput decimals={0} {...form.control('adultsCount')} />
        </FormField>
        <FormField label="Çocuk" className="cw-xs:col-span-3">
          <MoneyInput decimals={0} {...form.control('childrenCount')} />
        </FormField>
        <FormField label="Gecelik Ücret (₺)" className="cw-xs:col-span-2">
          <MoneyInput {...form.control('roomRate')} />
        </FormField>
        <FormField label="İndirim (₺)" className="cw-xs:col-span-2">
          <MoneyInput {...form.control('discountAmount')} />
        </FormField>
        <FormField label="Kapora / Depozito (₺)" className="cw-xs:col-span-2">
          <MoneyInput {...form.control('depositAmount')} />
        </FormField>
        <FormField label="Notlar" className="col-span-full">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}

function PricePreview({ checkInDate, checkOutDate, roomRate: rate, discountAmount: discount }: NewStayValues) {
  const nights = countNights(checkInDate, checkOutDate)
  return (
    <p className="flex flex-wrap items-baseline justify-between gap-x-4 tabular-nums">
      <span className="text-muted">
        {nights} gece × {formatMoney(rate)}
        {discount ? ` − ${formatMoney(discount)}` : ''}
      </span>
      <span className="font-semibold text-lg">Oda Toplamı: {formatMoney(stayTotal({ nights, rate, discount }))}</span>
    </p>
  )
}
