/*
 * Lets the user approve a cancel or return request, either for the whole order or for chosen
 * lines. The order is loaded first, its refundable lines are worked out, and the user's choice, or
 * a suggested one, is turned into an approval that holds the request body. That approval drives
 * the wording, the submit button and the write, so text and body come from the same result.
 * RefundLines edits the choice, and RefundEffect explains how the money goes back.
 */
import { useState } from 'react'
import { onlinePaymentRefundInfo, refundEffectText } from '@/features/payments/refundNotice'
import { orderReturnRequestsApi, type RefundApproval, type ReturnRequest } from '@/services/api/orderReturns'
import { type Order, orderQuery } from '@/services/api/orders'
import { RETURN_REQUEST_STATUS_LABELS, ReturnRequestStatus, ReturnRequestType } from '@/services/enums/store'
import { ErrorState } from '@/ui/ErrorState'
import { LoadingState } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { allFacts, factsIn, type SeenFacts } from '@/ui/seenFacts'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useFreshRecord } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { readApiError, showApiErrorToast } from '@/utils/apiErrors'
import { careErrorText, customerNameOrDefault, orderReference } from '../care/careTexts'
import {
  PARTIAL_REFUND_STOCK_NOTE,
  partialRefundEstimateText,
  type RefundSelection,
  remainingRefundAmount,
  remainingRefundText,
} from './partialRefund'
import { RefundLines } from './RefundLines'
import {
  decide,
  hasPriorRefunds,
  offersPartialRefund,
  refundableOrderLines,
  requestNoun,
  suggestedSelection,
} from './returnRules'

/**
 * Used in two places: as the text for a failure shown inside the dialog, and as the fallback for
 * the toast when the dialog closes itself.
 */
const FAILED = 'Talep onaylanamadı.'
/** A colleague has already decided the request, or it was deleted: nothing is left to approve. */
const OVER_CODES = ['STATUS_CONFLICT', 'NOT_FOUND']

interface ApproveReturnDialogProps {
  request: ReturnRequest
  /** The amounts that can still be refunded, as the user sees them. */
  seen: SeenFacts<unknown>
  /**
   * Runs on cancel, is handed to the write, and is called directly when the request turns out to
   * be decided or gone.
   */
  onClose: () => void
}

/**
 * What one submit hands to the write.
 */
interface Approval {
  body: RefundApproval
  /**
   * Travels with the body so that the success message describes what was sent, even if the
   * selection is worked out anew while the write runs.
   */
  isFull: boolean
}

/** Approves a shopper's refund, for the whole order or for some of its lines. */
export function ApproveReturnDialog({ request, seen, onClose }: ApproveReturnDialogProps) {
  const { data: order, isError, refetch } = useFreshRecord(orderQuery(request.orderId))
  // False as soon as loading fails. The dialog then shows the error with a retry, but the load no
  // longer blocks submitting, and the warning says that the whole order is processed.
  const isLoading = !order && !isError
  const lines = refundableOrderLines(order, request)
  const isPartialOffered = offersPartialRefund(request, order, lines)
  // Stays undefined until the user edits the lines. Storing the suggestion here instead would
  // freeze it at the first render, before the order has arrived, and would count as an unsaved
  // change.
  const [chosen, setChosen] = useState<RefundSelection>()
  useUnsavedChanges(chosen)
  // Worked out on each render, so the suggestion follows the loaded order until the user makes a
  // choice, which then wins.
  const selection = chosen ?? suggestedSelection(lines, request)
  // Without an offer of a partial refund the selection is withheld, so an earlier choice can't
  // slip into the approval once the offer is gone.
  const { approval, estimate } = decide(request, order, lines, isPartialOffered ? selection : undefined)
  // An invalid approval has no isFull, so it counts as partial here: the texts for a partial
  // refund show while no line is chosen.
  const isFull = approval.isValid && approval.isFull
  // The facts to compare come from two sources: those the caller passes for the request, and three
  // fields of the order, which join only once the order is loaded.
  const approve = useWrite({
    send: ({ body }: Approval, { idempotencyKey }) => orderReturnRequestsApi.approve(request.id, body, idempotencyKey),
    // An order that has been sent meanwhile would be cancelled with its goods on the way.
    seen: allFacts(
      seen,
      order &&
        factsIn(orderQuery(order.id), ({ status, totalAmount, onlinePaymentStatus }) => [
          status,
          totalAmount,
          onlinePaymentStatus,
        ]),
    ),
    changes: ['documents', 'stock', 'money', 'store'],
    done: (answer, sent) =>
      answer?.message ||
      (sent.isFull ? 'Talep onaylandı.' : 'Kısmi iade onaylandı; seçilen satırlar için müşteriye iade başlatıldı.'),
    failed: FAILED,
    errorText: careErrorText,
    onClose,
    // The toast is needed because the dialog, where a failure would otherwise be shown, closes at
    // once.
    onFailed(error) {
      // An error without a code becomes an empty string, which isn't in the list, so the dialog
      // stays open and shows the failure for another try.
      if (!OVER_CODES.includes(readApiError(error).code ?? '')) return
      showApiErrorToast(error, FAILED, { errorText: careErrorText })
      onClose()
    },
  })
  // Decided by a colleague, or by an earlier try whose answer got lost.
  const over =
    request.status !== ReturnRequestStatus.Pending && !approve.isPending
      ? `Talep artık beklemede değil: ${RETURN_REQUEST_STATUS_LABELS[request.status] ?? request.statusName}.`
      : undefined
  // A request that is over blocks submitting, and its message takes precedence over a failed write
  // or an invalid selection. The check is skipped while the own write is pending, because that
  // write may itself change the status.
  return (
    <RecordDialog
      isFinal
      title="Talebi onayla"
      size="2xl"
      cancelLabel="Vazgeç"
      submitLabel={isFull ? 'Onayla' : 'Kısmi İadeyi Onayla'}
      savingLabel="Onaylanıyor..."
      canSubmit={!isLoading && approval.isValid && !over}
      error={over ?? (approval.isValid ? approve.failure : approval.error)}
      save={approve}
      onSubmit={() => approval.isValid && approve.run(approval)}
      onClose={onClose}
    >
      <div className="space-y-4">
        <p>
          {customerNameOrDefault(request.customerName)} adlı müşterinin{' '}
          {orderReference(request.orderNo, request.orderId)} numaralı siparişi için {requestNoun(request)} talebi
          onaylanacak.{' '}
          {isFull
            ? 'Bu işlem SİPARİŞİN DURUMUNU değiştirir ve iade edilen ürünler için STOK HAREKETİ oluşturur. Geri alınamaz.'
            : 'Yalnız seçilen satırlar için müşteriye para iadesi yapılır; siparişin durumu DEĞİŞMEZ. Geri alınamaz.'}
        </p>
        {isLoading && <LoadingState message="Sipariş bilgileri yükleniyor..." />}
        {!order && isError && (
          <ErrorState
            variant="inline"
            message="Sipariş ayrıntıları yüklenemedi; online ödeme / kısmi iade bilgisi gösterilemiyor. Onay SİPARİŞİN TAMAMINI işler. Online ödenmiş siparişte tutar müşteriye PayTR üzerinden otomatik iade edilir."
            onRetry={refetch}
          />
        )}
        {!isLoading && !isPartialOffered && (request.lines?.length ?? 0) > 0 && (
          <Notice tone="red">
            DİKKAT: Müşteri yalnız seçili kalemleri talep etti; onay SİPARİŞİN TAMAMINI kapsar (kalem bazlı kısmi iade
            yalnız online ödenmiş siparişlerin iade talebinde desteklenir). Kısmi iade için talebi reddedip stok
            belgesinden iade oluşturun.
          </Notice>
        )}
        {isPartialOffered && (
          <RefundLines
            lines={lines}
            request={request}
            selection={selection}
            isFull={isFull}
            estimate={estimate}
            onChange={setChosen}
          />
        )}
        {order && <RefundEffect request={request} order={order} estimate={isFull ? undefined : estimate} />}
        {!isFull && <p className="text-muted text-sm">{PARTIAL_REFUND_STOCK_NOTE}</p>}
      </div>
    </RecordDialog>
  )
}

interface RefundEffectProps {
  request: ReturnRequest
  order: Order
  /** Refund for the chosen lines, in lira. Undefined for the whole order. */
  estimate?: number
}

/** Explains how the shopper gets the money back. */
function RefundEffect({ request, order, estimate }: RefundEffectProps) {
  // Without refund information for an online payment there is nothing to explain, so no notice
  // appears.
  const refund = onlinePaymentRefundInfo(order)
  if (!refund) return null
  const effect = () => {
    // Compares with undefined because an estimate of 0 lira still means a partial refund and must
    // not fall through to the texts for the whole order.
    if (estimate !== undefined) return partialRefundEstimateText(estimate)
    const refunded = request.refundedAmount ?? 0
    // With earlier refunds only the rest goes back: for an order of 190 lira with 45 refunded, the
    // text names 145. A test payment skips this and gets the general text below.
    if (hasPriorRefunds(request) && !refund.isTestPayment)
      return remainingRefundText(remainingRefundAmount(order.totalAmount, refunded), refunded)
    return refundEffectText(refund, request.type === ReturnRequestType.Return ? 'return_approve' : 'cancel')
  }
  return <Notice tone="amber">{effect()}</Notice>
}
