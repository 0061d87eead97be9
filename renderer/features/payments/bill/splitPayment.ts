import type { PosOrder } from '@/services/api/pos'
import { createErrorText } from '@/utils/apiErrors'
import { partOfBill, roundMoney, roundToTotal, sumMoney } from '@/utils/money'
import { finiteOrZero, roundTo } from '@/utils/numbers'
import { isComboPart, lineName, lineTotal } from '../order'
import { type PaymentSummaries, paidQuantityOf, tableSums } from './partialPayments'

export type SplitMode = 'items' | 'amount' | 'percentage'

/** How much of a line somebody pays. */
export interface LineSelection {
  isSelected: boolean
  quantity: number
}

/** What somebody pays of a table's bill. */
export interface Split {
  mode: SplitMode
  /** By the ids of the lines. One that is unticked keeps its quantity for when it is ticked again. */
  selections: Partial<Record<string, LineSelection>>
  amount: number | null
  percentage: number | null
}
export const NOTHING_CHOSEN: Omit<Split, 'mode'> = { selections: {}, amount: null, percentage: null }

/** A line of a check with what is left of it to pay. */
export interface PayableLine {
  id: string
  name: string
  quantity: number
  paidQuantity: number
  unpaidQuantity: number
  /** In lira with VAT. */
  pricePerPiece: number
}

/** The dishes of a menu aren't paid one by one. */
const payableLines = ({ id, lines = [] }: PosOrder, summaries: PaymentSummaries = {}): PayableLine[] =>
  lines
    .filter(line => !isComboPart(line))
    .map(line => {
      const quantity = finiteOrZero(line.quantity)
      const paidQuantity = roundTo(paidQuantityOf(line, summaries[id]), 6)
      return {
        id: line.id,
        name: lineName(line),
        quantity,
        paidQuantity,
        unpaidQuantity: Math.max(0, roundTo(quantity - paidQuantity, 6)),
        pricePerPiece: quantity > 0 ? lineTotal(line) / quantity : 0,
      }
    })

/** A check with what is left of it to pay. */
export interface PayableCheck extends Pick<PosOrder, 'id' | 'documentNo'> {
  /** In lira. */
  due: number
  lines: readonly PayableLine[]
}

export const payableCheck = (order: PosOrder, summaries?: PaymentSummaries): PayableCheck => ({
  id: order.id,
  documentNo: order.documentNo,
  // Which dishes were paid for without a server is unknown: such payments only lower the sum of the whole table.
  due: tableSums([{ ...order, paidHere: 0 }], summaries).remaining,
  lines: payableLines(order, summaries),
})

/** How many pieces of a line somebody pays. */
type QuantityOf = (line: PayableLine) => number

const priceOf = (lines: readonly PayableLine[], quantityOf: QuantityOf) =>
  lines.reduce((sum, line) => sum + line.pricePerPiece * quantityOf(line), 0)

/** In lira, as the server books it. */
export const costOf = ({ due, lines }: PayableCheck, quantityOf: QuantityOf) =>
  partOfBill(due, {
    chosen: priceOf(lines, quantityOf),
    others: priceOf(lines, line => line.unpaidQuantity - quantityOf(line)),
  })

/** What each line adds to that, by the lines' ids. */
export function lineCosts(check: PayableCheck, quantityOf: QuantityOf): ReadonlyMap<string, number> {
  const costs = roundToTotal(
    costOf(check, quantityOf),
    check.lines.map(line => priceOf([line], quantityOf)),
  )
  return new Map(check.lines.map(({ id }, index) => [id, costs[index] ?? 0]))
}

/** Somebody else may have paid a part since the line was chosen. */
export function selectionOf({ selections }: Split, { id, unpaidQuantity }: PayableLine): LineSelection {
  const { isSelected = false, quantity = unpaidQuantity } = selections[id] ?? {}
  return { isSelected: isSelected && unpaidQuantity > 0, quantity: Math.min(quantity, unpaidQuantity) }
}

export function selectQuantity({ unpaidQuantity }: PayableLine, wanted: number): LineSelection {
  const quantity = Math.min(Math.max(wanted, 0), unpaidQuantity)
  return { isSelected: quantity > 0, quantity }
}

export const chosenQuantity =
  (split: Split): QuantityOf =>
  line => {
    const { isSelected, quantity } = selectionOf(split, line)
    return isSelected ? quantity : 0
  }

/** The server takes a kuruş more than is left, and books what is left. */
export const isTooMuch = (amount: number, remaining: number) => roundMoney(amount - remaining) > 0.01

/** What the server is going to book. */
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
