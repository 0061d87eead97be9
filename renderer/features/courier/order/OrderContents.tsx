/*
 * Shows the contents of a courier order: its lines, its notes and, for orders from a public
 * channel, the delivery and payment details. The raw items pass through `contentLines` once, and
 * that one result feeds both the count badges in the heading and the list below them.
 * `ContentLines` and `MapLink` take plain values instead of an order, so they can be used on their
 * own. `KIOSK_BUILD` is checked separately in `Delivery` and in `Notes`, so a new customer field
 * needs its own check where it is shown.
 */
import type { CourierOrder } from '@/services/api/courierOrders'
import { Notice } from '@/ui/Notice'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { KIOSK_BUILD } from '@/utils/build'
import { formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { isKnownPaymentStatus, PaymentStatusBadge, paymentMethodName, publicOrderKind } from '../orderLabels'
import { type ContentLine, contentLines, deliveryMapUrl, isPublicOrder, splitOrderNotes } from './contents'

/**
 * Also sets the order of the badges. Kinds without an entry, `product` and `other`, aren't
 * counted.
 */
const COUNTED: readonly { kind: ContentLine['kind']; label: string; tone: BadgeTone }[] = [
  { kind: 'extra', label: 'eklenen malzeme', tone: 'green' },
  { kind: 'option', label: 'seçim', tone: 'gray' },
  { kind: 'removed', label: 'çıkarılan malzeme', tone: 'red' },
]

/** An order's lines and notes. A locked device shows no customer data. */
export function OrderContents({ order }: { order: CourierOrder }) {
  const lines = contentLines(order.items)
  return (
    <div className="space-y-4">
      {isPublicOrder(order) && <Delivery order={order} />}
      <section>
        <h3 className="mb-2 flex flex-wrap items-center gap-2 font-semibold">
          Sipariş İçeriği
          {COUNTED.map(({ kind, label, tone }) => {
            // Counts lines, not pieces: one extra with quantity 3 adds 1 to the badge.
            const count = lines.filter(line => line.kind === kind).length
            // The comparison matters: `count && …` would put a bare 0 in the heading, while
            // `false` renders nothing.
            return count > 0 && <ToneBadge key={kind} tone={tone}>{`${count} ${label}`}</ToneBadge>
          })}
        </h3>
        {lines.length === 0 ? (
          <p className="text-faint">Bu sipariş için kalem bilgisi yok.</p>
        ) : (
          <ContentLines lines={lines} />
        )}
      </section>
      <Notes order={order} />
    </div>
  )
}

/**
 * `ContentLines` also uses this table to tell products from the rest. A kind without a mark, so
 * `other` as well as `product`, gets the quantity, cost and font of a product. Giving `other` a
 * mark would change all three.
 */
const MARKS: Partial<Record<ContentLine['kind'], string>> = { removed: '− ', extra: '+ ', option: '• ' }
const LOOKS: Partial<Record<ContentLine['kind'], string>> = {
  removed: 'text-red-ink line-through',
  extra: 'text-green-ink',
  option: 'text-muted',
}

/**
 * Without `showsCosts`, neither the cost of a product nor the word for a free extra appears.
 */
interface ContentLinesProps {
  lines: readonly ContentLine[]
  /** Also shows what the goods cost the business. */
  showsCosts?: boolean
}

/** Products, each followed by its options, extras and removed ingredients. */
export const ContentLines = ({ lines, showsCosts = false }: ContentLinesProps) => (
  <ul className="space-y-1">
    {lines.map(({ name, quantity, price, cost, level, kind }, index) => {
      // Decides from which quantity the number is shown. A product with 1 reads "1 × ", but an
      // extra only gets a number above 1, such as "2 × ". A product with quantity 0 shows no
      // number, because 0 means that the platform didn't send it. The cost is per piece and is
      // multiplied here, so 2 pieces at 15 show 30; the price is shown as it is.
      const isProduct = !MARKS[kind]
      // A price that can't be read has become 0 in `contentLines` and so counts as free too.
      // Without `showsCosts`, a price of 0 is left blank.
      const isFree = showsCosts && kind === 'extra' && price === 0
      return (
        <li key={index} className="flex gap-3" style={{ paddingLeft: level * 16 }}>
          <span className={`min-w-0 flex-1 wrap-anywhere ${LOOKS[kind] ?? 'font-medium'}`}>
            {MARKS[kind]}
            {quantity > (isProduct ? 0 : 1) && kind !== 'removed' && `${formatNumber(quantity, [0, 3])} × `}
            {name}
          </span>
          {kind !== 'removed' && (
            <span className="money">
              {isFree ? 'Ücretsiz' : price !== 0 && formatMoney(price)}
              {showsCosts && isProduct && cost > 0 && (
                <span className="block text-faint text-sm">Maliyet: {formatMoney(quantity * cost)}</span>
              )}
            </span>
          )}
        </li>
      )
    })}
  </ul>
)

function Delivery({ order }: { order: CourierOrder }) {
  const { paymentStatus, paymentMethod, customerAddress, addressDirections } = order
  const kind = publicOrderKind(order)
  // Text of only spaces becomes empty here, so it shows neither an empty address line nor, on a
  // locked device, the message that an address is hidden.
  const [address, directions] = [customerAddress?.trim(), addressDirections?.trim()]
  const method = paymentMethodName(paymentMethod)
  // Undefined without a usable position, and then there is no link. It points at the customer's
  // destination, so it belongs in the branch that a locked device doesn't render.
  const mapUrl = deliveryMapUrl(order)
  return (
    <section className="space-y-1 rounded-lg bg-sunken p-3">
      <h3 className="flex flex-wrap items-center gap-2 font-semibold">
        Teslimat & Ödeme
        {kind && <ToneBadge tone={kind.tone}>{kind.label}</ToneBadge>}
        {isKnownPaymentStatus(paymentStatus) && <PaymentStatusBadge value={paymentStatus} />}
      </h3>
      {method && <p>Ödeme: {method}</p>}
      {KIOSK_BUILD ? (
        (address || directions) && <p className="text-faint">Teslimat adresi bu cihazda gizlidir (kilitli mod).</p>
      ) : (
        <>
          {address && <p className="whitespace-pre-line wrap-anywhere">Adres: {address}</p>}
          {directions && <p className="whitespace-pre-line wrap-anywhere">Adres tarifi: {directions}</p>}
          {mapUrl && <MapLink url={mapUrl} />}
        </>
      )}
    </section>
  )
}

export const MapLink = ({ url }: { url: string }) => (
  <a href={url} target="_blank" rel="noopener noreferrer" className="text-accent-ink underline">
    Haritada Aç ↗
  </a>
)

function Notes({ order }: { order: CourierOrder }) {
  const notes = splitOrderNotes(order)
  // Must be read from the full notes, before the next step blanks them. It keeps a locked device
  // from claiming that nothing was entered when a note is merely hidden.
  const isHidden = KIOSK_BUILD && Boolean(notes.customer || notes.manual)
  // Only these two texts are blanked. The description and the connection's note are shown on every
  // device.
  const [customer, manual] = KIOSK_BUILD ? ['', ''] : [notes.customer, notes.manual]
  return (
    <section className="space-y-2 border-line border-t pt-3">
      {customer && (
        <Notice tone="amber">
          <h4 className="font-semibold text-sm">Müşteri Notu</h4>
          <p className="whitespace-pre-line wrap-anywhere">{customer}</p>
        </Notice>
      )}
      <Note title="Sipariş Açıklaması" text={notes.description} />
      <Note title="Not" text={manual} />
      {!customer && !notes.description && !manual && !isHidden && <p className="text-faint">Açıklama girilmemiş.</p>}
      {isHidden && <p className="text-faint">Müşteri notu bu cihazda gizlidir (kilitli mod).</p>}
      {notes.connection && <p className="text-faint text-xs">Bağlantı: {notes.connection}</p>}
    </section>
  )
}

/**
 * An empty text is returned as it is, and React renders an empty string as nothing, so the title
 * disappears too.
 */
const Note = ({ title, text }: { title: string; text: string }) =>
  text && (
    <div>
      <h4 className="text-muted text-sm">{title}</h4>
      <p className="whitespace-pre-line wrap-anywhere">{text}</p>
    </div>
  )
