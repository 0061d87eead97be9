/*
 * Shows what the staff earned and cost in the month to date. A single query feeds the tiles, the
 * chart and the list, so they load, refresh and fail together. The chart gets a sorted and
 * shortened copy of the rows, while the list shows all of them in the order of the answer. Totals
 * come with the answer, except the appointment revenue, which is summed up here from the rows.
 */
import { useQuery } from '@tanstack/react-query'
import { Banknote, Percent, Scissors, UserRound, Users } from 'lucide-react'
import { Legend, Line, LineChart } from 'recharts'
import { type StaffAccountingRow, staffAccountingQuery } from '@/services/api/reports'
import { ChartCard } from '@/ui/ChartCard'
import { chartTheme } from '@/ui/chartTheme'
import { KpiTile } from '@/ui/KpiTile'
import { ModeListCard } from '@/ui/ModeListCard'
import { useToday } from '@/ui/useToday'
import { monthToDateRange } from '@/utils/days'
import { formatCompactLira, formatMoney, sumMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'
import { joined } from '@/utils/text'
import { everyFiveMinutes, stateOf } from '../../queryState'
import { Axes } from '../chartParts'
import { ListEntry, Muted, SideBySide, Tiles } from '../layout'

/**
 * Limits only the chart, where `Axes` labels every name and skips none. The subtitle quotes the
 * number too.
 */
const MOST_DRAWN = 8

/**
 * `||` rather than `??`, because a blank name leaves an empty string after `trim`, and that must
 * fall through to the title and then to the fixed word.
 */
const nameOf = ({ firstName, lastName, title }: StaffAccountingRow) =>
  joined(' ', firstName, lastName).trim() || title || 'Personel'

/** Revenue and costs of each employee in the current month. */
export function StaffTab() {
  // Used for the query and for the hint of the last tile, so the hint names the days that the
  // figures cover.
  const period = monthToDateRange(useToday())
  const accounting = useQuery({ ...staffAccountingQuery(period), ...everyFiveMinutes })
  // Until there is an answer, `items` is empty and `totals` undefined, which is why the tiles read
  // the totals with `?.`.
  const { items = [], totals } = accounting.data ?? {}
  // The headcount tile sets `to` again after spreading this. The later prop wins, so that tile
  // opens `/staff` instead.
  const shared = { to: '/staff-accounting', ...stateOf(accounting) }
  // `toSorted` makes a new array. `sort` would reorder the rows in the query cache, and with them
  // the list beside the chart. `finiteOrZero` keeps a missing revenue from making the comparison
  // NaN. Of ten employees, the eight with the highest revenue are drawn and all ten are listed.
  const drawn = items
    .toSorted((a, b) => finiteOrZero(b.totalRevenue) - finiteOrZero(a.totalRevenue))
    .slice(0, MOST_DRAWN)
    .map(row => ({ ...row, label: nameOf(row) }))
  return (
    <>
      <Tiles>
        <KpiTile
          label="Randevu Cirosu"
          value={formatCompactLira(sumMoney(items.map(({ appointmentRevenue }) => appointmentRevenue)))}
          hint={`${totals?.totalCompletedAppointments ?? 0} tamamlanan randevu`}
          tone="positive"
          icon={Scissors}
          {...shared}
        />
        <KpiTile
          label="Toplam Prim"
          value={formatCompactLira(totals?.totalCommission)}
          hint="Hak edilen komisyon"
          tone="warning"
          icon={Percent}
          {...shared}
        />
        <KpiTile
          label="Toplam Maaş"
          value={formatCompactLira(totals?.totalSalary)}
          hint="Aylık sabit maliyet"
          tone="negative"
          icon={Banknote}
          {...shared}
        />
        <KpiTile
          label="Personel Sayısı"
          value={items.length}
          hint={`${period.startDate} → ${period.endDate}`}
          icon={Users}
          {...shared}
          to="/staff"
        />
      </Tiles>
      <SideBySide>
        <ChartCard
          title="Personel Kârlılığı"
          subtitle={`Ciro / maliyet / net — en yüksek cirolu ${MOST_DRAWN} personel (bu ay)`}
          height={280}
          errorText="Personel muhasebesi verisi yüklenemedi."
          isEmpty={drawn.length === 0}
          footer="Net kârlılık = Toplam ciro − (prim + maaş + gider). Kaynak: /reports/staff-accounting."
          {...stateOf(accounting)}
        >
          <LineChart data={drawn}>
            <Axes shows="money" over="names" />
            <Legend {...chartTheme.legend} />
            <Line type="monotone" strokeWidth={2} dataKey="totalRevenue" name="Ciro" stroke={chartTheme.colors[1]} />
            <Line type="monotone" strokeWidth={2} dataKey="totalCost" name="Maliyet" stroke={chartTheme.colors[3]} />
            <Line type="monotone" strokeWidth={2} dataKey="netProfitability" name="Net" stroke={chartTheme.colors[0]} />
          </LineChart>
        </ChartCard>
        <ModeListCard
          title="Personel Özeti"
          action={<Muted>Detay için tıklayın</Muted>}
          errorText="Personel listesi yüklenemedi."
          isEmpty={items.length === 0}
          emptyText="Bu dönemde personel hareketi yok."
          {...stateOf(accounting)}
        >
          {items.map(row => (
            <ListEntry
              key={row.userId}
              title={
                <>
                  <UserRound size={16} aria-hidden className="mr-2 inline" />
                  {nameOf(row)}
                </>
              }
              aside={
                <span className={finiteOrZero(row.netProfitability) < 0 ? 'text-red-ink' : 'text-green-ink'}>
                  {formatMoney(row.netProfitability)}
                </span>
              }
              note={`${row.completedAppointmentCount} randevu · ciro ${formatMoney(row.totalRevenue)} · prim ${formatMoney(row.commissionEarned)}`}
              to="/staff-accounting"
            />
          ))}
        </ModeListCard>
      </SideBySide>
    </>
  )
}
