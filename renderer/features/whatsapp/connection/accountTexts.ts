/**
 * Turns Meta's words for a number's quality and messaging limit into Turkish labels, whatever
 * their case: 'tier_1k' gives 'Günlük 1.000 kişi', an unknown word stays as it is, and an absent
 * one becomes '-'.
 */
const QUALITY_RATINGS: Partial<Record<string, string>> = {
  GREEN: 'Yüksek (Yeşil)',
  YELLOW: 'Orta (Sarı)',
  RED: 'Düşük (Kırmızı)',
}

const MESSAGING_TIERS: Partial<Record<string, string>> = {
  TIER_50: 'Günlük 50 kişi',
  TIER_250: 'Günlük 250 kişi',
  TIER_1K: 'Günlük 1.000 kişi',
  TIER_10K: 'Günlük 10.000 kişi',
  TIER_100K: 'Günlük 100.000 kişi',
  TIER_UNLIMITED: 'Sınırsız',
}

/** Meta may send words that the table doesn't know yet. */
const labelIn = (labels: Partial<Record<string, string>>) => (word: string | null | undefined) =>
  word ? (labels[word.toUpperCase()] ?? word) : '-'

export const qualityRatingLabel = labelIn(QUALITY_RATINGS)
export const messagingTierLabel = labelIn(MESSAGING_TIERS)
