/*
 * Holds one record of public page settings for each tenant, which several routes change part by
 * part. Both read routes give the same view: the record, the tenant's name and online sales flag,
 * and the public addresses built from the slug. The online sales flag lives on the tenant and not
 * in this record, so two of the writing routes touch both places.
 */
import type { Call } from '../../call'
import { feature, get, put } from '../../feature'
import { table } from '../../tables'

/** The business's public pages: one record behind online booking and the menu's setup, look and pictures. */
export const menuSite = table({
  isOnlineBookingEnabled: false,
  showServicesInBooking: true,
  showProductsInBooking: false,
  onlineBookingMaxDaysAhead: 30,
  onlineBookingMinHoursAhead: 2,
  productReviewPreModeration: false,
  menuTemplate: 'classic',
  menuCoverImage: null as string | null,
  menuBackgroundImage: null as string | null,
})

function view({ tenant }: Call) {
  const { id: _, ...settings } = menuSite(tenant).single
  const { name, slug, isOnlineSalesEnabled } = tenant
  // The first four characters, such as "moda" for "moda-kebap"; a shorter slug is used whole.
  const shortCode = slug.slice(0, 4)
  return {
    ...settings,
    isOnlineSalesEnabled,
    businessName: name,
    publicSlug: slug,
    menuUrl: `https://menu.korvanta.test/${slug}`,
    menuShortUrl: `https://kv.test/${shortCode}`,
    bookingUrl: `https://randevu.korvanta.test/${slug}`,
    shortUrl: `https://kv.test/r/${shortCode}`,
    salesUrl: `https://tarvesa.test/${slug}`,
    shortCode,
    salesShortUrl: `https://kv.test/m/${shortCode}`,
  }
}

feature({
  routes: [get('/settings/online-booking', view), get('/settings/menu-setup', view)],
  seed({ salon }) {
    menuSite(salon).single.isOnlineBookingEnabled = true
  },
})

feature({
  for: ['SalonOwner'],
  routes: [
    put('/settings/online-booking', ({ tenant, body }) => {
      // The five booking settings are replaced together. No stored value is passed as a fallback
      // here, unlike in the online sales route.
      Object.assign(menuSite(tenant).single, {
        isOnlineBookingEnabled: body.flag('isOnlineBookingEnabled'),
        showServicesInBooking: body.flag('showServicesInBooking'),
        showProductsInBooking: body.flag('showProductsInBooking'),
        onlineBookingMaxDaysAhead: body.number('onlineBookingMaxDaysAhead'),
        onlineBookingMinHoursAhead: body.number('onlineBookingMinHoursAhead'),
      })
      tenant.isOnlineSalesEnabled = body.flag('isOnlineSalesEnabled')
    }),
    put('/settings/online-sales', ({ tenant, body }) => {
      const site = menuSite(tenant).single
      // The current value is the fallback, so a request with only one of the two flags leaves the
      // other as it is.
      tenant.isOnlineSalesEnabled = body.flag('isOnlineSalesEnabled', tenant.isOnlineSalesEnabled)
      site.productReviewPreModeration = body.flag('productReviewPreModeration', site.productReviewPreModeration)
      const { isOnlineSalesEnabled } = tenant
      return { isOnlineSalesEnabled, productReviewPreModeration: site.productReviewPreModeration }
    }),
    put('/settings/menu-template', ({ tenant, body }) => {
      menuSite(tenant).single.menuTemplate = body.text('template')
    }),
    put('/settings/menu-images', ({ tenant, body }) => {
      // Both pictures are read before the record is touched, so a failed read can't leave just one
      // of them changed.
      const menuCoverImage = body.textOrNull('coverImage')
      const menuBackgroundImage = body.textOrNull('backgroundImage')
      Object.assign(menuSite(tenant).single, { menuCoverImage, menuBackgroundImage })
    }),
  ],
})
