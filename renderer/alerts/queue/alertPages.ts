import { canOpenPage } from '@/shell/app/access'
import type { AlertToast } from './useOrderAlertQueue'

/** The screens on which employees deal with orders and calls from the tables. */
const TABLE_PAGES = ['/resto-orders', '/cashier', '/kitchen', '/resto-pos']

/**
 * Whether the user works at the tables, at the counter or in the kitchen. All of them hear calls and orders, also those
 * that they can't open: they can tell a waiter.
 */
export const hearsTables = () => TABLE_PAGES.some(canOpenPage)

/** Screens that show every order in the kitchen, for users who may not open the order's own screen. */
const KITCHEN_ORDER_PAGES = ['/cashier', '/kitchen']

/** Address of the first screen that shows the order or call and that the user may open. Undefined if there is none. */
export function alertPage({ kind, route }: Pick<AlertToast, 'kind' | 'route'>) {
  const pages = kind === 'order' ? [route, ...KITCHEN_ORDER_PAGES] : [route]
  return pages.find(page => page !== undefined && canOpenPage(page))
}
