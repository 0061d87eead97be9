import { queryOptions } from '@tanstack/react-query'
import { marketplaceApi } from '@/services/api/marketplace'
import type { CategoryMapping } from '@/services/api/marketplaceExport'
import { productCategoriesApi } from '@/services/api/products'

/** The business's categories that contain products, and their mappings to the marketplace's categories. */
export const categoryMappingsQuery = (connectionId: string) =>
  queryOptions({
    queryKey: ['marketplace', 'category-mappings', connectionId],
    queryFn: async () => {
      const [categories, mappings] = await Promise.all([
        productCategoriesApi.getAll({ isActive: true }),
        marketplaceApi.getCategoryMappings(connectionId),
      ])
      return {
        categories: categories.filter(({ productCount = 0 }) => productCount > 0),
        mappings: mappings.filter(({ isActive }) => isActive),
      }
    },
    meta: { shows: ['store', 'products'] },
    staleTime: 0,
    gcTime: 0,
  })

export const mappingOf = (mappings: readonly CategoryMapping[], categoryId: string) =>
  mappings.find(({ ourCategoryId }) => ourCategoryId === categoryId)

/** The attributes that the marketplace asks for in one of the business's categories, with their stored values. */
export const requiredAttributesQuery = (connectionId: string, categoryId: string) =>
  queryOptions({
    queryKey: ['marketplace', 'required-attributes', connectionId, categoryId],
    queryFn: () => marketplaceApi.getRequiredAttributes(connectionId, categoryId),
    meta: { shows: ['store'] },
    staleTime: 0,
    gcTime: 0,
  })
