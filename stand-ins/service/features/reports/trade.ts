/*
 * Builds the sales and purchase reports and the pivot from stock documents. All three start from
 * tradedDocuments, which keeps the documents in force within the scope and subtracts their
 * returns, so their totals agree with each other. Return documents are themselves part of its
 * result, so a caller must filter by type or by returnOf, or the same goods would count twice.
 * sales and purchases share trade and differ in the document type, the party and the names of the
 * fields.
 */
import {
  STOCK_DOCUMENT_TYPE_LABELS,
  StockDocumentStatus as Status,
  StockDocumentType as Type,
} from '@/services/enums/stock'
import { turkeyDayOf } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import { sumMoney } from '@/utils/money'
import { sumQuantities } from '../../ledger'
import type { Tenant } from '../../people'
import { type DocumentLine, type StockDocument, stockDocuments, totalsOf } from '../stock/stockBooking'
import { partyNames } from '../stock/stockDocuments'
import { covers, type Scope } from './scope'

export const isInForce = ({ status }: StockDocument) =>
  status === Status.Confirmed || status === Status.PartiallyReturned

/** The rest of a line after its returns. */
function leftOf(line: DocumentLine, returned: readonly DocumentLine[]): DocumentLine[] {
  // One sale can have several returns, so all lines that point back to this one are collected: 3
  // sold with 1 and 1 returned leaves 1.
  const back = returned.filter(({ originalLineId }) => originalLineId === line.id)
  const quantity = sumQuantities([line.quantity, ...back.map(one => -one.quantity)])
  // A fully returned line disappears, so it adds no row with a quantity of 0 to lists and
  // rankings.
  if (quantity <= 0) return []
  // Subtracts the amounts written on the returns instead of computing them anew from the price, so
  // the rest matches what was booked: 3300 less 1100 is 2200.
  const less = (amount: 'lineTotal' | 'vatAmount' | 'discountAmount') =>
    sumMoney([line[amount], ...back.map(one => -one[amount])])
  const amounts = { lineTotal: less('lineTotal'), vatAmount: less('vatAmount'), discountAmount: less('discountAmount') }
  return [{ ...line, quantity, ...amounts }]
}

/** The documents in force. Returned goods are subtracted on the day of the sale, not on that of the return. */
export function tradedDocuments(tenant: Tenant, scope: Scope) {
  const { all } = stockDocuments(tenant)
  // Taken from all documents, not just those in the scope: a sale of 31 March that came back on 2
  // April must be reduced in the report for March too.
  const returns = groupBy(all.filter(isInForce), ({ returnOf }) => returnOf)
  return all
    .filter(document => isInForce(document) && covers(scope, document, document.documentDate))
    .map(document => {
      const returned = returns.get(document.id) ?? []
      // Builds new objects, so the stored documents and lines keep their original amounts.
      return {
        ...document,
        totalAmount: sumMoney([document.totalAmount, ...returned.map(({ totalAmount }) => -totalAmount)]),
        codeDiscount: sumMoney([document.codeDiscount, ...returned.map(({ codeDiscount }) => -codeDiscount)]),
        lines: document.lines.flatMap(line =>
          leftOf(
            line,
            returned.flatMap(({ lines }) => lines),
          ),
        ),
      }
    })
}

const MOST_RANKED = 10

/** Groups the rows by id, and returns the groups with the highest amounts. */
function rank<Row>(
  rows: readonly Row[],
  idOf: (row: Row) => string | null,
  view: (rows: Row[], id: string) => { amount: number },
) {
  // view must return an amount, because the ranking and the cut depend on it. The cut comes last:
  // before the sort it would keep the first groups found instead of the largest.
  return [...groupBy(rows, idOf)]
    .map(([id, own]) => view(own, id))
    .sort((a, b) => b.amount - a.amount)
    .slice(0, MOST_RANKED)
}

function trade(tenant: Tenant, documentType: Type, scope: Scope, party: 'customer' | 'supplier') {
  const traded = tradedDocuments(tenant, scope).filter(document => document.documentType === documentType)
  const days = [...groupBy(traded, ({ documentDate }) => turkeyDayOf(documentDate))]
  const worth = (rows: { totalAmount: number }[]) => sumMoney(rows.map(({ totalAmount }) => totalAmount))
  // Lines without a productId are grouped by their name, which then also stands in the productId
  // field. The party decides which fields are read and written: "customer" gives customerId and
  // customerName. The days and the rankings come from the same documents as the total.
  return {
    total: worth(traded),
    totalVat: sumMoney(traded.map(document => totalsOf(document.lines, document).totalVat)),
    invoiceCount: traded.filter(({ isInvoiced }) => isInvoiced).length,
    stockDocumentCount: traded.length,
    days: days.sort(([a], [b]) => a.localeCompare(b)).map(([date, rows]) => ({ date, amount: worth(rows) })),
    topProducts: rank(
      traded.flatMap(({ lines }) => lines),
      ({ productId, productName }) => productId || productName,
      (lines, productId) => ({
        productId,
        name: lines[0]?.productName,
        quantity: sumQuantities(lines.map(({ quantity }) => quantity)),
        amount: sumMoney(lines.map(({ lineTotal }) => lineTotal)),
      }),
    ),
    topParties: rank(
      traded,
      document => document[`${party}Id`],
      (rows, id) => ({
        [`${party}Id`]: id,
        name: rows[0] && partyNames(tenant, rows[0])[`${party}Name`],
        count: rows.length,
        amount: worth(rows),
      }),
    ),
  }
}

/**
 * Gives the general fields of trade the names that belong to sales and passes on the others, such
 * as totalVat and topProducts, unchanged.
 */
export function sales(tenant: Tenant, scope: Scope) {
  const { total, days, topParties, ...rest } = trade(tenant, Type.Sale, scope, 'customer')
  return { totalSalesAmount: total, dailySales: days, topCustomers: topParties, ...rest }
}

export function purchases(tenant: Tenant, scope: Scope) {
  const { total, days, topParties, ...rest } = trade(tenant, Type.Purchase, scope, 'supplier')
  return { totalPurchaseAmount: total, dailyPurchases: days, topSuppliers: topParties, ...rest }
}

/**
 * Documents with their lines. Returns are listed only when their type is requested, because they are already subtracted
 * from their sales.
 */
export function stockPivot(tenant: Tenant, scope: Scope, query: URLSearchParams) {
  // A filter sent without a value counts as not set.
  const wanted = (name: string) => query.get(name) || undefined
  // The names must stay in the order of the variables on the left.
  const [type, supplierId, customerId, productId] = ['documentType', 'supplierId', 'customerId', 'productId'].map(
    wanted,
  )
  // A requested type selects exactly that type, returns included; without one, documents that are
  // a return of another are left out.
  const documents = tradedDocuments(tenant, scope)
    .filter(
      document =>
        (type ? document.documentType === Number(type) : !document.returnOf) &&
        (!supplierId || document.supplierId === supplierId) &&
        (!customerId || document.customerId === customerId),
    )
    .flatMap(document => {
      const lines = document.lines.filter(line => !productId || line.productId === productId)
      // With a product filter, a document that has no line of that product is dropped. Without
      // one, a document stays even when its returns have used up all its lines.
      if (productId && lines.length === 0) return []
      const { customerName, supplierName } = partyNames(tenant, document)
      const { id, documentNo, documentDate, documentType } = document
      // With a product filter, the total is that of the matching lines, not of the document: lines
      // of 1100 and 2200 filtered to the first give 1100.
      return {
        id,
        documentNo,
        documentDate,
        documentTypeName: STOCK_DOCUMENT_TYPE_LABELS[documentType] ?? 'Transfer',
        partyName: customerName ?? supplierName ?? '',
        ...totalsOf(lines, productId ? { totalAmount: sumMoney(lines.map(({ lineTotal }) => lineTotal)) } : document),
        lines,
      }
    })
    .sort((a, b) => b.documentDate.localeCompare(a.documentDate))
  // Adds up the rows after all filters, so the totals match the documents listed beside them.
  const sum = (name: 'totalAmount' | 'subTotal' | 'totalVat' | 'totalDiscount') =>
    sumMoney(documents.map(document => document[name]))
  return {
    totalAmount: sum('totalAmount'),
    totalSubTotal: sum('subTotal'),
    totalVat: sum('totalVat'),
    totalDiscount: sum('totalDiscount'),
    documentCount: documents.length,
    totalQuantity: sumQuantities(documents.flatMap(({ lines }) => lines.map(({ quantity }) => quantity))),
    documents,
  }
}
