/*
 * Computes the figures of the finance home page from the stored records and the ledger on each
 * request, keeping no totals of its own. The dashboard function gathers register and account
 * balances, card debts, open papers, party debts and the income and expense of today and this
 * month. The helpers each answer one question for it: what open papers are worth, when a card is
 * next due, and how much a group of parties owes. Days are compared as year-month-day text, or as
 * UTC midnights where a difference is needed.
 */
import { PaperDirection } from '@/services/enums/finance'
import { turkeyDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import { dayIn } from '../../days'
import { feature, get } from '../../feature'
import { balanceOf } from '../../ledger'
import type { Tenant } from '../../people'
import { customers } from '../customers/customers'
import { inLira } from '../ledger/currencies'
import { partyNames } from '../stock/stockDocuments'
import { suppliers } from '../suppliers/suppliers'
import { creditCards, viewCard } from './creditCards'
import { bankAccounts, cashRegisters } from './moneyHolders'
import { isOpenPaper, papers } from './papers'
import { periodReport } from './transactions'

const DAYS_AHEAD = 30
const DAY_MS = 24 * 60 * 60_000

/** Worth and number of the papers that haven't been turned into money yet. */
function paperFigures(tenant: Tenant, kind: 'cheque' | 'note') {
  const open = papers(tenant).all.filter(paper => paper.kind === kind && isOpenPaper(paper))
  // The order of the directions must match the order of the names on the left.
  const [received, given] = [PaperDirection.Received, PaperDirection.Given].map(direction =>
    open.filter(paper => paper.direction === direction),
  )
  const worth = (some: typeof open = []) => sumMoney(some.map(({ amount }) => amount))
  // A day without a time parses as midnight UTC, so two such values differ by whole days: five
  // days ahead gives 5 after the division by DAY_MS.
  const today = Date.parse(dayIn(0))
  // The received amount includes cheques deposited at a bank, but receivedCount takes only those
  // still in the portfolio. The upcoming list holds given papers due from today up to 30 days
  // ahead. Overdue ones have a negative number of days and drop out of it, though they still count
  // in `given`.
  return {
    received: worth(received),
    receivedCount: received?.filter(({ state }) => state === 'portfolio').length ?? 0,
    given: worth(given),
    givenCount: given?.length ?? 0,
    upcoming: (given ?? [])
      .map(paper => ({
        id: paper.id,
        drawerName: partyNames(tenant, paper).supplierName ?? paper.drawerName,
        dueDate: paper.dueDate,
        daysUntilDue: Math.round((Date.parse(paper.dueDate) - today) / DAY_MS),
        amount: paper.amount,
      }))
      .filter(({ daysUntilDue }) => daysUntilDue >= 0 && daysUntilDue <= DAYS_AHEAD)
      .sort((a, b) => a.daysUntilDue - b.daysUntilDue),
  }
}

/** The next date with this day of the month, today included. In shorter months it is the last day. */
function nextDayOfMonth(day: number) {
  const [year = 0, month = 0] = dayIn(0).split('-').map(Number)
  const inMonth = (ahead: number) => {
    // `month` counts from 1 but Date.UTC counts from 0, so this names the following month, whose
    // day 0 is the last day of the month wanted.
    const last = new Date(Date.UTC(year, month + ahead, 0)).getUTCDate()
    // On 31 January with day 30, this month's date has passed, and the next one becomes 28
    // February in a common year. A month beyond December rolls over into the next year.
    return new Date(Date.UTC(year, month - 1 + ahead, Math.min(day, last))).toISOString().slice(0, 10)
  }
  return inMonth(0) >= dayIn(0) ? inMonth(0) : inMonth(1)
}

function owed(tenant: Tenant, accounts: { id: string }[]) {
  // Only positive balances count, so one party's credit doesn't reduce another's debt: balances of
  // 300, -50 and 0 give a total of 300 and a count of 1.
  const debts = accounts.map(({ id }) => balanceOf(tenant, id)).filter(balance => balance > 0)
  return { total: sumMoney(debts), count: debts.length }
}

function dashboard(tenant: Tenant) {
  const active = <Row extends { isActive: boolean }>(rows: Row[]) => rows.filter(({ isActive }) => isActive)
  // Each card is viewed once, and the three card totals and the list of payments share the result.
  const cards = creditCards(tenant).all.map(card => viewCard(tenant, card))
  const [cheques, notes] = [paperFigures(tenant, 'cheque'), paperFigures(tenant, 'note')]
  const [supplierDebt, receivables] = [owed(tenant, suppliers(tenant).all), owed(tenant, customers(tenant).all)]
  const today = periodReport(tenant, turkeyDayOf(new Date()))
  // The first eight characters keep the year and month with their dashes, so adding 01 gives the
  // first day of the month.
  const month = periodReport(tenant, `${turkeyDayOf(new Date()).slice(0, 8)}01`, turkeyDayOf(new Date()))
  // Balances include inactive registers and accounts, since these may still hold money, while the
  // two counts take only active ones. Accounts in other currencies are converted to lira before
  // they are summed.
  return {
    totalCashBalance: sumMoney(cashRegisters(tenant).all.map(({ id }) => balanceOf(tenant, id))),
    totalBankBalance: sumMoney(
      bankAccounts(tenant).all.map(({ id, currency }) => inLira(tenant, currency, balanceOf(tenant, id))),
    ),
    cashRegisterCount: active(cashRegisters(tenant).all).length,
    bankAccountCount: active(bankAccounts(tenant).all).length,
    totalCreditCardDebt: sumMoney(cards.map(({ currentDebt }) => currentDebt)),
    totalCreditLimit: sumMoney(cards.map(({ creditLimit }) => creditLimit)),
    totalAvailableCredit: sumMoney(cards.map(({ availableCredit }) => availableCredit)),
    totalReceivedChecksAmount: cheques.received,
    receivedChecksInPortfolioCount: cheques.receivedCount,
    totalGivenChecksAmount: cheques.given,
    givenChecksCount: cheques.givenCount,
    totalReceivedNotesAmount: notes.received,
    receivedNotesInPortfolioCount: notes.receivedCount,
    totalGivenNotesAmount: notes.given,
    givenNotesCount: notes.givenCount,
    totalSupplierDebt: supplierDebt.total,
    suppliersWithDebtCount: supplierDebt.count,
    totalCustomerReceivables: receivables.total,
    customersWithDebtCount: receivables.count,
    todayIncome: today.totalIncome,
    todayExpense: today.totalExpense,
    todayCollectionReversals: today.collectionReversals,
    thisMonthIncome: month.totalIncome,
    thisMonthExpense: month.totalExpense,
    thisMonthCollectionReversals: month.collectionReversals,
    upcomingCheckPayments: cheques.upcoming,
    upcomingNotePayments: notes.upcoming,
    upcomingCreditCardPayments: cards
      .filter(({ currentDebt }) => currentDebt > 0)
      .map(({ id, name: cardName, dueDay, currentDebt }) => ({
        id,
        cardName,
        nextDueDate: nextDayOfMonth(dueDay),
        currentDebt,
      })),
  }
}

feature({
  // The home page of a shop shows the balances to users of any of these modules.
  module: ['financial_dashboard', 'transactions', 'cash_registers', 'bank_accounts'],
  routes: get('/financial-dashboard', ({ tenant }) => dashboard(tenant)),
})
