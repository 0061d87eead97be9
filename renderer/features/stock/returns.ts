/*
 * Turns the server's answer about a document's returns into checked data, and the chosen
 * quantities into a total and a request. `parseReturnHistory` accepts unknown data and replaces
 * what it can't read, so the rest of the code works with plain numbers and texts. `sumReturnLines`
 * and `toReturnRequest` both start from `returning`, so the total covers the very lines that are
 * sent.
 */
import type { StockReturnRequest } from '@/services/api/stock'
import { fieldsOf, isRecord, textOf } from '@/utils/foreignData'
import { documentAmounts } from '@/utils/lineAmounts'
import { finiteOrZero, positiveOrZero } from '@/utils/numbers'

/** `sale`: a customer returns goods. `purchase`: goods go back to a supplier. */
export type ReturnKind = 'sale' | 'purchase'

export interface ReturnableLine {
  originalLineId: string
  productName: string
  originalQuantity: number
  returnedQuantity: number
  /**
   * Taken from the server, not worked out from the two quantities above. A negative figure is read
   * as 0.
   */
  availableForReturn: number
  unitPrice: number
  discountRate: number
  vatRate: number
  /** Quantity that the user returns now. Not sent by the server; starts at 0. */
  returnQuantity: number
}

export interface ReturnHistory {
  originalDocumentNo: string
  originalTotalAmount: number
  isFullyReturned: boolean
  lines: ReturnableLine[]
  returns: {
    returnDocumentNo: string
    returnDate: string
    totalAmount: number
    hasInvoice: boolean
    /**
     * Null also when the server sends an empty text.
     */
    invoiceNo: string | null
  }[]
  totalReturnedAmount: number
}

/**
 * Unreadable figures become 0 instead of NaN, which would spread into every sum.
 */
const toLine = (line: Record<string, unknown>): ReturnableLine => ({
  originalLineId: textOf(line.originalLineId),
  productName: textOf(line.productName),
  originalQuantity: finiteOrZero(line.originalQuantity),
  returnedQuantity: finiteOrZero(line.returnedQuantity),
  availableForReturn: positiveOrZero(line.availableForReturn),
  unitPrice: finiteOrZero(line.unitPrice),
  discountRate: finiteOrZero(line.discountRate),
  vatRate: finiteOrZero(line.vatRate),
  returnQuantity: 0,
})

/**
 * Anything but an array counts as empty, and entries that aren't records, such as null, are
 * skipped.
 */
const recordsOf = (value: unknown) => (Array.isArray(value) ? value.filter(isRecord) : [])

/** The lines that can still be returned, with earlier returns. Null for an answer without lines. */
export function parseReturnHistory(body: unknown): ReturnHistory | null {
  const outer = fieldsOf(body)
  // The answer may be the history itself or carry it in `value`; the array of lines tells which.
  const history = Array.isArray(outer.returnableLines) ? outer : outer.value
  if (!isRecord(history) || !Array.isArray(history.returnableLines)) return null
  // Lines without an id are left out, because a request names each line by it. Flags must be
  // exactly true: the text 'true' doesn't count.
  return {
    originalDocumentNo: textOf(history.originalDocumentNo),
    originalTotalAmount: finiteOrZero(history.originalTotalAmount),
    isFullyReturned: history.isFullyReturned === true,
    lines: recordsOf(history.returnableLines)
      .map(toLine)
      .filter(({ originalLineId }) => originalLineId),
    returns: recordsOf(history.returns).map(earlier => ({
      returnDocumentNo: textOf(earlier.returnDocumentNo),
      returnDate: textOf(earlier.returnDate),
      totalAmount: finiteOrZero(earlier.totalAmount),
      hasInvoice: earlier.hasInvoice === true,
      invoiceNo: textOf(earlier.invoiceNo) || null,
    })),
    totalReturnedAmount: finiteOrZero(history.totalReturnedAmount),
  }
}

type Returning = Pick<ReturnableLine, 'originalLineId' | 'unitPrice' | 'returnQuantity'> &
  Partial<Pick<ReturnableLine, 'discountRate' | 'vatRate'>>

/**
 * Drops lines of 0 or less. The copy named `quantity` is what the sums below work with.
 */
const returning = (lines: readonly Returning[]) =>
  lines.filter(({ returnQuantity }) => returnQuantity > 0).map(line => ({ ...line, quantity: line.returnQuantity }))

/**
 * Without a chosen line, `lineCount` and `quantity` are 0, which is how a caller sees that there
 * is nothing to send.
 */
export function sumReturnLines(lines: readonly Returning[]) {
  const chosen = returning(lines)
  return {
    amount: documentAmounts(chosen).total,
    lineCount: chosen.length,
    quantity: chosen.reduce((sum, { quantity }) => sum + quantity, 0),
  }
}

/**
 * Only id and quantity of a line are sent, not its price. An empty reason becomes undefined, so
 * JSON leaves it out.
 */
export const toReturnRequest = (
  lines: readonly Returning[],
  { returnReason, ...details }: Omit<StockReturnRequest, 'returnLines'>,
): StockReturnRequest => ({
  returnLines: returning(lines).map(({ originalLineId, returnQuantity }) => ({ originalLineId, returnQuantity })),
  ...details,
  returnReason: returnReason || undefined,
})
