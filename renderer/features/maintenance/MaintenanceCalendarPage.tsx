/*
 * Shows a month of maintenance appointments beside the list for the selected day, with filters for
 * staff and status. The month, the day and both filters are state of the page; month and filters
 * feed one query, whose days go to both the grid and the day panel. Dialogs hang on a single open
 * value, so at most one is shown at a time.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { maintenanceCalendarQuery } from '@/services/api/maintenance'
import { MAINTENANCE_APPOINTMENT_STATUS_LABELS } from '@/services/enums/maintenance'
import { toSelectOptions } from '@/services/enums/options'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { FilterSelect } from '@/ui/FilterSelect'
import { LoadingState } from '@/ui/loading'
import { MonthNavigator } from '@/ui/MonthCalendar'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { monthAndDayOf, monthRange } from '@/utils/days'
import { AppointmentDetailDialog } from './calendar/AppointmentDetail'
import { AppointmentForm, EditedAppointment } from './calendar/AppointmentForm'
import { DayPanel } from './calendar/DayPanel'
import { MonthGrid } from './calendar/MonthGrid'
import { StaffChoice } from './StaffChoice'

/**
 * Booking has no id because nothing exists yet; the other two need one. Going from detail to edit
 * replaces the value, so closing the edit dialog returns to the calendar and not to the details.
 */
type Open = { what: 'book' } | { what: 'edit' | 'detail'; id: string }

const STATUS_OPTIONS = toSelectOptions(MAINTENANCE_APPOINTMENT_STATUS_LABELS)

export default function MaintenanceCalendarPage() {
  const isOwner = useIsOwner()
  // Month and day are kept together in one value. Choosing a day in the grid therefore passes the
  // current year and month along with it.
  const { filters: shown, setFilters: show, clear: showToday } = useCalendarFilters(monthAndDayOf)
  const { year, month, day } = shown
  const [staffId, setStaffId] = useState('')
  // Kept as a string, where empty means no filter. A chosen "0" is still truthy and would be sent
  // as 0, which a test on the number would lose.
  const [status, setStatus] = useState('')
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  // Undefined for anyone but the owner, which hides the button in the header; the day panel
  // receives the same value.
  const book = isOwner ? () => setOpen({ what: 'book' }) : undefined
  // The previous answer stays on screen while another month or filter loads, so the grid doesn't
  // vanish. The day panel is told through isPlaceholderData, as those older days may lack the
  // selected one and would look like an empty day.
  const query = useQuery({
    ...maintenanceCalendarQuery({
      ...monthRange(year, month),
      staffId: staffId || undefined,
      status: status ? Number(status) : undefined,
    }),
    placeholderData: keepPreviousData,
  })
  // The day's appointments are found by the start of the date, so "2026-05-01T00:00:00" also
  // matches "2026-05-01". A day missing from the answer gives an empty list.
  return (
    <>
      <PageHeader title="Bakım Takvimi" subtitle="Bakım randevuları — salon randevu takviminden ayrıdır">
        {book && (
          <Button icon={Plus} onClick={book}>
            Yeni Bakım Randevusu
          </Button>
        )}
      </PageHeader>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <div className="mr-auto">
          <MonthNavigator month={shown} onChange={show} onToday={showToday} />
        </div>
        <StaffChoice
          className="w-52"
          placeholder="Tüm personel"
          clearLabel="Personel filtresini temizle"
          value={staffId}
          onValueChange={setStaffId}
        />
        <FilterSelect label="Durum" className="w-40" options={STATUS_OPTIONS} value={status} onChange={setStatus} />
      </div>
      <QueryView
        query={query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Bakım randevuları yüklenemedi"
      >
        {days => (
          <div className="grid items-start gap-4 cw-lg:grid-cols-[minmax(0,1fr)_20rem]">
            <MonthGrid month={shown} days={days} selected={day} onSelect={date => show({ year, month, day: date })} />
            <DayPanel
              day={day}
              appointments={days.find(({ date }) => date.startsWith(day))?.appointments ?? []}
              isLoading={query.isPlaceholderData}
              onBook={book}
              onOpen={id => setOpen({ what: 'detail', id })}
            />
          </div>
        )}
      </QueryView>
      {open?.what === 'book' && <AppointmentForm day={day} onClose={close} />}
      {open?.what === 'edit' && <EditedAppointment id={open.id} onClose={close} />}
      {open?.what === 'detail' && (
        <AppointmentDetailDialog id={open.id} onEdit={() => setOpen({ what: 'edit', id: open.id })} onClose={close} />
      )}
    </>
  )
}
