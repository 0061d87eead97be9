import { formatMoney } from '@/utils/money'

/** Reports write money as accountants do: "₺-1.250,00". */
export const reportAmount = (amount: unknown) => formatMoney(amount, { place: 'beforeSign', decimals: [2, 3] })
