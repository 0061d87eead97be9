import { InvoiceStatus, InvoiceType } from '@/services/enums/documents'
import {
  STOCK_DOCUMENT_STATUS_LABELS,
  STOCK_DOCUMENT_TYPE_LABELS,
  STOCK_MOVEMENT_TYPE_LABELS,
  StockDocumentStatus as Status,
  type StockMovementType,
  StockDocumentType as Type,
} from '@/services/enums/stock'
import { lineAmounts } from '@/utils/lineAmounts'
import { roundMoney, sumMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import type { Call } from '../call'
import { feature, get, post } from '../feature'
import type { Fields } from '../fields'
import { stockMovements } from '../ledger'
import { pageOf, selectRows } from '../lists'
import { fullName, type Tenant } from '../people'
import { conflict, invalid } from '../refusal'
import { checks } from './checks'
import { customers } from './customers'
import { activeInvoiceOf, addInvoice, invoices } from './invoices'
import { payBack } from './moneyHolders'
import { products } from './products'
import {
  applyDocument,
  bookDocument,
  type LineInput,
  POS_SOURCE,
  reverseDocument,
  type StockDocument,
  stockDocuments,
  totalOf,
} from './stockBooking'
import { suppliers } from './suppliers'
import { warehouses } from './warehouses'

const customerName = (tenant: Tenant, id: string | null) => {
  const customer = id ? customers(tenant).find(id) : undefined
  return customer ? customer.companyName || fullName(customer) : null
}
const supplierName = (tenant: Tenant, id: string | null) => (id ? (suppliers(tenant).find(id)?.name ?? null) : null)

function summary(tenant: Tenant, document: StockDocument) {
  const { lines, isWithdrawn, returnOf, ...fields } = document
  const foreignTotal = (rateName: 'eurExchangeRate' | 'usdExchangeRate') =>
    roundTo(
      lines.reduce((sum, line) => sum + (line[rateName] ? line.lineTotal / line[rateName] : 0), 0),
      4,
    )
  return {
    ...fields,
    documentTypeName: STOCK_DOCUMENT_TYPE_LABELS[document.documentType] ?? 'Transfer',
    statusName: STOCK_DOCUMENT_STATUS_LABELS[document.status],
    supplierName: supplierName(tenant, document.supplierId),
    customerName: customerName(tenant, document.customerId),
    warehouseName: warehouses(tenant).find(document.warehouseId)?.name,
    subTotal: sumMoney(lines.map(line => lineAmounts(line).gross)),
    totalDiscount: sumMoney(lines.map(({ discountAmount }) => discountAmount)),
    totalVat: sumMoney(lines.map(({ vatAmount }) => vatAmount)),
    totalAmount: totalOf(document),
    eurTotalAmount: foreignTotal('eurExchangeRate'),
    usdTotalAmount: foreignTotal('usdExchangeRate'),
    totalQuantity: roundTo(
      lines.reduce((sum, { quantity }) => sum + quantity, 0),
      3,
    ),
    lineCount: lines.length,
  }
}

const detail = (tenant: Tenant, document: StockDocument) => ({
  value: { ...summary(tenant, document), lines: document.lines },
})

const readLine = (line: Fields): LineInput => {
  const optional = (name: string) => line.number(name, 0) || undefined
  return {
    productId: line.text('productId'),
    quantity: line.number('quantity'),
    unitPrice: line.number('unitPrice'),
    discountRate: line.number('discountRate', 0),
    vatRate: line.number('vatRate', 0),
    eurUnitPrice: optional('eurUnitPrice'),
    eurExchangeRate: optional('eurExchangeRate'),
    usdUnitPrice: optional('usdUnitPrice'),
    usdExchangeRate: optional('usdExchangeRate'),
  }
}

function create({ tenant, body }: Call) {
  const [supplierId, customerId] = [body.textOrNull('supplierId'), body.textOrNull('customerId')]
  if (supplierId) suppliers(tenant).get(supplierId)
  if (customerId) customers(tenant).get(customerId)
  const document = bookDocument(tenant, {
    documentType: body.number('documentType'),
    documentDate: body.text('documentDate'),
    supplierId,
    customerId,
    warehouseId: body.text('warehouseId', ''),
    referenceNo: body.text('referenceNo', ''),
    description: body.text('description', ''),
    lines: body.items('lines').map(readLine),
  })
  return detail(tenant, document)
}

/** An invoice goes with its document, unless somebody else relies on it. */
function cancelInvoice(tenant: Tenant, document: StockDocument) {
  const invoice = activeInvoiceOf(tenant, document.id)
  if (!invoice) return { invoiceCancelled: false }
  if (invoice.isMirrored)
    throw conflict('Faturanın karşı işletmede bir eşi var. Önce faturayı iptal edin.', 'INVOICE_MIRROR_LINKED')
  const hasReturnInvoice = returnsOf(tenant, document.id).some(({ id }) => activeInvoiceOf(tenant, id))
  if (hasReturnInvoice) throw conflict('Bu faturanın bir iade faturası var.', 'INVOICE_HAS_ACTIVE_RETURN_INVOICE')
  if (document.customerId && !customers(tenant).get(document.customerId).isIndividual)
    throw conflict('Kurumsal müşteriye kesilen fatura silinemez.', 'CORPORATE_CUSTOMER_INVOICE_REQUIRED')
  invoices(tenant).change(invoice.id, { status: InvoiceStatus.Cancelled })
  document.isInvoiced = false
  return { invoiceCancelled: true, cancelledInvoiceNo: invoice.invoiceNo }
}

export function cancelDocument(tenant: Tenant, id: string) {
  const document = stockDocuments(tenant).get(id)
  if (document.status === Status.Draft) {
    document.status = Status.Cancelled
    return { invoiceCancelled: false }
  }
  if (document.status !== Status.Confirmed) throw conflict('Bu fiş iptal edilemez.', 'CONCURRENT_UPDATE')
  if (document.isPaidPosReceipt || document.sourceType === POS_SOURCE)
    throw conflict('Kasa fişleri Fişler ekranından iptal edilir.')
  if (document.counterpartyReturnStatus === 1) throw conflict('Tedarikçinin onayladığı iade iptal edilemez.')
  if (document.orderId || document.sourceType === 1)
    throw conflict('Bu fiş bir siparişe bağlı.', 'STOCK_DOCUMENT_LINKED_TO_ORDER')
  const result = cancelInvoice(tenant, document)
  reverseDocument(tenant, document)
  if (document.returnOf) settleReturned(tenant, document.returnOf)
  return result
}

const returnsOf = (tenant: Tenant, documentId: string) =>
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

function settleReturned(tenant: Tenant, documentId: string) {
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
    sourceType: document.sourceType === POS_SOURCE ? POS_SOURCE : 0,
    counterpartyReturnStatus: isToLinkedSupplier ? 0 : null,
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

const INVOICE_TYPES: Partial<Record<Type, InvoiceType>> = {
  [Type.Sale]: InvoiceType.Sale,
  [Type.Purchase]: InvoiceType.Purchase,
  [Type.CustomerReturn]: InvoiceType.SaleReturn,
  [Type.SupplierReturn]: InvoiceType.PurchaseReturn,
}

export function invoiceDocument(
  tenant: Tenant,
  document: StockDocument,
  details: Partial<ReturnType<typeof addInvoice>> = {},
) {
  const invoiceType = INVOICE_TYPES[document.documentType]
  const isInForce = document.status === Status.Confirmed || document.status === Status.PartiallyReturned
  if (invoiceType === undefined || !isInForce || document.isInvoiced) throw conflict('Bu fişten fatura kesilemez.')
  document.isInvoiced = true
  return addInvoice(tenant, {
    invoiceDate: document.documentDate,
    supplierId: document.supplierId,
    customerId: document.customerId,
    ...details,
    invoiceType,
    stockDocumentId: document.id,
    totalAmount: totalOf(document),
  })
}

function confirmReturn({ tenant }: Call, id: string) {
  const document = stockDocuments(tenant).get(id)
  if (document.status !== Status.Draft) throw conflict('Bu fiş onay beklemiyor.', 'CONCURRENT_UPDATE')
  if (document.isWithdrawn) {
    document.status = Status.Cancelled
    throw conflict('Alıcı bu iadeyi geri çekti.', 'RETURN_WITHDRAWN_BY_BUYER')
  }
  applyDocument(tenant, document)
}

feature({
  module: 'stock_movements',
  routes: [
    get('/stock-documents', ({ tenant, query }) => {
      const newestFirst = stockDocuments(tenant).all.toReversed()
      const rows = newestFirst.map(document => summary(tenant, document))
      const search = ['documentNo', 'referenceNo', 'supplierName', 'customerName'] as const
      return { value: pageOf(selectRows(rows, query, { search, date: 'documentDate' }), query) }
    }),
    get('/stock-documents/:id', ({ tenant }, id) => detail(tenant, stockDocuments(tenant).get(id))),
    post('/stock-documents', create),
    post('/stock-documents/:id/confirm', confirmReturn),
    post('/stock-documents/:id/cancel', ({ tenant }, id) => ({ value: cancelDocument(tenant, id) })),
    get('/stock-documents/:id/returns', ({ tenant }, id) => ({ value: returnHistory(tenant, id) })),
    get('/stock-documents/:id/purchase-returns', ({ tenant }, id) => ({ value: returnHistory(tenant, id) })),
    post('/stock-documents/:id/create-return', returnFrom),
    post('/stock-documents/:id/create-purchase-return', returnFrom),
    post('/invoices/from-stock-document', ({ tenant, body }) => {
      const document = stockDocuments(tenant).get(body.text('stockDocumentId'))
      const invoiceDate = body.text('invoiceDate')
      if (!/^\d{4}-\d\d-\d\d$/.test(invoiceDate)) throw invalid('Fatura tarihi geçersiz.')
      const { invoiceNo } = invoiceDocument(tenant, document, {
        invoiceDate,
        supplierId: body.textOrNull('supplierId'),
        customerId: body.textOrNull('customerId'),
        partyAddress: body.text('partyAddress', ''),
        partyCity: body.text('partyCity', ''),
        partyDistrict: body.text('partyDistrict', ''),
        partyPostalCode: body.text('partyPostalCode', ''),
        partyCountryCode: body.text('partyCountryCode', ''),
      })
      return { value: { invoiceNo } }
    }),
    get('/stock-movements', ({ tenant, query }) => {
      const rows = stockMovements(tenant)
        .all.toReversed()
        .map(movement => {
          const product = products(tenant).find(movement.productId)
          return {
            ...movement,
            typeDisplayName: STOCK_MOVEMENT_TYPE_LABELS[movement.type as StockMovementType],
            productName: product?.name ?? 'Silinmiş ürün',
            productBarcode: product?.barcode,
            totalAmount: roundMoney(Math.abs(movement.quantity) * movement.unitPrice),
            supplierName: supplierName(tenant, movement.supplierId),
            customerName: customerName(tenant, movement.customerId),
          }
        })
      return { value: pageOf(selectRows(rows, query, { date: 'movementDate' }), query) }
    }),
  ],
})
