/*
 * Holds the services that customers can book, with price and duration. Listing and reading are
 * registered on their own, apart from creating, changing, removing and the status switch, which
 * belong to the module 'services'. `checkService` is tied to the writing routes; the seeds add
 * their rows directly.
 */
import { SALON_SERVICES } from '../../demo/salon'
import { feature } from '../../feature'
import { includeInactive } from '../../lists'
import { invalid } from '../../refusal'
import { change, resource } from '../../resources'
import { type RowOf, table } from '../../tables'

/** Services for which customers book appointments. */
export const salonServices = table({ name: '', description: '', price: 0, durationMinutes: 30, isActive: true })

function checkService({ name, price, durationMinutes }: RowOf<typeof salonServices>) {
  if (!name.trim()) throw invalid('Hizmet adı zorunludur.')
  // Zero is accepted, so a service may be free.
  if (price < 0) throw invalid('Fiyat negatif olamaz.')
  // 45 passes and 7 is refused. The lower bound is needed as well, since 0 is also divisible by 5.
  if (durationMinutes < 5 || durationMinutes % 5) throw invalid('Süre 5 dakikanın katı olmalıdır.')
}

feature({
  routes: resource('/services', salonServices, {
    only: ['list', 'read'],
    shape: 'array',
    filters: { includeInactive },
  }),
  seed({ restaurant, salon }) {
    for (const name of ['Tadım menüsü', 'Davet organizasyonu', 'Mutfak atölyesi'])
      salonServices(restaurant).add({ name, price: 950, durationMinutes: 90 })
    for (const service of SALON_SERVICES) salonServices(salon).add(service)
  },
})

feature({
  module: 'services',
  routes: [
    resource('/services', salonServices, {
      only: ['create', 'update', 'remove'],
      check: checkService,
    }),
    change('PUT', '/services/:id/status', salonServices),
  ],
})
