import { formatNumber } from '@/utils/numbers'

/** A quantity with up to three decimals: "1.234,5 Kg". */
export const formatStock = (quantity: number | null | undefined, unit = '') =>
  `${formatNumber(quantity, [0, 3])} ${unit}`.trimEnd()
