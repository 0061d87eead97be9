import { queryOptions } from '@tanstack/react-query'
import { posReportsApi } from '@/services/api/restoReports'
import type { DayRange } from '@/utils/days'
import { fieldsOf, textOf } from '@/utils/foreignData'
import { sumMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'

// A restaurant's figures, in lira. Fields that an answer lacks count as 0. The blank records list the fields to read.

const NO_PAYMENTS = { cash: 0, card: 0, transfer: 0, cari: 0 }
type MethodAmounts = typeof NO_PAYMENTS
type RestoMethod = keyof MethodAmounts

/** Refunds by the account that the money was taken from. `unmatched`: the server didn't find the original payment. */
const NO_REVERSALS = { count: 0, amount: 0, cash: 0, bank: 0, onAccount: 0, unmatched: 0 }
export type ReversalSummary = typeof NO_REVERSALS

interface Revenue {
  /** Money taken in, including receipts that were cancelled later. */
  gross: number
  /** Refunds, as a positive amount. */
  reversal: number
  net: number
}

export interface Takings extends Revenue {
  reversalCount: number
  /** Net: refunds are deducted. */
  payments: MethodAmounts
  grossPayments: MethodAmounts
  reversals: ReversalSummary
}

type Answer = Record<string, unknown>
const rowsOf = (list: unknown) => (Array.isArray(list) ? list.map(fieldsOf) : [])

/** Reads the fields of the blank record from an answer, each with the type that it has in the blank record. */
function readLike<T extends object>(blank: T, answer: Answer): T {
  const fields = Object.entries(blank).map(([name, value]) => [
    name,
    typeof value === 'string' ? textOf(answer[name]) : finiteOrZero(answer[name]),
  ])
  return Object.assign({ ...blank }, Object.fromEntries(fields))
}

/** Older servers send the net revenue under another name, and no gross revenue. */
function readRevenue({ netRevenue, grossRevenue, reversalAmount }: Answer, olderNetRevenue: unknown): Revenue {
  const net = finiteOrZero(netRevenue === undefined ? olderNetRevenue : netRevenue)
  const reversal = finiteOrZero(reversalAmount)
  return { gross: grossRevenue === undefined ? sumMoney([net, reversal]) : finiteOrZero(grossRevenue), reversal, net }
}

function methodOf({ key, method }: Answer): RestoMethod | undefined {
  if (key === 'cash' || key === 'card' || key === 'transfer' || key === 'cari') return key
  const name = textOf(method).toLocaleLowerCase('tr')
  if (name === 'nakit') return 'cash'
  if (name.includes('kart')) return 'card'
  if (name.includes('havale') || name.includes('eft')) return 'transfer'
  if (name === 'cari') return 'cari'
}

/** Older servers send a list of payments, whose methods may have Turkish names such as "Nakit". */
function sumPaymentList(list: unknown, amountOf: (payment: Answer) => unknown): MethodAmounts {
  const sums = { ...NO_PAYMENTS }
  for (const payment of rowsOf(list)) {
    const method = methodOf(payment)
    if (method) sums[method] = sumMoney([sums[method], amountOf(payment)])
  }
  return sums
}

function readTakings(answer: Answer, totals: Answer): Takings {
  const { paymentSummary: list } = answer
  const {
    payments = sumPaymentList(list, ({ total }) => total),
    grossPayments = list ? sumPaymentList(list, ({ total, gross = total }) => gross) : payments,
  } = answer
  return {
    ...readRevenue(totals, totals.totalRevenue),
    reversalCount: finiteOrZero(totals.reversalCount),
    payments: readLike(NO_PAYMENTS, fieldsOf(payments)),
    grossPayments: readLike(NO_PAYMENTS, fieldsOf(grossPayments)),
    reversals: readLike(NO_REVERSALS, fieldsOf(answer.reversalSummary)),
  }
}

/** Deliveries by the channel that they came from. They are no part of the takings. */
const readPlatforms = (answer: Answer) =>
  rowsOf(answer.platformBreakdown).map(row =>
    readLike(
      { platform: '', platformName: '', orderCount: 0, totalAmount: 0, cancelledOrderCount: 0, cancelledAmount: 0 },
      row,
    ),
  )
export type PlatformBreakdownRow = ReturnType<typeof readPlatforms>[number]

/** Checks that are open now, whichever day they were opened on. */
function readOpenOrders(orders: Answer) {
  const read = readLike({ count: 0, totalAmount: 0, collectedAmount: 0, carriedOverCount: 0 }, orders)
  const { remainingAmount = sumMoney([read.totalAmount, -read.collectedAmount]) } = orders
  return { ...read, remainingAmount: finiteOrZero(remainingAmount) }
}

const DAY_COUNTS = { totalOrders: 0, completedOrders: 0, cancelledOrders: 0, activeOrders: 0, averageOrderValue: 0 }

export function readDashboard(body: unknown) {
  const answer = fieldsOf(body)
  const summary = fieldsOf(answer.summary)
  return {
    /** Counts of the orders that were opened on that day. The active ones are still open. */
    ...readLike(DAY_COUNTS, summary),
    takings: readTakings(answer, summary),
    openOrders: readOpenOrders(fieldsOf(answer.openOrders)),
    tables: readLike({ total: 0, occupied: 0 }, fieldsOf(answer.tables)),
    /** The best seller first. */
    topProducts: rowsOf(answer.topProducts).map(row => readLike({ name: '', quantity: 0, revenue: 0 }, row)),
    staffPerformance: rowsOf(answer.staffPerformance).map(row => readLike({ name: '', orderCount: 0, total: 0 }, row)),
    hourlyOrders: rowsOf(answer.hourlyOrders).map(row => readLike({ hour: 0, count: 0 }, row)),
    platformBreakdown: readPlatforms(answer),
  }
}
export type RestoDashboard = ReturnType<typeof readDashboard>

const readDay = (row: Answer) => ({
  ...readLike({ date: '', orderCount: 0, cancelledCount: 0 }, row),
  ...readRevenue(row, row.revenue),
})
export type DailyReportRow = ReturnType<typeof readDay>

const readCategory = (row: Answer) => ({
  ...readLike({ quantity: 0, revenue: 0 }, row),
  category: textOf(row.category ?? row.categoryName),
})
export type CategoryReportRow = ReturnType<typeof readCategory>

export function normalizeRestoReport(body: unknown) {
  const answer = fieldsOf(body)
  const totals = fieldsOf(answer.totals)
  return {
    ...readLike({ totalOrders: 0, cancelledOrders: 0, averageOrderValue: 0 }, totals),
    takings: readTakings(answer, totals),
    daily: rowsOf(answer.dailyBreakdown).map(readDay),
    categories: rowsOf(answer.categoryBreakdown).map(readCategory),
    platformBreakdown: readPlatforms(answer),
  }
}
export type RestoReport = ReturnType<typeof normalizeRestoReport>

// Both queries are always stale, because every payment changes the figures.

export const restoDashboardQuery = (date: string) =>
  queryOptions({
    queryKey: ['restoDashboard', date],
    queryFn: async () => readDashboard(await posReportsApi.getDashboard(date)),
    meta: { shows: ['money', 'floor'] },
    staleTime: 0,
  })

export const restoReportQuery = ({ startDate, endDate }: DayRange) =>
  queryOptions({
    queryKey: ['restoReport', startDate, endDate],
    queryFn: async () => normalizeRestoReport(await posReportsApi.getReport(startDate, endDate)),
    meta: { shows: ['money'] },
    staleTime: 0,
  })
