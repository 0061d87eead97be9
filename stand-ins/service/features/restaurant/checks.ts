import { randomUUID } from 'node:crypto'
import { ActivityLogType } from '@/services/enums/finance'
import { RESTO_TABLE_STATUS as TableStatus } from '@/services/enums/restaurant'
import { StockDocumentStatus } from '@/services/enums/stock'
import { lineAmounts } from '@/utils/lineAmounts'
import { roundMoney, sumMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import type { Fields } from '../../fields'
import { fullName, type Tenant } from '../../people'
import { conflict, invalid, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { customers } from '../customers/customers'
import { logActivity } from '../finance/activityLog'
import type { PaymentPart } from '../finance/moneyHolders'
import { packages } from '../packages/packages'
import { ingredients } from '../products/ingredients'
import { products } from '../products/products'
import { stockDocuments, worthOf } from '../stock/stockBooking'
import { brandOfTable, changeTable, checkVersion, findTable, leaveTable } from './restoTables'

/** An order from its first line to the paid receipt: of a table, of the counter or of a platform. */

export const CheckStatus = { New: 0, InKitchen: 1, Ready: 2, AtCashier: 3, Paid: 4, Cancelled: 5 } as const

interface CheckLine {
  id: string
  productId: string | null
  packageId: string | null
  productName: string
  quantity: number
  /** In lira, without VAT. */
  unitPrice: number
  discountRate: number
  vatRate: number
  lineTotal: number
  cost: number
  description: string
  ingredients: { name: string; isExtra: boolean; isRemoved: boolean; extraPrice: number }[]
  /** The line of the menu to which this line belongs. This line then costs nothing by itself. */
  parentLineId: string | null
  isComboParent: boolean
  productGroupId: string | null
  restoTableCustomerId: string | null
}

export interface CheckPayment {
  paidAt: string
  payerName: string
  paymentMethod: number
  amount: number
  /** Quantity and amount that were paid of each line. */
  lines: { stockDocumentLineId: string; quantity: number; amount: number }[]
  /** The register or bank account that got the money; null for an amount on a customer's account. */
  part: PaymentPart | null
  customerId: string | null
  /** The charge in the customer's account. */
  chargeId: string | null
  /** False when the payment covered everything that was left. */
  isPartial: boolean
  /** Refunds of this payment, after a reversal or a return of goods. */
  givenBack: Pick<CheckPayment, 'paidAt' | 'amount'>[]
}

export const checks = table({
  documentNo: '',
  documentDate: '',
  orderStatus: CheckStatus.InKitchen as number,
  version: 1,
  restoTableId: null as string | null,
  /** Set for an order to a hotel room: the stay of the guest, who pays for it at check-out at the latest. */
  roomReservationId: null as string | null,
  isFolioClosed: false,
  tableNo: '',
  brandName: null as string | null,
  customerId: null as string | null,
  courierCustomerName: '',
  warehouseId: '',
  createdByUserId: '',
  isExternalOrder: false,
  lines: [] as CheckLine[],
  payments: [] as CheckPayment[],
  paidAt: '',
  reversedAt: null as string | null,
  reversedByName: null as string | null,
  reversalReason: null as string | null,
})
export type Check = RowOf<typeof checks>

export const isOpen = ({ orderStatus }: Check) => orderStatus < CheckStatus.Paid

export const totalOf = ({ lines }: Pick<Check, 'lines'>) => worthOf(lines)
export const paidOf = ({ payments }: Check) => sumMoney(payments.map(({ amount }) => amount))
export const dueOf = (check: Check) => Math.max(0, sumMoney([totalOf(check), -paidOf(check)]))

const paidQuantityOf = ({ payments }: Check, lineId: string) =>
  roundTo(
    payments
      .flatMap(({ lines }) => lines)
      .filter(line => line.stockDocumentLineId === lineId)
      .reduce((sum, { quantity }) => sum + quantity, 0),
    6,
  )

/** Refunds of a check, each with the details of the payment that was refunded. */
export const givenBackOf = ({ payments }: Check) =>
  payments.flatMap(payment => payment.givenBack.map(back => ({ ...payment, ...back })))

/** Quantity of a line that isn't paid yet. */
export const unpaidOf = (check: Check, { id, quantity }: CheckLine) =>
  Math.max(0, roundTo(quantity - paidQuantityOf(check, id), 6))

const priceLine = (line: Pick<CheckLine, 'quantity' | 'unitPrice' | 'discountRate' | 'vatRate'>) =>
  roundMoney(lineAmounts(line).total)

/** The line of a sent item. A menu brings one more for each of its dishes. */
function readItem(tenant: Tenant, sent: Fields): CheckLine[] {
  const productId = sent.textOrNull('productId')
  const packageId = sent.textOrNull('packageId')
  const product = productId ? products(tenant).get(productId) : undefined
  const definition = packageId ? packages(tenant).get(packageId) : undefined
  const priced = {
    quantity: sent.number('quantity'),
    unitPrice: sent.number('unitPrice'),
    discountRate: sent.number('discountRate', 0),
    vatRate: sent.number('vatRate', 0),
  }
  if (!(priced.quantity > 0) || priced.unitPrice < 0) throw invalid('Geçersiz adet veya fiyat.')
  const line: CheckLine = {
    ...priced,
    id: randomUUID(),
    productId,
    packageId,
    productName: sent.text('name', '') || definition?.name || product?.name || 'Ürün',
    lineTotal: priceLine(priced),
    cost: product?.purchasePrice ?? 0,
    description: sent.text('description', ''),
    ingredients: readIngredients(tenant, sent),
    parentLineId: null,
    isComboParent: sent.flag('isCombo', false),
    productGroupId: sent.textOrNull('productGroupId'),
    restoTableCustomerId: sent.textOrNull('restoTableCustomerId'),
  }
  if (!line.isComboParent) return [line]
  return [
    line,
    ...sent.items('comboComponents', []).map(part => ({
      ...line,
      id: randomUUID(),
      productId: part.textOrNull('productId'),
      productName: part.text('componentName'),
      quantity: part.number('quantity') * line.quantity,
      unitPrice: 0,
      lineTotal: 0,
      cost: 0,
      description: '',
      ingredients: [],
      parentLineId: line.id,
      isComboParent: false,
      productGroupId: part.textOrNull('productGroupId'),
    })),
  ]
}

function readIngredients(tenant: Tenant, sent: Fields) {
  return sent.items('ingredients', []).map(part => ({
    name: ingredients(tenant).get(part.text('ingredientId')).name,
    isExtra: part.flag('isExtra', false),
    isRemoved: part.flag('isRemoved', false),
    extraPrice: part.number('extraPrice', 0),
  }))
}

const nextNumber = (tenant: Tenant) => `MS-${1041 + checks(tenant).all.length}`

export interface NewCheck extends Partial<Omit<Check, 'lines'>> {
  orderStatus: number
  items: Fields[]
}

/** Every order opens a check of its own, also at a table that has one already, and occupies the table. */
export function openCheck(tenant: Tenant, { items, ...details }: NewCheck): Check {
  if (items.length === 0) throw invalid('En az bir ürün ekleyin.')
  const place = findTable(tenant, details.restoTableId ?? '', details.tableNo ?? '')
  const check = checks(tenant).add({
    documentNo: nextNumber(tenant),
    documentDate: new Date().toISOString(),
    ...details,
    restoTableId: place?.id ?? null,
    tableNo: place?.name ?? details.tableNo ?? '',
    brandName: place ? brandOfTable(tenant, place) : null,
    lines: items.flatMap(item => readItem(tenant, item)),
  })
  if (place && place.status !== TableStatus.occupied) changeTable(tenant, place.id, { status: TableStatus.occupied })
  return check
}

type KitchenWatcher = (service: Service, tenant: Tenant, check: Check) => void
const watchers: KitchenWatcher[] = []
/** Calls `watcher` for every order that is sent to the kitchen, so that the checks needn't import the deliveries. */
export const watchKitchen = (watcher: KitchenWatcher) => void watchers.push(watcher)

/** Opens a check for the kitchen, and notifies every screen of the business. */
export function sendToKitchen(service: Service, tenant: Tenant, order: Omit<NewCheck, 'orderStatus'>): Check {
  const check = openCheck(tenant, { ...order, orderStatus: CheckStatus.InKitchen })
  const { id: orderId, documentNo: orderNo, tableNo: tableName, createdByUserId } = check
  service.push('RestoAlert', { type: 'resto_order', orderId, orderNo, tableName, createdByUserId }, tenant)
  for (const watcher of watchers) watcher(service, tenant, check)
  return check
}

export const openChecksOf = (tenant: Tenant, tableId: string) =>
  checks(tenant).all.filter(check => isOpen(check) && check.restoTableId === tableId)

/** Ends a check. The last open check of a table also frees the table. */
export function endCheck(tenant: Tenant, check: Check, orderStatus: number) {
  check.orderStatus = orderStatus
  check.version++
  const { restoTableId } = check
  if (restoTableId && openChecksOf(tenant, restoTableId).length === 0) leaveTable(tenant, restoTableId)
}

/** Refuses changes to a check that a guest has paid together with the room. */
export function checkFolio({ isFolioClosed }: Check) {
  if (isFolioClosed) throw conflict('Adisyon kapanmış bir oda folyosuna bağlı.', 'FOLIO_LINKED')
}

/** The open check with this id. Refused when it has changed since the caller read it. */
export function editableCheck(tenant: Tenant, id: string, expectedVersion?: unknown): Check {
  const check = checks(tenant).get(id)
  checkFolio(check)
  if (!isOpen(check)) throw conflict('Adisyon kapanmış.', 'INVALID_STATUS')
  if (check.isExternalOrder) throw conflict('Platform siparişi kasadan düzenlenemez.', 'LINKED_ORDER_LOCKED')
  checkVersion(check, expectedVersion)
  return check
}

function editableLine(check: Check, lineId: string) {
  const line = check.lines.find(({ id }) => id === lineId)
  if (!line) throw new Refusal(404, 'Ürün bulunamadı.', 'NOT_FOUND')
  if (line.parentLineId) throw conflict('Menü içeriği tek başına değişmez.', 'COMBO_COMPONENT_LINE')
  return line
}

const summaryOf = (check: Check) => ({
  version: check.version,
  totalAmount: totalOf(check),
  documentCancelled: check.orderStatus === CheckStatus.Cancelled,
})

/** Refused when the check would be worth less than what was paid for it. */
function replaceLines(check: Check, lines: CheckLine[]) {
  if (totalOf({ lines }) < paidOf(check)) throw conflict('Tutar alınan ödemenin altına düşemez.', 'TOTAL_BELOW_PAID')
  check.lines = lines
  check.version++
}

const logLine = (tenant: Tenant, { documentNo, customerId }: Check, type: ActivityLogType, change: string) =>
  logActivity(tenant, { type, description: `${documentNo}, ${change}`, customerId })

export function removeLine(tenant: Tenant, check: Check, lineId: string) {
  const { id } = editableLine(check, lineId)
  const isPart = (line: CheckLine) => line.id === id || line.parentLineId === id
  if (check.lines.some(line => isPart(line) && paidQuantityOf(check, line.id) > 0))
    throw conflict('Bu üründen ödeme alınmış.', 'LINE_PARTIALLY_PAID')
  logLine(tenant, check, ActivityLogType.OrderLineRemoved, editableLine(check, lineId).productName)
  replaceLines(
    check,
    check.lines.filter(line => !isPart(line)),
  )
  if (check.lines.length === 0) endCheck(tenant, check, CheckStatus.Cancelled)
  return summaryOf(check)
}

export function changeQuantity(tenant: Tenant, check: Check, lineId: string, quantity: number) {
  const changed = editableLine(check, lineId)
  if (!Number.isInteger(quantity) || quantity < 1) throw invalid('Geçersiz adet.')
  if (changed.packageId) throw conflict('Paket satırının adedi değişmez.', 'PACKAGE_LINE_QUANTITY_LOCKED')
  if (quantity < paidQuantityOf(check, lineId))
    throw conflict('Ödenen adedin altına inilemez.', 'LINE_QUANTITY_BELOW_PAID')
  const factor = quantity / changed.quantity
  const change = `${changed.productName}: ${changed.quantity} → ${quantity}`
  replaceLines(
    check,
    check.lines.map(line => {
      if (line !== changed && line.parentLineId !== lineId) return line
      const scaled = { ...line, quantity: roundTo(line.quantity * factor, 6) }
      return { ...scaled, lineTotal: priceLine(scaled) }
    }),
  )
  logLine(tenant, check, ActivityLogType.OrderLineQuantity, change)
  return summaryOf(check)
}

export const customerNameOf = (tenant: Tenant, customerId: string | null) => {
  const customer = customers(tenant).find(customerId ?? '')
  return customer ? fullName(customer) : null
}

/** The check as the client reads it. Its times are UTC, although they have no time zone. */
export function viewCheck(tenant: Tenant, check: Check) {
  const { payments, lines, paidAt: _, documentDate, ...fields } = check
  const [last] = payments.toReversed()
  const totalAmount = totalOf(check)
  const totalCost = sumMoney(lines.map(({ cost, quantity }) => cost * quantity))
  const part = payments.findLast(payment => payment.part)?.part
  const document = stockDocuments(tenant).find(check.id)
  return {
    ...fields,
    documentDate: documentDate.replace('Z', ''),
    documentStatus: document?.status ?? StockDocumentStatus.Confirmed,
    isInvoiced: document?.isInvoiced ?? false,
    customerName: customerNameOf(tenant, check.customerId),
    totalAmount,
    paidAmount: paidOf(check),
    totalCost,
    netProfit: sumMoney([totalAmount, -totalCost]),
    paymentMethod: isOpen(check) ? undefined : last?.paymentMethod,
    cashRegisterName: part?.cashRegisterName,
    bankAccountName: part?.bankAccountName,
    onAccountAmount: sumMoney(payments.filter(({ customerId }) => customerId).map(({ amount }) => amount)),
    lines: lines.map(line => ({
      ...line,
      isPackageLine: line.packageId !== null,
      paidQuantity: paidQuantityOf(check, line.id),
    })),
  }
}
