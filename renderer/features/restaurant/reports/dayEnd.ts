/*
 * Builds the slip for the end of a day and prints it. The figures of the day first become a flat
 * list of typed lines, then each line becomes one HTML element, and the joined elements go to
 * printHtml as a complete page with its own style. Amounts are already formatted texts when the
 * lines are built, so the rendering step only escapes labels and places things. The two label
 * tables also serve the text export of a report.
 */
import { amountHtml, paperStyle } from '@bridge/receiptPage'
import { APP_TITLE } from '@/utils/build'
import { formatIsoDateDotted } from '@/utils/days'
import { printHtml } from '@/utils/printHtml'
import { escapeHtml } from '@/utils/text'
import type { RestoDashboard } from './figures'
import { buildMethodRows, buildReversalRows, formatDeductionTl, formatReportTl, sumMethodRowsNet } from './report'

// The fixed texts have no Turkish letters: receipt printers differ in how they print them.

export const DAY_END_METHOD_LABELS = { cash: 'Nakit', card: 'Kart', transfer: 'Havale', cari: 'Cari' }
/**
 * Has a label for each key that buildReversalRows can return. That function's own labels aren't
 * printed, since one of them has Turkish letters.
 */
export const DAY_END_REVERSAL_LABELS = {
  cash: 'Nakit (kasadan)',
  bank: 'Banka',
  onAccount: 'Cari',
  unmatched: 'Eslesmeyen',
}
const DAY_END_NOTES = [
  'Para tutarlari tahsilat anina gore (kasa ile ayni).',
  'Kasadan yapilan odemeler (kurye, gider) dusulmez.',
  'Siparis sayilari ve ortalama: siparisin acildigi gune gore.',
  'Gun: 00:00 - 24:00 (Turkiye saati).',
]

/**
 * The kind picks the element in renderDayEndLineHtml and, except for separator and title, is also
 * its CSS class. A new kind that should look different needs a rule in STYLE too.
 */
type DayEndLine =
  | { kind: 'separator' }
  | { kind: 'title' | 'center' | 'heading' | 'note'; label: string }
  | { kind: 'row' | 'total'; label: string; value: string; indent?: boolean }

const SEPARATOR: DayEndLine = { kind: 'separator' }
const row = (label: string, value: string | number, indent?: boolean): DayEndLine => ({
  kind: 'row',
  label,
  value: String(value),
  indent,
})
const indented = (label: string, value: string | number) => row(label, value, true)

/**
 * Accounts without refunds get no row, but the four payment methods are listed even at 0. NET CIRO
 * is the net revenue that was read, while TOPLAM is added up from the method rows, so the two
 * differ when the payments don't add up to the revenue.
 */
export function buildDayEndLines(day: RestoDashboard, date: string): DayEndLine[] {
  const { takings, openOrders } = day
  const methods = buildMethodRows(takings)
  return [
    { kind: 'title', label: 'GUN SONU RAPORU' },
    { kind: 'center', label: formatIsoDateDotted(date, '') },
    SEPARATOR,
    row('Toplam Siparis', day.totalOrders),
    row('Tamamlanan', day.completedOrders),
    row('Iptal', day.cancelledOrders),
    row('Acik (bu gun acilan)', day.activeOrders),
    SEPARATOR,
    row('Brut Satis', formatReportTl(takings.gross)),
    row(`Iptal/Iade (${takings.reversalCount} fis)`, formatDeductionTl(takings.reversal)),
    ...buildReversalRows(takings.reversals).map(({ key, amount }) =>
      indented(DAY_END_REVERSAL_LABELS[key], formatDeductionTl(amount)),
    ),
    { kind: 'total', label: 'NET CIRO', value: formatReportTl(takings.net) },
    row('Ort. Siparis', formatReportTl(day.averageOrderValue)),
    SEPARATOR,
    { kind: 'heading', label: 'ODEME DAGILIMI (net)' },
    ...methods.map(({ key, net }) => row(DAY_END_METHOD_LABELS[key], formatReportTl(net))),
    { kind: 'total', label: 'TOPLAM (net)', value: formatReportTl(sumMethodRowsNet(methods)) },
    SEPARATOR,
    row('Acik Adisyon (su an)', openOrders.count),
    ...openOrderLines(openOrders),
    SEPARATOR,
    ...DAY_END_NOTES.map((label): DayEndLine => ({ kind: 'note', label })),
    { kind: 'center', label: `${APP_TITLE} - Gun Sonu Raporu` },
  ]
}

function openOrderLines({ count, remainingAmount, carriedOverCount }: RestoDashboard['openOrders']): DayEndLine[] {
  // Without open checks no amount is printed, even if the figures hold one: count 0 with 90 lira
  // remaining adds nothing here.
  if (count <= 0) return []
  const waiting = indented('Bekleyen tutar', formatReportTl(remainingAmount))
  return carriedOverCount > 0 ? [waiting, indented('Onceki gunlerden', carriedOverCount)] : [waiting]
}

function renderDayEndLineHtml(line: DayEndLine): string {
  // Has to come first, because a separator has no label to escape.
  if (line.kind === 'separator') return '<hr>'
  const label = escapeHtml(line.label)
  if (line.kind === 'title') return `<h2>${label}</h2>`
  // A total keeps the layout of a row and gets a second class that makes it larger and bold.
  if (line.kind === 'row' || line.kind === 'total') {
    // HTML would drop ordinary spaces at the start of the line.
    const indent = line.indent ? '&nbsp;&nbsp;' : ''
    return `<div class="row ${line.kind}">${indent}${label}${amountHtml(line.value)}</div>`
  }
  return `<p class="${line.kind}">${label}</p>`
}

/** Takes the paper's width from the printed page, because the user chooses the printer only in the print dialog. */
const STYLE = `${paperStyle(80)}
  @media (width < 70mm) {${paperStyle(58)} }
  body { font: 12px monospace; padding: 5px 0 }
  h2 { font-size: 14px; text-align: center; margin: 0 0 4px }
  hr { border: 0; border-top: 1px dashed #000; margin: 8px 0 }
  .row { padding-block: 2px }
  .total { font-size: 14px; font-weight: bold }
  .center { text-align: center }
  .heading { margin: 0 0 4px }
  .note { font-size: 10px; margin: 2px 0 }`

/**
 * The title doesn't pass through renderDayEndLineHtml, so the date is escaped here.
 */
export function printDayEndReport(day: RestoDashboard, date: string) {
  const lines = buildDayEndLines(day, date).map(renderDayEndLineHtml).join('')
  const title = `Gun Sonu Raporu - ${escapeHtml(date)}`
  printHtml(
    `<!doctype html><html lang="tr"><head><meta charset="utf-8"><title>${title}</title><style>${STYLE}</style></head><body>${lines}</body></html>`,
    { width: 400, height: 600 },
  )
}
