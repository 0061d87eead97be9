/*
 * Builds four accounting reports for a tenant: trial balance, balance sheet, income statement and
 * VAT declaration. The first three are computed from journal entries, which turnover sums by
 * account for a range of days; the VAT declaration reads invoices and the lines of their stock
 * documents instead. Balances are signed, positive for debit, and each report turns them into the
 * side or sign it shows. The statement helper then serves each report both as data and as a file,
 * from the same calculation.
 */
import { InvoiceStatus, InvoiceType } from '@/services/enums/documents'
import { formatTime } from '@/utils/dates'
import { lineAmounts } from '@/utils/lineAmounts'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get } from '../../feature'
import { tableFile } from '../../officeFiles'
import type { Tenant } from '../../people'
import { stockDocuments } from '../stock/stockBooking'
import { invoices } from '../trade/invoices'
import { type BookEntry, entriesOf, turnover } from './books'
import { accountName, POSTING_ACCOUNTS } from './chart'

/**
 * Both ends count. ISO days sort as text in date order, so no parsing is needed.
 */
const between = (from: string, to: string) => (day: string) => day >= from && day <= to
/**
 * Puts a signed balance into one of two columns: 120 becomes debit 120 and credit 0, -120 becomes
 * debit 0 and credit 120.
 */
const sides = (balance: number) => ({ debit: Math.max(0, balance), credit: Math.max(0, -balance) })

function trialBalance(tenant: Tenant, from: string, to: string, withZeros = false) {
  const entries = entriesOf(tenant)
  // The two ranges meet without overlap: days before from make the opening balance, and from
  // itself already belongs to the period.
  const [before, period] = [turnover(entries, day => day < from), turnover(entries, between(from, to))]
  const lines = POSTING_ACCOUNTS.flatMap(({ code, name }) => {
    const opening = before.get(code)?.balance ?? 0
    const { debit = 0, credit = 0, balance = 0 } = period.get(code) ?? {}
    // Tests debit and credit rather than their difference, so an account that took 100 on both
    // sides is still listed although its balance didn't move.
    if (!withZeros && opening === 0 && debit === 0 && credit === 0) return []
    // Closing is the signed opening plus the period's signed balance, split into columns only
    // afterwards. An opening of -300 and a period balance of 100 give -200, shown as closing
    // credit 200.
    const [first, last] = [sides(opening), sides(sumMoney([opening, balance]))]
    return {
      accountCodeId: code,
      accountCode: code,
      accountName: name,
      openingDebit: first.debit,
      openingCredit: first.credit,
      periodDebit: debit,
      periodCredit: credit,
      closingDebit: last.debit,
      closingCredit: last.credit,
    }
  })
  // Adds up one column over the listed lines. Accounts left out above hold zeros in the opening
  // and period columns, so leaving them out doesn't change the totals.
  const total = (
    name: 'openingDebit' | 'openingCredit' | 'periodDebit' | 'periodCredit' | 'closingDebit' | 'closingCredit',
  ) => sumMoney(lines.map(line => line[name]))
  return {
    generatedAt: new Date().toISOString(),
    lines,
    totalOpeningDebit: total('openingDebit'),
    totalOpeningCredit: total('openingCredit'),
    totalPeriodDebit: total('periodDebit'),
    totalPeriodCredit: total('periodCredit'),
    totalClosingDebit: total('closingDebit'),
    totalClosingCredit: total('closingCredit'),
  }
}

/** Accounts whose codes fit. `sign` is -1 for accounts with a credit balance. */
function linesOf(accounts: ReturnType<typeof turnover>, codes: RegExp, sign: 1 | -1) {
  return POSTING_ACCOUNTS.flatMap(({ code, name }) => {
    // With sign -1 a normal credit balance comes out positive. An account whose balance is on the
    // other side comes out negative and lowers the total of its section.
    const amount = sign * (accounts.get(code)?.balance ?? 0)
    // Accounts without an amount are dropped. The patterns passed in have no g flag, which matters
    // because test would otherwise remember its position from one code to the next.
    return codes.test(code) && amount !== 0 ? { accountCodeId: code, accountCode: code, accountName: name, amount } : []
  })
}

const totalOf = (lines: { amount: number }[]) => sumMoney(lines.map(({ amount }) => amount))

function incomeStatement(entries: BookEntry[], from: string, to: string) {
  const accounts = turnover(entries, between(from, to))
  const block = (sectionName: string, codes: RegExp, sign: 1 | -1) => {
    const lines = linesOf(accounts, codes, sign)
    return { sectionName, lines, total: totalOf(lines) }
  }
  // Sections are chosen by the beginning of the account code: 60, 61 and 64 here, then 62 for
  // costs, then 63, 65, 66, 68 and those starting with 7. No code fits two sections, so nothing is
  // counted twice.
  const revenue = block('GELİRLER', /^6[014]/, -1)
  const costOfSales = block('SATIŞLARIN MALİYETİ', /^62/, 1)
  const operatingExpenses = block('FAALİYET GİDERLERİ', /^(6[3568]|7)/, 1)
  // Costs and expenses were read with sign 1 and are positive, so they are subtracted here.
  // Revenue 1000, costs 400 and expenses 250 give 350.
  const netProfit = sumMoney([revenue.total, -costOfSales.total, -operatingExpenses.total])
  return { revenue, costOfSales, operatingExpenses, netProfit }
}

function balanceSheet(tenant: Tenant, asOfDate: string) {
  const entries = entriesOf(tenant)
  // A balance sheet is a state at a day, so this takes in the entries from the beginning up to and
  // including that day.
  const accounts = turnover(entries, day => day <= asOfDate)
  // Codes starting with 6 or 7 fit none of the sides below. Their result up to the same day enters
  // as one line under 590; without it the two totals would differ by the profit. The empty start
  // date reaches back to the first entry.
  const profit = { code: '590', amount: incomeStatement(entries, '', asOfDate).netProfit }
  const side = (codes: RegExp, sign: 1 | -1) => {
    const lines = linesOf(accounts, codes, sign)
    // Of the three patterns used below, only the one for equity matches 590, so the profit is
    // added once. A loss is added as a negative amount.
    if (codes.test(profit.code) && profit.amount !== 0)
      lines.push({
        accountCodeId: profit.code,
        accountCode: profit.code,
        accountName: accountName(profit.code),
        amount: profit.amount,
      })
    // Groups are the first two characters of the codes, in order of first appearance: 253, 255 and
    // 257 fall into 25. They are built after the profit line was pushed, so that it gets a group
    // as well.
    const groups = [...new Set(lines.map(({ accountCode }) => accountCode.slice(0, 2)))].map(groupCode => {
      const own = lines.filter(({ accountCode }) => accountCode.startsWith(groupCode))
      return {
        groupCode,
        groupName: accountName(groupCode),
        accounts: own.map(({ amount, ...account }) => ({ ...account, balance: amount, level: 1 })),
        total: totalOf(own),
      }
    })
    return { groups, total: totalOf(lines) }
  }
  // Assets keep their debit sign, liabilities and equity are turned positive. Equipment of 184,000
  // booked as debit on 255 and credit on 500 gives 184,000 on both sides.
  const [assets, liabilities, equity] = [side(/^[12]/, 1), side(/^[34]/, -1), side(/^5/, -1)]
  const totalLiabilitiesAndEquity = sumMoney([liabilities.total, equity.total])
  return {
    assets,
    liabilities,
    equity,
    totalAssets: assets.total,
    totalLiabilitiesAndEquity,
    isBalanced: assets.total === totalLiabilitiesAndEquity,
  }
}

const { Sale, SaleReturn, Purchase, PurchaseReturn } = InvoiceType

/** VAT of a month's invoices, grouped by rate. Returns are subtracted. */
function vatSide(tenant: Tenant, month: string, [type, returnType]: [InvoiceType, InvoiceType], sectionName: string) {
  // Yields one row for each document line, with its invoice attached for counting later. An
  // invoice whose stock document isn't found yields no rows.
  const found = invoices(tenant).all.flatMap(invoice => {
    const { invoiceType, invoiceDate, status, stockDocumentId } = invoice
    const isWanted = (invoiceType === type || invoiceType === returnType) && status !== InvoiceStatus.Cancelled
    if (!isWanted || !invoiceDate.startsWith(month)) return []
    const sign = invoiceType === type ? 1 : -1
    return (stockDocuments(tenant).find(stockDocumentId ?? '')?.lines ?? []).map(line => {
      // The total includes VAT, so the base is the difference. A line with total 120 and VAT 20
      // counts as 100 and 20, and on a return invoice as -100 and -20.
      const { vat, total } = lineAmounts(line)
      return { invoice, vatRate: line.vatRate, baseAmount: sign * (total - vat), vatAmount: sign * vat }
    })
  })
  // The comparison by number is needed because sort without one compares as text and would put 10
  // before 8.
  const rates = [...new Set(found.map(({ vatRate }) => vatRate))].sort((a, b) => a - b)
  const byRate = rates.map(vatRate => {
    const lines = found.filter(line => line.vatRate === vatRate)
    // The set holds invoice objects, so three lines of one invoice at the same rate count once. An
    // invoice with two rates counts under both, and the counts can't be added up to a number of
    // invoices.
    return {
      vatRate,
      vatRateName: `%${vatRate}`,
      baseAmount: sumMoney(lines.map(({ baseAmount }) => baseAmount)),
      vatAmount: sumMoney(lines.map(({ vatAmount }) => vatAmount)),
      invoiceCount: new Set(lines.map(({ invoice }) => invoice)).size,
    }
  })
  return {
    sectionName,
    byRate,
    totalBase: sumMoney(byRate.map(({ baseAmount }) => baseAmount)),
    totalVat: sumMoney(byRate.map(({ vatAmount }) => vatAmount)),
  }
}

function vatDeclaration(tenant: Tenant, year: string, month: string) {
  // Pads the month to match the start of ISO dates: year 2025 and month 3 become '2025-03'.
  // Unpadded, '2025-3' would match nothing.
  const prefix = `${year}-${month.padStart(2, '0')}`
  const salesVat = vatSide(tenant, prefix, [Sale, SaleReturn], 'Satışlara Ait KDV')
  const purchaseVat = vatSide(tenant, prefix, [Purchase, PurchaseReturn], 'Alışlara Ait KDV')
  // The net is negative when VAT on purchases exceeds VAT on sales. The period's name is formed
  // from the 15th, a day that no time zone shift can move into another month.
  return {
    salesVat,
    purchaseVat,
    netVatPayable: sumMoney([salesVat.totalVat, -purchaseVat.totalVat]),
    periodName: formatTime(`${prefix}-15`, 'MMMM yyyy'),
  }
}

type Cell = string | number
/**
 * Reads a query parameter, with '' for a missing one. As a start date '' lets in any day, but as
 * an end date it lets in none, since no day sorts at or before it.
 */
type Query = (name: string) => string

/** Two routes for a statement: its data, and the same rows as a file. */
function statement<Report>(
  name: string,
  title: string,
  read: (tenant: Tenant, asked: Query) => Report,
  rowsOf: (report: Report) => Cell[][],
) {
  // Both routes share this reader, so the file takes the same parameters as the data and can't
  // show other figures for the same entries.
  const reader = ({ tenant, query }: Call) => read(tenant, key => query.get(key) ?? '')
  return [
    get(`/accounting/reports/${name}`, call => ({ value: reader(call) })),
    get(`/accounting/reports/${name}/export`, call => tableFile(title, rowsOf(reader(call)), call.query.get('format'))),
  ]
}

/**
 * Shapes account lines as file rows: code, name, amount.
 */
const amountRows = (lines: { accountCode: string; accountName: string; amount: number }[]) =>
  lines.map(({ accountCode, accountName, amount }) => [accountCode, accountName, amount])

// Each call of statement gives a pair of routes. Of the four files, the trial balance alone starts
// with a row of headings and leaves out the opening columns. The balance sheet renames balance to
// amount again so that amountRows can take its accounts.
feature({
  module: 'accounting',
  routes: [
    statement(
      'trial-balance',
      'Mizan',
      (tenant, asked) =>
        trialBalance(tenant, asked('startDate'), asked('endDate'), asked('includeZeroBalances') === 'true'),
      ({ lines }) => [
        ['Kod', 'Hesap', 'Dönem Borç', 'Dönem Alacak', 'Kapanış Borç', 'Kapanış Alacak'],
        ...lines.map(line => [
          line.accountCode,
          line.accountName,
          line.periodDebit,
          line.periodCredit,
          line.closingDebit,
          line.closingCredit,
        ]),
      ],
    ),
    statement(
      'balance-sheet',
      'Bilanço',
      (tenant, asked) => balanceSheet(tenant, asked('asOfDate')),
      ({ assets, liabilities, equity }) =>
        [assets, liabilities, equity].flatMap(({ groups }) =>
          groups.flatMap(({ accounts }) =>
            amountRows(accounts.map(({ balance: amount, ...row }) => ({ ...row, amount }))),
          ),
        ),
    ),
    statement(
      'income-statement',
      'Gelir Tablosu',
      (tenant, asked) => incomeStatement(entriesOf(tenant), asked('startDate'), asked('endDate')),
      ({ revenue, costOfSales, operatingExpenses, netProfit }) => [
        ...amountRows([revenue, costOfSales, operatingExpenses].flatMap(({ lines }) => lines)),
        ['', 'Net Kar/Zarar', netProfit],
      ],
    ),
    statement(
      'vat-declaration',
      'KDV Beyannamesi',
      (tenant, asked) => vatDeclaration(tenant, asked('year'), asked('month')),
      ({ salesVat, purchaseVat }) =>
        [salesVat, purchaseVat].flatMap(({ sectionName, byRate }) =>
          byRate.map(({ vatRateName, baseAmount, vatAmount }) => [sectionName, vatRateName, baseAmount, vatAmount]),
        ),
    ),
  ],
})
