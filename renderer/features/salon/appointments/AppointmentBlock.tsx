import { Repeat } from 'lucide-react'
import type { ScheduleAppointment } from '@/services/api/appointments'
import { APPOINTMENT_STATUS_LABELS } from '@/services/enums/salon'
import { hourMinuteOf } from '@/utils/days'
import { blockLook } from './blockLook'
import { type Block, type BlockFilter, isWanted, SLOT_MINUTES } from './dayLayout'

/** The height of the grid's rows, which have the class `h-12`. */
const ROW_PX = 48

/** In pixels. */
export const heightOf = (minutes: number) => (minutes / SLOT_MINUTES) * ROW_PX

interface AppointmentBlockProps {
  block: Block
  /** The time of the grid's first row, in minutes since midnight. */
  gridStart: number
  filter: BlockFilter
  onAppointment: (appointment: ScheduleAppointment) => void
}

/** An appointment in its unit's column. A cancelled one is a narrow strip, because its time can be booked again. */
export function AppointmentBlock({ block, gridStart, filter, onAppointment }: AppointmentBlockProps) {
  const { appointment, start, end, isReleased } = block
  const { customerName, services = [], isRecurring, status } = appointment
  const serviceNames = services.join(', ') || 'Hizmet'
  const isShort = end - start < SLOT_MINUTES
  return (
    <button
      type="button"
      title={`${hourMinuteOf(start)} - ${hourMinuteOf(end)} ${customerName}, ${serviceNames}`}
      className={`absolute right-0.5 overflow-hidden rounded-md bg-raised hover:brightness-95 ${
        isReleased ? 'w-6' : 'left-0.5 z-1'
      } ${isWanted(appointment, filter) ? '' : 'opacity-30'}`}
      style={{ top: heightOf(start - gridStart), height: heightOf(end - start) }}
      onClick={() => onAppointment(appointment)}
    >
      <span
        className={`block size-full border-l-4 px-1.5 text-left text-xs ${isShort ? 'leading-none' : 'py-1.5 leading-tight'} ${blockLook(status)}`}
      >
        <span className={isReleased ? 'sr-only' : ''}>
          <span className={`block font-semibold ${isShort ? 'whitespace-nowrap' : 'truncate'}`}>
            {isRecurring && <Repeat size={12} aria-label="Tekrarlayan" className="mr-1 inline" />}
            {customerName}
          </span>
          {/* A 15-minute block has room for both lines. Neither is clipped: that would cut off the dots of an Ö. */}
          <span className={isShort ? 'whitespace-nowrap' : 'line-clamp-2'}>{serviceNames}</span>
          <span className="sr-only">{APPOINTMENT_STATUS_LABELS[status]}</span>
        </span>
      </span>
    </button>
  )
}
