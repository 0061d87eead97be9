/*
 * Offers the same address calls for customers and for suppliers; only the start of the URL
 * differs.
 */
import type { AddressType } from '../enums/addresses'
import { getList, once, path, post, put, remove } from '../http/calls'

/** An address of a customer or a supplier. */
export interface SavedAddress {
  id: string
  addressType: AddressType
  /** Chosen by the user, such as "Ev". */
  addressTitle: string
  address?: string | null
  city?: string | null
  district?: string | null
  postalCode?: string | null
  countryCode?: string | null
  isDefault?: boolean
}

export type SavedAddressRequest = Omit<SavedAddress, 'id'>

/**
 * Listing and creating need the owner's id, as in `/customers/{ownerId}/addresses`. The other
 * calls take the id of the address itself, as in `/customers/addresses/{id}`.
 */
const addressesApi = (owners: '/customers' | '/suppliers') => ({
  getAll: (ownerId: string) => getList<SavedAddress>(owners + path`/${ownerId}/addresses`),
  // A repeated creation could store the address twice, so a retry must pass the same key.
  create: (ownerId: string, data: SavedAddressRequest, idempotencyKey: string) =>
    post(owners + path`/${ownerId}/addresses`, data, once(idempotencyKey)),
  update: (id: string, data: SavedAddressRequest) => put(owners + path`/addresses/${id}`, data),
  delete: (id: string) => remove(owners + path`/addresses/${id}`),
  setDefault: (id: string) => put(owners + path`/addresses/${id}/set-default`),
})

export const customerAddressesApi = addressesApi('/customers')
export const supplierAddressesApi = addressesApi('/suppliers')
