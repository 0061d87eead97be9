import type { MenuItem } from '@/services/api/menu'
import type { PosProduct } from '@/services/api/posCatalogue'
import { groupBy } from '@/utils/lists'

/** Menu items by the id of their stock card. Undefined until the menu is loaded: any card may belong to a dish. */
export type DishesOfCards = ReadonlyMap<string, readonly MenuItem[]> | undefined

/** Needs the whole menu: dishes that are off the menu keep their stock card. */
export const dishesByCard = (menu: readonly MenuItem[]): DishesOfCards => groupBy(menu, ({ productId }) => productId)

/**
 * Splits stock cards that a search has found into dishes and other products. A dish's card stands for the dish: price,
 * VAT and printer are taken from the menu, not from the card, and a dish that is off the menu can't be sold.
 */
export function splitStockCards(found: readonly PosProduct[], dishesOfCards: DishesOfCards) {
  if (!dishesOfCards) return { dishes: [], products: [] }
  return {
    dishes: found.flatMap(({ id }) => dishesOfCards.get(id) ?? []).filter(({ isActive }) => isActive),
    products: found.filter(({ id }) => !dishesOfCards.has(id)),
  }
}
