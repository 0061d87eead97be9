/*
 * Defines the tables of the consulting area and the small rules that its features share, such as
 * net fees, overdue stages and expired documents. Rows refer to each other by id: a case points to
 * its type, stage, customer and partner, while documents, installments, notes, tasks and stage
 * moves point back to their case. The features read these tables per tenant, turn a failed lookup
 * into a refusal with requireRecord, and use the name helpers to show people instead of ids.
 */
import {
  CaseFieldType,
  CaseNoteType,
  CaseOutcome,
  ConsultingCaseStatus as CaseStatus,
  CaseTaskStatus,
  ConsultingAppointmentStatus,
  ConsultingLeadSource,
  ConsultingLeadStatus,
  ConsultingMeetingType,
  ConsultingPartnerType,
  ConsultingPriority,
  ConsultingDocumentStatus as DocumentStatus,
} from '@/services/enums/consulting'
import { daysBetween, turkeyDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import { dayIn } from '../../days'
import { fullName, type Tenant, users } from '../../people'
import { conflict } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { customers } from '../customers/customers'
import { staff, staffFullName } from '../staff/staff'

/** Users of any of these modules choose among types, stages and partners. */
export const CONSULTING_MODULES = [
  'consulting_dashboard',
  'consulting_cases',
  'consulting_leads',
  'consulting_appointments',
  'consulting_documents',
  'consulting_reports',
]

/** The client shows its own texts for the codes of this area. */
export const refused = (code: string) => conflict('Bu işlem yapılamaz.', code)

/** Refuses the request when the record that it names doesn't exist. */
export const requireRecord = <Row>(row: Row | undefined, code: string): Row => {
  // Passing the row through lets a caller look up and check in one expression, with undefined gone
  // from the type.
  if (!row) throw refused(code)
  return row
}

/**
 * The values are the defaults of a new row and also give the columns their types. A bare null
 * would allow nothing but null, hence the casts.
 */
export const caseTypes = table({
  name: '',
  code: '',
  category: '',
  description: '',
  defaultFee: null as number | null,
  currency: 'TRY',
  defaultDurationDays: null as number | null,
  color: '',
  sortOrder: 0,
  isActive: true,
})

/**
 * Stages belong to one type and are ordered by sortOrder, counted from 0. At most one should carry
 * isInitial; the settings routes clear the mark on the others when it is set. A null or zero
 * slaDays means no time limit.
 */
export const caseStages = table({
  caseTypeId: '',
  name: '',
  sortOrder: 0,
  color: '',
  isInitial: false,
  isFinal: false,
  isSuccessStage: false,
  slaDays: null as number | null,
})

/**
 * A fieldKey may occur once per case type, which the settings routes enforce. Cases store their
 * values under the id of the definition, so renaming a key doesn't detach them.
 */
export const fieldDefinitions = table({
  caseTypeId: '',
  fieldKey: '',
  label: '',
  fieldType: CaseFieldType.Text,
  options: [] as string[],
  isRequired: false,
  helpText: '',
  sortOrder: 0,
  isActive: true,
})

export const documentTypes = table({
  caseTypeId: '',
  name: '',
  description: '',
  isRequired: false,
  hasExpiry: false,
  sortOrder: 0,
  isActive: true,
})

/** The parts of one type, in their order. */
export const partsOfType = <Part extends { caseTypeId: string; sortOrder: number }>(
  parts: Part[],
  caseTypeId: string,
) => parts.filter(part => part.caseTypeId === caseTypeId).sort((a, b) => a.sortOrder - b.sortOrder)

/**
 * The stage is held twice over: stageId names it and stageSince tells when the case entered it, so
 * both must change together or daysInStage counts from the wrong day. An outcome counts in the
 * reports only once closedAt is set. Fees in a currency other than TRY are left out of the money
 * totals.
 */
export const cases = table({
  caseNo: '',
  title: '',
  description: '',
  caseTypeId: '',
  customerId: '',
  status: CaseStatus.Active,
  outcome: CaseOutcome.Undetermined,
  outcomeNote: '',
  priority: ConsultingPriority.Normal,
  stageId: '',
  stageSince: '',
  assignedStaffId: null as string | null,
  partnerId: null as string | null,
  openedAt: '',
  startDate: null as string | null,
  targetDate: null as string | null,
  deadlineDate: null as string | null,
  closedAt: null as string | null,
  agreedFee: 0,
  discountAmount: 0,
  currency: 'TRY',
  /** The sale that was booked for the case's invoice; null before the first. */
  saleId: null as string | null,
  /** By the id of the field definition. */
  values: {} as Record<string, string>,
})
export type Case = RowOf<typeof cases>

/**
 * For ids that come from a request: an unknown case ends in a refusal, so callers needn't handle
 * undefined.
 */
export const getCase = (tenant: Tenant, id: string) => requireRecord(cases(tenant).find(id), 'CASE_NOT_FOUND')

/** Parts of one case, in the order in which they were added. */
export const partsOfCase = <Part extends { caseId: string }>(parts: Part[], caseId: string) =>
  parts.filter(part => part.caseId === caseId)

/**
 * A document without an expiryDate never expires. The status doesn't follow from that date, so an
 * expired document can still carry any status.
 */
export const caseDocuments = table({
  caseId: '',
  name: '',
  isRequired: false,
  status: DocumentStatus.Missing,
  expiryDate: null as string | null,
  receivedAt: null as string | null,
  notes: '',
  rejectionReason: '',
  objectName: null as string | null,
  fileUrl: null as string | null,
  fileName: null as string | null,
  contentType: null as string | null,
  fileSize: null as number | null,
  sortOrder: 0,
})
export type CaseDocument = RowOf<typeof caseDocuments>

/**
 * Holds what is due, not what was paid: there is no paid amount or status here, since those depend
 * on the payments behind paymentIds.
 */
export const installments = table({
  caseId: '',
  installmentNo: 1,
  description: '',
  dueDate: '',
  amount: 0,
  /** Payments in the customer's account: one that is taken back there no longer counts. */
  paymentIds: [] as string[],
})
export type Installment = RowOf<typeof installments>

export const caseNotes = table({
  caseId: '',
  interactionType: CaseNoteType.Note,
  interactionDate: '',
  content: '',
  durationMinutes: null as number | null,
  staffId: null as string | null,
})

export const caseTasks = table({
  caseId: '',
  title: '',
  description: '',
  status: CaseTaskStatus.Pending,
  priority: ConsultingPriority.Normal,
  assignedStaffId: null as string | null,
  dueDate: null as string | null,
  completedAt: null as string | null,
})

/**
 * Stores the names of the stages instead of their ids, so the history stays readable after a stage
 * is renamed or removed. A move without a fromStageName is shown with its target stage alone.
 */
export const stageMoves = table({
  caseId: '',
  fromStageName: null as string | null,
  toStageName: '',
  daysInPreviousStage: null as number | null,
  changedAt: '',
  changedBy: '',
  note: '',
})

/**
 * The commissionRate is a percentage, so 10 means a tenth of the net fee; null counts as no
 * commission.
 */
export const partners = table({
  name: '',
  partnerType: ConsultingPartnerType.Other,
  country: '',
  city: '',
  contactPerson: '',
  phone: '',
  email: '',
  website: '',
  address: '',
  commissionRate: null as number | null,
  notes: '',
  isActive: true,
})

/**
 * A filled convertedCaseId marks the lead as converted and blocks another conversion, whatever its
 * status says.
 */
export const leads = table({
  fullName: '',
  phone: '',
  email: '',
  source: ConsultingLeadSource.Other,
  status: ConsultingLeadStatus.New,
  caseTypeId: null as string | null,
  assignedStaffId: null as string | null,
  estimatedValue: null as number | null,
  nextFollowUpDate: null as string | null,
  notes: '',
  lostReason: '',
  convertedCaseId: null as string | null,
})

/**
 * Only planned meetings with a staffId take part in the check for double booking. Customer, case
 * and lead are optional links.
 */
export const meetings = table({
  title: '',
  startTime: '',
  endTime: '',
  status: ConsultingAppointmentStatus.Planned,
  customerId: null as string | null,
  caseId: null as string | null,
  leadId: null as string | null,
  staffId: null as string | null,
  meetingType: ConsultingMeetingType.Office,
  location: '',
  meetingUrl: '',
  notes: '',
})

/** Owners have no staff record, so their name comes from their user account. */
export function personName(service: Service, tenant: Tenant, id: string | null) {
  if (!id) return null
  const member = staff(tenant).find(id)
  const owner = users(service).find(id)
  // The staff record wins when an id is found in both places. An id found in neither gives null,
  // and callers choose their own fallback text.
  return member ? staffFullName(service, member) : owner ? fullName(owner) : null
}

export function customerName(tenant: Tenant, id: string | null) {
  const customer = customers(tenant).find(id ?? '')
  // A company name goes before the person's name; the || also skips an empty one.
  return customer ? customer.companyName || fullName(customer) : null
}

/**
 * The discount is an amount of money, not a percentage: 5,000 with a discount of 500 gives 4,500.
 */
export const netFee = ({ agreedFee, discountAmount }: Case) => sumMoney([agreedFee, -discountAmount])
export const isLira = ({ currency }: Case) => currency === 'TRY'

/**
 * Counts calendar days in Turkey, not spans of 24 hours: a stage entered late yesterday evening
 * counts one day this morning.
 */
export const daysInStage = ({ stageSince }: Case) => daysBetween(turkeyDayOf(stageSince), turkeyDayOf(new Date()))

export function isStageOverdue(tenant: Tenant, row: Case) {
  const sla = caseStages(tenant).find(row.stageId)?.slaDays ?? 0
  // The last allowed day isn't overdue: with a limit of 5, day 5 is still in time and day 6 is
  // late. Cases that aren't active are never overdue.
  return row.status === CaseStatus.Active && sla > 0 && daysInStage(row) > sla
}

/**
 * Compares the dates as text, which works while both are written year first. A document is still
 * valid on its expiry day.
 */
export const isExpired = ({ expiryDate }: CaseDocument) => expiryDate !== null && expiryDate < dayIn(0)
