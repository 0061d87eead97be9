import { formatMoney } from '@/utils/money'

/** 1234.5 as "₺1.234,5", the way in which the books write money; a minus stands behind the sign. */
export const formatReportAmount = (lira: unknown) => formatMoney(lira, { place: 'beforeSign', decimals: [0, 3] })

/** The same of a debit or a credit: the side on which nothing stands shows "-". */
export const formatSideAmount = (lira = 0) => (lira > 0 ? formatReportAmount(lira) : '-')

/** Like the first with two decimals, for the invoices beside the books. */
export const formatLiraAmount = (lira: unknown) => formatMoney(lira, { place: 'beforeSign' })
