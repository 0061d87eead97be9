/*
 * Shows a hotel's day in tiles and guest lists, and forecasts its occupancy. The tiles and both
 * tabs call `useHotelToday`, which runs the same two queries for each of them, so they share the
 * cached answers, and a poll by `Figures` also refreshes the open tab. The rooms and stays then go
 * through `hotelTodaySummary` or `hotelOccupancySeries`, which do the counting. Each card receives
 * the state of just those queries that its figures depend on.
 */
import { useQuery } from '@tanstack/react-query'
import { BedDouble, LogIn, LogOut, Percent, UserRound } from 'lucide-react'
import { Area, AreaChart, CartesianGrid, Tooltip, XAxis, YAxis } from 'recharts'
import { passedDayText } from '@/features/hotel/dayFigures'
import { RoomStatusBadge, StayStatusBadge } from '@/features/hotel/statusBadges'
import { type HotelReservation, occupancyQuery, reservationsQuery } from '@/services/api/hotel'
import { HOTEL_ROOM_STATUS_LABELS } from '@/services/enums/hotel'
import { ChartCard } from '@/ui/ChartCard'
import { chartTheme, percentTooltipAs } from '@/ui/chartTheme'
import { KpiTile } from '@/ui/KpiTile'
import { ModeListCard } from '@/ui/ModeListCard'
import { useToday } from '@/ui/useToday'
import { addLocalDays, formatIsoDateDotted, toLocalIsoDate } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import { everyMinute, stateOf } from '../../queryState'
import { Fade } from '../chartParts'
import { DashboardTabs } from '../DashboardTabs'
import { ListEntry, Muted, SideBySide, Tiles } from '../layout'
import type { ModeDashboardProps } from '../modeDashboards'
import { hotelOccupancySeries, hotelTodaySummary } from './hotelDays'

/**
 * Used for both tabs, so the same modules give access to either.
 */
const MODULES = ['hotel_dashboard', 'hotel_rooms', 'hotel_reservations', 'hotel_roomtypes']
/**
 * Counts today: the chart runs from today to 13 days ahead.
 */
const FORECAST_DAYS = 14

const TABS = [
  { key: 'today', label: 'Bugün', modules: MODULES },
  { key: 'occupancy', label: 'Doluluk Trendi', modules: MODULES },
] as const

/** A hotel's arrivals and departures of the day, and its occupancy in the next two weeks. */
export const HotelDashboard = ({ moduleKeys }: ModeDashboardProps) => (
  <DashboardTabs
    theme="hotel"
    label="Otel dashboard sekmeleri"
    tabs={TABS}
    moduleKeys={moduleKeys}
    noAccess="Otel modülüne erişiminiz yok. Modül ayarlarını kontrol edin."
    header={<Figures />}
  >
    {tab => (tab === 'today' ? <TodayTab /> : <ForecastTab />)}
  </DashboardTabs>
)

/**
 * Occupancy and stays, which feed all parts of the dashboard. Only `Figures` polls them, because it is always on the
 * screen.
 */
function useHotelToday(polling = {}) {
  const today = useToday()
  // The local date, since `toISOString` would give the date in UTC: at 01:00 in a zone three hours
  // ahead of it, that is still yesterday.
  const day = toLocalIsoDate(today)
  // Wider than the days drawn. On 10 June it asks for 9 to 24 June, while the forecast shows 10 to
  // 23 June, so the last day drawn lies within the range whether or not `to` itself is included.
  const span = { from: toLocalIsoDate(addLocalDays(today, -1)), to: toLocalIsoDate(addLocalDays(today, FORECAST_DAYS)) }
  const occupancy = useQuery({ ...occupancyQuery(span), ...polling })
  const stays = useQuery({ ...reservationsQuery({ from: day, to: day }), ...polling })
  // The answer has a form without `rooms`, which `in` rules out for the compiler. That form, a
  // null list and a pending query all end as an empty list, so callers need the state to tell "no
  // rooms" from "not loaded".
  return {
    today,
    rooms: occupancy.data && 'rooms' in occupancy.data ? (occupancy.data.rooms ?? []) : [],
    stays: stays.data ?? [],
    occupancyState: stateOf(occupancy),
    staysState: stateOf(stays),
    /**
     * For figures that need both queries: late guests are only among the stays, and without them the occupancy would be
     * too low.
     */
    combinedState: stateOf(occupancy, stays),
  }
}

function Figures() {
  const { today, rooms, stays, occupancyState, staysState, combinedState } = useHotelToday(everyMinute)
  // A room counts once, however many of its stays take it. If guests take 3 of 12 rooms tonight,
  // the first tile shows %25 and "3 / 12".
  const { occupied, total, percent, arrivals, departures } = hotelTodaySummary(rooms, stays, today)
  // Arrivals and departures need only the stays, and the number of rooms only the occupancy, so
  // these tiles still work when the other query fails. The percentage needs both.
  return (
    <Tiles>
      <KpiTile
        label="Bugün Doluluk"
        value={`%${percent}`}
        hint={`${occupied} / ${total} oda bu gece dolu`}
        tone="info"
        icon={Percent}
        to="/hotel/dashboard"
        {...combinedState}
      />
      <KpiTile
        label="Bugün Giriş"
        value={arrivals.length}
        hint="Bekleyen/onaylı rezervasyon"
        tone={arrivals.length > 0 ? 'warning' : 'neutral'}
        icon={LogIn}
        to="/hotel/reservations"
        {...staysState}
      />
      <KpiTile
        label="Bugün Çıkış"
        value={departures.length}
        hint="Giriş yapmış konuk"
        tone={departures.length > 0 ? 'warning' : 'neutral'}
        icon={LogOut}
        to="/hotel/reservations"
        {...staysState}
      />
      <KpiTile
        label="Aktif Oda"
        value={total}
        hint="Servise açık oda sayısı"
        icon={BedDouble}
        to="/hotel/rooms"
        {...occupancyState}
      />
    </Tiles>
  )
}

function TodayTab() {
  // No polling is passed, as `Figures` is mounted at the same time and refreshes the same queries.
  const { today, rooms, stays, occupancyState, staysState } = useHotelToday()
  // The same summary as in the tiles, so the lists have as many guests as the tiles say.
  const { arrivals, departures } = hotelTodaySummary(rooms, stays, today)
  // Sorted by status so that the groups keep their places when the rooms arrive in another order.
  // Rooms with the statuses 2, 1, 2 give one room under "1" and two under "2". The statuses are
  // compared as text, which would put "10" before "2".
  const byStatus = [...groupBy(rooms, ({ status }) => String(status))].sort(([a], [b]) => a.localeCompare(b))
  return (
    <SideBySide>
      <Guests
        title="Bugün Giriş Bekleyenler"
        guests={arrivals}
        emptyText="Bugün giriş bekleyen rezervasyon yok."
        noteOf={({ checkOutDate }) => `çıkış ${formatIsoDateDotted(checkOutDate)}`}
        today={toLocalIsoDate(today)}
        state={staysState}
      />
      <Guests
        title="Bugün Çıkış Yapacaklar"
        guests={departures}
        emptyText="Bugün çıkışı olan konuk yok."
        noteOf={({ checkInDate }) => `giriş ${formatIsoDateDotted(checkInDate)}`}
        today={toLocalIsoDate(today)}
        state={staysState}
      />
      <ModeListCard
        title="Oda Durumu"
        errorText="Oda durumu yüklenemedi."
        isEmpty={rooms.length === 0}
        emptyText="Tanımlı aktif oda yok."
        maxHeight="16rem"
        {...occupancyState}
      >
        {byStatus.map(([status, rows]) => (
          <ListEntry
            key={status}
            title={
              <RoomStatusBadge value={status} label={status in HOTEL_ROOM_STATUS_LABELS ? undefined : 'Bilinmiyor'} />
            }
            aside={`${rows.length} oda`}
            to="/hotel/rooms"
          />
        ))}
      </ModeListCard>
    </SideBySide>
  )
}

interface GuestsProps {
  title: string
  guests: readonly HotelReservation[]
  emptyText: string
  /**
   * Gives the other end of the stay: the arrivals show when the guest leaves, the departures when
   * the guest came.
   */
  noteOf: (stay: HotelReservation) => string
  /**
   * The day as ISO text. The hook returns a `Date`, which the caller has to convert.
   */
  today: string
  state: ReturnType<typeof stateOf>
}

/**
 * The number of guests is left out while loading and after an error, because the list is empty
 * then and "0 konuk" would look like a real figure.
 */
const Guests = ({ title, guests, emptyText, noteOf, today, state }: GuestsProps) => (
  <ModeListCard
    title={title}
    action={!state.isLoading && !state.isError && <Muted>{guests.length} konuk</Muted>}
    errorText="Otel verileri yüklenemedi."
    isEmpty={guests.length === 0}
    emptyText={emptyText}
    {...state}
  >
    {guests.map(stay => (
      <ListEntry
        key={stay.id}
        title={
          <>
            <UserRound size={16} aria-hidden className="mr-2 inline" />
            {stay.guestName || 'Konuk adı yok'}
          </>
        }
        aside={<StayStatusBadge value={stay.status} />}
        note={
          <>
            {stay.roomName || 'Oda yok'} · {noteOf(stay)}
            <span className="block text-red-ink">{passedDayText(stay, today)}</span>
          </>
        }
        to={`/hotel/reservations/${stay.id}`}
      />
    ))}
  </ModeListCard>
)

function ForecastTab() {
  // Late guests affect the forecast as well, so it waits for both queries.
  const { today, rooms, stays, combinedState } = useHotelToday()
  // Emptiness is judged by the rooms, because the series has 14 points even for a house without
  // any. Its first point is worked out like the occupancy tile and shows the same percentage. The
  // axis is fixed to 0–100, so the height of the curve means the same for every hotel; `Axes`
  // offers only money and counts.
  return (
    <ChartCard
      title="Doluluk Tahmini"
      subtitle={`Bugünden itibaren ${FORECAST_DAYS} gün — bloklayıcı rezervasyonlar`}
      height={280}
      errorText="Doluluk verisi yüklenemedi."
      isEmpty={rooms.length === 0}
      emptyText="Doluluk hesaplamak için tanımlı aktif oda yok."
      footer="Bir oda, ilgili günü kapsayan (giriş dahil, çıkış hariç) en az bir bloklayıcı rezervasyona sahipse dolu sayılır. İptal ve gelmedi durumları hesaba katılmaz."
      {...combinedState}
    >
      <AreaChart data={hotelOccupancySeries(rooms, stays, today, FORECAST_DAYS)}>
        <Fade id="fade-occupancy" color={chartTheme.colors[0]} />
        <CartesianGrid strokeDasharray="3 3" {...chartTheme.grid} />
        <XAxis dataKey="label" minTickGap={12} {...chartTheme.axis} />
        <YAxis domain={[0, 100]} tickFormatter={value => `%${value}`} {...chartTheme.axis} />
        <Tooltip formatter={percentTooltipAs('Doluluk')} {...chartTheme.tooltip} />
        <Area
          type="monotone"
          dataKey="percent"
          name="Doluluk"
          stroke={chartTheme.colors[0]}
          strokeWidth={2}
          fill="url(#fade-occupancy)"
        />
      </AreaChart>
    </ChartCard>
  )
}
