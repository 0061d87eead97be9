/*
 * Holds the categories and units that all businesses share, and the routes that list them and take
 * category suggestions. A suggestion is stored in the same table as the approved entries, but
 * inactive and marked with its tenant, and shownTo filters each listing by that. The seed fills
 * both tables with active entries and one waiting suggestion each.
 */
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { table } from '../../tables'

/**
 * Common to both tables. Entries are active unless told otherwise, so a suggestion must set
 * isActive to false itself.
 */
const entry = {
  name: '',
  description: '',
  displayOrder: 0,
  /** False while a suggestion waits for the platform. */
  isActive: true,
  suggestedByTenantId: null as string | null,
}

/** Shared by all businesses, and kept by the platform. */
export const globalCategories = table({ ...entry, iconName: null as string | null, slug: null as string | null })

export const globalUnits = table({ ...entry, shortCode: '' })

/** Businesses get the active entries and their own suggestions. Administrators may ask for all. */
const shownTo =
  ({ user, maybeTenant: tenant, query }: Call) =>
  ({ isActive, suggestedByTenantId }: typeof entry) =>
    isActive ||
    (user.role === 'SystemAdmin' && query.get('includeInactive') === 'true') ||
    (tenant !== undefined && suggestedByTenantId === tenant.id)

/**
 * The keys serve as both id and slug of the seeded categories, so changing one breaks products
 * that refer to it.
 */
const CATEGORIES = {
  food: 'Gıda',
  drinks: 'Yiyecek & İçecek',
  cleaning: 'Temizlik',
  kitchen: 'Ev & Mutfak',
  care: 'Kişisel Bakım',
  stationery: 'Kırtasiye',
  electronics: 'Elektronik',
}
/**
 * Partial, because not every category has an icon; a lookup may give undefined.
 */
const ICONS: Partial<Record<string, string>> = {
  food: 'basket-outline',
  drinks: 'cafe-outline',
  care: 'flower-outline',
}
export type DemoCategory = keyof typeof CATEGORIES

// maybeTenant is used for the filter since the caller may have no tenant, in which case no
// suggestion matches as their own.
feature({
  for: ['SalonOwner', 'Staff', 'SystemAdmin'],
  routes: [
    get('/global-catalog/categories', call => globalCategories(call.service).all.filter(shownTo(call))),
    get('/global-catalog/units', call => globalUnits(call.service).all.filter(shownTo(call))),
  ],
})

feature({
  routes: [
    post('/global-catalog/categories/suggest', ({ service, tenant, body }) =>
      globalCategories(service).add({
        name: body.text('name'),
        description: body.text('description', ''),
        displayOrder: globalCategories(service).all.length + 1,
        isActive: false,
        suggestedByTenantId: tenant.id,
      }),
    ),
  ],
  seed({ service, restaurant }) {
    // Places each entry after those already there: with an empty table, the seven categories get 1
    // to 7 and the suggestion below gets 8.
    const add = (id: string, name: string, details = {}) =>
      globalCategories(service).add({ id, name, displayOrder: globalCategories(service).all.length + 1, ...details })
    for (const [id, name] of Object.entries(CATEGORIES)) add(id, name, { slug: id, iconName: ICONS[id] })
    add('organic', 'Organik Ürünler', {
      description: 'Sertifikalı üreticilerden',
      isActive: false,
      suggestedByTenantId: restaurant.id,
    })
    // Each string is a name and a short code split at the space, so neither may contain one.
    for (const unit of ['Adet Adet', 'Kilogram Kg', 'Litre Lt', 'Paket Pk', 'Koli Koli', 'Metre Mt']) {
      const [name, shortCode] = unit.split(' ')
      globalUnits(service).add({ name, shortCode, displayOrder: globalUnits(service).all.length + 1 })
    }
    globalUnits(service).add({
      name: 'Tepsi',
      shortCode: 'Tps',
      description: 'Fırın ürünleri için',
      displayOrder: globalUnits(service).all.length + 1,
      isActive: false,
      suggestedByTenantId: restaurant.id,
    })
  },
})
