/*
 * Builds the table columns for refund requests. Each cell formats fields of one row, with "-" for
 * a missing name, order number or attempt count, and hands presses to the callbacks it was given,
 * so the columns hold no state. The status cell does the most: it joins the badge, the reason, the
 * advice and the buttons, all derived from the row through the functions in reasons.ts.
 */
import type { RefundRequest } from '@/services/api/marketplaceAdmin'
import { Button } from '@/ui/Button'
import { CopyValueButton } from '@/ui/CopyValueButton'
import type { Column } from '@/ui/DataTable'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIstanbulDateTime } from '@/utils/dates'
import {
  CHANNEL_LABELS,
  formatAmount,
  labelOrUnknown,
  REFUND_KIND_LABELS,
  RefundStatusBadge,
  refundSourceLabel,
} from '../vocabulary'
import {
  isRefundRequestOverdue,
  REFUND_OVERDUE_NOTE,
  REQUEST_ACTIONS,
  type RequestAction,
  refundReasonLine,
  refundRequestActions,
  refundStatusGuidance,
} from './reasons'

/**
 * onAct takes the whole request because the dialog shows it before its own query has answered.
 */
interface ColumnOptions {
  now: Date
  onFilterTenant: (tenantId: string, tenantName: string) => void
  onOpenPayment: (paymentId: string) => void
  onAct: (action: RequestAction, request: RefundRequest) => void
}

/**
 * now comes from the caller, so all rows of one render are measured against the same moment.
 */
export const requestColumns = ({
  now,
  onFilterTenant,
  onOpenPayment,
  onAct,
}: ColumnOptions): Column<RefundRequest>[] => [
  {
    header: 'Tarih',
    className: 'min-w-52',
    // completedAt is set apart in a second line and left out while the request has none.
    cell: ({ createdAt, completedAt }) => (
      <span title="Ödeme detayını aç">
        {formatIstanbulDateTime(createdAt)}
        {completedAt && (
          <span className="block text-faint text-xs">Kapandı: {formatIstanbulDateTime(completedAt)}</span>
        )}
      </span>
    ),
  },
  {
    header: 'İşletme',
    // The filter needs a string, so a missing name is passed on as "" while the button itself
    // shows "-".
    cell: ({ tenantId, tenantName }) => (
      <button
        type="button"
        title="Bu işletmenin iade taleplerini filtrele"
        className="text-left text-accent-ink hover:underline"
        onClick={() => onFilterTenant(tenantId, tenantName ?? '')}
      >
        {tenantName || '-'}
      </button>
    ),
  },
  {
    header: 'Kanal / Sipariş',
    from: 'xl',
    cell: ({ channel, orderNo }) => (
      <>
        {labelOrUnknown(CHANNEL_LABELS, channel)}
        <span className="block whitespace-nowrap font-mono text-sm">{orderNo || '-'}</span>
      </>
    ),
  },
  {
    header: 'Tutar',
    className: 'money',
    cell: ({ amount, kind }) => (
      <>
        {formatAmount(amount)}
        <span className="block text-faint text-xs">{labelOrUnknown(REFUND_KIND_LABELS, kind)}</span>
      </>
    ),
  },
  {
    header: 'Kaynak',
    from: 'xl',
    // The source label always appears; the request's own reason follows only if it has one.
    cell: request => (
      <>
        {refundSourceLabel(request)}
        {request.reason && <span className="block text-faint text-xs">{request.reason}</span>}
      </>
    ),
  },
  {
    header: 'Durum',
    // The action buttons follow from the status, so a row in Processing has just the payment
    // button, which is there for every status. Retry is red because it can move real money, while
    // a dismissal moves none.
    cell: request => (
      <>
        <RequestStatus request={request} now={now} />
        <div className="mt-2 flex flex-wrap gap-1">
          {refundRequestActions(request).map(action => (
            <Button
              key={action}
              look="secondary"
              size="sm"
              className={action === 'retry' ? 'border-red-ink! text-red-ink!' : ''}
              onClick={() => onAct(action, request)}
            >
              {REQUEST_ACTIONS[action].label}
            </Button>
          ))}
          <Button look="quiet" size="sm" onClick={() => onOpenPayment(request.paymentId)}>
            Ödeme detayı
          </Button>
        </div>
      </>
    ),
  },
  {
    header: 'Deneme',
    from: '2xl',
    // The ?? keeps a count of 0 visible; with || a request that was never tried would show "-".
    cell: ({ attemptCount, nextAttemptAt }) => (
      <>
        {attemptCount ?? '-'}
        {nextAttemptAt && (
          <span className="block text-faint text-xs">Sonraki: {formatIstanbulDateTime(nextAttemptAt)}</span>
        )}
      </>
    ),
  },
]

/** The status, with its notes for the administrator. */
function RequestStatus({ request, now }: { request: RefundRequest; now: Date }) {
  // Used twice below, for the badge and for the note, so the two can't disagree.
  const isOverdue = isRefundRequestOverdue(request, now)
  const { adminApprovedAt, payTRReferenceNo } = request
  // The reason and the advice may both be undefined, which leaves their paragraphs empty. The
  // approval time and the PayTR reference are tested first, because their fixed words would
  // otherwise stand without a value.
  return (
    <div className="max-w-120 space-y-1 text-xs">
      <div className="flex flex-wrap gap-1">
        <RefundStatusBadge value={request.status} />
        {isOverdue && <ToneBadge tone="red">Gecikmiş</ToneBadge>}
      </div>
      {isOverdue && <p className="text-red-ink">{REFUND_OVERDUE_NOTE}</p>}
      <p className="text-red-ink">{refundReasonLine(request)}</p>
      <p className="text-amber-ink">{refundStatusGuidance(request)}</p>
      {adminApprovedAt && (
        <p className="text-indigo-ink">Yönetici onayıyla yeniden denendi: {formatIstanbulDateTime(adminApprovedAt)}</p>
      )}
      {payTRReferenceNo && (
        <p className="flex flex-wrap items-center gap-2">
          PayTR iade referansı: <span className="select-all font-mono">{payTRReferenceNo}</span>
          <CopyValueButton value={payTRReferenceNo} />
        </p>
      )}
    </div>
  )
}
