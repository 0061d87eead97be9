/*
 * Manages a menu design with a draft and a published copy for each tenant. Saving changes only the
 * draft, publishing copies its config and sets the site's template to "custom", and unpublishing
 * sets it to "classic" while both copies stay. Whether the design is in use is therefore read from
 * the site record and not stored here.
 */
import { fieldsOf, isRecord } from '@bridge/foreignData'
import type { Call } from '../../call'
import { feature, get, post, put } from '../../feature'
import { Refusal } from '../../refusal'
import { table } from '../../tables'
import { addressOf } from '../shell/files'
import { menuSite } from './menuSite'

/** The look of the menu that the business designs itself. */
export const customTemplates = table({
  draft: null as { config: object; updatedAt: string } | null,
  published: null as { config: object; publishedAt: string } | null,
})

/** The cover's address is made from its stored picture; the address in the request is ignored. */
function withCoverAddress(call: Call, config: unknown) {
  // Other fields pass through unchanged, but a hero that isn't a record is dropped.
  const { hero, ...rest } = fieldsOf(config)
  if (!isRecord(hero)) return rest
  const { imageObjectName } = hero
  const imageUrl = typeof imageObjectName === 'string' ? addressOf(call, imageObjectName) : null
  return { ...rest, hero: { ...hero, imageUrl } }
}

feature({
  module: 'resto_menu',
  routes: [
    get('/settings/menu-custom-template', ({ tenant }) => {
      const { draft, published } = customTemplates(tenant).single
      return { isActive: menuSite(tenant).single.menuTemplate === 'custom', draft, published }
    }),
    put('/settings/menu-custom-template/draft', call => {
      const { config } = fieldsOf(call.body.raw)
      // The new config replaces the old draft as a whole; nothing is merged.
      const draft = { config: withCoverAddress(call, config), updatedAt: new Date().toISOString() }
      customTemplates(call.tenant).single.draft = draft
      return { draft }
    }),
    post('/settings/menu-custom-template/publish', ({ tenant }) => {
      const template = customTemplates(tenant).single
      if (!template.draft) throw new Refusal(400, 'Önce taslağı kaydedin.')
      // Draft and published copy share one config object. This works because saving a draft puts a
      // new object in place instead of editing this one, so later drafts don't show up in the
      // published design.
      template.published = { config: template.draft.config, publishedAt: new Date().toISOString() }
      menuSite(tenant).single.menuTemplate = 'custom'
      return { isActive: true, published: template.published }
    }),
    post('/settings/menu-custom-template/unpublish', ({ tenant }) => {
      menuSite(tenant).single.menuTemplate = 'classic'
      return { isActive: false }
    }),
  ],
  seed: ({ restaurant }) => {
    const config = { hero: { subtitle: "2010'dan beri Moda'da" } }
    customTemplates(restaurant).single.draft = { config, updatedAt: '2026-02-11T14:20:00Z' }
  },
})

feature({
  for: 'everyone',
  // An empty style sheet: the computer's own fonts take the place of web fonts.
  routes: get('/web-fonts/css2', () => new Response('', { headers: { 'Content-Type': 'text/css' } })),
})
