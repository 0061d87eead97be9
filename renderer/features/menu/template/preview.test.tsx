/*
 * Checks the preview document by parsing the built HTML and querying it like a page. Each test
 * passes a partial design through `normalizeCustomTemplateConfig`, or hands over a finished
 * `config` to get round that step.
 */
import { expect, test } from 'vitest'
import { buildCustomTemplatePreviewHtml, type CustomTemplatePreviewInput } from './previewHtml'
import { normalizeCustomTemplateConfig } from './storedTemplate'

/**
 * The name needs escaping in HTML and the slash in the id needs encoding in a link. The address is
 * plain http but has the path of the server's public files, so it counts as a picture.
 */
const categories = [
  { id: 'main/1', name: '<Ana> "Yemek"', imageUrl: 'http://192.168.1.5:5000/api/files/public/preview/a' },
]
/**
 * Has no picture, so its initial is shown, and a lower-case i tests the Turkish capital İ.
 */
const item = { id: '1', categoryId: 'main/1', name: 'içli köfte', price: 1234.5 }

/**
 * `input` is spread last, so a `config` given there replaces the one made from `design`.
 */
function preview(design: object = {}, input: Partial<CustomTemplatePreviewInput> = {}) {
  const config = normalizeCustomTemplateConfig(design)
  const text = buildCustomTemplatePreviewHtml({ config, categories, items: [item], salonName: 'Ihlamur', ...input })
  const page = new DOMParser().parseFromString(text, 'text/html')
  const textOf = (selector: string) => page.querySelector(selector)?.textContent
  return { page, text, textOf, styles: [...page.querySelectorAll('style')].map(style => style.textContent ?? '') }
}

test('shows the menu with the names as they were typed', () => {
  const { page, textOf } = preview()
  expect(textOf('.mc-cat-name')).toBe('<Ana> "Yemek"')
  expect(textOf('.mc-item-price')).toBe('1.234,50 ₺')
  expect(textOf('.mc-item-img--empty')).toBe('İ')
  expect(page.querySelector('.mc-cat-img')).not.toBeNull()
  const link = page.querySelector('.mc-nav-pill--active')?.getAttribute('href')
  // Compares with the section's real id, so link and target can't drift apart.
  expect(link).toBe(`about:srcdoc#${page.querySelector('section')?.id}`)
})

test('an item without a price shows none, and a free item shows 0,00 ₺', () => {
  // For null the element is missing altogether, which `textOf` reports as undefined.
  const prices = [null, 0].map(price => preview({}, { items: [{ ...item, price }] }).textOf('.mc-item-price'))
  expect(prices).toEqual([undefined, '0,00 ₺'])
})

// The selector tells which header was drawn: `.mc-hero-title` with an accepted picture,
// `.mc-header-title` without. The second row shows that an empty title stays empty instead of
// giving way to the business's name.
test.each([
  [{}, 'https://files.example/hero.jpg', '.mc-hero-title', 'Ihlamur'],
  [{ hero: { title: '' } }, 'data:image/png;base64,AA==', '.mc-hero-title', ''],
  [{ hero: { title: 'Lezzet' } }, 'http://files.example/hero.jpg', '.mc-header-title', 'Lezzet'],
  [{}, 'hero.jpg', '.mc-header-title', 'Ihlamur'],
])('cover %#: %j with the picture %s', (design, heroImageUrl, selector, title) =>
  expect(preview(design, { heroImageUrl }).textOf(selector)).toBe(title),
)

test('a menu without categories shows only a note about it', () => {
  const { textOf } = preview({ hero: { title: 'Lezzet' } }, { categories: [], heroImageUrl: 'https://files.example/a' })
  // Title and note adjoin because `textContent` puts nothing between elements. The hero's title
  // and picture are ignored here.
  expect(textOf('#menu-custom-root')).toBe('MenüHenüz kategori eklenmemiş.')
})

test('half-typed colours, foreign fonts and forbidden styles never reach the page', () => {
  const config = normalizeCustomTemplateConfig({
    fonts: { heading: 'Inter', body: "x'}</style>" },
    advancedCss: '.mc-item{position:fixed;top:0}',
  })
  // Set after normalizing, as a colour typed in the editor is, so the preview itself has to
  // replace it.
  config.palette.accent = 'red;}'
  const { styles, text } = preview({}, { config })
  expect(styles[0]).toContain('--mc-accent: #c0392b;')
  expect(styles[1]).toBe('#menu-custom-root .mc-item{top:0}')
  expect(text).toContain('css2?family=Inter:wght@400;600;700;800&amp;display=swap')
  // Nothing is left of this style sheet, so only the base styles get an element.
  expect(preview({ advancedCss: '@import "x";' }).styles).toHaveLength(1)
})
