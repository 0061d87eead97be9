/*
 * Takes a service receipt from draft to completed or cancelled, and on to an invoice. Completing
 * books a sale document and stores its id on the receipt; cancelling and invoicing find the sale
 * through that id. Status therefore has to be checked before each step, and a draft is the only
 * state that can be edited or completed. The maintenance module may read receipts and write
 * drafts, while completing, cancelling and invoicing are for `SalonOwner`.
 */
import { MaintenanceReceiptStatus as Status } from '@/services/enums/maintenance'
import { StockDocumentSourceType, StockDocumentType } from '@/services/enums/stock'
import { feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { stockOf, sumQuantities } from '../../ledger'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { products } from '../products/products'
import { bookDocument, reverseDocument, type StockDocument, stockDocuments } from '../stock/stockBooking'
import { invoiceDocument } from '../trade/invoices'
import { viewReceipt } from './receiptView'
import { appointments, equipment, type Receipt, receipts } from './records'

const priced = (line: Fields) => {
  const [quantity, unitPrice] = [line.number('quantity'), line.number('unitPrice')]
  // Written as a negation so that NaN fails too. A price of zero is allowed, a quantity of zero is
  // not.
  if (!(quantity > 0) || unitPrice < 0) throw invalid('Miktar ve fiyat geçersiz.')
  return { quantity, unitPrice }
}

function readDraft(tenant: Tenant, body: Fields) {
  const appointmentId = body.textOrNull('appointmentId')
  return {
    equipmentId: equipment(tenant).get(body.text('equipmentId')).id,
    appointmentId: appointmentId && appointments(tenant).get(appointmentId).id,
    receiptDate: body.text('receiptDate'),
    notes: body.text('notes', ''),
    laborItems: body.items('laborItems').map(line => ({
      ...priced(line),
      jobDefinitionId: line.textOrNull('jobDefinitionId'),
      description: line.text('description', ''),
    })),
    parts: body.items('parts').map(line => {
      // The cost is taken from the product and not from the client. It is copied into the line, so
      // a later change of purchase price leaves the receipt's cost alone until the draft is saved
      // again.
      const { id: productId, purchasePrice: unitCost } = products(tenant).get(line.text('productId'))
      return { ...priced(line), productId, unitCost }
    }),
  }
}

/** Makes a draft, or changes it. */
export function saveDraft(tenant: Tenant, draft: Partial<Receipt>, id?: string | null) {
  if (id) {
    // Checked before the change, since the lines of a completed receipt must go on matching its
    // booked sale.
    if (receipts(tenant).get(id).status !== Status.Draft) throw conflict('Fiş taslak değil.', 'RECEIPT_NOT_DRAFT')
    return receipts(tenant).change(id, draft)
  }
  // The number is one more than the count of all receipts, whatever their year. With 7 on record
  // and a date in 2026, the next is SRV-2026-00008. Cancelled receipts keep their row, so they
  // still count.
  const number = String(receipts(tenant).all.length + 1).padStart(5, '0')
  return receipts(tenant).add({ ...draft, receiptNo: `SRV-${draft.receiptDate?.slice(0, 4)}-${number}` })
}

function checkStock(tenant: Tenant, { parts }: Receipt) {
  for (const { productId } of parts) {
    // Adds up all lines of the same product before comparing. Two lines of 3 against a stock of 5
    // would each pass alone, but together they want 6 and are refused.
    const wanted = sumQuantities(parts.flatMap(part => (part.productId === productId ? part.quantity : [])))
    if (wanted > stockOf(tenant, productId)) throw conflict('Yetersiz stok.', 'INSUFFICIENT_STOCK')
  }
}

/** Sells the parts and the labour to the customer whom the equipment belongs to. */
export function completeReceipt(tenant: Tenant, id: string) {
  const receipt = receipts(tenant).get(id)
  if (receipt.status !== Status.Draft) throw conflict('Fiş taslak değil.', 'RECEIPT_NOT_DRAFT')
  // Runs before anything is booked, so a shortage leaves the receipt an untouched draft.
  checkStock(tenant, receipt)
  const { receiptNo, receiptDate, equipmentId, laborItems, parts } = receipt
  // Parts and labour become lines of one sale. Labour belongs to no product, so its line carries
  // the description as the name instead.
  const document = bookDocument(tenant, {
    documentType: StockDocumentType.Sale,
    // Keeps the stock screen from cancelling the sale, which only its receipt may do.
    sourceType: StockDocumentSourceType.Order,
    documentDate: receiptDate,
    referenceNo: receiptNo,
    description: 'Servis fişi',
    customerId: equipment(tenant).get(equipmentId).customerId,
    lines: [
      ...parts.map(({ productId, quantity, unitPrice }) => ({ productId, quantity, unitPrice })),
      ...laborItems.map(({ description, quantity, unitPrice }) => ({
        productId: '',
        productName: description,
        quantity,
        unitPrice,
      })),
    ],
  })
  // Set only after booking has succeeded; if `bookDocument` throws, the receipt stays a draft. The
  // stored id is what cancelling, invoicing and the invoiced flag depend on.
  Object.assign(receipt, { status: Status.Completed, documentId: document.id })
}

/**
 * Works for drafts as well as completed receipts. A draft has no sale to reverse, so only its
 * status changes.
 */
export function cancelReceipt(tenant: Tenant, id: string) {
  const receipt = receipts(tenant).get(id)
  if (receipt.status === Status.Cancelled) throw conflict('Fiş zaten iptal edilmiş.')
  const document = stockDocuments(tenant).find(receipt.documentId ?? '')
  // Must come before the reversal, otherwise an invoice would remain for a sale already taken
  // back.
  if (document?.isInvoiced) throw conflict('Fiş faturalanmış.', 'RECEIPT_INVOICED')
  if (document) reverseDocument(tenant, document)
  receipt.status = Status.Cancelled
}

/**
 * Both conditions are needed: a draft has no document, while a receipt cancelled after completion
 * still holds the id of its reversed one.
 */
export function documentOf(tenant: Tenant, id: string): StockDocument {
  const { documentId, status } = receipts(tenant).get(id)
  if (!documentId || status !== Status.Completed) throw conflict('Yalnızca tamamlanmış fişler faturalanır.')
  return stockDocuments(tenant).get(documentId)
}

feature({
  module: 'maintenance',
  routes: [
    get('/maintenance/receipts', ({ tenant, query }) => {
      // `toReversed` copies the list, so the table keeps its own order. The views are built before
      // the search because the customer and equipment names exist only there.
      const rows = receipts(tenant)
        .all.toReversed()
        .map(receipt => viewReceipt(tenant, receipt))
      const found = selectRows(rows, query, {
        search: ['receiptNo', 'customerName', 'equipmentName'],
        date: 'receiptDate',
      })
      return pageOf(found, query)
    }),
    get('/maintenance/receipts/:id', ({ tenant }, id) => viewReceipt(tenant, receipts(tenant).get(id))),
    post('/maintenance/receipts', ({ tenant, body }) => {
      // One route both creates and edits: an id in the body selects the draft to change, and
      // without one a new receipt is made.
      const { id, receiptNo } = saveDraft(tenant, readDraft(tenant, body), body.textOrNull('id'))
      return { id, receiptNo }
    }),
  ],
})

feature({
  for: ['SalonOwner'],
  routes: [
    put('/maintenance/receipts/:id/complete', ({ tenant }, id) => completeReceipt(tenant, id)),
    put('/maintenance/receipts/:id/cancel', ({ tenant }, id) => cancelReceipt(tenant, id)),
    post('/maintenance/receipts/:id/create-invoice', ({ tenant, body }, id) => {
      const document = documentOf(tenant, id)
      // Checked here because an invoiced receipt is still completed and so passes `documentOf`.
      if (document.isInvoiced) throw conflict('Fiş zaten faturalanmış.', 'ALREADY_INVOICED')
      const { invoiceNo } = invoiceDocument(tenant, document, {
        invoiceDate: body.text('invoiceDate'),
        dueDate: body.textOrNull('dueDate'),
        description: body.text('description', ''),
      })
      return { invoiceNo }
    }),
  ],
})
