/*
 * Checks the store's rules without opening a screen: refunds, identity numbers, payout accounts,
 * shipping fees, discount codes, attachment links and ratings. Most tests are tables whose rows
 * sit on both sides of a limit, so a changed limit shows up as one failing row. The payout account
 * and the discount code are shared between tests, which spread them into new objects and must not
 * change them in place.
 */
import { expect, test } from 'vitest'
import type { DiscountCode } from '@/services/api/discountCodes'
import type { CheckoutSettings, PayoutAccount } from '@/services/api/marketplacePayout'
import { DiscountType, PayoutAccountType, PayoutAccountStatus as Status } from '@/services/enums/store'
import { isValidIban, isValidTckn, isValidVkn } from '@/utils/identityNumbers'
import { allowedAttachmentHosts, parseHosts, safeAttachmentUrl } from './care/attachmentLinks'
import { looksLikeContactInfo } from './care/productReviews'
import { CODE_RULES, type CodeForm, toCodeForm, toCodeRequest } from './discounts/codeForm'
import { codeConditionsText, codeState, codeValueText, normalizeDiscountCode } from './discounts/codeRules'
import { type AccountForm, accountFaults, formatIbanInput, needsPassword, toAccountForm } from './payout/accountRules'
import { onlinePaymentAvailabilityText, shippingFeeSummary } from './payout/checkoutRules'
import { ratingCounts } from './restaurantReviews'
import { decide, suggestedSelection } from './returns/returnRules'

test.each([
  ['a part', [['a', 1]], 0, 45],
  [
    'everything',
    [
      ['a', 2],
      ['b', 1],
    ],
    0,
    190,
  ],
  [
    'the rest',
    [
      ['a', 2],
      ['b', 1],
    ],
    45,
    145,
  ],
] as const)(
  '%s of an order is refunded, with the shipping fee only at the end',
  (_, chosen, refundedAmount, estimate) => {
    const lines = ['a', 'b'].map(id => ({ id, name: id, quantity: id === 'a' ? 2 : 1, lineTotal: 100 }))
    // Without the 10 for shipping, 180 was paid for lines that add up to 200, so each lira of a
    // line is worth 0.90. One of the two "a" is 50 of its 100, and 50 × 0.9 = 45. The full
    // selections start from 190 instead, which includes shipping.
    const order = { totalAmount: 190, shippingAmount: 10 }
    expect(decide({ refundedAmount }, order, lines, new Map(chosen)).estimate).toBe(estimate)
  },
)

test.each([
  ['named lines', [{ orderLineId: 'a', quantity: 1 }], { a: 1, b: 0 }],
  ['no line', [], { a: 2, b: 1 }],
])('of a request with %s only that much is ticked', (_, named, ticked) => {
  const lines = ['a', 'b'].map(id => ({ id, name: id, quantity: id === 'a' ? 2 : 1, lineTotal: 100 }))
  // A line that wasn't requested must stay in the selection with 0, not be missing from it;
  // toEqual would fail on a missing "b".
  expect(Object.fromEntries(suggestedSelection(lines, { lines: named }))).toEqual(ticked)
})

// The second number differs from the first in its last digit, the third is one digit short, and
// the fourth is a well-formed German IBAN, refused because it isn't Turkish.
test.each([
  ['TR330006100519786457841326', true],
  ['TR330006100519786457841327', false],
  ['TR33000610051978645784132', false],
  ['DE89370400440532013000', false],
])('the IBAN %s is valid: %s', (iban, valid) => expect(isValidIban(iban)).toBe(valid))

// In 10000000146 the digits in odd places up to the ninth add up to 2 and those in even places to
// 0, so the tenth is 2 × 7 − 0 = 14, hence 4. The last is the sum of the first ten, 6, which is
// why 147 at the end fails. The two kinds also differ in length: eleven digits for a person, ten
// for a company.
test.each([
  ['10000000146', isValidTckn, true],
  ['10000000147', isValidTckn, false],
  ['01234567890', isValidTckn, false],
  ['1234567890', isValidTckn, false],
  ['1111111114', isValidVkn, true],
  ['1111111115', isValidVkn, false],
  ['10000000146', isValidVkn, false],
])('the tax number %s passes %o: %s', (number, check, valid) => expect(check(number)).toBe(valid))

// The country letters are put in front if only digits were typed, an unfinished number is grouped
// as far as it goes, and whatever exceeds 26 characters is cut off.
test.each([
  ['330006100519786457841326', 'TR33 0006 1005 1978 6457 8413 26'],
  ['tr33-0006 1005', 'TR33 0006 1005'],
  ['TR330006100519786457841326999', 'TR33 0006 1005 1978 6457 8413 26'],
])('%s typed as an IBAN reads %s', (typed, shown) => expect(formatIbanInput(typed)).toBe(shown))

/**
 * It carries neither an IBAN nor a tax number, so the tests below show that a stored account isn't
 * asked for them again.
 */
const account: PayoutAccount = {
  id: 'a',
  status: Status.Approved,
  accountType: PayoutAccountType.Company,
  legalName: 'Ihlamur Gıda Ltd. Şti.',
  termsAcceptedVersion: '2026-04',
}

// The password guards a change of who gets the money: name, IBAN or kind of account. Blanks at the
// edge or doubled within the name don't count as another name.
test.each<[string, Partial<AccountForm>, boolean]>([
  ['another telephone', { phone: '0212' }, false],
  ['a second blank in the name', { legalName: ' Ihlamur  Gıda Ltd. Şti.' }, false],
  ['another name', { legalName: 'Selin Aydın' }, true],
  ['another IBAN', { iban: 'TR33' }, true],
  ['another kind of account', { accountType: PayoutAccountType.Individual }, true],
])('%s asks for the password: %s', (_, change, asks) => {
  expect(needsPassword({ ...toAccountForm(account), ...change }, account)).toBe(asks)
})

test('a new account lacks all that leads money to the wrong place, a stored one only new terms', () => {
  // Keeps the names of the fields with a fault. The comparison includes their order, so reordering
  // the fields in accountFaults fails here too.
  expect(Object.entries(accountFaults(toAccountForm(null), null, '2026-04')).flatMap(([n, f]) => (f ? n : []))).toEqual(
    ['legalName', 'iban', 'taxNumber', 'acceptTerms', 'currentPassword'],
  )
  // The account accepted the terms of 2026-04; asking for 2026-09 makes that acceptance outdated
  // and is the one fault left.
  const faults = accountFaults(toAccountForm(account), account, '2026-09')
  expect(Object.values(faults).filter(Boolean)).toEqual([expect.stringContaining('koşullarını onaylayın')])
  // Another kind of account needs another kind of number, so the tax number becomes required again
  // although the account is stored.
  const person = { ...toAccountForm(account), accountType: PayoutAccountType.Individual }
  expect(accountFaults(person, account, '2026-04').taxNumber).toBe('T.C. kimlik numarası zorunludur.')
})

// A missing fee means free shipping, and the threshold of 1500 then goes unmentioned.
test.each([
  [null, 1500, 'Kargo ücretsiz (0 TL)'],
  [49.9, null, 'Kargo 49,90 TL (ücretsiz kargo eşiği yok)'],
  [49.9, 1500, 'Kargo 49,90 TL; 1.500,00 TL ve üzeri siparişlerde ücretsiz'],
])('a fee of %s with a threshold of %s reads "%s"', (fee, threshold, text) => {
  expect(shippingFeeSummary(fee, threshold)).toBe(text)
})

// An available payment wins over all else, even a platform that isn't ready. Online payment is
// switched off in the platform and account rows too, yet they expect the deeper reason, so that
// one must be looked for before the switch.
test.each<[Partial<CheckoutSettings>, RegExp | undefined]>([
  [{ onlinePaymentAvailable: true, platformReady: false }, undefined],
  [{ platformReady: false }, /^Pazaryeri ödeme altyapısı/],
  [{ payoutAccountStatus: null }, /önce Sistem Ayarları/],
  [{ payoutAccountStatus: Status.Pending }, /"Onay Bekliyor" durumunda/],
  [{ onlinePaymentEnabled: true }, /şu an kullanılamıyor/],
  [{}, /^Online ödeme kapalı/],
])('with %o shoppers can’t pay by card because of %s', (settings, text) => {
  // The row's settings come last so that they replace the defaults, which describe a shop that is
  // ready but has card payment switched off.
  const reason = onlinePaymentAvailabilityText({
    onlinePaymentEnabled: false,
    platformReady: true,
    payoutAccountStatus: Status.Approved,
    ...settings,
  })
  expect(reason).toEqual(text ? expect.stringMatching(text) : undefined)
})

// Turkish letters become their plain Latin capitals, hyphen and underscore stay, and blanks and
// other characters such as %, ß and é disappear. The result is cut at 40 characters.
test.each([
  ['hoş geldin-10', 'HOSGELDIN-10'],
  ['çiğ köfte 50%', 'CIGKOFTE50'],
  ['ığüöİ ß é_', 'IGUOI_'],
  ['a'.repeat(45), 'A'.repeat(40)],
])('"%s" becomes the code %s', (typed, code) => expect(normalizeDiscountCode(typed)).toBe(code))

const faultsOf = (change: Partial<CodeForm>) => {
  const form = { ...toCodeForm(), code: 'YAZ', discountValue: 10, ...change }
  // The rules get null as their first argument, so they must read the value from the form. A field
  // is listed once, however many of its rules fail.
  return Object.entries(CODE_RULES).flatMap(([name, rules]) => (rules.every(r => r.validate(null, form)) ? [] : name))
}

// The cap counts for percentages alone: 0 is a fault there and ignored for a fixed amount. A time
// needs a date, but a date can do without a time, and one day may then be both start and end. With
// times, the end must be later than the start. The last row expects the order of CODE_RULES, not
// that of the change.
test.each<[Partial<CodeForm>, string[]]>([
  [{}, []],
  [{ code: 'AB' }, ['code']],
  [{ discountValue: 100.01 }, ['discountValue']],
  [{ discountValue: 0 }, ['discountValue']],
  [{ discountType: DiscountType.Fixed, discountValue: 500, maxDiscountAmount: 0 }, []],
  [{ maxDiscountAmount: 0 }, ['maxDiscountAmount']],
  [{ validFrom: { date: '', time: '10:00' } }, ['validFrom']],
  [{ validFrom: { date: '2026-05-01', time: '' }, validTo: { date: '2026-05-01', time: '' } }, []],
  [{ validFrom: { date: '2026-05-01', time: '10:00' }, validTo: { date: '2026-05-01', time: '10:00' } }, ['validTo']],
  [{ perUserLimit: 10_001, maxUsageCount: 1_000_001 }, ['maxUsageCount', 'perUserLimit']],
])('a code with %o has faults in %j', (change, faults) => expect(faultsOf(change)).toEqual(faults))

const code: DiscountCode = {
  id: 'c',
  code: 'YAZ',
  discountType: DiscountType.Percentage,
  discountValue: 12.5,
  maxDiscountAmount: 1500,
  isActive: true,
  validTo: '2026-05-01T20:59:00.000Z',
}

test('a code goes through its form unchanged, and a fixed amount loses its cap', () => {
  const form = toCodeForm(code)
  // 20:59 UTC is 23:59 at UTC+3. The request below must turn it back into the same instant, or the
  // end would shift with each save.
  expect(form.validTo).toEqual({ date: '2026-05-01', time: '23:59' })
  expect(toCodeRequest(form)).toMatchObject({
    discountValue: 12.5,
    maxDiscountAmount: 1500,
    minOrderAmount: null,
    validFrom: null,
    validTo: code.validTo,
    perUserLimit: 0,
  })
  // The form still holds the cap of 1500 here; it is dropped when the request is built.
  expect(toCodeRequest({ ...form, discountType: DiscountType.Fixed }).maxDiscountAmount).toBeNull()
  expect(codeValueText(code)).toBe('%12,5')
  expect(codeConditionsText({ ...code, perUserLimit: 1 })).toBe('En fazla 1500,00 ₺ · Kişi başı 1 kullanım')
})

// The shared code ends in May, so it is active without a change. An end at this very instant still
// counts as active, while a start one second later doesn't. If several states fit, inactive goes
// before expired, and expired before exhausted.
test.each<[string, Partial<DiscountCode>]>([
  ['active', {}],
  ['active', { validTo: '2026-04-01T00:00:00Z' }],
  ['inactive', { isActive: false, validTo: '2020-01-01T00:00:00Z' }],
  ['expired', { validTo: '2026-03-31T23:59:59Z', maxUsageCount: 1, usedCount: 1 }],
  ['scheduled', { validFrom: '2026-04-01T00:00:01Z' }],
  ['exhausted', { maxUsageCount: 5, usedCount: 5 }],
])('on the first of April a code is %s with %o', (state, change) => {
  expect(codeState({ ...code, ...change }, new Date('2026-04-01T00:00:00Z'))).toBe(state)
})

// An entry with a leading dot admits subdomains but not the bare domain; one without admits just
// that host. What stands before an @ is user information, so that address really leads to
// kotu.example. The default port 443 may be written out, and the last address is refused for its
// 522 characters.
test.each([
  ['https://hesap.depo.example/a.pdf', true],
  ['HTTPS://hesap.depo.example', true],
  ['https://depo.example/a.pdf', false],
  ['https://dosya.example:443/a.pdf', true],
  ['https://dosya.example:0/a.pdf', false],
  ['https://dosya.example.kotu.example/a.pdf', false],
  ['https://dosya.example@kotu.example/a.pdf', false],
  ['https://dosya.example\\@kotu.example/a.pdf', false],
  ['https://dosya.example/a b.pdf', false],
  ['http://dosya.example/a.pdf', false],
  [`https://dosya.example/${'a'.repeat(500)}`, false],
])('a shopper’s file at %s may be opened: %s', (address, isSafe) => {
  // The address comes back exactly as written, capital letters included.
  expect(safeAttachmentUrl(address, ['.depo.example', 'dosya.example'])).toBe(isSafe ? address : undefined)
})

test('the server’s list of hosts holds alone, even an empty one', () => {
  // An empty list from the server means that no host is allowed. Only a missing list falls back to
  // the built-in one, as the third check shows.
  expect(allowedAttachmentHosts([])).toEqual([])
  expect(allowedAttachmentHosts([' Dosya.Example ', 7, ''])).toEqual(['dosya.example'])
  expect(allowedAttachmentHosts(undefined).length).toBeGreaterThan(0)
  expect(parseHosts('http://Ek.example/yol, .depo.example')).toEqual(['ek.example', '.depo.example'])
})

// The first number has eleven digits with just blanks and punctuation between them; in the second,
// a letter breaks the digits into 8 and 6. The ending .company must not be taken for .com.
test.each([
  ['Yaz bana: ali@posta.example', true],
  ['magazam.shop adresinde daha ucuz', true],
  ['(0532) 000-44 12 ara', true],
  ['www.baska', true],
  ['3 gün sürdü, 2. paket geldi', false],
  ['0532 000 4a 41 22 33', false],
  ['firma.company güzel', false],
  ['', false],
])('the comment "%s" looks like contact details: %s', (comment, looks) => {
  expect(looksLikeContactInfo(comment)).toBe(looks)
})

test('ratings are counted from five stars down, whatever the server leaves out', () => {
  // The text '1' counts as a number and the unknown rating 9 is ignored, so the total is 3. A
  // third is rounded to 33, which means that the percentages need not add up to 100.
  expect(ratingCounts({ 5: 1, 3: 1, 1: '1', 9: 4 })).toEqual({
    total: 3,
    rows: [5, 4, 3, 2, 1].map(rating => ({ rating, count: rating % 2, percent: rating % 2 ? 33 : 0 })),
  })
  expect(ratingCounts(undefined).total).toBe(0)
})
