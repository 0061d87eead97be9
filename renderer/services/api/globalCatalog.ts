import { queryOptions } from '@tanstack/react-query'
import { get, post } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'

/** A product category that all businesses share. */
export interface GlobalCategory {
  id: string
  name: string
  description?: string | null
  displayOrder: number
  /** False while the platform hasn't agreed to a suggestion. */
  isActive: boolean
  suggestedByTenantId?: string | null
}

export interface GlobalUnit {
  name: string
  shortCode: string
}

export const globalCatalogApi = {
  getCategories: () => get<AnyList<GlobalCategory>>('/global-catalog/categories'),
  suggestCategory: (data: Pick<GlobalCategory, 'name' | 'description'>) =>
    post('/global-catalog/categories/suggest', data),
  getUnits: () => get<AnyList<GlobalUnit>>('/global-catalog/units'),
}

export const globalCategoriesQuery = () =>
  queryOptions({
    queryKey: ['globalCategories'],
    queryFn: async () => normalizeListResponse((await globalCatalogApi.getCategories()).data).items,
    meta: { shows: ['products'] },
  })

export const globalUnitsQuery = () =>
  queryOptions({
    queryKey: ['global-units'],
    queryFn: async () => normalizeListResponse((await globalCatalogApi.getUnits()).data).items,
    meta: { shows: [] },
    staleTime: 30 * 60_000,
  })
