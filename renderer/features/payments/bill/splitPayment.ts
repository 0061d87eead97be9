import type { PosOrder } from '@/services/api/pos'
import { createErrorText } from '@/utils/apiErrors'
import { roundMoney } from '@/utils/money'
import { finiteOrZero, roundTo } from '@/utils/numbers'
import { isComboPart, lineName, lineTotal } from '../order'
import { type PaymentSummaries, paidQuantityOf } from './partialPayments'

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
export const payableLines = ({ id, lines = [] }: PosOrder, summaries: PaymentSummaries = {}): PayableLine[] =>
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

/** Somebody else may have paid a part since the line was chosen. */
export function selectionOf({ selections }: Split, { id, unpaidQuantity }: PayableLine): LineSelection {
  const { isSelected = false, quantity = unpaidQuantity } = selections[id] ?? {}
  return { isSelected: isSelected && unpaidQuantity > 0, quantity: Math.min(quantity, unpaidQuantity) }
}

export function selectQuantity({ unpaidQuantity }: PayableLine, wanted: number): LineSelection {
  const quantity = Math.min(Math.max(wanted, 0), unpaidQuantity)
  return { isSelected: quantity > 0, quantity }
}

const chosenLines = (split: Split, lines: readonly PayableLine[]) =>
  lines.flatMap(line => {
    const { isSelected, quantity } = selectionOf(split, line)
    return isSelected && quantity > 0 ? [{ line, quantity }] : []
  })

export function splitAmount(split: Split, lines: readonly PayableLine[], remaining: number) {
  if (split.mode === 'amount') return roundMoney(split.amount)
  if (split.mode === 'percentage') return roundMoney((remaining * (split.percentage ?? 0)) / 100)
  return roundMoney(
    chosenLines(split, lines).reduce((sum, { line, quantity }) => sum + line.pricePerPiece * quantity, 0),
  )
}

/** Rounding may have added a kuruş. */
export const isTooMuch = (amount: number, remaining: number) => roundMoney(amount - remaining) > 0.01

export function canPaySplit({ mode, percentage }: Split, amount: number, remaining: number) {
  if (amount <= 0) return false
  if (mode === 'amount') return !isTooMuch(amount, remaining)
  return mode === 'items' || (percentage ?? 0) <= 100
}

export function toSplitRequest(split: Split, lines: readonly PayableLine[]) {
  const { mode: splitMode, amount, percentage } = split
  if (splitMode === 'amount') return { splitMode, amount: roundMoney(amount) }
  if (splitMode === 'percentage') return { splitMode, percentage }
  const items = chosenLines(split, lines).map(({ line, quantity }) => ({ stockDocumentLineId: line.id, quantity }))
  return { splitMode, items }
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
