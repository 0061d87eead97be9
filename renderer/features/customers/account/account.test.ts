/*
 * Checks the rules behind the account dialogs without rendering any of them: who may undo an
 * entry, which payment rows are sent, what undoing a payment announces, and when a correction is
 * refused or how it is built. Small factories create entries, payment rows, payment details and
 * failed responses with defaults, so each case names just the fields it is about. Expected texts
 * are compared with the Turkish wording users read, so rewording a message means changing it here
 * too.
 */
import { expect, test } from 'vitest'
import {
  newPaymentRow,
  type PaymentRow,
  paymentRefusal,
  toPaymentDetails,
  withMethod,
} from '@/features/payments/paymentRows'
import type { AccountPaymentDetail, CustomerAccountTransaction } from '@/services/api/customerAccounts'
import { CustomerAccountEntryType } from '@/services/enums/customers'
import { PaymentMethod } from '@/services/enums/payments'
import { correctionErrorMessage, correctionRefusal, initialCorrectionForm, toCorrectionRequest } from './corrections'
import { canCancelCharge, canReversePayment, isUndone } from './entryRules'
import { undoOf } from './undo'

const { Charge, Payment, PaymentReversal } = CustomerAccountEntryType
const { Cash, CreditCard, BankTransfer } = PaymentMethod

/**
 * A plain charge of 100 unless told otherwise. The given fields are spread last, so they win over
 * the defaults.
 */
const entry = (fields: Partial<CustomerAccountTransaction>): CustomerAccountTransaction => ({
  id: 'e1',
  type: Charge,
  typeName: 'Borç',
  amount: 100,
  balanceAfter: 100,
  transactionDate: '2026-03-04T14:30:00Z',
  ...fields,
})

// Each case pairs an entry with the one thing offered for it, or empty text for nothing. A payment
// can be reversed unless a flag or a link to another entry rules it out, whereas a charge must be
// marked as cancellable. Once isReversed is set, the entry counts as undone and neither action
// remains.
test.each<[Partial<CustomerAccountTransaction>, string]>([
  [{ type: Payment }, 'reverse'],
  [{ type: Payment, isReversible: false }, ''],
  [{ type: Payment, isReversed: true }, 'undone'],
  [{ type: Payment, reversalOfTransactionId: 'e0' }, ''],
  [{ type: PaymentReversal, reversalOfTransactionId: 'e0' }, ''],
  [{ type: Charge }, ''],
  [{ type: Charge, isCancellable: true }, 'cancel'],
  [{ type: Charge, isCancellable: true, isReversed: true }, 'undone'],
])('%o offers "%s" to the owner and nothing to staff', (fields, expected) => {
  const asked = entry(fields)
  // Refused actions give false and are filtered out before joining. If two held at once, the
  // result would be 'reverse,undone' and match no case.
  const offered = [
    canReversePayment(asked, true) && 'reverse',
    canCancelCharge(asked, true) && 'cancel',
    isUndone(asked) && 'undone',
  ]
  expect(offered.filter(Boolean).join()).toBe(expected)
  // Staff must get exactly false for both, whatever the entry looks like.
  expect([canReversePayment(asked, false), canCancelCharge(asked, false)]).toEqual([false, false])
})

const row = (fields: Partial<PaymentRow>) => ({ ...newPaymentRow(), ...fields })

// The five rows are a plain cash payment, a card row without an amount, a bank transfer, a
// transfer switched to cash, and a cash row switched to card.
test('a payment is sent without empty rows, and without fields that the payment method hides', () => {
  const rows = [
    row({ amount: 60 }),
    row({ method: CreditCard }),
    row({ amount: 40, method: BankTransfer, reference: 'D-12', bankAccountId: 'b1' }),
    withMethod(row({ amount: 10, method: BankTransfer, reference: 'D-13', bankAccountId: 'b1' }), Cash),
    withMethod(row({ amount: 5, cashRegisterId: 'k1' }), CreditCard),
  ]
  // The fifth row causes this: it has an amount of 5 by card but no bank account. The register
  // chosen while it was cash doesn't count.
  expect(paymentRefusal(rows)).toBe('Kredi Kartı ödemesi için banka hesabı seçimi zorunludur')
  // Without the fifth row the payment passes, although the second is also a card row without a
  // bank account: it has no amount, so it is skipped.
  expect(paymentRefusal(rows.slice(0, 4))).toBeUndefined()
  // Three details remain from four rows. The last one began as a transfer but carries neither the
  // reference nor the bank account, since cash doesn't use them.
  expect(toPaymentDetails(rows.slice(0, 4))).toEqual([
    { method: Cash, amount: 60 },
    { method: BankTransfer, amount: 40, reference: 'D-12', bankAccountId: 'b1' },
    { method: Cash, amount: 10 },
  ])
  // A missing amount and an amount of 0 are both treated as nothing paid.
  expect(paymentRefusal([row({}), row({ amount: 0 })])).toBe("Toplam ödeme tutarı 0'dan büyük olmalıdır")
})

const paidTo = (fields: Partial<AccountPaymentDetail>): AccountPaymentDetail => ({
  method: Cash,
  methodName: 'Nakit',
  amount: 125,
  ...fields,
})
const register = paidTo({ cashRegisterId: 'k1', cashRegisterName: 'Ana Kasa' })

// With a single account its name is enough; with several, each is listed with its share. A blank
// account name is replaced by a general word, the same register used twice is listed twice, and a
// payment without an account is said to be deducted from none.
test.each([
  [[register], 'ödemenin girdiği hesaptan düşülür (Ana Kasa).'],
  [[register, paidTo({ bankAccountId: 'b1', bankAccountName: ' ' })], '(Ana Kasa 125,00 ₺, banka hesabı 125,00 ₺).'],
  [[register, register], '(Ana Kasa 125,00 ₺, Ana Kasa 125,00 ₺).'],
  [[paidTo({})], 'hiçbir hesaptan düşülmez.'],
])('taking back a payment says which account pays', (paymentDetails, expected) => {
  const payment = entry({ type: Payment, amount: 250, paymentDetails })
  const text = undoOf(payment).consequence(payment)
  // The debt that comes back is the entry's own amount, 250, even in the cases where the details
  // add up to 125 or less than that.
  expect(text).toContain('Müşterinin borcu 250,00 ₺ geri gelir')
  expect(text).toContain(expected)
})

/**
 * Mimics a failed request, with the HTTP status and the body under response.
 */
const refusal = (status: number, data: object) => ({ response: { status, data } })

// The order of precedence shows here: status 403 wins over the error code, a known code such as
// ALREADY_REVERSED wins over the server's text, NOT_REVERSIBLE passes the server's text on, and a
// body that says nothing leaves the general failure message.
test.each([
  [refusal(403, { errorCode: 'ALREADY_REVERSED' }), 'Tahsilat iptali yalnız işletme sahibi tarafından yapılabilir.'],
  [refusal(409, { errorCode: 'ALREADY_REVERSED', error: 'x' }), 'Bu tahsilat daha önce iptal edilmiş.'],
  [refusal(409, { errorCode: 'NOT_REVERSIBLE', error: 'Fişten iptal edin.' }), 'Fişten iptal edin.'],
  [refusal(500, {}), 'Tahsilat iptal edilemedi'],
])('taking back a payment fails with %o and reads "%s"', (error, expected) => {
  const { errorText, failed } = undoOf(entry({ type: Payment }))
  expect(errorText(error, failed)).toBe(expected)
})

// The third case trims ' ab ' to two characters, one short of the minimum. In the last one a new
// day alone is enough of a change, so nothing is refused.
test.each([
  [{}, 'Değişiklik yapılmadı'],
  [{ amount: 0 }, 'Geçerli bir tutar giriniz'],
  [{ amount: 90, reason: ' ab ' }, 'Düzeltme nedeni en az 3 karakter olmalı'],
  [{ transactionDate: '2026-03-05' }, undefined],
])('a correction with %o is refused with "%s"', (change, expected) => {
  // The trailing blank is deliberate: the untouched form must count as unchanged even if the
  // stored description isn't trimmed.
  const asked = entry({ description: 'Kapora ' })
  const form = { ...initialCorrectionForm(asked), reason: 'Yanlış yazıldı', ...change }
  expect(correctionRefusal(form, asked)).toBe(expected)
})

// The form holds a day, while the entry holds a time as well. An unchanged day therefore sends the
// original 14:30 timestamp back, and a changed one sends the day alone. The reason is trimmed on
// the way.
test('a correction keeps the time of day unless the day changes', () => {
  const asked = entry({ description: 'Kapora' })
  const form = { ...initialCorrectionForm(asked), amount: 90, reason: ' Yanlış tutar ' }
  const request = { amount: 90, transactionDate: asked.transactionDate, description: 'Kapora', reason: 'Yanlış tutar' }
  expect(toCorrectionRequest(form, asked)).toEqual(request)
  const moved = { ...form, transactionDate: '2026-03-05' }
  expect(toCorrectionRequest(moved, asked).transactionDate).toBe('2026-03-05')
})

// The reason code is read from the body or from its details. An unknown reason code gets the
// general text for system entries, and an unknown error code with a blank message gets the
// caller's fallback.
test.each([
  [{ errorCode: 'NOT_CORRECTABLE', reasonCode: 'STOCK' }, 'Stok hareketine bağlı kayıt; düzeltilemez.'],
  [{ errorCode: 'NOT_CORRECTABLE', details: { reasonCode: 'TYPE' } }, 'Bu hareket türü düzeltilemez.'],
  [{ errorCode: 'NOT_CORRECTABLE', reasonCode: 'NEW' }, 'Bu hareket sistem kaydıdır; düzeltilemez.'],
  [{ errorCode: 'NEW', error: ' ' }, 'olmadı'],
])('a refused correction with %o reads "%s"', (body, expected) =>
  expect(correctionErrorMessage(refusal(409, body), 'olmadı')).toBe(expected),
)
