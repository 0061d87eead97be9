/*
 * Holds the data rules behind the supplier form: its blank values, the tax number filter and the
 * conversions to and from a supplier record.
 */
import type { NewSupplier, Supplier, SupplierInput } from '@/services/api/suppliers'

export const NEW_SUPPLIER: NewSupplier = {
  name: '',
  contactPerson: '',
  phone: '',
  email: '',
  address: '',
  taxNumber: '',
  taxOffice: '',
  notes: '',
  isActive: true,
}

const TAX_NUMBER_DIGITS = 11

/**
 * Non-digits go before the cut, so separators don't use up the length: '123 456 789 012' becomes
 * '12345678901'.
 */
export const taxNumberDigits = (text: string) => text.replace(/\D/g, '').slice(0, TAX_NUMBER_DIGITS)

type Answer = Partial<Supplier> | null | undefined

/** A newly created supplier, complete enough to be chosen at once. Null if the answer lacks an id. */
export function createdSupplier(created: Answer, typed: NewSupplier): Supplier | null {
  // The loose comparison covers a null answer, an undefined one and a missing id, while an id of 0
  // passes and becomes '0'.
  if (created?.id == null) return null
  // An empty string in the answer is kept, but an empty typed value becomes undefined.
  const either = (name: 'contactPerson' | 'phone' | 'email' | 'taxNumber') =>
    created[name] ?? (typed[name] || undefined)
  return {
    id: String(created.id),
    name: created.name || typed.name,
    contactPerson: either('contactPerson'),
    phone: either('phone'),
    email: either('email'),
    taxNumber: either('taxNumber'),
    balance: 0,
    isActive: true,
  }
}

/**
 * An empty country code also turns into 'TR', hence `||` instead of `??`.
 */
export const supplierFormValues = (supplier: Supplier): SupplierInput => ({
  name: supplier.name,
  contactPerson: supplier.contactPerson ?? '',
  phone: supplier.phone ?? '',
  email: supplier.email ?? '',
  address: supplier.address ?? '',
  city: supplier.city ?? '',
  district: supplier.district ?? '',
  postalCode: supplier.postalCode ?? '',
  countryCode: supplier.countryCode || 'TR',
  taxNumber: supplier.taxNumber ?? '',
  taxOffice: supplier.taxOffice ?? '',
  notes: supplier.notes ?? '',
  isActive: supplier.isActive,
})
