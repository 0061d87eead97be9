/*
 * Serves the consulting cases: the list and the stage board, and opening, editing, moving,
 * closing, invoicing and deleting a case. A case stands in one stage of its case type, belongs to
 * a customer and points through `saleId` at a stock sale. Whether that sale is invoiced decides if
 * the fee may still change and if the case may be deleted. What is left to pay is worked out on
 * reading, from the net fee and the installments' payments. Loading the module also registers the
 * routes and a hook that guards customers against removal.
 */
import {
  CASE_OUTCOME_LABELS,
  CASE_STATUS_LABELS,
  CaseOutcome,
  ConsultingCaseStatus as CaseStatus,
  ConsultingPriority,
  ConsultingDocumentStatus as DocumentStatus,
  PRIORITY_LABELS,
} from '@/services/enums/consulting'
import { StockDocumentSourceType, StockDocumentStatus, StockDocumentType } from '@/services/enums/stock'
import { addLocalDays, daysBetween, toLocalIsoDate, turkeyDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { del, feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { customers, describeCustomers } from '../customers/customers'
import { bookDocument, reverseDocument, stockDocuments } from '../stock/stockBooking'
import { invoiceDocument } from '../trade/invoices'
import { viewCaseFile } from './caseFile'
import { installmentsOf, paidForCase } from './installments'
import {
  type Case,
  caseDocuments,
  caseNotes,
  caseStages,
  cases,
  caseTasks,
  caseTypes,
  customerName,
  daysInStage,
  documentTypes,
  fieldDefinitions,
  getCase,
  installments,
  isLira,
  isStageOverdue,
  leads,
  netFee,
  partners,
  partsOfCase,
  partsOfType,
  personName,
  refused,
  requireRecord,
  stageMoves,
} from './records'

/**
 * The case keeps no flag of its own. The answer comes from the linked sale, so cancelling the
 * invoice on the invoice side frees the fee again without a change to the case. A case whose sale
 * isn't found counts as not invoiced.
 */
export const isInvoiced = (tenant: Tenant, { saleId }: Case) =>
  stockDocuments(tenant).find(saleId ?? '')?.isInvoiced ?? false

/**
 * The list, the cards of the board and the view of a single case share this shape, so a change
 * here reaches all three. Names are looked up on each call, so a renamed stage or case type shows
 * at once.
 */
function summarizeCase({ service, tenant }: Pick<Call, 'service' | 'tenant'>, row: Case) {
  const documents = partsOfCase(caseDocuments(tenant).all, row.id)
  // The `status` taken here is the case's. The filter that counts approved documents has a
  // `status` of its own, the document's, which hides this one inside the callback.
  const { id, caseNo, title, customerId, deadlineDate, currency, status, priority } = row
  return {
    id,
    caseNo,
    title,
    caseTypeName: caseTypes(tenant).find(row.caseTypeId)?.name,
    customerId,
    customerName: customerName(tenant, customerId) ?? '',
    assignedStaffName: personName(service, tenant, row.assignedStaffId),
    currentStageName: caseStages(tenant).find(row.stageId)?.name,
    daysInStage: daysInStage(row),
    isStageOverdue: isStageOverdue(tenant, row),
    deadlineDate,
    documentTotal: documents.length,
    documentApproved: documents.filter(({ status }) => status === DocumentStatus.Approved).length,
    netFee: netFee(row),
    remainingAmount: remainingOf(tenant, row),
    currency,
    status,
    statusName: CASE_STATUS_LABELS[status],
    priority,
    priorityName: PRIORITY_LABELS[priority],
    isInvoiced: isInvoiced(tenant, row),
  }
}

/** A cancelled case without an invoice leaves nothing to pay. */
export const remainingOf = (tenant: Tenant, row: Case) =>
  row.status === CaseStatus.Cancelled && !isInvoiced(tenant, row)
    ? 0
    : sumMoney([netFee(row), -paidForCase(tenant, row)])

/**
 * Only an active case can be late. A deadline of today isn't late yet, because the comparison is
 * strict. ISO dates sort as text, so `<` is enough.
 */
const isLate = (tenant: Tenant, row: Case) =>
  row.status === CaseStatus.Active &&
  (isStageOverdue(tenant, row) || (row.deadlineDate !== null && row.deadlineDate < dayIn(0)))

/**
 * Rows get the customer's name before the selection, because the search looks at that field and
 * the case itself holds only the customer's id.
 */
function list(call: Call) {
  const { tenant, query } = call
  // `toReversed` makes a new array, so the order of the stored cases stays as it is. The cases
  // added last come first.
  const rows = cases(tenant).all.toReversed()
  const found = selectRows(
    rows.map(row => ({ ...row, customerName: customerName(tenant, row.customerId) })),
    query,
    {
      search: ['caseNo', 'title', 'customerName'],
      filters: { overdueOnly: row => isLate(tenant, row) },
    },
  )
  const page = pageOf(found, query)
  // Summaries are built after paging. Each one goes through documents and installments, which
  // would be wasted work for rows outside the page.
  return { ...page, items: page.items.map(row => summarizeCase(call, row)) }
}

/** The most cards that a column of the board gets. */
const MOST_CARDS = 20

/**
 * Shows one case type in one status, Active unless the query names another. Without a staff id,
 * the cases of all staff count. A stage without cases still gets its column, with a count of 0.
 */
function board(call: Call) {
  const { tenant, query } = call
  const caseTypeId = query.get('caseTypeId') ?? ''
  const status = Number(query.get('status') ?? CaseStatus.Active)
  const staffId = query.get('assignedStaffId')
  const wanted = cases(tenant).all.filter(
    row => row.caseTypeId === caseTypeId && row.status === status && (!staffId || row.assignedStaffId === staffId),
  )
  const columns = partsOfType(caseStages(tenant).all, caseTypeId).map(
    ({ id: stageId, name: stageName, color, slaDays }) => {
      // Count and sum cover the whole stage, and only the cards are cut. With 25 cases,
      // `totalCount` is 25 and 20 cards are sent. The sum takes lira cases alone, since amounts in
      // different currencies can't be added up.
      const inStage = wanted.filter(row => row.stageId === stageId)
      return {
        stageId,
        stageName,
        color,
        slaDays,
        totalCount: inStage.length,
        totalAmount: sumMoney(inStage.filter(isLira).map(netFee)),
        cases: inStage.slice(0, MOST_CARDS).map(row => summarizeCase(call, row)),
      }
    },
  )
  return { columns }
}

/**
 * Hands the same details back, so that callers can check them in the middle of an expression. A
 * discount equal to the fee passes, and a larger one is refused. The defaults replace undefined
 * but not null, so both callers turn an empty fee into a number first.
 */
function checked({ service, tenant }: Pick<Call, 'service' | 'tenant'>, details: Partial<Case>) {
  const { agreedFee = 0, discountAmount = 0, assignedStaffId = null, partnerId } = details
  if (agreedFee < 0 || discountAmount < 0 || discountAmount > agreedFee) throw refused('VALIDATION_ERROR')
  if (assignedStaffId) requireRecord(personName(service, tenant, assignedStaffId), 'STAFF_NOT_FOUND')
  if (partnerId) requireRecord(partners(tenant).find(partnerId), 'PARTNER_NOT_FOUND')
  return details
}

/**
 * Creating and editing read the same form fields. Case type and customer aren't among them, so an
 * edit can't change either. An empty fee stays null here, because the callers treat it
 * differently: a new case takes the type's default and an edit takes 0.
 */
export const readCase = (body: Fields) => ({
  title: body.text('title', ''),
  description: body.text('description', ''),
  assignedStaffId: body.textOrNull('assignedStaffId'),
  partnerId: body.textOrNull('partnerId'),
  startDate: body.textOrNull('startDate'),
  targetDate: body.textOrNull('targetDate'),
  deadlineDate: body.textOrNull('deadlineDate'),
  agreedFee: body.numberOrNull('agreedFee'),
  discountAmount: body.number('discountAmount', 0),
  priority: body.number('priority', ConsultingPriority.Normal),
})

/**
 * A fee of null or none at all means the case type's default, while 0 is a real fee and is kept.
 */
interface Opening extends Omit<Partial<Case>, 'agreedFee'> {
  caseTypeId: string
  customerId: string
  agreedFee?: number | null
}

/** A case type with its first stage. Refused when either is missing. */
export function typeWithFirstStage(tenant: Tenant, caseTypeId: string) {
  const type = requireRecord(caseTypes(tenant).find(caseTypeId), 'CASE_TYPE_NOT_FOUND')
  const start = partsOfType(caseStages(tenant).all, type.id).find(({ isInitial }) => isInitial)
  return { type, start: requireRecord(start, 'NO_INITIAL_STAGE') }
}

/** Fields that the form left empty get the type's values. The list of required documents comes from the type, too. */
export function openCase(place: Pick<Call, 'service' | 'tenant'>, { agreedFee, ...details }: Opening) {
  const { tenant } = place
  // Every check, including the one in `checked`, runs before the first `add`, so a refused opening
  // leaves no half-made case behind.
  const { type, start } = typeWithFirstStage(tenant, details.caseTypeId)
  requireRecord(customers(tenant).find(details.customerId), 'CUSTOMER_NOT_FOUND')
  // A caller may pass an earlier time. The start date, the year in the case number, the start of
  // the first stage and the first entry of the history all follow from this one value.
  const openedAt = details.openedAt ?? new Date().toISOString()
  const startDate = details.startDate ?? toLocalIsoDate(new Date(openedAt))
  // No duration, or 0, gives no target date. A start on 2026-01-31 with 30 days gives 2026-03-02.
  // The `T00:00` makes the text local midnight; a bare date would be read as UTC and could fall on
  // the day before.
  const { defaultDurationDays: days } = type
  // The checked details are spread first, so the values below win over anything the caller sent
  // under the same names. The number is padded to four digits: 7 in 2026 gives DNS-2026-0007, and
  // a longer number is kept whole.
  const opened = cases(tenant).add({
    ...checked(place, { ...details, agreedFee: agreedFee ?? type.defaultFee ?? 0 }),
    caseNo: `DNS-${openedAt.slice(0, 4)}-${String(cases(tenant).nextNumber).padStart(4, '0')}`,
    title: details.title || type.name,
    currency: type.currency,
    openedAt,
    startDate,
    targetDate:
      details.targetDate ?? (days ? toLocalIsoDate(addLocalDays(new Date(`${startDate}T00:00`), days)) : null),
    stageId: start.id,
    stageSince: openedAt,
  })
  // The case gets document rows of its own with a copied name and order, and no link to the type's
  // entry. Inactive document types are skipped.
  for (const { name, isRequired, sortOrder } of partsOfType(documentTypes(tenant).all, type.id).filter(
    one => one.isActive,
  ))
    caseDocuments(tenant).add({ caseId: opened.id, name, isRequired, sortOrder })
  // The history begins with the opening itself, which has a target stage but none that it came
  // from.
  stageMoves(tenant).add({ caseId: opened.id, toStageName: start.name, changedAt: openedAt })
  return opened
}

export function moveCase(
  tenant: Tenant,
  id: string,
  stageId: string,
  { changedAt = new Date().toISOString(), ...details }: { changedBy: string; note?: string; changedAt?: string },
) {
  const row = getCase(tenant, id)
  const stage = requireRecord(caseStages(tenant).find(stageId), 'STAGE_NOT_FOUND')
  // A closed case has to be reopened before it can move again.
  if (row.status !== CaseStatus.Active) throw refused('CASE_NOT_ACTIVE')
  if (stage.caseTypeId !== row.caseTypeId) throw refused('STAGE_TYPE_MISMATCH')
  // The move is recorded before the case changes, because the old stage's name and the days spent
  // in it are read from the case. Calendar days count, not full 24 hours: arriving just before
  // midnight and leaving just after it makes one day.
  stageMoves(tenant).add({
    caseId: id,
    fromStageName: caseStages(tenant).find(row.stageId)?.name ?? null,
    toStageName: stage.name,
    daysInPreviousStage: daysBetween(turkeyDayOf(row.stageSince), turkeyDayOf(changedAt)),
    changedAt,
    ...details,
  })
  // The time of the move becomes the new starting point, so the next move counts on from where
  // this one ended.
  Object.assign(row, { stageId, stageSince: changedAt })
}

export function closeCase(
  tenant: Tenant,
  id: string,
  {
    closedAt = new Date().toISOString(),
    ...result
  }: Pick<Case, 'status' | 'outcome' | 'outcomeNote'> & { closedAt?: string | null },
) {
  const row = getCase(tenant, id)
  // Checked before the status, so that a second closing gets the more exact answer. The next check
  // then stops a case that isn't active but has no closing time.
  if (row.closedAt) throw refused('CASE_ALREADY_CLOSED')
  if (row.status !== CaseStatus.Active) throw refused('CASE_NOT_ACTIVE')
  return Object.assign(row, { ...result, closedAt })
}

/** Books a sale of the work, and an invoice for it. Earlier payments count as advances. */
function invoiceCase({ tenant, body }: Call, id: string) {
  const row = getCase(tenant, id)
  const { caseNo, customerId } = row
  if (isInvoiced(tenant, row)) throw refused('ALREADY_INVOICED')
  if (!isLira(row)) throw refused('VALIDATION_ERROR')
  // A fee that the discount uses up, or a case for free, has nothing to bill.
  if (netFee(row) <= 0) throw refused('INVALID_AMOUNT')
  const invoiceDate = body.text('invoiceDate')
  const description = body.text('description', '') || `Danışmanlık dosyası: ${caseNo}`
  // A cancelled invoice leaves its sale behind. The sale is used again unless the fee has changed.
  const held = stockDocuments(tenant).find(row.saleId ?? '')
  // With quantity 1 and no VAT, the sale's total can be compared with the net fee directly. If the
  // fee went from 1000 to 1200 after the invoice was cancelled, the sale of 1000 is reversed and a
  // new one is booked. With the fee still at 1000, the old sale is invoiced again. The status
  // below must be read after this step.
  if (held && held.totalAmount !== netFee(row)) reverseDocument(tenant, held)
  const sale =
    held?.status === StockDocumentStatus.Confirmed
      ? held
      : bookDocument(tenant, {
          documentType: StockDocumentType.Sale,
          // Keeps the stock screen from cancelling a sale that the case still counts as billed.
          sourceType: StockDocumentSourceType.Order,
          documentDate: invoiceDate,
          referenceNo: caseNo,
          description,
          customerId,
          lines: [{ productId: '', productName: row.title, quantity: 1, unitPrice: netFee(row), vatRate: 0 }],
        })
  // The case has to point at the sale that gets the invoice, since `isInvoiced` looks there.
  row.saleId = sale.id
  invoiceDocument(tenant, sale, { invoiceDate, dueDate: body.textOrNull('dueDate'), description })
}

function saveFields({ tenant, body }: Call, id: string) {
  const row = getCase(tenant, id)
  const definitions = partsOfType(fieldDefinitions(tenant).all, row.caseTypeId)
  const sent = body.items('values').map(value => [value.text('fieldDefinitionId'), value.text('value', '')] as const)
  // One unknown field refuses the whole request, also when the field belongs to another case type.
  if (sent.some(([field]) => !definitions.some(known => known.id === field)))
    throw refused('FIELD_DEFINITION_NOT_FOUND')
  // Fields that weren't sent keep their stored value, so a form may send only a part. If a field
  // is sent twice, the last value wins.
  const values = { ...row.values, ...Object.fromEntries(sent) }
  // Runs on the merged values, so a required field may have been filled earlier. Spaces alone
  // count as empty, and inactive fields aren't demanded. Nothing is stored until this has passed.
  if (definitions.some(field => field.isActive && field.isRequired && !values[field.id]?.trim()))
    throw refused('REQUIRED_FIELD_MISSING')
  row.values = values
}

function removeCase(tenant: Tenant, id: string) {
  const row = getCase(tenant, id)
  // Payments that were taken back no longer count in `paidAmount`, so they don't block the
  // deletion.
  if (isInvoiced(tenant, row) || installmentsOf(tenant, id).some(({ paidAmount }) => paidAmount > 0))
    throw refused('CASE_IN_USE')
  // The parts have to go with the case: the lists of documents and installments look up the case
  // of each row they show.
  for (const parts of [caseDocuments, installments, caseNotes, caseTasks, stageMoves])
    for (const part of partsOfCase<{ id: string; caseId: string }>(parts(tenant).all, id)) parts(tenant).remove(part.id)
  // A lead whose case is deleted can be converted again.
  for (const lead of leads(tenant).all) if (lead.convertedCaseId === id) lead.convertedCaseId = null
  cases(tenant).remove(id)
}

// The appointments' form lists the cases, too.
feature({ module: ['consulting_cases', 'consulting_appointments'], routes: get('/consulting/cases', list) })

feature({
  module: 'consulting_cases',
  routes: [
    get('/consulting/cases/board', board),
    get('/consulting/cases/:id', (call, id) => {
      // The case file is spread last, so its fields win over those of the summary.
      const row = cases(call.tenant).get(id)
      return { ...summarizeCase(call, row), outcomeName: CASE_OUTCOME_LABELS[row.outcome], ...viewCaseFile(call, row) }
    }),
    post('/consulting/cases', call => {
      const { body } = call
      const [caseTypeId, customerId] = [body.text('caseTypeId'), body.text('customerId')]
      return { id: openCase(call, { ...readCase(body), caseTypeId, customerId }).id }
    }),
    put('/consulting/cases/:id', (call, id) => {
      const row = getCase(call.tenant, id)
      const sent = readCase(call.body)
      // An empty fee means 0 here, not the type's default as on opening. The check below compares
      // net fees, so other details of an invoiced case can still be edited.
      const changed = checked(call, { ...sent, agreedFee: sent.agreedFee ?? 0 })
      // The customer owes the invoice's amount, so the fee must not change any more.
      if (isInvoiced(call.tenant, row) && netFee({ ...row, ...changed }) !== netFee(row))
        throw refused('ALREADY_INVOICED')
      Object.assign(row, changed)
    }),
    put('/consulting/cases/:id/stage', ({ tenant, user, body }, id) =>
      moveCase(tenant, id, body.text('stageId'), { changedBy: fullName(user), note: body.text('note', '') }),
    ),
    put('/consulting/cases/:id/fields', saveFields),
  ],
})

// These steps are for the owner only. A consultant who may read and edit cases gets a 403 here.
feature({
  for: ['SalonOwner'],
  routes: [
    put('/consulting/cases/:id/close', ({ tenant, body }, id) => {
      const [status, outcome] = [body.number('status'), body.number('outcome')]
      closeCase(tenant, id, { status, outcome, outcomeNote: body.text('outcomeNote', '') })
    }),
    put('/consulting/cases/:id/reopen', ({ tenant }, id) => {
      // The closing time has to be cleared with the status, because `closeCase` refuses a case
      // that has one. Stage and `stageSince` stay, so the next move counts the closed days as days
      // in the stage.
      const opened = { status: CaseStatus.Active, outcome: CaseOutcome.Undetermined, outcomeNote: '', closedAt: null }
      Object.assign(getCase(tenant, id), opened)
    }),
    post('/consulting/cases/:id/create-invoice', invoiceCase),
    del('/consulting/cases/:id', ({ tenant }, id) => removeCase(tenant, id)),
  ],
})

describeCustomers({
  figures: () => ({}),
  beforeRemove(tenant, customerId) {
    // A case in any status blocks the removal, since cases look up their customer by id.
    if (cases(tenant).all.some(row => row.customerId === customerId)) throw refused('CASE_IN_USE')
  },
})
