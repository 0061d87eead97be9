/*
 * Follows one return from the server's answer through `parseReturnHistory` and `sumReturnLines` to
 * the request of `toReturnRequest`.
 */
import { expect, test } from 'vitest'
import { parseReturnHistory, sumReturnLines, toReturnRequest } from './returns'

test('a history is read in any wrapping, and its unreadable figures count as 0', () => {
  const history = parseReturnHistory({
    value: {
      returnableLines: [
        { originalLineId: 'a', originalQuantity: 5, returnedQuantity: 2, availableForReturn: 3, unitPrice: '12.5' },
        { originalLineId: 'b', availableForReturn: -2, unitPrice: '12,5' },
        { productName: 'Kimliksiz' },
        null,
      ],
      returns: [{ returnDocumentNo: 'SF-2', hasInvoice: 'true', invoiceNo: '' }],
    },
  })
  // Line b has a negative availability and a price with a decimal comma, and both become 0. The
  // record without an id and the null are dropped.
  expect(history?.lines.map(({ availableForReturn, unitPrice }) => [availableForReturn, unitPrice])).toEqual([
    [3, 12.5],
    [0, 0],
  ])
  // The text 'true' is not the boolean true, so it doesn't count as an invoice.
  expect(history?.returns).toMatchObject([{ hasInvoice: false, invoiceNo: null, totalAmount: 0 }])
  expect(parseReturnHistory({ returnableLines: 'yok' })).toBeNull()

  const lines = history?.lines.map(each => ({ ...each, returnQuantity: each.availableForReturn })) ?? []
  // 3 × 12.5 = 37.5. Line b has nothing to return and isn't counted.
  expect(sumReturnLines(lines)).toEqual({ amount: 37.5, lineCount: 1, quantity: 3 })
  // The empty reason becomes undefined, which `toEqual` treats like a missing key.
  expect(toReturnRequest(lines, { returnDate: '2026-03-05', returnReason: '', createInvoice: true })).toEqual({
    returnLines: [{ originalLineId: 'a', returnQuantity: 3 }],
    returnDate: '2026-03-05',
    createInvoice: true,
  })
})
