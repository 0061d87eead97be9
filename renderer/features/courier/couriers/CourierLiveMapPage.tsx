import { useQuery } from '@tanstack/react-query'
import type { LatLngTuple } from 'leaflet'
import { Bike, Car, Footprints, type LucideIcon, Phone, RefreshCw, TriangleAlert } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { Marker, Popup, useMap } from 'react-leaflet'
import { activeOrdersQuery, type CourierOrder } from '@/services/api/courierOrders'
import { type Courier, couriersQuery } from '@/services/api/couriers'
import { CourierType, CourierVehicleType } from '@/services/enums/courier'
import { IconButton } from '@/ui/Button'
import { Link } from '@/ui/Link'
import { MapView } from '@/ui/MapView'
import { mapPin } from '@/ui/mapIcons'
import { QueryView } from '@/ui/QueryView'
import { type BadgeTone, ToneBadge, ToneDot } from '@/ui/ToneBadge'
import { useNow } from '@/ui/useNow'
import { readNumber } from '@/utils/numbers'
import { jitteredPollIntervalFn, stopPollingOnClientError } from '@/utils/polling'
import { isLocationStale, LOCATION_STALE_MINUTES, locationAgeText } from '../location'
import {
  courierName,
  courierTypeName,
  courierTypeTone,
  newStatusName,
  OrderStatusBadge,
  vehicleTypeName,
} from '../orderLabels'

const POLL = stopPollingOnClientError(jitteredPollIntervalFn(10_000))
const ISTANBUL: LatLngTuple = [41.0082, 28.9784]
const ONLINE = { isOnline: true }

/**
 * Blue for staff, green for freelancers, grey for couriers whose last position is old; red for an order's destination.
 */
const PINS = {
  staff: mapPin(),
  freelance: mapPin('hue-rotate-[270deg]'),
  stale: mapPin('grayscale opacity-55'),
  order: mapPin('hue-rotate-[150deg] saturate-200'),
}

function place(north: unknown, east: unknown): LatLngTuple | undefined {
  const [latitude, longitude] = [readNumber(north), readNumber(east)]
  return latitude === undefined || longitude === undefined ? undefined : [latitude, longitude]
}
const courierPlace = ({ currentLatitude, currentLongitude }: Courier) => place(currentLatitude, currentLongitude)
const orderPlace = ({ deliveryLatitude, deliveryLongitude }: CourierOrder) => place(deliveryLatitude, deliveryLongitude)

function availability({ currentOrderId, isAvailable, isOnline }: Courier): { label: string; tone: BadgeTone } {
  if (currentOrderId) return { label: 'Mesgul', tone: 'orange' }
  if (isAvailable) return { label: 'Musait', tone: 'green' }
  return isOnline ? { label: 'Online', tone: 'blue' } : { label: 'Offline', tone: 'gray' }
}

/** Map of the couriers who are online and of the active orders' destinations. */
export default function CourierLiveMapPage() {
  const couriers = useQuery({ ...couriersQuery(ONLINE), refetchInterval: POLL })
  const orders = useQuery({ ...activeOrdersQuery(), refetchInterval: POLL })
  const now = useNow()
  /** A new object at each click, so that the map moves even if the same place is chosen again. */
  const [target, lookAt] = useState<{ place: LatLngTuple } | null>(null)
  const show = (found?: LatLngTuple) => found && (() => lookAt({ place: found }))
  return (
    <div className="grid gap-4 cw-sm:grid-cols-[18rem_minmax(0,1fr)]">
      <aside className="space-y-4 cw-sm:max-h-[calc(100vh-10rem)] cw-sm:overflow-y-auto">
        <header className="flex items-center gap-3">
          <h1 className="font-semibold text-xl">Canli Harita</h1>
          <ToneBadge tone="green">
            <ToneDot tone="green" /> {couriers.data?.length ?? 0}
          </ToneBadge>
          <IconButton
            icon={RefreshCw}
            label="Yenile"
            className="ml-auto"
            disabled={couriers.isFetching}
            onClick={() => couriers.refetch()}
          />
        </header>
        <Section title={`Online Kuryeler (${couriers.data?.length ?? 0})`}>
          <QueryView query={couriers} errorText="Kuryeler yüklenemedi." empty={<EmptyNote text="Online kurye yok" />}>
            {rows => (
              <ul className="space-y-2">
                {rows.map(courier => (
                  <Entry key={courier.id} onClick={show(courierPlace(courier))}>
                    <CourierEntry courier={courier} now={now} />
                  </Entry>
                ))}
              </ul>
            )}
          </QueryView>
        </Section>
        <Section title={`Aktif Siparisler (${orders.data?.length ?? 0})`}>
          <QueryView query={orders} errorText="Siparişler yüklenemedi." empty={<EmptyNote text="Aktif siparis yok" />}>
            {rows => (
              <ul className="space-y-2">
                {rows.map(order => (
                  <Entry key={order.id} onClick={show(orderPlace(order))}>
                    <OrderEntry order={order} />
                  </Entry>
                ))}
              </ul>
            )}
          </QueryView>
        </Section>
      </aside>
      <MapView center={ISTANBUL} zoom={12} className="h-[calc(100vh-10rem)] min-h-96">
        <FlyTo target={target} />
        {couriers.data?.map(courier => (
          <CourierPin key={courier.id} courier={courier} now={now} />
        ))}
        {orders.data?.map(order => (
          <OrderPin key={order.id} order={order} />
        ))}
      </MapView>
    </div>
  )
}

function FlyTo({ target }: { target: { place: LatLngTuple } | null }) {
  const map = useMap()
  useEffect(() => {
    if (target) map.flyTo(target.place, 15, { duration: 1 })
  }, [map, target])
  return null
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section>
    <h2 className="mb-2 font-semibold">{title}</h2>
    {children}
  </section>
)

const EmptyNote = ({ text }: { text: string }) => <p className="text-faint">{text}</p>

/** Disabled without `onClick`: a courier or order without a position can't be shown on the map. */
const Entry = ({ onClick, children }: { onClick?: () => void; children: ReactNode }) => (
  <li>
    <button
      type="button"
      disabled={!onClick}
      className="w-full space-y-1 rounded-lg border border-line bg-surface p-3 text-left enabled:hover:bg-sunken disabled:opacity-60"
      onClick={onClick}
    >
      {children}
    </button>
  </li>
)

const VEHICLE_TYPE_ICONS: Partial<Record<CourierVehicleType, LucideIcon>> = {
  [CourierVehicleType.Car]: Car,
  [CourierVehicleType.OnFoot]: Footprints,
}

function CourierEntry({ courier, now }: { courier: Courier; now: Date }) {
  const { label, tone } = availability(courier)
  const age = locationAgeText(courier.lastLocationAt, now)
  const Vehicle = VEHICLE_TYPE_ICONS[courier.vehicleType] ?? Bike
  return (
    <>
      <span className="flex items-center gap-2">
        <ToneDot tone={courierTypeTone(courier.courierType)} />
        <span className="min-w-0 flex-1 truncate font-medium">{courierName(courier)}</span>
        <ToneBadge tone={tone}>{label}</ToneBadge>
      </span>
      <span className="flex items-center gap-1 text-muted text-sm">
        <Vehicle size={14} aria-hidden />
        {vehicleTypeName(courier.vehicleType)} {!courierPlace(courier) && '(Konum yok)'}
      </span>
      {isLocationStale(courier.lastLocationAt, now) ? (
        <ToneBadge tone="amber" title={`Konum ${LOCATION_STALE_MINUTES} dakikadan eski — kurye burada olmayabilir`}>
          <TriangleAlert size={12} aria-hidden /> Bayat · {age}
        </ToneBadge>
      ) : (
        <span className="block text-faint text-sm">Konum {age}</span>
      )}
    </>
  )
}

const OrderEntry = ({ order }: { order: CourierOrder }) => (
  <>
    <span className="flex items-center justify-between gap-2">
      <strong className="truncate" title={order.orderNo}>
        #{order.orderNo}
      </strong>
      <OrderStatusBadge value={order.status} label={newStatusName(order)} />
    </span>
    <span className="block text-sm">{order.customerName}</span>
    {order.assignedCourierName && <span className="block text-muted text-sm">Kurye: {order.assignedCourierName}</span>}
  </>
)

function CourierPin({ courier, now }: { courier: Courier; now: Date }) {
  const position = courierPlace(courier)
  if (!position) return null
  const isStale = isLocationStale(courier.lastLocationAt, now)
  const kind = courier.courierType === CourierType.Staff ? 'staff' : 'freelance'
  return (
    <Marker position={position} icon={PINS[isStale ? 'stale' : kind]} title={courierName(courier)}>
      <Popup>
        <strong>{courierName(courier)}</strong>
        <br />
        {vehicleTypeName(courier.vehicleType)}
        {courier.vehiclePlate && ` - ${courier.vehiclePlate}`}
        <br />
        Tip: {courierTypeName(courier.courierType)}
        <br />
        Durum: {availability(courier).label}
        <br />
        <span className={isStale ? 'text-amber-ink' : ''}>
          Konum: {locationAgeText(courier.lastLocationAt, now)}
          {isStale && ' (bayat)'}
        </span>
        {courier.phone && (
          <span className="flex items-center gap-1">
            <Phone size={12} aria-hidden /> {courier.phone}
          </span>
        )}
        <Link to={`/courier/couriers/${courier.id}`} className="block">
          Detay
        </Link>
      </Popup>
    </Marker>
  )
}

function OrderPin({ order }: { order: CourierOrder }) {
  const position = orderPlace(order)
  if (!position) return null
  return (
    <Marker position={position} icon={PINS.order} title={`#${order.orderNo}`}>
      <Popup>
        <strong>Siparis #{order.orderNo}</strong>
        <br />
        Musteri: {order.customerName}
        <br />
        Durum: <OrderStatusBadge value={order.status} label={newStatusName(order)} />
        {order.assignedCourierName && (
          <>
            <br />
            Kurye: {order.assignedCourierName}
          </>
        )}
        {order.customerAddress && (
          <>
            <br />
            {order.customerAddress}
          </>
        )}
        <Link to={`/courier/orders/${order.id}`} className="block">
          Detay
        </Link>
      </Popup>
    </Marker>
  )
}
