import {
  ReturnDecision,
  StockDocumentSource as Source,
  StockDocumentStatus as Status,
  StockDocumentType as Type,
} from '@/services/enums/stock'
import { roundMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import type { Tenant } from '../../people'
import { conflict } from '../../refusal'
import { payBack } from '../finance/moneyHolders'
import { checks } from '../restaurant/checks'
import { suppliers } from '../suppliers/suppliers'
import { activeInvoiceOf, invoiceDocument } from '../trade/invoices'
import { bookDocument, type StockDocument, stockDocuments, totalOf } from './stockBooking'

/** Those that were not cancelled again. */
export const returnsOf = (tenant: Tenant, documentId: string) =>
  stockDocuments(tenant).all.filter(({ returnOf, status }) => returnOf === documentId && status !== Status.Cancelled)

function returnableLines(tenant: Tenant, document: StockDocument) {
  const returned = returnsOf(tenant, document.id).flatMap(({ lines }) => lines)
  return document.lines.map(line => {
    const returnedQuantity = returned
      .filter(({ originalLineId }) => originalLineId === line.id)
      .reduce((sum, { quantity }) => sum + quantity, 0)
    return { line, returnedQuantity, available: roundTo(line.quantity - returnedQuantity, 3) }
  })
}

/** Tells from the returns in force how much of a document came back. */
export function settleReturned(tenant: Tenant, documentId: string) {
  const document = stockDocuments(tenant).get(documentId)
  const isComplete = returnableLines(tenant, document).every(({ available }) => available <= 0)
  const hasReturns = returnsOf(tenant, documentId).length > 0
  document.status = isComplete ? Status.Returned : hasReturns ? Status.PartiallyReturned : Status.Confirmed
}

function returnHistory(tenant: Tenant, id: string) {
  const document = stockDocuments(tenant).get(id)
  const returns = returnsOf(tenant, id)
  const lines = returnableLines(tenant, document)
  return {
    originalDocumentNo: document.documentNo,
    originalTotalAmount: totalOf(document),
    isFullyReturned: lines.every(({ available }) => available <= 0),
    returnableLines: lines.map(({ line, returnedQuantity, available }) => ({
      originalLineId: line.id,
      productName: line.productName,
      originalQuantity: line.quantity,
      returnedQuantity,
      availableForReturn: available,
      unitPrice: line.unitPrice,
      discountRate: line.discountRate,
      vatRate: line.vatRate,
    })),
    returns: returns.map(earlier => ({
      returnDocumentNo: earlier.documentNo,
      returnDate: earlier.documentDate,
      totalAmount: totalOf(earlier),
      hasInvoice: earlier.isInvoiced,
      invoiceNo: activeInvoiceOf(tenant, earlier.id)?.invoiceNo ?? null,
    })),
    totalReturnedAmount: roundMoney(returns.reduce((sum, earlier) => sum + totalOf(earlier), 0)),
  }
}

interface ReturnEntry {
  quantities: Map<string, number>
  documentDate?: string
  description?: string
  createInvoice?: boolean
}

export function returnGoods(tenant: Tenant, id: string, entry: ReturnEntry) {
  const document = stockDocuments(tenant).get(id)
  const isSale = document.documentType === Type.Sale
  if (document.status !== Status.Confirmed && document.status !== Status.PartiallyReturned)
    throw conflict('Bu fişten iade yapılamaz.')
  if (document.isLinkedTenantSale) throw conflict('Bu fişin iadesi buradan yapılamaz.')
  const lines = returnableLines(tenant, document).flatMap(({ line, available }) => {
    const quantity = entry.quantities.get(line.id) ?? 0
    if (quantity > available) throw conflict(`${line.productName} için en fazla ${available} iade edilebilir.`)
    const { productId, productName, unitPrice, discountRate, vatRate } = line
    return quantity > 0
      ? { productId, productName, unitPrice, discountRate, vatRate, quantity, originalLineId: line.id }
      : []
  })
  const isToLinkedSupplier = !isSale && suppliers(tenant).find(document.supplierId ?? '')?.linkedTenantId
  const returned = bookDocument(tenant, {
    documentType: isSale ? Type.CustomerReturn : Type.SupplierReturn,
    documentDate: entry.documentDate,
    description: entry.description,
    supplierId: document.supplierId,
    customerId: document.customerId,
    warehouseId: document.warehouseId,
    returnOf: id,
    // The till gives the money back: the customer's account has nothing to do with it.
    sourceType: document.sourceType === Source.Till ? Source.Till : Source.Manual,
    counterpartyReturnStatus: isToLinkedSupplier ? ReturnDecision.Pending : null,
    lines,
  })
  const till = checks(tenant)
    .find(id)
    ?.payments.find(({ part }) => part)?.part
  if (till) {
    const description = `${document.documentNo} iadesi`
    payBack(tenant, [{ ...till, amount: totalOf(returned) }], { description, sourceId: returned.id })
  }
  if (entry.createInvoice) invoiceDocument(tenant, returned)
  settleReturned(tenant, id)
  return returned
}

function returnFrom({ tenant, body }: Call, id: string) {
  const lines = body.items('returnLines')
  const quantities = new Map(lines.map(line => [line.text('originalLineId'), line.number('returnQuantity')]))
  const { documentNo } = returnGoods(tenant, id, {
    quantities,
    documentDate: body.text('returnDate', ''),
    description: body.text('returnReason', ''),
    createInvoice: body.flag('createInvoice', false),
  })
  return { value: { returnDocumentNo: documentNo } }
}

feature({
  module: 'stock_movements',
  routes: [
    get('/stock-documents/:id/returns', ({ tenant }, id) => ({ value: returnHistory(tenant, id) })),
    get('/stock-documents/:id/purchase-returns', ({ tenant }, id) => ({ value: returnHistory(tenant, id) })),
    post('/stock-documents/:id/create-return', returnFrom),
    post('/stock-documents/:id/create-purchase-return', returnFrom),
  ],
})
