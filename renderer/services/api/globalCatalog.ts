/*
 * Serves the product categories and units that all businesses share, to two audiences. Businesses
 * read the default list and may suggest categories; administrators read the list with inactive
 * entries and change or delete them. The two audiences have separate cache keys, so inactive
 * entries don't end up in a business's choices. A change to an entry therefore concerns several
 * cached lists.
 */
import { queryOptions } from '@tanstack/react-query'
import { getList, once, path, post, put, remove } from '../http/calls'
import { findRecord } from '../lists'

export interface CatalogueEntry {
  id: string
  name: string
  description?: string | null
  displayOrder: number
  /** False while a suggestion waits for the platform's approval, and for entries that the platform withdrew. */
  isActive: boolean
  suggestedByTenantId?: string | null
}

/** A product category that all businesses share. */
export interface GlobalCategory extends CatalogueEntry {
  iconName?: string | null
  slug?: string | null
}

export interface GlobalUnit extends CatalogueEntry {
  shortCode: string
}

/**
 * Any subset of the editable fields: `{ isActive: true }` alone is enough to approve a suggestion.
 * The id travels in the path, and who suggested an entry can't be changed.
 */
type Change<Entry extends CatalogueEntry> = Partial<Omit<Entry, 'id' | 'suggestedByTenantId'>>

/** Without this filter the server returns active entries and the business's own suggestions. */
interface CatalogueFilter {
  /**
   * Typed as `true`, not `boolean`: for active entries, leave the whole filter out.
   */
  includeInactive: true
}

export const globalCatalogApi = {
  getCategories: (filter?: CatalogueFilter) => getList<GlobalCategory>('/global-catalog/categories', filter),
  suggestCategory: (data: Pick<GlobalCategory, 'name' | 'description'>, idempotencyKey: string) =>
    post('/global-catalog/categories/suggest', data, once(idempotencyKey)),
  manageCategory: (id: string, data: Change<GlobalCategory>) => put(path`/global-catalog/categories/${id}`, data),
  deleteCategory: (id: string) => remove(path`/global-catalog/categories/${id}`),
  getUnits: (filter?: CatalogueFilter) => getList<GlobalUnit>('/global-catalog/units', filter),
  manageUnit: (id: string, data: Change<GlobalUnit>) => put(path`/global-catalog/units/${id}`, data),
  deleteUnit: (id: string) => remove(path`/global-catalog/units/${id}`),
}

export const globalCategoriesQuery = () =>
  queryOptions({
    queryKey: ['globalCategories'],
    // The arrow function is needed: passed directly, `getCategories` would receive TanStack
    // Query's context object as its filter.
    queryFn: () => globalCatalogApi.getCategories(),
    meta: { shows: ['products'] },
  })

export const globalUnitsQuery = () =>
  queryOptions({
    queryKey: ['global-units'],
    queryFn: () => globalCatalogApi.getUnits(),
    meta: { shows: ['products'] },
    staleTime: 30 * 60_000,
  })

/** All categories, inactive ones included, for administrators. */
export const catalogueCategoriesQuery = () =>
  queryOptions({
    queryKey: ['admin-global-categories'],
    queryFn: () => globalCatalogApi.getCategories({ includeInactive: true }),
    meta: { shows: ['products'] },
    staleTime: 0,
  })

/**
 * Has its own key beside 'global-units', whose entry stays fresh for 30 minutes and lacks the
 * inactive units of others.
 */
export const catalogueUnitsQuery = () =>
  queryOptions({
    queryKey: ['admin-global-units'],
    queryFn: () => globalCatalogApi.getUnits({ includeInactive: true }),
    meta: { shows: ['products'] },
    staleTime: 0,
  })

/** One category or unit, for its form. */
export const catalogueEntryQuery = (kind: 'categories' | 'units', id: string) =>
  queryOptions({
    queryKey: ['admin-global-entry', kind, id],
    // `kind` is part of the key and picks the list to search, so a category and a unit with equal
    // ids stay apart.
    queryFn: (): Promise<GlobalCategory | GlobalUnit> => {
      // Inactive entries are included so that the form also opens for a waiting suggestion or a
      // withdrawn entry.
      const all = { includeInactive: true } as const
      return kind === 'categories'
        ? findRecord(globalCatalogApi.getCategories(all), entry => entry.id === id)
        : findRecord(globalCatalogApi.getUnits(all), entry => entry.id === id)
    },
    meta: { shows: ['products'] },
  })
