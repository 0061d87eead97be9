/*
 * Creates a courier vehicle or edits an existing one, depending on whether a vehicle is passed in.
 * The record is first turned into form values in which missing texts are empty strings, because
 * the inputs need a value to show. On submit the opposite conversion turns emptied optional texts
 * into null, and the write hook then picks the update or the create call. The same presence check
 * also decides the title and the saving and error texts.
 */
import { type CourierVehicle, courierVehiclesApi, type VehicleInput } from '@/services/api/couriers'
import { COURIER_FUEL_LABELS, CourierVehicleFuelType, CourierVehicleType } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { VEHICLE_LABELS } from './vehicleLabels'

/**
 * Called without a vehicle, this gives the defaults of a new record, including the current year.
 * With a vehicle whose year is missing or 0, the year becomes null, so the field starts empty and
 * no year is made up for an old record. The expiry keeps only its first ten characters:
 * "2027-03-14T00:00:00" becomes "2027-03-14", the day without the time.
 */
const vehicleForm = (vehicle?: CourierVehicle) => ({
  plate: vehicle?.plate ?? '',
  model: vehicle?.model ?? '',
  vehicleType: vehicle?.vehicleType ?? CourierVehicleType.Motorcycle,
  fuelType: vehicle?.fuelType ?? CourierVehicleFuelType.Petrol,
  year: vehicle ? vehicle.year || null : new Date().getFullYear(),
  color: vehicle?.color ?? '',
  insuranceExpiry: vehicle?.insuranceExpiry?.slice(0, 10) ?? '',
  navigationDevice: vehicle?.navigationDevice ?? '',
  navigationDeviceSerial: vehicle?.navigationDeviceSerial ?? '',
})
/**
 * Derived from the function, so a field added there is at once part of the form and of the request
 * below.
 */
type VehicleForm = ReturnType<typeof vehicleForm>

/**
 * Plate, model, the two types and the year pass through unchanged, and a null year stays null. The
 * four optional texts use || because an emptied input holds '' and not null, which ?? would let
 * through.
 */
const vehicleRequest = (form: VehicleForm): VehicleInput => ({
  ...form,
  color: form.color || null,
  insuranceExpiry: form.insuranceExpiry || null,
  navigationDevice: form.navigationDevice || null,
  navigationDeviceSerial: form.navigationDeviceSerial || null,
})

export const EDIT_VEHICLE = 'Arac Duzenle'

interface VehicleDialogProps {
  /** Undefined for a new record. */
  vehicle?: CourierVehicle
  onClose: () => void
}

export function VehicleDialog({ vehicle, onClose }: VehicleDialogProps) {
  // An update names its record by id and can be repeated with the same result, so only the create
  // call carries the idempotency key.
  const save = useWrite({
    send: (data: VehicleInput, { idempotencyKey }) =>
      vehicle
        ? courierVehiclesApi.updateVehicle(vehicle.id, data)
        : courierVehiclesApi.createVehicle(data, idempotencyKey),
    changes: ['couriers'],
    failed: `Arac ${vehicle ? 'guncellenirken' : 'eklenirken'} bir hata olustu. Lutfen tekrar deneyin.`,
    onClose,
  })
  // The initial values come from the vehicle given by the caller. Plate and model must be filled
  // in, and the year is held between 2000 and 2030.
  const form = useForm<VehicleForm>({
    initialValues: vehicleForm(vehicle),
    validationRules: {
      plate: [validators.required()],
      model: [validators.required()],
      year: [validators.min(2000), validators.max(2030)],
    },
    onSubmit: values => save.run(vehicleRequest(values)),
  })
  return (
    <RecordDialog
      title={vehicle ? EDIT_VEHICLE : 'Arac Ekle'}
      size="xl"
      savingLabel={vehicle ? 'Guncelleniyor...' : 'Ekleniyor...'}
      cancelLabel="Iptal"
      noValidate
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-xs:grid-cols-2">
        <FormField label="Plaka" required error={form.errors.plate}>
          <TextInput placeholder="34 ABC 123" {...form.field('plate')} />
        </FormField>
        <FormField label="Model" required error={form.errors.model}>
          <TextInput placeholder="Honda PCX 125" {...form.field('model')} />
        </FormField>
        <FormField label="Arac Tipi" required>
          <SelectInput
            options={toSelectOptions(VEHICLE_LABELS)}
            value={String(form.values.vehicleType)}
            onChange={form.handleNumberChange('vehicleType')}
          />
        </FormField>
        <FormField label="Yakit Tipi" required>
          <SelectInput
            options={toSelectOptions(COURIER_FUEL_LABELS)}
            value={String(form.values.fuelType)}
            onChange={form.handleNumberChange('fuelType')}
          />
        </FormField>
        <FormField label="Yil" error={form.errors.year}>
          <MoneyInput decimals={0} grouping={false} {...form.control('year')} />
        </FormField>
        <FormField label="Renk">
          <TextInput placeholder="Siyah" {...form.field('color')} />
        </FormField>
        <FormField label="Sigorta Bitis">
          <DateInput {...form.control('insuranceExpiry')} />
        </FormField>
        <h3 className="col-span-full font-semibold">Navigasyon Cihazi</h3>
        <FormField label="Cihaz Adi / Modeli">
          <TextInput placeholder="Teltonika FMB920" {...form.field('navigationDevice')} />
        </FormField>
        <FormField label="Seri No / IMEI">
          <TextInput placeholder="352625060XXXXXX" {...form.field('navigationDeviceSerial')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
