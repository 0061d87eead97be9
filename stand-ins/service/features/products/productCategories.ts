/*
 * Derives a business's categories from its products and links them to marketplace categories.
 * Nothing stores which categories a business has: categoriesOf keeps the shared ones in which it
 * has products and adds the count and the chosen marketplace key. The owner's route uses the same
 * list to decide which categories may be linked.
 */
import { groupBy } from '@/utils/lists'
import { feature, get, put } from '../../feature'
import { selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { Refusal } from '../../refusal'
import type { Service } from '../../service'
import { table } from '../../tables'
import { globalCategories } from './globalCatalog'
import { products } from './products'

/**
 * The only keys accepted for a link, and also the public taxonomy, in this order.
 */
const TOP_CATEGORIES = {
  elektronik: 'Elektronik',
  moda: 'Moda & Giyim',
  kozmetik: 'Kozmetik & Kişisel Bakım',
  supermarket: 'Süpermarket',
  'yemek-icecek': 'Yemek & İçecek',
  'ev-yasam': 'Ev & Yaşam',
  'kitap-hobi': 'Kitap, Kırtasiye & Hobi',
  diger: 'Diğer',
}

/** The marketplace category that a business chose for one of its own, under the shared category's id. */
const mappings = table({ marketplaceCategoryKey: null as string | null })

/** A category is a business's own once it has a product in it. */
export const categoriesOf = (service: Service, tenant: Tenant) => {
  // Grouping once gives both the test for use and the count. The result follows the shared list's
  // order, and includes inactive categories that still have products.
  const used = groupBy(products(tenant).all, ({ categoryId }) => categoryId)
  return globalCategories(service)
    .all.filter(({ id }) => used.has(id))
    .map(({ id, name, description, displayOrder, isActive }) => ({
      id,
      name,
      description,
      displayOrder,
      isActive,
      productCount: used.get(id)?.length ?? 0,
      marketplaceCategoryKey: mappings(tenant).find(id)?.marketplaceCategoryKey ?? null,
    }))
}

feature({
  module: 'products',
  routes: get('/product-categories', ({ service, tenant, query }) => selectRows(categoriesOf(service, tenant), query)),
  seed: ({ restaurant }) => void mappings(restaurant).add({ id: 'food', marketplaceCategoryKey: 'supermarket' }),
})

feature({
  for: ['SalonOwner'],
  routes: put('/product-categories/:id', ({ service, tenant, body }, id) => {
    // Without this check a link could be stored for a category that the business's list never
    // shows.
    if (!categoriesOf(service, tenant).some(category => category.id === id))
      throw new Refusal(404, 'Bu kategoride ürününüz yok.')
    const key = body.textOrNull('marketplaceCategoryKey')
    // A null key passes and clears the link. Object.hasOwn ignores inherited names, so "toString"
    // is refused, which the `in` operator would accept.
    if (key && !Object.hasOwn(TOP_CATEGORIES, key))
      throw new Refusal(400, 'Pazaryeri kategorisi geçersiz.', 'INVALID_MARKETPLACE_CATEGORY')
    mappings(tenant).add({ id, marketplaceCategoryKey: key })
  }),
})

// Depends on no tenant or user, so it can be open to everyone.
feature({
  for: 'everyone',
  routes: get('/public/booking/marketplace/taxonomy', () => ({
    value: Object.entries(TOP_CATEGORIES).map(([key, name]) => ({ key, name })),
  })),
})
