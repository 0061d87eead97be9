/*
 * Turns figures that have already been read into rows, percentages and lira texts. The row
 * builders settle which rows exist and in what order, and sums and shares are then taken from
 * those rows. The list of reversals, the day-end slip and the text export are built on the same
 * functions, so a change here shows in all three.
 */
import { formatMoney, sumMoney } from '@/utils/money'
import type { RestoDashboard, ReversalSummary, Takings } from './figures'

const RESTO_METHOD_LABELS = { cash: 'Nakit', card: 'Kart', transfer: 'Havale/EFT', cari: 'Cari' }
/**
 * Sets the order of the rows. The order within the label table has no effect.
 */
const RESTO_METHOD_KEYS = ['cash', 'card', 'transfer', 'cari'] as const

const REVERSAL_SOURCE_LABELS = {
  cash: 'Nakit (kasadan)',
  bank: 'Banka (kart/havale)',
  onAccount: 'Cari',
  unmatched: 'Eşleşmeyen',
}
const REVERSAL_SOURCE_KEYS = ['cash', 'bank', 'onAccount', 'unmatched'] as const

export const UNMATCHED_REVERSAL_NOTE =
  'Eşleşmeyen: tahsilat kaydı bulunamadığı için hiçbir kasa/banka/cari hesabından düşülmedi; net ciroyu ve satışın ödeme yöntemi tutarını azaltır (kasa hesabı hareketinden bu tutar kadar ayrışabilir).'

/**
 * Each method has a row, also at 0. The part that was paid back is derived: 320.1 gross and 300
 * net give 20.1.
 */
export const buildMethodRows = ({ payments, grossPayments }: Pick<Takings, 'payments' | 'grossPayments'>) =>
  RESTO_METHOD_KEYS.map(key => {
    const [net, gross] = [payments[key], grossPayments[key]]
    return { key, label: RESTO_METHOD_LABELS[key], net, gross, reversed: sumMoney([gross, -net]) }
  })
export type MethodRow = ReturnType<typeof buildMethodRows>[number]

export const sumMethodRowsNet = (rows: readonly MethodRow[]) => sumMoney(rows.map(({ net }) => net))

/** Whole percent, for a label and the width of a bar. */
export const percentOf = (part: number, whole: number) =>
  part > 0 && whole > 0 ? Math.min(100, Math.round((part / whole) * 100)) : 0

/** A method from which more was paid back than taken in has no share. */
export const methodSharePercent = (net: number, rows: readonly MethodRow[]) =>
  percentOf(net, sumMoney(rows.map(row => Math.max(0, row.net))))

/**
 * Drops amounts of exactly 0, while a negative amount keeps its row.
 */
export const buildReversalRows = (reversals: ReversalSummary) =>
  REVERSAL_SOURCE_KEYS.map(key => ({ key, label: REVERSAL_SOURCE_LABELS[key], amount: reversals[key] })).filter(
    ({ amount }) => amount !== 0,
  )

/** 1234.5 as "1.234,50 TL" */
export const formatReportTl = (lira: unknown) => formatMoney(lira, { unit: 'TL' })

/** A refund as a deduction: "-45,00 TL" */
export const formatDeductionTl = (lira: number) => (lira > 0 ? `-${formatReportTl(lira)}` : formatReportTl(0))

/** Note beside the number of open checks. */
export function openOrdersHint({ openOrders, activeOrders }: Pick<RestoDashboard, 'openOrders' | 'activeOrders'>) {
  const { count, remainingAmount, carriedOverCount } = openOrders
  // Open checks take precedence: 3 checks with 90 lira, one of them carried over, give "Bekleyen
  // 90,00 TL · 1 önceki günden". Otherwise the day's active orders are named, and without those
  // there is no hint.
  if (count > 0) {
    const carriedOver = carriedOverCount > 0 ? ` · ${carriedOverCount} önceki günden` : ''
    return `Bekleyen ${formatReportTl(remainingAmount)}${carriedOver}`
  }
  return activeOrders > 0 ? `Bu gün açılan: ${activeOrders}` : undefined
}
