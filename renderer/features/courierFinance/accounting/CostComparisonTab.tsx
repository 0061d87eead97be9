import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type CourierCostComparison, courierCostsQuery } from '@/services/api/courierPayments'
import { FigureCard } from '@/ui/FigureCard'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { PageLoader } from '@/ui/loading'
import { Panel } from '@/ui/Panel'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { toneClass } from '@/ui/ToneBadge'
import { formatTlAmount, sumMoney } from '@/utils/money'
import { formatInteger } from '@/utils/numbers'
import { cheaperCouriers, costPerDelivery } from './costs'

/** Compares the cost per delivery of the business's own couriers with that of pool couriers. */
export function CostComparisonTab() {
  const [filters, setFilters] = useState({ startDate: '', endDate: '' })
  const costs = useQuery({ ...courierCostsQuery(filters), placeholderData: keepPreviousData })
  return (
    <>
      <div className="mb-4 flex flex-wrap gap-3">
        <PeriodFilter
          list={{ filters, setFilters: changed => setFilters({ ...filters, ...changed }) }}
          from="Baslangic"
          to="Bitis"
        />
      </div>
      <QueryView query={costs} loading={<PageLoader />} errorText="Maliyetler yüklenemedi.">
        {loaded => <Comparison costs={loaded} />}
      </QueryView>
    </>
  )
}

function Comparison({ costs }: { costs: CourierCostComparison }) {
  const { staffCourierCost = 0, poolCourierCost = 0, staffDeliveryCount = 0, poolDeliveryCount = 0 } = costs
  const verdict = cheaperCouriers(costs)
  return (
    <div className="space-y-4">
      <Panel title="Genel Ozet">
        <div className="grid gap-4 cw-xs:grid-cols-3">
          <FigureCard label="Toplam Teslimat" value={formatInteger(costs.totalDeliveries)} />
          <FigureCard label="Toplam Maliyet" value={formatTlAmount(sumMoney([staffCourierCost, poolCourierCost]))} />
          <FigureCard label="Ort. Maliyet/Teslimat" value={formatTlAmount(costs.avgCostPerDelivery)} />
        </div>
      </Panel>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <Couriers title="Kadro Kuryeler" tone="text-blue-ink" cost={staffCourierCost} count={staffDeliveryCount} />
        <Couriers title="Serbest Kuryeler" tone="text-green-ink" cost={poolCourierCost} count={poolDeliveryCount} />
      </div>
      {verdict && (
        <Panel title="Maliyet Analizi">
          <p className={`rounded-md px-4 py-3 ${toneClass(verdict.kind === 'staff' ? 'blue' : 'green')}`}>
            {verdict.kind === 'staff' ? 'Kadro' : 'Serbest'} kuryeler teslimat basina {formatTlAmount(verdict.saving)}{' '}
            daha uygun maliyetli.
          </p>
        </Panel>
      )}
    </div>
  )
}

interface CouriersProps {
  title: string
  tone: string
  cost: number
  count: number
}

const Couriers = ({ title, tone, cost, count }: CouriersProps) => (
  <Panel title={title}>
    <KeyValueRow label="Toplam Maliyet" value={formatTlAmount(cost)} />
    <KeyValueRow label="Teslimat Sayisi" value={formatInteger(count)} />
    <KeyValueRow
      label="Ortalama Maliyet/Teslimat"
      value={<strong className={tone}>{formatTlAmount(costPerDelivery(cost, count))}</strong>}
    />
  </Panel>
)
