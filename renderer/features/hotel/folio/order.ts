/*
 * Converts between the restaurant's data and a room's order: products found become candidates for
 * the basket, and basket lines become the request for the kitchen.
 */
import { toOrderRequestLines } from '@/features/restaurant/orderRequest'
import {
  productToRestoCartCandidate,
  type RestoCartCandidate,
  type RestoCartLine,
  toRestoCartCandidate,
} from '@/features/restaurant/restoCart'
import { type DishesOfCards, splitStockCards } from '@/features/restaurant/stockCards'
import type { PosProduct } from '@/services/api/posCatalogue'

/** Products from a search, at their selling prices. Ingredients can't be chosen here. */
export function orderable(found: readonly PosProduct[], dishesOfCards: DishesOfCards): RestoCartCandidate[] {
  const { dishes, products } = splitStockCards(found, dishesOfCards)
  // Dishes come before the other products, whatever their order in the search result.
  const candidates = [
    ...dishes.map(dish => toRestoCartCandidate(dish, () => [])),
    ...products.map(productToRestoCartCandidate),
  ]
  // A missing price becomes 0, so the candidate can still be chosen.
  return candidates.map(candidate => ({ ...candidate, salePrice: candidate.salePrice ?? 0 }))
}

export const toRoomOrder = (roomReservationId: string, basket: readonly RestoCartLine[]) => ({
  roomReservationId,
  items: toOrderRequestLines(basket, false),
})
