import { DOCUMENT_QUERIES } from '@/features/stock/results'
import { ACCOUNT_QUERIES } from '@/services/api/customerAccounts'
import { PACKAGE_QUERIES } from '@/services/api/packages'
import { CASHIER_ORDERS_KEY, KITCHEN_ORDERS_KEY, ORDER_TABLES_KEY, TABLE_ORDERS_KEY } from '@/services/api/pos'
import { POS_PRODUCTS_KEY } from '@/services/api/posCatalogue'
import { TABLE_PARTICIPANTS_KEY } from '@/services/api/restoTables'

// Each list holds the beginnings of query keys: whatever begins so is loaded anew.

/** What a paid or reversed receipt makes stale. */
export const RECEIPT_QUERIES = [
  ...DOCUMENT_QUERIES,
  ...ACCOUNT_QUERIES,
  ...PACKAGE_QUERIES,
  POS_PRODUCTS_KEY,
  ['today-receipts'],
  ['receipts'],
  ['restoDashboard'],
  ['restoReport'],
  ['mode-retail-sales'],
  ['mode-retail-stock'],
  ['mode-retail-low-stock'],
  ['customer-packages-active'],
  ['staff-accounting'],
  ['staff-cari-summary'],
  ['staff-cari-tx'],
  ['staff-transactions'],
  ['products-low-stock'],
  ['hotel', 'folio'],
  ['hotelFolio'],
  ['activityLogs'],
] as const

export const PARTIAL_PAYMENTS_KEY = ['all-partial-payments'] as const

/** Whatever shows the tables, their guests and their open checks. */
export const FLOOR_QUERIES = [
  KITCHEN_ORDERS_KEY,
  CASHIER_ORDERS_KEY,
  TABLE_ORDERS_KEY,
  ORDER_TABLES_KEY,
  PARTIAL_PAYMENTS_KEY,
  ['resto-tables'],
  TABLE_PARTICIPANTS_KEY,
  ['dashboard-stats'],
] as const

/** What the payment of an open check makes stale. */
export const PAYMENT_QUERIES = [...FLOOR_QUERIES, ...RECEIPT_QUERIES]
