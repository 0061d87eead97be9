/*
 * Shows the form for adding or editing a saved address and hands the result to `onSave`. Whether
 * `address` is given decides between the two: it sets the first values, the wording, and whether
 * the default checkbox appears. `useForm` holds the typed values as text, and its `onSubmit` turns
 * them into the request. City and district depend on each other, both in the lists on offer and in
 * the way changes are kept together.
 */
import { X } from 'lucide-react'
import toast from 'react-hot-toast'
import type { SavedAddress, SavedAddressRequest } from '@/services/api/addresses'
import { ADDRESS_TYPE_LABELS, AddressType } from '@/services/enums/addresses'
import { toSelectOptions } from '@/services/enums/options'
import { Button, IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { SelectInput } from '@/ui/SelectInput'
import { SentFields } from '@/ui/SentFields'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { withSelectedOption } from '@/utils/lists'
import { getDistrictOptions, PROVINCE_OPTIONS } from '@/utils/provinces'
import { DEFAULT_ADDRESS_COUNTRY } from '../savedAddresses'

/**
 * The select works with text, so the form keeps the address type as a string and `onSubmit` turns
 * it back into a number.
 */
const TYPE_OPTIONS = toSelectOptions(ADDRESS_TYPE_LABELS)

interface AddressFormProps {
  /** Undefined for a new record. */
  address?: SavedAddress
  /**
   * True while the parent sends the request. The component joins it with the form's own reading
   * below.
   */
  isSaving: boolean
  /**
   * Called only with a title that isn't blank.
   */
  onSave: (address: SavedAddressRequest) => void
  onClose: () => void
}

export function AddressForm({ address, isSaving: isSending, onSave, onClose }: AddressFormProps) {
  // City and district form one unit because a district means something only within its city. If a
  // colleague moves the address to Ankara while the user picks a district of Adana, the two halves
  // must not be saved as one address.
  const form = useForm({
    initialValues: {
      addressType: String(address?.addressType ?? AddressType.Main),
      addressTitle: address?.addressTitle ?? '',
      address: address?.address ?? '',
      city: address?.city ?? '',
      district: address?.district ?? '',
      postalCode: address?.postalCode ?? '',
      isDefault: false,
    },
    units: ['city', 'district'],
    // Optional fields that are empty go out as undefined instead of ''.
    onSubmit({ addressType, addressTitle, isDefault, ...place }) {
      // The form is `noValidate`, so the browser doesn't enforce the required title; this check
      // does, and leaves the form open.
      if (!addressTitle.trim()) return toast.error('Adres başlığı zorunludur')
      // The country has no field here: a stored code is kept, and the default fills in where there
      // is none. `isDefault` is sent for a new address alone, since the form's value starts as
      // false and says nothing about a stored one.
      onSave({
        addressType: Number(addressType),
        addressTitle,
        address: place.address || undefined,
        city: place.city || undefined,
        district: place.district || undefined,
        postalCode: place.postalCode || undefined,
        countryCode: address?.countryCode || DEFAULT_ADDRESS_COUNTRY,
        ...(!address && { isDefault }),
      })
    },
  })
  // The city chooses the district options. `withSelectedOption` gets the current value as well, so
  // that a stored place missing from the list can still be shown.
  const { city, district } = form.values
  // Closing, the fields and the submit button are all locked during both phases, so nothing can be
  // edited or sent twice in between.
  const isSaving = isSending || form.isReading

  return (
    <form noValidate onSubmit={form.handleSubmit} className="rounded-md border border-line bg-sunken p-4">
      <div className="mb-3 flex items-center justify-between">
        <h4 className="font-medium">{address ? 'Adres Düzenle' : 'Yeni Adres'}</h4>
        <IconButton icon={X} label="Kapat" disabled={isSaving} onClick={onClose} />
      </div>
      <SentFields isSending={isSaving}>
        <div className="grid cw-sm:grid-cols-2 gap-4">
          <FormField label="Adres Tipi">
            <SelectInput options={TYPE_OPTIONS} {...form.field('addressType')} />
          </FormField>
          <FormField label="Adres Başlığı" required>
            <TextInput placeholder="Ör: Merkez Ofis" {...form.field('addressTitle')} />
          </FormField>
          <FormField label="Açık Adres" className="cw-sm:col-span-2">
            <TextInput placeholder="Mahalle, cadde, sokak, no..." {...form.field('address')} />
          </FormField>
          <FormField label="İl">
            <SearchableSelect
              options={withSelectedOption(PROVINCE_OPTIONS, city)}
              value={city}
              onChange={chosen => {
                form.setValue('city', chosen)
                // The old district belongs to the former city. Going from Adana with Seyhan to
                // Ankara leaves the district empty until a new one is chosen.
                form.setValue('district', '')
              }}
              placeholder="İl seçin"
              emptyMessage="İl bulunamadı"
            />
          </FormField>
          <FormField label="İlçe">
            <SearchableSelect
              options={withSelectedOption(getDistrictOptions(city), district)}
              value={district}
              onChange={chosen => form.setValue('district', chosen)}
              placeholder="İlçe seçin"
              emptyMessage="İlçe bulunamadı"
              disabled={!city}
            />
          </FormField>
          <FormField label="Posta Kodu">
            <TextInput placeholder="34000" maxLength={5} {...form.field('postalCode')} />
          </FormField>
        </div>
        {!address && (
          <Checkbox className="mt-4" checked={form.values.isDefault} onChange={form.handleChange('isDefault')}>
            Varsayılan adres olarak ayarla
          </Checkbox>
        )}
      </SentFields>
      {form.refusal && <ErrorState variant="inline" message={form.refusal} />}
      <div className="mt-4 flex justify-end gap-2">
        <Button look="secondary" disabled={isSaving} onClick={onClose}>
          İptal
        </Button>
        <Button type="submit" busy={isSaving && 'Kaydediliyor...'}>
          {address ? 'Güncelle' : 'Ekle'}
        </Button>
      </div>
    </form>
  )
}
