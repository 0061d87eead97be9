/*
 * Writes the report for a range of days as plain text and offers it as a download. The summary and
 * the payment methods come first, as lines of label and value, followed by tables for platforms,
 * days and categories. The labels for methods and refunds are those of the day-end slip, and the
 * amounts go through the same formatters, so both name and write things alike.
 */
import { formatQuantity } from '@/features/payments/order'
import type { DayRange } from '@/utils/days'
import { BYTE_ORDER_MARK, writeDelimitedRow } from '@/utils/delimitedText'
import { downloadBlob } from '@/utils/files'
import { DAY_END_METHOD_LABELS, DAY_END_REVERSAL_LABELS } from './dayEnd'
import type { RestoReport } from './figures'
import {
  buildMethodRows,
  buildReversalRows,
  formatReportTl as lira,
  formatDeductionTl as paidBack,
  sumMethodRowsNet,
} from './report'

/** An empty line follows. Without rows there is no table. */
const table = (title: string, head: string[], rows: (string | number)[][]) =>
  rows.length > 0
    ? [`--- ${title} ---`, ...[head, ...rows].map(cells => writeDelimitedRow(cells.map(String), '\t')), '']
    : []

/** The report as a text file. Tabs separate the columns of its tables, so that a spreadsheet can read them. */
export function buildRestoReportText(report: RestoReport, { startDate, endDate }: DayRange): string {
  const { takings, platformBreakdown, daily, categories } = report
  const methods = buildMethodRows(takings)
  // The parts are spread into one list of lines, where an empty string gives a blank line. A table
  // without rows adds nothing, not even its title. Daily dates lose their time:
  // 2026-12-14T00:00:00 becomes 2026-12-14.
  return [
    'Restoran Raporu',
    `Tarih Araligi: ${startDate} - ${endDate}`,
    '',
    '--- OZET ---',
    `Tamamlanan Siparis: ${report.totalOrders}`,
    `Iptal Edilen Siparis: ${report.cancelledOrders}`,
    `Brut Satis: ${lira(takings.gross)}`,
    `Iptal/Iade (${takings.reversalCount} fis): ${paidBack(takings.reversal)}`,
    ...buildReversalRows(takings.reversals).map(
      ({ key, amount }) => `  ${DAY_END_REVERSAL_LABELS[key]}: ${paidBack(amount)}`,
    ),
    `Net Ciro: ${lira(takings.net)}`,
    `Ortalama Siparis: ${lira(report.averageOrderValue)}`,
    '',
    '--- ODEME DAGILIMI (net; iptal/iade dusulmus) ---',
    ...methods.map(({ key, net, gross, reversed }) => {
      // Only a method with a difference between gross and net explains it: 1.000,00 TL net comes
      // with 1.025,00 gross and -25,00 paid back.
      const before = reversed ? ` (brut ${lira(gross)}, iptal/iade ${paidBack(reversed)})` : ''
      return `${DAY_END_METHOD_LABELS[key]}: ${lira(net)}${before}`
    }),
    `Toplam (net): ${lira(sumMethodRowsNet(methods))}`,
    '',
    ...table(
      'PLATFORM KIRILIMI (rapor kirilimi; ciroya dahil degil)',
      ['Platform', 'Siparis', 'Tutar', 'Iptal/Iade'],
      platformBreakdown.map(row => [row.platformName, row.orderCount, lira(row.totalAmount), row.cancelledOrderCount]),
    ),
    ...table(
      'GUNLUK DAGILIM',
      ['Tarih', 'Siparis', 'Brut', 'Iptal/Iade', 'Net', 'Iptal'],
      daily.map(({ date, orderCount, gross, reversal, net, cancelledCount }) => [
        date.slice(0, 10),
        orderCount,
        lira(gross),
        paidBack(reversal),
        lira(net),
        cancelledCount,
      ]),
    ),
    // Without the empty line: the file ends here.
    ...table(
      'KATEGORI DAGILIMI (iptal/iade edilen fisler haric)',
      ['Kategori', 'Adet', 'Ciro'],
      categories.map(({ category, quantity, revenue }) => [category, formatQuantity(quantity), lira(revenue)]),
    ).slice(0, -1),
  ].join('\n')
}

/**
 * The byte order mark lets spreadsheets recognize UTF-8, without which Turkish letters in product
 * or category names could be garbled. It is added here, so buildRestoReportText returns the bare
 * text.
 */
export const exportRestoReportText = (report: RestoReport, range: DayRange) =>
  downloadBlob(
    new Blob([BYTE_ORDER_MARK, buildRestoReportText(report, range)], { type: 'text/plain;charset=utf-8' }),
    `restoran-rapor-${range.startDate}-${range.endDate}.txt`,
  )
