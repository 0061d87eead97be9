import { type Decimals, finiteOrZero, formatNumber, readNumber, withoutNoise } from './numbers'

/** Halves are rounded away from zero, so that a refund mirrors its sale. Anything but a number counts as 0. */
export function toKurus(lira: unknown): number {
  const amount = finiteOrZero(lira)
  return Math.sign(amount) * Math.round(withoutNoise(Math.abs(amount) * 100)) || 0
}

const kurusToLira = (kurus: number) => Math.round(kurus) / 100

export const roundMoney = (lira: unknown) => kurusToLira(toKurus(lira))

/** Adds whole kuruş: 0.1 + 0.2 is 0.3. */
export const sumMoney = (amounts: Iterable<unknown>) =>
  kurusToLira([...amounts].reduce<number>((sum, amount) => sum + toKurus(amount), 0))

/** Equal parts in whole kuruş that add up to the amount; the last one takes what is left over. */
export function splitMoney(lira: number, parts: number): number[] {
  const total = toKurus(lira)
  const part = Math.trunc(total / parts)
  return Array.from({ length: parts }, (_, index) => kurusToLira(index < parts - 1 ? part : total - part * (parts - 1)))
}

/**
 * The price of a part of a bill, in lira: rounded once, however many lines the part has. The last part costs all that
 * is still due, and so makes up for the kuruş that earlier payments rounded off.
 */
export function partOfBill(due: number, prices: { chosen: number; others: number }): number {
  if (toKurus(prices.chosen) === 0) return 0
  return toKurus(prices.others) === 0 ? due : Math.min(due, roundMoney(prices.chosen))
}

/**
 * Rounds amounts to the kuruş so that they add up to `total`. A missing kuruş goes to the amount that lost the most by
 * rounding, and among equals to the largest. A larger difference, such as a discount, isn't distributed.
 */
export function roundToTotal(total: unknown, amounts: readonly number[]): number[] {
  const parts = amounts.map(amount => ({ kurus: toKurus(amount), lost: withoutNoise(amount * 100) - toKurus(amount) }))
  const missing = toKurus(total) - parts.reduce((sum, { kurus }) => sum + kurus, 0)
  const step = Math.sign(missing)
  const priced = parts.filter(({ kurus }) => kurus !== 0)
  if (Math.abs(missing) <= (priced.length + 1) / 2) {
    priced.sort((a, b) => step * (b.lost - a.lost) || b.kurus - a.kurus)
    for (const part of priced.slice(0, Math.abs(missing))) part.kurus += step
  }
  return parts.map(({ kurus }) => kurusToLira(kurus))
}

interface MoneyFormat {
  /** "TL", or the record's currency code. Lira ("₺") when it is missing. */
  unit?: string | null
  /** `after` 1,50 ₺, `before` -₺1,50, `beforeSign` ₺-1,50 (accounting statements). */
  place?: 'after' | 'before' | 'beforeSign'
  /** Two unless given. */
  decimals?: Decimals
  /** Shown if the value isn't a number. Unless given, such a value counts as 0. */
  missing?: string
  grouping?: boolean
}

const SIGNS_BEFORE: Partial<Record<string, string>> = { EUR: '€', USD: '$', GBP: '£' }

export const currencyCode = (unit: string | null | undefined) => unit?.trim().toUpperCase() || 'TRY'

function unitText(unit: string | null | undefined, place: MoneyFormat['place']): string {
  const code = currencyCode(unit)
  if (code === 'TRY') return '₺'
  return place === 'after' ? code : (SIGNS_BEFORE[code] ?? code)
}

/** 1234.5 as "1.234,50 ₺"; the options are the other ways in which screens write money. */
export function formatMoney(value: unknown, options: MoneyFormat = {}): string {
  const { place = 'after', decimals = 2, grouping = true, missing } = options
  if (missing !== undefined && readNumber(value) === undefined) return missing
  const number = formatNumber(value, decimals, { grouping })
  const unit = unitText(options.unit, place)
  if (place === 'after') return `${number} ${unit}`
  if (place === 'before' && number.startsWith('-')) return `-${unit}${number.slice(1)}`
  return unit + number
}

/** 1250.5 as "₺1.250,50", the way in which the till writes money. */
export const formatLira = (value: unknown) => formatMoney(value, { place: 'before' })

/** 1250.5 as "1.250,5 TL". */
export const formatTl = (value: unknown) => formatMoney(value, { unit: 'TL', decimals: [0, 3] })

/** 1250.5 as "1.250,50 TL". */
export const formatTlAmount = (value: unknown) => formatMoney(value, { unit: 'TL' })

/** 1250.5 as "1.250,50 TL" and 0.125 as "0,125 TL": unit prices may have a third decimal. */
export const formatTlPrice = (value: unknown) => formatMoney(value, { unit: 'TL', decimals: [2, 3] })

/** 1250 as "1.250 TL" and 1250.5 as "1.250,50 TL", for prices that are mostly whole lira. */
export const formatTlPlain = (value: unknown) =>
  formatMoney(value, { unit: 'TL', decimals: toKurus(value) % 100 === 0 ? 0 : 2 })

/** 1250.5 as "1.251 TL". */
export const formatTlWhole = (value: unknown) => formatMoney(value, { unit: 'TL', decimals: 0 })

/** For tiles with little room: "12,3 B ₺" (thousands), "2,5 Mn ₺" (millions). */
export function formatCompactLira(value: unknown): string {
  const lira = finiteOrZero(value)
  if (Math.abs(lira) >= 1_000_000) return `${formatNumber(lira / 1_000_000, [0, 1])} Mn ₺`
  if (Math.abs(lira) >= 1000) return `${formatNumber(lira / 1000, [0, 1])} B ₺`
  return `${formatNumber(lira)} ₺`
}

/** Ticks on a chart's value axis: "2B", "1,3M". */
export function formatCompactAxisNumber(value: number): string {
  if (Math.abs(value) >= 1_000_000) return `${formatNumber(value / 1_000_000, [0, 1])}M`
  if (Math.abs(value) >= 1000) return `${formatNumber(value / 1000)}B`
  return formatNumber(value)
}
