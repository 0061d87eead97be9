/*
 * Shows the customer figures for a period and branch: four tiles and a ranking of the top
 * customers. ReportView gets the query and calls the function below with the data, so the tiles
 * deal only with fields missing from an answer.
 */
import { useQuery } from '@tanstack/react-query'
import { UserCheck, UserPlus, Users, Wallet } from 'lucide-react'
import { customerStatsQuery } from '@/services/api/reports'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { reportAmount } from './amounts'
import { Ranking } from './Ranking'
import { Cards, NO_DATA, ReportView } from './ReportView'
import type { ReportPeriodFilter } from './reportPeriodFilter'

/**
 * The hook sits inside a prop but still runs unconditionally on every render, as React requires.
 * Missing counts become 0 and a missing list becomes empty, which makes the panel show NO_DATA.
 * These defaults replace undefined only, not null. The customers are passed on in the order
 * received, with totalSpent as both the measure and the figure shown.
 */
export const CustomerReportTab = ({ dateRange, branchFilter }: ReportPeriodFilter) => (
  <ReportView query={useQuery(customerStatsQuery(dateRange, branchFilter))}>
    {({ totalCount = 0, activeCount = 0, newCount = 0, avgSpend, totalRevenue, topCustomers = [] }) => (
      <>
        <Cards>
          <KpiTile label="Toplam Müşteri" icon={Users} value={totalCount} />
          <KpiTile label="Aktif Müşteri" icon={UserCheck} tone="positive" value={activeCount} />
          <KpiTile label="Yeni Müşteri" icon={UserPlus} tone="special" value={newCount} />
          <KpiTile
            label="Ort. Harcama"
            icon={Wallet}
            tone="info"
            value={reportAmount(avgSpend)}
            hint={`Toplam: ${reportAmount(totalRevenue)}`}
          />
        </Cards>
        <Panel title="En Değerli Müşteriler" empty={topCustomers.length === 0 && NO_DATA}>
          <Ranking
            rows={topCustomers}
            rowKey={({ id }) => id}
            measure={({ totalSpent }) => totalSpent}
            name={({ name, phone }) => (
              <>
                {name}
                {phone && <span className="block text-faint text-sm">{phone}</span>}
              </>
            )}
            figure={({ totalSpent, visitCount = 0 }) => (
              <>
                <span className="text-green-ink">{reportAmount(totalSpent)}</span>
                <span className="block text-faint text-sm">{visitCount} ziyaret</span>
              </>
            )}
          />
        </Panel>
      </>
    )}
  </ReportView>
)
