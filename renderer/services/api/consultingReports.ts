/*
 * Fetches figures about consulting cases that the server has already calculated: a dashboard and
 * four reports. Nothing is added up or converted here. Report queries call `consultingReportsApi`,
 * and their keys consist of a common first element, the report's name and its parameter, so
 * invalidating ['consulting-report'] reaches all of them but not the dashboard.
 */
import { queryOptions } from '@tanstack/react-query'
import type { DayRange } from '@/utils/days'
import type { ConsultingPriority } from '../enums/consulting'
import { get, getList, unwrapped } from '../http/calls'
import type { CaseStage } from './consultingSetup'

/** All amounts in this file are in lira. */
export interface ConsultingDashboard {
  /**
   * Optional like the lists below, so a screen must be able to draw the dashboard without it.
   */
  cards?: {
    activeCaseCount: number
    openedThisMonthCount: number
    closedThisMonthCount: number
    pendingDocumentCount: number
    overduePaymentCount: number
    overduePaymentAmount: number
    collectedThisMonth: number
    todayAppointmentCount: number
  }
  upcomingDeadlines?: UpcomingDeadline[]
  stageDistribution?: StageShare[]
  recentActivities?: CaseActivity[]
}

export interface UpcomingDeadline {
  caseId: string
  caseNo: string
  title: string
  customerName: string
  currentStageName?: string | null
  assignedStaffName?: string | null
  deadlineDate: string
  /** Below 0 once the deadline has passed. */
  daysRemaining: number
  priority: ConsultingPriority
}

/**
 * Used by the dashboard and the pipeline report. An average of 6 days exceeds an `slaDays` of 5,
 * but null or 0 means no limit and must be excluded before comparing.
 */
export interface StageShare extends Pick<CaseStage, 'color' | 'isSuccessStage' | 'slaDays'> {
  stageId: string
  stageName: string
  caseTypeName?: string | null
  caseCount: number
  totalAmount: number
  averageDaysInStage?: number
}

/**
 * Has no id of its own, so a rendered list must build its keys from several fields; one case can
 * occur repeatedly.
 */
export interface CaseActivity {
  type: string
  typeName: string
  occurredAt: string
  caseId: string
  caseNo: string
  caseTitle: string
  description: string
  actorName?: string | null
}

export interface ConsultingSummaryReport {
  startDate: string
  endDate: string
  openedCaseCount: number
  activeCaseCount: number
  completedCaseCount: number
  cancelledCaseCount: number
  approvedCount: number
  rejectedCount: number
  /** Percent, as is `rejectionRate`. */
  approvalRate: number
  rejectionRate: number
  totalAgreedFee: number
  collectedAmount: number
  remainingAmount: number
  overduePaymentCount: number
  overduePaymentAmount: number
  missingDocumentCount: number
  expiringDocumentCount: number
  upcomingDeadlineCount: number
}

export interface StaffPerformanceEntry {
  /** Null for the cases without an assigned employee. */
  staffId?: string | null
  /**
   * Required even where `staffId` is null, so rows can be labelled by it without a fallback.
   */
  staffName: string
  totalCases: number
  activeCases: number
  closedCases: number
  approvedCases: number
  rejectedCases: number
  totalAgreedFee: number
  collectedAmount: number
}

export interface RevenueReport {
  totalCollected: number
  totalAgreedFee: number
  totalOpenedCaseCount: number
  /**
   * Entries state their month, so find one by `month` and not by its position. The year is
   * missing; it is the one that was requested.
   */
  months?: { month: number; collectedAmount: number; openedCaseCount: number; agreedFee: number }[]
}

const REPORTS = '/consulting/reports'

export const consultingReportsApi = {
  getSummary: (period: DayRange) => get<ConsultingSummaryReport>(`${REPORTS}/summary`, period),
  getPipeline: (caseTypeId?: string) =>
    get<{ totalCaseCount: number; stages?: StageShare[] }>(`${REPORTS}/pipeline`, { caseTypeId }),
  getStaffPerformance: (period: DayRange) => getList<StaffPerformanceEntry>(`${REPORTS}/staff-performance`, period),
  getRevenue: (year: number) => get<RevenueReport>(`${REPORTS}/revenue`, { year }),
}

export const consultingDashboardQuery = () =>
  queryOptions({
    queryKey: ['consulting-dashboard'],
    queryFn: () => unwrapped(get<ConsultingDashboard>('/consulting/dashboard')),
    meta: { shows: ['cases', 'money'] },
  })

/**
 * Holds a whole options fragment, not just the meta value, so that an option added here applies to
 * the four reports that spread it.
 */
const REPORT = { meta: { shows: ['cases', 'money'] } } as const

/**
 * Ranges with equal contents share a cache entry, even if they are different objects.
 */
export const summaryReportQuery = (period: DayRange) =>
  queryOptions({
    queryKey: ['consulting-report', 'summary', period],
    queryFn: () => consultingReportsApi.getSummary(period),
    ...REPORT,
  })

/**
 * Without a case type the key ends in undefined, which is a valid cache entry of its own, separate
 * from those of the types.
 */
export const pipelineReportQuery = (caseTypeId?: string) =>
  queryOptions({
    queryKey: ['consulting-report', 'pipeline', caseTypeId],
    queryFn: () => consultingReportsApi.getPipeline(caseTypeId),
    ...REPORT,
  })

export const staffPerformanceQuery = (period: DayRange) =>
  queryOptions({
    queryKey: ['consulting-report', 'staff', period],
    queryFn: () => consultingReportsApi.getStaffPerformance(period),
    ...REPORT,
  })

/**
 * Each year is cached separately, so going back to a year can show its figures at once.
 */
export const revenueReportQuery = (year: number) =>
  queryOptions({
    queryKey: ['consulting-report', 'revenue', year],
    queryFn: () => consultingReportsApi.getRevenue(year),
    ...REPORT,
  })
