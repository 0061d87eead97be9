/*
 * Table-driven checks of what may be done to a check and its lines, and of the Turkish text shown
 * with it. Small builders make a product line and a dish tied to it through `parentLineId`. The
 * tables feed these to the rules for changing a line and for editing the whole check, while the
 * last tests cover display order and the delete question. Messages are mostly matched by a
 * fragment, but the delete question must match in full.
 */
import { expect, test } from 'vitest'
import { linesInOrder } from '@/features/payments/order'
import type { PosOrder, PosOrderLine } from '@/services/api/pos'
import { deleteLineQuestion, lineControls, orderEditability } from './lineEditing'

/**
 * Overrides are spread last, so a row can replace even the id; quantity stays unset unless given.
 */
const line = (fields: Partial<PosOrderLine>): PosOrderLine => ({ id: 'a', productName: 'Ayran', ...fields })
const part = (fields: Partial<PosOrderLine> = {}) => line({ id: 'b', parentLineId: 'a', quantity: 2, ...fields })

// + one more, - one fewer, x remove, -x one fewer removes it.
test.each<[name: string, line: PosOrderLine, parts: PosOrderLine[], controls: string, reason: string | undefined]>([
  ['one piece', line({ quantity: 1 }), [], '+ -x x', undefined],
  ['several pieces', line({ quantity: 3 }), [], '+ - x', undefined],
  ['two of three paid', line({ quantity: 3, paidQuantity: 2 }), [], '+ -', 'Bu üründen ödeme alınmış; silinemez.'],
  ['all paid', line({ quantity: 2, paidQuantity: 2 }), [], '+', 'Ödemesi alınmış adedin altına inilemez.'],
  ['1.5 kg', line({ quantity: 1.5 }), [], 'x', 'Kesirli adetli ürün yalnızca silinebilir.'],
  ['1.5 kg, partly paid', line({ quantity: 1.5, paidQuantity: 1 }), [], '', 'Bu üründen ödeme alınmış; silinemez.'],
  ['a package', line({ quantity: 1, isPackageLine: true }), [], 'x', 'Paket satışı satırının adedi değiştirilemez'],
  ['a menu with a paid dish', line({ quantity: 2 }), [part({ paidQuantity: 1 })], '+', 'Ödemesi alınmış'],
  ['a dish of a menu', part(), [], '', 'Menü içeriği tek başına değiştirilemez'],
  ['as many as there can be', line({ quantity: 100_000 }), [], '- x', undefined],
])('%s', (_, edited, parts, expected, reason) => {
  const {
    canIncrease,
    canDecrease,
    canDelete,
    decreaseDeletes,
    reason: told,
  } = lineControls(edited, [edited, ...parts])
  // Disallowed controls become `false` and are filtered out. One unpaid piece gives '+ -x x',
  // because taking one away leaves none.
  const controls = [canIncrease && '+', canDecrease && (decreaseDeletes ? '-x' : '-'), canDelete && 'x']
  expect(controls.filter(Boolean).join(' ')).toBe(expected)
  if (reason) expect(told).toContain(reason)
  else expect(told).toBeUndefined()
})

test.each<[check: PosOrder, isEditable: boolean, note: string | undefined]>([
  [{ id: '1', version: 3 }, true, undefined],
  [{ id: '1' }, false, undefined],
  [{ id: 'temp_1', version: 3 }, false, 'henüz sunucuya iletilmedi'],
  [{ id: '1', version: 3, isExternalOrder: true }, false, 'kasadan düzenlenemez'],
])('the check %j is editable: %s', (check, isEditable, note) => {
  const told = orderEditability(check)
  expect(told.isEditable).toBe(isEditable)
  expect(told.note ?? '').toContain(note ?? '')
})

/**
 * Dish b precedes its menu a, and c names a parent that is absent from the list; c must still be
 * kept.
 */
const menu = [line({ id: 'x' }), part(), line({ quantity: 2, lineTotal: 100 }), part({ id: 'c', parentLineId: 'gone' })]

test('dishes stand below their menu, also when they came before it', () =>
  expect(linesInOrder(menu).map(({ id }) => id)).toEqual(['x', 'a', 'b', 'c']))

test('removing the last line warns of the check and the kitchen', () => {
  // Dish b goes with its menu a, so deleting a empties the check even though two lines are listed.
  const check = { id: '1', orderStatus: 1, lines: [line({}), part()] }
  expect(deleteLineQuestion(check, line({}))).toBe(
    'Ayran adisyondan silinsin mi? Bu adisyondaki son ürün olduğu için adisyon iptal edilecek. Bu ürün mutfağa gönderilmişti; mutfağa ayrıca haber verin.',
  )
  // Here x and c remain, so no cancellation warning appears, and status 3 brings no kitchen
  // notice.
  expect(deleteLineQuestion({ ...check, orderStatus: 3, lines: menu }, line({}))).toBe('Ayran adisyondan silinsin mi?')
})
