/*
 * Shows one order in a dialog and offers the steps its state allows. The order from the list fills
 * the dialog at once, while the query loads the full one. The buttons appear only after that
 * fetch, and the rules in orderRules decide which ones. Steps run through useOrderActions,
 * cancelling goes through useOrderCancellation, and invoicing and returning open dialogs of their
 * own.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { StockReturnDialog } from '@/features/stock/StockReturnDialog'
import { type Order, orderQuery } from '@/services/api/orders'
import { OrderStatus, OrderType } from '@/services/enums/documents'
import { Button } from '@/ui/Button'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { useIsBeingChanged } from '@/ui/useIsBeingChanged'
import { formatTurkeyDay } from '@/utils/days'
import { InvoiceFromOrderDialog } from '../InvoiceFromOrderDialog'
import { useOrderCancellation } from '../OrderCancellation'
import { OrderContent } from '../OrderContent'
import {
  canApproveOrder,
  canCancelOrder,
  canInvoiceOrder,
  canMarkDeliveredAtOnce,
  canReceiveOrder,
  canReturnOrder,
  canShipOrder,
  OrderStatusBadge,
  type OrderStepAction,
} from '../orderRules'
import { useCustomerKind, useOrderActions } from '../useOrderActions'

interface OrderDetailProps {
  /** The order as the list has it. Shown until the full order is loaded. */
  listed: Order
  onClose: () => void
}

export function OrderDetail({ listed, onClose }: OrderDetailProps) {
  // Placeholder data counts as a successful result but isn't written to the cache, so the content
  // shows at once and is replaced when the fetched order arrives.
  const order = useQuery({ ...orderQuery(listed.id), placeholderData: listed })
  return (
    <Modal title="Sipariş Detayı" size="5xl" onClose={onClose}>
      <QueryView query={order} errorText="Sipariş detayları yüklenemedi.">
        {data => (
          <>
            <Content order={data} />
            {/* Hidden until the order was fetched again: older data may lack the order's new invoice. */}
            {order.isFetchedAfterMount && <Actions order={data} onClose={onClose} />}
          </>
        )}
      </QueryView>
    </Modal>
  )
}

/**
 * Rendered with the list's order first and the full one later. Dates are formatted only if
 * present, as an order that hasn't been shipped or delivered has none.
 */
const Content = ({ order }: { order: Order }) => (
  <OrderContent
    order={order}
    state={
      <>
        <OrderStatusBadge value={order.status} label={order.statusName} />
        {order.invoiceId && <ToneBadge tone="teal">Faturalandı</ToneBadge>}
      </>
    }
    facts={[
      ['Gönderim', order.shippedDate && formatTurkeyDay(order.shippedDate)],
      ['Teslim', order.deliveredDate && formatTurkeyDay(order.deliveredDate)],
      ['Fatura Durumu', order.invoiceId ? 'Faturalandı' : 'Fatura Kesilmedi'],
    ]}
    reasonLabel="Red/İptal Nedeni"
  />
)

/**
 * For these two statuses none of the rules behind the buttons holds, so the badge explains why
 * only the close button is left.
 */
const isEnded = ({ status }: Order) => status === OrderStatus.Cancelled || status === OrderStatus.Returned

interface ActionsProps {
  order: Order
  onClose: () => void
}

/**
 * Several rules can hold at once. A shipped sale that isn't online offers delivery, cancelling
 * and, without an invoice, invoicing, which then takes the secondary look. For an online one the
 * delivery button is missing and invoicing becomes primary.
 */
function Actions({ order, onClose }: ActionsProps) {
  // One value for both dialogs, so they can't be open together.
  const [open, setOpen] = useState<'invoice' | 'return' | null>(null)
  const close = () => setOpen(null)
  const customer = useCustomerKind(order)
  const actions = useOrderActions()
  const cancellation = useOrderCancellation({ actions, onBothCancelled: onClose })
  const isBusy = useIsBeingChanged(order.id)
  // Serves as flag and tooltip in one: undefined means the customer's kind is known, and a text
  // disables a button and tells why.
  const waitsForCustomer = customer === 'loading' ? 'Müşteri bilgisi yükleniyor…' : undefined
  // Returns a handler instead of running the step, since it is called during rendering.
  const run = (action: OrderStepAction) => () => actions.run({ id: order.id, action })
  // A return is made from the order's stock document. Without one the dialog would have no id to
  // work on, so a message is shown instead.
  const sendBack = () =>
    order.stockDocumentId ? setOpen('return') : toast.error('Bu siparişe ait stok fişi bulunamadı')
  const isSale = order.orderType === OrderType.Sale
  // The customer's kind matters for cancelling only if there is an invoice: cancellationWay
  // answers 'alone' without one, whatever the customer is. An approved order without an invoice
  // can thus be cancelled while the customer still loads. Returning waits in either case, because
  // the kind decides whether the note for companies is shown.
  const cancelWaits = order.invoiceId ? waitsForCustomer : undefined
  return (
    <DialogActions>
      {canApproveOrder(order) && (
        <Button disabled={isBusy} onClick={run('approve')}>
          Onayla
        </Button>
      )}
      {canShipOrder(order) && (
        <Button disabled={isBusy} onClick={run('ship')}>
          Gönder
        </Button>
      )}
      {canReceiveOrder(order) && (
        <Button disabled={isBusy} onClick={run('deliver')}>
          Teslim Al
        </Button>
      )}
      {canMarkDeliveredAtOnce(order) && (
        <Button disabled={isBusy} onClick={run('deliverSale')}>
          Teslim Edildi
        </Button>
      )}
      {canCancelOrder(order) && (
        <Button
          look="secondary"
          disabled={isBusy || cancelWaits !== undefined}
          title={cancelWaits}
          onClick={() => cancellation.start(order, customer)}
        >
          İptal Et
        </Button>
      )}
      {canInvoiceOrder(order) && (
        <Button look={canMarkDeliveredAtOnce(order) ? 'secondary' : 'primary'} onClick={() => setOpen('invoice')}>
          Satış Faturası Kes
        </Button>
      )}
      {canReturnOrder(order) && (
        <Button look="secondary" disabled={waitsForCustomer !== undefined} title={waitsForCustomer} onClick={sendBack}>
          İade
        </Button>
      )}
      <span className="flex items-center gap-2 empty:hidden">
        {order.invoiceId && <ToneBadge tone="teal">Faturalandı</ToneBadge>}
        {isEnded(order) && <OrderStatusBadge value={order.status} />}
      </span>
      <CloseButton onClose={onClose} />
      {cancellation.question}
      {open === 'invoice' && <InvoiceFromOrderDialog order={order} onInvoiced={onClose} onClose={close} />}
      {open === 'return' && order.stockDocumentId && (
        <StockReturnDialog
          documentId={order.stockDocumentId}
          kind={isSale ? 'sale' : 'purchase'}
          title={`${isSale ? 'Müşteriye İade' : 'Tedarikçiye İade'} - ${order.orderNo}`}
          note={customer === 'corporate' && <CorporateReturnNote />}
          startsEmpty
          onClose={close}
        />
      )}
    </DialogActions>
  )
}

/**
 * Only informs: the return can still be made, but the e-Fatura for a company has to be handled in
 * the integrator's portal as well.
 */
const CorporateReturnNote = () => (
  <Notice tone="amber" className="mb-5">
    <p className="font-semibold">Kurumsal Müşteri — Manuel Fatura Gerekir</p>
    <p className="mt-1 text-sm">
      Bu müşteri kurumsal (vergi mükellef) olduğundan iade/iptal faturası <strong>e-Fatura credit note</strong> olarak
      entegratör üzerinden gönderilmelidir. Aşağıdaki "iade faturası oluştur" seçeneği sistem için kayıt açar, ancak
      yasal geçerlilik için e-Fatura portalından da işlem yapılmalıdır.
    </p>
  </Notice>
)
