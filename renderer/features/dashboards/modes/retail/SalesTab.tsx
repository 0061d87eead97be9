/*
 * Shows a shop's last 30 days: income against expense, sales against purchases, and the products
 * sold most. Three polled queries share one date range. Revenue feeds the first three tiles and
 * the area chart, while sales and purchases together feed the fourth tile and the bar chart. The
 * two pairs come from different sources, money movements and documents, so their figures are shown
 * side by side and never added up.
 */
import { useQuery } from '@tanstack/react-query'
import { Scale, ShoppingCart, TrendingDown, TrendingUp } from 'lucide-react'
import { Area, AreaChart, Bar, BarChart, Legend } from 'recharts'
import { purchasesQuery, revenueQuery, salesQuery } from '@/services/api/reports'
import { ChartCard } from '@/ui/ChartCard'
import { chartTheme } from '@/ui/chartTheme'
import { KpiTile } from '@/ui/KpiTile'
import { ModeListCard } from '@/ui/ModeListCard'
import { useToday } from '@/ui/useToday'
import { lastDaysRange } from '@/utils/days'
import { dailyIncomeExpenseRows, reversalHint, sumIncomeExpense } from '@/utils/incomeSummary'
import { formatCompactLira, formatMoney } from '@/utils/money'
import { finiteOrZero, formatNumber } from '@/utils/numbers'
import { everyFiveMinutes, stateOf } from '../../queryState'
import { Axes, Fade } from '../chartParts'
import { ListEntry, SideBySide, Tiles } from '../layout'
import { mergeDailySalesPurchases } from './dailyTrade'

/**
 * Sets the range of the queries and also appears in the labels, so texts and figures stay in step.
 */
const TREND_DAYS = 30
const MOST_LISTED = 8

/**
 * Colours are taken by position, at indexes 0, 1, 3 and 7, and the empty places between the commas
 * count. Removing one comma would shift the colours after it.
 */
const [SALES_COLOR, INCOME_COLOR, , EXPENSE_COLOR, , , , PURCHASES_COLOR] = chartTheme.colors

export function SalesTab() {
  // One range for the three queries, so that the figures compared below cover the same days.
  const range = lastDaysRange(TREND_DAYS, useToday())
  const revenue = useQuery({ ...revenueQuery(range), ...everyFiveMinutes })
  const sales = useQuery({ ...salesQuery(range), ...everyFiveMinutes })
  // Whatever compares sales with purchases passes both queries to stateOf, since neither result is
  // enough alone. The product list passes only the sales query and doesn't depend on this one. The
  // bar chart counts as empty only if both daily lists are missing or empty; days with sales alone
  // are still drawn.
  const purchases = useQuery({ ...purchasesQuery(range), ...everyFiveMinutes })
  // Summed from the same rows that the area chart draws, so tiles and chart agree. The reversals
  // don't get a tile: they become the hint under the income, and the full amount takes that place
  // when there is no such hint.
  const { income, expense, net, collectionReversals } = sumIncomeExpense(revenue.data)
  // An absent total must not turn the difference into NaN. Sales of 500 and purchases of 700 give
  // -200 and a negative tone, while equal totals count as positive. As a 0 may also mean that
  // nothing has loaded yet, the chart's footer checks for both results before it prints these
  // totals.
  const [sold, bought] = [finiteOrZero(sales.data?.totalSalesAmount), finiteOrZero(purchases.data?.totalPurchaseAmount)]
  // The products keep the order in which they arrive and are cut after the eighth; nothing is
  // sorted here. The second optional chaining covers a report without a product list.
  const products = sales.data?.topProducts?.slice(0, MOST_LISTED) ?? []
  return (
    <>
      <Tiles>
        <KpiTile
          label={`Gelir (${TREND_DAYS} gün)`}
          value={formatCompactLira(income)}
          hint={reversalHint(collectionReversals, formatCompactLira) ?? formatMoney(income)}
          tone="positive"
          icon={TrendingUp}
          to="/transactions"
          {...stateOf(revenue)}
        />
        <KpiTile
          label={`Gider (${TREND_DAYS} gün)`}
          value={formatCompactLira(expense)}
          hint={formatMoney(expense)}
          tone="negative"
          icon={TrendingDown}
          to="/transactions"
          {...stateOf(revenue)}
        />
        <KpiTile
          label="Net (Gelir − Gider)"
          value={formatCompactLira(net)}
          hint="Kasa/banka hareketi tabanlı"
          tone={net < 0 ? 'negative' : 'positive'}
          icon={Scale}
          to="/reports"
          {...stateOf(revenue)}
        />
        <KpiTile
          label="Satış − Alış Farkı"
          value={formatCompactLira(sold - bought)}
          hint="Fatura/stok belgesi tabanlı"
          tone={sold < bought ? 'negative' : 'positive'}
          icon={ShoppingCart}
          to="/reports"
          {...stateOf(sales, purchases)}
        />
      </Tiles>
      <ChartCard
        title="Gelir / Gider / Net"
        subtitle={`Son ${TREND_DAYS} gün — kasa ve banka hareketleri`}
        errorText="Gelir-gider verisi yüklenemedi."
        isEmpty={revenue.data?.length === 0}
        footer={
          <>
            <strong>Net = Gelir − Gider</strong> (Transaction tabanlı nakit akışı). Aşağıdaki "Satış − Alış" farkı AYRI
            bir kaynaktan (fatura/stok belgesi) gelir; ikisi toplanmaz ve satılan malın maliyeti (SMM) anlamına gelmez.
          </>
        }
        {...stateOf(revenue)}
      >
        <AreaChart data={dailyIncomeExpenseRows(revenue.data ?? [])}>
          <Fade id="fade-income" color={INCOME_COLOR} />
          <Fade id="fade-expense" color={EXPENSE_COLOR} />
          <Axes shows="money" />
          <Legend {...chartTheme.legend} />
          <Area
            type="monotone"
            dataKey="income"
            name="Gelir"
            stroke={INCOME_COLOR}
            strokeWidth={2}
            fill="url(#fade-income)"
          />
          <Area
            type="monotone"
            dataKey="expense"
            name="Gider"
            stroke={EXPENSE_COLOR}
            strokeWidth={2}
            fill="url(#fade-expense)"
          />
        </AreaChart>
      </ChartCard>
      <SideBySide>
        <ChartCard
          title="Satış / Alış"
          subtitle={`Son ${TREND_DAYS} gün — fatura ve stok belgeleri`}
          errorText="Satış/alış verisi yüklenemedi."
          isEmpty={!sales.data?.dailySales?.length && !purchases.data?.dailyPurchases?.length}
          footer={
            sales.data && purchases.data && `Satış toplamı ${formatMoney(sold)} · Alış toplamı ${formatMoney(bought)}`
          }
          {...stateOf(sales, purchases)}
        >
          <BarChart data={mergeDailySalesPurchases(sales.data?.dailySales ?? [], purchases.data?.dailyPurchases ?? [])}>
            <Axes shows="money" />
            <Legend {...chartTheme.legend} />
            <Bar dataKey="sales" name="Satış" fill={SALES_COLOR} />
            <Bar dataKey="purchases" name="Alış" fill={PURCHASES_COLOR} />
          </BarChart>
        </ChartCard>
        <ModeListCard
          title="En Çok Satan Ürünler"
          errorText="Ürün listesi yüklenemedi."
          isEmpty={products.length === 0}
          emptyText="Bu aralıkta satış kaydı yok."
          {...stateOf(sales)}
        >
          {products.map(({ productId, name, amount, quantity }) => (
            <ListEntry
              key={productId}
              title={name}
              aside={formatMoney(amount)}
              note={`${formatNumber(quantity, [0, 2])} adet`}
              to="/products"
            />
          ))}
        </ModeListCard>
      </SideBySide>
    </>
  )
}
