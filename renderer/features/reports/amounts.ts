import { formatMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'

/** Reports write money as accountants do: "₺-1.250,00". */
export const reportAmount = (amount: unknown) => formatMoney(amount, { place: 'beforeSign', decimals: [2, 3] })

/** Length of a bar in percent of the longest one. 0 for a negative amount, which comes from returned goods. */
export const barPercent = (amount: unknown, longest: number) =>
  Math.min(100, Math.max(0, (finiteOrZero(amount) / longest) * 100))
