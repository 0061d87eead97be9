import { useQuery } from '@tanstack/react-query'
import { useCallback, useMemo } from 'react'
import { activeIngredientsQuery } from '@/services/api/ingredients'
import { activeMenuItemsQuery } from '@/services/api/menu'
import { collectMenuProductIds, productIngredientsMapQuery } from './cart/productIngredients'

/** The same array each time, or whatever depends on it would change at every rendering. */
const NONE: never[] = []

/** The menu of a restaurant with everything that its dishes are made of. */
export function useRestoMenu({ enabled = true } = {}) {
  const { data: menuItems = NONE } = useQuery({ ...activeMenuItemsQuery(), enabled })
  const { data: allIngredients = NONE } = useQuery({ ...activeIngredientsQuery(), enabled })
  const productIds = useMemo(() => collectMenuProductIds(menuItems), [menuItems])
  const { data: known, isPending, refetch } = useQuery(productIngredientsMapQuery(productIds))
  const ingredientsOfProduct = useCallback(
    (productId: string) => known?.[productId] ?? (isPending ? 'loading' : 'unavailable'),
    [known, isPending],
  )
  return { menuItems, allIngredients, ingredientsOfProduct, reloadIngredients: refetch }
}
