/** Reads a finite number, which the server or a form field may give as text. Undefined for anything else. */
export function readNumber(value: unknown): number | undefined {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined
}

export const finiteOrZero = (value: unknown) => readNumber(value) ?? 0

export const positiveOrZero = (value: unknown) => Math.max(0, finiteOrZero(value))

/** The number of decimals to show: an exact one, or the least and the most. */
export type Decimals = number | readonly [least: number, most: number]

const formats = new Map<string, Intl.NumberFormat>()

function numberFormat(decimals: Decimals, grouping: boolean): Intl.NumberFormat {
  const [least, most] = typeof decimals === 'number' ? [decimals, decimals] : decimals
  const key = `${least} ${most} ${grouping}`
  // Making a format takes far longer than using it, and tables show thousands of amounts.
  let format = formats.get(key)
  if (!format) {
    format = new Intl.NumberFormat('tr-TR', {
      minimumFractionDigits: least,
      maximumFractionDigits: most,
      useGrouping: grouping,
      // No "-0,00".
      signDisplay: 'negative',
    })
    formats.set(key, format)
  }
  return format
}

/** 1234.5 as "1.234,50". Anything but a number counts as 0. */
export function formatNumber(value: unknown, decimals: Decimals = 0, { grouping = true } = {}): string {
  return numberFormat(decimals, grouping).format(withoutNoise(finiteOrZero(value)))
}

/** 12.5 as "%12,5". */
export const formatPercent = (value: unknown, decimals: Decimals = [0, 2]) => `%${formatNumber(value, decimals)}`

/** Double arithmetic leaves errors after the 15th digit (1.15 × 100 = 114.99999999999999) that would tip a rounding. */
export const withoutNoise = (value: number) => Number(value.toPrecision(15))

/** Halves are rounded up. */
export const roundTo = (value: number, decimals: number) =>
  Math.round(withoutNoise(value * 10 ** decimals)) / 10 ** decimals

/** In whole percent, halves rounded up. 0 if `whole` is 0. */
export const percentOf = (part: number, whole: number) => (whole > 0 ? roundTo((part / whole) * 100, 0) : 0)

/** The whole part: 1234.9 as "1.234". */
export const formatInteger = (value: unknown) => formatNumber(Math.trunc(finiteOrZero(value)))
