/*
 * Shows the cases of one type as a board with a column for each stage. The filters go into the
 * board query, which stays off until a case type is chosen; until then a hint takes the place of
 * the board. A column brings its own totals along with its cases, so the totals can cover more
 * cases than there are cards. Cards are links to the case's page, and nothing here changes data.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Columns3 } from 'lucide-react'
import { type CaseBoardColumn, type CaseSummary, caseBoardQuery } from '@/services/api/consulting'
import { EmptyState } from '@/ui/EmptyState'
import { Link } from '@/ui/Link'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { ColorDot, PriorityBadge } from '../badges'
import type { CaseFilterValues } from './CaseFilters'

/** Cases of one type, sorted by stage. A case is moved to another stage on its own page, not here. */
export function CaseBoard({ filters: { caseTypeId, assignedStaffId, status } }: { filters: CaseFilterValues }) {
  // Empty filter texts become undefined, so the query gets no value for them. `enabled` prevents a
  // fetch without a case type, although the query options are built even then. While changed
  // filters load, the previous columns stay in view instead of a blank board, so the cards may
  // briefly belong to the old filters.
  const board = useQuery({
    ...caseBoardQuery({ caseTypeId, assignedStaffId: assignedStaffId || undefined, status: status || undefined }),
    enabled: caseTypeId !== '',
    placeholderData: keepPreviousData,
  })
  // This return has to stay below `useQuery`, since hooks must run in the same order on each
  // render. It also hides the old columns once the type is cleared: `keepPreviousData` would go on
  // supplying them to the disabled query.
  if (!caseTypeId)
    return (
      <EmptyState
        icon={Columns3}
        title="Kanban panosu için önce bir dosya tipi seçin."
        description="Aşama kolonları seçilen tipin hattından gelir."
      />
    )
  return (
    <QueryView
      query={board}
      errorText="Pano yüklenemedi"
      empty={
        <EmptyState
          icon={Columns3}
          title="Bu dosya tipinde tanımlı aşama yok."
          description="Danışmanlık Ayarları'ndan bu tipe aşama ekleyin."
        />
      }
    >
      {columns => (
        <ul className="grid items-start gap-4 cw-sm:grid-cols-2 cw-md:grid-cols-3 cw-lg:grid-cols-4 cw-2xl:grid-cols-5">
          {columns.map(column => (
            <StageColumn key={column.stageId} column={column} />
          ))}
        </ul>
      )}
    </QueryView>
  )
}

function StageColumn({ column }: { column: CaseBoardColumn }) {
  // Missing `cases` count as none. The line at the bottom gives the difference between the total
  // and the cards received: a total of 25 with 20 cards reads "+5 dosya daha", and equal numbers
  // give no line. `slaDays` is tested with a ternary because `slaDays && ...` would print a 0.
  const { stageName, color, totalCount, totalAmount, slaDays, cases = [] } = column
  return (
    <li aria-label={stageName} className="min-w-0 space-y-2">
      <div className="rounded-lg border border-line bg-surface p-3">
        <h2 className="flex items-center gap-2 font-semibold">
          <ColorDot color={color} />
          <span className="min-w-0 flex-1 truncate" title={stageName}>
            {stageName}
          </span>
          <ToneBadge tone="gray">{totalCount}</ToneBadge>
        </h2>
        <p className="mt-1 text-muted text-sm tabular-nums">{formatMoney(totalAmount)}</p>
        {slaDays ? <p className="text-faint text-sm">SLA: {slaDays} gün</p> : null}
      </div>
      {cases.length === 0 && (
        <p className="rounded-lg border border-line-strong border-dashed p-4 text-center text-faint">Dosya yok</p>
      )}
      {cases.map(row => (
        <Card key={row.id} row={row} />
      ))}
      {totalCount > cases.length && (
        <p className="text-center text-faint text-sm">+{totalCount - cases.length} dosya daha</p>
      )}
    </li>
  )
}

/**
 * The left border has the same width on all cards and changes only its colour, so an overdue card
 * keeps its text aligned with the others. The same flag turns the number of days red. A missing
 * deadline or employee is left out without a dash.
 */
const Card = ({ row }: { row: CaseSummary }) => (
  <Link
    to={`/consulting/cases/${row.id}`}
    className={`block space-y-1 rounded-lg border border-line border-l-4 bg-surface p-3 text-sm shadow-card hover:shadow-raised ${row.isStageOverdue ? 'border-l-red' : 'border-l-transparent'}`}
  >
    <span className="line-clamp-2 font-medium text-base">{row.title}</span>
    <span className="block text-faint">{row.caseNo}</span>
    <span className="block truncate" title={row.customerName}>
      {row.customerName}
    </span>
    <span className="flex flex-wrap items-center justify-between gap-1 tabular-nums">
      {formatMoney(row.netFee, { unit: row.currency })}
      <PriorityBadge value={row.priority} label={row.priorityName} />
    </span>
    <span className="flex justify-between gap-2 text-muted">
      <span className={row.isStageOverdue ? 'font-bold text-red-ink' : ''}>{row.daysInStage} gün</span>
      {row.deadlineDate && formatIsoDateDotted(row.deadlineDate)}
    </span>
    {row.assignedStaffName && (
      <span className="block truncate text-muted" title={row.assignedStaffName}>
        {row.assignedStaffName}
      </span>
    )}
  </Link>
)
