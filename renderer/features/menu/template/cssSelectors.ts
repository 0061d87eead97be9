import { lowerCaseAscii, trimCss } from './cssText'

/** The argument of `:nth-child()`, such as "2n + 1". */
const NTH = /^(?:odd|even|[+-]?\d+|[+-]?\d*n(?:\s*[+-]\s*\d+)?)$/
const WORD = /^[a-z\d-]+$/
/** An element with its classes, ids and simple states, such as `a.b:hover`. */
const COMPOUND = /^(?!$)(?:\*|[a-z][a-z\d-]*)?(?:[.#][a-z_-][\w-]*|:[a-z-]+)*$/

/** The only pseudo-classes that may have an argument, each with the check of that argument. */
const ARGUMENTS = new Map<string, (argument: string) => boolean>([
  ['not', argument => argument.split(',').every(part => COMPOUND.test(trimCss(part)))],
  ...['nth-child', 'nth-last-child', 'nth-of-type', 'nth-last-of-type'].map(
    name => [name, (argument: string) => NTH.test(argument)] as const,
  ),
  ...['lang', 'dir'].map(name => [name, (argument: string) => WORD.test(argument)] as const),
])

const FORBIDDEN = [
  // `html`, `body` and `:root` may only begin a selector: there, `scopeCssSelector` puts the menu in their place.
  /[ \t\n\r\f+~>,(|](?:html|body)(?![\w-])/,
  /(?!^):root(?![\w-])/,
  /:(?:scope|host)(?![\w-])/,
  // Styles that depend on the value of a field could tell another server what a guest types.
  /\[\s*value\s*(?:[\]=~|^$*]|$)/,
  // Namespaces, such as `svg|a`.
  /\|(?!=)/,
]

export function isCssSelectorAllowed(selector: string): boolean {
  if (selector === '' || /^[~+>|]|[&@]/.test(selector)) return false
  const lowerCase = lowerCaseAscii(selector)
  const withoutCalls = lowerCase.replace(/(?<!:):([a-z\d-]+)\(([^()]*)\)/g, (call, name: string, argument: string) =>
    ARGUMENTS.get(name)?.(trimCss(argument)) ? '' : call,
  )
  return !withoutCalls.includes('(') && !FORBIDDEN.some(pattern => pattern.test(lowerCase))
}

/** A name of the whole page at the start of a selector. */
const PAGE = /^(?::root|html|body)(?!\w)/i
/**
 * Matches selectors that begin like `a + b` or `a ~ b`. Their first part isn't styled, so it never becomes the scope.
 */
const STARTS_BESIDE = /^(?:\\.|\[(?:"[^"]*"|'[^']*'|[^\]"'])*\]|\([^)]*\)|[^\s~+>[(\\])+\s*[~+]/s

/** Limits a selector to elements within the scope. The scope also replaces names of the whole page, such as `body`. */
export function scopeCssSelector(selector: string, scope: string): string {
  const trimmed = selector.trim()
  const within = `${scope} ${trimmed}`
  if (trimmed === '' || trimmed === scope) return trimmed
  if (STARTS_BESIDE.test(trimmed)) return within
  if (PAGE.test(trimmed)) return trimmed.replace(PAGE, scope)
  return trimmed.startsWith(scope) && !/^[\w-]/.test(trimmed.slice(scope.length)) ? trimmed : within
}
