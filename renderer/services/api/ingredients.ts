import { queryOptions } from '@tanstack/react-query'
import { getList, path, post, put, quiet } from '../http/calls'
import { writesAt } from '../http/records'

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
  getAll: (filter?: { isActive: true }) => getList<Ingredient>('/ingredients', filter),
  ...writesAt<IngredientInput>('/ingredients'),
  getProductIngredients: (productId: string) => getList<ProductIngredient>(path`/ingredients/product/${productId}`),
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
    queryFn: () => ingredientsApi.getAll(),
    meta: { shows: ['products'] },
    staleTime: 0,
  })

/** What every dish can be ordered with. */
export const activeIngredientsQuery = () =>
  queryOptions({
    queryKey: ['all-ingredients-resto'],
    queryFn: () => ingredientsApi.getAll({ isActive: true }),
    meta: { shows: ['products'] },
  })

export const productIngredientsQuery = (productId: string) =>
  queryOptions({
    queryKey: ['productIngredients', productId],
    queryFn: () => ingredientsApi.getProductIngredients(productId),
    meta: { shows: ['products'] },
    staleTime: 0,
  })
