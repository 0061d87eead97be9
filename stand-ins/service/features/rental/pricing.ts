/*
 * Registers the routes for rate plans, extras, seasonal prices, campaigns and online settings, and
 * supplies the discount logic for bookings. Each group belongs to its own module, so access to
 * prices, campaigns and online settings can be given separately. A booking first calls campaignFor
 * to check the code, then passes the result to discountBy, whose function works out the amount.
 */
import { RentalDiscountType } from '@/services/enums/rentacar'
import { campaignState } from '@/utils/campaignState'
import { feature, get, put } from '../../feature'
import { includeInactive } from '../../lists'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { change, resource } from '../../resources'
import { overlay } from '../../tables'
import { classNameOf } from './fleet'
import { onlineSettings, ratePlans, rentalCampaigns, rentalExtras, seasonalPrices, vehicleClasses } from './records'

/**
 * The name is looked up on reading and not saved with the price, so a renamed class shows its new
 * name at once.
 */
const withClassName = <Row extends { vehicleClassId: string }>(row: Row, { tenant }: { tenant: Tenant }) => ({
  ...row,
  vehicleClassName: classNameOf(tenant, row.vehicleClassId),
})

/**
 * The dates are compared as text. Equal dates pass, so a campaign or season may last a single day.
 */
function checkDays({ startDate, endDate }: { startDate: string; endDate: string }) {
  if (endDate < startDate) throw invalid('Bitiş tarihi, başlangıç tarihinden önce olamaz')
}

// Users of the reservations read the prices, too: a new reservation shows its cost.
feature({
  module: ['rentacar_pricing', 'rentacar_reservations'],
  routes: [
    resource('/rentacar/pricing/plans', ratePlans, { shape: 'array', only: ['list', 'read'], view: withClassName }),
    resource('/rentacar/extras', rentalExtras, { shape: 'array', only: ['list'] }),
  ],
})

// These are the writing halves of two paths whose reading halves are registered above for two
// modules. Staff with the reservations module alone can list plans, but get 403 when they post
// one.
feature({
  module: 'rentacar_pricing',
  routes: [
    resource('/rentacar/pricing/plans', ratePlans, {
      only: ['create', 'update', 'remove'],
      optional: ['weeklyRate', 'monthlyRate', 'kmLimitPerDay', 'extraKmCharge', 'fuelMissingChargePerLitre'],
      check({ vehicleClassId }, { tenant }) {
        vehicleClasses(tenant).get(vehicleClassId)
      },
    }),
    resource('/rentacar/extras', rentalExtras, {
      only: ['create', 'update', 'remove'],
      optional: ['availableStock'],
    }),
    resource('/rentacar/pricing/seasonal', seasonalPrices, {
      shape: 'array',
      view: withClassName,
      check: checkDays,
    }),
  ],
})

feature({
  module: 'rentacar_campaigns',
  routes: [
    resource('/rentacar/campaigns', rentalCampaigns, {
      shape: 'array',
      filters: { includeInactive },
      optional: ['description', 'promoCode', 'usageLimit'],
      check: checkDays,
    }),
    change('PUT', '/rentacar/campaigns/:id/status', rentalCampaigns),
  ],
})

feature({
  module: 'rentacar_online',
  routes: [
    get('/rentacar/online-settings', ({ tenant }) => ({ value: onlineSettings(tenant).single })),
    put('/rentacar/online-settings', ({ tenant, body }) => {
      const table = onlineSettings(tenant)
      // Object.assign resets the existing row in place and returns it, then the body is laid over
      // it. In the opposite order the reset would wipe what was just sent.
      overlay(Object.assign(table.single, table.blank), table.blank, body.raw)
    }),
  ],
})

/** The campaign behind a code that a customer gave. */
export function campaignFor(tenant: Tenant, promoCode: string, days: number) {
  const code = promoCode.trim()
  // No code means no campaign, which is fine. A code that matches nothing is an error instead, so
  // the customer doesn't silently pay the full price.
  if (!code) return
  // The comparison is exact, including upper and lower case. Spaces are trimmed from the given
  // code, not from the stored one.
  const campaign = rentalCampaigns(tenant).all.find(
    ({ isActive, ...one }) => isActive && one.promoCode === code && campaignState(one) === 'running',
  )
  if (!campaign) throw invalid(`"${code}" promosyon kodu geçerli değil.`)
  const { minRentalDays, usageLimit, usedCount } = campaign
  if (days < minRentalDays) throw invalid(`"${code}" kodu en az ${minRentalDays} günlük kiralamalar içindir.`)
  // A limit of null means unlimited. With a limit of 1, the first booking passes at a usedCount of
  // 0 and the second is refused at 1. The count is raised by the booking, not here, so a mere
  // check uses nothing up.
  if (usageLimit !== null && usedCount >= usageLimit) throw invalid(`"${code}" kodunun kullanım limiti doldu.`)
  return campaign
}

/** Returns a function that gives the discount in lira for the price of a rental without extras. */
export const discountBy = (campaign: ReturnType<typeof campaignFor>) => (rental: number) => {
  if (!campaign) return 0
  const { discountType, discountValue } = campaign
  // The cap keeps the discounted price from falling below zero: a fixed discount of 500 on a
  // rental of 400 gives 400. A percentage of 12.5 on 400 gives 50.
  return Math.min(
    rental,
    discountType === RentalDiscountType.Percentage ? (rental * discountValue) / 100 : discountValue,
  )
}
