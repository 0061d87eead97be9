/*
 * Keeps quotes for sales and purchases, from draft to conversion into an order. New and edited
 * quotes both pass through check before their lines are built and stored. Status changes follow
 * the shared transition table, and only an accepted quote can be converted, which places an order
 * that is already approved. Watchers are told when a quote is made and when it is ordered.
 */
import {
  OrderStatus,
  OrderType,
  QUOTE_STATUS_LABELS,
  QUOTE_STATUS_TRANSITIONS,
  QuoteType,
  QuoteStatus as Status,
} from '@/services/enums/documents'
import { turkeyDayOf } from '@/utils/days'
import type { Call } from '../../call'
import { del, feature, get, patch, post, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid, Refusal } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { customers } from '../customers/customers'
import { products } from '../products/products'
import { type DocumentLine, type LineInput, toLine, totalsOf } from '../stock/stockBooking'
import { partyNames, readLine } from '../stock/stockDocuments'
import { suppliers } from '../suppliers/suppliers'
import { documentPdf, placeOrder } from './orders'

type QuoteLine = DocumentLine & { description?: string }

export const quotes = table({
  quoteNo: '',
  quoteType: QuoteType.Sale,
  quoteDate: '',
  validUntil: '',
  status: Status.Draft,
  supplierId: null as string | null,
  customerId: null as string | null,
  referenceNo: '',
  description: '',
  /** The request for which suppliers' offers were gathered. */
  quoteRequestId: null as string | null,
  /** Number of the order that was made from the quote. */
  convertedStockDocumentNo: null as string | null,
  lines: [] as QuoteLine[],
})
type Quote = RowOf<typeof quotes>

/**
 * Both are called after the quote has been stored or changed, within the same request, so an error
 * thrown by a watcher reaches the caller.
 */
interface QuoteWatcher {
  whenMade: (tenant: Tenant, quote: Quote) => void
  whenOrdered: (tenant: Tenant, quote: Quote) => void
}
/**
 * One list for all tenants, which is why the tenant is handed to each call.
 */
const watchers: QuoteWatcher[] = []
/** Calls `watcher` when a quote is made or ordered, so that the quotes needn't import the requests. */
export const watchQuotes = (watcher: QuoteWatcher) => void watchers.push(watcher)

/**
 * Uses find and its own refusal, so that the answer carries the code QUOTE_NOT_FOUND.
 */
function getQuote(tenant: Tenant, id: string) {
  const quote = quotes(tenant).find(id)
  if (!quote) throw new Refusal(404, 'Teklif bulunamadı.', 'QUOTE_NOT_FOUND')
  return quote
}

/**
 * Refuses a quote that can't be stored, and changes nothing itself. The party is checked first,
 * then the products, then that there are lines at all.
 */
function check(
  tenant: Tenant,
  {
    quoteType,
    supplierId,
    customerId,
    quoteRequestId,
    lines,
  }: Pick<Quote, 'quoteType' | 'supplierId' | 'customerId' | 'quoteRequestId'> & { lines: LineInput[] },
) {
  // Pairs the prefix of the refusal code with the table to search: a purchase without a supplier
  // gives SUPPLIER_REQUIRED, a sale to an unknown customer CUSTOMER_NOT_FOUND.
  const [party, known] =
    quoteType === QuoteType.Purchase
      ? (['SUPPLIER', suppliers(tenant)] as const)
      : (['CUSTOMER', customers(tenant)] as const)
  const id = quoteType === QuoteType.Purchase ? supplierId : customerId
  // A quote for a request may have no known customer.
  if (!id && !quoteRequestId) throw new Refusal(400, 'Taraf seçilmedi.', `${party}_REQUIRED`)
  if (id && !known.find(id)) throw new Refusal(404, 'Taraf bulunamadı.', `${party}_NOT_FOUND`)
  if (lines.some(({ productId }) => !products(tenant).find(productId)))
    throw new Refusal(404, 'Ürün bulunamadı.', 'PRODUCT_NOT_FOUND')
  // An empty list passes the product check above, so it needs its own.
  if (lines.length === 0) throw invalid('En az bir ürün ekleyin.')
}

/**
 * Only the type and the lines are required; the table's defaults or makeQuote fill in the rest.
 */
type NewQuote = Partial<Omit<Quote, 'lines'>> & {
  quoteType: QuoteType
  lines: (LineInput & { description?: string })[]
}

export function makeQuote(tenant: Tenant, { lines, ...details }: NewQuote): Quote {
  // The nulls stand in for ids that the caller left out, and `details` replaces them where it has
  // a value.
  check(tenant, { supplierId: null, customerId: null, quoteRequestId: null, ...details, lines })
  const quoteDate = details.quoteDate || turkeyDayOf(new Date())
  // Counts the tenant's stored quotes of both types. With 12 of them, a quote dated in 2025
  // becomes TKL-2025-00013.
  const number = String(quotes(tenant).all.length + 1).padStart(5, '0')
  // The number comes after `details`, so a duplicated quote doesn't keep the number of its source.
  const quote = quotes(tenant).add({
    ...details,
    quoteNo: `TKL-${quoteDate.slice(0, 4)}-${number}`,
    quoteDate,
    lines: lines.map((line, index) => toLine(tenant, line, index)),
  })
  for (const { whenMade } of watchers) whenMade(tenant, quote)
  return quote
}

/**
 * Leaves out the type and the request id, so an edit can't change them; the route for new quotes
 * reads both itself.
 */
const readQuote = ({ body }: Call) => ({
  quoteDate: body.text('quoteDate'),
  validUntil: body.text('validUntil'),
  supplierId: body.textOrNull('supplierId'),
  customerId: body.textOrNull('customerId'),
  description: body.text('description', ''),
  referenceNo: body.text('referenceNo', ''),
  lines: body.items('lines').map(line => ({ ...readLine(line), description: line.text('description', '') })),
})

/**
 * canEdit and canConvert repeat the conditions that the edit route and convertQuote enforce, and
 * have to change together with them.
 */
function view(tenant: Tenant, quote: Quote) {
  const { lines, ...fields } = quote
  return {
    ...fields,
    ...totalsOf(lines),
    ...partyNames(tenant, quote),
    quoteTypeName: quote.quoteType === QuoteType.Sale ? 'Satış Teklifi' : 'Alış Teklifi',
    statusName: QUOTE_STATUS_LABELS[quote.status],
    canEdit: quote.status === Status.Draft,
    canConvert: quote.status === Status.Accepted,
  }
}

const withLines = (tenant: Tenant, quote: Quote) => ({
  value: { ...view(tenant, quote), lines: quote.lines.map(({ goods: _, ...line }) => line) },
})

/**
 * Turns stored lines back into input for toLine, without the id and goods that belong to the
 * source line.
 */
const bareLines = (lines: readonly QuoteLine[]) => lines.map(({ id: _, goods: _goods, ...line }) => line)

/**
 * Makes an order from an accepted quote. The quote is Converted afterwards, so a second call is
 * refused and one quote can't give two orders.
 */
export function convertQuote(tenant: Tenant, id: string, by?: string) {
  const quote = getQuote(tenant, id)
  if (quote.status !== Status.Accepted) throw conflict('Teklif bu sırada değişti.', 'QUOTE_CONCURRENCY_CONFLICT')
  // The order skips the approve step, and gets today's date rather than the quote's because none
  // is passed. It is not sent through the automated steps.
  const order = placeOrder(
    tenant,
    {
      orderType: quote.quoteType === QuoteType.Sale ? OrderType.Sale : OrderType.Purchase,
      status: OrderStatus.Approved,
      supplierId: quote.supplierId,
      customerId: quote.customerId,
      description: `${quote.quoteNo} numaralı tekliften`,
      lines: bareLines(quote.lines),
    },
    by,
  )
  // Comes after placeOrder, so that a refused order leaves the quote Accepted.
  Object.assign(quote, { status: Status.Converted, convertedStockDocumentNo: order.orderNo })
  for (const { whenOrdered } of watchers) whenOrdered(tenant, quote)
  return order
}

feature({
  module: 'quotes',
  routes: [
    get('/quotes', ({ tenant, query }) => {
      const rows = quotes(tenant)
        .all.toReversed()
        .map(quote => view(tenant, quote))
      // The rows are returned under `quotes` instead of `items`, next to the other page fields.
      const { items, ...page } = pageOf(selectRows(rows, query, { date: 'quoteDate' }), query)
      return { value: { ...page, quotes: items } }
    }),
    get('/quotes/:id', ({ tenant }, id) => withLines(tenant, getQuote(tenant, id))),
    get('/quotes/:id/pdf', ({ tenant }, id) => {
      const quote = getQuote(tenant, id)
      const { supplierName, customerName } = partyNames(tenant, quote)
      // Has no total, so documentPdf adds up the lines.
      const head = { no: quote.quoteNo, date: quote.quoteDate, party: supplierName ?? customerName }
      return documentPdf('Teklif', head, quote.lines)
    }),
    post('/quotes', call => {
      const quoteRequestId = call.body.textOrNull('quoteRequestId')
      const quoteType = call.body.number('quoteType')
      return withLines(call.tenant, makeQuote(call.tenant, { ...readQuote(call), quoteType, quoteRequestId }))
    }),
    put('/quotes/:id', (call, id) => {
      const quote = getQuote(call.tenant, id)
      if (quote.status !== Status.Draft) throw conflict('Teklif artık düzenlenemez.', 'QUOTE_NOT_EDITABLE')
      const { lines, ...details } = readQuote(call)
      // The stored quote comes first, so its type and request id take part in the check while the
      // edited fields replace the old ones.
      check(call.tenant, { ...quote, ...details, lines })
      // Replaces all lines at once. They are built before the assignment begins, so an error in
      // toLine leaves the quote unchanged.
      Object.assign(quote, details, { lines: lines.map((line, index) => toLine(call.tenant, line, index)) })
    }),
    post('/quotes/:id/duplicate', ({ tenant }, id) => {
      // Without these fields the copy starts as a draft dated today, with no link to an order. The
      // rest is taken over, including validUntil and the request id.
      const {
        id: _,
        status: _status,
        convertedStockDocumentNo: _no,
        quoteDate: _date,
        lines,
        ...details
      } = getQuote(tenant, id)
      const copy = makeQuote(tenant, { ...details, lines: bareLines(lines) })
      return { value: { quoteId: copy.id, quoteNo: copy.quoteNo } }
    }),
    patch('/quotes/:id/status', ({ tenant, body }, id) => {
      const quote = getQuote(tenant, id)
      const status = body.number('status')
      // The table lists the states that may follow the current one; any other target is refused as
      // a conflict.
      if (!QUOTE_STATUS_TRANSITIONS[quote.status].includes(status))
        throw conflict('Teklif bu sırada değişti.', 'QUOTE_CONCURRENCY_CONFLICT')
      quote.status = status
    }),
    post('/quotes/:id/convert', ({ tenant, user }, id) => ({
      value: { orderNo: convertQuote(tenant, id, fullName(user)).orderNo },
    })),
    del('/quotes/:id', ({ tenant }, id) => {
      // A converted quote has to stay, because the order made from it names it in its description.
      if (getQuote(tenant, id).status === Status.Converted) throw conflict('Siparişe dönüşen teklif silinemez.')
      quotes(tenant).remove(id)
    }),
  ],
})
