/*
 * Ties the customer report together, with the address as the store of its filters, page and open
 * profile. Each render reads the state from the query string, turns it into a range of days and
 * uses two separate queries, one for figures and channels and one for the list. The filters and
 * the list report changes through one callback that writes a new address, and this leads to the
 * next render and its requests.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { TriangleAlert } from 'lucide-react'
import { useSearchParams } from 'react-router'
import { type AppliedWindow, customerListQuery, customerSummaryQuery } from '@/services/api/courierReports'
import { PageHeader } from '@/ui/PageHeader'
import { useToday } from '@/ui/useToday'
import { type DayRange, formatIsoDateDotted } from '@/utils/days'
import { appliedDay } from '../reports/appliedWindow'
import { ChannelQualityPanel } from './ChannelQualityPanel'
import { CustomerFigures } from './CustomerFigures'
import { CustomerFilters } from './CustomerFilters'
import { CustomerList } from './CustomerList'
import { CustomerProfile } from './CustomerProfile'
import { ReportErrorBox } from './ReportErrorBox'
import {
  atRiskPeriodHint,
  listParams,
  type ReportState,
  rangeAdjustment,
  readReportUrl,
  reportRange,
  summaryParams,
  writeReportUrl,
} from './reportUrl'

const PROFILE = 'profileOrderId'

/** Customers of package orders: who is new, comes back or stays away, and how well each channel identifies them. */
export default function CourierCustomersPage() {
  const [query, setQuery] = useSearchParams()
  const state = readReportUrl(query)
  const range = reportRange(state, useToday())
  // With keepPreviousData the last answer stays on screen when the parameters change, so the page
  // does not fall back to its loading state at each filter. Such an answer is marked by
  // isPlaceholderData.
  const summary = useQuery({ ...customerSummaryQuery(summaryParams(state, range)), placeholderData: keepPreviousData })
  const list = useQuery({ ...customerListQuery(listParams(state, range)), placeholderData: keepPreviousData })
  // Page 1 stands before the spread, so a new filter goes back to the first page, while { page: 3
  // } from the pager overrides it. Replacing the history entry keeps the back button from stepping
  // through each filter and search.
  const change = (changed: Partial<ReportState>) =>
    setQuery(writeReportUrl(query, { page: 1, ...changed }), { replace: true })
  const profileOrderId = query.get(PROFILE)
  // Copies the whole query first, so that the filters survive opening and closing a profile.
  // Unlike change, it adds a history entry, so the back button closes a profile that was just
  // opened.
  const openProfile = (orderId: string | null) => {
    const next = new URLSearchParams(query)
    if (orderId) next.set(PROFILE, orderId)
    else next.delete(PROFILE)
    setQuery(next)
  }
  // Either answer can tell which days were applied. The list stands in while the summary has no
  // data.
  const answer = summary.data ?? list.data
  // Must ask the same query that answer was taken from. A fresh list says nothing about the age of
  // a summary that is still a placeholder.
  const isAnswerCurrent = !(summary.data ? summary : list).isPlaceholderData
  const figures = summary.data?.summary
  return (
    <>
      <PageHeader
        title="Müşteri Analizi"
        subtitle="Paket siparişlerinizden gelen müşterileriniz: kim tekrar geliyor, kim uzun süredir yok?"
      />
      <CustomerFilters
        state={state}
        range={range}
        isUpdating={(summary.isFetching && summary.data !== undefined) || (list.isFetching && list.data !== undefined)}
        onChange={change}
      />
      {answer && <AppliedRange answer={answer} asked={isAnswerCurrent ? range : null} />}
      {summary.isError && !summary.data && !list.isError && (
        <div className="mb-4">
          <ReportErrorBox error={summary.error} part="summary" onRetry={() => summary.refetch()} />
        </div>
      )}
      {figures && <CustomerFigures figures={figures} />}
      <CustomerList
        state={state}
        figures={figures}
        list={list}
        atRiskHint={atRiskPeriodHint(range)}
        onChange={change}
        onRetry={() => {
          // The retry in the list covers both requests, because the separate error box of the
          // summary is not drawn while the list is in error.
          summary.refetch()
          list.refetch()
        }}
        onOpen={openProfile}
      />
      <ChannelQualityPanel summary={summary.data} hasFailed={summary.isError} />
      {profileOrderId && (
        <CustomerProfile orderId={profileOrderId} branchId={state.branchId} onClose={() => openProfile(null)} />
      )}
    </>
  )
}

interface AppliedRangeProps {
  answer: AppliedWindow
  /** The requested period. Null while the answer to an earlier request is shown. */
  asked: DayRange | null
}

function AppliedRange({ answer: { appliedStartDate, appliedEndDate }, asked }: AppliedRangeProps) {
  const [startDate, endDate] = [appliedDay(appliedStartDate), appliedDay(appliedEndDate)]
  // The sentence needs both days, so it is left out if either is missing.
  if (!startDate || !endDate) return null
  // With asked null there is no comparison. The days of an earlier answer would differ from the
  // new request and raise a false warning.
  const adjustment = asked && rangeAdjustment(asked, { startDate, endDate })
  return (
    <p className={`mb-4 flex items-center gap-2 text-sm ${adjustment ? 'text-amber-ink' : 'text-faint'}`}>
      {adjustment && <TriangleAlert size={16} aria-hidden className="shrink-0" />}
      <span>
        Rakamlar {formatIsoDateDotted(startDate)} – {formatIsoDateDotted(endDate)} arasına aittir.
        {adjustment && ` ${adjustment}`}
      </span>
    </p>
  )
}
