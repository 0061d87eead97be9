import { randomUUID } from 'node:crypto'
import type { StockDocumentLineInput } from '@/services/api/stock'
import { CustomerAccountEntryType } from '@/services/enums/customers'
import { ActivityLogType, SupplierAccountEntryType } from '@/services/enums/finance'
import {
  type CounterpartyReturnStatus,
  StockDocumentSourceType as Source,
  StockDocumentStatus as Status,
  StockDocumentType as Type,
} from '@/services/enums/stock'
import { turkeyDayOf } from '@/utils/days'
import { documentAmounts, lineAmounts } from '@/utils/lineAmounts'
import { roundMoney, sumMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import { activeBranchId } from '../../activeBranch'
import { postStockMovement, stockOf, sumQuantities } from '../../ledger'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { momentOf, postEntry } from '../customers/customerAccounts'
import { logActivity } from '../finance/activityLog'
import { type Goods, soldGoods } from '../menu/menu'
import { products } from '../products/products'
import { postSupplierEntry } from '../suppliers/suppliers'
import { warehouseFor } from './warehouses'

export interface LineInput extends StockDocumentLineInput {
  /** Name of an item without a stock card, such as a package. `productId` is empty then. */
  productName?: string
  packageId?: string | null
  /** In a return: the line of the original document whose goods come back. */
  originalLineId?: string
  /** Goods that the line takes off the stock or adds to it. Undefined: by today's recipes. */
  goods?: Goods[]
}

export interface DocumentLine extends LineInput {
  id: string
  lineNo: number
  productName: string
  productBarcode: string
  productUnit: string
  discountRate: number
  discountAmount: number
  vatRate: number
  vatAmount: number
  lineTotal: number
  stockBefore: number
  stockAfter: number
  goods: Goods[]
}

export const stockDocuments = table({
  documentNo: '',
  documentType: Type.Purchase,
  documentDate: '',
  status: Status.Confirmed,
  sourceType: Source.Manual,
  supplierId: null as string | null,
  customerId: null as string | null,
  warehouseId: '',
  referenceNo: '',
  description: '',
  isInvoiced: false,
  orderId: null as string | null,
  isPaidPosReceipt: false,
  /** By card, to the platform: the customer owes nothing for it, and gets nothing back on the account. */
  isPaidOnline: false,
  isLinkedTenantSale: false,
  isCounterpartyReturn: false,
  counterpartyReturnStatus: null as CounterpartyReturnStatus | null,
  /** The document whose goods come back with this one. */
  returnOf: null as string | null,
  /** Whether the buyer withdrew the return that this document answers. */
  isWithdrawn: false,
  totalAmount: 0,
  /** Delivery fee of an online order: part of the total, but of no line. */
  shippingAmount: null as number | null,
  codeDiscount: 0,
  /** Whether the amount is in the account of the customer or supplier. Cancelling the invoice takes it off there. */
  isOnAccount: false,
  branchId: null as string | null,
  lines: [] as DocumentLine[],
})
export type StockDocument = RowOf<typeof stockDocuments>

export type NewDocument = Partial<Omit<StockDocument, 'lines'>> & { documentType: Type; lines: LineInput[] }

export function toLine(tenant: Tenant, input: LineInput, index: number): DocumentLine {
  const { name, barcode, unit } = input.productId
    ? products(tenant).get(input.productId)
    : { name: input.productName ?? '', barcode: '', unit: 'Adet' }
  if (!(input.quantity > 0) || !(input.unitPrice >= 0)) throw invalid('Miktar ve fiyat geçersiz.')
  const { discount, vat, total } = lineAmounts(input)
  const stock = stockOf(tenant, input.productId)
  return {
    discountRate: 0,
    vatRate: 0,
    goods: input.productId ? soldGoods(tenant, input) : [],
    ...input,
    id: randomUUID(),
    lineNo: index + 1,
    productName: name,
    productBarcode: barcode,
    productUnit: unit,
    discountAmount: roundMoney(discount),
    vatAmount: roundMoney(vat),
    lineTotal: roundMoney(total),
    stockBefore: stock,
    stockAfter: stock,
  }
}

/**
 * Refuses a document before anything is booked. A sale may not exceed the recorded stock unless that is 0 or less: if
 * the cashier has the goods, the record must be wrong.
 */
export function checkDocument(tenant: Tenant, { documentType, warehouseId, lines }: NewDocument) {
  warehouseFor(tenant, warehouseId)
  if (documentType !== Type.Sale) return
  for (const { productId } of lines) {
    if (!productId) continue
    const stock = stockOf(tenant, productId)
    const wanted = sumQuantities(lines.flatMap(line => (line.productId === productId ? line.quantity : [])))
    if (stock > 0 && wanted > stock)
      throw conflict(`${products(tenant).get(productId).name} için yeterli stok yok. Mevcut: ${stock}`)
  }
}

/** Total of the lines, rounded only once, like the total that the program shows before it sends the document. */
export const worthOf = (lines: Parameters<typeof documentAmounts>[0]) => roundMoney(documentAmounts(lines).total)

type TotalParts = Partial<Pick<StockDocument, 'totalAmount' | 'shippingAmount' | 'codeDiscount'>>

/** The totals below the lines of documents, invoices, orders and quotes. */
export function totalsOf(
  lines: readonly DocumentLine[],
  { totalAmount = worthOf(lines), shippingAmount = 0, codeDiscount = 0 }: TotalParts = {},
) {
  const { gross, discount } = documentAmounts(lines)
  const foreignTotal = (rateName: 'eurExchangeRate' | 'usdExchangeRate') =>
    roundTo(
      lines.reduce((sum, line) => sum + (line[rateName] ? line.lineTotal / line[rateName] : 0), 0),
      4,
    )
  return {
    subTotal: sumMoney([gross, shippingAmount]),
    totalDiscount: sumMoney([discount, codeDiscount]),
    // Computed as the rest, so that the totals add up to the kuruş.
    totalVat: sumMoney([totalAmount, -gross, -(shippingAmount ?? 0), discount, codeDiscount]),
    totalAmount,
    eurTotalAmount: foreignTotal('eurExchangeRate'),
    usdTotalAmount: foreignTotal('usdExchangeRate'),
  }
}

/** The only way to create a document: forms, till, orders and imports all use it. */
export function bookDocument(tenant: Tenant, entry: NewDocument): StockDocument {
  if (entry.lines.length === 0) throw invalid('En az bir ürün ekleyin.')
  checkDocument(tenant, entry)
  const documentDate = entry.documentDate || turkeyDayOf(new Date())
  const document = stockDocuments(tenant).add({
    totalAmount: worthOf(entry.lines),
    branchId: activeBranchId(),
    ...entry,
    documentNo:
      entry.documentNo ??
      `SF-${documentDate.slice(0, 4)}-${String(stockDocuments(tenant).all.length + 1).padStart(5, '0')}`,
    documentDate,
    warehouseId: warehouseFor(tenant, entry.warehouseId).id,
    lines: entry.lines.map((line, index) => toLine(tenant, line, index)),
  })
  if (document.sourceType !== Source.Till)
    logDocument(tenant, document, ActivityLogType.StockDocumentCreated, documentDate)
  if (document.status === Status.Confirmed) applyDocument(tenant, document)
  return document
}

export function logDocument(tenant: Tenant, document: StockDocument, type: ActivityLogType, at?: string) {
  const { documentNo, customerId, totalAmount } = document
  const amount = type === ActivityLogType.StockDocumentCancelled ? -totalAmount : totalAmount
  logActivity(tenant, { type, description: `${documentNo} numaralı fiş`, customerId, amount, at })
}

/** A transfer between warehouses doesn't change the business's total stock. */
const movesStock = ({ documentType }: StockDocument) => documentType !== Type.Transfer

/** Moves the goods, and updates the account of the customer or supplier. */
export function applyDocument(tenant: Tenant, document: StockDocument) {
  document.status = Status.Confirmed
  if (!movesStock(document)) return
  for (const line of document.lines) {
    const { stockBefore, stockAfter } = moveLine(tenant, document, line, document.documentType, document.documentNo)
    Object.assign(line, { stockBefore, stockAfter })
  }
  putOnAccount(tenant, document)
}

/** Reverses `applyDocument`. */
export function reverseDocument(tenant: Tenant, document: StockDocument) {
  const type = document.documentType < Type.Sale ? Type.AdjustmentOut : Type.AdjustmentIn
  document.status = Status.Cancelled
  if (document.sourceType !== Source.Till) logDocument(tenant, document, ActivityLogType.StockDocumentCancelled)
  if (!movesStock(document)) return
  const reference = `${document.documentNo} iptali`
  for (const line of document.lines)
    moveLine(tenant, { ...document, documentDate: turkeyDayOf(new Date()) }, line, type, reference)
  takeOffAccount(tenant, document)
}

export function putOnAccount(tenant: Tenant, document: StockDocument) {
  if (document.isOnAccount) return
  document.isOnAccount = true
  bookParty(tenant, document, 1, `${document.documentNo} numaralı fiş`)
}

export function takeOffAccount(tenant: Tenant, document: StockDocument) {
  if (!document.isOnAccount) return
  document.isOnAccount = false
  const documentDate = turkeyDayOf(new Date())
  bookParty(tenant, { ...document, documentDate }, -1, `${document.documentNo} iptali`)
}

function moveLine(
  tenant: Tenant,
  { id, warehouseId, documentDate, supplierId, customerId }: StockDocument,
  line: DocumentLine,
  type: Type,
  referenceNo: string,
) {
  const stockBefore = stockOf(tenant, line.productId)
  for (const goods of line.goods)
    postStockMovement(tenant, {
      ...goods,
      warehouseId,
      type,
      unitPrice: goods.productId === line.productId ? line.unitPrice : 0,
      movementDate: momentOf(documentDate),
      referenceNo,
      supplierId,
      customerId,
      sourceId: id,
    })
  return { stockBefore, stockAfter: stockOf(tenant, line.productId) }
}

function bookParty(tenant: Tenant, document: StockDocument, sign: 1 | -1, description: string) {
  const { id, documentType, documentDate, supplierId, customerId, sourceType } = document
  const { totalAmount: amount } = document
  if (amount === 0) return
  if (supplierId) {
    const isPurchase = documentType === Type.Purchase
    const type = isPurchase ? SupplierAccountEntryType.Purchase : SupplierAccountEntryType.Return
    postSupplierEntry(
      tenant,
      supplierId,
      sign > 0 ? type : SupplierAccountEntryType.Adjustment,
      (isPurchase ? amount : -amount) * sign,
      { description, transactionDate: momentOf(documentDate), sourceId: id },
    )
  } else if (customerId && !document.isPaidPosReceipt && !document.isPaidOnline && sourceType !== Source.Till) {
    // Sales at the till are left out, because the till books their money itself.
    const isSale = documentType === Type.Sale
    const { Charge, Refund, Adjustment } = CustomerAccountEntryType
    postEntry(tenant, customerId, {
      type: sign < 0 ? Adjustment : isSale ? Charge : Refund,
      amount: sign < 0 && isSale ? -amount : amount,
      description,
      transactionDate: documentDate,
      source: 'stock',
    })
  }
}
