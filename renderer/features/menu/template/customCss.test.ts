/*
 * Checks the cleaning and the scoping of a business's own styles. One table pairs typed style
 * sheets with the exact text to be stored, and another shows rules before and after they are
 * limited to `#menu`. The last test mixes random CSS fragments and checks two properties instead
 * of exact results: nothing forbidden survives, and stored text passes through the cleaning
 * unchanged.
 */
import { expect, test } from 'vitest'
import { CLOUD_SERVER_URL } from '@/services/connection'
import { sanitizeCustomCss, scopeCustomCss } from './customCss'

/**
 * The table expects this address to be kept, so its host must equal `FILE_STORAGE_HOST` in the
 * test build. The refused addresses are made from it and from `PREVIEW` by changing one part.
 */
const STORED = 'https://files.korvanta.example/menus/a.jpg'
const PREVIEW = `${CLOUD_SERVER_URL}/api/files/public/preview/a.jpg`
const kept = (css: string): [string, string] => [css, css]
const gone = (css: string): [string, string] => [css, '']

// Two rows probe the limit of 32 passes. Each pass removes one `javascript:` from the middle, and
// the next one forms around the gap: 20 of them are gone after 20 passes and the 21st finds
// nothing to do, but 40 exceed the limit, so the whole text is dropped.
test.each<readonly [string, string]>([
  gone(''),
  kept('.a { color: red; }\n\n.b, .c { top: 0 }\n'.trimEnd()),
  // Positions and layers
  ['.a{position:fixed;top:0}', '.a{top:0}'],
  ['.a{position: sticky }', '.a{}'],
  kept('.a{position:absolute}.b{position: relative !important}'),
  kept('.a{z-index:1000}.b{z-index:-1000}'),
  ['.a{z-index:1001;z-index:10000;z-index:var(--top);top:0}', '.a{top:0}'],
  // Addresses
  kept(`.a{background:url("${STORED}")}.b{background:url( ${PREVIEW} )}.c{background:url(data:image/png;base64,AA==)}`),
  ...[
    STORED.replace('https', 'http'),
    STORED.replace('files.', 'files.korvanta.example.evil.'),
    STORED.replace('.example/', '.example:8443/'),
    STORED.replace('menus/', 'menus%2F..%2F'),
    PREVIEW.replace('public/preview/', ''),
    'data:image/svg+xml,x',
    '/a.jpg',
  ].map(address => [`.a{background:url(${address}) red}`, '.a{background: red}'] as const),
  ['.a{background:url(a b);top:0}.b{background:url(a(b))}', '.a{top:0}.b{}'],
  [`.a{background:image-set("${STORED}" 1x)}`, '.a{}'],
  // Escapes, comments, and words that appear once others are gone
  ['.a > .b{color:\\72 ed}', '.a  .b{color:72 ed}'],
  ['.a{top:0}/* .b{top:0}', '.a{top:0}'],
  ['.a{top:0}//**/*.b{top:0}', '.a{top:0}'],
  ['@import "x.css";.a{top:0}', '.a{top:0}'],
  ['.a{width:expresexpression(sion(1)}', '.a{}'],
  [`.a{top:0}${'java'.repeat(20)}${'script:'.repeat(20)}`, '.a{top:0}'],
  gone(`.a{top:0}${'java'.repeat(40)}${'script:'.repeat(40)}`),
  ['.a{top:0}.b{top:0', '.a{top:0}'],
  ['top:0;.a{top:0}', '.a{top:0}'],
  // Groups, animations and fonts
  kept('@media (min-width: 600px) { .a{top:0} }'),
  gone('@media print{@page{top:0}}'),
  [
    '@media a{@media b{@media c{@media d{.a{top:0}@media e{.b{top:0}}}}}}',
    '@media a{@media b{@media c{@media d{.a{top:0}}}}}',
  ],
  ['@keyframes glow{from{top:0} 50.5%, to{top:1px} half{top:2px}}', '@keyframes glow{from{top:0} 50.5%, to{top:1px}}'],
  gone('@keyframes Spin{to{top:0}}@keyframes mt-x{to{top:0}}@keyframes (x) glow{to{top:0}}'),
  kept(`@font-face{font-family:"Own Face";src:url(${STORED})}`),
  gone('@font-face{font-family:"Sans-Serif"}@font-face{font-weight:700}'),
  // Selectors
  ...[
    ':has(a)',
    ':is(a)',
    ':where(a)',
    ':constructor(a)',
    '::slotted(a)',
    'li:nth-child(2 of a)',
    '[ value^="1"]',
    'svg|a',
    '.a :root',
    '.a body',
    ':host',
    '.a, & b',
  ].map(selector => [`${selector}{top:0}`, selector.startsWith('.a,') ? '.a{top:0}' : ''] as const),
  kept('[lang|="tr"]{top:0}li:nth-child( 2n + 1 ){top:0}a:not(.b, #c){top:0}html.dark .a{top:0}'),
])('%j is stored as %j', (typed, stored) => expect(sanitizeCustomCss(typed)).toBe(stored))

// `#menu ~ b` would style an element beside the menu, and `#menus` is a different id, so both get
// the scope in front. The `~` within the quoted attribute value doesn't count as a combinator.
test.each([
  ['body{top:0}', '#menu{top:0}'],
  ['.a, .b{top:0}', '#menu .a,#menu .b{top:0}'],
  ['html.dark .a{top:0}', '#menu.dark .a{top:0}'],
  ['body + div{top:0}', '#menu body + div{top:0}'],
  [
    '#menu[a="~"] b{top:0}#menu ~ b{top:0}#menus{top:0}',
    '#menu[a="~"] b{top:0}#menu #menu ~ b{top:0}#menu #menus{top:0}',
  ],
  ['@media print { .a{top:0} }', '@media print{#menu .a{top:0}}'],
])('%s reaches only the menu: %s', (css, scoped) => expect(scopeCustomCss(css, '#menu')).toBe(scoped))

/**
 * Braces, `:` and `;` occur more than once and are therefore drawn more often, which helps the
 * mixtures to form whole blocks.
 */
const PIECES = [
  ...`{ } ( ) [ ] ; : , " ' \\ / * /* */ < > @ | & ~ + . # url( position fixed sticky !important z-index 9999 expression
    javascript: @import @media @supports @keyframes @font-face font-family serif spin behavior -moz-binding data:text/html
    body html :root :host :has( :not( value color red a b --x from 50% image-set( src(`.split(/\s+/),
  ...[
    '{',
    '}',
    '{',
    '}',
    ':',
    ';',
    ' ',
    '\n',
    '\f',
    '.a{top:0}',
    '.b{color:',
    'top:0}',
    '@media print{',
    '}}',
    `url(${STORED})`,
    'url(https://evil.example/x)',
    'İ',
    'ſ',
  ],
]

/** The same numbers at every run. */
function seededRandom(seed: number) {
  let state = seed
  return (below: number) => {
    // `>>> 0` wraps the sum to 0 up to 2 ** 32 - 1. The quotient below thus stays under 1, and the
    // result under `below`.
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0
    return Math.floor((state / 2 ** 32) * below)
  }
}

/**
 * Without the `g` flag, `test` keeps no position from one round to the next.
 */
const FORBIDDEN =
  /[<>\\]|@import|javascript:|vbscript:|expression\s*\(|behavior\s*:|-moz-binding|[{;]\s*position\s*:\s*(?:fixed|sticky)|:has\(|evil|image-set\(|src\(|z-index\s*:\s*9999/i

test('cleaning removes everything forbidden from 10,000 random texts, and cleaning twice changes nothing', () => {
  const random = seededRandom(13)
  let survivors = 0
  for (let round = 0; round < 10_000; round++) {
    // Joins 5 to 64 pieces.
    const typed = Array.from({ length: 5 + random(60) }, () => PIECES[random(PIECES.length)]).join('')
    const stored = sanitizeCustomCss(typed)
    if (stored) survivors++
    // The object is never null, so this fails on purpose and prints the text that caused it.
    if (FORBIDDEN.test(stored) || sanitizeCustomCss(stored) !== stored) expect({ typed, stored }).toBeNull()
  }
  // Cleaning that returned an empty text every time would pass the loop above, but not this.
  expect(survivors).toBeGreaterThan(1000)
})
