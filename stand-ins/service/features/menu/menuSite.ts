import type { Call } from '../../call'
import { feature, get, put } from '../../feature'
import { table } from '../../tables'

/** How the business shows itself to the public: one record behind online booking and the menu's setup, look and pictures. */
export const menuSite = table({
  menuTemplate: 'classic',
  menuCoverImage: null as string | null,
  menuBackgroundImage: null as string | null,
})

function view({ tenant }: Call) {
  const { id: _, ...settings } = menuSite(tenant).single
  const { name, slug } = tenant
  return {
    ...settings,
    businessName: name,
    publicSlug: slug,
    menuUrl: `https://menu.korvanta.test/${slug}`,
    menuShortUrl: `https://kv.test/${slug.slice(0, 4)}`,
  }
}

feature({ routes: [get('/settings/online-booking', view), get('/settings/menu-setup', view)] })

feature({
  for: ['SalonOwner'],
  routes: [
    put('/settings/menu-template', ({ tenant, body }) => {
      menuSite(tenant).single.menuTemplate = body.text('template')
    }),
    put('/settings/menu-images', ({ tenant, body }) => {
      const menuCoverImage = body.textOrNull('coverImage')
      const menuBackgroundImage = body.textOrNull('backgroundImage')
      Object.assign(menuSite(tenant).single, { menuCoverImage, menuBackgroundImage })
    }),
  ],
})
