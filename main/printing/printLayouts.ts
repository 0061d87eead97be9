import { escapeHtml } from '@bridge/markup'
import type { PrintDocument, PrintDocumentItem } from '@bridge/printing'
import { safeText } from '@bridge/safeText'
import { type Untrusted, untrusted } from '../untrusted'

/**
 * The printed face of the program. Every layout is ESC/POS text; operating system printers get the same characters
 * without the commands, as a page.
 */

const COMMANDS = {
  INIT: '\x1B@',
  BOLD_ON: '\x1BE\x01',
  BOLD_OFF: '\x1BE\x00',
  ALIGN_CENTER: '\x1Ba\x01',
  ALIGN_LEFT: '\x1Ba\x00',
  FONT_SIZE_NORMAL: '\x1D!\x00',
  FONT_SIZE_DOUBLE: '\x1D!\x11',
  /** Leaves the width of a line as it is. */
  FONT_SIZE_DOUBLE_HEIGHT: '\x1D!\x01',
  PARTIAL_CUT: '\x1DV\x01',
}
const {
  INIT,
  BOLD_ON,
  BOLD_OFF,
  ALIGN_CENTER,
  ALIGN_LEFT,
  FONT_SIZE_NORMAL,
  FONT_SIZE_DOUBLE,
  FONT_SIZE_DOUBLE_HEIGHT,
  PARTIAL_CUT,
} = COMMANDS

const withoutCommands = (text: string) =>
  Object.values(COMMANDS).reduce((rest, command) => rest.replaceAll(command, ''), text)

/** An empty text, a zero and an absent value leave their line out. */
function optional(value: unknown, show: (text: string) => string) {
  const text = value ? safeText(value) : ''
  return text && show(text)
}

const charactersPerLine = (paperWidth: unknown) => (paperWidth === 80 ? 48 : 32)

/** How many characters a text takes on paper: some printers write € as EUR. */
export type PrintedLength = (text: string) => number
const ownLength: PrintedLength = text => text.length

interface Paper {
  /** In characters. */
  width: number
  lengthOf: PrintedLength
}

const line = (text: string) => `${text}\n`
const largeLine = (text: string) => FONT_SIZE_DOUBLE + line(text) + FONT_SIZE_NORMAL
const END = `\n\n\n${PARTIAL_CUT}`

/** Pushes the two parts to the paper's edges. */
const filledLine = (left: string, right: string, width: number) =>
  line(left + ' '.repeat(Math.max(1, width - left.length - right.length)) + right)

/**
 * For what guests typed: broken here, and indented from the second line on. Where the paper breaks a line, the rest of it
 * reads like a dish of its own.
 */
function guestLines(label: string, text: string, { width, lengthOf }: Paper) {
  const lines: string[] = []
  let last = ''
  for (const character of text) {
    last += character
    if (lengthOf(label + last) <= width) continue
    const blank = last.lastIndexOf(' ')
    const end = blank > 0 ? blank : last.length - character.length
    lines.push(last.slice(0, end))
    last = last.slice(end).trimStart()
  }
  return line(label + [...lines, last].join(`\n${' '.repeat(label.length)}`))
}

const lira = (amount: number) => `${amount.toFixed(2)} TL`

type Item = Untrusted<PrintDocumentItem>

function itemsOf({ items }: Untrusted<PrintDocument>): Item[] {
  if (!Array.isArray(items)) throw new Error('Yazdirilacak belgede urun listesi yok')
  return items.map(untrusted<PrintDocumentItem>)
}

function requiredAmount(amount: unknown) {
  if (typeof amount !== 'number' || !Number.isFinite(amount)) throw new Error('Yazdirilacak fiste tutar eksik')
  return lira(amount)
}

const itemTitle = ({ quantity, name }: Item) => `${safeText(quantity)}x ${safeText(name)}`

function itemDetails({ ingredients, note }: Item, paper: Paper) {
  const lines = (Array.isArray(ingredients) ? ingredients : []).map(ingredient => {
    const { name, isRemoved } = untrusted<{ name: string; isRemoved: boolean }>(ingredient)
    return line(`  ${isRemoved === true ? '(-)' : '(+)'} ${safeText(name)}`)
  })
  return lines.join('') + optional(note, text => guestLines('  NOT: ', text, paper))
}

export function formatKitchenOrder(document: Untrusted<PrintDocument>, paperWidth: unknown, lengthOf = ownLength) {
  const width = charactersPerLine(paperWidth)
  const paper = { width, lengthOf }
  const items = itemsOf(document)
  const total = items.reduce((sum, { quantity }) => sum + (typeof quantity === 'number' ? quantity : 0), 0)
  return [
    INIT + ALIGN_CENTER,
    largeLine('MUTFAK SIPARISI'),
    line('='.repeat(width)),
    optional(document.tableNo, table => largeLine(`MASA: ${table}`)),
    ALIGN_LEFT,
    guestLines('Siparis No: ', safeText(document.documentNo), paper),
    line(`Tarih: ${safeText(document.date)}`),
    optional(document.staffName, name => line(`Garson: ${name}`)),
    line('-'.repeat(width)),
    ...items.map(item => BOLD_ON + line(itemTitle(item)) + BOLD_OFF + itemDetails(item, paper)),
    line('-'.repeat(width)),
    ALIGN_CENTER,
    // Sums of weighed goods would show their binary remainders.
    line(`Toplam: ${Number(total.toFixed(3))} urun`),
    END,
  ].join('')
}

export function formatReceipt(document: Untrusted<PrintDocument>, paperWidth: unknown, lengthOf = ownLength) {
  const width = charactersPerLine(paperWidth)
  const paper = { width, lengthOf }
  return [
    INIT + ALIGN_CENTER,
    optional(document.storeName, largeLine),
    line('='.repeat(width)),
    ALIGN_LEFT,
    // A courier order's number names the customer.
    guestLines('Fis No: ', safeText(document.documentNo), paper),
    line(`Tarih: ${safeText(document.date)}`),
    optional(document.tableNo, table => line(`Masa: ${table}`)),
    optional(document.staffName, name => line(`Personel: ${name}`)),
    line('-'.repeat(width)),
    ...itemsOf(document).map(
      item => filledLine(itemTitle(item), requiredAmount(item.total), width) + itemDetails(item, paper),
    ),
    line('-'.repeat(width)),
    BOLD_ON + FONT_SIZE_DOUBLE_HEIGHT,
    filledLine('TOPLAM:', requiredAmount(document.totalAmount), width),
    FONT_SIZE_NORMAL + BOLD_OFF,
    optional(document.paymentMethod, method => line(`Odeme: ${method}`)),
    ...paymentLines(document.payments, width),
    line('-'.repeat(width)),
    ALIGN_CENTER,
    line('Tesekkur ederiz!'),
    END,
  ].join('')
}

function paymentLines(payments: unknown, width: number) {
  return (Array.isArray(payments) ? payments : [])
    .map(untrusted<{ label: string; amount: number }>)
    .filter(({ label }) => typeof label === 'string' || typeof label === 'number')
    .map(({ label, amount }, index) => {
      const paid = typeof amount === 'number' || typeof amount === 'string' ? Number(amount) : 0
      return filledLine(`${index + 1}) ${safeText(label)}`, lira(Number.isFinite(paid) ? paid : 0), width)
    })
}

export const formatDocument = (document: Untrusted<PrintDocument>, paperWidth: unknown, lengthOf?: PrintedLength) =>
  (document.type === 'kitchen' ? formatKitchenOrder : formatReceipt)(document, paperWidth, lengthOf)

function wrapPlainTextAsHtml(text: string, paperWidth: unknown, title: string): string {
  // A full line of characters, each 0.6 of the font size wide, fills the paper between margins of 2 mm. The block's
  // least width keeps that line whole where a font's characters are a little wider.
  const { widthMm, fontMm, characters } =
    paperWidth === 58 ? { widthMm: 58, fontMm: 2.813, characters: 32 } : { widthMm: 80, fontMm: 2.639, characters: 48 }
  const lines = text
    .trimEnd()
    .split('\n')
    .map(line => `<div>${escapeHtml(line)}</div>`)
  return `<!doctype html>
<html lang="tr">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; style-src 'unsafe-inline'">
<title>${escapeHtml(title)}</title>
<style>
@page { margin: 0 }
* { box-sizing: border-box }
html, body { margin: 0 }
body { width: ${widthMm}mm; padding: 2mm; background: #fff; color: #000 }
pre { margin: 0; min-width: ${characters + 0.1}ch; white-space: pre-wrap; overflow-wrap: anywhere }
pre { font: ${fontMm}mm/1.25 'Courier New', Courier, monospace }
/* What the page itself has to break stays indented. */
div { padding-left: 7ch; text-indent: -7ch }
@media print { html, body { width: ${widthMm}mm } }
</style>
</head>
<body><pre>${lines.join('')}</pre></body>
</html>`
}

/** The page in which an operating system printer gets a receipt or a kitchen order. */
export function buildOsPrinterHtml(document: Untrusted<PrintDocument>, paperWidth: unknown): string {
  const title = document.type === 'kitchen' ? 'MUTFAK SIPARISI' : safeText(document.storeName) || 'FIS'
  return wrapPlainTextAsHtml(withoutCommands(formatDocument(document, paperWidth)), paperWidth, title)
}

const now = () => new Date().toLocaleString('tr-TR')

/** The first thing that a new printer prints: `lines` say by which road it was reached. */
export const formatTestPage = (...lines: string[]) =>
  [INIT + ALIGN_CENTER + BOLD_ON, line('YAZICI TESTI'), BOLD_OFF + ALIGN_LEFT, ...lines.map(line), now(), END].join('')

export function buildTestPageHtml(paperWidth: unknown, deviceName: string): string {
  const width = charactersPerLine(paperWidth)
  const title = 'YAZICI TESTI'
  const lines = [
    title.padStart(Math.floor((width + title.length) / 2)),
    '='.repeat(width),
    'Baglanti basarili!',
    `Sistem yazicisi: ${safeText(deviceName)}`,
    now(),
    '-'.repeat(width),
  ]
  return wrapPlainTextAsHtml(lines.join('\n'), paperWidth, 'Yazici Testi')
}
