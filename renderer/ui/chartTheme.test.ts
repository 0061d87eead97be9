/*
 * Checks the texts of the chart tooltips, including those for a missing value and for `NaN`.
 */
import { expect, test } from 'vitest'
import { moneyTooltip, moneyTooltipAs, percentTooltipAs, unitTooltipAs } from './chartTheme'

// The formatters run while this table is built, before the first test.
test.each([
  [moneyTooltip(undefined), ['0,00 ₺', '']],
  [moneyTooltip('12.5', 'Kart'), ['12,50 ₺', 'Kart']],
  [moneyTooltipAs('Stok değeri')(3), ['3,00 ₺', 'Stok değeri']],
  [percentTooltipAs('Doluluk')(Number.NaN), ['%0', 'Doluluk']],
  [unitTooltipAs('dosya', 'Açılan')(12), ['12 dosya', 'Açılan']],
])('a tooltip says %j', (texts, expected) => {
  expect(texts).toEqual(expected)
})
