import { amountHtml, paperStyle, type ReceiptFont, receiptType } from '@bridge/receiptPage'
import { safeText } from '@bridge/safeText'
import { formatTime } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { escapeHtml } from '@/utils/text'
import type { PrintDocument, PrintItem } from './documents'

// The page of a document for system printers, when the host doesn't make the layout itself.

function styleSheet(paperWidthMm: number, font: ReceiptFont) {
  const { family, scale, weight } = receiptType(font)
  const size = (px: number) => `font-size: ${Math.round(px * scale)}px`
  return `${paperStyle(paperWidthMm)}
body { padding: 3mm 0; overflow-wrap: anywhere; font-family: ${family}; font-weight: ${weight}; ${size(13)} }
h1 { margin: 0 0 6px; padding-bottom: 6px; border-bottom: 2px solid; text-align: center; ${size(18)} }
.table { margin: 6px 0; text-align: center; font-weight: bold; color: red; ${size(20)} }
.order { font-weight: bold; ${size(13)} }
.small { ${size(12)} }
.row { padding-block: 3px }
.item { border-bottom: 1px dotted #bbb }
.part { margin-left: 12px }
.detail { clear: right; margin-left: 12px; ${size(11)} }
/* What guests typed goes on indented: at the edge it would read like a dish of its own. */
.order, .small:not(.row), .detail, .order-note { padding-left: 12px; text-indent: -12px }
.removed { color: red }
.extra { color: green }
.note { color: #b45309; font-style: italic }
.amount { font-weight: bold }
.notice { margin-top: 6px; text-align: center; font-weight: bold; ${size(16)} }
.total { margin-top: 6px; padding-top: 6px; border-top: 2px solid; text-align: right; font-weight: bold; ${size(16)} }
.order-note { margin-top: 6px; padding-top: 6px; border-top: 1px dashed #bbb; ${size(12)} }`
}

const text = (value: string | number | undefined) => escapeHtml(safeText(value))
const lira = (amount: number | undefined) => amountHtml(formatMoney(amount, { unit: 'TL' }))
const div = (className: string, html: string) => `<div class="${className}">${html}</div>\n`
/** Empty when there is no value. */
const line = (className: string, label: string, value: string | undefined) =>
  value ? div(className, label + text(value)) : ''
const row = (className: string, name: string, amount: number | undefined) =>
  div(`row ${className}`, name + lira(amount))

function headingOf({ type, platform, storeName }: PrintDocument) {
  if (type === 'kitchen') return 'MUTFAK SIPARISI'
  return type === 'courier' ? platform || storeName || 'KURYE SIPARISI' : storeName || 'FIS'
}

function itemRow({ quantity, name, ingredients = [], note, total, isPart }: PrintItem, isCourier: boolean) {
  const details = ingredients.map(({ name, isRemoved }) =>
    isRemoved ? line('detail removed', '(-) ', name) : line('detail extra', '(+) ', name),
  )
  // A courier's receipt has one note for the whole order, at its end.
  const noteLine = isCourier ? '' : line('detail note', 'NOT: ', note)
  const title = `<b>${formatNumber(quantity, [0, 3])}x</b> ${text(name)}`
  return div(
    isPart ? 'row item part' : 'row item',
    [title, !isPart && lira(total), ...details, noteLine].filter(Boolean).join(''),
  )
}

export function buildReceiptHtml(document: PrintDocument, paperWidthMm: number, font: ReceiptFont = {}): string {
  const isCourier = document.type === 'courier'
  const heading = text(headingOf(document))
  const payments = (!isCourier && document.payments) || []
  return `<!doctype html>
<html lang="tr">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; style-src 'unsafe-inline'; img-src data:">
<title>${heading}</title>
<style>${styleSheet(paperWidthMm, font)}
</style>
</head>
<body>
<h1>${heading}</h1>
${[
  line('table', 'MASA: ', document.tableNo),
  isCourier && line('order', 'Siparis #', document.orderNo || document.documentNo),
  isCourier && line('small', 'Musteri: ', document.customerName),
  !isCourier && div('small', `Fis No: ${text(document.documentNo)}`),
  line('small', 'Tarih: ', document.date || formatTime(new Date(), 'dd.MM.yyyy HH:mm:ss')),
  line('small', 'Personel: ', document.staffName),
  line('small', 'Odeme: ', document.paymentMethod),
  ...document.items.map(item => itemRow(item, isCourier)),
  ...(document.sums ?? []).map(({ label, amount }) => row('', text(label), amount)),
  line('notice', '', document.notice),
  div('total', `TOPLAM: ${lira(document.totalAmount)}`),
  ...payments.map(({ label, amount }, index) => row('small', `${index + 1}) ${text(label)}`, amount)),
  isCourier && line('order-note note', 'NOT: ', document.note),
]
  .filter(Boolean)
  .join('')}</body>
</html>`
}
