/*
 * Creates or edits a gallery listing in a dialog. The form starts from `galleryValues`, and its
 * field groups read and write that one form object by name. Year and KM may be empty while the
 * user types, but the API input needs both, so `refuse` names the problem and `onSubmit` hands
 * them to `toGalleryInput` as plain numbers. The result goes to `save`, which gets an id if a
 * record is edited.
 */
import { useQuery } from '@tanstack/react-query'
import {
  type GalleryVehicle,
  type GalleryVehicleInput,
  galleryCatalogQuery,
  galleryVehiclesApi,
} from '@/services/api/vehicleGallery'
import {
  GALLERY_FUEL_TYPE_LABELS,
  GALLERY_SALE_STATUS_LABELS,
  GALLERY_TRANSMISSION_TYPE_LABELS,
  VEHICLE_BODY_TYPE_LABELS,
} from '@/services/enums/gallery'
import { toSelectOptions } from '@/services/enums/options'
import { Checkbox } from '@/ui/Checkbox'
import { CoverPhotos } from '@/ui/CoverPhotos'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { NumberInput } from '../NumberInput'
import { useRecordSave } from '../useRecordSave'
import type { RecordFormProps } from '../useRentalDialogs'
import { refuseUnnamed, VehicleNameFields } from '../VehicleCatalogField'
import { type GalleryValues, galleryValues, toGalleryInput } from './galleryValues'

export function GalleryVehicleFormModal({ record, onClose }: RecordFormProps<GalleryVehicle>) {
  // `catalog` is undefined until the query has answered, and is passed on to the name fields like
  // that.
  const { data: catalog } = useQuery(galleryCatalogQuery())
  const save = useRecordSave<GalleryVehicleInput>({ id: record?.id, ...galleryVehiclesApi, name: 'Araç', onClose })
  const form = useForm({
    initialValues: galleryValues(record),
    rowNames: { images: 'url' },
    // The name is checked first, and its message wins over the one for year and KM. Both numbers
    // are compared with null, so a car with 0 km is accepted while an empty field is not.
    refuse: ({ year, km, ...name }) =>
      refuseUnnamed(name) ?? (year === null || km === null ? 'Yıl ve KM zorunludur' : undefined),
    // The null tests are repeated because the type of the values still allows null here, and
    // `toGalleryInput` takes numbers. If either is null, nothing is saved.
    onSubmit: values =>
      values.year !== null && values.km !== null && save.run(toGalleryInput(values, values.year, values.km)),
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
      <div className="space-y-6">
        <div className={FIELDS}>
          <VehicleNameFields
            catalog={catalog}
            value={form.values}
            onValueChange={({ brand, model }) => {
              // Brand and model arrive as a pair from the name fields and are stored as a pair, so
              // the two stay in step.
              form.setValue('brand', brand)
              form.setValue('model', model)
            }}
          />
          <Details form={form} />
        </div>
        <Contact form={form} />
        <CoverPhotos
          label="Görseller"
          folder="gallery"
          accept="image/jpeg,image/png,image/webp"
          photos={form.values.images}
          onChange={change => form.changeValue('images', change)}
        />
        <FormField label="360° Görsel URL (opsiyonel)">
          <TextInput placeholder="https://..." {...form.field('image360Url')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}

/**
 * The type of the form for a listing's values, shared by the field groups below.
 */
type Form = ReturnType<typeof useForm<GalleryValues>>

const FIELDS = 'grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-3'

/**
 * Two kinds of select are mixed here. Body type and sale status hold a number from the start, so
 * their `onChange` follows the spread and replaces the one for texts. Fuel and transmission may be
 * left open: they hold texts, with "" for none, show a placeholder, and become numbers in
 * `toGalleryInput`. Year, KM and price can be null and are therefore bound with `form.control`.
 */
const Details = ({ form }: { form: Form }) => (
  <>
    <FormField label="Yıl" required>
      <NumberInput {...form.control('year')} />
    </FormField>
    <FormField label="KM" required>
      <MoneyInput decimals={0} {...form.control('km')} />
    </FormField>
    <FormField label="Fiyat (TL)">
      <MoneyInput placeholder="Boş bırakılabilir" {...form.control('price')} />
    </FormField>
    <FormField label="Araç Tür">
      <SelectInput
        options={toSelectOptions(VEHICLE_BODY_TYPE_LABELS)}
        {...form.field('vehicleType')}
        onChange={form.handleNumberChange('vehicleType')}
      />
    </FormField>
    <FormField label="Yakıt">
      <SelectInput
        placeholder="Seçiniz"
        options={toSelectOptions(GALLERY_FUEL_TYPE_LABELS)}
        {...form.field('fuelType')}
      />
    </FormField>
    <FormField label="Vites">
      <SelectInput
        placeholder="Seçiniz"
        options={toSelectOptions(GALLERY_TRANSMISSION_TYPE_LABELS)}
        {...form.field('transmission')}
      />
    </FormField>
    <FormField label="Renk">
      <TextInput {...form.field('color')} />
    </FormField>
    <FormField label="Şehir">
      <TextInput {...form.field('city')} />
    </FormField>
    <FormField label="İlçe">
      <TextInput {...form.field('district')} />
    </FormField>
    <FormField label="Satış Durumu">
      <SelectInput
        options={toSelectOptions(GALLERY_SALE_STATUS_LABELS)}
        {...form.field('saleStatus')}
        onChange={form.handleNumberChange('saleStatus')}
      />
    </FormField>
    <FormField label="Başlık" className="col-span-full">
      <TextInput {...form.field('title')} />
    </FormField>
    <FormField label="Açıklama" className="col-span-full">
      <TextArea rows={3} {...form.field('description')} />
    </FormField>
  </>
)

/**
 * Each entry ties a permission to the number it opens. Unticking hides the input but leaves the
 * typed number in the form, so it is back if the box is ticked again before saving.
 * `toGalleryInput` leaves it out while the box is unticked. `as const` keeps both names usable as
 * keys of the form.
 */
const WAYS = [
  { allowed: 'allowCall', label: 'Arama açık', number: 'contactPhone', placeholder: 'İletişim telefonu' },
  { allowed: 'allowWhatsapp', label: 'WhatsApp açık', number: 'whatsappNumber', placeholder: 'WhatsApp numarası' },
] as const

/** How buyers reach the seller. */
const Contact = ({ form }: { form: Form }) => (
  <fieldset>
    <legend className="mb-2 font-semibold">İletişim</legend>
    <div className="grid gap-4 cw-xs:grid-cols-2">
      {WAYS.map(({ allowed, label, number, placeholder }) => (
        <div key={allowed} className="flex flex-col gap-2">
          <Checkbox checked={form.values[allowed]} onChange={form.handleChange(allowed)}>
            {label}
          </Checkbox>
          {form.values[allowed] && (
            <TextInput type="tel" aria-label={placeholder} placeholder={placeholder} {...form.field(number)} />
          )}
        </div>
      ))}
    </div>
  </fieldset>
)
