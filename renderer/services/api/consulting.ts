/*
 * Handles the daily work of a consulting business: cases with their documents, installments, notes
 * and tasks, and around them leads, appointments and partners. Screens read through the query
 * functions at the end, or page by page through the api objects, and write through the api
 * objects. Creating and updating treat null differently: where a new record may hold nulls they
 * are dropped before sending, while an update sends them to clear stored values. Calls that create
 * or book something take an idempotency key, which must stay the same when the same action is
 * retried.
 */
import { queryOptions } from '@tanstack/react-query'
import type {
  CaseFieldType,
  CaseNoteType,
  CaseOutcome,
  CaseTaskStatus,
  ConsultingAppointmentStatus,
  ConsultingCaseStatus,
  ConsultingDocumentStatus,
  ConsultingLeadSource,
  ConsultingLeadStatus,
  ConsultingMeetingType,
  ConsultingPartnerType,
  ConsultingPaymentStatus,
  ConsultingPriority,
} from '../enums/consulting'
import type { PaymentMethod } from '../enums/payments'
import { get, getPage, once, path, post, put, remove, withLists } from '../http/calls'
import { recordsAt } from '../http/records'
import { type AskedPage, fetchAll } from '../lists'
import { type CaseStage, withoutNulls } from './consultingSetup'

/**
 * Base of the list filters below, which add their own criteria. A filter is handed to the request
 * as a whole, paging included.
 */
interface PageFilter extends AskedPage {
  search?: string
}

/** A case as lists and the board show it. Amounts are in its currency. */
export interface CaseSummary {
  id: string
  caseNo: string
  title: string
  caseTypeName?: string | null
  customerId: string
  customerName: string
  assignedStaffName?: string | null
  currentStageName?: string | null
  daysInStage: number
  /** True if the case has been in its stage for longer than the stage allows. */
  isStageOverdue?: boolean
  deadlineDate?: string | null
  documentTotal?: number
  documentApproved?: number
  netFee: number
  remainingAmount?: number
  currency?: string | null
  status: ConsultingCaseStatus
  statusName: string
  priority: ConsultingPriority
  priorityName: string
  isInvoiced?: boolean
}

/**
 * The list fields are declared as required because `getById` passes their names to `withLists`. A
 * list added here needs its name there too.
 */
export interface ConsultingCase extends CaseSummary {
  description?: string | null
  caseTypeId: string
  customerPhone?: string | null
  outcome: CaseOutcome
  outcomeName?: string | null
  outcomeNote?: string | null
  currentStageId?: string | null
  stages: CaseStage[]
  assignedStaffId?: string | null
  partnerId?: string | null
  partnerName?: string | null
  startDate?: string | null
  targetDate?: string | null
  closedAt?: string | null
  agreedFee: number
  discountAmount: number
  paidAmount: number
  fieldValues: CaseFieldValue[]
  documents: ConsultingDocument[]
  /** True if the user may not see the case's documents. */
  documentsRestricted?: boolean
  payments: ConsultingPayment[]
  /**
   * If true, an empty `payments` doesn't prove that the case has none.
   */
  paymentsRestricted?: boolean
  notes: CaseNote[]
  tasks: CaseTask[]
  stageHistory: CaseHistoryEntry[]
}

/**
 * Brings the definition's label, type and options along, so that a form can be drawn from the case
 * alone. Only the definition's id and the value go back, through `updateFields`.
 */
export interface CaseFieldValue {
  fieldDefinitionId: string
  label: string
  fieldType: CaseFieldType
  fieldTypeName?: string
  isRequired?: boolean
  options?: string[] | null
  helpText?: string | null
  /** A string, whatever the `fieldType`. */
  value?: string | null
}

/**
 * Notes can be added and deleted here, but not edited. `interactionDate` isn't part of
 * `CaseNoteInput`, so the caller doesn't choose it.
 */
export interface CaseNote {
  id: string
  interactionType: CaseNoteType
  interactionTypeName: string
  interactionDate: string
  content: string
  durationMinutes?: number | null
  staffName?: string | null
}

export interface CaseTask {
  id: string
  title: string
  description?: string | null
  status: CaseTaskStatus
  statusName: string
  priority: ConsultingPriority
  priorityName: string
  assignedStaffId?: string | null
  assignedStaffName?: string | null
  dueDate?: string | null
  isOverdue?: boolean
  completedAt?: string | null
}

export interface CaseHistoryEntry {
  id: string
  fromStageName?: string | null
  toStageName: string
  daysInPreviousStage?: number | null
  changedAt: string
  changedByName?: string | null
  note?: string | null
}

/**
 * Fields are nullable rather than optional, so the compiler makes a form state each of them. An
 * update therefore can't forget a field by accident; null says that it is empty.
 */
export interface CaseInput {
  title: string
  description: string | null
  assignedStaffId: string | null
  partnerId: string | null
  startDate: string | null
  targetDate: string | null
  deadlineDate: string | null
  agreedFee: number | null
  discountAmount: number | null
  priority: ConsultingPriority
}

/**
 * Customer and case type are given only at creation. `CaseInput`, which updates use, has no place
 * for them.
 */
export type NewCase = CaseInput & { customerId: string; caseTypeId: string }

export interface CaseBoardColumn {
  stageId: string
  stageName: string
  color?: string | null
  totalCount: number
  /** In lira. */
  totalAmount: number
  slaDays?: number | null
  /** May hold fewer than `totalCount` cases. */
  cases?: CaseSummary[]
}

/**
 * Serves both creating and updating a task, although `status` is used only by the update.
 */
export type CaseTaskInput = Pick<
  CaseTask,
  'title' | 'description' | 'status' | 'priority' | 'assignedStaffId' | 'dueDate'
>

interface CaseNoteInput {
  interactionType: CaseNoteType
  content: string
  staffId: string | null
  durationMinutes: number | null
}

interface CaseFilter extends PageFilter {
  caseTypeId?: string
  stageId?: string
  status?: string
  assignedStaffId?: string
  overdueOnly?: boolean
}

const CASES = '/consulting/cases'
/**
 * The id "a1" gives "/consulting/cases/a1", to which the calls below append parts such as "/stage"
 * or "/notes".
 */
const casePath = (id: string) => `${CASES}${path`/${id}`}`

export const consultingCasesApi = {
  getAll: (filter: CaseFilter) => getPage<CaseSummary>(CASES, filter),
  // The case type is mandatory because the columns are stages, and stages belong to one case type.
  // The board isn't paged; a column reports its full size in `totalCount`.
  getBoard: (filter: { caseTypeId: string; assignedStaffId?: string; status?: string }) =>
    get<{ columns?: CaseBoardColumn[] }>(`${CASES}/board`, filter),
  // The names passed to `withLists` are the list fields of `ConsultingCase`, so that callers can
  // loop over them without checking for missing ones.
  getById: (id: string) =>
    withLists(
      get<ConsultingCase>(casePath(id)),
      'stages',
      'fieldValues',
      'documents',
      'payments',
      'notes',
      'tasks',
      'stageHistory',
    ),
  // The id in the answer is optional, so a caller that opens the new case must cope with its
  // absence.
  create: (data: NewCase, idempotencyKey: string) =>
    post<{ id?: string }>(CASES, withoutNulls(data), once(idempotencyKey)),
  // Sends nulls as they are, unlike `create`. With `deadlineDate: null` the stored deadline is
  // cleared, whereas a new case simply goes out without that field.
  update: (id: string, data: CaseInput) => put(casePath(id), data),
  delete: (id: string) => remove(casePath(id)),
  // The stage has its own request, since `CaseInput` doesn't contain it. Saving the case form
  // leaves the stage alone.
  updateStage: (id: string, stageId: string, note?: string) => put(`${casePath(id)}/stage`, { stageId, note }),
  close: (id: string, data: { status: ConsultingCaseStatus; outcome: CaseOutcome; outcomeNote?: string }) =>
    put(`${casePath(id)}/close`, data),
  reopen: (id: string) => put(`${casePath(id)}/reopen`),
  // `value` accepts no null, although a loaded field value may be null, so convert it before
  // sending.
  updateFields: (id: string, values: { fieldDefinitionId: string; value: string }[]) =>
    put(`${casePath(id)}/fields`, { values }),
  createInvoice: (
    id: string,
    data: { invoiceDate: string; dueDate?: string; description?: string },
    idempotencyKey: string,
  ) => post(`${casePath(id)}/create-invoice`, data, once(idempotencyKey)),
  addNote: (id: string, data: CaseNoteInput, idempotencyKey: string) =>
    post(`${casePath(id)}/notes`, withoutNulls(data), once(idempotencyKey)),
  // Needs only the note's id, not that of its case.
  deleteNote: (noteId: string) => remove(path`/consulting/cases/notes/${noteId}`),
  // Takes `status` out first and then drops nulls, so a form can pass the same object as for an
  // update. A task with a title, a status, a priority and `dueDate: null` is sent with title and
  // priority only.
  createTask: (id: string, { status: _, ...data }: CaseTaskInput, idempotencyKey: string) =>
    post(`${casePath(id)}/tasks`, withoutNulls(data), once(idempotencyKey)),
}

/**
 * Existing tasks are addressed by their own id under a separate path. Creating one needs the case
 * and is done by `consultingCasesApi.createTask`.
 */
export const caseTasksApi = {
  update: (id: string, data: CaseTaskInput) => put(path`/consulting/tasks/${id}`, data),
  delete: (id: string) => remove(path`/consulting/tasks/${id}`),
}

/** A document that a case needs, whether or not it was received. */
export interface ConsultingDocument {
  id: string
  name: string
  isRequired?: boolean
  status: ConsultingDocumentStatus
  statusName: string
  isExpired?: boolean
  expiryDate?: string | null
  daysToExpiry?: number | null
  receivedAt?: string | null
  notes?: string | null
  rejectionReason?: string | null
  objectName?: string | null
  fileUrl?: string | null
  fileName?: string | null
  contentType?: string | null
  fileSize?: number | null
  sortOrder: number
}

/** A document together with the case that needs it. */
export interface ListedDocument extends ConsultingDocument {
  caseId: string
  caseNo: string
  caseTitle: string
  customerName: string
}

/** All editable fields. The server clears a field that is left out. */
export type DocumentInput = Required<
  Pick<
    ConsultingDocument,
    | 'name'
    | 'isRequired'
    | 'expiryDate'
    | 'notes'
    | 'fileUrl'
    | 'objectName'
    | 'fileName'
    | 'contentType'
    | 'fileSize'
    | 'sortOrder'
  >
>

interface DocumentFilter extends PageFilter {
  status?: string
  /**
   * The number of days travels as text, such as "30".
   */
  expiringInDays?: string
  missingOnly?: boolean
}

const DOCUMENTS = '/consulting/documents'

export const consultingDocumentsApi = {
  getAll: (filter: DocumentFilter) => getPage<ListedDocument>(DOCUMENTS, filter),
  // Accepts none of the file fields and no `sortOrder`. Those are set by a later `update`, which
  // must repeat the name, notes and other fields, because the server clears what is left out.
  create: (
    caseId: string,
    data: Pick<DocumentInput, 'name' | 'isRequired' | 'expiryDate' | 'notes'>,
    idempotencyKey: string,
  ) => post(DOCUMENTS, withoutNulls({ caseId, ...data }), once(idempotencyKey)),
  update: (id: string, data: DocumentInput) => put(`${DOCUMENTS}${path`/${id}`}`, data),
  // Status and rejection reason aren't part of `DocumentInput`, so they change through this call
  // and not through `update`.
  updateStatus: (id: string, status: ConsultingDocumentStatus, rejectionReason?: string) =>
    put(`${DOCUMENTS}${path`/${id}/status`}`, { status, rejectionReason }),
  delete: (id: string) => remove(`${DOCUMENTS}${path`/${id}`}`),
}

/** An installment of a case's fee. */
export interface ConsultingPayment {
  id: string
  installmentNo: number
  description?: string | null
  dueDate: string
  amount: number
  paidAmount: number
  remainingAmount: number
  currency?: string | null
  status: ConsultingPaymentStatus
  statusName: string
  isOverdue?: boolean
}

/**
 * Adds what identifies the case, because these rows are shown outside of it.
 */
export interface ListedPayment extends ConsultingPayment {
  caseId: string
  caseNo: string
  caseTitle: string
  customerName: string
  daysOverdue?: number
}

/**
 * Describes a whole series of installments in one request. Only the total and the count are sent:
 * for 1000 in 3 parts, which doesn't divide evenly, the rounding is left to the server.
 */
export interface PaymentPlanRequest {
  caseId: string
  totalAmount: number
  installmentCount: number
  firstDueDate: string
  intervalMonths: number
  description?: string
}

/**
 * Has an amount of its own, so it can express a partial collection, such as 400 of an installment
 * of 1000.
 */
export interface PaymentCollectionRequest {
  amount: number
  paymentMethod: PaymentMethod
  /** If both ids are undefined, the server books into the default register or account. */
  cashRegisterId?: string
  bankAccountId?: string
  paymentDate: string
  notes?: string
}

interface PaymentFilter extends PageFilter {
  status?: string
  overdueOnly?: boolean
  startDate?: string
  endDate?: string
}

const PAYMENTS = '/consulting/payments'

export const consultingPaymentsApi = {
  getAll: (filter: PaymentFilter) => getPage<ListedPayment>(PAYMENTS, filter),
  createPlan: (data: PaymentPlanRequest, idempotencyKey: string) =>
    post(`${PAYMENTS}/plan`, data, once(idempotencyKey)),
  // Adds a single installment, in contrast to `createPlan`. The type allows no nulls, so nothing
  // has to be dropped before sending.
  create: (data: { caseId: string; amount: number; dueDate: string; description?: string }, idempotencyKey: string) =>
    post(PAYMENTS, data, once(idempotencyKey)),
  // Books money, so a retry after a lost answer must carry the same key, or the server can't tell
  // it from a second payment.
  collect: (id: string, data: PaymentCollectionRequest, idempotencyKey: string) =>
    post(`${PAYMENTS}${path`/${id}/collect`}`, data, once(idempotencyKey)),
  delete: (id: string) => remove(`${PAYMENTS}${path`/${id}`}`),
}

/** A prospective customer. */
export interface ConsultingLead {
  id: string
  fullName: string
  phone?: string | null
  email?: string | null
  source: ConsultingLeadSource
  sourceName: string
  status: ConsultingLeadStatus
  statusName: string
  /** Type of the case that the lead is interested in. */
  caseTypeId?: string | null
  caseTypeName?: string | null
  assignedStaffId?: string | null
  assignedStaffName?: string | null
  estimatedValue?: number | null
  currency?: string | null
  nextFollowUpDate?: string | null
  isFollowUpOverdue?: boolean
  convertedCaseId?: string | null
  /** Undefined in lists. */
  notes?: string | null
  lostReason?: string | null
}

/**
 * Contains `notes`, which lists don't return. A form must start from `consultingLeadQuery`; filled
 * from a list row, it would save the lead without its stored notes.
 */
export type LeadInput = Pick<
  ConsultingLead,
  | 'fullName'
  | 'phone'
  | 'email'
  | 'source'
  | 'status'
  | 'caseTypeId'
  | 'assignedStaffId'
  | 'estimatedValue'
  | 'nextFollowUpDate'
  | 'notes'
  | 'lostReason'
>

/** If `customerId` is null, the server creates a customer from the lead. */
export type LeadConversion = Omit<CaseInput, 'title' | 'discountAmount'> & {
  caseTypeId: string
  /**
   * Null itself isn't sent: `convert` drops it, so the server sees a missing `customerId`.
   */
  customerId: string | null
  /**
   * May be null, unlike the title in `CaseInput`. It is then left out of the request too.
   */
  title: string | null
}

interface LeadFilter extends PageFilter {
  status?: string
  source?: string
  assignedStaffId?: string
  caseTypeId?: string
}

/**
 * The input type given to `recordsAt` is plain `object`, so the compiler doesn't compare saved
 * data with `LeadInput`. Callers should annotate the data themselves. The same holds for
 * appointments and partners.
 */
export const consultingLeadsApi = {
  ...recordsAt<ConsultingLead, object, LeadFilter>('/consulting/leads'),
  // Creates a case and possibly a customer in one request. `customerCreated` tells the caller
  // whether the latter happened.
  convert: (id: string, data: LeadConversion, idempotencyKey: string) =>
    post<{ caseId?: string; caseNo?: string; customerCreated?: boolean }>(
      path`/consulting/leads/${id}/convert`,
      withoutNulls(data),
      once(idempotencyKey),
    ),
}

export interface ConsultingAppointment {
  id: string
  title: string
  startTime: string
  endTime: string
  status: ConsultingAppointmentStatus
  statusName: string
  customerId?: string | null
  customerName?: string | null
  caseId?: string | null
  caseNo?: string | null
  leadId?: string | null
  staffId?: string | null
  staffName?: string | null
  meetingType: ConsultingMeetingType
  meetingTypeName: string
  location?: string | null
  meetingUrl?: string | null
  notes?: string | null
}

/**
 * Leaves out the names that belong to ids or codes, and the status, which has its own call,
 * `updateStatus`.
 */
export type AppointmentInput = Omit<
  ConsultingAppointment,
  'id' | 'status' | 'statusName' | 'customerName' | 'caseNo' | 'staffName' | 'meetingTypeName'
>

interface AppointmentFilter extends PageFilter {
  staffId?: string
  status?: string
  startDate?: string
  endDate?: string
}

export const consultingAppointmentsApi = {
  ...recordsAt<ConsultingAppointment, object, AppointmentFilter>('/consulting/appointments'),
  // The answer is grouped by day. `meetingCalendarQuery` turns it into a map for lookups by date.
  getCalendar: (filter: { year: number; month: number; staffId?: string; status?: string }) =>
    get<{ days?: { date: string; appointments: ConsultingAppointment[] }[] }>(
      '/consulting/appointments/calendar',
      filter,
    ),
  updateStatus: (id: string, status: ConsultingAppointmentStatus) =>
    put(path`/consulting/appointments/${id}/status`, { status }),
}

/** A school, office or authority with which the business works on cases. */
export interface ConsultingPartner {
  id: string
  name: string
  partnerType: ConsultingPartnerType
  partnerTypeName: string
  country?: string | null
  city?: string | null
  contactPerson?: string | null
  phone?: string | null
  email?: string | null
  website?: string | null
  /** Percent. */
  commissionRate?: number | null
  isActive?: boolean
  caseCount?: number
  /** Undefined in lists, as are all fields below. Amounts are in lira. */
  address?: string | null
  notes?: string | null
  activeCaseCount?: number
  totalAgreedFee?: number
  estimatedCommission?: number
  recentCases?: (Pick<CaseSummary, 'id' | 'caseNo' | 'title' | 'customerName' | 'currency' | 'statusName'> & {
    startDate?: string | null
    agreedFee: number
  })[]
}

interface PartnerFilter extends PageFilter {
  partnerType?: string
  includeInactive?: boolean
}

export const consultingPartnersApi = recordsAt<ConsultingPartner, object, PartnerFilter>('/consulting/partners')

/** Null fields are omitted from a new record. In an update they are sent, to clear the stored values. */
export const saveRecord = (
  api: Pick<ReturnType<typeof recordsAt<unknown, object, object>>, 'create' | 'update'>,
  id: string | undefined,
  data: object,
  idempotencyKey: string,
) => (id ? api.update(id, data) : api.create(withoutNulls(data), idempotencyKey))

/**
 * Shared by the queries that show nothing but cases. Without `as const` the word would widen to
 * `string`.
 */
const meta = { shows: ['cases'] } as const

/** Always fetched again: colleagues edit the same case, and forms must start from its current state. */
export const consultingCaseQuery = (id: string) =>
  queryOptions({
    queryKey: ['consulting-case', id],
    // One request brings the case with its documents and payments, which is why `shows` names
    // three subjects.
    queryFn: () => consultingCasesApi.getById(id),
    meta: { shows: ['cases', 'money', 'documents'] },
    staleTime: 0,
  })

/**
 * The filter in the key is compared by value, so a new object on each render is harmless. A
 * criterion that is undefined gives the same cache entry as one that is missing.
 */
export const caseBoardQuery = (filter: Parameters<typeof consultingCasesApi.getBoard>[0]) =>
  queryOptions({
    queryKey: ['consulting-case-board', filter],
    // TanStack Query treats undefined as a failed fetch, so missing columns become an empty list.
    queryFn: async () => (await consultingCasesApi.getBoard(filter)).columns ?? [],
    meta,
  })

/** Meetings of a month, keyed by day ("yyyy-MM-dd"). */
export const meetingCalendarQuery = (filter: Parameters<typeof consultingAppointmentsApi.getCalendar>[0]) =>
  queryOptions({
    queryKey: ['consulting-appointments', 'calendar', filter],
    queryFn: async () => {
      const { days = [] } = await consultingAppointmentsApi.getCalendar(filter)
      // Cuts the date as text: "2030-03-09T00:00:00" becomes "2030-03-09". Parsing it as a `Date`
      // could shift the day by the time zone. If a day occurs twice, the later entry wins, and
      // looking up a day that isn't in the answer gives undefined. TanStack Query doesn't reuse an
      // equal old `Map`, so each fetch yields a new reference.
      return new Map(days.map(({ date, appointments }) => [date.slice(0, 10), appointments]))
    },
    meta,
  })

export const meetingsOfDayQuery = (day: string) =>
  queryOptions({
    queryKey: ['consulting-appointments', 'day', day],
    // The day is both start and end of the range. Only the first page is read, so the result holds
    // at most the 50 meetings asked for.
    queryFn: async () =>
      (await consultingAppointmentsApi.getAll({ startDate: day, endDate: day, page: 1, pageSize: 50 })).items,
    meta,
  })

/**
 * Shares the first key element with the calendar and day queries, so invalidating
 * ['consulting-appointments'] reaches all three. The second element keeps their differently shaped
 * results apart.
 */
export const meetingQuery = (id: string) =>
  queryOptions({
    queryKey: ['consulting-appointments', 'one', id],
    queryFn: () => consultingAppointmentsApi.getById(id),
    meta,
  })

export const consultingLeadQuery = (id: string) =>
  queryOptions({ queryKey: ['consulting-lead', id], queryFn: () => consultingLeadsApi.getById(id), meta })

export const consultingPartnerQuery = (id: string) =>
  queryOptions({ queryKey: ['consulting-partner', id], queryFn: () => consultingPartnersApi.getById(id), meta })

/** All partners, for lists of choices. */
export const consultingPartnersQuery = () =>
  queryOptions({
    queryKey: ['consulting-partners', 'all'],
    // `fetchAll` supplies page and page size, and the callback loads that one page.
    // `includeInactive` isn't set, so the server's default decides about inactive partners.
    queryFn: () => fetchAll((page, pageSize) => consultingPartnersApi.getAll({ page, pageSize })),
    meta,
  })

/**
 * Collects the pages of the unfiltered case list, so its cost grows with the number of cases. The
 * rows are summaries; details need `consultingCaseQuery`.
 */
export const consultingCasesQuery = () =>
  queryOptions({
    queryKey: ['consulting-cases', 'all'],
    queryFn: () => fetchAll((page, pageSize) => consultingCasesApi.getAll({ page, pageSize })),
    meta,
  })
