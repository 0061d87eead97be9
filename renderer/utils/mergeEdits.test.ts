/*
 * Runs the three-way merge on small records. In each case `shown` is what the user started from,
 * `typed` what they made of it, `now` the record as it has become meanwhile, and `merged` the
 * expected result.
 */
import { expect, test } from 'vitest'
import { mergeEdits } from './mergeEdits'

const pads = { productId: 'pads', quantity: 4, price: 1190 }
const oil = { productId: 'oil', quantity: 1, price: 600 }
const filter = { productId: 'filter', quantity: 1, price: 250 }
/**
 * Files aren't plain objects, so they are merged as single values and never field by field.
 */
const [invoice, receipt] = [new File(['a'], 'a.pdf'), new File(['b'], 'b.pdf')]

/**
 * In the case "keys", the user removed `stock` and added `hotel`. Applied to `stock, staff,
 * rental`, that gives `staff, rental, hotel`; `till` stays out because the user had merely kept
 * it. In another order, the typed list is the base instead, and `staff` from the record is put at
 * its end. Two rows of `pads` are matched as `pads 1` and `pads 2`, so the new quantity reaches
 * only the second.
 */
const cases: [what: string, shown: object, typed: object, now: object, merged: object][] = [
  [
    'other fields',
    { name: 'Ali', city: 'İzmir' },
    { name: 'Ali', city: 'Bursa' },
    { name: 'Ayşe', city: 'İzmir' },
    { name: 'Ayşe', city: 'Bursa' },
  ],
  ['the same field', { name: 'Ali' }, { name: 'Can' }, { name: 'Ayşe' }, { name: 'Can' }],
  [
    'fields within a field',
    { at: { city: 'İzmir', no: 1 } },
    { at: { city: 'İzmir', no: 2 } },
    { at: { city: 'Bursa', no: 1 } },
    { at: { city: 'Bursa', no: 2 } },
  ],
  [
    'a field that only the record has by now',
    { till: true },
    { till: false },
    { till: true, hotel: true },
    { till: false, hotel: true },
  ],
  ['another file', { file: invoice }, { file: receipt }, { file: invoice }, { file: receipt }],
  [
    'keys',
    { keys: ['till', 'stock', 'staff'] },
    { keys: ['till', 'staff', 'hotel'] },
    { keys: ['stock', 'staff', 'rental'] },
    { keys: ['staff', 'rental', 'hotel'] },
  ],
  [
    'keys in another order',
    { keys: ['till', 'stock'] },
    { keys: ['stock', 'till'] },
    { keys: ['till', 'stock', 'staff'] },
    { keys: ['stock', 'till', 'staff'] },
  ],
  [
    'a price here, a row there; the row on the screen stays the same one',
    { lines: [{ ...pads, key: 1 }] },
    { lines: [{ ...pads, key: 1, price: 1000 }] },
    {
      lines: [
        { ...pads, key: 2, quantity: 2 },
        { ...oil, key: 3 },
      ],
    },
    {
      lines: [
        { ...pads, key: 1, price: 1000, quantity: 2 },
        { ...oil, key: 3 },
      ],
    },
  ],
  [
    'a row taken out here, one there, and a new one',
    { lines: [pads, oil, filter] },
    { lines: [pads, filter] },
    { lines: [pads, oil] },
    { lines: [pads] },
  ],
  [
    'a row that was changed here and taken out there',
    { lines: [pads, oil] },
    { lines: [pads, { ...oil, quantity: 2 }] },
    { lines: [pads] },
    { lines: [pads, { ...oil, quantity: 2 }] },
  ],
  [
    'the second row of a product',
    { lines: [pads, pads] },
    { lines: [pads, { ...pads, quantity: 1 }] },
    { lines: [pads, pads, oil] },
    { lines: [pads, { ...pads, quantity: 1 }, oil] },
  ],
  [
    'a row that arrived although its answer got lost',
    { lines: [pads] },
    { lines: [pads, oil] },
    { lines: [pads, oil] },
    { lines: [pads, oil] },
  ],
  [
    'the price of a row whose typed name was stored without its last blank',
    { lines: [{ ...oil, productId: 'oil ' }] },
    { lines: [{ ...oil, productId: 'oil ', price: 700 }] },
    { lines: [oil] },
    { lines: [{ ...oil, price: 700 }] },
  ],
  [
    'rows that nothing tells apart',
    { steps: [pads] },
    { steps: [pads, oil] },
    { steps: [filter] },
    { steps: [pads, oil] },
  ],
]

// Only `lines` gets a field that identifies its rows. `steps` has none, so there the typed list
// replaces the record's list as a whole and `filter` is gone.
test.each(cases)('edits are merged into the record as it is now: %s', (_, shown, typed, now, merged) =>
  expect(mergeEdits(shown, typed, now, { lines: 'productId' })).toEqual(merged),
)
