/*
 * Follows a dish from the tap to the order: what a tap leads to, how lines merge in the cart, what
 * is sent and what remains afterwards. The carts are built by `addToRestoCart`, which returns the
 * new cart, so each test passes the result on to the next call. The last two tests cover the tags
 * of the cart note.
 */
import { expect, test } from 'vitest'
import type { MenuItem } from '@/services/api/menu'
import { buildLineIngredients, type IngredientOption, initIngredientSelection } from '../ingredients'
import { toOrderRequestLines } from '../orderRequest'
import {
  addToRestoCart,
  decideRestoCartAdd,
  type RestoCartCandidate,
  type RestoCartLine,
  restoCartTotal,
  toRestoCartCandidate,
  withoutSentLines,
} from '../restoCart'
import { canAddCartNoteTag, hasCartNoteTag, toggleCartNoteTag } from './cartNote'

/**
 * The onion comes with the dish and can be left out. The cheese isn't part of it and is passed in
 * the list of all ingredients, which makes it an extra for 15.
 */
const onion = { id: 'sogan', name: 'Soğan', defaultPrice: 0, isDefault: true }
const cheese = { id: 'kasar', name: 'Kaşar', defaultPrice: 15, isActive: true }

const dish = (item: Partial<MenuItem>): MenuItem => ({
  id: 'durum',
  name: 'Dürüm',
  categoryId: 'kebap',
  price: 180,
  isActive: true,
  ...item,
})

const own = [{ ingredientId: 'sogan', ingredientName: 'Soğan' }]
const combo = { isCombo: true, components: [] }

// Columns: the dish's own fields, what the lookup returns for its product, whether extras exist at
// all, and the decision. A price of 0 is a price, null is not. The state of the product's
// ingredients doesn't matter when the dish brings its own, hides the removable ones or is a combo.
test.each<[string, Partial<MenuItem>, RestoCartCandidate['ingredients'], boolean, string]>([
  ['without a price', { price: null }, [], false, 'price-missing'],
  ['given away', { price: 0 }, [], false, 'add-direct'],
  ['with ingredients of its own', { productId: 'p', ingredients: own }, 'unavailable', false, 'choose-ingredients'],
  ['whose product loads', { productId: 'p' }, 'loading', false, 'ingredients-loading'],
  ['whose product failed to load', { productId: 'p' }, 'unavailable', true, 'ingredients-unavailable'],
  ['taken as it is', { productId: 'p', showRemovableIngredients: false }, 'unavailable', false, 'add-direct'],
  ['of several parts', { productId: 'p', ...combo }, 'unavailable', false, 'add-direct'],
  ['that can have more', {}, [], true, 'choose-ingredients'],
  ['that has no extras', { showExtraIngredients: false }, [], true, 'add-direct'],
])('a tap on a dish %s', (_, item, ofProduct, hasExtras, decision) =>
  expect(
    decideRestoCartAdd(
      toRestoCartCandidate(dish(item), () => ofProduct),
      hasExtras ? [cheese] : [],
    ),
  ).toBe(decision),
)

/**
 * The given ingredients replace whatever the candidate got from the lookup.
 */
const candidate = (item: Partial<MenuItem> = {}, ingredients: IngredientOption[] = []) => ({
  ...toRestoCartCandidate(dish(item), () => []),
  ingredients,
})

test('equal dishes share a line of the cart, dishes with chosen ingredients get their own', () => {
  const withOnion = candidate({}, [onion])
  // The selection is the initial one, so nothing is left out or added. Even so, a line that went
  // through the choice isn't merged.
  const choice = buildLineIngredients(withOnion, initIngredientSelection(withOnion), [cheese])
  let cart: readonly RestoCartLine[] = []
  for (const ingredients of [undefined, choice, undefined, choice]) cart = addToRestoCart(cart, withOnion, ingredients)
  for (let i = 0; i < 2; i++) cart = addToRestoCart(cart, candidate({ id: 'menu', ...combo }))
  // The two plain adds share the first line; the two with a choice and the two combos stay apart.
  expect(cart.map(({ quantity }) => quantity)).toEqual([2, 1, 1, 1, 1])
})

test('a dish that was given to a guest doesn’t grow when it is added for the next one', () => {
  const cart = addToRestoCart([], candidate()).map(line => ({ ...line, restoTableCustomerId: 'nermin' }))
  const later = addToRestoCart(addToRestoCart(cart, candidate()), candidate())
  // The guest's line keeps its quantity of 1. The first add after it opens a new line, and the
  // second joins that one.
  expect(later.map(({ quantity }) => quantity)).toEqual([1, 2])
})

test('the order names the changed ingredients, and the total includes VAT', () => {
  const components = [
    { componentName: 'Ayran', quantity: 2, displayOrder: 1, productId: 'ayran-kutu' },
    { componentName: 'Dürüm', quantity: 1, displayOrder: 0 },
  ]
  const withOnion = candidate({}, [onion, { ...onion, id: 'maydanoz' }])
  // The onion isn't selected, so it is left out; the parsley-like second default stays, and the
  // cheese is added.
  const chosen = buildLineIngredients(withOnion, new Set(['maydanoz', 'kasar']), [cheese])
  const water = { ...candidate({ id: 'su', productId: 'su', price: 10 }), vatRate: 20 }
  let cart = addToRestoCart([], withOnion, chosen)
  cart = addToRestoCart(cart, candidate({ id: 'menu', price: 300, isCombo: true, components }))
  cart = addToRestoCart(cart, water)
  // 180 + 15 for the cheese, 300 for the combo, and 10 plus 20% VAT for the water. Only the water
  // has a VAT rate.
  expect(restoCartTotal(cart)).toBe(195 + 300 + 12)

  const [first, second, third] = toOrderRequestLines(cart, false)
  // `toMatchObject` compares the length of arrays, so this also proves that the unchanged
  // "maydanoz" isn't sent.
  expect(first).toMatchObject({
    productId: null,
    unitPrice: 195,
    ingredients: [
      { ingredientId: 'sogan', isRemoved: true, isExtra: false, extraPrice: 0 },
      { ingredientId: 'kasar', isRemoved: false, isExtra: true, extraPrice: 15 },
    ],
  })
  expect(first).not.toHaveProperty('restoTableCustomerId')
  // The parts are sorted by `displayOrder`, not kept in the order of the menu.
  expect(second).toMatchObject({
    isCombo: true,
    comboComponents: [{ componentName: 'Dürüm' }, { componentName: 'Ayran', productId: 'ayran-kutu' }],
  })
  expect(third).toMatchObject({ productId: 'su', vatRate: 20 })
  // With true as the second argument each line names its guest, and null stands for a line without
  // one. With false the field is absent.
  expect(toOrderRequestLines(cart, true)[0]?.restoTableCustomerId).toBeNull()
})

test('dishes that are added while an order is sent stay in the cart', () => {
  const sent = addToRestoCart([], candidate())
  const later = addToRestoCart(addToRestoCart(sent, candidate()), candidate({ id: 'ayran' }))
  // The cart holds 2 of "durum" and 1 was sent, so 1 remains; "ayran" wasn't in the sent cart and
  // stays whole.
  expect(withoutSentLines(later, sent).map(({ mergeKey, quantity }) => [mergeKey, quantity])).toEqual([
    ['durum', 1],
    ['ayran', 1],
  ])
})

// Taking a tag out or adding one also tidies the spaces around the commas. In the last case 497 +
// 2 for the separator + 4 makes 503, above the limit of 500, so the note doesn't change.
test.each([
  ['', 'Sade', 'Sade'],
  ['buzsuz,ACILI', 'Acılı', 'buzsuz'],
  ['buzsuz ,  az', 'Sade', 'buzsuz, az, Sade'],
  ['acili', 'Acılı', 'acili, Acılı'],
  ['x'.repeat(497), 'Sade', 'x'.repeat(497)],
])('the note "%s" after a tap on "%s"', (note, tag, changed) => expect(toggleCartNoteTag(note, tag)).toBe(changed))

test('a full note takes no tag but gives one back', () => {
  // 5 + 2 + 493 is exactly 500, the longest note allowed.
  const full = `Acılı, ${'x'.repeat(493)}`
  expect([canAddCartNoteTag(full, 'Sade'), hasCartNoteTag(full, 'Acılı')]).toEqual([false, true])
  expect(toggleCartNoteTag(full, 'Acılı')).toHaveLength(493)
})
