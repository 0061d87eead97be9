/*
 * Offers the saved addresses of a customer or supplier and reports the chosen one to the form,
 * which owns the selection. Once the addresses are loaded, the default one is reported without a
 * click, unless the form already has an address. Without saved addresses nothing is shown.
 */
import { useQuery } from '@tanstack/react-query'
import { useEffect, useEffectEvent } from 'react'
import type { SavedAddress } from '@/services/api/addresses'
import { FormField } from '@/ui/FormField'
import { SelectInput } from '@/ui/SelectInput'
import { type AddressOwner, addressSummary, addressTypeLabel, savedAddressesQuery } from './savedAddresses'

interface SavedAddressSelectProps extends Omit<AddressOwner, 'entityId'> {
  entityId?: string | null
  onAddressSelect: (address: SavedAddress | undefined) => void
  /** The address that the form uses. */
  selectedAddressId?: string
}

/** Fills a document's address from those of its customer or supplier, at first with the default one. */
export function SavedAddressSelect({ entityId, onAddressSelect, selectedAddressId, ...kind }: SavedAddressSelectProps) {
  // With no owner yet this is empty, which also keeps the effect below from filling anything in.
  const ownerId = entityId ?? ''
  const { data: addresses = [] } = useQuery(savedAddressesQuery({ entityId: ownerId, ...kind }))
  const defaultAddress = addresses.find(({ isDefault }) => isDefault)
  const defaultId = defaultAddress?.id

  // An effect event sees the latest addresses and selection without making the effect depend on
  // them. As a dependency, the selection would rerun the effect when the user clears it and put
  // the default straight back.
  const fillIn = useEffectEvent((id: string) => {
    if (!selectedAddressId) onAddressSelect(addresses.find(address => address.id === id))
  })
  // Runs when the owner or its default changes, not on each render.
  useEffect(() => {
    if (ownerId && defaultId) fillIn(defaultId)
  }, [ownerId, defaultId])

  if (addresses.length === 0) return null
  // An id that is not among the loaded addresses falls back to the default for the hint.
  const shown = addresses.find(({ id }) => id === selectedAddressId) ?? defaultAddress
  return (
    <FormField label="Adres" hint={shown && addressSummary(shown)}>
      <SelectInput
        placeholder="-- Adres seçin --"
        value={selectedAddressId ?? defaultId ?? ''}
        options={addresses.map(({ id, addressTitle, addressType, isDefault }) => ({
          value: id,
          label: `${addressTitle} (${addressTypeLabel(addressType)})${isDefault ? ' - Varsayılan' : ''}`,
        }))}
        onChange={event => onAddressSelect(addresses.find(({ id }) => id === event.target.value))}
      />
    </FormField>
  )
}
