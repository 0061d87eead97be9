/*
 * Checks the small text helpers of the WhatsApp feature without rendering anything: template
 * placeholders, the menu address, trigger words, the rules for new templates, media file names and
 * labels for Meta's values. The tables pair an input with its exact result, so they also record
 * the limits and the odd cases.
 */
import { expect, test } from 'vitest'
import { messagingTierLabel, qualityRatingLabel } from './connection/accountTexts'
import { addKeywords } from './menuBot/keywords'
import { isValidMenuUrl } from './menuBot/menuUrl'
import { isShowablePicture, mediaFileName } from './messages/mediaFiles'
import { countTemplateVariables, previewTemplate } from './sending/templateText'
import { EMPTY_TEMPLATE, templateRefusal, toNewTemplate } from './templates/newTemplate'

// In the first row the highest number is 3, so three values are needed although the text has two
// placeholders. The third value keeps its blanks in the preview, hence the double space. In the
// second row a blank value leaves {{2}} visible. {{0}} needs no value and stays as it is.
test.each([
  ['Merhaba {{1}}, {{ 3 }} günü', ['Ayşe', ' ', ' Salı '], 3, 'Merhaba Ayşe,  Salı  günü'],
  ['{{2}} {{1}}', ['a', ' '], 2, '{{2}} a'],
  ['Adresimiz aynı', [], 0, 'Adresimiz aynı'],
  ['{{0}} {x}', [], 0, '{{0}} {x}'],
])('%s needs %o', (text, values, count, preview) => {
  expect(countTemplateVariables(text)).toBe(count)
  expect(previewTemplate(text, values)).toBe(preview)
})

// The last two rows mark the length limit: the address before the repeated letter has 18
// characters, so 482 more make 500, which passes, and 483 make 501, which doesn't.
test.each([
  ['', true],
  ['https://menu.test/a?b', true],
  ['HTTPS://menu.test:8080/a', true],
  ['http://menu.test', false],
  ['https://', false],
  ['https://menu', false],
  ['https://menu:80.5/a', false],
  ['https://biri@menu.test', false],
  ['https://menu.test/a b', false],
  [`https://menu.test/${'a'.repeat(482)}`, true],
  [`https://menu.test/${'a'.repeat(483)}`, false],
])('the menu address %s: %s', (url, isValid) => expect(isValidMenuUrl(url)).toBe(isValid))

test('keywords are kept in small letters, once, and 30 at most', () => {
  // The Turkish İ must become a plain i. The language-neutral `toLowerCase` would add a combining
  // dot, and the keyword would no longer equal the one typed in small letters.
  expect(addKeywords(['menü'], ' SİPARİŞ ver ')).toEqual({ keywords: ['menü', 'sipariş ver'] })
  // A comma separates keywords. A repeated one is dropped silently as long as another is new, and
  // the trailing comma adds no empty keyword.
  expect(addKeywords(['menü'], 'menü, sipariş,')).toEqual({ keywords: ['menü', 'sipariş'] })
  expect(addKeywords(['menü'], 'MENÜ')).toEqual({ refusal: 'Bu tetikleyici kelime zaten ekli' })
  const full = Array.from({ length: 30 }, (_, index) => String(index))
  expect(addKeywords(full, 'yeni')).toEqual({ refusal: 'En fazla 30 tetikleyici kelime ekleyebilirsiniz' })
})

// Each row overrides one field of an otherwise valid template, so the refusal can come from that
// field alone. The empty row proves that the base is valid.
test.each([
  [{ name: ' ' }, 'Şablon adı zorunludur'],
  [{ name: 'ödeme' }, 'Şablon adı yalnızca küçük harf, rakam ve alt çizgi (_) içerebilir'],
  [{ name: 'odeme 2' }, 'Şablon adı yalnızca küçük harf, rakam ve alt çizgi (_) içerebilir'],
  [{ bodyText: '\n' }, 'Şablon metni zorunludur'],
  [{}, undefined],
])('a new template with %o', (values, refusal) =>
  expect(templateRefusal({ ...EMPTY_TEMPLATE, name: 'odeme_2', bodyText: 'a', ...values })).toBe(refusal),
)

test('empty parts of a template are left out', () =>
  expect(toNewTemplate({ ...EMPTY_TEMPLATE, name: ' a ', bodyText: ' b ', headerText: ' ' })).toMatchObject({
    name: 'a',
    bodyText: 'b',
    headerText: null,
    footerText: null,
  }))

test('media and Meta’s words', () => {
  expect([mediaFileName('7', 'audio/ogg'), mediaFileName('7', 'image/svg+xml')]).toEqual([
    'whatsapp-medya-7.ogg',
    'whatsapp-medya-7.bin',
  ])
  // SVG is refused although its type starts with `image/`.
  expect(['image/png', 'image/svg+xml', 'application/pdf'].map(isShowablePicture)).toEqual([true, false, false])
  expect([qualityRatingLabel('green'), qualityRatingLabel(''), messagingTierLabel('TIER_9')]).toEqual([
    'Yüksek (Yeşil)',
    '-',
    'TIER_9',
  ])
})
