/*
 * Serves and edits the public profile of a business and its pictures. The handlers first get the
 * tenant from `ownTenant`, which refuses any business but the user's own. Name, phone and address
 * live on the tenant and the rest in a single profile row; reading merges the two and saving
 * splits them again. The picture routes change the rows first and then call `arrange`, which
 * restores the numbering and the primary mark.
 */
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { type Tenant, tenants } from '../../people'
import { Refusal } from '../../refusal'
import { table } from '../../tables'
import { addDrawing, addressOf } from '../shell/files'

/** Public profile of the business, besides its name and address. */
export const profiles = table({
  addressDescription: '',
  latitude: null as number | null,
  longitude: null as number | null,
  servicesDescription: '',
  taxNumber: '',
  taxOffice: '',
  postsCount: 0,
  reelsCount: 0,
  rating: null as number | null,
  reviewCount: 0,
})

/**
 * Pictures of the profile. `imageUrl` is an object name for the demo's own pictures, and a whole address for uploaded
 * ones.
 */
export const images = table({ imageUrl: '', displayOrder: 0, isPrimary: false })

/** Owners edit their own business, also while they work inside another. */
function ownTenant({ service, user }: Call, id = user.tenantId): Tenant {
  // A user without a business is refused too. The default for `id` serves the route whose path
  // names no business.
  if (!id || id !== user.tenantId) throw new Refusal(403, 'Bu işletmenin profilini değiştiremezsiniz.', 'FORBIDDEN')
  return tenants(service).get(id)
}

/**
 * Pictures with equal positions keep their relative order, because the sort is stable.
 */
const sorted = (tenant: Tenant) => images(tenant).all.sort((a, b) => a.displayOrder - b.displayOrder)

/** Positions from 0 without gaps, and one primary picture. */
function arrange(tenant: Tenant, primaryId = sorted(tenant).find(({ isPrimary }) => isPrimary)?.id) {
  // Positions 0, 2, 5 become 0, 1, 2. The list is sorted once before the loop, so the new numbers
  // can't disturb it. If no picture is marked, the one that lands on 0 becomes primary.
  for (const [displayOrder, image] of sorted(tenant).entries())
    Object.assign(image, { displayOrder, isPrimary: primaryId ? image.id === primaryId : displayOrder === 0 })
}

const whole = (call: Call, imageUrl: string) => (/^https?:/.test(imageUrl) ? imageUrl : addressOf(call, imageUrl))

feature({
  routes: get('/salons/:id/profile', (call, id) => {
    const tenant = ownTenant(call, id)
    // The phone is `contactPhone` on the tenant but `phone` in the answer and in the form.
    const { name, contactPhone: phone, address, city, district } = tenant
    return {
      ...profiles(tenant).single,
      ...{ name, phone, address, city, district },
      images: sorted(tenant).map(image => ({ ...image, imageUrl: whole(call, image.imageUrl) })),
    }
  }),
})

feature({
  for: ['SalonOwner'],
  routes: [
    put('/salons/:id/profile', (call, id) => {
      const { body } = call
      const tenant = ownTenant(call, id)
      Object.assign(tenant, {
        name: body.text('name').trim(),
        contactPhone: body.text('phone'),
        address: body.text('address'),
        city: body.text('city', ''),
        district: body.text('district', ''),
      })
      // Fields that the form leaves out are cleared.
      const sent = profiles(tenant).draft(body.raw)
      // Just these six fields are copied, so the counts and the rating in the stored row stay as
      // they are, whatever the body holds.
      const { addressDescription, latitude, longitude, servicesDescription, taxNumber, taxOffice } = sent
      const told = { addressDescription, latitude, longitude, servicesDescription, taxNumber, taxOffice }
      Object.assign(profiles(tenant).single, told)
    }),
    post('/salons/:id/images', (call, id) => {
      const { body } = call
      const tenant = ownTenant(call, id)
      const added = images(tenant).add({ imageUrl: body.text('imageUrl'), displayOrder: body.number('displayOrder') })
      // Passing undefined brings in the default of `arrange`, so the present primary picture keeps
      // its mark. The first picture of an empty profile becomes primary even without the flag.
      arrange(tenant, body.flag('isPrimary') ? added.id : undefined)
    }),
    put('/salons/:id/images/reorder', (call, id) => {
      const tenant = ownTenant(call, id)
      // The place in the sent list becomes the position. Pictures that are not listed keep their
      // old number: with A, B, C at 0, 1, 2 and [C, A] sent, A and B both stand at 1 until
      // `arrange` numbers them anew.
      for (const [displayOrder, imageId] of call.body.texts('imageIds').entries())
        images(tenant).change(imageId, { displayOrder })
      arrange(tenant)
    }),
    del('/salons/images/:imageId', (call, imageId) => {
      const tenant = ownTenant(call)
      images(tenant).remove(imageId)
      // Closes the gap, and passes the mark to the first remaining picture if the primary one was
      // removed.
      arrange(tenant)
    }),
  ],
  seed({ service, salon, restaurant }) {
    profiles(restaurant).add({ taxNumber: '4810000267', taxOffice: 'Kadıköy' })
    profiles(salon).add({
      addressDescription: 'Çarşı girişindeki eczanenin üst katı.',
      latitude: 41.0246,
      longitude: 29.0157,
      servicesDescription: 'Saç, cilt ve tırnak bakımı; gelin hazırlığı.',
      taxNumber: '1234567890',
      taxOffice: 'Üsküdar',
      postsCount: 48,
      reelsCount: 12,
      rating: 4.7,
      reviewCount: 136,
    })
    // The index sets position, colour and primary mark. `picture` is a constant declared below, so
    // the seed can only run once the module has loaded.
    for (const [index, name] of ['on-cephe', 'salon', 'bakim-odasi', 'gelin-hazirligi'].entries()) {
      images(salon).add({
        imageUrl: addDrawing(service, salon, `profile/${name}`, picture(index)),
        displayOrder: index,
        isPrimary: index === 0,
      })
    }
  },
})

/** A mirror on a wall, in a different colour for each picture. */
const picture = (index: number) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 150"><rect width="200" height="150" fill="hsl(${320 + index * 40} 40% 85%)"/><rect y="110" width="200" height="40" fill="hsl(${320 + index * 40} 25% 60%)"/><ellipse cx="100" cy="60" rx="32" ry="42" fill="#fff" stroke="hsl(${320 + index * 40} 30% 45%)" stroke-width="6"/></svg>`
