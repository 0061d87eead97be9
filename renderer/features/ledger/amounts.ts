import { formatMoney } from '@/utils/money'

/** 1234.5 as "₺1.234,5", as the books write amounts. A minus follows the currency sign. */
export const formatReportAmount = (lira: unknown) => formatMoney(lira, { place: 'beforeSign', decimals: [0, 3] })

/** A debit or a credit, such as "₺1.234,5". An empty side shows "-". */
export const formatSideAmount = (lira = 0) => (lira > 0 ? formatReportAmount(lira) : '-')

/** 1234.5 as "₺1.234,50", as invoices show amounts. */
export const formatLiraAmount = (lira: unknown) => formatMoney(lira, { place: 'beforeSign' })
