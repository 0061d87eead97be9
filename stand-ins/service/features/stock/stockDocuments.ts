import { InvoiceStatus } from '@/services/enums/documents'
import { ActivityLogType } from '@/services/enums/finance'
import {
  CounterpartyReturnStatus,
  StockDocumentSourceType as Source,
  STOCK_DOCUMENT_STATUS_LABELS,
  STOCK_DOCUMENT_TYPE_LABELS,
  STOCK_MOVEMENT_TYPE_LABELS,
  StockDocumentStatus as Status,
  type StockMovementType,
} from '@/services/enums/stock'
import { roundMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import type { Fields } from '../../fields'
import { stockMovements, sumQuantities } from '../../ledger'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict } from '../../refusal'
import { customers } from '../customers/customers'
import { products } from '../products/products'
import { suppliers } from '../suppliers/suppliers'
import { activeInvoiceOf, invoices } from '../trade/invoices'
import {
  applyDocument,
  bookDocument,
  type LineInput,
  logDocument,
  reverseDocument,
  type StockDocument,
  stockDocuments,
  totalsOf,
} from './stockBooking'
import { returnsOf, settleReturned } from './stockReturns'
import { warehouses } from './warehouses'

const customerName = (tenant: Tenant, id: string | null) => {
  const customer = id ? customers(tenant).find(id) : undefined
  return customer ? customer.companyName || fullName(customer) : null
}
const supplierName = (tenant: Tenant, id: string | null) => (id ? (suppliers(tenant).find(id)?.name ?? null) : null)

/** Names of the supplier and the customer of a document, an order or a quote. */
export const partyNames = (tenant: Tenant, document: { supplierId: string | null; customerId: string | null }) => ({
  supplierName: supplierName(tenant, document.supplierId),
  customerName: customerName(tenant, document.customerId),
})

function summary(tenant: Tenant, document: StockDocument) {
  const { lines, isWithdrawn, returnOf, isOnAccount, isPaidOnline: _, ...fields } = document
  return {
    ...fields,
    ...totalsOf(lines, document),
    ...partyNames(tenant, document),
    documentTypeName: STOCK_DOCUMENT_TYPE_LABELS[document.documentType] ?? 'Transfer',
    statusName: STOCK_DOCUMENT_STATUS_LABELS[document.status],
    warehouseName: warehouses(tenant).find(document.warehouseId)?.name,
    totalQuantity: sumQuantities(lines.map(({ quantity }) => quantity)),
    lineCount: lines.length,
  }
}

const detail = (tenant: Tenant, document: StockDocument) => ({
  value: { ...summary(tenant, document), lines: document.lines },
})

export const readLine = (line: Fields): LineInput => {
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

/** Cancels the invoice together with its document. Refused when another record or business relies on the invoice. */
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
  if (document.isPaidPosReceipt || document.sourceType === Source.Till)
    throw conflict('Kasa fişleri Fişler ekranından iptal edilir.')
  if (document.counterpartyReturnStatus === CounterpartyReturnStatus.Approved)
    throw conflict('Tedarikçinin onayladığı iade iptal edilemez.')
  if (document.orderId || document.sourceType === Source.Order)
    throw conflict('Bu fiş bir siparişe bağlı.', 'STOCK_DOCUMENT_LINKED_TO_ORDER')
  const result = cancelInvoice(tenant, document)
  reverseDocument(tenant, document)
  if (document.returnOf) settleReturned(tenant, document.returnOf)
  return result
}

function confirmReturn({ tenant }: Call, id: string) {
  const document = stockDocuments(tenant).get(id)
  if (document.status !== Status.Draft) throw conflict('Bu fiş onay beklemiyor.', 'CONCURRENT_UPDATE')
  if (document.isWithdrawn) {
    document.status = Status.Cancelled
    throw conflict('Alıcı bu iadeyi geri çekti.', 'RETURN_WITHDRAWN_BY_BUYER')
  }
  logDocument(tenant, document, ActivityLogType.StockDocumentApproved)
  applyDocument(tenant, document)
}

/** Users of invoices and orders read the documents, too: invoices are made from them. */
feature({
  module: ['stock_movements', 'invoices', 'orders', 'online_orders'],
  routes: [
    get('/stock-documents', ({ tenant, query }) => {
      const newestFirst = stockDocuments(tenant).all.toReversed()
      const rows = newestFirst.map(document => summary(tenant, document))
      const search = ['documentNo', 'referenceNo', 'supplierName', 'customerName'] as const
      return { value: pageOf(selectRows(rows, query, { search, date: 'documentDate' }), query) }
    }),
    get('/stock-documents/:id', ({ tenant }, id) => detail(tenant, stockDocuments(tenant).get(id))),
  ],
})

feature({
  module: 'stock_movements',
  routes: [
    post('/stock-documents', create),
    post('/stock-documents/:id/confirm', confirmReturn),
    post('/stock-documents/:id/cancel', ({ tenant }, id) => ({ value: cancelDocument(tenant, id) })),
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
            ...partyNames(tenant, movement),
          }
        })
      return { value: pageOf(selectRows(rows, query, { date: 'movementDate' }), query) }
    }),
  ],
})
