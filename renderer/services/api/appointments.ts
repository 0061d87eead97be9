import { queryOptions } from '@tanstack/react-query'
import { type AppointmentPaymentCode, AppointmentStatus } from '../enums/salon'
import { get, getIfStored, getList, getPage, once, path, post, put, remove, unwrapped } from '../http/calls'
import type { ReportCard, ReportCardUpdate } from './reportCards'

/** A booked service. Some responses contain only its name. */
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
  /** "HH:mm"; seconds may follow. */
  startTime: string
  endTime: string
  status: AppointmentStatus
  /** The server fills either `services` or `appointmentServices`. */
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
  /** Number of the channel through which the appointment was booked. */
  source?: number
  /** Shared by all repetitions of an appointment. */
  seriesId?: string | null
  seriesAppointments?: SeriesAppointment[] | null
  recurrenceIntervalWeeks?: number | null
}

export type SeriesAppointment = Pick<Appointment, 'id' | 'appointmentDate' | 'startTime' | 'status'>

/** The part of an appointment that the calendar receives. */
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
  /** Names of the booked services. */
  services?: string[]
  isRecurring?: boolean
}

/** A unit's column in the calendar. */
export interface UnitSchedule {
  chairId: string
  chairName: string
  assignedStaff?: { staffId: string; staffName: string } | null
  /** An appointment is repeated in each slot that it covers. */
  timeSlots?: { startTime: string; appointment?: ScheduleAppointment | null }[]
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

/** Needs either `customerId`, or name and phone of a customer who may be new. */
export interface NewAppointment extends Booking {
  customerId?: string
  customerName?: string
  customerPhone?: string
  /** Replaces the total duration of the services. */
  durationMinutesOverride?: number
}

/** Without `staffId` the server chooses an employee. */
export type AppointmentChange = Booking & { staffId?: string }

export interface SlotFilter {
  chairId: string
  date: string
  durationMinutes: number
  /** The time of this appointment counts as free. Set when an appointment is moved. */
  excludeAppointmentId?: string
}

export interface AppointmentCompletion {
  paymentMethod: AppointmentPaymentCode
  paidAmount: number
  /** Services that were performed. */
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
    getList<{ startTime: string; isAvailable: boolean }>('/appointments/available-slots', filter),
  create: (data: NewAppointment, idempotencyKey: string) => post('/appointments', data, once(idempotencyKey)),
  /** Sent with an idempotency key because the customer gets a text message. */
  update: (id: string, data: AppointmentChange, idempotencyKey: string) =>
    put(path`/appointments/${id}`, data, once(idempotencyKey)),
  updateStatus: (id: string, data: { status: AppointmentStatus; cancellationReason?: string }) =>
    put(path`/appointments/${id}/status`, data),
  cancel: (id: string, cancellationReason?: string) =>
    appointmentsApi.updateStatus(id, { status: AppointmentStatus.Cancelled, cancellationReason }),
  approve: (id: string) => appointmentsApi.updateStatus(id, { status: AppointmentStatus.Approved }),
  completeWithReportCard: (id: string, data: AppointmentCompletion, idempotencyKey: string) =>
    post(path`/appointments/${id}/complete-with-report-card`, data, once(idempotencyKey)),
  getReceipt: (id: string) => unwrapped(get<AppointmentReceipt>(path`/appointments/${id}/receipt`)),
  getReportCard: (id: string) => getIfStored<ReportCard>(path`/appointments/${id}/report-card`),
  /** Sent with an idempotency key because it may use up a session of the customer's package. */
  updateReportCard: (id: string, data: ReportCardUpdate, idempotencyKey: string) =>
    put(path`/appointments/${id}/report-card`, data, once(idempotencyKey)),
  createRecurrence: (id: string, occurrenceList: RecurrenceOccurrence[], idempotencyKey: string) =>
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

/** For forms that send the whole booking back: always fetched again, so that no colleague's change is overwritten. */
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

/** Start times ("HH:mm") at which an appointment of this duration fits. */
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
