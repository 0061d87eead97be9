/**
 * Holds the numeric codes of a loyalty programme: what triggers points, how they are calculated,
 * which online channels count and what kind of entry results. Numbering starts at 1, so 0 matches
 * no member.
 */
export enum LoyaltyTriggerType {
  AppointmentCompleted = 1,
  ProductSale = 2,
  RestaurantOrder = 3,
  AppointmentStreak = 4,
  OnlineOrder = 5,
}

export enum LoyaltyCalculationMode {
  FixedPerEvent = 1,
  PerUnit = 2,
  PerAmount = 3,
}

/**
 * The texts state the basis of the points: per event, per piece or per amount.
 */
export const LOYALTY_CALCULATION_MODE_LABELS = {
  [LoyaltyCalculationMode.FixedPerEvent]: 'Olay başına sabit puan',
  [LoyaltyCalculationMode.PerUnit]: 'Adet başına puan',
  [LoyaltyCalculationMode.PerAmount]: 'Tutar başına puan',
} satisfies Record<LoyaltyCalculationMode, string>

export enum LoyaltyOnlineChannelGroup {
  Platform = 1,
  QrMenu = 2,
  Dulmaro = 3,
  OwnChannels = 4,
}

export enum LoyaltyTransactionType {
  Earn = 1,
  Redeem = 2,
  Adjustment = 3,
  Reversal = 4,
}
