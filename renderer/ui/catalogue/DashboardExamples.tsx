/*
 * Shows the dashboard components with fixed sample data, so nothing is fetched here. Loading,
 * error and empty states are set by props alone. One chart, built by `Sales`, serves all the
 * `ChartCard` samples.
 */
import { Receipt, TriangleAlert, Users, Wallet } from 'lucide-react'
import { Bar, BarChart, CartesianGrid, Legend, Tooltip, XAxis, YAxis } from 'recharts'
import { formatCompactAxisNumber, formatMoney } from '@/utils/money'
import { Button } from '../Button'
import { ChartCard } from '../ChartCard'
import { chartTheme, moneyTooltip } from '../chartTheme'
import { FigureCard } from '../FigureCard'
import { KpiTile } from '../KpiTile'
import { ModeListCard, ModeListRow } from '../ModeListCard'
import { Panel } from '../Panel'
import { ShareBar } from '../ShareBar'
import { ShareRing } from '../ShareRing'
import { StatCard } from '../StatCard'
import { Example, Section } from './Example'

/**
 * Computed from the index, so the bars differ in height but are the same on each load. For "Sal",
 * index 1, Nakit is 1200 + 977 = 2177 and Kart is 2100 + 1413 = 3513. The remainders keep Nakit
 * below 3600 and Kart below 5200. Both property names must match the `dataKey` of a bar.
 */
const DAYS = ['Pzt', 'Sal', 'Çar', 'Per', 'Cum', 'Cmt', 'Paz'].map((day, index) => ({
  day,
  Nakit: 1200 + ((index * 977) % 2400),
  Kart: 2100 + ((index * 1413) % 3100),
}))

/**
 * The theme parts are spread after the explicit props below, so the theme wins where both set the
 * same one.
 */
const { axis, colors, grid, legend, tooltip } = chartTheme

/**
 * Called as `Sales()` and not rendered as `<Sales />`, so that `ChartCard` gets the `BarChart`
 * element itself as its child. A `<Sales />` would drop any props that a parent adds to its child.
 * The common `stackId` puts the two bars of a day on top of each other: 2177 + 3513 = 5690 for
 * "Sal".
 */
const Sales = () => (
  <BarChart data={DAYS}>
    <CartesianGrid vertical={false} {...grid} />
    <XAxis dataKey="day" {...axis} />
    <YAxis tickFormatter={formatCompactAxisNumber} width={40} {...axis} />
    <Tooltip formatter={moneyTooltip} {...tooltip} />
    <Legend {...legend} />
    <Bar dataKey="Nakit" stackId="sales" fill={colors[0]} />
    <Bar dataKey="Kart" stackId="sales" fill={colors[1]} />
  </BarChart>
)

/**
 * The samples also cover optional props: tiles with and without a link, rows and figure cards with
 * and without `onClick`, and a panel that has no children but an `empty` text. The click handlers
 * do nothing.
 */
export const DashboardExamples = () => (
  <Section title="Panolar">
    <Example name="KpiTile" wide>
      <div className="grid gap-4 cw-sm:grid-cols-2 cw-lg:grid-cols-4">
        <KpiTile
          label="Bugünkü ciro"
          value={formatMoney(18_450.5)}
          hint="Dün: 16.200,00 ₺"
          icon={Wallet}
          tone="positive"
        />
        <KpiTile label="Açık adisyon" value={12} icon={Receipt} to="/kit" />
        <KpiTile label="Geciken ödeme" value={formatMoney(2300)} icon={TriangleAlert} tone="negative" />
        <KpiTile label="Yeni müşteri" value={0} icon={Users} tone="info" isLoading />
      </div>
    </Example>
    <Example name="ShareRing, ShareBar">
      <div className="space-y-3">
        <ShareRing percent={38}>%38</ShareRing>
        <ShareBar percent={38} />
      </div>
    </Example>
    <Example name="ChartCard, chartTheme">
      <ChartCard title="Haftalık satış" subtitle="Ödeme türüne göre" footer="Kapanan adisyonlar">
        {Sales()}
      </ChartCard>
    </Example>
    <Example name="ChartCard: yükleniyor, hata, boş">
      <div className="space-y-3">
        <ChartCard title="Yükleniyor" height={60} isLoading>
          {Sales()}
        </ChartCard>
        <ChartCard title="Hata" height={60} isError>
          {Sales()}
        </ChartCard>
        <ChartCard title="Boş" height={60} isEmpty>
          {Sales()}
        </ChartCard>
      </div>
    </Example>
    <Example name="ModeListCard, ModeListRow">
      <ModeListCard title="Yaklaşan randevular">
        <ModeListRow onClick={() => {}}>14:30 · Ayşe Yılmaz</ModeListRow>
        <ModeListRow>15:00 · İbrahim Işık</ModeListRow>
      </ModeListCard>
    </Example>
    <Example name="FigureCard" wide>
      <div className="grid gap-4 cw-sm:grid-cols-4">
        <FigureCard label="Toplam Ödeme" value={formatMoney(4300)} />
        <FigureCard label="Mevcut Bakiye" value={formatMoney(-805.5)} tone="red" isTinted note="Limit Aşımı!" />
        <FigureCard label="Sadakat Puanı" value="290 puan" tone="amber" isTinted onClick={() => {}} />
        <FigureCard label="Eklendi" value={12} tone="green" />
      </div>
    </Example>
    <Example name="Panel">
      <Panel
        title="Masalar"
        note="Şu anda açık olanlar"
        actions={<Button size="sm">Yeni Masa</Button>}
        empty="Açık masa yok"
      />
    </Example>
    <Example name="StatCard">
      <StatCard title="Müşteriler" value="1.204" icon={Users} change="+12 bu hafta" changeType="positive" link="/kit" />
    </Example>
  </Section>
)
