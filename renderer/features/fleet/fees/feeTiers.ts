/*
 * Converts a restaurant's courier fee between its stored form, the values of the edit form and the
 * text of a list. Stored tiers are sorted by distance when they are shown or opened. From then on
 * the form's own order counts, for the messages and for the request.
 */
import type { CourierFeeTier, RestaurantCourierFee, RestaurantCourierFeeInput } from '@/services/api/fleet'
import { formatLira } from '@/utils/money'

/**
 * A tier without a limit reaches infinitely far, and so sorts last.
 */
const reach = ({ upToKm }: CourierFeeTier) => upToKm ?? Number.POSITIVE_INFINITY

const sortFeeTiers = (tiers: readonly CourierFeeTier[]) =>
  // Two tiers without a limit are equal: infinity minus infinity would be NaN.
  tiers.toSorted((a, b) => (reach(a) === reach(b) ? 0 : reach(a) - reach(b)))

/** "≤3km: ₺40,00 · >: ₺90,00" */
export const formatFeeTiers = (tiers: readonly CourierFeeTier[]) =>
  sortFeeTiers(tiers)
    .map(({ upToKm, fee }) => `${upToKm == null ? '>' : `≤${upToKm}km`}: ${formatLira(fee)}`)
    .join(' · ') || '—'

export interface TypedTier {
  /**
   * Identifies the row while its values are edited. It isn't part of the request.
   */
  key: number
  /** Null if the tier has no limit. */
  upToKm: number | null
  /**
   * Null while the field is empty, which is different from a fee of 0.
   */
  fee: number | null
}

export interface FeeForm {
  isActive: boolean
  baseFee: number | null
  tiers: TypedTier[]
}

export const feeFormOf = ({ isActive, baseFee, tiers }: RestaurantCourierFee): FeeForm => ({
  isActive: isActive === true,
  baseFee: baseFee ?? 0,
  tiers: sortFeeTiers(tiers ?? []).map(({ upToKm, fee }, key) => ({ key, upToKm: upToKm ?? null, fee: fee ?? 0 })),
})

/**
 * One more than the highest key in use, not the number of rows: if keys 0 and 2 are left after a
 * removal, the new one is 3, whereas the count would give 2 again. The -1 makes the first key of
 * an empty list 0.
 */
export const addTier = (tiers: readonly TypedTier[]): TypedTier[] => [
  ...tiers,
  { key: Math.max(-1, ...tiers.map(({ key }) => key)) + 1, upToKm: null, fee: null },
]

export const hasTwoOpenTiers = ({ tiers }: FeeForm) => tiers.filter(({ upToKm }) => upToKm === null).length > 1

/**
 * Returns the first mistake, or undefined if there is none. Tiers are checked from the top, the
 * fee before the distance, and are numbered from 1 as the user counts them.
 */
export function feeRefusal(form: FeeForm): string | undefined {
  if (form.baseFee === null) return 'Taban ücret 0 veya daha büyük bir sayı olmalıdır'
  if (hasTwoOpenTiers(form)) return 'En fazla bir tane "ve üzeri" (üst sınırsız) kademe olabilir'
  for (const [index, { upToKm, fee }] of form.tiers.entries()) {
    if (fee === null) return `${index + 1}. kademe ücreti 0 veya daha büyük bir sayı olmalıdır`
    if (upToKm === 0) return `${index + 1}. kademe mesafesi 0'dan büyük bir sayı olmalıdır`
  }
}

/** For a form without errors. The tiers are sent in the order of the form. */
export const feeRequest = ({ isActive, baseFee, tiers }: FeeForm): RestaurantCourierFeeInput => ({
  baseFee: baseFee ?? 0,
  isActive,
  tiers: tiers.map(({ upToKm, fee }) => ({ upToKm, fee: fee ?? 0 })),
})
