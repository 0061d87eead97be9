import { describe, expect, test } from 'vitest'
import {
  formatCompactAxisNumber,
  formatCompactLira,
  formatMoney,
  partOfBill,
  roundMoney,
  roundToTotal,
  splitMoney,
  sumMoney,
  toKurus,
} from './money'

test.each([
  [4.015, 402],
  [1.005, 101],
  [0.285, 29],
  [0.125, 13],
  [0.1 + 0.2, 30],
  [-2.345, -235],
  [1234567.895, 123456790],
  [-0.001, 0],
  ['12.5', 1250],
  [Number.NaN, 0],
  [null, 0],
])('%s lira are %i kuruş', (lira, kurus) => expect(toKurus(lira)).toBe(kurus))

test('sums and splits lose no kuruş', () => {
  expect(sumMoney([0.1, 0.2, 4.015])).toBe(4.32)
  for (const [amount, parts] of [
    [100, 3],
    [0.05, 10],
    [99.99, 7],
    [-10, 3],
  ] as const) {
    const split = splitMoney(amount, parts)
    expect(split).toHaveLength(parts)
    expect(sumMoney(split)).toBe(amount)
    expect(split.every(part => roundMoney(part) === part && part * amount >= 0)).toBe(true)
  }
  expect(splitMoney(100, 3)).toEqual([33.33, 33.33, 33.34])
})

test.each([
  ['a missing kuruş goes to the amount that lost the most by rounding', 10, [3.331, 3.334, 3.334], [3.33, 3.34, 3.33]],
  ['an extra kuruş is taken from the amount that gained the most', 0.04, [0.015, 0.015, 0.016], [0.01, 0.01, 0.02]],
  ['among equals the largest changes', 30.01, [10, 20, 0], [10, 20.01, 0]],
  ['a discount stays outside', 25, [10.005, 20], [10.01, 20]],
  ['money back', -10, [-3.333, -3.333, -3.333], [-3.34, -3.33, -3.33]],
])('%s', (_, total, amounts, parts) => expect(roundToTotal(total, amounts)).toEqual(parts))

test.each([
  ['three lines, rounded once', 500, 144.004, 356, 144],
  ['the last part takes what is left', 3.68, 3.6867, 0, 3.68],
  ['never more than is left', 50, 100, 20, 50],
  ['nothing costs nothing', 50, 0, 50, 0],
])('a part of a bill: %s', (_, due, chosen, others, amount) => expect(partOfBill(due, { chosen, others })).toBe(amount))

describe('money is written', () => {
  test.each([
    [1234.5, {}, '1.234,50 ₺'],
    [undefined, {}, '0,00 ₺'],
    [undefined, { missing: '-' }, '-'],
    [-0.001, {}, '0,00 ₺'],
    [-1234.5, { unit: 'TL' }, '-1.234,50 TL'],
    [12.5, { unit: 'eur' }, '12,50 EUR'],
    [12.5, { unit: '' }, '12,50 ₺'],
    [-1234.5, { place: 'before' }, '-₺1.234,50'],
    [12.5, { place: 'before', unit: 'EUR' }, '€12,50'],
    [-5, { place: 'beforeSign' }, '₺-5,00'],
    [1234.5678, { place: 'beforeSign', decimals: [0, 3] }, '₺1.234,568'],
    [1234.5, { decimals: 0, unit: 'TL' }, '1.235 TL'],
    [1500, { grouping: false }, '1500,00 ₺'],
  ] as const)('%s with %o', (value, options, text) => expect(formatMoney(value, options)).toBe(text))

  test.each([
    [999, '999 ₺', '999'],
    [1000, '1 B ₺', '1B'],
    [1499, '1,5 B ₺', '1B'],
    [1500, '1,5 B ₺', '2B'],
    [999_999, '1.000 B ₺', '1.000B'],
    [-12_340, '-12,3 B ₺', '-12B'],
    [1_250_000, '1,3 Mn ₺', '1,3M'],
  ])('%i where there is little room', (value, tile, tick) => {
    expect(formatCompactLira(value)).toBe(tile)
    expect(formatCompactAxisNumber(value)).toBe(tick)
  })
})
