/*
 * Lists a business's services under /services and seeds sample ones for two businesses.
 */
import { feature, get } from '../feature'
import { table } from '../tables'

/** What a business performs and books. */
export const salonServices = table({ name: '', price: 0, durationMinutes: 30, isActive: true })

// Inactive services are left out only when includeInactive is exactly 'false'; without the
// parameter they are listed.
feature({
  routes: get('/services', ({ tenant, query }) =>
    salonServices(tenant).all.filter(({ isActive }) => isActive || query.get('includeInactive') !== 'false'),
  ),
  seed({ restaurant, salon }) {
    for (const name of ['Tadım menüsü', 'Davet organizasyonu', 'Mutfak atölyesi'])
      salonServices(restaurant).add({ name, price: 950, durationMinutes: 90 })
    // Duration is left to the table's default of 30 minutes.
    for (const name of ['Saç kesimi', 'Cilt bakımı', 'Manikür']) salonServices(salon).add({ name, price: 600 })
  },
})
