import {
  CUSTOMER_PAGE_SIZE,
  type CustomerListParams,
  type CustomerSegment,
  type CustomerSummaryParams,
} from '@/services/api/courierReports'
import { type DayRange, daysBetween, lastDaysRange, parseDateParts, toLocalIsoDate } from '@/utils/days'
import { CUSTOMER_CHANNELS } from './channels'

export const PERIODS = [
  { key: '7d', label: 'Son 7 gün', days: 7 },
  { key: '30d', label: 'Son 30 gün', days: 30 },
  { key: '90d', label: 'Son 90 gün', days: 90 },
  { key: '365d', label: 'Son 1 yıl', days: 365 },
  { key: 'custom', label: 'Özel', days: null },
] as const
type PeriodKey = (typeof PERIODS)[number]['key']

export const SEGMENT_TABS = [
  { key: 'all', label: 'Tümü', hint: undefined },
  { key: 'new', label: 'Yeni', hint: 'İlk siparişini seçili dönemde verdi.' },
  { key: 'returning', label: 'Tekrar Eden', hint: 'En az 2 sipariş verdi.' },
  { key: 'loyal', label: 'Sadık (5+)', hint: '5 veya daha fazla sipariş verdi.' },
  {
    key: 'atRisk',
    label: 'Uzun Süredir Gelmeyen',
    hint: 'Daha önce tekrar sipariş verdi ama 30 günden uzun süredir yok.',
  },
] as const satisfies readonly { key: 'all' | CustomerSegment; label: string; hint?: string }[]
export type SegmentTab = (typeof SEGMENT_TABS)[number]['key']

export const SORTS = [
  { key: 'lastOrder', label: 'Son sipariş' },
  { key: 'orderCount', label: 'Sipariş sayısı' },
  { key: 'totalSpent', label: 'Harcama' },
] as const
type SortKey = (typeof SORTS)[number]['key']

export const ALL_CHANNELS = 'all'
const CHANNEL_KEYS = [{ key: ALL_CHANNELS }, ...CUSTOMER_CHANNELS]

export const EARLIEST_DAY = '2000-01-01'
export const LATEST_DAY = '2100-12-31'
export const LONGEST_SEARCH = 80
const LAST_PAGE = 10_000
/** Customers count as `atRisk` after a month without an order, so a period up to this length contains none of them. */
const SHORT_PERIOD_DAYS = 30

/**
 * State of the report. It is stored in the address, so that a copied link or the way back from an order shows the same
 * report.
 */
export interface ReportState {
  period: PeriodKey
  /** Null unless the period is "custom". */
  customRange: DayRange | null
  channel: string
  segment: SegmentTab
  search: string
  sort: SortKey
  branchId: string
  page: number
}

/** The fault of a custom period, or null. An end in the future is no fault: the server cuts it. */
export function periodFault({ startDate, endDate }: DayRange, now = new Date()): string | null {
  if (!parseDateParts(startDate) || !parseDateParts(endDate))
    return 'Tarihleri YYYY-MM-DD biçiminde girin (ör. 2026-11-04).'
  if (startDate < EARLIEST_DAY || endDate > LATEST_DAY) return 'Tarihler 01.01.2000 ile 31.12.2100 arasında olmalı.'
  if (startDate > endDate) return 'Başlangıç tarihi bitiş tarihinden sonra olamaz.'
  return startDate > toLocalIsoDate(now) ? 'Başlangıç tarihi bugünden sonra olamaz.' : null
}

export function atRiskPeriodHint(range: DayRange): string | null {
  const days = daysBetween(range.startDate, range.endDate) + 1
  return days <= SHORT_PERIOD_DAYS ? 'Uzun süredir gelmeyenleri görmek için 90 gün veya 1 yıl seçin' : null
}

export const normalizeSearch = (text: string) => text.replace(/\s+/g, ' ').trim().slice(0, LONGEST_SEARCH)

/** An address can contain any text: an unknown key is replaced by the usual one. */
const known = <Key extends string>(list: readonly { key: Key }[], text: string | null, usual: Key): Key =>
  list.find(({ key }) => key === text)?.key ?? usual

function parsePageNumber(text: string | null) {
  const page = /^\s*\d{1,6}\s*$/.test(text ?? '') ? Number(text) : 1
  return page >= 1 && page <= LAST_PAGE ? page : 1
}

export function readReportUrl(query: URLSearchParams, now = new Date()): ReportState {
  const period = known<PeriodKey>(PERIODS, query.get('period'), '90d')
  const range = { startDate: query.get('start') ?? '', endDate: query.get('end') ?? '' }
  const isCustom = period === 'custom' && periodFault(range, now) === null
  return {
    period: period === 'custom' && !isCustom ? '90d' : period,
    customRange: isCustom ? range : null,
    channel: known(CHANNEL_KEYS, query.get('channel'), ALL_CHANNELS),
    segment: known<SegmentTab>(SEGMENT_TABS, query.get('segment'), 'all'),
    search: normalizeSearch(query.get('q') ?? ''),
    sort: known<SortKey>(SORTS, query.get('sort'), 'lastOrder'),
    branchId: query.get('branch')?.trim() ?? '',
    page: parsePageNumber(query.get('page')),
  }
}

/** The address with the changed values. Usual values are removed from it, and all other parameters stay. */
export function writeReportUrl(query: URLSearchParams, change: Partial<ReportState>): URLSearchParams {
  const next = new URLSearchParams(query)
  const write = (name: string, value: string | undefined, usual = '') => {
    if (value === undefined) return
    if (value === usual || value === '') next.delete(name)
    else next.set(name, value)
  }
  write('period', change.period, '90d')
  if (change.customRange !== undefined) {
    write('start', change.customRange?.startDate ?? '')
    write('end', change.customRange?.endDate ?? '')
  }
  write('channel', change.channel, ALL_CHANNELS)
  write('segment', change.segment, 'all')
  write('q', change.search === undefined ? undefined : normalizeSearch(change.search))
  write('sort', change.sort, 'lastOrder')
  write('branch', change.branchId?.trim())
  write('page', change.page === undefined ? undefined : String(Math.trunc(change.page)), '1')
  return next
}

/** The days that the report asks for. */
export function reportRange({ period, customRange }: ReportState, today: Date): DayRange {
  const { days } = PERIODS.find(({ key }) => key === period) ?? { days: null }
  return customRange ?? lastDaysRange(days ?? 90, today)
}

export const summaryParams = (state: ReportState, { startDate, endDate }: DayRange): CustomerSummaryParams => ({
  startDate,
  endDate,
  branchId: state.branchId || undefined,
  channel: state.channel === ALL_CHANNELS ? undefined : state.channel,
})

export const listParams = (state: ReportState, range: DayRange): CustomerListParams => ({
  ...summaryParams(state, range),
  segment: state.segment === 'all' ? undefined : state.segment,
  search: state.search || undefined,
  sort: state.sort,
  page: state.page,
  pageSize: CUSTOMER_PAGE_SIZE,
})

/** Explains how the server changed the requested period, or null if it didn't. */
export function rangeAdjustment(asked: DayRange, applied: DayRange, now = new Date()): string | null {
  if (applied.startDate > asked.startDate) return 'Seçtiğiniz aralık en fazla 366 gün olabileceği için kısaltıldı.'
  const isFuture = asked.startDate > toLocalIsoDate(now)
  return applied.endDate < asked.endDate && !isFuture ? 'Bitiş tarihi bugüne çekildi.' : null
}

export const pageCount = (total: number) => Math.max(1, Math.ceil(total / CUSTOMER_PAGE_SIZE))
