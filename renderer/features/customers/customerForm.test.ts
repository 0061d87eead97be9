/*
 * Checks how typed form values become requests, and how a new customer is recognised from the
 * server's answer.
 */
import { expect, test } from 'vitest'
import { createdCustomerRef, customerFormValues, toCustomerInput, toNewCustomer } from './customerForm'

/**
 * Deliberately holds a company name and an identity number at once, as the form keeps both while
 * the user switches.
 */
const typed = {
  ...customerFormValues(),
  firstName: 'Işıl',
  lastName: 'Kaya',
  phone: '0532 000 11 22',
  companyName: 'Kaya Gıda',
  tckn: '123',
  debtLimit: null,
}

test('a person sends no company and a company no identity number, whatever was typed before', () => {
  // An empty debt limit is sent as 0.
  expect(toNewCustomer(typed)).toMatchObject({ tckn: '123', debtLimit: 0 })
  expect(toNewCustomer(typed)).not.toHaveProperty('companyName')
  const company = toCustomerInput({ ...typed, isIndividual: false })
  // The tax number was left as '', which becomes undefined.
  expect(company).toMatchObject({ companyName: 'Kaya Gıda', taxNumber: undefined })
  expect(company).not.toHaveProperty('tckn')
})

test('a stored date of birth stays the same day', () => {
  // The day is cut off as text before the "T", so no time zone can shift it.
  const customer = { ...typed, id: 'c1', gender: 2, debtLimit: 0, birthDate: '1990-05-17T00:00:00' }
  // Fields that the customer type asks for but the form doesn't read.
  const counted = { fullName: '', balance: 0, isOverDebtLimit: false, totalVisits: 0, totalSpent: 0, createdAt: '' }
  expect(toCustomerInput(customerFormValues({ ...customer, ...counted })).birthDate).toBe('1990-05-17')
})

const known = { fullName: 'Işıl Kaya', firstName: 'Işıl', phone: '0532 000 11 22', isIndividual: true }

// An answer without names is filled from the form; `JSON.parse` lets a numeric id past the type
// check.
test.each([
  ['an id alone', { id: 'c1' }, { id: 'c1', ...known }],
  ['a record', { id: 'c1', fullName: 'Işıl K.' }, { id: 'c1', fullName: 'Işıl K.' }],
  ['a number', JSON.parse('{ "id": 42 }'), { id: '42' }],
])('the new customer is known from %s', (_, answer, expected) =>
  expect(createdCustomerRef(answer, typed)).toMatchObject(expected),
)

test('a new customer without an id can’t be chosen', () => expect(createdCustomerRef({}, typed)).toBeNull())
