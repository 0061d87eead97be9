import {
  CounterpartyReturnStatus,
  StockDocumentSourceType as Source,
  StockDocumentStatus as Status,
  StockDocumentType as Type,
} from '@/services/enums/stock'
import { roundMoney, sumMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { sumQuantities } from '../../ledger'
import type { Tenant } from '../../people'
import { conflict } from '../../refusal'
import { momentOf } from '../customers/customerAccounts'
import { giveBack } from '../payments/tillPayments'
import { checks } from '../restaurant/checks'
import { suppliers } from '../suppliers/suppliers'
import { activeInvoiceOf, invoiceDocument } from '../trade/invoices'
import { recordReturn } from '../trade/orders'
import { bookDocument, type LineInput, type StockDocument, stockDocuments, worthOf } from './stockBooking'

/** The returns of a document, without cancelled ones. */
export const returnsOf = (tenant: Tenant, documentId: string) =>
  stockDocuments(tenant).all.filter(({ returnOf, status }) => returnOf === documentId && status !== Status.Cancelled)

function returnableLines(tenant: Tenant, document: StockDocument) {
  const returned = returnsOf(tenant, document.id).flatMap(({ lines }) => lines)
  return document.lines.map(line => {
    const returns = returned.filter(({ originalLineId }) => originalLineId === line.id)
    const returnedQuantity = sumQuantities(returns.map(({ quantity }) => quantity))
    // A package can't be returned like goods: it is cancelled with its receipt, or in the customer's record.
    const available = line.packageId ? 0 : sumQuantities([line.quantity, -returnedQuantity])
    return { line, returns, returnedQuantity, available }
  })
}

/** Quantities that can still be returned, by the line's id. */
export const allReturnable = (tenant: Tenant, documentId: string) =>
  new Map(
    returnableLines(tenant, stockDocuments(tenant).get(documentId)).map(({ line, available }) => [line.id, available]),
  )

type ReturnableLine = ReturnType<typeof returnableLines>[number]

const isFullyReturned = (lines: ReturnableLine[]) =>
  lines.every(({ line, returnedQuantity }) => returnedQuantity >= line.quantity)

/** Sets the document's status by its returns: returned, partly returned or confirmed. */
export function settleReturned(tenant: Tenant, documentId: string) {
  const document = stockDocuments(tenant).get(documentId)
  const isComplete = isFullyReturned(returnableLines(tenant, document))
  const hasReturns = returnsOf(tenant, documentId).length > 0
  document.status = isComplete ? Status.Returned : hasReturns ? Status.PartiallyReturned : Status.Confirmed
}

function returnHistory(tenant: Tenant, id: string) {
  const document = stockDocuments(tenant).get(id)
  const returns = returnsOf(tenant, id)
  const lines = returnableLines(tenant, document)
  return {
    originalDocumentNo: document.documentNo,
    originalTotalAmount: document.totalAmount,
    isFullyReturned: isFullyReturned(lines),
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
      totalAmount: earlier.totalAmount,
      hasInvoice: earlier.isInvoiced,
      invoiceNo: activeInvoiceOf(tenant, earlier.id)?.invoiceNo ?? null,
    })),
    totalReturnedAmount: sumMoney(returns.map(({ totalAmount }) => totalAmount)),
  }
}

/**
 * Amount or quantity of a return: that of all pieces returned so far, less the earlier returns. So the last return
 * completes the whole, to the kuruş and to the gram.
 */
const restOf = (soFar: number, earlier: number[]) =>
  Math.max(0, roundTo(soFar - earlier.reduce((sum, part) => sum + part, 0), 3))

/** The line of a return for some pieces of a sold or bought line. */
function returnLine({ line, returns, returnedQuantity }: ReturnableLine, quantity: number): LineInput {
  const { id, productId, productName, unitPrice, discountRate, vatRate } = line
  const share = (returnedQuantity + quantity) / line.quantity
  const goods = line.goods.map((part, index) => {
    const earlier = returns.map(each => each.goods[index]?.quantity ?? 0)
    return { ...part, quantity: restOf(roundTo(part.quantity * share, 3), earlier) }
  })
  return { productId, productName, unitPrice, discountRate, vatRate, quantity, goods, originalLineId: id }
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
  const returnable = returnableLines(tenant, document).map(row => {
    const quantity = Math.max(0, entry.quantities.get(row.line.id) ?? 0)
    if (quantity > row.available)
      throw conflict(`${row.line.productName} için en fazla ${row.available} iade edilebilir.`)
    return { ...row, quantity }
  })
  const soFar = returnable.map(({ line, returnedQuantity, quantity }) => ({
    ...line,
    quantity: returnedQuantity + quantity,
  }))
  // A discount code on the order also reduces the refund. The delivery fee isn't refunded.
  const share = (document.totalAmount - (document.shippingAmount ?? 0)) / worthOf(document.lines) || 1
  const lines = returnable.flatMap(row => (row.quantity > 0 ? returnLine(row, row.quantity) : []))
  const totalAmount = restOf(
    roundMoney(worthOf(soFar) * share),
    returnsOf(tenant, id).map(returned => returned.totalAmount),
  )
  const isToLinkedSupplier = !isSale && suppliers(tenant).find(document.supplierId ?? '')?.linkedTenantId
  const returned = bookDocument(tenant, {
    documentType: isSale ? Type.CustomerReturn : Type.SupplierReturn,
    documentDate: entry.documentDate,
    description: entry.description,
    supplierId: document.supplierId,
    customerId: document.customerId,
    warehouseId: document.warehouseId,
    returnOf: id,
    // A return of a till receipt stays with the till: the receipt knows who gets the money back.
    sourceType: document.sourceType === Source.Till ? Source.Till : Source.Manual,
    isPaidPosReceipt: document.isPaidPosReceipt,
    isPaidOnline: document.isPaidOnline,
    counterpartyReturnStatus: isToLinkedSupplier ? CounterpartyReturnStatus.Pending : null,
    totalAmount,
    codeDiscount: document.codeDiscount ? sumMoney([worthOf(lines), -totalAmount]) : 0,
    lines,
  })
  const check = checks(tenant).find(id)
  if (check)
    giveBack(tenant, check, returned.totalAmount, `${document.documentNo} iadesi`, momentOf(returned.documentDate))
  const invoice = entry.createInvoice ? invoiceDocument(tenant, returned) : undefined
  settleReturned(tenant, id)
  const { documentNo } = returned
  const isComplete = stockDocuments(tenant).get(id).status === Status.Returned
  recordReturn(tenant, document.orderId, { documentNo, invoiceNo: invoice?.invoiceNo, isComplete })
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
  module: ['stock_movements', 'orders', 'online_orders'],
  routes: [
    get('/stock-documents/:id/returns', ({ tenant }, id) => ({ value: returnHistory(tenant, id) })),
    get('/stock-documents/:id/purchase-returns', ({ tenant }, id) => ({ value: returnHistory(tenant, id) })),
    post('/stock-documents/:id/create-return', returnFrom),
    post('/stock-documents/:id/create-purchase-return', returnFrom),
  ],
})
