/**
 * Numbers the kinds of address a record can have and gives each a Turkish label.
 */
export enum AddressType {
  Main = 0,
  Invoice = 1,
  Shipping = 2,
  Other = 3,
}

export const ADDRESS_TYPE_LABELS = {
  [AddressType.Main]: 'Ana Adres',
  [AddressType.Invoice]: 'Fatura Adresi',
  [AddressType.Shipping]: 'Sevk Adresi',
  [AddressType.Other]: 'Diğer',
} satisfies Record<AddressType, string>
