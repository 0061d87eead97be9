/** Characters that change the text's direction or can't be seen: a guest's note must not change how the paper reads. */
const INVISIBLE =
  /[\u00AD\u061C\u180E\u200B-\u200F\u2028-\u202E\u2060-\u2064\u2066-\u206F\u3164\uFEFF\uFFA0\u{E0000}-\u{E007F}]/gu

/** A note of any length would use up the roll. */
const LONGEST_TEXT = 1000

/** Makes typed text safe to print: one line, without a byte that the printer could take for a command or a line end. */
export function safeText(value: unknown): string {
  const text = String(value ?? '')
    .replace(INVISIBLE, '')
    .replace(/[\p{Cc}\s]+/gu, ' ')
    .trim()
  if (text.length <= LONGEST_TEXT) return text
  // The cut may fall into an emoji and leave its first half.
  return `${text.slice(0, LONGEST_TEXT).replace(/[\uD800-\uDBFF]$/, '')}…`
}
