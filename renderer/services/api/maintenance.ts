/*
 * Talks to the server's `/maintenance` addresses about customers' equipment, service plans,
 * regular jobs, appointments, receipts and reports. `maintenanceApi` holds the plain requests, and
 * the query functions below it wrap its reads with a cache key and `meta`, so that screens asking
 * for the same thing share one cached answer. The input types describe what is sent; the types for
 * answers build on them and allow null where the server has no value. The path with several steps
 * is `appointmentToBillQuery`: it loads an appointment, then its equipment, then single receipts,
 * to find the one written for that visit.
 */
import { type QueryClient, queryOptions } from '@tanstack/react-query'
import type { DayRange } from '@/utils/days'
import {
  type MaintenanceAppointmentStatus,
  type MaintenanceEquipmentType,
  MaintenanceReceiptStatus,
} from '../enums/maintenance'
import { get, getList, getPage, once, path, post, put, quiet, remove, unwrapped, withLists } from '../http/calls'
import { fetchAll, type RecordSource } from '../lists'

// Days are strings such as "2026-03-05". A time may follow and must be ignored. Amounts are in lira. Forms leave out
// optional fields that are empty, and an update clears the fields that are left out.

export interface EquipmentInput {
  customerId: string
  name: string
  equipmentType: MaintenanceEquipmentType
  brand?: string
  model?: string
  serialNo?: string
  /** Building and floor. */
  location?: string
  installDate?: string
  warrantyEnd?: string
  notes?: string
  /** Undefined for a new record, which is active. */
  isActive?: boolean
}

/**
 * `notes` is taken out because an interface can't widen a field that it inherits, and
 * `EquipmentDetail` declares it as possibly null. The list type `Equipment` has no notes at all,
 * so a form has to be filled from the detail.
 */
interface EquipmentRecord extends Omit<EquipmentInput, 'notes'> {
  id: string
  equipmentTypeName: string
  customerName: string
  customerPhone?: string | null
}

/** A customer's device, such as a lift or an air conditioner, as it is sent in lists. */
export interface Equipment extends EquipmentRecord {
  hasActivePlan?: boolean
  nextDueDate?: string | null
}

export interface PlanInput {
  /** Either `intervalMonths` or `intervalDays` is set. */
  intervalMonths?: number
  /**
   * A plan that changes from every 6 months to every 90 days sends this field alone. The months
   * are then cleared because they were left out.
   */
  intervalDays?: number
  notifyDaysBefore: number
  notifyCustomerSms: boolean
}

/** How often a piece of equipment is serviced. */
export interface MaintenancePlan extends PlanInput {
  id: string
  equipmentId: string
  nextDueDate: string
  lastDoneDate?: string | null
  isActive: boolean
}

/** A plan that is due soon or overdue. */
export interface DueMaintenancePlan extends MaintenancePlan {
  equipmentName: string
  customerName: string
  equipmentLocation?: string | null
  isOverdue: boolean
  isDueSoon: boolean
  /** Below 0 when overdue. */
  daysUntilDue: number
}

/**
 * Holds the counts for the whole history beside short lists of the latest entries.
 * `findReceiptFor` compares `totalReceiptCount` with the length of `recentReceipts` to learn
 * whether older receipts exist.
 */
export interface EquipmentDetail extends EquipmentRecord {
  notes?: string | null
  plans: MaintenancePlan[]
  totalAppointmentCount: number
  completedAppointmentCount: number
  totalReceiptCount: number
  totalReceiptRevenue: number
  recentAppointments: {
    id: string
    scheduledDate: string
    startTime?: string | null
    notes?: string | null
    status: MaintenanceAppointmentStatus
    statusName: string
  }[]
  recentReceipts: ServiceReceiptRow[]
}

/** A kind of work that is done regularly, with its usual duration and price. */
export interface JobDefinitionInput {
  name: string
  defaultDurationMinutes?: number
  defaultPrice?: number
  /** Undefined for a new record, which is active. */
  isActive?: boolean
}

/**
 * The two defaults are omitted and declared again because the server may answer null, which the
 * input type doesn't allow. A form has to turn null back into undefined before it sends the
 * record.
 */
export interface JobDefinition extends Omit<JobDefinitionInput, 'defaultDurationMinutes' | 'defaultPrice'> {
  id: string
  defaultDurationMinutes?: number | null
  defaultPrice?: number | null
}

/**
 * Holds what can still be changed after creation. The equipment and the plan are fixed by
 * `NewMaintenanceAppointment`, while the status and the jobs have requests of their own.
 */
export interface AppointmentInput {
  scheduledDate: string
  /** "09:30" */
  startTime?: string
  endTime?: string
  staffId?: string
  notes?: string
}

export interface NewMaintenanceAppointment extends AppointmentInput {
  equipmentId: string
  /** The plan's due date moves on when the appointment is completed. */
  planId?: string
}

/**
 * Has no date of its own: in the calendar, the `CalendarDay` around it carries the date. The
 * detail type adds `scheduledDate` because it is loaded without that day.
 */
export interface MaintenanceAppointment {
  id: string
  equipmentName: string
  equipmentLocation?: string | null
  customerName: string
  staffName?: string | null
  startTime?: string | null
  endTime?: string | null
  status: MaintenanceAppointmentStatus
  statusName: string
}

/** Work that was done at an appointment. */
export interface AppointmentJob {
  jobDefinitionId?: string | null
  description?: string | null
  price?: number | null
}

/**
 * `staffName` is dropped in favour of `staffId`, which is the value that `AppointmentInput` sends
 * back.
 */
export interface MaintenanceAppointmentDetail extends Omit<MaintenanceAppointment, 'staffName'> {
  equipmentId: string
  equipmentTypeName: string
  equipmentBrand?: string | null
  equipmentModel?: string | null
  equipmentSerialNo?: string | null
  customerPhone?: string | null
  scheduledDate: string
  staffId?: string | null
  planId?: string | null
  notes?: string | null
  jobs: AppointmentJob[]
}

interface CalendarDay {
  date: string
  appointments: MaintenanceAppointment[]
}

export interface ReceiptInput {
  /** Undefined for a new record. */
  id?: string
  /**
   * Required even when `appointmentId` is given, so a receipt can also be written for equipment
   * without any appointment.
   */
  equipmentId: string
  appointmentId?: string
  receiptDate: string
  notes?: string
  /**
   * Both the job definition and the description are optional, so a line can refer to a defined job
   * or consist of free text. A part, in contrast, needs a product. No totals are sent: they appear
   * only in the types for answers.
   */
  laborItems: { jobDefinitionId?: string; description?: string; quantity: number; unitPrice: number }[]
  parts: { productId: string; quantity: number; unitPrice: number }[]
}

export interface ServiceReceiptRow {
  id: string
  receiptNo: string
  receiptDate: string
  equipmentName: string
  customerName: string
  laborTotal: number
  partsTotal: number
  grandTotal: number
  status: MaintenanceReceiptStatus
  statusName: string
  isInvoiced: boolean
}

/** Labour and parts of one job at a customer's. */
export interface ServiceReceipt extends Omit<ServiceReceiptRow, 'laborTotal' | 'partsTotal'> {
  equipmentId: string
  appointmentId?: string | null
  notes?: string | null
  laborItems: { jobDefinitionId?: string | null; description?: string | null; quantity: number; unitPrice: number }[]
  parts: { productId: string; productName: string; unitCost?: number | null; quantity: number; unitPrice: number }[]
  costTotal: number
}

interface ReceiptInvoice {
  invoiceDate: string
  dueDate?: string
  description?: string
}

export interface MonthlyReport {
  revenue: number
  cost: number
  profit: number
  completedReceiptCount: number
  draftReceiptCount: number
  cancelledReceiptCount: number
  invoicedReceiptCount: number
  totalAppointmentCount: number
  plannedAppointmentCount: number
  completedAppointmentCount: number
  cancelledAppointmentCount: number
  noAccessAppointmentCount: number
  topJobs: { description: string; count: number; total: number }[]
  topParts: { productName: string; quantity: number; total: number }[]
  equipmentTypeBreakdown: { equipmentTypeName: string; receiptCount: number; revenue: number }[]
}

export interface YearlySummary {
  totalRevenue: number
  totalCost: number
  totalProfit: number
  totalReceiptCount: number
  totalCompletedAppointmentCount: number
  months: {
    /** From 1. */
    month: number
    revenue: number
    cost: number
    profit: number
    receiptCount: number
    completedAppointmentCount: number
  }[]
}

interface ListFilter {
  search?: string
  customerId?: string
  page: number
  pageSize: number
}

/**
 * The range is required here, whereas `getReceipts` takes a partial one and can list receipts
 * without any limit on their days.
 */
interface CalendarFilter extends DayRange {
  staffId?: string
  status?: MaintenanceAppointmentStatus
}

/**
 * Creating requests, and those that complete, cancel or invoice a receipt, take an idempotency key
 * from the caller. A retry of the same submission has to pass the same key, and a new submission
 * needs a new one. The other updates are sent without a key.
 */
export const maintenanceApi = {
  getEquipmentList: (filter: ListFilter & { includeInactive?: boolean }) =>
    getPage<Equipment>('/maintenance/equipment', filter),
  // The names are the three array fields of `EquipmentDetail`. `findReceiptFor` filters
  // `recentReceipts` and reads its length without checking that it exists, so that name has to
  // stay in the call.
  getEquipmentById: (id: string) =>
    withLists(
      unwrapped(get<EquipmentDetail>(path`/maintenance/equipment/${id}`)),
      'plans',
      'recentAppointments',
      'recentReceipts',
    ),
  createEquipment: (data: EquipmentInput, idempotencyKey: string) =>
    post('/maintenance/equipment', data, once(idempotencyKey)),
  updateEquipment: (id: string, data: EquipmentInput) => put(path`/maintenance/equipment/${id}`, data),
  deleteEquipment: (id: string) => remove(path`/maintenance/equipment/${id}`),

  // Both filters give the same row type, so the plans of one piece of equipment also carry
  // `isOverdue` and `daysUntilDue`.
  getPlans: (filter: { dueWithinDays: number } | { equipmentId: string }) =>
    getList<DueMaintenancePlan>('/maintenance/plans', filter),
  createPlan: (data: PlanInput & { equipmentId: string; nextDueDate?: string }, idempotencyKey: string) =>
    post('/maintenance/plans', data, once(idempotencyKey)),
  // `isActive` is required here although the other plan types for sending leave it out: an update
  // has to say whether the plan stays active.
  updatePlan: (id: string, data: PlanInput & { isActive: boolean }) => put(path`/maintenance/plans/${id}`, data),
  // A request of its own, because `PlanInput` has no due date and `updatePlan` therefore can't
  // move it.
  setPlanNextDate: (id: string, nextDueDate: string) => put(path`/maintenance/plans/${id}/next-date`, { nextDueDate }),
  deactivatePlan: (id: string) => put(path`/maintenance/plans/${id}/deactivate`),

  getJobDefinitions: (includeInactive: boolean) =>
    getList<JobDefinition>('/maintenance/job-definitions', { includeInactive }),
  createJobDefinition: (data: JobDefinitionInput, idempotencyKey: string) =>
    post('/maintenance/job-definitions', data, once(idempotencyKey)),
  updateJobDefinition: (id: string, data: JobDefinitionInput) => put(path`/maintenance/job-definitions/${id}`, data),
  deleteJobDefinition: (id: string) => remove(path`/maintenance/job-definitions/${id}`),

  // Unpacks the `days` field, and an answer without it becomes an empty array. Callers can loop
  // over the result without a check.
  getCalendar: async (filter: CalendarFilter) =>
    (await unwrapped(get<{ days?: CalendarDay[] }>('/maintenance/appointments/calendar', filter))).days ?? [],
  getAppointmentById: (id: string) =>
    withLists(unwrapped(get<MaintenanceAppointmentDetail>(path`/maintenance/appointments/${id}`)), 'jobs'),
  createAppointment: (data: NewMaintenanceAppointment, idempotencyKey: string) =>
    post('/maintenance/appointments', data, once(idempotencyKey)),
  updateAppointment: (id: string, data: AppointmentInput) => put(path`/maintenance/appointments/${id}`, data),
  updateAppointmentStatus: (id: string, data: { status: MaintenanceAppointmentStatus; notes?: string }) =>
    put(path`/maintenance/appointments/${id}/status`, data),
  // Sends the list as a whole with PUT, not as single additions, so jobs that are to be kept
  // belong in it too.
  setAppointmentJobs: (id: string, jobs: AppointmentJob[]) => put(path`/maintenance/appointments/${id}/jobs`, { jobs }),

  getReceipts: (filter: ListFilter & Partial<DayRange> & { status?: MaintenanceReceiptStatus }) =>
    getPage<ServiceReceiptRow>('/maintenance/receipts', filter),
  getReceiptById: (id: string) =>
    withLists(unwrapped(get<ServiceReceipt>(path`/maintenance/receipts/${id}`)), 'laborItems', 'parts'),
  // Saves new and existing drafts through the same address; `data.id` tells them apart. The answer
  // contains the id and number, so after the first save a form can put the id into its next one
  // instead of creating a second draft.
  saveReceiptDraft: (data: ReceiptInput, idempotencyKey: string) =>
    unwrapped(post<{ id: string; receiptNo: string }>('/maintenance/receipts', data, once(idempotencyKey))),
  // The undefined holds the place of the body, because the options with the key are the third
  // argument.
  completeReceipt: (id: string, idempotencyKey: string) =>
    put(path`/maintenance/receipts/${id}/complete`, undefined, once(idempotencyKey)),
  cancelReceipt: (id: string, idempotencyKey: string) =>
    put(path`/maintenance/receipts/${id}/cancel`, {}, once(idempotencyKey)),
  // Creates a separate document, so the key matters: without it, a repeated request could lead to
  // a second invoice for the same receipt.
  createInvoiceFromReceipt: (id: string, data: ReceiptInvoice, idempotencyKey: string) =>
    post(path`/maintenance/receipts/${id}/create-invoice`, data, once(idempotencyKey)),

  /** Months count from 1. */
  getMonthlyReport: (year: number, month: number) =>
    withLists(
      unwrapped(get<MonthlyReport>('/maintenance/reports/monthly', { year, month })),
      'topJobs',
      'topParts',
      'equipmentTypeBreakdown',
    ),
  getYearlySummary: (year: number) =>
    withLists(unwrapped(get<YearlySummary>('/maintenance/reports/yearly', { year })), 'months'),
}

/**
 * One value with two uses: queries pass it on as `meta`, while `equipmentSource` spreads it and so
 * has `shows` as a field of its own.
 */
const meta = { shows: ['equipment'] } as const

/** Always fetched again: forms send the whole record back, and a colleague may have changed it in the meantime. */
const alwaysFetched = { meta, staleTime: 0 } as const

export const equipmentQuery = (id: string) =>
  queryOptions({
    queryKey: ['maintenance-equipment-detail', id],
    queryFn: () => maintenanceApi.getEquipmentById(id),
    ...alwaysFetched,
  })

/** Searched on the server, because a service company may look after thousands of devices. */
export const equipmentSource: RecordSource<Equipment> = {
  key: 'equipment-choices',
  ...meta,
  // An empty search text becomes undefined, so the first page is then requested without a search
  // filter. It asks for one page of `pageSize` rows; narrowing the search is the way to reach
  // others.
  find: (search, pageSize) => maintenanceApi.getEquipmentList({ search: search || undefined, page: 1, pageSize }),
  // Reads one device by its id for a choice that isn't among the rows found. It makes the request
  // itself instead of calling `getEquipmentById`, because it passes `quiet` and doesn't need the
  // detail's lists.
  read: id => unwrapped(get<Equipment>(path`/maintenance/equipment/${id}`, undefined, quiet)),
  keywords: ({ brand, model, serialNo }) => [brand, model, serialNo],
  codes: ({ serialNo }) => [serialNo],
}

export const duePlansQuery = () =>
  queryOptions({
    queryKey: ['maintenance-plans', 'due-soon'],
    // The 30 days aren't part of the key, where 'due-soon' stands for them. A query with another
    // period needs another key, or the two would overwrite each other's rows.
    queryFn: () => maintenanceApi.getPlans({ dueWithinDays: 30 }),
    meta,
  })

/**
 * Shares its first key part with `duePlansQuery`, so invalidating `['maintenance-plans']` reaches
 * both.
 */
export const plansOfEquipmentQuery = (equipmentId: string) =>
  queryOptions({
    queryKey: ['maintenance-plans', equipmentId],
    queryFn: () => maintenanceApi.getPlans({ equipmentId }),
    meta,
  })

/**
 * The default argument allows a call with nothing. The key then contains false, the same as for an
 * explicit `includeInactive: false`, so both calls use one cache entry.
 */
export const jobDefinitionsQuery = ({ includeInactive = false } = {}) =>
  queryOptions({
    queryKey: ['maintenance-job-definitions', includeInactive],
    queryFn: () => maintenanceApi.getJobDefinitions(includeInactive),
    meta,
  })

/** Only the days that have appointments. */
export const maintenanceCalendarQuery = (filter: CalendarFilter) =>
  queryOptions({
    queryKey: ['maintenance-calendar', filter],
    // The filter object in the key is compared by its contents, so a new object with the same
    // days, employee and status finds the same entry.
    queryFn: () => maintenanceApi.getCalendar(filter),
    meta,
  })

export const maintenanceAppointmentQuery = (id: string) =>
  queryOptions({
    queryKey: ['maintenance-appointment', id],
    queryFn: () => maintenanceApi.getAppointmentById(id),
    ...alwaysFetched,
  })

export const serviceReceiptQuery = (id: string) =>
  queryOptions({
    queryKey: ['maintenance-receipt', id],
    queryFn: () => maintenanceApi.getReceiptById(id),
    ...alwaysFetched,
  })

/** Fetches the equipment's receipts one by one, because a list doesn't name the appointment that a receipt is for. */
async function findReceiptFor({ id, equipmentId, scheduledDate }: MaintenanceAppointmentDetail, client: QueryClient) {
  // The list of receipts can be filtered by customer but not by equipment. That is why the
  // customer's id and the equipment's name are needed for the second search.
  const { name, customerId, recentReceipts, totalReceiptCount } = await maintenanceApi.getEquipmentById(equipmentId)
  const findIn = async (rows: readonly ServiceReceiptRow[]) => {
    // A cancelled receipt doesn't count as the visit's receipt. Dropping it here also saves the
    // request for its detail.
    const valid = rows.filter(({ status }) => status !== MaintenanceReceiptStatus.Cancelled)
    // Requests run at the same time, and each receipt lands in the cache under its usual key. If
    // one fails, the whole search fails, so an error isn't mistaken for "no receipt yet".
    const receipts = await Promise.all(valid.map(row => client.fetchQuery(serviceReceiptQuery(row.id))))
    return receipts.find(({ appointmentId }) => appointmentId === id)
  }
  const recent = await findIn(recentReceipts)
  // The equipment's record contains only its latest receipts. For an older visit, all since its day are searched.
  if (recent || totalReceiptCount <= recentReceipts.length) return recent
  // Cuts off a time: "2026-03-05T09:30:00" becomes "2026-03-05", so a receipt from earlier on the
  // same day isn't excluded.
  const startDate = scheduledDate.slice(0, 10)
  const since = await fetchAll((page, pageSize) =>
    maintenanceApi.getReceipts({ customerId, startDate, page, pageSize }),
  )
  // These were checked in the first pass and would otherwise be fetched again. With 12 receipts in
  // total and 5 recent ones, the second pass fetches details for at most the other 7, plus those
  // of equipment with the same name.
  const known = recentReceipts.map(row => row.id)
  // Equal names are harmless here: the name just reduces the number of requests, and
  // `appointmentId` decides in `findIn`. The result is undefined if no receipt matches.
  return findIn(since.filter(row => row.equipmentName === name && !known.includes(row.id)))
}

/** An appointment for which an employee wants to write a receipt, with the receipt that it may already have. */
export const appointmentToBillQuery = (id: string) =>
  queryOptions({
    queryKey: ['maintenance-appointment', id, 'to-bill'],
    async queryFn({ client }) {
      const appointment = await maintenanceApi.getAppointmentById(id)
      // The receipt is wrapped in an object because it may be undefined, which a query function
      // isn't allowed to return by itself.
      return { appointment, receipt: await findReceiptFor(appointment, client) }
    },
    // Only needed when the employee asks for the receipt: later changes don't matter.
    meta: { shows: [] },
    staleTime: 0,
  })

export const monthlyReportQuery = (year: number, month: number) =>
  queryOptions({
    queryKey: ['maintenance-report', year, month],
    queryFn: () => maintenanceApi.getMonthlyReport(year, month),
    meta,
  })

export const yearlySummaryQuery = (year: number) =>
  queryOptions({
    queryKey: ['maintenance-report', year],
    queryFn: () => maintenanceApi.getYearlySummary(year),
    meta,
  })
