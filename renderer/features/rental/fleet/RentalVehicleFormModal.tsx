/*
 * Creates or edits a rental vehicle in a dialog. One form object, started from `vehicleValues`, is
 * handed to the groups of fields, which bind their inputs to it by name and keep no values
 * themselves. On submit the values go through `toVehicleInput` and then to `save`. Classes,
 * branches and the catalogue come from queries, so the dialog can be on screen before their data
 * is there.
 */
import { useQuery } from '@tanstack/react-query'
import {
  type RentalVehicle,
  type RentalVehicleInput,
  rentalBranchesQuery,
  rentalCatalogQuery,
  rentalVehiclesApi,
  vehicleClassesQuery,
} from '@/services/api/rentacar'
import { toSelectOptions } from '@/services/enums/options'
import {
  FUEL_TYPE_LABELS,
  RENTAL_VEHICLE_STATUS_LABELS,
  TRANSMISSION_TYPE_LABELS,
  VEHICLE_OWNERSHIP_LABELS,
} from '@/services/enums/rentacar'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { ClassSelect } from '../ClassSelect'
import { NumberInput } from '../NumberInput'
import { useRecordSave } from '../useRecordSave'
import type { RecordFormProps } from '../useRentalDialogs'
import { refuseUnnamed, VehicleNameFields } from '../VehicleCatalogField'
import { PhotoAddresses } from './PhotoAddresses'
import { toVehicleInput, type VehicleValues, vehicleValues } from './vehicleValues'

export function RentalVehicleFormModal({ record, onClose }: RecordFormProps<RentalVehicle>) {
  // The empty default lets `vehicleValues` run before the classes have arrived. A new vehicle then
  // starts with an empty class id, because there is no first class to preselect.
  const { data: classes = [] } = useQuery(vehicleClassesQuery())
  // `id` is undefined for a new vehicle. The API object is spread in, so its functions reach the
  // hook as options.
  const save = useRecordSave<RentalVehicleInput>({ id: record?.id, ...rentalVehiclesApi, name: 'Araç', onClose })
  // `vehicleValues` is called at each render, so the initial values handed over here change when
  // the classes arrive.
  const form = useForm({
    initialValues: vehicleValues(record, classes),
    rowNames: { photos: 'url' },
    refuse: refuseUnnamed,
    onSubmit: values => save.run(toVehicleInput(values)),
  })
  return (
    <RecordDialog
      title={record ? 'Aracı Düzenle' : 'Yeni Araç'}
      size="4xl"
      showCloseButton={false}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className={FIELDS}>
        <Identity form={form} />
        <Condition form={form} />
      </div>
      <Papers form={form} />
      <div className="mt-6 space-y-4">
        <PhotoAddresses {...form.control('photos')} />
        <FormField label="Notlar">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
        <div className="flex flex-wrap gap-x-6 gap-y-2">
          <Checkbox
            checked={form.values.isOpenToOnlineReservation}
            onChange={form.handleChange('isOpenToOnlineReservation')}
          >
            Online rezervasyona açık
          </Checkbox>
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        </div>
      </div>
    </RecordDialog>
  )
}

/**
 * The type that `useForm` returns for a vehicle's values, so the groups below can take the form as
 * a prop without spelling its type out.
 */
type Form = ReturnType<typeof useForm<VehicleValues>>

/**
 * Used by the main grid and by the insurance grid, which keeps their columns alike.
 */
const FIELDS = 'grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-3'

/**
 * Fetches the branches and the catalogue itself, as no other group needs them. A failed first load
 * of the branches is told at their own field, and the rest of the form stays usable. If a later
 * refetch fails, `isLoadingError` stays false and the branches already loaded remain in the list.
 */
function Identity({ form }: { form: Form }) {
  const { data: branches = [], isLoadingError } = useQuery(rentalBranchesQuery())
  const { data: catalog } = useQuery(rentalCatalogQuery())
  return (
    <>
      <ClassSelect {...form.control('vehicleClassId')} />
      <FormField label="Lokasyon" error={isLoadingError ? 'Lokasyonlar yüklenemedi' : undefined}>
        <SelectInput
          placeholder="Yok"
          options={branches.map(({ id, name }) => ({ value: id, label: name }))}
          {...form.field('branchId')}
        />
      </FormField>
      <FormField label="Plaka" required>
        <TextInput {...form.field('plate')} />
      </FormField>
      <VehicleNameFields
        catalog={catalog}
        value={form.values}
        onValueChange={({ brand, model }) => {
          // The name fields report brand and model together, so both are stored. Storing one alone
          // could leave a model next to the brand it was not chosen for.
          form.setValue('brand', brand)
          form.setValue('model', model)
        }}
      />
      <FormField label="Model Yılı">
        <NumberInput {...form.control('modelYear')} />
      </FormField>
      <FormField label="Renk">
        <TextInput {...form.field('color')} />
      </FormField>
      <FormField label="Şasi No">
        <TextInput {...form.field('chassisNo')} />
      </FormField>
      <FormField label="Motor No">
        <TextInput {...form.field('engineNo')} />
      </FormField>
    </>
  )
}

/**
 * `as const` keeps the field names as literal types. Without it they would widen, and the form
 * could not tell which values they stand for.
 */
const CHOICES = [
  ['fuelType', 'Yakıt', toSelectOptions(FUEL_TYPE_LABELS)],
  ['transmission', 'Vites', toSelectOptions(TRANSMISSION_TYPE_LABELS)],
  ['ownership', 'Sahiplik', toSelectOptions(VEHICLE_OWNERSHIP_LABELS)],
] as const

/**
 * In each select `onChange` has to follow the spread of `form.field`, because the later prop wins
 * and these values are numbers while a select gives text. `numberField` serves the values that
 * start as a number, such as 5 seats. The tank capacity may be null, so it is bound with
 * `form.control` instead.
 */
const Condition = ({ form }: { form: Form }) => (
  <>
    {CHOICES.map(([name, label, options]) => (
      <FormField key={name} label={label}>
        <SelectInput options={options} {...form.field(name)} onChange={form.handleNumberChange(name)} />
      </FormField>
    ))}
    <FormField label="Koltuk">
      <NumberInput {...numberField(form, 'seatCount')} />
    </FormField>
    <FormField label="Kapı">
      <NumberInput {...numberField(form, 'doorCount')} />
    </FormField>
    <FormField label="Güncel KM">
      <MoneyInput decimals={0} {...numberField(form, 'currentKm')} />
    </FormField>
    <FormField label="Depo Kapasitesi (Lt)">
      <NumberInput min={0} {...form.control('tankCapacityLitres')} />
    </FormField>
    <FormField label="Durum">
      <SelectInput
        options={toSelectOptions(RENTAL_VEHICLE_STATUS_LABELS)}
        {...form.field('status')}
        onChange={form.handleNumberChange('status')}
      />
    </FormField>
    <FormField label="Günlük Baz Ücret (TL)">
      <MoneyInput {...numberField(form, 'dailyBaseRate')} />
    </FormField>
    <FormField label="Ruhsat No">
      <TextInput {...form.field('registrationDocNo')} />
    </FormField>
  </>
)

/**
 * These values are date texts of at most ten characters, or "" for no date. A further expiry date
 * also needs its line in `vehicleValues` and in `toVehicleInput`.
 */
const EXPIRIES = [
  ['kaskoExpiry', 'Kasko Bitiş'],
  ['trafikSigortasiExpiry', 'Trafik Sig. Bitiş'],
  ['inspectionExpiry', 'Muayene Bitiş'],
] as const

/**
 * Nothing here is marked as required: dates and texts left empty are sent as undefined.
 */
const Papers = ({ form }: { form: Form }) => (
  <fieldset className="mt-6">
    <legend className="mb-3 font-semibold">Sigorta & Muayene</legend>
    <div className={FIELDS}>
      {EXPIRIES.map(([name, label]) => (
        <FormField key={name} label={label}>
          <DateInput {...form.control(name)} />
        </FormField>
      ))}
      <FormField label="Kasko Şirketi">
        <TextInput {...form.field('kaskoCompany')} />
      </FormField>
      <FormField label="Kasko Poliçe No">
        <TextInput {...form.field('kaskoPolicyNo')} />
      </FormField>
    </div>
  </fieldset>
)
