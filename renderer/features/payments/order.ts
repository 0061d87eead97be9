import { POS_ORDER_STATUS, type PosOrder, type PosOrderIngredient, type PosOrderLine } from '@/services/api/pos'
import { MONEY_METHODS, PAYMENT_METHODS, PaymentMethod } from '@/services/enums/payments'
import { statusPill } from '@/ui/ToneBadge'
import { roundMoney, sumMoney } from '@/utils/money'
import { finiteOrZero, formatNumber } from '@/utils/numbers'

/** An open check to which the unsent changes on this computer are applied. */
export interface OpenCheck extends PosOrder {
  /**
   * In lira: part payments that wait on this computer. The server decides which checks of a table they pay, so the
   * first check carries them all and the others have 0. Undefined if there are none.
   */
  paidHere?: number
  /** A changed dish or a part payment of it is on its way to the server. */
  isUpdating?: boolean
  /** True if an unsent write will change the check on the server first: a change of its lines would then be refused. */
  hasOldVersion?: boolean
}

const { new: justMade, inKitchen, ready, atCashDesk, paid, cancelled } = POS_ORDER_STATUS
const unknownStatus = () => 'Bilinmiyor'

export const ReceiptStatusBadge = statusPill(
  {
    [justMade]: ['gray', 'Yeni'],
    [inKitchen]: ['orange', 'Mutfakta'],
    [ready]: ['blue', 'Hazır'],
    [atCashDesk]: ['purple', 'Kasada'],
    [paid]: ['green', 'Ödendi'],
    [cancelled]: ['red', 'İptal'],
  },
  { unknownLabel: unknownStatus },
)

export const CheckStatusBadge = statusPill(
  {
    [justMade]: ['gray', 'Yeni'],
    [inKitchen]: ['orange', 'Mutfakta'],
    [ready]: ['amber', 'Hazır'],
    [atCashDesk]: ['purple', 'Kasada'],
  },
  { unknownLabel: unknownStatus },
)

/** How a check can be paid. */
const CHECK_METHODS: readonly PaymentMethod[] = [...MONEY_METHODS, PaymentMethod.CustomerAccount]

export const paymentMethodLabel = (method: PaymentMethod | null | undefined, missing = '-') =>
  method && CHECK_METHODS.includes(method) ? PAYMENT_METHODS[method].label : missing

/** The server may send a method that isn't known here yet. */
export const printedMethodLabel = (method: PaymentMethod) => PAYMENT_METHODS[method]?.plain ?? 'Diger'

/** A check that was made without a network, and that the server doesn't know yet. */
export const isUnsent = (orderId: string) => orderId.startsWith('temp_')

/** Courier, board and kitchen know a package by its customer. */
export const packageName = ({ courierCustomerName }: PosOrder) =>
  courierCustomerName && `Paket · ${courierCustomerName}`

/** A dish that belongs to a combo, and has no price of its own. */
export const isComboComponent = ({ parentLineId }: Pick<PosOrderLine, 'parentLineId'>) => Boolean(parentLineId)

/** Follows the question whether to remove a dish. "" if the check isn't in the kitchen. */
export const kitchenReminder = ({ orderStatus }: PosOrder) =>
  orderStatus === inKitchen || orderStatus === ready ? 'Bu ürün mutfağa gönderilmişti; mutfağa ayrıca haber verin.' : ''

export const lineName = ({ productName, product }: PosOrderLine) => productName || product?.name || ''

export const orderLineTotal = (line: PosOrderLine) =>
  roundMoney(line.lineTotal ?? line.totalPrice ?? finiteOrZero(line.quantity) * finiteOrZero(line.unitPrice))

export const amountDue = ({ totalAmount, paidAmount = 0, paidHere = 0 }: OpenCheck) =>
  sumMoney([totalAmount, -paidAmount, -paidHere])

export const orderItemCount = ({ lines = [] }: Pick<PosOrder, 'lines'>) =>
  lines.filter(line => !isComboComponent(line)).reduce((count, { quantity }) => count + finiteOrZero(quantity), 0)

export const checksTotal = (checks: readonly PosOrder[]) => sumMoney(checks.map(({ totalAmount }) => totalAmount))

export const checksItemCount = (checks: readonly PosOrder[]) =>
  checks.reduce((count, check) => count + orderItemCount(check), 0)

export const formatQuantity = (quantity: number | undefined) => formatNumber(quantity, [0, 3])

export const ingredientName = ({ name, ingredientName: olderName }: PosOrderIngredient) => name || olderName || ''

/** Each combo is followed by its dishes. */
export function linesInOrder(lines: readonly PosOrderLine[]): PosOrderLine[] {
  const ids = new Set(lines.map(({ id }) => id))
  return lines
    .filter(({ parentLineId }) => !parentLineId || !ids.has(parentLineId))
    .flatMap(line => [line, ...lines.filter(({ parentLineId }) => parentLineId === line.id)])
}

/** A line as receipts print it. */
export const toReceiptItem = (line: PosOrderLine) => ({
  name: lineName(line),
  quantity: finiteOrZero(line.quantity),
  unitPrice: finiteOrZero(line.unitPrice),
  total: orderLineTotal(line),
  isPart: isComboComponent(line),
  ingredients: line.ingredients?.map(ingredient => ({
    name: ingredientName(ingredient),
    isExtra: Boolean(ingredient.isExtra),
    isRemoved: Boolean(ingredient.isRemoved),
  })),
})
