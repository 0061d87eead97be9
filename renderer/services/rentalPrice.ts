import type { RatePlan, RateTier } from './api/rentacar'
import { ExtraPricingModel } from './enums/rentacar'

const DAY_MS = 24 * 60 * 60_000

/** Each 24 hours that have begun count as a day. 0 while a time is missing, or if the return is before the pickup. */
export function rentalDays(pickupDateTime: string, dropoffDateTime: string): number {
  const duration = Date.parse(dropoffDateTime) - Date.parse(pickupDateTime)
  return duration > 0 ? Math.ceil(duration / DAY_MS) : 0
}

/** The plan that prices a class: its first active one, or else its first one. */
export function planOfClass<Plan extends Pick<RatePlan, 'vehicleClassId' | 'isActive'>>(
  plans: readonly Plan[],
  classId: string,
): Plan | undefined {
  const ofClass = plans.filter(({ vehicleClassId }) => vehicleClassId === classId)
  return ofClass.find(({ isActive }) => isActive) ?? ofClass[0]
}

const fits =
  (days: number) =>
  ({ minDays, maxDays }: RateTier) =>
    minDays <= days && (maxDays == null || days <= maxDays)

type PricedBy = Pick<RatePlan, 'dailyRate' | 'tiers' | 'kdvRate' | 'securityDeposit' | 'advanceDepositPercentage'>

interface ChosenExtra {
  pricingModel: ExtraPricingModel
  price: number
  quantity: number
}

function extraPrice({ pricingModel, price, quantity }: ChosenExtra, days: number, rental: number) {
  if (pricingModel === ExtraPricingModel.PerDay) return price * quantity * days
  if (pricingModel === ExtraPricingModel.Percentage) return (rental * price * quantity) / 100
  return price * quantity
}

/** For plans without a VAT rate. */
export const USUAL_VAT_PERCENT = 20

/** In lira, not rounded: the caller rounds an amount last, before showing or booking it. */
export function priceRental(
  plan: PricedBy,
  days: number,
  extras: readonly ChosenExtra[],
  discountOn: (rental: number) => number = () => 0,
) {
  const dailyRate = plan.tiers?.find(fits(days))?.dailyRate ?? plan.dailyRate ?? 0
  const subtotal = dailyRate * days
  const extrasTotal = extras.reduce((sum, extra) => sum + extraPrice(extra, days, subtotal), 0)
  const discountTotal = discountOn(subtotal)
  const beforeTax = subtotal - discountTotal + extrasTotal
  const kdvRate = plan.kdvRate ?? USUAL_VAT_PERCENT
  const taxTotal = (beforeTax * kdvRate) / 100
  const grandTotal = beforeTax + taxTotal
  return {
    dailyRate,
    subtotal,
    extrasTotal,
    discountTotal,
    kdvRate,
    taxTotal,
    grandTotal,
    /** The part of `grandTotal` that is paid in advance. */
    advance: (grandTotal * (plan.advanceDepositPercentage ?? 0)) / 100,
    securityDeposit: plan.securityDeposit ?? 0,
  }
}
