import { CLOUD_SERVER_HOST } from '@/services/connection'
import { FILE_STORAGE_HOST } from '@/utils/build'

// Splits style sheets, and checks their strings, brackets and URLs. Backslashes need no handling: the cleaning removes
// them all.

/** A quoted string. Without a closing quote it ends with its line. */
const QUOTED = /"[^"\n\r\f]*"?|'[^'\n\r\f]*'?/
const tokens = (signs: string) => new RegExp(`${QUOTED.source}|[${signs}]`, 'g')
const BLOCK_TOKENS = tokens('{};')
const BRACKET_TOKENS = tokens('()[\\]')
const LIST_TOKENS = tokens('()[\\],;')

const isQuote = (token: string) => token.startsWith('"') || token.startsWith("'")
const isUnclosed = (token: string) => isQuote(token) && (token.length === 1 || !token.endsWith(token.charAt(0)))

export interface CssBlock {
  prelude: string
  /** Between the braces. */
  body: string
}

/** The blocks of the outermost level. Text outside of them, such as a lone declaration, is left out. */
export function cssBlocks(css: string): CssBlock[] {
  const blocks: CssBlock[] = []
  let start = 0
  let bodyStart = 0
  let depth = 0
  for (const { 0: token, index } of css.matchAll(BLOCK_TOKENS)) {
    if (isQuote(token)) continue
    if (token === '{') {
      if (depth === 0) bodyStart = index + 1
      depth++
      continue
    }
    if (token === '}' && depth === 1)
      blocks.push({ prelude: css.slice(start, bodyStart - 1), body: css.slice(bodyStart, index) })
    if (token === '}' && depth > 0) depth--
    if (depth === 0) start = index + 1
  }
  return blocks
}

/** Whether every string and bracket is closed, in the right order. */
export function isBalanced(css: string): boolean {
  const awaited: string[] = []
  for (const [token] of css.matchAll(BRACKET_TOKENS)) {
    if (isUnclosed(token)) return false
    if (token === '(' || token === '[') awaited.push(token === '(' ? ')' : ']')
    else if (!isQuote(token) && awaited.pop() !== token) return false
  }
  return awaited.length === 0
}

/** Splits at each separator outside of strings and brackets. */
export function splitCss(css: string, separator: ',' | ';'): string[] {
  const parts: string[] = []
  let start = 0
  let depth = 0
  for (const { 0: token, index } of css.matchAll(LIST_TOKENS)) {
    if (token === '(' || token === '[') depth++
    else if (token === ')' || token === ']') depth = Math.max(0, depth - 1)
    else if (token === separator && depth === 0) {
      parts.push(css.slice(start, index))
      start = index + 1
    }
  }
  return [...parts, css.slice(start)]
}

export const hasBraces = (css: string) => [...css.matchAll(BLOCK_TOKENS)].some(([token]) => /^[{}]/.test(token))

/** Changes only A to Z. `toLowerCase` would turn some foreign letters into plain ones, and so into other words. */
export const lowerCaseAscii = (text: string) => text.replace(/[A-Z]+/g, letters => letters.toLowerCase())

/** CSS counts fewer characters as white space than `trim` does. */
export const trimCss = (text: string) => text.replace(/^[ \t\n\r\f]+/, '').replace(/(?<![ \t\n\r\f])[ \t\n\r\f]+$/, '')

const URL_PATTERN =
  /url\([ \t\n\r\f]*(?![ \t\n\r\f])(?:"([^"'(){}\n\r\f]*)"|'([^"'(){}\n\r\f]*)'|([^"'(){} \t\n\r\f]*)(?=[ \t)]))[ \t\n\r\f]*\)/gi

/** Allows pictures in `data:` URLs, except SVG, and pictures that businesses have uploaded. */
function isAllowedCssUrl(address: string): boolean {
  const lowerCase = lowerCaseAscii(address)
  if (lowerCase.startsWith('data:image/')) return !lowerCase.startsWith('data:image/svg')
  const [, host, rest = ''] = /^https:\/\/([^/?#]*)(.*)$/s.exec(lowerCase) ?? []
  if (/\.\.|%2e|%2f|%5c/.test(rest)) return false
  return host === FILE_STORAGE_HOST || (host === CLOUD_SERVER_HOST && rest.startsWith('/api/files/public/preview/'))
}

/** Replaces each well-formed `url(…)`. */
const replaceUrls = (css: string, replace: (url: string, isAllowed: boolean) => string) =>
  css.replace(URL_PATTERN, (url: string, ...addresses: (string | undefined)[]) =>
    replace(url, isAllowedCssUrl(trimCss(addresses.slice(0, 3).join('')))),
  )

/** Removes well-formed URLs that aren't allowed. Malformed ones stay here; `hasOnlyAllowedUrls` refuses them. */
export const filterCssUrls = (css: string) => replaceUrls(css, (url, isAllowed) => (isAllowed ? url : ''))

export const hasOnlyAllowedUrls = (css: string) =>
  !/url\(/i.test(replaceUrls(css, (url, isAllowed) => (isAllowed ? ' ' : url)))
