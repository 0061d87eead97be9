/*
 * Shows consulting appointments as a month calendar or as a paged list, and opens the dialog for a
 * new or an existing one. Staff and status filters live in the paged list's state and feed both
 * views, so they survive a switch. The shown month is kept apart in the calendar's own state. Both
 * views open appointments through the same `open` state, whose shape decides which dialog appears.
 */
import { CalendarDays, List, Plus } from 'lucide-react'
import { useState } from 'react'
import { type ConsultingAppointment, consultingAppointmentsApi } from '@/services/api/consulting'
import { MEETING_STATUS_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { MonthNavigator } from '@/ui/MonthCalendar'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { usePagedList } from '@/ui/usePagedList'
import { monthOf } from '@/utils/days'
import { AppointmentList } from './appointments/AppointmentList'
import { AppointmentMonth } from './appointments/AppointmentMonth'
import { ConsultingAppointmentModal, EditedAppointment } from './appointments/ConsultingAppointmentModal'
import { StaffField } from './choices'
import { FilterBar, StatusFilter, toRequest } from './filters'

/**
 * `as const` keeps the keys as literal types, so that `setView` can take what the tab bar selects.
 */
const VIEWS = [
  { key: 'month', label: 'Takvim', icon: CalendarDays },
  { key: 'list', label: 'Liste', icon: List },
] as const
const STATUS_OPTIONS = toSelectOptions(MEETING_STATUS_LABELS)
/**
 * Starting filters, where '' means no choice. Their type also fixes which filters the list
 * accepts.
 */
const NO_FILTERS = { staffId: '', status: '' }

/**
 * Three cases share this type: an appointment to edit, a day on which to start a new one, or {}
 * for a new one with no day. The dialogs are told apart by the presence of the `appointment` key,
 * not by its value.
 */
export type OpenAppointment = { appointment: ConsultingAppointment } | { day?: string }

export default function ConsultingAppointmentsPage() {
  const [view, setView] = useState<'month' | 'list'>('month')
  const calendar = useCalendarFilters(monthOf)
  // Undefined means closed. {} is truthy, so the button for a new appointment opens the dialog
  // with it.
  const [open, setOpen] = useState<OpenAppointment>()
  const close = () => setOpen(undefined)
  // The hook runs in both views because the calendar needs its filters, but `enabled` keeps it
  // from loading pages while the month is shown.
  const list = usePagedList<ConsultingAppointment, typeof NO_FILTERS>({
    queryKey: ['consulting-appointments'],
    shows: ['cases'],
    // The list's state goes through `toRequest` before it reaches the API.
    load: request => consultingAppointmentsApi.getAll(toRequest(request)),
    initialFilters: NO_FILTERS,
    enabled: view === 'list',
  })
  // Taken from the list even for the calendar, which gets `filters` beside its month. The search
  // box is hidden in that view.
  const { filters, setFilters } = list
  return (
    <>
      <PageHeader title="Danışmanlık Randevuları" subtitle="Görüşme takvimi, online/ofis randevuları">
        <TabBar ariaLabel="Görünüm" tabs={VIEWS} activeTab={view} onSelect={setView} />
        <Button icon={Plus} onClick={() => setOpen({})}>
          Yeni Randevu
        </Button>
      </PageHeader>
      <FilterBar list={list} placeholder="Başlık, müşteri..." hidesSearch={view === 'month'}>
        {view === 'month' && (
          <MonthNavigator month={calendar.filters} onChange={calendar.setFilters} onToday={calendar.clear} />
        )}
        <StaffField
          label="Personel"
          placeholder="Tüm personel"
          className="w-52"
          value={filters.staffId}
          onValueChange={staffId => setFilters({ staffId })}
        />
        <StatusFilter list={list} options={STATUS_OPTIONS} />
      </FilterBar>
      {view === 'month' ? (
        <AppointmentMonth month={calendar.filters} filters={filters} onOpen={setOpen} />
      ) : (
        <AppointmentList list={list} onOpen={setOpen} />
      )}
      {open &&
        ('appointment' in open ? (
          <EditedAppointment id={open.appointment.id} onClose={close} />
        ) : (
          <ConsultingAppointmentModal day={open.day} onClose={close} />
        ))}
    </>
  )
}
