import type { OfferLinePrices, SupplierQuote, SupplierQuoteLine } from '@/services/api/quoteRequests'
import { readDelimitedText, writeDelimitedText } from '@/utils/delimitedText'
import { normalizeSearchText } from '@/utils/text'
import { type NumberStyle, parseDecimalInput } from '@/utils/typedAmounts'
import { isNumberCell } from '../requests/pastedLines'

/** The columns of an offer's file, in their order. */
const COLUMNS: readonly (readonly [header: string, value: (line: SupplierQuoteLine, index: number) => unknown])[] = [
  ['Sıra No', (_, index) => index + 1],
  ['Ürün Adı', line => line.productName],
  ['Tedarikçi Kodu', line => line.supplierProductCode],
  ['Miktar', line => line.quantity],
  ['Birim', line => line.unit],
  ['Birim Fiyat (₺)', line => line.unitPrice],
  ['EUR Kur', line => line.eurExchangeRate],
  ['USD Kur', line => line.usdExchangeRate],
  ['EUR B. Fiyat', line => line.eurUnitPrice],
  ['USD B. Fiyat', line => line.usdUnitPrice],
  ['KDV %', line => line.vatRate],
  ['Teslimat (Gün)', line => line.deliveryDays],
  ['Notlar', line => line.notes],
]

const writtenNumber = (value: number) => String(value).replace('.', ',')

/** The offer as its supplier gets it, to fill in the prices. */
export const offerFileText = ({ lines = [] }: SupplierQuote) =>
  writeDelimitedText(
    [
      COLUMNS.map(([header]) => header),
      ...lines.map((line, index) =>
        COLUMNS.map(([, cellOf]) => {
          const cell = cellOf(line, index)
          return typeof cell === 'number' ? writtenNumber(cell) : String(cell ?? '')
        }),
      ),
    ],
    'tsv',
  )

export function offerFileName({ id, supplierName }: SupplierQuote) {
  const name = supplierName
    .replace(/[^a-zA-Z0-9\sğüşöçıİĞÜŞÖÇ]/g, '')
    .trim()
    .replace(/\s+/g, '_')
  return `teklif_${name || 'teklif'}_${id.slice(0, 8)}.csv`
}

type Field = 'name' | 'price' | 'eurRate' | 'usdRate' | 'eurPrice' | 'usdPrice' | 'vat' | 'days' | 'notes' | 'other'

/** What a column's name says of it; the first rule that fits. The fields after `name` may stand anywhere. */
const HEADER_RULES: readonly (readonly [field: Field, words: readonly string[]])[] = [
  ['name', ['ürün', 'ad']],
  ['other', ['tedarikçi']],
  ['other', ['kod']],
  ['other', ['miktar']],
  ['price', ['birim', 'fiyat', '₺']],
  ['eurRate', ['eur', 'kur']],
  ['usdRate', ['usd', 'kur']],
  ['eurPrice', ['eur', 'fiyat']],
  ['usdPrice', ['usd', 'fiyat']],
  ['vat', ['kdv']],
  ['days', ['teslimat']],
  ['notes', ['not']],
]

/** Where a file without column names has them. */
const FIXED_COLUMNS: readonly Field[] = [
  'name',
  'other',
  'other',
  'other',
  'price',
  'eurRate',
  'usdRate',
  'eurPrice',
  'usdPrice',
  'vat',
  'days',
  'notes',
]

const TEMPLATE_WORDS = ['sıra', 'ürün', 'tedarikçi', 'miktar', 'birim', 'birim fiyat', 'eur kur', 'usd kur'].concat([
  'eur b',
  'usd b',
  'kdv',
  'teslimat',
  'not',
])

const lowered = (text: string) => text.toLowerCase()

const fieldOf = (header: string) =>
  HEADER_RULES.find(([, words]) => words.every(word => lowered(header).includes(word)))?.[0]

function columnsOf(header: readonly string[] | undefined): readonly (Field | undefined)[] {
  const known = header?.map(fieldOf) ?? []
  return known.filter(Boolean).length < 4 ? FIXED_COLUMNS : known
}

/**
 * A number as its field reads it. One that nobody touched is still the stored one, though it have more decimals; files
 * that were sent out earlier have it with a point.
 */
function readNumber(cell: string, stored: number | null | undefined, style?: NumberStyle) {
  if (stored && [String(stored), writtenNumber(stored)].includes(cell)) return stored
  const number = parseDecimalInput(cell, style)
  return number && !cell.startsWith('-') ? number : undefined
}

const RATE = { decimals: 4, grouping: false }
const PRECISE = { decimals: 4 }

const INVALID_TEMPLATE = 'Geçersiz şablon. Lütfen Excel Export ile indirilen dosyayı kullanın.'
const NO_ROWS = 'İçe aktarılacak geçerli satır bulunamadı. Ürün adları eşleşmiyor veya fiyat girilmemiş.'

type OfferFile = { items: OfferLinePrices[]; refusal?: undefined } | { refusal: string }

/** The prices of a file that a supplier sent back, for the lines of the offer whose product it names. */
export function parseOfferFile(text: string, lines: readonly SupplierQuoteLine[]): OfferFile {
  const [firstLine = ''] = text.trim().split('\n', 1)
  const isTemplate = TEMPLATE_WORDS.filter(word => lowered(firstLine).includes(word)).length >= 4
  if (!isTemplate && /[\t,]/.test(firstLine) && firstLine.split('\t').length < 3) return { refusal: INVALID_TEMPLATE }

  const rows = readDelimitedText(text)
  const hasHeader = /ürün|fiyat|tedarikçi/.test(lowered(firstLine)) && !rows[0]?.some(isNumberCell)
  const columns = columnsOf(hasHeader ? rows[0] : undefined)
  const seen = new Map<string, number>()
  const items = rows.slice(hasHeader ? 1 : 0).flatMap(row => {
    const cell = (field: Field) => row[columns.lastIndexOf(field)] ?? ''
    const name = normalizeSearchText(cell('name'))
    const sameName = lines.filter(({ productName }) => normalizeSearchText(productName) === name)
    // A product on two lines stands in two rows.
    const nth = seen.get(name) ?? 0
    seen.set(name, nth + 1)
    const line = sameName[Math.min(nth, sameName.length - 1)]
    const unitPrice = name && line ? readNumber(cell('price'), line.unitPrice) : undefined
    if (!line || !unitPrice) return []
    return {
      lineId: line.id,
      unitPrice,
      eurExchangeRate: readNumber(cell('eurRate'), line.eurExchangeRate, RATE),
      usdExchangeRate: readNumber(cell('usdRate'), line.usdExchangeRate, RATE),
      eurUnitPrice: readNumber(cell('eurPrice'), line.eurUnitPrice, PRECISE),
      usdUnitPrice: readNumber(cell('usdPrice'), line.usdUnitPrice, PRECISE),
      vatRate: readNumber(cell('vat'), line.vatRate, PRECISE),
      deliveryDays: readNumber(cell('days'), line.deliveryDays, { decimals: 0 }),
      notes: cell('notes') || undefined,
    }
  })
  return items.length > 0 ? { items } : { refusal: NO_ROWS }
}
