/*
 * Manages a tenant's ingredients and records which of them belong to each product. A product's
 * parts hold only ingredient ids and a default flag; recipeOf joins them with the current names
 * and prices on each read. This recipes table is local and separate from the production recipes.
 */
import { feature, get, post, put } from '../../feature'
import type { Tenant } from '../../people'
import { resource } from '../../resources'
import { table } from '../../tables'
import { products } from './products'

export const ingredients = table({ name: '', defaultPrice: 0, unit: 'Adet', isActive: true })

/** By the product's id. */
const recipes = table({ parts: [] as { ingredientId: string; isDefault: boolean }[] })

/**
 * A product without a stored recipe gives an empty list. flatMap lets a part vanish by returning
 * an empty array, so deleting an ingredient needs no clean-up of the recipes.
 */
const recipeOf = (tenant: Tenant, productId: string) =>
  (recipes(tenant).find(productId)?.parts ?? []).flatMap(part => {
    const ingredient = ingredients(tenant).find(part.ingredientId)
    // Deleted since.
    if (!ingredient) return []
    // Taken from the ingredient at read time, so a new price applies to all products at once.
    // Inactive ingredients are included.
    return { ...part, ingredientName: ingredient.name, defaultPrice: ingredient.defaultPrice }
  })

feature({
  routes: [
    resource('/ingredients', ingredients, { shape: 'array' }),
    get('/ingredients/product/:productId', ({ tenant }, productId) => recipeOf(tenant, productId)),
    post('/ingredients/products', ({ tenant, body }) =>
      Object.fromEntries(body.texts('productIds').map(id => [id, recipeOf(tenant, id)])),
    ),
    put('/ingredients/product/:productId', ({ tenant, body }, productId) => {
      // All ingredients are resolved before the recipe is written, so a failed lookup stores
      // nothing.
      const parts = body.items('ingredients').map(part => ({
        ingredientId: ingredients(tenant).get(part.text('ingredientId')).id,
        isDefault: part.flag('isDefault'),
      }))
      recipes(tenant).add({ id: products(tenant).get(productId).id, parts })
    }),
  ],
  seed({ restaurant }) {
    const add = (id: string, name: string, defaultPrice: number, details = {}) =>
      ingredients(restaurant).add({ id, name, defaultPrice, ...details })
    add('ceviz', 'Ceviz', 25)
    add('tarcin', 'Tarçın', 5)
    add('limon', 'Limon', 7.5)
    add('kasar', 'Kaşar', 35)
    add('kaymak', 'Kaymak', 40, { unit: 'Porsiyon' })
    // Inactive, yet part of the recipe below, so the demo data covers that case.
    add('petek', 'Petek', 60, { isActive: false })
    const parts = [
      { ingredientId: 'petek', isDefault: true },
      { ingredientId: 'kaymak', isDefault: false },
    ]
    recipes(restaurant).add({ id: 'bal', parts })
  },
})
