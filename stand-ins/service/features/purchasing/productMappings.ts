/*
 * Records which supplier sells which product, and works out from booked purchases what the
 * products cost. purchasesOf is the common source: it yields the matching document lines by date,
 * and the last price, the price history and the comparison of suppliers depend on that order. When
 * it loads, the module also registers the number of suppliers as a figure for product views.
 */
import type { PriceHistoryEntry, SupplierPriceSummary } from '@/services/api/supplierMappings'
import { StockDocumentStatus, StockDocumentType } from '@/services/enums/stock'
import { groupBy } from '@/utils/lists'
import { roundMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import type { Tenant } from '../../people'
import { type RowOf, table } from '../../tables'
import { describeProducts, products } from '../products/products'
import { stockDocuments } from '../stock/stockBooking'
import { suppliers } from '../suppliers/suppliers'

/** Links each product to the suppliers that sell it. */
export const productMappings = table({
  productId: '',
  supplierId: '',
  supplierProductCode: '',
  supplierProductName: '',
  isPreferred: false,
  notes: '',
})

describeProducts({
  figures: (tenant, { id }) => ({
    supplierCount: productMappings(tenant).all.filter(({ productId }) => productId === id).length,
  }),
})

/** Purchases of a product, the newest last. */
function purchasesOf(tenant: Tenant, productId: string, supplierId?: string | null) {
  const { Draft, Cancelled } = StockDocumentStatus
  // Drafts, cancelled documents and documents without a supplier don't count. Without a supplierId
  // the purchases from all suppliers are returned. A document that lists the product on two lines
  // gives two entries, each with its own price.
  return stockDocuments(tenant)
    .all.filter(
      ({ documentType, status }) =>
        documentType === StockDocumentType.Purchase && status !== Draft && status !== Cancelled,
    )
    .filter(document => document.supplierId && (!supplierId || document.supplierId === supplierId))
    .flatMap(document => document.lines.filter(line => line.productId === productId).map(line => ({ document, line })))
    .sort((a, b) => a.document.documentDate.localeCompare(b.document.documentDate))
}
type Purchase = ReturnType<typeof purchasesOf>[number]

const supplierName = (tenant: Tenant, id: string | null) => suppliers(tenant).find(id ?? '')?.name ?? ''

/**
 * If the document has no reference number, its own number is shown instead.
 */
const historyEntry = (tenant: Tenant, { document, line }: Purchase): PriceHistoryEntry => ({
  date: document.documentDate,
  supplierName: supplierName(tenant, document.supplierId),
  unitPrice: line.unitPrice,
  eurUnitPrice: line.eurUnitPrice,
  usdUnitPrice: line.usdUnitPrice,
  eurExchangeRate: line.eurExchangeRate,
  usdExchangeRate: line.usdExchangeRate,
  quantity: line.quantity,
  referenceNo: document.referenceNo || document.documentNo,
})

function figures(prices: number[], round: (price: number) => number) {
  // Needs at least one price, since an empty list would give NaN and infinite limits, and needs
  // them by date, since the last element is taken as the latest. The average ignores quantities: 2
  // pieces at 10 and 100 pieces at 20 give 15.
  const sum = prices.reduce((total, price) => total + price, 0)
  return {
    average: round(sum / prices.length),
    min: Math.min(...prices),
    max: Math.max(...prices),
    last: prices.at(-1) ?? 0,
  }
}

/** Price figures in lira, and in each foreign currency from the purchases that were made in it. */
function summaryOf(tenant: Tenant, purchases: Purchase[]): SupplierPriceSummary {
  // A line without a price in this currency turns into an empty list, which flatMap drops, so it
  // doesn't pull the figures down to 0.
  const inCurrency = (name: 'eurUnitPrice' | 'usdUnitPrice') => purchases.flatMap(({ line }) => line[name] || [])
  const lira = figures(
    purchases.map(({ line }) => line.unitPrice),
    roundMoney,
  )
  const [euros, dollars] = [inCurrency('eurUnitPrice'), inCurrency('usdUnitPrice')]
  // Without purchases in a currency its figures stay undefined. The length check also keeps an
  // empty list away from figures.
  const eur = euros.length > 0 ? figures(euros, price => roundTo(price, 4)) : undefined
  const usd = dollars.length > 0 ? figures(dollars, price => roundTo(price, 4)) : undefined
  return {
    supplierName: supplierName(tenant, purchases[0]?.document.supplierId ?? null),
    purchaseCount: purchases.length,
    averagePrice: lira.average,
    minPrice: lira.min,
    maxPrice: lira.max,
    lastPrice: lira.last,
    eurAveragePrice: eur?.average,
    eurMinPrice: eur?.min,
    eurMaxPrice: eur?.max,
    eurLastPrice: eur?.last,
    usdAveragePrice: usd?.average,
    usdMinPrice: usd?.min,
    usdMaxPrice: usd?.max,
    usdLastPrice: usd?.last,
  }
}

function analysis({ tenant, query }: Call) {
  // The dates are compared as text. A missing start sorts before any date and "9999" after the
  // usual ones, so both ends are open by default. For the end only the first ten characters count,
  // or a purchase with a time on the last day would sort after that day and be lost.
  const [start, end] = [query.get('startDate') ?? '', query.get('endDate') ?? '9999']
  const purchases = purchasesOf(tenant, query.get('productId') ?? '', query.get('supplierId')).filter(
    ({ document }) => document.documentDate >= start && document.documentDate.slice(0, 10) <= end,
  )
  // Groups arise only from purchases that were found, so summaryOf gets at least one for each
  // supplier.
  return {
    priceHistory: purchases.map(purchase => historyEntry(tenant, purchase)),
    supplierComparison: [...groupBy(purchases, ({ document }) => document.supplierId).values()].map(bought =>
      summaryOf(tenant, bought),
    ),
  }
}

/**
 * The last price is not stored in the mapping but read from the purchases at each view. It is 0 if
 * the product was never bought from this supplier.
 */
const view = (tenant: Tenant, mapping: RowOf<typeof productMappings>) => ({
  ...mapping,
  supplierName: supplierName(tenant, mapping.supplierId),
  lastPrice: purchasesOf(tenant, mapping.productId, mapping.supplierId).at(-1)?.line.unitPrice ?? 0,
})

/**
 * Serves both adding and changing, so a change must send the whole mapping: a code or note that is
 * left out becomes empty, and isPreferred becomes false. Both ids are looked up among the tenant's
 * own records first.
 */
const read = ({ tenant, body }: Call) => ({
  productId: products(tenant).get(body.text('productId')).id,
  supplierId: suppliers(tenant).get(body.text('supplierId')).id,
  supplierProductCode: body.text('supplierProductCode', ''),
  supplierProductName: body.text('supplierProductName', ''),
  isPreferred: body.flag('isPreferred', false),
  notes: body.text('notes', ''),
})

/**
 * Makes one handler for each direction. If the query lacks the id, it is compared as null, which
 * no mapping has, so the list is empty.
 */
const listBy =
  (name: 'productId' | 'supplierId') =>
  ({ tenant, query }: Call) => ({
    mappings: productMappings(tenant)
      .all.filter(mapping => mapping[name] === query.get(name))
      .map(mapping => view(tenant, mapping)),
  })

feature({
  module: 'supplier_quotes',
  routes: [
    get('/supplier-quotes/product-mappings', listBy('productId')),
    get('/supplier-quotes/product-mappings/by-supplier', listBy('supplierId')),
    post('/supplier-quotes/product-mappings', call => productMappings(call.tenant).add(read(call))),
    put('/supplier-quotes/product-mappings/:id', (call, id) => {
      productMappings(call.tenant).change(id, read(call))
    }),
    del('/supplier-quotes/product-mappings/:id', ({ tenant }, id) => productMappings(tenant).remove(id)),
    get('/supplier-quotes/product-price-analysis', analysis),
  ],
})
