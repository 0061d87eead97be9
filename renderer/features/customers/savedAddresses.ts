import { queryOptions } from '@tanstack/react-query'
import type { SavedAddress, SavedAddressRequest } from '@/services/api/addresses'

/** What the service objects for the addresses of customers and of suppliers share. */
export interface SavedAddressesApi {
  getAll: (ownerId: string) => Promise<SavedAddress[]>
  create: (ownerId: string, data: SavedAddressRequest) => Promise<unknown>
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

export const ADDRESS_TYPE_LABELS = ['Ana Adres', 'Fatura Adresi', 'Sevk Adresi', 'Diğer'] as const

export const addressTypeLabel = (type: number) => ADDRESS_TYPE_LABELS[type] ?? 'Diğer'

/** The address in one line. */
export const addressSummary = ({ address, district, city, postalCode }: SavedAddress) =>
  [address, district, city, postalCode].filter(Boolean).join(', ')
