import type { Ingredient } from '@/services/api/ingredients'
import { fieldsOf, textOf } from '@/utils/foreignData'
import { finiteOrZero, withoutNoise } from '@/utils/numbers'
import { toggleIn } from '@/utils/sets'

/** An ingredient that a dish comes with, or that can be added to it. */
export interface IngredientOption {
  id: string
  name: string
  /** Price as an extra, in lira. */
  defaultPrice: number
  /** Part of the dish, and may be left out. */
  isDefault: boolean
}

/** One ingredient of an ordered line: left out, added for its price, or unchanged. */
export interface OrderLineIngredient {
  ingredientId: string
  name: string
  extraPrice: number
  isExtra: boolean
  isRemoved: boolean
}

/** A dish or product that is sold with a choice of ingredients. */
export interface Composed {
  ingredients: readonly IngredientOption[]
  /** True by default, like `showRemovableIngredients`. */
  showExtraIngredients?: boolean
  showRemovableIngredients?: boolean
}

/** The server names the same ingredient differently on a product and on a menu item. */
export function normalizeIngredientOption(entry: unknown): IngredientOption {
  const fields = fieldsOf(entry)
  return {
    id: textOf(fields.ingredientId ?? fields.id),
    name: textOf(fields.ingredientName ?? fields.name),
    defaultPrice: finiteOrZero(fields.defaultPrice ?? fields.price),
    isDefault: fields.isDefault !== false,
  }
}

/** The ingredients that can be left out, and those that can be added: the dish's own extras first, then all others. */
export function splitIngredientOptions(
  { ingredients, showExtraIngredients, showRemovableIngredients }: Composed,
  allIngredients: readonly Ingredient[],
) {
  const others = allIngredients.filter(({ id }) => !ingredients.some(own => own.id === id))
  return {
    removable: showRemovableIngredients === false ? [] : ingredients.filter(({ isDefault }) => isDefault),
    extras: showExtraIngredients === false ? [] : [...ingredients.filter(({ isDefault }) => !isDefault), ...others],
  }
}

/** Ids of the ingredients that are ticked at first: those that the dish comes with. */
export const initIngredientSelection = ({ ingredients }: Composed): ReadonlySet<string> =>
  new Set(ingredients.filter(({ isDefault }) => isDefault).map(({ id }) => id))

export const toggleIngredientSelection = toggleIn<string>

export const buildLineIngredients = (
  dish: Composed,
  selection: ReadonlySet<string>,
  allIngredients: readonly Ingredient[],
): OrderLineIngredient[] => [
  ...dish.ingredients
    .filter(({ isDefault }) => isDefault)
    .map(({ id, name }) => ({
      ingredientId: id,
      name,
      extraPrice: 0,
      isExtra: false,
      isRemoved: !selection.has(id),
    })),
  ...splitIngredientOptions(dish, allIngredients)
    .extras.filter(({ id }) => selection.has(id))
    .map(({ id, name, defaultPrice }) => ({
      ingredientId: id,
      name,
      extraPrice: defaultPrice,
      isExtra: true,
      isRemoved: false,
    })),
]

/** Price of one piece, in lira. */
export const priceWithExtras = (price: number, ingredients: readonly OrderLineIngredient[] = []) =>
  withoutNoise(ingredients.reduce((sum, { extraPrice }) => sum + extraPrice, price))

/** Only the ingredients that were left out or added: the kitchen and the server need no others. */
export const changedIngredients = (ingredients: readonly OrderLineIngredient[] = []) =>
  ingredients.filter(({ isExtra, isRemoved }) => isExtra || isRemoved)
