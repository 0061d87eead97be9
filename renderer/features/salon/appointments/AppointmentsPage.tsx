import { useQuery } from '@tanstack/react-query'
import { Armchair, Layers } from 'lucide-react'
import { useState } from 'react'
import type { ScheduleAppointment, UnitSchedule } from '@/services/api/appointments'
import { dayScheduleQuery } from '@/services/api/units'
import { isStaffUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { useCalendarDay } from '@/ui/useCalendarFilters'
import { formatDay, hourMinuteOf } from '@/utils/days'
import { jitteredPollIntervalFn, stopPollingOnClientError } from '@/utils/polling'
import { AppointmentReportCardModal } from '../AppointmentReportCardModal'
import type { ChosenSlot } from './booking/booking'
import { EditAppointmentModal } from './booking/EditAppointmentModal'
import { NewAppointmentModal } from './booking/NewAppointmentModal'
import { CalendarFilters, StatusLegend } from './CalendarFilters'
import { CompleteAppointmentModal } from './completion/CompleteAppointmentModal'
import { DayGrid } from './DayGrid'
import { DayNavigation } from './DayNavigation'
import { type BlockFilter, blocksOf } from './dayLayout'
import { AppointmentDetailModal, type DetailExit } from './detail/AppointmentDetailModal'
import { SelectionBar } from './SelectionBar'
import { minutesOfSelection, type SlotSelection } from './slotSelection'
import { useSlotSelection } from './useSlotSelection'

type OpenDialog =
  { kind: 'new'; slot: ChosenSlot; day: string } | { kind: 'detail'; appointment: ScheduleAppointment } | DetailExit

/** The salon's appointments and free times on one day. */
export default function AppointmentsPage() {
  const user = useAuthStore(session => session.user)
  const { day, setDay, showToday } = useCalendarDay()
  const [filter, setFilter] = useState<BlockFilter>({ search: '', status: null })
  const [dialog, setDialog] = useState<OpenDialog | null>(null)
  const slots = useSlotSelection(day)

  const bookSelection = (selection: SlotSelection) => {
    const { chairId, chairName, starts } = selection
    const startTime = hourMinuteOf(starts[0] ?? 0)
    const durationMinutes = minutesOfSelection(selection)
    setDialog({ kind: 'new', day, slot: { chairId, chairName, startTime, durationMinutes } })
    slots.switchMode()
  }
  const pressFreeRow = (unit: UnitSchedule, start: number) => {
    const { chairId, chairName } = unit
    if (slots.isOn) slots.toggleRow(unit, start)
    else setDialog({ kind: 'new', day, slot: { chairId, chairName, startTime: hourMinuteOf(start) } })
  }

  return (
    <>
      <PageHeader title="Randevular" subtitle={isStaffUser(user) ? 'Randevularinizi goruntuluyor' : 'Randevu takvimi'}>
        <div className="flex flex-wrap items-center gap-3">
          <Button
            look={slots.isOn ? 'primary' : 'secondary'}
            icon={Layers}
            title="Bitişik saatleri birleştirerek tek randevu oluştur"
            onClick={slots.switchMode}
          >
            {slots.isOn ? 'Çoklu Seçim Açık' : 'Çoklu Seç'}
          </Button>
          <DayNavigation day={day} onDayChange={setDay} onToday={showToday} />
        </div>
      </PageHeader>
      {slots.isOn && <SelectionBar selection={slots.selection} onClear={slots.clear} onConfirm={bookSelection} />}
      <CalendarFilters filter={filter} onChange={setFilter} />
      <Day
        day={day}
        filter={filter}
        selection={slots.selection}
        onFreeRow={pressFreeRow}
        onAppointment={appointment => setDialog({ kind: 'detail', appointment })}
      />
      <StatusLegend />
      {dialog && <CalendarDialog dialog={dialog} onChange={setDialog} />}
    </>
  )
}

/** Colleagues and online customers book at the same time. */
const refetchInterval = stopPollingOnClientError(jitteredPollIntervalFn(30_000))

function Day(props: Omit<React.ComponentProps<typeof DayGrid>, 'schedule'>) {
  const { day } = props
  const { data: schedule, isError, refetch } = useQuery({ ...dayScheduleQuery(day), refetchInterval })
  if (!schedule) {
    if (!isError) return <PageLoader />
    return (
      <ErrorState
        title="Veriler yuklenemedi"
        message="Randevu verileri yuklenirken bir hata olustu."
        onRetry={() => refetch()}
      />
    )
  }
  const grid = <DayGrid key={day} schedule={schedule} {...props} />
  if (schedule.isClosed)
    return (
      <>
        <Notice tone="gray" title="İşletme Kapali" className="mb-4">
          {formatDay(day)} günü işletme kapalıdır.
        </Notice>
        {/* Somebody has to tell the customers who booked before. */}
        {schedule.chairs.some(unit => blocksOf(unit).some(({ isReleased }) => !isReleased)) && grid}
      </>
    )
  if (schedule.chairs.length === 0)
    return (
      <EmptyState
        icon={Armchair}
        title="Birim bulunamadi"
        description="Randevulari gorebilmek icin once birim eklemeniz gerekiyor."
      />
    )
  return grid
}

interface CalendarDialogProps {
  dialog: OpenDialog
  onChange: (dialog: OpenDialog | null) => void
}

function CalendarDialog({ dialog, onChange }: CalendarDialogProps) {
  const close = () => onChange(null)
  switch (dialog.kind) {
    case 'new':
      return <NewAppointmentModal slot={dialog.slot} day={dialog.day} onClose={close} />
    case 'detail':
      return <AppointmentDetailModal appointment={dialog.appointment} onLeaveFor={onChange} onClose={close} />
    case 'edit':
      return <EditAppointmentModal appointmentId={dialog.appointmentId} onClose={close} />
    case 'complete':
      return <CompleteAppointmentModal appointment={dialog.appointment} onClose={close} />
    case 'reportCard':
      return (
        <AppointmentReportCardModal
          appointmentId={dialog.appointmentId}
          appointmentStatus={dialog.status}
          customerId={dialog.customerId}
          onClose={close}
        />
      )
  }
}
