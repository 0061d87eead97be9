/*
 * Checks the rules behind the marketplace screens through their plain functions, without rendering
 * or a server: attribute values, category search, the outcome of a stock run, the order of export
 * rows, cargo choices, brand names and access data. The tables of cases share small builders and
 * fixtures declared just above them, so a change to a fixture affects each case that uses it.
 */
import { expect, test } from 'vitest'
import type { CategoryAttribute } from '@/services/api/marketplaceExport'
import { AttributeValueMode as Mode } from '@/services/enums/marketplaces'
import { toConnectionRequest, toConnectionValues } from './connectionValues'
import { type AttributeEntry, controlOf, isFilled, savedEntry, toAttributeValue } from './export/attributeValues'
import { brandNamesOf } from './export/brandNames'
import { readCargoChoice } from './export/cargoChoices'
import { findLeaves, leavesOf } from './export/categoryTree'
import { rowsToShow } from './export/useExportRun'
import { rowOutcome } from './stock/syncOutcome'

/**
 * By default the attribute offers no list and allows no typing, which is the "none" case below.
 * Each test adds just the details it is about.
 */
const attribute = (details: Partial<CategoryAttribute>): CategoryAttribute => ({
  attributeId: 1,
  attributeName: 'Renk',
  required: true,
  allowCustom: false,
  allowMultiple: false,
  allowedValues: [],
  ...details,
})
const listed = { allowedValues: [{ id: 7, name: 'Mavi' }] }
/**
 * Holds listed ids and a typed text at once, so the cases show which of the two is sent. The
 * blanks around the text must be gone in what is sent.
 */
const entered = (mode: Mode): AttributeEntry => ({ mode, valueIds: [7, 8], customValue: ' Lacivert ' })

// The columns are the case's name, the attribute's details, the entry's mode, the expected control
// and the mode sent. The entry's mode decides only where both ways are allowed: with typing alone,
// `Listed` is still sent as `Custom`, and with a list alone, `Custom` is sent as `Listed`.
test.each([
  ['only typed', { allowCustom: true }, Mode.Listed, 'text', Mode.Custom],
  ['listed or typed, typed', { ...listed, allowCustom: true }, Mode.Custom, 'text', Mode.Custom],
  ['listed or typed, listed', { ...listed, allowCustom: true }, Mode.Listed, 'one', Mode.Listed],
  ['several listed', { ...listed, allowMultiple: true }, Mode.Listed, 'several', Mode.Listed],
  ['one listed', listed, Mode.Listed, 'one', Mode.Listed],
  ['listed by now, typed before', listed, Mode.Custom, 'one', Mode.Listed],
  ['none', {}, Mode.Listed, 'none', Mode.Listed],
])('a value that is %s', (_, details, mode, control, sentMode) => {
  const entry = entered(mode)
  expect(controlOf(attribute(details), entry)).toBe(control)
  expect(toAttributeValue('food', attribute(details), entry)).toMatchObject(
    sentMode === Mode.Custom
      ? { valueMode: Mode.Custom, attributeValueIds: [], selectedValueNames: [], customValue: 'Lacivert' }
      : { valueMode: Mode.Listed, attributeValueIds: [7, 8], customValue: null },
  )
})

test('an attribute with only blanks is empty, and one with a saved value is filled', () => {
  // `savedEntry` starts from what the attribute has saved, so each check below blanks or empties
  // one field of a filled entry.
  const typed = attribute({ allowCustom: true, savedCustomValue: '1 kg' })
  expect(isFilled(typed, savedEntry(typed))).toBe(true)
  expect(isFilled(typed, { ...savedEntry(typed), customValue: ' ' })).toBe(false)
  const chosen = attribute({ ...listed, savedAttributeValueIds: [7] })
  expect(isFilled(chosen, savedEntry(chosen))).toBe(true)
  expect(isFilled(chosen, { ...savedEntry(chosen), valueIds: [] })).toBe(false)
})

test('a category is found by its own name, its parents’ and in capitals; a leaf may have children', () => {
  const leaf = (id: number, name: string, children: object[] = []) => ({
    id,
    name,
    isLeaf: true,
    children: children as [],
  })
  // "Yağ" lies under "Gıda", which is a leaf itself, so both have to turn up in the results.
  const oil = leaf(3, 'Yağ')
  const leaves = leavesOf([
    { id: 1, name: 'Işıklı Raf', isLeaf: false, children: [leaf(2, 'Gıda', [oil]), leaf(4, 'İçecek')] },
  ])
  const find = (text: string) => findLeaves(leaves, text).map(({ path }) => path)
  // Needs Turkish case rules: the default lower case of "I" is "i", which would not match the "ı"
  // in "Işıklı".
  expect(find('IŞIKLI')).toEqual(['Işıklı Raf > Gıda', 'Işıklı Raf > Gıda > Yağ', 'Işıklı Raf > İçecek'])
  expect([find('gıda > y'), find('içecek'), find('raf yok')]).toEqual([
    ['Işıklı Raf > Gıda > Yağ'],
    ['Işıklı Raf > İçecek'],
    [],
  ])
})

test('5,000 categories are searched as fast as the user types', () => {
  const children = Array.from({ length: 5000 }, (_, id) => ({ id, name: `Kategori ${id}`, isLeaf: true }))
  const leaves = leavesOf([{ id: -1, name: 'Kök', isLeaf: false, children }])
  const start = performance.now()
  // Searches for the first 1 to 20 letters of a text that no category contains, so no search can
  // end early by having found enough. The limit below applies to the average of the 20 searches.
  for (let letter = 1; letter <= 20; letter++) findLeaves(leaves, 'hiçbir yerde geçmeyen'.slice(0, letter))
  expect((performance.now() - start) / 20).toBeLessThan(16)
  expect(findLeaves(leaves, 'kategori')).toHaveLength(50)
})

const failures = [{ productId: 'broken', productName: '', reason: '' }]
/**
 * "broken" is in this set and in `failures`, so its cases check that a failure outweighs having
 * been sent. "other" is in neither, so its outcome stays unknown even after a completed run.
 */
const some = new Set(['sent', 'broken'])
test.each([
  ['sent', 'all', 'completed', 'sent'],
  ['sent', 'all', 'failed', 'unknown'],
  ['broken', 'all', 'failed', 'failed'],
  ['sent', some, 'completed', 'sent'],
  ['sent', some, 'failed', 'sent'],
  ['broken', some, 'completed', 'failed'],
  ['other', some, 'completed', 'unknown'],
] as const)('%s after a run over %o that %s', (productId, sent, endedAs, outcome) => {
  expect(rowOutcome({ productId }, { sent, failures }, endedAs)).toBe(outcome)
})

test('products that need work are listed first, and are kept when the list is cut', () => {
  const rows = Array.from({ length: 320 }, (_, index) => ({
    productId: String(index),
    name: '',
    status: index === 5 || index === 300 ? ('failed' as const) : ('created' as const),
  }))
  const shown = rowsToShow(rows).map(({ productId }) => productId)
  // The 2 failed rows come first and leave room for 298 of the 318 others. The 20 dropped are the
  // earliest of those, 0 to 20 without 5, so the third row is 21 and the last one 319.
  expect([shown.length, ...shown.slice(0, 3), shown.at(-1)]).toEqual([300, '5', '300', '21', '319'])
})

// Part days are cut off, so 2.5 becomes 2. An empty duration is refused just like 0.
test.each([
  ['17', '2.5', { cargoCompanyId: 17, deliveryDuration: 2 }],
  ['17', '0', { refusal: 'Geçerli bir teslim süresi (gün) girin.' }],
  ['17', '', { refusal: 'Geçerli bir teslim süresi (gün) girin.' }],
  ['', '3', { refusal: 'Lütfen bir kargo firması seçin.' }],
])('carrier "%s" in "%s" days', (company, days, choice) => {
  expect(readCargoChoice(company, days)).toEqual(choice)
})

test('brands that differ in case are different brands, but blanks around a name make no difference', () => {
  // The first two names differ only by a blank and count as one. The blank and the absent brand
  // are left out, while "Bolu" is listed though no product has it.
  const products = [{ brand: 'Çınar ' }, { brand: 'Çınar' }, { brand: 'ÇINAR' }, { brand: ' ' }, {}]
  expect(brandNamesOf([{ ourBrandName: 'Bolu' }], products)).toEqual(['Bolu', 'Çınar', 'ÇINAR'])
})

test('a marketplace gets no access data that was typed for another one, even if their fields have the same names', () => {
  const values = { ...toConnectionValues(), platform: '4', credentials: { 1: { apiKey: 'a' }, 4: { apiKey: 'b' } } }
  expect(toConnectionRequest(values).credentials).toEqual({ apiKey: 'b' })
})
