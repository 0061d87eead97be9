import type { FinancialDashboardSummary } from '@/services/api/financialDashboard'
import { sumMoney } from '@/utils/money'

/** Cheques and notes stay out of the position: they are promises yet. */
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
