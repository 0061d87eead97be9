/*
 * Checks the plain functions behind the reseller pages: the conversion of form texts to a request,
 * the messages for bad input, the ownership labels and the handling of the mail password. Nothing
 * is rendered and no request is sent.
 */
import { expect, test } from 'vitest'
import { ownershipOf } from './detail/ownership'
import { EMPTY_RESELLER, RESELLER_RULES, resellerRefusal, toResellerInput } from './resellerForm'
import { mailFormOf, mailRequest } from './settings/mailForm'

/**
 * An acceptable form that the cases below vary. The blanks around name and phone are what the
 * trimming test relies on.
 */
const filled = {
  ...EMPTY_RESELLER,
  name: ' Ada Bilişim ',
  slug: 'ada',
  brandName: 'Ada',
  contactEmail: 'bilgi@ada.test',
  contactPhone: ' 0216 (000) 41-41 ',
}

test('texts are sent trimmed, and blank ones as null', () => {
  expect(toResellerInput({ ...filled, domain: '  ', notes: ' eski ' })).toMatchObject({
    name: 'Ada Bilişim',
    contactPhone: '0216 (000) 41-41',
    domain: null,
    notes: 'eski',
    isCourierFleet: false,
  })
})

/**
 * Gives the message of the first rule that fails, or undefined if all pass. For a `contactEmail`
 * of two blanks that's the `required` rule, so the format message isn't reached.
 */
const messageFor = (name: keyof typeof RESELLER_RULES, text: string) =>
  RESELLER_RULES[name].find(rule => !rule.validate(text, {}))?.message

// The last two columns hold the message for a new reseller and the refusal for a stored one. They
// part where only the format is wrong: "41 41" is refused for a new reseller and accepted for a
// stored one.
test.each([
  ['contactEmail', 'bilgi@ada.test ', 'Geçerli bir email adresi giriniz', undefined],
  ['contactEmail', '  ', 'Email zorunludur', 'İletişim email ve telefon zorunludur'],
  ['contactPhone', '0216 (000) 41-41', undefined, undefined],
  ['contactPhone', '41 41', 'Geçerli bir telefon numarası giriniz', undefined],
  ['slug', ' ', 'Slug zorunludur', 'Bayi adı, slug ve marka adı zorunludur'],
] as const)('%s "%s": new %s, changed %s', (name, text, whenNew, whenChanged) => {
  expect([messageFor(name, text), resellerRefusal({ ...filled, [name]: text })]).toEqual([whenNew, whenChanged])
})

// The last case has an owner without a name, which leads to the general label instead of "Bayi: "
// with nothing after it.
test.each([
  [{}, 'Merkez', 'possible'],
  [{ resellerId: 'own', resellerName: 'Ada' }, 'Bu bayide', 'done'],
  [{ resellerId: 'other', resellerName: 'Ege' }, 'Bayi: Ege', 'blocked'],
  [{ resellerId: 'other' }, 'Diğer bayi', 'blocked'],
])('%j: %s', (tenant, label, assigning) => {
  expect(ownershipOf(tenant, 'own')).toMatchObject({ label, assigning })
})

// With nothing typed the mask is sent, whether or not a password was stored. A typed password
// keeps its blanks.
test.each([
  ['********', '', '********'],
  ['', '', '********'],
  ['********', ' yeni ', ' yeni '],
])('mail password stored as "%s", typed "%s"', (smtpPassword, typed, sent) => {
  const stored = mailFormOf({
    smtpHost: 'smtp.ada.test',
    smtpPort: 465,
    smtpUsername: '',
    smtpPassword,
    fromEmail: '',
    fromName: '',
    useSsl: false,
    isEnabled: true,
  })
  // If the stored mask got into the form, letters typed after it would be sent as part of the new
  // password.
  expect(stored.smtpPassword).toBe('')
  expect(mailRequest({ ...stored, smtpPassword: typed })).toMatchObject({ smtpPassword: sent, smtpPort: 465 })
})
