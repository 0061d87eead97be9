import type { DiscountCode } from '@/services/api/discountCodes'
import { DiscountType } from '@/services/enums/store'
import { statusPill } from '@/ui/ToneBadge'
import { formatTime, parseServerTimestamp } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { formatNumber, positiveOrZero } from '@/utils/numbers'
import { joined } from '@/utils/text'

export const CODE_LENGTH = { min: 3, max: 40 } as const

const PLAIN_LETTERS: Partial<Record<string, string>> = { I: 'I', İ: 'I', Ş: 'S', Ğ: 'G', Ü: 'U', Ö: 'O', Ç: 'C' }

/** Turns typed text into a discount code: "hoş geldin-10" becomes HOSGELDIN-10. */
export const normalizeDiscountCode = (text: string) =>
  [...text]
    .map(letter => letter.toUpperCase())
    .map(letter => PLAIN_LETTERS[letter] ?? letter)
    .filter(letter => /^[A-Z0-9_-]$/.test(letter))
    .join('')
    .slice(0, CODE_LENGTH.max)

type CodeState = 'active' | 'inactive' | 'scheduled' | 'expired' | 'exhausted'

export const CodeStateBadge = statusPill<CodeState>({
  active: ['green', 'Aktif'],
  inactive: ['gray', 'Pasif'],
  scheduled: ['sky', 'Başlamadı'],
  expired: ['amber', 'Süresi doldu'],
  exhausted: ['red', 'Limit doldu'],
})

const isPassed = (time: string | null | undefined, now: Date) => {
  const moment = parseServerTimestamp(time)
  return moment !== null && moment < now
}

/** Whether a customer could use it now. */
export function codeState(
  { isActive, validFrom, validTo, maxUsageCount = 0, usedCount = 0 }: DiscountCode,
  now = new Date(),
): CodeState {
  if (!isActive) return 'inactive'
  if (isPassed(validTo, now)) return 'expired'
  if (validFrom && !isPassed(validFrom, new Date(now.getTime() + 1))) return 'scheduled'
  return maxUsageCount > 0 && usedCount >= maxUsageCount ? 'exhausted' : 'active'
}

const money = (lira: unknown) => formatMoney(lira, { grouping: false })

/** "%12,5" or "50,00 ₺" */
export const codeValueText = ({ discountType, discountValue }: DiscountCode) =>
  discountType === DiscountType.Fixed
    ? money(discountValue)
    : `%${formatNumber(discountValue, [0, 2], { grouping: false })}`

export function codeConditionsText({
  discountType,
  maxDiscountAmount,
  minOrderAmount,
  firstOrderOnly,
  perUserLimit,
}: DiscountCode) {
  const hasCap = discountType !== DiscountType.Fixed && positiveOrZero(maxDiscountAmount) > 0
  return joined(
    ' · ',
    hasCap && `En fazla ${money(maxDiscountAmount)}`,
    positiveOrZero(minOrderAmount) > 0 && `Min. sepet ${money(minOrderAmount)}`,
    firstOrderOnly && 'İlk siparişe özel',
    positiveOrZero(perUserLimit) > 0 && `Kişi başı ${perUserLimit} kullanım`,
  )
}

export function codeValidityText({ validFrom, validTo }: DiscountCode) {
  const [from, to] = [validFrom, validTo].map(time => formatTime(time, 'dd.MM.yyyy HH:mm', { missing: '' }))
  if (from && to) return `${from} → ${to}`
  if (from) return `${from} itibaren`
  return to ? `${to} tarihine kadar` : 'Süresiz'
}

export const codeUsageText = ({ usedCount = 0, maxUsageCount = 0 }: DiscountCode) =>
  `${usedCount} / ${maxUsageCount > 0 ? maxUsageCount : 'Sınırsız'}`
