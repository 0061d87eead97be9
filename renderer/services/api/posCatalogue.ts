import { queryOptions } from '@tanstack/react-query'
import { getList } from '../http/calls'
import type { MenuItemIngredient } from './menu'
import type { ServicePackage } from './packages'
import type { Product } from './products'

/** A stock product as the till finds it. */
export interface PosProduct extends Product {
  productGroupId?: string | null
  ingredients?: MenuItemIngredient[]
  showExtraIngredients?: boolean
  showRemovableIngredients?: boolean
}

/** Products by name, barcode or code. While somebody types on, the last ones stay in sight until new ones come. */
export const posProductsQuery = (term: string) =>
  queryOptions({
    queryKey: ['posProducts', term],
    queryFn: () => getList<PosProduct>('/pos/search-products', { term }),
    meta: { shows: ['products', 'stock'] },
    placeholderData: (shown, query) => {
      const shownTerm = query?.queryKey[1] ?? ''
      return term.startsWith(shownTerm) || (term && shownTerm.startsWith(term)) ? shown : undefined
    },
    staleTime: 0,
  })

export const posPackagesQuery = () =>
  queryOptions({
    queryKey: ['posPackages'],
    queryFn: () => getList<ServicePackage>('/pos/search-packages', { term: '' }),
    meta: { shows: ['products'] },
  })
