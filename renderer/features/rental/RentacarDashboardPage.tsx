/*
 * Shows the state of the rental fleet on one page: occupancy in the header, a tile for each count,
 * then papers about to expire beside late returns. One summary query feeds everything, so the
 * figures belong to the same answer. The header reads the query directly, while the panels get
 * their data through QueryView. `Expiries` and `Overdue` both turn their rows into `Reminder`
 * items and differ in what they put in them and how they colour them.
 */
import { useQuery } from '@tanstack/react-query'
import { CalendarCheck, CarFront, CircleCheck, CircleX, KeyRound, Wrench } from 'lucide-react'
import type { ReactNode } from 'react'
import {
  type OverdueReturn,
  type RentacarDashboardSummary,
  rentalDashboardQuery,
  type UpcomingExpiry,
} from '@/services/api/rentacar'
import { EXPIRY_TYPE_LABELS } from '@/services/enums/rentacar'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { type BadgeTone, ToneBadge, toneClass } from '@/ui/ToneBadge'
import { roundTo } from '@/utils/numbers'
import { joined } from '@/utils/text'
import { formatRentalDate } from './texts'

export default function RentacarDashboardPage() {
  const summary = useQuery(rentalDashboardQuery())
  // `summary.data` is undefined until the first answer arrives, and the empty object keeps the
  // destructuring from throwing. The header figures stay hidden until then, so a 0 there comes
  // from the answer and not from waiting.
  const { fleetStatus, utilizationPercent } = summary.data ?? {}
  return (
    <>
      <PageHeader title="Araç Kiralama Paneli" subtitle="Filo durumu ve hatırlatmalar">
        {summary.data && (
          <div className="text-right">
            <p className="font-bold text-2xl tabular-nums">%{roundTo(utilizationPercent ?? 0, 0)}</p>
            <p className="text-faint text-sm">Doluluk • Toplam {fleetStatus?.total ?? 0} araç</p>
          </div>
        )}
      </PageHeader>
      <QueryView
        query={summary}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Araç kiralama özeti yüklenemedi"
      >
        {data => (
          <>
            <Fleet {...data} />
            <div className="grid items-start gap-4 cw-md:grid-cols-2">
              <Expiries expiries={data.upcomingExpiries ?? []} />
              <Overdue returns={data.overdueReturns ?? []} />
            </div>
          </>
        )}
      </QueryView>
    </>
  )
}

/**
 * `as const` keeps the type of each position in a tile, so `Icon` can be rendered as a component
 * and `count` stays a number. A count that the summary leaves out is shown as 0. The label is also
 * the React key and must differ from tile to tile.
 */
function Fleet({ fleetStatus, activeReservationsCount }: RentacarDashboardSummary) {
  const tiles = [
    ['Müsait', fleetStatus?.available, CircleCheck, toneClass('green')],
    ['Kirada', fleetStatus?.rented, KeyRound, toneClass('blue')],
    ['Bakımda', fleetStatus?.maintenance, Wrench, toneClass('amber')],
    ['Hizmet Dışı', fleetStatus?.outOfService, CircleX, toneClass('red')],
    ['Rezerve', fleetStatus?.reserved, CarFront, toneClass('purple')],
    ['Aktif Rezervasyon', activeReservationsCount, CalendarCheck, 'bg-accent-soft text-accent-ink'],
  ] as const
  return (
    <ul className="mb-4 grid gap-4 cw-xs:grid-cols-2 cw-sm:grid-cols-3 cw-xl:grid-cols-6">
      {tiles.map(([label, count, Icon, colours]) => (
        <li key={label} className="flex items-center gap-3 rounded-lg border border-line bg-surface p-4">
          <span aria-hidden className={`flex size-10 shrink-0 items-center justify-center rounded-md ${colours}`}>
            <Icon size={20} />
          </span>
          <p className="min-w-0">
            <span className="block font-bold text-xl tabular-nums">{count ?? 0}</span>
            <span className="text-faint text-sm">{label}</span>
          </p>
        </li>
      ))}
    </ul>
  )
}

interface ReminderProps {
  title: string
  note: ReactNode
  pill: string
  tone: BadgeTone
  /**
   * Colours the whole row red instead of the pill alone. The pill then needs the `!` classes to
   * win over the colours of its own tone, or it would be red on red.
   */
  isUrgent?: boolean
}

/**
 * `tone` colours the pill, and `isUrgent` the row. On an urgent row the note drops its muted
 * colour and takes that of the red tone.
 */
const Reminder = ({ title, note, pill, tone, isUrgent }: ReminderProps) => (
  <li
    className={`flex items-center justify-between gap-3 rounded-md px-3 py-2 ${isUrgent ? toneClass('red') : 'bg-sunken'}`}
  >
    <div className="min-w-0">
      <p className="font-medium wrap-anywhere">{title}</p>
      <p className={`text-sm ${isUrgent ? '' : 'text-muted'}`}>{note}</p>
    </div>
    <ToneBadge tone={tone} className={isUrgent ? 'bg-red! text-on-tone!' : ''}>
      {pill}
    </ToneBadge>
  </li>
)

/**
 * The limit is inclusive: 7 days left gives a red pill, 8 days an amber one. Zero or a negative
 * number is red too.
 */
const URGENT_DAYS = 7

/**
 * The rows are shown as received: the 30 days in the title are text, and nothing here filters by
 * them. The key joins vehicle and expiry type because one vehicle can have several papers running
 * out. A type without a label is shown by its raw value.
 */
const Expiries = ({ expiries }: { expiries: readonly UpcomingExpiry[] }) => (
  <Panel
    title="Yaklaşan Bitişler (30 gün)"
    empty={expiries.length === 0 && 'Yaklaşan kasko/trafik/muayene bitişi yok.'}
  >
    <ul className="space-y-2">
      {expiries.map(({ vehicleId, plate, expiryType, expiryDate, daysRemaining }) => (
        <Reminder
          key={`${vehicleId} ${expiryType}`}
          title={plate}
          note={`${EXPIRY_TYPE_LABELS[expiryType] ?? expiryType} • ${formatRentalDate(expiryDate)}`}
          pill={`${daysRemaining} gün`}
          tone={daysRemaining <= URGENT_DAYS ? 'red' : 'amber'}
        />
      ))}
    </ul>
  </Panel>
)

/**
 * Lateness is not worked out here: `daysOverdue` comes ready in the summary. These rows are the
 * ones that set `isUrgent`, so they stand out from expiries, whose rows stay neutral even when the
 * pill is red.
 */
const Overdue = ({ returns }: { returns: readonly OverdueReturn[] }) => (
  <Panel title="Geciken İadeler" empty={returns.length === 0 && 'Geciken iade bulunmuyor.'}>
    <ul className="space-y-2">
      {returns.map(late => (
        <Reminder
          key={late.reservationId}
          title={joined(' • ', late.reservationNo, late.vehiclePlate)}
          note={`${late.customerName ?? ''} • İade: ${formatRentalDate(late.dropoffDateTime)}`}
          pill={`${late.daysOverdue} gün gecikme`}
          tone="red"
          isUrgent
        />
      ))}
    </ul>
  </Panel>
)
