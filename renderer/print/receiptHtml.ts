import { safeText } from '@bridge/safeText'
import { formatTime } from '@/utils/dates'
import { readNumber } from '@/utils/numbers'
import { escapeHtml } from '@/utils/text'
import type { PrintDocument, PrintItem } from './documents'

// The page in which a system printer gets a document that the host doesn't lay out itself.

export const RECEIPT_FONT_FAMILIES = {
  monospace: { label: 'Sabit Genişlik (Varsayılan)', css: 'monospace' },
  sans: { label: 'Düz (Arial)', css: 'Arial, Helvetica, sans-serif' },
  serif: { label: 'Tırnaklı (Georgia)', css: "Georgia, 'Times New Roman', serif" },
  condensed: { label: 'Dar (Arial Narrow)', css: "'Arial Narrow', 'Liberation Sans Narrow', Arial, sans-serif" },
}

export const DEFAULT_RECEIPT_FONT_SIZE_PX = 13
export const MIN_RECEIPT_FONT_SIZE_PX = 8
export const MAX_RECEIPT_FONT_SIZE_PX = 30

export function clampReceiptFontSize(value: unknown): number {
  const size = readNumber(value) ?? 0
  if (size <= 0) return DEFAULT_RECEIPT_FONT_SIZE_PX
  return Math.min(Math.max(Math.round(size), MIN_RECEIPT_FONT_SIZE_PX), MAX_RECEIPT_FONT_SIZE_PX)
}

/** As the restaurant's settings hold it. */
export interface ReceiptFont {
  fontFamily?: string
  fontSizePx?: number
  bold?: boolean
}

type ReceiptFontFamily = keyof typeof RECEIPT_FONT_FAMILIES

const isFontFamily = (key: string): key is ReceiptFontFamily => Object.hasOwn(RECEIPT_FONT_FAMILIES, key)

export function normalizeReceiptFontFamily(family = ''): ReceiptFontFamily {
  const key = family.trim().toLowerCase()
  return isFontFamily(key) ? key : 'monospace'
}

function styleSheet(widthMm: number, font: ReceiptFont) {
  const basePx = clampReceiptFontSize(font.fontSizePx)
  // Sizes are told for the default: the whole page grows and shrinks with the chosen one.
  const size = (px: number) => `font-size: ${Math.round((basePx * px) / DEFAULT_RECEIPT_FONT_SIZE_PX)}px`
  return `
@page { size: ${widthMm}mm auto; margin: 0 }
* { box-sizing: border-box }
body { width: ${widthMm}mm; margin: 0; padding: 3mm; overflow-wrap: anywhere; font-family: ${RECEIPT_FONT_FAMILIES[normalizeReceiptFontFamily(font.fontFamily)].css}; ${size(13)}${font.bold === true ? '; font-weight: bold' : ''} }
h1 { margin: 0 0 6px; padding-bottom: 6px; border-bottom: 2px solid; text-align: center; ${size(18)} }
.table { margin: 6px 0; text-align: center; font-weight: bold; color: red; ${size(20)} }
.order { font-weight: bold; ${size(13)} }
.small { ${size(12)} }
.row { display: flex; justify-content: space-between; gap: 8px; padding: 3px 0 }
.item { border-bottom: 1px dotted #bbb }
.detail { margin-left: 12px; ${size(11)} }
/* What guests typed goes on indented: at the edge it would read like a dish of its own. */
.order, .small:not(.row), .detail, .order-note { padding-left: 12px; text-indent: -12px }
.removed { color: red }
.extra { color: green }
.note { color: #b45309; font-style: italic }
.amount { font-weight: bold; white-space: nowrap }
.total { margin-top: 6px; padding-top: 6px; border-top: 2px solid; text-align: right; font-weight: bold; ${size(16)} }
.order-note { margin-top: 6px; padding-top: 6px; border-top: 1px dashed #bbb; ${size(12)} }`
}

const text = (value: string | number | undefined) => escapeHtml(safeText(value))
const lira = (amount: number | undefined) => `${(amount ?? 0).toFixed(2)} TL`
const div = (className: string, html: string) => `<div class="${className}">${html}</div>\n`
/** A line that is left out without a value. */
const line = (className: string, label: string, value: string | undefined) =>
  value ? div(className, label + text(value)) : ''
const row = (className: string, left: string, right: string) =>
  div(`row ${className}`, `<div>${left}</div><div class="amount">${right}</div>`)

function headingOf({ type, platform, storeName }: PrintDocument) {
  if (type === 'kitchen') return 'MUTFAK SIPARISI'
  return type === 'courier' ? platform || storeName || 'KURYE SIPARISI' : storeName || 'FIS'
}

function itemRow({ quantity, name, ingredients = [], note, total }: PrintItem, isCourier: boolean) {
  const details = ingredients.map(({ name, isRemoved }) =>
    isRemoved ? line('detail removed', '(-) ', name) : line('detail extra', '(+) ', name),
  )
  // A courier's receipt has one note for the whole order, at its end.
  const noteLine = isCourier ? '' : line('detail note', 'NOT: ', note)
  return row('item', `<b>${text(quantity)}x</b> ${text(name)}${details.join('')}${noteLine}`, lira(total))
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
  isCourier && document.subTotal !== undefined && row('', 'Ara Toplam', lira(document.subTotal)),
  div('total', `TOPLAM: ${lira(document.totalAmount)}`),
  ...payments.map(({ label, amount }, index) => row('small', `${index + 1}) ${text(label)}`, lira(amount))),
  isCourier && line('order-note note', 'NOT: ', document.note),
]
  .filter(Boolean)
  .join('')}</body>
</html>`
}
