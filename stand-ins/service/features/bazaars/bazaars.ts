/*
 * Stores the bazaars and each business's place on the map, and lets system administrators list and
 * change those places. Bazaars belong to the whole service, places to one tenant, and `bazaarId`
 * links the two. `locationOf` joins place, tenant and bazaar into the row that the list shows.
 */
import { feature, get, put } from '../../feature'
import { selectRows } from '../../lists'
import { type Tenant, tenants } from '../../people'
import type { Service } from '../../service'
import { overlay, table } from '../../tables'
import { NO_SCENE } from './scenes'

/** Shopping streets with the shops of many businesses. */
export const bazaars = table({
  name: '',
  slug: '',
  country: 'Türkiye',
  city: '',
  district: '' as string | null,
  description: null as string | null,
  latitude: 41.0107,
  longitude: 28.968,
  defaultZoom: 18,
  defaultTilt: 65,
  defaultHeading: 0,
  scatterRadiusMeters: 200,
  imageUrl: null as string | null,
  isActive: true,
  ...NO_SCENE,
})

/** Where visitors find a business: one record for each. */
export const mapPlaces = table({
  bazaarId: null as string | null,
  latitude: null as number | null,
  longitude: null as number | null,
  buildingFloor: null as string | null,
  buildingUnit: null as string | null,
  virtualBannerUrl: null as string | null,
  virtualOpenMode: 0,
  virtualOpenHoursStart: null as string | null,
  virtualOpenHoursEnd: null as string | null,
  storefrontImageUrl: null as string | null,
  interiorImageUrl: null as string | null,
  storefrontTagline: null as string | null,
  streetViewHeading: null as number | null,
  streetViewPitch: null as number | null,
})

function locationOf(service: Service, tenant: Tenant) {
  // The place record's own id is dropped, since the answer identifies a row by the tenant.
  const { id: _, ...place } = mapPlaces(tenant).single
  // The name is null for a business without a bazaar, and also when `bazaarId` points to a bazaar
  // that has since been removed.
  const bazaarName = bazaars(service).find(place.bazaarId ?? '')?.name ?? null
  return {
    ...place,
    id: tenant.id,
    tenantId: tenant.id,
    name: tenant.name,
    city: tenant.city,
    publicSlug: tenant.slug || null,
    bazaarName,
  }
}

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/bazaars/tenants/locations', ({ service, query }) => {
      // The rows are joined before the search because `name` and `publicSlug` come from the tenant
      // and aren't part of the place record.
      const all = tenants(service).all.map(tenant => locationOf(service, tenant))
      return selectRows(all, query, { search: ['name', 'publicSlug', 'buildingUnit'] })
    }),
    put('/admin/bazaars/tenants/:id/location', ({ service, body }, id) => {
      const places = mapPlaces(tenants(service).get(id))
      const bazaarId = body.textOrNull('bazaarId')
      // Looks the bazaar up before anything is written. A null skips this, which is how a business
      // leaves its bazaar.
      if (bazaarId) bazaars(service).get(bazaarId)
      // Writes straight into the stored record, so checks have to come before this line.
      overlay(places.single, places.blank, body.raw)
    }),
  ],
  seed({ service, restaurant, salon }) {
    const moda = bazaars(service).add({ name: 'Moda Çarşısı', slug: 'moda-carsisi', city: 'İstanbul' })
    bazaars(service).add({ name: 'Kemeraltı', slug: 'kemeralti', city: 'İzmir' })
    // Needs the id of the bazaar just added. The salon below gets coordinates but no bazaar, so
    // both cases occur in the demo data.
    Object.assign(mapPlaces(restaurant).single, {
      bazaarId: moda.id,
      latitude: 40.9829,
      longitude: 29.0257,
      buildingFloor: 'Zemin',
      buildingUnit: '12',
      virtualOpenHoursStart: '09:00:00',
      virtualOpenHoursEnd: '23:00:00',
      storefrontTagline: 'Ev yemekleri, 1984’ten beri',
    })
    Object.assign(mapPlaces(salon).single, { latitude: 41.0235, longitude: 29.0141 })
  },
})
