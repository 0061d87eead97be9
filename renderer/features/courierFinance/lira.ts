import { formatTlAmount } from '@/utils/money'

/** "-80,00 TL", but nothing is "0,00 TL". */
export const formatDeduction = (value: number | null | undefined) => formatTlAmount(value ? -value : 0)
