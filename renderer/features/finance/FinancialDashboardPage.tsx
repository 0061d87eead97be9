/*
 * Shows the financial state of the business from a single query. `QueryView` covers loading and
 * failure, and only once there is data does it call its child function, which hands the whole
 * summary to the cards and balances and one list each to the upcoming checks, notes and credit
 * card payments. All sections therefore show figures from the same answer.
 */
import { useQuery } from '@tanstack/react-query'
import { RefreshCw } from 'lucide-react'
import { financialDashboardQuery } from '@/services/api/financialDashboard'
import { Button } from '@/ui/Button'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { Balances } from './dashboard/Balances'
import { SummaryCards } from './dashboard/SummaryCards'
import { UpcomingCards, UpcomingPapers } from './dashboard/Upcoming'

/** Balances of the business, and payments that fall due soon. */
export default function FinancialDashboardPage() {
  // The refresh button fetches this query again, so all sections are updated together. It sits
  // outside `QueryView` and thus stays available while loading and after an error.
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
