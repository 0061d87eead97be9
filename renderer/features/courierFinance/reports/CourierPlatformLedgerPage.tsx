/*
 * Shows what the food platforms are expected to owe for a chosen period, platform and connection.
 * The filters live in the page and feed the ledger query; its result flows down to the summary
 * cards and the receivables table. Changing a filter fetches anew while the former ledger stays
 * visible. The connection list is a separate query, so the ledger doesn't wait for it.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Inbox, Link2Off } from 'lucide-react'
import { courierConnectionsQuery } from '@/services/api/courierIntegrations'
import { type PlatformLedger, type PlatformLedgerFilter, platformLedgerQuery } from '@/services/api/courierReports'
import { INTEGRATION_PLATFORM_LABELS } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import { EmptyState } from '@/ui/EmptyState'
import { FigureCard } from '@/ui/FigureCard'
import { FormField } from '@/ui/FormField'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { formatTlAmount } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { formatDeduction } from '../lira'
import { defaultReportWindow } from './appliedWindow'
import { CommissionSources } from './CommissionSources'
import { allSources, isCommissionCertain } from './commissionSource'
import { ReceivableTable } from './ReceivableTable'
import { AppliedWindowNotice, ReportExplanation, ReportPeriod } from './ReportWindow'

/**
 * Built once when the module loads, as the platform labels don't depend on any state.
 */
const PLATFORMS = toSelectOptions(INTEGRATION_PLATFORM_LABELS)

/**
 * A function of the current time rather than a constant, because the default period depends on the
 * day. Platform and connection start empty, which their fields show as all platforms and all
 * connections.
 */
const usualFilters = (now: Date): PlatformLedgerFilter => ({
  ...defaultReportWindow(now),
  platform: '',
  connectionId: '',
})

/** Amounts that the food platforms probably owe for their orders. */
export default function CourierPlatformLedgerPage() {
  // The whole object goes to ReportPeriod, which works on the same filters as the two selects and
  // the query.
  const list = useCalendarFilters(usualFilters)
  const { filters, setFilters } = list
  // While changed filters are being fetched, the previous ledger stays on screen instead of the
  // page loader. The notice about the applied period is left out during that time, since it would
  // compare the old report with dates that were asked for only now. Choosing a platform also
  // clears the connection in the same change; otherwise the query could combine one platform with
  // a connection of another, which the select no longer offers.
  const ledger = useQuery({ ...platformLedgerQuery(filters), placeholderData: keepPreviousData })
  return (
    <>
      <PageHeader title="Platform Cari Hareketler" />
      <Explanation />
      <ReportPeriod list={list}>
        <FormField label="Platform">
          <SelectInput
            placeholder="Tüm platformlar"
            options={PLATFORMS}
            value={filters.platform}
            onChange={event => setFilters({ platform: event.target.value, connectionId: '' })}
          />
        </FormField>
        <ConnectionSelect filters={filters} onChange={connectionId => setFilters({ connectionId })} />
      </ReportPeriod>
      <QueryView query={ledger} loading={<PageLoader />} errorText="Platform cari hareketleri yüklenemedi.">
        {loaded => (
          <>
            {!ledger.isPlaceholderData && <AppliedWindowNotice report={loaded} asked={filters} />}
            <Ledger ledger={loaded} />
          </>
        )}
      </QueryView>
    </>
  )
}

/**
 * Tells users that these amounts come from the shop's own orders and are neither booked in the
 * accounts nor matched with the platforms' statements. Keep it in step with the panel texts below,
 * which say the same about matching.
 */
const Explanation = () => (
  <ReportExplanation>
    <p>
      <strong>Bu sayfa ayrı bir defterdir.</strong> Aşağıdaki tutarlar{' '}
      <strong>bizim kendi sipariş kayıtlarımızdan</strong> türetilir; muhasebe kayıtlarınızı (kasa, banka, gelir,
      bakiye) <strong>değiştirmez</strong> ve raporlardaki rakamları etkilemez.
    </p>
    <p>
      Platformdan gelen gerçek hakediş/kesinti hareketleri <strong>ayrı bir akıştır</strong> ve bu iki akış{' '}
      <strong>birbiriyle eşleştirilmez</strong> (biri diğerini kapatmaz).
    </p>
  </ReportExplanation>
)

interface ConnectionSelectProps {
  /**
   * Its platform narrows the choice, and its connectionId is the selected value.
   */
  filters: PlatformLedgerFilter
  onChange: (connectionId: string) => void
}

/**
 * Until the connections are loaded, or if that fails, the list is empty and only the entry for all
 * connections can be chosen.
 */
function ConnectionSelect({ filters: { platform, connectionId }, onChange }: ConnectionSelectProps) {
  const { data: connections = [] } = useQuery(courierConnectionsQuery())
  // The filter holds the platform as text, since it comes from a select, while a connection holds
  // the enum's number; without String() nothing would match. With platform "2", only connections
  // whose platform is 2 remain; with an empty platform, all do.
  const offered = connections.filter(connection => !platform || String(connection.platform) === platform)
  return (
    <FormField label="Bağlantı">
      <SelectInput
        placeholder="Tüm bağlantılar"
        options={offered.map(({ id, displayName, platformName }) => ({
          value: id,
          label: displayName || platformName,
        }))}
        value={connectionId}
        onChange={event => onChange(event.target.value)}
      />
    </FormField>
  )
}

function Ledger({ ledger }: { ledger: PlatformLedger }) {
  // Missing receivables count as an empty list, which leads to the empty state instead of a table.
  // The cards depend on the totals alone, so they can appear even above an empty table.
  const { receivables = [], receivableTotals, statementsAvailable } = ledger
  return (
    <div className="space-y-4">
      {receivableTotals && <Totals ledger={ledger} totals={receivableTotals} />}
      <Panel title="Beklenen alacak (kendi siparişlerimizden)">
        {receivables.length > 0 ? (
          <ReceivableTable receivables={receivables} totals={receivableTotals} />
        ) : (
          <EmptyState
            icon={Inbox}
            title="Bu platformdan henüz sipariş yok"
            description="Seçilen tarih aralığında ve filtrede platform kaynaklı sipariş bulunmuyor."
          />
        )}
      </Panel>
      <Panel title="Platform hareketleri (gerçek hakediş / kesinti)">
        {statementsAvailable === false ? (
          <EmptyState
            icon={Link2Off}
            title="Platform verisi henüz alınmıyor"
            description="Platformların hakediş/kesinti hareketleri henüz sisteme bağlanmadı. Bağlandığında bu bölüm dolacak; yukarıdaki beklenen alacak satırlarıyla otomatik EŞLEŞTİRİLMEYECEKTİR."
          />
        ) : (
          <EmptyState
            icon={Inbox}
            title="Bu aralıkta platform hareketi yok"
            description="Seçilen tarih aralığında platformdan gelen bir hakediş/kesinti hareketi bulunmuyor."
          />
        )}
      </Panel>
    </div>
  )
}

interface TotalsProps {
  ledger: PlatformLedger
  /**
   * Passed separately although the ledger contains it: Ledger has already checked that it isn't
   * null, and this type carries the result of that check along.
   */
  totals: NonNullable<PlatformLedger['receivableTotals']>
}

function Totals({ ledger: { receivables = [] }, totals }: TotalsProps) {
  // Counts over all receivables together. The commission card and the warning on the net card use
  // the same counts, so the two can't contradict each other. No rate is passed on, hence estimated
  // commissions are listed without a percent.
  const sources = allSources(receivables)
  // Shown in the note to explain which orders the net amount leaves out: with 3 cancelled and 2
  // pending orders, the text names both numbers, and neither group is part of the receivable.
  const { cancelledOrderCount, pendingOrderCount } = totals
  return (
    <div className="grid gap-4 cw-sm:grid-cols-3">
      <FigureCard
        label="Brüt (teslim edilen)"
        value={formatTlAmount(totals.gross)}
        note={`${formatNumber(totals.deliveredOrderCount)} sipariş`}
      />
      <FigureCard
        label="Platform komisyonu"
        value={<span className="text-red-ink">{formatDeduction(totals.commission)}</span>}
        note={<CommissionSources counts={sources} />}
      />
      <FigureCard
        label="Beklenen net alacak"
        value={<span className="text-green-ink">{formatTlAmount(totals.netReceivable)}</span>}
        note={
          <>
            İptal/iade ({formatNumber(cancelledOrderCount)}) ve devam eden ({formatNumber(pendingOrderCount)})
            siparişler dahil değildir.
            {!isCommissionCertain(sources) && (
              <span className="mt-1 block text-amber-ink">
                Komisyonun bir bölümü tahmin edildi veya bilinmiyor; net alacak kesin değildir.
              </span>
            )}
          </>
        }
      />
    </div>
  )
}
