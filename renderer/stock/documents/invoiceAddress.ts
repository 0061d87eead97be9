import type { SavedAddress } from '@/services/api/addresses'

/** Where an invoice goes, as its fields hold it. */
export interface InvoiceAddress {
  address: string
  city: string
  district: string
  postalCode: string
  countryCode: string
}

type AddressSource = Partial<Pick<SavedAddress, 'address' | 'city' | 'district' | 'postalCode' | 'countryCode'>>

/** All of it from one source: parts of two addresses make none. */
export const toInvoiceAddress = (source: AddressSource | null | undefined): InvoiceAddress => ({
  address: source?.address ?? '',
  city: source?.city ?? '',
  district: source?.district ?? '',
  postalCode: source?.postalCode ?? '',
  countryCode: source?.countryCode || 'TR',
})

export const toPartyFields = ({ address, city, district, postalCode, countryCode }: InvoiceAddress) => ({
  partyAddress: address || undefined,
  partyCity: city || undefined,
  partyDistrict: district || undefined,
  partyPostalCode: postalCode || undefined,
  partyCountryCode: countryCode || undefined,
})
