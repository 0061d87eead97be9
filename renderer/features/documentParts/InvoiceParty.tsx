import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import { type ChangeEvent, useState } from 'react'
import { SavedAddressSelect } from '@/features/customers/SavedAddressSelect'
import { type AddressOwner, DEFAULT_ADDRESS_COUNTRY, savedAddressesQuery } from '@/features/customers/savedAddresses'
import { customerAddressesApi, type SavedAddress, supplierAddressesApi } from '@/services/api/addresses'
import { customerSource } from '@/services/api/customers'
import type { StockDocument } from '@/services/api/stock'
import { activeSupplierSource } from '@/services/api/suppliers'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextArea, TextInput } from '@/ui/TextInput'
import { withSelectedOption } from '@/utils/lists'
import { isPermanentClientError } from '@/utils/polling'
import { getDistrictOptions, PROVINCE_OPTIONS } from '@/utils/provinces'
import { useParties } from './parties'
import { isSupplierSide } from './rules'

/** An invoice's address, in the form of its input fields. */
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

const toPartyFields = ({ address, city, district, postalCode, countryCode }: InvoiceAddress) => ({
  partyAddress: address || undefined,
  partyCity: city || undefined,
  partyDistrict: district || undefined,
  partyPostalCode: postalCode || undefined,
  partyCountryCode: countryCode || undefined,
})

/**
 * Takes the place of a saved address's id. Without an id, `SavedAddressSelect` would replace a typed address by the
 * default one.
 */
const TYPED = 'typed'

/** Fields of the request that creates an invoice. */
export const invoicePartyFields = ({ isSupplier, id, address }: InvoiceParty) => ({
  ...(id && { [isSupplier ? 'supplierId' : 'customerId']: id }),
  ...toPartyFields(address),
})

type InvoicedDocument = Pick<StockDocument, 'id' | 'documentType' | 'supplierId' | 'customerId'>

interface ChosenParty {
  /** The choice is dropped when another document is shown. */
  documentId: string
  id: string
  /** The chosen one of the saved addresses. Undefined for the default one. */
  chosen?: SavedAddress
  typed?: InvoiceAddress
}

const ownerOf = (isSupplier: boolean, id: string): AddressOwner => ({
  entityId: id,
  entityType: isSupplier ? 'supplier' : 'customer',
  api: isSupplier ? supplierAddressesApi : customerAddressesApi,
})

const hasFailed = ({ error }: Pick<UseQueryResult, 'error'>) => error !== null && !isPermanentClientError(error)

/**
 * Reads the card and the saved addresses of a customer or supplier again, as either may hold the invoice address. An
 * employee who may not read them can still create the invoice.
 */
function useOwnAddresses(isSupplier: boolean, id: string) {
  const fetchOptions = { enabled: id !== '', staleTime: 0, refetchOnWindowFocus: false }
  const { key, shows, read } = isSupplier ? activeSupplierSource : customerSource
  const card = useQuery({
    queryKey: [key, 'record', id],
    queryFn: (): Promise<AddressSource> => read(id),
    meta: { shows },
    ...fetchOptions,
  })
  return { card, addresses: useQuery({ ...savedAddressesQuery(ownerOf(isSupplier, id)), ...fetchOptions }) }
}

/**
 * The customer or supplier of an invoice, and its address: the typed one, else the chosen or default saved one, else that
 * of the card.
 */
export function useInvoiceParty(
  { id: documentId, documentType, supplierId, customerId }: InvoicedDocument,
  { keepsTyped = false } = {},
) {
  const isSupplier = isSupplierSide(documentType)
  const [edited, setEdited] = useState<ChosenParty>()
  const own = { documentId, id: (isSupplier ? supplierId : customerId) ?? '' }
  const { id, chosen, typed }: ChosenParty = edited?.documentId === documentId ? edited : own
  const parties = useParties(isSupplier ? 'supplier' : 'customer', id)
  const { card, addresses } = useOwnAddresses(isSupplier, id)
  const { data: choices = [] } = addresses
  // A chosen address stays even if a colleague deletes it: an invoice can't be corrected.
  const saved =
    choices.find(address => address.id === chosen?.id) ?? chosen ?? choices.find(({ isDefault }) => isDefault)
  const reads = saved ? [addresses] : [card, addresses]
  const failed = reads.find(hasFailed)
  const areRead = !failed && reads.every(({ isPending, isFetchedAfterMount }) => !isPending && isFetchedAfterMount)
  // Once read, the default address counts as chosen: a colleague may make another one the default.
  if (areRead && saved && !chosen) setEdited({ documentId, id, chosen: saved, typed })
  const isAddressKnown = !id || typed !== undefined || areRead
  return {
    isSupplier,
    id,
    /** False until the address is read: an invoice that was sent without one can't be corrected. */
    isAddressKnown,
    retryAddress: isAddressKnown ? undefined : failed?.refetch,
    options: parties.options,
    list: parties.list,
    /** Drops the saved address too: otherwise the invoice would carry the address of the previous party. */
    choose: (chosenId: string, isLate: boolean) =>
      setEdited({ documentId, id: chosenId, typed: keepsTyped || (isLate && !id) ? typed : undefined }),
    address: typed ?? toInvoiceAddress(saved ?? card.data ?? parties.find(id)),
    editAddress: (address: InvoiceAddress) => setEdited({ documentId, id, chosen, typed: address }),
    savedAddressId: typed ? TYPED : saved?.id,
    takeSavedAddress(address: SavedAddress | undefined) {
      if (address) setEdited({ documentId, id, chosen: address })
    },
  }
}

type InvoiceParty = ReturnType<typeof useInvoiceParty>

interface InvoicePartyProps {
  party: InvoiceParty
}

interface InvoicePartyChoiceProps extends InvoicePartyProps {
  label?: string
  hint?: string
  placeholder?: string
}

const partyName = ({ isSupplier }: Pick<InvoiceParty, 'isSupplier'>) => (isSupplier ? 'Tedarikçi' : 'Müşteri')

/** Chooses the customer or supplier of an invoice. */
export function InvoicePartyChoice({ party, label, hint, placeholder }: InvoicePartyChoiceProps) {
  const name = partyName(party)
  return (
    <FormField label={label ?? name} hint={hint}>
      <SearchableSelect
        {...party.list}
        options={party.options}
        onChange={party.choose}
        placeholder={placeholder ?? `${name} seçin...`}
        emptyMessage={`${name} bulunamadı`}
      />
    </FormField>
  )
}

/** The address of an invoice: a saved one, or one that is typed. */
export const InvoiceAddressFields = ({ party }: InvoicePartyProps) => (
  <fieldset>
    <legend className="mb-2 font-semibold">Fatura Adresi</legend>
    {party.retryAddress && (
      <ErrorState variant="inline" message={`${partyName(party)} adresi okunamadı.`} onRetry={party.retryAddress} />
    )}
    <SavedAddressSelect
      {...ownerOf(party.isSupplier, party.id)}
      selectedAddressId={party.savedAddressId}
      onAddressSelect={party.takeSavedAddress}
    />
    {/* While the address is read, a single typed field would take the place of all of it. */}
    <fieldset disabled={!party.isAddressKnown && !party.retryAddress}>
      <AddressFields address={party.address} onChange={party.editAddress} />
    </fieldset>
  </fieldset>
)

interface AddressFieldsProps {
  address: InvoiceAddress
  onChange: (address: InvoiceAddress) => void
}

function AddressFields({ address, onChange }: AddressFieldsProps) {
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
          emptyMessage="İl bulunamadı"
        />
      </FormField>
      <FormField label="İlçe">
        <SearchableSelect
          options={withSelectedOption(getDistrictOptions(address.city), address.district)}
          value={address.district}
          onChange={district => onChange({ ...address, district })}
          placeholder={address.city ? 'İlçe seçin...' : 'Önce il seçin'}
          emptyMessage="İlçe bulunamadı"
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
