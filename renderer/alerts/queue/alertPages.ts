import { canOpenPage } from '@/shell/app/access'
import type { AlertToast } from './useOrderAlertQueue'

/** The screens on which employees deal with orders and calls from the tables. */
const TABLE_PAGES = ['/resto-orders', '/cashier', '/kitchen', '/resto-pos']

/** Whether the user can do something about an order or a call from the tables. Owners always can. */
export const hearsTables = () => TABLE_PAGES.some(canOpenPage)

/** Every order in the kitchen is also on these screens. */
const KITCHEN_ORDER_PAGES = ['/cashier', '/kitchen']

/** The first screen with the order or call that the user may open. Undefined when there is none. */
export function alertPage({ kind, route }: Pick<AlertToast, 'kind' | 'route'>) {
  const pages = kind === 'order' ? [route, ...KITCHEN_ORDER_PAGES] : [route]
  return pages.find(page => page !== undefined && canOpenPage(page))
}
