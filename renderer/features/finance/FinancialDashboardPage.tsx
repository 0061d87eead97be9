import { useQuery } from '@tanstack/react-query'
import { Banknote, CreditCard, FileCheck2, FileSignature, Landmark, RefreshCw, Truck, Users } from 'lucide-react'
import type { ReactNode } from 'react'
import {
  type FinancialDashboardSummary,
  financialDashboardQuery,
  type UpcomingPaper,
} from '@/services/api/financialDashboard'
import { Button } from '@/ui/Button'
import { KpiTile } from '@/ui/KpiTile'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { formatDay } from '@/utils/days'
import { REVERSALS_DEDUCTED_NOTE, REVERSALS_ON_REFUND_DAY_NOTE, reversalHint } from '@/utils/incomeSummary'
import { formatLira } from '@/utils/money'
import { positiveOrZero } from '@/utils/numbers'
import { financialFigures } from './financialFigures'

/** Where the money of the business is, and what falls due soon. */
export default function FinancialDashboardPage() {
  const summary = useQuery(financialDashboardQuery())
  return (
    <>
      <PageHeader title="Finansal Durum" subtitle="Genel finansal özet ve bekleyen ödemeler">
        <Button look="secondary" icon={RefreshCw} onClick={() => summary.refetch()}>
          Yenile
        </Button>
      </PageHeader>
      <QueryView query={summary} loading={<PageLoader />} errorTitle="Veri yüklenemedi">
        {data => (
          <div className="space-y-6">
            <SummaryCards summary={data} />
            <Balances summary={data} />
            <div className="grid gap-4 cw-md:grid-cols-2 cw-xl:grid-cols-3">
              <UpcomingPapers
                title="Yaklaşan Çek Ödemeleri"
                papers={data.upcomingCheckPayments}
                laterClass="text-orange-ink"
              />
              <UpcomingPapers
                title="Yaklaşan Senet Ödemeleri"
                papers={data.upcomingNotePayments}
                laterClass="text-purple-ink"
              />
              <UpcomingCards cards={data.upcomingCreditCardPayments} />
            </div>
          </div>
        )}
      </QueryView>
    </>
  )
}

const CARD = 'rounded-lg border p-5'

function SummaryCards({ summary }: { summary: FinancialDashboardSummary }) {
  const { cash, netPosition, todayNet, monthNet } = financialFigures(summary)
  const { todayCollectionReversals, thisMonthCollectionReversals } = summary
  const hasReversals = [todayCollectionReversals, thisMonthCollectionReversals].some(sum => positiveOrZero(sum) > 0)
  return (
    <section>
      <div className="grid gap-4 cw-sm:grid-cols-2 cw-xl:grid-cols-4">
        <div className={`${CARD} border-transparent bg-green-soft text-green-ink`}>
          <h2 className="text-sm">Toplam Nakit</h2>
          <p className="my-1 font-bold text-2xl tabular-nums">{formatLira(cash)}</p>
          <p className="text-sm">Kasa: {formatLira(summary.totalCashBalance)}</p>
          <p className="text-sm">Banka: {formatLira(summary.totalBankBalance)}</p>
        </div>
        <div
          className={`${CARD} border-transparent ${netPosition < 0 ? 'bg-red-soft text-red-ink' : 'bg-blue-soft text-blue-ink'}`}
        >
          <h2 className="text-sm">Net Pozisyon</h2>
          <p className="my-1 font-bold text-2xl tabular-nums">{formatLira(netPosition)}</p>
          <p className="text-sm">Nakit + Alacak - Borçlar</p>
        </div>
        <Period
          title="Bugün"
          income={summary.todayIncome}
          reversals={todayCollectionReversals}
          expense={summary.todayExpense}
          net={todayNet}
        />
        <Period
          title="Bu Ay"
          income={summary.thisMonthIncome}
          reversals={thisMonthCollectionReversals}
          expense={summary.thisMonthExpense}
          net={monthNet}
        />
      </div>
      {hasReversals && <p className="mt-2 text-faint text-sm">{REVERSALS_ON_REFUND_DAY_NOTE}</p>}
    </section>
  )
}

interface PeriodProps {
  title: string
  income: number
  reversals: number
  expense: number
  net: number
}

function Period({ title, income, reversals, expense, net }: PeriodProps) {
  const reversed = reversalHint(reversals, formatLira)
  return (
    <div className={`${CARD} border-line bg-surface`}>
      <h2 className="mb-1 text-faint text-sm">{title}</h2>
      <Line label="Gelir" className="text-green-ink">
        {formatLira(income)}
      </Line>
      {reversed && (
        <p title={REVERSALS_DEDUCTED_NOTE} className="text-right text-orange-ink text-sm">
          {reversed}
        </p>
      )}
      <Line label="Gider" className="text-red-ink">
        {formatLira(expense)}
      </Line>
      <div className="mt-1 border-line border-t pt-1 font-semibold">
        <Line label="Net" className={net < 0 ? 'text-red-ink' : 'text-green-ink'}>
          {formatLira(net)}
        </Line>
      </div>
    </div>
  )
}

const Line = ({ label, className, children }: { label: string; className: string; children: ReactNode }) => (
  <p className="flex justify-between gap-3">
    {label}
    <span className={`tabular-nums ${className}`}>{children}</span>
  </p>
)

const Balances = ({ summary }: { summary: FinancialDashboardSummary }) => (
  <section className="grid gap-4 cw-sm:grid-cols-2 cw-xl:grid-cols-4">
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

const SOON_DAYS = 7

interface UpcomingPapersProps {
  title: string
  papers: readonly UpcomingPaper[]
  /** Of the days that are left when there are more than a few. */
  laterClass: string
}

const UpcomingPapers = ({ title, papers, laterClass }: UpcomingPapersProps) => (
  <Panel title={title} empty={papers.length === 0 && 'Yaklaşan ödeme yok'}>
    <ul className="divide-y divide-line">
      {papers.map(({ id, drawerName, dueDate, daysUntilDue, amount }) => (
        <Due key={id} name={drawerName} amount={amount}>
          {formatDay(dueDate, 'dd MMM yyyy')}{' '}
          <span className={daysUntilDue <= SOON_DAYS ? 'text-red-ink' : laterClass}>({daysUntilDue} gün)</span>
        </Due>
      ))}
    </ul>
  </Panel>
)

const UpcomingCards = ({ cards }: { cards: FinancialDashboardSummary['upcomingCreditCardPayments'] }) => (
  <Panel title="Kredi Kartı Ekstre" empty={cards.length === 0 && 'Borçlu kart yok'}>
    <ul className="divide-y divide-line">
      {cards.map(({ id, cardName, nextDueDate, currentDebt }) => (
        <Due key={id} name={cardName} amount={currentDebt}>
          Son ödeme: {formatDay(nextDueDate, 'dd MMM')}
        </Due>
      ))}
    </ul>
  </Panel>
)

const Due = ({ name, amount, children }: { name: string; amount: number; children: ReactNode }) => (
  <li className="flex items-center justify-between gap-3 py-2">
    <span className="min-w-0">
      <span className="block truncate font-medium">{name}</span>
      <span className="text-muted text-sm">{children}</span>
    </span>
    <span className="shrink-0 font-medium text-red-ink tabular-nums">{formatLira(amount)}</span>
  </li>
)
