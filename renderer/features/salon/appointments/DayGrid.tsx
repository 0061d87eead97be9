import { Plus } from 'lucide-react'
import { type ReactNode, useEffectEvent, useLayoutEffect, useRef } from 'react'
import type { ScheduleAppointment, UnitDaySchedule, UnitSchedule } from '@/services/api/appointments'
import { useAuthStore } from '@/services/session'
import { hourMinuteOf, toLocalIsoDate } from '@/utils/days'
import { AppointmentBlock, heightOf } from './AppointmentBlock'
import { type Block, type BlockFilter, blocksOf, type GridRow, isTaken, mayBook, rowsOf } from './dayLayout'
import type { SlotSelection } from './slotSelection'

interface DayGridProps {
  /** "yyyy-MM-dd" */
  day: string
  schedule: UnitDaySchedule
  filter: BlockFilter
  selection: SlotSelection | null
  onFreeRow: (unit: UnitSchedule, start: number) => void
  onAppointment: (appointment: ScheduleAppointment) => void
}

/** A column for each unit, a row for each half hour, and the appointments at their own times. */
export function DayGrid({ day, schedule, selection, ...rest }: DayGridProps) {
  const user = useAuthStore(session => session.user)
  const columns = schedule.chairs.map(unit => ({ unit, blocks: blocksOf(unit) }))
  const rows = rowsOf(
    schedule,
    columns.flatMap(({ blocks }) => blocks),
  )
  const frame = useRef<HTMLDivElement>(null)
  /** Today opens an hour before now, any other day at its first hour. */
  const scrollToNow = useEffectEvent(() => {
    const now = new Date()
    const minutes = now.getHours() * 60 + now.getMinutes()
    if (day === toLocalIsoDate(now)) frame.current?.scrollTo({ top: heightOf(minutes - 60 - (rows[0]?.start ?? 0)) })
  })
  useLayoutEffect(() => scrollToNow(), [])
  return (
    <div
      ref={frame}
      className="max-h-[max(20rem,calc(100vh-19rem))] scroll-pt-14 scroll-pl-20 overflow-auto rounded-lg border border-line bg-surface"
    >
      <div className="flex min-w-max">
        <TimeColumn rows={rows} />
        {columns.map(({ unit, blocks }) => (
          <UnitColumn
            key={unit.chairId}
            unit={unit}
            blocks={blocks}
            rows={rows}
            isBookable={mayBook(unit, schedule.chairs, user)}
            selectedStarts={selection?.chairId === unit.chairId ? selection.starts : []}
            {...rest}
          />
        ))}
      </div>
    </div>
  )
}

const ColumnHead = ({ className = '', children }: { className?: string; children: ReactNode }) => (
  <div
    className={`sticky top-0 flex h-14 flex-col items-center justify-center border-line border-b bg-raised px-2 text-center ${className}`}
  >
    {children}
  </div>
)

const TimeColumn = ({ rows }: { rows: readonly GridRow[] }) => (
  <div className="sticky left-0 z-20 w-20 shrink-0 border-line border-r bg-raised">
    <ColumnHead className="font-medium">Saat</ColumnHead>
    {rows.map(({ start }) => (
      <div key={start} className="h-12 border-line border-b pt-1 text-center text-muted text-sm tabular-nums">
        {hourMinuteOf(start)}
      </div>
    ))}
  </div>
)

interface UnitColumnProps extends Omit<DayGridProps, 'day' | 'schedule' | 'selection'> {
  unit: UnitSchedule
  blocks: readonly Block[]
  rows: readonly GridRow[]
  isBookable: boolean
  selectedStarts: readonly number[]
}

function UnitColumn({ unit, blocks, rows, isBookable, selectedStarts, onFreeRow, ...rest }: UnitColumnProps) {
  return (
    <section aria-label={unit.chairName} className="min-w-24 flex-1 border-line border-r last:border-r-0">
      <ColumnHead className="z-10">
        <p className="w-full truncate font-medium">{unit.chairName}</p>
        {unit.assignedStaff && <p className="w-full truncate text-faint text-xs">{unit.assignedStaff.staffName}</p>}
      </ColumnHead>
      <div className="relative">
        {rows.map(row =>
          isBookable && row.isOpen && !isTaken(blocks, row) ? (
            <FreeCell
              key={row.start}
              label={`${unit.chairName} ${hourMinuteOf(row.start)}`}
              isSelected={selectedStarts.includes(row.start)}
              onPress={() => onFreeRow(unit, row.start)}
            />
          ) : (
            <div key={row.start} className={`h-12 border-line border-b ${row.isOpen ? '' : 'bg-sunken'}`} />
          ),
        )}
        {blocks.map(block => (
          <AppointmentBlock
            key={block.appointment.appointmentId}
            block={block}
            gridStart={rows[0]?.start ?? 0}
            {...rest}
          />
        ))}
      </div>
    </section>
  )
}

interface FreeCellProps {
  label: string
  isSelected: boolean
  onPress: () => void
}

const FreeCell = ({ label, isSelected, onPress }: FreeCellProps) => (
  <button
    type="button"
    aria-label={label}
    aria-pressed={isSelected}
    className={`group flex h-12 w-full items-center justify-center border-line border-b hover:bg-accent-soft ${
      isSelected ? 'bg-accent-soft ring-2 ring-accent ring-inset' : ''
    }`}
    onClick={onPress}
  >
    <Plus
      size={18}
      aria-hidden
      className="text-accent-ink opacity-0 group-focus-visible:opacity-100 group-hover:opacity-100"
    />
  </button>
)
