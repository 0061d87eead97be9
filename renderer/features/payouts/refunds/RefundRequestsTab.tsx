/*
 * Lists refund requests page by page, with chips that filter them by status or by lateness. The
 * filters live in usePagedList, whose load turns them into server parameters; the answer then
 * feeds the rows, the numbers on the chips and the pager. Presses in the table come back as
 * callbacks: a business name changes the filters, a payment goes to the parent, and an action
 * fills the asked state, which mounts RequestDialog until it closes. The row filter and the
 * columns share one now value, so they judge lateness by the same clock.
 */
import { useState } from 'react'
import { marketplaceAdminApi, type RefundCounts, type RefundRequest } from '@/services/api/marketplaceAdmin'
import { RefundRequestStatus as Status } from '@/services/enums/payouts'
import { Chip } from '@/ui/Chip'
import { DataTable } from '@/ui/DataTable'
import { PagerFooter } from '@/ui/Pagination'
import { RefreshButton } from '@/ui/RefreshButton'
import { ServerView } from '@/ui/ServerView'
import { TenantFilterChip } from '@/ui/TenantFilterChip'
import { useNow } from '@/ui/useNow'
import { usePagedList } from '@/ui/usePagedList'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { positiveOrZero } from '@/utils/numbers'
import { marketplaceLoadText, NOT_ENABLED } from '../errorTexts'
import { PAGE_SIZE } from '../vocabulary'
import { RequestDialog } from './RequestDialog'
import { isRefundRequestOverdue, REFUND_OVERDUE_NOTE, type RequestAction } from './reasons'
import { requestColumns } from './requestColumns'

/**
 * A chip sets status and isOverdue together, so the list is narrowed by at most one of the two.
 * load sends tenantId but not tenantName.
 */
interface Filters {
  status?: Status
  isOverdue: boolean
  tenantId: string
  tenantName: string
}

/**
 * With neither status nor isOverdue, a choice stands for the whole list. count names the server
 * total printed after the label; a choice without it shows no number.
 */
interface Choice {
  label: string
  status?: Status
  isOverdue?: true
  count?: keyof RefundCounts
}

/**
 * The labels double as React keys, so no two may be equal.
 */
const CHOICES: Choice[] = [
  { label: 'Tümü' },
  { label: 'Gecikmiş', isOverdue: true, count: 'overdue' },
  { label: 'Yönetici gerekli', status: Status.NeedsAdmin, count: 'needsAdmin' },
  { label: 'Sonuç bilinmiyor', status: Status.Unknown, count: 'unknown' },
  { label: 'PayTR reddetti', status: Status.Rejected, count: 'rejected' },
  { label: 'Bekliyor', status: Status.Pending, count: 'pending' },
  { label: 'Aktarım sonucu bekleniyor', status: Status.Waiting, count: 'waiting' },
  { label: 'İşleniyor', status: Status.Processing },
  { label: 'İade edildi', status: Status.Succeeded },
  { label: 'Kapatıldı', status: Status.Dismissed },
]
/** These wait for an administrator. */
const URGENT: readonly (keyof RefundCounts)[] = ['needsAdmin', 'unknown', 'rejected', 'overdue']

/**
 * Derived from the API method, so the counts that come beside the items stay typed without a
 * second declaration.
 */
type RequestPage = Awaited<ReturnType<typeof marketplaceAdminApi.listRefundRequests>>

interface RefundRequestsTabProps {
  /** The first filter of the list. Its fields are "" for all businesses. */
  tenant: { tenantId: string; tenantName: string }
  /**
   * Called both by a click on a row and by the payment button inside it.
   */
  onOpenPayment: (paymentId: string) => void
}

/** Refunds that customers are still to get, and the obstacles to them. */
export function RefundRequestsTab({ tenant, onOpenPayment }: RefundRequestsTabProps) {
  const now = useNow()
  // Holds the pressed row itself rather than its id, so the dialog still has the request when a
  // reload drops it from this page. Null means that no dialog is open.
  const [asked, setAsked] = useState<{ action: RequestAction; opened: RefundRequest } | null>(null)
  const list = usePagedList<RefundRequest, Filters, RequestPage>({
    queryKey: ['admin-marketplace-refund-requests'],
    shows: ['store'],
    // The overdue choice sends overdue as the text 'true' and leaves status out. An empty tenantId
    // becomes undefined instead of a filter on "". For example, Status.Rejected with isOverdue
    // false and tenantId "" asks for that status in all businesses.
    load: ({ pageNumber: page, pageSize, status, isOverdue, tenantId }) =>
      marketplaceAdminApi.listRefundRequests({
        page,
        pageSize,
        status: isOverdue ? undefined : status,
        overdue: isOverdue ? 'true' : undefined,
        tenantId: tenantId || undefined,
      }),
    initialFilters: { status: undefined, isOverdue: false, ...tenant },
    initialPageSize: PAGE_SIZE,
    staleTime: 0,
    retry: retryUnlessRefused,
  })
  // The chips must test isOverdue as well as status. The overdue choice leaves status undefined,
  // which is also the status of "Tümü", so a test of status alone would mark both chips as chosen.
  const { status, isOverdue } = list.filters
  const { data, isError, error, isPlaceholderData, refetch } = list.query
  // Before the first answer the optional chain yields undefined, which positiveOrZero has to
  // accept. Math.floor keeps fractions out of the label.
  const countOf = (name: keyof RefundCounts) => Math.floor(positiveOrZero(data?.beside?.counts?.[name]))
  // Under the overdue filter each row is checked again against the present clock, so the table can
  // hold fewer rows than the server sent for the page. With the other filters every row passes.
  const rows = data?.items.filter(request => !isOverdue || isRefundRequestOverdue(request, now)) ?? []
  // ServerView receives data && rows, because rows is already [] before an answer and would look
  // like an empty list. The chip numbers are left out on an error. The pager is absent when the
  // first load failed, and disabled while placeholder rows are on screen.
  return (
    <>
      <div className="mb-4 flex items-start gap-4">
        <p className="min-w-0 flex-1 text-muted text-sm">
          İptal ve iade edilen pazaryeri siparişlerinin müşteri iadeleri otomatiktir: her iade önce buraya talep olarak
          yazılır, iade işi (her dakika) PayTR üzerinden yapar. Aktarımdan sonraki iade satıcıya mahsup borcu yazılır.
          Bir satıra tıklayınca ödeme detayı açılır.
        </p>
        <RefreshButton query={list.query} />
      </div>
      <div className="mb-4 flex flex-wrap items-center gap-2">
        {CHOICES.map(choice => (
          <Chip
            key={choice.label}
            title={choice.isOverdue && REFUND_OVERDUE_NOTE}
            isChosen={choice.isOverdue ? isOverdue : !isOverdue && status === choice.status}
            onClick={() => list.setFilters({ status: choice.status, isOverdue: choice.isOverdue ?? false })}
          >
            <span
              className={
                choice.count && URGENT.includes(choice.count) && countOf(choice.count) > 0 ? 'text-red-ink' : ''
              }
            >
              {choice.label}
              {choice.count && !isError && ` (${countOf(choice.count)})`}
            </span>
          </Chip>
        ))}
        <TenantFilterChip list={list} />
      </div>
      <ServerView
        query={{ data: data && rows, isError, error, isPlaceholderData, refetch }}
        errorTitle="İade talepleri yüklenemedi"
        errorText={marketplaceLoadText}
        missing={{ ...NOT_ENABLED, title: 'İade talepleri bu sunucuda henüz etkin değil' }}
        empty={isOverdue ? 'Gecikmiş iade talebi yok' : 'İade talebi bulunamadı'}
      >
        {shown => (
          <DataTable
            label="İade talepleri"
            rows={shown}
            columns={requestColumns({
              now,
              onFilterTenant: (id, name) => list.setFilters({ tenantId: id, tenantName: name }),
              onOpenPayment,
              onAct: (action, opened) => setAsked({ action, opened }),
            })}
            onRowClick={({ paymentId }) => onOpenPayment(paymentId)}
          />
        )}
      </ServerView>
      {!list.query.isLoadingError && (
        <PagerFooter {...list.pager} unit="talep" disabled={list.query.isPlaceholderData} />
      )}
      {asked && <RequestDialog {...asked} onClose={() => setAsked(null)} />}
    </>
  )
}
