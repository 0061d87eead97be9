import type { CaseFieldValue } from '@/services/api/consulting'
import { CaseFieldType } from '@/services/enums/consulting'

/** Several choices are one text, joined by commas, in the order in which they were ticked. */
const SEPARATOR = ', '

/**
 * Splits a stored text into the ticked options and any text that matches none. An option may contain a comma itself, so
 * the longest match is tried first.
 */
export function readChoices(value: string, options: readonly string[]): string[] {
  const longestFirst = options.toSorted((a, b) => b.length - a.length)
  const choices: string[] = []
  let rest = value.trim()
  while (rest) {
    const option = longestFirst.find(one => one && rest.startsWith(one) && /^\s*(,|$)/.test(rest.slice(one.length)))
    const piece = option ?? rest.split(',', 1)[0] ?? ''
    if (piece.trim()) choices.push(piece.trim())
    rest = rest.slice(piece.length).replace(/^\s*,?\s*/, '')
  }
  return choices
}

/** A list for several choices: two people may tick different ones at the same time. */
export const editedValue = (
  { fieldType, options }: Pick<CaseFieldValue, 'fieldType' | 'options'>,
  text: string | null | undefined,
) => (fieldType === CaseFieldType.MultiSelect ? readChoices(text ?? '', options ?? []) : (text ?? ''))

/** The text that is stored for an edited value. */
export const storedText = (value: ReturnType<typeof editedValue> = '') =>
  typeof value === 'string' ? value : value.join(SEPARATOR)

/** A newly ticked option comes last. */
export function toggleOption(value: string, options: readonly string[], option: string): string {
  const chosen = readChoices(value, options)
  const others = chosen.filter(other => other !== option)
  return (others.length < chosen.length ? others : [...chosen, option]).join(SEPARATOR)
}
