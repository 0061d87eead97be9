/*
 * Reads and edits product catalogues on the server and wraps the reads in TanStack Query options.
 * Screens load data through the query functions, which call `catalogApi`, and make changes by
 * calling that object directly. Calls that create a record take an idempotency key from the
 * caller: a retry must reuse the key, and a new record needs a new one.
 */
import { queryOptions } from '@tanstack/react-query'
import type { CatalogMediaType } from '../enums/catalogues'
import { bytes, get, getList, once, path, post, put, remove, thenRefreshPage, unwrapped } from '../http/calls'

/** A collection of products that the server shows to everybody who has its link. */
export interface Catalog {
  id: string
  name: string
  description?: string | null
  coverUrl?: string | null
  isPublished?: boolean
  itemCount?: number
  shareUrl?: string | null
  templateKey?: string | null
  /** Undefined in lists of catalogues. */
  items?: CatalogItem[]
}

export interface CatalogItem {
  id: string
  /** Several items may show the same product. */
  productId?: string | null
  name: string
  description?: string | null
  displayOrder: number
  /**
   * The kind of a medium is called `type` here but `mediaType` in `CatalogItemRequest`, so loaded
   * media must be mapped before they are sent back.
   */
  media?: { objectName: string; type: CatalogMediaType; url?: string | null; displayOrder: number }[]
  technicalValues?: CatalogTechnicalValue[]
}

/** Name and unit are copied from the definition, so that they survive its deletion. */
export interface CatalogTechnicalValue {
  definitionId?: string | null
  definitionName?: string | null
  unitShortCode?: string | null
  value?: string | null
  displayOrder: number
}

/**
 * Body for both adding and updating an item. `media` and `technicalValues` are mandatory, so an
 * update states both lists in full, with an empty array for none. The item's own position is
 * absent: it changes through `reorderItems`.
 */
export interface CatalogItemRequest {
  productId?: string
  name: string
  description?: string
  media: { mediaType: CatalogMediaType; objectName: string; displayOrder: number }[]
  technicalValues: {
    definitionId?: string
    definitionName: string
    unitShortCode?: string
    value: string
    displayOrder: number
  }[]
}

export interface CatalogRequest {
  name: string
  description?: string
  templateKey?: string
  isPublished?: boolean
}

/** A technical property of products, such as "Boy" in "Metre", shown as "M". */
export interface CatalogTechnicalDefinition {
  id: string
  name: string
  unitName?: string | null
  shortCode?: string | null
  /** False removes the definition from the choices. */
  isActive?: boolean
}

/**
 * Unlike the loaded definition, the two redeclared fields accept no null, so an empty one has to
 * become undefined.
 */
export type CatalogTechnicalDefinitionRequest = Pick<CatalogTechnicalDefinition, 'name' | 'isActive'> & {
  unitName?: string
  shortCode?: string
}

export interface CatalogProduct {
  id: string
  name?: string | null
  description?: string | null
  firstImageUrl?: string | null
}

const catalogPath = (id: string) => path`/catalog/catalogs/${id}`
/**
 * Items are addressed without their catalogue. Only adding one goes through the catalogue's path.
 */
const itemPath = (id: string) => path`/catalog/items/${id}`
const DEFINITIONS = '/catalog/technical-definitions'

export const catalogApi = {
  getCatalogs: () => getList<Catalog>('/catalog/catalogs'),
  getCatalog: (id: string) => unwrapped(get<Catalog>(catalogPath(id))),
  createCatalog: (data: CatalogRequest, idempotencyKey: string) =>
    post('/catalog/catalogs', data, once(idempotencyKey)),
  updateCatalog: (id: string, data: CatalogRequest) => put(catalogPath(id), data),
  deleteCatalog: (id: string) => remove(catalogPath(id)),
  addItem: (catalogId: string, data: CatalogItemRequest, idempotencyKey: string) =>
    post(`${catalogPath(catalogId)}/items`, data, once(idempotencyKey)),
  updateItem: (id: string, data: CatalogItemRequest) => put(itemPath(id), data),
  deleteItem: (id: string) => remove(itemPath(id)),
  // The sequence of `ids` is the only ordering information sent, so pass them in the wanted order.
  reorderItems: (ids: readonly string[]) => post('/catalog/items/reorder', { ids }),
  getTechnicalDefinitions: () => getList<CatalogTechnicalDefinition>(DEFINITIONS),
  createTechnicalDefinition: (data: CatalogTechnicalDefinitionRequest, idempotencyKey: string) =>
    post(DEFINITIONS, data, once(idempotencyKey)),
  // `DEFINITIONS` stays outside the `path` tag, so that the tag handles only the id as an inserted
  // value.
  updateTechnicalDefinition: (id: string, data: CatalogTechnicalDefinitionRequest) =>
    put(`${DEFINITIONS}/${path`${id}`}`, data),
  deleteTechnicalDefinition: (id: string) => remove(`${DEFINITIONS}/${path`${id}`}`),
  lookupProducts: (q: string) => getList<CatalogProduct>('/catalog/products/lookup', { q }),
  exportPdf: (id: string, template?: string) =>
    thenRefreshPage(get<Blob>(`${catalogPath(id)}/export-pdf`, { template }, bytes)),
}

/** The template with which new catalogues begin. */
export const catalogTemplateApi = { update: (template: string) => put('/settings/catalog-template', { template }) }

/**
 * For 30 seconds the list counts as fresh, and a newly mounted screen takes it from the cache.
 * Invalidating this key doesn't reach `catalogQuery`, because 'catalogs' and 'catalog' are
 * different key elements.
 */
export const catalogsQuery = () =>
  queryOptions({
    queryKey: ['catalogs'],
    queryFn: () => catalogApi.getCatalogs(),
    meta: { shows: ['store'] },
    staleTime: 30_000,
  })

/**
 * Stale at once, so each newly mounted screen fetches again while it may already show the cached
 * catalogue.
 */
export const catalogQuery = (id: string) =>
  queryOptions({
    queryKey: ['catalog', id],
    queryFn: () => catalogApi.getCatalog(id),
    meta: { shows: ['store'] },
    staleTime: 0,
  })

export const catalogTechnicalDefinitionsQuery = () =>
  queryOptions({
    queryKey: ['catalog-technical-definitions'],
    queryFn: () => catalogApi.getTechnicalDefinitions(),
    meta: { shows: ['store'] },
    staleTime: 0,
  })

/**
 * Each text has its own cache entry. Typing "ab", "abc" and then "ab" again within 10 seconds
 * needs two requests, not three.
 */
export const catalogProductsQuery = (text: string) =>
  queryOptions({
    queryKey: ['catalog-product-lookup', text],
    queryFn: () => catalogApi.lookupProducts(text),
    meta: { shows: ['products'] },
    staleTime: 10_000,
  })
