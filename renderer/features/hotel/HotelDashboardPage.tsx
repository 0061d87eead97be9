import { useQuery } from '@tanstack/react-query'
import { BedDouble, CalendarDays, DoorOpen, LogIn, LogOut, Percent, Tags } from 'lucide-react'
import type { ReactNode } from 'react'
import { type HotelReservation, type HotelRoom, reservationsQuery, roomsQuery } from '@/services/api/hotel'
import { buttonClass } from '@/ui/Button'
import { KpiTile } from '@/ui/KpiTile'
import { Link } from '@/ui/Link'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { useToday } from '@/ui/useToday'
import { formatDay, toLocalIsoDate } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { arrivalsOn, departuresOn, passedDayText, roomFigures } from './dayFigures'
import { FolioLink } from './FolioLink'
import { StayStatusBadge } from './statusBadges'

const LINKS = [
  { to: '/hotel/rooms', label: 'Odalar', icon: DoorOpen },
  { to: '/hotel/reservations', label: 'Rezervasyonlar', icon: CalendarDays },
  { to: '/hotel/room-types', label: 'Oda Tipleri', icon: Tags },
]

const FAILED = 'Otel verileri yüklenirken bir hata oluştu.'

export default function HotelDashboardPage() {
  const today = toLocalIsoDate(useToday())
  const rooms = useQuery(roomsQuery())
  const stays = useQuery(reservationsQuery({ from: today, to: today }))
  return (
    <>
      <PageHeader title="Otel Yönetimi" subtitle={formatDay(today)}>
        {LINKS.map(({ to, label, icon: Icon }) => (
          <Link key={to} to={to} otherwise={null} className={buttonClass({ look: 'secondary' })}>
            <Icon size={16} aria-hidden /> {label}
          </Link>
        ))}
      </PageHeader>
      <QueryView query={rooms} loading={<PageLoader />} errorText={FAILED}>
        {allRooms => (
          <QueryView query={stays} loading={<PageLoader />} errorText={FAILED}>
            {todaysStays => <Day day={today} rooms={allRooms} stays={todaysStays} />}
          </QueryView>
        )}
      </QueryView>
    </>
  )
}

interface DayProps {
  day: string
  rooms: readonly HotelRoom[]
  stays: readonly HotelReservation[]
}

function Day({ day, rooms, stays }: DayProps) {
  const { total, occupied, percent } = roomFigures(rooms)
  const arrivals = arrivalsOn(day, stays)
  const departures = departuresOn(day, stays)
  return (
    <>
      <div className="mb-4 grid gap-4 cw-xs:grid-cols-2 cw-lg:grid-cols-4">
        <KpiTile
          label="Bugün Doluluk"
          value={`%${percent}`}
          hint={`${occupied} / ${total} oda şu an dolu`}
          icon={Percent}
        />
        <KpiTile label="Bugün Giriş Bekleyen" value={arrivals.length} hint="Onaylı rezervasyon" icon={LogIn} />
        <KpiTile label="Bugün Çıkış Bekleyen" value={departures.length} hint="Giriş yapmış konuk" icon={LogOut} />
        <KpiTile label="Toplam Oda" value={total} hint="Aktif oda sayısı" icon={BedDouble} />
      </div>
      <div className="grid items-start gap-4 cw-md:grid-cols-2">
        <Panel title="Bugünkü Girişler" empty={arrivals.length === 0 && 'Bugün giriş bekleyen konuk yok.'}>
          <ul className="divide-y divide-line">
            {arrivals.map(stay => (
              <GuestRow key={stay.id} stay={stay} day={day}>
                Oda {stay.roomName || '-'} · {stay.nights ?? '-'} gece
              </GuestRow>
            ))}
          </ul>
        </Panel>
        <Panel title="Bugünkü Çıkışlar" empty={departures.length === 0 && 'Bugün çıkış bekleyen konuk yok.'}>
          <ul className="divide-y divide-line">
            {departures.map(stay => (
              <GuestRow key={stay.id} stay={stay} day={day} amount={stay.grandTotal ?? 0}>
                Oda {stay.roomName || '-'} <StayStatusBadge value={stay.status} />
              </GuestRow>
            ))}
          </ul>
        </Panel>
      </div>
    </>
  )
}

interface GuestRowProps {
  stay: HotelReservation
  day: string
  amount?: number
  /** Shown below the guest's name. */
  children: ReactNode
}

const GuestRow = ({ stay, day, amount, children }: GuestRowProps) => (
  <li className="flex items-center gap-4 py-2">
    <div className="min-w-0 flex-1">
      <p className="font-medium wrap-anywhere">{stay.guestName || 'Konuk'}</p>
      <p className="text-muted text-sm">{children}</p>
      <p className="text-red-ink text-sm">{passedDayText(stay, day)}</p>
    </div>
    {amount !== undefined && <span className="money">{formatMoney(amount)}</span>}
    <FolioLink stayId={stay.id} />
  </li>
)
