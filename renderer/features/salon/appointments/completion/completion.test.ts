import { expect, test } from 'vitest'
import { AppointmentPaymentCode } from '@/services/enums/salon'
import { completionRefusal, completionValues, toCompletion, withDefaults } from './completion'

const DEFAULTS = { staffId: 'elif', cashRegisterId: 'kasa', bankAccountId: 'hesap' }
const { Cash, BankTransfer } = AppointmentPaymentCode

test.each([
  ['cash', { paymentMethod: Cash }, DEFAULTS, { cashRegisterId: 'kasa' }],
  [
    'a transfer after a register was chosen',
    { paymentMethod: BankTransfer, cashRegisterId: 'k2' },
    DEFAULTS,
    { bankAccountId: 'hesap' },
  ],
  ['cash without any register', { paymentMethod: Cash }, { staffId: 'elif' }, {}],
])('where the money goes: %s', (_, chosen, defaults, holder) => {
  const values = withDefaults({ ...completionValues(), amount: 1250.5, ...chosen }, defaults)
  expect(completionRefusal(values, defaults)).toBeUndefined()
  expect(toCompletion(values)).toEqual({
    paymentMethod: chosen.paymentMethod,
    paidAmount: 1250.5,
    serviceIds: [],
    staffId: 'elif',
    ...holder,
  })
})

test.each([
  [{ amount: 0 }, "Tutar 0'dan buyuk olmalidir"],
  [{ staffId: '' }, 'Personel secimi zorunludur'],
  [{ cashRegisterId: '' }, 'Kasa secimi zorunludur'],
  [{ paymentMethod: BankTransfer, bankAccountId: '' }, 'Banka hesabi secimi zorunludur'],
])('a completion with %j is refused', (values, refusal) => {
  const complete = withDefaults({ ...completionValues(), amount: 100, ...values }, DEFAULTS)
  expect(completionRefusal(complete, DEFAULTS)).toBe(refusal)
})
