/*
 * Stores what a fleet charges each restaurant and works out the fee for a distance. The routes let
 * a reseller read and save settings for its own restaurants, with read checking the input first.
 * feeFor is separate from the routes and is given the setting and the distance.
 */
import type { CourierFeeTier } from '@/services/api/fleet'
import { feature, get, put } from '../../feature'
import type { Fields } from '../../fields'
import type { Tenant } from '../../people'
import { invalid, notFound } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { tenantsOf } from '../resellers/resellers'
import { ownFleet } from './fleet'

/** The fleet's fees for each restaurant, under the restaurant's id. */
export const courierFees = table({ isActive: false, baseFee: 0, tiers: [] as CourierFeeTier[] })

/** The smallest tier that reaches the distance gives the fee. */
export function feeFor({ baseFee, tiers }: { baseFee: number; tiers: CourierFeeTier[] }, distanceKm: number | null) {
  if (distanceKm === null) return baseFee
  const reach = ({ upToKm }: CourierFeeTier) => upToKm ?? Number.POSITIVE_INFINITY
  // At 5 km, tiers up to 3, 7.5 and without limit leave the last two, and 7.5 sorts first. filter
  // makes a new array, so sorting doesn't disturb the stored tiers. Of two tiers with the same
  // limit, the one listed first wins.
  const [tier] = tiers.filter(tier => reach(tier) >= distanceKm).sort((a, b) => reach(a) - reach(b))
  // A tier with a fee of 0 counts as free delivery; only a missing tier leads to the base fee.
  return tier?.fee ?? baseFee
}

function notNegative(body: Fields, name: string) {
  const amount = body.number(name)
  if (amount < 0) throw invalid('Ücretler negatif olamaz.')
  return amount
}

function read(body: Fields) {
  const tiers = body
    .items('tiers', [])
    .map(tier => ({ upToKm: tier.numberOrNull('upToKm'), fee: notNegative(tier, 'fee') }))
  if (tiers.some(({ upToKm }) => upToKm !== null && upToKm <= 0))
    throw invalid('Mesafe 0 kilometreden büyük olmalıdır.')
  // A second tier without a limit could never be chosen, as both reach equally far.
  if (tiers.filter(({ upToKm }) => upToKm === null).length > 1)
    throw invalid('En fazla bir üst sınırsız kademe olabilir.')
  return { baseFee: notNegative(body, 'baseFee'), isActive: body.flag('isActive'), tiers }
}

/**
 * hasConfig tells a restaurant that was never set up from one saved with a fee of 0.
 */
const view = ({ id: tenantId, name: tenantName }: Tenant, fee: RowOf<typeof courierFees> | undefined) => ({
  tenantId,
  tenantName,
  hasConfig: fee !== undefined,
  isActive: fee?.isActive ?? false,
  baseFee: fee?.baseFee ?? 0,
  tiers: fee?.tiers ?? [],
})

feature({
  for: ['ResellerAdmin'],
  routes: [
    get('/fleet/manage/restaurant-fees', call => {
      const fleet = ownFleet(call)
      return tenantsOf(call.service, fleet).map(tenant => view(tenant, courierFees(fleet).find(tenant.id)))
    }),
    put('/fleet/manage/restaurant-fees/:id', (call, id) => {
      const fleet = ownFleet(call)
      if (!tenantsOf(call.service, fleet).some(own => own.id === id)) throw notFound('Restoran bulunamadı.')
      const fee = read(call.body)
      // The row takes the restaurant's id as its own, which is how find(tenant.id) reaches it.
      if (courierFees(fleet).find(id)) courierFees(fleet).change(id, fee)
      else courierFees(fleet).add({ id, ...fee })
    }),
  ],
})
