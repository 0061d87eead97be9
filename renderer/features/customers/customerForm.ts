/*
 * Converts between customer records, form values and requests. `customerFormValues` gives the form
 * text for missing fields, and `toCustomerInput` turns empty optional text into undefined on the
 * way back. `toNewCustomer` builds on that for creation. Afterwards `createdCustomerRef` merges
 * the server's answer with what was typed, so a screen can choose the new customer even if the
 * answer holds little more than an id.
 */
import type { Customer, CustomerInput, NewCustomer } from '@/services/api/customers'
import { Gender } from '@/services/enums/salon'

/** The form's fields as they are typed. Company fields keep their text while a person is chosen, and vice versa. */
export const customerFormValues = (customer?: Customer) => ({
  firstName: customer?.firstName ?? '',
  lastName: customer?.lastName ?? '',
  phone: customer?.phone ?? '',
  email: customer?.email ?? '',
  acceptsMarketingSms: false,
  acceptsMarketingEmail: false,
  isIndividual: customer?.isIndividual ?? true,
  companyName: customer?.companyName ?? '',
  taxNumber: customer?.taxNumber ?? '',
  taxOffice: customer?.taxOffice ?? '',
  tckn: customer?.tckn ?? '',
  gender: String(customer?.gender ?? Gender.NotSpecified),
  birthDate: customer?.birthDate?.split('T')[0] ?? '',
  debtLimit: (customer?.debtLimit ?? 0) as number | null,
  address: customer?.address ?? '',
  referralSource: customer?.referralSource ?? '',
  notes: customer?.notes ?? '',
})

/**
 * Derived from the function, so a field added there becomes part of the type by itself.
 */
export type CustomerFormValues = ReturnType<typeof customerFormValues>

/**
 * Fields of the other kind are left out altogether, not set to undefined: a person's request has
 * no `companyName` key even if the form still holds one. Debt limit and marketing consents aren't
 * included.
 */
export const toCustomerInput = (values: CustomerFormValues): CustomerInput => ({
  firstName: values.firstName,
  lastName: values.lastName,
  phone: values.phone,
  email: values.email || undefined,
  birthDate: values.birthDate || undefined,
  gender: Number(values.gender),
  notes: values.notes || undefined,
  address: values.address || undefined,
  referralSource: values.referralSource || undefined,
  isIndividual: values.isIndividual,
  ...(values.isIndividual
    ? { tckn: values.tckn || undefined }
    : {
        companyName: values.companyName || undefined,
        taxNumber: values.taxNumber || undefined,
        taxOffice: values.taxOffice || undefined,
      }),
})

/**
 * Adds what is sent at creation only; an emptied debt limit counts as 0.
 */
export const toNewCustomer = (values: CustomerFormValues): NewCustomer => ({
  ...toCustomerInput(values),
  debtLimit: values.debtLimit ?? 0,
  acceptsMarketingSms: values.acceptsMarketingSms,
  acceptsMarketingEmail: values.acceptsMarketingEmail,
})

/** The fields of a new customer that a screen needs to choose it. */
export interface CreatedCustomerRef {
  /**
   * Text even if the server answers with a number: 42 becomes "42".
   */
  id: string
  fullName: string
  firstName: string
  lastName: string
  phone: string
  isIndividual: boolean
  companyName?: string
}

/**
 * Partial, because the server may answer with an id alone or with nothing.
 */
type Answer = Partial<Customer> | null | undefined

/** Fields that the server's answer lacks are taken from the form. Null if the answer has no id. */
export function createdCustomerRef(customer: Answer, typed: CustomerFormValues): CreatedCustomerRef | null {
  // Covers a missing answer as well as an id that is null or undefined.
  if (customer?.id == null) return null
  // A company name typed before switching to a person must not end up on that person.
  const typedCompany = typed.isIndividual ? undefined : typed.companyName || undefined
  // `||` also replaces empty text from the server, while `??` keeps it. An answer of just an id c1
  // with Işıl and Kaya typed gives the full name "Işıl Kaya".
  return {
    id: String(customer.id),
    fullName: customer.fullName || `${typed.firstName} ${typed.lastName}`.trim(),
    firstName: customer.firstName ?? typed.firstName,
    lastName: customer.lastName ?? typed.lastName,
    phone: customer.phone || typed.phone,
    isIndividual: customer.isIndividual ?? typed.isIndividual,
    companyName: customer.companyName ?? typedCompany,
  }
}
