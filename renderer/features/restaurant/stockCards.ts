import type { MenuItem } from '@/services/api/menu'
import type { PosProduct } from '@/services/api/posCatalogue'
import { groupBy } from '@/utils/lists'

/** Missing until the menu is there: nobody knows yet which stock cards are dishes. */
export type DishesOfCards = ReadonlyMap<string, readonly MenuItem[]> | undefined

/** Of the whole menu: a dish that is off it keeps its stock card. */
export const dishesByCard = (menu: readonly MenuItem[]): DishesOfCards => groupBy(menu, ({ productId }) => productId)

/**
 * What a search of the stock has found, as it is sold. The card of a dish is the dish: the menu's price, VAT and printer
 * count, whatever the card says, and while the dish is off the menu nobody sells it.
 */
export function asSold(found: readonly PosProduct[], dishesOfCards: DishesOfCards) {
  if (!dishesOfCards) return { dishes: [], products: [] }
  return {
    dishes: found.flatMap(({ id }) => dishesOfCards.get(id) ?? []).filter(({ isActive }) => isActive),
    products: found.filter(({ id }) => !dishesOfCards.has(id)),
  }
}
