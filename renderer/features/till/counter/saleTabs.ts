import type { PaymentChoice } from '@/features/payments/usePaymentChoice'
import type { Tried } from '@/ui/tries'
import { hasPackage, type PosCart } from './cart'

/** One customer at the counter. The others wait in tabs of their own. */
export interface SaleTab extends Tried {
  id: string
  name: string
  cart: PosCart
  /** Empty without a customer. */
  customerId: string
  /** Empty for the default one. */
  warehouseId: string
  tableNo: string
  /** How a cart that was sent is paid. Undefined if the choice that all tabs share counts. */
  payment?: PaymentChoice
}

export const PACKAGE_NEEDS_CUSTOMER = 'Sepette paket var — paket satışı için müşteri seçimi zorunludur.'

export const lacksCustomer = ({ cart, customerId }: SaleTab) => hasPackage(cart) && !customerId

/** At least one is open. */
export type SaleTabs = readonly [SaleTab, ...SaleTab[]]

/** Counts on while the program runs, even if the screen is closed and opened again. */
let tabCount = 0

export function createSaleTab(others: readonly SaleTab[] = []): SaleTab {
  do tabCount += 1
  while (
    // Tabs from before a restart have their numbers already.
    others.some(other => other.name === `Satış ${tabCount}`)
  )
  return {
    id: crypto.randomUUID(),
    name: `Satış ${others.length > 0 ? tabCount : 1}`,
    cart: [],
    customerId: '',
    warehouseId: '',
    tableNo: '',
  }
}

export function changeTab(
  [first, ...others]: SaleTabs,
  id: string,
  change: (tab: SaleTab) => Partial<SaleTab>,
): SaleTabs {
  const apply = (tab: SaleTab) => {
    if (tab.id !== id) return tab
    const { tries, payment, ...changed } = { ...tab, ...change(tab) }
    // An empty cart is the next customer's, so earlier tries and their payment don't count for it.
    return changed.cart.length > 0 ? { ...changed, tries, payment } : changed
  }
  return [apply(first), ...others.map(apply)]
}

/** The only tab stays. */
export function closeTab(tabs: SaleTabs, id: string): SaleTabs {
  const [first, ...others] = tabs.filter(tab => tab.id !== id)
  return first ? [first, ...others] : tabs
}
