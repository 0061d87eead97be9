import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { DocumentTotals, lineColumns } from '@/features/stock/documentTable'
import { StockReturnDialog } from '@/features/stock/StockReturnDialog'
import { type Order, orderQuery, orderTimelineQuery } from '@/services/api/orders'
import { OrderType } from '@/services/enums/documents'
import { Button } from '@/ui/Button'
import { DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted } from '@/utils/days'
import { useOrderCancellation } from '../OrderCancellation'
import { OrderInvoiceDialog } from '../OrderInvoiceDialog'
import {
  canApproveOrder,
  canCancelOrder,
  canInvoiceOrder,
  canReceiveOrder,
  canReturnOrder,
  canShipOrder,
  OrderStatusBadge,
} from '../orderRules'
import { useCustomerKind, useOrderActions } from '../useOrderActions'
import { OrderTimeline } from './OrderTimeline'

interface OrderDetailProps {
  /** The row that was opened. */
  listed: Order
  onClose: () => void
}

export function OrderDetail({ listed, onClose }: OrderDetailProps) {
  const order = useQuery(orderQuery(listed.id))
  return (
    <Modal title="Sipariş Detayı" size="5xl" onClose={onClose}>
      <QueryView
        query={order}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Sipariş detayları yüklenemedi."
      >
        {data => <Detail order={data} onClose={onClose} />}
      </QueryView>
    </Modal>
  )
}

interface DetailProps {
  order: Order
  onClose: () => void
}

const Detail = ({ order, onClose }: DetailProps) => {
  const { data: events = [] } = useQuery(orderTimelineQuery(order.id))
  const lines = order.lines ?? []
  return (
    <div className="space-y-5">
      <p className="flex flex-wrap items-center gap-3">
        <strong className="text-lg">{order.orderNo}</strong>
        <span className="text-muted">{formatIsoDateDotted(order.orderDate)}</span>
        <ToneBadge tone={order.orderType === OrderType.Purchase ? 'green' : 'red'}>{order.orderTypeName}</ToneBadge>
        <OrderStatusBadge value={order.status} label={order.statusName} />
        {order.invoiceId && <ToneBadge tone="teal">Faturalandı</ToneBadge>}
      </p>
      <Facts order={order} />
      {lines.length > 0 && (
        <section>
          <h3 className="mb-2 font-semibold">Kalemler ({lines.length} kalem)</h3>
          <DataTable
            label="Sipariş kalemleri"
            rows={lines}
            columns={lineColumns({ discount: 'İsk. %', vat: 'KDV %' })}
          />
          <div className="mt-3">
            <DocumentTotals totals={order} sumLabel="Toplam" />
          </div>
        </section>
      )}
      {events.length > 0 && <OrderTimeline events={events} />}
      <Actions order={order} onClose={onClose} />
    </div>
  )
}

function Facts({ order }: { order: Order }) {
  const facts = [
    ['Tedarikçi', order.supplierName],
    ['Müşteri', order.customerName],
    ['Depo', order.warehouseName],
    ['Beklenen Teslim', order.expectedDeliveryDate && formatIsoDateDotted(order.expectedDeliveryDate)],
    ['Gönderim', order.shippedDate && formatIsoDateDotted(order.shippedDate)],
    ['Teslim', order.deliveredDate && formatIsoDateDotted(order.deliveredDate)],
    ['Açıklama', order.description],
    ['Fatura Durumu', order.invoiceId ? 'Faturalandı' : 'Fatura Kesilmedi'],
  ].filter(([, value]) => value)
  return (
    <dl className="flex flex-wrap gap-x-8 gap-y-2">
      {facts.map(([label, value]) => (
        <div key={label} className="flex gap-2">
          <dt className="text-faint">{label}:</dt>
          <dd className="wrap-anywhere">{value}</dd>
        </div>
      ))}
      {order.rejectionReason && (
        <div className="flex gap-2 text-red-ink">
          <dt>Red/İptal Nedeni:</dt>
          <dd className="wrap-anywhere">{order.rejectionReason}</dd>
        </div>
      )}
    </dl>
  )
}

function Actions({ order, onClose }: DetailProps) {
  const [open, setOpen] = useState<'invoice' | 'return' | null>(null)
  const close = () => setOpen(null)
  const customer = useCustomerKind(order)
  const actions = useOrderActions()
  const cancellation = useOrderCancellation({ actions, onBothCancelled: onClose })
  const isBusy = actions.isPending || cancellation.isRunning
  const waitsForCustomer = customer === 'loading' ? 'Müşteri bilgisi yükleniyor…' : undefined
  const run = (action: 'approve' | 'ship' | 'deliver') => () => actions.run({ id: order.id, action })
  const isSale = order.orderType === OrderType.Sale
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
      {canInvoiceOrder(order) && <Button onClick={() => setOpen('invoice')}>Satış Faturası Kes</Button>}
      {canReturnOrder(order) && order.stockDocumentId && (
        <Button
          look="secondary"
          disabled={waitsForCustomer !== undefined}
          title={waitsForCustomer}
          onClick={() => setOpen('return')}
        >
          İade
        </Button>
      )}
      {canCancelOrder(order) && (
        <Button
          look="secondary"
          disabled={isBusy || (Boolean(order.invoiceId) && waitsForCustomer !== undefined)}
          title={waitsForCustomer}
          onClick={() => cancellation.start(order, customer)}
        >
          İptal Et
        </Button>
      )}
      <Button look="secondary" onClick={onClose}>
        Kapat
      </Button>
      {cancellation.question}
      {open === 'invoice' && <OrderInvoiceDialog order={order} onInvoiced={onClose} onClose={close} />}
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

const CorporateReturnNote = () => (
  <div className="mb-5 rounded-md bg-amber-soft px-4 py-3 text-amber-ink">
    <p className="font-semibold">Kurumsal Müşteri — Manuel Fatura Gerekir</p>
    <p className="mt-1 text-sm">
      Bu müşteri kurumsal (vergi mükellef) olduğundan iade/iptal faturası <strong>e-Fatura credit note</strong> olarak
      entegratör üzerinden gönderilmelidir. Aşağıdaki "iade faturası oluştur" seçeneği sistem için kayıt açar, ancak
      yasal geçerlilik için e-Fatura portalından da işlem yapılmalıdır.
    </p>
  </div>
)
