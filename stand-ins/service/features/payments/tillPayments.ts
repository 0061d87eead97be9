/*
 * Moves money for restaurant checks in both directions and keeps the connected records in step.
 * The helpers for shares turn quantities or amounts into paid lines; collect books those as
 * payments and, once nothing is due, closes the check, which sells packages, books the goods out
 * of stock and awards loyalty. The payments stored on the check are the shared state: refunds
 * record in them what was given back. A refund of a part goes through giveBack, while reverse
 * undoes a paid check as a whole after reversalOf has found no obstacle. Checks that can refuse
 * come before the bookings they guard.
 */
import { CustomerAccountEntryType as EntryType } from '@/services/enums/customers'
import { ActivityLogType } from '@/services/enums/finance'
import { LoyaltyTriggerType } from '@/services/enums/loyalty'
import { MONEY_METHODS, PaymentMethod } from '@/services/enums/payments'
import { StockDocumentSourceType, StockDocumentStatus, StockDocumentType } from '@/services/enums/stock'
import { partOfBill, roundMoney, splitMoney, sumMoney } from '@/utils/money'
import { Fields } from '../../fields'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { table } from '../../tables'
import { cancelCharge, checkDebtLimit, entryDetails, postEntry } from '../customers/customerAccounts'
import { logActivity } from '../finance/activityLog'
import { defaultAccountId, readPart } from '../finance/moneyHolders'
import { bookPayment, payBack } from '../finance/transactions'
import { award, takeBack } from '../loyalty/loyalty'
import { customerPackages, sellPackage, viewSold } from '../packages/packages'
import {
  type Check,
  type CheckPayment,
  CheckStatus,
  checkFolio,
  checks,
  customerNameOf,
  dueOf,
  endCheck,
  isOpen,
  totalOf,
  unpaidOf,
} from '../restaurant/checks'
import { bookDocument, checkDocument, type NewDocument, reverseDocument, stockDocuments } from '../stock/stockBooking'

/** Money for checks: into the till, the bank or a customer's account, and back. */

export function payableCheck(tenant: Tenant, id: string) {
  const check = checks(tenant).get(id)
  if (!isOpen(check)) throw conflict('Bu belge kasadan ödenemez.', 'DOCUMENT_NOT_PAYABLE')
  return check
}

/**
 * Finds out where the money goes. Without a bank account in the request, the tenant's default
 * account is filled in before readPart decides on the method.
 */
function readTill(tenant: Tenant, body: Fields, amount: number) {
  const method = body.number('paymentMethod')
  if (!MONEY_METHODS.some(known => known === method)) throw conflict('Geçersiz ödeme türü.', 'INVALID_PAYMENT_METHOD')
  const holder = {
    cashRegisterId: body.text('cashRegisterId', ''),
    bankAccountId: body.text('bankAccountId', '') || defaultAccountId(tenant),
  }
  return readPart(tenant, new Fields({ ...holder, amount }), method)
}

/**
 * Taken from the payment type itself, so that shares can be stored in a payment without
 * conversion.
 */
type LineShare = CheckPayment['lines'][number]

interface Collection {
  /** Names the payment method, and the register or bank account where the money goes. */
  till: Fields
  /** Into the till or the bank. */
  amount: number
  /** Onto the account of this customer. */
  onAccount?: { customerId: string; amount: number }
  lines: LineShare[]
  payerName?: string
  staffId?: string | null
  /** A moment, by default now. */
  paidAt?: string
  /**
   * Stored with the payment as it is, true if not given. It has no influence on whether the check
   * closes; that depends on what is due.
   */
  isPartial?: boolean
}

/** Collects a part of a check, or all of it. The last payment closes the check. */
export function collect(tenant: Tenant, check: Check, collection: Collection) {
  const { till, amount, onAccount, lines, payerName = '', staffId = null, isPartial = true } = collection
  const { paidAt = new Date().toISOString() } = collection
  const description = `${check.documentNo} numaralı adisyon`
  // Checked first: a refused sale must not leave a payment behind.
  if (amount + (onAccount?.amount ?? 0) >= dueOf(check)) checkSale(tenant, check)
  // Adds one payment to the check. The given fields come last and so replace the defaults, which
  // lets the money and the account payment share this code.
  const pay = (payment: Partial<CheckPayment> & Pick<CheckPayment, 'paymentMethod' | 'amount'>) =>
    check.payments.push({
      paidAt,
      payerName,
      lines: [],
      part: null,
      customerId: null,
      chargeId: null,
      isPartial,
      givenBack: [],
      ...payment,
    })
  // Stands before the money is booked, so that a customer over the debt limit is refused while the
  // till is still untouched.
  if (onAccount && onAccount.amount > 0) checkDebtLimit(tenant, onAccount.customerId, onAccount.amount)
  // With an amount of 0 the till is not read, so a payment purely on account needs no payment
  // method.
  if (amount > 0) {
    const part = readTill(tenant, till, amount)
    const sale = { categoryName: 'Ürün Satışı', description, transactionDate: paidAt, staffId, isSale: true }
    bookPayment(tenant, [part], sale)
    pay({ paymentMethod: part.method, amount, part, lines })
  }
  if (onAccount && onAccount.amount > 0) {
    const entry = { description, transactionDate: paidAt, source: 'sale' as const }
    const charge = { type: EntryType.Charge, amount: onAccount.amount, ...entry }
    // The id of the charge is kept in the payment, because reverse needs it to cancel exactly this
    // charge.
    const chargeId = postEntry(tenant, onAccount.customerId, charge)
    // When money was paid as well, that payment holds the lines already: they must count only once.
    pay({ paymentMethod: PaymentMethod.CustomerAccount, ...onAccount, chargeId, lines: amount > 0 ? [] : lines })
  }
  check.version++
  // Must follow the payments above, since they lower what is due. With 100 due, 60 in cash and 40
  // on account close the check in one call.
  if (dueOf(check) === 0) closeCheck(tenant, check, paidAt)
}

/**
 * The price for a part of a line, not rounded. A quantity of 0 gives a price of 0 instead of a
 * division by zero.
 */
const priceOf = (line: Check['lines'][number], quantity: number) =>
  line.quantity > 0 ? (line.lineTotal / line.quantity) * quantity : 0

/**
 * Rounds only at the end: one piece of a line with 3 pieces for 100 costs 33.33.
 */
export const shareOf = (line: Check['lines'][number], quantity: number): LineShare => ({
  stockDocumentLineId: line.id,
  quantity,
  amount: roundMoney(priceOf(line, quantity)),
})

/**
 * Shares for everything still unpaid. Lines without a price are left out, so they can't be chosen
 * or paid.
 */
export const unpaidShares = (check: Check) =>
  check.lines.flatMap(line => {
    const quantity = unpaidOf(check, line)
    return quantity > 0 && line.lineTotal > 0 ? shareOf(line, quantity) : []
  })

/** The price of the shares, as the program shows it before the payment. */
export function amountOfShares(check: Check, shares: LineShare[]) {
  // Sums the chosen quantities and the other unpaid ones at line prices. With unpaid lines of 60
  // and 40 and the first one chosen, this gives 60 and 40, which partOfBill then sets against what
  // is due on the check. Only the quantities of the shares count here, not their amounts.
  const prices = { chosen: 0, others: 0 }
  for (const line of check.lines) {
    const chosen = shares.find(share => share.stockDocumentLineId === line.id)?.quantity ?? 0
    prices.chosen += priceOf(line, chosen)
    prices.others += priceOf(line, unpaidOf(check, line) - chosen)
  }
  return partOfBill(dueOf(check), prices)
}

/** Spreads an amount over the unpaid lines, from the first one on. */
export function sharesFor(check: Check, amount: number): LineShare[] {
  // Paying everything takes the full unpaid quantities directly, so that no fraction of a piece
  // remains from the division below.
  if (amount >= dueOf(check)) return unpaidShares(check)
  let left = amount
  return unpaidShares(check).flatMap(share => {
    // For 75 over shares of 60 for 2 pieces and 40 for 1 piece, the first is paid in full and the
    // second gets 15, which is 0.375 of a piece. Shares after that get 0 and are dropped. The
    // division is sound because unpaidShares leaves out lines without a price.
    const paid = Math.min(left, share.amount)
    left = sumMoney([left, -paid])
    return paid > 0 ? { ...share, amount: paid, quantity: (share.quantity * paid) / share.amount } : []
  })
}

/** Packages that were sold with a check, by the check's id. */
const soldWith = table({ packageIds: [] as string[] })

/** The goods that leave the stock with a check. */
const documentOf = ({ id, documentNo, customerId, warehouseId, lines }: Check): NewDocument => ({
  id,
  documentNo,
  documentType: StockDocumentType.Sale,
  sourceType: StockDocumentSourceType.Till,
  isPaidPosReceipt: true,
  customerId,
  warehouseId,
  lines: lines
    .filter(({ parentLineId }) => !parentLineId)
    .map(({ productId, ...line }) => ({ ...line, productId: productId ?? '' })),
})

/**
 * Refuses a sale that closeCheck could not complete. Packages need a customer to belong to, and
 * the document checked here is built in the same way as the one booked at closing.
 */
function checkSale(tenant: Tenant, check: Check) {
  if (!check.customerId && check.lines.some(({ packageId }) => packageId))
    throw invalid('Paket satışı için müşteri seçimi zorunludur.')
  checkDocument(tenant, documentOf(check))
}

/**
 * Runs once nothing is due. The caller must have run checkSale before taking the money, because a
 * refusal in here would come after the payment.
 */
function closeCheck(tenant: Tenant, check: Check, paidAt: string) {
  const { id, documentNo, customerId, lines } = check
  check.paidAt = paidAt
  endCheck(tenant, check, CheckStatus.Paid)
  const sold = lines.flatMap(({ packageId, quantity, lineTotal }) => {
    if (!packageId || !customerId) return []
    // Each piece becomes a sold package of its own: a line with 2 packages for 300 makes two
    // sales, and splitMoney divides the 300 between them.
    return splitMoney(lineTotal, quantity).map(price => {
      const sale = { packageId, price, paidAmount: price, paymentDetails: [], purchaseDate: paidAt }
      return sellPackage(tenant, customerId, sale).id
    })
  })
  // Remembers the packages under the check's id, which is how reversalOf and reverse find them
  // later. The record is added even if no package was sold.
  soldWith(tenant).add({ id, packageIds: sold })
  bookDocument(tenant, { ...documentOf(check), documentDate: paidAt })
  const amount = totalOf(check)
  const description = `${documentNo} numaralı fiş`
  logActivity(tenant, { type: ActivityLogType.ProductSale, description, customerId, amount, at: paidAt })
  // Loyalty needs a customer, so an anonymous check ends here, after the stock and the activity
  // log are done.
  if (!customerId) return
  award(tenant, {
    customerId,
    trigger: check.restoTableId ? LoyaltyTriggerType.RestaurantOrder : LoyaltyTriggerType.ProductSale,
    sourceId: id,
    sourceTypeName: 'Fiş',
    sourceLabel: documentNo,
    amount,
    happenedAt: paidAt,
  })
}

/** The effects of a reversal, and the reason if it would be refused. */
export function reversalOf(tenant: Tenant, check: Check) {
  // A check without a record of sold packages simply gives an empty list.
  const packages = (soldWith(tenant).find(check.id)?.packageIds ?? []).map(id =>
    viewSold(customerPackages(tenant).get(id)),
  )
  // Only describes, without changing anything, so it can be shown before the user decides.
  // Payments with a part appear as legs and those with a customer as account amounts. The
  // unmatched amount is the total that no payment covers: 100 with payments of 80 gives 20, and it
  // does not fall below 0.
  return {
    documentNo: check.documentNo,
    totalAmount: totalOf(check),
    legs: check.payments.flatMap(({ part, amount }) =>
      part
        ? {
            kind: part.cashRegisterId ? 'cash' : 'bank',
            accountName: part.cashRegisterName ?? part.bankAccountName,
            amount,
          }
        : [],
    ),
    onAccount: check.payments.flatMap(({ customerId, amount }) =>
      customerId ? { customerName: customerNameOf(tenant, customerId), amount } : [],
    ),
    unmatchedAmount: Math.max(0, sumMoney([totalOf(check), ...check.payments.map(({ amount }) => -amount)])),
    packages: packages.map(({ packageName, usedSessions }) => ({ name: packageName, usedSessions })),
    stockRestore: check.lines.some(({ productId }) => productId),
    warnings: [],
    blockingReason: packages.some(({ isCancelled }) => isCancelled)
      ? 'Bu fişle satılan paket müşteri kartından iptal edilmiş; fiş geri alınamaz.'
      : packages.some(({ usedSessions }) => usedSessions > 0)
        ? 'Bu fişle satılan paketin seansları kullanılmış; fiş geri alınamaz.'
        : null,
  }
}

/**
 * Refunds money in the way in which it was paid. Amounts on a customer's account are cancelled first: customers must
 * not get money back that they still owe.
 */
export function giveBack(tenant: Tenant, check: Check, amount: number, description: string, paidAt: string) {
  let left = amount
  // Sorting puts payments with a customer first, as 0 sorts before 1. The copy keeps the check's
  // own order of payments unchanged.
  for (const payment of check.payments.toSorted((a, b) => Number(!a.customerId) - Number(!b.customerId))) {
    const { part, customerId, givenBack } = payment
    // A payment can give back no more than is left of it: 50 with 20 returned earlier allows 30.
    // To refund 70 from an account payment of 50 and a cash payment of 60, the account gets 50 and
    // the cash 20.
    const given = Math.min(left, sumMoney([payment.amount, ...givenBack.map(earlier => -earlier.amount)]))
    // Skips payments that are already used up, and the remaining ones once the wanted amount is
    // reached.
    if (given <= 0) continue
    left = sumMoney([left, -given])
    // The next call subtracts this entry, which keeps the same money from being returned twice.
    givenBack.push({ paidAt, amount: given })
    if (part) payBack(tenant, [{ ...part, amount: given }], { description, transactionDate: paidAt })
    if (customerId) {
      const entry = { type: EntryType.Refund, amount: given, description, transactionDate: paidAt }
      postEntry(tenant, customerId, { ...entry, source: 'sale' })
    }
  }
}

interface Reversal {
  reason: string
  reversedByName: string
  /** A moment, by default now. */
  reversedAt?: string
}

/**
 * Undoes a paid check completely. The refusals come first and the changes start with the activity
 * log, so a refused reversal leaves no trace.
 */
export function reverse(tenant: Tenant, check: Check, details: Reversal) {
  const document = stockDocuments(tenant).get(check.id)
  checkFolio(check)
  if (check.reversedAt) throw conflict('Bu fiş zaten iptal edilmiş.', 'ALREADY_REVERSED')
  if (check.orderStatus !== CheckStatus.Paid || document.status !== StockDocumentStatus.Confirmed)
    throw conflict('Fiş bu durumda geri alınamaz.', 'INVALID_STATUS')
  if (document.isInvoiced) throw conflict('Fatura kesilmiş.', 'INVOICED_DOCUMENT')
  // Must be asked before the packages are cancelled below, because a cancelled package is itself a
  // reason to refuse.
  const { unmatchedAmount, warnings, blockingReason, packages } = reversalOf(tenant, check)
  const isUsed = packages.some(({ usedSessions }) => usedSessions > 0)
  if (blockingReason) throw conflict(blockingReason, isUsed ? 'PACKAGE_SESSIONS_ALREADY_USED' : 'INVALID_STATUS')
  // A charge that is part of an instalment plan can't simply be cancelled, so such a check is
  // refused.
  if (check.payments.some(({ chargeId }) => chargeId && entryDetails(tenant).get(chargeId).planId))
    throw conflict('Cari borç taksitlendirilmiş.', 'INSTALLMENT_LINKED')
  const { reversedAt = new Date().toISOString() } = details
  const description = `${check.documentNo} iptali`
  const activity = { description, customerId: check.customerId, amount: totalOf(check), at: reversedAt }
  logActivity(tenant, { type: ActivityLogType.ReceiptReversed, ...activity })
  // Money goes back to the register or account it went into. An account payment has its original
  // charge cancelled, unlike in giveBack, which posts a refund entry.
  for (const { part, customerId, chargeId, amount, givenBack } of check.payments) {
    givenBack.push({ paidAt: reversedAt, amount })
    if (part) payBack(tenant, [part], { description, transactionDate: reversedAt })
    if (customerId && chargeId)
      cancelCharge(tenant, customerId, chargeId, { description, transactionDate: reversedAt, source: 'sale' })
  }
  for (const id of soldWith(tenant).find(check.id)?.packageIds ?? [])
    customerPackages(tenant).get(id).isCancelled = true
  // Uses the check's id, the same one that closeCheck passed to award as the source.
  takeBack(tenant, check.id)
  reverseDocument(tenant, document)
  Object.assign(check, {
    orderStatus: CheckStatus.Cancelled,
    version: check.version + 1,
    reversedAt,
    reversedByName: details.reversedByName,
    reversalReason: details.reason,
  })
  // Read after the assignment above, so the caller gets the raised version.
  return { version: check.version, reversedAt, unmatchedAmount, warnings }
}
