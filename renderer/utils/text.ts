/** Trimmed lower case by the Turkish rules: I becomes ı, İ becomes i. */
export const turkishLowerCase = (text: string) =>
  // A text that was lower-cased by the default rules before holds "i̇": an i with a second dot, U+0307.
  text.trim().toLocaleLowerCase('tr').replaceAll('\u0307', '')

/** Lower case for names and addresses, which have no ı: I and İ become i. By default İ gets an invisible dot. */
export const plainLowerCase = (text: string) => text.replaceAll('İ', 'i').toLowerCase()

/** Joins the texts that aren't empty: `joined(' · ', table, orderNo)`. */
export const joined = (separator: string, ...texts: readonly (string | false | null | undefined)[]) =>
  texts.filter(Boolean).join(separator)

/** Five names at most: "Bal, Çay ve 12 ürün daha". */
export function firstNames(names: readonly string[], noun: string): string {
  const shown = names.slice(0, 5)
  const rest = names.length - shown.length
  return shown.join(', ') + (rest > 0 ? ` ve ${rest} ${noun} daha` : '')
}

/** A field's text as the server expects it: trimmed, and null if nothing is left. */
export const textOrNull = (text: string | null | undefined) => text?.trim() || null

/** For both sides of a search: "ibrahim" and "IBRAHIM" find "İbrahim". */
export const normalizeSearchText = (text: string) => turkishLowerCase(text).replaceAll('ı', 'i')

/** Whether one of the fields contains `text`, which must already be normalized. */
export const matchesSearch = (text: string, ...fields: (string | null | undefined)[]) =>
  fields.some(field => normalizeSearchText(field ?? '').includes(text))

/** For `sort`: a b c ç d … */
export const compareTurkish = new Intl.Collator('tr').compare

const LINE_SPACE = /[\t\n\r\u2028\u2029]/g
const INVISIBLE = /[\p{Cc}\p{Cf}\u3164\uFFA0\u{E0000}-\u{E007F}]/gu

/** Two different names could look the same with invisible characters in them. */
export const hasInvisibleCharacters = (text: string) => [LINE_SPACE, INVISIBLE].some(signs => text.search(signs) >= 0)

/** One printable line, without line breaks, control characters or characters that turn the text's direction. */
export function sanitizeSingleLine(text: unknown): string | null {
  if (typeof text !== 'string') return null
  return text.replace(LINE_SPACE, ' ').replace(INVISIBLE, '').replace(/\s+/g, ' ').trim() || null
}

/** Removes invisible characters except line breaks and the joiners inside emoji. */
export const sanitizeMultiLine = (text: string) =>
  text
    .replace(/\r\n?/g, '\n')
    .replace(INVISIBLE, sign => (sign === '\n' || sign === '\u200D' ? sign : ''))
    .trim()

export { escapeHtml } from '@bridge/markup'
