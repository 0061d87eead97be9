/*
 * Shows the balances of the business as a grid of tiles, from cash and bank accounts to what is
 * owed by and to it. Each amount is read straight from the summary and only formatted here, so the
 * tiles hold no state and do no arithmetic. Most tiles link to the page with the records behind
 * the figure.
 */
import { Banknote, CreditCard, FileCheck2, FileSignature, Landmark, Truck, Users } from 'lucide-react'
import type { FinancialDashboardSummary } from '@/services/api/financialDashboard'
import { KpiTile } from '@/ui/KpiTile'
import { formatLira } from '@/utils/money'

/**
 * The tone tells the direction of the money: positive for what is due to the business, negative
 * for what it owes, and none for cash and bank balances. The available credit is the summary's own
 * total, not the limit less the debt. The tiles for given checks and given notes have no link,
 * unlike their received counterparts, which come just before them.
 */
export const Balances = ({ summary }: { summary: FinancialDashboardSummary }) => (
  <section className="grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-4">
    <KpiTile
      icon={Banknote}
      label="Kasalar"
      value={formatLira(summary.totalCashBalance)}
      hint={`${summary.cashRegisterCount} aktif kasa`}
      to="/cash-registers"
    />
    <KpiTile
      icon={Landmark}
      label="Banka Hesapları"
      value={formatLira(summary.totalBankBalance)}
      hint={`${summary.bankAccountCount} aktif hesap`}
      to="/bank-accounts"
    />
    <KpiTile
      icon={CreditCard}
      tone="negative"
      label="Kredi Kartı Borcu"
      value={formatLira(summary.totalCreditCardDebt)}
      hint={`Limit: ${formatLira(summary.totalCreditLimit)} | Kullanılabilir: ${formatLira(summary.totalAvailableCredit)}`}
      to="/credit-cards"
    />
    <KpiTile
      icon={FileSignature}
      tone="positive"
      label="Alınan Çekler"
      value={formatLira(summary.totalReceivedChecksAmount)}
      hint={`${summary.receivedChecksInPortfolioCount} adet portföyde`}
      to="/checks"
    />
    <KpiTile
      icon={FileSignature}
      tone="negative"
      label="Verilen Çekler"
      value={formatLira(summary.totalGivenChecksAmount)}
      hint={`${summary.givenChecksCount} adet bekliyor`}
    />
    <KpiTile
      icon={FileCheck2}
      tone="positive"
      label="Alınan Senetler"
      value={formatLira(summary.totalReceivedNotesAmount)}
      hint={`${summary.receivedNotesInPortfolioCount} adet portföyde`}
      to="/promissory-notes"
    />
    <KpiTile
      icon={FileCheck2}
      tone="negative"
      label="Verilen Senetler"
      value={formatLira(summary.totalGivenNotesAmount)}
      hint={`${summary.givenNotesCount} adet bekliyor`}
    />
    <KpiTile
      icon={Truck}
      tone="negative"
      label="Tedarikçi Borcu"
      value={formatLira(summary.totalSupplierDebt)}
      hint={`${summary.suppliersWithDebtCount} tedarikçiye borç`}
      to="/suppliers"
    />
    <KpiTile
      icon={Users}
      tone="positive"
      label="Müşteri Alacakları"
      value={formatLira(summary.totalCustomerReceivables)}
      hint={`${summary.customersWithDebtCount} müşteriden alacak`}
      to="/customers"
    />
  </section>
)
