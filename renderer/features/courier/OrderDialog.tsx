import { useQuery } from '@tanstack/react-query'
import { type CourierOrder, courierOrderQuery } from '@/services/api/courierOrders'
import { LoadingState } from '@/ui/loading'
import { DialogClose, Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { toTrDateTimeString } from '@/utils/dates'
import { formatTlAmount } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { CustomerHistory } from './CustomerHistory'
import { contentLines, netOf } from './order/contents'
import { deduction, Facts, longText } from './order/Facts'
import { ContentLines } from './order/OrderContents'
import { NetAmount, OrderCostEditor } from './order/OrderCostEditor'
import { OrderTimeline } from './order/OrderTimeline'
import { newStatusName, OrderStatusBadge, paymentMethodName } from './orderLabels'

/** Summary of a package order, shown over the screen that lists it. */
export function OrderDialog({ orderId, onClose }: { orderId: string; onClose: () => void }) {
  const order = useQuery(courierOrderQuery(orderId))
  return (
    <Modal title={order.data ? `Siparis #${order.data.orderNo}` : 'Siparis Detayi'} size="3xl" onClose={onClose}>
      <QueryView query={order} loading={<LoadingState message="Yukleniyor..." />} errorText="Sipariş yüklenemedi.">
        {loaded => <Summary order={loaded} onClose={onClose} />}
      </QueryView>
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

function Summary({ order, onClose }: { order: CourierOrder; onClose: () => void }) {
  const lines = contentLines(order.items)
  return (
    <div className="space-y-4">
      <p className="flex items-center gap-3">
        <OrderStatusBadge value={order.status} label={newStatusName(order)} />
        <span className="text-muted">{toTrDateTimeString(order.createdAt)}</span>
      </p>
      <Facts
        title="Musteri Bilgileri"
        rows={{
          'Ad Soyad': order.customerName || '-',
          Telefon: order.customerPhone || '-',
          Adres: order.customerAddress || '-',
        }}
      />
      <CustomerHistory order={order} onLeave={onClose} />
      <Facts
        title="Paket Bilgileri"
        rows={{
          'Paket Sayisi': order.packageCount ?? 0,
          Agirlik: order.packageWeight != null && `${formatNumber(order.packageWeight, [0, 2])} kg`,
          Aciklama: longText(order.packageDescription),
          Not: order.note,
          Mesafe: order.distanceKm != null && `${formatNumber(order.distanceKm, [0, 2])} km`,
        }}
      />
      {lines.length > 0 && (
        <Panel title="Siparis Icerigi">
          <ContentLines lines={lines} showsCosts />
        </Panel>
      )}
      <Facts
        title="Ucret Bilgileri"
        rows={{
          'Odeme Yontemi': paymentMethodName(order.paymentMethod) ?? '-',
          'Ara Toplam': formatTlAmount(order.subTotal),
          'Teslimat Ucreti': formatTlAmount(order.deliveryFee),
          'Kurye Ucreti': formatTlAmount(order.courierFee),
          Komisyon: deduction(formatTlAmount(order.platformCommissionAmount)),
          Indirim: deduction(formatTlAmount(order.discountAmount)),
          Toplam: <strong className="text-lg">{formatTlAmount(order.totalAmount)}</strong>,
          'Net / Kar': <NetAmount value={netOf(order, { isBeforeCost: true })} format={formatTlAmount} />,
        }}
      >
        <OrderCostEditor order={order} />
      </Facts>
      {(order.actualPickupTime || order.actualDeliveryTime) && (
        <Facts
          title="Teslimat"
          rows={{
            'Alinma Zamani': order.actualPickupTime && toTrDateTimeString(order.actualPickupTime),
            'Teslim Zamani': order.actualDeliveryTime && toTrDateTimeString(order.actualDeliveryTime),
          }}
        />
      )}
      {order.cancelReason && <Notice tone="red">Iptal Nedeni: {order.cancelReason}</Notice>}
      <Panel title="Zaman Cizelgesi">
        <OrderTimeline orderId={order.id} />
      </Panel>
    </div>
  )
}
