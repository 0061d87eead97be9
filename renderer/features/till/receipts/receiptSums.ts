import { checksTotal, orderLineTotal } from '@/features/payments/order'
import { POS_ORDER_STATUS, type PosOrder, type PosOrderLine } from '@/services/api/pos'
import { StockDocumentStatus } from '@/services/enums/stock'
import { unwrapValue } from '@/services/lists'
import { isRecord } from '@/utils/foreignData'
import { formatMoney, roundMoney, sumMoney } from '@/utils/money'
import { finiteOrZero, formatPercent, positiveOrZero } from '@/utils/numbers'

/** The VAT that a line's total holds. */
function lineVat(line: PosOrderLine) {
  const rate = positiveOrZero(line.vatRate)
  return roundMoney((orderLineTotal(line) * rate) / (100 + rate))
}

export function vatRateLabel({ vatRate }: Pick<PosOrderLine, 'vatRate'>) {
  const rate = positiveOrZero(vatRate)
  return rate > 0 ? formatPercent(rate) : '-'
}

export const lineCost = ({ quantity, cost }: PosOrderLine) => roundMoney(finiteOrZero(quantity) * finiteOrZero(cost))

export function receiptSums({ lines = [], totalAmount }: Pick<PosOrder, 'lines' | 'totalAmount'>) {
  const total = roundMoney(totalAmount)
  const vat = sumMoney(lines.map(lineVat))
  const difference = sumMoney([total, ...lines.map(line => -orderLineTotal(line))])
  // Every line and the total may have been rounded by half a kuruş.
  const tolerance = 0.005 * (lines.length + 1) + 1e-9
  return {
    total,
    vat,
    netOfVat: sumMoney([total, -vat]),
    /** How far the total is from the sum of the lines; 0 where rounding explains it. */
    difference: Math.abs(difference) > tolerance ? difference : 0,
  }
}

const KINDS = ['paid', 'reversed', 'cancelled', 'open'] as const
type ReceiptKind = (typeof KINDS)[number]
type Tally = Record<ReceiptKind, { count: number; total: number }>

export interface ReceiptSummary extends Tally {
  /** Otherwise only the receipts of the loaded page are counted. */
  isWholeDay: boolean
}

const tallyOf = (figures: (kind: ReceiptKind) => Tally[ReceiptKind]): Tally => ({
  paid: figures('paid'),
  reversed: figures('reversed'),
  cancelled: figures('cancelled'),
  open: figures('open'),
})

const { Confirmed } = StockDocumentStatus

function receiptKind({ reversedAt, orderStatus = -1, documentStatus = Confirmed }: PosOrder): ReceiptKind | undefined {
  if (reversedAt) return 'reversed'
  if (orderStatus === POS_ORDER_STATUS.paid) return documentStatus === Confirmed ? 'paid' : undefined
  if (orderStatus === POS_ORDER_STATUS.cancelled) return 'cancelled'
  return orderStatus >= POS_ORDER_STATUS.new && orderStatus < POS_ORDER_STATUS.paid ? 'open' : undefined
}

/** The day in figures: the server's own, or else counted from the receipts at hand. */
export function summarizeReceipts(answer: unknown, receipts: readonly PosOrder[]): ReceiptSummary {
  const told = [answer, unwrapValue(answer)].map(body => isRecord(body) && body.summary).find(isRecord)
  if (typeof told?.paidCount === 'number') {
    const figure = (name: string) => (typeof told[name] === 'number' ? finiteOrZero(told[name]) : 0)
    return {
      ...tallyOf(kind => ({ count: figure(`${kind}Count`), total: figure(`${kind}Total`) })),
      isWholeDay: true,
    }
  }
  const ofKind = (kind: ReceiptKind) => receipts.filter(receipt => receiptKind(receipt) === kind)
  return {
    ...tallyOf(kind => ({
      count: ofKind(kind).length,
      total: checksTotal(ofKind(kind)),
    })),
    isWholeDay: false,
  }
}

const OTHER_KINDS = [
  ['reversed', 'İptal/İade'],
  ['cancelled', 'İptal'],
  ['open', 'Açık'],
] as const

/** The receipts that weren't paid or were reversed, in words. */
export const receiptSummaryLines = (summary: Tally) =>
  OTHER_KINDS.filter(([kind]) => summary[kind].count > 0).map(
    ([kind, label]) => `${label}: ${summary[kind].count} fiş · ${formatMoney(summary[kind].total)}`,
  )
