import { queryOptions } from '@tanstack/react-query'
import { getList, post } from '../http/calls'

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
  getCategories: () => getList<GlobalCategory>('/global-catalog/categories'),
  suggestCategory: (data: Pick<GlobalCategory, 'name' | 'description'>) =>
    post('/global-catalog/categories/suggest', data),
  getUnits: () => getList<GlobalUnit>('/global-catalog/units'),
}

export const globalCategoriesQuery = () =>
  queryOptions({
    queryKey: ['globalCategories'],
    queryFn: () => globalCatalogApi.getCategories(),
    meta: { shows: ['products'] },
  })

export const globalUnitsQuery = () =>
  queryOptions({
    queryKey: ['global-units'],
    queryFn: () => globalCatalogApi.getUnits(),
    meta: { shows: [] },
    staleTime: 30 * 60_000,
  })
