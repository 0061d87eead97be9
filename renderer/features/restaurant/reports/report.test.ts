/*
 * Tests the way from a raw server answer to the figures, rows and texts made of it, without
 * rendering a screen. Answers go through normalizeRestoReport or readDashboard first, so the
 * handling of gaps, texts and older field names is tested together with what is built on it. The
 * slip of a day and the text export share the same totals, payments and reversals, and so must
 * arrive at the same amounts.
 */
import { expect, test } from 'vitest'
import { buildDayEndLines } from './dayEnd'
import { normalizeRestoReport, readDashboard } from './figures'
import { buildMethodRows, buildReversalRows, formatDeductionTl, methodSharePercent, sumMethodRowsNet } from './report'
import { buildRestoReportText } from './reportText'

// Only undefined counts as a gap. In the third case null is a value that becomes 0, so
// totalRevenue isn't used. In the second, gross is derived: 80.1 + 20.2 = 100.3. A text with a
// decimal point is read as a number, one with a comma gives 0.
test.each([
  ['all there', { netRevenue: 80, grossRevenue: 100, reversalAmount: 20 }, { net: 80, gross: 100, reversal: 20 }],
  ['an older server', { totalRevenue: 80.1, reversalAmount: 20.2 }, { net: 80.1, gross: 100.3, reversal: 20.2 }],
  ['null is no gap', { netRevenue: null, totalRevenue: 80, grossRevenue: null }, { net: 0, gross: 0, reversal: 0 }],
  ['texts', { netRevenue: '150.75', grossRevenue: '150,75' }, { net: 150.75, gross: 0 }],
  ['nothing', undefined, { net: 0, gross: 0, reversal: 0, reversalCount: 0 }],
])('revenue is read from %s', (_, totals, expected) => {
  // The same fields are called totals in a report and summary in a dashboard, and both must be
  // read alike.
  expect(normalizeRestoReport({ totals }).takings).toMatchObject(expected)
  expect(readDashboard({ summary: totals }).takings).toMatchObject(expected)
})

// A known key wins over the name. "Cash" with a capital isn't a known key, so there the name
// decides. "Cari" must match as a whole, whereas "kart", "havale" and "eft" may be part of a
// longer name.
test.each([
  [{ key: 'card', method: 'Nakit' }, 'card'],
  [{ key: 'Cash', method: 'Kredi Kartı' }, 'card'],
  [{ method: 'Havale/EFT' }, 'transfer'],
  [{ method: 'EFT' }, 'transfer'],
  [{ method: 'NAKİT' }, 'cash'],
  [{ method: 'Cari' }, 'cari'],
  [{ method: 'Cari Hesap' }, undefined],
  [{ method: 5 }, undefined],
])('the payment %o counts as %s', (payment, method) => {
  // The second payment has no gross, so its total counts instead: 10.1 + 20.2 = 30.3 net and 30 +
  // 20.2 = 50.2 gross. The null entry must add nothing.
  const { payments, grossPayments } = normalizeRestoReport({
    paymentSummary: [{ ...payment, total: 10.1, gross: 30 }, { ...payment, total: 20.2 }, null],
  }).takings
  // Without a method nothing is spread in, and all four amounts stay 0.
  const amounts = (amount: number) => ({ cash: 0, card: 0, transfer: 0, cari: 0, ...(method && { [method]: amount }) })
  expect(payments).toEqual(amounts(30.3))
  expect(grossPayments).toEqual(amounts(50.2))
})

test('shares leave out a method that more was paid back from than taken in', () => {
  const payments = { cash: 100, card: 300, transfer: -50, cari: 0 }
  const rows = buildMethodRows({ payments, grossPayments: { ...payments, card: 320.1 } })
  // The -50 is left out of the whole, so 100 and 300 are shares of 400. The sum of the rows still
  // counts it: 100 + 300 - 50 = 350.
  expect(rows.map(({ net }) => methodSharePercent(net, rows))).toEqual([25, 75, 0, 0])
  expect(rows.map(({ reversed }) => reversed)).toEqual([0, 20.1, 0, 0])
  expect(sumMethodRowsNet(rows)).toBe(350)
  // An answer without figures has a whole of 0, and the shares must be 0 rather than NaN.
  const empty = buildMethodRows(readDashboard('').takings)
  expect(empty.map(({ net }) => methodSharePercent(net, empty))).toEqual([0, 0, 0, 0])
})

/**
 * The accounts that are missing here, cash and onAccount, count as 0 and get no line in the
 * expected texts.
 */
const reversalSummary = { count: 2, amount: 25, bank: 20, unmatched: 5 }
/**
 * There is no grossRevenue, so the expected gross is 1234.5 + 25 = 1259.5.
 */
const totals = {
  totalOrders: 12,
  completedOrders: 9,
  cancelledOrders: 2,
  activeOrders: 1,
  averageOrderValue: 111.11,
  netRevenue: 1234.5,
  reversalAmount: 25,
  reversalCount: 2,
}
const payments = { cash: 234.5, card: 1000 }

test('the printout of a day says what the screen says', () => {
  const day = {
    summary: totals,
    payments,
    reversalSummary,
    openOrders: { count: 3, totalAmount: 90, carriedOverCount: 1 },
  }
  // Keeps just the lines with a value. Titles, headings, notes and separators aren't compared.
  const written = (answer: object) =>
    buildDayEndLines(readDashboard(answer), '2026-12-23').flatMap(line =>
      'value' in line ? [`${line.label}: ${line.value}`] : [],
    )
  expect(written(day)).toEqual([
    'Toplam Siparis: 12',
    'Tamamlanan: 9',
    'Iptal: 2',
    'Acik (bu gun acilan): 1',
    'Brut Satis: 1.259,50 TL',
    'Iptal/Iade (2 fis): -25,00 TL',
    'Banka: -20,00 TL',
    'Eslesmeyen: -5,00 TL',
    'NET CIRO: 1.234,50 TL',
    'Ort. Siparis: 111,11 TL',
    'Nakit: 234,50 TL',
    'Kart: 1.000,00 TL',
    'Havale: 0,00 TL',
    'Cari: 0,00 TL',
    'TOPLAM (net): 1.234,50 TL',
    'Acik Adisyon (su an): 3',
    'Bekleyen tutar: 90,00 TL',
    'Onceki gunlerden: 1',
  ])
  // The missing count is read as 0, which must suppress the two indented rows.
  const nothingOpen = written({ ...day, openOrders: { totalAmount: 90, carriedOverCount: 1 } })
  expect(nothingOpen.at(-1)).toBe('Acik Adisyon (su an): 0')
})

test('a deduction below zero is listed, but never shown as a gain', () => {
  const { reversals } = readDashboard({}).takings
  expect(buildReversalRows({ ...reversals, cash: -5 })).toMatchObject([{ key: 'cash', amount: -5 }])
  expect(formatDeductionTl(-5)).toBe('0,00 TL')
})

test('a report becomes a text with tabs between the columns', () => {
  const answer = {
    totals,
    payments,
    grossPayments: { ...payments, card: 1025 },
    reversalSummary,
    dailyBreakdown: [
      { date: '2026-12-14T00:00:00', orderCount: 9, cancelledCount: 1, revenue: 100, reversalAmount: 25 },
    ],
    categoryBreakdown: [
      { categoryName: 'Izgaralar', quantity: 25.375, revenue: 300 },
      { categoryName: '=1+1', quantity: 1, revenue: 5 },
    ],
  }
  const range = { startDate: '2026-12-14', endDate: '2026-12-21' }
  // The day's gross is derived as 100 + 25 = 125, and its date is cut to ten characters. The
  // apostrophe before =1+1 keeps a spreadsheet from taking the name for a formula. Without
  // platforms in the answer their table is left out, title included.
  expect(buildRestoReportText(normalizeRestoReport(answer), range)).toBe(`Restoran Raporu
Tarih Araligi: 2026-12-14 - 2026-12-21

--- OZET ---
Tamamlanan Siparis: 12
Iptal Edilen Siparis: 2
Brut Satis: 1.259,50 TL
Iptal/Iade (2 fis): -25,00 TL
  Banka: -20,00 TL
  Eslesmeyen: -5,00 TL
Net Ciro: 1.234,50 TL
Ortalama Siparis: 111,11 TL

--- ODEME DAGILIMI (net; iptal/iade dusulmus) ---
Nakit: 234,50 TL
Kart: 1.000,00 TL (brut 1.025,00 TL, iptal/iade -25,00 TL)
Havale: 0,00 TL
Cari: 0,00 TL
Toplam (net): 1.234,50 TL

--- GUNLUK DAGILIM ---
Tarih\tSiparis\tBrut\tIptal/Iade\tNet\tIptal
2026-12-14\t9\t125,00 TL\t-25,00 TL\t100,00 TL\t1

--- KATEGORI DAGILIMI (iptal/iade edilen fisler haric) ---
Kategori\tAdet\tCiro
Izgaralar\t25,375\t300,00 TL
'=1+1\t1\t5,00 TL`)
})
