import type { Product } from '@/services/api/products'
import type { QuoteRequest, QuoteRequestInput } from '@/services/api/quoteRequests'
import { readDelimitedText } from '@/utils/delimitedText'
import { firstNames, normalizeSearchText } from '@/utils/text'
import { parseDecimalInput } from '@/utils/typedAmounts'

/** A line of the request's form. Without a product it can't be sent. */
export interface RequestDraftLine {
  key: number
  productId: string
  /** For a pasted row with an unknown product, the pasted text. */
  productName: string
  quantity: number
  unit: string
  description: string
}

const STANDARD_UNIT = 'Adet'

let lastKey = 0

export const newRequestLine = (details: Partial<RequestDraftLine> = {}): RequestDraftLine => ({
  productId: '',
  productName: '',
  quantity: 1,
  unit: STANDARD_UNIT,
  description: '',
  ...details,
  key: ++lastKey,
})

export const toDraftLines = ({ lines = [] }: QuoteRequest): readonly RequestDraftLine[] =>
  lines.map(({ productId, productName, quantity, unit, description }) =>
    newRequestLine({ productId, productName, quantity, unit, description: description ?? '' }),
  )

export const toRequestLines = (lines: readonly RequestDraftLine[]): QuoteRequestInput['lines'] =>
  lines.map(({ productId, quantity, unit, description }) => ({
    productId,
    quantity,
    unit,
    description: description || undefined,
  }))

const productDetails = ({ id, name, unit }: Product) => ({
  productId: id,
  productName: name,
  unit: unit || STANDARD_UNIT,
})

/** A unit that is typed while the product is still being searched stays. */
export function withProduct(line: RequestDraftLine, product: Product): RequestDraftLine {
  const isUnitTyped = !line.productId && !line.productName && line.unit !== STANDARD_UNIT
  return { ...line, ...productDetails(product), ...(isUnitTyped && { unit: line.unit }) }
}

const MONTH = '(?:oca|şub|mar|nis|may|haz|tem|ağu|eyl|eki|kas|ara|jan|feb|apr|jun|jul|aug|sep|oct|nov|dec)'
const SPOILED_NUMBER = new RegExp(
  `^(?:\\d{1,2}[.-]${MONTH}|${MONTH}[.-]\\d{1,4}|\\d{1,4}[./-]\\d{1,2}[./-]\\d{2,4}|\\d+(?:[.,]\\d+)?e[+-]?\\d+|#.+)$`,
  'iu',
)

/** Whether a spreadsheet made a date or a power of the number: "12.May" of 12.5, "Ara.50" of 12.50, "1,2E+03". */
export const isSpoiledNumber = (cell: string) => SPOILED_NUMBER.test(cell)

/** Lists the products whose rows were skipped, because a spreadsheet had changed their numbers. */
export const spoiledNumbersText = (products: readonly string[]) =>
  `Excel'de sayısı tarihe dönmüş veya kısalmış ürünler alınmadı: ${firstNames(products, 'ürün')}`

export const isNumberCell = (cell: string) => /^₺? ?[+-]?\d[\d.,]* ?(?:₺|TL)?$/i.test(cell) || isSpoiledNumber(cell)

/** Whether the row contains column names. A row with a number is data, even if its product is called "Ürün sepeti". */
const isHeader = (row: readonly string[]) => /ürün|product/i.test(row.join(' ')) && !row.some(isNumberCell)

function readQuantity(cell: string) {
  const quantity = parseDecimalInput(cell, { decimals: 3 }) || 1
  return cell.startsWith('-') ? -quantity : quantity
}

interface PastedLines {
  lines: RequestDraftLine[]
  /** Products whose rows were skipped, because a spreadsheet has changed their quantity. */
  spoiled: string[]
}

/** The lines of a table pasted from a spreadsheet: name or SKU, quantity, unit and description. */
export function importPastedLines(text: string, products: readonly Product[]): PastedLines {
  const rows = readDelimitedText(text)
  const spoiled: string[] = []
  const lines = rows
    .slice(rows[0] && isHeader(rows[0]) ? 1 : 0)
    .flatMap(([name = '', quantity, unit, description = '']) => {
      if (!name || quantity === undefined) return []
      if (isSpoiledNumber(quantity)) {
        spoiled.push(name)
        return []
      }
      const wanted = normalizeSearchText(name)
      const product = products.find(known =>
        [known.name, known.sku].some(text => text && normalizeSearchText(text) === wanted),
      )
      return newRequestLine({
        productName: name,
        unit: unit || STANDARD_UNIT,
        ...(product && productDetails(product)),
        quantity: readQuantity(quantity),
        description,
      })
    })
  return { lines, spoiled }
}
