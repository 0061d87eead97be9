import type { ReactNode } from 'react'
import type { FinancialDashboardSummary, UpcomingPaper } from '@/services/api/financialDashboard'
import { Panel } from '@/ui/Panel'
import { formatDay } from '@/utils/days'
import { formatLira } from '@/utils/money'

const SOON_DAYS = 7

interface UpcomingPapersProps {
  title: string
  papers: readonly UpcomingPaper[]
  /** Colour class of the days left. If only a few are left, they are red. */
  laterClass: string
}

export const UpcomingPapers = ({ title, papers, laterClass }: UpcomingPapersProps) => (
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

export const UpcomingCards = ({ cards }: { cards: FinancialDashboardSummary['upcomingCreditCardPayments'] }) => (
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
