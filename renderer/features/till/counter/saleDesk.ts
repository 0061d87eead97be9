import toast from 'react-hot-toast'
import { createStore } from 'zustand'
import type { PaymentChoice } from '@/features/payments/usePaymentChoice'
import type { OrderLineIngredient } from '@/features/restaurant/ingredients'
import { notifyNewPrices } from '@/features/restaurant/newPrices'
import { withoutSentLines } from '@/features/restaurant/restoCart'
import { PaymentMethod } from '@/services/enums/payments'
import { keptForSession } from '@/services/keptForSession'
import type { TryStore } from '@/ui/tries'
import {
  addLine,
  addToCart,
  type CartChange,
  type PosCart,
  type PosProductEntry,
  type PricesByKey,
  withNewPrices,
} from './cart'
import { changeTab, closeTab, createSaleTab, type SaleTab, type SaleTabs } from './saleTabs'

interface OpenSales {
  tabs: SaleTabs
  activeId: string
  /** Stored with the carts: a cart that is restored after a restart must not be paid by another method. */
  payment: PaymentChoice
}

/** Without a register or an account the server takes the default one. */
const CASH: PaymentChoice = { method: PaymentMethod.Cash, cashRegisterId: '', bankAccountId: '' }

export const activeTabOf = ({ tabs, activeId }: OpenSales) => tabs.find(({ id }) => id === activeId) ?? tabs[0]

function createSaleDesk() {
  const first = createSaleTab()
  const store = createStore<OpenSales>(() => ({ tabs: [first], activeId: first.id, payment: CASH }))
  const { getState, setState } = store
  const activeTab = () => activeTabOf(getState())
  const change = (id: string, toFields: (tab: SaleTab) => Partial<SaleTab>) =>
    setState(({ tabs }) => ({ tabs: changeTab(tabs, id, toFields) }))
  const changeActive = (fields: Partial<SaleTab>) => change(activeTab().id, () => fields)
  const changeCart = (toChange: (cart: PosCart) => CartChange) => {
    const { cart, refusal } = toChange(activeTab().cart)
    if (refusal) toast.error(refusal)
    changeActive({ cart })
  }

  /** Gives the open carts the current prices. */
  const followPrices = (prices: PricesByKey) => {
    const { tabs } = getState()
    for (const { id, cart } of tabs) {
      const next = withNewPrices(cart, prices)
      const changed = next.filter(line => !cart.includes(line))
      if (changed.length === 0) continue
      change(id, () => ({ cart: next }))
      notifyNewPrices(
        changed.map(({ product, unitPrice, vatRate }) => ({ name: product.name, unitPrice: unitPrice ?? 0, vatRate })),
      )
    }
  }

  return {
    store,
    followPrices,
    changeActive,
    changeCart,
    add(product: PosProductEntry) {
      followPrices(new Map([[product.cartKey, product.salePrice]]))
      changeCart(cart => addToCart(cart, product))
    },
    addComposed: (product: PosProductEntry, ingredients: OrderLineIngredient[]) =>
      changeCart(cart => ({ cart: addLine(cart, product, ingredients) })),
    open() {
      const tab = createSaleTab(getState().tabs)
      setState(({ tabs }) => ({ tabs: [...tabs, tab], activeId: tab.id }))
    },
    choosePayment: (payment: PaymentChoice) => setState({ payment }),
    select: (activeId: string) => setState({ activeId }),
    /** When the active tab is closed, the last one becomes active. */
    close(id: string) {
      const tabs = closeTab(getState().tabs, id)
      const next = activeTab().id === id ? tabs.at(-1) : activeTab()
      setState({ tabs, activeId: next?.id })
    },
    /** The store of a tab's cart. Writes that send the cart pass it to `useWrite` as `about`. */
    tryStore: (id: string): TryStore => ({
      getState: () => getState().tabs.find(tab => tab.id === id) ?? {},
      setState: tried => change(id, () => tried),
    }),
    /** Empties the tab for the next customer. Goods that were added while the request was under way stay. */
    removeSent(sent: SaleTab, cleared: Partial<SaleTab>) {
      change(sent.id, tab => {
        const cart = withoutSentLines(tab.cart, sent.cart)
        return cart.length > 0 ? { cart } : { cart, ...cleared }
      })
    },
  }
}

export type SaleDesk = ReturnType<typeof createSaleDesk>

/** The sales that are open side by side. They are kept while the cashier visits another page. */
export const saleDesk = keptForSession(
  createSaleDesk,
  ({ store }, kind) =>
    store.getState().tabs.some(({ cart }) => cart.length > 0) && {
      ...(kind === 'restaurant'
        ? { title: 'Sıcak Satış', page: '/resto-pos' }
        : { title: 'Anlık Satış', page: '/pos' }),
      isOfBranch: true,
    },
  { as: 'open-sales', storeOf: ({ store }) => store },
)
