import { CUSTOMER_QUERIES } from '@/services/api/customers'
import { MONEY_HOLDER_QUERIES } from '@/services/api/moneyHolders'

/** What any write that changes what a customer owes makes stale: the account, and the books that follow it. */
export const ACCOUNT_QUERIES = [
  ...CUSTOMER_QUERIES,
  ...MONEY_HOLDER_QUERIES,
  ['customerAccount'],
  ['accountTransactions'],
  ['accountChargeTransactions'],
  ['accountTransactionCorrections'],
  ['customerInstallments'],
  ['transactions'],
  ['reports'],
  ['financial-dashboard'],
  ['dashboard-stats'],
  ['mode-retail-revenue'],
  ['mode-retail-recent-tx'],
  ['journalEntries'],
  ['journalEntry'],
  ['trialBalance'],
  ['balanceSheet'],
  ['incomeStatement'],
] as const
