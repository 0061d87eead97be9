import { queryOptions } from '@tanstack/react-query'
import { get, path, post, put, quiet, remove } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'

/** What a dish or a drink is made of, and what can be added to it. */
export interface Ingredient {
  id: string
  name: string
  defaultPrice: number
  unit?: string | null
  isActive: boolean
}

export interface ProductIngredient {
  ingredientId: string
  /** It comes with the product, and may be left out; otherwise it costs extra. */
  isDefault: boolean
}

/** New ones are active. */
export type IngredientInput = Omit<Ingredient, 'id' | 'isActive'> & { isActive?: boolean }

export const ingredientsApi = {
  getAll: (filter?: { isActive: true }) => get<AnyList<Ingredient>>('/ingredients', filter),
  create: (data: IngredientInput) => post('/ingredients', data),
  update: (id: string, data: IngredientInput) => put(path`/ingredients/${id}`, data),
  delete: (id: string) => remove(path`/ingredients/${id}`),
  getProductIngredients: (productId: string) =>
    get<AnyList<ProductIngredient>>(path`/ingredients/product/${productId}`),
  /** Of many products at once, by their ids; older servers can't. */
  getProductsIngredientsBulk: (productIds: readonly string[]) =>
    post<unknown>('/ingredients/products', { productIds }, quiet),
  /** Sent after the product itself: whoever does it says what failed. */
  setProductIngredients: (productId: string, ingredients: ProductIngredient[]) =>
    put(path`/ingredients/product/${productId}`, { productId, ingredients }, quiet),
}

export const ingredientsQuery = () =>
  queryOptions({
    queryKey: ['ingredients'],
    queryFn: async () => normalizeListResponse((await ingredientsApi.getAll()).data).items,
    meta: { shows: ['products'] },
    staleTime: 0,
  })

/** What every dish can be ordered with. */
export const activeIngredientsQuery = () =>
  queryOptions({
    queryKey: ['all-ingredients-resto'],
    queryFn: async () => normalizeListResponse((await ingredientsApi.getAll({ isActive: true })).data).items,
    meta: { shows: ['products'] },
  })

export const productIngredientsQuery = (productId: string) =>
  queryOptions({
    queryKey: ['productIngredients', productId],
    queryFn: async () => normalizeListResponse((await ingredientsApi.getProductIngredients(productId)).data).items,
    meta: { shows: ['products'] },
    staleTime: 0,
  })
