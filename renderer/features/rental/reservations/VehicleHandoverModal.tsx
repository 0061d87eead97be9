import { rentalReservationsApi, type VehicleHandover } from '@/services/api/rentacar'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { NumberInput } from '../NumberInput'
import { newHandover, toHandover } from './handover'

export const HANDOVERS = {
  checkout: { title: 'Araç Teslim (Check-out)', done: 'Araç teslim edildi' },
  checkin: { title: 'Araç İade (Check-in)', done: 'Araç iade alındı' },
}

interface VehicleHandoverModalProps {
  reservationId: string
  way: keyof typeof HANDOVERS
  onClose: () => void
}

/** In what state a vehicle leaves, or comes back. */
export function VehicleHandoverModal({ reservationId, way, onClose }: VehicleHandoverModalProps) {
  const { title, done } = HANDOVERS[way]
  const save = useWrite({
    send: (handover: VehicleHandover, { idempotencyKey }) =>
      rentalReservationsApi[way](reservationId, handover, idempotencyKey),
    changes: ['vehicles'],
    done,
    failed: 'İşlem sırasında hata oluştu',
    onClose,
  })
  const form = useForm({ initialValues: newHandover, onSubmit: values => save.run(toHandover(values)) })
  return (
    <RecordDialog
      isFinal
      title={title}
      size="lg"
      showCloseButton={false}
      submitLabel="Onayla"
      savingLabel="..."
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Kilometre">
          <MoneyInput decimals={0} {...form.control('odometerKm')} />
        </FormField>
        <FormField label="Yakıt (%)">
          <NumberInput min={0} max={100} {...form.control('fuelLevelPercent')} />
        </FormField>
        <FormField label="Hasar / Notlar" className="col-span-full">
          <TextArea rows={3} {...form.field('damageNotes')} />
        </FormField>
        <FormField label="Fotoğraf URL'leri" className="col-span-full">
          <TextArea
            rows={2}
            placeholder="Her satıra bir URL (veya virgülle ayırın)"
            {...form.field('photoAddresses')}
          />
        </FormField>
        <FormField label="İmza" className="col-span-full">
          <TextInput placeholder="Müşteri imzası / onay" {...form.field('signature')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
