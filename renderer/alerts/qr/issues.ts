import { queryOptions } from '@tanstack/react-query'
import toast from 'react-hot-toast'
import { readText } from '@/print/documents'
import { notifyPrintOutcome } from '@/print/outcomeToasts'
import { alertFeedRequestOptions } from '@/services/alertQueries'
import { restoQrOrdersApi, TABLE_QR_KITCHEN_PRINT_ISSUES_KEY } from '@/services/api/restoQrOrders'
import { fieldsOf, isRecord, parseJson } from '@/utils/foreignData'
import { readLocal, writeLocal } from '@/utils/localStore'
import { restoOrdersTableUrl } from '@/utils/tableLinks'
import type { dismissQrKitchenPrintIssue, ReprintOutcome } from './claims'

// Guests' orders whose kitchen ticket is missing, or may be.

const ISSUE_TEXTS = {
  failed: 'Mutfak fişi otomatik basılamadı – elle yazdır',
  not_printed: 'Mutfak fişi otomatik basılmadı – elle yazdır',
  uncertain: 'Mutfak fişi basıldığı doğrulanamadı – gerekirse elle yazdır',
}

type KitchenPrintIssueReason = keyof typeof ISSUE_TEXTS
export const kitchenPrintIssueText = (reason: KitchenPrintIssueReason) => ISSUE_TEXTS[reason]

export interface KitchenPrintIssue {
  qrOrderId: string
  restoTableId: string
  tableName: string | null
  zoneName: string | null
  reason: KitchenPrintIssueReason
  decidedAt: string | null
  /** A cancelled order needs no ticket any more. */
  documentCancelled: boolean
}

const textOrNull = (value: unknown) => (typeof value === 'string' ? value : null)

export function parseKitchenPrintIssues(answer: unknown): KitchenPrintIssue[] {
  const rows = isRecord(answer) ? answer.items : answer
  if (!Array.isArray(rows)) return []
  return rows.filter(isRecord).flatMap(row => {
    const { qrOrderId, restoTableId, tableName, zoneName, reason, decidedAt, documentCancelled } = row
    if (typeof qrOrderId !== 'string') return []
    return {
      qrOrderId,
      restoTableId: readText(restoTableId) ?? '',
      tableName: textOrNull(tableName),
      zoneName: textOrNull(zoneName),
      reason: reason === 'failed' || reason === 'not_printed' ? reason : 'uncertain',
      decidedAt: textOrNull(decidedAt),
      documentCancelled: documentCancelled === true,
    }
  })
}

export const tableQrKitchenPrintIssuesQuery = () =>
  queryOptions({
    queryKey: TABLE_QR_KITCHEN_PRINT_ISSUES_KEY,
    queryFn: async context =>
      parseKitchenPrintIssues(await restoQrOrdersApi.getKitchenPrintIssues(alertFeedRequestOptions(context))),
    meta: { shows: ['guests'] },
    staleTime: 0,
  })

const SEEN_ISSUES_KEY = 'tableQrKitchenPrint.seenIssues.v1'
const SEEN_ISSUE_MAX_AGE_MS = 12 * 60 * 60_000
const SEEN_ISSUES_MAX = 200
/** A clock that was set back leaves times in the future. They are accepted up to this far ahead. */
const CLOCK_TOLERANCE_MS = 60_000

/** The issues that this computer has announced, with the time of the announcement. */
function readSeenIssues(now: number): [id: string, seenAt: number][] {
  const stored = parseJson(readLocal(SEEN_ISSUES_KEY) ?? '')
  return Object.entries(fieldsOf(stored)).flatMap(([id, seenAt]) =>
    typeof seenAt === 'number' && seenAt > now - SEEN_ISSUE_MAX_AGE_MS && seenAt <= now + CLOCK_TOLERANCE_MS
      ? [[id, seenAt]]
      : [],
  )
}

/** Returns the issues that this computer hasn't announced in the last hours, even before a restart, and marks them. */
export function takeNewIssues(issues: readonly KitchenPrintIssue[], now = Date.now()): KitchenPrintIssue[] {
  const seen = readSeenIssues(now)
  const news = issues.filter(({ qrOrderId }) => !seen.some(([id]) => id === qrOrderId))
  if (news.length > 0) {
    const announced = news.map(({ qrOrderId }) => [qrOrderId, now] as const)
    const newest = [...announced, ...seen.sort(([, a], [, b]) => b - a)].slice(0, SEEN_ISSUES_MAX)
    writeLocal(SEEN_ISSUES_KEY, JSON.stringify(Object.fromEntries(newest)))
  }
  return news
}

/** The notice about new issues: the details of a single issue, or the number of several. */
export function issueNotice(news: readonly KitchenPrintIssue[]) {
  const title = '🧾 QR Mutfak Fişi'
  const [issue, ...others] = news
  if (!issue) return null
  if (others.length > 0) {
    return { title, body: `${news.length} QR mutfak fişi sorun bekliyor`, route: '/resto-orders' }
  }
  const { zoneName, tableName, restoTableId, reason } = issue
  const table = [zoneName, tableName].filter(Boolean).join(' ')
  return {
    title,
    body: [table, kitchenPrintIssueText(reason)].filter(Boolean).join(' · '),
    route: restoTableId ? restoOrdersTableUrl(restoTableId) : '/resto-orders',
  }
}

/** On the card of an issue whose ticket surely didn't come out. */
export const RETRY_LABEL = 'Tekrar dene'
export const CANCELLED_ISSUE_TEXT = 'Sipariş iptal edildi'

const PRINTED_ELSEWHERE_TEXT = 'Fiş başka cihazda yazdırıldı/çözüldü'
const PRINTING_ELSEWHERE_TEXT = 'Fiş başka cihazda yazdırılıyor'

const inform = (text: string) => toast(text, { icon: 'ℹ️' })
const warn = (text: string) => toast(text, { icon: '⚠️', duration: 6000 })

/** Shows the outcome of printing an issue's ticket again. */
export function notifyReprintOutcome(outcome: ReprintOutcome) {
  switch (outcome) {
    case 'printed':
      return toast.success('Mutfak fişi yazdırıldı')
    case 'printed-reporting':
      return toast.success('Fiş yazdırıldı, sunucuya bildiriliyor')
    case 'printed-unreported':
      return warn('Fiş yazdırıldı ancak oturum bulunamadı; sunucuya bildirilemedi')
    case 'timeout':
      return warn('Yazıcıdan yanıt alınamadı — fiş basılmış olabilir. Tekrar bastırmadan önce yazıcıyı kontrol edin.')
    case 'reporting':
      return inform('Bu cihazın baskı sonucu sunucuya bildiriliyor, lütfen bekleyin')
    case 'already-resolved':
      return inform(PRINTED_ELSEWHERE_TEXT)
    case 'in-progress':
      return inform(PRINTING_ELSEWHERE_TEXT)
    case 'auto-print-disabled':
      return inform('Otomatik fiş basımı kapatılmış; kart kaldırıldı')
    case 'order-cancelled':
      return toast.error('Sipariş iptal edilmiş; fiş basılmaz')
    case 'no-kitchen-printer':
      return toast.error('Mutfak yazıcısı tanımlı değil')
    default:
      return notifyPrintOutcome(outcome, 'kitchen')
  }
}

/** Tells the user when another computer has handled the issue, or is just printing its ticket. */
export function notifyDismissalOutcome(outcome: Awaited<ReturnType<typeof dismissQrKitchenPrintIssue>>) {
  if (outcome === 'already-resolved') inform(PRINTED_ELSEWHERE_TEXT)
  if (outcome === 'in-progress') inform(PRINTING_ELSEWHERE_TEXT)
}
