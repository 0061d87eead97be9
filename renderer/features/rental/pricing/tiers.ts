import type { RateTier } from '@/services/api/rentacar'
import { formatTlPlain } from '@/utils/money'

/** A tier as it is typed. A day is null while its field is empty. */
export interface TypedTier {
  minDays: number | null
  maxDays: number | null
  dailyRate: number
}

export const NEW_TIER: TypedTier = { minDays: 1, maxDays: null, dailyRate: 0 }

/** Tiers may overlap and leave gaps. */
export function refuseTiers(tiers: readonly TypedTier[]): string | undefined {
  for (const [index, { minDays, maxDays }] of tiers.entries()) {
    const tier = `${index + 1}. kademe`
    if (!minDays || minDays < 1) return `${tier}: Min gün 1 veya daha büyük olmalı`
    if (maxDays !== null && maxDays < minDays) return `${tier}: Maks gün, min günden küçük olamaz`
  }
}

export const toTiers = (tiers: readonly TypedTier[]): RateTier[] =>
  tiers.map(({ minDays, maxDays, dailyRate }) => ({ minDays: minDays ?? 1, maxDays: maxDays ?? undefined, dailyRate }))

/** "7-13 gün: 900 TL/gün" */
export const tierText = ({ minDays, maxDays, dailyRate }: RateTier) =>
  `${minDays}${maxDays ? `-${maxDays}` : '+'} gün: ${formatTlPlain(dailyRate)}/gün`
