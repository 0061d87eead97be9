import { BookOpen, Calculator, Coins, FileText, Percent, PiggyBank, Scale, TrendingUp } from 'lucide-react'
import { BalanceSheetSection } from './sections/BalanceSheet'
import { BudgetsSection } from './sections/Budgets'
import { ChartOfAccountsSection } from './sections/ChartOfAccounts'
import { CurrenciesSection } from './sections/Currencies'
import { IncomeStatementSection } from './sections/IncomeStatement'
import { JournalEntriesSection } from './sections/JournalEntries'
import { TrialBalanceSection } from './sections/TrialBalance'
import { VatDeclarationSection } from './sections/VatDeclaration'

/**
 * The books of a business, one tab each. `readOnly` hides everything that writes, for administrators who look at
 * another business.
 */
export const ACCOUNTING_SECTIONS = [
  { key: 'chart-of-accounts', label: 'Hesap Planı', icon: BookOpen, Section: ChartOfAccountsSection },
  { key: 'journal-entries', label: 'Yevmiye Defteri', icon: FileText, Section: JournalEntriesSection },
  { key: 'trial-balance', label: 'Mizan', icon: Calculator, Section: TrialBalanceSection },
  { key: 'balance-sheet', label: 'Bilanço', icon: Scale, Section: BalanceSheetSection },
  { key: 'income-statement', label: 'Gelir Tablosu', icon: TrendingUp, Section: IncomeStatementSection },
  { key: 'vat-declaration', label: 'KDV Beyannamesi', icon: Percent, Section: VatDeclarationSection },
  { key: 'budgets', label: 'Bütçe', icon: PiggyBank, Section: BudgetsSection },
  { key: 'currencies', label: 'Döviz Kurları', icon: Coins, Section: CurrenciesSection },
] as const

export type AccountingSectionKey = (typeof ACCOUNTING_SECTIONS)[number]['key']

export function AccountingSection({
  section,
  readOnly = false,
}: {
  section: AccountingSectionKey
  readOnly?: boolean
}) {
  const { Section } = ACCOUNTING_SECTIONS.find(({ key }) => key === section) ?? ACCOUNTING_SECTIONS[0]
  return <Section readOnly={readOnly} />
}
