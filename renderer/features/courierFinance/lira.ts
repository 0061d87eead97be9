import { formatTlAmount } from '@/utils/money'

/** "-80,00 TL", but "0,00 TL" without a minus sign. */
export const formatDeduction = (value: number | null | undefined) => formatTlAmount(value ? -value : 0)
