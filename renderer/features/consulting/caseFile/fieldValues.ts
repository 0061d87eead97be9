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

/** A newly ticked option comes last. */
export function toggleOption(value: string, options: readonly string[], option: string): string {
  const chosen = readChoices(value, options)
  const others = chosen.filter(other => other !== option)
  return (others.length < chosen.length ? others : [...chosen, option]).join(SEPARATOR)
}
