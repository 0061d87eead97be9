/*
 * Builds the consulting dashboard from two independent queries. The summary query feeds the tiles
 * and the panels for deadlines, stages and recent activity, while today's meetings load on their
 * own, so either half can appear or fail without the other. The panels share one list frame that
 * swaps in a text when it has no entries. Deadline and activity entries lead to their case;
 * meeting entries are plain text.
 */
import { useQuery } from '@tanstack/react-query'
import { FileWarning, FolderOpen, HandCoins, TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'
import { type ConsultingAppointment, meetingsOfDayQuery } from '@/services/api/consulting'
import {
  type CaseActivity,
  type ConsultingDashboard,
  consultingDashboardQuery,
  type StageShare,
  type UpcomingDeadline,
} from '@/services/api/consultingReports'
import { Button } from '@/ui/Button'
import { KpiTile } from '@/ui/KpiTile'
import { Link } from '@/ui/Link'
import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { IfCanOpen } from '@/ui/pageAccess'
import { QueryView } from '@/ui/QueryView'
import { ShareBar } from '@/ui/ShareBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { useToday } from '@/ui/useToday'
import { MONTH_NAMES } from '@/utils/dates'
import { formatIsoDateDotted, toLocalIsoDate } from '@/utils/days'
import { formatLocalTime } from '@/utils/localTimes'
import { formatMoney } from '@/utils/money'
import { percentOf } from '@/utils/numbers'
import { joined } from '@/utils/text'
import { ColorDot, MeetingStatusBadge } from './badges'
import { deadlineBadge } from './priority'

export default function ConsultingDashboardPage() {
  const navigate = useNavigate()
  // The `QueryView` around the tiles reports loading and errors for this query once. The panels
  // below test `summary.data` instead, so they stay out of the grid until data arrives and don't
  // repeat the error. A list missing from the data becomes `[]` and shows its panel's empty text.
  const summary = useQuery(consultingDashboardQuery())
  return (
    <>
      <PageHeader
        title="Danışmanlık Paneli"
        subtitle="Aktif dosyalar, yaklaşan son tarihler, aşama dağılımı ve bugünkü randevular"
      >
        <IfCanOpen page="/consulting/cases">
          <Button look="secondary" icon={FolderOpen} onClick={() => navigate('/consulting/cases')}>
            Dosyalar
          </Button>
        </IfCanOpen>
      </PageHeader>
      <QueryView query={summary} errorText="Danışmanlık özeti yüklenemedi">
        {data => <Cards cards={data.cards} />}
      </QueryView>
      <div className="mt-4 grid items-start gap-4 cw-md:grid-cols-2">
        {summary.data && <Deadlines rows={summary.data.upcomingDeadlines ?? []} />}
        <TodaysMeetings />
        {summary.data && <Stages rows={summary.data.stageDistribution ?? []} />}
        {summary.data && <Activities rows={summary.data.recentActivities ?? []} />}
      </div>
    </>
  )
}

/**
 * `cards` may be missing: the counts then fall back to 0 and the hints built from it are left out,
 * rather than reading fields of undefined. `useToday` is a hook called inside the JSX, so that
 * tile must not be made conditional. `getMonth()` counts from zero: in March the label reads
 * `MONTH_NAMES[2]`.
 */
const Cards = ({ cards }: Pick<ConsultingDashboard, 'cards'>) => (
  <div className="grid gap-4 cw-sm:grid-cols-2 cw-xl:grid-cols-4">
    <KpiTile
      label="Aktif Dosya"
      icon={FolderOpen}
      tone="info"
      value={cards?.activeCaseCount ?? 0}
      hint={cards && `Bu ay açılan: ${cards.openedThisMonthCount} • kapanan: ${cards.closedThisMonthCount}`}
    />
    <KpiTile
      label="Bekleyen Evrak"
      icon={FileWarning}
      tone="warning"
      value={cards?.pendingDocumentCount ?? 0}
      hint="Eksik / reddedilmiş"
    />
    <KpiTile
      label="Gecikmiş Taksit"
      icon={TriangleAlert}
      tone="negative"
      value={cards?.overduePaymentCount ?? 0}
      hint={cards && formatMoney(cards.overduePaymentAmount)}
    />
    <KpiTile
      label={`${MONTH_NAMES[useToday().getMonth()]} Tahsilatı`}
      icon={HandCoins}
      tone="positive"
      value={formatMoney(cards?.collectedThisMonth)}
      hint={cards && `Bugün ${cards.todayAppointmentCount} randevu`}
    />
  </div>
)

interface SectionProps {
  title: string
  link?: { to: string; label: string }
  /**
   * Passed to the panel only when there are no entries; otherwise the panel gets `false`.
   */
  empty: string
  /**
   * Typed as an array because `Section` decides emptiness by `children.length`. Callers pass a
   * single `rows.map(...)`, which becomes `children` itself. With a second child beside it,
   * `children` would be an outer array of two, and the empty text would no longer show for zero
   * rows.
   */
  children: ReactNode[]
}

/** A list that scrolls once it is longer than its section. */
const Section = ({ title, link, empty, children }: SectionProps) => (
  <Panel
    title={title}
    actions={
      link && (
        <Link to={link.to} otherwise={null} className="text-accent-ink text-sm hover:underline">
          {link.label}
        </Link>
      )
    }
    empty={children.length === 0 && empty}
  >
    <ul className="max-h-96 divide-y divide-line overflow-y-auto">{children}</ul>
  </Panel>
)

/**
 * Makes a link fill its row, so a click anywhere across the entry follows it. Meeting entries do
 * without it because they are not links.
 */
const ENTRY = 'block w-full px-1 py-2 text-left hover:bg-sunken'

/**
 * Rows are shown as received: the 30 days in the title and the empty text are wording only, so
 * they have to match the span the summary query returns. The header link carries `?overdue=1`,
 * which the cases page turns into its overdue filter and then removes from the address.
 */
const Deadlines = ({ rows }: { rows: readonly UpcomingDeadline[] }) => (
  <Section
    title="Yaklaşan Son Tarihler (30 gün)"
    link={{ to: '/consulting/cases?overdue=1', label: 'Dosyalar' }}
    empty="30 gün içinde son tarihi dolan dosya yok"
  >
    {rows.map(row => {
      // Tone and text come from one call that weighs the days left together with the priority, so
      // the colour and the wording of a badge cannot drift apart.
      const badge = deadlineBadge(row.daysRemaining, row.priority)
      return (
        <li key={row.caseId}>
          <Link to={`/consulting/cases/${row.caseId}`} className={`${ENTRY} flex items-start gap-3`}>
            <span className="min-w-0 flex-1">
              <span className="block font-medium wrap-anywhere">
                {row.caseNo} — {row.title}
              </span>
              <span className="block text-faint text-sm">
                {joined(' • ', row.customerName, row.currentStageName, row.assignedStaffName)}
              </span>
            </span>
            <span className="text-right">
              <span className="block text-sm tabular-nums">{formatIsoDateDotted(row.deadlineDate)}</span>
              <ToneBadge tone={badge.tone}>{badge.text}</ToneBadge>
            </span>
          </Link>
        </li>
      )
    })}
  </Section>
)

function TodaysMeetings() {
  // The query is asked for a calendar day as a string, taken in local time. `toISOString()` would
  // give the UTC day instead: at 01:00 in a UTC+3 zone that is still yesterday.
  const meetings = useQuery(meetingsOfDayQuery(toLocalIsoDate(useToday())))
  return (
    <QueryView query={meetings} errorText="Bugünkü randevular yüklenemedi">
      {rows => (
        <Section
          title={`Bugünkü Randevular (${rows.length})`}
          link={{ to: '/consulting/appointments', label: 'Takvime Git' }}
          empty="Bugün için planlanmış randevu yok"
        >
          {rows.map(meeting => (
            <MeetingEntry key={meeting.id} meeting={meeting} />
          ))}
        </Section>
      )}
    </QueryView>
  )
}

/**
 * The first detail is the customer, else the case number, else a dash. Because of `||`, a blank
 * name falls through just like a missing one: a meeting with no customer but case number "A-12"
 * starts its line with "A-12".
 */
const MeetingEntry = ({ meeting }: { meeting: ConsultingAppointment }) => (
  <li className="flex items-start gap-3 px-1 py-2">
    <span className="min-w-0 flex-1">
      <span className="block font-medium wrap-anywhere">{meeting.title}</span>
      <span className="block text-faint text-sm">
        {joined(' • ', meeting.customerName || meeting.caseNo || '-', meeting.staffName, meeting.meetingTypeName)}
      </span>
    </span>
    <span className="text-right">
      <span className="block text-sm tabular-nums">
        {formatLocalTime(meeting.startTime, 'HH:mm')} - {formatLocalTime(meeting.endTime, 'HH:mm')}
      </span>
      <MeetingStatusBadge value={meeting.status} label={meeting.statusName} />
    </span>
  </li>
)

function Stages({ rows }: { rows: readonly StageShare[] }) {
  // Bars are scaled to the largest stage, not to the total: with counts 8, 4 and 2 the divisor is
  // 8, so the second bar stands for half of the first. The leading 1 keeps the divisor above zero
  // when every count is 0, and avoids the `-Infinity` that `Math.max()` returns for no rows.
  const most = Math.max(1, ...rows.map(({ caseCount }) => caseCount))
  return (
    <Section title="Aşama Dağılımı (aktif dosyalar)" empty="Aktif dosya bulunmuyor">
      {rows.map(({ stageId, stageName, color, caseTypeName, caseCount, totalAmount }) => (
        <li key={stageId} className="px-1 py-2">
          <span className="flex items-center gap-2">
            <ColorDot color={color} />
            <span className="min-w-0 flex-1 wrap-anywhere">
              {stageName} {caseTypeName && <span className="text-faint text-sm">({caseTypeName})</span>}
            </span>
            <span className="text-sm tabular-nums">
              {caseCount} • {formatMoney(totalAmount)}
            </span>
          </span>
          <ShareBar percent={percentOf(caseCount, most)} />
        </li>
      ))}
    </Section>
  )
}

/**
 * Two events can carry the same `occurredAt`, so the index is added to keep the keys unique. Only
 * the type `stage` gets the indigo badge; every other type is gray. The actor line is dropped when
 * no name is given.
 */
const Activities = ({ rows }: { rows: readonly CaseActivity[] }) => (
  <Section title="Son Hareketler" empty="Henüz hareket yok">
    {rows.map((event, index) => (
      <li key={`${event.occurredAt}-${index}`}>
        <Link to={`/consulting/cases/${event.caseId}`} className={ENTRY}>
          <span className="flex items-center gap-2 text-faint text-sm">
            <ToneBadge tone={event.type === 'stage' ? 'indigo' : 'gray'}>{event.typeName}</ToneBadge>
            {formatLocalTime(event.occurredAt)}
          </span>
          <span className="block font-medium">
            {event.caseNo} — {event.caseTitle}
          </span>
          <span className="line-clamp-2">{event.description}</span>
          {event.actorName && <span className="block text-faint text-sm">{event.actorName}</span>}
        </Link>
      </li>
    ))}
  </Section>
)
