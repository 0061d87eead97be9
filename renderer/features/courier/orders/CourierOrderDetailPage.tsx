/*
 * Shows one courier order on a page of its own, with its actions, facts and timeline. The page
 * loads the order by the id in the route, and RecordFrame hands the loaded record to the header
 * and the fact panels. The panels derive their rows from that record alone, while the header owns
 * the state of the assign and cancel dialogs. Labels and net amounts come from the same helpers as
 * the order table, so both views agree.
 */
import { useQuery } from '@tanstack/react-query'
import { ArrowLeft, UserPlus } from 'lucide-react'
import { useState } from 'react'
import { useLocation, useNavigate, useParams } from 'react-router'
import { type CourierOrder, courierOrderQuery } from '@/services/api/courierOrders'
import { DELIVERY_PRIORITY_LABELS, CourierOrderStatus as Status } from '@/services/enums/courier'
import { Button, IconButton } from '@/ui/Button'
import { Link } from '@/ui/Link'
import { Panel } from '@/ui/Panel'
import { ToneBadge } from '@/ui/ToneBadge'
import { toTrDateTimeString } from '@/utils/dates'
import { formatTlAmount } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { CustomerHistory } from '../CustomerHistory'
import { AssignAvailableCourierDialog } from '../order/AssignCourier'
import { BranchBadge } from '../order/BranchBadge'
import { contentLines, deliveryMapUrl, netOf } from '../order/contents'
import { deduction, Facts, longText } from '../order/Facts'
import { PoolButton } from '../order/OrderButtons'
import { ContentLines, MapLink } from '../order/OrderContents'
import { NetAmount, OrderCostEditor } from '../order/OrderCostEditor'
import { OrderTimeline } from '../order/OrderTimeline'
import { canEnd } from '../orderActions'
import { newStatusName, OrderStatusBadge, orderSourceLabel, paymentMethodName, publicOrderKind } from '../orderLabels'
import { customerReportBackTo } from '../profileLinks'
import { RecordFrame } from '../RecordFrame'
import { CancelOrder } from './CancelOrder'
import { StatusMenu } from './StatusMenu'

/**
 * Target of the frame's own back link, and of the header's arrow when no other origin is known.
 */
const ORDERS_PATH = '/courier/orders'

export default function CourierOrderDetailPage() {
  // Route parameters are typed as possibly undefined; the default keeps the id a string for the
  // query.
  const { id = '' } = useParams()
  // The arrow leads back to the customer report if the navigation state names one. An order opened
  // from elsewhere falls back to the order list.
  const backPath = customerReportBackTo(useLocation().state) ?? ORDERS_PATH
  return (
    <RecordFrame
      query={useQuery(courierOrderQuery(id))}
      missing="Sipariş bulunamadı."
      errorText="Sipariş yüklenemedi."
      back={{ path: ORDERS_PATH, label: 'Siparişlere dön' }}
    >
      {order => (
        <>
          <OrderHeader key={order.id} order={order} backPath={backPath} />
          <div className="grid items-start gap-4 cw-lg:grid-cols-[minmax(0,1fr)_20rem]">
            <OrderFacts key={order.id} order={order} />
            <Panel title="Zaman Çizelgesi">
              <OrderTimeline orderId={order.id} />
            </Panel>
          </div>
        </>
      )}
    </RecordFrame>
  )
}

/**
 * The page keys this component by order id, so moving to another order mounts it anew. Without the
 * key, an open dialog and a reason typed for one order would carry over to the next.
 */
function OrderHeader({ order, backPath }: { order: CourierOrder; backPath: string }) {
  const navigate = useNavigate()
  // One value for both dialogs, so they can't be open together.
  const [dialog, setDialog] = useState<'assign' | 'cancel' | null>(null)
  // Kept outside the dialog: an employee who closes it to look something up doesn't have to type the reason again.
  const [reason, setReason] = useState('')
  // Decides which buttons appear. An order with a courier can be reassigned as long as canEnd
  // allows it; one without a courier can be assigned while its status is not above
  // SearchingCourier. That comparison relies on the numeric order of the enum, so renumbering the
  // statuses would change who sees the button. The status menu disappears for cancelled orders,
  // and the cancel button follows canEnd alone.
  const { status } = order
  return (
    <header className="mb-6 flex flex-wrap items-center gap-3">
      <IconButton icon={ArrowLeft} label="Geri" onClick={() => navigate(backPath)} />
      <div className="mr-auto min-w-0">
        <h1 className="flex flex-wrap items-center gap-3 font-semibold text-2xl">
          Sipariş #{order.orderNo} <OrderStatusBadge value={status} label={newStatusName(order)} />
        </h1>
        <p className="mt-1 flex items-center gap-2 text-muted">
          {toTrDateTimeString(order.createdAt)} <BranchBadge branchId={order.branchId} />
        </p>
      </div>
      <div className="flex flex-wrap items-center gap-2">
        <PoolButton order={order} label="Havuza Gönder" />
        {(order.assignedCourierId ? canEnd(status) : status <= Status.SearchingCourier) && (
          <Button look="secondary" size="sm" icon={UserPlus} onClick={() => setDialog('assign')}>
            Kurye Ata
          </Button>
        )}
        {status !== Status.Cancelled && <StatusMenu order={order} />}
        {canEnd(status) && (
          <Button look="danger" size="sm" onClick={() => setDialog('cancel')}>
            İptal Et
          </Button>
        )}
      </div>
      {dialog === 'assign' && <AssignAvailableCourierDialog order={order} onClose={() => setDialog(null)} />}
      {dialog === 'cancel' && (
        <CancelOrder order={order} reason={reason} onReason={setReason} onClose={() => setDialog(null)} />
      )}
    </header>
  )
}

function OrderFacts({ order }: { order: CourierOrder }) {
  // An order whose items yield no lines gets no contents panel at all, rather than an empty one.
  const lines = contentLines(order.items)
  return (
    <div className="space-y-4">
      <CustomerFacts order={order} />
      <CustomerHistory order={order} />
      <PackageFacts order={order} />
      {lines.length > 0 && (
        <Panel title="Sipariş İçeriği">
          <ContentLines lines={lines} showsCosts />
        </Panel>
      )}
      <MoneyFacts order={order} />
      <CourierFacts order={order} />
    </div>
  )
}

/**
 * These two texts are badge tooltips that tell staff how far to rely on a number. The first goes
 * with the customer's phone when the order flags it as verified, the second with a differing
 * contact phone.
 */
const VERIFIED = 'Bu numara müşterinin SMS ile doğruladığı hesap telefonudur.'
const UNVERIFIED = 'Bu numara müşterinin adres kaydına elle yazdığı metindir; SMS ile doğrulanmamıştır.'

/**
 * Name, phone and address fall back to a dash. The optional rows instead pass on a false or empty
 * value when there is nothing to tell. The contact phone appears just when it differs from the
 * customer's, so the same number isn't listed twice.
 */
function CustomerFacts({ order }: { order: CourierOrder }) {
  const { customerPhone, contactPhone, deliveryLatitude, deliveryLongitude } = order
  const mapUrl = deliveryMapUrl(order)
  // Compared with null because 0 is a valid coordinate that a truthiness test would drop. The map
  // link has its own test, so coordinates can appear without it.
  const isLocated = deliveryLatitude != null && deliveryLongitude != null
  return (
    <Facts
      title="Müşteri Bilgileri"
      rows={{
        'Ad Soyad': order.customerName || '-',
        Telefon: (
          <>
            {customerPhone || '-'}{' '}
            {customerPhone && order.isCustomerPhoneVerified && (
              <ToneBadge tone="green" title={VERIFIED}>
                ✓ Doğrulanmış
              </ToneBadge>
            )}
          </>
        ),
        'Teslim alan kişi telefonu': contactPhone && contactPhone !== customerPhone && (
          <>
            {contactPhone}{' '}
            <ToneBadge tone="gray" title={UNVERIFIED}>
              Doğrulanmamış
            </ToneBadge>
          </>
        ),
        Adres: longText(order.customerAddress) || '-',
        'Adres Tarifi': longText(order.addressDirections),
        Koordinatlar: isLocated && (
          <>
            {deliveryLatitude}, {deliveryLongitude} {mapUrl && <MapLink url={mapUrl} />}
          </>
        ),
      }}
    />
  )
}

/**
 * Widened so that a priority missing from the table falls back to the name sent by the server.
 */
const priorityNames: Partial<Record<number, string>> = DELIVERY_PRIORITY_LABELS

/**
 * Weight and distance are tested against null, not for truthiness: a value of 0 still gets its
 * unit, while a missing one yields false instead of a bare "kg" or "km".
 */
function PackageFacts({ order }: { order: CourierOrder }) {
  const kind = publicOrderKind(order)
  return (
    <Facts
      title="Paket Bilgileri"
      rows={{
        Platform: (
          <>
            {orderSourceLabel(order)} {kind && <ToneBadge tone={kind.tone}>{kind.label}</ToneBadge>}
          </>
        ),
        Öncelik: priorityNames[order.priority ?? -1] ?? order.priorityName,
        'Paket Sayisi': order.packageCount,
        Ağırlık: order.packageWeight != null && `${formatNumber(order.packageWeight, [0, 2])} kg`,
        Açıklama: longText(order.packageDescription),
        Not: longText(order.note),
        Mesafe: order.distanceKm != null && `${formatNumber(order.distanceKm, [0, 2])} km`,
      }}
    />
  )
}

/**
 * The discount row's name is computed: code "YAZ10" gives "İndirim (YAZ10)", no code gives plain
 * "İndirim". Both net rows use netOf, the first with isBeforeCost to leave the product cost out. A
 * cost changed in the editor below therefore concerns the second net figure, not the first.
 */
const MoneyFacts = ({ order }: { order: CourierOrder }) => (
  <Facts
    title="Ücret Bilgileri"
    rows={{
      'Ödeme Yöntemi': paymentMethodName(order.paymentMethod) ?? '-',
      'Ara Toplam': formatTlAmount(order.subTotal),
      'Teslimat Ücreti': formatTlAmount(order.deliveryFee),
      'Kurye Ücreti': formatTlAmount(order.courierFee),
      'Platform Ücreti': formatTlAmount(order.platformFee),
      Komisyon: deduction(formatTlAmount(order.platformCommissionAmount)),
      [order.discountCode ? `İndirim (${order.discountCode})` : 'İndirim']: deduction(
        formatTlAmount(order.discountAmount),
      ),
      Bahşiş: formatTlAmount(order.tipAmount),
      'Ürün Maliyeti': deduction(formatTlAmount(order.totalCost)),
      Toplam: <strong className="text-xl">{formatTlAmount(order.totalAmount)}</strong>,
      'Net (Platform Sonrası)': <NetAmount value={netOf(order, { isBeforeCost: true })} format={formatTlAmount} />,
      'Net Kâr (Maliyet Sonrası)': <NetAmount value={netOf(order)} format={formatTlAmount} />,
    }}
  >
    <OrderCostEditor order={order} />
  </Facts>
)

/**
 * The courier's name decides whether there are facts to show; the id decides just whether the name
 * is a link. Missing pickup or delivery times are passed on as they are instead of being formatted
 * as dates.
 */
const CourierFacts = ({ order }: { order: CourierOrder }) =>
  order.assignedCourierName ? (
    <Facts
      title="Kurye Bilgileri"
      rows={{
        // A courier of another company's fleet has no page here.
        Kurye: order.assignedCourierId ? (
          <Link to={`/courier/couriers/${order.assignedCourierId}`} className="text-accent-ink hover:underline">
            {order.assignedCourierName}
          </Link>
        ) : (
          order.assignedCourierName
        ),
        'Alınma Zamanı': order.actualPickupTime && toTrDateTimeString(order.actualPickupTime),
        'Teslim Zamanı': order.actualDeliveryTime && toTrDateTimeString(order.actualDeliveryTime),
      }}
    />
  ) : (
    <Panel title="Kurye Bilgileri" empty="Henüz kurye atanmadı." />
  )
