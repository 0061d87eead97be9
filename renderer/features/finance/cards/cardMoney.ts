import { formatMoney } from '@/utils/money'

/** 1234.5 as "1.234,5 ₺". */
export const formatCardMoney = (lira: number) => formatMoney(lira, { decimals: [0, 3] })
