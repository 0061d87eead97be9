import { Ban } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { cancelOrderWithInvoice } from '@/features/documentParts/results'
import { documentErrorText } from '@/features/documentParts/rules'
import { appendNotice, onlinePaymentRefundInfo, refundEffectText } from '@/features/payments/refundNotice'
import { invoicesApi } from '@/services/api/invoices'
import { type Order, ordersApi } from '@/services/api/orders'
import { keyAt } from '@/services/http/calls'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { DialogClose, Modal } from '@/ui/Modal'
import { useWrite } from '@/ui/useWrite'
import { showApiErrorToast } from '@/utils/apiErrors'
import { formatMoney } from '@/utils/money'
import { type CustomerKind, cancellationWay, orderErrorText } from './orderRules'
import { checkProgress, type useOrderActions } from './useOrderActions'

const WARNING_MS = 10_000
const CANCEL_FAILED = 'İptal işlemi başarısız'

interface Cancelling {
  order: Order
  step: 'refund' | 'alone' | 'withInvoice' | 'byHand'
  customer: CustomerKind
}

interface CancellationOptions {
  actions: ReturnType<typeof useOrderActions>
  /** One question for card payment and invoice. The caller closes the question once its `actions` have settled. */
  asksOnce?: boolean
  /** Called when the order was cancelled together with its invoice. */
  onBothCancelled?: () => void
}

/** Cancels an order, after the questions about its card payment and its invoice. */
export function useOrderCancellation({ actions, asksOnce = false, onBothCancelled }: CancellationOptions) {
  const [cancelling, setCancelling] = useState<Cancelling | null>(null)
  const close = () => setCancelling(null)
  const both = useCancelWithInvoice(() => {
    close()
    onBothCancelled?.()
  }, close)

  const proceed = (order: Order, customer: CustomerKind, wasAsked: boolean) => {
    const way = cancellationWay(order, customer)
    if (way === 'withInvoice' || way === 'byHand' || (way === 'alone' && !wasAsked))
      return setCancelling({ order, customer, step: way })
    if (!asksOnce) close()
    if (way === 'alone') actions.run({ id: order.id, action: 'cancel', seen: order })
    else toast('Müşteri bilgisi yükleniyor, lütfen birkaç saniye sonra tekrar deneyin.', { icon: 'ℹ️' })
  }
  const start = (order: Order, customer: CustomerKind) => {
    const asksAboutRefund = onlinePaymentRefundInfo(order) && !(asksOnce && order.invoiceId)
    if (asksAboutRefund) setCancelling({ order, customer, step: 'refund' })
    else proceed(order, customer, false)
  }

  const question = cancelling && (
    <Question
      {...cancelling}
      asksOnce={asksOnce}
      isRunning={both.isPending || actions.isPending}
      onClose={close}
      onProceed={() => proceed(cancelling.order, cancelling.customer, true)}
      onCancelBoth={() => both.run(cancelling.order)}
    />
  )
  return { start, question, close, isRunning: both.isPending }
}

/** Cancels the invoice first. If the order then can't be cancelled, the user learns that only the invoice was. */
function useCancelWithInvoice(onCancelled: () => void, onFailed: () => void) {
  return useWrite({
    async send(order: Order, { idempotencyKey }) {
      await checkProgress(order)
      const { id, invoiceId } = order
      return cancelOrderWithInvoice(
        () => ordersApi.act(id, 'cancel', keyAt(1, idempotencyKey)),
        invoiceId ? () => invoicesApi.cancel(invoiceId, idempotencyKey) : undefined,
      )
    },
    changes: ['documents', 'stock', 'money'],
    failed: CANCEL_FAILED,
    onFailed,
    onDone(outcome) {
      if (outcome.kind !== 'invoiceFailed' && outcome.invoiceWarning)
        toast(outcome.invoiceWarning, { icon: '⚠️', duration: WARNING_MS })
      if (outcome.kind === 'cancelled') {
        toast.success('Sipariş ve fatura birlikte iptal edildi')
        return onCancelled()
      }
      const { error } = outcome
      if (outcome.kind === 'invoiceFailed') showApiErrorToast(error, CANCEL_FAILED, { errorText: documentErrorText })
      else {
        const first = outcome.invoiceCancelled ? 'Fatura iptal edildi ancak sipariş iptal edilemedi: ' : ''
        const errorText = (...failure: Parameters<typeof orderErrorText>) => first + orderErrorText(...failure)
        showApiErrorToast(error, 'Sipariş iptal edilemedi', { errorText, duration: 8000 })
      }
      onFailed()
    },
  })
}

interface QuestionProps extends Cancelling {
  asksOnce: boolean
  isRunning: boolean
  onClose: () => void
  onProceed: () => void
  onCancelBoth: () => void
}

function Question({ order, step, asksOnce, isRunning, onClose, onProceed, onCancelBoth }: QuestionProps) {
  const refund = refundEffectText(onlinePaymentRefundInfo(order), 'cancel')
  if (step === 'refund')
    return (
      <ConfirmDialog
        title="Online ödenmiş siparişi iptal et"
        message={appendNotice(`${order.orderNo} numaralı sipariş iptal edilecek.`, refund)}
        confirmText={asksOnce ? 'İptal Et' : 'Devam Et'}
        isLoading={isRunning}
        lockWhileLoading
        onConfirm={onProceed}
        onClose={onClose}
      />
    )
  if (step === 'alone')
    return (
      <ConfirmDialog
        title="Sipariş İptali"
        message={`${order.orderNo} (${formatMoney(order.totalAmount)}) iptal edilsin mi? Yeniden açılamaz.`}
        confirmText="İptal Et"
        icon={Ban}
        isLoading={isRunning}
        lockWhileLoading
        onConfirm={onProceed}
        onClose={onClose}
      />
    )
  if (step === 'withInvoice')
    return (
      <ConfirmDialog
        title="Sipariş ve Fatura İptali"
        message="Bu siparişin kesilmiş bir faturası var. Bireysel müşteri olduğundan sipariş ve fatura birlikte otomatik olarak iptal edilecektir."
        confirmText="Evet, İkisi Birden İptal Et"
        isLoading={isRunning}
        lockWhileLoading
        onConfirm={onCancelBoth}
        onClose={onClose}
      >
        <p className="mt-2 text-red-ink">Bu işlem geri alınamaz.</p>
        {asksOnce && refund && <p className="mt-2 text-muted">{refund}</p>}
      </ConfirmDialog>
    )
  return (
    <Modal title="Kurumsal Müşteri — Manuel İşlem Gerekli" onClose={onClose}>
      <p>
        Bu siparişin faturası kesilmiş ve müşteri <strong>kurumsal (vergi mükellef)</strong>.
      </p>
      <p className="mt-3 font-medium">Yapılması gerekenler:</p>
      <ol className="mt-1 list-decimal space-y-1 pl-5">
        <li>
          Faturalar ekranından <strong>iade/iptal faturası</strong> oluşturun
        </li>
        <li>
          E-Fatura portalından <strong>credit note</strong> gönderin
        </li>
        <li>Ardından bu siparişi siparişler ekranından iptal edebilirsiniz</li>
      </ol>
      <DialogClose label="Anladım" onClose={onClose} />
    </Modal>
  )
}
