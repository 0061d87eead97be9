/*
 * Fills the restaurant's stock with documents dated by counting days back from today. Small
 * helpers turn a product name into a priced line and a list of lines into a booked document. The
 * opening count and the purchases are booked first, then sales, returns, invoices, corrections and
 * a cancellation. Later steps lean on earlier ones: a return needs the id of its document and of
 * the lines in it, so the original has to be booked before it.
 */
import {
  CounterpartyReturnStatus,
  StockDocumentSourceType as Source,
  StockDocumentStatus as Status,
  StockDocumentType as Type,
} from '@/services/enums/stock'
import { turkeyDayOf } from '@/utils/days'
import { daysAgo } from '../days'
import { feature } from '../feature'
import { customers } from '../features/customers/customers'
import { menuItems } from '../features/menu/menu'
import { products } from '../features/products/products'
import { bookDocument, type LineInput, type NewDocument } from '../features/stock/stockBooking'
import { cancelDocument } from '../features/stock/stockDocuments'
import { returnGoods } from '../features/stock/stockReturns'
import { DEMO_SUPPLIER_IDS } from '../features/suppliers/suppliers'
import { invoiceDocument, invoices } from '../features/trade/invoices'
import type { Tenant } from '../people'
import { DEMO_CUSTOMER_IDS } from './customers'
import { DEMO_PRODUCT_IDS, SHELF_PRODUCTS } from './products'

const dayBack = (days: number) => turkeyDayOf(daysAgo(days))

/** A market's last weeks, with a document for each special case on the documents' screen. */
function seedDocuments(tenant: Tenant) {
  const { tea, honey, oversold, refused } = DEMO_PRODUCT_IDS
  const { wholesale, farm, linked } = DEMO_SUPPLIER_IDS
  // Takes the first letters of a name or a product id. When no name starts with the text, the text
  // itself serves as the id, which is how the values of DEMO_PRODUCT_IDS get through line().
  const byName = (name: string) => products(tenant).all.find(product => product.name.startsWith(name)) ?? { id: name }
  // Price and VAT rate come from the product, but details are spread last and win, so a purchase
  // can put its own unitPrice in place of the sale price.
  const line = (name: string, quantity: number, details: Partial<LineInput> = {}): LineInput => {
    const { id, salePrice, vatRate } = products(tenant).get(byName(name).id)
    return { productId: id, quantity, unitPrice: salePrice, vatRate, ...details }
  }
  const book = (days: number, documentType: Type, lines: LineInput[], details: Partial<NewDocument> = {}) =>
    bookDocument(tenant, { documentDate: dayBack(days), documentType, ...details, lines })
  const buy = (days: number, supplierId: string, lines: LineInput[], details?: Partial<NewDocument>) =>
    book(days, Type.Purchase, lines, { supplierId, ...details })

  // A dish without a recipe is counted in portions.
  const portions = menuItems(tenant).all.flatMap(({ productId, isCombo, recipeLines }) =>
    productId && !isCombo && recipeLines.length === 0 ? [{ productId, quantity: 80, unitPrice: 0 }] : [],
  )
  book(46, Type.AdjustmentIn, portions, { description: 'Açılış sayımı' })

  const deliveries = SHELF_PRODUCTS.filter(({ openingStock }) => openingStock > 0)
  const perDelivery = 8
  // The offset into the goods also moves the date and the reference: 0 gives 45 days ago and
  // İRS-4100, 8 gives 37 days ago and İRS-4108. Up to 48 goods keep the dates in the past, since
  // the last batch then starts at 40 and lands 5 days ago.
  for (let first = 0; first < deliveries.length; first += perDelivery) {
    const lines = deliveries
      .slice(first, first + perDelivery)
      .map(({ name, openingStock, purchasePrice }) => line(name, openingStock, { unitPrice: purchasePrice }))
    buy(45 - first, wholesale, lines, { referenceNo: `İRS-${4100 + first}` })
  }
  buy(30, farm, [line(tea, 40, { unitPrice: 100 }), line(honey, 18, { unitPrice: 260, discountRate: 5 })])
  // The unit price agrees with the dollar price at the given rate: 0.6 × 40 = 24. Change the three
  // together.
  const books = line(refused, 60, { unitPrice: 24, usdUnitPrice: 0.6, usdExchangeRate: 40 })
  const invoicedPurchase = buy(28, wholesale, [books], { referenceNo: 'FTR-88120' })
  invoiceDocument(tenant, invoicedPurchase)

  const regular = { customerId: DEMO_CUSTOMER_IDS.regular }
  const company = { customerId: DEMO_CUSTOMER_IDS.companyOverLimit }
  // Picks the 31st customer. With fewer customers this is undefined, and the sale that uses it is
  // booked without a customerId.
  const [neighbour] = customers(tenant).all.slice(30)
  book(21, Type.Sale, [line(tea, 2), line('Toz Şeker', 4)])
  book(18, Type.Sale, [line(oversold, 3)], { description: 'Kasadan, giriş yapılmadan satıldı' })
  const sale = book(14, Type.Sale, [line('Kaşar', 1.5), line('Siyah Zeytin', 2)], { customerId: neighbour?.id })
  // Takes back 1 of the 2 units on the second line, dated a day after the sale; the first line
  // stays sold.
  returnGoods(tenant, sale.id, { quantities: new Map([[sale.lines[1]?.id ?? '', 1]]), documentDate: dayBack(13) })
  const broken = book(12, Type.Sale, [line('Cezve', 1)])
  returnGoods(tenant, broken.id, {
    quantities: new Map(broken.lines.map(({ id, quantity }) => [id, quantity])),
    documentDate: dayBack(11),
    description: 'Sapı çatlak',
  })
  invoiceDocument(tenant, book(10, Type.Sale, [line('Çay Bardağı', 2)], { isPaidPosReceipt: true, ...regular }))
  invoiceDocument(tenant, book(9, Type.Sale, [line('Su 5 lt', 12)], { isPaidPosReceipt: false, ...company }))
  const mirrored = invoiceDocument(tenant, book(9, Type.Sale, [line('Maden Suyu', 3)]))
  invoices(tenant).change(mirrored.id, { isMirrored: true })
  book(8, Type.Sale, [line('Ihlamur', 2)], { sourceType: Source.Till, isPaidPosReceipt: true })
  book(7, Type.Sale, [line('Şampuan', 6)], { isLinkedTenantSale: true })

  book(6, Type.AdjustmentIn, [line('Bulgur', 2)], { description: 'Sayım fazlası' })
  book(6, Type.AdjustmentOut, [line('Nohut', 1)], { description: 'Sayım eksiği' })
  book(5, Type.Waste, [line('Ayran', 2)], { description: 'Tarihi geçti' })
  book(5, Type.InternalUse, [line('Kağıt Havlu', 1)], { description: 'Dükkân temizliği' })
  book(5, Type.Transfer, [line('Su 5 lt', 5)], { description: 'Depodan dükkâna' })
  cancelDocument(tenant, book(4, Type.Sale, [line('Makarna', 5)]).id)

  const soap = buy(4, linked, [line('Zeytinyağlı Sabun', 12, { unitPrice: 54 })], { warehouseId: 'dukkan' })
  for (const decision of [
    CounterpartyReturnStatus.Pending,
    CounterpartyReturnStatus.Approved,
    CounterpartyReturnStatus.Rejected,
  ]) {
    // The quantity follows the number of the enum member, so the returns differ in size, and the +
    // 1 keeps a member worth 0 from asking for nothing. The three returns draw on the same
    // purchase line of 12 pieces, which has to cover their sum.
    const quantities = new Map([[soap.lines[0]?.id ?? '', decision + 1]])
    returnGoods(tenant, soap.id, { quantities, documentDate: dayBack(3) }).counterpartyReturnStatus = decision
  }
  const buyerReturn = { status: Status.Draft, isCounterpartyReturn: true, ...company }
  book(2, Type.CustomerReturn, [line('Şampuan', 2)], { ...buyerReturn, description: 'Yanlış ürün geldi' })
}

feature({ seed: ({ restaurant }) => seedDocuments(restaurant) })
