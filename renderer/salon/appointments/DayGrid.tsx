/*
 * Draws one day's schedule as columns of units over a shared time scale. DayGrid derives the
 * blocks of every unit first, then the rows from the schedule and all those blocks, and hands the
 * same rows to the time column and to each unit. In a unit's column the cells stand in normal
 * flow, while appointments are laid over them at positions computed by `place`. Nothing is stored
 * here: the selection comes in as a prop, and presses go out through `onFreeRow` and
 * `onAppointment`.
 */
import { Plus, Repeat } from 'lucide-react'
import type { ReactNode } from 'react'
import { APPOINTMENT_STATUS_COLORS } from '@/common/appointmentStatus'
import type { ScheduleAppointment, UnitDaySchedule, UnitSchedule } from '@/services/api/appointments'
import { useAuthStore } from '@/services/session'
import { hourMinuteOf } from '@/utils/days'
import {
  type Block,
  type BlockFilter,
  blocksOf,
  type GridRow,
  isTaken,
  isWanted,
  mayBook,
  rowsOf,
  SLOT_MINUTES,
  type SlotSelection,
} from './dayGrid'

/**
 * Height of a row. The cells and `place` both use it, so appointments stay level with the time
 * labels.
 */
const ROW_REM = 3

/**
 * Offsets count from the first row, which assumes that rows follow one another without gaps. With
 * half-hour slots and a first row at 540 (09:00), an appointment from 600 to 690 gets a top of 60
 * / 30 * 3 = 6rem and a height of 90 / 30 * 3 = 9rem.
 */
const place = (rows: readonly GridRow[], from: number, to: number) => ({
  top: `${((from - (rows[0]?.start ?? 0)) / SLOT_MINUTES) * ROW_REM}rem`,
  height: `${((to - from) / SLOT_MINUTES) * ROW_REM}rem`,
})

interface DayGridProps {
  schedule: UnitDaySchedule
  filter: BlockFilter
  selection: SlotSelection | null
  onFreeRow: (unit: UnitSchedule, start: number) => void
  onAppointment: (appointment: ScheduleAppointment) => void
}

/** A column for each unit, a row for each half hour, and the appointments at their own times. */
export function DayGrid({ schedule, selection, ...rest }: DayGridProps) {
  const user = useAuthStore(session => session.user)
  const columns = schedule.chairs.map(unit => ({ unit, blocks: blocksOf(unit) }))
  const rows = rowsOf(
    schedule,
    columns.flatMap(({ blocks }) => blocks),
  )
  return (
    <div className="max-h-[70vh] overflow-auto rounded-lg border border-line bg-surface">
      <div className="flex min-w-max">
        <TimeColumn rows={rows} />
        {columns.map(({ unit, blocks }) => (
          <UnitColumn
            key={unit.chairId}
            unit={unit}
            blocks={blocks}
            rows={rows}
            isBookable={mayBook(unit, user)}
            selectedStarts={selection?.chairId === unit.chairId ? selection.starts : []}
            {...rest}
          />
        ))}
      </div>
    </div>
  )
}

/**
 * The fixed height is the same above times and units, so the rows below start level.
 */
const ColumnHead = ({ className = '', children }: { className?: string; children: ReactNode }) => (
  <div
    className={`sticky top-0 flex h-14 flex-col items-center justify-center border-line border-b bg-raised px-2 text-center ${className}`}
  >
    {children}
  </div>
)

/**
 * z-20 keeps the times above the unit heads (z-10) when the grid scrolls sideways; those heads in
 * turn stay above the appointments (z-1) when it scrolls down.
 */
const TimeColumn = ({ rows }: { rows: readonly GridRow[] }) => (
  <div className="sticky left-0 z-20 w-20 shrink-0 border-line border-r bg-raised">
    <ColumnHead className="font-medium">Saat</ColumnHead>
    {rows.map(({ start }) => (
      <div
        key={start}
        className="border-line border-b pt-1 text-center text-muted text-sm tabular-nums"
        style={{ height: `${ROW_REM}rem` }}
      >
        {hourMinuteOf(start)}
      </div>
    ))}
  </div>
)

interface UnitColumnProps extends Omit<DayGridProps, 'schedule' | 'selection'> {
  unit: UnitSchedule
  blocks: readonly Block[]
  rows: readonly GridRow[]
  isBookable: boolean
  selectedStarts: readonly number[]
}

/**
 * A row becomes a button only if the unit is bookable, the row is open and no block takes it.
 * Otherwise it is an empty cell of the same height, so that later rows keep their places.
 */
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
            <div
              key={row.start}
              className={`border-line border-b ${row.isOpen ? '' : 'bg-sunken'}`}
              style={{ height: `${ROW_REM}rem` }}
            />
          ),
        )}
        {blocks.map(block => (
          <AppointmentBlock key={block.appointment.appointmentId} block={block} rows={rows} {...rest} />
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

/**
 * The plus shows only on hover and is hidden from screen readers, so the label has to name the
 * unit and the time.
 */
const FreeCell = ({ label, isSelected, onPress }: FreeCellProps) => (
  <button
    type="button"
    aria-label={label}
    aria-pressed={isSelected}
    className={`group flex w-full items-center justify-center border-line border-b hover:bg-accent-soft ${
      isSelected ? 'bg-accent-soft ring-2 ring-accent ring-inset' : ''
    }`}
    style={{ height: `${ROW_REM}rem` }}
    onClick={onPress}
  >
    <Plus size={18} aria-hidden className="text-accent-ink opacity-0 group-hover:opacity-100" />
  </button>
)

/**
 * Class names are written out in full because Tailwind finds them by scanning the source; names
 * put together at run time would get no styles.
 */
const BLOCK_LOOKS = {
  amber: 'border-amber bg-amber-soft text-amber-ink',
  blue: 'border-blue bg-blue-soft text-blue-ink',
  orange: 'border-orange bg-orange-soft text-orange-ink',
  green: 'border-green bg-green-soft text-green-ink',
  red: 'border-red bg-red-soft text-red-ink',
  gray: 'border-gray bg-gray-soft text-gray-ink',
  sky: 'border-sky bg-sky-soft text-sky-ink',
}

interface AppointmentBlockProps extends Pick<DayGridProps, 'filter' | 'onAppointment'> {
  block: Block
  rows: readonly GridRow[]
}

/**
 * Appointments that the filter doesn't want are faded, not removed, and can still be pressed. A
 * released one has no left edge set and a fixed width, which leaves most of the cell underneath
 * reachable.
 */
function AppointmentBlock({ block, rows, filter, onAppointment }: AppointmentBlockProps) {
  const { appointment, start, end, isReleased } = block
  const { customerName, services, isRecurring, status } = appointment
  const serviceNames = services.join(', ') || 'Hizmet'
  // A 20-minute appointment is only 2rem high, so its services are left to the tooltip.
  const isShort = end - start < SLOT_MINUTES
  // A status without a colour of its own is shown in gray.
  const colors = BLOCK_LOOKS[APPOINTMENT_STATUS_COLORS[status] ?? 'gray']
  return (
    <button
      type="button"
      title={`${hourMinuteOf(start)} - ${hourMinuteOf(end)} ${customerName}, ${serviceNames}`}
      className={`absolute right-0.5 overflow-hidden rounded-md bg-raised hover:brightness-95 ${
        isReleased ? 'w-6' : 'left-0.5 z-1'
      } ${isWanted(appointment, filter) ? '' : 'opacity-30'}`}
      style={place(rows, start, end)}
      onClick={() => onAppointment(appointment)}
    >
      <span
        className={`block size-full border-l-4 px-1.5 text-left text-xs leading-tight ${isShort ? 'py-1' : 'py-1.5'} ${colors}`}
      >
        {/* What was cancelled leaves its time free: only a strip of it stays. */}
        <span className={isReleased ? 'sr-only' : ''}>
          <span className="block truncate font-semibold">
            {isRecurring && <Repeat size={12} aria-label="Tekrarlayan" className="mr-1 inline" />}
            {customerName}
          </span>
          {!isShort && <span className="line-clamp-2">{serviceNames}</span>}
        </span>
      </span>
    </button>
  )
}
