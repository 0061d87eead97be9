/*
 * Runs price requests from draft to purchase: a request names products and quantities, suppliers
 * get offers to price, and the chosen offer lines become purchase quotes. A request moves from
 * draft to collecting when offers are added, to collected when they are all priced, and to
 * purchase-quoted when the quotes are made. Selecting lines has to come before buying, as
 * `buyFromOffers` reads the quantities that `selectLines` stored. Sale quotes made for a request
 * move its status too, through the quote watcher. Rows are changed in place, so an assignment to a
 * request or an offer is already the saved change.
 */
import { QuoteStatus, QuoteType } from '@/services/enums/documents'
import { QuoteRequestStatus as Status, SupplierQuoteStatus } from '@/services/enums/purchasing'
import { turkeyDayOf } from '@/utils/days'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { sumQuantities } from '../../ledger'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { customers } from '../customers/customers'
import { products } from '../products/products'
import { partyNames } from '../stock/stockDocuments'
import { suppliers } from '../suppliers/suppliers'
import { makeQuote, quotes, watchQuotes } from '../trade/quotes'
import {
  addOffer,
  isPriced,
  lineWorth,
  type Offer,
  offers,
  offersFor,
  priceLines,
  readPrices,
  viewOffer,
  type WantedLine,
} from './offers'
import { productMappings } from './productMappings'

/**
 * Shown in place of the name when a product on an old request can no longer be found.
 */
const DELETED = 'Silinmiş ürün'

export const quoteRequests = table({
  requestNo: '',
  requestDate: '',
  validUntil: '',
  customerId: null as string | null,
  status: Status.Draft,
  description: '',
  lines: [] as (WantedLine & { description: string })[],
})
type QuoteRequest = RowOf<typeof quoteRequests>

export function makeRequest(tenant: Tenant, details: Partial<QuoteRequest>): QuoteRequest {
  // An empty date counts as missing, and today's date in Turkey takes its place. The result is
  // spread after `details` below, so that an empty date from there cannot overwrite it.
  const requestDate = details.requestDate || turkeyDayOf(new Date())
  const number = String(quoteRequests(tenant).all.length + 1).padStart(5, '0')
  return quoteRequests(tenant).add({ ...details, requestDate, requestNo: `TT-${requestDate.slice(0, 4)}-${number}` })
}

/**
 * Adds what clients need but the row does not store: names, the total quantity and line numbers
 * counted from 1 by position. A request has no supplier, so null is passed to the name lookup that
 * it shares with documents.
 */
function view(tenant: Tenant, request: QuoteRequest) {
  const { lines } = request
  return {
    ...request,
    deadline: request.validUntil,
    customerName: partyNames(tenant, { ...request, supplierId: null }).customerName,
    totalQuantity: sumQuantities(lines.map(({ quantity }) => quantity)),
    lines: lines.map((line, index) => ({
      ...line,
      lineNo: index + 1,
      productName: products(tenant).find(line.productId)?.name ?? DELETED,
    })),
  }
}

/**
 * Turns the body into the fields of a request and serves both creating and updating. It writes
 * nothing, so a refused body leaves the stored data as it was.
 */
function read({ tenant, body }: Call) {
  const customerId = body.textOrNull('customerId')
  // The result is not used; the call is there for the lookup alone.
  if (customerId) customers(tenant).get(customerId)
  const lines = body.items('lines').map(line => ({
    productId: products(tenant).get(line.text('productId')).id,
    quantity: line.number('quantity'),
    unit: line.text('unit', 'Adet'),
    description: line.text('description', ''),
  }))
  if (lines.length === 0) throw invalid('En az bir kalem ekleyin.')
  // Zero is refused as well as negative numbers. A single such line rejects the whole request.
  if (lines.some(({ quantity }) => quantity <= 0)) throw invalid("Miktar 0'dan büyük olmalıdır.")
  return {
    customerId,
    requestDate: body.text('requestDate'),
    validUntil: body.text('validUntil'),
    description: body.text('description', ''),
    lines,
  }
}

/**
 * Gate for updating and deleting: once offers have been collected, the request's lines have been
 * copied into them and must not drift apart. Returns the stored row itself, not a copy.
 */
function draftOf(tenant: Tenant, id: string) {
  const request = quoteRequests(tenant).get(id)
  if (request.status !== Status.Draft) throw conflict('Yalnızca taslak talepler değiştirilebilir.')
  return request
}

/** Marks the request as collected once all offers have all their prices: only then can they be compared. */
function markCollected(tenant: Tenant, requestId: string) {
  const request = quoteRequests(tenant).get(requestId)
  const known = offersFor(tenant, requestId)
  // The length check matters because `every` is true for an empty list, which would mark a request
  // without offers as collected. Requests in any other status are left alone.
  if (request.status === Status.Collecting && known.length > 0 && known.every(isPriced))
    request.status = Status.Collected
}

/** An offer for each supplier who is known to sell one of the products. */
export function collectOffers(tenant: Tenant, id: string) {
  const request = quoteRequests(tenant).get(id)
  const wanted = new Set(request.lines.map(({ productId }) => productId))
  // Suppliers who already have an offer are skipped further down, so collecting again adds the
  // newly mapped ones and keeps the prices already entered.
  const asked = new Set(offersFor(tenant, id).map(({ supplierId }) => supplierId))
  // A set, because a supplier mapped to several of the products must still get one offer. Inactive
  // suppliers are left out.
  const sellers = new Set(
    productMappings(tenant)
      .all.filter(({ productId, supplierId }) => wanted.has(productId) && suppliers(tenant).get(supplierId).isActive)
      .map(({ supplierId }) => supplierId),
  )
  // Refused only if nobody sells the products. If all sellers have been asked before, the call
  // succeeds and adds nothing.
  if (sellers.size === 0)
    throw invalid('Bu ürünleri satan tedarikçi bulunamadı. Önce Ürün Eşleştirme sayfasından tedarikçi bağlayın.')
  // Each new offer gets all lines of the request, including products that the supplier is not
  // mapped to. The VAT rate is the product's rate at this moment, and the line description stays
  // with the request.
  const lines = request.lines.map(({ description: _, ...line }) => ({
    ...line,
    vatRate: products(tenant).get(line.productId).vatRate,
  }))
  for (const supplierId of sellers) if (!asked.has(supplierId)) addOffer(tenant, id, supplierId, lines)
  // Only a draft moves on, so collecting again does not throw a later status back.
  if (request.status === Status.Draft) request.status = Status.Collecting
}

/** Changes the prices of an offer. Refused once the purchase is decided. */
export function changeOffer(tenant: Tenant, offerId: string, change: (offer: Offer) => void) {
  const offer = offers(tenant).get(offerId)
  // Checked before `change` runs, so that a refused call leaves the prices untouched.
  if (isDecided(tenant, offer.requestId)) throw conflict('Alış teklifleri oluşturuldu; fiyatlar artık değiştirilemez.')
  change(offer)
  if (isPriced(offer)) offer.status = SupplierQuoteStatus.Received
  // Has to follow the change, as it looks at the prices of all offers. With two offers, pricing
  // the first leaves the request collecting and pricing the second makes it collected.
  markCollected(tenant, offer.requestId)
}

/**
 * Derived from the quotes themselves instead of a flag on the request: it holds as long as one
 * purchase quote refers to the request. Sale quotes for the same request do not count.
 */
const isDecided = (tenant: Tenant, requestId: string) =>
  quotes(tenant).all.some(quote => quote.quoteRequestId === requestId && quote.quoteType === QuoteType.Purchase)

/**
 * Stores how much to buy from each offer line. `chosen` maps line ids to quantities and is the
 * complete selection, not an addition to the previous one. Ids that belong to no offer of this
 * request have no effect.
 */
export function selectLines(tenant: Tenant, requestId: string, chosen: Map<string, number | undefined>) {
  if (isDecided(tenant, requestId)) throw conflict('Bu talebin alış teklifleri zaten oluşturuldu.')
  const lines = offersFor(tenant, requestId).flatMap(offer => offer.lines)
  // A price of 0 counts as no price. This runs before the loop, so a refusal keeps the earlier
  // selection whole.
  if (lines.some(({ id, unitPrice }) => chosen.has(id) && !unitPrice))
    throw invalid('Fiyatı olmayan bir teklif seçilemez.')
  // A chosen line without a quantity, or with 0, is taken in full. For a line of 10, a chosen 4
  // stores 4, a chosen 0 stores 10, and a line absent from the map stores 0.
  for (const line of lines) line.selectedQuantity = chosen.has(line.id) ? chosen.get(line.id) || line.quantity : 0
}

/**
 * Turns the chosen offers into purchase quotes. They count as accepted, because the suppliers have named their prices
 * already.
 */
export function buyFromOffers(tenant: Tenant, requestId: string) {
  // Keeps a second call from buying the same goods again, since the first one leaves purchase
  // quotes behind.
  if (isDecided(tenant, requestId)) throw conflict('Bu talebin alış teklifleri zaten oluşturuldu.')
  const request = quoteRequests(tenant).get(requestId)
  const isChosen = ({ lines }: Offer) => lines.some(({ selectedQuantity }) => selectedQuantity > 0)
  const all = offersFor(tenant, requestId)
  if (!all.some(isChosen)) throw invalid('Önce alınacak teklifleri seçip kaydedin.')
  // Makes one quote for each supplier with a selected line. It holds just the selected lines, at
  // the selected quantity and not the offered one: 4 taken out of 10 gives a quote line of 4.
  const made = all.filter(isChosen).map(({ supplierId, lines }) =>
    makeQuote(tenant, {
      quoteType: QuoteType.Purchase,
      status: QuoteStatus.Accepted,
      supplierId,
      quoteRequestId: requestId,
      validUntil: request.validUntil,
      description: `${request.requestNo} numaralı talep için`,
      lines: lines
        .filter(({ selectedQuantity }) => selectedQuantity > 0)
        .map(({ productId, selectedQuantity, ...line }) => ({
          productId,
          quantity: selectedQuantity,
          unitPrice: line.unitPrice ?? 0,
          vatRate: line.vatRate ?? 0,
          eurUnitPrice: line.eurUnitPrice ?? undefined,
          eurExchangeRate: line.eurExchangeRate ?? undefined,
          usdUnitPrice: line.usdUnitPrice ?? undefined,
          usdExchangeRate: line.usdExchangeRate ?? undefined,
        })),
    }),
  )
  // Runs over all offers, so those without a selected line end up rejected.
  for (const offer of all) offer.status = isChosen(offer) ? SupplierQuoteStatus.Selected : SupplierQuoteStatus.Rejected
  // Set here because the watcher below reacts to sale quotes and ignores the purchase quotes just
  // made.
  request.status = Status.PurchaseQuoted
  return made
}

// Keeps the request in step with sale quotes that are made or ordered elsewhere. Purchase quotes
// pass through without effect.
watchQuotes({
  whenMade(tenant, { quoteRequestId, quoteType }) {
    const request = quoteRequestId ? quoteRequests(tenant).find(quoteRequestId) : undefined
    // A further sale quote must not pull a converted request back to the quoted status.
    if (request && quoteType === QuoteType.Sale && request.status !== Status.Converted)
      request.status = Status.SaleQuoted
  },
  whenOrdered(tenant, { quoteRequestId, quoteType }) {
    if (quoteRequestId && quoteType === QuoteType.Sale)
      quoteRequests(tenant).change(quoteRequestId, { status: Status.Converted })
  },
})

/**
 * Sets the offers side by side: one entry for each request line, and in it the price of each
 * supplier who offers that product.
 */
function comparison(tenant: Tenant, id: string) {
  const { requestNo, lines } = quoteRequests(tenant).get(id)
  // Both forms are needed: the view supplies the supplier's name and total, the stored offer its
  // lines with ids and selected quantities.
  const known = offersFor(tenant, id).map(offer => ({ offer, ...viewOffer(tenant, offer) }))
  return {
    requestNo,
    suppliers: known.map(({ supplierId, supplierName, totalAmount }) => ({ supplierId, supplierName, totalAmount })),
    products: lines.map(({ productId, quantity, unit }, index) => ({
      productId,
      productName: products(tenant).find(productId)?.name ?? DELETED,
      sku: products(tenant).find(productId)?.sku,
      quantity,
      unit,
      // If the request names a product twice, its second line gets the offer's second line for that product.
      supplierPrices: known.flatMap(({ offer, supplierName }) => {
        // Counts the earlier request lines with the same product. For products A, B, A the third
        // line has one A before it, so it takes index 1, the offer's second A.
        const nth = lines.slice(0, index).filter(line => line.productId === productId).length
        const line = offer.lines.filter(offered => offered.productId === productId)[nth]
        // An offer entered by hand may lack the product. The empty array makes `flatMap` leave
        // that supplier out of the row.
        if (!line) return []
        // Takes the selected quantity apart from the prices, because the result reports it as
        // `quantity` in place of the offered amount, with null when nothing is selected.
        const { id: supplierQuoteLineId, selectedQuantity, notes: _, ...prices } = line
        return {
          ...prices,
          supplierId: offer.supplierId,
          supplierName,
          supplierQuoteLineId,
          lineTotal: lineWorth(line),
          isSelected: selectedQuantity > 0,
          quantity: selectedQuantity || null,
        }
      }),
    })),
  }
}

// Ids under `/supplier-quotes/requests` are request ids, while those under
// `/supplier-quotes/supplier-quotes` belong to single offers.
feature({
  module: 'supplier_quotes',
  routes: [
    get('/supplier-quotes/requests', ({ tenant, query }) => {
      // The rows are turned into views before filtering because the search covers `customerName`,
      // which the stored request lacks. Reversing puts the latest request first.
      const rows = quoteRequests(tenant)
        .all.toReversed()
        .map(request => view(tenant, request))
      const found = selectRows(rows, query, { search: ['requestNo', 'customerName'], date: 'requestDate' })
      const { items, ...page } = pageOf(found, query)
      return { value: { ...page, requests: items } }
    }),
    get('/supplier-quotes/requests/:id', ({ tenant }, id) => ({ value: view(tenant, quoteRequests(tenant).get(id)) })),
    post('/supplier-quotes/requests', call => ({ value: view(call.tenant, makeRequest(call.tenant, read(call))) })),
    put('/supplier-quotes/requests/:id', (call, id) => {
      // The draft check runs first, then the whole body is read, and only then is anything
      // assigned, so a failure in either step changes nothing.
      Object.assign(draftOf(call.tenant, id), read(call))
    }),
    del('/supplier-quotes/requests/:id', ({ tenant }, id) => quoteRequests(tenant).remove(draftOf(tenant, id).id)),
    post('/supplier-quotes/requests/:id/collect-offers', ({ tenant }, id) => collectOffers(tenant, id)),
    get('/supplier-quotes/requests/:id/supplier-quotes', ({ tenant }, id) => ({
      supplierQuotes: offersFor(tenant, id).map(offer => viewOffer(tenant, offer)),
    })),
    get('/supplier-quotes/requests/:id/comparison', ({ tenant }, id) => ({ value: comparison(tenant, id) })),
    post('/supplier-quotes/requests/:id/select-lines', ({ tenant, body }, id) => {
      // A missing quantity becomes 0, which `selectLines` understands as the full quantity of the
      // line.
      const lines = body.items('lines').map(line => [line.text('lineId'), line.number('quantity', 0)] as const)
      selectLines(tenant, id, new Map(lines))
    }),
    post('/supplier-quotes/requests/:id/create-purchase-quote', ({ tenant }, id) => {
      const made = buyFromOffers(tenant, id)
      return { value: { quoteNo: made.map(({ quoteNo }) => quoteNo).join(', ') } }
    }),
    post('/supplier-quotes/requests/:id/manual-quote', ({ tenant, body }, id) => {
      const request = quoteRequests(tenant).get(id)
      if (isDecided(tenant, id)) throw conflict('Bu talebin alış teklifleri zaten oluşturuldu.')
      const { id: supplierId } = suppliers(tenant).get(body.text('supplierId'))
      // One offer per supplier, whether it was collected or entered by hand.
      if (offersFor(tenant, id).some(offer => offer.supplierId === supplierId))
        throw conflict('Bu tedarikçinin teklifi zaten var.')
      const lines = body.items('lines').map(line => {
        const { id: productId, vatRate } = products(tenant).get(line.text('productId'))
        const [quantity, unit] = [line.number('quantity'), line.text('unit', 'Adet')]
        return { productId, quantity, unit, ...readPrices(line, { vatRate }) }
      })
      if (lines.length === 0) throw invalid('En az bir kalem gereklidir.')
      addOffer(tenant, id, supplierId, lines)
      // Must come before `markCollected`, which acts only on collecting requests. A draft whose
      // first offer arrives fully priced thus passes through collecting to collected in one call.
      if (request.status === Status.Draft) request.status = Status.Collecting
      markCollected(tenant, id)
    }),
    get('/supplier-quotes/supplier-quotes/:id', ({ tenant }, id) => ({
      value: viewOffer(tenant, offers(tenant).get(id)),
    })),
    put('/supplier-quotes/supplier-quotes/:id/lines', ({ tenant, body }, id) =>
      changeOffer(tenant, id, offer => priceLines(offer, body.items('lines'))),
    ),
    put('/supplier-quotes/supplier-quotes/:id/status', ({ tenant, body }, id) => {
      const offer = offers(tenant).get(id)
      // A status can be set by hand only while the offer is waiting. After pricing has made it
      // received, or buying has settled it, this route no longer applies.
      if (offer.status !== SupplierQuoteStatus.Waiting) throw conflict('Teklifin durumu bu sırada değişti.')
      offer.status = body.number('status')
    }),
    post('/supplier-quotes/supplier-quotes/:id/import', ({ tenant, body }, id) =>
      changeOffer(tenant, id, offer => priceLines(offer, body.items('items'))),
    ),
  ],
})
