/*
 * Checks which sides a new transfer preselects and why an entry is refused, both as tables with a
 * row for each case.
 */
import { expect, test } from 'vitest'
import type { BankAccount, CashRegister } from '@/services/api/moneyHolders'
import { likelySides, transferRefusal } from './transferKinds'

const holder = (id: string, isDefault = false) => ({ id, isDefault, isActive: true, balance: 0 })
const register = (id: string, isDefault?: boolean): CashRegister => ({ ...holder(id, isDefault), name: id, code: id })
const account = (id: string): BankAccount => ({ ...holder(id), bankId: 'b', bankName: 'B', accountName: id })
/**
 * The default register stands second, so picking "safe" proves that the default beats the order.
 * No account is a default, so the first one, "main", is expected.
 */
const holders = { cash: [register('till'), register('safe', true)], bank: [account('main'), account('pos')] }

test.each([
  ['cash-to-cash', 'safe', ''],
  ['cash-to-bank', 'safe', 'main'],
  ['bank-to-cash', 'main', 'safe'],
  ['bank-to-bank', 'main', ''],
] as const)('%s probably goes from %s to "%s"', (key, sourceId, targetId) =>
  expect(likelySides(key, holders)).toEqual({ sourceId, targetId }),
)

// The zero amount has both sides filled and the missing sides have a valid amount, so each row can
// fail for one reason only. The last row is accepted, which gives undefined.
test.each([
  ['cash-to-cash', 0, 'a', 'b', 'Geçerli bir tutar giriniz'],
  ['cash-to-cash', 5, 'a', '', 'Kaynak ve hedef kasa seçiniz'],
  ['cash-to-bank', 5, '', 'b', 'Kaynak kasa ve hedef banka hesabı seçiniz'],
  ['bank-to-cash', 5, 'a', '', 'Kaynak banka hesabı ve hedef kasa seçiniz'],
  ['bank-to-bank', 5, 'a', 'a', 'Kaynak ve hedef banka hesabı aynı olamaz'],
  ['bank-to-bank', 5, 'a', 'b', undefined],
] as const)('%s of %i from "%s" to "%s": %s', (key, amount, sourceId, targetId, reason) =>
  expect(transferRefusal(key, amount, { sourceId, targetId })).toBe(reason),
)
