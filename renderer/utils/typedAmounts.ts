import { roundTo } from './numbers'

const DEFAULT_DECIMAL_FRACTION_DIGITS = 2

const THOUSANDS = /^[1-9]\d{0,2}(?:(?:\.\d{3})+|(?:,\d{3})+)$/

/**
 * Whether every separator stands between thousands: "1.234.567". A lone comma is decimal. So is a lone point in fields
 * with more than two decimals; in others nobody writes three digits behind a decimal point, and "1.500" is 1500.
 */
function isThousandsGrouped(text: string, fractionDigits: number): boolean {
  const typed = text.replace(/[^\d.,]/g, '')
  const [separator, ...others] = typed.replace(/\d/g, '')
  return THOUSANDS.test(typed) && (others.length > 0 || (separator === '.' && fractionDigits <= 2))
}

function withDecimalPoint(text: string, fractionDigits: number): string {
  const lastPoint = text.lastIndexOf('.')
  const lastComma = text.lastIndexOf(',')
  if (lastPoint >= 0 && lastComma >= 0) {
    const decimal = Math.max(lastPoint, lastComma)
    return `${text.slice(0, decimal).replace(/[.,]/g, '')}.${text.slice(decimal + 1)}`
  }
  if (isThousandsGrouped(text, fractionDigits)) return text.replace(/[.,]/g, '')
  return text.replace(/,/g, '.')
}

/** For a text whose first separator is known to be decimal: a lone comma always is. */
function withDecimalComma(text: string): string {
  const [whole = '', ...rest] = text.split(/[.,]/)
  return rest.length > 0 ? `${whole},${rest.join('')}` : whole
}

/** Whatever separators were typed, a plain decimal text: "1.234,56" and "1,234.56" give "1234.56". */
export function normalizeDecimalString(
  input: string | number | null | undefined,
  fractionDigits = DEFAULT_DECIMAL_FRACTION_DIGITS,
): string {
  const typed = typeof input === 'number' ? withDecimalComma(String(input)) : (input ?? '')
  const [whole = '', ...rest] = withDecimalPoint(typed.replace(/\s/g, ''), fractionDigits)
    .replace(/[^\d.]/g, '')
    .split('.')
  const digits = Math.max(0, Math.trunc(fractionDigits))
  const fraction = rest.length > 0 && digits > 0 ? `.${rest.join('').slice(0, digits)}` : ''
  const text = whole || rest.length === 0 ? whole : '0'
  return text.replace(/^0+(?=\d)/, '') + fraction
}

interface TypedAmount {
  /** What the field shows. */
  text: string
  /** What was typed to get there. Missing once the text has a point that is known to be decimal. */
  keys?: string
}

/** A field that shows what nobody has just typed. */
export const shownAmount = (text: string): TypedAmount => (text.includes('.') ? { text } : { text, keys: text })

/** Whether the keys hold separators between thousands, which the field doesn't show. */
function holdThousands(keys: string, fractionDigits: number): boolean {
  const lastSeparator = Math.max(keys.lastIndexOf('.'), keys.lastIndexOf(','))
  const whole = keys.slice(0, lastSeparator)
  const isDecimal = !whole.includes(keys.charAt(lastSeparator))
  return isThousandsGrouped(keys, fractionDigits) || (isDecimal && THOUSANDS.test(whole))
}

const isOneKeyLonger = (text: string, before: string) =>
  Array.from(text, (_, index) => text.slice(0, index) + text.slice(index + 1)).includes(before)

/**
 * The field after a change, which goes on from what the field shows: one more 0 behind "1.500", shown as 1500, makes 15000.
 * The keys are remembered for separators whose meaning only a later key tells, as in "1,234.50" and "12.345.678".
 */
export function typeAmount(
  before: TypedAmount,
  fieldText: string,
  fractionDigits = DEFAULT_DECIMAL_FRACTION_DIGITS,
): TypedAmount {
  const read = (text: string) => normalizeDecimalString(text, fractionDigits)
  if (!before.text) return { text: read(fieldText), keys: fieldText }
  if (!fieldText.startsWith(before.text)) {
    // One more digit inside "144.01" doesn't make thousands of it.
    const keepsPoint = before.text.includes('.') && isOneKeyLonger(fieldText, before.text)
    return shownAmount(read(keepsPoint ? withDecimalComma(fieldText) : fieldText))
  }
  const added = fieldText.slice(before.text.length)
  const keys = before.keys === undefined ? undefined : (before.keys + added).replace(/^0+(?=\d)/, '')
  const isRead = keys !== undefined && holdThousands(keys, fractionDigits)
  return { keys, text: read(isRead ? keys : withDecimalComma(fieldText)) }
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
 * Reads an amount for payouts and fees, where nothing may be guessed: what is unclear is refused with a text for the
 * user.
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
