import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { marketplaceAdminApi, openRefundsQuery, type RefundRequest } from '@/services/api/marketplaceAdmin'
import { Button } from '@/ui/Button'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { DialogActions, DialogClose, Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { factsIn } from '@/ui/seenFacts'
import { ReasonField } from '../ReasonField'
import { useDecision } from '../useDecision'
import {
  formatAmount,
  labelOrUnknown,
  REFUND_KIND_LABELS,
  REFUND_STATUS_LABELS,
  refundSourceLabel,
  refuseReason,
} from '../vocabulary'
import {
  REQUEST_ACTIONS,
  type RequestAction,
  refundReasonLine,
  refundRequestActions,
  refundRequestQuestion,
  refundRetryWarning,
} from './reasons'

interface RequestDialogProps {
  action: RequestAction
  /** The request as the list showed it at the press. */
  opened: RefundRequest
  /**
   * Also runs when the decision turns out to be stale, so the parent must unmount the dialog here.
   */
  onClose: () => void
}

/**
 * All hooks run before the two early returns, since React needs the same hooks in the same order
 * on each render.
 */
export function RequestDialog({ action, opened, onClose }: RequestDialogProps) {
  const { label, help, done, missingReason } = REQUEST_ACTIONS[action]
  const [reason, setReason] = useState('')
  // Not from the tab's list, where newer requests push it off the page.
  const query = openRefundsQuery(opened)
  // Gives undefined when the request is no longer among the open ones.
  const currentOf = (requests: readonly RefundRequest[]) => requests.find(({ id }) => id === opened.id)
  const { data } = useQuery(query)
  // Once data has arrived it alone counts: a request that it lacks becomes undefined and doesn't
  // fall back to the older opened row.
  const request = data ? currentOf(data) : opened
  // A status change can withdraw the action while the dialog is open. A request that moves from
  // Rejected to Processing, for example, offers nothing any more.
  const isOffered = request !== undefined && refundRequestActions(request).includes(action)
  const refund = useDecision({
    // The conditional picks a function and calls it without its object, so neither API method may
    // depend on this.
    send: ({ id, text }: { id: string; text: string }, { idempotencyKey }) =>
      (action === 'retry' ? marketplaceAdminApi.retryRefundRequest : marketplaceAdminApi.dismissRefundRequest)(
        id,
        { reason: text },
        idempotencyKey,
      ),
    seen: factsIn(query, requests => {
      // These are the facts that the decision rests on. If the request is gone, the empty object
      // turns all four into undefined.
      const { status, amount, lastError, needsAdminReason } = currentOf(requests) ?? {}
      return [status, amount, lastError, needsAdminReason]
    }),
    done,
    failed: 'İade talebi güncellenemedi.',
    onClose,
    onStale: onClose,
  })
  // A pending decision keeps the form, because the request may leave the list as a result of that
  // very decision.
  if (!isOffered && !refund.isPending)
    return (
      <Modal title={label} size="lg" onClose={onClose}>
        <p>Bu iade talebinde bu işlem artık yapılamaz (liste yenilenmiş olabilir).</p>
        <DialogClose onClose={onClose} />
      </Modal>
    )
  // Reached when the request has vanished during a pending decision. It also lets the code below
  // use request without further checks.
  if (!request) return null
  const warning = action === 'retry' && refundRetryWarning(request)
  const reasonLine = refundReasonLine(request)
  // decide receives either the refusal of the reason or the id with the trimmed text. The question
  // is built from that same text, so the administrator confirms exactly what is sent.
  return (
    <Modal title={label} size="lg" isLocked={refund.isPending} onClose={onClose}>
      <div className="space-y-4">
        <div>
          <KeyValueRow label="İşletme" value={request.tenantName || '-'} />
          <KeyValueRow label="Sipariş" value={request.orderNo || '-'} mono />
          <KeyValueRow
            label="Tutar"
            value={`${formatAmount(request.amount)} (${labelOrUnknown(REFUND_KIND_LABELS, request.kind)})`}
          />
          <KeyValueRow label="Kaynak" value={refundSourceLabel(request)} />
          <KeyValueRow label="Durum" value={labelOrUnknown(REFUND_STATUS_LABELS, request.status)} />
          {reasonLine && <KeyValueRow label="Sebep / son hata" value={reasonLine} />}
          {request.payTRReferenceNo && (
            <KeyValueRow label="PayTR iade referansı" value={request.payTRReferenceNo} mono />
          )}
        </div>
        <p className="text-muted text-sm">{help}</p>
        {warning && (
          <Notice tone="red" role="alert">
            {warning}
          </Notice>
        )}
        <ReasonField value={reason} onChange={setReason} />
      </div>
      <DialogActions>
        <Button look="secondary" disabled={refund.isPending} onClick={onClose}>
          Vazgeç
        </Button>
        <Button
          disabled={refund.isPending}
          onClick={() => refund.decide(refuseReason(reason, missingReason) ?? { id: request.id, text: reason.trim() })}
        >
          Devam
        </Button>
      </DialogActions>
      {refund.question(({ text }) => ({
        title: label,
        message: refundRequestQuestion(action, request, text),
        type: action === 'retry' ? 'danger' : 'warning',
      }))}
    </Modal>
  )
}
