/*
 * Seeds the purchasing side of the demo: who supplies which product at what price, what is owed to
 * suppliers, requests for quotes at different stages, and invitations between businesses. It goes
 * through the same functions as the features, such as bookDocument and convertQuote, instead of
 * writing finished records. The steps build on each other: the purchases create the balances that
 * the supplier payments read, and the product mappings supply the products that the requests ask
 * for. Dates count back from today, so the data keeps its age whenever it is seeded.
 */
import { QuoteStatus, QuoteType } from '@/services/enums/documents'
import { PaymentMethod } from '@/services/enums/payments'
import { QuoteRequestStatus as Status } from '@/services/enums/purchasing'
import { StockDocumentType } from '@/services/enums/stock'
import { turkeyDayOf } from '@/utils/days'
import { daysAgo } from '../days'
import { feature } from '../feature'
import { customers } from '../features/customers/customers'
import { products } from '../features/products/products'
import { offersFor } from '../features/purchasing/offers'
import { productMappings } from '../features/purchasing/productMappings'
import {
  buyFromOffers,
  changeOffer,
  collectOffers,
  makeRequest,
  quoteRequests,
  selectLines,
} from '../features/purchasing/quoteRequests'
import { invite, join, tradeLinks } from '../features/purchasing/supplierLinks'
import { bookDocument } from '../features/stock/stockBooking'
import { adjustSupplier, paySupplier } from '../features/suppliers/supplierAccounts'
import { DEMO_SUPPLIER_IDS, suppliers } from '../features/suppliers/suppliers'
import { convertQuote, makeQuote, quotes } from '../features/trade/quotes'
import { balanceOf } from '../ledger'
import type { Tenant } from '../people'
import type { Demo } from './businesses'
// Imported first: seeds the documents from which balances and stock result.
import './trade'

/**
 * A negative count gives a day in the future, which the validity dates below rely on.
 */
const dayBack = (days: number) => turkeyDayOf(daysAgo(days))

/** Six products that two or three suppliers sell, with their purchases over half a year. */
function seedMappings(tenant: Tenant) {
  const { wholesale, farm } = DEMO_SUPPLIER_IDS
  const importer = suppliers(tenant).add({ name: 'Ege İthalat Gıda Ltd.', phone: '02320005518' }).id
  // Keys are the beginnings of product names. The order of the suppliers matters: the first is the
  // preferred one and the cheapest, and each further one charges more.
  const sellers = {
    'Bulgur Pilavlık': [wholesale, farm],
    'Nohut 1 kg': [wholesale, farm, importer],
    'Toz Şeker 1 kg': [wholesale, importer],
    'Un 5 kg': [wholesale, farm, importer],
    'Makarna Burgu': [wholesale, importer],
    'Zeytinyağlı Sabun': [importer, farm],
  }
  for (const [index, [name, supplierIds]] of Object.entries(sellers).entries()) {
    const product = products(tenant).all.find(known => known.name.startsWith(name))
    // Stops the seeding when a product was renamed, rather than leaving the later steps without
    // its mappings and purchases.
    if (!product) throw new Error(`No product "${name}"`)
    const { id: productId, purchasePrice, vatRate } = product
    for (const [place, supplierId] of supplierIds.entries()) {
      productMappings(tenant).add({
        productId,
        supplierId,
        supplierProductCode: `${['MT', 'YK', 'EG'][place]}-${100 + index}`,
        supplierProductName: name.toLocaleUpperCase('tr'),
        isPreferred: place === 0,
      })
      // Months run from the oldest purchase to the newest, so each supplier's documents are booked
      // in the order of their dates.
      for (const month of [5, 3, 1]) {
        // Each place in the list adds 6% of the purchase price and each month back takes off 3%.
        // With a purchase price of 100, the second supplier charged 91 five months ago (1 + 0.06 -
        // 0.15) and 103 one month ago.
        const unitPrice = Math.round(purchasePrice * (1 + place * 0.06 - month * 0.03) * 100) / 100
        const eurExchangeRate = 48 - month
        // Four decimals keep the converted price close to the lira price: 91 at a rate of 43 gives
        // 2.1163. The lines of the importer alone carry these two fields.
        const inEuro = { eurExchangeRate, eurUnitPrice: Math.round((unitPrice / eurExchangeRate) * 10_000) / 10_000 }
        // Adding index and place to the days spreads the documents over different dates. The
        // reference stays unique because place and month each fill one digit: index 3, place 2,
        // month 5 gives 7325.
        bookDocument(tenant, {
          documentType: StockDocumentType.Purchase,
          documentDate: dayBack(month * 30 + index + place),
          supplierId,
          referenceNo: `İRS-${7000 + index * 100 + place * 10 + month}`,
          lines: [{ productId, quantity: 4, unitPrice, vatRate, ...(supplierId === importer ? inEuro : {}) }],
        })
      }
    }
  }
  return importer
}

/** A supplier to whom the business owes money, one who owes money to the business, and one whose account is settled. */
function seedAccounts(tenant: Tenant, importer: string) {
  // Must run after the purchases are booked, since two of the amounts below are computed from the
  // balance at that moment.
  const { wholesale, farm } = DEMO_SUPPLIER_IDS
  const pay = (supplierId: string, days: number, amount: number, description = '') =>
    paySupplier(tenant, supplierId, {
      amount,
      description,
      paymentMethod: PaymentMethod.Cash,
      paymentDate: dayBack(days),
    })
  pay(wholesale, 12, 1500, 'Haftalık ödeme')
  adjustSupplier(tenant, wholesale, -0.5, { description: 'Kuruş farkı', date: dayBack(11) })
  // Pays the whole balance and 250 more, which leaves the importer holding an advance.
  pay(importer, 9, balanceOf(tenant, importer) + 250, 'Gelecek sevkiyat için avans')
  // Books the exact opposite of the farm's balance, which brings it to zero whatever the purchases
  // added up to.
  adjustSupplier(tenant, farm, -balanceOf(tenant, farm), { description: 'Yıl sonu mutabakatı', date: dayBack(2) })
}

/** A request in every state. */
function seedRequests(tenant: Tenant) {
  const [, customer] = customers(tenant).all
  const wanted = productMappings(tenant).all.map(({ productId }) => productId)
  // Mappings repeat a product once per supplier. Without the Set, first and second could be the
  // same product.
  const [first = '', second = ''] = new Set(wanted)
  // Valid for 14 days from the request date: one made 4 days ago runs for 10 more days, one made
  // 33 days ago has lapsed. Without a second customer the request belongs to none.
  const request = (days: number, description = '') =>
    makeRequest(tenant, {
      requestDate: dayBack(days),
      validUntil: dayBack(days - 14),
      customerId: customer?.id ?? null,
      description,
      lines: [
        { productId: first, quantity: 10, unit: 'Adet', description: '' },
        { productId: second, quantity: 25, unit: 'Adet', description: 'Vakumlu paket' },
      ],
    }).id
  // Fills in the offers' prices: the first offer gets the plain purchase price, the second 2 more,
  // the third 4 more. The helper for bought requests relies on this when it takes the first offer
  // as the cheapest.
  const price = (id: string) => {
    for (const [place, { id: offerId }] of offersFor(tenant, id).entries())
      changeOffer(tenant, offerId, ({ lines }) => {
        for (const line of lines)
          Object.assign(line, { unitPrice: products(tenant).get(line.productId).purchasePrice + place * 2 })
      })
  }
  const collected = (days: number) => {
    const id = request(days)
    collectOffers(tenant, id)
    price(id)
    return id
  }
  const bought = (days: number) => {
    const id = collected(days)
    const [cheapest] = offersFor(tenant, id)
    // Takes the full quantity of each line in that offer. If there is no offer, the map is empty
    // and nothing is selected.
    selectLines(tenant, id, new Map(cheapest?.lines.map(line => [line.id, line.quantity])))
    buyFromOffers(tenant, id)
    return id
  }
  // Each helper contains the one before it: request, collected, bought, sold. The sales quote
  // carries the request's id, which ties the sale to the purchase behind it.
  const sold = (days: number) => {
    const quoteRequestId = bought(days)
    const lines = [{ productId: first, quantity: 10, unitPrice: 60, vatRate: 1 }]
    const [quoteType, customerId] = [QuoteType.Sale, customer?.id ?? null]
    return makeQuote(tenant, { quoteType, customerId, quoteRequestId, validUntil: dayBack(days - 30), lines })
  }
  // From here on the requests go from the oldest to the newest and stop at different stages:
  // converted sale, cancelled, open quote, bought, priced offers, offers without prices from this
  // code, and bare request.
  const { id: ordered } = sold(40)
  quotes(tenant).change(ordered, { status: QuoteStatus.Accepted })
  convertQuote(tenant, ordered)
  quoteRequests(tenant).change(request(33, 'Müşteri vazgeçti'), { status: Status.Cancelled })
  sold(21)
  bought(15)
  collected(9)
  collectOffers(tenant, request(4))
  request(1, 'Mevsim sonu stok tazeleme')
}

function seedLinks({ service, restaurant, salon, suspended }: Demo) {
  const link = (supplier: Tenant, customer: Tenant) => {
    const { code } = invite(supplier, 7, `${customer.name} için`)
    join(service, customer, code)
  }
  link(salon, restaurant)
  link(restaurant, suspended)
  // Backdates all links that the service holds at this point, so it has to come after both joins.
  for (const known of tradeLinks(service).all) known.linkedAt = daysAgo(60)
  // None of these three codes is passed to join: one invitation is dated 20 days back, one is
  // cancelled and one is left as issued.
  invite(restaurant, 3, 'Fuarda verilen', new Date(daysAgo(20)))
  invite(restaurant, 30, 'Yanlış süreyle').isCancelled = true
  invite(restaurant, 7, 'Moda Kahve için')
}

// The importer is created with the mappings, so its id is handed on to the accounts step.
feature({
  seed(demo) {
    const importer = seedMappings(demo.restaurant)
    seedAccounts(demo.restaurant, importer)
    seedRequests(demo.restaurant)
    seedLinks(demo)
  },
})
