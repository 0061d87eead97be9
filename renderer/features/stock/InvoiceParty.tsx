import { type ChangeEvent, useState } from 'react'
import { getDistrictOptions, PROVINCE_OPTIONS } from '@/features/customers/provinces'
import { DEFAULT_ADDRESS_COUNTRY } from '@/features/customers/savedAddresses'
import type { SavedAddress } from '@/services/api/addresses'
import type { StockDocument } from '@/services/api/stock'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextArea, TextInput } from '@/ui/TextInput'
import { withSelectedOption } from '@/utils/lists'
import { useParties } from './parties'
import { isSupplierSide } from './rules'

/** Where an invoice goes, as its fields hold it. */
interface InvoiceAddress {
  address: string
  city: string
  district: string
  postalCode: string
  countryCode: string
}

type AddressSource = Partial<Pick<SavedAddress, 'address' | 'city' | 'district' | 'postalCode' | 'countryCode'>>

/** Everything comes from one source: a street of one address with the city of another would be a wrong address. */
const toInvoiceAddress = (source: AddressSource | null | undefined): InvoiceAddress => ({
  address: source?.address ?? '',
  city: source?.city ?? '',
  district: source?.district ?? '',
  postalCode: source?.postalCode ?? '',
  countryCode: source?.countryCode || DEFAULT_ADDRESS_COUNTRY,
})

export const toPartyFields = ({ address, city, district, postalCode, countryCode }: InvoiceAddress) => ({
  partyAddress: address || undefined,
  partyCity: city || undefined,
  partyDistrict: district || undefined,
  partyPostalCode: postalCode || undefined,
  partyCountryCode: countryCode || undefined,
})

/** In place of a saved address's id. Without one, `SavedAddressSelect` would put the default over what was typed. */
const TYPED = 'typed'

/** The other side and its address: what was typed, else the saved address that was taken, else the one on its card. */
export function useInvoiceParty({ documentType, supplierId, customerId }: StockDocument) {
  const isSupplier = isSupplierSide(documentType)
  const parties = useParties(isSupplier ? 'supplier' : 'customer')
  const [id, setId] = useState((isSupplier ? supplierId : customerId) ?? '')
  const [saved, setSaved] = useState<SavedAddress>()
  const [typed, setTyped] = useState<InvoiceAddress>()
  const card = parties.all.find(party => party.id === id)
  return {
    isSupplier,
    id,
    options: parties.options,
    choose(chosenId: string) {
      setId(chosenId)
      setSaved(undefined)
    },
    address: typed ?? toInvoiceAddress(saved ?? card),
    editAddress: setTyped,
    savedAddressId: typed ? TYPED : saved?.id,
    takeSavedAddress(address: SavedAddress | undefined) {
      if (!address) return
      setSaved(address)
      setTyped(undefined)
    },
  }
}

interface AddressFieldsProps {
  address: InvoiceAddress
  onChange: (address: InvoiceAddress) => void
}

export function AddressFields({ address, onChange }: AddressFieldsProps) {
  const text = (name: keyof InvoiceAddress) => ({
    value: address[name],
    onChange: (event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) =>
      onChange({ ...address, [name]: event.target.value }),
  })
  return (
    <div className="mt-3 grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-4">
      <FormField label="İl">
        <SearchableSelect
          options={withSelectedOption(PROVINCE_OPTIONS, address.city)}
          value={address.city}
          onChange={city => onChange({ ...address, city, district: '' })}
          placeholder="İl seçin..."
        />
      </FormField>
      <FormField label="İlçe">
        <SearchableSelect
          options={withSelectedOption(getDistrictOptions(address.city), address.district)}
          value={address.district}
          onChange={district => onChange({ ...address, district })}
          placeholder={address.city ? 'İlçe seçin...' : 'Önce il seçin'}
        />
      </FormField>
      <FormField label="Posta Kodu">
        <TextInput placeholder="34000" {...text('postalCode')} />
      </FormField>
      <FormField label="Ülke Kodu">
        <TextInput placeholder="TR" {...text('countryCode')} />
      </FormField>
      <FormField label="Açık Adres" className="col-span-full">
        <TextArea rows={2} placeholder="Açık adres..." {...text('address')} />
      </FormField>
    </div>
  )
}
