import { keepPreviousData, queryOptions } from '@tanstack/react-query'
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

/** Products by name, barcode or code. The last ones stay in sight while new ones are on their way. */
export const posProductsQuery = (term: string) =>
  queryOptions({
    queryKey: ['posProducts', term],
    queryFn: () => getList<PosProduct>('/pos/search-products', { term }),
    meta: { shows: ['products', 'stock'] },
    placeholderData: keepPreviousData,
    staleTime: 0,
  })

export const posPackagesQuery = () =>
  queryOptions({
    queryKey: ['posPackages'],
    queryFn: () => getList<ServicePackage>('/pos/search-packages', { term: '' }),
    meta: { shows: ['products'] },
  })
