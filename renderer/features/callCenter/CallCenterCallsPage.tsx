import { Play } from 'lucide-react'
import { type CallRecord, callCenterAdminApi } from '@/services/api/callCenter'
import { CALL_OUTCOME_LABELS, CALL_PROVIDER_LABELS, CALL_STATUS_LABELS } from '@/services/enums/calls'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { PageHeader } from '@/ui/PageHeader'
import { CompactPager } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { usePagedList } from '@/ui/usePagedList'
import { useClockValue } from '@/ui/useToday'
import { formatIstanbulDateTime } from '@/utils/dates'
import { lastTurkeyDays } from '@/utils/days'
import { CallMethodBadge, CallOutcomeBadge, CallStatusBadge } from './badges'
import { hasPlayableRecording, playRecording } from './call/recording'
import { agentOf } from './callTexts'
import { formatCallDuration } from './duration'
import { AgentSelect } from './filters/AgentSelect'
import { rangeParams } from './filters/dayRange'
import { type ChosenTenant, TenantSelect } from './filters/TenantSelect'
import { TenantLink } from './TenantLink'

const CHOICES = [
  { name: 'method', label: 'Yöntem', all: 'Tüm yöntemler', options: toSelectOptions(CALL_PROVIDER_LABELS) },
  { name: 'status', label: 'Durum', all: 'Tüm durumlar', options: toSelectOptions(CALL_STATUS_LABELS) },
  { name: 'outcome', label: 'Sonuç', all: 'Tüm sonuçlar', options: toSelectOptions(CALL_OUTCOME_LABELS) },
] as const

const usualFilters = (now: Date) => ({
  agentUserId: '',
  tenant: null as ChosenTenant | null,
  method: '',
  status: '',
  outcome: '',
  ...lastTurkeyDays(30, now),
})

/** The calls of all agents to all businesses. */
export default function CallCenterCallsPage() {
  const [initialFilters] = useClockValue(usualFilters)
  const list = usePagedList<CallRecord, typeof initialFilters>({
    queryKey: ['call-center', 'admin', 'calls'],
    shows: ['businesses'],
    load: ({ agentUserId, tenant, method, status, outcome, startDate, endDate, pageNumber: page, pageSize }) =>
      callCenterAdminApi.getCalls({
        agentUserId: agentUserId || undefined,
        tenantId: tenant?.id,
        method: method || undefined,
        status: status || undefined,
        outcome: outcome || undefined,
        ...rangeParams({ startDate, endDate }),
        page,
        pageSize,
      }),
    initialFilters,
    initialPageSize: 50,
    staleTime: 0,
  })
  const { query, filters, setFilters, pager } = list
  return (
    <>
      <PageHeader title="Tüm Aramalar" />
      <div className="mb-4 grid items-center gap-3 cw-sm:grid-cols-2 cw-lg:grid-cols-3 cw-2xl:grid-cols-[repeat(6,auto)] *:min-w-0">
        <AgentSelect value={filters.agentUserId} onValueChange={agentUserId => setFilters({ agentUserId })} />
        <TenantSelect value={filters.tenant} onValueChange={tenant => setFilters({ tenant })} />
        <PeriodFilter list={list} between="–" />
        {CHOICES.map(({ name, label, all, options }) => (
          <SelectInput
            key={name}
            aria-label={label}
            placeholder={all}
            options={options}
            value={filters[name]}
            onChange={event => setFilters({ [name]: event.target.value })}
          />
        ))}
      </div>
      <QueryView query={query} errorTitle="Aramalar yüklenemedi" empty="Arama bulunamadı">
        {({ items }) => <DataTable label="Tüm Aramalar" rows={items} columns={COLUMNS} />}
      </QueryView>
      <CompactPager {...pager} hasNextPage={query.data?.hasNextPage ?? false} disabled={query.isPlaceholderData} />
    </>
  )
}

const COLUMNS: Column<CallRecord>[] = [
  { header: 'Tarih', className: 'whitespace-nowrap', cell: ({ startedAt }) => formatIstanbulDateTime(startedAt) },
  {
    header: 'İşletme',
    isMain: true,
    cell: ({ tenantId, tenantName }) => <TenantLink tenantId={tenantId} tenantName={tenantName} />,
  },
  { header: 'Temsilci', from: 'lg', cell: agentOf },
  {
    header: 'Kişi / Numara',
    cell: ({ contactName, phoneNumber }) => (
      <>
        <span className="block">{contactName || '-'}</span>
        <span className="whitespace-nowrap text-muted tabular-nums">{phoneNumber}</span>
      </>
    ),
  },
  { header: 'Yöntem', from: 'xl', cell: ({ method }) => method && <CallMethodBadge value={method} /> },
  { header: 'Durum', from: 'xl', cell: ({ status }) => status && <CallStatusBadge value={status} /> },
  { header: 'Sonuç', from: 'md', cell: ({ outcome }) => <CallOutcomeBadge value={outcome} /> },
  { header: 'Süre', from: '2xl', cell: ({ durationSeconds }) => formatCallDuration(durationSeconds) },
  {
    header: 'Kayıt',
    cell: call =>
      hasPlayableRecording(call) ? (
        <Button size="sm" look="secondary" icon={Play} onClick={() => playRecording(call)}>
          Dinle
        </Button>
      ) : call.hasRecording ? (
        'Var'
      ) : (
        '-'
      ),
  },
]
