import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { CartesianGrid, Legend, Line, LineChart, Tooltip, XAxis, YAxis } from 'recharts'
import {
  type PriceHistoryEntry,
  type ProductPriceAnalysis,
  productSupplierMappingsApi,
  type SupplierPriceSummary,
} from '@/services/api/supplierMappings'
import { ChartCard } from '@/ui/ChartCard'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { chartTheme } from '@/ui/chartTheme'
import { type Column, DataTable } from '@/ui/DataTable'
import { FormField } from '@/ui/FormField'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { DialogClose, Modal } from '@/ui/Modal'
import { MoneyInput } from '@/ui/MoneyInput'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { formatIsoDateDotted, toLocalIsoDate } from '@/utils/days'
import { formatNumber } from '@/utils/numbers'
import {
  CURRENCY_SIGNS,
  type Currency,
  chartOf,
  convertPriceToCurrency,
  type ManualRates,
  newestFirst,
  summaryPrice,
} from './priceAnalysis'

interface ProductPriceAnalysisModalProps {
  productId: string
  productName: string
  /** Undefined to compare all suppliers of the product. */
  supplier?: { id: string; name: string }
  onClose: () => void
}

const CURRENCIES = Object.entries(CURRENCY_SIGNS).map(([value, sign]) => ({
  value: value as Currency,
  label: `${value} ${sign}`,
}))

function halfYear(now = new Date()) {
  const start = new Date(now.getFullYear(), now.getMonth() - 6, now.getDate())
  return { startDate: toLocalIsoDate(start), endDate: toLocalIsoDate(now) }
}

/** Prices paid for a product, over time and by supplier. */
export function ProductPriceAnalysisModal({
  productId,
  productName,
  supplier,
  onClose,
}: ProductPriceAnalysisModalProps) {
  const [period, setPeriod] = useState(halfYear)
  const [currency, setCurrency] = useState<Currency>('TRY')
  const [rates, setRates] = useState<ManualRates>({ EUR: 0, USD: 0 })
  const filter = { productId, supplierId: supplier?.id, ...period }
  const analysis = useQuery({
    queryKey: ['priceAnalysis', filter],
    queryFn: () => productSupplierMappingsApi.getPriceAnalysis(filter),
    meta: { shows: ['documents'] },
  })
  return (
    <Modal
      title={supplier ? 'Fiyat Analizi' : 'Fiyat Karşılaştırma'}
      subtitle={supplier ? `${productName} - ${supplier.name}` : productName}
      size="6xl"
      onClose={onClose}
    >
      <div data-loses-nothing className="mb-5 flex flex-wrap items-end gap-4">
        <PeriodFilter
          list={{ filters: period, setFilters: change => setPeriod({ ...period, ...change }) }}
          from="Başlangıç:"
          to="Bitiş:"
        />
        <ChoiceButtons label="Para Birimi:" options={CURRENCIES} value={currency} onChange={setCurrency} />
        {currency !== 'TRY' && (
          <FormField label="Kur:" className="w-28">
            <MoneyInput
              placeholder="0,00"
              title="Kur bilgisi olmayan kayıtlar bu kurla hesaplanır"
              decimals={4}
              grouping={false}
              emptyWhenZero
              value={rates[currency]}
              onValueChange={rate => setRates({ ...rates, [currency]: rate ?? 0 })}
            />
          </FormField>
        )}
      </div>
      <QueryView query={analysis} errorText="Fiyat verisi yüklenemedi">
        {loaded =>
          loaded.priceHistory.length === 0 ? (
            <p className="py-10 text-center text-muted">Bu tarih aralığında fiyat verisi bulunamadı</p>
          ) : (
            <Analysis analysis={loaded} currency={currency} rates={rates} isComparison={!supplier} />
          )
        }
      </QueryView>
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

interface AnalysisProps {
  analysis: ProductPriceAnalysis
  currency: Currency
  rates: ManualRates
  isComparison: boolean
}

function Analysis({ analysis, currency, rates, isComparison }: AnalysisProps) {
  const { priceHistory, supplierComparison } = analysis
  const sign = CURRENCY_SIGNS[currency]
  const priceOf = (entry: PriceHistoryEntry) => convertPriceToCurrency(entry, currency, rates)
  const chart = chartOf(priceHistory, priceOf)
  return (
    <div className="space-y-6">
      <PriceChart {...chart} sign={sign} />
      {isComparison && supplierComparison.length > 0 && (
        <section>
          <h3 className="mb-2 font-semibold">Tedarikçi Özeti</h3>
          <div className="grid gap-4 cw-xs:grid-cols-2 cw-md:grid-cols-3">
            {supplierComparison.map(summary => (
              <SummaryCard
                key={summary.supplierName}
                summary={summary}
                color={colorOf(chart.suppliers.indexOf(summary.supplierName))}
                textOf={figure => priceText(summaryPrice(summary, figure, currency, rates), sign)}
              />
            ))}
          </div>
        </section>
      )}
      <section>
        <h3 className="mb-2 font-semibold">Fiyat Geçmişi</h3>
        <DataTable
          label="Fiyat Geçmişi"
          rows={newestFirst(priceHistory)}
          rowKey={(_, index) => index}
          columns={historyColumns(sign, priceOf)}
        />
      </section>
    </div>
  )
}

const priceText = (price: number | null, sign: string) =>
  price === null ? 'Kur bilgisi yok' : `${formatNumber(price, 2)} ${sign}`

/** A supplier's line in the chart and its card have the same colour. */
const colorOf = (supplierIndex: number) => chartTheme.colors[supplierIndex % chartTheme.colors.length]

type PriceChartProps = ReturnType<typeof chartOf> & { sign: string }

function PriceChart({ days, suppliers, sign }: PriceChartProps) {
  const { axis, grid, legend, tooltip } = chartTheme
  return (
    <ChartCard title="Fiyat Grafiği" height={300}>
      <LineChart data={days}>
        <CartesianGrid strokeDasharray="3 3" {...grid} />
        <XAxis dataKey="day" {...axis} />
        <YAxis width={80} tickFormatter={value => `${value} ${sign}`} {...axis} />
        <Tooltip formatter={(value, name) => [priceText(Number(value), sign), String(name)]} {...tooltip} />
        <Legend {...legend} />
        {suppliers.map((name, index) => (
          <Line
            key={name}
            type="monotone"
            name={name}
            dataKey={({ prices }: (typeof days)[number]) => prices[name]}
            stroke={colorOf(index)}
            strokeWidth={2}
            dot={{ r: 4 }}
            activeDot={{ r: 6 }}
            connectNulls
            isAnimationActive={false}
          />
        ))}
      </LineChart>
    </ChartCard>
  )
}

interface SummaryCardProps {
  summary: SupplierPriceSummary
  color: string | undefined
  textOf: (figure: 'Average' | 'Min' | 'Max' | 'Last') => string
}

const SummaryCard = ({ summary, color, textOf }: SummaryCardProps) => (
  <article className="rounded-lg border border-line border-l-4 bg-surface p-4" style={{ borderLeftColor: color }}>
    <h4 className="mb-1 font-medium">{summary.supplierName}</h4>
    <KeyValueRow label="Ort. Fiyat:" value={textOf('Average')} />
    <KeyValueRow label="Min Fiyat:" value={<span className="text-green-ink">{textOf('Min')}</span>} />
    <KeyValueRow label="Max Fiyat:" value={<span className="text-red-ink">{textOf('Max')}</span>} />
    <KeyValueRow label="Son Fiyat:" value={textOf('Last')} />
    <KeyValueRow label="Alım Sayısı:" value={summary.purchaseCount} />
  </article>
)

const foreignPrice = (sign: string, price?: number | null, rate?: number | null) =>
  price ? (
    <>
      {sign}
      {formatNumber(price, 2)}
      {rate ? <span className="block text-faint text-xs">Kur: {formatNumber(rate, 2)}</span> : null}
    </>
  ) : (
    '-'
  )

const historyColumns = (
  sign: string,
  priceOf: (entry: PriceHistoryEntry) => number | null,
): Column<PriceHistoryEntry>[] => [
  { header: 'Tarih', cell: ({ date }) => formatIsoDateDotted(date) },
  { header: 'Tedarikçi', cell: ({ supplierName }) => supplierName || '-' },
  { header: `Birim Fiyat (${sign})`, className: 'money', cell: entry => priceText(priceOf(entry), sign) },
  {
    header: 'EUR B.F.',
    from: 'md',
    className: 'money',
    cell: entry => foreignPrice('€', entry.eurUnitPrice, entry.eurExchangeRate),
  },
  {
    header: 'USD B.F.',
    from: 'md',
    className: 'money',
    cell: entry => foreignPrice('$', entry.usdUnitPrice, entry.usdExchangeRate),
  },
  {
    header: 'Miktar',
    from: 'xs',
    className: 'money',
    cell: ({ quantity }) => (quantity == null ? '-' : formatNumber(quantity, [0, 3])),
  },
  { header: 'Referans No', from: 'md', cell: ({ referenceNo }) => referenceNo || '-' },
]
