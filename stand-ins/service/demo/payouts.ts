/*
 * Seeds two marketplace sellers with card payments, transfers, ledger entries and refund requests
 * in many different states. The helper paid places an order, pays it and usually takes it through
 * to delivery; asked and needsAdmin add refund requests on top of such payments. States are mostly
 * written straight onto the records, so both sides of a link, such as a refunded payment and its
 * request, have to be set by hand. The sellers are found by name and must exist first.
 */
import {
  SellerLedgerEntryKind as Entry,
  FeeSource,
  RefundKind,
  RefundSource,
  RefundRequestStatus as Request,
  TransferStatus as Sent,
  TransferKind,
} from '@/services/enums/payouts'
import { OrderChannel, PayoutPaymentStatus as Paid } from '@/services/enums/store'
import { turkeyDayOf } from '@/utils/days'
import { daysAgo, minutesAgo } from '../days'
import { feature } from '../feature'
import { type CardPayment, cardPayments } from '../features/payouts/payments'
import { platformSettings } from '../features/payouts/platformSettings'
import { type RefundRequest, refundRequests } from '../features/payouts/refunds'
import { post } from '../features/payouts/sellerLedger'
import { instruct } from '../features/payouts/transfers'
import { shopperOrders, shopperPays } from '../features/store/shopOrders'
import { act } from '../features/trade/orders'
import { type Tenant, tenants } from '../people'
import { SELLERS } from './marketplace'
// Imported first: the store's refunds would otherwise carry out the refund requests that must stay open here.
import { shopLines } from './store'

const BLOCKED =
  'CONFIRMED_ATTEMPT_EXISTS: Parası satıcıya ulaşmış olabilecek bir talimatın karşılığında borç kaydı yok.'

feature({
  seed({ service }) {
    platformSettings(service).single.refundAutomationActivatedAt = daysAgo(200)
    const seller = tenants(service).getBy({ name: SELLERS.nuts })
    const home = tenants(service).getBy({ name: SELLERS.home })

    // Makes a new order and payment on each call and returns the payment for further changes. The
    // days set its age and also the quantity: 14 days give 1 + 14 % 3 = 3 pieces.
    const paid = (tenant: Tenant, days: number, details: Partial<CardPayment> = {}, isDelivered = true) => {
      const ware = tenant === home ? 'Ahşap' : 'Kavrulmuş'
      const order = shopperOrders(service, tenant, shopLines(tenant, { [ware]: 1 + (days % 3) }), {
        card: true,
        orderDate: turkeyDayOf(daysAgo(days)),
      })
      const payment = shopperPays(tenant, order, { paidAt: daysAgo(days), fee: 8.4, ...details })
      // Read from the finished payment, because details may have replaced the default fee of 8.4
      // with null. A fee without a known source and a source without a fee are both avoided this
      // way.
      payment.feeSource = payment.fee === null ? FeeSource.Unknown : FeeSource.Statement
      if (isDelivered) {
        // The steps run in the order a real order goes through them, each on the result of the one
        // before.
        for (const step of ['approve', 'ship', 'deliver'] as const) act(service, tenant, order.id, step)
        // Set after the steps so that this past date is the one that stays. A payment of 24 days
        // ago counts as delivered 21 days ago, and one younger than 3 days as delivered today.
        order.deliveredDate = turkeyDayOf(daysAgo(Math.max(0, days - 3)))
      }
      return payment
    }

    // One payment in each state that the restaurant's own orders don't have.
    for (const status of [Paid.AwaitingPayment, Paid.Failed])
      Object.assign(paid(seller, 0, { status, fee: null }, false), { paidAt: null })
    paid(seller, 9, { status: Paid.RefundRequired, fee: null })
    const old = paid(seller, 14, { status: Paid.Refunded })
    // The amount follows from the order's lines, so it is known only once the payment exists.
    old.refunded = old.amount
    paid(seller, 24, { fee: null })
    paid(home, 25, { fee: null })
    paid(home, 5, {
      isTestPayment: true,
      status: Paid.OnHold,
      holdReason: 'TEST_PAYMENT: Test modunda alındı',
      fee: null,
    })
    paid(seller, 30, { status: Paid.OnHold, holdReason: 'FEE_NOT_FOUND: Ücret 7 günde bulunamadı', fee: null })
    paid(seller, 31, { status: Paid.ReadyForTransfer, lastError: BLOCKED })

    // The seller got money twice; the open debt belongs to the unexpected transfer.
    const twice = paid(home, 28, {
      status: Paid.Transferred,
      transferredAt: daysAgo(10),
      transferReference: 'TRF-55102',
      hasPaymentAlert: true,
      lastError: 'DOUBLE_PAY_ALERT: Başarısız sanılan talimat için başarı bildirimi geldi.',
    })
    const unexpected = instruct(service, twice, TransferKind.Transfer, 231.6)
    Object.assign(unexpected, { status: Sent.Confirmed, completedAt: daysAgo(9), callbackConfirmedAt: daysAgo(9) })
    // The debt takes its amount and id from the transfer, which ties the entry to that attempt.
    // The manual entry below has no such link.
    post(home, Entry.Debt, unexpected.amount, { reason: 'Beklenmeyen transfer', transferAttemptId: unexpected.id })
    post(home, Entry.Manual, 150, { reason: 'Kargo farkı' })

    // The debt was taken from a later transfer, and then the money came back: now the platform owes the seller that
    // amount.
    const returned = paid(seller, 35, { status: Paid.Transferred, transferredAt: daysAgo(20) })
    const cameBack = instruct(service, returned, TransferKind.Transfer, 311.6)
    Object.assign(cameBack, { status: Sent.Failed, completedAt: daysAgo(18) })
    const reason = 'Beklenmeyen transfer'
    // The entry is kept because the cancellation below names it in settlesId. With an amount of
    // 100, the three entries are +100, -100 and -100, which leaves -100: the sign for money owed
    // to the seller.
    const debt = post(seller, Entry.Debt, cameBack.amount, { reason, transferAttemptId: cameBack.id })
    post(seller, Entry.Netting, -cameBack.amount, { reason: 'Aktarımdan düşüldü' })
    post(seller, Entry.InstructionDebtCancelled, -cameBack.amount, { reason: 'Geri döndü', settlesId: debt.id })

    // Leaving out the last argument creates a separate delivered payment of that age. The request
    // is at most 3 days old unless details say otherwise, so a payment of 2 days ago is not
    // younger than its request. The full amount is the default, which a partial refund has to
    // replace.
    const asked = (days: number, status: Request, details: Partial<RefundRequest> = {}, payment = paid(home, days)) =>
      refundRequests(home).add({
        paymentId: payment.id,
        amount: payment.amount,
        kind: RefundKind.Full,
        createdAt: daysAgo(Math.min(days, 3)),
        status,
        ...details,
      })
    // Stores the code twice, alone as the reason and in front of the text, as in "ORDER_MISSING:
    // kayıt yok". Passing it once keeps the two equal.
    const needsAdmin = (days: number, code: string, text: string, details: Partial<RefundRequest> = {}) =>
      asked(days, Request.NeedsAdmin, { needsAdminReason: code, lastError: `${code}: ${text}`, ...details })
    asked(2, Request.Processing, { source: RefundSource.CustomerCancelled })
    // The negative argument puts the next attempt 40 minutes in the future.
    asked(4, Request.Rejected, {
      attemptCount: 2,
      nextAttemptAt: minutesAgo(-40),
      lastError: 'Kart kapatılmış',
      source: RefundSource.ReturnApproved,
    })
    asked(6, Request.Dismissed, { completedAt: daysAgo(2) })
    const succeeded = asked(7, Request.Succeeded, { completedAt: daysAgo(1), payTRReferenceNo: 'IADE-7c21a9' })
    // Adding a request leaves the payment as it was, so the payment is fetched by its id and
    // marked as refunded to agree with the successful request.
    const refunded = cardPayments(home).get(succeeded.paymentId)
    Object.assign(refunded, { status: Paid.Refunded, refunded: refunded.amount })
    needsAdmin(40, 'PRE_ACTIVATION', 'sipariş otomasyondan önce kapandı', { createdAt: daysAgo(12) })
    needsAdmin(10, 'SELLER_BALANCE_INSUFFICIENT', 'bakiye 120,00 ₺')
    needsAdmin(11, 'ORDER_MISSING', 'kayıt yok', { createdAt: daysAgo(9) })
    needsAdmin(12, 'INTERRUPTED_UNRESOLVED', 'sunucu yeniden başladı')
    // The empty object is needed to reach the fourth parameter. The 3 days date only the request;
    // its payment is 26 days old.
    asked(3, Request.Waiting, {}, paid(home, 26, { status: Paid.TransferRequested }))

    // The payment is made first because the two records point at each other: the request needs the
    // payment's id, and the refund in progress needs the request's id.
    const inDoubt = paid(home, 13, { channel: OrderChannel.QrMenu })
    const unknown = asked(13, Request.Unknown, { lastError: 'Yanıt gelmedi' }, inDoubt)
    inDoubt.refundInProgress = { amount: inDoubt.amount, startedAt: minutesAgo(4), requestId: unknown.id }
    asked(1, Request.Pending, { source: RefundSource.OrderReduced, kind: RefundKind.Partial, amount: 40 })
  },
})
