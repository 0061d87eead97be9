/*
 * Keeps payment links from creation to payment or cancellation, with routes to list, read, create
 * and cancel them. createLink checks the amount, the virtual POS, the customer and the record to
 * be paid before it stores a link. payLink closes a link, records a virtual POS transaction and,
 * if the link names a customer, posts a payment to the account. The stored status stays Pending
 * after expiry, so both payment and cancellation go through requirePending.
 */
import { randomUUID } from 'node:crypto'
import type { PaymentLinkDelivery } from '@/services/api/paymentLinks'
import { CustomerAccountEntryType as EntryType } from '@/services/enums/customers'
import {
  PAYMENT_LINK_RELATED_TYPE_LABELS,
  PAYMENT_LINK_STATUS_LABELS,
  PaymentLinkRelatedType as RelatedType,
  PaymentLinkStatus as Status,
} from '@/services/enums/paymentLinks'
import { PaymentMethod } from '@/services/enums/payments'
import { feature, get, post } from '../../feature'
import { Fields } from '../../fields'
import { pageOf, selectRows } from '../../lists'
import { type Tenant, tenants } from '../../people'
import { invalid, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { postEntry } from '../customers/customerAccounts'
import { customers } from '../customers/customers'
import { defaultAccountId, readPart } from '../finance/moneyHolders'
import { checks } from '../restaurant/checks'
import { appointments } from '../salon/dayPlan'
import { stockDocuments } from '../stock/stockBooking'
import { invoices } from '../trade/invoices'
import { virtualPosSettings, virtualPosTransactions } from './virtualPos'

export const paymentLinks = table({
  paymentUrl: '',
  amount: 0,
  currency: 'TRY',
  description: '',
  /** Never `Expired`: `statusOf` computes that from `expiresAt`. */
  status: Status.Pending as Status,
  relatedType: RelatedType.None as RelatedType,
  relatedId: null as string | null,
  customerId: null as string | null,
  customerName: '',
  customerPhone: '',
  customerEmail: '',
  installmentCount: null as number | null,
  expiresAt: null as string | null,
  createdAt: '',
  paidAmount: null as number | null,
  paidAt: null as string | null,
  transactionId: null as string | null,
  deliveries: [] as PaymentLinkDelivery[],
})
export type PaymentLink = RowOf<typeof paymentLinks>

/**
 * Date.parse('') is NaN, and no comparison with NaN holds, so a link without expiresAt never
 * expires. Paid, cancelled and reviewed links keep their status after the date.
 */
const statusOf = ({ status, expiresAt }: PaymentLink) =>
  status === Status.Pending && Date.parse(expiresAt ?? '') <= Date.now() ? Status.Expired : status

/**
 * Each pair is spread into Refusal after the HTTP status, so the message must come before the
 * code. The Record type demands an entry for each status but Pending.
 */
const NOT_PENDING: Record<Exclude<Status, Status.Pending>, [message: string, code: string]> = {
  [Status.Paid]: ['Ödeme daha önce tamamlanmış.', 'PAYMENT_LINK_ALREADY_PAID'],
  [Status.Expired]: ['Ödeme linkinin süresi dolmuş.', 'PAYMENT_LINK_EXPIRED'],
  [Status.Cancelled]: ['Ödeme linki iptal edilmiş.', 'PAYMENT_LINK_CANCELLED'],
  [Status.Failed]: ['Ödeme linki kullanılamıyor.', 'PAYMENT_LINK_NOT_PENDING'],
  [Status.UnderReview]: ['Ödeme linki incelemede.', 'PAYMENT_LINK_UNDER_REVIEW'],
}

/** Refuses an action on a link that isn't pending. A cancellation also allows links under review. */
export function requirePending(link: PaymentLink, ...alsoAllowed: Status[]) {
  // Uses the computed status, so a link past its date is refused although Pending is stored.
  const status = statusOf(link)
  if (status !== Status.Pending && !alsoAllowed.includes(status)) throw new Refusal(400, ...NOT_PENDING[status])
}

export function linkOf(tenant: Tenant, id: string) {
  const link = paymentLinks(tenant).find(id)
  if (!link) throw new Refusal(404, 'Ödeme linki bulunamadı.', 'PAYMENT_LINK_NOT_FOUND')
  return link
}

/** Tables with the records that a link can pay for. */
const RELATED_RECORDS = {
  [RelatedType.Invoice]: invoices,
  [RelatedType.PosSale]: stockDocuments,
  [RelatedType.Appointment]: appointments,
  [RelatedType.CustomerAccount]: customers,
  [RelatedType.RestoOrder]: checks,
}

const HOUR_MS = 60 * 60_000
const MOST_HOURS = 2160

export function createLink(tenant: Tenant, sent: unknown) {
  const { id, ...link } = paymentLinks(tenant).draft(sent)
  const { relatedType, customerId } = link
  if (link.amount <= 0) throw invalid('Tutar sıfırdan büyük olmalıdır.')
  if (!virtualPosSettings(tenant).all.some(({ isEnabled }) => isEnabled))
    throw new Refusal(400, 'Sanal POS tanımlı değil.', 'VIRTUAL_POS_NOT_CONFIGURED')
  if (customerId && !customers(tenant).find(customerId))
    throw new Refusal(404, 'Müşteri bulunamadı.', 'CUSTOMER_NOT_FOUND')
  // A related type without a table in RELATED_RECORDS gives undefined here and ends in the same
  // 404 as an unknown id.
  if (relatedType !== RelatedType.None && !RELATED_RECORDS[relatedType]?.(tenant).find(link.relatedId ?? ''))
    throw new Refusal(404, 'Kayıt bulunamadı.', 'RELATED_RECORD_NOT_FOUND')
  const createdAt = link.createdAt || new Date().toISOString()
  const hours = new Fields(sent).number('expiresInHours', 72)
  // An explicit expiresAt wins over expiresInHours. With neither, the link lasts 72 hours, three
  // days from createdAt.
  const expiresAt = link.expiresAt ?? new Date(Date.parse(createdAt) + hours * HOUR_MS).toISOString()
  const lifetime = Date.parse(expiresAt) - Date.parse(createdAt)
  // The negated form also refuses an unreadable date, whose lifetime is NaN. Exactly 2160 hours,
  // or 90 days, still passes.
  if (!(lifetime > 0 && lifetime <= MOST_HOURS * HOUR_MS)) throw new Refusal(400, 'Süre hatalı.', 'INVALID_EXPIRY')
  return paymentLinks(tenant).add({
    id,
    ...link,
    createdAt,
    expiresAt,
    paymentUrl: `https://odeme.korvanta.test/${id}`,
  })
}

/**
 * Acts as a customer who pays on the link's page. The card may be charged more than the link's amount, because the bank
 * takes interest for installments: the business gets the link's amount. If less is charged, the link stays closed until
 * the business has looked into it.
 */
export function payLink(service: Service, link: PaymentLink, charged: number, paidAt = new Date().toISOString()) {
  // Compares by identity, so callers must pass the row from the table, not a copy such as view
  // returns.
  const tenant = tenants(service).all.find(owner => paymentLinks(owner).find(link.id) === link)
  if (!tenant) throw new Error('No business has this link')
  requirePending(link)
  const { amount, customerId, customerName, currency, description } = link
  // Kept even when too little was charged, so the business can see the sum. For a link of 500, a
  // charge of 530 closes it as paid with 500 booked; 480 puts it under review with nothing booked.
  link.paidAmount = charged
  if (charged < amount) {
    link.status = Status.UnderReview
    return
  }
  const transactionId = `PL${randomUUID().slice(0, 8).toUpperCase()}`
  // The same transactionId goes on the link and, as orderNumber, on the virtual POS row, so the
  // two can be matched.
  Object.assign(link, { status: Status.Paid, paidAt, transactionId })
  virtualPosTransactions(tenant).add({
    orderNumber: transactionId,
    customerName: customerName || null,
    providerName: 'PayTR',
    maskedCardNumber: '5406 67** **** 7012',
    amount,
    currency,
    installmentCount: link.installmentCount ?? 1,
    transactionDate: paidAt,
  })
  if (!customerId) return
  // Wrapped in Fields so that readPart can read it like a request body. It holds the link's
  // amount, not the sum charged.
  const sent = new Fields({ amount, bankAccountId: defaultAccountId(tenant) })
  postEntry(tenant, customerId, {
    type: EntryType.Payment,
    amount,
    description: description || 'Ödeme linki',
    transactionDate: paidAt,
    source: 'paymentLink',
    paymentDetails: [readPart(tenant, sent, PaymentMethod.CreditCard)],
  })
}

/**
 * The computed status must come after the spread, or the stored value would replace it.
 */
const view = (link: PaymentLink) => ({
  ...link,
  status: statusOf(link),
  statusName: PAYMENT_LINK_STATUS_LABELS[statusOf(link)],
  relatedTypeName:
    link.relatedType === RelatedType.None ? 'Serbest' : PAYMENT_LINK_RELATED_TYPE_LABELS[link.relatedType],
})

feature({
  module: 'paymentlinks',
  routes: [
    get('/payment-links', ({ tenant, query }) => {
      // Mapped before selecting, so selectRows sees the computed status: a link past its date
      // counts as Expired, not Pending.
      const rows = selectRows(paymentLinks(tenant).all.map(view), query, {
        search: ['description', 'customerName', 'customerPhone'],
        date: 'createdAt',
      })
      const { items, ...page } = pageOf(rows, query)
      // Lists leave out the e-mail address and the deliveries; the route for a single link returns
      // them.
      return { ...page, items: items.map(({ customerEmail: _, deliveries: __, ...row }) => row) }
    }),
    get('/payment-links/:id', ({ tenant }, id) => view(linkOf(tenant, id))),
    post('/payment-links', ({ tenant, body }) => view(createLink(tenant, body.raw))),
    post('/payment-links/:id/cancel', ({ tenant }, id) => {
      const link = linkOf(tenant, id)
      // An underpaid link can be withdrawn this way, but an expired one is refused, as its
      // computed status is neither Pending nor UnderReview.
      requirePending(link, Status.UnderReview)
      link.status = Status.Cancelled
    }),
  ],
})
