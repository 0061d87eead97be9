import { formatMoney } from '@/utils/money'

/** 1250.5 as "1.250,50 TL", the way in which the couriers' books write money. */
export const formatCourierMoney = (value: unknown) => formatMoney(value, { unit: 'TL' })

/** The same of a deduction: "-80,00 TL", but nothing is "0,00 TL". */
export const formatDeduction = (value: number | null | undefined) => formatCourierMoney(value ? -value : 0)
