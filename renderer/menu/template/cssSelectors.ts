import { lowerCaseAscii, trimCss } from './cssText'

const NTH = /^(?:odd|even|[+-]?\d+|[+-]?\d*n(?:\s*[+-]\s*\d+)?)$/
const WORD = /^[a-z\d-]+$/
/** An element with classes, ids and plain states. */
const COMPOUND = /^(?!$)(?:\*|[a-z][a-z\d-]*)?(?:[.#][a-z_-][\w-]*|:[a-z-]+)*$/

const ARGUMENTS = new Map<string, (argument: string) => boolean>([
  ['not', argument => argument.split(',').every(part => COMPOUND.test(trimCss(part)))],
  ...['nth-child', 'nth-last-child', 'nth-of-type', 'nth-last-of-type'].map(
    name => [name, (argument: string) => NTH.test(argument)] as const,
  ),
  ...['lang', 'dir'].map(name => [name, (argument: string) => WORD.test(argument)] as const),
])

const FORBIDDEN = [
  // The page itself anywhere but at the start.
  /[ \t\n\r\f+~>,(|](?:html|body)(?![\w-])/,
  /(?!^):root(?![\w-])/,
  /:(?:scope|host)(?![\w-])/,
  // What somebody types could be read through it.
  /\[\s*value\s*(?:[\]=~|^$*]|$)/,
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

const PAGE = /^(?::root|html|body)(?!\w)/i
/** Its first part only says beside what the element stands. */
const STARTS_BESIDE = /^(?:\\.|\[(?:"[^"]*"|'[^']*'|[^\]"'])*\]|\([^)]*\)|[^\s~+>[(\\])+\s*[~+]/s

/** Holds a selector within the scope: what meant the whole page means the scope. */
export function scopeCssSelector(selector: string, scope: string): string {
  const trimmed = selector.trim()
  const within = `${scope} ${trimmed}`
  if (trimmed === '' || trimmed === scope) return trimmed
  if (STARTS_BESIDE.test(trimmed)) return within
  if (PAGE.test(trimmed)) return trimmed.replace(PAGE, scope)
  return trimmed.startsWith(scope) && !/^[\w-]/.test(trimmed.slice(scope.length)) ? trimmed : within
}
