/*
 * Works out which quantities of an order can still be refunded, and turns a selection into a
 * request body, an estimate and the texts that explain it. Earlier refunds are first merged into
 * the lines with applyPriorRefunds; the later steps derive what remains from that, so lines passed
 * on without this step count as not refunded. Selections are clamped again wherever they are used
 * for a body or an estimate. Money is added up in kuruş and returned in lira, and the estimate is
 * only for display.
 */
import { formatLira, toKurus } from '@/utils/money'
import { formatNumber, positiveOrZero, roundTo } from '@/utils/numbers'

/** An order's line that can be refunded in part. */
export interface RefundableOrderLine {
  id: string
  name: string
  quantity: number
  /** In lira. */
  lineTotal: number
  /**
   * Missing when nothing was refunded before, which counts as zero.
   */
  refundedQuantity?: number
}

/** Quantities to refund, by line id. */
export type RefundSelection = ReadonlyMap<string, number>

/**
 * Three decimals absorb the noise of floating point: 0.3 - 0.1 gives 0.19999999999999998, which
 * becomes 0.2. Without it, comparing a selection with the remaining quantity could fail by a hair.
 */
const roundQuantity = (quantity: number) => roundTo(quantity, 3)

/**
 * Never below zero, even if more was refunded than ordered.
 */
export const remainingRefundQuantity = ({ quantity, refundedQuantity }: RefundableOrderLine) =>
  roundQuantity(Math.max(0, positiveOrZero(quantity) - positiveOrZero(refundedQuantity)))

export const hasRefundableLine = (lines: readonly RefundableOrderLine[]) =>
  lines.some(line => remainingRefundQuantity(line) > 0)

/**
 * Keeps a quantity between zero and what remains of the line.
 */
export const clampRefundQuantity = (line: RefundableOrderLine, quantity: number) =>
  roundQuantity(Math.min(positiveOrZero(quantity), remainingRefundQuantity(line)))

interface RefundedLine {
  orderItemId?: string | null
  quantity?: number | null
}

/** The lines with the quantities that were refunded before. */
export const applyPriorRefunds = (
  lines: readonly RefundableOrderLine[],
  refunded: readonly RefundedLine[] = [],
): readonly RefundableOrderLine[] =>
  lines.map(line => {
    // Several refunds of the same line are added up. Ids are trimmed on the refund's side only,
    // and a refund without an id matches no line.
    const before = refunded
      .filter(({ orderItemId }) => orderItemId?.trim() === line.id)
      .reduce((sum, { quantity }) => sum + positiveOrZero(quantity), 0)
    // Capped at the ordered quantity, so 2 + 2 refunded of 2 is stored as 2. An untouched line is
    // returned as the same object.
    return before > 0 ? { ...line, refundedQuantity: roundQuantity(Math.min(before, line.quantity)) } : line
  })

/**
 * Used-up lines stay in the map with zero, so they don't count as selected.
 */
export const fullRefundSelection = (lines: readonly RefundableOrderLine[]): RefundSelection =>
  new Map(lines.map(line => [line.id, remainingRefundQuantity(line)]))

/** The customer's requested quantities. A line without a quantity counts whole. */
export const requestedRefundSelection = (
  lines: readonly RefundableOrderLine[],
  requested: readonly { orderLineId: string; quantity?: number | null }[],
): RefundSelection =>
  new Map(
    lines.map(line => {
      // Uses || rather than ??, so a quantity of zero also counts as the whole line. Repeated
      // entries for a line are summed.
      const wanted = requested
        .filter(({ orderLineId }) => orderLineId === line.id)
        .reduce((sum, { quantity }) => sum + (positiveOrZero(quantity) || line.quantity), 0)
      // The sum may exceed what is left, so it is clamped. A line that wasn't requested gets zero.
      return [line.id, clampRefundQuantity(line, wanted)]
    }),
  )

/**
 * Needs at least one refundable line: with every line used up, zero would cover zero everywhere
 * and an empty selection would pass as full.
 */
const isFullRefundSelection = (lines: readonly RefundableOrderLine[], selection: RefundSelection) =>
  hasRefundableLine(lines) &&
  lines.every(line => roundQuantity(selection.get(line.id) ?? 0) >= remainingRefundQuantity(line))

export const selectedRefundLineCount = (selection: RefundSelection) =>
  [...selection.values()].filter(quantity => quantity > 0).length

/**
 * The body leaves out refundLines for a full refund, and a selection without any quantity has an
 * error instead of a body, so it can't be sent by accident.
 */
type RefundApproval =
  | { isValid: true; isFull: boolean; body: { refundLines?: { orderItemId: string; quantity: number }[] } }
  | { isValid: false; error: string }

/** The request's body. An empty one refunds the whole order. */
export function buildRefundApproval(lines: readonly RefundableOrderLine[], selection: RefundSelection): RefundApproval {
  // An order without known lines can't be split, so it is approved as a whole.
  if (lines.length === 0 || isFullRefundSelection(lines, selection)) return { isValid: true, isFull: true, body: {} }
  const refundLines = lines.flatMap(line => {
    // Clamped here too, because the selection may have been made before the latest refunds were
    // known.
    const quantity = clampRefundQuantity(line, selection.get(line.id) ?? 0)
    return quantity > 0 ? { orderItemId: line.id, quantity } : []
  })
  return refundLines.length > 0
    ? { isValid: true, isFull: false, body: { refundLines } }
    : { isValid: false, error: 'İade edilecek en az bir satır seçin.' }
}

interface OrderAmounts {
  totalAmount?: number
  shippingAmount?: number
}

/** In lira. A discount of the order lowers each line's part; shipping is never refunded in part. */
export function estimatePartialRefund(
  lines: readonly RefundableOrderLine[],
  selection: RefundSelection,
  { totalAmount, shippingAmount }: OrderAmounts,
): number {
  // The undiscounted value of the whole order, including lines already refunded, because the
  // discount was spread over all of them.
  const all = lines.reduce((sum, { lineTotal }) => sum + toKurus(lineTotal), 0)
  const selected = lines.reduce((sum, line) => {
    const quantity = clampRefundQuantity(line, selection.get(line.id) ?? 0)
    // Divides by the ordered quantity, not the remaining one, as lineTotal covers the full line. A
    // line with quantity zero never gets here, since its clamped quantity is zero.
    return quantity > 0 ? sum + (toKurus(line.lineTotal) * quantity) / line.quantity : sum
  }, 0)
  // Also prevents a division by zero below.
  if (all <= 0 || selected <= 0) return 0
  const goods = toKurus(totalAmount) - toKurus(shippingAmount)
  // The share is at most 1, so an order that cost more than its lines doesn't raise the refund. If
  // the goods amount isn't positive, no discount is assumed. Rounding happens once, at the end, to
  // whole kuruş.
  return Math.round(selected * (goods > 0 ? Math.min(1, goods / all) : 1)) / 100
}

/**
 * Subtracts in kuruş to avoid fractions of lira drifting, and stops at zero. Shipping is still
 * included, unlike in the partial estimate.
 */
export const remainingRefundAmount = (total: number, refunded = 0) =>
  Math.max(0, toKurus(total) - toKurus(refunded)) / 100

export const partialRefundEstimateText = (lira: number) =>
  `Seçilen satırlar için yaklaşık ${formatLira(lira)} müşteriye PayTR üzerinden OTOMATİK iade edilir (kesin tutar KDV dahil, sipariş indirimi orantılı düşülerek sunucuda hesaplanır; kargo ücreti iade edilmez). PayTR işlem ücreti hakedişinizden düşülür; tutar size aktarıldıysa sonraki aktarımınızdan mahsup edilir. Sipariş "Teslim Edildi" durumunda kalır.`

export const remainingRefundText = (remaining: number, refunded: number) =>
  `Kalan tüm satırlar seçili: kalan tutarın tamamı (yaklaşık ${formatLira(remaining)}; daha önce iade edilen ${formatLira(refunded)} düşülerek, kargo ücreti dahil) müşteriye PayTR üzerinden OTOMATİK iade edilir ve sipariş "İade Edildi" olur. Kesin tutarı sunucu hesaplar. PayTR işlem ücreti hakedişinizden düşülür; tutar size aktarıldıysa sonraki aktarımınızdan mahsup edilir.`

/**
 * The count of lines is used only for a partial refund, and hasPriorRefunds only for a full one.
 */
export function refundSelectionSummaryText(isFull: boolean, selectedLines: number, hasPriorRefunds: boolean): string {
  if (!isFull) return `${selectedLines} satır seçili — KISMİ iade.`
  return hasPriorRefunds
    ? 'Kalan tüm satırlar seçili — kalan tutarın tamamı iade edilir (sipariş "İade Edildi" olur).'
    : 'Tüm satırlar seçili — TAM iade (sipariş "İade Edildi" olur).'
}

export function priorRefundLineNote(line: RefundableOrderLine): string | undefined {
  const refunded = positiveOrZero(line.refundedQuantity)
  const remaining = remainingRefundQuantity(line)
  if (refunded === 0) return
  // For 3 ordered and 1.5 refunded it names both quantities; once nothing remains, numbers are
  // left out.
  return remaining > 0
    ? `${formatNumber(refunded, [0, 3])} adet daha önce iade edildi — kalan ${formatNumber(remaining, [0, 3])}`
    : 'Tamamı daha önce iade edildi'
}

export const PARTIAL_REFUND_STOCK_NOTE =
  "Kısmi iadede stok ve cari otomatik güncellenmez: iade edilen ürünler için Stok Hareketleri'nden stok iade belgesi oluşturun."
