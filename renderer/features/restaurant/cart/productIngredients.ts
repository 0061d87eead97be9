import { queryOptions } from '@tanstack/react-query'
import { ingredientsApi } from '@/services/api/ingredients'
import type { MenuItem } from '@/services/api/menu'
import { contentSignature, readCachedRead, storeCachedRead } from '@/services/offline/readCache'
import { ownList, serverOrKept } from '@/services/offline/serverOrKept'
import { readApiError } from '@/utils/apiErrors'
import { fieldsOf, isRecord } from '@/utils/foreignData'
import { type IngredientOption, normalizeIngredientOption } from '../ingredients'

/** By product id. A product without an entry couldn't be loaded. */
type ProductIngredientsMap = Partial<Record<string, IngredientOption[]>>

const BULK_SIZE = 500
const MOST_AT_ONCE = 6
const MINUTE_MS = 60_000
const BULK_OFF_MS = 10 * MINUTE_MS

/** Time until which products are requested one by one, because the server has refused the bulk request. */
let bulkOffUntil = 0

const toOptions = (list: unknown) => (Array.isArray(list) ? list.map(normalizeIngredientOption) : [])

/** Null when the server doesn't support the bulk request. */
async function loadTogether(productIds: readonly string[]): Promise<ProductIngredientsMap | null> {
  try {
    const data = await ingredientsApi.getProductsIngredientsBulk(productIds)
    if (!isRecord(data)) return null
    // The server may answer with ids in another letter case than the request's.
    const lists = new Map(Object.entries(data).map(([id, list]) => [id.toLowerCase(), list]))
    return Object.fromEntries(productIds.map(id => [id, toOptions(lists.get(id.toLowerCase()))]))
  } catch (error) {
    const { status, code } = readApiError(error)
    if (status === 404 || status === 405 || code === 'BULK_UNSUPPORTED') return null
    throw error
  }
}

/** Whether the request for the next product would fail for the same reason. */
function isIngredientFetchFatal(error: unknown) {
  const { status = 500 } = readApiError(error)
  return status >= 500 || [401, 403, 429].includes(status)
}

async function loadOneByOne(productIds: readonly string[]): Promise<ProductIngredientsMap> {
  const found: ProductIngredientsMap = {}
  const failedProductIds: string[] = []
  let stoppedBy: unknown
  // One iterator for all workers: each takes the next product that no other worker has taken.
  const waiting = productIds.values()
  const work = async () => {
    for (const id of waiting) {
      try {
        found[id] = toOptions(await ingredientsApi.getProductIngredients(id))
      } catch (error) {
        failedProductIds.push(id)
        if (isIngredientFetchFatal(error)) stoppedBy ??= error
      }
      if (stoppedBy) return
    }
  }
  await Promise.all(Array.from({ length: MOST_AT_ONCE }, work))
  if (stoppedBy) throw stoppedBy
  if (failedProductIds.length > 0 && failedProductIds.length * 2 >= productIds.length)
    throw new Error(`Ürün malzemeleri çekilemedi (${failedProductIds.length}/${productIds.length}).`)
  return found
}

/** Returns the ingredients from bulk requests, and in `waiting` the products that must be requested one by one. */
async function loadInBulk(productIds: readonly string[]) {
  const found: ProductIngredientsMap = {}
  let waiting = [...new Set(productIds.filter(Boolean))]
  while (waiting.length > 0 && Date.now() >= bulkOffUntil) {
    const lists = await loadTogether(waiting.slice(0, BULK_SIZE))
    if (lists) {
      Object.assign(found, lists)
      waiting = waiting.slice(BULK_SIZE)
    } else bulkOffUntil = Date.now() + BULK_OFF_MS
  }
  return { found, waiting }
}

const keptIngredients = () => ownList('dish-ingredients')

async function loadFromServer(productIds: readonly string[]): Promise<ProductIngredientsMap> {
  const place = keptIngredients()
  const { found, waiting } = await loadInBulk(productIds)
  Object.assign(found, await loadOneByOne(waiting))
  storeCachedRead(place, found)
  return found
}

async function readKept(productIds: readonly string[]): Promise<ProductIngredientsMap | undefined> {
  const kept = await readCachedRead(keptIngredients())
  if (!kept) return
  const lists = fieldsOf(kept.data)
  return Object.fromEntries(productIds.flatMap(id => (lists[id] ? [[id, toOptions(lists[id])]] : [])))
}

export const loadProductIngredientsMap = (productIds: readonly string[]) =>
  serverOrKept(
    () => loadFromServer(productIds),
    () => readKept(productIds),
  )

/** Ids of the products whose ingredients the menu itself doesn't contain. */
export const collectMenuProductIds = (menu: readonly MenuItem[]) =>
  menu.flatMap(({ isActive, productId, ingredients }) =>
    isActive && productId && !ingredients?.length ? [productId] : [],
  )

export const productIngredientsMapQuery = (productIds: readonly string[]) =>
  queryOptions({
    // Thousands of ids would make a long key.
    queryKey: ['product-ingredients-map', contentSignature(productIds.join())],
    queryFn: () => loadProductIngredientsMap(productIds),
    meta: { shows: ['products'] },
    enabled: productIds.length > 0,
    // Without the bulk request, each fetch sends one request for each dish.
    staleTime: () => (Date.now() < bulkOffUntil ? BULK_OFF_MS : MINUTE_MS),
  })

/**
 * For prefetching. Fails when the server doesn't support the bulk request, instead of sending a request for each
 * product.
 */
export const prefetchedIngredientsQuery = (productIds: readonly string[]) =>
  queryOptions({
    ...productIngredientsMapQuery(productIds),
    async queryFn() {
      const place = keptIngredients()
      const { found, waiting } = await loadInBulk(productIds)
      if (waiting.length > 0) throw new Error('The server answers only for one product at a time')
      storeCachedRead(place, found)
      return found
    },
  })
