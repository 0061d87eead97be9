/*
 * Shows where products and menu items stand in the approval for online sale. A query loads the
 * numbers of waiting and rejected items, which feed a banner that can filter the list. For a
 * single item there are a badge, a rejection note with an appeal button, and a panel that combines
 * both. Labels, tones and texts come from `listingApproval`, and the widgets render nothing when
 * it has nothing to say about a status.
 */
import { useQuery } from '@tanstack/react-query'
import { CircleX, Clock, LifeBuoy } from 'lucide-react'
import toast from 'react-hot-toast'
import { useOpenSupportTicket } from '@/features/support/ticketPrefill'
import { OnlineApprovalStatus } from '@/services/enums/approval'
import { toSelectOptions } from '@/services/enums/options'
import { get, quiet } from '@/services/http/calls'
import { Button } from '@/ui/Button'
import { SelectInput } from '@/ui/SelectInput'
import { ToneBadge } from '@/ui/ToneBadge'
import {
  APPROVAL_FILTERS,
  type ApprovalItemKind,
  approvalSummaryText,
  buildApprovalAppealPrefill,
  listingApprovalInfo,
  type OnlineApprovalFilter,
  type OnlineApprovalSummary,
  parseApprovalSummary,
  REVIEW_NOTICE,
  type ReviewedItem,
  rejectionReasonText,
} from './listingApproval'

/**
 * `satisfies` demands an entry for each item kind. The separate query keys keep the numbers of
 * products and menu items apart in the cache.
 */
const SUMMARY_SOURCES = {
  product: { path: '/products/online-approval-summary', queryKey: ['products', 'online-approval-summary'] },
  menu_item: { path: '/menu-items/online-approval-summary', queryKey: ['menuItems', 'online-approval-summary'] },
} satisfies Record<ApprovalItemKind, object>

/** Numbers of waiting and rejected items. Null while they are loading, and if the server runs no approvals. */
export function useOnlineApprovalSummary(kind: ApprovalItemKind, enabled = true): OnlineApprovalSummary | null {
  const { path, queryKey } = SUMMARY_SOURCES[kind]
  // `data` is undefined until the first answer, and the default turns that into null. Callers
  // therefore have one empty value to test, and can't tell loading from a server without
  // approvals.
  const { data = null } = useQuery({
    queryKey,
    // The response is fetched as `unknown` and gets its type from the parser, so its shape is not
    // taken for granted.
    queryFn: async () => parseApprovalSummary(await get<unknown>(path, undefined, quiet)),
    meta: { shows: ['products'] },
    staleTime: 30_000,
    enabled,
  })
  return data
}

export const showReviewNotice = () => toast(REVIEW_NOTICE, { icon: 'ℹ️', duration: 6000 })

interface ItemProps extends ReviewedItem {
  status: OnlineApprovalStatus | null | undefined
}

export function OnlineApprovalBadge({ status, kind }: Pick<ItemProps, 'status' | 'kind'>) {
  // A status without approval info yields an empty value, and then no badge is drawn.
  const info = listingApprovalInfo(status, kind)
  return (
    info && (
      <ToneBadge tone={info.tone} title={info.description}>
        {info.label}
      </ToneBadge>
    )
  )
}

/** The reason why an item was rejected, and a button to appeal. */
export function OnlineApprovalRejectionNote({ status, compact = false, ...item }: ItemProps & { compact?: boolean }) {
  // This hook has to stay above the early return. React needs the same hooks on every render, and
  // the status of a mounted note can change to or from rejected.
  const openTicket = useOpenSupportTicket()
  if (status !== OnlineApprovalStatus.Rejected) return null
  const text = rejectionReasonText(item.reason)
  return (
    <div className="mt-1 flex flex-wrap items-center gap-2 text-red-ink text-sm">
      <span title={text} className={compact ? 'max-w-80 truncate' : 'wrap-anywhere'}>
        {text}
      </span>
      <Button
        look="secondary"
        size="sm"
        icon={LifeBuoy}
        onClick={event => {
          // Keeps the click from also triggering a click handler around the note, such as one on a
          // list row.
          event.stopPropagation()
          // An item for which no prefill can be built opens no ticket.
          const prefill = buildApprovalAppealPrefill(item)
          if (prefill) openTicket(prefill)
        }}
      >
        Destek talebi aç
      </Button>
    </div>
  )
}

/**
 * The keys are the tones that `listingApprovalInfo` can return, since the panel looks its colours
 * up by them. A new tone there needs an entry here.
 */
const BOXES = {
  amber: 'border-amber-ink/30 bg-amber-soft text-amber-ink',
  green: 'border-green-ink/30 bg-green-soft text-green-ink',
  red: 'border-red-ink/30 bg-red-soft text-red-ink',
}

/** The state of one item, above its form. */
export function OnlineApprovalPanel({ status, ...item }: ItemProps) {
  // Without info the whole panel disappears, heading included. The rejection note below checks the
  // status itself, so it can be placed without a condition.
  const info = listingApprovalInfo(status, item.kind)
  if (!info) return null
  return (
    <section aria-label="Online satış onayı" className={`rounded-md border px-4 py-3 text-sm ${BOXES[info.tone]}`}>
      <p className="flex items-center gap-2">
        <strong>Online satış onayı:</strong>
        <OnlineApprovalBadge status={status} kind={item.kind} />
      </p>
      <p className="mt-1">{info.description}</p>
      <OnlineApprovalRejectionNote status={status} {...item} />
    </section>
  )
}

interface SummaryBannerProps {
  summary: OnlineApprovalSummary | null
  kind: ApprovalItemKind
  onSelectFilter: (filter: 'pending' | 'rejected') => void
}

/** Numbers of waiting and rejected items, shown above a list. A click filters the list by them. */
export function OnlineApprovalSummaryBanner({ summary, kind, onSelectFilter }: SummaryBannerProps) {
  // Covers both empty cases at once: no summary yet, and a summary for which there is no text.
  const text = summary && approvalSummaryText(summary, kind)
  if (!text) return null
  // Rejected items decide the look and waiting ones the filter. With 2 waiting and 1 rejected the
  // banner is red, and a click filters by `pending`; with 0 waiting and 1 rejected it filters by
  // `rejected`.
  const Icon = summary.rejected > 0 ? CircleX : Clock
  return (
    <button
      type="button"
      title="Listeyi bu duruma göre süz"
      className={`mb-4 flex w-full items-center gap-2 rounded-md border px-4 py-3 text-left ${summary.rejected > 0 ? BOXES.red : BOXES.amber}`}
      onClick={() => onSelectFilter(summary.pending > 0 ? 'pending' : 'rejected')}
    >
      <Icon size={18} aria-hidden className="shrink-0" />
      {text}
    </button>
  )
}

/**
 * The DOM hands back a plain string. This guard narrows it to a filter, and a value without an
 * entry in the list never reaches `onChange`.
 */
const isFilter = (value: string): value is OnlineApprovalFilter => value in APPROVAL_FILTERS
const FILTER_OPTIONS = toSelectOptions(APPROVAL_FILTERS)

interface StatusSelectProps {
  value: OnlineApprovalFilter
  onChange: (filter: OnlineApprovalFilter) => void
}

export const OnlineApprovalStatusSelect = ({ value, onChange }: StatusSelectProps) => (
  <SelectInput
    aria-label="Online onay durumu"
    options={FILTER_OPTIONS}
    value={value}
    onChange={({ target }) => isFilter(target.value) && onChange(target.value)}
  />
)
