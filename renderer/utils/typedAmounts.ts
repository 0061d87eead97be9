import { roundTo } from './numbers'

const DEFAULT_DECIMAL_FRACTION_DIGITS = 2

/** Whether the separator stands between thousands: "1.234.567". A lone one is decimal: "1.234". */
function isThousandsGrouped(text: string, separator: string): boolean {
  const [first = '', ...groups] = text.replace(/[^\d.,]/g, '').split(separator)
  return groups.length >= 2 && /^[1-9]\d{0,2}$/.test(first) && groups.every(group => /^\d{3}$/.test(group))
}

function withDecimalPoint(text: string): string {
  const lastPoint = text.lastIndexOf('.')
  const lastComma = text.lastIndexOf(',')
  if (lastPoint >= 0 && lastComma >= 0) {
    const decimal = Math.max(lastPoint, lastComma)
    return `${text.slice(0, decimal).replace(/[.,]/g, '')}.${text.slice(decimal + 1)}`
  }
  if (isThousandsGrouped(text, lastPoint >= 0 ? '.' : ',')) return text.replace(/[.,]/g, '')
  return text.replace(/,/g, '.')
}

/** Whatever separators were typed, a plain decimal text: "1.234,56" and "1,234.56" give "1234.56". */
export function normalizeDecimalString(
  input: string | number | null | undefined,
  fractionDigits = DEFAULT_DECIMAL_FRACTION_DIGITS,
): string {
  const [whole = '', ...rest] = withDecimalPoint(String(input ?? '').replace(/\s/g, ''))
    .replace(/[^\d.]/g, '')
    .split('.')
  const digits = Math.max(0, Math.trunc(fractionDigits))
  const fraction = rest.length > 0 && digits > 0 ? `.${rest.join('').slice(0, digits)}` : ''
  const text = whole || rest.length === 0 ? whole : '0'
  return text.replace(/^0+(?=\d)/, '') + fraction
}

/** What an amount field shows, and the keys that led there. */
interface TypedAmount {
  keys: string
  text: string
}

/**
 * The field after a change. Cleaning only what it shows would lose digits: at "1.234" it shows "1.23", so the "4" must be
 * remembered for "1.234,50" to become 1234.50. Any other change than typing at the end starts again from the field's text.
 */
export function typeAmount(before: TypedAmount, fieldText: string, fractionDigits?: number): TypedAmount {
  const keys = fieldText.startsWith(before.text) ? before.keys + fieldText.slice(before.text.length) : fieldText
  return { keys, text: normalizeDecimalString(keys, fractionDigits) }
}

/** A typed amount, or null. Further decimals are cut, not rounded. */
export const parseDecimalInput = (input: string | number | null | undefined, fractionDigits?: number): number | null =>
  /\d/.test(String(input)) ? Number(normalizeDecimalString(input, fractionDigits)) : null

export const parsePositiveAmount = (input: string | number | null | undefined) => parseDecimalInput(input) || null

/** The text with which an amount field starts: 1234.5 as "1234.5". */
export const formatDecimalInput = (
  value: number | null | undefined,
  fractionDigits = DEFAULT_DECIMAL_FRACTION_DIGITS,
) => (typeof value === 'number' && Number.isFinite(value) ? String(roundTo(value, fractionDigits)) : '')

type KurusAmount = { ok: true; kurus: number } | { ok: false; error: string }

const THOUSANDS_GROUPS = /^\d{1,3}(\.\d{3})+$/
const MAX_LIRA_DIGITS = 12
const refused = (error: string): KurusAmount => ({ ok: false, error })

/** Splits at the decimal separator; null when the separators make no sense. */
function splitLira(text: string): [lira: string, decimals: string] | null {
  const pieces = text.split(text.includes(',') ? ',' : '.')
  const [lira = '', decimals = ''] = pieces
  if (pieces.length === 1) return [lira, '']
  if (text.includes(',')) {
    if (pieces.length > 2 || (lira.includes('.') && !THOUSANDS_GROUPS.test(lira))) return null
    return [lira.replaceAll('.', ''), decimals]
  }
  if (pieces.length === 2 && (decimals.length === 1 || decimals.length === 2)) return [lira, decimals]
  return THOUSANDS_GROUPS.test(text) ? [text.replaceAll('.', ''), ''] : null
}

/**
 * Reads an amount for payouts and fees, where nothing may be guessed: unlike amount fields elsewhere, "1.234" is 1234 here,
 * and what is unclear is refused with a text for the user.
 */
export function parseKurusAmount(input: string, { allowNegative = false } = {}): KurusAmount {
  const text = input.replace(/[\s₺]/g, '').replace(/TL$/i, '')
  if (!text) return refused('Tutar girin.')
  if (text.startsWith('-') && !allowNegative) return refused('Tutar negatif olamaz.')
  const parts = splitLira(text.replace(/^-?\+?/, ''))
  if (!parts) return refused('Tutar biçimi geçersiz.')
  const [lira, decimals] = parts
  if (!/^\d*$/.test(lira + decimals)) return refused('Tutar yalnız rakam içermeli.')
  if (decimals.length > 2) return refused('En fazla 2 ondalık hane girilebilir.')
  if (lira.replace(/^0+/, '').length > MAX_LIRA_DIGITS) return refused('Tutar çok büyük.')
  const kurus = Number(lira) * 100 + Number(decimals.padEnd(2, '0'))
  return { ok: true, kurus: text.startsWith('-') ? -kurus || 0 : kurus }
}
