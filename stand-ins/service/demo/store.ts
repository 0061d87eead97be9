/*
 * Seeds the restaurant's online shop: discount codes with their uses, an approved payout account,
 * shopper orders with payments and returns, customer care records and catalogues. Orders are
 * driven through the same calls that a shopper, the business and the platform would make, while
 * codes, questions, reviews and catalogue items are added straight to their collections. Dates are
 * counted back from today, and loop counters often set the date, the amount and the shopper at
 * once. Importing the stock seeding for its side effect runs its feature call before the one at
 * the end here.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { CatalogMediaType } from '@/services/enums/catalogues'
import { SellerLedgerEntryKind as Entry } from '@/services/enums/payouts'
import {
  CustomerTicketPriority,
  DiscountType,
  OrderChannel,
  PayoutPaymentStatus as Paid,
  PayoutAccountStatus,
  PayoutAccountType,
  ReturnRequestStatus as Request,
  ReturnRequestType,
  CustomerTicketStatus as Ticket,
} from '@/services/enums/store'
import { turkeyDayOf } from '@/utils/days'
import { daysAgo } from '../days'
import { feature } from '../feature'
import { post } from '../features/payouts/sellerLedger'
import { products } from '../features/products/products'
import { addDrawing, addFile } from '../features/shell/files'
import type { LineInput } from '../features/stock/stockBooking'
import { openTicket, productQuestions, productReviews, restaurantReviews } from '../features/store/care'
import { catalogItems, catalogs, technicalDefinitions } from '../features/store/catalogues'
import { codeUses, menuCodes, shopCodes } from '../features/store/discountCodes'
import { checkoutSettings, payoutAccounts, platformDecides } from '../features/store/payoutAccount'
import { shopperAsksForReturn } from '../features/store/returnRequests'
import { refundLines, shopperLetsPaymentExpire, shopperOrders, shopperPays } from '../features/store/shopOrders'
import { act, type Order } from '../features/trade/orders'
import type { Tenant } from '../people'
import type { Demo } from './businesses'
// Seeds the goods that are sold here.
import './stock'

/** Names of the products that the demo's shoppers buy. */
export const DEMO_SHOP = { soap: 'Zeytinyağlı Sabun', pasta: 'Makarna' }

/** Goods of the business by the first letters of their names. */
export const shopLines = (tenant: Tenant, wanted: Record<string, number>): LineInput[] =>
  Object.entries(wanted).map(([name, quantity]) => {
    // The first product whose name starts with the text wins, so the letters must be long enough
    // to single it out. A name that matches nothing stops the seeding with an error instead of
    // leaving an order short of a line.
    const product = products(tenant).all.find(known => known.name.startsWith(name))
    if (!product) throw new Error(`No product "${name}"`)
    return { productId: product.id, quantity, unitPrice: product.salePrice, vatRate: product.vatRate }
  })

/**
 * Resolved against the folder of this module, so the working directory of the process doesn't
 * matter. The file is read when the catalogues are seeded, and a missing one makes that step
 * throw.
 */
const VIDEO = join(import.meta.dirname, 'hairCare.webm')
const SHOPPERS = ['Ece Vural', 'Umut Şen', 'Nalan Kaya', 'Barış Önal']

function seedCodes(tenant: Tenant) {
  // A negative count asks for a day ahead: one code ran out 3 days ago, the other starts in 9
  // days.
  const [past, future] = [daysAgo(3), daysAgo(-9)]
  // Both pools get the same five codes, so the menu and the shop each have one that is expired,
  // not yet started, switched off, limited to a single use, and bounded by a minimum order and a
  // maximum discount.
  for (const pool of [menuCodes(tenant), shopCodes(tenant)]) {
    pool.add({ code: 'YAZ25', discountValue: 25, validTo: past })
    pool.add({ code: 'YILBASI', discountValue: 20, validFrom: future, firstOrderOnly: true })
    pool.add({ code: 'ESKI', discountValue: 5, isActive: false })
    pool.add({ code: 'TEKKISI', discountType: DiscountType.Fixed, discountValue: 50, maxUsageCount: 1 })
    pool.add({
      code: 'HOSGELDIN',
      description: 'Hoş geldin indirimi',
      discountValue: 10,
      maxDiscountAmount: 100,
      minOrderAmount: 150,
    })
  }
  for (let number = 1; number <= 16; number++) shopCodes(tenant).add({ code: `KAMPANYA${number}`, discountValue: 5 })
  // Looks the code up in the menu pool, so uses are recorded for menu codes and the code must have
  // been added before use() is called.
  const used = (code: string) => menuCodes(tenant).getBy({ code }).id
  // The index sets the age, the order, the shopper and the amount together: 3 gives a use from 3
  // days ago on order QR-3 with a discount of 37.5. Index 2 leaves the order number empty, to have
  // a use without one.
  const use = (code: string, index: number, isReverted = false) =>
    codeUses(tenant).add({
      codeId: used(code),
      createdAt: daysAgo(index),
      orderId: `7f3a9c21-${index}`,
      orderNo: index === 2 ? '' : `QR-${index}`,
      customerName: SHOPPERS[index % SHOPPERS.length],
      discountAmount: 12.5 * index,
      isReverted,
    })
  // Index 4 makes the amount 12.5 × 4 = 50, the fixed discount of this code. As its maxUsageCount
  // is 1, this one use reaches the limit.
  use('TEKKISI', 4)
  // Uses 6, 12 and 18 are reverted, which leaves 19 of the 22 standing.
  for (let index = 1; index <= 22; index++) use('HOSGELDIN', index, index % 6 === 0)
}

function seedAccount(tenant: Tenant) {
  payoutAccounts(tenant).add({
    accountType: PayoutAccountType.Company,
    legalName: 'Ihlamur Lokantası Gıda Ltd. Şti.',
    iban: 'TR330006100519786457841326',
    taxNumber: '1234567890',
    taxOffice: 'Kadıköy',
    phone: '0216 000 11 22',
    termsAcceptedVersion: '2026-04',
    termsAcceptedAt: daysAgo(90),
    createdAt: daysAgo(90),
    updatedAt: daysAgo(90),
  })
  // Comes after the account is added, so that there is one for the platform to decide on.
  platformDecides(tenant, PayoutAccountStatus.Approved)
  Object.assign(checkoutSettings(tenant).single, { shippingFee: 49.9, freeShippingThreshold: 1500 })
}

type Step = 'approve' | 'ship' | 'deliver'

/** Orders in each payment state, payments in each state of their own, and requests in each of theirs. */
function seedOrders({ service, restaurant }: Demo) {
  const { soap, pasta } = DEMO_SHOP
  // The day count also picks the shopper, by its remainder after division by 4, so orders with the
  // same remainder share a name.
  const order = (days: number, lines: Record<string, number>, card = true) =>
    shopperOrders(service, restaurant, shopLines(restaurant, lines), {
      card,
      customerName: SHOPPERS[days % SHOPPERS.length],
      orderDate: turkeyDayOf(daysAgo(days)),
    })
  // Steps are applied in the order given, and the placed order is handed back so that a refund or
  // a request can follow.
  const go = (placed: Order, steps: readonly Step[]) => {
    for (const step of steps) act(service, restaurant, placed.id, step, 'Selin Aydın')
    return placed
  }
  // Pays first and then takes the order through to delivery. The payment details are spread after
  // paidAt and can replace it. Soap is named before pasta, so callers treat the first line as the
  // soap and the second as the pasta.
  const delivered = (days: number, payment: Parameters<typeof shopperPays>[2] = {}) => {
    const placed = order(days, { [soap]: 1, [pasta]: 2 })
    shopperPays(restaurant, placed, { paidAt: daysAgo(days), ...payment })
    return go(placed, ['approve', 'ship', 'deliver'])
  }
  // Refunds one piece of the first line, which is the whole soap line of an order made by
  // delivered().
  const giveBack = (placed: Order) =>
    refundLines(service, restaurant, placed, [{ orderItemId: placed.lines[0]?.id ?? '', quantity: 1 }])

  const states = [
    Paid.ReadyForTransfer,
    Paid.TransferRequested,
    Paid.TransferUnknown,
    Paid.TransferReturned,
    Paid.OnHold,
    Paid.TransferFailed,
  ]
  // The index keeps the payments apart: the first is 20 days old with a fee of 3.1, the sixth 25
  // days old with a fee of 8.1.
  for (const [index, status] of states.entries()) delivered(20 + index, { status, fee: 3.1 + index })
  const sent = { status: Paid.Transferred, fee: 4.75, transferredAt: daysAgo(12), transferReference: 'TRF-88121' }
  delivered(30, { ...sent, adjustment: 25 })
  // The debt of 25 and the netting of -25 add up to 0 and match the adjustment of 25 on the
  // payment above. Change the three amounts together.
  post(restaurant, Entry.Debt, 25, { reason: 'İade farkı' })
  post(restaurant, Entry.Netting, -25, { reason: 'Aktarımdan düşüldü' })
  const cameBackLate = delivered(28, sent)
  // The refund comes after the payment was marked as transferred, unlike the one further down,
  // whose payment is given no such status.
  giveBack(cameBackLate)
  delivered(6, { isTestPayment: true, channel: OrderChannel.QrMenu })

  const processed = { createdAt: daysAgo(4), processedAt: daysAgo(3) }
  // Requests are dated 4 days ago and processed 3 days ago unless details say otherwise, so the
  // orders passed in are older than that.
  const request = (placed: Order, status: Request, details: Parameters<typeof shopperAsksForReturn>[3] = {}) =>
    shopperAsksForReturn(restaurant, placed, {}, { status, ...processed, ...details })
  request(cameBackLate, Request.Approved)
  request(delivered(9), Request.Rejected, { rejectReason: 'Paket açılmış.' })
  request(delivered(11), Request.Completed)
  request(delivered(8), Request.Withdrawn)
  // One order with two requests: a piece of soap is refunded and its request approved, then a
  // second request asks for 1 of the 2 packs of pasta and is given no status here.
  const twice = delivered(7, { fee: 5.2 })
  giveBack(twice)
  request(twice, Request.Approved)
  shopperAsksForReturn(restaurant, twice, { [twice.lines[1]?.productName ?? '']: 1 })
  // Placed with card set to false and taken no further than approval, so the request is to cancel
  // an order that hasn't been shipped.
  const unwanted = go(order(3, { [pasta]: 2 }, false), ['approve'])
  const reason = 'Yanlışlıkla iki kez sipariş verdim'
  shopperAsksForReturn(restaurant, unwanted, {}, { type: ReturnRequestType.Cancel, reason })

  // Three orders that aren't approved here: one with no payment made, one paid, and one whose
  // payment runs out.
  order(1, { [soap]: 1 })
  shopperPays(restaurant, order(1, { [pasta]: 2 }))
  shopperLetsPaymentExpire(service, restaurant, order(2, { [soap]: 1 }))
}

function seedCare(tenant: Tenant) {
  const ece = { customerName: 'Ece Vural', customerPhone: '0532 000 44 12' }
  const picture = { attachmentUrl: 'https://files.korvanta.example/talepler/kirik-sise.jpg' }
  openTicket(
    tenant,
    { ...ece, subject: 'Şişe kırık geldi', priority: CustomerTicketPriority.High },
    'Fotoğrafı ekledim.',
    picture,
  )
  openTicket(
    tenant,
    { subject: 'Kargom nerede?', customerName: 'Umut Şen', status: Ticket.InProgress },
    'Üç gündür aynı şubede görünüyor.',
    { attachmentUrl: 'http://baska-site.example/ekran.png' },
  )
  openTicket(tenant, { ...ece, subject: 'Fatura', status: Ticket.Answered }, 'Faturamı şirketime kesebilir misiniz?')
  openTicket(tenant, { ...ece, subject: 'Hediye paketi', status: Ticket.Closed }, 'Teşekkürler, çok güzel olmuş.')

  const productName = "Zeytinyağlı Sabun 4'lü"
  // Details are spread last, so a question can carry an answer, its approval or a rejection.
  // Without them it stays unanswered.
  const ask = (question: string, details = {}) =>
    productQuestions(tenant).add({ displayName: 'Nalan K.', productName, question, createdAt: daysAgo(2), ...details })
  const answered = { answer: 'Evet, tamamen zeytinyağından.', answeredAt: daysAgo(1) }
  ask('Bebekler için uygun mu?')
  ask('Katkısız mı?', { ...answered, isApproved: true, isPublished: true })
  // Answered and approved like the one above but not published, so the two flags can be told
  // apart.
  ask('Kokusu kalıcı mı?', { ...answered, isApproved: true })
  ask('Bana mesaj atar mısınız?', { rejectReason: 'Soru ürünle ilgili değil.' })

  // The rating doubles as the age in days: the review with 5 stars is 5 days old, which puts its
  // reply from yesterday after it.
  const review = (rating: number, comment: string, details = {}) =>
    productReviews(tenant).add({
      rating,
      comment,
      displayName: 'Barış Ö.',
      orderId: '5c1e77d0-4f0b',
      productName,
      createdAt: daysAgo(rating),
      ...details,
    })
  review(5, 'Çok memnun kaldım.', { tenantReply: 'Teşekkür ederiz!', tenantReplyAt: daysAgo(1) })
  review(2, 'Paket yırtıktı.', { isHidden: true })
  review(4, 'Toptan almak isteyen 0532 000 44 12 arasın', { isApproved: false })
  review(3, '', { isApproved: false })

  // Ratings run from 2 to 5: index 0 gives 5 - 3 = 2, index 1 gives 4, index 3 gives 5. Every
  // fourth review has no comment, beginning with index 3, and every fifth has a reply dated one
  // day after the review. Index 7 is reported and has a low rating without a comment.
  for (let index = 0; index < 25; index++)
    restaurantReviews(tenant).add({
      rating: 5 - (index % 7 === 0 ? 3 : index % 3),
      comment: index % 4 === 3 ? '' : 'Sıcacık geldi, elinize sağlık.',
      displayName: SHOPPERS[index % SHOPPERS.length],
      orderNo: `DL-${4100 + index}`,
      createdAt: daysAgo(index + 1),
      isHidden: index === 4,
      isReported: index === 7,
      reportReason: index === 7 ? 'Başka bir restoranı anlatıyor.' : null,
      tenantReply: index % 5 === 0 ? 'Afiyet olsun!' : null,
      tenantReplyAt: index % 5 === 0 ? daysAgo(index) : null,
    })
}

/**
 * The colour is put into the markup as it is, so it must be a plain CSS colour without quotes.
 */
const picture = (color: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300"><rect width="400" height="300" fill="${color}"/><circle cx="200" cy="150" r="90" fill="#fff8"/></svg>`

function seedCatalogues({ service, restaurant }: Demo) {
  const define = (name: string, unitName: string, shortCode: string) =>
    technicalDefinitions(restaurant).add({ name, unitName, shortCode })
  // Defined before the items, because each technical value stores the id, name and short code of
  // its definition.
  const [weight, height] = [define('Ağırlık', 'Gram', 'g'), define('Boy', 'Santimetre', 'cm')]
  const file = addFile(service, `${restaurant.schemaName}/catalog/tanitim.webm`, 'video/webm', readFileSync(VIDEO))
  const video = { objectName: file, mediaType: CatalogMediaType.Video, displayOrder: 1 }
  const gifts = catalogs(restaurant).add({ name: 'Hediye Sepetleri', description: 'Yılbaşına özel seçkimiz' })
  const kitchen = catalogs(restaurant).add({ name: 'Mutfak', templateKey: 'luxe-dark', isPublished: false })
  // Stores the picture first, since the item refers to it by the returned object name. The picture
  // has display order 0, so extra media should start at 1. Values grow with the positions: the
  // first item of a catalogue gets a weight of 12 and a height of 24, the second 24 and 36.
  const add = (catalogId: string, name: string, displayOrder: number, color: string, more: (typeof video)[] = []) => {
    const objectName = addDrawing(service, restaurant, `catalog/${name}`, picture(color))
    catalogItems(restaurant).add({
      catalogId,
      name,
      displayOrder,
      description: 'El yapımı, özenle paketlenir.',
      media: [{ objectName, mediaType: CatalogMediaType.Picture, displayOrder: 0 }, ...more],
      technicalValues: [weight, height].map(({ id: definitionId, name: definitionName, shortCode }, index) => ({
        definitionId,
        definitionName,
        unitShortCode: shortCode,
        value: String(12 * (displayOrder + index + 1)),
        displayOrder: index,
      })),
    })
  }
  add(gifts.id, 'Bal Sepeti', 0, '#d97706', [video])
  add(gifts.id, 'Çay Sepeti', 1, '#15803d')
  add(kitchen.id, 'Bakır Cezve', 0, '#b45309')
}

feature({
  // Orders and catalogues get the whole demo because their calls need the service besides the
  // restaurant; the other steps work on the restaurant alone.
  seed(demo) {
    seedCodes(demo.restaurant)
    seedAccount(demo.restaurant)
    seedOrders(demo)
    seedCare(demo.restaurant)
    seedCatalogues(demo)
  },
})
