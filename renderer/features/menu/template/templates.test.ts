/*
 * Pins down the fallbacks for templates: the label of an unknown key, the repair of stored
 * configurations field by field, and the merging of a chosen category order with the menu's own.
 */
import { expect, test } from 'vitest'
import { normalizeCustomTemplateConfig, orderTemplateCategories } from './storedTemplate'
import { DEFAULT_CUSTOM_TEMPLATE_CONFIG as DEFAULTS, menuTemplateLabel } from './templates'

test.each([
  ['custom', 'Özel Şablon'],
  ['elegant-dark', 'Fine Dining'],
  ['', 'Klasik'],
  ['retired', 'Klasik'],
])('template "%s" is called %s', (key, label) => expect(menuTemplateLabel(key)).toBe(label))

test('a business without a design of its own starts from the defaults, and may change them', () => {
  const config = normalizeCustomTemplateConfig(null)
  expect(config).toStrictEqual(DEFAULTS)
  // Fails if the defaults were handed out themselves or copied only at the top, as the array would
  // then be shared.
  config.categoryOrder.push('soups')
  expect(DEFAULTS.categoryOrder).toEqual([])
})

const { palette, layout, hero } = DEFAULTS
const emoji = '🍲'

// toMatchObject ignores fields that a row doesn't name, so a row lists just what it is about. In
// the cover's title, 149 letters and an emoji make 151 units; the cut at 150 would halve the
// emoji, so the letters alone remain. Its object name is one character over the limit and becomes
// null, as in the defaults.
test.each([
  [
    'colours',
    { palette: { bg: '#FFF', text: '#12345678', accent: ' #123456' } },
    { palette: { ...palette, bg: '#FFF' } },
  ],
  [
    'a layout beyond the bounds',
    { layout: { gridColumns: '3', radius: 55, categoryCardStyle: 'List', spacing: 'compact' } },
    { layout: { ...layout, radius: 40, spacing: 'compact' } },
  ],
  ['a text as radius', { layout: { radius: '8', gridColumns: 3 } }, { layout: { ...layout, gridColumns: 3 } }],
  [
    'a cover with too much',
    { hero: { title: `${'a'.repeat(149)}${emoji}`, overlayOpacity: 1.5, imageObjectName: 'x'.repeat(1025) } },
    { hero: { ...hero, imageUrl: null, title: 'a'.repeat(149), overlayOpacity: 1 } },
  ],
  ['an order with a number in it', { categoryOrder: [3, 'soups'] }, { categoryOrder: ['soups'] }],
  ['a long style sheet', { advancedCss: 'a'.repeat(25_000) }, { advancedCss: 'a'.repeat(20_000) }],
  ['a later version', { version: 2, animation: 'fade' }, { version: 1, animation: 'fade' }],
])('of %s the valid part is read', (_, stored, expected) =>
  expect(normalizeCustomTemplateConfig(stored)).toMatchObject(expected),
)

test('categories keep the chosen order, and new ones follow in the order of the menu', () => {
  // The display order runs against the array: soups get -1 and sweets -3. Sweets must therefore
  // come first among the rest, which a mere copy of the array's order would not give.
  const categories = ['tea', 'soups', 'grill', 'sweets'].map((id, index) => ({ id, displayOrder: -index }))
  const ids = orderTemplateCategories(categories, ['grill', 'deleted', 'tea', 'grill']).map(({ id }) => id)
  expect(ids).toEqual(['grill', 'tea', 'sweets', 'soups'])
})
