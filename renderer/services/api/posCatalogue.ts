import { keepPreviousData, queryOptions } from '@tanstack/react-query'
import { get } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'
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
    queryFn: async () =>
      normalizeListResponse((await get<AnyList<PosProduct>>('/pos/search-products', { term })).data).items,
    meta: { shows: ['products', 'stock'] },
    placeholderData: keepPreviousData,
    staleTime: 0,
  })

export const posPackagesQuery = () =>
  queryOptions({
    queryKey: ['posPackages'],
    queryFn: async () =>
      normalizeListResponse((await get<AnyList<ServicePackage>>('/pos/search-packages', { term: '' })).data).items,
    meta: { shows: ['products'] },
  })
