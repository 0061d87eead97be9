import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { ChartColumn } from 'lucide-react'
import { type AGENT_COUNTERS, type AgentPerformance, agentPerformanceQuery } from '@/services/api/callCenter'
import type { ContainerBreakpoint } from '@/ui/containerWidth'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { PageHeader } from '@/ui/PageHeader'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { lastTurkeyDays } from '@/utils/days'
import { formatInteger } from '@/utils/numbers'
import { formatIstanbulDate } from './callTexts'
import { formatCallDuration } from './duration'
import { rangeParams } from './filters/dayRange'
import { callCenterErrorText } from './messages'
import { performanceTotals, reachRateText } from './performance'

const last30DaysRange = (now: Date) => lastTurkeyDays(30, now)

/** The results of each agent in a period. */
export default function CallCenterPerformancePage() {
  const period = useCalendarFilters(last30DaysRange)
  const query = useQuery({ ...agentPerformanceQuery(rangeParams(period.filters)), placeholderData: keepPreviousData })
  const report = query.data
  return (
    <>
      <PageHeader title="Temsilci Performansı">
        <PeriodFilter list={period} between="–" />
      </PageHeader>
      {report && (
        <p className="mb-3 text-muted">
          Aralık: {formatIstanbulDate(report.from)} – {formatIstanbulDate(lastMomentBefore(report.to))}
        </p>
      )}
      <QueryView
        query={{ ...query, data: report?.agents }}
        errorTitle="Performans raporu yüklenemedi"
        errorText={callCenterErrorText(query.error, 'Performans raporu yüklenemedi.')}
        empty={<EmptyState icon={ChartColumn} title="Veri yok" />}
      >
        {agents => (
          <DataTable
            label="Temsilci Performansı"
            rows={agents}
            columns={columnsOf(agents)}
            rowKey={({ agentUserId }) => agentUserId}
          />
        )}
      </QueryView>
    </>
  )
}

/** The report's `to` is the first moment after its period, which belongs to the next day. */
const lastMomentBefore = (time: string) => new Date(Date.parse(time) - 1)

const COUNTERS: readonly [name: (typeof AGENT_COUNTERS)[number], header: string, from?: ContainerBreakpoint][] = [
  ['totalCalls', 'Arama'],
  ['answeredCalls', 'Cevaplanan', 'md'],
  ['reachedCalls', 'Ulaşılan'],
  ['notReachedCalls', 'Ulaşılamayan', 'lg'],
  ['notesCount', 'Not', '2xl'],
  ['complaintsCount', 'Şikayet', 'xl'],
  ['requestsCount', 'Talep', 'xl'],
  ['callbacksCompleted', 'Tamamlanan geri arama', '2xl'],
]

const FIGURE = 'text-right tabular-nums'

function columnsOf(agents: readonly AgentPerformance[]): Column<AgentPerformance>[] {
  const { sum, reachRate } = performanceTotals(agents)
  return [
    {
      header: 'Temsilci',
      cell: ({ agentName, isAgent }) => (
        <span className="flex flex-wrap items-center gap-2">
          {agentName || '-'}
          {!isAgent && <ToneBadge tone="purple">Yönetici</ToneBadge>}
        </span>
      ),
      total: `Toplam (${agents.length})`,
    },
    ...COUNTERS.map(
      ([name, header, from]): Column<AgentPerformance> => ({
        header,
        from,
        className: FIGURE,
        cell: row => formatInteger(row[name]),
        total: formatInteger(sum(name)),
      }),
    ),
    {
      header: 'Konuşma',
      from: 'sm',
      className: FIGURE,
      cell: ({ totalTalkSeconds }) => formatCallDuration(totalTalkSeconds),
      total: formatCallDuration(sum('totalTalkSeconds')),
    },
    {
      header: 'Ulaşma oranı',
      className: FIGURE,
      cell: ({ reachedCalls, totalCalls }) => reachRateText(reachedCalls, totalCalls),
      total: reachRate,
    },
  ]
}
