import { feature, get, post } from '../../feature'
import { table } from '../../tables'

/** Shared by all businesses, and kept by the platform. */
export const globalCategories = table({
  name: '',
  description: '',
  displayOrder: 0,
  /** False while a suggestion waits for the platform. */
  isActive: true,
  suggestedByTenantId: null as string | null,
})

const globalUnits = table({ name: '', shortCode: '' })

const CATEGORIES = {
  food: 'Gıda',
  drinks: 'Yiyecek & İçecek',
  cleaning: 'Temizlik',
  kitchen: 'Ev & Mutfak',
  care: 'Kişisel Bakım',
  stationery: 'Kırtasiye',
  electronics: 'Elektronik',
}
export type DemoCategory = keyof typeof CATEGORIES

feature({
  routes: [
    get('/global-catalog/categories', ({ service }) => globalCategories(service).all),
    get('/global-catalog/units', ({ service }) => globalUnits(service).all),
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
    const add = (id: string, name: string, details = {}) =>
      globalCategories(service).add({ id, name, displayOrder: globalCategories(service).all.length + 1, ...details })
    for (const [id, name] of Object.entries(CATEGORIES)) add(id, name)
    add('organic', 'Organik Ürünler', {
      description: 'Sertifikalı üreticilerden',
      isActive: false,
      suggestedByTenantId: restaurant.id,
    })
    for (const unit of ['Adet Adet', 'Kilogram Kg', 'Litre Lt', 'Paket Pk', 'Koli Koli', 'Metre Mt']) {
      const [name, shortCode] = unit.split(' ')
      globalUnits(service).add({ name, shortCode })
    }
  },
})
