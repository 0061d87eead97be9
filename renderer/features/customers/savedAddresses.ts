import { queryOptions } from '@tanstack/react-query'
import type { SavedAddress, SavedAddressRequest } from '@/services/api/addresses'
import { ADDRESS_TYPE_LABELS, type AddressType } from '@/services/enums/addresses'
import { joined } from '@/utils/text'

/** Methods that the address services of customers and suppliers have in common. */
export interface SavedAddressesApi {
  getAll: (ownerId: string) => Promise<SavedAddress[]>
  create: (ownerId: string, data: SavedAddressRequest, idempotencyKey: string) => Promise<unknown>
  update: (addressId: string, data: SavedAddressRequest) => Promise<unknown>
  delete: (addressId: string) => Promise<unknown>
  setDefault: (addressId: string) => Promise<unknown>
}

export interface AddressOwner {
  entityId: string
  entityType: 'customer' | 'supplier'
  api: SavedAddressesApi
}

export const savedAddressesQuery = ({ entityId, entityType, api }: AddressOwner) =>
  queryOptions({
    queryKey: [`${entityType}-addresses`, entityId],
    queryFn: () => api.getAll(entityId),
    meta: { shows: ['customers', 'suppliers'] },
    enabled: Boolean(entityId),
  })

export const DEFAULT_ADDRESS_COUNTRY = 'TR'

/** The server may send a type that isn't known here yet. */
export const addressTypeLabel = (type: AddressType) => ADDRESS_TYPE_LABELS[type] ?? 'Diğer'

/** The address in one line. */
export const addressSummary = ({ address, district, city, postalCode }: SavedAddress) =>
  joined(', ', address, district, city, postalCode)
