/*
 * Checks the pure rules behind the payment links: which addresses are offered, how they are named,
 * and what a link's status and sums allow. Nothing is rendered and no service is needed, so each
 * case is a row of input and expected result.
 */
import { expect, test } from 'vitest'
import { PaymentLinkChannel as Channel, PaymentLinkStatus } from '@/services/enums/paymentLinks'
import { canCancelPaymentLink, canSendPaymentLink, paidDifference } from './linkRules'
import { isOtherFormOfPhone, recipientLabel, recipientsOf } from './recipients'

const { Sms, Email, WhatsApp, Manual } = Channel
const PHONE = '0532 123 45 67'

// Each row gives the channel, the link's contacts, the customer's record and the sources expected,
// in order. Where both hold the same address, 'link' wins; a phone of blanks counts as none, so
// the record's number remains.
test.each([
  ['one number in two forms', Sms, { customerPhone: PHONE }, { phone: '+90 532 123 45 67' }, ['link']],
  ['two numbers', WhatsApp, { customerPhone: PHONE }, { phone: '0533 987 65 43' }, ['link', 'customer']],
  ['only on the record', Sms, { customerPhone: ' ' }, { phone: ` ${PHONE} ` }, ['customer']],
  ['mail in other letters', Email, { customerEmail: 'A@posta.test' }, { email: 'a@posta.test' }, ['link']],
  ['nothing', Email, { customerPhone: PHONE }, undefined, []],
  ['handed over', Manual, { customerPhone: PHONE }, { phone: PHONE }, []],
])('recipients of a link: %s', (_, channel, link, customer, sources) =>
  expect(recipientsOf(channel, { link, customer }).map(({ source }) => source)).toEqual(sources),
)

// The outer blanks go, but the number keeps its own spacing and isn't turned into the
// international form.
test('a recipient is named as it is stored', () => {
  const [recipient] = recipientsOf(Sms, { link: {}, customer: { phone: ` ${PHONE} ` } })
  expect(recipient && recipientLabel(recipient)).toBe('0532 123 45 67 (müşteri kaydında kayıtlı)')
})

// Equal texts give false, since there is no second form to explain. E-mail addresses do too, even
// if they differ just in case.
test.each([
  ['+905321234567', PHONE, true],
  [PHONE, PHONE, false],
  ['+905339876543', PHONE, false],
  ['A@posta.test', 'a@posta.test', false],
  ['', PHONE, false],
])('%s is another form of %s: %s', (shown, chosen, is) => expect(isOtherFormOfPhone(shown, chosen)).toBe(is))

test('only a pending link can be sent, and only an open one can be cancelled', () => {
  // A numeric enum also lists its names among its values. Keeping the numbers leaves the real
  // statuses, so a new one is tested without a change here.
  const statuses = Object.values(PaymentLinkStatus).filter(status => typeof status === 'number')
  const allowing = (rule: typeof canSendPaymentLink) => statuses.filter(status => rule({ status }))
  expect(allowing(canSendPaymentLink)).toEqual([PaymentLinkStatus.Pending])
  expect(allowing(canCancelPaymentLink)).toEqual([PaymentLinkStatus.Pending, PaymentLinkStatus.UnderReview])
})

// Sums are compared in kuruş: 999.99 is one short of 1000, while 1000.004 rounds to the same
// 100000 and gives no difference.
test.each([
  [1050, 'interest'],
  [900, 'shortfall'],
  [999.99, 'shortfall'],
  [1000.004, undefined],
  [null, undefined],
])('of 1000 the card was charged %s: %s', (paidAmount, difference) =>
  expect(paidDifference({ amount: 1000, paidAmount })).toBe(difference),
)
