import { queryOptions } from '@tanstack/react-query'
import { getList, path, post, put, quiet } from '../http/calls'
import { writesAt } from '../http/records'

/** A part of dishes or drinks, or an extra that can be added to them. */
export interface Ingredient {
  id: string
  name: string
  defaultPrice: number
  unit?: string | null
  isActive: boolean
}

export interface ProductIngredient {
  ingredientId: string
  /** True if the ingredient comes with the product and may be left out. False if it costs extra. */
  isDefault: boolean
}

/** Without `isActive` a new ingredient is active. */
export type IngredientInput = Omit<Ingredient, 'id' | 'isActive'> & { isActive?: boolean }

export const ingredientsApi = {
  getAll: (filter?: { isActive: true }) => getList<Ingredient>('/ingredients', filter),
  ...writesAt<IngredientInput>('/ingredients'),
  getProductIngredients: (productId: string) => getList<ProductIngredient>(path`/ingredients/product/${productId}`),
  /** Ingredients of many products, by the products' ids. Older servers don't offer this request. */
  getProductsIngredientsBulk: (productIds: readonly string[]) =>
    post<unknown>('/ingredients/products', { productIds }, quiet),
  /** Quiet because it is sent after the product itself: the caller reports which of the two failed. */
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

/** The active ingredients: each of them can be added to any dish. */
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
