import type { PosOrder } from '@/services/api/pos'
import { createErrorText } from '@/utils/apiErrors'
import { partOfBill, roundMoney, roundToTotal, sumMoney } from '@/utils/money'
import { finiteOrZero, roundTo } from '@/utils/numbers'
import { isComboComponent, lineName, orderLineTotal } from '../order'
import { type PaymentSummaries, paidQuantityOf, tableSums } from './partialPayments'

export type SplitMode = 'items' | 'amount' | 'percentage'

/** The quantity of a line that is paid now. */
export interface LineSelection {
  isSelected: boolean
  quantity: number
}

/** The part of a table's bill that is paid now. */
export interface Split {
  mode: SplitMode
  /** By line id. A line that is unticked keeps its quantity for when it is ticked again. */
  selections: Partial<Record<string, LineSelection>>
  amount: number | null
  percentage: number | null
}
export const NOTHING_CHOSEN: Omit<Split, 'mode'> = { selections: {}, amount: null, percentage: null }

/** A line of a check, with its unpaid quantity. */
export interface PayableLine {
  id: string
  name: string
  quantity: number
  paidQuantity: number
  unpaidQuantity: number
  /** In lira with VAT. */
  pricePerPiece: number
}

/** Without the dishes of a combo, which aren't paid one by one. */
const payableLines = ({ id, lines = [] }: PosOrder, summaries: PaymentSummaries = {}): PayableLine[] =>
  lines
    .filter(line => !isComboComponent(line))
    .map(line => {
      const quantity = finiteOrZero(line.quantity)
      const paidQuantity = roundTo(paidQuantityOf(line, summaries[id]), 6)
      return {
        id: line.id,
        name: lineName(line),
        quantity,
        paidQuantity,
        unpaidQuantity: Math.max(0, roundTo(quantity - paidQuantity, 6)),
        pricePerPiece: quantity > 0 ? orderLineTotal(line) / quantity : 0,
      }
    })

/** A check with its unpaid amount and lines. */
export interface PayableCheck extends Pick<PosOrder, 'id' | 'documentNo'> {
  /** In lira. */
  due: number
  lines: readonly PayableLine[]
}

export const payableCheck = (order: PosOrder, summaries?: PaymentSummaries): PayableCheck => ({
  id: order.id,
  documentNo: order.documentNo,
  // It is unknown which dishes an unsent part payment was for: it only lowers the sum of the whole table.
  due: tableSums([{ ...order, paidHere: undefined }], summaries).remaining,
  lines: payableLines(order, summaries),
})

/** Number of pieces of a line that are paid now. */
type QuantityOf = (line: PayableLine) => number

const priceOf = (lines: readonly PayableLine[], quantityOf: QuantityOf) =>
  lines.reduce((sum, line) => sum + line.pricePerPiece * quantityOf(line), 0)

/** Of the selected quantities, in lira, rounded as the server books it. */
export const costOf = ({ due, lines }: PayableCheck, quantityOf: QuantityOf) =>
  partOfBill(due, {
    chosen: priceOf(lines, quantityOf),
    others: priceOf(lines, line => line.unpaidQuantity - quantityOf(line)),
  })

/** The part of `costOf` that belongs to each line, by line id. */
export function lineCosts(check: PayableCheck, quantityOf: QuantityOf): ReadonlyMap<string, number> {
  const costs = roundToTotal(
    costOf(check, quantityOf),
    check.lines.map(line => priceOf([line], quantityOf)),
  )
  return new Map(check.lines.map(({ id }, index) => [id, costs[index] ?? 0]))
}

/** A colleague may have paid a part since the line was selected, so the quantity is limited to the unpaid one. */
export function selectionOf({ selections }: Split, { id, unpaidQuantity }: PayableLine): LineSelection {
  const { isSelected = false, quantity = unpaidQuantity } = selections[id] ?? {}
  return { isSelected: isSelected && unpaidQuantity > 0, quantity: Math.min(quantity, unpaidQuantity) }
}

export function selectQuantity({ unpaidQuantity }: PayableLine, wanted: number): LineSelection {
  const quantity = Math.min(Math.max(wanted, 0), unpaidQuantity)
  return { isSelected: quantity > 0, quantity }
}

/** Whether a selected line is no longer on the bill. */
export function hasLostLines({ selections }: Split, checks: readonly PayableCheck[]) {
  const ids = new Set(checks.flatMap(({ lines }) => lines.map(({ id }) => id)))
  return Object.entries(selections).some(([id, selection]) => selection?.isSelected && !ids.has(id))
}

export const chosenQuantity =
  (split: Split): QuantityOf =>
  line => {
    const { isSelected, quantity } = selectionOf(split, line)
    return isSelected ? quantity : 0
  }

/** The server accepts up to one kuruş more than the rest, and then books the rest. */
export const isTooMuch = (amount: number, remaining: number) => roundMoney(amount - remaining) > 0.01

/** The amount that the server is going to book. */
export function splitAmount(split: Split, checks: readonly PayableCheck[], remaining: number) {
  if (split.mode === 'items')
    return Math.min(remaining, sumMoney(checks.map(check => costOf(check, chosenQuantity(split)))))
  if (split.mode === 'percentage') return roundMoney((remaining * (split.percentage ?? 0)) / 100)
  const typed = roundMoney(split.amount)
  return isTooMuch(typed, remaining) ? typed : Math.min(typed, remaining)
}

export function canPaySplit({ mode, percentage }: Split, amount: number, remaining: number) {
  if (amount <= 0) return false
  if (mode === 'amount') return !isTooMuch(amount, remaining)
  return mode === 'items' || (percentage ?? 0) <= 100
}

export function toSplitRequest(split: Split, checks: readonly PayableCheck[]) {
  const { mode: splitMode, amount, percentage } = split
  if (splitMode === 'amount') return { splitMode, amount: roundMoney(amount) }
  if (splitMode === 'percentage') return { splitMode, percentage }
  const items = checks
    .flatMap(({ lines }) => lines)
    .map(line => ({ stockDocumentLineId: line.id, quantity: chosenQuantity(split)(line) }))
  return { splitMode, items: items.filter(({ quantity }) => quantity > 0) }
}

export const splitPayErrorText = createErrorText({
  TABLE_NOT_FOUND: 'Masa bulunamadı.',
  NO_OPEN_DOCUMENTS: 'Masada açık adisyon yok.',
  LINE_NOT_ON_TABLE: 'Seçilen ürün bu masaya ait değil.',
  NOTHING_TO_SETTLE: 'Ödenecek kalem yok (seçilenler zaten ödenmiş).',
  INVALID_AMOUNT: 'Geçersiz tutar girdiniz.',
  AMOUNT_EXCEEDS_REMAINING: 'Girilen tutar masanın kalanından fazla olamaz.',
  INVALID_PERCENTAGE: 'Yüzde 0 ile 100 arasında olmalıdır.',
  INVALID_PAYMENT_METHOD: 'Geçersiz ödeme türü.',
  DOCUMENT_NOT_PAYABLE: 'Bu belge kasadan ödenemez.',
})
