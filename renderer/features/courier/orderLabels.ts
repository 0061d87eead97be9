/*
 * Turns the numeric codes and loosely filled text fields of orders, couriers and integration
 * accounts into Turkish labels and badge tones. Several lookups retype an enum's label table as a
 * partial record of numbers, so that a code the enum lacks reads as undefined and the function
 * must choose a fallback. Those fallbacks differ: a fixed word, the number itself, text sent by
 * the server, or nothing for the caller to fill in. The functions keep no state and read just the
 * record they are given.
 */
import type { CourierOrder } from '@/services/api/courierOrders'
import type { Courier } from '@/services/api/couriers'
import {
  COURIER_PAYMENT_METHOD_LABELS,
  COURIER_STATUS_LABELS,
  COURIER_TYPE_LABELS,
  COURIER_VEHICLE_LABELS,
  type CourierPaymentMethod,
  CourierStatus,
  CourierType,
  type CourierVehicleType,
  EXTERNAL_PLATFORM_LABELS,
  ExternalPlatform,
  INTEGRATION_PLATFORM_LABELS,
  type IntegrationPlatform,
  COURIER_ORDER_STATUS_LABELS as LABELS,
  ORDER_PAYMENT_STATUS_LABELS,
  OrderPaymentStatus,
  PUBLIC_ORDER_TYPE_LABELS,
  PublicOrderType,
  CourierOrderStatus as Status,
} from '@/services/enums/courier'
import { type BadgeTone, statusPill } from '@/ui/ToneBadge'
import { isQrMenuName, QR_MENU_LABEL, sourceNameOrQr } from '@/utils/orderSources'

/**
 * Shared by the status badge and orderStatusName, so both use one wording for a code without a
 * label.
 */
const unknownLabel = () => 'Bilinmiyor'

/**
 * Pairs each status with a tone and its label. The order pages also pass newStatusName(order) as
 * the label, which is undefined for the statuses listed here.
 */
export const OrderStatusBadge = statusPill(
  {
    [Status.Pending]: ['amber', LABELS[Status.Pending]],
    [Status.Preparing]: ['blue', LABELS[Status.Preparing]],
    [Status.ReadyForPickup]: ['green', LABELS[Status.ReadyForPickup]],
    [Status.SearchingCourier]: ['purple', LABELS[Status.SearchingCourier]],
    [Status.CourierAssigned]: ['indigo', LABELS[Status.CourierAssigned]],
    [Status.CourierAccepted]: ['indigo', LABELS[Status.CourierAccepted]],
    [Status.CourierEnRoute]: ['orange', LABELS[Status.CourierEnRoute]],
    [Status.CourierAtStore]: ['orange', LABELS[Status.CourierAtStore]],
    [Status.PickedUp]: ['orange', LABELS[Status.PickedUp]],
    [Status.OnTheWay]: ['orange', LABELS[Status.OnTheWay]],
    [Status.NearDelivery]: ['sky', LABELS[Status.NearDelivery]],
    [Status.Delivered]: ['green', LABELS[Status.Delivered]],
    [Status.Cancelled]: ['red', LABELS[Status.Cancelled]],
    [Status.Failed]: ['red', LABELS[Status.Failed]],
    [Status.Returned]: ['gray', LABELS[Status.Returned]],
  },
  { unknownLabel },
)

/**
 * Widened on purpose: with the enum as key type, the compiler would treat every lookup as found
 * and the fallbacks below as pointless.
 */
const orderStatusNames: Partial<Record<number, string>> = LABELS

/** The server's label for a status that this version of the program doesn't know. Undefined for known ones. */
export const newStatusName = ({ status, statusName }: CourierOrder) =>
  status in orderStatusNames ? undefined : statusName

/**
 * Sees just the number, so unlike newStatusName it can't fall back on the server's own name for
 * the status.
 */
export const orderStatusName = (status: Status) => orderStatusNames[status] ?? unknownLabel()

const paymentMethodNames: Partial<Record<number, string>> = COURIER_PAYMENT_METHOD_LABELS
/**
 * An absent method is looked up as -1, which gives undefined as long as the table has no such key.
 * The caller picks the placeholder; the detail page shows a dash.
 */
export const paymentMethodName = (method?: CourierPaymentMethod | null) => paymentMethodNames[method ?? -1]

const paymentNames: Partial<Record<number, string>> = ORDER_PAYMENT_STATUS_LABELS
/**
 * The typeof test has to come first: `in` converts its left side to a property key, so the text
 * "1" would otherwise pass for the number 1.
 */
export const isKnownPaymentStatus = (status: unknown): status is OrderPaymentStatus =>
  typeof status === 'number' && status in paymentNames

export const PaymentStatusBadge = statusPill({
  [OrderPaymentStatus.Awaited]: ['amber', ORDER_PAYMENT_STATUS_LABELS[OrderPaymentStatus.Awaited]],
  [OrderPaymentStatus.Paid]: ['green', ORDER_PAYMENT_STATUS_LABELS[OrderPaymentStatus.Paid]],
  [OrderPaymentStatus.Overdue]: ['orange', ORDER_PAYMENT_STATUS_LABELS[OrderPaymentStatus.Overdue]],
  [OrderPaymentStatus.Cancelled]: ['gray', ORDER_PAYMENT_STATUS_LABELS[OrderPaymentStatus.Cancelled]],
})

/**
 * With String as the fallback, an unlisted code is turned into its own digits, where the order
 * badge uses a word.
 */
export const CourierStatusBadge = statusPill(
  {
    [CourierStatus.Active]: ['green', COURIER_STATUS_LABELS[CourierStatus.Active]],
    [CourierStatus.AwaitingApproval]: ['amber', COURIER_STATUS_LABELS[CourierStatus.AwaitingApproval]],
    [CourierStatus.Passive]: ['gray', COURIER_STATUS_LABELS[CourierStatus.Passive]],
    [CourierStatus.OnLeave]: ['blue', COURIER_STATUS_LABELS[CourierStatus.OnLeave]],
    [CourierStatus.Suspended]: ['red', COURIER_STATUS_LABELS[CourierStatus.Suspended]],
  },
  { unknownLabel: String },
)

/** Some servers keep a courier's name in the login, others in the record itself. */
export function courierFullName({ user, ...own }: Courier): string | undefined {
  // One filled name in the login is enough to take both parts from there, so the two sources never
  // mix. A login with first name "Ada" and no last name gives "Ada", even if the record itself
  // holds a last name.
  const { firstName, lastName } = user?.firstName || user?.lastName ? user : own
  // Dropping empty parts avoids a stray space. The `||` chain also skips empty strings, so the
  // result is either real text or undefined.
  return [firstName, lastName].filter(Boolean).join(' ') || own.fullName || own.email || undefined
}

/**
 * `??` is enough here because courierFullName turns an empty name into undefined.
 */
export const courierName = (courier: Courier) => courierFullName(courier) ?? 'İsimsiz kurye'

/**
 * Separates two cases: a missing value gives "Belirtilmemis", while a number without a label, say
 * 42, gives "42".
 */
const nameIn = (names: Partial<Record<number, string>>, value?: number | null) =>
  names[value ?? -1] ?? String(value ?? 'Belirtilmemis')

export const courierTypeName = (type?: CourierType | null) => nameIn(COURIER_TYPE_LABELS, type)
export const vehicleTypeName = (type?: CourierVehicleType | null) => nameIn(COURIER_VEHICLE_LABELS, type)

/**
 * An empty or missing plate leaves out the brackets as well.
 */
export const vehicleText = ({ vehicleType, vehiclePlate }: Courier) =>
  vehicleTypeName(vehicleType) + (vehiclePlate ? ` (${vehiclePlate})` : '')

/**
 * Every type except Staff gets green, including a code the enum doesn't know.
 */
export const courierTypeTone = (type: CourierType): BadgeTone => (type === CourierType.Staff ? 'blue' : 'green')

/** Values of `publicChannel`: the restaurants' marketplace and the business's own web menu. */
export const DULMARO_CHANNEL = 'dulmaro'
export const LORVIK_CHANNEL = 'lorvik'
export const DULMARO_LABEL = 'Dulmaro'

/**
 * Both tests must hold. The channel text is trimmed and lowercased first, so " Dulmaro " matches;
 * a missing channel compares as undefined and gives false.
 */
export const isDulmaroOrder = ({ externalPlatform, publicChannel }: CourierOrder) =>
  externalPlatform === ExternalPlatform.PublicChannel && publicChannel?.trim().toLowerCase() === DULMARO_CHANNEL

const platformNames: Partial<Record<number, string>> = EXTERNAL_PLATFORM_LABELS

export function orderSourceLabel(order: CourierOrder): string {
  // A blank label becomes an empty string here and counts as missing in the next test.
  const label = order.platformLabel?.trim()
  // The server's label wins, except when it names the QR menu: then the rules below decide, and
  // the order may still turn out to be a Dulmaro one.
  if (label && !isQrMenuName(label)) return label
  if (order.externalPlatform === ExternalPlatform.PublicChannel)
    return isDulmaroOrder(order) ? DULMARO_LABEL : QR_MENU_LABEL
  // The local table comes before the server's platform name, which matters just for codes the
  // table lacks.
  return platformNames[order.externalPlatform ?? -1] ?? sourceNameOrQr(order.externalPlatformName, 'Diğer')
}

/**
 * `satisfies` makes the compiler demand a tone for each order type, so a new type can't be added
 * without one.
 */
const KIND_TONES = {
  [PublicOrderType.Delivery]: 'sky',
  [PublicOrderType.Pickup]: 'purple',
  [PublicOrderType.Table]: 'amber',
} satisfies Record<PublicOrderType, BadgeTone>

const kinds: Partial<Record<number, string>> = PUBLIC_ORDER_TYPE_LABELS

/** Whether a web order is for delivery, pickup or a table. Null for other orders. */
export function publicOrderKind({ publicOrderType, restoTableName }: CourierOrder) {
  const label = kinds[publicOrderType ?? -1]
  // The label test already rejects absent and unknown types; the null test is there so that the
  // compiler accepts the type as a key of KIND_TONES.
  if (!label || publicOrderType == null) return null
  // The table name counts for table orders alone. A name of " 5 " adds "5" after the label; a
  // blank one adds nothing.
  const table = publicOrderType === PublicOrderType.Table ? restoTableName?.trim() : ''
  return { label: table ? `${label} ${table}` : label, tone: KIND_TONES[publicOrderType] }
}

/**
 * Reduces spellings to a common form: "Foo_Bar", "foo-bar" and "FOO BAR" all become "foobar".
 */
const letters = (text: string) => text.toLowerCase().replace(/[\s_-]/g, '')

/** Platform of an account. Some servers send only its name, with their own spelling. */
export function integrationPlatformLabel(platform?: IntegrationPlatform | null, name?: string | null): string {
  // The number is tried first, then the name compared without case and separators, which returns
  // our own spelling. A name that matches no label is returned trimmed, and with neither number
  // nor name the result is an empty string.
  const known: Partial<Record<number, string>> = INTEGRATION_PLATFORM_LABELS
  const text = name?.trim() ?? ''
  return (
    known[platform ?? -1] ??
    Object.values(INTEGRATION_PLATFORM_LABELS).find(label => letters(label) === letters(text)) ??
    text
  )
}
