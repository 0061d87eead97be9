import type { Product } from '@/services/api/products'
import type { QuoteRequest, QuoteRequestInput } from '@/services/api/quoteRequests'
import { readDelimitedText } from '@/utils/delimitedText'
import { normalizeSearchText } from '@/utils/text'
import { parseDecimalInput } from '@/utils/typedAmounts'

/** A line of the request's form. Without a product it can't be sent. */
export interface RequestDraftLine {
  key: number
  productId: string
  /** Of a pasted row whose product isn't known: as it was pasted. */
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

export const productDetails = ({ id, name, unit }: Product) => ({
  productId: id,
  productName: name,
  unit: unit || STANDARD_UNIT,
})

export const isNumberCell = (cell: string) => /^₺? ?[+-]?\d[\d.,]* ?(?:₺|TL)?$/i.test(cell)

/** A row of column names; one with a number in it is data, though its product be called "Ürün sepeti". */
const isHeader = (row: readonly string[]) => /ürün|product/i.test(row.join(' ')) && !row.some(isNumberCell)

function readQuantity(cell: string) {
  const quantity = parseDecimalInput(cell, { decimals: 3 }) || 1
  return cell.startsWith('-') ? -quantity : quantity
}

/** The lines of a table pasted from a spreadsheet: name or SKU, quantity, unit and description. */
export function importPastedLines(text: string, products: readonly Product[]): RequestDraftLine[] {
  const rows = readDelimitedText(text)
  return rows.slice(rows[0] && isHeader(rows[0]) ? 1 : 0).flatMap(([name = '', quantity, unit, description = '']) => {
    if (!name || quantity === undefined) return []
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
}
