/*
 * Works out the dashboard and the reports from the stored cases, payments, documents and meetings;
 * nothing is saved or cached here. A request is turned into a period of Turkish calendar days,
 * isWithin picks the rows, and helpers such as sumFees, collected and overdue do the sums.
 * Dashboard and summary share these helpers, so their figures follow the same rules. Fee totals
 * cover lira cases only, while case counts cover every currency.
 */
import {
  CaseOutcome,
  ConsultingCaseStatus as CaseStatus,
  ConsultingDocumentStatus as DocumentStatus,
  NOTE_TYPE_LABELS,
} from '@/services/enums/consulting'
import { daysBetween, turkeyDayOf } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import { sumMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { feature, get } from '../../feature'
import type { Tenant } from '../../people'
import { remainingOf } from './cases'
import { collectionsOf, listedInstallments } from './installments'
import {
  type Case,
  caseDocuments,
  caseNotes,
  caseStages,
  cases,
  caseTypes,
  customerName,
  daysInStage,
  installments,
  isExpired,
  isLira,
  meetings,
  netFee,
  partsOfType,
  personName,
  stageMoves,
} from './records'

/** Days by the calendar in Turkey, both included. */
interface Period {
  /**
   * Both ends are year-first text that is compared as text, so an end needn't be a real date.
   */
  from: string
  to: string
}
const isWithin = ({ from, to }: Period, moment: string | null) => {
  // A missing moment becomes an empty day, which the next line rejects. Without that test, a case
  // that was never closed would fall into a period with an open start.
  const day = moment ? turkeyDayOf(moment) : ''
  return day !== '' && day >= from && day <= to
}

/**
 * Amounts in other currencies are dropped, not converted.
 */
const sumFees = (rows: Case[], fee: (row: Case) => number) => sumMoney(rows.filter(isLira).map(fee))
const agreedFee = (row: Case) => row.agreedFee

/** Money that tills and banks received for the cases, counted on the day of the payment. */
function collected(tenant: Tenant, period: Period, of?: Case[]) {
  // Without a list of cases the payments of all of them count. An empty list is different: it
  // gives an empty set, and so a sum of 0.
  const ids = of && new Set(of.map(({ id }) => id))
  const rows = installments(tenant).all.filter(({ caseId }) => !ids || ids.has(caseId))
  const payments = rows.flatMap(row => collectionsOf(tenant, row))
  return sumMoney(payments.filter(one => isWithin(period, one.transactionDate)).map(({ amount }) => amount))
}

const overdue = (tenant: Tenant) => {
  // The count includes late installments in every currency but the amount only those in lira, so
  // the count can be above zero while the amount is 0.
  const late = listedInstallments(tenant).filter(({ isOverdue }) => isOverdue)
  return {
    overduePaymentCount: late.length,
    overduePaymentAmount: sumMoney(
      late.filter(({ currency }) => currency === 'TRY').map(({ remainingAmount }) => remainingAmount),
    ),
  }
}

const isActive = ({ status }: Case) => status === CaseStatus.Active
/**
 * An outcome that is already entered on an open case doesn't count until the case is closed.
 */
const hasOutcome = (outcome: CaseOutcome) => (row: Case) => row.closedAt !== null && row.outcome === outcome
const isApproved = hasOutcome(CaseOutcome.Approved)
const isRejected = hasOutcome(CaseOutcome.Rejected)

/** Documents of active cases only: a closed case needs no more documents. */
const awaitedDocuments = (tenant: Tenant) =>
  caseDocuments(tenant).all.filter(({ caseId }) => isActive(cases(tenant).get(caseId)))

function deadlines({ service, tenant }: Call) {
  return cases(tenant)
    .all.filter(isActive)
    .flatMap(row => {
      const { id: caseId, caseNo, title, deadlineDate, priority } = row
      // A case without a deadline is treated as infinitely far off, which gives the number a value
      // for each case before the filter below.
      const daysRemaining = deadlineDate ? daysBetween(dayIn(0), deadlineDate) : Number.POSITIVE_INFINITY
      // There is no lower limit: a deadline missed 3 days ago gives -3, stays in the list and is
      // sorted to the top.
      if (!deadlineDate || daysRemaining > 30) return []
      return {
        caseId,
        caseNo,
        title,
        deadlineDate,
        daysRemaining,
        priority,
        customerName: customerName(tenant, row.customerId) ?? '',
        currentStageName: caseStages(tenant).find(row.stageId)?.name,
        assignedStaffName: personName(service, tenant, row.assignedStaffId),
      }
    })
    .sort((a, b) => a.daysRemaining - b.daysRemaining)
}

function pipeline(tenant: Tenant, caseTypeId?: string | null) {
  // Without a type id the stages of all types are returned, including those of inactive types.
  const types = caseTypes(tenant).all.filter(({ id }) => !caseTypeId || id === caseTypeId)
  return types.flatMap(type =>
    partsOfType(caseStages(tenant).all, type.id).map(stage => {
      // Closed cases keep their stageId, so the status has to be tested as well or they would pile
      // up in their last stage.
      const waiting = cases(tenant).all.filter(row => isActive(row) && row.stageId === stage.id)
      // The sum for the average: cases with 4 and 7 days give 11, shown as 5.5. A stage without
      // cases gets 0 instead of a division by zero.
      const days = waiting.reduce((sum, row) => sum + daysInStage(row), 0)
      return {
        stageId: stage.id,
        stageName: stage.name,
        color: stage.color,
        caseTypeName: type.name,
        isSuccessStage: stage.isSuccessStage,
        slaDays: stage.slaDays,
        caseCount: waiting.length,
        totalAmount: sumFees(waiting, netFee),
        averageDaysInStage: waiting.length > 0 ? roundTo(days / waiting.length, 1) : 0,
      }
    }),
  )
}

const MOST_ACTIVITIES = 15

function activities({ service, tenant }: Call) {
  const events = [
    ...stageMoves(tenant).all.map(({ caseId, fromStageName, toStageName, changedAt, changedBy }) => ({
      caseId,
      type: 'stage',
      typeName: 'Aşama',
      occurredAt: changedAt,
      description: fromStageName ? `${fromStageName} → ${toStageName}` : toStageName,
      actorName: changedBy,
    })),
    ...caseNotes(tenant).all.map(({ caseId, interactionType, interactionDate, content, staffId }) => ({
      caseId,
      type: 'note',
      typeName: NOTE_TYPE_LABELS[interactionType],
      occurredAt: interactionDate,
      description: content,
      actorName: personName(service, tenant, staffId),
    })),
  ]
  // Stage moves and notes come from separate tables, so they are merged and sorted before the cut;
  // cutting each table first could drop newer events. The case is looked up only for the events
  // that remain.
  return events
    .sort((a, b) => b.occurredAt.localeCompare(a.occurredAt))
    .slice(0, MOST_ACTIVITIES)
    .map(event => {
      const { caseNo, title: caseTitle } = cases(tenant).get(event.caseId)
      return { ...event, caseNo, caseTitle }
    })
}

function dashboard(call: Call) {
  const { tenant } = call
  const today = turkeyDayOf(new Date())
  // Runs from the first of the month to today: on the 18th it covers 18 days. The month changes at
  // midnight in Turkey, not in UTC.
  const month = { from: `${today.slice(0, 7)}-01`, to: today }
  const { all } = cases(tenant)
  // A rejected document has to be handed in again, so it is pending here. The summary report
  // counts only the missing ones.
  const isOpenDocument = ({ status }: { status: DocumentStatus }) =>
    status === DocumentStatus.Missing || status === DocumentStatus.Rejected
  return {
    cards: {
      activeCaseCount: all.filter(isActive).length,
      openedThisMonthCount: all.filter(({ openedAt }) => isWithin(month, openedAt)).length,
      closedThisMonthCount: all.filter(({ closedAt }) => isWithin(month, closedAt)).length,
      pendingDocumentCount: awaitedDocuments(tenant).filter(isOpenDocument).length,
      ...overdue(tenant),
      collectedThisMonth: collected(tenant, month),
      todayAppointmentCount: meetings(tenant).all.filter(({ startTime }) => turkeyDayOf(startTime) === today).length,
    },
    upcomingDeadlines: deadlines(call),
    stageDistribution: pipeline(tenant).filter(({ caseCount }) => caseCount > 0),
    recentActivities: activities(call),
  }
}

/**
 * A missing start becomes an empty string, which sorts before every day, and a missing end becomes
 * "9999", which sorts after the days of any four-digit year before it. The period is then open on
 * that side.
 */
const periodOf = ({ query }: Call): Period => ({
  from: query.get('startDate') ?? '',
  to: query.get('endDate') || '9999',
})

function summary(call: Call) {
  const { tenant } = call
  const period = periodOf(call)
  // The case figures follow the day of opening, so a case opened in the period counts with its
  // present status and outcome, even if it was closed later.
  const opened = cases(tenant).all.filter(({ openedAt }) => isWithin(period, openedAt))
  const approvedCount = opened.filter(isApproved).length
  const rejectedCount = opened.filter(isRejected).length
  // A share of the decided cases only: 2 approved and 1 rejected give 66.7 and 33.3, however many
  // are undecided. With none decided, the divisor of 1 gives 0 instead of NaN.
  const rate = (count: number) => roundTo((count / Math.max(1, approvedCount + rejectedCount)) * 100, 1)
  const count = (status: CaseStatus) => opened.filter(row => row.status === status).length
  // The document figures show the state of today and ignore the period. A document that expires
  // today or up to 30 days from now counts as expiring.
  const documents = awaitedDocuments(tenant)
  return {
    startDate: period.from,
    endDate: period.to,
    openedCaseCount: opened.length,
    activeCaseCount: count(CaseStatus.Active),
    completedCaseCount: count(CaseStatus.Completed),
    cancelledCaseCount: count(CaseStatus.Cancelled),
    approvedCount,
    rejectedCount,
    approvalRate: rate(approvedCount),
    rejectionRate: rate(rejectedCount),
    totalAgreedFee: sumFees(opened, agreedFee),
    collectedAmount: collected(tenant, period),
    remainingAmount: sumFees(opened, row => remainingOf(tenant, row)),
    ...overdue(tenant),
    missingDocumentCount: documents.filter(({ status }) => status === DocumentStatus.Missing).length,
    expiringDocumentCount: documents.filter(
      document => document.expiryDate && !isExpired(document) && document.expiryDate <= dayIn(30),
    ).length,
    upcomingDeadlineCount: deadlines(call).filter(({ daysRemaining }) => daysRemaining >= 0).length,
  }
}

/** Stands for the employee in the group of cases without one. */
const NOBODY = 'nobody'

function staffPerformance(call: Call) {
  const { service, tenant } = call
  const period = periodOf(call)
  const opened = cases(tenant).all.filter(({ openedAt }) => isWithin(period, openedAt))
  // Groups need a key, so cases without an employee share NOBODY, which becomes null again in the
  // result. No person is found under it, so the name falls back to the text for unassigned.
  return [...groupBy(opened, ({ assignedStaffId }) => assignedStaffId ?? NOBODY)]
    .map(([staffId, own]) => ({
      staffId: staffId === NOBODY ? null : staffId,
      staffName: personName(service, tenant, staffId) ?? 'Atanmamış',
      totalCases: own.length,
      activeCases: own.filter(isActive).length,
      closedCases: own.filter(({ closedAt }) => closedAt).length,
      approvedCases: own.filter(isApproved).length,
      rejectedCases: own.filter(isRejected).length,
      totalAgreedFee: sumFees(own, agreedFee),
      collectedAmount: collected(tenant, period, own),
    }))
    .sort((a, b) => b.totalCases - a.totalCases)
}

function revenue({ tenant, query }: Call) {
  const year = query.get('year') ?? ''
  const months = Array.from({ length: 12 }, (_, index) => {
    const month = index + 1
    const prefix = `${year}-${String(month).padStart(2, '0')}`
    // The 31st serves for every month because days are compared as text: "02-31" sorts after
    // "02-28" and before "03-01".
    const period = { from: `${prefix}-01`, to: `${prefix}-31` }
    // Fees count in the month in which the case was opened, payments in the month in which they
    // were made. A case opened in January and paid in March appears in both.
    const opened = cases(tenant).all.filter(({ openedAt }) => isWithin(period, openedAt))
    return {
      month,
      collectedAmount: collected(tenant, period),
      openedCaseCount: opened.length,
      agreedFee: sumFees(opened, agreedFee),
    }
  })
  return {
    totalCollected: sumMoney(months.map(({ collectedAmount }) => collectedAmount)),
    totalAgreedFee: sumMoney(months.map(month => month.agreedFee)),
    totalOpenedCaseCount: months.reduce((sum, { openedCaseCount }) => sum + openedCaseCount, 0),
    months,
  }
}

feature({ module: ['consulting_dashboard', 'consulting_cases'], routes: get('/consulting/dashboard', dashboard) })

feature({
  module: 'consulting_reports',
  routes: [
    get('/consulting/reports/summary', summary),
    get('/consulting/reports/pipeline', ({ tenant, query }) => {
      // The total is the sum over the stages shown, so it covers active cases only and follows the
      // chosen type.
      const stages = pipeline(tenant, query.get('caseTypeId'))
      return { totalCaseCount: stages.reduce((sum, { caseCount }) => sum + caseCount, 0), stages }
    }),
    get('/consulting/reports/staff-performance', staffPerformance),
    get('/consulting/reports/revenue', revenue),
  ],
})
