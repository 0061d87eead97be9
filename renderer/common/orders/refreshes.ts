import { DOCUMENT_QUERIES } from '@/common/documents/results'
import { ACCOUNT_QUERIES } from '@/services/api/customerAccounts'
import { PACKAGE_QUERIES } from '@/services/api/packages'
import { CASHIER_ORDERS_KEY, KITCHEN_ORDERS_KEY, ORDER_TABLES_KEY, TABLE_ORDERS_KEY } from '@/services/api/pos'
import { POS_PRODUCTS_KEY } from '@/services/api/posCatalogue'

/** How the keys of all queries begin that a paid or reversed receipt makes stale. */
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

/** How the keys of all queries begin that show the tables, their guests and their open checks. */
export const FLOOR_QUERIES = [
  KITCHEN_ORDERS_KEY,
  CASHIER_ORDERS_KEY,
  TABLE_ORDERS_KEY,
  ORDER_TABLES_KEY,
  PARTIAL_PAYMENTS_KEY,
  ['resto-tables'],
  ['resto-table-customers'],
  ['dashboard-stats'],
] as const
