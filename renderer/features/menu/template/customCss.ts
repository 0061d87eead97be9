import { isCssSelectorAllowed, scopeCssSelector } from './cssSelectors'
import {
  type CssBlock,
  cssBlocks,
  filterCssUrls,
  hasBraces,
  hasOnlyAllowedUrls,
  isBalanced,
  lowerCaseAscii,
  splitCss,
  trimCss,
} from './cssText'
import { CUSTOM_CSS_MAX_LENGTH } from './storedTemplate'

// The business writes styles for its own menu. They must not harm guests, so only constructs known to be harmless stay.

const MAX_PASSES = 32
const MAX_GROUP_DEPTH = 4
const MAX_Z_INDEX = 1000

const REMOVED_PATTERNS = [
  /[<>\\]/g,
  /@import/gi,
  /javascript:/gi,
  /expression\s*\(/gi,
  /behavior\s*:/gi,
  /-moz-binding/gi,
  /vbscript:/gi,
  /data:text\/html/gi,
  /position\s*:\s*(?:fixed|sticky)\s*(?:!important\s*)?(?:;|(?=\}))/gi,
]

/** The text around a removed comment can form the start of a new one. Everything from there on is removed too. */
const stripCssComments = (css: string) => css.replace(/\/\*.*?(?:\*\/|$)/gs, '').replace(/\/\*.*$/s, '')

const cleanOnce = (css: string) =>
  filterCssUrls(REMOVED_PATTERNS.reduce((rest, pattern) => rest.replace(pattern, ''), stripCssComments(css)))

/** Repeats the cleaning, as the text around a removed word can form the next forbidden one. */
function cleanUntilStable(css: string): string {
  let before = css
  for (let pass = 0; pass < MAX_PASSES; pass++) {
    const cleaned = cleanOnce(before)
    if (cleaned === before) return cleaned
    before = cleaned
  }
  return ''
}

/** The style sheet as it is stored: plain rules, groups, animations and fonts, reduced to harmless content. */
export function sanitizeCustomCss(typed: string | null | undefined): string {
  const rules = filterCssRules(cleanUntilStable((typed ?? '').slice(0, CUSTOM_CSS_MAX_LENGTH)))
  return rules.length > CUSTOM_CSS_MAX_LENGTH ? filterCssRules(rules.slice(0, CUSTOM_CSS_MAX_LENGTH)) : rules
}

/** Limits every rule to the element that the scope selects. */
export function scopeCustomCss(css: string, scope: string): string {
  const stripped = stripCssComments(css)
  return stripped === css ? filterCssRules(css, scope) : scopeCustomCss(stripped, scope)
}

function filterCssRules(css: string, scope = '', depth = 0): string {
  const filterBlock = (block: CssBlock) => {
    const head = block.prelude.trim()
    if (!head || /[{};]|url\(/i.test(head) || !isBalanced(head)) return ''
    return head.startsWith('@') ? filterAtRule(block, scope, depth) : filterStyleRule(block, scope)
  }
  return cssBlocks(css).map(filterBlock).join('')
}

function filterAtRule({ prelude, body }: CssBlock, scope: string, depth: number): string {
  const head = prelude.trim()
  if (head.includes('@', 1)) return ''
  // Without a scope this becomes the stored text, which keeps its blanks: the editor shows it as it was typed.
  const [written, end] = scope ? [head, ''] : [prelude, body.slice(body.trimEnd().length)]
  switch (/^@[a-z-]+(?=[\s(]|$)/i.exec(head)?.[0].toLowerCase()) {
    case '@media':
    case '@supports':
    case '@container': {
      const rules = depth < MAX_GROUP_DEPTH ? filterCssRules(body, scope, depth + 1) : ''
      return rules.trim() && `${written}{${rules}${end}}`
    }
    case '@keyframes':
    case '@-webkit-keyframes':
      return isOwnAnimation(head) ? `${written}{${filterCssKeyframes(body, scope)}${end}}` : ''
    case '@font-face': {
      const declarations = /^@font-face$/i.test(head) && filterCssDeclarations(body)
      return declarations && isOwnFont(declarations) ? `${written}{${declarations}}` : ''
    }
    default:
      return ''
  }
}

function filterStyleRule({ prelude, body }: CssBlock, scope: string): string {
  const declarations = filterCssDeclarations(body)
  const selectors = splitCss(prelude.trim(), ',').map(selector => selector.trim())
  const allowed = selectors.filter(isCssSelectorAllowed)
  if (declarations === null || allowed.length === 0) return ''
  if (scope) return `${allowed.map(selector => scopeCssSelector(selector, scope)).join(',')}{${declarations}}`
  const indent = prelude.slice(0, prelude.length - prelude.trimStart().length)
  return `${allowed.length === selectors.length ? prelude : indent + allowed.join(', ')}{${declarations}}`
}

/** Animations and fonts of the public menu's own page: a business must not redefine them. */
const RESERVED_ANIMATION = /^(?:spin|ping|pulse|bounce|float-slow|fade-up|mt-.*)$/i
const RESERVED_FONTS = [
  '',
  'plus jakarta sans',
  'system-ui',
  '-apple-system',
  'blinkmacsystemfont',
  'ui-sans-serif',
  'sans-serif',
  'serif',
  'monospace',
]

function isOwnAnimation(prelude: string) {
  const [, name] = /^@[a-z-]+\s+(-?[a-z_][\w-]*)$/i.exec(prelude) ?? []
  return name !== undefined && !RESERVED_ANIMATION.test(name)
}

const KEYFRAME_SELECTOR = /^(?:from|to|\d{1,3}(?:\.\d+)?%)$/i

const filterCssKeyframes = (css: string, scope: string) =>
  cssBlocks(css)
    .map(({ prelude, body }) => {
      const declarations = filterCssDeclarations(body)
      const isKeyframe = prelude.split(',').every(selector => KEYFRAME_SELECTOR.test(selector.trim()))
      return isKeyframe && declarations !== null ? `${scope ? prelude.trim() : prelude}{${declarations}}` : ''
    })
    .join('')

function readDeclaration(css: string) {
  const [property = '', ...value] = css.split(':')
  return { property: lowerCaseAscii(property.trim()), value: value.join(':') }
}

function isOwnFont(declarations: string) {
  const family = splitCss(declarations, ';')
    .map(readDeclaration)
    .find(({ property }) => property === 'font-family')
  const name = family?.value.replace(/["']/g, '').trim().replace(/\s+/g, ' ').toLowerCase() ?? ''
  return !RESERVED_FONTS.includes(name)
}

/** The allowed declarations of a block; null when it holds anything else, such as a nested block. */
const filterCssDeclarations = (body: string) =>
  hasBraces(body)
    ? null
    : splitCss(body, ';')
        .filter(declaration => !declaration.trim() || isCssDeclarationAllowed(declaration))
        .join(';')

function isCssDeclarationAllowed(declaration: string): boolean {
  if (!declaration.includes(':') || /[{}]/.test(declaration) || !isBalanced(declaration)) return false
  if (/(?:image-set|src|image)\(/i.test(declaration) || !hasOnlyAllowedUrls(declaration)) return false
  const { property, value } = readDeclaration(declaration)
  const plainValue = lowerCaseAscii(trimCss(value.replace(/!\s*important\s*$/i, '')))
  if (property === 'position') return /^(?:static|relative|absolute)$/.test(plainValue)
  if (property === 'z-index') return isAllowedZIndex(plainValue)
  return /^-{0,2}[a-z_][\w-]*$/.test(property)
}

const isAllowedZIndex = (value: string) =>
  /^(?:auto|inherit|initial|unset|revert|revert-layer)$/.test(value) ||
  (/^[+-]?\d{1,4}$/.test(value) && Math.abs(Number(value)) <= MAX_Z_INDEX)
