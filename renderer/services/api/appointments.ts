import { queryOptions } from '@tanstack/react-query'
import { type AppointmentPaymentCode, AppointmentStatus } from '../enums/salon'
import { get, getPage, once, path, post, put, quiet, remove, unwrapped } from '../http/calls'
import type { ReportCard, ReportCardUpdate } from './reportCards'

/** A booked service; some answers give its name alone. */
export type AppointmentService =
  | string
  | {
      serviceId?: string
      serviceName?: string | null
      durationMinutes?: number
      name?: string | null
      staffName?: string | null
      price?: number | null
    }

export interface Appointment {
  id: string
  customerId: string
  customerName: string
  customerPhone?: string | null
  appointmentDate: string
  /** Hours and minutes come first. */
  startTime: string
  endTime: string
  status: AppointmentStatus
  /** Either of the two holds the services. */
  services?: AppointmentService[] | null
  appointmentServices?: AppointmentService[] | null
  /** The bookable unit. */
  chairId?: string | null
  chairName?: string | null
  staffId?: string | null
  staffName?: string | null
  staff?: { name?: string | null } | null
  totalAmount: number
  notes?: string | null
  createdAt?: string | null
  /** Where it was booked, in the server's numbering. */
  source?: number
  /** The same for all repetitions of one appointment. */
  seriesId?: string | null
  seriesAppointments?: SeriesAppointment[] | null
  recurrenceIntervalWeeks?: number | null
}

export type SeriesAppointment = Pick<Appointment, 'id' | 'appointmentDate' | 'startTime' | 'status'>

/** What the calendar knows of an appointment. */
export interface ScheduleAppointment
  extends Pick<
    Appointment,
    | 'customerId'
    | 'customerName'
    | 'customerPhone'
    | 'appointmentDate'
    | 'startTime'
    | 'endTime'
    | 'status'
    | 'totalAmount'
  > {
  appointmentId: string
  /** Their names. */
  services: string[]
  isRecurring?: boolean
}

/** A unit's column in the calendar. */
export interface UnitSchedule {
  chairId: string
  chairName: string
  assignedStaff?: { staffId: string; staffName: string } | null
  /** An appointment stands in every slot that it covers. */
  timeSlots: { startTime: string; appointment?: ScheduleAppointment | null }[]
}

export interface UnitDaySchedule {
  chairs: UnitSchedule[]
  openTime?: string | null
  closeTime?: string | null
  isClosed?: boolean
}

interface Booking {
  chairId: string
  /** "yyyy-MM-dd" */
  appointmentDate: string
  /** "HH:mm:ss" */
  startTime: string
  serviceIds: string[]
  notes?: string
}

/** For a known customer, or for a new one with name and phone. */
export interface NewAppointment extends Booking {
  customerId?: string
  customerName?: string
  customerPhone?: string
  /** Instead of the length of its services. */
  durationMinutesOverride?: number
}

/** Without a staff member the server chooses one. */
export type AppointmentChange = Booking & { staffId?: string }

export interface SlotFilter {
  chairId: string
  date: string
  durationMinutes: number
  /** Its own time counts as free. */
  excludeAppointmentId?: string
}

export interface AppointmentCompletion {
  paymentMethod: AppointmentPaymentCode
  paidAmount: number
  /** What was performed. */
  serviceIds: string[]
  staffId: string
  cashRegisterId?: string
  bankAccountId?: string
}

/** Amounts are in lira. */
export interface AppointmentReceipt {
  receiptNumber?: string | null
  receiptDate?: string | null
  customerName?: string | null
  staffName?: string | null
  lines?: { serviceName: string; durationMinutes: number; price: number }[] | null
  /** Before the discount. */
  serviceTotal?: number | null
  discountAmount?: number | null
  discountPercentage?: number | null
  paidAmount?: number | null
  chargedAmount?: number | null
  paymentMethod?: AppointmentPaymentCode | null
}

export interface RecurrenceOccurrence {
  date: string
  /** "HH:mm:ss" */
  time: string
}

export const appointmentsApi = {
  getAll: (filter?: object) => getPage<Appointment>('/appointments', filter),
  getByCustomer: (customerId: string, filter?: object) =>
    getPage<Appointment>('/appointments', { customerId, ...filter }),
  getById: (id: string) => get<Appointment>(path`/appointments/${id}`),
  getAvailableSlots: (filter: SlotFilter) =>
    get<{ startTime: string; isAvailable: boolean }[]>('/appointments/available-slots', filter),
  create: (data: NewAppointment, idempotencyKey?: string) => post('/appointments', data, once(idempotencyKey)),
  update: (id: string, data: AppointmentChange) => put(path`/appointments/${id}`, data),
  updateStatus: (id: string, data: { status: AppointmentStatus; cancellationReason?: string }) =>
    put(path`/appointments/${id}/status`, data),
  cancel: (id: string, cancellationReason?: string) =>
    appointmentsApi.updateStatus(id, { status: AppointmentStatus.Cancelled, cancellationReason }),
  approve: (id: string) => appointmentsApi.updateStatus(id, { status: AppointmentStatus.Approved }),
  completeWithReportCard: (id: string, data: AppointmentCompletion, idempotencyKey?: string) =>
    post(path`/appointments/${id}/complete-with-report-card`, data, once(idempotencyKey)),
  getReceipt: (id: string) => unwrapped(get<AppointmentReceipt>(path`/appointments/${id}/receipt`)),
  /** An appointment without one is nothing to report. */
  getReportCard: (id: string) => get<ReportCard | '' | null>(path`/appointments/${id}/report-card`, undefined, quiet),
  /** It may use up a session of the customer's package. */
  updateReportCard: (id: string, data: ReportCardUpdate, idempotencyKey?: string) =>
    put(path`/appointments/${id}/report-card`, data, once(idempotencyKey)),
  createRecurrence: (id: string, occurrenceList: RecurrenceOccurrence[], idempotencyKey?: string) =>
    post<{ createdAppointments?: unknown[] }>(
      path`/appointments/${id}/recurrence`,
      { occurrenceList },
      once(idempotencyKey),
    ),
  /** Cancels the appointments that are still to come. */
  stopRecurrence: (id: string) => remove<{ cancelledCount?: number }>(path`/appointments/${id}/recurrence`),
}

export const appointmentQuery = (id: string) =>
  queryOptions({
    queryKey: ['appointment-detail', id],
    queryFn: () => appointmentsApi.getById(id),
    meta: { shows: ['calendar'] },
    staleTime: 0,
  })

/** For a form that sends the whole booking back: it starts from a record that was read just now. */
export const editedAppointmentQuery = (id: string) =>
  queryOptions({
    queryKey: ['appointment-detail', id, 'edited'],
    queryFn: () => appointmentsApi.getById(id),
    meta: { shows: ['calendar'] },
    gcTime: 0,
  })

export const customerHistoryQuery = (customerId: string) =>
  queryOptions({
    queryKey: ['customer-appointments', customerId],
    queryFn: async () => (await appointmentsApi.getByCustomer(customerId, { pageSize: 50 })).items,
    meta: { shows: ['calendar'] },
    staleTime: 0,
  })

export const appointmentReceiptQuery = (id: string) =>
  queryOptions({
    queryKey: ['appointment-receipt', id],
    queryFn: async () => (await appointmentsApi.getReceipt(id)) || null,
    meta: { shows: ['calendar', 'money'] },
  })

/** The times at which so long an appointment could begin, as "HH:mm". */
export const freeTimesQuery = (filter: SlotFilter) =>
  queryOptions({
    queryKey: [
      'available-slots',
      filter.chairId,
      filter.date,
      filter.durationMinutes,
      filter.excludeAppointmentId ?? null,
    ],
    queryFn: async () => {
      const data = await appointmentsApi.getAvailableSlots(filter)
      return data.filter(({ isAvailable }) => isAvailable).map(({ startTime }) => startTime.slice(0, 5))
    },
    meta: { shows: ['calendar', 'settings', 'staff'] },
    enabled: Boolean(filter.chairId && filter.date),
    staleTime: 0,
  })
