import type { FinancialDashboardSummary } from '@/services/api/financialDashboard'
import { sumMoney } from '@/utils/money'

/** Cheques and promissory notes don't count in the net position until they are paid. */
export function financialFigures(summary: FinancialDashboardSummary) {
  const { totalCashBalance, totalBankBalance, totalCreditCardDebt, totalSupplierDebt } = summary
  const cash = sumMoney([totalCashBalance, totalBankBalance])
  return {
    cash,
    netPosition: sumMoney([cash, -totalCreditCardDebt, -totalSupplierDebt, summary.totalCustomerReceivables]),
    todayNet: sumMoney([summary.todayIncome, -summary.todayExpense]),
    monthNet: sumMoney([summary.thisMonthIncome, -summary.thisMonthExpense]),
  }
}
