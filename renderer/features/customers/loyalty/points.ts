/*
 * Checks and converts the points that a user types, for redeeming and for correcting. pointsChange
 * gives the text its sign, and both the preview and the refusal build on it, so they agree on the
 * direction. pointsRefusal returns the first reason that applies, or undefined when there is none.
 */
import type { PointsRequest } from '@/services/api/loyalty'
import { formatInteger, readNumber } from '@/utils/numbers'

export type PointsMode = 'redeem' | 'adjust'

/**
 * Limit for one entry in either direction; the sign is ignored.
 */
const MANUAL_POINTS_MAX = 1_000_000
const BALANCE_MAX = 100_000_000

/** Change of the balance; null for 0 and for text that is no number. */
function pointsChange(mode: PointsMode, typed: string): number | null {
  const points = readNumber(typed)
  if (!points) return null
  // Redeeming lowers the balance whatever sign was typed: '50' and '-50' both give -50.
  return mode === 'redeem' ? -Math.abs(points) : points
}

export function previewLoyaltyBalance(mode: PointsMode, balance: number, typed: string): number | null {
  const change = pointsChange(mode, typed)
  return change === null ? null : balance + change
}

export const insufficientPointsText = (balance: number) =>
  `Yetersiz puan. Kullanılabilir bakiye: ${formatInteger(balance)} puan.`

/** Reason why the points can't be sent. */
export function pointsRefusal(mode: PointsMode, typed: string, description: string, balance: number) {
  const change = pointsChange(mode, typed)
  if (change === null)
    return mode === 'redeem'
      ? "Kullanılacak puan 0'dan büyük olmalıdır."
      : 'Düzeltme puanı 0 olamaz (artırmak için pozitif, azaltmak için negatif girin).'
  if (Math.abs(change) > MANUAL_POINTS_MAX) return 'Puan en fazla 1.000.000 olabilir.'
  if (balance + change > BALANCE_MAX) return 'Puan bakiyesi en fazla 100.000.000 olabilir.'
  // Testing change first lets a correction raise a negative balance without reaching zero: -40
  // plus 10 passes, -40 minus 1 doesn't.
  if (change < 0 && balance + change < 0)
    return mode === 'redeem'
      ? insufficientPointsText(balance)
      : `Düzeltme sonrası bakiye eksiye düşemez. Mevcut bakiye: ${formatInteger(balance)} puan.`
  if (mode === 'adjust' && !description.trim()) return 'Düzeltme açıklaması zorunludur.'
}

/**
 * Points keep the sign as typed, so redeeming '50' sends 50, not the -50 used for the checks. A
 * blank description becomes null.
 */
export const toPointsRequest = (typed: string, description: string): PointsRequest => ({
  points: Number(typed),
  description: description.trim() || null,
})
