import { expect, test } from 'vitest'
import { formatLiraAmount, formatReportAmount } from './amounts'

test.each([
  [undefined, '₺0', '₺0,00'],
  [1234.5, '₺1.234,5', '₺1.234,50'],
  [1234.5678, '₺1.234,568', '₺1.234,57'],
  [1_000_000, '₺1.000.000', '₺1.000.000,00'],
  [-5, '₺-5', '₺-5,00'],
])('%s is %s in a statement and %s on an invoice', (lira, report, invoice) =>
  expect([formatReportAmount(lira), formatLiraAmount(lira)]).toEqual([report, invoice]),
)
