/*
 * Keeps the customers' accounts. The ledger holds the movements of money and entryDetails the
 * rest, joined by a shared id. postEntry writes both and books the money received; entriesOf joins
 * them again and works out on each read what may still be undone or corrected. The routes, the
 * customer figures and the demo data all build on these two, so a rule changed there reaches all
 * of them.
 */
import { CUSTOMER_ACCOUNT_ENTRY_TYPE_LABELS, CustomerAccountEntryType as EntryType } from '@/services/enums/customers'
import { PaymentMethod } from '@/services/enums/payments'
import { turkeyDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { daysAgo } from '../../days'
import { DEMO_CUSTOMER_IDS } from '../../demo/customers'
import { feature, get, post } from '../../feature'
import { Fields } from '../../fields'
import { balanceOf, movementsOf, postAccountMovement } from '../../ledger'
import { pageOf } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid, Refusal } from '../../refusal'
import { table } from '../../tables'
import { bankAccounts, type PaymentPart, readPayment } from '../finance/moneyHolders'
import { bookPayment } from '../finance/transactions'
import { accountStatement, selectEntries } from './accountStatement'
import { customers, describeCustomers } from './customers'

/**
 * Origin of an entry, with the code of the reason why the entry can't be corrected in the account; null when it can.
 */
const SOURCES = {
  manual: null,
  sale: 'POS_SALE',
  invoice: 'INVOICE',
  package: 'PACKAGE',
  appointment: 'APPOINTMENT',
  stock: 'STOCK',
  installment: 'INSTALLMENT_LINKED',
  /** Paid by card through a link. */
  paymentLink: 'TYPE',
  /** A cheque or a promissory note. */
  paper: 'TYPE',
}

/**
 * What one correction changed, with the values before and after it. The entry itself shows just
 * the latest ones.
 */
interface Correction {
  id: string
  correctedAt: string
  correctedByName: string
  reason: string
  oldAmount: number
  newAmount: number
  oldTransactionDate: string
  newTransactionDate: string
  oldDescription: string
  newDescription: string
}

/** Details of an entry besides the movement of money, under the movement's id. */
export const entryDetails = table({
  source: 'manual' as keyof typeof SOURCES,
  paymentDetails: [] as PaymentPart[],
  appointmentId: null as string | null,
  isReversed: false,
  reversalOfTransactionId: null as string | null,
  /** The installment plan that splits this charge. */
  planId: null as string | null,
  corrections: [] as Correction[],
})

/**
 * What postEntry takes. Type, amount, description and date go to the ledger, the remaining fields
 * to entryDetails.
 */
interface Entry {
  type: EntryType
  /** Only an adjustment may be below zero: it lowers the debt. */
  amount: number
  description?: string
  /** A day, or a moment. */
  transactionDate?: string
  source?: keyof typeof SOURCES
  paymentDetails?: PaymentPart[]
  appointmentId?: string
  /**
   * The entry that this one undoes. An entry with this set can't be corrected.
   */
  reversalOfTransactionId?: string
}

/**
 * The other types lower the debt. An adjustment is listed here because it carries its own sign:
 * -12.5 passes through unchanged and lowers the debt by 12.5.
 */
const raisesDebt = (type: EntryType) =>
  type === EntryType.Charge || type === EntryType.PaymentReversal || type === EntryType.Adjustment

/** Forms send a day without a time: today stands for now, any other day for its noon. */
export function momentOf(date = '') {
  const now = new Date().toISOString()
  if (!date || date === turkeyDayOf(now)) return now
  // 09:00 UTC is noon in Turkey, far enough from midnight to keep the entry on its day. So
  // 2026-01-10 becomes 2026-01-10T09:00:00Z, while a text that already has a time passes
  // unchanged.
  return date.includes('T') ? date : `${date}T09:00:00Z`
}

/**
 * The only way to add an entry to a customer's account: charges, payments, sales, packages, installments and
 * appointments use it.
 */
export function postEntry(tenant: Tenant, customerId: string, entry: Entry) {
  const { type, amount, description = '', transactionDate, ...details } = entry
  // Above zero the customer owes more: a charge of 300 gives 300, a payment of 100 gives -100.
  const change = raisesDebt(type) ? amount : -amount
  const moment = momentOf(transactionDate)
  // The movement comes first, because its id becomes the key of the details and the source of the
  // booked payment.
  const { id } = postAccountMovement(tenant, customerId, change, { type, description, transactionDate: moment })
  // Needed even when there are no details to keep, since entriesOf looks up a row for every
  // movement.
  entryDetails(tenant).add({ id, ...details })
  const reason = { categoryName: 'Cari Tahsilat', description, transactionDate: moment, sourceId: id }
  bookPayment(tenant, entry.paymentDetails ?? [], reason)
  return id
}

/** Cancels a debt. Money that was already paid for it stays in the customer's account as a credit. */
export function cancelCharge(
  tenant: Tenant,
  customerId: string,
  chargeId: string,
  details: Pick<Entry, 'description' | 'transactionDate' | 'source'>,
) {
  // Read before the mark and the new entry, while the charge is still as it was. With a charge of
  // 300 and 100 already paid, the adjustment of -300 takes the balance from 200 to -100, the
  // credit.
  const { amount, planId } = getEntry(tenant, customerId, chargeId)
  // Repeated here for callers that don't come through the cancel route and its checks.
  if (planId) throw conflict('Bu borç bir taksit planının kaynağı.', 'INSTALLMENT_PLAN_SOURCE')
  // Takes the charge out of the totals and the visits, and blocks any later correction.
  entryDetails(tenant).change(chargeId, { isReversed: true })
  postEntry(tenant, customerId, {
    type: EntryType.Adjustment,
    amount: -amount,
    reversalOfTransactionId: chargeId,
    ...details,
  })
}

type Movement = ReturnType<typeof movementsOf>[number]
type Details = ReturnType<ReturnType<typeof entryDetails>['get']>

/** The code that tells the client why an entry can't be corrected; null when it can. */
function whyNotCorrectable({ type }: Movement, details: Details): string | null {
  // The first match decides the code, so a cancelled charge from a sale reports REVERSED and not
  // POS_SALE.
  if (details.isReversed) return 'REVERSED'
  if (details.reversalOfTransactionId) return 'REVERSAL'
  if (details.planId) return 'INSTALLMENT_PLAN_SOURCE'
  // Manual entries have null here and go on to the checks below.
  if (SOURCES[details.source]) return SOURCES[details.source]
  // A correction brings one new amount, which doesn't say how to divide it between several
  // methods.
  if (details.paymentDetails.length > 1) return 'MULTI_METHOD_PAYMENT'
  return type === EntryType.Charge || type === EntryType.Payment ? null : 'TYPE'
}

function typeName({ type }: Movement, { reversalOfTransactionId }: Details) {
  // Cancelling a charge posts an adjustment that points to it, and this link tells it apart from a
  // plain adjustment.
  if (type === EntryType.Adjustment && reversalOfTransactionId) return 'Borç İptali'
  return CUSTOMER_ACCOUNT_ENTRY_TYPE_LABELS[type as EntryType]
}

/** The account's entries as the client reads them, the newest first. */
export function entriesOf(tenant: Tenant, customerId: string) {
  // The movements come oldest first. Since map makes a new array, reversing it leaves the ledger's
  // own list in order.
  return movementsOf(tenant, customerId)
    .map(movement => {
      const details = entryDetails(tenant).get(movement.id)
      const { source, corrections, isReversed } = details
      const notCorrectableReason = whyNotCorrectable(movement, details)
      // Undoing and correcting have different rules: a payment of an installment can be reversed
      // although it can't be corrected, while a charge can be cancelled just when it could also be
      // corrected.
      return {
        ...movement,
        ...details,
        typeName: typeName(movement, details),
        isReversible: movement.type === EntryType.Payment && !isReversed && ['manual', 'installment'].includes(source),
        isCancellable: movement.type === EntryType.Charge && !notCorrectableReason,
        isCorrectable: !notCorrectableReason,
        notCorrectableReason,
        correctionCount: corrections.length,
        lastCorrectedAt: corrections.at(-1)?.correctedAt ?? null,
      }
    })
    .reverse()
}
type CustomerEntry = ReturnType<typeof entriesOf>[number]

export function getEntry(tenant: Tenant, customerId: string, entryId: string): CustomerEntry {
  // Searches the full list because the flags are worked out there. The id of another customer's
  // entry isn't found and gives the same 404 as an unknown one.
  const entry = entriesOf(tenant, customerId).find(({ id }) => id === entryId)
  if (!entry) throw new Refusal(404, 'Cari hareket bulunamadı.', 'TRANSACTION_NOT_FOUND')
  return entry
}

/**
 * Marks charges as split by an installment plan: they can be neither corrected nor cancelled until the plan is
 * cancelled. Null frees them.
 */
export function bindToPlan(tenant: Tenant, entryIds: string[], planId: string | null) {
  for (const id of entryIds) entryDetails(tenant).change(id, { planId })
}

/**
 * Refunds and adjustments are in neither total, so charges less payments needn't equal the
 * balance. After a charge of 300 and a reversed payment of 100, the totals are 300 and 0.
 */
const sumOf = (entries: CustomerEntry[], type: EntryType) =>
  sumMoney(entries.filter(entry => entry.type === type && !entry.isReversed).map(({ amount }) => amount))

function summary(tenant: Tenant, customerId: string) {
  const { debtLimit } = customers(tenant).get(customerId)
  const entries = entriesOf(tenant, customerId)
  const balance = balanceOf(tenant, customerId)
  // A limit of 0 means no limit, and a balance equal to the limit isn't over it.
  return {
    balance,
    isOverDebtLimit: debtLimit > 0 && balance > debtLimit,
    totalCharges: sumOf(entries, EntryType.Charge),
    totalPayments: sumOf(entries, EntryType.Payment),
    lastTransactionDate: entries[0]?.transactionDate ?? null,
  }
}

// Gives the customer records their account figures and a check that runs before a customer is
// removed.
describeCustomers({
  figures(tenant, { id }) {
    const { balance, isOverDebtLimit, totalCharges } = summary(tenant, id)
    // A manual charge is a debt but no visit. Several charges on one date count as one visit,
    // because the set below keeps each date once.
    const visits = entriesOf(tenant, id).filter(
      ({ type, source, isReversed }) => type === EntryType.Charge && source !== 'manual' && !isReversed,
    )
    return {
      balance,
      isOverDebtLimit,
      totalSpent: totalCharges,
      totalVisits: new Set(visits.map(({ transactionDate }) => transactionDate.slice(0, 10))).size,
      lastVisitDate: visits[0]?.transactionDate ?? null,
    }
  },
  beforeRemove(tenant, customerId) {
    // Reversed entries count too: an account that is back at zero still has a history to keep.
    if (entriesOf(tenant, customerId).length > 0)
      throw conflict('Cari hareketi olan müşteri silinemez.', 'CUSTOMER_HAS_TRANSACTIONS')
  },
})

export function checkDebtLimit(tenant: Tenant, customerId: string, raisedBy: number) {
  const { debtLimit } = customers(tenant).get(customerId)
  // Only a rise is checked, so a correction that lowers the debt passes even above the limit. With
  // a limit of 25,000 and a balance of 24,000, a rise of 1,000 passes and 1,001 is refused.
  if (raisedBy > 0 && debtLimit > 0 && balanceOf(tenant, customerId) + raisedBy > debtLimit)
    throw conflict('Müşterinin borç limiti aşılıyor.', 'DEBT_LIMIT_EXCEEDED')
}

/**
 * Shared by the list and the statement, so an export holds the same entries as the list under the
 * same filters, without its paging.
 */
const listedEntries = ({ tenant, query }: Call, customerId: string) =>
  selectEntries(entriesOf(tenant, customers(tenant).get(customerId).id), query)

const statement = (call: Call, customerId: string) =>
  accountStatement(
    `Cari Ekstre: ${fullName(customers(call.tenant).get(customerId))}`,
    listedEntries(call, customerId),
    call.query.get('format'),
  )

feature({
  module: 'customers',
  routes: [
    get('/customers/:id/account', ({ tenant }, id) => summary(tenant, id)),
    get('/customers/:id/account/transactions', (call, id) => pageOf(listedEntries(call, id), call.query)),
    get('/customers/:id/account/transactions/export', statement),
    get('/customers/:id/account/transactions/:entryId/corrections', ({ tenant }, id, entryId) =>
      getEntry(tenant, id, entryId).corrections.toReversed(),
    ),
    post('/customers/:id/account/charge', ({ tenant, body }, id) => {
      const amount = body.number('amount')
      if (amount <= 0) throw invalid('Geçerli bir tutar giriniz.')
      // postEntry doesn't look at the limit, so the check has to come before it.
      checkDebtLimit(tenant, id, amount)
      const [description, transactionDate] = [body.text('description'), body.text('transactionDate', '')]
      postEntry(tenant, id, { type: EntryType.Charge, amount, description, transactionDate })
    }),
    post('/customers/:id/account/payment', ({ tenant, body }, id) => {
      // The amount is the total of the parts, so the entry and the money booked agree. There is no
      // limit check, as a payment lowers the debt.
      const { parts: paymentDetails, total: amount } = readPayment(tenant, body)
      if (amount <= 0) throw invalid('Geçerli bir tutar giriniz.')
      const [description, transactionDate] = [body.text('description', ''), body.text('transactionDate', '')]
      const type = EntryType.Payment
      postEntry(tenant, customers(tenant).get(id).id, { type, amount, description, transactionDate, paymentDetails })
    }),
  ],
  usage: {
    accountTransactions: tenant =>
      customers(tenant).all.reduce((sum, { id }) => sum + movementsOf(tenant, id).length, 0),
  },
  seed: ({ restaurant }) => seedAccounts(restaurant),
})

/**
 * Posts through postEntry and readPayment as the routes do, so the demo payments are also booked
 * as money received.
 */
function seedAccounts(tenant: Tenant) {
  const { regular, companyOverLimit, inCredit } = DEMO_CUSTOMER_IDS
  const { Charge, Payment, Refund, Adjustment } = EntryType
  const { Cash, CreditCard, BankTransfer } = PaymentMethod
  const [bankAccount] = bankAccounts(tenant).all

  const charge = (customerId: string, days: number, amount: number, description: string, source?: Entry['source']) =>
    postEntry(tenant, customerId, { type: Charge, amount, description, source, transactionDate: daysAgo(days) })
  const pay = (customerId: string, days: number, description: string, ...payments: [PaymentMethod, number][]) => {
    const sent = payments.map(([method, amount]) => ({ method, amount, bankAccountId: bankAccount?.id }))
    const { parts: paymentDetails, total: amount } = readPayment(tenant, new Fields({ paymentDetails: sent }))
    const transactionDate = daysAgo(days)
    postEntry(tenant, customerId, { type: Payment, amount, description, paymentDetails, transactionDate })
  }

  // Runs from the oldest week to the latest. Week 11 charges 350.5, 79 days ago, and odd weeks pay
  // 350 two days after their charge, by card in weeks 9 and 3 and otherwise in cash.
  for (let week = 11; week > 0; week--) {
    charge(regular, week * 7 + 2, 180 + week * 15.5, `Masa ${week + 3} adisyonu`, 'sale')
    if (week % 2) pay(regular, week * 7, 'Haftalık ödeme', [week % 3 ? Cash : CreditCard, 350])
  }
  charge(regular, 6, 1200, 'Doğum günü yemeği kaporası')
  // Two methods in one payment give an example of an entry that can't be corrected.
  pay(regular, 5, 'Kapora', [Cash, 400], [BankTransfer, 800])
  const dessert = { amount: 85, description: 'İade edilen tatlı', transactionDate: daysAgo(4) }
  postEntry(tenant, regular, { type: Refund, source: 'sale', ...dessert })
  const remainder = { amount: -12.5, description: 'Kuruş farkı', transactionDate: daysAgo(3) }
  postEntry(tenant, regular, { type: Adjustment, ...remainder })

  // The two charges come to 31,150, which is above the limit of 25,000 set after them.
  charge(companyOverLimit, 20, 14_800, 'Şantiye yemekleri, ilk yarı', 'invoice')
  charge(companyOverLimit, 4, 16_350, 'Şantiye yemekleri, ikinci yarı', 'invoice')
  customers(tenant).change(companyOverLimit, { debtLimit: 25_000 })
  // 350 charged and 500 paid leave a credit of 150.
  charge(inCredit, 9, 350, 'Öğle yemeği', 'sale')
  pay(inCredit, 8, 'Fazla ödeme', [Cash, 500])

  // The first 18 customers pay their charge in full ten days later; the next six keep theirs as
  // open debt. The first is charged 95, the last 1,015.
  for (const [index, { id }] of customers(tenant).all.slice(0, 24).entries()) {
    charge(id, 40 - index, 95 + index * 40, `Masa ${index + 1} adisyonu`, 'sale')
    if (index < 18) pay(id, 30 - index, 'Hesap kapama', [Cash, 95 + index * 40])
  }
}
