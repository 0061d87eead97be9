/*
 * Takes down mileage, fuel, damage, photos and signature when a vehicle is handed to the customer
 * or taken back. The prop way decides the texts, the API method and the source of the last known
 * mileage. On submit the reading is compared with that mileage, a lower one yields a question, and
 * the values then go through toHandover into the write. Submitting is blocked while the mileage
 * loads, because until then it counts as 0 and no reading would be doubted.
 */
import { useQuery } from '@tanstack/react-query'
import {
  currentKmQuery,
  type RentalReservation,
  rentalReservationsApi,
  type VehicleHandover,
} from '@/services/api/rentacar'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatNumber } from '@/utils/numbers'
import { NumberInput } from '../NumberInput'
import { newHandover, toHandover } from './handover'

/**
 * The keys are also the names of the methods called on rentalReservationsApi, so renaming one here
 * breaks the request and not just the texts.
 */
export const HANDOVERS = {
  checkout: { title: 'Araç Teslim (Check-out)', done: 'Araç teslim edildi' },
  checkin: { title: 'Araç İade (Check-in)', done: 'Araç iade alındı' },
}

interface VehicleHandoverModalProps {
  reservation: RentalReservation
  way: keyof typeof HANDOVERS
  onClose: () => void
}

/** The last known mileage: from the vehicle's card when it leaves, from the hand-over when it comes back. */
function useLastKm({ reservation, way }: Pick<VehicleHandoverModalProps, 'reservation' | 'way'>) {
  const { vehiclePlate, pickupOdometer } = reservation
  const isLeaving = way === 'checkout'
  // The mileage is asked for only at checkout and only with a plate. The empty string merely
  // satisfies the parameter's type, since the query is disabled then.
  const { data, isLoading } = useQuery({
    ...currentKmQuery(vehiclePlate ?? ''),
    enabled: isLeaving && Boolean(vehiclePlate),
  })
  // With no known mileage this gives 0, which hides the hint and lets every reading of 0 or more
  // pass without a question.
  return { lastKm: (isLeaving ? data : pickupOdometer) ?? 0, isLoading }
}

const formatKm = (km: number) => formatNumber(km, 0)

/** Records the state of a vehicle that leaves or comes back. */
export function VehicleHandoverModal({ reservation, way, onClose }: VehicleHandoverModalProps) {
  const { title, done } = HANDOVERS[way]
  const save = useWrite({
    // The key accompanies the hand-over so that a repeated request can be recognised as the same
    // one.
    send: (handover: VehicleHandover, { idempotencyKey }) =>
      rentalReservationsApi[way](reservation.id, handover, idempotencyKey),
    changes: ['vehicles'],
    done,
    failed: 'İşlem sırasında hata oluştu',
    onClose,
  })
  const { lastKm, isLoading } = useLastKm({ reservation, way })
  const form = useForm({
    initialValues: newHandover,
    // Returns nothing for an empty or plausible reading. With a last mileage of 45,200, an entry
    // of 45,200 passes, while 45,100 gives the question below, which the user may still confirm.
    doubt({ odometerKm }) {
      // Mileage never falls: either the reading is mistyped, or this is another car.
      if (odometerKm === null || odometerKm >= lastKm) return
      return {
        title: 'Kilometreyi Kontrol Edin',
        message: `Son kilometre ${formatKm(lastKm)}, girilen ${formatKm(odometerKm)}. Yine de kaydedilsin mi?`,
        confirmText: 'Kaydet',
      }
    },
    onSubmit: values => save.run(toHandover(values)),
  })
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
      canSubmit={!isLoading}
      onClose={onClose}
    >
      {way === 'checkout' && !reservation.vehiclePlate && (
        <Notice tone="amber" className="mb-4">
          Araç atanmamış. Onayladıktan sonra ayrıntıda plaka görünürse o aracı teslim edin.
        </Notice>
      )}
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Kilometre" hint={lastKm > 0 && `Son kilometre ${formatKm(lastKm)}`}>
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
