/*
 * Shows one customer in a side panel, found through one of their orders. The order history arrives
 * page by page, while identity, figures and habits are read from the first page. A profile that is
 * not identified shows only an explanation and its orders. Clicking an order opens its own page
 * and passes along navigation state made from the current report address.
 */
import { useInfiniteQuery } from '@tanstack/react-query'
import { MapPin, TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { useNavigate, useSearchParams } from 'react-router'
import { relativeTimeText, SHARED_NUMBER_NOTICE } from '@/features/courier/customerSummary'
import { OrderStatusBadge } from '@/features/courier/orderLabels'
import { backToReport } from '@/features/courier/profileLinks'
import {
  type CustomerOrder,
  type CustomerStats,
  customerProfileQuery,
  type CustomerProfile as Profile,
} from '@/services/api/courierReports'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import { PageLoader } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { IfCanOpen } from '@/ui/pageAccess'
import { SidePanel } from '@/ui/SidePanel'
import { mergeById } from '@/utils/lists'
import { formatMoney } from '@/utils/money'
import { formatInteger } from '@/utils/numbers'
import { ChannelBadge, CustomerPhone, SegmentBadge } from './customerBadges'
import { customerDisplayName, formatOrderDay, formatOrderTime, orderFrequencyText } from './customerTexts'
import { ReportErrorBox } from './ReportErrorBox'

interface CustomerProfileProps {
  /** Any order of the customer. */
  orderId: string
  /**
   * Goes into the profile request together with the order, so the profile is asked for with the
   * branch chosen in the report.
   */
  branchId: string
  onClose: () => void
}

/** All orders and figures of the customer who placed an order. */
export function CustomerProfile({ orderId, branchId, onClose }: CustomerProfileProps) {
  const query = useInfiniteQuery(customerProfileQuery(orderId, branchId))
  const pages = query.data?.pages ?? []
  // Undefined until the first answer, and the body uses this to choose between content, error and
  // loader. It stays the first page after more are loaded, so later pages add nothing but orders.
  const [profile] = pages
  // Pages are fetched at different moments, so a new order can shift the list and make two pages
  // overlap. The merge goes by id because the rows use the order id as their React key, which must
  // not repeat.
  const orders = mergeById<CustomerOrder>(
    [],
    pages.flatMap(page => page.orders?.items ?? []),
  )
  // The profile is tested before the error, so a failed fetch of a later page leaves the loaded
  // content on screen. The total falls back to the number of loaded orders if it is missing or 0,
  // which avoids a line such as "5 / 0". Without a next page, onMore is undefined and the button
  // goes away.
  return (
    <SidePanel
      name="Müşteri profili"
      title={profile ? titleOf(profile) : 'Müşteri profili'}
      subtitle={
        profile?.identified && (
          <>
            <SegmentBadge segment={profile.segment} />
            <CustomerPhone source={profile} />
          </>
        )
      }
      onClose={onClose}
    >
      {profile ? (
        <div className="space-y-6">
          <Identity profile={profile} />
          {profile.identified && <Habits profile={profile} />}
          <Section title="Sipariş Geçmişi">
            <Orders
              orders={orders}
              total={profile.orders?.totalCount || orders.length}
              isLoadingMore={query.isFetchingNextPage}
              onMore={query.hasNextPage ? () => query.fetchNextPage() : undefined}
            />
          </Section>
        </div>
      ) : query.isError ? (
        <ReportErrorBox error={query.error} part="profile" onRetry={() => query.refetch()} />
      ) : (
        <PageLoader />
      )}
    </SidePanel>
  )
}

/**
 * An unidentified profile gets the fixed title whatever its displayName holds.
 */
const titleOf = ({ identified, displayName }: Profile) =>
  identified ? customerDisplayName(displayName) : 'Müşteri tanınamadı'

const UNKNOWN =
  'Bu siparişte müşteriyi tanıyacak bir bilgi yok (platform telefon ya da müşteri kimliği paylaşmıyor). Bu yüzden diğer siparişleriyle eşleştirilemiyor.'

/**
 * The Partial type admits that a lookup can miss. A source that is absent or not listed here gives
 * undefined, which React draws as no text.
 */
const IDENTITY_SOURCE_TEXTS: Partial<Record<string, string>> = {
  phone: 'Telefon numarasıyla tanındı',
  platform: 'Platform müşteri kimliğiyle tanındı',
  account: 'QR menü / Dulmaro hesabıyla tanındı',
}

function Identity({ profile }: { profile: Profile }) {
  // Stays above the early return, because a profile can be identified or not and React needs the
  // same hooks on each render.
  const openPage = useWorkspaceNavigate()
  if (!profile.identified) return <p className="rounded-md bg-sunken px-4 py-3 text-muted">{UNKNOWN}</p>
  // The button to the customer card needs a crmCustomerId and is wrapped in IfCanOpen for the page
  // it leads to. The id is encoded, so a slash in it cannot change the path.
  const { crmCustomerId, knownNames = [], identitySource } = profile
  // Drops missing and blank names before they are counted. From ["A", " ", null] one name is left
  // and the line of names is not drawn, as it needs at least two.
  const names = knownNames.filter(name => name?.trim())
  return (
    <div className="space-y-2">
      <p className="text-muted">{IDENTITY_SOURCE_TEXTS[identitySource ?? '']}</p>
      {profile.possiblySharedNumber && (
        <Notice tone="amber" className="flex items-center gap-2">
          <TriangleAlert size={16} aria-hidden className="shrink-0" /> {SHARED_NUMBER_NOTICE}
        </Notice>
      )}
      {names.length > 1 && <p>Siparişlerde görülen isimler: {names.join(', ')}</p>}
      {crmCustomerId && (
        <IfCanOpen page="/customers">
          <Button
            look="secondary"
            size="sm"
            onClick={() => openPage(`/customers/${encodeURIComponent(crmCustomerId)}`)}
          >
            Kayıtlı Müşteri · Müşteri kartını aç
          </Button>
        </IfCanOpen>
      )}
    </div>
  )
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="border-line border-t pt-4">
    <h3 className="mb-2 font-semibold text-faint text-sm uppercase">{title}</h3>
    {children}
  </section>
)

const Habits = ({ profile }: { profile: Profile }) => {
  // A list that the answer leaves out becomes an empty one, so items and addresses then show their
  // "no information" line. Items keep the order of the answer, and the number before each is just
  // its position there.
  const { stats, favoriteItems = [], channels = [], addresses = [] } = profile
  return (
    <>
      {stats && <Stats stats={stats} />}
      <Section title="En Çok Sipariş Ettikleri">
        {favoriteItems.length === 0 && <p className="text-faint">Ürün bilgisi yok.</p>}
        <ol className="space-y-1">
          {favoriteItems.map(({ name, quantity, orderCount }, index) => (
            <li key={name} className="flex justify-between gap-3">
              <span>
                {index + 1}. {name}
              </span>
              <span className="shrink-0 text-faint">
                {formatInteger(quantity)} adet · {formatInteger(orderCount)} siparişte
              </span>
            </li>
          ))}
        </ol>
      </Section>
      <Section title="Kanallar">
        <p className="flex flex-wrap gap-2">
          {channels.map(({ channel, label, orderCount }) => (
            <ChannelBadge
              key={channel}
              channel={channel}
              label={label}
              suffix={`${formatInteger(orderCount)} sipariş`}
            />
          ))}
        </p>
      </Section>
      <Section title="Adresler">
        {addresses.length === 0 && <p className="text-faint">Adres bilgisi yok.</p>}
        <ul className="space-y-2">
          {addresses.map(({ address, orderCount, lastUsedAt }) => (
            <li key={address} className="flex gap-2">
              <MapPin size={16} aria-hidden className="mt-1 shrink-0 text-faint" />
              <span>
                {address}
                <span className="block text-faint text-sm">
                  {formatInteger(orderCount)} sipariş{lastUsedAt && ` · son ${formatOrderDay(lastUsedAt)}`}
                </span>
              </span>
            </li>
          ))}
        </ul>
      </Section>
    </>
  )
}

/**
 * Collects the cells as label and text, then draws them in the order in which they are written. A
 * cell whose text is empty, null or undefined is left out, so a helper can drop its cell by
 * returning nothing. A formatted zero is still a text and stays.
 */
function Stats({ stats }: { stats: CustomerStats }) {
  const { orderCount, cancelledOrderCount = 0, firstOrderAt, lastOrderAt } = stats
  const frequency = orderFrequencyText(stats.avgDaysBetweenOrders)
  // Cancelled orders stand beside the count and are not added to it: 12 orders and 2 cancelled
  // ones read "12 (+2 iptal)". With none cancelled, the bracket is dropped.
  const cells = {
    'Toplam sipariş':
      formatInteger(orderCount) + (cancelledOrderCount > 0 ? ` (+${formatInteger(cancelledOrderCount)} iptal)` : ''),
    'Toplam harcama': formatMoney(stats.totalSpent),
    'Ort. sepet': formatMoney(stats.avgBasket),
    'İlk sipariş': formatOrderDay(firstOrderAt),
    'Son sipariş': `${formatOrderDay(lastOrderAt)} · ${relativeTimeText(lastOrderAt)}`,
    Sıklık: frequency,
  }
  return (
    <dl className="grid grid-cols-2 gap-2">
      {Object.entries(cells).map(
        ([label, value]) =>
          value && (
            <div key={label} className="rounded-md bg-sunken px-3 py-2">
              <dt className="text-faint text-xs">{label}</dt>
              <dd className="font-semibold wrap-anywhere">{value}</dd>
            </div>
          ),
      )}
    </dl>
  )
}

interface OrdersProps {
  orders: readonly CustomerOrder[]
  /**
   * Number of orders in the whole history, which can be more than the loaded ones. With 20 loaded
   * out of 57, the line below the list reads "20 / 57".
   */
  total: number
  isLoadingMore: boolean
  /** Fetches the next page. Undefined if there is none. */
  onMore?: () => void
}

function Orders({ orders, total, isLoadingMore, onMore }: OrdersProps) {
  const navigate = useNavigate()
  // Holds the filters and the open profile of the report. Each click hands it to backToReport, and
  // the result travels as navigation state, not in the address of the order.
  const [query] = useSearchParams()
  // Comes after both hooks, since the number of orders may change between renders while the hooks
  // may not.
  if (orders.length === 0) return <p className="text-faint">Sipariş yok.</p>
  return (
    <>
      <ul className="space-y-2">
        {orders.map(order => (
          <li key={order.id}>
            <button
              type="button"
              className={`w-full rounded-lg border border-line p-3 text-left hover:bg-sunken ${order.isCancelled ? 'opacity-60' : ''}`}
              onClick={() =>
                navigate(`/courier/orders/${encodeURIComponent(order.id)}`, { state: backToReport(query) })
              }
            >
              <OrderFacts order={order} />
            </button>
          </li>
        ))}
      </ul>
      <p className="mt-3 flex items-center justify-between gap-3 text-faint text-sm">
        {formatInteger(orders.length)} / {formatInteger(total)} sipariş gösteriliyor
        {onMore && (
          <Button look="secondary" size="sm" busy={isLoadingMore && 'Yükleniyor…'} onClick={onMore}>
            Daha fazla yükle
          </Button>
        )}
      </p>
    </>
  )
}

/**
 * Its own markup is limited to span and strong because it sits inside a button, where HTML allows
 * no div or p. A cancelled order keeps its place with the amount struck through, and the button
 * around it is dimmed as well.
 */
const OrderFacts = ({ order }: { order: CustomerOrder }) => (
  <>
    <span className="flex justify-between gap-3">
      <span>
        <strong>#{order.orderNo}</strong> <span className="text-faint text-sm">{formatOrderTime(order.createdAt)}</span>
      </span>
      <span className={`tabular-nums ${order.isCancelled ? 'text-faint line-through' : 'font-medium'}`}>
        {formatMoney(order.totalAmount)}
      </span>
    </span>
    <span className="mt-1 flex flex-wrap gap-2">
      <ChannelBadge channel={order.channel} label={order.channelLabel} />
      <OrderStatusBadge value={order.status} />
    </span>
    {order.itemsSummary && <span className="mt-1 block truncate text-muted text-sm">{order.itemsSummary}</span>}
  </>
)
