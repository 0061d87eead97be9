import { queryOptions } from '@tanstack/react-query'
import { readApiError } from '@/utils/apiErrors'
import { compareTurkish, matchesSearch, normalizeSearchText } from '@/utils/text'
import { getList, getPage, inBackground, quiet } from '../http/calls'
import { keptForSession } from '../keptForSession'
import { fetchAll } from '../lists'
import { identityFromToken } from '../offline/identity'
import { probeOnline } from '../offline/onlineMonitor'
import { readCachedRead, storeCachedRead } from '../offline/readCache'
import { isOnline } from '../offline/status'
import { useAuthStore } from '../session'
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

/** What the till needs of a product when there is no server to ask: 10,000 of them take 1.8 MB. */
type KeptProduct = Pick<
  PosProduct,
  | 'id'
  | 'name'
  | 'sku'
  | 'barcode'
  | 'salePrice'
  | 'vatRate'
  | 'unit'
  | 'currentStock'
  | 'categoryName'
  | 'productGroupId'
>

const toKept = (product: PosProduct): KeptProduct => {
  const { id, name, sku, barcode, salePrice, vatRate, unit, currentStock, categoryName, productGroupId } = product
  return { id, name, sku, barcode, salePrice, vatRate, unit, currentStock, categoryName, productGroupId }
}

/** A branch's products, once they have been read or fetched. */
const keptProductsOf = keptForSession((): { list?: Promise<readonly KeptProduct[] | undefined> } => ({}))

/** It lies among the answers that are kept for outages, under a name that no request has. */
const keptProducts = () => {
  const { token, activeBranchId } = useAuthStore.getState()
  return {
    place: { address: 'till-products', branchId: activeBranchId, owner: identityFromToken(token) },
    memory: keptProductsOf(activeBranchId ?? ''),
  }
}

/** Whoever sells without reading the stock cards has what an empty search lists. */
async function fetchProducts(): Promise<PosProduct[]> {
  try {
    return await fetchAll((page, pageSize) =>
      getPage<PosProduct>('/products', { page, pageSize, isActive: true }, quiet),
    )
  } catch (error) {
    if (readApiError(error).status !== 403) throw error
    return getList('/pos/search-products', { term: '' }, quiet)
  }
}

/** Keeps all products on this computer, to be found without a server. */
export async function keepPosProducts() {
  const { place, memory } = keptProducts()
  const products = (await fetchProducts()).map(toKept).sort((a, b) => compareTurkish(a.name, b.name))
  memory.list = Promise.resolve(products)
  await storeCachedRead(place, products)
}

const MOST_FOUND = 60

async function searchKeptProducts(term: string): Promise<PosProduct[] | undefined> {
  const { place, memory } = keptProducts()
  memory.list ??= readCachedRead(place).then(stored => (Array.isArray(stored?.data) ? stored.data : undefined))
  const { list } = memory
  const products = await list
  // The store may open later, as after the system's password was typed.
  if (!products && memory.list === list) memory.list = undefined
  const text = normalizeSearchText(term)
  return products?.filter(({ name, sku, barcode }) => matchesSearch(text, name, sku, barcode)).slice(0, MOST_FOUND)
}

/** No customer waits longer for a server that says nothing. */
const LONGEST_SEARCH_MS = 5000

async function searchProducts(term: string): Promise<PosProduct[]> {
  const known = isOnline() ? undefined : await searchKeptProducts(term)
  if (known) return known
  const asked = getList<PosProduct>('/pos/search-products', { term }, inBackground)
  let timer: ReturnType<typeof setTimeout> | undefined
  const isLate = new Promise(resolve => {
    timer = setTimeout(resolve, LONGEST_SEARCH_MS)
  })
  const found = await Promise.race([
    asked.catch(error => (readApiError(error).status ? undefined : searchKeptProducts(term))),
    isLate.then(() => {
      // Should it be away, the next search doesn't wait.
      probeOnline()
      return searchKeptProducts(term)
    }),
  ])
  clearTimeout(timer)
  return found ?? asked
}

/** Products by name, barcode or code. While somebody types on, the last ones stay in sight until new ones come. */
export const posProductsQuery = (term: string) =>
  queryOptions({
    queryKey: ['posProducts', term],
    queryFn: () => searchProducts(term),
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
