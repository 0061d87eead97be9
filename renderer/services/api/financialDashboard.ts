/*
 * Fetches the summary of a business's cash, bank, card, cheque, note, supplier and customer
 * balances in one request and offers it as a cached query. The answer passes through `unwrapped`
 * and then `withLists` before it reaches the cache.
 */
import { queryOptions } from '@tanstack/react-query'
import { get, unwrapped, withLists } from '../http/calls'

/** A cheque or a promissory note that falls due soon. */
export interface UpcomingPaper {
  id: string
  drawerName: string
  dueDate: string
  daysUntilDue: number
  amount: number
}

/** Amounts are in lira. */
export interface FinancialDashboardSummary {
  totalCashBalance: number
  totalBankBalance: number
  cashRegisterCount: number
  bankAccountCount: number
  totalCreditCardDebt: number
  totalCreditLimit: number
  totalAvailableCredit: number
  totalReceivedChecksAmount: number
  receivedChecksInPortfolioCount: number
  totalGivenChecksAmount: number
  givenChecksCount: number
  totalReceivedNotesAmount: number
  receivedNotesInPortfolioCount: number
  totalGivenNotesAmount: number
  givenNotesCount: number
  totalSupplierDebt: number
  suppliersWithDebtCount: number
  totalCustomerReceivables: number
  customersWithDebtCount: number
  /** Already reduced by reversals, as is `thisMonthIncome`. */
  todayIncome: number
  todayExpense: number
  /**
   * Already taken off `todayIncome`. With 1000 collected and 200 reversed, `todayIncome` is 800;
   * subtracting the 200 again would show 600.
   */
  todayCollectionReversals: number
  thisMonthIncome: number
  thisMonthExpense: number
  thisMonthCollectionReversals: number
  upcomingCheckPayments: UpcomingPaper[]
  upcomingNotePayments: UpcomingPaper[]
  upcomingCreditCardPayments: { id: string; cardName: string; nextDueDate: string; currentDebt: number }[]
}

export const financialDashboardApi = {
  // The names given to `withLists` are the three array fields of the summary. A list added to the
  // type must be named here too, or `withLists` isn't told about it.
  getDashboard: () =>
    withLists(
      unwrapped(get<FinancialDashboardSummary>('/financial-dashboard')),
      'upcomingCheckPayments',
      'upcomingNotePayments',
      'upcomingCreditCardPayments',
    ),
}

export const financialDashboardQuery = () =>
  queryOptions({
    queryKey: ['financial-dashboard'],
    queryFn: financialDashboardApi.getDashboard,
    meta: { shows: ['money'] },
  })
