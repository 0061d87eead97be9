/*
 * Edits one saved address or collects a new one, depending on whether an address is passed in. The
 * inputs share one state object, and each change merges into it. Submitting checks the title,
 * turns the fields into a request and hands that to the parent, which does the saving and reports
 * its progress back through a prop.
 */
import { X } from 'lucide-react'
import { type ChangeEvent, type FormEvent, useState } from 'react'
import toast from 'react-hot-toast'
import type { SavedAddress, SavedAddressRequest } from '@/services/api/addresses'
import { Button, IconButton } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { withSelectedOption } from '@/utils/lists'
import { getDistrictOptions, PROVINCE_OPTIONS } from './provinces'
import { ADDRESS_TYPE_LABELS, DEFAULT_ADDRESS_COUNTRY } from './savedAddresses'

/**
 * The position in the label list is the address type's number, so reordering the labels would
 * change what stored types mean. Select values are strings, hence String here and Number on
 * change.
 */
const TYPE_OPTIONS = ADDRESS_TYPE_LABELS.map((label, type) => ({ value: String(type), label }))

interface AddressFormProps {
  /** Null for a new one. */
  address: SavedAddress | null
  isSaving: boolean
  onSave: (address: SavedAddressRequest) => void
  onClose: () => void
}

export function AddressForm({ address, isSaving, onSave, onClose }: AddressFormProps) {
  // Read only on the first render: passing another address to a mounted form doesn't refill it, so
  // the parent must mount it anew, for example with a key.
  const [fields, setFields] = useState(() => ({
    addressType: address?.addressType ?? 0,
    addressTitle: address?.addressTitle ?? '',
    address: address?.address ?? '',
    city: address?.city ?? '',
    district: address?.district ?? '',
    postalCode: address?.postalCode ?? '',
    isDefault: false,
  }))
  // Merges into the latest state, so one call may change several fields together, as the province
  // select does.
  const change = (changed: Partial<typeof fields>) => setFields(before => ({ ...before, ...changed }))
  const textField = (name: 'addressTitle' | 'address' | 'postalCode') => ({
    value: fields[name],
    onChange: (event: ChangeEvent<HTMLInputElement>) => change({ [name]: event.target.value }),
  })

  // A title of only spaces counts as empty: the form then shows a toast, keeps its fields and
  // never calls onSave.
  const submit = (event: FormEvent) => {
    event.preventDefault()
    if (!fields.addressTitle.trim()) return toast.error('Adres başlığı zorunludur')
    // Optional texts left empty go out as undefined, not as ''. An edited address keeps its own
    // country code, and the default fills in only when it has none. Only a new address carries
    // isDefault, because the checkbox isn't shown while editing.
    onSave({
      addressType: fields.addressType,
      addressTitle: fields.addressTitle,
      address: fields.address || undefined,
      city: fields.city || undefined,
      district: fields.district || undefined,
      postalCode: fields.postalCode || undefined,
      countryCode: address?.countryCode || DEFAULT_ADDRESS_COUNTRY,
      ...(!address && { isDefault: fields.isDefault }),
    })
  }

  // Choosing another province empties the district, since the district options depend on the
  // province: after a change from Ankara with Çankaya to İzmir, the district is ''. Without a
  // province the district select stays disabled.
  return (
    <form noValidate onSubmit={submit} className="rounded-md border border-line bg-sunken p-4">
      <div className="mb-3 flex items-center justify-between">
        <h4 className="font-medium">{address ? 'Adres Düzenle' : 'Yeni Adres'}</h4>
        <IconButton icon={X} label="Kapat" onClick={onClose} />
      </div>
      <div className="grid cw-sm:grid-cols-2 gap-4">
        <FormField label="Adres Tipi">
          <SelectInput
            options={TYPE_OPTIONS}
            value={String(fields.addressType)}
            onChange={event => change({ addressType: Number(event.target.value) })}
          />
        </FormField>
        <FormField label="Adres Başlığı" required>
          <TextInput placeholder="Ör: Merkez Ofis" {...textField('addressTitle')} />
        </FormField>
        <FormField label="Açık Adres" className="cw-sm:col-span-2">
          <TextInput placeholder="Mahalle, cadde, sokak, no..." {...textField('address')} />
        </FormField>
        <FormField label="İl">
          <SearchableSelect
            options={withSelectedOption(PROVINCE_OPTIONS, fields.city)}
            value={fields.city}
            onChange={city => change({ city, district: '' })}
            placeholder="İl seçin"
            emptyMessage="İl bulunamadı"
          />
        </FormField>
        <FormField label="İlçe">
          <SearchableSelect
            options={withSelectedOption(getDistrictOptions(fields.city), fields.district)}
            value={fields.district}
            onChange={district => change({ district })}
            placeholder="İlçe seçin"
            emptyMessage="İlçe bulunamadı"
            disabled={!fields.city}
          />
        </FormField>
        <FormField label="Posta Kodu">
          <TextInput placeholder="34000" maxLength={5} {...textField('postalCode')} />
        </FormField>
      </div>
      {!address && (
        <Checkbox
          className="mt-4"
          checked={fields.isDefault}
          onChange={event => change({ isDefault: event.target.checked })}
        >
          Varsayılan adres olarak ayarla
        </Checkbox>
      )}
      <div className="mt-4 flex justify-end gap-2">
        <Button look="secondary" onClick={onClose}>
          İptal
        </Button>
        <Button type="submit" busy={isSaving && 'Kaydediliyor...'}>
          {address ? 'Güncelle' : 'Ekle'}
        </Button>
      </div>
    </form>
  )
}
