/*
 * Checks which actions, invoice states and notes a stock document gets, and what a failed booking
 * says. Each case of the table changes some fields of one confirmed sale, and `offered` folds the
 * results of `documentActions` and `invoiceState` into a few words to compare.
 */
import { expect, test } from 'vitest'
import type { StockDocument } from '@/services/api/stock'
import { StockDocumentStatus as Status, StockDocumentType as Type } from '@/services/enums/stock'
import { bookingErrorText, documentActions, invoiceState } from './documentRules'

/**
 * The plain case: in force, no flags set, no source named. It can be returned, cancelled and
 * invoiced.
 */
const sale: StockDocument = {
  id: '1',
  documentNo: 'SF-1',
  documentType: Type.Sale,
  documentTypeName: 'Satış',
  documentDate: '2026-03-05',
  status: Status.Confirmed,
  statusName: 'Onaylı',
  totalAmount: 1,
  totalQuantity: 1,
  lineCount: 1,
}

/** The offered actions, the state of the invoice and the number of notes, in short. */
function offered(change: Partial<StockDocument>) {
  const document = { ...sale, ...change }
  const { awaitsDecision, returnAs, canCancel, notes } = documentActions(document)
  // Null, for a document without any invoice state, becomes undefined here and drops out below.
  const invoice = invoiceState(document)?.kind
  // The order of the words is fixed: decision, return, cancel, invoice, notes. Without notes the
  // last part is false, so no 0 appears.
  return [awaitsDecision && 'decide', returnAs, canCancel && 'cancel', invoice, notes.length > 0 && notes.length]
    .filter(Boolean)
    .join(' ')
}

// A partly returned sale gives just "sale": it is still in force, so more can go back, but
// cancelling and invoicing need the status Confirmed.
test.each<[string, Partial<StockDocument>, string]>([
  ['a sale', {}, 'sale cancel possible'],
  ['a purchase', { documentType: Type.Purchase }, 'purchase cancel possible'],
  ['a partly returned sale', { status: Status.PartiallyReturned }, 'sale'],
  ['a returned sale', { status: Status.Returned }, ''],
  ['an invoiced sale', { isInvoiced: true }, 'sale cancel invoiced'],
  ['waste', { documentType: Type.Waste }, 'cancel'],
  ['a transfer', { documentType: Type.Transfer }, 'cancel'],
  ['a paid till receipt', { isPaidPosReceipt: true, sourceType: 2 }, 'possible 1'],
  ['goods returned to the till', { documentType: Type.CustomerReturn, sourceType: 2 }, 'possible'],
  ['a sale from an order', { sourceType: 1 }, 'sale withOrder 1'],
  ['a sale that only names its order', { orderId: 'o' }, 'sale possible 1'],
  ['a sale to a linked buyer', { isLinkedTenantSale: true }, 'cancel possible 1'],
  ['a return that the buyer asks for', { isCounterpartyReturn: true, status: Status.Draft }, 'decide'],
  [
    'a confirmed return that the buyer asked for',
    { isCounterpartyReturn: true, documentType: Type.CustomerReturn, sourceType: 1 },
    'possible 1',
  ],
  ['a return that the supplier took', { documentType: Type.SupplierReturn, counterpartyReturnStatus: 1 }, 'possible'],
])('the actions that are offered for %s', (_, change, expected) => expect(offered(change)).toBe(expected))

test('a lost answer is no failure', () => {
  // An error with neither status nor text means that no answer came.
  expect(bookingErrorText(new Error('Network Error'), 'Kaydedilemedi')).toContain('kaydedilmiş olabilir')
  // With a status the server did answer, so the usual text is enough.
  expect(bookingErrorText({ response: { status: 500, data: {} } }, 'Kaydedilemedi')).toBe('Kaydedilemedi')
})
